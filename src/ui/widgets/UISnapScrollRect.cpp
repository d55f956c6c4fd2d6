/*
 * Lays pages side by side and brings the content to the current one. Init sizes the content,
 * places the pages and makes the dots; until then OnUpdate doesn't glide. A swipe, a dot or the
 * timer ends in ChangePage, which only notes the page and tells the pager and the listener. The
 * movement follows in OnUpdate, where Glide closes the gap to PageOffset frame by frame, unless a
 * drag is on or dragging is disabled.
 */
#include "ui/widgets/UISnapScrollRect.h"

#include <algorithm>
#include <cmath>

#include "framework/core/TimeEx.h"
#include "platform/template/Template.h"
#include "platform/ui/Layout.h"
#include "ui/lists/ListContent.h"
#include "ui/widgets/UISnapScrollPager.h"

namespace game::ui {

static const ComponentType<UISnapScrollPanelHorizontalAdjuster> s_horizontalAdjuster;
static const ComponentType<UISnapScrollRect> s_snapScrollRect;
static const ComponentType<UIGachaSnapScrollRect> s_gachaSnapScrollRect;

// Side by side

void UISnapScrollPanelHorizontalAdjuster::Adjust() {
    if (!_viewportRectTransform) return;
    const float place = _viewportRectTransform->Width();
    int index = 0;
    for (const auto& child : GetSceneObject()->Children()) {
        const auto page = Cast<Rectangle>(child->GetTransform());
        if (!page || !child->IsActiveInHierarchy()) continue;
        if (page->parts.element && page->parts.element->IgnoresLayout()) continue;
        const auto modifier = child->GetComponent<IUISnapScrollPanelIndexModifier>();
        // A page that names its own slot still uses up an index, so plain pages after it keep
        // their places. Skipped children use up none.
        const int slot = modifier ? modifier->GetIndex(index) : index;
        ++index;
        // With places of 1000 and a page of 800, slot 1 begins at 1000 + 100 = 1100.
        page->SetInset(LayoutAxis::Horizontal, place * slot + (place - page->Width()) / 2, page->Width());
    }
}

// Pages

static constexpr float c_atRest = 0.01f;  // of a unit: nobody sees the rest of the way

void UISnapScrollRect::AddPlainParts() {
    const auto area = GetSceneObject()->GetOrAddComponent<platform::ScrollArea>();
    area->SetDirections(true, false);
    PrepareListContent(*area);
    if (!_scrollRect) _scrollRect = area;
}

Ptr<UISnapScrollPager> UISnapScrollRect::Pager() const { return _pager; }

void UISnapScrollRect::FitContent() {
    const auto content = Content();
    // Anchor and pivot at the left edge make x = 0 the first page and minus one window width the
    // second, which PageOffset relies on. The vertical values stay as they are.
    content->SetAnchors({0, content->AnchorMin().y}, {0, content->AnchorMax().y});
    content->SetPivot({0, content->Pivot().y});
    content->SetWidth(PanelSize() * static_cast<float>(_pageCount));
}

void UISnapScrollRect::Init(std::optional<int> pageCount, int currentPage) {
    const auto pages = Content()->GetSceneObject();
    _pageCount = pageCount.value_or(static_cast<int>(pages->ChildCount()));
    _currentPage = currentPage < _pageCount ? currentPage : 0;
    _scrollRect->SetInertia(false);  // it would run on against the glide
    FitContent();
    const auto adjuster = pages->GetOrAddComponent<UISnapScrollPanelHorizontalAdjuster>();
    adjuster->SetViewport(Viewport());
    adjuster->Adjust();

    _pager->CreateDots(_pageCount);
    // OnChangePage isn't called from Init, so the caller has to bring its own pages up to date
    // afterwards.
    _pager->SetPage(_currentPage);
    _pager->OnPagerButtonTapped = [this](int page) {
        if (_isEnableDrag) ChangePage(page);
    };
    _lastActionTime = TimeEx::GameTime();
    _isInitialized = true;
}

void UISnapScrollRect::ChangePage(int page) {
    // Set before the listener runs, since it may ask for CurrentPage. The number isn't checked
    // here; PageOffset clamps it for the movement alone.
    _currentPage = page;
    _pager->SetPage(page);
    if (OnChangePage) OnChangePage(page);
    _lastActionTime = TimeEx::GameTime();
}

void UISnapScrollRect::OnUpdate() {
    // Without pages the clamp in PageOffset would have its limits the wrong way round, and the
    // modulo below would divide by zero.
    if (_pageCount == 0) return;
    // The window may get its size after the pages.
    if (_isInitialized && Content()->Width() != PanelSize() * static_cast<float>(_pageCount)) FitContent();
    if (!_isInitialized || _isDragging || !_isEnableDrag) {
        // Pushing the time along makes the wait for the next automatic turn begin when the pages
        // are let go.
        _lastActionTime = TimeEx::GameTime();
        return;
    }
    Glide();
    if (IsAutoScroll && TimeEx::GameTime() - _lastActionTime > _autoScrollInterval)
        ChangePage((_currentPage + 1) % _pageCount);
}

float UISnapScrollRect::PageOffset() const {
    return -PanelSize() * static_cast<float>(std::clamp(_currentPage, 0, _pageCount - 1));
}
void UISnapScrollRect::Glide() {
    const auto content = Content();
    const Vector2 position = content->AnchoredPosition();
    const float target = PageOffset();
    if (std::abs(target - position.x) < c_atRest) return;
    // At a speed of 10 and a frame of 0.02 s a fifth of the remaining way is covered, so the glide
    // slows towards its end. The clamp keeps a long frame from overshooting.
    const float share = Maths::Clamp01(_snapSpeed * Time::Delta());
    content->SetAnchoredPosition({position.x + (target - position.x) * share, position.y});
}

// Touches

void UISnapScrollRect::SetTouchEnable(bool enable) { _scrollRect->SetEnabled(enable); }
// Whoever holds it still shows a whole page.
void UISnapScrollRect::SetDragEnable(bool enable) {
    _isEnableDrag = enable;
    if (enable) return;
    _dragStartPositionX.reset();
    // OnUpdate doesn't glide while dragging is off, so the page has to jump into place here.
    if (_isInitialized && _pageCount > 0)
        Content()->SetAnchoredPosition({PageOffset(), Content()->AnchoredPosition().y});
}
void UISnapScrollRect::SetResetPagerOffsetNonSummaries(bool isReset) {
    _pager->IsInitializeOffsetNonSummaries = isReset;
}

// Nobody tells a hidden object that the drag has ended.
void UISnapScrollRect::OnDisabled() {
    _isDragging = false;
    _dragStartPositionX.reset();
}

void UISnapScrollRect::OnBeginDrag(PointerEvent& event) {
    _dragStartPositionX.reset();
    if (_isEnableDrag) _dragStartPositionX = event.pressPosition.x;
    _isDragging = true;
}

void UISnapScrollRect::OnEndDrag(PointerEvent& event) {
    _isDragging = false;
    if (!_isEnableDrag) return;
    const auto start = std::exchange(_dragStartPositionX, std::nullopt);
    const float way = start ? *start - event.position.x : 0;
    const int step = std::abs(way) <= _threshold ? 0 : way > 0 ? 1 : -1;
    // Adding the count keeps the sum from going negative: on page 0 of 4 a step back gives (0 - 1
    // + 4) % 4 = 3. A drag without a start, or a single page, leads back to the same page.
    const int page = _pageCount < 1 ? 0 : (_currentPage + step + _pageCount) % _pageCount;
    if (page != _currentPage) ChangePage(page);
}

void UISnapScrollRect::OnPointerClick(PointerEvent& event) {
    // The start exists only until OnEndDrag takes it, so a click without one counts as a tap.
    const bool isSwipe =
        _dragStartPositionX && std::abs(*_dragStartPositionX - event.position.x) > _clickThreshold;
    if (OnClickPage && !isSwipe) OnClickPage(_currentPage);
}

void UIGachaSnapScrollRect::RemovePage(int page) {
    Pager()->RemovePage(page);
    // The count has to fall before FitContent, which takes the new width from it.
    SetPageCount(std::max(PageCount() - 1, 0));
    Content()->SetAnchoredPosition({});
    FitContent();
}

}  // namespace game::ui
