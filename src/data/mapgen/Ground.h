#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Vector2Int.h"
#include "platform/math/Vector3.h"
#include "platform/record/Enum.h"

namespace game::data::mapgen {

// What a cell of a ground is for. The route leaves the ground at Start towards the floor's start, at End
// towards its end.
enum class GroundFlag : int32_t { None = 0, Hit = 1, Start = 2, End = 3, Route = 4 };
ENUM(GroundRotateType, R_0, R_180);

// Which special enemies a cell is a good place for.
enum class GroundPreferentiallyAssignFlag : int32_t {
    None = 0,
    StrongEnemy = 1,
    EscapeEnemy = 2,
    EncloseEnemy = 4,
    _ALL = 7
};

// A ready-made stretch of floor. Its first row is the one towards the floor's end.
class Ground {
public:
    // A string is a row, and its digits are flags. Strings of other sizes than the hits can't be assigns.
    Ground(std::string modelName, int overrideForbiddenStartCount, int overrideForbiddenEndCount,
           const std::vector<std::string>& hits, int attractRange, GroundRotateType groundRotateType,
           const std::vector<std::string>& assigns);

    std::string ModelName;
    int OverrideForbiddenStartCount;  // slots at the floor's start where it may not lie
    int OverrideForbiddenEndCount;
    Vector2Int Size;
    int AttractRange;  // rows around the ground in which the route bends towards it
    Vector3 Rotation;  // of the model, in degrees

    std::optional<GroundFlag> GetFlags(int x, int y) const;  // none outside
    // The cells with exactly that flag, or with all the assign flags, column by column.
    std::vector<Vector2Int> GetIndexList(GroundFlag flag) const;
    std::vector<Vector2Int> GetIndexList(GroundPreferentiallyAssignFlag flag) const;
    bool TryGetIndex(GroundFlag flag, Vector2Int& outPosition) const;  // the first one, else (0, 0)

private:
    template <class Match>
    std::vector<Vector2Int> FindCells(Match match) const;

    std::vector<GroundFlag> _hits;
    std::vector<GroundPreferentiallyAssignFlag> _assigns;
};

class GroundList {
public:
    GroundList() = default;
    explicit GroundList(std::vector<std::shared_ptr<const Ground>> grounds);

    std::vector<std::shared_ptr<const Ground>> Grounds;
    std::vector<std::string> ModelNames;  // each once
};

}  // namespace game::data::mapgen
