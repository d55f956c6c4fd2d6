/*
 * Checks how two conductors choose a scenario id from rows of the master data. One looks for the
 * row of an action log, depending on its type and on who shared the quest; the other draws a
 * reaction, going from the closest fit to looser ones. Tests fill the tables by hand and compare
 * ids, where an empty text means that there is no scene.
 */
#include "remote/social/ScenarioConductors.h"

#include <gtest/gtest.h>

#include "data/master/MasterAccessorInstaller.h"
#include "data/master/Mst.h"
#include "data/rows/AllRows.h"
#include "platform/container/Container.h"

namespace game::remote {
namespace {

using data::EnumActionLogType;
using data::EnumDungeonType;
using data::EnumReactionType;

class ScenarioConductors : public testing::Test {
protected:
    // The tables are global, so rows left here would be seen by the next test.
    ~ScenarioConductors() override { data::MasterDataManager::Destroy(); }
};

TEST_F(ScenarioConductors, AQuestThatThePlayerSharedHasASceneOfItsOwn) {
    data::Master<data::ActionLogMasterData>().SetAll(
        {{.Type = EnumActionLogType::ClearBossQuest, .Id = "1", .ScenarioId = "A"},
         {.Type = EnumActionLogType::ClearBossQuest,
          .Id = "2",
          .ScenarioId = "B",
          .Option = "PlayerToFriendSharedQuestClear"},
         {.Type = EnumActionLogType::Login, .Id = "3", .ScenarioId = "C", .Option = "Other"}});
    const auto container = New<Container>("Test");
    container->Install<data::MasterAccessorInstaller>();
    const auto conductor = container->Make<FriendScenarioConductor>();
    data::UserActionLog log{.LogType = EnumActionLogType::ClearBossQuest};
    log.QuestData = {.ShareUserId = "me"};
    // The sharer in the log is "me": asked for that user, the row with the option wins; asked for
    // "you", the plain row does.
    EXPECT_EQ(conductor->GetFriendScenarioId(log, "me"), "B");
    EXPECT_EQ(conductor->GetFriendScenarioId(log, "you"), "A");
    log.LogType = EnumActionLogType::Login;
    // The only Login row carries an option, so it does not serve as the plain row, and the result
    // is empty.
    EXPECT_EQ(conductor->GetFriendScenarioId(log, "me"), "");
    log.LogType.reset();
    EXPECT_EQ(conductor->GetFriendScenarioId(log, "me"), "");
}

TEST_F(ScenarioConductors, AReactionFitsAsWellAsItCan) {
    const auto conductor = New<ReactionScenarioLotteryConductor>();
    const auto draw = [&](std::optional<EnumDungeonType> dungeon, const char* model) {
        return conductor->LotteryReactionScenarioId(EnumReactionType::AutoShare, dungeon, model);
    };
    // The table has no rows yet, which gives an empty id and no failure.
    EXPECT_EQ(draw(EnumDungeonType::Main, "M1"), "");
    // The scenario fills two fields of the row. As each step of the fit below leaves a single
    // candidate, the draw has a certain result.
    const auto row = [](std::optional<EnumDungeonType> dungeon, const char* model, const char* scenario) {
        return data::Reaction{dungeon, EnumReactionType::AutoShare, scenario, model, scenario};
    };
    data::Master<data::ReactionMasterData>().SetAll({row(EnumDungeonType::Main, "M1", "S1"),
                                                     row(EnumDungeonType::Main, "", "S2"),
                                                     row(std::nullopt, "", "S3")});
    EXPECT_EQ(draw(EnumDungeonType::Main, "M1"), "S1");
    EXPECT_EQ(draw(EnumDungeonType::Main, "M2"), "S2");
    // The dungeon weighs more than the model: M1 occurs only with Main, so a boss quest gets the
    // row without a dungeon.
    EXPECT_EQ(draw(EnumDungeonType::BossQuest, "M1"), "S3");
    EXPECT_EQ(draw(std::nullopt, "M1"), "S3");
    // No row has this reaction type, and still S1, the first row, is returned.
    EXPECT_EQ(conductor->LotteryReactionScenarioId(EnumReactionType::QuestShareClear, {}, ""), "S1");
}

}  // namespace
}  // namespace game::remote
