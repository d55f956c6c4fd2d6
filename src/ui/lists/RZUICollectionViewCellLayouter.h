#pragma once

#include "platform/math/Rect.h"
#include "platform/record/Enum.h"
#include "platform/record/Fields.h"
#include "platform/ui/Rectangle.h"
#include "ui/lists/RZUIIndexPath.h"

namespace game::ui {

class RZUICollectionViewCell;

struct CollectionPadding {
    int left = 0, right = 0, top = 0, bottom = 0;
    FIELDS(CollectionPadding, left, right, top, bottom)
};

ENUM(CollectionAlignment, UpperLeft = 0, Center = 1);

struct CollectionGrid {
    bool isHorizontal = false;
    int column = 1;  // cells across the way of scrolling
    CollectionPadding padding;
    Vector2 spacing;
    bool controlChildSize = false;  // with childForceExpand, the cells share the room across
    bool childForceExpand = false;  // alone, the gaps do
    CollectionAlignment childAlignment = CollectionAlignment::UpperLeft;
};

// Stands cells in lines across a content that scrolls along them.
class RZUICollectionViewCellLayouter {
public:
    RZUICollectionViewCellLayouter(Ptr<Rectangle> content, const CollectionGrid& grid, Vector2 rawCellSize);

    Vector2 ContentSizeWithnumberOfItemsInSection(int count) const;
    // The first item of the line at the content's position; the count when it lies behind all.
    RZUIIndexPath GetIndexPathWithContentPosition(Vector2 position, int count) const;
    // Where the middle of an item's line lies along the content. In a horizontal list the section counts.
    float GetContentPositionWithIndexPath(RZUIIndexPath indexPath) const;
    void LayoutCell(RZUICollectionViewCell& cell, RZUIIndexPath indexPath) const;

private:
    void SetupLayoutCellSize();
    void SetupCellAlignment();

    Ptr<Rectangle> _contentTransform;
    CollectionGrid _grid;
    Vector2 _size;  // of a cell
    Vector2 _anchor, _alignmentOffset;
    int _contentInnerSize;  // across
};

}  // namespace game::ui
