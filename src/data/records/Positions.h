/*
 * Holds places on the world map and converts between the float lists in the records and Vector3.
 * LtoV3 does the converting in both directions, with one lenient and one strict way to read a
 * list. The other structs store their lists unconverted, so the length of a list is checked at
 * conversion and not before.
 */
#pragma once

#include "data/records/Enumerations.h"
#include "platform/math/Vector3.h"

// Places on the world map. Records hold vectors as lists of floats.
namespace game::data {

struct LtoV3 {
    static Vector3 ToVector3(const std::vector<float>& list) {  // zero for a list that is too short
        return list.size() > 2 ? Vector3{list[0], list[1], list[2]} : Vector3{};
    }
    static std::optional<Vector3> ToVector3IfExact(const std::vector<float>& list) {
        // Refuses {1, 2, 3, 4}, of which ToVector3 would take the first three. As the size is
        // checked first, a zero vector from here is a real position and not the fallback.
        return list.size() == 3 ? std::optional(ToVector3(list)) : std::nullopt;
    }
    static std::vector<float> ToList(const Vector3& vector) { return {vector.x, vector.y, vector.z}; }
};

struct DungeonPosition {
    std::string UserDungeonId;
    std::vector<float> Position;
    std::string BiomeName;

    static const DungeonPosition Empty;
    // Goes by the id alone, so a position with coordinates but no id counts as empty.
    bool IsEmpty() const { return UserDungeonId.empty(); }
    // Says nothing about missing coordinates: Empty itself is not invalid, so ask IsEmpty as well.
    bool InvalidPosition() const;  // outside the world

    FIELDS(DungeonPosition, UserDungeonId, Position, BiomeName)
};

// The circle in which a position is drawn.
struct PositionLotteryParameter {
    // A float list like the other positions, while the radius beside it is a whole number.
    std::vector<float> CenterPosition;
    int Radius = 0;
    std::string AreaId;
    std::string SectionId;
    std::string BiomeName;

    FIELDS(PositionLotteryParameter, CenterPosition, Radius, AreaId, SectionId, BiomeName)
};

struct SampledPosition {
    std::string PositionCaptureId;
    std::vector<float> Position;

    FIELDS(SampledPosition, PositionCaptureId, Position)
};

struct PositionSamplingResult {
    std::optional<EnumPositionSlot> PositionSlot;
    std::string AreaId;
    std::string SectionId;
    std::string BiomeName;
    bool IsCloud = false;
    // Stored beside the list of samples; nothing here keeps it equal to the list's length.
    double SampledCount = 0;
    std::vector<SampledPosition> SampledPositions;

    FIELDS(PositionSamplingResult, PositionSlot, AreaId, SectionId, BiomeName, IsCloud, SampledCount,
           SampledPositions)
};

}  // namespace game::data
