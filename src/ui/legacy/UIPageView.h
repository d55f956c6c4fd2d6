/*
 * Defines a pager, its row of dots and the delegate that hears of scrolling. Positions are counted
 * in pages from 0, so 1.5 lies halfway between the second and the third. OnPointerDown or
 * OnBeginDrag stores the id of a pointer, and moves and releases with other ids are then ignored.
 * The owner lays out views by page number, listens to the delegate and the dots, and calls Animate
 * to turn a page.
 */
#pragma once

#include <deque>

#include "platform/event/PointerEvent.h"
#include "platform/math/Curve.h"
#include "ui/legacy/UIToggleableImage.h"

namespace game::ui::legacy {

// A dot of a page control.
class UIPageIndicator : public UIComponent, public IPointerClickHandler {
public:
    void RegisterClickAction(std::function<void(UIPageIndicator&)> action) { _onClick = std::move(action); }
    virtual void SetFocus(bool isFocused);
    void OnPointerClick(PointerEvent&) override {
        if (_onClick) _onClick(*this);
    }

private:
    Serialized<UIToggleableImage> _toggleableImage{"toggleableImage", Optional};
    std::function<void(UIPageIndicator&)> _onClick;
};

// A row of dots, one for each page. It tells of taps; its owner turns the pages.
class UIPageControl final : public UIComponent {
public:
    int NumberOfPages() const { return static_cast<int>(_indicators.size()); }
    void SetNumberOfPages(int number);
    int CurrentPage() const { return _currentPage; }
    void SetCurrentPage(int page);  // -1 is the last one
    std::function<void(int)> OnClickEvent;

protected:
    void OnCreated() override;

private:
    Serialized<UIPageIndicator> _indicatorTemplate{"indicagtorTemplate"};
    Serialized<SceneObject> _indicatorLayout{"indicatorLayout"};
    std::vector<Ptr<UIPageIndicator>> _indicators;
    // Stays as it is while there are no dots; SetNumberOfPages applies it once there are some.
    int _currentPage = 0;
};

struct IPageViewDelegate {
    virtual ~IPageViewDelegate() = default;
    // Called from SetPagePosition, so for the steps of a drag as well as those of an animation.
    virtual void OnScroll(float pagePosition) = 0;
};

// Pages side by side that follow a finger and come to rest on a whole one. A gesture moves one page at most.
class UIPageView final : public UIView,
                         public IPointerDownHandler,
                         public IPointerUpHandler,
                         public IBeginDragHandler,
                         public IDragHandler,
                         public IEndDragHandler {
public:
    Ptr<UIPageControl> PageControl() const { return _pageControl; }
    float PagePosition() const { return _pagePosition; }
    void SetPagePosition(float position);
    bool IsDragging() const { return _isDragging; }
    void LayoutView(int page, const Ptr<UIView>& view);
    void RemoveView(const Ptr<UIView>& view);
    // Starts from wherever the content lies now and takes at most 0.25 seconds, however far the
    // target is. The target isn't clamped here but in the next OnUpdate.
    void Animate(int targetPage);
    Ptr<IPageViewDelegate> Delegate;

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnUpdate() override;

private:
    struct Delta {
        double time;
        Vector2 way;
    };

    using UIView::Animate;
    void UpdateBounds();
    void StopAnimation();
    int FlickDirection(Vector2 lastWay);
    void OnUserIntaractionEnd(int flickDirection);
    Vector2 GetLocalPosition(const PointerEvent& event) const;

    Serialized<UIPageControl> _pageControl{"pageControl", Optional};
    Serialized<Rectangle> _viewport{"viewport"}, _content{"content"};
    Serialized<SceneObject> _pointerEventTrigger{"pointerEventTrigger", Optional};  // on while it animates
    Serialized<Curve> _easing{"easing", Curve::EaseInOut(0, 0, 1, 1)};
    // In no order by page: the ends are searched for, and the page numbers may start below zero or
    // leave gaps.
    std::vector<std::pair<Ptr<UIView>, int>> _pageContents;
    std::deque<Delta> _deltas;  // the last moves
    // In the local space of this view, and renewed with each move, so a drag event adds only the
    // way since the one before.
    Vector2 _dragPosition;
    double _startTime = 0;
    float _startPagePosition = 0, _pagePosition = 0;
    int _minPage = 0, _maxPage = 0, _targetPage = 0;
    int _pointerId = 0;
    // The camera that was hit when the drag began. A different one later ends the drag, and no
    // flick is counted then.
    Ptr<Camera> _enterEventCamera;
    bool _isAnimating = false, _isDragging = false, _isPointerDown = false;
};

}  // namespace game::ui::legacy
