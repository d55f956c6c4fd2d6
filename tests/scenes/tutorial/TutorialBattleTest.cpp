/*
 * Checks how the tutorial battle gets its dungeon, its party and its first quests from master
 * tables. Each test fills the tables it needs with SetAll and then asks the tutorial classes for
 * the result. The party test also follows the shared user characters, which the party extends
 * while it exists and must leave as they were.
 */
#include "data/master/CharacterAccessors.h"
#include "data/master/ConstAccessors.h"
#include "scenes/tutorial/TutorialBattle.h"
#include "scenes/tutorial/TutorialServices.h"
#include "tests/usecases/UseCaseStage.h"

namespace game::scenes {
namespace {

class TutorialBattleTest : public usecases::UseCaseStage {};

TEST_F(TutorialBattleTest, TheFirstDungeonComesFromTheTablesOrIsBuiltIn) {
    // No constant has been set at this point, so this is the built-in dungeon; the order of the
    // three parts matters.
    auto dungeon = TutorialBattleStarter::StartTutorialDungeon({});
    EXPECT_EQ(dungeon.WorldMapAreaId, "Area_000_002");
    ASSERT_TRUE(dungeon.MapGenerateParam);
    EXPECT_EQ(dungeon.MapGenerateParam->EnemyGroups.size(), 3u);
    EXPECT_EQ(dungeon.MapGenerateParam->GroundFixedPositionRate, 0.1f);

    data::Master<data::ConstMasterData>().SetAll(
        {{.Key = "TUTORIAL_BATTLE_USER_DUNGEON_JDON", .Value = R"({"mainDungeonId": "MD_009"})"}});
    EXPECT_EQ(TutorialBattleStarter::StartTutorialDungeon({}).MainDungeonId, "MD_009");
    // A text that cannot be read as a dungeon is an error; it must not lead back quietly to the
    // built-in one.
    data::Master<data::ConstMasterData>().SetAll(
        {{.Key = "TUTORIAL_BATTLE_USER_DUNGEON_JSON", .Value = "no dungeon"}});
    EXPECT_ANY_THROW(TutorialBattleStarter::StartTutorialDungeon({}));
}

TEST_F(TutorialBattleTest, ItsPartyCountsAsThePlayersWhileItLasts) {
    data::Master<data::CharacterMasterData>().SetAll({{.CharacterId = "a"}, {.CharacterId = "b"}});
    data::Master<data::ConstMasterData>().SetAll(
        {{.Key = "TUTORIAL_BATTLE_PLAYERS", .Value = R"(["b", "a"])"}});
    const auto before = data::UserCharacters().GetAll().size();
    TutorialBattleFormations party({}, {});
    ASSERT_EQ(party.GetCharacterVariants().size(), 2u);
    // The constant lists b before a while the table has a first, so the party follows the
    // constant, and its first entry becomes the leader.
    EXPECT_EQ(party.GetCharacterVariants()[0].MasterId, "b");
    const auto leader = data::UserCharacters().Get(party.GetCurrentFormation().Leader().TargetUniqueId);
    ASSERT_TRUE(leader);
    EXPECT_EQ(leader->CharacterId, "b");
    // Places count from 0: two characters fill 0 and 1, so 2 is the first empty one.
    EXPECT_TRUE(party.GetCurrentFormation().Get(2).IsEmpty());
    party.Dispose();
    EXPECT_EQ(data::UserCharacters().GetAll().size(), before);
    // The count alone would not show this: a character left among the acquired ones would no
    // longer be new when the player really gets it.
    EXPECT_FALSE(data::UserCharacters().GetAcquiredCharacterIds().contains("b")) << "he is new later on";
}

TEST_F(TutorialBattleTest, TheFirstQuestsComeFromTheTables) {
    // Each checked value comes from this row: level 4 from the JSON text, the model name from
    // CharacterId, and the position (3, 0, 0) from PositionX with the other coordinates left at
    // zero.
    data::Master<data::InGameTutorialQuestsMasterData>().SetAll({{.ElementType = EnumElementType::Blue,
                                                                  .Id = "first",
                                                                  .CharacterId = "wolf",
                                                                  .PositionX = 3,
                                                                  .UseStamina = 2,
                                                                  .BeforeScenarioId = "hello",
                                                                  .UserDungeonJson = R"({"level": 4})"}});
    _container->Bind<data::MstInGameTutorialQuests>().Cached();
    _container->Bind<TutorialQuestDungeonTranslator>().Cached();
    const auto quests = _container->Resolve<TutorialQuestDungeonTranslator>();
    const auto dungeons = quests->CreatePopUpDungeons();
    ASSERT_EQ(dungeons.size(), 1u);
    EXPECT_EQ(dungeons[0].Level, 4);
    EXPECT_EQ(dungeons[0].VPosition(), Vector3(3, 0, 0));
    EXPECT_EQ(dungeons[0].ModelName, "wolf");
    EXPECT_EQ(quests->FindScenarioId(dungeons[0]), "hello");
    // A dungeon that belongs to no quest gives an empty scenario id and no error.
    EXPECT_EQ(quests->FindScenarioId({}), "");
}

}  // namespace
}  // namespace game::scenes
