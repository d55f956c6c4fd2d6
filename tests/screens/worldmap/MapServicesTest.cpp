/*
 * Checks what lies behind the world map: choosing a difficulty, pricing a survey, announcing the
 * last main dungeon, moving people about and switching the map's renderers off and on. Where a
 * service needs others, the test binds them in the fixture's container, fills the master tables
 * with a few rows and only then makes the service. Small local classes take the place of the
 * player's state, the dialogs and the map, and record what reached them. Choices that outlast a
 * call go through a file manager registered by the fixture. Moving parts are stepped by frames and
 * short waits, so results are read after enough of them have passed.
 */
#include "data/master/MasterAccessors.h"
#include "data/rows/AllRows.h"
#include "data/user/PlayerGetters.h"
#include "data/user/UserDungeons.h"
#include "net/serialize/TimeProvider.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/container/Container.h"
#include "platform/widget/Button.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "screens/worldmap/DifficultySelection.h"
#include "screens/worldmap/DungeonStaminaCost.h"
#include "screens/worldmap/ReachLatestMainDungeonPlayer.h"
#include "screens/worldmap/WorldActors.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/ui/tutorial/SilentTutorials.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "usecases/map/LatestMainDungeon.h"
#include "usecases/map/SurveyUseCases.h"
#include "world/manager/IWorldMapRoot.h"
#include "world/map/DungeonController.h"

namespace game::screens {
namespace {

using data::EnumDungeonType;

// GoogleTest builds a new fixture for each test, so bindings and the folder start afresh. The
// storage types are registered here, before a test body can resolve a service that reads or writes
// them.
struct MapServices : ui::IconStage {
    MapServices() {
        container->Bind<net::LocalFileManager>().Single();
        records = container->Resolve<net::LocalFileManager>();
        records->SetEnv("dev");
        records->Register<DifficultySelectionStorageData>("password");
        records->Register<usecases::ReachLatestMainDungeonData>("password");
    }

    // Has to stay above dataFolder, whose initializer calls folder.Path(): members are built in
    // the order of their declaration. They are destroyed in reverse, so the environment entry goes
    // before the folder it names.
    const ::test::TemporaryFolder folder;
    const ::test::Environment dataFolder{"GAME_DATA_FOLDER", folder.Path()};
    Ref<Container> container = New<Container>("Test");
    Ref<net::LocalFileManager> records;
};

TEST_F(MapServices, TheDifficultyIsChosenOnTheOpenSeaAndRemembered) {
    container->BindWithInterfaces<DifficultySelectionController>().Cached();
    const auto levels = container->Resolve<IDifficultySelectionController>();
    // Flattens a choice into one string, so that a single comparison covers all four fields. Level
    // 2 out of {2}, display only and enabled, reads "2 of 2 fixed"; a choice that isn't enabled
    // ends in " hidden".
    const auto choose = [&](int current, int own, std::optional<EnumDungeonType> type, bool inCloud = false) {
        const auto choice = levels->CreateSelectionDataWithUserDungeonLevel(current, own, type, inCloud);
        std::string text = std::to_string(choice.SelectedLevel) + " of";
        for (const int level : choice.AvailableLevels) text += " " + std::to_string(level);
        return text + (choice.IsDisplayOnly ? " fixed" : "") + (choice.IsEnabled ? "" : " hidden");
    };
    // Asks the storage directly, which tells a choice that was merely worked out from one that was
    // also written.
    const auto isStored = [&] { return records->Get<DifficultySelectionStorageData>().IsExist(); };
    // A boss quest, a quest in the cloud and a dungeon without a type are tied to their own level,
    // whatever the current one is: current 3 and own 2 give just 2. A free quest on the open sea
    // at current level 1 has a single level to offer, so the selection is hidden instead of fixed.
    EXPECT_EQ(choose(3, 2, EnumDungeonType::BossQuest), "2 of 2 fixed");
    EXPECT_EQ(choose(3, 1, EnumDungeonType::FreeQuest, true), "1 of 1 fixed");
    EXPECT_EQ(choose(3, 2, std::nullopt), "2 of 2 fixed");
    EXPECT_EQ(choose(1, 1, EnumDungeonType::FreeQuest), "1 of 1 hidden");
    // None of the four choices above may leave a record, or it would be taken for the player's own
    // decision later.
    EXPECT_FALSE(isStored());
    // With nothing remembered, the highest level is preselected: current 3 offers 1 to 3 and picks
    // 3. This first real choice also creates the record.
    EXPECT_EQ(choose(3, 1, EnumDungeonType::FreeQuest), "3 of 1 2 3");
    EXPECT_TRUE(isStored());
    // The chosen level is saved together with the current level at that time. While the current
    // level is still 3, the saved 2 comes back; once it is 4, the saved choice gives way to 4.
    levels->SaveDifficultySelection(2, 3);
    EXPECT_EQ(choose(3, 1, EnumDungeonType::FreeQuest), "2 of 1 2 3");
    EXPECT_EQ(choose(4, 1, EnumDungeonType::FreeQuest), "4 of 1 2 3 4") << "a new level is tried first";
}

TEST_F(MapServices, ATabOffersOnlyWhatThePlayerMayChoose) {
    const auto tab = test::Await(UIDifficultySelectionTab::Create(canvas, {}));
    std::vector<int> chosen;
    tab->OnDifficultySelected = [&](int level) { chosen.push_back(level); };
    // Two levels with the last flag false make a tab that can be tapped. Level 3 is not in the
    // list, so its button must not be within reach.
    tab->SetSelectionData({2, {1, 2}, true, false});
    player.Wait(0.2f);
    player.TakePicture("build/pictures/difficulty.png");
    player.Tap("Level 1");
    EXPECT_FALSE(player.CanTap("Level 3"));
    // The same level alone and with the last flag true is shown but can't be tapped. The list of
    // chosen levels still holds just the 1 from the tap, so setting data from code doesn't raise
    // OnDifficultySelected.
    tab->SetSelectionData({2, {2}, true, true});
    player.Wait(0.1f);
    EXPECT_FALSE(player.CanTap("Level 2"));
    EXPECT_EQ(chosen, std::vector<int>{1});
    // Each level is shown alone in turn, since a button that kept its place in the full row would
    // be off centre for at least some of them. The assertion on the button stops the test before a
    // missing one is dereferenced.
    for (int level = 1; level <= 4; ++level) {
        tab->SetSelectionData({level, {level}, true, true});
        player.Wait(0.1f);
        const auto button = player.Find("Level " + std::to_string(level));
        ASSERT_TRUE(button);
        EXPECT_NEAR(button->GetTransform()->Position().x, tab->GetSceneObject()->GetTransform()->Position().x,
                    1)
            << "a level by itself stands in the middle";
    }
    // Default data isn't enabled, and the tab answers by switching off its whole scene object.
    tab->SetSelectionData({});
    EXPECT_FALSE(tab->GetSceneObject()->IsActiveSelf());
}

// What the player has, and how far he is.
struct Captain final : Object,
                       Implements<data::IStaminaGetter, data::IItemNumGetter, ui::SilentTutorials,
                                  ui::ITutorialFreeTrigger, net::ITimeProvider> {
    // The tests below expect these amounts as what the player has: 40 where a survey costs
    // stamina, and 5 from GetItemNum where it costs tickets.
    int CurrentStamina() const override { return 40; }
    int MaxStamina() const override { return 60; }
    TimeSpan NextRecoverySpan() const override { return {}; }
    float GetStaminaNormalize() const override { return 1; }
    int64_t GetItemNum(const std::string&) const override { return 5; }
    std::shared_ptr<const data::IItemNum> Create(const std::string&) const override { return nullptr; }

    // The three general questions about tutorials share one switch, so a case can turn a beginner
    // into a taught player by setting isTaught.
    bool IsMain03_End() const override { return isTaught; }
    bool IsTutorialCompleted() const override { return isTaught; }
    bool IsTargetTutorialAchieved(ui::TutorialEvent) const override { return isTaught; }
    // An empty optional equals no value, so without a lesson set no free tutorial is active.
    bool IsActiveFreeTutorial(Free tutorial) const override { return tutorial == lesson; }
    bool IsCompleteFreeTutorial(Free) const override { return false; }

    bool IsValid() const override { return true; }
    // A fixed moment, from which the campaign's start and end are also reckoned, so the result
    // doesn't depend on the day the test runs.
    DateTime Time() const override { return {2025, 6, 15, 12, 0, 0, DateKind::Utc}; }
    DateTimeOffset TimeOffset() const override { return DateTimeOffset(Time()); }

    bool isTaught = true;
    std::optional<Free> lesson;
};

TEST_F(MapServices, ASurveyCostsStaminaOrTicketsAndLessDuringACampaign) {
    container->BindWithInterfaces<Captain>().Cached();
    const auto captain = container->Resolve<Captain>();
    container->Bind<data::MstConst>().Single();
    container->Bind<data::MstCampaign>().Single();
    container->Bind<data::UserDungeons>().Single();
    // These three are bound as null pointers, so the costs below have to be worked out without
    // calling them.
    container->Bind<remote::DungeonRemoteLogic>().Instance(Ptr<remote::DungeonRemoteLogic>());
    container->Bind<services::IEcosystemAnalyzer>().Instance(Ptr<services::IEcosystemAnalyzer>());
    container->Bind<services::ICommonUserPropertiesSetter>().Instance(
        Ptr<services::ICommonUserPropertiesSetter>());
    container->Bind<usecases::WorldMapSurveyPlanUseCase>().Single();
    // The price of a shared quest in tickets, which is the 2 expected in the "shared" case.
    data::Master<data::ConstMasterData>().SetAll({{.Key = "USE_SHARE_TICKET_NUM", .Value = "2"}});
    const auto marker = SceneObject::Create("Marker")->AddComponent<world::DungeonController>();

    // The campaign's value is text, as in the master row. The fields has and costs are the
    // expected quantities, and isCheaper decides between the yellow and the white label.
    struct Case {
        const char* name;
        bool isShared, isTaught;
        std::string campaign;
        std::optional<data::EnumTutorialFree> lesson;
        int has, costs;
        bool isCheaper;
    };
    // The dungeon costs 15. A campaign value of "2" halves that and drops the remainder, giving 7
    // in yellow; "0" makes it free, yet the label stays white. An untaught player pays the full 15
    // in spite of the campaign. A shared quest takes 2 of 5 tickets, untouched by the stamina
    // campaign, and the cloud lesson brings it down to 0.
    const Case cases[] = {
        {"usual", false, true, "", {}, 40, 15, false},
        {"half", false, true, "2", {}, 40, 7, true},
        {"free", false, true, "0", {}, 40, 0, false},
        {"not yet taught", false, false, "2", {}, 40, 15, false},
        {"shared", true, true, "2", {}, 5, 2, false},
        {"a lesson", true, true, "", data::EnumTutorialFree::FreeQuestArea1Cloud, 5, 0, false},
    };
    for (const auto& each : cases) {
        data::Campaign campaign;
        campaign.Id = "c";
        campaign.CampaignType = data::EnumCampaignType::Stamina;
        // Has to match the area of the dungeon made below, and the period reaches one day to
        // either side of the captain's clock, so the campaign is running.
        campaign.CampaignTarget1 = "area_001";
        campaign.CampaignValue = each.campaign;
        campaign.StartAt = captain->Time().AddDays(-1);
        campaign.EndAt = captain->Time().AddDays(1);
        data::Master<data::CampaignMasterData>().SetAll({campaign});
        captain->isTaught = each.isTaught;
        captain->lesson = each.lesson;
        const auto dungeon = std::make_shared<data::UserDungeon>("area_001", "quest");
        dungeon->UseStamina = 15;
        dungeon->IsShareQuest = each.isShared;
        marker->SetUserDungeon(dungeon);
        // The provider is made anew in each pass, after the campaign, the tutorial state and the
        // dungeon are in place, so nothing from the case before can linger in it.
        const auto cost = container->Make<DungeonStaminaCostProvider>()->GetDungeonCostParameter(marker);
        EXPECT_EQ(cost.CurrentQuantity, each.has) << each.name;
        EXPECT_EQ(cost.UseQuantity, each.costs) << each.name;
        EXPECT_EQ(cost.CostColorLabel, each.isCheaper ? "ui_cmn_color_yellow" : "ui_cmn_color_white")
            << each.name;
        // The tutorial's provider charges nothing in any of the cases, even where the usual one
        // asks for 15.
        EXPECT_EQ(container->Make<TutorialDungeonStaminaCostProvider>()
                      ->GetDungeonCostParameter(marker)
                      .UseQuantity,
                  0);
    }
}

TEST_F(MapServices, TheEndOfTheKnownSeaIsToldOnce) {
    // Counts the plain confirmations and returns at once, so awaiting the notice doesn't hang on a
    // button. The other two kinds of dialog answer no and aren't counted.
    struct Dialogs final : Object, Implements<ui::ICommonConfirmDialogPlayer> {
        int shown = 0;
        Task<> PlayConfirmDialogAsync(Parent, data::UIDialogModel, Options) override {
            ++shown;
            return {};
        }
        Task<bool> PlayConfirmYesNoDialogAsync(Parent, data::UIDialogModel, Options) override {
            co_return false;
        }
        Task<YesYesNoResultType> PlayConfirmYesYesNoDialogAsync(Parent, data::UIDialogModel,
                                                                Options) override {
            co_return YesYesNoResultType::No;
        }
    };
    container->BindWithInterfaces<Dialogs>().Cached();
    container->Bind<data::MstMainDungeons>().Single();
    container->Bind<usecases::ReachLatestMainDungeonFlag>().Single();
    container->Bind<usecases::ReachLatestMainDungeonLocal>().Single();
    container->Bind<usecases::LatestMainDungeonChecker>().Single();
    // One normal area with one main dungeon, which makes "last" the latest there is.
    data::Master<data::WorldMapAreaMasterData>().SetAll(
        {{.AreaType = data::EnumAreaType::Normal, .WorldMapAreaId = "A"}});
    data::Master<data::MainDungeonMasterData>().SetAll({{.Id = "last", .AreaId = "A"}});
    data::Master<data::MainDungeonParamMasterData>().SetAll({{.Id = "last", .MainDungeonId = "last"}});
    const auto notice = container->Make<WorldMapReachLatestMainDungeonPlayer>();
    const auto flag = container->Resolve<usecases::ReachLatestMainDungeonFlag>();
    // Returns the running total, not the dialogs of this call: a second 1 means that nothing new
    // was shown.
    const auto shown = [&](const std::string& cleared) {
        test::Await(notice->PlayReachLatestMainDungeonEffect(nullptr, cleared));
        return container->Resolve<Dialogs>()->shown;
    };
    EXPECT_EQ(shown("last"), 0) << "there may be a next one";
    flag->SetReachLatestMainDungeonFlag(true);
    // The flag alone isn't enough; the cleared dungeon must also be the latest, which neither an
    // empty id nor "first" is.
    EXPECT_EQ(shown(""), 0);
    EXPECT_EQ(shown("first"), 0);
    EXPECT_EQ(shown("last"), 1);
    // Raising the flag again doesn't bring the notice back, so that it was shown is remembered
    // apart from the flag.
    flag->SetReachLatestMainDungeonFlag(true);
    EXPECT_EQ(shown("last"), 1);
}

TEST_F(MapServices, PeopleOnTheMapTurnMoveAndTellTheirStories) {
    // Serves both as the root of the map and as the receiver of triggers, keeping the scenario id
    // it was handed.
    struct Map final : Object, Implements<world::IWorldMapRoot, INpcTrigger> {
        Ptr<SceneObject> root = SceneObject::Create("Map");
        std::string told;
        Ptr<SceneObject> WorldMapRoot() const override { return root; }
        void OnTrigger(Ptr<INpc> npc) override { told = npc->ScenarioId(); }
    };
    container->BindWithInterfaces<Map>().Cached();
    const auto map = container->Resolve<Map>();
    const auto actors = container->Make<WorldActorPresenter>();
    actors->SetNpcTrigger(map);
    const auto body = SceneObject::Create("Anna", map->root)->AddComponent<world::WorldMapNpcController>();
    body->Setup("anna", "anna.story");
    actors->AddNpc(body);
    const auto anna = actors->Get("anna");
    ASSERT_TRUE(anna);
    // The call starts at the body and arrives at the map through the presenter, which was given
    // the trigger before the person was added.
    body->Trigger();
    EXPECT_EQ(map->told, "anna.story");

    std::string done;
    anna->SetRotation({0, 90, 0}, 10, [&] { done += "turned "; });
    // The second move replaces this one, whose callback must then stay silent. Were moves queued
    // instead, the 100 seconds here would keep "moved" from being reached at all.
    anna->SetMove({0, 0, 0}, {10, 0, 0}, 100, [&] { done += "never "; });
    anna->SetMove({0, 0, 0}, {4, 0, 0}, 0.5f, [&] { done += "moved "; });
    // Sixty frames of 0.05 make three seconds, ample for the move of half a second. The turn and
    // the move run side by side, so either may finish first.
    for (int i = 0; i < 60; ++i) {
        actors->UpdateByFrame();
        FrameLoop::RunFrame(0.05f);
    }
    EXPECT_TRUE(done == "turned moved " || done == "moved turned ") << done;
    EXPECT_NEAR(body->GetTransform()->EulerAngles().y, 90, 0.5f);
    EXPECT_EQ(anna->Position(), Vector3(4, 0, 0));
    // Without a duration the person is put in place and the callback runs inside the call, before
    // any frame.
    anna->SetMove({}, {7, 0, 0}, 0, [&] { done = "there"; });
    EXPECT_EQ(done, "there");

    const auto camera = SceneObject::Create("Camera", map->root)->AddComponent<Camera>();
    camera->GetSceneObject()->SetTag("MainCamera");
    // The person stands at x 7 as well, so the camera lies straight along negative z and the
    // expected yaw is 180. From the former x of 4 it would be about 177, outside the tolerance.
    // The camera's height must not matter to the yaw.
    camera->GetTransform()->SetPosition({7, 50, -50});
    anna->LookAtCamera(10, nullptr);
    for (int i = 0; i < 60; ++i) {
        actors->UpdateByFrame();
        FrameLoop::RunFrame(0.05f);
    }
    EXPECT_NEAR(body->GetTransform()->EulerAngles().y, 180, 0.5f);

    anna->PlayMotionLoop(1);  // that nobody knows
    player.Wait(0.3f);
    // Both pointers turn false once the person is gone. The last update then has to get by with
    // nobody left to move.
    actors->Delete("anna");
    player.Wait(0.3f);
    EXPECT_FALSE(body || anna || actors->Get("anna"));
    actors->UpdateByFrame();
}

// An island may be discovered, or its model loaded, after the map has collected what it consists of.
TEST_F(MapServices, WhatHasComeToTheMapSinceDoesntStandOnOtherScreens) {
    const auto map = SceneObject::Create("Map")->AddComponent<WorldMapRootView>();
    const auto land = [&](const char* name) {
        return SceneObject::Create(name, map->GetSceneObject())->AddComponent<Renderer>();
    };
    // One renderer is on and one already off when the map collects its parts, which shows whether
    // the earlier state is restored.
    const auto old = land("old"), hidden = land("hidden");
    hidden->SetEnabled(false);
    map->CollectionWorldMapObjects();
    // Comes after the collecting, while the board stands outside the map's object and must keep
    // its state throughout.
    const auto discovered = land("discovered");
    const auto board = SceneObject::Create("Board")->AddComponent<Renderer>();
    const auto seen = [&](const Ptr<Renderer>& late) {
        return std::array{old->IsEnabled(), hidden->IsEnabled(), discovered->IsEnabled(),
                          late && late->IsEnabled(), board->IsEnabled()};
    };

    map->SetEnableChildComponent(false);
    EXPECT_EQ(seen(nullptr), (std::array{false, false, false, false, true}));
    // Created while the map is off and enabled at first; a frame has to pass before the map takes
    // hold of it.
    const auto loading = land("loading");
    FrameLoop::RunFrame(0.05f);
    EXPECT_EQ(seen(loading), (std::array{false, false, false, false, true}));
    // Switching on again gives back the earlier state: the one hidden beforehand stays off, and
    // both latecomers appear.
    map->SetEnableChildComponent(true);
    FrameLoop::RunFrame(0.05f);
    EXPECT_EQ(seen(loading), (std::array{true, false, true, true, true}));
}

}  // namespace
}  // namespace game::screens
