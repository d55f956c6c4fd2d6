/*
 * Feeds action logs as JSON through the remote logic and checks the kind and content of the lines
 * made from them. The fixture fills the master tables with one area, one dungeon, one item and one
 * event, and binds a stand-alone festival that finds sections and supplies texts. Lines puts the
 * logs into a server answer and awaits the call; Line builds on it for a single log and checks its
 * model type. The tests cover logs that are dropped, fallbacks for unknown ids, and the conditions
 * for a festival quest.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/master/MasterAccessorInstaller.h"
#include "data/master/Mst.h"
#include "data/rows/AllRows.h"
#include "platform/container/Container.h"
#include "remote/worldmap/ActionLogRemoteLogic.h"
#include "remote/worldmap/LogAdventureModels.h"
#include "tests/support/Frames.h"
#include "tests/support/PreparedServer.h"

namespace game::remote {
namespace {

// A world of one section, whose coins the festival replaces.
class Festival final : public Object, public Implements<IWorldMapSectionFinder, IHarvestFestivalGetter> {
public:
    // Only x counts: above zero it lies in the section, at zero or below in none.
    std::string FindSectionId(float x, float) override { return x > 0 ? "section" : ""; }
    std::string GetReplaceText(const std::string& itemId, const std::string&) override {
        return "Hunt for " + itemId;
    }
};

class ActionLogTest : public testing::Test {
protected:
    ActionLogTest() {
        _container->Install<data::MasterAccessorInstaller>();
        _container->BindWithInterfaces<Festival>().Cached();
        _container->Bind<ActionLogRemoteLogic>().Cached();
        // The rows are linked by id: the dungeon "cave" is number 7 in the area "sea", which is
        // number 4. The item drop ties the same area and section to the event and to the pumpkin.
        data::Master<data::WorldMapAreaMasterData>().SetAll({{.WorldMapAreaId = "sea", .AreaNo = 4}});
        data::Master<data::MainDungeonMasterData>().SetAll(
            {{.Id = "cave", .AreaId = "sea", .MainDungeonNo = 7}});
        data::Master<data::ItemMasterData>().SetAll({{.Id = "pumpkin"}});
        data::EventSummary event{.Id = "autumn", .Type = "harvest-festival"};
        event.StartAt = DateTime(2024, 10, 1);
        event.EndAt = DateTime(2024, 10, 31);
        data::Master<data::EventSummaryMasterData>().SetAll({event});
        data::Master<data::EventHarvestFestivalItemDropMasterData>().SetAll({{.Id = "1",
                                                                              .EventSummaryId = "autumn",
                                                                              .AreaId = "sea",
                                                                              .SectionId = "section",
                                                                              .EventItemId = "pumpkin"}});
    }
    // The master tables outlive the fixture unless they are destroyed here.
    ~ActionLogTest() override { data::MasterDataManager::Destroy(); }

    std::vector<std::shared_ptr<ILogAdventureModel>> Lines(const std::string& logs) {
        _server->answers["/api/action-log/get-action-log"] = R"({"userActionLogs": [)" + logs + "]}";
        return test::Await(_container->Resolve<ActionLogRemoteLogic>()->ActionLogGetPlayer("me"))
            .UserActionLogs;
    }
    // Returns a copy, since the lines themselves are gone when the function ends. Another type or
    // count is reported as a failure and gives a default model, so the test goes on instead of
    // reading through a null pointer.
    template <class Model>
    Model Line(const std::string& log) {
        const auto lines = Lines(log);
        const auto* line = lines.size() == 1 ? dynamic_cast<const Model*>(lines[0].get()) : nullptr;
        return line ? *line : (ADD_FAILURE() << "another line for " << log, Model());
    }

    Ref<test::PreparedServer> _server = New<test::PreparedServer>();
    Ref<Container> _container = New<Container>("Test");
};

TEST_F(ActionLogTest, LeavesOutWhatItCannotShow) {
    // A login, a kind without a line, a quest without its data, and a cleared area.
    const auto lines = Lines(R"({"logType": 1, "actionId": "a", "createAt": "2024-05-01T12:00:00Z"},
                               {"logType": 13}, {"logType": 6}, {}, {"logType": 4, "actionId": "b"})");
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0]->ActionId + lines[1]->ActionId, "ab");
    EXPECT_EQ(lines[0]->CreateSeverAt, DateTimeOffset(2024, 5, 1, 12, 0, 0, {}));
}

TEST_F(ActionLogTest, TakesPlacesFromTheMasterData) {
    const auto cleared = Line<ClearDungeonLogAdventureModel>(R"({"logType": 3, "dungeonId": "cave"})");
    EXPECT_EQ(cleared.AreaNo, 4);
    EXPECT_EQ(cleared.DungeonNo, 7);
    // The dungeon is not in the table, so the area comes from the log itself and the dungeon
    // number falls back to 1.
    const auto unknown = Line<ClearDungeonLogAdventureModel>(
        R"({"logType": 3, "dungeonId": "lost", "worldMapAreaId": "sea"})");
    EXPECT_EQ(unknown.AreaNo, 4);
    EXPECT_EQ(unknown.DungeonNo, 1);
    // With no place at all, the area number falls back to 1 and the name stays empty.
    const auto nowhere = Line<LogAdventureAreaInfoModel>(R"({"logType": 2})");
    EXPECT_EQ(nowhere.AreaNo, 1);
    EXPECT_EQ(nowhere.AreaName, "");

    // The ornament data is JSON inside a JSON text and has to be parsed a second time. Its id has
    // no row, so the unique id is empty and the rarity 1, while rank and color flag still come
    // from the log.
    const auto ornament = Line<MaxOrnamentRankLogAdventureModel>(
        R"({"logType": 10, "ornamentData": "{\"ornament_id\": \"lost\", \"rank\": 5, \"element_type\": 2, \"color_flag\": true}"})");
    EXPECT_EQ(ornament.Type, LogAdventureDef::RewardType::Ornament);
    EXPECT_EQ(ornament.UniqueId, "");
    EXPECT_EQ(ornament.Rarity, 1);
    EXPECT_EQ(ornament.Rank, 5);
    EXPECT_TRUE(ornament.ColorFlag);
}

TEST_F(ActionLogTest, ACoinQuestOfTheFestivalNamesItsItem) {
    // Ends with a comma so that a position and a time can be added behind it.
    const std::string quest = R"("logType": 8, "questData": {"worldMapAreaId": "sea", "rank": 3}, )";
    // All conditions hold: x = 1 lies in the section, 5 October is within the event of 1 to 31
    // October, and a drop row exists for that area and section.
    const auto hunt = Line<ClearLotEventItemQuestLogAdventureModel>(
        "{" + quest + R"("position": [1, 0, 1], "createAt": "2024-10-05T00:00:00Z"})");
    EXPECT_EQ(hunt.ItemId, "pumpkin");
    EXPECT_EQ(hunt.QuestCategoryName, "Hunt for pumpkin");
    EXPECT_EQ(hunt.AreaRank, 3);
    // Each variant breaks one condition: a time after the event, an x of -1 outside the section,
    // or a position of two numbers instead of three. The same quest then becomes an ordinary coin
    // line that keeps its area.
    for (const std::string elsewhere : {R"("position": [1, 0, 1], "createAt": "2024-11-05T00:00:00Z")",
                                        R"("position": [-1, 0, 1], "createAt": "2024-10-05T00:00:00Z")",
                                        R"("position": [1, 0], "createAt": "2024-10-05T00:00:00Z")"}) {
        EXPECT_EQ(Line<ClearLotCoinQuestLogAdventureModel>("{" + quest + elsewhere + "}").AreaNo, 4);
    }
}

}  // namespace
}  // namespace game::remote
