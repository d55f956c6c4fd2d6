/*
 * Checks what the analyzers make of game data: a test builds models, hands them to an analyzer
 * from the container, and reads the resulting property maps from the recorders in app. Names,
 * rarities and owned copies come from master tables and user stores that are shared by the whole
 * process, so the fixture fills them before a test and destroys them after it. Analyzers catch
 * their own failures and report them to app->crashes, which is why a test has to look there to
 * notice one. Further tests cover the request headers taken from the analytics service and the
 * merging of property maps.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/records/DungeonPlay.h"
#include "data/records/Events.h"
#include "data/records/Notices.h"
#include "data/records/PictureBook.h"
#include "data/records/Shop.h"
#include "data/records/UserStageDrop.h"
#include "data/rows/AllRows.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserItems.h"
#include "data/user/UserMissions.h"
#include "data/view/MarketplaceModels.h"
#include "data/view/SurveyLog.h"
#include "data/view/TrainingLogDefaultModel.h"
#include "net/storage/UserDataRepository.h"
#include "platform/container/Container.h"
#include "services/analyzers/ApiHeaderGetterFromThinkingEngine.h"
#include "services/analyzers/BasicAnalyzer.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "services/analyzers/DungeonAnalyzer.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "services/analyzers/FormationAnalyzer.h"
#include "services/analyzers/LogHelpers.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "services/analyzers/PurchaseAnalyzers.h"
#include "services/analyzers/TrainingAnalyzer.h"
#include "tests/services/support/RecordedServices.h"

namespace game::services {
namespace {

using testing::ElementsAre;

class AnalyzersTest : public testing::Test {
protected:
    // The fields are complete when this body runs, so the tables and stores are filled while the
    // container already exists but before the services start.
    AnalyzersTest() {
        data::Master<data::CharacterMasterData>().SetAll(
            {{.CharacterId = "wolf", .Rarity = 2}, {.CharacterId = "bear", .Rarity = 3}});
        data::Master<data::OrnamentMasterData>().SetAll({{.OrnamentId = "lamp", .Rarity = 1}});
        data::Master<data::ItemMasterData>().SetAll(
            {{.ItemType = data::EnumItemType::Ticket, .Id = "rope"},
             {.Id = "Item_00_free_dia"},
             {.ItemType = data::EnumItemType::Coin, .Id = "Item_02_coin"}});
        auto stores = data::UserDataManager::GetInstance();
        // The character store is given its repository here, before the first Put into it.
        stores->UserCharacterData.SetInterface(
            New<net::UserDataRepository<data::UserCharacterData, data::UserCharacter>>());
        // Two wolves and one bear. The tests for gains, losses and assets calculate with exactly
        // these numbers.
        data::UserCharacters().Put({Copy("1"), Copy("2"), Copy("3", "bear")});
        data::UserOrnaments().Put({Lamp()});
        app->Start();
    }
    // The managers are singletons that outlive the fixture; without this, the rows of one test
    // would be found by the next.
    ~AnalyzersTest() override {
        data::UserDataManager::Destroy();
        data::MasterDataManager::Destroy();
    }

    // The id names the single copy, the kind names the row in the master table. Several copies can
    // share a kind, as "1" and "2" do.
    static data::UserCharacter Copy(const char* id, const char* kind = "wolf", int level = 10) {
        return {.Id = id,
                .CharacterId = kind,
                .Rank = 1,
                .Level = level,
                .SkillId = "bite",
                .Talent = data::Talent{}};
    }
    static data::UserOrnament Lamp() {
        return {.Id = "lamp1", .OrnamentId = "lamp", .Rank = 1, .Level = 5, .Talent = data::Talent{}};
    }
    static data::UserFormation Team() {
        data::UserFormation team;
        team.FormationNo = 2;
        // The empty text is a free place in the middle of the team. It takes no position number of
        // its own: the leader is "1", and "3" is expected at position 2.
        team.UserCharacterIds = {"1", "", "2", "3"};
        team.UserOrnamentIds = {"lamp1"};
        // Comes after the ids are set, since it works on what the formation holds by then.
        team.Build();
        return team;
    }
    static data::UserDungeon Dungeon(data::EnumDungeonType type) {
        data::UserDungeon dungeon;
        dungeon.DungeonType = type;
        dungeon.UserDungeonId = "ud1";
        // Only a main dungeon has an id from the master data. The other kinds are told apart by
        // UserDungeonId, here "ud1".
        if (type == data::EnumDungeonType::Main) dungeon.MainDungeonId = "MD_1";
        dungeon.Rank = 3;
        dungeon.Level = 40;
        dungeon.WorldMapAreaId = "Area_000_001";
        dungeon.Position = {1, 0, 2};
        return dungeon;
    }
    template <class T>
    Ref<T> Make() {
        return container->Make<T>();
    }
    // Gives the keys in the order in which the map is walked, so a test can check the order too.
    // The value must hold a PropertyMap.
    static std::vector<std::string> Keys(const Value& map) {
        std::vector<std::string> keys;
        for (const auto& entry : *map.As<PropertyMap>()) keys.push_back(entry.key);
        return keys;
    }

    test::OwnFolders folders;
    Ref<test::RunningServices> app = New<test::RunningServices>();
    // Has to come after app, because MakeContainer binds app while the fields are still being
    // initialized.
    Ref<Container> container = MakeContainer();

private:
    // Single makes the container hand out one shared object per type. The mission test relies on
    // it: it puts a group into UserMissionGroups, and the analyzer made later reads that same
    // object. The setter is bound with its interfaces because the tests resolve it as
    // ICommonUserPropertiesSetter.
    Ref<Container> MakeContainer() {
        auto made = New<Container>("Test");
        made->Bind<IAppService>().Instance(Ptr<IAppService>(app));
        made->Bind<data::UserDungeons>().Single();
        made->Bind<data::UserItems>().Single();
        made->Bind<data::UserMissionGroups>().Single();
        made->Bind<data::UserSevenDaysMissions>().Single();
        made->BindWithInterfaces<CommonUserPropertiesSetter>().Single();
        return made;
    }
};

TEST_F(AnalyzersTest, TheEventsOfADungeonTellOfItOfTheTeamAndOfTheResult) {
    const auto analyzer = Make<DungeonAnalyzer>();
    const auto main = Dungeon(data::EnumDungeonType::Main);
    analyzer->StartDungeon(main, Team(), "");
    const auto start = app->events->Last("dungeon_start");
    // ElementsAre compares the order as well, so a new property has to be added here at its right
    // place. Keys without a value are listed too, such as "dungeon_property", which is null below.
    EXPECT_THAT(Keys(start),
                ElementsAre("env", "dungeon_category", "maindungeon_id", "dungeon_rank", "dungeon_level",
                            "dungeon_property", "area_id", "coordinate_x", "coordinate_z", "boss_id",
                            "team_no", "team_type", "is_fav", "total_info", "chara_num", "ornament_num",
                            "team_level", "leader_info", "chara_info", "ornament_info"));
    EXPECT_EQ(start["dungeon_category"], Value(data::EnumDungeonType::Main));
    EXPECT_EQ(start["dungeon_property"], Value());
    // Characters and ornaments are averaged together in whole numbers: 35 / 4 gives 8.
    EXPECT_EQ(start["team_level"], Value((10 + 10 + 10 + 5) / 4));
    EXPECT_EQ(start["leader_info"]["userleader_id"], Value("1"));
    const auto& members = *start["chara_info"].As<Value::List>();
    // The leader has an entry of its own and is not repeated here, so two of the three characters
    // remain. ASSERT ends the test before the index below could miss.
    ASSERT_EQ(members.size(), 2u);
    EXPECT_EQ(members[1]["chara_position"], Value(2));
    EXPECT_EQ(members[1]["chara_rarity"], Value(3));

    // The model is a generic parameter because Data takes different types, a character or an item,
    // and ItemType has to match the one that is passed.
    const auto dropOf = [](auto model, data::DropItemType type) {
        data::UserStageDrop drop;
        drop.ItemType = type;
        drop.Data = model;
        return drop;
    };
    const data::UserItem rope("rope", "r1", 3, data::EnumItemType::Ticket);
    // The kinds alternate on purpose: equal drops must be added up even if they are not
    // neighbours. Two wolves become one entry with the number 2, and two times 3 ropes become one
    // entry with 6.
    const std::vector<data::UserStageDrop> drops{
        dropOf(Copy("9"), data::DropItemType::Character), dropOf(rope, data::DropItemType::Item),
        dropOf(Copy("8"), data::DropItemType::Character), dropOf(rope, data::DropItemType::Item)};
    data::InGameLog log;
    log.ClearTime = 70;
    log.CoinCount = 12;
    log.RemainingTeamHp = 200;
    // There are two values for three characters. They are dealt out in team order, so the leader
    // gets 120, the next one 80, and the last one has null instead of 0.
    log.RemainingMemberHp = {120, 80};
    const std::vector<data::SurveyLogModel> surveys{{.Point = 0, .SourceId = "a"},
                                                    {.Point = 5, .SourceId = "b"}};
    analyzer->DungeonClear(std::nullopt, main, Team(), drops, log, surveys, {}, true);
    const auto result = app->events->Last("dungeon_result");
    EXPECT_EQ(result["#duration"], Value(70));
    EXPECT_EQ(result["num_achieve"], Value(2));
    ASSERT_EQ(result["get_chara_info"].As<Value::List>()->size(), 1u);
    EXPECT_EQ((*result["get_chara_info"].As<Value::List>())[0]["chara_num"], Value(2));
    EXPECT_EQ((*result["get_item_info"].As<Value::List>())[0]["num_item"], Value(6));
    EXPECT_EQ((*result["survey_detail"].As<Value::List>())[1]["is_achieve"], Value(true));
    // No clues give an empty list, not null.
    EXPECT_EQ(result["clue_info"], Value(Value::List()));
    EXPECT_EQ(result["leader_info"]["hp_left"], Value(120));
    EXPECT_EQ((*result["chara_info"].As<Value::List>())[0]["hp_left"], Value(80));
    EXPECT_EQ((*result["chara_info"].As<Value::List>())[1]["hp_left"], Value());
    EXPECT_EQ(result["total_info"]["hp_left"], Value(200));
    EXPECT_EQ(result["team_no"], Value());

    // The kind of dungeon chooses the event name, so a free quest reports "quest_result". Without
    // drops to tell of, the item info is an empty text here and not an empty list.
    analyzer->GameOver(Dungeon(data::EnumDungeonType::FreeQuest), Team(), 3.5f, false);
    EXPECT_EQ(app->events->Last("quest_result")["quest_id"], Value("ud1"));
    EXPECT_EQ(app->events->Last("quest_result")["get_item_info"], Value(""));
    // A failure inside the analyzer would not surface as an exception, so the crash messages are
    // checked last. The streamed part is evaluated only if the check fails, so messages[0] is
    // never read from an empty list.
    EXPECT_TRUE(app->crashes->messages.empty()) << app->crashes->messages[0];
}

TEST_F(AnalyzersTest, ADungeonIsNamedByItsKind) {
    const auto analyzer = Make<DungeonAnalyzer>();
    // One row for each way to the quest id: a fixed id wins for a main dungeon, a main dungeon
    // without one has none, and a free quest falls back to its UserDungeonId.
    struct Case {
        data::EnumDungeonType type;
        const char* fixedQuestId;
        const char* event;
        const char* questId;  // none for a main dungeon
    };
    for (const Case& c : {Case{data::EnumDungeonType::Main, "", "dungeon_start", nullptr},
                          Case{data::EnumDungeonType::Main, "fixed", "dungeon_start", "fixed"},
                          Case{data::EnumDungeonType::FreeQuest, "", "quest_start", "ud1"}}) {
        // Two of the cases send the same event name. Without clearing, Last could return the event
        // of the case before and hide that nothing was sent.
        app->events->records.clear();
        analyzer->StartDungeon(Dungeon(c.type), Team(), c.fixedQuestId);
        // A null pointer is turned into the null value here, because it means that no id is
        // expected, not an empty one.
        EXPECT_EQ(app->events->Last(c.event)["quest_id"], c.questId ? Value(c.questId) : Value());
    }
}

TEST_F(AnalyzersTest, DuelsAndRaidsHaveEventsOfTheirOwn) {
    const auto analyzer = Make<DungeonAnalyzer>();
    analyzer->StartPvp(Team(), false, "friend", 0, 0);
    // A ranking of 0 is sent as a number, whereas the result of the duel further down has no
    // ranking at all.
    EXPECT_EQ(app->events->Last("pvp_start")["ranking"], Value(0));
    data::FriendBattleChallengerReward reward{
        .ItemType = data::EnumItemType::Character, .ItemId = "wolf", .ItemNum = 1};
    analyzer->PvpClear(true, true, Team(), {}, reward, "rival", 30, 7);
    const auto duel = app->events->Last("pvp_result");
    // The group is passed as the number 7 and sent as text.
    EXPECT_EQ(duel["group_id"], Value("7"));
    EXPECT_EQ(duel["ranking"], Value());
    EXPECT_EQ((*duel["get_chara_info"].As<Value::List>())[0]["chara_id"], Value("wolf"));
    analyzer->RaidResult(true, false, Dungeon(data::EnumDungeonType::RaidQuest), {.UserCount = 4}, {}, Team(),
                         {}, {});
    const auto raid = app->events->Last("raid_result");
    // The raid takes its two ranks from the fields of the dungeon: Rank 3 becomes "quest_rank" and
    // Level 40 becomes "raid_rank".
    EXPECT_EQ(raid["quest_rank"], Value(3));
    EXPECT_EQ(raid["raid_rank"], Value(40));
    EXPECT_EQ(raid["number_of_participants"], Value(4));
    EXPECT_TRUE(app->crashes->messages.empty()) << app->crashes->messages[0];
}

TEST_F(AnalyzersTest, GainsAndLossesAreCountedAgainstWhatThePlayerHas) {
    const auto analyzer = Make<EcosystemAnalyzer>();
    // Copies are grouped by kind, one event each. The store is expected to hold the gained ones
    // already: it has two wolves, so that is the number after, and 2 - 1 = 1 is the number before.
    analyzer->SendCharaGet({Copy("2"), Copy("3", "bear")}, EcosystemChangeReason::Gacha);
    ASSERT_EQ(app->events->records.size(), 2u);
    const Value wolf(app->events->records[0].properties);
    EXPECT_EQ(wolf["chara_num_after"], Value(2));
    EXPECT_EQ(wolf["chara_num_before"], Value(1));
    EXPECT_EQ(wolf["chara_change_reason"], Value("Gacha"));
    app->events->records.clear();
    // Here the lost copies are already gone from the store. Two wolves are left and two were used,
    // so there were 2 + 2 = 4 before. "fox" has neither a master row nor an owned copy and still
    // gets its event.
    analyzer->SendCharaConsume({Copy("7"), Copy("8"), Copy("9", "fox")}, EcosystemChangeReason::Training);
    ASSERT_EQ(app->events->records.size(), 2u);
    EXPECT_EQ(Value(app->events->records[0].properties)["chara_num_before"], Value(4));

    const data::UserItem rope("rope", "r1", 5, data::EnumItemType::Ticket);
    const data::UserItem coins("Item_02_coin", "c1", 5, data::EnumItemType::Coin);
    const auto before = analyzer->CollectCurrentItemNums({rope, coins});
    // Coins are not counted among the items, so only the rope is remembered and only the rope is
    // logged below. Changes of money are reported through SendUserPropertyItemChangeLog instead.
    EXPECT_EQ(before.BeforeNums.size(), 1u);
    app->events->records.clear();
    analyzer->SendItemChangeLog({rope, coins}, before, EcosystemChangeReason::Present);
    ASSERT_THAT(app->events->Names(), ElementsAre("item_get"));
    EXPECT_EQ(app->events->Last("item_get")["item_type"], Value("Ticket"));

    app->events->records.clear();
    // The first set is the state before, the second the state after. Free diamonds fall by 20 and
    // are consumed, money rises by 500 and is gained, and paid diamonds stay at 50 and cause no
    // event.
    analyzer->SendUserPropertyItemChangeLog({.FreeDiamond = 100, .PaidDiamond = 50, .Money = 0},
                                            {.FreeDiamond = 80, .PaidDiamond = 50, .Money = 500},
                                            EcosystemChangeReason::InGame);
    ASSERT_THAT(app->events->Names(), ElementsAre("item_consume", "item_get"));
    EXPECT_EQ(app->events->Last("item_consume")["item_id"], Value("Item_00_free_dia"));
    EXPECT_EQ(app->events->Last("item_get")["item_num_after"], Value(500));
}

TEST_F(AnalyzersTest, APurchaseTellsWhatItCost) {
    const auto analyzer = Make<EcosystemAnalyzer>();
    data::UserMarketplaceItemModel product;
    product.MarketplaceItem.PriceValue = data::PriceValue::Create(300, data::PriceType::PaidDiamond);
    product.MarketplaceItem.IsThirtyDaysAdSkipPass = true;
    // The assets passed are those after the purchase, so the amount before is worked out by adding
    // the price: 700 + 300 = 1000. The pass flag of the product decides on "ads_skip" as the
    // purchased id.
    analyzer->SendShop({.ShopCategoryType = data::EnumShopCategoryType::Pass}, product, {.PaidDiamond = 700});
    EXPECT_EQ(app->events->Last("shop"), (PropertyMap{{"env", "Dev"},
                                                      {"shop_category", "Pass"},
                                                      {"cunsumed_item_id", "Item_01_paid_dia"},
                                                      {"cunsumed_item_num_after", 700},
                                                      {"cunsumed_item_num_before", 1000},
                                                      {"discount", false},
                                                      {"purchased_item_id", "ads_skip"}}));
}

TEST_F(AnalyzersTest, WhatIsKnownOfThePlayerGoesWithEveryEvent) {
    const auto setter = container->Resolve<ICommonUserPropertiesSetter>();
    setter->SetEnv("PRODUCTION");
    setter->SetChannel();
    // Free and paid diamonds are added up for "asset_diamond": 100 + 20 = 120. The numbers of
    // characters and ornaments are not given here; 3 and 1 are what the constructor put into the
    // stores.
    setter->UpdateAssetsInfo({.FreeDiamond = 100, .PaidDiamond = 20, .Money = 5000, .ExplorerPower = 12});
    setter->SetInvitationCode("first");
    // The code can be set once; a later one does not replace it.
    setter->SetInvitationCode("second");
    EXPECT_EQ(app->events->Last("user")["invitation_code"], Value("first"));
    // The name is empty and must still appear in the event, as an empty text.
    Make<BasicAnalyzer>()->SendRegistrar(false, true, "");
    EXPECT_EQ(app->events->Last("registrar"), (PropertyMap{{"env", "prod"},
                                                           {"channel", "Google Play Store"},
                                                           {"asset_diamond", 120},
                                                           {"asset_coin", 5000},
                                                           {"asset_chara", 3},
                                                           {"asset_ornament", 1},
                                                           {"dig_power_lv", 12},
                                                           {"is_push", false},
                                                           {"is_tracking", true},
                                                           {"player_name", ""}}));
}

TEST_F(AnalyzersTest, MenusReportWhatWasReceived) {
    // The loop bonus starts at 20 o'clock on the last day of March. Moving the time forward by
    // four hours or more would already give April, so the month 3 expected below also shows that
    // the date is used as it stands.
    data::Master<data::LoginBonusMasterData>().SetAll(
        {{.LoginBonusType = data::EnumLoginBonusType::Beginner, .Id = "beginner"},
         {.LoginBonusType = data::EnumLoginBonusType::Loop,
          .Id = "loop",
          .StartAt = DateTime(2024, 3, 31, 20)}});
    const auto menu = Make<MenuAnalyzer>();
    // The days 1 and 3 are received and 4 is not. The answer is the day 3, neither the number of
    // received items, which is 2, nor the last day on the list.
    menu->SendLoginBonus(
        {.Id = "beginner",
         .UserLoginBonusItems = {
             {.Days = 1, .IsReceived = true}, {.Days = 3, .IsReceived = true}, {.Days = 4}}});
    EXPECT_EQ(app->events->Last("login_bonus")["new_user_login_days"], Value(3));
    // A bonus without received items has no day, so "days" is null while year and month are still
    // filled in.
    menu->SendLoginBonus({.Id = "loop"});
    EXPECT_EQ(app->events->Last("login_bonus")["existing_user_login_days"],
              Value(Value::List{PropertyMap{{"year", 2024}, {"month", 3}, {"days", nullptr}}}));

    // "m2" has no category and "m3" no row at all, although both belong to the group below.
    data::Master<data::MissionMasterData>().SetAll(
        {{.CategoryType = data::EnumMissionCategoryType::Survey, .Id = "m1"}, {.Id = "m2"}});
    container->Resolve<data::UserMissionGroups>()->Put(data::UserMissionGroup{
        .Id = "g", .MissionList = {{.MissionId = "m1"}, {.MissionId = "m2"}, {.MissionId = "m3"}}});
    app->events->records.clear();
    // The events follow the order of the group, not that of the call: "m1" comes first although
    // "m2" was named first. "unknown" is in no group and is left out without a report, and a
    // missing category is sent as an empty text.
    Make<MissionAnalyzer>()->SendMissionComplete({"m2", "m1", "unknown"});
    ASSERT_EQ(app->events->records.size(), 2u);
    EXPECT_EQ(Value(app->events->records[0].properties)["mission_type"], Value("Survey"));
    EXPECT_EQ(Value(app->events->records[1].properties)["mission_type"], Value(""));
}

TEST_F(AnalyzersTest, DrawsPassesAndPurchases) {
    data::GachaDrawResult character, ornament;
    character.UserCharacter = Copy("5");
    ornament.UserOrnament = Lamp();
    // The empty choice is dropped, so two of the three names remain. The results are split by what
    // they hold, which leaves one ornament in its list.
    Make<GachaAnalyzer>()->SendGachaPlay("g1", 10, false, std::vector<std::string>{"a", "", "b"},
                                         {character, ornament});
    const auto gacha = app->events->Last("gacha");
    EXPECT_EQ(gacha["get_ornament_info"].As<Value::List>()->size(), 1u);
    EXPECT_EQ(gacha["select_chara"].As<Value::List>()->size(), 2u);

    Make<FundPassAnalyzer>()->SendRankBonus(std::nullopt, 2, {}, {}, {});
    EXPECT_EQ(app->events->Last("rank_bonus")["step_id"], Value(2));

    const auto purchases = Make<PurchaseAnalyzer>();
    purchases->RequestPurchase("shards", 160, "JPY", 10, true, false);
    EXPECT_EQ(app->attribution->Last("local-purchase")["currency"], Value("JPY"));
    // Last throws if there is no event of that name, which serves here as proof that the first
    // purchase sent none. The second call, with both flags turned round, does send it.
    EXPECT_THROW(app->events->Last("order_results_app"), std::runtime_error);
    purchases->RequestPurchase("shards", 160, "JPY", 10, false, true);
    EXPECT_EQ(app->events->Last("order_results_app")["payment_num"], Value(10));
}

TEST_F(AnalyzersTest, TrainingComparesBeforeAndAfter) {
    data::TrainingLogDefaultModel model{.ConsumeCoin = 300,
                                        .ConsumeCharacterCount = 2,
                                        .BeforeCharacter = Copy("1"),
                                        .AfterCharacter = Copy("1", "wolf", 12)};
    const auto analyzer = Make<TrainingAnalyzer>();
    analyzer->RequestLevelUp(model);
    const auto lesson = app->events->Last("lesson");
    EXPECT_EQ(lesson["chara_level_after"], Value(12));
    EXPECT_EQ(lesson["lesson_type"], Value(DioramaPlacementType::Character));
    // Now the analyzer looks for an ornament that the model lacks. The failure must not reach the
    // caller but leave one crash message.
    model.PlacementType = DioramaPlacementType::Ornament;  // without an ornament
    analyzer->RequestLevelUp(model);
    EXPECT_EQ(app->crashes->messages.size(), 1u);
}

TEST_F(AnalyzersTest, AFailingServiceDisturbsNobodyAndIsReportedOnce) {
    // From here on, looking up an agent throws AgentNotFoundException, which gives each analyzer
    // below the same failure to deal with.
    app->center->Dispose();  // there are no agents any more
    const auto dungeon = Dungeon(data::EnumDungeonType::Main);
    // Making an analyzer must work without agents, as only the calls on it are allowed to meet the
    // failure.
    const auto dungeons = Make<DungeonAnalyzer>();
    const auto economy = Make<EcosystemAnalyzer>();
    const auto passes = Make<FundPassAnalyzer>();
    const auto menu = Make<MenuAnalyzer>();
    const auto purchases = Make<PurchaseAnalyzer>();
    const auto ads = Make<IAAAnalyzer>();
    // The calls are kept as functions so that one loop can check them alike. Where an analyzer is
    // made inside its function, its construction is covered by the same checks. A new analyzer
    // method that sends something belongs in this list.
    const std::vector<std::function<void()>> calls{
        [&] { Make<BasicAnalyzer>()->SendTutorialComplete(); },
        [&] {
            Make<BasicAnalyzer>()->SendTutorialCompleteWithSubStep(data::TutorialBattleSubStep::FeverTap);
        },
        [&] { container->Resolve<ICommonUserPropertiesSetter>()->SetUserName("player"); },
        [&] { container->Resolve<ICommonUserPropertiesSetter>()->UpdateMaxMainDungeon(0); },
        [&] { dungeons->StartDungeon(dungeon, Team(), ""); },
        [&] { dungeons->StartRaid(dungeon, {}, Team()); },
        [&] { economy->SendCharaGet({Copy("1")}, EcosystemChangeReason::Gacha); },
        [&] { economy->SendItemGet({}, 0, 1, EcosystemChangeReason::Gacha); },
        [&] { economy->SendShop({}, {}, {}); },
        [&] { Make<FormationAnalyzer>()->RequestSaveFormation(Team()); },
        [&] { Make<GachaAnalyzer>()->SendGachaPlay("g", 1, true, std::nullopt, {}); },
        [&] { purchases->RequestShopView(); },
        [&] { purchases->RequestPurchase("p", 1, "JPY", 1, false, false); },
        [&] { passes->SendMileage({"silver"}, 1, {}, {}, {}); },
        [&] { passes->SendOrderPass("gold", true, 1); },
        [&] { ads->SendAdFullScreenContentClosed("u", "s", "Reward", std::nullopt); },
        [&] { Make<InGameNoticeAnalyzer>()->RequestInGameNotice("n", "t", false); },
        [&] { Make<InviteAnalyzer>()->RequestInvitationTutorial("a", "b", "c"); },
        [&] { menu->SendDeleteData(); },
        [&] { Make<PictureBookAnalyzer>()->RequestPictureBookUpdateArea({}); },
        [&] {
            Make<TrainingAnalyzer>()->RequestLevelUp(
                {.BeforeCharacter = Copy("1"), .AfterCharacter = Copy("1")});
        },
    };
    for (size_t i = 0; i < calls.size(); ++i) {
        // Messages are counted per call; left over from the previous one, they would look like a
        // second report.
        app->crashes->messages.clear();
        EXPECT_NO_THROW(calls[i]()) << i;
        // Exactly one message may arrive, with this very wording. A report from an inner and again
        // from an outer level would fail here, and the streamed index tells which call it was.
        EXPECT_THAT(app->crashes->messages,
                    ElementsAre("Analytics Error: AgentNotFoundException: T does not exists"))
            << i;
    }
    app->crashes->messages.clear();
    Make<InviteAnalyzer>()->RequestCreateInviteCode("code", "player");  // three services, one after the other
    // Each of the three services is guarded on its own, so the failure of the first does not keep
    // the others from being tried. One guard around them all would give a single message.
    EXPECT_EQ(app->crashes->messages.size(), 3u);
}

// A service that describes the device in its own way.
class Presets final : public Object, public Implements<IEventAnalytics> {
public:
    void Start(std::string_view, std::string_view) override {}
    void SetLogging(bool) override {}
    void SetAutomaticEvents(AutomaticEvent) override {}
    void ShareWithPartners(int) override {}
    void CalibrateTime(int64_t) override {}
    void CalibrateTimeWithNtp(std::string_view) override {}
    void SetDynamicSuperProperties(std::function<PropertyMap()>) override {}
    void Login(std::string_view) override {}
    void SetUserProperties(const PropertyMap&) override {}
    void SetUserPropertiesOnce(const PropertyMap&) override {}
    void SetSuperProperties(const PropertyMap&) override {}
    PropertyMap SuperProperties() const override { return {}; }
    // Returns the map as it is at the moment of the call, so a test can change the device between
    // two requests.
    PropertyMap PresetProperties() const override { return presets; }
    std::string DistinctId() const override { return "abc"; }
    void Track(std::string_view, const PropertyMap&) override {}
    void Flush() override {}
    PropertyMap presets;
};

TEST_F(AnalyzersTest, RequestsSayWhatDeviceTheyComeFrom) {
    const auto presets = New<Presets>();
    // Replaces the recording service, so what the getter reads from now on comes from the map in
    // this test.
    Sdk<IEventAnalytics>::Set(presets);
    const auto getter = Make<ApiHeaderGetterFromThinkingEngine>();
    std::vector<float> offsets;
    getter->SetOnTimezoneChanged([&](float offset) { offsets.push_back(offset); });
    // Line breaks are cut out of a value, because in a request they would end the header and begin
    // another one; the rest of the text stays in one piece. The null value and the carrier give no
    // header, and the number 9 becomes text.
    presets->presets = {
        {"#os_version", "14\r\nAccess-Token: x"}, {"#carrier", "c"}, {"#ram", nullptr}, {"#zone_offset", 9}};
    EXPECT_EQ(getter->GetAdditionalRequestHeaders(), (Headers{{"Te-Os-Version", "14Access-Token: x"},
                                                              {"Te-Zone-Offset", "9"},
                                                              {"Te-Distinct-Id", "abc"}}));
    // The first request above has already made 9 the known offset without calling back. The text
    // "9" equals it, "abc" is not a number and changes nothing, so only "8" is reported.
    for (const auto* offset : {"9", "abc", "8"}) {
        presets->presets = {{"#zone_offset", offset}};
        getter->GetAdditionalRequestHeaders();
    }
    EXPECT_EQ(offsets, std::vector<float>{8});
    EXPECT_EQ(getter->AddKeySet().size(), 3u);
    // Presets would still answer, but a stopped agent yields no headers, not even the distinct id.
    test::Await(app->center->StopAnalytics({}));
    EXPECT_TRUE(getter->GetAdditionalRequestHeaders().IsEmpty());
}

// A key in both maps is accepted as long as its values are equal; with different ones there is no
// winner but an exception. This needs no services, so it runs without the fixture.
TEST(Union, KeepsEqualValuesAndRefusesOthers) {
    EXPECT_EQ(Union({{"a", 1}}, {{"a", 1}, {"b", 2}}), (PropertyMap{{"a", 1}, {"b", 2}}));
    EXPECT_THROW(Union({{"a", 1}}, {{"a", 2}}), ArgumentException);
}

}  // namespace
}  // namespace game::services
