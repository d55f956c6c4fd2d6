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

ENUM(WallType, None, Normal, Unreachable);
ENUM(WallRotateType, R_0, R_90, R_180, R_270, Auto4, Auto2);
ENUM(RoadRotateType, R_0, R_90, R_180, R_270, Auto90_4, Auto90_2, Auto180_2);

// A cell of a piece: covered by it or free.
enum class PieceFlag : uint8_t { None = 0, Hit = 1 };
using WallFlag = PieceFlag;
using RoadFlag = PieceFlag;

// A block of cells with a model, in one of its rotations.
struct FloorPiece {
    Vector2Int Size;               // columns and rows
    std::vector<PieceFlag> Flags;  // row by row
    float Rotate = 0;              // of the model about the vertical axis, in degrees
    std::string ModelName;
    Vector3 OffsetPosition;  // of the model from the piece's cell

    int MaxSize() const { return Size.x > Size.y ? Size.x : Size.y; }
    std::optional<PieceFlag> GetFlags(int x, int y) const {  // none outside
        if (x < 0 || y < 0 || x >= Size.x || y >= Size.y) return std::nullopt;
        return Flags[x + y * Size.x];
    }
};

struct Wall : FloorPiece {
    WallType Type = WallType::None;
    int DeviationCost = 0;
    int LocatorCount = 0;  // places for decorations on the model

    static const std::shared_ptr<const Wall>& Unreachable();  // fills a cell that nobody can reach

    // A wall for every rotation that the type allows. In the strings, a row each, "1" is a covered cell.
    static std::vector<std::shared_ptr<const Wall>> Create(const std::vector<std::string>& wallStrings,
                                                           WallRotateType rotateType,
                                                           const std::string& modelName, int deviationCost,
                                                           int locatorCount);
};

struct Road : FloorPiece {
    static std::vector<std::shared_ptr<const Road>> Create(const std::vector<std::string>& roadStrings,
                                                           RoadRotateType rotateType,
                                                           const std::string& modelName);
};

// All pieces of a kind, the largest first. What the generators draw counts by this order.
class WallList {
public:
    WallList() = default;
    explicit WallList(std::vector<std::shared_ptr<const Wall>> walls);

    std::vector<std::shared_ptr<const Wall>> Walls;
    std::vector<std::string> WallModelNames;  // each once
};

class RoadsList {
public:
    RoadsList() = default;
    explicit RoadsList(std::vector<std::shared_ptr<const Road>> roads);

    std::vector<std::shared_ptr<const Road>> Roads;
    std::vector<std::string> RoadModelNames;
};

}  // namespace game::data::mapgen
