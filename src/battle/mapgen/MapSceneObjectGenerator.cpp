/*
 * Builds the scene object of a floor from the kind of battle and the dungeon's parameter. Raid hit
 * points go into the parameter first, then the manager is initialized and set up, and the
 * generation is awaited. The finished floor ends below a new object "Map". Input that can't give a
 * floor ends in an exception before the generation starts.
 */
#include "battle/mapgen/MapSceneObjectGenerator.h"

#include "battle/mapgen/FloorCheck.h"

namespace game::battle {

namespace {

// The first enemy of each boss group is the raid's.
void OverrideRaidBosses(data::MapGenerateParam& mapGenerateParam, const MapGenerateMode::RaidBoss& boss) {
    for (auto& group : mapGenerateParam.EnemyGroups) {
        if (!group->IsFlag(MGEnemyGroupFlag::Boss) || group->Spawns.empty()) continue;
        // The groups are shared and const, so a changed copy takes the place of the pointer; other
        // holders of the old group keep its old values.
        auto changed = *group;
        changed.Spawns.front().OverrideMaxHp = boss.MaxHp;
        changed.Spawns.front().OverrideHp = boss.Hp;
        group = std::make_shared<const MGEnemyGroupParam>(std::move(changed));
    }
}

}  // namespace

std::optional<GenerateParam> MapSceneObjectGenerator::CreateGenerateParam(
    const MapGenerateMode& mode, data::MapGenerateParam& mapGenerateParam) {
    // This has to come before the GenerateParam below is built from the same groups.
    if (mode.Type == EnumInGameType::Raid && mode.Raid) OverrideRaidBosses(mapGenerateParam, *mode.Raid);
    if (mapGenerateParam.IsEmpty()) return std::nullopt;
    return GenerateParam(mapGenerateParam, mode.Type, mode.EnemyMultiplierStatus);
}

std::optional<DecorateParam> MapSceneObjectGenerator::CreateDecorateParam(const MapGenerateMode& mode) {
    if (mode.Type != EnumInGameType::DuelBattle || !mode.Duel) return std::nullopt;
    return DecorateParam{Decorate::Ground(mode.Duel->Ground), Decorate::Wall(mode.Duel->Wall)};
}

Task<GeneratedInfo> MapSceneObjectGenerator::GenerateMapSceneObject(
    GenerateMapType type, MapGenerateMode mode, std::shared_ptr<data::MapGenerateParam> mapGenerateParam,
    CancellationToken cancellationToken) {
    if (type != GenerateMapType::RandomGenerate)
        throw ArgumentOutOfRangeException("type is " + std::to_string(static_cast<int>(type)));
    const auto manager = MapGeneratorManager::GetInstance();
    manager->Initialize();
    // A null parameter ends in the same exception as an empty one.
    auto param = mapGenerateParam ? CreateGenerateParam(mode, *mapGenerateParam) : std::nullopt;
    if (!param) throw MapGenerateException("The dungeon lists no map resources");
    if (!manager->SetupParam(*param, CreateDecorateParam(mode)))
        throw MapGenerateException("There is no MapGenerateConfig \"" + param->ConfigId + "\"");

    const auto battleField = co_await manager->Generate(cancellationToken);
    // Created after the await, so a failed or cancelled generation leaves no empty "Map" behind.
    const auto map = SceneObject::Create("Map");
    battleField->SetActive(true);
    battleField->SetParent(map, false);
    co_return GeneratedInfo{map->GetTransform(), battleField, manager->DesignInfo()};
}

}  // namespace game::battle
