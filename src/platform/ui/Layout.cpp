#include "platform/ui/Layout.h"

#include <algorithm>

#include "platform/collection/Sort.h"
#include "platform/log/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Template.h"
#include "platform/ui/Graphic.h"

namespace platform {

static const ComponentType<LayoutGroup> s_layoutGroupType;
static const ComponentType<LayoutElement> s_layoutElementType;
static const ComponentType<HorizontalLayout> s_horizontalLayoutType;
static const ComponentType<VerticalLayout> s_verticalLayoutType;
static const ComponentType<GridLayout> s_gridLayoutType;
static const ComponentType<ContentSizeFitter> s_contentSizeFitterType;
static const ComponentType<AspectFitter> s_aspectFitterType;

namespace {

constexpr int c_mostPasses = 10;  // two layouts that push each other would go on for ever

std::vector<Ptr<Rectangle>> s_dirtyLayouts;
Rectangle* s_rebuilt = nullptr;

bool HasLayout(const Rectangle& rectangle) { return rectangle.parts.layout || rectangle.parts.fitter; }

float Side(Vector2 size, LayoutAxis axis) { return axis == LayoutAxis::Horizontal ? size.x : size.y; }

// Another one on the same object takes the place of a part that is switched off.
template <class T>
void Leave(T*& place, const T& part) {
    if (place != &part) return;
    place = nullptr;
    for (const auto& component : part.GetSceneObject()->Components()) {
        auto* other = dynamic_cast<T*>(component.Get());
        if (other && other != &part && other->IsActiveAndEnabled()) place = other;
    }
}

int DepthOf(const Rectangle& rectangle) {
    int depth = 0;
    for (auto parent = rectangle.GetSceneObject()->Parent(); parent; parent = parent->Parent()) ++depth;
    return depth;
}

}  // namespace

// The outermost rectangle whose size or children depend on this one.
Rectangle* Layout::RootOf(Rectangle& rectangle) {
    Rectangle* root = HasLayout(rectangle) ? &rectangle : nullptr;
    for (auto* outer = rectangle.OuterRectangle(); outer && HasLayout(*outer);
         outer = outer->OuterRectangle()) {
        root = outer;
    }
    return root;
}

void Layout::MarkDirty(Rectangle& rectangle) {
    Rectangle* root = RootOf(rectangle);
    if (!root || root == s_rebuilt || root->_isLayoutDirty) return;
    root->_isLayoutDirty = true;
    s_dirtyLayouts.emplace_back(root);
}

void Layout::Update() {
    for (int pass = 0; !s_dirtyLayouts.empty(); ++pass) {
        auto dirty = std::move(s_dirtyLayouts);
        s_dirtyLayouts.clear();
        std::erase_if(dirty, [](const Ptr<Rectangle>& rectangle) { return !rectangle; });
        if (dirty.size() > 1) {
            StableSort(dirty, [](const auto& a, const auto& b) { return DepthOf(*a) < DepthOf(*b); });
        }
        for (const auto& rectangle : dirty) rectangle->_isLayoutDirty = false;
        if (pass == c_mostPasses) {
            return Log::Warning("The layout of " + dirty.front()->Name() + " does not come to rest.");
        }
        for (const auto& rectangle : dirty) RebuildNow(*rectangle);
    }
}

void Layout::RebuildNow(Rectangle& rectangle) {
    auto* const outer = std::exchange(s_rebuilt, &rectangle);
    for (const LayoutAxis axis : {LayoutAxis::Horizontal, LayoutAxis::Vertical}) {
        Measure(rectangle, axis);
        Arrange(rectangle, axis);
    }
    s_rebuilt = outer;
}

bool Layout::IsRebuilding() { return s_rebuilt != nullptr; }

void Layout::Measure(Rectangle& rectangle, LayoutAxis axis) {
    if (!HasLayout(rectangle)) return;
    for (const auto& child : rectangle.GetSceneObject()->Children()) {
        if (!child->IsActiveInHierarchy()) continue;
        if (auto* inner = dynamic_cast<Rectangle*>(child->GetTransform().Get())) Measure(*inner, axis);
    }
    if (rectangle.parts.layout) rectangle.parts.layout->Measure(axis);
    if (rectangle.parts.fitter) rectangle.parts.fitter->Fit(axis);  // before the layout around places it
}

void Layout::Arrange(Rectangle& rectangle, LayoutAxis axis) {
    if (!HasLayout(rectangle)) return;
    if (rectangle.parts.fitter) rectangle.parts.fitter->Fit(axis);
    if (rectangle.parts.layout) rectangle.parts.layout->Arrange(axis);
    const auto object = rectangle.GetSceneObject();
    for (size_t i = 0; i < object->ChildCount(); ++i) {
        const auto child = object->Child(i);
        if (!child->IsActiveInHierarchy()) continue;
        if (auto* inner = dynamic_cast<Rectangle*>(child->GetTransform().Get())) Arrange(*inner, axis);
    }
}

LayoutSize Layout::SizeOf(const Rectangle& rectangle, LayoutAxis axis) {
    LayoutSize size = rectangle.parts.graphic ? rectangle.parts.graphic->Measure(axis) : LayoutSize{};
    if (rectangle.parts.layout) {
        const LayoutSize& inner = rectangle.parts.layout->Size(axis);
        size = {std::max(size.min, inner.min), std::max(size.preferred, inner.preferred),
                std::max(size.flexible, inner.flexible)};
    }
    if (const auto* element = rectangle.parts.element) {
        if (element->Min(axis) >= 0) size.min = element->Min(axis);
        if (element->Preferred(axis) >= 0) size.preferred = element->Preferred(axis);
        if (element->Flexible(axis) >= 0) size.flexible = element->Flexible(axis);
    }
    size.preferred = std::max(size.preferred, size.min);
    return size;
}

void LayoutElement::Changed() {
    if (IsActiveAndEnabled()) Layout::MarkDirty(*RectangleOf(*this));
}
void LayoutElement::SetMin(Vector2 size) {
    _minWidth = size.x;
    _minHeight = size.y;
    Changed();
}
void LayoutElement::SetPreferred(Vector2 size) {
    _preferredWidth = size.x;
    _preferredHeight = size.y;
    Changed();
}
void LayoutElement::SetFlexible(Vector2 share) {
    _flexibleWidth = share.x;
    _flexibleHeight = share.y;
    Changed();
}
void LayoutElement::SetIgnoresLayout(bool ignores) {
    _ignoresLayout = ignores;
    Changed();
}
void LayoutElement::OnEnabled() {
    RectangleOf(*this)->parts.element = this;
    Layout::MarkDirty(*RectangleOf(*this));
}
void LayoutElement::OnDisabled() {
    Leave(RectangleOf(*this)->parts.element, *this);
    Layout::MarkDirty(*RectangleOf(*this));
}

void LayoutGroup::Changed() {
    if (IsActiveAndEnabled()) Layout::MarkDirty(*RectangleOf(*this));
}
void LayoutGroup::OnEnabled() {
    RectangleOf(*this)->parts.layout = this;
    Layout::MarkDirty(*RectangleOf(*this));
}
void LayoutGroup::OnDisabled() {
    Leave(RectangleOf(*this)->parts.layout, *this);
    Layout::MarkDirty(*RectangleOf(*this));
}
void LayoutGroup::SetPadding(const Padding& padding) {
    _padding = padding;
    Changed();
}
void LayoutGroup::SetChildAlignment(Vector2 alignment) {
    _childAlignment = alignment;
    Changed();
}
void LayoutGroup::CopyState(const Component& original) {
    _padding = static_cast<const LayoutGroup&>(original)._padding;
}

std::vector<Rectangle*> LayoutGroup::Items() const {
    std::vector<Rectangle*> items;
    for (const auto& child : GetSceneObject()->Children()) {
        auto* rectangle =
            child->IsActiveInHierarchy() ? dynamic_cast<Rectangle*>(child->GetTransform().Get()) : nullptr;
        if (rectangle && !(rectangle->parts.element && rectangle->parts.element->IgnoresLayout()))
            items.push_back(rectangle);
    }
    return items;
}

float LayoutGroup::Around(LayoutAxis axis) const {
    return axis == LayoutAxis::Horizontal ? _padding.left + _padding.right : _padding.top + _padding.bottom;
}
float LayoutGroup::Alignment(LayoutAxis axis) const { return Side(_childAlignment, axis); }

void LinearLayout::SetSpacing(float spacing) {
    _spacing = spacing;
    Changed();
}
void LinearLayout::SetControl(bool width, bool height) {
    _controlsWidth = width;
    _controlsHeight = height;
    Changed();
}
void LinearLayout::SetExpand(bool width, bool height) {
    _expandsWidth = width;
    _expandsHeight = height;
    Changed();
}

LayoutSize LinearLayout::ItemSize(const Rectangle& item, LayoutAxis axis) const {
    LayoutSize size = Layout::SizeOf(item, axis);
    if (!IsControlled(axis)) size.min = size.preferred = Side(item.Size(), axis);
    if (!IsControlled(axis)) size.flexible = 0;
    if (IsExpanded(axis)) size.flexible = std::max(size.flexible, 1.0f);
    return size;
}

void LinearLayout::Measure(LayoutAxis axis) {
    LayoutSize all;
    const auto items = Items();
    for (const auto* item : items) {
        const LayoutSize size = ItemSize(*item, axis);
        if (axis == _direction) {
            all = {all.min + size.min, all.preferred + size.preferred, all.flexible + size.flexible};
        } else {
            all = {std::max(all.min, size.min), std::max(all.preferred, size.preferred),
                   std::max(all.flexible, size.flexible)};
        }
    }
    const float gaps = axis == _direction && !items.empty() ? _spacing * float(items.size() - 1) : 0;
    all.min += Around(axis) + gaps;
    all.preferred += Around(axis) + gaps;
    _sizes[int(axis)] = all;
}

void LinearLayout::Arrange(LayoutAxis axis) {
    const auto items = Items();
    axis == _direction ? ArrangeAlong(items, axis) : ArrangeAcross(items, axis);
}

void LinearLayout::ArrangeAlong(const std::vector<Rectangle*>& items, LayoutAxis axis) {
    const LayoutSize& all = _sizes[int(axis)];
    const float room = Side(RectangleOf(*this)->Size(), axis);
    const float rest = room - all.preferred;
    const float share =
        all.preferred > all.min ? std::clamp((room - all.min) / (all.preferred - all.min), 0.0f, 1.0f) : 0;
    const float flexibleRoom = rest > 0 && all.flexible > 0 ? rest / all.flexible : 0;
    float place = Before(axis) + (rest > 0 && all.flexible <= 0 ? rest * Alignment(axis) : 0);
    for (auto* item : items) {
        const LayoutSize size = ItemSize(*item, axis);
        const float given = size.min + (size.preferred - size.min) * share + size.flexible * flexibleRoom;
        const float used = IsControlled(axis) ? given : Side(item->Size(), axis);
        item->SetInset(axis, place + (given - used) * Alignment(axis), used);
        place += given + _spacing;
    }
}

void LinearLayout::ArrangeAcross(const std::vector<Rectangle*>& items, LayoutAxis axis) {
    const float room = Side(RectangleOf(*this)->Size(), axis) - Around(axis);
    for (auto* item : items) {
        const LayoutSize size = ItemSize(*item, axis);
        const float most = size.flexible > 0 ? std::max(room, size.min) : size.preferred;
        const float used = IsControlled(axis) ? std::clamp(room, size.min, std::max(most, size.min))
                                              : Side(item->Size(), axis);
        item->SetInset(axis, Before(axis) + (room - used) * Alignment(axis), used);
    }
}

void GridLayout::SetCellSize(Vector2 size) {
    _cellSize = size;
    Changed();
}
void GridLayout::SetSpacing(Vector2 spacing) {
    _spacing = spacing;
    Changed();
}
void GridLayout::SetConstraint(GridConstraint constraint, int count) {
    _constraint = constraint;
    _constraintCount = std::max(count, 1);
    Changed();
}

int GridLayout::Columns(int items) const {
    const int count = std::max<int>(_constraintCount, 1);
    if (_constraint == GridConstraint::Columns) return count;
    if (_constraint == GridConstraint::Rows) return std::max((items + count - 1) / count, 1);
    const float step = _cellSize->x + _spacing->x;
    const float room = RectangleOf(*this)->Width() - Around(LayoutAxis::Horizontal) + _spacing->x + 0.001f;
    return step > 0 ? std::max(int(room / step), 1) : std::max(items, 1);
}

void GridLayout::Measure(LayoutAxis axis) {
    const int items = int(Items().size()), columns = Columns(items), rows = (items + columns - 1) / columns;
    const auto sizeOf = [&](int cells) {
        return cells * (Side(_cellSize, axis) + Side(_spacing, axis)) -
               (cells > 0 ? Side(_spacing, axis) : 0) + Around(axis);
    };
    const bool isFree = _constraint == GridConstraint::Flexible && axis == LayoutAxis::Horizontal;
    const float size = sizeOf(axis == LayoutAxis::Vertical ? rows : columns);
    _sizes[int(axis)] = {isFree ? sizeOf(std::min(items, 1)) : size, size, 0};
}

// A last row that isn't full is aligned by itself.
void GridLayout::Arrange(LayoutAxis axis) {
    const auto items = Items();
    const int count = int(items.size()), columns = Columns(count), rows = (count + columns - 1) / columns;
    const bool isAcross = axis == LayoutAxis::Horizontal;
    const float cell = Side(_cellSize, axis), step = cell + Side(_spacing, axis);
    const float room = Side(RectangleOf(*this)->Size(), axis) - Around(axis);
    for (int i = 0; i < count; ++i) {
        const int row = i / columns;
        const int cells = isAcross ? std::min(columns, count - row * columns) : rows;
        const float rest = room - (cells * step - Side(_spacing, axis));
        items[i]->SetInset(
            axis, Before(axis) + rest * Alignment(axis) + (isAcross ? i % columns : row) * step, cell);
    }
}

void ContentSizeFitter::SetFit(FitMode horizontal, FitMode vertical) {
    _horizontal = horizontal;
    _vertical = vertical;
    Changed();
}
void ContentSizeFitter::Changed() {
    if (IsActiveAndEnabled()) Layout::MarkDirty(*RectangleOf(*this));
}

void ContentSizeFitter::Fit(LayoutAxis axis) {
    const FitMode mode = axis == LayoutAxis::Horizontal ? _horizontal : _vertical;
    if (mode == FitMode::Free) return;
    const auto rectangle = RectangleOf(*this);
    const LayoutSize wanted = Layout::SizeOf(*rectangle, axis);
    const float size = mode == FitMode::Min ? wanted.min : wanted.preferred;
    axis == LayoutAxis::Horizontal ? rectangle->SetWidth(size) : rectangle->SetHeight(size);
}

void ContentSizeFitter::OnEnabled() {
    RectangleOf(*this)->parts.fitter = this;
    Layout::MarkDirty(*RectangleOf(*this));
}
void ContentSizeFitter::OnDisabled() {
    Leave(RectangleOf(*this)->parts.fitter, *this);
    Layout::MarkDirty(*RectangleOf(*this));
}

void AspectFitter::SetAspect(AspectMode mode, float ratio) {
    _mode = mode;
    _ratio = ratio;
    if (IsActiveAndEnabled()) Fit();
}

void AspectFitter::Fit() {
    if (!IsActiveAndEnabled() || std::exchange(_isFitting, true)) return;
    const auto rectangle = RectangleOf(*this);
    const auto outer = rectangle->ParentRectangle();
    const float ratio = std::max<float>(_ratio, 1e-3f);
    if (_mode == AspectMode::WidthControlsHeight) rectangle->SetHeight(rectangle->Width() / ratio);
    if (_mode == AspectMode::HeightControlsWidth) rectangle->SetWidth(rectangle->Height() * ratio);
    if ((_mode == AspectMode::FitInParent || _mode == AspectMode::CoverParent) && outer) {
        const bool isWider = outer->Width() > outer->Height() * ratio;
        const bool usesHeight = isWider == (_mode == AspectMode::FitInParent);
        const float width = usesHeight ? outer->Height() * ratio : outer->Width();
        rectangle->SetAnchors({0, 0}, {1, 1});
        rectangle->SetSize({width, width / ratio});
        rectangle->SetAnchoredPosition({});
    }
    _isFitting = false;
}

void AspectFitter::OnEnabled() {
    RectangleOf(*this)->parts.aspect = this;
    Fit();
}
void AspectFitter::OnDisabled() { Leave(RectangleOf(*this)->parts.aspect, *this); }

}  // namespace platform
