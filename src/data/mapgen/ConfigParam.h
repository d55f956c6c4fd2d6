#pragma once

#include "data/mapgen/Values.h"

// How a family of floors is shaped: the groups of a map generation configuration.
namespace game::data::mapgen {

// Sizes are in cells, columns and rows; the end area lies at the first rows, the start area at the last.
struct TerrainParam {
    int MapWidth = 0;
    float RouteCurveRate = 0;        // random part of a curve's speed
    float RouteCurveBase = 0;        // fixed part of it
    float RouteCurveChangeStep = 0;  // how much likelier each row makes new speeds
    SerializableVector2Int StartAreaSize;
    SerializableVector2Int StartAreaOffset;
    SerializableVector2Int EndAreaSize;
    SerializableVector2Int EndAreaOffset;
    float AmplitudeRate1 = 0;  // of the two curves, relative to half a row
    float AmplitudeRate2 = 0;
    int WallCostMagnification = 0;
    int StartLength = 0;   // rows at the start that no ground covers
    int GroundLength = 0;  // rows of a ground's slot
    int OutLength = 0;     // rows of an outer wall
    int OutCornerLength = 0;
    SerializableVector3 TerrainScale;  // the size of a cell in the world

    FIELDS(TerrainParam, MapWidth, RouteCurveRate, RouteCurveBase, RouteCurveChangeStep, StartAreaSize,
           StartAreaOffset, EndAreaSize, EndAreaOffset, AmplitudeRate1, AmplitudeRate2, WallCostMagnification,
           StartLength, GroundLength, OutLength, OutCornerLength, TerrainScale)
};

struct FieldObjectParam {
    int StartLengthOffset = 0;  // rows beside the start and end areas that stay empty
    int EndLengthOffset = 0;
    int TryAddCount = 0;
    float CoinRate = 0;
    int CoinConsecutiveCount = 0;
    SerializableVector2Int CoinMaxSize;
    float BreakableRate = 0;
    int BreakableConsecutiveCount = 0;
    SerializableVector2Int BreakableMaxSize;

    FIELDS(FieldObjectParam, StartLengthOffset, EndLengthOffset, TryAddCount, CoinRate, CoinConsecutiveCount,
           CoinMaxSize, BreakableRate, BreakableConsecutiveCount, BreakableMaxSize)
};

struct EnemyParam {
    float DistanceRandomRate = 0;
    int RadiusLevelMax = 0;  // rings around a group's place that are tried
    float BossPositionY = 0;

    FIELDS(EnemyParam, DistanceRandomRate, RadiusLevelMax, BossPositionY)
};

struct GimmickParam {
    int ForbiddenStart = 0;  // rows at both ends where no gimmick goes
    int ForbiddenEnd = 0;
    int TryAddCount = 0;
    float GameClearItemPositionY = 0;

    FIELDS(GimmickParam, ForbiddenStart, ForbiddenEnd, TryAddCount, GameClearItemPositionY)
};

struct GimmickLayoutTypeCrossing {
    int Height = 0;  // rows
    FIELDS(GimmickLayoutTypeCrossing, Height)
};

struct GimmickLayoutTypeParams {
    mapgen::GimmickLayoutTypeCrossing GimmickLayoutTypeCrossing;
    FIELDS(GimmickLayoutTypeParams, GimmickLayoutTypeCrossing)
};

}  // namespace game::data::mapgen
