/*
 * Checks which variables a story receives for an entry of the action log. The fixture fills a few
 * master tables and binds real lookups over them; the test then hands one log per case to a single
 * ShipStories and compares the whole result, so a surplus key fails as much as a wrong value. The
 * rows borrow text ids of the home screen, which is why a character is called "Atlas" or a dungeon
 * "Settings".
 */
#include "screens/home/ShipStories.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/MasterAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/ActionLog.h"
#include "data/rows/AllRows.h"
#include "data/user/PlayerGetters.h"
#include "framework/localization/Localization.h"
#include "platform/container/Container.h"
#include "remote/social/ScenarioConductors.h"
#include "screens/home/HomeViewController.h"
#include "tests/ui/widgets/IconStage.h"
#include "world/map/IShip.h"
#include "world/map/OtherShipTracker.h"
#include "world/map/UserShipPosition.h"
#include "world/story/StoryScene.h"

namespace game::screens {
namespace {

class ShipStoryTest : public ui::IconStage {
protected:
    ShipStoryTest() {
        using namespace data;
        // Has to be finished before the cases are built, since they call Localization::Get for
        // their expected titles.
        test::Await(Localization::InitializeLocalization({}));
        // Null is enough for these: the container can fill every dependency, and making the
        // variables doesn't need them.
        BindNone<HomeViewController, IWorldStoryPlayer, IOtherShipActionOperator, IUserShipStopper,
                 world::IWorldActorPresenter, IAccountGetter>();
        container->Bind<remote::FriendScenarioConductor>().Single();
        container->Bind<remote::ReactionScenarioLotteryConductor>().Single();
        container->Bind<MstActionLogs>().Single();
        container->Bind<MstCharacters>().Single();
        container->Bind<MstOrnaments>().Single();
        container->Bind<MstWorldMapAreas>().Single();
        container->Bind<MstMainDungeons>().Single();
        container->Bind<ShipStories>().Single();
        Master<CharacterMasterData>().SetAll({{.CharacterId = "owl", .NameTextId = "home_atlas"},
                                              {.CharacterId = "hare", .NameTextId = "home_news"}});
        Master<OrnamentMasterData>().SetAll({{.OrnamentId = "bell", .NameTextId = "home_friends"}});
        Master<MainDungeonMasterData>().SetAll({{.Id = "first", .LocalizeId = "home_settings"}});
        // The row sets no text id, yet the first case expects the words "Lives somewhere" for this
        // area.
        Master<WorldMapAreaMasterData>().SetAll({{.WorldMapAreaId = "Habitat_0000"}});
    }
    template <class... T>
    void BindNone() {
        (container->Bind<T>().Instance(Ptr<T>()), ...);
    }

    Ref<Container> container = New<Container>("Test");
};

TEST_F(ShipStoryTest, KnowsWhatALogIsAbout) {
    using data::EnumActionLogType, data::EnumDungeonType;
    // The title is a text with a slot, into which the name found for the target id is put.
    const auto quest = [](EnumDungeonType type, const char* target,
                          const char* title = "dlg_raid_discovery_msg") {
        return data::QuestActionLogData{.TargetType = type, .TargetId = target, .LocalizeID = title};
    };
    struct Case {
        const char* name;
        data::UserActionLog log;
        StoryVariables variables;
    };
    // Points are grouped, 12345 becoming "12,345", and a log without any gives "0". The boss case
    // needs two lookups: "owl" fills the title as "Atlas", while the JSON's "hare" becomes the
    // character "News". The id "gone" is in no table, so the title is filled with an empty name
    // and OrnamentName stays present but empty. A log without a dungeon likewise keeps an empty
    // DungeonName, whereas AreaName and CharacterName appear only in the cases that have an area
    // or a character.
    const Case cases[] = {
        {"an island",
         {.LogType = EnumActionLogType::ClearDungeon,
          .WorldMapAreaId = "Habitat_0000",
          .DungeonId = "first",
          .FriendshipPoint = 12345},
         {{"DungeonName", "Settings"}, {"AreaName", "Lives somewhere"}, {"FriendPoint", "12,345"}}},
        {"a boss, and who was trained",
         {.LogType = EnumActionLogType::ClearBossQuest,
          .QuestData = quest(EnumDungeonType::BossQuest, "owl"),
          .CharacterData = R"({"character_id": "hare", "rank": 3})"},
         {{"DungeonName", Localization::Get("dlg_raid_discovery_msg", "Atlas")},
          {"CharacterName", "News"},
          {"FriendPoint", "0"}}},
        {"an unknown treasure",
         {.LogType = EnumActionLogType::ClearTreasureQuest,
          .QuestData = quest(EnumDungeonType::TreasureQuest, "gone")},
         {{"DungeonName", Localization::Get("dlg_raid_discovery_msg", "")},
          {"OrnamentName", ""},
          {"FriendPoint", "0"}}},
        {"a bell",
         {.LogType = EnumActionLogType::MaxOrnamentRank, .OrnamentData = R"({"ornament_id": "bell"})"},
         {{"DungeonName", ""}, {"OrnamentName", "Friends"}, {"FriendPoint", "0"}}}};
    const auto stories = container->Resolve<ShipStories>();
    for (const auto& [name, log, variables] : cases)
        EXPECT_EQ(stories->CreateScenarioVariablesByActionLog(log), variables) << name;
}

}  // namespace
}  // namespace game::screens
