/*
 * Declares the pass that measures and arranges rectangles, the groups that place their children,
 * and the fitters that size their own rectangle. Measuring and arranging both go one axis at a
 * time, and a group holds a LayoutSize per axis that Size() hands out. LayoutGroup leaves both
 * steps abstract; the linear and the grid layouts supply them. Animated values lead to Changed()
 * in the elements, the groups and the content fitter, while the aspect fitter goes straight to
 * Fit().
 */
#pragma once

#include <vector>

#include "platform/record/Enum.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "platform/ui/LayoutSize.h"
#include "platform/ui/Rectangle.h"

namespace platform {

// Places elements when something that counts changed: once a frame, before it is drawn.
class Layout {
public:
    // A rectangle that is enabled, disabled or moved to another parent marks the one it lies in,
    // not itself, because its siblings may have to move too.
    static void MarkDirty(Rectangle& rectangle);
    static void Update();                          // everything that is marked
    static void RebuildNow(Rectangle& rectangle);  // with the layouts below it
    static LayoutSize SizeOf(const Rectangle& rectangle, LayoutAxis axis);
    static bool IsRebuilding();

private:
    static Rectangle* RootOf(Rectangle& rectangle);
    static void Measure(Rectangle& rectangle, LayoutAxis axis);
    static void Arrange(Rectangle& rectangle, LayoutAxis axis);
};

// What an element asks for itself; negative values leave it to its content.
class LayoutElement final : public Component {
public:
    // Hands out the stored number as it is, so the caller must take a negative one as no wish. An
    // untouched element gives -1 on both axes.
    float Min(LayoutAxis axis) const { return axis == LayoutAxis::Horizontal ? _minWidth : _minHeight; }
    float Preferred(LayoutAxis axis) const {
        return axis == LayoutAxis::Horizontal ? _preferredWidth : _preferredHeight;
    }
    float Flexible(LayoutAxis axis) const {
        return axis == LayoutAxis::Horizontal ? _flexibleWidth : _flexibleHeight;
    }
    void SetMin(Vector2 size);
    void SetPreferred(Vector2 size);
    void SetFlexible(Vector2 share);
    bool IgnoresLayout() const { return _ignoresLayout; }
    void SetIgnoresLayout(bool ignores);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAnimated() override { Changed(); }

private:
    void Changed();

    // The sizes start at -1 and not at 0, because 0 isn't negative and would count as a wish of
    // the element's own.
    Serialized<bool> _ignoresLayout{"ignoresLayout"};
    Serialized<float> _minWidth{"minWidth", -1.0f}, _minHeight{"minHeight", -1.0f};
    Serialized<float> _preferredWidth{"preferredWidth", -1.0f}, _preferredHeight{"preferredHeight", -1.0f};
    Serialized<float> _flexibleWidth{"flexibleWidth", -1.0f}, _flexibleHeight{"flexibleHeight", -1.0f};
};

struct Padding {
    float left = 0, right = 0, top = 0, bottom = 0;
    // Compares the four sides exactly, without a tolerance: 10 and 10.001 are different paddings.
    bool operator==(const Padding&) const = default;
};

// Places the children of its object. Switched off, it leaves them where they are.
class LayoutGroup : public Component {
public:
    const Padding& GetPadding() const { return _padding; }
    void SetPadding(const Padding& padding);
    Vector2 ChildAlignment() const {
        return _childAlignment;
    }  // 0, 0 is the upper left, 1, 1 the lower right
    void SetChildAlignment(Vector2 alignment);

    // One axis per call lets a caller settle widths before it asks for heights, which content such
    // as wrapped text depends on.
    virtual void Measure(LayoutAxis axis) = 0;
    virtual void Arrange(LayoutAxis axis) = 0;
    // Relies on LayoutAxis being 0 for Horizontal and 1 for Vertical; other enum values would
    // index outside the two entries. Until something is stored there, it gives zeros.
    const LayoutSize& Size(LayoutAxis axis) const { return _sizes[int(axis)]; }

    void CopyState(const Component& original) override;

protected:
    // Asks for the object's rectangle as soon as the group exists, since a group can only work on
    // rectangles.
    void OnCreated() override { RectangleOf(*this); }
    void OnEnabled() override;
    void OnDisabled() override;
    // The children are placed within this rectangle, so a new size makes their old places stale.
    void OnResized() override { Changed(); }
    void OnAnimated() override { Changed(); }
    void Changed();

    // The pointers don't own the rectangles. Use the list at once and don't keep it, since a child
    // may be gone later.
    std::vector<Rectangle*> Items() const;  // the children that take part
    // The near side alone: with 10 on the left and 4 on the right, the horizontal axis gives 10.
    // Rectangle::SetInset measures from the same left and top edges.
    float Before(LayoutAxis axis) const {
        return axis == LayoutAxis::Horizontal ? _padding.left : _padding.top;
    }
    float Around(LayoutAxis axis) const;
    float Alignment(LayoutAxis axis) const;

    // Entry 0 is for the width, entry 1 for the height. Derived groups can write here, while
    // others read through Size().
    LayoutSize _sizes[2];

private:
    Padding _padding;
    Serialized<Vector2> _childAlignment{"childAlignment"};
};

// One beside the other, or one below the other.
class LinearLayout : public LayoutGroup {
public:
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing);
    // Whether children get their size from the layout, and whether they share all the room there is.
    void SetControl(bool width, bool height);
    void SetExpand(bool width, bool height);
    bool IsExpanded(LayoutAxis axis) const {
        return axis == LayoutAxis::Horizontal ? _expandsWidth : _expandsHeight;
    }

    void Measure(LayoutAxis axis) override;
    void Arrange(LayoutAxis axis) override;

protected:
    explicit LinearLayout(LayoutAxis direction) : _direction(direction) {}

private:
    bool IsControlled(LayoutAxis axis) const {
        return axis == LayoutAxis::Horizontal ? _controlsWidth : _controlsHeight;
    }
    LayoutSize ItemSize(const Rectangle& item, LayoutAxis axis) const;
    void ArrangeAlong(const std::vector<Rectangle*>& items, LayoutAxis axis);
    void ArrangeAcross(const std::vector<Rectangle*>& items, LayoutAxis axis);

    // Const, so a layout can't turn after it is made. The two final classes below differ only in
    // the value they pass for it.
    const LayoutAxis _direction;
    Serialized<float> _spacing{"spacing"};
    // A new layout sets the sizes of its children on both axes, as both controls start switched
    // on.
    Serialized<bool> _controlsWidth{"controlsWidth", true}, _controlsHeight{"controlsHeight", true};
    Serialized<bool> _expandsWidth{"expandsWidth"}, _expandsHeight{"expandsHeight"};
};

class HorizontalLayout final : public LinearLayout {
public:
    HorizontalLayout() : LinearLayout(LayoutAxis::Horizontal) {}
};
class VerticalLayout final : public LinearLayout {
public:
    VerticalLayout() : LinearLayout(LayoutAxis::Vertical) {}
};

ENUM(GridConstraint, Flexible, Columns, Rows);

// Cells of one size, row by row.
class GridLayout final : public LayoutGroup {
public:
    Vector2 CellSize() const { return _cellSize; }
    void SetCellSize(Vector2 size);
    // Two numbers where LinearLayout has one, since a grid has gaps between its columns and
    // between its rows.
    Vector2 Spacing() const { return _spacing; }
    void SetSpacing(Vector2 spacing);
    void SetConstraint(GridConstraint constraint, int count);
    int ConstraintCount() const { return _constraintCount; }

    void Measure(LayoutAxis axis) override;
    void Arrange(LayoutAxis axis) override;

private:
    int Columns(int items) const;

    Serialized<Vector2> _cellSize{"cellSize", Vector2{100, 100}};
    Serialized<Vector2> _spacing{"spacing"};
    Serialized<GridConstraint> _constraint{"constraint"};
    Serialized<int> _constraintCount{"constraintCount", 2};
};

ENUM(FitMode, Free, Min, Preferred);

// Makes its rectangle as large as the content asks.
class ContentSizeFitter final : public Component {
public:
    void SetFit(FitMode horizontal, FitMode vertical);
    void Fit(LayoutAxis axis);  // now

protected:
    void OnCreated() override { RectangleOf(*this); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAnimated() override { Changed(); }

private:
    void Changed();

    // The vertical fit starts at Preferred, so a new fitter asks for the content's preferred
    // height without a call to SetFit().
    Serialized<FitMode> _horizontal{"horizontal"}, _vertical{"vertical", FitMode::Preferred};
};

ENUM(AspectMode, None, WidthControlsHeight, HeightControlsWidth, FitInParent, CoverParent);

// Keeps the proportion of its rectangle's sides.
class AspectFitter final : public Component {
public:
    void SetAspect(AspectMode mode, float ratio);  // width by height
    // Keeps the mode and goes through SetAspect(), so both ways of changing the ratio share one
    // path. A ratio of 2 means twice as wide as high.
    void SetRatio(float ratio) { SetAspect(_mode, ratio); }
    void Fit();

protected:
    void OnCreated() override { RectangleOf(*this); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnResized() override { Fit(); }
    void OnAnimated() override { Fit(); }

private:
    Serialized<AspectMode> _mode{"mode"};
    Serialized<float> _ratio{"ratio", 1.0f};
    // Fit() runs from OnResized() and can itself resize the rectangle, so it may be entered again
    // before it has ended. This tells that case apart.
    bool _isFitting = false;
};

}  // namespace platform
