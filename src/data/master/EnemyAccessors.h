#pragma once

#include "data/master/Mst.h"

// Enemies, where they live, and what else a dungeon is made of.
namespace game::data {

class MstBiomeOverrideMapResources final : public Mst<BiomeOverrideMapResourceMasterData> {};
class MstEnemyGroups final : public Mst<EnemyGroupMasterData> {};
class MstEnemyMultiplierValue final : public Mst<EnemyMultiplierValueMasterData> {};
class MstFieldBreakables final : public Mst<FieldBreakableMasterData> {};
class MstGimmicks final : public Mst<GimmickMasterData> {};
class MstMapGenerateConfigs final : public Mst<MapGenerateConfigMasterData> {};
class MstMapResources final : public Mst<MapResourceMasterData> {};
class MstOverrideMapResources final : public Mst<OverrideMapResourceMasterData> {};
class MstStageDrops final : public Mst<StageDropMasterData> {};
class MstSurveyPointGrade final : public Mst<SurveyPointGradeMasterData> {};

class MstEnemies final : public Mst<EnemyMasterData> {
public:
    int GetMinEncounterDifficultyLevel(const std::string& vignetteId) const {
        return Master<EnemyMasterData>().GetMinDifficultyLevel(vignetteId);
    }
};

// The row of the place with the highest difficulty that is reached. An empty id gives the empty row.
class MstEnemyMultiplierTarget final : public Mst<EnemyMultiplierTargetMasterData> {
public:
    const EnemyMultiplierTarget* GetByMainDungeonId(const std::string& mainDungeonId,
                                                    int difficultyLevel = 1) const;
    const EnemyMultiplierTarget* GetByFixedLocationQuestId(const std::string& fixedLocationQuestId,
                                                           int difficultyLevel = 1) const;
    const EnemyMultiplierTarget* GetBySectionId(const std::string& sectionId, int difficultyLevel = 1) const;
};

struct EnemyMultiplierTargetPicker {
    // By the dungeon, else by the quest, else by the section.
    static const EnemyMultiplierTarget* PickEnemyMultiplierTarget(const MstEnemyMultiplierTarget* self,
                                                                  const std::string& mainDungeonId,
                                                                  const std::string& fixedLocationQuestId,
                                                                  const std::string& sectionId,
                                                                  int difficultyLevel);
};

class MstBiomes final : public Mst<BiomeMasterData> {
public:
    using Mst::Get;
    const Biome* Get(const std::string& biome, const std::string& areaId) const;
    float GetBiomeRate(const Enemy& enemy, const std::string& biomeName,
                       const std::string& worldMapAreaId) const;
    float GetBiomeRate(const FieldBreakable& fieldBreakable, const std::string& biomeName,
                       const std::string& worldMapAreaId) const;
};

class MstDifficultyLevels final : public Mst<DifficultyLevelMasterData> {
public:
    const DifficultyLevel* GetUsable(int difficultyLevel) const;
};

struct SurveyPointObtainedParam {
    float Rate = 0;
    int Count = 0;
    bool IsEmpty() const { return Rate == 0 && Count == 0; }
};

}  // namespace game::data
