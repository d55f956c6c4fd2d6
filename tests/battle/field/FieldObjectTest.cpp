/*
 * Follows field objects from the building of a floor through discovery and damage to their
 * removal. Most tests place installations, call Build, act on what All returns and let time pass
 * with Frames. Ids, effect names and visibility are gathered into short texts, so that one
 * comparison checks both content and order. The tests of the coin and fountain prefabs load assets
 * directly and build no floor, and the last test needs no fixture at all.
 */
#include <gmock/gmock.h>

#include "assets/loader/ResourceLoader.h"
#include "battle/field/EventItemDropPlayer.h"
#include "battle/field/FieldBreakable.h"
#include "platform/animation/Animator.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "tests/battle/field/FieldObjectStage.h"
#include "world/movement/DynamicNavMeshMarker.h"

namespace game::battle {

using testing::ElementsAre;

TEST_F(FieldObjects, WhatTheFloorBringsComesFirstThenWhatItsPlanLists) {
    // Put under the field before Build, so it gets the first id, ahead of the listed
    // installations.
    const auto own = SceneObject::Create("own", field);
    own->AddComponent<GameClearItemController>();
    // A disabled controller is passed over: it gets no id and is missing from the list.
    SceneObject::Create("off", field)->AddComponent<FieldItemController>()->SetEnabled(false);

    auto coins = Placement(mapgen::FieldObjectType::Coin, {3, 2});
    const auto setting = [](bool isInvalid, int count) {
        return std::make_shared<const IndividualSetting>(
            IndividualSetting{isInvalid, "Prefabs/No/Where", count});
    };
    // One entry for each of the six cells. Null leaves the amount at 1, the second entry makes it
    // 5, and the invalid fifth removes its coin. Five coins remain, FO_2 to FO_6, with no gap in
    // the ids.
    coins.IndividualSettings = {nullptr, setting(false, 5), nullptr, nullptr, setting(true, 1), nullptr};
    installations->AddFieldObject(coins);
    // A decoration comes into the scene but is no listed object and uses up no id, so the
    // breakables go on with FO_7.
    installations->AddFieldObject(Placement(mapgen::FieldObjectType::Decoration, {1, 1}));
    auto breakables = Placement(mapgen::FieldObjectType::Breakable, {2, 1});
    // The index picks which of the two holds the drop: index 0 is empty, index 1 is full.
    breakables.DropItemIndex = 1;
    installations->AddFieldObject(breakables);
    Build();

    std::string seen;
    for (const auto& object : All()) {
        seen += object->ObjectId() + " " + EnumText(object->Type());
        if (const auto coin = Cast<FieldItemController>(object)) seen += " " + std::to_string(coin->Amount);
        if (const auto breakable = Cast<FieldBreakableController>(object))
            seen += breakable->UserStageDrop() ? " full" : " empty";
        seen += "\n";
    }
    EXPECT_EQ(seen,
              "FO_1 GameClearItem 1\nFO_2 Coin 1\nFO_3 Coin 5\nFO_4 Coin 1\nFO_5 Coin 1\nFO_6 Coin 1\n"
              "FO_7 Breakable empty\nFO_8 Breakable full\n");
    // One effect for five coins: the one with the amount 5 has it, those with the amount 1 do not.
    EXPECT_EQ(effects->played, "Item_MultipleItem ");
    EXPECT_TRUE(field->FindDeep("Decoration"));
    const auto last = All().back()->GetTransform()->Position();
    // The second of two breakables in a row stands one cell further along x.
    EXPECT_EQ(last, terrain->MapPositionToWorld({1, 0}));
}

TEST_F(FieldObjects, AFloorMayPlayTheFirstEffectOfAll) {
    // The instance goes but its creator stays, so building the floor has to make the effect
    // manager anew. The fixture's effects pointer is of no use from here on, hence the new lookup
    // at the end.
    ui::EffectManager::Destroy();
    auto coins = Placement(mapgen::FieldObjectType::Coin, {1, 1});
    coins.IndividualSettings = {
        std::make_shared<const IndividualSetting>(IndividualSetting{.AcquisitionCount = 2})};
    installations->AddFieldObject(coins);
    Build();
    EXPECT_EQ(ui::EffectManager::GetCastInstance<NamedEffects>()->played, "Item_MultipleItem ");
}

TEST_F(FieldObjects, CoinsOfEachKindJumpWhenTheyAreTaken) {
    for (const std::string name : {"coin", "coin_pile"}) {
        const auto coins = ::test::Await(assets::ResourceLoader::InstantiateAsset("Prefabs/Items/" + name));
        const auto item = coins->GetComponent<FieldItemController>();
        const auto animator = coins->GetComponentInChildren<Animator>();
        ASSERT_TRUE(item && animator) << name;
        // The state is looked up first, so that a prefab without it fails here and not in the
        // check of the scale.
        EXPECT_TRUE(animator->HasState(0, item->AnimatorHash_Delete())) << name;
        animator->Play(item->AnimatorHash_Delete());
        animator->Advance(0.3f);
        // After 0.3 seconds of the delete animation the second child has shrunk to almost nothing.
        EXPECT_LT(animator->GetSceneObject()->Child(1)->GetTransform()->LocalScale().x, 0.01f) << name;
    }
}

TEST_F(FieldObjects, AFountainThrowsItemsThatAllVanish) {
    for (const bool endsEarly : {false, true}) {
        // The coins are gathered in a CoinGroup below the root of this name, so the root has to
        // exist before the player is set up.
        const auto root = SceneObject::Create("FieldObjectRoot");
        const auto coin = ::test::Await(assets::ResourceLoader::InstantiateAsset("Prefabs/Items/coin"));
        const auto fountain =
            ::test::Await(assets::ResourceLoader::InstantiateAsset("Prefabs/Effects/Item_CoinMultiple"));
        const auto player = fountain->GetComponentInChildren<EventItemDropPlayer>();
        player->Initialize(coin->GetComponent<FieldItemController>(), 3, nullptr, nullptr);
        player->GetComponent<ParticleSystem>()->Play();
        const auto coins = root->Find("CoinGroup");
        ASSERT_EQ(coins->ChildCount(), 3u);
        // After 0.3 seconds the coins are in the air, above 0.5, and none has vanished yet.
        Frames(3);
        for (size_t i = 0; i < 3; ++i) {
            EXPECT_TRUE(coins->Child(i)->IsActiveSelf());
            EXPECT_GT(coins->Child(i)->GetTransform()->Position().y, 0.5f);
        }
        // The coins hang below the root and not below the fountain, so destroying the fountain
        // does not take them along as children. They still have to be gone two frames later;
        // otherwise they get 20 frames, or two seconds.
        if (endsEarly) DestroyNow(fountain);
        Frames(endsEarly ? 2 : 20);
        EXPECT_EQ(coins->ChildCount(), 0u) << endsEarly;
        // The next round makes a root of the same name and must not come upon this one.
        DestroyNow(root);
    }
}

TEST_F(FieldObjects, ABreakableBreaksOnceAndIsGoneSomeSecondsLater) {
    installations->AddFieldObject(Placement(mapgen::FieldObjectType::Breakable, {1, 1}));
    Build();
    const auto pot = Cast<FieldBreakableController>(All().front());
    int breaks = 0;
    pot->AddEventListener({world::EventSubscribeType::FieldBreakable_Break, {}},
                          world::EventListenerHelper::Func([&](const world::EventPayload& payload) {
                              // The break type travels in the payload, so listeners learn the
                              // cause without asking the object.
                              EXPECT_EQ(payload.Value<BreakObjectEventParam>()->BreakType, BreakType::Skill);
                              ++breaks;
                          }));
    const AttackerInfo attacker = std::make_shared<AttackerInfoFactory::CachedAttackerInfo>(
        AttackerInfoFactory::Identity{}, nullptr, Vector3(1, 0, 0), Vector3::Forward);
    EXPECT_TRUE(pot->IsValidHit());
    EXPECT_TRUE(pot->OnDamage(attacker, {}, {}, nullptr).IsHit());
    // The first hit breaks the pot at once. The second is turned away as Dead and raises no
    // further event, so breaks stays at 1.
    EXPECT_EQ(pot->OnDamage(attacker, {}, {}, nullptr).InvalidReasonType, DamageInvalidReasonType::Dead);
    EXPECT_EQ(breaks, 1);
    EXPECT_FALSE(pot->IsValidHit());
    EXPECT_TRUE(pot->TargetState().IsDead);
    EXPECT_TRUE(effects->played.starts_with("BrokenPieceSkill_Small ")) << effects->played;
    // The models change places at once, while the object itself stays for some time.
    EXPECT_FALSE(pot->MainModel()->IsActiveSelf());
    EXPECT_TRUE(pot->GetSceneObject()->Find("break_model")->IsActiveSelf());
    // 55 frames are 5.5 seconds and the pot is still there; ten more make 6.5, and it is gone from
    // the scene and from the list.
    Frames(55);
    EXPECT_TRUE(pot);
    Frames(10);
    EXPECT_FALSE(pot);
    EXPECT_TRUE(All().empty());
}

TEST_F(FieldObjects, HiddenCoinsAppearOneAfterTheOtherWhenTheyAreDiscovered) {
    auto coins = Placement(mapgen::FieldObjectType::Coin, {2, 1});
    coins.Hide = {true, 10};
    installations->AddFieldObject(coins);
    installations->AddFieldObject(Placement(mapgen::FieldObjectType::Coin, {1, 1}));
    Build();
    // One letter for each coin in the order of the list: "hhv" means two hidden coins, then the
    // visible one of the second placement.
    const auto hidden = [&] {
        std::string text;
        for (const auto& coin : All()) text += coin->IsHidden() ? "h" : "v";
        return text;
    };
    const auto wanderer = New<Wanderer>();
    const auto processor =
        New<HideDiscoverProcessor>(wanderer, std::vector<Ptr<IHideObjectCollection>>{manager});
    // The update comes first because it makes the discoveries; the search then counts what is left
    // to walk to.
    const auto found = [&] {
        processor->UpdateScene();
        std::vector<Ptr<ITarget>> targets;
        processor->SearchAutoModeTargets(targets, {});
        return targets.size();
    };
    EXPECT_EQ(hidden(), "hhv");
    EXPECT_EQ(found(), 0u);
    EXPECT_EQ(hidden(), "hhv") << "nobody is wise enough";

    // The leader is moved away before the coins become discoverable, so that they can be found as
    // a target but are not yet discovered.
    wanderer->leader->GetTransform()->SetPosition({50, 0, 0});
    checker->status = HideStatus::DiscoverableHide;
    Frames(1);
    EXPECT_EQ(effects->played, "HiddenOBJ_Benefit_000 ");
    // The two hidden coins of one placement count as one target, and they share one hint effect.
    EXPECT_EQ(found(), 1u);
    // The delay puts frames between the request for an effect and its arrival, which makes the
    // order of appearance visible.
    effects->delay = 2;
    wanderer->leader->GetTransform()->SetPosition(All().front()->GetTransform()->Position());
    // The update has discovered the coins, so they are no target any more. They stay hidden until
    // their effect has come: the first shows after three frames, the second after three more.
    EXPECT_EQ(found(), 0u);
    EXPECT_EQ(hidden(), "hhv");
    Frames(3);
    EXPECT_EQ(hidden(), "vhv");
    Frames(3);
    EXPECT_EQ(hidden(), "vvv");
}

TEST_F(FieldObjects, AHiddenBreakableTakesNoPartUntilItIsDiscovered) {
    auto pots = Placement(mapgen::FieldObjectType::Breakable, {1, 1});
    pots.Hide = {true, 10};
    installations->AddFieldObject(pots);
    Build();
    const auto pot = Cast<FieldBreakableController>(All().front());
    EXPECT_FALSE(pot->IsValidHit());
    EXPECT_TRUE(pot->DynamicNavMeshMarker()->IsInactive);
    // The counter is compared with its value before the discovery, since building the floor may
    // already have raised it.
    const auto changes = manager->UpdateDynamicNavMeshCounter();
    pot->OnDiscover();
    Frames(1);
    EXPECT_TRUE(pot->IsValidHit());
    EXPECT_FALSE(pot->DynamicNavMeshMarker()->IsInactive);
    // Discovery changes what blocks the way, and exactly one step of the counter tells of it.
    EXPECT_EQ(manager->UpdateDynamicNavMeshCounter(), changes + 1);
    pot->OnUpdateHideStatus(HideStatus::UndiscoverableHide);
    // The object is destroyed directly, not through the manager, and must still leave the
    // manager's list.
    DestroyNow(pot->GetSceneObject());
    EXPECT_TRUE(All().empty());
}

TEST_F(FieldObjects, NothingStandsInTheWayWhileAnybodyAsksForIt) {
    installations->AddFieldObject(Placement(mapgen::FieldObjectType::Breakable, {2, 1}));
    Build();
    std::vector<Ptr<NavMeshObstacle>> obstacles;
    for (const auto& object : All())
        obstacles.push_back(object->GetSceneObject()->AddComponent<NavMeshObstacle>());
    const auto standing = [&] {
        return std::ranges::count_if(obstacles, [](const auto& each) { return each->IsEnabled(); });
    };
    // Each request holds the obstacles down on its own; they come back when the last one is
    // disposed.
    const auto first = manager->AutoReleaseDisableObstacle(), second = manager->AutoReleaseDisableObstacle();
    EXPECT_EQ(standing(), 0);
    // Broken while the obstacles are off, this one must not be switched on again with the others,
    // so one of two returns.
    Cast<FieldBreakableController>(All().front())->BreakObject({}, BreakType::Default, nullptr);
    first->Dispose();
    EXPECT_EQ(standing(), 0);
    second->Dispose();
    EXPECT_EQ(standing(), 1) << "the broken one stays away";
}

TEST(FieldBreakableDirectionSetting, PiecesAreShownByCause) {
    const auto setting = SceneObject::Create("pot")->AddComponent<FieldBreakableDirectionSetting>();
    EXPECT_EQ(setting->GetBreakEffectName(BreakType::Default), "BrokenPiece_Middle");
    EXPECT_EQ(setting->GetBreakEffectName(BreakType::SpecialSkill), "BrokenPieceSkill_Middle");
    // A defeat follows another naming pattern than the other causes, with the size as a single
    // letter.
    EXPECT_EQ(setting->GetBreakEffectName(BreakType::Defeat), "Object_BreakPieceDefeatM_000");
    DestroyNow(setting->GetSceneObject());
}

}  // namespace game::battle
