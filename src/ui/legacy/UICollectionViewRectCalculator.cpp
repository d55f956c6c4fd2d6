/*
 * Works out where sections, headers and cells lie, and finds the section and row at a scroll
 * position. Setup derives the sizes and offsets of a single place, AddSection uses them to append
 * one section behind another, and the queries combine both. Setup leaves sections that were added
 * before as they are, so new settings call for Clear and adding the sections again. Lengths are
 * treated as along or across the way of scrolling, and Directed turns such a pair into x and y.
 */
#include "ui/legacy/UICollectionViewRectCalculator.h"

#include <algorithm>

namespace game::ui::legacy {

float UICollectionViewRectCalculator::SectionInfo::ConvertGlobalPositionToCellLayoutInnerPosition(
    float position, bool isHorizontal) const {
    // With a section at 200 whose cells start 40 further in, the position 290 becomes 50.
    return isHorizontal ? position - GlobalRect.x - InnerCellLayoutRect.x
                        : position - GlobalRect.y - InnerCellLayoutRect.y;
}

void UICollectionViewRectCalculator::Setup(const Settings& settings) {
    _settings = settings;
    // The column count divides in the line and row sums, so it must not be below 1.
    _settings.column = std::max(_settings.column, 1);
    BuildBasicLayoutInfo();
}

float UICollectionViewRectCalculator::GetCellLayoutSize(float size, float length, int column, float spacing,
                                                        bool forceExpand, bool controlChildSize) {
    if (!forceExpand) return size;
    // The room left in a line is shared evenly. Three cells of 100 with gaps of 10 take 320; in a
    // length of 350 each place gets 10 more and becomes 110. In a length of 290 the share is -10:
    // places shrink to 90 if the child size is controlled, otherwise they stay at 100 and the line
    // runs over.
    const float share = (length - LineSize(size, column, spacing)) / static_cast<float>(column);
    return share < 0 && !controlChildSize ? size : size + share;
}

void UICollectionViewRectCalculator::BuildBasicLayoutInfo() {
    const auto& s = _settings;
    const float length = s.rowDirectionLength;
    const float slot = GetCellLayoutSize(Across(s.cellSize), length, s.column, s.spacing, s.childForceExpand,
                                         s.controlChildSize);
    const float headerSlot = GetHeaderLayoutSize(Across(s.headerSize), length, s.childForceExpand);
    _cellLayoutSize = Directed(GetValueInDirectionContext(s.cellSize), slot);
    _headerLayoutSize = Directed(GetValueInDirectionContext(s.headerSize), headerSlot);
    _cellSize = s.controlChildSize ? _cellLayoutSize : s.cellSize;
    _headerSize = s.controlChildSize ? _headerLayoutSize : s.headerSize;

    const bool isCentered = s.childAlignment == ChildAlignment::Center;
    // Centres a cell in its place: a cell of 100 in a place of 110 starts 5 in. With a controlled
    // child size both are equal and the offset is zero.
    _cellOffset = isCentered ? (_cellLayoutSize - _cellSize) * 0.5f : Vector2();
    _headerOffset = isCentered ? (_headerLayoutSize - _headerSize) * 0.5f : Vector2();
    _cellLayoutOffset = Directed(0, GetCellLayoutOffset(slot, length, s.column, s.spacing, s.childAlignment));
    // In a horizontal list the header lines up with the cells' block; in a vertical one it is
    // aligned by its own width.
    _headerLayoutOffset = s.isHorizontal
                              ? _cellLayoutOffset
                              : Vector2(GetHeaderLayoutOffset(headerSlot, length, s.childAlignment), 0);
}

void UICollectionViewRectCalculator::AddSection(int numberOfItems, bool useSectionHeader) {
    const auto& s = _settings;
    float start = 0;
    if (!_sectionInfos.empty()) {
        const auto& before = _sectionInfos.back().GlobalRect;
        // A section without extent adds no gap after it, so the next one starts at the same
        // position and empty sections leave no hole.
        const bool isEmpty = GetRectSizeInDirectionContext(before) == 0;
        start = GetRectMaxInDirectionContext(before) + (isEmpty ? 0 : s.sectionSpacing);
    }
    const Vector2 header = useSectionHeader ? _headerLayoutSize : Vector2();
    // The gap parts a header from cells, so it needs both.
    const float headerGap = useSectionHeader && numberOfItems > 0 ? s.headerSpacing : 0;
    const float headerEnd = GetValueInDirectionContext(header) + headerGap;

    const auto extent = [&](int count, float size) {
        // There is one gap fewer than there are items; the max keeps a count of 0 from giving a
        // negative extent.
        return static_cast<float>(count) * size + static_cast<float>(std::max(count - 1, 0)) * s.spacing;
    };
    // Rounds up, so 7 items in 3 columns make 3 lines.
    const int lines = (numberOfItems + s.column - 1) / s.column;
    const float along = extent(lines, GetValueInDirectionContext(_cellLayoutSize));
    const float across = extent(s.column, Across(_cellLayoutSize));

    SectionInfo info{numberOfItems, useSectionHeader, {}, {}, {}};
    // A vertical section with a header of 30, a header gap of 5 and 3 lines of 50 spaced by 10 is
    // 35 + 170 = 205 long.
    info.GlobalRect =
        Rect::From(Directed(start, 0), Directed(headerEnd + along, std::max(Across(header), across)));
    if (useSectionHeader) info.InnerHeaderLayoutRect = Rect::From(_headerLayoutOffset, header);
    info.InnerCellLayoutRect =
        Rect::From(_cellLayoutOffset + Directed(headerEnd, 0), Directed(along, across));
    _sectionInfos.push_back(info);
}

bool UICollectionViewRectCalculator::IsExistRow(UIIndexPath indexPath) const {
    return IsExistSection(indexPath.Section) && indexPath.Row >= 0 &&
           indexPath.Row < GetSectionInfo(indexPath.Section).NumberOfItems;
}

Rect UICollectionViewRectCalculator::GetContentRect() const {
    return _sectionInfos.empty() ? Rect() : Rect::From({}, _sectionInfos.back().GlobalRect.Max());
}

Rect UICollectionViewRectCalculator::GetCellRect(UIIndexPath indexPath, bool expandSpacing) const {
    const auto& info = GetSectionInfo(indexPath.Section);
    const int line = indexPath.Row / _settings.column;
    const Vector2 grid =
        Directed(static_cast<float>(line), static_cast<float>(indexPath.Row % _settings.column));
    const Vector2 step = _cellLayoutSize + Vector2(_settings.spacing, _settings.spacing);
    Vector2 size = _cellSize;
    if (expandSpacing) {
        // What follows the last line is the gap between sections, not the one between lines.
        const bool isLastLine = line == (info.NumberOfItems - 1) / _settings.column;
        size = AddValueToDirectionContext(size, isLastLine ? _settings.sectionSpacing : _settings.spacing);
    }
    const Vector2 block = info.GlobalRect.Position() + info.InnerCellLayoutRect.Position();
    return Rect::From(block + _cellOffset + step * grid, size);
}

Rect UICollectionViewRectCalculator::GetHeaderRect(int section, bool expandSpacing) const {
    const auto& info = GetSectionInfo(section);
    if (!info.IsUseSectionHeader) return {};
    // Matches AddSection, which leaves no header gap in a section without items.
    const bool isExpanded = expandSpacing && info.NumberOfItems > 0;
    return Rect::From(info.GlobalRect.Position() + info.InnerHeaderLayoutRect.Position() + _headerOffset,
                      AddValueToDirectionContext(_headerSize, isExpanded ? _settings.headerSpacing : 0));
}

// A section also owns the gap behind it, and its end is exclusive. If section 0 covers 0 to 205
// and the section spacing is 20, position 220 gives 0 and 225 gives the next section that has an
// extent. Positions before the start give 0, those past the end the last section. Without sections
// the result is 0 as well, which IsExistSection rejects.
int UICollectionViewRectCalculator::SearchSectionIndexAtPosition(float globalPosition) const {
    if (_sectionInfos.empty() || globalPosition < GetRectPositionInDirectionContext(GetSectionRect(0)))
        return 0;
    for (int section = 0; section < NumberOfSections(); ++section) {
        const auto& rect = GetSectionRect(section);
        if (GetRectSizeInDirectionContext(rect) != 0 &&
            globalPosition >= GetRectPositionInDirectionContext(rect) &&
            globalPosition < GetRectMaxInDirectionContext(rect) + _settings.sectionSpacing)
            return section;
    }
    return NumberOfSections() - 1;
}

int UICollectionViewRectCalculator::CalcFirstRowInSectionAtPosition(int section, float position) const {
    if (!IsExistSection(section)) return -1;
    const auto& info = GetSectionInfo(section);
    const float extent = GetRectSizeInDirectionContext(info.InnerCellLayoutRect);
    const float step = GetValueInDirectionContext(_cellLayoutSize) + _settings.spacing;
    const int lines = (info.NumberOfItems + _settings.column - 1) / _settings.column;
    const int line = step > 0 ? static_cast<int>(std::clamp(position, 0.0f, extent) / step) : 0;
    // The upper bound keeps the result on an existing line; a section without items gives 0,
    // although it has no such row.
    return std::clamp(line, 0, std::max(lines - 1, 0)) * _settings.column;
}

int UICollectionViewRectCalculator::CalcLastRowInSectionAtPosition(int section, float position) const {
    if (!IsExistSection(section)) return -1;
    // The last line may be short: with 7 items in 3 columns it starts at row 6, and min(9, 7) - 1
    // ends it at 6 too. Without items this gives -1, below the first row of 0, so a loop from
    // first to last does not run.
    return std::min(CalcFirstRowInSectionAtPosition(section, position) + _settings.column,
                    GetSectionInfo(section).NumberOfItems) -
           1;
}

}  // namespace game::ui::legacy
