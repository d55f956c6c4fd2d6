#include "tests/battle/mapgen/SampleFloors.h"

#include <algorithm>

#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/text/Format.h"

namespace test {

RECORDS(SampleRows, SampleDungeon)

namespace {

using namespace game;

template <class T>
T ReadSample(const char* name) {
    return platform::ReadJson<T>(
        platform::File::ReadAllText(std::string("tests/battle/mapgen/data/") + name));
}

template <class Row, class Match>
const Row* FindRow(const std::vector<Row>& rows, Match match) {
    const auto found = std::find_if(rows.begin(), rows.end(), match);
    return found == rows.end() ? nullptr : &*found;
}

std::optional<int> FindValue(const std::map<std::string, int>& values, const std::string& id) {
    const auto found = values.find(id);
    return found == values.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace

SampleRows SampleRows::Read() { return ReadSample<SampleRows>("master.json"); }
std::vector<SampleDungeon> SampleDungeon::Read() {
    return ReadSample<std::vector<SampleDungeon>>("dungeons.json");
}

battle::GenerateParam SampleDungeon::Request(const std::string& seed) const {
    battle::GenerateParam param;
    param.MapResourceIds = MapResourceIds;
    param.OverrideMapResourceUniqueIds = OverrideMapResourceUniqueIds;
    param.ConfigId = ConfigId;
    param.HideParameter = HideParameter;
    param.GeneralParam = General;
    param.GeneralParam.AlgorithmType = battle::EnumAlgorithmType::Default;
    param.GeneralParam.Seed = {seed, "sample key"};
    for (int i = 0; i < Breakables; ++i) {
        battle::FieldObject breakable;
        breakable.Type = battle::FieldObjectType::Breakable;
        breakable.UID = std::to_string(i);
        breakable.FieldBreakableId = i % 5 == 0 ? "chest" : "jar";
        if (i % 3 == 0) breakable.Flags = battle::FieldObjectFlag::AloneOnly;
        param.GeneralParam.FieldObjects.push_back(std::make_shared<const battle::FieldObject>(breakable));
    }
    return param;
}

const data::MapGenerateConfig* SampleMaster::FindConfig(const std::string& id) const {
    return FindRow(Rows.Configs, [&](const auto& row) { return row.Id == id; });
}
const data::MapResource* SampleMaster::FindMapResource(const std::string& id) const {
    return FindRow(Rows.MapResources, [&](const auto& row) { return row.Id == id; });
}
const data::OverrideMapResource* SampleMaster::FindOverrideMapResource(const std::string& uniqueId) const {
    return FindRow(Rows.OverrideMapResources,
                   [&](const auto& row) { return row.Id + row.SubBiomeName == uniqueId; });
}
const data::Gimmick* SampleMaster::FindGimmick(const std::string& gimmickId) const {
    return FindRow(Rows.Gimmicks, [&](const auto& row) { return row.GimmickId == gimmickId; });
}
std::optional<int> SampleMaster::EnemyRarity(const std::string& enemyId) const {
    return FindValue(Rows.EnemyRarity, enemyId);
}
std::optional<int> SampleMaster::BreakableRarity(const std::string& fieldBreakableId) const {
    return FindValue(Rows.BreakableRarity, fieldBreakableId);
}
int SampleMaster::EnemyWisdom(const battle::MGEnemySpawnParam& spawn,
                              const data::EnemyMultiplierStatus&) const {
    return 100 * EnemyRarity(spawn.EnemyVariant.EnemyId).value_or(0);
}

std::string SeedText(uint32_t number) {
    return platform::Format("{0:x8}{1:x8}{2:x8}{3:x8}", number * 2654435761u, number * 40503u + 77u,
                            ~number * 69069u, number);
}

}  // namespace test
