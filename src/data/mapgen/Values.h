#pragma once

#include <cmath>
#include <cstdint>
#include <span>

#include "framework/Platform.h"
#include "platform/math/Vector2Int.h"
#include "platform/math/Vector3.h"
#include "platform/record/Fields.h"

namespace game::data::mapgen {

struct MinMax {
    float Min = 0;
    float Max = 0;

    float Center() const { return Min + (Max - Min) * 0.5f; }
    float Length() const { return std::abs(Max - Min); }
    FIELDS(MinMax, Min, Max)
};

struct MinMaxInt {
    int Min = 0;
    int Max = 0;
    FIELDS(MinMaxInt, Min, Max)
};

// Vectors as they stand in stored data.
struct SerializableVector2Int {
    int x = 0;
    int y = 0;

    operator Vector2Int() const { return {x, y}; }
    FIELDS(SerializableVector2Int, x, y)
};

struct SerializableVector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    operator Vector3() const { return {x, y, z}; }
    FIELDS(SerializableVector3, x, y, z)
};

// Which of the weights a draw from 0 to 1 hits; -1 when there is nothing to hit.
int LotteryWeight(std::span<const float> weights, float draw, float totalWeight);

}  // namespace game::data::mapgen
