/*
 * Supplies the map generation tests with sample data and turns finished floors into text. The rows
 * and dungeons come from JSON files, SampleMaster answers the generator's questions from those
 * rows, and Request makes a dungeon into generation parameters. KeptFloor joins these steps: it
 * sets up a generator for a named dungeon and seed, runs it and writes the result with FloorText.
 * The text holds floats exactly and lists things in the order the floor keeps them, so equal texts
 * mean equal values in equal order.
 */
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
    // The path is relative, so the tests have to run from the directory that contains "tests".
    return platform::ReadJson<T>(
        platform::File::ReadAllText(std::string("tests/battle/mapgen/data/") + name));
}

template <class Row, class Match>
const Row* FindRow(const std::vector<Row>& rows, Match match) {
    // The first match wins. The pointer leads into the vector itself and holds only as long as the
    // rows are neither moved nor changed in number.
    const auto found = std::find_if(rows.begin(), rows.end(), match);
    return found == rows.end() ? nullptr : &*found;
}

// Numbers that read back exactly.
class ExactText {
public:
    ExactText& operator<<(float value) {
        char text[32];
        // Hexadecimal notation keeps every bit of the float, where a rounded decimal could hide a
        // small difference: 0.5 becomes 0x1p-1. The longest float needs fewer than 20 characters,
        // so the buffer is large enough.
        std::snprintf(text, sizeof text, " %a", static_cast<double>(value));
        _text += text;
        return *this;
    }
    ExactText& operator<<(int value) { return *this << std::to_string(value); }
    ExactText& operator<<(const std::string& text) {
        // The space in front separates the values, so 1 followed by 2 cannot be read as 12.
        _text += " " + text;
        return *this;
    }
    ExactText& operator<<(Vector2 value) { return *this << value.x << value.y; }
    ExactText& operator<<(const Quaternion& value) {
        return *this << value.x << value.y << value.z << value.w;
    }
    ExactText& operator<<(const battle::HideValueObject& hide) {
        // The cast picks the overload for int, so the flag is written as 0 or 1.
        return *this << int(hide.IsHideTarget) << hide.HideValue;
    }
    ExactText& operator<<(const battle::InstallationEnemy& enemy) {
        *this << enemy.ObjectGroupLabel;
        // The number of spawns is not written, but each one adds the same run of values, so one
        // more or less still changes the text.
        for (const auto& spawn : enemy.Spawns) *this << spawn.Position << spawn.Rotation << spawn.Hide;
        return *this;
    }

    // Starts a new line and returns the text itself, so that the values can follow in the same
    // expression.
    ExactText& Line(const char* what) {
        _text += "\n";
        _text += what;
        return *this;
    }
    const std::string& Text() const { return _text; }

private:
    std::string _text;
};

std::optional<int> FindValue(const std::map<std::string, int>& values, const std::string& id) {
    const auto found = values.find(id);
    // An unknown id gives no value, which differs from a known one with the value 0.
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
    // These two replace what was just copied from General, so they have to come after it.
    param.GeneralParam.AlgorithmType = battle::EnumAlgorithmType::Default;
    param.GeneralParam.Seed = {seed, "sample key"};
    // At most 1000 objects, and none for a count of zero or less. Every fifth is a chest and every
    // third stands alone, so numbers 0, 15 and 30 are both.
    for (int i = 0; i < std::min(Breakables, 1000); ++i) {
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
    // The unique id is the two columns joined without a separator, so callers have to build it in
    // the same way.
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
    // Depends on rarity alone and ignores the multipliers: rarity 2 gives 200, and an enemy
    // without a row gives 0.
    return 100 * EnemyRarity(spawn.EnemyVariant.EnemyId).value_or(0);
}

// The order of the sections and of the values in a line is part of the format. Changing it changes
// the text of every floor, even when the floors themselves stay the same.
std::string FloorText(const battle::FloorGenerator& floor) {
    const auto& installations = *floor.Installations();
    ExactText text;
    text << floor.Terrain()->EndPosition();
    for (const auto cell : floor.Terrain()->FixedRoutes()) text << cell.x << cell.y;
    for (const auto& ground : installations.EnumerateGround())
        text.Line("ground") << ground.Ground->ModelName << ground.Index;
    for (const auto& wall : installations.EnumerateWall())
        text.Line("wall") << wall.Wall->ModelName << wall.Wall->Rotate << wall.Position;
    for (const auto& road : installations.EnumerateRoads())
        text.Line("road") << road.Road->ModelName << road.Road->Rotate << road.Position;
    for (const auto& object : installations.EnumerateFieldObject()) {
        text.Line("object") << object.FieldObject->UID << object.FieldObject->Path << object.Position
                            << object.Size << object.Rotation << object.DropItemIndex
                            << object.AcquisitionCount() << object.Hide;
    }
    for (const auto& enemy : installations.EnumerateEnemy()) text.Line("enemy") << enemy;
    for (const auto& gimmick : installations.EnumerateGimmick()) {
        text.Line("gimmick") << gimmick.GimmickId << gimmick.DynamicId << gimmick.Position;
        // Only the parts a gimmick has are written, on the same line, so gaining or losing one
        // also shows in the text.
        if (gimmick.SpawnEnemy) text << gimmick.SpawnEnemy->Enemy;
        if (gimmick.PositionEvent) text << gimmick.PositionEvent->Position;
    }
    for (const auto& decoration : installations.EnumerateLocatorDecoration()) {
        text.Line("decoration") << int(decoration.Type) << decoration.Id << decoration.LocatorIndex
                                << decoration.FieldObject->Path << decoration.Rotation;
    }
    return floor.Terrain()->ToText() + text.Text() + "\n";
}

std::string KeptFloor::Path() const {
    // The dungeon "first" with seed 1 becomes first-1.txt.
    return "tests/battle/mapgen/data/floors/" + dungeon + "-" + std::to_string(seed) + ".txt";
}

std::string KeptFloor::Generate() const {
    battle::FloorGenerator floor(std::make_shared<SampleMaster>());
    for (const auto& sample : SampleDungeon::Read()) {
        // The name has to match a sample in dungeons.json, as this is the only place where the
        // generator gets its parameters before Generate.
        if (sample.Name == dungeon) floor.SetupParam(sample.Request(SeedText(seed)));
    }
    floor.Generate();
    return FloorText(floor);
}

std::vector<KeptFloor> KeptFloors() {
    return {{"first", 1}, {"first", 3}, {"ambush", 1}, {"ambush", 5}, {"treasure", 2}, {"winter", 3}};
}

std::string SeedText(uint32_t number) {
    // Unsigned arithmetic wraps round, so any number will do. Four groups of eight hexadecimal
    // digits give 32 characters; the last group is the number itself, 00000001 for 1, so different
    // numbers cannot give the same seed.
    return platform::Format("{0:x8}{1:x8}{2:x8}{3:x8}", number * 2654435761u, number * 40503u + 77u,
                            ~number * 69069u, number);
}

}  // namespace test
