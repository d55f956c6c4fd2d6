/*
 * Shows the rows of a data source's first section as cells, of which only those around the window
 * exist. Rebuild asks for the row count, sets up the layouter and sizes the content;
 * OnPositionUpdate then compares the wanted range of rows with the shown one, dismisses cells and
 * presents others. Dismissed cells wait in _reusableCells until the data source asks for one
 * through DequeueReusableCell. A new data source and requests to scroll are only noted and carried
 * out in OnLateUpdate. Until the first Rebuild there is no layouter, and scrolling does nothing.
 */
#include "ui/lists/RZUICollectionView.h"

#include <algorithm>
#include <cmath>

#include "platform/math/Rounding.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<RZUICollectionView> s_collectionViewType;

namespace {

constexpr Vector2 c_plainCellSize{100, 100};
// Compared with SqrMagnitude(), so it stands for a speed of about 0.22.
constexpr float c_restingSpeed = 0.05f;  // squared

}  // namespace

// Found or added on first use, so it does not matter which method asks first.
Ptr<platform::ScrollArea> RZUICollectionView::ScrollArea() const {
    if (!_scrollArea) _scrollArea = GetSceneObject()->GetOrAddComponent<platform::ScrollArea>();
    return _scrollArea;
}

void RZUICollectionView::AddPlainParts() { PrepareListContent(*ScrollArea()); }

void RZUICollectionView::OnCreated() {
    PrepareListContent(*ScrollArea());
    // The template only serves to be copied; PresentCell shows the copies.
    if (_cellTemplate) _cellTemplate->SetHidden(true);
    RZUIView::OnCreated();
}

void RZUICollectionView::OnEnabled() {
    _scrolled = ScrollArea()->Moved().Subscribe(this, [this](Vector2 position) { OnScroll(position); });
}

void RZUICollectionView::OnStarted() {
    const auto area = ScrollArea();
    // The list runs along one axis only, so an area that allows both is made vertical.
    if (area->IsHorizontal() && area->IsVertical()) area->SetDirections(false, true);
    area->SetHidesIdleBars(true);
    const auto bar = area->VerticalBar() ? area->VerticalBar() : area->HorizontalBar();
    if (bar) {
        _scrollbarAnimationControl =
            std::make_unique<ScrollbarAnimationControl>(bar, !_hideScrollbarWhenNotAnimating);
    }
}

// Ends what OnEnabled began. The drag is ended too, or the first selection after the view comes
// back would be swallowed by OnCellSelected.
void RZUICollectionView::OnDisabled() {
    _scrolled.Dispose();
    _contentScroll.Stop();
    SetDragging(false);
}

void RZUICollectionView::OnDestroyed() {
    RZUIView::OnDestroyed();
    DismissAllCells();
}

void RZUICollectionView::SetDataSource(Ptr<IRZUICollectionViewDataSource> dataSource) {
    ResetDataSource();
    _dataSource = std::move(dataSource);
    _rebuildRequired = true;
}

// Forgets the shown range and goes back to the start along the list's axis, leaving the other axis
// alone. Movement is stopped so that the old list's speed does not carry the new one away.
void RZUICollectionView::ResetDataSource() {
    _numberOfItemsInSection = _currentViewCellNumber = 0;
    _currentTopIndex = RZUIIndexPath::Zero;
    DismissAllCells();
    const auto content = ScrollArea()->Content();
    ScrollArea()->StopMovement();
    if (!content) return;
    Vector2 position = content->AnchoredPosition();
    (_isHorizontal ? position.x : position.y) = 0;
    content->SetAnchoredPosition(position);
}

void RZUICollectionView::ReloadData() {
    // No range has 0 cells after Rebuild, so this gets past the check for an unchanged range in
    // OnPositionUpdate. Without it the dismissed cells would not be presented again.
    _currentViewCellNumber = 0;
    DismissAllCells();
    Rebuild();
}

// Cells that stay in range are only laid out again, not filled again; ReloadData is for changed
// contents.
void RZUICollectionView::Rebuild() {
    if (!_dataSource) return;
    const bool hadTemplate = static_cast<bool>(_cellTemplate);
    const auto area = ScrollArea();
    _isHorizontal = area->IsHorizontal() && !area->IsVertical();
    _numberOfItemsInSection = std::max(0, _dataSource->NumberOfItemsInSection(*this, 0));

    const Vector2 cell = RawCellSize();
    const CollectionGrid grid{_isHorizontal,     _column,           _padding,       _spacing,
                              _controlChildSize, _childForceExpand, _childAlignment};
    _layouter.emplace(area->Content(), grid, cell);
    for (const auto& [indexPath, shown] : _cellDictionary) {
        if (shown) _layouter->LayoutCell(*shown, indexPath);
    }
    FitContent();

    const Vector2 window = area->Viewport()->Size();
    // A vertical window of 350 with cells of 100 gives 4 lines, and with the 4 spare ones and 2
    // columns 16 cells. The spare lines also make up for the range starting some lines before the
    // window.
    const int lines =
        _isHorizontal ? ToInt(std::ceil(window.x / cell.x)) + 1 : ToInt(std::ceil(window.y / cell.y));
    OnPositionUpdate(GetCurrentContentIndex(), std::max(1, Column()) * (lines + 4));
    // The template may have been made while the first cells were presented, after the grid was
    // laid out with the plain size. The second pass finds a template at its start, so this happens
    // once.
    if (!hadTemplate && _cellTemplate) ReloadData();  // only now it is known how large a cell is
}

Vector2 RZUICollectionView::RawCellSize() const {
    const Vector2 size = _cellTemplate ? RectangleOf(*_cellTemplate)->Size() : c_plainCellSize;
    // At least 1 each way, because Rebuild divides the window by it.
    return Vector2::Max(size, Vector2::One);
}

void RZUICollectionView::FitContent() {
    const auto content = ScrollArea()->Content();
    const Vector2 size = _layouter->ContentSizeWithnumberOfItemsInSection(_numberOfItemsInSection);
    Vector2 expanded = size + _contentRectExpand.Get();
    // Across, the content keeps its size, which has grown already.
    if (std::exchange(_isExpandedAcross, true))
        (_isHorizontal ? expanded.y : expanded.x) = _isHorizontal ? size.y : size.x;
    content->SetSizeDelta(expanded);

    const Vector2 window = ScrollArea()->Viewport()->Size();
    // The furthest the content may be moved: 700 for content of 1000 in a window of 300, so a
    // position of 900 left from a longer list becomes 700. Content smaller than the window goes
    // back to 0. Horizontally the content moves to negative x, so the amount is limited and the
    // sign kept.
    const Vector2 last = Vector2::Max(Vector2::Min(size - window, size), {});
    const Vector2 position = content->AnchoredPosition();
    content->SetAnchoredPosition({std::copysign(std::min(std::abs(position.x), last.x), position.x),
                                  std::clamp(position.y, 0.0f, last.y)});
}

RZUIIndexPath RZUICollectionView::GetCurrentContentIndex() const {
    const auto first = _layouter->GetIndexPathWithContentPosition(ScrollArea()->Content()->AnchoredPosition(),
                                                                  _numberOfItemsInSection);
    // Starts c_buffer whole lines early, so cells are ready before they come into sight, but never
    // before row 0.
    return {first.Section, std::max(0, first.Row - std::max(1, Column()) * c_buffer)};
}

// When the top goes from row 0 to 2 with 8 cells, rows 0 and 1 are dismissed and 8 and 9
// presented. Dismissing comes first so that these cells can be used again at once.
void RZUICollectionView::OnPositionUpdate(RZUIIndexPath top, int viewCellNumber) {
    const int endRow = std::min(top.Row + viewCellNumber, _numberOfItemsInSection);
    // The end is compared as well, because the row count can grow under the same top: with room
    // for 16 cells and 10 rows the end is 10, and it becomes 16 when more rows are loaded.
    if (top == _currentTopIndex && viewCellNumber == _currentViewCellNumber && endRow == _currentEndRow)
        return;
    _currentTopIndex = top;
    _currentViewCellNumber = viewCellNumber;
    _currentEndRow = endRow;

    const RZUIIndexPath end{0, endRow};
    // Collected first, because DismissCell erases from _activeCellIndex.
    _shouldEnqueueCells.clear();
    for (const auto& path : _activeCellIndex) {
        if (path < top || path >= end) _shouldEnqueueCells.push_back(path);
    }
    for (const auto& path : _shouldEnqueueCells) DismissCell(path);
    for (auto path = top; path < end; path = path + RZUIIndexPath::One) PresentCell(path);
}

void RZUICollectionView::PresentCell(RZUIIndexPath indexPath) {
    if (_cellDictionary.Contains(indexPath) || !_dataSource) return;
    const auto cell = _dataSource->CellForItemAtIndexPath(*this, indexPath);
    // A row without a cell is not recorded, so the data source is asked again when the range next
    // changes.
    if (!cell) return;
    cell->CellDelegate = this;
    cell->IndexPath = indexPath;
    cell->SetHidden(false);
    _layouter->LayoutCell(*cell, indexPath);
    _cellDictionary.Set(indexPath, cell);
    _activeCellIndex.push_back(indexPath);
}

void RZUICollectionView::DismissCell(RZUIIndexPath indexPath) {
    const auto cell = CellForRow(indexPath);
    _cellDictionary.Remove(indexPath);
    std::erase(_activeCellIndex, indexPath);
    if (!cell) return;
    // The cell may serve another row next, which must not reach the listeners of this one.
    cell->SelectEvent().Clear();
    cell->AccessoryButtonTapEvent().Clear();
    cell->DidEndDisplaying();
    // Other cells stay visible here, as they are likely to be used again soon; DismissAllCells
    // hides them.
    if (indexPath.Row >= _numberOfItemsInSection) cell->SetHidden(true);
    _reusableCells.push_back(cell);
}

void RZUICollectionView::DismissAllCells() {
    const auto shown = _activeCellIndex;
    for (const auto& path : shown) DismissCell(path);
    for (const auto& cell : _reusableCells) {
        if (cell) cell->SetHidden(true);
    }
}

// Returns the cell that has waited longest. The type matters only while there is no template, so
// all cells of a view are of one kind.
Ptr<RZUICollectionViewCell> RZUICollectionView::DequeueReusableCell(const Type& cellType) {
    while (!_reusableCells.empty()) {
        const auto cell = _reusableCells.front();
        _reusableCells.erase(_reusableCells.begin());
        if (cell) return cell;
    }
    if (!_cellTemplate) MakeCellTemplate(cellType);
    const auto copy = Clone(*_cellTemplate->GetSceneObject());
    copy->SetActive(true);
    return copy->GetComponent<RZUICollectionViewCell>();
}

void RZUICollectionView::MakeCellTemplate(const Type& cellType) {
    const auto original = MakeCellOriginal(cellType, GetSceneObject(), ScrollArea()->Content());
    _cellTemplate = original.object->GetComponent<RZUICollectionViewCell>();
    if (!original.isFitted) return;
    // The running Rebuild has already read these, so they take effect in the pass that follows it.
    _controlChildSize = true;
    _childForceExpand = true;
}

void RZUICollectionView::ScrollToRowAt(RZUIIndexPath indexPath, ScrollPosition scrollPosition, bool animated,
                                       float animationDuration) {
    // Only the latest request is kept. It waits for the layouter, so it can be made right after
    // SetDataSource.
    _scrollRequest = ScrollRequest{indexPath, scrollPosition, animated, animationDuration};
}

void RZUICollectionView::ResetScrollPosition() {
    ScrollToRowAt(RZUIIndexPath::Zero, ScrollPosition::Top, false);
    ScrollArea()->StopMovement();
}

// The rebuild comes before the scroll, which needs the new layout and content size. The request is
// cleared before it is carried out, so one made meanwhile is not lost.
void RZUICollectionView::OnLateUpdate() {
    if (_contentScroll.IsRunning()) {
        if (const auto end = _contentScroll.Step(ScrollArea()->Content())) Place(*end);
    }
    if (_scrollRequest) Canvas::ForceUpdateAll();  // it needs the size that the list will have
    if (std::exchange(_rebuildRequired, false)) Rebuild();
    if (_scrollRequest && _layouter) ScrollTo(*std::exchange(_scrollRequest, std::nullopt));
    UpdateScrollbar();
}

void RZUICollectionView::ScrollTo(const ScrollRequest& request) {
    const auto content = ScrollArea()->Content();
    const Vector2 window = ScrollArea()->Viewport()->Size(), cell = RawCellSize(),
                  size = content->SizeDelta();
    const auto before = [&](float windowSize, float cellSize) {  // of the window, when the item lies in place
        switch (request.position) {
            case ScrollPosition::None:
            case ScrollPosition::Top:
                return cellSize * 0.5f;
            case ScrollPosition::Middle:
                return windowSize * 0.5f;
            case ScrollPosition::Bottom:
                return windowSize - cellSize * 0.5f;
        }
        return 0.0f;
    };
    // Take a window of 400, cells of 100 and a vertical item whose middle is at 1050: Top gives
    // 1050 - 50 = 1000, Middle 850 and Bottom 1050 - 350 = 700. Horizontal positions are negative,
    // so the distance is added there. When the content is smaller than the window, the target
    // stays where the content is.
    Vector2 target = content->AnchoredPosition();
    const float middle = _layouter->GetContentPositionWithIndexPath(request.path);
    if (_isHorizontal && window.x <= size.x) {
        target.x = std::clamp(middle + before(window.x, cell.x), -size.x, 0.0f);
    } else if (!_isHorizontal && window.y <= size.y) {
        target.y = std::clamp(middle - before(window.y, cell.y), 0.0f, size.y);
    }
    _contentScroll.Stop();
    if (!request.animated) return Place(target);
    if (request.duration > 0) _contentScroll.Start(content, target, request.duration);
}

void RZUICollectionView::Place(Vector2 contentPosition) {
    ScrollArea()->Content()->SetAnchoredPosition(contentPosition);
    ScrollArea()->StopMovement();
    // Presents the cells for the new place at once, through the virtual method, so a derived view
    // takes part too.
    OnScroll(ScrollArea()->Position());
}

void RZUICollectionView::OnScroll(Vector2) {
    if (_layouter) OnPositionUpdate(GetCurrentContentIndex(), _currentViewCellNumber);
}

void RZUICollectionView::OnBeginDrag(PointerEvent& event) {
    if (_scrollbarAnimationControl) _scrollbarAnimationControl->Show();
    SetDragging(true, &event);
}

// A touch on a list that still moves fast only stops it. It counts as a drag, so that the
// selection that follows it is ignored.
void RZUICollectionView::OnPointerDown(PointerEvent& event) {
    if (ScrollArea()->Velocity().Magnitude() <= _minStoppableVelocity) {
        if (_dragging) SetDragging(false);  // of a touch that ended on nothing
        return;
    }
    SetDragging(true, &event);
    ScrollArea()->StopMovement();
}

// The handler is told on each call, also when the state stays the same.
void RZUICollectionView::SetDragging(bool dragging, PointerEvent* event) {
    _dragging = dragging;
    if (_onDragEvent) _onDragEvent(dragging, event);
}

void RZUICollectionView::OnCellSelected(RZUIIndexPath indexPath) {
    // The drag ends with the ignored selection, so the next tap selects again.
    if (_dragging) return SetDragging(false);  // the touch has only stopped the list
    if (_actionDelegate) _actionDelegate->DidSelectRowAtIndexPath(*this, indexPath);
}

void RZUICollectionView::OnAccessoryTapped(RZUIIndexPath indexPath, const std::any& identifier) {
    if (_actionDelegate) _actionDelegate->AccessoryButtonTappedForRowWith(*this, indexPath, identifier);
}

void RZUICollectionView::UpdateScrollbar() {
    if (!_scrollbarAnimationControl) return;
    auto& bar = *_scrollbarAnimationControl;
    const bool isResting = ScrollArea()->Velocity().SqrMagnitude() < c_restingSpeed;
    // The bar is told to hide once, when the list is neither dragged nor moving, and its animation
    // goes on in Update().
    if (_hideScrollbarWhenNotAnimating && !_dragging && bar.Shown() && !bar.HideTrigger() && isResting)
        bar.TriggerHide();
    bar.Update();
}

}  // namespace game::ui
