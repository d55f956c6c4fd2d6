/*
 * Turns touches into a fractional page position and eases it to a whole page. A press or a drag
 * stops the running animation, drags move the content through SetPagePosition, and the release
 * picks a target for Animate. Animate only records the start; OnUpdate does the moving, frame by
 * frame. They share _pagePosition, where the content is, and _targetPage, where it rests or is
 * heading. The dots aren't moved from here, so the owner has to join the two.
 */
#include "ui/legacy/UIPageView.h"

#include <algorithm>
#include <cmath>

#include "platform/camera/Camera.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "platform/window/Screen.h"

namespace game::ui::legacy {

static const ComponentType<UIPageIndicator> s_pageIndicatorType;
static const ComponentType<UIPageControl> s_pageControlType;
static const ComponentType<UIPageView> s_pageViewType;

namespace {

constexpr double c_transitionSeconds = 0.25, c_flickSeconds = 0.1;
constexpr float c_flickInches = 0.65f;  // a second
constexpr float c_usualDpi = 160;       // of a device that doesn't tell
constexpr float c_resistance = 0.3f;    // beyond the first and the last page
constexpr size_t c_deltaCount = 5;

}  // namespace

void UIPageIndicator::SetFocus(bool isFocused) {
    if (_toggleableImage) _toggleableImage->SetToggleOn(isFocused);
}

void UIPageControl::OnCreated() { _indicatorTemplate->SetHidden(true); }

void UIPageControl::SetNumberOfPages(int number) {
    const auto count = static_cast<size_t>(std::max(number, 0));
    // Taken from the back, so the dots that stay keep the index their click action was given.
    while (_indicators.size() > count) {
        Destroy(_indicators.back()->GetSceneObject());
        _indicators.pop_back();
    }
    while (_indicators.size() < count) {
        const auto copy = Clone(*_indicatorTemplate->GetSceneObject(), _indicatorLayout);
        const auto indicator = copy->GetComponent<UIPageIndicator>();
        indicator->RegisterClickAction([self = Ptr<UIPageControl>(this),
                                        index = static_cast<int>(_indicators.size())](UIPageIndicator&) {
            if (self && self->OnClickEvent) self->OnClickEvent(index);
        });
        copy->SetActive(true);
        _indicators.push_back(indicator);
    }
    // New dots have no focus yet, and a removed one may have held it, so the focus is set anew.
    SetCurrentPage(_currentPage);
}

void UIPageControl::SetCurrentPage(int page) {
    for (const auto& indicator : _indicators) indicator->SetFocus(false);
    if (_indicators.empty()) return;
    // Adding the count lets -1 wrap: with five pages (-1 + 5) % 5 is 4, and 5 becomes 0. Without
    // dots the method has returned by now, as the remainder would divide by zero.
    _currentPage = (page + NumberOfPages()) % NumberOfPages();
    if (_currentPage >= 0) _indicators[static_cast<size_t>(_currentPage)]->SetFocus(true);
}

void UIPageView::SetPagePosition(float position) {
    _pagePosition = position;
    _content->SetAnchoredPosition({-position * _content->Width(), 0});
    if (Delegate) Delegate->OnScroll(position);
}

void UIPageView::LayoutView(int page, const Ptr<UIView>& view) {
    view->GetSceneObject()->SetParent(_content->GetSceneObject(), false);
    view->LayoutRect()->SetAnchoredPosition({_viewport->Width() * static_cast<float>(page), 0});
    // An older entry for the same view goes first, so a view counts for one page only. The new
    // page enters the bounds at the next UpdateBounds.
    RemoveView(view);
    _pageContents.emplace_back(view, page);
}

void UIPageView::RemoveView(const Ptr<UIView>& view) {
    std::erase_if(_pageContents, [&](const auto& entry) { return entry.first == view; });
}

void UIPageView::UpdateBounds() {
    if (_pageContents.empty()) return;
    const auto byPage = [](const auto& a, const auto& b) { return a.second < b.second; };
    const auto [first, last] = std::ranges::minmax_element(_pageContents, byPage);
    _minPage = first->second;
    _maxPage = last->second;
    _targetPage = std::clamp(_targetPage, _minPage, _maxPage);
}

void UIPageView::OnEnabled() {
    Initialize();
    if (_pagePosition != static_cast<float>(_targetPage) && !_isAnimating) Animate(_targetPage);
}

void UIPageView::Animate(int targetPage) {
    _isPointerDown = false;
    _isAnimating = true;
    _startPagePosition = _pagePosition;
    _targetPage = targetPage;
    _startTime = Time::SinceStart();
    if (_pointerEventTrigger) _pointerEventTrigger->SetActive(true);
}

void UIPageView::StopAnimation() {
    _isAnimating = false;
    if (_pointerEventTrigger) _pointerEventTrigger->SetActive(false);
}

void UIPageView::OnUpdate() {
    UpdateBounds();
    if (!_isAnimating) return;
    const double time = (Time::SinceStart() - _startTime) / c_transitionSeconds;
    const float progress = std::clamp(_easing->Evaluate(static_cast<float>(time)), 0.0f, 1.0f);
    const auto target = static_cast<float>(_targetPage);
    // It ends when the time has run out or the curve has reached 1 early. After 0.125 of the 0.25
    // seconds, time is 0.5, and the curve's value there is the share of the way.
    if (progress < 1 && time < 1) return SetPagePosition(std::lerp(_startPagePosition, target, progress));
    // Stopped before the last scroll call, so a delegate that starts a new animation from there
    // doesn't have it cancelled.
    StopAnimation();
    SetPagePosition(target);
}

Vector2 UIPageView::GetLocalPosition(const PointerEvent& event) const {
    return LayoutRect()->ScreenToLocalPoint(event.position, event.PressCamera()).value_or(Vector2());
}

void UIPageView::OnPointerDown(PointerEvent& event) {
    if (_isPointerDown) return;
    StopAnimation();
    _isPointerDown = true;
    _pointerId = event.pointerId;
}

void UIPageView::OnPointerUp(PointerEvent& event) {
    if (event.pointerId != _pointerId) return;
    _isPointerDown = false;
    // During a drag the end is left to OnEndDrag, which measures the flick. A mere press may have
    // stopped an animation between two pages, so the content is sent on to a whole one here.
    if (!_isDragging) OnUserIntaractionEnd(0);
}

void UIPageView::OnBeginDrag(PointerEvent& event) {
    if (_isDragging) return;
    _pointerId = event.pointerId;
    _dragPosition = GetLocalPosition(event);
    _enterEventCamera = event.HitCamera();
    StopAnimation();
    _isDragging = true;
    _deltas.clear();
}

void UIPageView::OnDrag(PointerEvent& event) {
    if (!_isDragging || event.pointerId != _pointerId) return;
    if (event.HitCamera() != _enterEventCamera) {  // the finger has left for another canvas
        _isDragging = false;
        return OnUserIntaractionEnd(0);
    }
    const Vector2 position = GetLocalPosition(event);
    const bool isInside =
        _pagePosition >= static_cast<float>(_minPage) && _pagePosition <= static_cast<float>(_maxPage);
    // With a viewport of 400, a finger that goes 40 to the left adds 0.1 to the position, but 0.03
    // when the content already lies beyond an end. The width counts as 1 at least, so nothing is
    // divided by zero.
    const float way = (position.x - _dragPosition.x) / std::max(_viewport->Width(), 1.0f);
    _dragPosition = position;
    SetPagePosition(_pagePosition - (isInside ? 1 : c_resistance) * way);
    _deltas.push_back({Time::SinceStart(), event.delta});
    if (_deltas.size() > c_deltaCount) _deltas.pop_front();
}

int UIPageView::FlickDirection(Vector2 lastWay) {
    Vector2 way = lastWay;
    for (const auto& delta : _deltas) {
        if (Time::SinceStart() - delta.time < c_flickSeconds) way = way + delta.way;
    }
    _deltas.clear();
    const float dpi = Screen::Dpi() > 0 ? Screen::Dpi() : c_usualDpi;
    // The summed way over 0.1 seconds gives a speed. At 160 dpi the limit is 104 a second, so the
    // recent moves have to add up to more than 10.4.
    if (way.Magnitude() / static_cast<float>(c_flickSeconds) <= dpi * c_flickInches) return 0;
    return way.x > 0 ? -1 : 1;
}

void UIPageView::OnEndDrag(PointerEvent& event) {
    if (!_isDragging || event.pointerId != _pointerId) return;
    _isDragging = false;
    OnUserIntaractionEnd(event.HitCamera() == _enterEventCamera ? FlickDirection(event.delta) : 0);
}

void UIPageView::OnUserIntaractionEnd(int flickDirection) {
    const float dragged = _pagePosition - static_cast<float>(_targetPage);
    // With the target at 2 and the position at 2.6, the drag alone gives 1 and leads to page 3. A
    // flick the same way makes 2, which is clamped to 1; a flick back makes 0 and returns to page
    // 2.
    const int step = flickDirection + (dragged >= 0.5f ? 1 : 0) - (dragged <= -0.5f ? 1 : 0);
    UpdateBounds();
    Animate(std::clamp(_targetPage + std::clamp(step, -1, 1), _minPage, _maxPage));
}

}  // namespace game::ui::legacy
