/*
 * Follows quests on the map from the player's records to their markers: at the start, on
 * discovery, when records change, under clouds, on selection and in pictures. Most tests add
 * dungeons, call Start and then await InitializeQuests, which makes the markers and tells the
 * server the places it chose. What the server and the screens were told is noted, and the tests
 * compare those notes as well as the markers.
 */
#include "tests/world/manager/QuestMapStage.h"

namespace game::world {
namespace {

TEST_F(MapQuestTest, AtTheStartEachQuestGetsAPlaceOfItsOwn) {
    AddMainDungeon();
    // This one comes with a place, so it gets a marker without appearing in what the server is
    // told.
    AddDungeon("known", Vector3{10, 0, 10});
    for (int i = 0; i < 7; ++i) AddDungeon("Q" + std::to_string(i));
    Start();
    test::Await(InitializeQuests());
    // Cuts off notes of later moves. Should there be fewer than three, empty ones are added and
    // the comparison fails in the ordinary way. Seven quests go out in groups of 3, 3 and 1.
    server->told.resize(3);  // some may have moved apart
    EXPECT_EQ(server->told, (std::vector<std::string>{"Q0 Q1 Q2 ", "Q3 Q4 Q5 ", "Q6 "}));
    EXPECT_EQ(server->clouds.size(), 80u);
    EXPECT_TRUE(first->IsInitialized() && MarkerOf("known") && manager->FreeQuestPresenter());
    for (int i = 0; i < 7; ++i) {
        const auto marker = MarkerOf("Q" + std::to_string(i));
        ASSERT_TRUE(marker) << i;
        EXPECT_EQ(marker->UserDungeon()->WorldMapTagName, "Sea");
        // The marker's own cells don't count against it, so this holds just when no other marker
        // has a claim on them.
        EXPECT_TRUE(Get<WorldMapQuestGridModule>()->CanSet(*marker)) << i;
    }
}

TEST_F(MapQuestTest, AStartWithoutItsServerEndsAtOnce) {
    AddDungeon("Q1");
    AddDungeon("Q2");
    Start();
    // The server goes down after Start, so the failure has to come out of the awaited
    // initialization itself.
    server->isDown = true;
    EXPECT_TRUE(test::FailureOf(InitializeQuests()));
}

TEST_F(MapQuestTest, AQuestThatTheServerLacksStaysAway) {
    AddDungeon("Q1");
    AddDungeon("Q2");
    Start();
    // One quest without an answer must not fail the whole start: the await succeeds and the other
    // quest still gets its marker.
    server->silentAbout = "Q1";
    test::Await(InitializeQuests());
    EXPECT_FALSE(MarkerOf("Q1"));
    EXPECT_TRUE(MarkerOf("Q2"));
}

TEST_F(MapQuestTest, AnOlderQuestMakesRoomForANewOne) {
    const auto older = AddDungeon("older", Vector3{10, 0, 10});
    Start();
    test::Await(InitializeQuests());
    // The two are 1 apart, too close to stay. The new quest keeps its x of 11 and the older one
    // gives way, and the notes show the order: first the new place is told, then the move.
    const auto newer = AddDungeon("newer", Vector3{11, 0, 10});
    newer->IsShareQuest = true;
    const auto result = test::Await(manager->SetupQuestForDiscovery(newer, {}));
    EXPECT_TRUE(result.IsSuccess);
    EXPECT_EQ(screens->labels, 1);
    EXPECT_EQ(server->told, (std::vector<std::string>{"newer ", "moved older"}));
    EXPECT_EQ(result.CreatedDungeonController->GetTransform()->Position().x, 11);
    EXPECT_TRUE(Get<WorldMapQuestGridModule>()->CanSet(*MarkerOf("older")));
}

TEST_F(MapQuestTest, QuestsComeAndGoWithThePlayersRecords) {
    AddDungeon("old", Vector3{10, 0, 10});
    Start();
    test::Await(InitializeQuests());
    // The marker of a removed record is switched off but can still be found, unlike one that is
    // destroyed, as at the end of this test.
    Get<data::UserDungeons>()->Remove("old");
    AddDungeon("new", Vector3{30, 0, 10});
    // This place lies under a cloud, so its marker exists but stays inactive.
    AddDungeon("hidden", Vector3{30, 0, 90});
    test::Await(manager->UpdateUserDungeonsView());
    EXPECT_FALSE(MarkerOf("old")->IsActive());
    EXPECT_TRUE(MarkerOf("new")->IsActive());
    EXPECT_FALSE(MarkerOf("hidden")->IsActive());
    manager->DestroyDungeonPresenter(MarkerOf("new"));
    EXPECT_FALSE(MarkerOf("new"));
}

TEST_F(MapQuestTest, PillarsOfLightStandOverHiddenQuests) {
    // The places fall in cells (1, 3), (1, 0) and (2, 3). The first gets a pillar; the second lies
    // in the open, and the third is for difficulty 2.
    data::Master<data::FixedLocationQuestMasterData>().SetAll(
        {{.Id = "hidden", .Position = {30, 0, 70}, .CreateDifficultyLevel = 1},
         {.Id = "open", .Position = {30, 0, 10}, .CreateDifficultyLevel = 1},
         {.Id = "later", .Position = {50, 0, 70}, .CreateDifficultyLevel = 2}});
    Start();
    manager->CreateLightpillar();
    EXPECT_TRUE(manager->IsLightpillarCloud(1, 3));
    EXPECT_FALSE(manager->IsLightpillarCloud(1, 0) || manager->IsLightpillarCloud(2, 3));
    Open({{1, 3}});
    manager->StopNoUnderCloudLightpillar();
    EXPECT_FALSE(manager->IsLightpillarCloud(1, 3));
}

TEST_F(MapQuestTest, ASelectionEndsThoughTheCameraIsCalledAway) {
    AddMainDungeon();
    Start();
    test::Await(InitializeQuests());
    Ptr<IWorldMapDungeonPresenter> selected;
    manager->SetDungeonSelected([&](const auto& marker, const auto&) { selected = marker; });
    manager->SelectedDungeon(first, 0, nullptr);
    // One frame is enough for the selection to take its guard, but it hasn't been reported yet.
    // The next camera move then cuts in.
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(screens->guards, 1);
    manager->MoveCameraToPosition({});
    // The callback must still come and the guard must be given back, although the camera never
    // finishes the move that the selection began.
    EXPECT_TRUE(test::RunFramesUntil([&] { return selected == first; }));
    EXPECT_EQ(screens->guards, 0);
}

TEST_F(MapQuestTest, APictureShowsItsQuestAlone) {
    AddMainDungeon();
    const auto one = AddDungeon("one", Vector3{10, 0, 10});
    AddDungeon("other", Vector3{30, 0, 10});
    Start();
    test::Await(InitializeQuests());
    std::string seen;
    // The layers differ just while the picture is taken, so they are read from within the
    // callback. Afterwards the other quest has to be back on a visible layer.
    screens->onPicture = [&] {
        for (const auto& marker : {first, MarkerOf("one"), MarkerOf("other")}) {
            if (marker->GetSceneObject()->Layer() != Layers::ExcludeRenderTextureTarget)
                seen += marker->Name() + " ";
        }
    };
    manager->UpdateDungeonScreenshot(MarkerOf("one"));
    EXPECT_EQ(seen, "MD_1 one ");
    EXPECT_NE(MarkerOf("other")->GetSceneObject()->Layer(), Layers::ExcludeRenderTextureTarget);
    // The capture changes hands: the battle's slot holds it and the ordinary slot is empty, so one
    // picture is never held in both.
    manager->MoveDungeonCaptureToBattle();
    EXPECT_TRUE(manager->SelectedDungeonCaptureForBattle() && !manager->SelectedDungeonCapture());
    manager->DisposeCapture(manager->SelectedDungeonCaptureForBattle());
    EXPECT_FALSE(manager->SelectedDungeonCaptureForBattle());

    // The quest is over, but the result still needs its picture; its marker is switched off once
    // that is done.
    one->SetStatus(EnumDungeonStatus::Disappear);
    EXPECT_TRUE(manager->SetResult(*one).second);
    EXPECT_FALSE(MarkerOf("one")->IsActive()) << "it was there for its picture";
    EXPECT_EQ(screens->pictures, (std::vector<std::string>{"plain", "plain", "share"}));
}

TEST_F(MapQuestTest, ACloudHidesPartsOfItsArea) {
    // The biome stands at the middle of the area with a collider of default size, so the cell
    // around (5, 5) holds it and the one around (45, 5) doesn't.
    const auto biome = SceneObject::Create("Biome", area->GetSceneObject());
    biome->AddComponent<BoxCollider>();
    biome->AddComponent<BiomeController>();
    Start();
    // Counts 0 both for a cell that lacks the area and for one that has it without biomes, so the
    // two can't be told apart here.
    const auto under = [&](const Vector3& place) {
        return manager->FindUnderCloudObjects(Get<CloudCalculator>()->CalcCloudGrid(place))
            .GetOr(area)
            .BiomeControllers.size();
    };
    EXPECT_EQ(under({5, 0, 5}), 1u);
    EXPECT_EQ(under({45, 0, 5}), 0u);
}

}  // namespace
}  // namespace game::world
