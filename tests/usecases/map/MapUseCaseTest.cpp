#include "data/master/WorldMapAccessors.h"
#include "framework/localization/Localization.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "net/api/ServerErrors.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/home/MissionRemoteLogic.h"
#include "remote/home/PresentRemoteLogic.h"
#include "remote/worldmap/ActionLogRemoteLogic.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "remote/worldmap/LogAdventureModels.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "tests/services/analyzers/SilentDungeonAnalyzer.h"
#include "tests/ui/tutorial/SilentTutorials.h"
#include "tests/usecases/UseCaseStage.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "usecases/map/CrewStrength.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "usecases/map/LatestMainDungeon.h"
#include "usecases/map/LogAdventureUseCase.h"
#include "usecases/map/QuestStartConstraintChecker.h"
#include "usecases/map/SurveyUseCases.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/manager/DungeonCluePrepareInfo.h"
#include "world/map/QuestUpdates.h"
#include "world/map/WorldMapInfoRequester.h"
#include "world/map/WorldMapNotices.h"
#include "world/story/StoryScene.h"

namespace game::usecases {
namespace {

using data::EnumDungeonType;
using data::Master;
using data::UserDungeon;

// The map and the tutorials, as far as starts ask them.
struct MapAround final : Object,
                         Implements<world::IWorldMapVisualizer, ui::ITutorialFreeTrigger, ui::SilentTutorials,
                                    services::SilentDungeonAnalyzer, remote::ITutorialStatusSetter> {
    std::string told;
    bool isTutorialCompleted = true;

    void SetActiveDungeon(const std::string&, const std::string& id, bool isActive) override {
        told += (isActive ? "show " : "hide ") + id + " ";
    }
    void SetVisibleDungeons(bool, bool) override {}
    void SetVisibleOtherShips(bool) override {}
    void SetVisibleUserShip(bool) override {}
    bool IsActiveDungeon(const std::string&) const override { return true; }
    void SetVisibleWorldMapUI(bool) override {}
    void SetVisibleCloud(bool) override {}
    void SetVisibleLightpillar(bool) override {}
    void SetVisibleLotLandmarks(bool) override {}

    bool IsActiveFreeTutorial(Free) const override { return false; }
    bool IsCompleteFreeTutorial(Free) const override { return false; }
    bool IsMain03_End() const override { return false; }
    bool IsTutorialCompleted() const override { return isTutorialCompleted; }
    void UpdateTutorialStatus(const std::optional<data::TutorialStatus>&) override {}

    using Formation = data::UserFormation;
    void StartDungeon(const UserDungeon& dungeon, const Formation& formation,
                      const std::string& fixedQuestId) override {
        told += "start " + dungeon.UserDungeonId + " with " + formation.Id + fixedQuestId + " ";
    }
};

class MapUseCaseTest : public UseCaseStage {
protected:
    MapUseCaseTest() {
        _container
            ->BindWithInterfaces<MapAround, remote::ShipDataRepository, world::PopUpDungeonSearch,
                                 world::WorldSecretAreaInfoRequester>()
            .Cached();
        Bind<remote::DungeonRemoteLogic, remote::FriendBattleRemoteLogic, remote::MissionRemoteLogic,
             remote::ScenarioRemoteLogic, remote::WorldInfoGetRemoteLogic, remote::WorldMapRemoteLogic,
             remote::WorldMapUpdateQuestInfoRemoteLogic, data::LastChallengedAreaHolder, data::MstCampaign,
             data::MstQuestStartConstraints, data::UserFixedLocationQuestses, world::NotifyWorldMapInfo,
             world::OtherShipsGetter, world::WorldMapQuestFlagsUpdater, world::WorldMapInfoRequester,
             WorldMapUserDungeonRemover, WorldMapUseCase>();
    }
    static UserDungeon Quest(EnumDungeonType type, int stamina = 5) {
        UserDungeon quest;
        quest.SetType(type);
        quest.UserDungeonId = "quest";
        quest.WorldMapAreaId = "area";
        quest.WorldMapSectionId = "section";
        quest.LocalizeIdParts = "parts";
        quest.Position = {1, 0, 2};
        quest.UseStamina = stamina;
        return quest;
    }
    std::optional<StartDungeonModel> Start(const UserDungeon& quest) {
        return test::Await(Get<WorldMapUseCase>()->StartSurvey(quest, {{}, {{quest, {}}}}, 2, {}));
    }
    static void Discount(const char* value) {
        Master<data::CampaignMasterData>().SetAll({{.CampaignType = data::EnumCampaignType::Stamina,
                                                    .Id = "C",
                                                    .CampaignTarget1 = "area",
                                                    .CampaignValue = value,
                                                    .StartAt = DateTime(2025, 1, 1),
                                                    .EndAt = DateTime(2026, 1, 1)}});
    }
};

TEST_F(MapUseCaseTest, AStartCostsStaminaUnlessACampaignLowersIt) {
    const struct {
        int stamina;
        const char* fraction;
        bool isTutorialCompleted;
        int cost;
    } cases[] = {
        {0, "2", true, 0}, {1, "2", true, 1}, {5, "2", true, 2}, {5, "0", true, 1}, {5, "2", false, 5}};
    for (const auto& [stamina, fraction, isTutorialCompleted, cost] : cases) {
        Discount(fraction);
        Get<MapAround>()->isTutorialCompleted = isTutorialCompleted;
        EXPECT_FALSE(Start(Quest(EnumDungeonType::BossQuest, stamina))) << "the server says nothing";
        const auto sent = _server->TakeRequests();
        EXPECT_NE(sent.find("\"useStamina\":" + std::to_string(cost) + ","), sent.npos) << cost << sent;
    }
}

TEST_F(MapUseCaseTest, AStartBringsTheDungeonThatIsPlayed) {
    _server->answers["/api/dungeon/start"] =
        R"({"playToken": "token", "startDungeon": {"userDungeonId": "quest", "dungeonType": 3},
            "userParameter": {"stamina": 3}, "masterFixedLocationQuestId": "F", "lastPlayAreaId": "area",
            "shareTicket": {"id": "1", "itemId": "rope", "itemNum": 6}})";
    const auto started = Start(Quest(EnumDungeonType::BossQuest));
    ASSERT_TRUE(started);
    EXPECT_EQ(started->ResultType, StartDungeonModel::Result::Valid);
    EXPECT_EQ(started->UserDungeon.PlayToken, "token");
    EXPECT_EQ(started->UserDungeon.LocalizeIdParts, "parts");
    EXPECT_EQ(started->DungeonEndAnalyzeModel->FixedQuestId, "F");
    EXPECT_EQ(data::UserManager::GetInstance()->Parameter->Stamina, 3);
    EXPECT_EQ(Get<data::LastChallengedAreaHolder>()->LastAreaId(), "area");
    EXPECT_EQ(Get<data::UserDungeons>()->GetDungeonByUserDungeonId("quest")->PlayToken, "token");
    EXPECT_EQ(Get<MapAround>()->told, "start quest with aF ");
    EXPECT_EQ(Get<Analytics>()->told, "assets rope:7-6 ");

    _server->TakeRequests();
    _server->answers["/api/dungeon/free-start"] = R"({"startDungeon": {"userDungeonId": "free"}})";
    const auto free = Start(Quest(EnumDungeonType::FreeQuest));
    ASSERT_TRUE(free);
    EXPECT_EQ(free->UserDungeon.WorldMapSectionId, "section") << "whatever the server says";
    const auto sent = _server->TakeRequests();
    EXPECT_NE(sent.find("\"difficultyLevel\":2"), sent.npos) << sent;
    EXPECT_NE(sent.find("\"positionCaptureId\":\"0\""), sent.npos) << sent;
}

TEST_F(MapUseCaseTest, AQuestThatIsGoneLeavesTheMap) {
    using Result = StartDungeonModel::Result;
    const auto failure = [](auto error) { return std::make_exception_ptr(std::move(error)); };
    const struct {
        std::exception_ptr failure;
        std::optional<Result> result;  // none when the failure reaches the caller
        bool isHidden, isFreeQuestHidden;
    } cases[] = {
        {failure(net::QuestNotOpenException()), Result::InValidByOverDueDate, true, true},
        {failure(net::QuestAlreadyRemovedException()), Result::InValidByOverDueDate, true, false},
        {failure(net::QuestDungeonStatusNotPlayableException()), Result::InValidByOverDueDate, false, false},
        {failure(net::QuestNotEnoughStamina()), Result::InValidByNotEnoughStamina, false, false},
        {failure(net::QuestNotRemovableException()), std::nullopt, true, false},
        {failure(net::AccountBanException()), std::nullopt, false, false},
    };
    auto& told = Get<MapAround>()->told;
    for (const auto& each : cases) {
        for (const bool isFree : {false, true}) {
            _server->failures["/api/dungeon/start"] = _server->failures["/api/dungeon/free-start"] =
                each.failure;
            const auto quest = Quest(isFree ? EnumDungeonType::FreeQuest : EnumDungeonType::BossQuest);
            if (each.result) {
                const auto result = Start(quest);
                ASSERT_TRUE(result);
                EXPECT_EQ(result->ResultType, *each.result);
                EXPECT_EQ(result->UserDungeon.UserDungeonId, "quest");
            } else {
                EXPECT_THROW(Start(quest), net::DefaultApplicationErrorException);
            }
            const bool isHidden = isFree ? each.isFreeQuestHidden : each.isHidden;
            EXPECT_EQ(std::exchange(told, {}), isHidden ? "hide quest " : "");
        }
    }
}

TEST_F(MapUseCaseTest, TheMapStartsWithWhatWasFetchedAhead) {
    const auto requester = Get<world::WorldMapInfoRequester>();
    const auto map = Get<WorldMapUseCase>();
    test::Await(map->Initialize({}));
    EXPECT_EQ(_server->TakeRequests(), "") << "it does without news";

    _server->answers["/api/world/secret-area-info"] = R"({"removeUserQuestDungeonIds": ["old"]})";
    _server->answers["/api/world/info"] =
        R"({"userDungeons": [{"userDungeonId": "new", "dungeonType": 3}],
            "positionLotteryParameter": {"centerPosition": [7, 0], "radius": 9}})";
    const auto dungeons = Get<data::UserDungeons>();
    UserDungeon old = Quest(EnumDungeonType::BossQuest), outgrown;
    old.UserDungeonId = "old";
    outgrown.SetType(EnumDungeonType::Main);
    outgrown.UserDungeonId = outgrown.MainDungeonId = "main";
    dungeons->Add(old);
    dungeons->Add(outgrown);
    data::UserManager::GetInstance()->Parameter->DifficultyLevel = 1;

    auto fetch = requester->Cache(false, {});
    test::Await(map->Initialize({}));
    EXPECT_TRUE(fetch.IsCompleted());
    EXPECT_FALSE(requester->IsUseCache());
    const auto left = dungeons->GetAllDungeons();
    ASSERT_EQ(left.size(), 1u);
    EXPECT_EQ(left[0]->UserDungeonId, "new");
    const auto search = Get<world::PopUpDungeonSearch>();
    EXPECT_EQ(search->Center(), Vector3(3, 0, 4)) << "around the ship, for want of a whole place";
    EXPECT_EQ(search->Radius(), 20);
    _server->TakeRequests();

    _server->failures["/api/world/info"] = std::make_exception_ptr(InvalidOperationException("offline"));
    test::Await(requester->Cache(false, {}));
    _server->failures.clear();
    _server->TakeRequests();
    test::Await(map->Initialize({}));
    EXPECT_EQ(_server->TakeRequests().substr(0, 15), "/api/world/info") << "asked again";
}

TEST_F(MapUseCaseTest, OnlyTheFirstRequestOfACachedStartIsWaitedFor) {
    const auto requester = Get<world::WorldMapInfoRequester>();
    test::Await(requester->Cache(true, {}));
    EXPECT_TRUE(test::Await(requester->GetLatestCache({})));
    test::Await(requester->NoUseCache({}));
    EXPECT_FALSE(test::Await(requester->GetLatestCache({}))) << "somebody wants no news";
}

TEST_F(MapUseCaseTest, AConstraintNamesWhoKeepsTheTeamFromStarting) {
    using Flag = QuestStartConstraintRuleFlag;
    Master<data::CharacterMasterData>().SetAll({{.CharacterId = "wolf", .ElementType = 1, .Rarity = 2}});
    const auto characters = Get<data::UserCharacters>();
    data::UserFormation team;
    team.Create(4, 0);
    const int levels[] = {25, 15, 5};
    for (int i = 0; i < 3; ++i) {
        const std::string id = "m" + std::to_string(i);
        characters->Add(data::UserCharacter::Create("wolf", 1, id, levels[i]));
        team.Set(i, DioramaPlacementType::Character, id);
    }
    Bind<QuestStartConstraintChecker>();
    const auto checker = Get<QuestStartConstraintChecker>();
    const auto check = [&](data::QuestStartConstraint row, const data::UserFormation* formation) {
        row.Id = "Q";
        Master<data::QuestStartConstraintMasterData>().SetAll({row});
        UserDungeon dungeon;
        dungeon.QuestStartConstraintId = "Q";
        checker->SetDungeon(dungeon);
        return checker->CheckViolation(formation);
    };
    const auto tooMany = check({.MaxCharacterCount = 2}, &team);
    ASSERT_TRUE(tooMany);
    EXPECT_FALSE(tooMany->IsStartAvailable());
    EXPECT_EQ(tooMany->FormationResult.DiffFormationCount, 1);
    EXPECT_TRUE(tooMany->CharacterResults.empty());
    EXPECT_EQ(check({.MinCharacterCount = 4}, &team)->FormationResult.DiffFormationCount, -1);

    const auto levelled = check({.MinCharacterLevel = 10, .MaxCharacterLevel = 20}, &team)->CharacterResults;
    ASSERT_EQ(levelled.size(), 2u);
    EXPECT_EQ(levelled[0].UniqueId, "m0");
    EXPECT_EQ(levelled[0].ViolationRules, Flag::MaxLevel);
    EXPECT_EQ(levelled[1].ViolationRules, Flag::MinLevel);
    EXPECT_TRUE(check({.MinCharacterLevel = 5, .MaxCharacterLevel = 25}, &team)->IsStartAvailable());

    const auto empty = check({.ElementTypes = {5}}, nullptr);
    EXPECT_EQ(empty->FormationResult.ViolationRules, Flag::ElementType);
    checker->SetDungeon({});
    EXPECT_FALSE(checker->CheckViolation(&team));
}

TEST_F(MapUseCaseTest, QuestsGoWhenThePlayerWantsItOrHasClearedThem) {
    struct Purse final : Object, Implements<data::IStaminaGetter, data::IItemNumGetter> {
        int CurrentStamina() const override { return 1; }
        int MaxStamina() const override { return 1; }
        TimeSpan NextRecoverySpan() const override { return {}; }
        float GetStaminaNormalize() const override { return 1; }
        int64_t GetItemNum(const std::string&) const override { return 0; }
        std::shared_ptr<const data::IItemNum> Create(const std::string&) const override { return nullptr; }
    };
    _container->BindWithInterfaces<Purse>().Cached();
    Bind<WorldMapSurveyPlanUseCase, WorldMapInGameResultUseCase>();
    const auto plan = Get<WorldMapSurveyPlanUseCase>();
    auto quest = Quest(EnumDungeonType::BossQuest);
    EXPECT_THROW(test::Await(plan->RemoveDungeon(quest, {})), net::QuestNotRemovableException);
    EXPECT_EQ(_server->TakeRequests(), "");
    quest.IsManualRemovable = true;
    EXPECT_TRUE(test::Await(plan->RemoveDungeon(quest, {})).IsSuccess());
    _server->failures["/api/dungeon/remove"] = std::make_exception_ptr(net::QuestNotOpenException());
    EXPECT_EQ(test::Await(plan->RemoveDungeon(quest, {})).Type, RemoveDungeonModelType::NotOpened);

    const auto dungeons = Get<data::UserDungeons>();
    const auto result = Get<WorldMapInGameResultUseCase>();
    for (const auto status : {data::EnumDungeonStatus::Playable, data::EnumDungeonStatus::Disappear}) {
        quest.SetStatus(status);
        dungeons->Add(quest);
        test::Await(result->SelectClue("clue", quest));
        EXPECT_EQ(dungeons->GetAllDungeons().size(), quest.IsDisappear() ? 0u : 1u);
    }
}

TEST_F(MapUseCaseTest, TheLogIsReadPageByPage) {
    struct Account final : Object, Implements<data::IAccountGetter> {
        data::UserAccount account{.UserId = "me"};
        const data::UserAccount& GetUserAccount() const override { return account; }
    };
    struct Server final : remote::ActionLogRemoteLogic {
        std::string asked;
        std::vector<remote::ActionLogGetActionLogPostDefaultModel> pages;
        Task<remote::ActionLogGetActionLogPostDefaultModel> ActionLogGetPlayer(std::string,
                                                                               std::string previousId,
                                                                               DateTimeOffset,
                                                                               CancellationToken) override {
            asked += "[" + previousId + "]";
            auto page = pages.front();
            pages.erase(pages.begin());
            co_return page;
        }
    };
    const auto line = [&](const char* id, bool isQuest) -> std::shared_ptr<remote::ILogAdventureModel> {
        const auto quest = std::make_shared<remote::ClearLotCoinQuestLogAdventureModel>();
        quest->AvailableAt = Get<test::StandingClock>()->TimeOffset();
        std::shared_ptr<remote::ILogAdventureModel> log = quest;
        if (!isQuest) log = std::make_shared<remote::LoginAdventureModel>();
        log->ActionId = id;
        return log;
    };
    _container->BindWithInterfaces<Account>().Cached();
    const Ref<Server> server = New<Server>();
    server->pages = {{{line("1", true), line("2", false)}, false}, {{}, false}, {{line("3", false)}, true}};
    _container->Bind<remote::ActionLogRemoteLogic>().Instance(Ptr<remote::ActionLogRemoteLogic>(server));
    _container->Bind<LogAdventureFriendInfo>().Instance(LogAdventureFriendInfo{});
    Bind<LogAdventureUseCase, data::MstMainDungeons, data::MstEventSummaries,
         data::MstEventHarvestFestivalItemDrop>();
    const auto log = Get<LogAdventureUseCase>();
    EXPECT_EQ(test::Await(log->SetupFirstActionLogs({})).size(), 2u);
    for (const size_t lines : {0u, 1u, 0u})
        EXPECT_EQ(test::Await(log->FetchNextActionLogs({})).size(), lines);
    EXPECT_EQ(server->asked, "[][2][2]") << "an empty page is asked for again, and nothing after the last";
    EXPECT_TRUE(log->IsActionLogExpired("1"));
    EXPECT_FALSE(log->IsActionLogExpired("2"));
    EXPECT_FALSE(log->IsActionLogExpired("unknown"));
}

TEST_F(MapUseCaseTest, TheEndOfTheMapIsToldOnce) {
    _files->Register<ReachLatestMainDungeonData>("test");
    Bind<ReachLatestMainDungeonLocal>();
    const auto notices = Get<ReachLatestMainDungeonLocal>();
    EXPECT_EQ(notices->Load().ReachLatestMainDungeonId, "");
    notices->Save({"MD_9"});
    EXPECT_EQ(notices->Load().ReachLatestMainDungeonId, "MD_9");
}

TEST_F(MapUseCaseTest, AFestivalRenamesTheQuestsThatDropItsItem) {
    using namespace data;
    const auto now = Get<test::StandingClock>()->now;
    struct Texts final : ITextMaster {
        std::map<std::string, std::string, std::less<>> all{
            {"coins", "Coins"}, {"festival", "Pumpkins"}, {"plain", "A quest"}};
        const std::string* FindText(std::string_view key) const override {
            const auto text = all.find(key);
            return text == all.end() ? nullptr : &text->second;
        }
    } texts;
    Localization::SetTextMaster(&texts);
    const auto forget = OnRelease([] { Localization::SetTextMaster(nullptr); });
    Master<EventSummaryMasterData>().SetAll(
        {{.Id = "D", .Type = "raid", .StartAt = now.AddDays(-1), .EndAt = now.AddDays(1)},
         {.Id = "E", .Type = "harvest-festival", .StartAt = now.AddDays(-1), .EndAt = now.AddDays(1)}});
    Master<EventHarvestFestivalItemDropMasterData>().SetAll(
        {{.Id = "1",
          .EventSummaryId = "E",
          .AreaId = "area",
          .SectionId = "section",
          .EventItemId = "pumpkin"},
         {.Id = "2", .EventSummaryId = "E", .AreaId = "area", .SectionId = "dark", .EventItemId = "unseen"}});
    Master<ItemMasterData>().SetAll(
        {{.Id = "pumpkin", .IconId = "icon", .ModelName = "Pumpkin"}, {.Id = "unseen"}});
    Master<EventLocalizeTextReplacementMasterData>().SetAll(
        {{.Id = "1", .EventSummaryId = "E", .LocalizeTextId = "coins", .TextId = "festival"}});
    Bind<HarvestFestivalGetter, MstEventSummaries, MstEventHarvestFestivalItemDrop,
         MstEventHarvestFestivalSpecialCharacters, MstEventLocalizeTextReplacements>();
    const auto festival = Get<HarvestFestivalGetter>();

    auto quest = Quest(EnumDungeonType::LotCoinQuest);
    quest.LocalizeID = "plain";
    const DateTimeOffset today(now);
    const auto* item = festival->GetEventItem(quest, today);
    ASSERT_TRUE(item);
    EXPECT_EQ(item->Id, "pumpkin");
    EXPECT_FALSE(festival->GetEventItem(quest, today.AddDays(2)));
    EXPECT_FALSE(festival->GetEventItem(today, "area", "dark")) << "an item without an icon is none";
    EXPECT_EQ(festival->GetEventDungeonTitle(quest, "pumpkin", "coins"), "Pumpkins");
    quest.SetType(EnumDungeonType::FreeQuest);
    EXPECT_EQ(festival->GetEventDungeonTitle(quest, "pumpkin", "coins"), "A quest");
    EXPECT_EQ(festival->GetTotalEventItemBonusRate("E", Team("a", 1)), 1);
}

TEST_F(MapUseCaseTest, APlanWarnsWhoeverWouldProbablyLose) {
    const std::vector<std::string> ids{"a", "b", "c", "d"};
    data::UserFormation team;
    team.UserCharacterIds = ids;
    UserDungeon place;
    struct {
        int placeLevel, level, rank;
        bool isHard;
    } const cases[] = {
        {8, 1, 1, false},  // everybody comes through
        {14, 5, 1, true}, {14, 12, 1, false}, {72, 40, 1, true}, {72, 50, 2, false}, {141, 60, 4, false},
    };
    for (const auto& each : cases) {
        for (const auto& id : ids)
            data::UserCharacters().Add(
                {.Id = id, .CharacterId = "any", .Rank = each.rank, .Level = each.level});
        place.Level = each.placeLevel;
        EXPECT_EQ(IsAboveCrew(place, team), each.isHard) << each.placeLevel;
    }
    EXPECT_FALSE(IsAboveCrew(place, {}));  // nobody to warn
}

}  // namespace
}  // namespace game::usecases
