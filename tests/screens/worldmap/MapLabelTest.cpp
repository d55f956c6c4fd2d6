/*
 * Tries the map labels one at a time, for dungeons, ships, searched quests, shared quests and
 * landmarks, and the pin that marks a tapped place. The fixture provides a camera that looks down
 * on the map and MapSight, which hands out that camera and the prefabs. A test loads a prefab,
 * creates a label for an object in the scene, lets time pass and reads the canvas. Several tests
 * then take away the marker, the token or the handle and check that what depended on it goes too.
 */
#include "data/user/UserManager.h"
#include "framework/localization/Localization.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "screens/worldmap/DungeonLabels.h"
#include "screens/worldmap/ShipLabel.h"
#include "screens/worldmap/TapPinPlayer.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/layouts/RankGauge.h"
#include "ui/resources/LocalResourceSource.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/resources/TapPin.h"
#include "world/map/DungeonController.h"
#include "world/map/LandmarkController.h"
#include "world/map/MapTouchArea.h"
#include "world/map/WorldMapSelectDispatcher.h"

namespace game::screens {
namespace {

// The map's camera, and the templates of what comes from the server's assets.
struct MapSight final : Object, Implements<world::IWorldMapCameraMediator, ui::IWorldMapResourceSource> {
    Ptr<world::WorldMapCameraController> camera;
    // Both stay null until a test loads them, so a test that needs one must set it before the
    // label or pin is created.
    Ptr<SceneObject> pin, searchView;

    Ptr<world::WorldMapCameraController> WorldMapCameraController() const override { return camera; }
    world::FrustumCullingInfo GetFrustumCullingInfo(bool) override { return {}; }
    Task<> Load(CancellationToken) override { return {}; }
    Ptr<SceneObject> GetSearchQuestPrefab(bool, EnumElementType) const override { return nullptr; }
    Ptr<SceneObject> GetQuestDiscovererController() const override { return nullptr; }
    Ptr<SceneObject> GetOrnamentAnimator() const override { return nullptr; }
    Ptr<SceneObject> GetSearchDungeonViewPrefab() const override { return searchView; }
    Ptr<SceneObject> GetFreeQuestPinPrefab() const override { return pin; }
    Ptr<SceneObject> GetShipRes(EnumElementType) const override { return nullptr; }
};

class MapLabels : public ui::IconStage {
protected:
    MapLabels() {
        test::Await(Localization::InitializeLocalization({}));
        const auto object = SceneObject::Create("Camera");
        // 100 up, 100 back and tilted by 45 degrees, the camera has the origin in the middle of
        // its view.
        object->GetTransform()->SetPosition({0, 100, -100});
        object->GetTransform()->SetEulerAngles({45, 0, 0});
        lens = object->AddComponent<Camera>();
        lens->SetFieldOfView(30);
        sight->camera = object->AddComponent<world::WorldMapCameraController>();
    }
    // Makes a playable dungeon of the given type with a marker at the given place. All of them
    // share the same ids, so tests tell them apart by marker and not by quest.
    Ptr<world::DungeonController> AddMarker(const Vector3& place, data::EnumDungeonType type) {
        const auto marker = SceneObject::Create("Marker")->AddComponent<world::DungeonController>();
        marker->GetTransform()->SetPosition(place);
        const auto dungeon = std::make_shared<data::UserDungeon>("A", "quest");
        dungeon->SetType(type);
        dungeon->SetStatus(data::EnumDungeonStatus::Playable);
        dungeon->DifficultyLevel = 2;
        dungeon->Rank = 4;
        marker->SetUserDungeon(dungeon);
        return marker;
    }
    Ptr<SceneObject> Load(const std::string& address) {
        return Assets(address).GetResource<SceneObject>(address);
    }
    // Waits for the prefab and returns the fixture's own source. What was loaded earlier stays in
    // the same source, and the reference is good as long as the fixture lives.
    const ui::LocalResourceSource& Assets(const std::string& address) {
        test::Await(assets->LoadResource(DescribedType<SceneObject>(), address, {}));
        return *assets;
    }
    // Where on the canvas the label's anchor lies, from 0 to 1.
    static Vector2 PlaceOf(const Ptr<Component>& label) {
        // The cast expects an object on a canvas, whose transform is a Rectangle.
        return Cast<Rectangle>(label->GetTransform())->AnchorMin();
    }

    Ref<MapSight> sight = New<MapSight>();
    Ref<ui::LocalResourceSource> assets = New<ui::LocalResourceSource>();
    Ptr<Camera> lens;
};

TEST_F(MapLabels, ANameFollowsItsDungeonAndComesBackWithIt) {
    const auto marker = AddMarker({-6, 0, 5}, data::EnumDungeonType::Main);
    const auto label =
        UILayoutDungeonView::Create(Assets("Prefabs/UI/OutGame/WorldMap/UI_Layout_DungeonView"), marker,
                                    sight, canvas, {true, "Stonecrown"});
    ASSERT_TRUE(label);
    label->StartShow();
    player.Wait(0.5f);
    player.TakePicture("build/pictures/dungeon_label.png");
    // Viewport coordinates run from 0 to 1 like the anchors, so the two can be compared without
    // scaling.
    const auto seen = lens->WorldToViewportPoint({-6, 0, 5});
    EXPECT_NEAR(PlaceOf(label).x, seen.x, 0.001f);
    EXPECT_TRUE(player.Sees("Stonecrown"));
    // Switching the marker off only hides the label. The same label has to come back below,
    // without being created or started again.
    marker->GetSceneObject()->SetActive(false);
    player.Wait(0.1f);
    EXPECT_FALSE(player.Sees("Stonecrown"));
    marker->GetSceneObject()->SetActive(true);
    player.Wait(0.1f);
    EXPECT_TRUE(player.Sees("Stonecrown"));
    DestroyNow(marker->GetSceneObject());
    player.Wait(0.1f);
    // The pointer turns false once its object is destroyed, so this shows that the label went with
    // its marker and was not merely hidden.
    EXPECT_FALSE(label);
}

TEST_F(MapLabels, AShipTellsWhoseItIsAndWhatItOffers) {
    struct Chooser final : Object, Implements<world::IWorldMapSelectObjectDelegate> {
        int ships = 0;
        void OnSelectQuestDiscoverer(Ptr<world::IWorldMapQuestDiscovererPresenter>) override {}
        void OnSelectDungeon(Ptr<world::IWorldMapDungeonPresenter>) override {}
        void OnSelectShip(Ptr<world::IShip>) override { ++ships; }
        void OnSelectFreeQuest(const Vector3&) override {}
        void OnSelectNpc(Ptr<world::INpcController>) override {}
        void OnSelectLandmark(bool, const std::string&, const Vector3&) override {}
        void OnSelectEventSymbol(const std::string&, const Vector3&) override {}
        void OnSelectCloud(const world::CloudTouchResult&) override {}
    };
    const auto chooser = New<Chooser>();
    const auto ship = SceneObject::Create("Ship");
    // The ship is given as a function that returns its transform, so the label can ask for it
    // whenever it needs the position.
    const auto label = UILayoutArkInformation::Create(
        Assets("Prefabs/UI/OutGame/WorldMap/UI_Layout_ArkInformation"),
        UILayoutArkInformation::Target([ship] { return ship->GetTransform(); }), lens, canvas, chooser);
    ASSERT_TRUE(label);
    int taps = 0;
    label->SetOnTouchShip([&] { ++taps; });
    label->LateUpdateScene();
    label->ShowName("Ann", ui::EnumRankIconType::Gold, true);
    label->ShowPlayerInfo();
    using Type = world::FriendBalloonType;
    struct Case {
        Type type;
        std::string balloon;
    };
    // An empty name means no balloon, and then there must be nothing to tap either. The same name
    // also goes into the picture's file name, so the three pictures do not overwrite each other.
    for (const auto& [type, balloon] :
         {Case{Type::ShareQuest, "Quest"}, {Type::Reward, "Reward"}, {Type::None, ""}}) {
        label->UpdateFriendBalloonInfo(type);
        player.Wait(0.5f);
        player.TakePicture("build/pictures/ship_label" + balloon + ".png");
        // Looks for all four balloons in each case, so one left over from the case before would be
        // noticed.
        for (const std::string each : {"Quest", "Reaction", "Reward", "Raid"})
            EXPECT_EQ(player.Sees(each), each == balloon) << each;
        EXPECT_EQ(player.CanTap("actionButton"), !balloon.empty());
    }
    // Reaction is missing from the table above. It is used here to try the tap.
    label->UpdateFriendBalloonInfo(Type::Reaction);
    const auto touchArea = label->GetSceneObject()->FindDeep("actionButton");
    ASSERT_TRUE(touchArea->GetComponent<world::MapTouchArea>());
    // Calls the touch area directly, without going through the screen, and must arrive at the
    // callback set with SetOnTouchShip.
    touchArea->GetComponent<world::MapTouchArea>()->OnTap();
    EXPECT_EQ(taps, 1);
    const auto nameOf = [&](const char* text) {
        return label->GetSceneObject()->FindDeep(text)->GetComponent<Label>();
    };
    // ShowName was given true as its last argument, which selects the friend's text. The ordinary
    // one must be off, or the name would stand there twice.
    EXPECT_TRUE(nameOf("friendNameText")->IsEnabled() && !nameOf("nameText")->IsEnabled());
}

TEST_F(MapLabels, TheRankOfASearchedQuestIsSeenFromNearby) {
    sight->searchView = Load("Prefabs/UI/OutGame/WorldMap/UI_Layout_SearchDungeonView");
    const Vector3 middle = sight->camera->AtPos();
    const auto far = AddMarker(middle + Vector3{0, 0, 40}, data::EnumDungeonType::SearchQuest);
    // This marker is 9 higher and 1 further forward than the other, which brings it closer to the
    // camera. The limit for showing the rank has to fall between the two.
    const auto near = AddMarker(middle + Vector3{0, 9, 39}, data::EnumDungeonType::SearchQuest);
    for (const auto& [marker, isSeen] : {std::pair{near, true}, {far, false}}) {
        const auto label = UILayoutSearchDungeonView::Create(marker, sight, *sight, canvas);
        label->StartShow();
        player.Wait(0.4f);
        const auto plate = label->GetSceneObject()->FindDeep("Plate")->GetComponent<CanvasGroup>();
        // The plate exists in both cases and only its alpha differs. Comparing with exactly 1 or 0
        // also requires that any fade is over by now.
        EXPECT_EQ(plate->Alpha(), isSeen ? 1 : 0);
        // The label is removed before the next marker has its turn, so that two do not lie on the
        // canvas together.
        label->Dispose();
        player.Wait(0.1f);
    }
}

TEST_F(MapLabels, ASharedQuestIsLabelledOnce) {
    Assets("Prefabs/UI/OutGame/WorldMap/UI_Layout_ShareDungeonView");
    const auto creator = New<ShareDungeonViewCreator>();
    const auto marker = AddMarker({0, 0, 0}, data::EnumDungeonType::BossQuest);
    const CancellationTokenSource token;
    // Uses the same marker and token at each call, so the results differ only by what the creator
    // remembers.
    const auto create = [&] {
        return test::Await(creator->Create(true, marker, assets, marker, sight, canvas, token.Token()));
    };
    const auto label = create();
    ASSERT_TRUE(label);
    // The first label still stands, so a second request for the same marker gives nothing.
    EXPECT_FALSE(create());
    label->StartShow();
    player.Wait(0.5f);
    // The first argument of Create was true, which asks for the friend's icon in place of the
    // other.
    EXPECT_TRUE(player.Sees("friendIcon") && !player.Sees("notFriendIcon"));
    // Cancelling destroys the label and also frees its marker, so the last request succeeds again.
    token.Cancel();
    player.Wait(0.1f);
    EXPECT_FALSE(label);
    EXPECT_TRUE(create());
}

TEST_F(MapLabels, ALandmarkTellsHowLongItStays) {
    const auto landmark = SceneObject::Create("Landmark")->AddComponent<world::LandmarkController>();
    // A fixed time, so the result does not depend on the clock of the machine.
    const DateTimeOffset now(DateTime{2025, 6, 15, 12, 0, 0, DateKind::Utc});
    const auto create = [&] {
        return UILayoutLandmarkLimitView::Create(Assets("Prefabs/UI/OutGame/WorldMap/UI_Layout_LandmarkView"),
                                                 canvas, now.AddHours(5), sight, landmark);
    };
    // The label needs a child named "loc_top" on the landmark. Without it Create gives nothing,
    // and once the child is added the same call succeeds.
    EXPECT_FALSE(create()) << "there is no place for it";
    SceneObject::Create("loc_top", landmark->GetSceneObject());
    const auto label = create();
    ASSERT_TRUE(label);
    // The limit was set to 12:00 plus 5 hours. Counted from the same 12:00, that leaves "5 h".
    label->UpdateLimit(now);
    label->UpdatePosition();
    player.Wait(0.4f);
    player.TakePicture("build/pictures/landmark_label.png");
    EXPECT_TRUE(player.Sees("5 h"));
}

TEST_F(MapLabels, ThePinGoesBackToWhatItWas) {
    const auto pins = New<TapPinPlayer>();
    // Before Initialize there is no pin to show, and the call must answer with an empty handle
    // instead of failing.
    EXPECT_FALSE(pins->ShowTapPin({}, EnumElementType::Red)) << "there is none yet";
    sight->pin = Load("Prefabs/World/Wor_FreeQuestPin");
    const auto root = SceneObject::Create("Map");
    pins->Initialize(root, *sight);
    // Initialize puts the pin under the root, where it waits inactive until it is asked for.
    const auto pin = root->Child(0);
    ASSERT_TRUE(pin);
    EXPECT_FALSE(pin->IsActiveSelf());
    {
        // The pin stays shown as long as this handle lives, which is until the end of the outer
        // block.
        const auto shown = pins->ShowTapPin({3, 0, 4}, EnumElementType::Red);
        EXPECT_TRUE(pin->IsActiveSelf());
        EXPECT_EQ(pin->GetTransform()->Position(), Vector3(3, 0, 4));
        {
            // Hiding is a handle too. When it ends, the pin returns to the state it had before,
            // which is visible here, because the outer handle still holds.
            const auto hidden = pins->HideTapPin();
            EXPECT_FALSE(pin->IsActiveSelf());
        }
        EXPECT_TRUE(pin->IsActiveSelf());
    }
    EXPECT_FALSE(pin->IsActiveSelf());
    // The pin is already hidden, so there is nothing to play and the task is finished at once.
    EXPECT_TRUE(pins->PlayDisappear().IsCompleted());
    pins->SetActive(true);
    test::Await(pins->PlayAppear({}, EnumElementType::Blue));
    // Done while the pin is showing: disposing must destroy the object and not just hide it, as
    // the empty pointer below proves.
    pins->Dispose();
    player.Wait(0.1f);
    EXPECT_FALSE(pin);
}

}  // namespace
}  // namespace game::screens
