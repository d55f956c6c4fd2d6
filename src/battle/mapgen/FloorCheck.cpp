/*
 * Tests the data of a floor and throws MapGenerateException at the first value outside its range.
 * CheckFloor is the way in: it checks the raw map length, then the config against the normalized
 * length, then the map resource, and last the breakables, enemy groups and gimmicks. RowCheck
 * holds the name of the row under test and puts it before each message. The inputs are left as
 * they are, and data that passes gives no result.
 */
#include "battle/mapgen/FloorCheck.h"

#include "data/mapgen/GeneralParam.h"
#include "data/mapgen/MapGenerateConfig.h"
#include "data/mapgen/MapResource.h"
#include "platform/text/Number.h"

namespace game::battle {

namespace {

constexpr int c_maxCount = 1000;
constexpr int c_maxCells = 100'000;

// Names the values of one row.
class RowCheck {
public:
    RowCheck(const char* kind, const std::string& id) : _row(std::string(kind) + " \"" + id + "\": ") {}

    void Require(bool isRight, const std::string& fault) const {
        // The caller builds the text of fault before this test, for right values too.
        if (!isRight) throw MapGenerateException(_row + fault);
    }
    void Range(const char* name, int value, int min, int max = c_maxCount) const {
        Require(value >= min && value <= max, std::string(name) + " is " + std::to_string(value));
    }
    void Range(const char* name, float value, float min, float max) const {
        // Written so that NaN is refused as well: both comparisons are false for it.
        Require(value >= min && value <= max, std::string(name) + " is " + ToText(value));
    }
    void Size(const char* name, Vector2Int size, int min = 0) const {
        Range(name, size.x, min);
        Range(name, size.y, min);
    }

private:
    std::string _row;
};

void CheckConfig(const data::MapGenerateConfig& config, int mapLength) {
    const RowCheck row("MapGenerateConfig", config.Id);
    const auto& terrain = config.Terrain;
    row.Range("MapWidth", terrain.MapWidth, 1, 100);
    row.Size("StartAreaSize", terrain.StartAreaSize);
    row.Size("StartAreaOffset", terrain.StartAreaOffset, -c_maxCount);
    row.Size("EndAreaSize", terrain.EndAreaSize);
    row.Size("EndAreaOffset", terrain.EndAreaOffset, -c_maxCount);
    // Narrows the y offsets, for which Size allowed anything down to -1000. At the end none may be
    // negative. At the start one may reach back by the length of the area itself: with a
    // StartAreaSize.y of 5, -5 passes and -6 does not.
    row.Range("EndAreaOffset.y", terrain.EndAreaOffset.y, 0);
    row.Range("StartAreaOffset.y", terrain.StartAreaOffset.y, -terrain.StartAreaSize.y);
    row.Range("RouteCurveRate", terrain.RouteCurveRate, -10.0f, 10.0f);
    row.Range("RouteCurveBase", terrain.RouteCurveBase, -10.0f, 10.0f);
    row.Range("AmplitudeRate1", terrain.AmplitudeRate1, -10.0f, 10.0f);
    row.Range("AmplitudeRate2", terrain.AmplitudeRate2, -10.0f, 10.0f);
    row.Range("StartLength", terrain.StartLength, 0);
    row.Range("GroundLength", terrain.GroundLength, 0);
    row.Range("OutLength", terrain.OutLength, 0);
    row.Range("OutCornerLength", terrain.OutCornerLength, 0);
    // At least one row must remain: on 50 rows, areas of 20 and 29 pass, while 20 and 30 do not.
    row.Require(terrain.StartAreaSize.y + terrain.EndAreaSize.y < mapLength,
                "no room is left between the areas on " + std::to_string(mapLength) + " rows");
    // Limits the whole grid, on top of the limit for each side: a width of 100 allows 1000 rows, a
    // width of 10 allows 10000.
    row.Require(
        terrain.MapWidth * mapLength <= c_maxCells,
        "MapWidth is " + std::to_string(terrain.MapWidth) + " on " + std::to_string(mapLength) + " rows");
    // 0 is allowed and means that Place makes no attempt, so it places nothing.
    row.Range("FieldObject.TryAddCount", config.FieldObject.TryAddCount, 0);
    row.Range("StartLengthOffset", config.FieldObject.StartLengthOffset, -c_maxCount);
    row.Range("EndLengthOffset", config.FieldObject.EndLengthOffset, -c_maxCount);
    // A side of 0 is allowed too, since DrawSize treats a maximum below 2 as one cell.
    row.Size("CoinMaxSize", config.FieldObject.CoinMaxSize);
    row.Size("BreakableMaxSize", config.FieldObject.BreakableMaxSize);
    row.Range("RadiusLevelMax", config.Enemy.RadiusLevelMax, 0);
    // Positions count rows from 0, so on 50 rows the largest is 49.
    const float lastRow = static_cast<float>(mapLength - 1);
    row.Range("BossPositionY", config.Enemy.BossPositionY, 0.0f, lastRow);
    row.Range("GameClearItemPositionY", config.Gimmick.GameClearItemPositionY, 0.0f, lastRow);
    row.Range("Gimmick.TryAddCount", config.Gimmick.TryAddCount, 0);
}

void CheckMapResource(const data::MapResource& mapResource, int mapWidth) {
    const RowCheck row("MapResource", mapResource.Id);
    row.Range("LocatorCount_Out", mapResource.LocatorCount_Out, 0);
    row.Range("LocatorCount_OutCorner_Start", mapResource.LocatorCount_OutCorner_Start, 0);
    row.Range("LocatorCount_OutCorner_End", mapResource.LocatorCount_OutCorner_End, 0);
    for (const auto& wall : mapResource.Walls)
        RowCheck("Wall", wall.Id).Range("LocatorCount", wall.LocatorCount, 0);
    for (const auto& ground : mapResource.Grounds) {
        const RowCheck groundRow("Ground", ground.Id);
        groundRow.Range("OverwriteForbiddenStart", ground.OverwriteForbiddenStart, 0);
        groundRow.Range("OverwriteForbiddenEnd", ground.OverwriteForbiddenEnd, 0);
        groundRow.Range("AttractRange", ground.AttractRange, 0);
        // The first row of Hits stands for the width of the ground, which may not exceed that of
        // the map.
        groundRow.Range("the width of Hits", static_cast<int>(ground.Hits.front().size()), 1, mapWidth);
    }
}

void CheckEnemyGroup(const MGEnemyGroupParam& group) {
    RowCheck("Enemy group", group.GroupId).Range("EnemyCount", group.EnemyCount, 0);
}

void CheckGeneralParam(const MGGeneralParam& generalParam) {
    for (const auto& object : generalParam.FieldObjects)
        RowCheck("MapGenerateParam", generalParam.Seed.Guid)
            .Require(object != nullptr, "a breakable is absent");
    for (const auto& group : generalParam.EnemyGroups) {
        // Comes before the group is read: the exception keeps a null pointer from reaching
        // CheckEnemyGroup.
        RowCheck("MapGenerateParam", generalParam.Seed.Guid)
            .Require(group != nullptr, "an enemy group is absent");
        CheckEnemyGroup(*group);
    }
    for (const auto& gimmick : generalParam.GimmickParams) {
        RowCheck("MapGenerateParam", generalParam.Seed.Guid)
            .Require(gimmick != nullptr, "a gimmick is absent");
        const RowCheck row("Gimmick", gimmick->GimmickID);
        if (gimmick->EnemyGroup) CheckEnemyGroup(*gimmick->EnemyGroup);
        // Extension and Area are optional, and without them there is no length to check.
        if (!gimmick->Extension || !gimmick->Extension->Area) continue;
        const auto& length = gimmick->Extension->Area->Length;
        row.Range("the least Length", length.Min, 0, c_maxCells);
        // The lower limit is length.Min, so a reversed range fails: 5 to 3 is reported as a
        // largest Length of 3.
        row.Range("the largest Length", length.Max, length.Min, c_maxCells);
    }
}

}  // namespace

void CheckFloor(const data::MapGenerateConfig& config, const data::MapResource& mapResource,
                const MGGeneralParam& generalParam) {
    RowCheck("MapGenerateParam", generalParam.Seed.Guid)
        .Range("MapLength", generalParam.MapLength, 0, c_maxCells);
    // Normalize changes its object, so it works on a copy. The config is then measured against the
    // length that normalizing gives, not the one in generalParam. CheckConfig runs before
    // CheckMapResource, which uses MapWidth as a limit and so needs it checked.
    auto normalized = generalParam;
    normalized.Normalize(config.Terrain);
    CheckConfig(config, normalized.MapLength);
    CheckMapResource(mapResource, config.Terrain.MapWidth);
    CheckGeneralParam(generalParam);
}

}  // namespace game::battle
