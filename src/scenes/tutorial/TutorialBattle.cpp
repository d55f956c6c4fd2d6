/*
 * Supplies the dungeon and the party of the first battle from master constants, with built-in
 * values to fall back on. The dungeon is parsed from JSON text and prepared for map generation.
 * The party is made as character records that go into the shared table of the player's characters,
 * while the object itself keeps just their unique ids and a formation that points at them. The
 * getters look the characters up in that table again, so they are meant to be used after
 * construction and before Dispose, which takes the records out.
 */
#include "scenes/tutorial/TutorialBattle.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/ConstAccessors.h"
#include "data/records/UserCharacter.h"
#include "data/rows/CharacterRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserDataManager.h"
#include "platform/record/Json.h"

namespace game::scenes {

// clang-format off
// As the server describes a dungeon; for tables without one.
static constexpr const char* BuiltInDungeon = R"json(
{"userDungeonId": "fe1b1434-3b10-4980-950c-aef9618a9261", "dungeonType": 0, "dungeonStatus": 2,
"mainDungeonId": "MD_002_001", "mainDungeonNo": 1, "mainFloorNo": 1, "clearCount": 0, "useStamina": 10,
"rank": 1, "level": 1, "biomeName": "grass", "mainBiomeName": "grass", "elementType": 5,
"clearCondition": 1, "playLimitTime": 3600, "worldMapAreaId": "Area_000_002", "worldMapSectionId":
"Section_000_002_001", "modelNameType": 0, "isColorEnemy": false, "localizeID": "name_MD_002_001",
"position": [0.0, 0.0, 0.0], "mapGenerateParam": {"mapResourceIds": ["Area_Tutorial"], "dynamicIds":
["Main001"], "configId": "Default", "mapLength": 42, "wallRate": 0.05, "roadRate": 0.05, "coinCount": 5,
"breakableCount": 9, "breakableAloneRate": 0.5, "gimmickRate": 0.0, "decorationMapLengthRate": 0.3,
"locatorDecorationMapLengthRate": 0.3, "locatorDecorationWallRate": 0.3, "enemyGroupCount": 2,
"algorithmType": 1, "seed": "62b8a158e9f0fcf8e6e9d6a12a8161e5", "mapGenerateEnemyGroups": [{"groupId":
"normal", "enemyDistance": 0.3, "fixedPositionRate": 0.5, "spawns": [{"id":
"4890afe0-b0ac-48b8-a57b-47b993f3cfc7", "enemyId": "Enm1_000_002_0046_01", "elementType": 5}, {"id":
"da1a4658-622f-419b-86db-76078d954e50", "enemyId": "Enm1_000_002_0017_01", "elementType": 5}, {"id":
"02635545-9390-487c-8364-92adbb4bb95c", "enemyId": "Enm1_000_002_0183_01", "elementType": 5}]},
{"groupId": "strong", "enemyDistance": 0.6, "flags": "Strong", "spawns": [{"id":
"ff72b36b-a95d-4ec7-bfc3-1a98c7fd59a0", "enemyId": "Enm2_000_002_0177_01", "elementType": 2, "level": 5,
"dropItemType": 1, "dropItemId": "Chr_0177_01", "amount": 1}]}, {"groupId": "bossBreakable",
"groupRotation": 180.0, "enemyDistance": 0.0, "flags": "Boss", "spawns": [{"id":
"f2e4d9af-707c-4899-84b1-84cfd6dc3c3b", "enemyId": "ObjBoss_000_000_0306_01", "elementType": 2,
"dropItemType": 2, "dropItemId": "Orn_0035_01", "amount": 1}]}], "mapGenerateGimmicks": [{"gimmickId":
"Area_000_003_EncloseEnemy", "gimmickType": 1, "common": {"fixedPositionRate": 0.9}, "enemyGroup":
{"enemyDistance": 1.0, "gimmickEntries": [{"gimmickId": "g_EncloseEnemy", "offset": []}], "spawns":
[{"id": "fadf6031-265b-4716-bc96-170a27b1519d", "enemyId": "Enm1_000_003_0064_01", "elementType": 3,
"objectLabel": "EncloseEnemy"}, {"id": "41ec6150-2ae1-4c88-91a2-64abb921a5c0", "enemyId":
"Enm1_000_003_0064_01", "elementType": 3, "objectLabel": "EncloseEnemy"}, {"id":
"9573164a-9eeb-4203-b0f2-b5d2a7977bac", "enemyId": "Enm1_000_003_0064_01", "elementType": 3,
"objectLabel": "EncloseEnemy"}, {"id": "96772783-c8c8-4276-9eac-708b0f3b5607", "enemyId":
"Enm1_000_003_0064_01", "elementType": 3, "objectLabel": "EncloseEnemy"}, {"id":
"48266838-ddec-4d4f-aebe-b44008731892", "enemyId": "Enm1_000_003_0064_01", "elementType": 3,
"objectLabel": "EncloseEnemy"}, {"id": "129d9ca5-3743-49d5-bc1d-d3d8d74ec826", "enemyId":
"Enm1_000_003_0064_01", "elementType": 3, "objectLabel": "EncloseEnemy"}]}}],
"mapGenerateFieldBreakables": [{"id": "79a5c140-bb7a-4441-9c36-7095b9eabb84", "fieldBreakableId":
"FB_000_002_0030_01", "elementType": 5}, {"id": "04bee4f7-ab81-4e96-8e24-341020003f96",
"fieldBreakableId": "FB_000_002_0030_01", "elementType": 5}, {"id":
"24c23874-e9c8-4380-9943-aaf51faf3b70", "fieldBreakableId": "FB_000_001_0022_01", "elementType": 5},
{"id": "2d808c68-fae1-4a66-a69c-9cfdb058928d", "fieldBreakableId": "FB_000_002_0004_01", "elementType":
5}, {"id": "39ae678d-515b-4b07-843d-65ec0db41c81", "fieldBreakableId": "FB_000_001_0022_01",
"elementType": 5}, {"id": "93e9f59b-9bb3-4f0a-86ac-eac69eb1c2e0", "fieldBreakableId":
"FB_000_002_0033_01", "elementType": 5}, {"id": "cbeeac87-e345-423a-af55-67212e9d7aaf",
"fieldBreakableId": "FB_000_002_0001_01", "elementType": 5}, {"id":
"664288d8-4d29-4e5e-8eb1-2942d8b60441", "fieldBreakableId": "FB_000_002_0005_01", "elementType": 5},
{"id": "17f0e77d-aaeb-4686-9b51-7272255a3355", "fieldBreakableId": "FB_000_002_0033_01", "elementType":
5}], "hideParameter": {"hideRate": 0.3, "hideRateRandomMin": 0.0, "hideRateRandomMax": 0.0,
"hideBaseValueRandomMin": -0.2, "hideBaseValueRandomMax": 0.2}, "groundProbability": 1.0,
"GroundFixedPositionRate": 0.1}, "isUnregisteredEnemy": false, "maxContinueCount": 3, "willRemove":
false, "isShareQuest": false}
)json";
// clang-format on

data::UserDungeon TutorialBattleStarter::StartTutorialDungeon(const data::MstConst& mstConst) {
    // A text in the constant decides which dungeon is fought; the built-in one stands in when the
    // table gives none.
    std::string text = mstConst.GetValueString("TUTORIAL_BATTLE_USER_DUNGEON_JSON");
    if (text.empty()) text = mstConst.GetValueString("TUTORIAL_BATTLE_USER_DUNGEON_JDON", BuiltInDungeon);
    auto dungeon = ReadJson<data::UserDungeon>(text);
    // Works on the record just read, so it has to follow ReadJson. The dungeons of the tutorial
    // quests are prepared in the same order.
    dungeon.SetupMapGenerateParam();
    return dungeon;
}

// How many places the formation has. It limits the places alone, not the number of characters that
// are created.
static constexpr int PlaceCount = 3;

// Creates one character for each id in the constant and puts it both into the shared table and,
// while there is room, into the formation.
TutorialBattleFormations::TutorialBattleFormations(const data::MstCharacters& mstCharacters,
                                                   const data::MstConst& mstConst) {
    // Without the constant, the three default ids fill the three places exactly.
    const auto ids = mstConst.GetValueConvertedJson<std::vector<std::string>>(
        "TUTORIAL_BATTLE_PLAYERS", {"Chr_0268_01", "Chr_0269_01", "Chr_0270_01"});
    // Straight into the table: the player has not acquired them.
    auto& characters = data::UserDataManager::GetInstance()->UserCharacterData;
    // The places have to exist before the loop fills them.
    _formation.Create(PlaceCount, 0);
    for (const auto& id : ids) {
        auto character = data::UserCharacter::Create(id, 5, {}, 80);
        // The ids kept so far give the next place: the first character gets 0, then come 1 and 2.
        // A fourth id would get 3, fail the check below and be in the table without a place in the
        // formation.
        const auto place = static_cast<int>(_uniqueIds.size());
        // The place refers to the Id of this new record, not to the master id from the constant,
        // because the leader is later looked up by it.
        if (place < PlaceCount) _formation.Set(place, DioramaPlacementType::Character, character.Id);
        // Dispose finds the record by this id. It must be copied before the next line moves the
        // character into the table.
        _uniqueIds.push_back(character.Id);
        characters.Add(std::move(character));
    }
}

// The exchange leaves the list of ids empty, so a second call has nothing to remove. The formation
// isn't cleared and still names the removed characters.
void TutorialBattleFormations::Dispose() { data::UserCharacters().Remove(std::exchange(_uniqueIds, {})); }

// Asks the table for the ids in the order of their creation, which is also the order of the
// places. After Dispose the list is empty and so is the result.
std::vector<data::CharacterVariant> TutorialBattleFormations::GetCharacterVariants() const {
    std::vector<data::CharacterVariant> variants;
    for (const auto& character : data::UserCharacters().Get(_uniqueIds))
        variants.push_back(character->CharacterVariant());
    return variants;
}

std::string TutorialBattleFormations::GetLeaderCharacterDiorama() const {
    // The leader's record may have left the table by now, through Dispose or a reload, and then
    // the answer is an empty string.
    const auto leader = data::UserCharacters().Get(_formation.Leader().TargetUniqueId);
    return leader ? leader->DioramaMasterData().PrefabName : std::string();
}

}  // namespace game::scenes
