#pragma once

#include <vector>

#include "platform/math/Rect.h"
#include "platform/math/Vector2.h"
#include "ui/lists/RZUICollectionViewCellLayouter.h"

namespace game::ui::legacy {

using UIIndexPath = RZUIIndexPath;
using ChildAlignment = CollectionAlignment;

// Where the cells and headers of a sectioned list lie: from the upper left corner of its content without
// margins, y down. Sections follow each other along the way of scrolling, each with a header and lines of
// cells.
class UICollectionViewRectCalculator {
public:
    struct SectionInfo {
        int NumberOfItems = 0;
        bool IsUseSectionHeader = false;
        Rect GlobalRect;
        Rect InnerHeaderLayoutRect, InnerCellLayoutRect;  // from the section's corner

        float ConvertGlobalPositionToCellLayoutInnerPosition(float position, bool isHorizontal) const;
    };
    struct Settings {
        float rowDirectionLength = 0;  // the room across
        Vector2 cellSize, headerSize;
        int column = 1;  // cells a line
        float spacing = 0, headerSpacing = 0, sectionSpacing = 0;
        bool childForceExpand = false;  // lines fill the room across
        bool controlChildSize = false;  // and the cells their places
        bool isHorizontal = false;
        ChildAlignment childAlignment = ChildAlignment::UpperLeft;
    };

    void Setup(const Settings& settings);
    void Clear() { _sectionInfos.clear(); }
    void AddSection(int numberOfItems, bool useSectionHeader = false);

    int NumberOfSections() const { return static_cast<int>(_sectionInfos.size()); }
    bool IsExistSection(int section) const { return section >= 0 && section < NumberOfSections(); }
    bool IsExistRow(UIIndexPath indexPath) const;
    const SectionInfo& GetSectionInfo(int section) const {
        return _sectionInfos.at(static_cast<size_t>(section));
    }
    const Rect& GetSectionRect(int section) const { return GetSectionInfo(section).GlobalRect; }
    Rect GetContentRect() const;
    // With the gap that follows, if wanted. A section without a header has an empty one.
    Rect GetCellRect(UIIndexPath indexPath, bool expandSpacing = false) const;
    Rect GetHeaderRect(int section, bool expandSpacing = false) const;

    int SearchSectionIndexAtPosition(float globalPosition) const;
    // Of the line at a position in the section's cells; -1 without the section.
    int CalcFirstRowInSectionAtPosition(int section, float positionInCellLayout) const;
    int CalcLastRowInSectionAtPosition(int section, float positionInCellLayout) const;

    // Across the way of scrolling: the size of a place, and how far the first one lies from the edge.
    static float GetCellLayoutSize(float size, float length, int column, float spacing, bool forceExpand,
                                   bool controlChildSize);
    static float GetHeaderLayoutSize(float size, float length, bool forceExpand) {
        return forceExpand ? length : size;
    }
    static float GetCellLayoutOffset(float size, float length, int column, float spacing,
                                     ChildAlignment alignment) {
        return GetHeaderLayoutOffset(LineSize(size, column, spacing), length, alignment);
    }
    static float GetHeaderLayoutOffset(float size, float length, ChildAlignment alignment) {
        return alignment == ChildAlignment::Center ? (length - size) * 0.5f : 0;
    }

    float GetValueInDirectionContext(Vector2 value) const {
        return _settings.isHorizontal ? value.x : value.y;
    }
    float GetRectPositionInDirectionContext(const Rect& rect) const {
        return GetValueInDirectionContext(rect.Position());
    }
    float GetRectSizeInDirectionContext(const Rect& rect) const {
        return GetValueInDirectionContext(rect.Size());
    }
    float GetRectMaxInDirectionContext(const Rect& rect) const {
        return GetValueInDirectionContext(rect.Max());
    }
    Vector2 AddValueToDirectionContext(Vector2 vector, float value) const {
        return vector + Directed(value, 0);
    }

private:
    static float LineSize(float size, int column, float spacing) {
        return static_cast<float>(column) * size + static_cast<float>(column - 1) * spacing;
    }
    Vector2 Directed(float along, float across) const {
        return _settings.isHorizontal ? Vector2(along, across) : Vector2(across, along);
    }
    float Across(Vector2 value) const { return _settings.isHorizontal ? value.y : value.x; }
    void BuildBasicLayoutInfo();

    Settings _settings;
    std::vector<SectionInfo> _sectionInfos;
    Vector2 _cellLayoutOffset, _cellLayoutSize;  // of the lines in the room across; of one place
    Vector2 _cellOffset, _cellSize;              // of a cell in its place
    Vector2 _headerLayoutOffset, _headerLayoutSize, _headerOffset, _headerSize;
};

}  // namespace game::ui::legacy
