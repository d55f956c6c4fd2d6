#include "battle/mapgen/PieceScatter.h"

#include <algorithm>

#include "battle/mapgen/Environment.h"

namespace game::battle {

void PieceScatter::Add(const FloorPiece& piece, int index) {
    PseudoSdfHitCache cells(piece);
    const auto known = std::find_if(_shapes.begin(), _shapes.end(),
                                    [&](const Shape& shape) { return shape.cells.IsSame(cells); });
    if (known == _shapes.end()) {
        _shapes.push_back({std::move(cells), {index}});
    } else {
        known->pieces.push_back(index);
    }
}

bool PieceScatter::Fill(Vector2Int bandSize, const std::vector<Vector2Int>& availablePositions, float rate,
                        Environment& environment, const Install& install) const {
    const auto draw = [&](const auto& list) -> const auto& {
        return list[environment.GetRandom(static_cast<int>(list.size()))];
    };
    PseudoSdfHitCache band(bandSize, availablePositions);
    int remainArea =
        std::min(ToInt(RoundHalfToEven(static_cast<float>(band.AreaSize()) * rate)), band.AreaSize());
    std::vector<const Shape*> fitting;
    while (remainArea > 0) {
        fitting.clear();
        for (const auto& shape : _shapes) {
            if (shape.cells.AreaSize() <= remainArea && band.HasAssignablePosition(shape.cells))
                fitting.push_back(&shape);
        }
        if (fitting.empty()) return false;

        const auto& shape = *draw(fitting);
        const int piece = draw(shape.pieces);
        const auto position = draw(band.QueryAssignablePositions(shape.cells));
        install(piece, position);
        band.Assign(position.x, position.y, shape.cells);
        remainArea -= shape.cells.AreaSize();
    }
    return true;
}

}  // namespace game::battle
