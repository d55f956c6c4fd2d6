#include "data/master/EnemyAccessors.h"

#include "data/rows/AllRows.h"
#include "platform/log/Log.h"

namespace game::data {

static const EnemyMultiplierTarget* FindTarget(std::string EnemyMultiplierTarget::*place,
                                               const std::string& id, int difficultyLevel) {
    if (id.empty()) return &EnemyMultiplierTarget::Empty;
    const EnemyMultiplierTarget* found = nullptr;
    for (const auto& row : Master<EnemyMultiplierTargetMasterData>().GetAll()) {
        if (row.*place == id && row.DifficultyLevel <= difficultyLevel &&
            (!found || row.DifficultyLevel > found->DifficultyLevel))
            found = &row;
    }
    return found;
}

const EnemyMultiplierTarget* MstEnemyMultiplierTarget::GetByMainDungeonId(const std::string& mainDungeonId,
                                                                          int difficultyLevel) const {
    return FindTarget(&EnemyMultiplierTarget::MainDungeonId, mainDungeonId, difficultyLevel);
}

const EnemyMultiplierTarget* MstEnemyMultiplierTarget::GetByFixedLocationQuestId(
    const std::string& fixedLocationQuestId, int difficultyLevel) const {
    return FindTarget(&EnemyMultiplierTarget::FixedLocationQuestId, fixedLocationQuestId, difficultyLevel);
}

const EnemyMultiplierTarget* MstEnemyMultiplierTarget::GetBySectionId(const std::string& sectionId,
                                                                      int difficultyLevel) const {
    return FindTarget(&EnemyMultiplierTarget::SectionId, sectionId, difficultyLevel);
}

const EnemyMultiplierTarget* EnemyMultiplierTargetPicker::PickEnemyMultiplierTarget(
    const MstEnemyMultiplierTarget* self, const std::string& mainDungeonId,
    const std::string& fixedLocationQuestId, const std::string& sectionId, int difficultyLevel) {
    if (!self) return nullptr;
    if (!mainDungeonId.empty()) {
        if (const auto* row = self->GetByMainDungeonId(mainDungeonId, difficultyLevel)) return row;
    }
    if (!fixedLocationQuestId.empty()) {
        if (const auto* row = self->GetByFixedLocationQuestId(fixedLocationQuestId, difficultyLevel))
            return row;
    }
    return sectionId.empty() ? nullptr : self->GetBySectionId(sectionId, difficultyLevel);
}

const Biome* MstBiomes::Get(const std::string& biome, const std::string& areaId) const {
    const auto* row =
        GetAll().First([&](const auto& each) { return each.BiomeName == biome && each.AreaId == areaId; });
    if (!row) Log::Warning("NotFound Biome [" + biome + "/" + areaId + "]");
    return row;
}

float MstBiomes::GetBiomeRate(const Enemy& enemy, const std::string& biomeName,
                              const std::string& worldMapAreaId) const {
    return Get(biomeName, worldMapAreaId) ? enemy.GetBiomeRate(biomeName) : 0;
}

float MstBiomes::GetBiomeRate(const FieldBreakable& fieldBreakable, const std::string& biomeName,
                              const std::string& worldMapAreaId) const {
    return Get(biomeName, worldMapAreaId) ? fieldBreakable.GetBiomeRate(biomeName) : 0;
}

const DifficultyLevel* MstDifficultyLevels::GetUsable(int difficultyLevel) const {
    return GetAll().First([&](const auto& row) { return row.Level == difficultyLevel; });
}

}  // namespace game::data
