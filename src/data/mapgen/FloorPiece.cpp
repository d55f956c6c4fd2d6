/*
 * Turns drawings made of text rows into wall and road pieces, one for each rotation asked for.
 * Create reads the drawing once, then Turn lays its cells out anew for each quarter turn and sets
 * the model's rotation and offset to match. WallList and RoadsList finally order the pieces by
 * size and gather the names of their models. The finished pieces are shared and const, so a floor
 * can refer to them without copying.
 */
#include "data/mapgen/FloorPiece.h"

#include <algorithm>

#include "platform/collection/Sort.h"
#include "platform/object/Exception.h"

namespace game::data::mapgen {

namespace {

enum class QuarterTurn { R_0, R_90, R_180, R_270 };

struct PieceDrawing {
    Vector2Int size;
    std::vector<PieceFlag> flags;
};

// The widest row sets the width, and shorter rows are filled up with empty cells. {"11", "1"}
// becomes 2 by 2 with three hit cells and the last one empty. Any character but '1' leaves a cell
// empty.
PieceDrawing ReadDrawing(const std::vector<std::string>& rows) {
    PieceDrawing drawing;
    for (const auto& row : rows) drawing.size.x = std::max(drawing.size.x, static_cast<int>(row.size()));
    drawing.size.y = static_cast<int>(rows.size());
    drawing.flags.resize(size_t(drawing.size.x) * drawing.size.y);
    for (int y = 0; y < drawing.size.y; ++y) {
        for (size_t x = 0; x < rows[y].size(); ++x) {
            if (rows[y][x] == '1') drawing.flags[x + size_t(y) * drawing.size.x] = PieceFlag::Hit;
        }
    }
    return drawing;
}

// The drawing shows a piece as its model stands without rotation, which is called R_180.
void Turn(FloorPiece& piece, const PieceDrawing& drawing, QuarterTurn turn) {
    const auto [width, height] = drawing.size;
    const float w = static_cast<float>(width), h = static_cast<float>(height);
    // A quarter turn to either side swaps width and height.
    const bool isAcross = turn == QuarterTurn::R_90 || turn == QuarterTurn::R_270;
    piece.Size = isAcross ? Vector2Int{height, width} : drawing.size;
    piece.Flags.resize(drawing.flags.size());

    // Each cell lands at origin + right * x + down * y. For a drawing 3 wide and 2 high, R_90
    // makes a piece 2 wide and 3 high with its origin at {0, 2}: the drawing's top right cell (2,
    // 0) goes to (0, 0), and the bottom left cell (0, 1) to (1, 2).
    Vector2Int origin, right, down;  // where the drawing's first cell and its neighbours land
    switch (turn) {
        case QuarterTurn::R_0:
            piece.Rotate = 180;
            // Turning the model about its corner swings it off its cells, and the offset brings it
            // back. Rows run towards negative z, hence the minus. Rotate, OffsetPosition and the
            // cell steps of a case belong together: changing one alone parts the model from its
            // hit cells.
            piece.OffsetPosition = {w, 0, -h};
            origin = {width - 1, height - 1}, right = {-1, 0}, down = {0, -1};
            break;
        case QuarterTurn::R_90:
            piece.Rotate = 270;
            piece.OffsetPosition = {0, 0, -w};
            origin = {0, width - 1}, right = {0, -1}, down = {1, 0};
            break;
        case QuarterTurn::R_180:
            piece.Rotate = 0;
            piece.OffsetPosition = {};
            origin = {0, 0}, right = {1, 0}, down = {0, 1};
            break;
        case QuarterTurn::R_270:
            piece.Rotate = 90;
            piece.OffsetPosition = {h, 0, 0};
            origin = {height - 1, 0}, right = {0, 1}, down = {-1, 0};
            break;
    }
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const auto to = origin + right * x + down * y;
            piece.Flags[to.x + size_t(to.y) * piece.Size.x] = drawing.flags[x + size_t(y) * width];
        }
    }
}

template <class Piece>
std::vector<std::shared_ptr<const Piece>> CreatePieces(const std::vector<std::string>& rows,
                                                       std::initializer_list<QuarterTurn> turns,
                                                       Piece piece) {
    const auto drawing = ReadDrawing(rows);
    std::vector<std::shared_ptr<const Piece>> pieces;
    // No rows, or nothing but empty ones, give no pieces at all.
    if (drawing.flags.empty()) return pieces;
    for (const auto turn : turns) {
        // The same piece is reused for each turn. That works because Turn sets the size, rotation
        // and offset anew and overwrites every flag; the copy made below keeps the result.
        Turn(piece, drawing, turn);
        pieces.push_back(std::make_shared<const Piece>(piece));
    }
    return pieces;
}

template <class Piece>
std::vector<std::string> SortPieces(std::vector<std::shared_ptr<const Piece>>& pieces) {
    // Largest first: for sizes 5 and 3 the difference is 3 - 5 = -2, which puts the 5 in front.
    Sort(pieces, [](const auto& a, const auto& b) { return b->MaxSize() - a->MaxSize(); });
    std::vector<std::string> names;
    for (const auto& piece : pieces) {
        // Rotations of one model share its name, which is listed once, at the place of its largest
        // piece.
        if (std::find(names.begin(), names.end(), piece->ModelName) == names.end())
            names.push_back(piece->ModelName);
    }
    return names;
}

constexpr auto c_allTurns = {QuarterTurn::R_0, QuarterTurn::R_90, QuarterTurn::R_180, QuarterTurn::R_270};
constexpr auto c_twoQuarterTurns = {QuarterTurn::R_0, QuarterTurn::R_90};
constexpr auto c_twoHalfTurns = {QuarterTurn::R_0, QuarterTurn::R_180};

[[noreturn]] void ThrowRotateType(std::string_view kind, int value) {
    throw ArgumentOutOfRangeException(std::string(kind) + " has no value " + std::to_string(value));
}

}  // namespace

// A filler of one cell without a model, made on the first call and shared from then on. Its offset
// is the middle of the cell.
const std::shared_ptr<const Wall>& Wall::Unreachable() {
    static const auto wall = [] {
        Wall filler;
        filler.Type = WallType::Unreachable;
        filler.Size = {1, 1};
        filler.Flags = {PieceFlag::Hit};
        filler.OffsetPosition = {0.5f, 0, -0.5f};
        filler.DeviationCost = 1;
        return std::make_shared<const Wall>(std::move(filler));
    }();
    return wall;
}

std::vector<std::shared_ptr<const Wall>> Wall::Create(const std::vector<std::string>& wallStrings,
                                                      WallRotateType rotateType, const std::string& modelName,
                                                      int deviationCost, int locatorCount) {
    Wall wall;
    wall.Type = WallType::Normal;
    wall.ModelName = modelName;
    wall.LocatorCount = locatorCount;
    // Moves the wall away, so it may run just once; each case below returns straight after it.
    const auto create = [&](std::initializer_list<QuarterTurn> turns) {
        // A cost below 1 means the number of rotations: 4 for Auto4, 2 for Auto2 and 1 for a fixed
        // turn. A given cost of 3 stays 3.
        wall.DeviationCost = deviationCost < 1 ? static_cast<int>(turns.size()) : deviationCost;
        return CreatePieces(wallStrings, turns, std::move(wall));
    };
    switch (rotateType) {
        case WallRotateType::R_0:
            return create({QuarterTurn::R_0});
        case WallRotateType::R_90:
            return create({QuarterTurn::R_90});
        case WallRotateType::R_180:
            return create({QuarterTurn::R_180});
        case WallRotateType::R_270:
            return create({QuarterTurn::R_270});
        case WallRotateType::Auto4:
            return create(c_allTurns);
        case WallRotateType::Auto2:
            return create(c_twoQuarterTurns);
    }
    // Reached when the value matches no case, such as a number from data that was cast to the
    // enum.
    ThrowRotateType("WallRotateType", static_cast<int>(rotateType));
}

std::vector<std::shared_ptr<const Road>> Road::Create(const std::vector<std::string>& roadStrings,
                                                      RoadRotateType rotateType,
                                                      const std::string& modelName) {
    Road road;
    road.ModelName = modelName;
    const auto create = [&](std::initializer_list<QuarterTurn> turns) {
        return CreatePieces(roadStrings, turns, std::move(road));
    };
    // Besides the fixed turns, roads know two pairs: Auto90_2 adds a quarter turn and Auto180_2 a
    // half turn, which keeps width and height.
    switch (rotateType) {
        case RoadRotateType::R_0:
            return create({QuarterTurn::R_0});
        case RoadRotateType::R_90:
            return create({QuarterTurn::R_90});
        case RoadRotateType::R_180:
            return create({QuarterTurn::R_180});
        case RoadRotateType::R_270:
            return create({QuarterTurn::R_270});
        case RoadRotateType::Auto90_4:
            return create(c_allTurns);
        case RoadRotateType::Auto90_2:
            return create(c_twoQuarterTurns);
        case RoadRotateType::Auto180_2:
            return create(c_twoHalfTurns);
    }
    ThrowRotateType("RoadRotateType", static_cast<int>(rotateType));
}

// SortPieces reorders the member Walls itself, not the moved argument, so Walls must be declared
// before WallModelNames to be initialized first. The same holds for the roads below.
WallList::WallList(std::vector<std::shared_ptr<const Wall>> walls)
    : Walls(std::move(walls)), WallModelNames(SortPieces(Walls)) {}

RoadsList::RoadsList(std::vector<std::shared_ptr<const Road>> roads)
    : Roads(std::move(roads)), RoadModelNames(SortPieces(Roads)) {}

}  // namespace game::data::mapgen
