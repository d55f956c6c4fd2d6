/*
 * Turns the gimmicks placed on a floor into master rows and into parameters for event scripts. The
 * old dynamic rows go first; then each gimmick gets a copy of its master row under an id of its
 * own, and those that enclose or escape also add texts and numbers to one shared parameter set,
 * which is handed over at the end. Labels in rows and parameters are built from the same dynamic
 * id, and that is what ties them together.
 */
#include "battle/mapgen/DynamicMasterCreator.h"

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/IMapMaster.h"
#include "battle/mapgen/Installations.h"
#include "battle/mapgen/Terrain.h"
#include "data/definition/ExParam.h"
#include "data/rows/Gimmick.h"
#include "platform/text/Format.h"

namespace game::battle {

namespace {

using data::EnumMapGimmickType;

// Writes at most three decimals and drops trailing zeros: (1.5, 0, 2.1234) becomes "1.5,0,2.123".
std::string PositionText(const Vector3& position) {
    return Format("{0:0.###},{1:0.###},{2:0.###}", position.x, position.y, position.z);
}

std::string OptionText(const MGEnemySpawnParam& spawn) {
    return Format("UID={0}|Type={1}|Id={2}", spawn.UID, spawn.DropItemType, spawn.DropItemId);
}

// Writes the spawns as parallel arrays under one key prefix: entry i of each array belongs to
// spawn i, so none may skip a spawn. The gimmick must have a SpawnEnemy with a group. The caller
// chooses the position key and how a map position becomes a world position.
void AddSpawnParams(data::KVExParam& params, const InstallationGimmick& gimmick, const std::string& type,
                    const char* positionKey, const std::function<Vector3(Vector2)>& toWorld) {
    const auto& enemy = gimmick.SpawnEnemy->Enemy;
    const auto& groupId = enemy.EnemyGroupParam->GroupId;
    const auto key = GetIdWithDynamic(gimmick.DynamicId, type);
    // Collects one text per spawn, in spawn order. It passes the whole spawn, since positions are
    // needed as well, while setNumbers below passes only the spawn's parameters.
    const auto setTexts = [&](const char* name, auto toText) {
        std::vector<std::string> texts;
        for (const auto& spawn : enemy.Spawns) texts.push_back(toText(spawn));
        params.SetParam_StringArray(key + name, std::move(texts));
    };
    const auto setNumbers = [&](const char* name, auto toNumber) {
        std::vector<int> numbers;
        for (const auto& spawn : enemy.Spawns) numbers.push_back(toNumber(*spawn.SpawnParam));
        params.SetParam_IntArray(key + name, std::move(numbers));
    };
    params.SetParam_String(key + ".groupId", groupId);
    // Built from the same dynamic id and group id as the installation's own group label in the
    // enemy generator, so both give the same text.
    params.SetParam_String(key + ".objectGroupLabel", GetIdWithDynamic(gimmick.DynamicId, groupId));
    setTexts(".enemyId", [](const EnemySpawn& spawn) { return spawn.SpawnParam->EnemyVariant.EnemyId; });
    setTexts(".element",
             [](const EnemySpawn& spawn) { return EnumText(spawn.SpawnParam->EnemyVariant.ElementType); });
    setTexts(".colorFlag",
             [](const EnemySpawn& spawn) { return ToText(spawn.SpawnParam->EnemyVariant.ColorFlag); });
    setTexts(".objectLabel", [&](const EnemySpawn& spawn) {
        // Must be made the same way as the unit labels in AddGimmickRow, or a script would look
        // for an object under a label that no unit has.
        return GetIdWithDynamic(gimmick.DynamicId, spawn.SpawnParam->ObjectLabel);
    });
    setTexts(positionKey, [&](const EnemySpawn& spawn) { return PositionText(toWorld(spawn.Position)); });
    setNumbers(".level", [](const MGEnemySpawnParam& spawn) { return spawn.Level; });
    setTexts(".exParam", [](const EnemySpawn& spawn) { return OptionText(*spawn.SpawnParam); });
    setTexts(".rotation",
             [](const EnemySpawn& spawn) { return Format("[0,{0},0]", spawn.SpawnParam->Rotation); });
    setNumbers(".flags", [](const MGEnemySpawnParam& spawn) { return static_cast<int>(spawn.Flags); });
}

// Only three cases add anything: enemies that enclose, enemies that escape, and the position they
// escape to. Spawn positions of the first are converted as offsets, those of the others as
// positions on the map. Other gimmicks get a row but no parameters.
void AddGimmickParams(data::KVExParam& params, const InstallationGimmick& gimmick, const Terrain& terrain) {
    if (gimmick.SpawnEnemy && gimmick.SpawnEnemy->ExtensionGimmick == EnumMapGimmickType::EncloseEnemy) {
        AddSpawnParams(params, gimmick, "EncloseEnemy", ".offsetPosition",
                       [&](Vector2 offset) { return terrain.MapOffsetToWorld(offset); });
    } else if (gimmick.SpawnEnemy &&
               gimmick.SpawnEnemy->ExtensionGimmick == EnumMapGimmickType::EscapeEnemy) {
        AddSpawnParams(params, gimmick, "EscapeEnemy", ".position",
                       [&](Vector2 position) { return terrain.MapPositionToWorld(position); });
    } else if (gimmick.PositionEvent &&
               gimmick.PositionEvent->ExtensionGimmick == EnumMapGimmickType::EscapeEnemy) {
        params.SetParam_String(GetIdWithDynamic(gimmick.DynamicId, "EscapeEnemy") + ".escapePosition",
                               PositionText(terrain.MapPositionToWorld(gimmick.PositionEvent->Position)));
    }
}

}  // namespace

void DynamicMasterCreator::CreateDynamicMasterData(const std::vector<InstallationGimmick>& gimmicks) const {
    _dynamicMaster.RemoveDynamicAll();
    // One set collects the parameters of all gimmicks and is added once after the loop. The
    // dynamic id in each key keeps gimmicks of the same type apart.
    data::KVExParam params;
    for (const auto& gimmick : gimmicks) {
        AddGimmickRow(gimmick);
        AddGimmickParams(params, gimmick, _terrain);
    }
    _dynamicMaster.AddDynamicExParam("Generate", std::move(params));
}

void DynamicMasterCreator::AddGimmickRow(const InstallationGimmick& installation) const {
    const auto* row = _master.FindGimmick(installation.GimmickId);
    // A gimmick unknown to the master, or with an empty row, gets no dynamic row.
    if (!row || row->IsEmpty()) return;
    const auto& dynamicId = installation.DynamicId;
    // A copy, so the master's row stays as it is and can serve several gimmicks on the same floor.
    auto gimmick = *row;
    gimmick.GimmickId = GetIdWithDynamic(dynamicId, installation.GimmickId);
    // Not each master row has a value block; one is added if needed, because the dynamic id has to
    // be stored in it.
    auto& value = gimmick.GimmickValue ? *gimmick.GimmickValue : gimmick.GimmickValue.emplace();
    value.Script_DynamicId = dynamicId;
    // A position event takes precedence: when both are set, only the trigger is written and the
    // enemies are left out of the row.
    if (installation.PositionEvent) {
        gimmick.SetTriggerParam(GetIdWithDynamic(dynamicId, installation.PositionEvent->ObjectLabel));
    } else if (installation.SpawnEnemy) {
        const auto& enemy = installation.SpawnEnemy->Enemy;
        value.SpawnEnemy_GroupId = enemy.EnemyGroupParam->GroupId;
        value.SpawnEnemy_GroupRotation = enemy.EnemyGroupParam->GroupRotation;
        // The copied row may bring units from the master; they would otherwise stand beside the
        // generated ones.
        value.SpawnEnemy_Units.clear();
        for (const auto& spawn : enemy.Spawns) {
            // Units carry their final world position and the rotation settled at spawning, where a
            // negative one has already been replaced by a random angle.
            const auto position = _terrain.MapPositionToWorld(spawn.Position);
            value.SpawnEnemy_Units.push_back({spawn.SpawnParam->EnemyVariant,
                                              true,
                                              {position.x, position.y, position.z},
                                              true,
                                              spawn.Rotation,
                                              GetIdWithDynamic(dynamicId, spawn.SpawnParam->ObjectLabel),
                                              data::MGEnemySpawnParam::CreateFromCore(*spawn.SpawnParam)});
        }
    }
    _dynamicMaster.AddDynamic(std::move(gimmick));
}

}  // namespace game::battle
