/*
 * Gives map generation its master rows and dungeons without the game's own master data. SampleRows
 * holds what was read, SampleMaster answers the generator's lookups with such rows, and
 * SampleDungeon turns one dungeon and a seed text into the parameters of a generation. FloorText
 * writes a finished floor as text, and a KeptFloor names a dungeon and a seed whose text comes
 * from Generate() and has its file at Path().
 */
#pragma once

#include <map>

#include "battle/mapgen/FloorGenerator.h"
#include "data/mapgen/MapGenerateConfig.h"
#include "data/mapgen/MapResource.h"
#include "data/rows/Gimmick.h"

// Master rows and dungeons from files. The benchmarks and the program that draws floors use them too.
namespace test {

struct SampleRows {
    std::vector<game::data::MapGenerateConfig> Configs;
    std::vector<game::data::MapResource> MapResources;
    std::vector<game::data::OverrideMapResource> OverrideMapResources;
    std::vector<game::data::Gimmick> Gimmicks;
    std::map<std::string, int> EnemyRarity;
    std::map<std::string, int> BreakableRarity;

    static SampleRows Read();
    FIELDS(SampleRows, Configs, MapResources, OverrideMapResources, Gimmicks, EnemyRarity, BreakableRarity)
};

struct SampleDungeon {
    std::string Name;
    std::vector<std::string> MapResourceIds;
    std::vector<std::string> OverrideMapResourceUniqueIds;
    std::string ConfigId = "Default";
    game::battle::MGGeneralParam General;
    std::optional<game::data::HideParameter> HideParameter;
    int Breakables = 0;

    static std::vector<SampleDungeon> Read();
    // The seed is no part of the dungeon, so one row can be asked for many different floors.
    game::battle::GenerateParam Request(const std::string& seed) const;
    FIELDS(SampleDungeon, Name, MapResourceIds, OverrideMapResourceUniqueIds, ConfigId, General,
           HideParameter, Breakables)
};

class SampleMaster final : public game::battle::IMapMaster {
public:
    // Takes the rows by value and moves them in, so that a test can read them, change some and
    // hand them over. Without an argument it calls Read() itself.
    explicit SampleMaster(SampleRows rows = SampleRows::Read()) : Rows(std::move(rows)) {}

    const game::data::MapGenerateConfig* FindConfig(const std::string& id) const override;
    const game::data::MapResource* FindMapResource(const std::string& id) const override;
    const game::data::OverrideMapResource* FindOverrideMapResource(
        const std::string& uniqueId) const override;
    const game::data::Gimmick* FindGimmick(const std::string& gimmickId) const override;
    std::optional<int> EnemyRarity(const std::string& enemyId) const override;
    std::optional<int> BreakableRarity(const std::string& fieldBreakableId) const override;
    int EnemyWisdom(const game::battle::MGEnemySpawnParam& spawn,
                    const game::data::EnemyMultiplierStatus& multipliers) const override;

    // Open to tests: SmallFloor copies its settings straight from the first configuration in here.
    SampleRows Rows;
};

std::string SeedText(uint32_t number);  // a seed for each number

// All that was generated, to the bit.
std::string FloorText(const game::battle::FloorGenerator& floor);

// Floors that must never change: a file for each.
struct KeptFloor {
    std::string dungeon;
    uint32_t seed;

    std::string Path() const;
    std::string Generate() const;
};
std::vector<KeptFloor> KeptFloors();

}  // namespace test
