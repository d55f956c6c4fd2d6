#include "ui/legacy/UICollectionView.h"

#include <algorithm>
#include <cmath>

#include "platform/log/Log.h"
#include "platform/template/Template.h"
#include "platform/ui/Layout.h"

namespace game::ui::legacy {

static const ComponentType<UICollectionView> s_collectionViewType;

namespace {

constexpr float c_bufferFactor = 2;
constexpr float c_restingSpeed = 0.05f;  // squared

template <class Item>
Vector2 SizeOf(const Ptr<Item>& itemTemplate) {
    return itemTemplate ? RectangleOf(*itemTemplate)->Size() : Vector2();
}

// "The view's asset": what a person looks for to mend the mistake.
void Warn(const UICollectionView& view, const std::string& mistake) {
    auto top = view.GetSceneObject();
    while (top->Parent()) top = top->Parent();
    Log::Warning(mistake + " : " + top->Name());
}

// As the scroll area's template says.
bool HidesIdleBars(const ScrollArea& area) {
    for (auto* member = area.FirstMember(); member; member = member->Next()) {
        if (member->Kind() != MemberKind::Serialized) continue;
        auto& field = static_cast<SerializedField&>(*member);
        if (field.Name() == "hidesIdleBars") return *static_cast<bool*>(field.Value());
    }
    return false;
}

}  // namespace

std::string UICollectionViewItemID::ToString() const {
    switch (type) {
        case Type::Default:
            return "(NO_DATA)";
        case Type::Section:
            return "(SectionHeader: " + std::to_string(path.Section) + ")";
        case Type::Cell:
            return "(Cell: [" + std::to_string(path.Section) + ", " + std::to_string(path.Row) + "])";
    }
    return {};
}

Ptr<platform::ScrollArea> UICollectionView::ScrollArea() const {
    if (!_scrollArea) _scrollArea = GetSceneObject()->GetOrAddComponent<platform::ScrollArea>();
    return _scrollArea;
}

void UICollectionView::OnCreated() {
    PrepareListContent(*ScrollArea());
    if (_cellTemplate) _cellTemplate->SetHidden(true);
    if (_sectionHeaderTemplate) _sectionHeaderTemplate->SetHidden(true);
    UIView::OnCreated();
}

void UICollectionView::OnEnabled() {
    _scrolled = ScrollArea()->Moved().Subscribe(this, [this](Vector2) { OnPositionUpdate(); });
}

void UICollectionView::OnStarted() {
    ValidateAndFix();
    const auto area = ScrollArea();
    const auto bar = area->VerticalBar() ? area->VerticalBar() : area->HorizontalBar();
    if (bar) {
        _scrollbarAnimationControl =
            std::make_unique<UICollectionViewScrollbarAnimationControl>(bar, !_hideScrollbarWhenNotAnimating);
    }
}

void UICollectionView::OnDisabled() {
    _scrolled.Dispose();
    _contentScroll.Stop();
    _dragging = false;
}

void UICollectionView::OnDestroyed() {
    UIView::OnDestroyed();
    DismissAllItems();
}

void UICollectionView::ValidateAndFix() {
    const auto area = ScrollArea();
    if (area->IsHorizontal() && area->IsVertical()) {
        Warn(*this, "UICollectionView does not support multi direction scroll.");
        area->SetDirections(false, true);
    }
    if ((area->IsVertical() ? area->VerticalBar() : area->HorizontalBar()) && !HidesIdleBars(*area))
        Warn(*this, "UICollectionView support auto hide scrollbar visibility only.");
    area->SetHidesIdleBars(true);
    const auto content = area->Content();
    if (area->IsVertical() && (content->AnchorMin().y != 1 || content->AnchorMax().y != 1))
        Warn(*this, "UICollectionView vertical scroll mode allows the top anchor only.");
    if (area->IsHorizontal() && (content->AnchorMin().x != 0 || content->AnchorMax().x != 0))
        Warn(*this, "UICollectionView horizontal scroll mode allows the left anchor only.");
    if (content->GetComponent<LayoutGroup>())
        Warn(*this, "Content layout is controlled by UICollectionView.");
    if (content->GetComponent<ContentSizeFitter>())
        Warn(*this, "Content size is controlled by UICollectionView.");
    if (_contentRectExpand.Get() != Vector2())
        Warn(*this, "contentRectExpand is deprecated. Please use padding instead.");
}

void UICollectionView::SetDataSource(Ptr<IUICollectionViewDataSource> dataSource) {
    DismissAllItems();
    ScrollArea()->StopMovement();
    if (const auto content = ScrollArea()->Content()) {
        Vector2 position = content->AnchoredPosition();
        (_isHorizontal ? position.x : position.y) = 0;
        content->SetAnchoredPosition(position);
    }
    _dataSource = std::move(dataSource);
    _rebuildRequired = true;
}

void UICollectionView::SetPadding(const CollectionPadding& padding) {
    _padding = padding;
    _rebuildRequired = true;
}

void UICollectionView::Rebuild() {
    if (!_dataSource) return;
    _isPlain = _isPlain || !_cellTemplate;
    _isHorizontal = ScrollArea()->IsHorizontal() && !ScrollArea()->IsVertical();
    DismissAllItems();
    BuildLayout();
    FitContent();
    OnPositionUpdate(true);
    if (std::exchange(_hasNewTemplate, false)) Rebuild();  // only now it is known how large the items are
}

void UICollectionView::BuildLayout() {
    const Vector2 window = ScrollArea()->Viewport()->Size();
    const CollectionPadding& padding = _padding;
    UICollectionViewRectCalculator::Settings settings;
    settings.rowDirectionLength = _isHorizontal ? window.y - static_cast<float>(padding.top + padding.bottom)
                                                : window.x - static_cast<float>(padding.left + padding.right);
    settings.cellSize = SizeOf<UICollectionViewCell>(_cellTemplate);
    settings.headerSize = SizeOf<UICollectionViewSectionHeader>(_sectionHeaderTemplate);
    settings.column = _column;
    settings.spacing = static_cast<float>(_spacing);
    settings.headerSpacing = static_cast<float>(_sectionHeaderSpacing);
    settings.sectionSpacing = static_cast<float>(_sectionSpacing);
    settings.childForceExpand = _childForceExpand;
    settings.controlChildSize = _controlChildSize;
    settings.isHorizontal = _isHorizontal;
    settings.childAlignment = _childAlignment;

    _rectCalculator.Clear();
    _rectCalculator.Setup(settings);
    for (int section = 0; section < _dataSource->NumberOfSection(); ++section) {
        _rectCalculator.AddSection(std::max(0, _dataSource->NumberOfItemsInSection(*this, section)),
                                   _dataSource->IsUseSectionHeaderOfSectionIndex(section));
    }
    const float extent = std::max(Along(settings.cellSize), Along(settings.headerSize));
    const float gap = std::max({settings.spacing, settings.headerSpacing, settings.sectionSpacing});
    _bufferBounds = (extent + gap) * c_bufferFactor;
}

void UICollectionView::FitContent() {
    const auto content = ScrollArea()->Content();
    const CollectionPadding& padding = _padding;
    const Vector2 margins(static_cast<float>(padding.left + padding.right),
                          static_cast<float>(padding.top + padding.bottom));
    const Vector2 size = _rectCalculator.GetContentRect().Size() + margins + _contentRectExpand.Get();
    content->SetAnchors({0, 1}, {0, 1});
    content->SetPivot({0, 1});
    content->SetSizeDelta(size);

    const Vector2 last = Vector2::Max(size - ScrollArea()->Viewport()->Size(), {});
    const Vector2 position = content->AnchoredPosition();
    content->SetAnchoredPosition({std::copysign(std::min(std::abs(position.x), last.x), position.x),
                                  std::clamp(position.y, 0.0f, last.y)});
}

void UICollectionView::OnPositionUpdate(bool force) {
    if (!_dataSource) return;
    const Vector2 position = ScrollArea()->Content()->AnchoredPosition();
    const float seen = _isHorizontal ? -position.x : position.y;
    const float min = seen - _bufferBounds;
    const float max = seen + Along(ScrollArea()->Viewport()->Size()) + _bufferBounds;

    const auto trailingMargin = static_cast<float>(_isHorizontal ? _padding->right : _padding->bottom);
    const float start = std::max(min, LeadingMargin());
    const float end = std::min(max, Along(ScrollArea()->Content()->SizeDelta()) - trailingMargin);
    if (!force && start >= _renderedStart && end <= _renderedEnd) return;
    LayoutItems(min, max);
    UpdateCurrentRenderBounds();
}

void UICollectionView::LayoutItems(float viewportMin, float viewportMax) {
    const auto& rects = _rectCalculator;
    const float min = viewportMin - LeadingMargin(), max = viewportMax - LeadingMargin();
    _touchList.clear();
    for (int section = rects.SearchSectionIndexAtPosition(min); rects.IsExistSection(section); ++section) {
        const auto& info = rects.GetSectionInfo(section);
        if (max < rects.GetRectPositionInDirectionContext(info.GlobalRect)) break;
        const Rect header = rects.GetHeaderRect(section);
        if (info.IsUseSectionHeader && min < rects.GetRectMaxInDirectionContext(header) &&
            max > rects.GetRectPositionInDirectionContext(header))
            _touchList.emplace_back(section);
        const auto inner = [&](float position) {
            return info.ConvertGlobalPositionToCellLayoutInnerPosition(position, _isHorizontal);
        };
        const int last = rects.CalcLastRowInSectionAtPosition(section, inner(max));
        for (int row = rects.CalcFirstRowInSectionAtPosition(section, inner(min)); row <= last; ++row) {
            _touchList.emplace_back(UIIndexPath{section, row});
        }
    }
    _shouldEnqueueItems.clear();
    for (const auto& id : _activeItemIds) {
        if (std::ranges::find(_touchList, id) == _touchList.end()) _shouldEnqueueItems.push_back(id);
    }
    for (const auto& id : _shouldEnqueueItems) DismissItem(id);
    for (size_t i = 0; i < _touchList.size(); ++i) Present(_touchList[i]);
}

void UICollectionView::UpdateCurrentRenderBounds() {
    if (_touchList.empty()) return;
    const auto rectOf = [this](const ItemID& id, bool withSpacing) {
        return id.IsSection() ? _rectCalculator.GetHeaderRect(id.path.Section, withSpacing)
                              : _rectCalculator.GetCellRect(id.path, withSpacing);
    };
    _renderedStart = Along(rectOf(_touchList.front(), false).Position()) + LeadingMargin();
    _renderedEnd = Along(rectOf(_touchList.back(), true).Max()) + LeadingMargin();
}

void UICollectionView::Present(ItemID id) {
    if (_itemDictionary.Contains(id)) return;
    Ptr<UICollectionViewItem> item;
    if (id.IsSection()) {
        item = _dataSource->SectionHeaderOfSectionIndex(*this, id.path.Section);
    } else if (const auto cell = _dataSource->CellForItemAtIndexPath(*this, id.path)) {
        cell->CellDelegate = this;
        cell->IndexPath = id.path;
        item = cell;
    }
    if (!item) return;
    item->SetHidden(false);
    item->GetSceneObject()->SetParent(ScrollArea()->Content()->GetSceneObject(), false);
    const Rect place = id.IsSection() ? _rectCalculator.GetHeaderRect(id.path.Section)
                                      : _rectCalculator.GetCellRect(id.path);
    const float left = place.x + static_cast<float>(_padding->left);
    const float top = place.y + static_cast<float>(_padding->top);
    const auto rectangle = RectangleOf(*item);
    rectangle->SetAnchors({0, 1}, {0, 1});
    rectangle->SetOffsets({left, -(top + place.height)}, {left + place.width, -top});
    _itemDictionary.Set(id, item);
    _activeItemIds.push_back(id);
}

void UICollectionView::DismissItem(ItemID id) {
    const auto item = _itemDictionary.GetOr(id);
    _itemDictionary.Remove(id);
    std::erase(_activeItemIds, id);
    if (!item) return;
    if (const auto cell = Cast<UICollectionViewCell>(item)) {
        cell->SelectEvent().Clear();
        cell->AccessoryButtonTapEvent().Clear();
    }
    item->DidEndDisplaying();
    item->SetHidden(true);
    _reusableItems.push_back(item);
}

void UICollectionView::DismissAllItems() {
    const auto shown = _activeItemIds;
    for (const auto& id : shown) DismissItem(id);
    std::erase_if(_reusableItems, [](const auto& item) { return !item; });
}

template <class Item>
Ptr<Component> UICollectionView::MakeItem(Serialized<Item>& itemTemplate, const Type& type) {
    if (!itemTemplate && _isPlain) {
        const auto original = MakeCellOriginal(type, GetSceneObject(), ScrollArea()->Content());
        itemTemplate = original.object->GetComponent<Item>();
        _hasNewTemplate = true;
        if (original.isFitted) {
            _controlChildSize = true;
            _childForceExpand = true;
        }
    }
    if (!itemTemplate) return nullptr;
    const auto copy = Clone(*itemTemplate->GetSceneObject());
    copy->SetActive(true);
    return copy->template GetComponent<Item>();
}
template Ptr<Component> UICollectionView::MakeItem(Serialized<UICollectionViewCell>&, const Type&);
template Ptr<Component> UICollectionView::MakeItem(Serialized<UICollectionViewSectionHeader>&, const Type&);

void UICollectionView::ScrollToRowAt(UIIndexPath indexPath, ScrollPosition scrollPosition, bool animated,
                                     float animationDuration) {
    _scrollRequest = ScrollRequest{ItemID(indexPath), scrollPosition, animated, animationDuration};
}

void UICollectionView::ScrollToSectionAt(int section, ScrollPosition scrollPosition, bool animated,
                                         float animationDuration) {
    _scrollRequest = ScrollRequest{ItemID(section), scrollPosition, animated, animationDuration};
}

void UICollectionView::OnLateUpdate() {
    if (_contentScroll.IsRunning()) {
        if (const auto end = _contentScroll.Step(ScrollArea()->Content())) Place(*end);
    }
    if (_scrollRequest) Canvas::ForceUpdateAll();  // it needs the size that the list will have
    if (std::exchange(_rebuildRequired, false)) Rebuild();
    if (_scrollRequest && _dataSource) ScrollToItem(*std::exchange(_scrollRequest, std::nullopt));

    if (!_scrollbarAnimationControl) return;
    auto& bar = *_scrollbarAnimationControl;
    const bool isResting = ScrollArea()->Velocity().SqrMagnitude() < c_restingSpeed;
    if (_hideScrollbarWhenNotAnimating && !_dragging && bar.Shown() && !bar.HideTrigger() && isResting)
        bar.TriggerHide();
    bar.Update();
}

void UICollectionView::ScrollToItem(const ScrollRequest& request) {
    const auto& path = request.target.path;
    if (request.target.IsSection()) {
        if (_rectCalculator.IsExistSection(path.Section)) {
            const auto& info = _rectCalculator.GetSectionInfo(path.Section);
            return ScrollToRect(
                info.IsUseSectionHeader ? _rectCalculator.GetHeaderRect(path.Section) : info.GlobalRect,
                request);
        }
        Log::Warning("Section " + std::to_string(path.Section) + " is not exist.");
    } else {
        if (_rectCalculator.IsExistRow(path)) return ScrollToRect(_rectCalculator.GetCellRect(path), request);
        Log::Warning("IndexPath" + path.ToString() + " is not exist.");
    }
}

void UICollectionView::ScrollToRect(const Rect& rect, const ScrollRequest& request) {
    const auto content = ScrollArea()->Content();
    const float window = Along(ScrollArea()->Viewport()->Size()), length = Along(content->SizeDelta());
    if (window > length) return;
    float target = LeadingMargin();
    switch (request.position) {
        case ScrollPosition::None:
        case ScrollPosition::Top:
            target += Along(rect.Position());
            break;
        case ScrollPosition::Middle:
            target += Along(rect.Center()) - window * 0.5f;
            break;
        case ScrollPosition::Bottom:
            target += Along(rect.Max()) - window;
            break;
    }
    target = std::clamp(target, 0.0f, length - window);
    Vector2 position = content->AnchoredPosition();
    if (_isHorizontal) {
        position.x = -target;
    } else {
        position.y = target;
    }
    _contentScroll.Stop();
    if (!request.animated) return Place(position);
    _contentScroll.Start(content, position, request.duration);
}

void UICollectionView::Place(Vector2 contentPosition) {
    ScrollArea()->Content()->SetAnchoredPosition(contentPosition);
    ScrollArea()->StopMovement();
    OnPositionUpdate();
}

void UICollectionView::OnBeginDrag(PointerEvent&) {
    _dragging = true;
    if (_scrollbarAnimationControl) _scrollbarAnimationControl->Show();
}

void UICollectionView::OnPointerDown(PointerEvent&) {
    _contentScroll.Stop();
    _dragging = ScrollArea()->Velocity().Magnitude() > _minStoppableVelocity;
    if (_dragging) ScrollArea()->StopMovement();
}

void UICollectionView::OnCellSelect(UIIndexPath indexPath) {
    if (std::exchange(_dragging, false)) return;  // the touch has only stopped the list
    if (_actionDelegate) _actionDelegate->DidSelectRowAtIndexPath(*this, indexPath);
}

void UICollectionView::AccessoryButtonTap(UIIndexPath indexPath, const std::any& identifier) {
    if (_actionDelegate) _actionDelegate->AccessoryButtonTappedForRowWith(*this, indexPath, identifier);
}

}  // namespace game::ui::legacy
