/*
 * Computes where the cells of a list or grid lie and turns scroll positions into items and back.
 * The constructor measures the content across once and settles cell size, gaps, anchor and offset
 * from it; the other methods build on these values, so a content that changes its size across
 * needs a new layouter.
 */
#include "ui/lists/RZUICollectionViewCellLayouter.h"

#include <algorithm>
#include <cmath>

#include "platform/math/Rounding.h"
#include "platform/record/Records.h"
#include "ui/lists/RZUICollectionViewCell.h"

namespace game::ui {

RECORDS(CollectionPadding)

RZUICollectionViewCellLayouter::RZUICollectionViewCellLayouter(Ptr<Rectangle> content,
                                                               const CollectionGrid& grid,
                                                               Vector2 rawCellSize)
    : _contentTransform(std::move(content)), _grid(grid), _size(rawCellSize) {
    // Later code divides by the column count, so zero or less becomes 1.
    _grid.column = std::max(_grid.column, 1);
    const auto& padding = _grid.padding;
    _contentInnerSize =
        _grid.isHorizontal
            ? ToInt(_contentTransform->Height() - static_cast<float>(padding.top + padding.bottom))
            : ToInt(_contentTransform->Width() - static_cast<float>(padding.right + padding.left));
    // Size comes first, because the alignment halves a line made of the final cell extent and gap.
    SetupLayoutCellSize();
    SetupCellAlignment();
}

void RZUICollectionViewCellLayouter::SetupLayoutCellSize() {
    if (!_grid.childForceExpand) return;
    float& extent = _grid.isHorizontal ? _size.y : _size.x;
    float& gap = _grid.isHorizontal ? _grid.spacing.y : _grid.spacing.x;
    const auto room = static_cast<float>(_contentInnerSize), columns = static_cast<float>(_grid.column);
    if (_grid.controlChildSize) {
        // Room 320, 3 columns and a gap of 10 give (320 - 20) / 3 = 100 per cell.
        extent = (room - gap * (columns - 1)) / columns;
    } else {
        // Room 320 and 3 cells of 90 give (320 - 270) / 3 = 16.67, cut to 16. A larger set gap
        // wins, also when the cells are wider than the room.
        gap = std::trunc(std::max(gap, (room - extent * columns) / columns));
    }
}

void RZUICollectionViewCellLayouter::SetupCellAlignment() {
    const auto left = static_cast<float>(_grid.padding.left), top = static_cast<float>(_grid.padding.top);
    if (_grid.childAlignment == CollectionAlignment::UpperLeft) {
        _anchor = {0, 1};
        _alignmentOffset = {left, top};
        return;
    }
    const auto halfOf = [&](float extent, float gap) {  // of a line, but no more than the content has
        const auto columns = static_cast<float>(_grid.column);
        // Three cells of 100 with gaps of 10 make 320, half of it 160; in a room of 300 this is
        // capped at 150.
        return std::min((extent * columns + gap * (columns - 1)) * 0.5f,
                        static_cast<float>(_contentInnerSize / 2));
    };
    if (_grid.isHorizontal) {
        _anchor = {0, 0.5f};
        _alignmentOffset = {left, -halfOf(_size.y, _grid.spacing.y)};
    } else {
        _anchor = {0.5f, 1};
        _alignmentOffset = {-halfOf(_size.x, _grid.spacing.x), top};
    }
}

Vector2 RZUICollectionViewCellLayouter::ContentSizeWithnumberOfItemsInSection(int count) const {
    // Rounds up: 7 items in 3 columns give (7 + 2) / 3 = 3 lines. No items give 0 lines, where the
    // max below keeps the gap term from turning negative.
    const auto lines = static_cast<float>((count + _grid.column - 1) / _grid.column);
    const auto& padding = _grid.padding;
    const auto along = [lines](float extent, float gap, int around) {
        return extent * lines + std::max(0.0f, gap * (lines - 1)) + static_cast<float>(around);
    };
    const Vector2 now = _contentTransform->SizeDelta();
    return _grid.isHorizontal ? Vector2(along(_size.x, _grid.spacing.x, padding.left + padding.right), now.y)
                              : Vector2(now.x, along(_size.y, _grid.spacing.y, padding.top + padding.bottom));
}

RZUIIndexPath RZUICollectionViewCellLayouter::GetIndexPathWithContentPosition(Vector2 position,
                                                                              int count) const {
    const float line = _grid.isHorizontal ? -position.x / (_size.x + _grid.spacing.x)
                                          : position.y / (_size.y + _grid.spacing.y);
    const float row = std::floor(line) * static_cast<float>(_grid.column);
    return {0, ToInt(std::clamp(row, 0.0f, static_cast<float>(count)))};
}

float RZUICollectionViewCellLayouter::GetContentPositionWithIndexPath(RZUIIndexPath indexPath) const {
    if (_grid.isHorizontal) {
        const auto line = static_cast<float>(indexPath.Section / _grid.column);
        return -(_size.x * 0.5f + (_size.x + _grid.spacing.x) * line);
    }
    const auto line = static_cast<float>(indexPath.Row / _grid.column);
    return _size.y * 0.5f + (_size.y + _grid.spacing.y) * line;
}

void RZUICollectionViewCellLayouter::LayoutCell(RZUICollectionViewCell& cell, RZUIIndexPath indexPath) const {
    cell.GetSceneObject()->SetParent(_contentTransform->GetSceneObject(), false);
    const int along = indexPath.Row / _grid.column, across = indexPath.Row % _grid.column;
    const auto i = static_cast<float>(_grid.isHorizontal ? along : across);
    const auto j = static_cast<float>(_grid.isHorizontal ? across : along);
    const float x = _alignmentOffset.x + (_size.x + _grid.spacing.x) * i;
    // Y grows upward, so later lines get lower values. In a vertical list with 3 columns, row 7
    // has i = 1 and j = 2.
    const float top = -(_size.y + _grid.spacing.y) * j - _alignmentOffset.y;

    const auto rectangle = RectangleOf(cell);
    rectangle->SetAnchors(_anchor, _anchor);
    rectangle->SetOffsets({x, top - _size.y}, {x + _size.x, top});
}

}  // namespace game::ui
