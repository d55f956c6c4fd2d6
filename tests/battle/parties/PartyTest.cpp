#include "tests/battle/parties/PartyFixture.h"

#include <gmock/gmock.h>

#include "battle/skills/CharacterMove.h"
#include "battle/skills/SkillBehaviorResolver.h"
#include "tests/battle/ai/ListedTargets.h"

namespace game::battle {

namespace {

using testing::Contains;
using testing::ElementsAre;

class PartyTest : public PartyFixture {
protected:
    static constexpr float c_radius = 0.5f;

    float ShortestDistance() const {
        float shortest = 99;
        for (int i = 0; i < 3; ++i) {
            const auto place = Member(i)->GetTransform()->Position();
            shortest = std::min(shortest, Apart(place, Member((i + 1) % 3)->GetTransform()->Position()));
        }
        return shortest;
    }
    KnockBackParam Blow(float power) const {
        KnockBackParam blow;
        blow.Direction = Vector3::Forward;
        blow.Power = power;
        return blow;
    }
};

TEST_F(PartyTest, StandsAsInItsPictureAndWalksTogether) {
    ASSERT_EQ(party->GetControllers().size(), 3u);
    EXPECT_TRUE(Member(0)->IsLeader());
    EXPECT_TRUE(Member(0)->ObjectLabel().HasLabel("@Leader"));
    EXPECT_TRUE(Member(2)->ObjectLabel().HasLabel("@Player_2"));
    const auto apart = Apart(Member(1)->GetTransform()->Position(), Member(2)->GetTransform()->Position());
    EXPECT_NEAR(apart, 3, 0.2f);

    Pad(VirtualPadState::Down, {0, 0, 10});
    Play(0.1f);
    Pad(VirtualPadState::NonDragUp, {0, 0, 10});
    Play(9);
    EXPECT_LT(Apart(party->GetBasePosition(), {0, 0, 10}), 1.5f);
    for (const auto& member : party->GetControllers())
        EXPECT_LT(Apart(member->GetTransform()->Position(), party->GetBasePosition()), 4);
}

// Or nobody would see who of them is hit.
TEST_F(PartyTest, StandsApartBetweenWalls) {
    Build({platform::test::Floor(1.5f, 40)});
    Pad(VirtualPadState::Down, {0, 0, 10});
    Play(0.1f);
    Pad(VirtualPadState::NonDragUp, {0, 0, 10});
    Play(9);
    EXPECT_GT(party->GetBasePosition().z, 8);
    EXPECT_GT(ShortestDistance(), 2 * c_radius);
}

// The ground isn't level by a hair, and the way to a wall may be shorter than that.
TEST_F(PartyTest, StaysUprightAtAWall) {
    const auto pivot = party->Pivot();
    const auto isUpright = [&] {
        return std::ranges::all_of(party->GetControllers(), [](const auto& member) {
            return (member->GetTransform()->Rotation() * Vector3::Up).y > 0.99f;
        });
    };
    for (const Vector3& way : {Vector3(0.0002f, -0.0013f, 0), Vector3(0, -0.0013f, 0)}) {
        for (int i = 0; i < 30; ++i) {
            pivot->ForceMove(pivot->GetTransform()->Position() + way, {});
            Play(0.04f);
        }
        EXPECT_TRUE(isUpright());
        pivot->Warp(pivot->GetTransform()->Position() + way, true, false, way);
        EXPECT_TRUE(isUpright());
    }
}

struct HealthBar final : Object, Implements<ICharacterStatusUIPresenter> {
    Vector3 place;
    void SetHPGuagePosition(const Vector3& position, const Vector2&) override { place = position; }
    void SetInterface(Ptr<IBattleCameraMediator>) override {}
    void DispHPGuage(int64_t, int64_t, const Vector3&, const Vector2&) override {}
    void UpdateHPGuage(int64_t, int64_t, std::optional<float>, bool) override {}
    void HideHPGauge() override {}
    void Destroy() override {}
    AutoReleaseHandle GetSuspendDisplayHpGaugeObject() override { return nullptr; }
};

TEST_F(PartyTest, AHealthBarLeapsWithWhoeverHasIt) {
    const auto bar = New<HealthBar>();
    Member(1)->SetCharacterStatusUIPresenter(bar);
    Member(1)->Model()->SetActive(true);
    const auto figure = Member(1)->Model()->Find("model/Figure")->GetTransform();
    for (const float leap : {0.0f, 3.0f, 0.0f}) {
        figure->SetLocalPosition({0, leap / 3, leap});
        Play(1);
        EXPECT_LT(Apart(bar->place, figure->Position()), 0.01f) << leap;
        EXPECT_NEAR(bar->place.y, Member(1)->GetPosition().y - 2, 0.01f) << leap;
    }
}

TEST_F(PartyTest, WhomASkillHasCarriedIntoAFriendStepsAside) {
    const auto friends = New<ListedTargets>();
    for (const auto& member : party->GetControllers()) friends->units.push_back(member);
    TargetSearchService::Destroy();
    TargetSearchService::SetCreator([&] { return New<ListSearch>(nullptr, friends); });
    const auto enemy = TestCharacter::Create({0, 0, 14});
    enemy->OwnRange = world::RangeSphere(15, enemy->GetTransform());  // in everybody's reach
    for (const auto& member : party->GetControllers()) member->SetTargetAndInBattle(enemy);
    Member(1)->Warp(Member(2)->GetTransform()->Position() + Vector3{0.1f, 0, 0});
    Play(2);
    EXPECT_GT(ShortestDistance(), 2 * c_radius);
    TargetSearchService::Destroy();
    TargetSearchService::SetCreator(nullptr);
}

// It fights where enemies bar its way, but not because a blow has stopped it.
TEST_F(PartyTest, FleesAsSoonAsABlowIsOver) {
    const auto enemies = New<ListedTargets>();
    enemies->units = {TestCharacter::Create({3, 0, 3})};
    TargetSearchService::Destroy();
    TargetSearchService::SetCreator([&] { return New<ListSearch>(enemies); });
    for (const auto& member : party->GetControllers())
        member->AttackRange = world::RangeSphere(6, member->GetTransform());
    const auto flee = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            around->padEvents.Raise({VirtualPadState::Drag, {0, -1}, {}, {}});
            Play(1.01f / 30);
        }
    };
    flee(6);
    auto blow = Blow(5);
    blow.StopInterval = 0.5f;
    ASSERT_TRUE(party->OnKnockBack(Member(0), blow));
    flee(18);
    const float before = party->GetBasePosition().z;
    flee(18);
    EXPECT_LT(party->GetBasePosition().z, before - 3);
    TargetSearchService::Destroy();
    TargetSearchService::SetCreator(nullptr);
}

// Also when the ship has nearly shrunk away by then.
TEST_F(PartyTest, KeepsItsSizeOnTheShipAndAfterIt) {
    const auto ship = SceneObject::Create("Ship");
    const auto sailor = Member(1)->GetTransform();
    sailor->SetLocalScale({1.4f, 1.4f, 1.4f});
    Member(1)->SetupInGameStart(ship->GetTransform());
    EXPECT_EQ(sailor->LocalPosition(), Vector3());
    EXPECT_EQ(sailor->LocalScale(), Vector3(1.4f, 1.4f, 1.4f));

    const auto jump = Member(1)->JumpInGameStart(party->GetTransform(), {});
    ship->GetTransform()->SetLocalScale({0.02f, 0.02f, 0.02f});
    Play(2);
    ASSERT_TRUE(jump.IsCompleted());
    EXPECT_EQ(sailor->Parent(), party->GetTransform());
    EXPECT_NEAR(sailor->LossyScale().x, 1.4f, 0.01f);
}

Task<> FollowMove(Ptr<ISkillCharacterMoveExecutor> mover, SkillCharacterMoveData move) {
    const auto reports = mover->GrabMovePositionAsync(move, true, {});
    while (co_await reports.Next()) {
    }
}

TEST_F(PartyTest, ASkillTakesTheWholePartyAlong) {
    const auto resolver = New<SkillBehaviorResolver>();
    SkillCharacterMoveData move;
    move.Definition.MoveType = data::SkillCharacterMoveType::Straight;
    move.Definition.MoveValues = {0, 1};
    move.TouchPosition = {0, 0, 8};
    Ptr<ISkillCharacterMoveExecutor> mover;
    const auto handle = resolver->GetSkillCharacterMoveExecutor(party, party->Members(), mover);
    ASSERT_TRUE(mover);
    mover->Prepare(move, std::make_shared<SkillBehaviorVisualizerData>(), {}).Forget();
    const auto moving = FollowMove(mover, move);
    Play(0.5f);
    EXPECT_TRUE(party->Pivot()->CharacterIsInFullControl());
    Play(1.5f);
    EXPECT_TRUE(moving.IsCompleted());
    EXPECT_LT(Apart(party->GetBasePosition(), {0, 0, 8}), 1);
    for (const auto& member : party->GetControllers())
        EXPECT_LT(Apart(member->GetTransform()->Position(), party->GetBasePosition()), 4);
    handle->Dispose();
    EXPECT_FALSE(party->Pivot()->CharacterIsInFullControl());
}

TEST_F(PartyTest, OnlyTheLastOneKeepsAUniqueBuff) {
    const auto unique = data::BuffConstants::GroupUniqueBuffTypes();
    ASSERT_FALSE(unique.empty());
    data::Buff row;
    row.BuffId = "Unique";
    row._BuffTarget = "All";
    row.EffectTimes = {-1};
    row.EffectType = unique[0].Raw();
    row.Buildup();
    data::Master<data::BuffMasterData>().SetAll({row});
    for (const int index : {0, 1}) Member(index)->BuffModule()->RegisterCreateBuff(world::BuffId("Unique"));
    EXPECT_FALSE(Member(0)->BuffModule()->IsBuffExists(world::BuffId("Unique")));
    EXPECT_TRUE(Member(1)->BuffModule()->IsBuffExists(world::BuffId("Unique")));
}

TEST_F(PartyTest, AimsASkillWithThePadAndFiresWhenItIsLetGo) {
    party->OnStartSkillFromClick(1, InGameUIClickType::Select);
    EXPECT_TRUE(party->IsSkillSelecting());
    EXPECT_TRUE(party->IsIgnoreUserRequest());
    around->isHeld = true;
    around->drag = {1, 0};
    Play(0.5f);
    EXPECT_THAT(around->told, ElementsAre("aim"));
    around->isHeld = false;
    Play(0.1f);
    EXPECT_THAT(around->told, ElementsAre("aim", "execute Skill", "aim fired"));
    EXPECT_GT(around->range.TouchPosition.x, Member(1)->GetTransform()->Position().x);
    EXPECT_TRUE(Member(1)->IsSkillCooldown());

    party->OnStartSkillFromClick(1, InGameUIClickType::Select);  // not again yet
    EXPECT_FALSE(party->IsSkillSelecting());
}

TEST_F(PartyTest, GivesUpAimingForAStrongBlowAlone) {
    party->OnStartSkillFromClick(0, InGameUIClickType::Select);
    EXPECT_FALSE(party->OnKnockBack(Member(0), Blow(5)));
    EXPECT_TRUE(party->IsSkillSelecting());
    EXPECT_TRUE(party->OnKnockBack(Member(0), Blow(30)));
    EXPECT_FALSE(party->IsSkillSelecting());
    EXPECT_TRUE(party->IsKnockBacking());
    EXPECT_THAT(around->told, Contains("aim cancelled"));
}

TEST_F(PartyTest, PaysForItsSpecialSkillOnlyWhenTheGaugeIsFull) {
    fever->AddTensionNum(9, GameConfigParam::TensionUpwardType::EnemyKill);
    party->OnFeverButtonClick();
    EXPECT_TRUE(around->told.empty());
    fever->AddTensionNum(9, GameConfigParam::TensionUpwardType::EnemyKill);
    EXPECT_FLOAT_EQ(fever->TensionGaugeNum(), 10);
    party->OnFeverButtonClick();
    EXPECT_THAT(around->told, Contains("execute SpecialSkill"));
    EXPECT_FLOAT_EQ(fever->TensionGaugeNum(), 0);
}

TEST_F(PartyTest, WhoAimsWhileTheSpecialSkillIsAnnouncedGetsHisCardBack) {
    fever->AddTensionNum(10, GameConfigParam::TensionUpwardType::EnemyKill);
    around->duringCutIn = [&] { party->OnStartSkillFromClick(1, InGameUIClickType::AutoSelect); };
    party->OnFeverButtonClick();
    EXPECT_FALSE(party->IsSkillSelecting());
    ASSERT_GE(around->told.size(), 3u);
    around->told.erase(around->told.begin(), std::ranges::find(around->told, "aim"));
    EXPECT_THAT(around->told, ElementsAre("aim", "aim cancelled", "execute SpecialSkill"));
}

TEST_F(PartyTest, LeavesTheFieldWhenAllAreDeadAndComesBackWhole) {
    const auto enemy = TestCharacter::Create({0, 0, 5});
    for (const auto& member : party->GetControllers())
        member->OnDamage(enemy->QueryAttacker(), {DamageType::HP, 100000}, {}, nullptr);
    Play(0.2f);
    EXPECT_TRUE(party->IsPlayerDeadAll());
    EXPECT_FALSE(party->OnUseSpecialSkill());
    Play(1.2f);
    const auto member = Member(2);
    ASSERT_TRUE(member->IsCharacterStateFlag(CharacterStateFlag::DeadEnd)) << "it has flown off";
    EXPECT_EQ(member->ObjectAlpha()->NowAlpha(), 0);
    const int outOfTheWay = member->NavMeshController()->AvoidancePriority();
    party->Revival();
    EXPECT_FALSE(party->IsPlayerDeadAll());
    EXPECT_EQ(member->BaseStatus().HP(), member->BaseStatus().MaxHP());
    EXPECT_EQ(member->ObjectAlpha()->NowAlpha(), 1);
    EXPECT_TRUE(member->IsValidPlayEffect());
    EXPECT_FALSE(member->DyingInfo);
    EXPECT_NE(member->NavMeshController()->AvoidancePriority(), outOfTheWay) << "others avoid it again";
    Play(0.2f);
    EXPECT_FALSE(member->OnDamage(enemy->QueryAttacker(), {DamageType::HP, 10}, {}, nullptr).IsHit())
        << "nothing hurts it for a while";
}

TEST_F(PartyTest, ThePadsLastGestureWaitsUntilThePartyCanBeSteered) {
    int told = 0;
    VirtualPadState last = VirtualPadState::None;
    // Nobody can be steered while the battle says so.
    around->isMovable = false;
    const auto& pad = party->VirtualPadEvents();
    pad->EventAction().Subscribe(
        [&](const VirtualPadPartyMoveEventData& data) { ++told, last = data.State; });
    for (const auto state : {VirtualPadState::Down, VirtualPadState::Drag, VirtualPadState::Drag}) Pad(state);
    Play(0.1f);
    EXPECT_EQ(told, 0);
    EXPECT_TRUE(around->isGrey);
    around->isMovable = true;
    Play(0.1f);
    EXPECT_EQ(told, 2);
    EXPECT_EQ(last, VirtualPadState::Drag);
}

TEST_F(PartyTest, NobodyHoldsThePadOnceHeHasFiredWithIt) {
    Pad(VirtualPadState::Down);
    EXPECT_FALSE(party->IsAutoSkillAvailable());
    party->OnStartSkillFromClick(1, InGameUIClickType::Select);
    around->isHeld = true;
    Play(0.1f);
    around->isHeld = false;
    Pad(VirtualPadState::Up);
    Play(0.1f);
    EXPECT_THAT(around->told, Contains("aim fired"));
    EXPECT_TRUE(party->IsAutoSkillAvailable());
}

struct ComboDisplay final : Object, Implements<IInGameUIComboCountPresenter> {
    std::vector<std::string> told;
    bool isCounting = false;
    bool IsCountingUpCombo() const override { return isCounting; }
    void ComboCountUp(int combo, bool isOver, ComboEvalulationType) override {
        told.push_back(std::to_string(combo) + (isOver ? "!" : ""));
    }
    void ComboHide(float) override { told.push_back("hide"); }
    void SetTotalDamage(int64_t damage) override { told.push_back("sum " + std::to_string(damage)); }
};

TEST_F(PartyTest, ACombosEndShowsItsSum) {
    const auto display = New<ComboDisplay>();
    ComboProcessor combos(display);
    combos.AddComboCount(10, data::MultiValue(int64_t{30}));
    EXPECT_FLOAT_EQ(combos.CreateComboRate().Power, 1.01f);
    combos.AddComboCount(995, data::MultiValue(int64_t{12}));
    EXPECT_FLOAT_EQ(combos.CreateComboRate().Power, 1.1f);
    display->isCounting = true;
    Run(4);
    combos.UpdateProcess();
    EXPECT_EQ(combos.CurrentComboCount(), 999);
    display->isCounting = false;
    Run(3.5f);
    combos.UpdateProcess();
    EXPECT_THAT(display->told, ElementsAre("10", "999!", "sum 42", "hide"));
    EXPECT_EQ(combos.MaxComboCount(), 999);
}

}  // namespace
}  // namespace game::battle
