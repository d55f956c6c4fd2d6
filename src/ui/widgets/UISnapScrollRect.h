#pragma once

#include <limits>
#include <optional>

#include "framework/Platform.h"
#include "platform/look/PlainWidgets.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Rectangle.h"
#include "platform/widget/ScrollArea.h"

namespace game::ui {

class UISnapScrollPager;

// A page that says itself in which place it stands.
struct IUISnapScrollPanelIndexModifier {
    virtual ~IUISnapScrollPanelIndexModifier() = default;
    virtual int GetIndex(int index) const = 0;  // of the place, for the one that comes as the index-th
};

// Keeps the objects below its own side by side, each in the middle of a place as wide as the window.
class UISnapScrollPanelHorizontalAdjuster final : public Component {
public:
    void SetViewport(Ptr<Rectangle> viewport) { _viewportRectTransform = std::move(viewport); }
    void Adjust();

protected:
    void OnUpdate() override { Adjust(); }

private:
    Serialized<Rectangle> _viewportRectTransform{"viewportRectTransform", Optional};
};

// Turns whole pages that lie side by side: by a swipe, by its dots, and by itself when nobody touches it for
// a while. Behind the last page comes the first.
class UISnapScrollRect : public Component,
                         public Implements<IBeginDragHandler, IEndDragHandler, IPointerClickHandler>,
                         public IPlainWidget {
public:
    // Shows the pages anew; without a number of them, each object in the content is one.
    void Init(std::optional<int> pageCount = std::nullopt, int currentPage = 0);
    void ChangePage(int page);
    virtual void RemovePage(int page) {}

    int CurrentPage() const { return _currentPage; }
    float LastActionTime() const { return _lastActionTime; }
    Ptr<platform::ScrollArea> ScrollArea() const { return _scrollRect; }
    Ptr<Rectangle> Content() const { return _scrollRect->Content(); }
    Ptr<Rectangle> Viewport() const { return _scrollRect->Viewport(); }

    void SetTouchEnable(bool enable);  // whether the content follows the finger
    void SetDragEnable(bool enable);   // without it no page turns, and a whole one is seen
    void SetResetPagerOffsetNonSummaries(bool isReset);

    bool IsAutoScroll = false;
    std::function<void(int page)> OnChangePage;
    std::function<void(int page)> OnClickPage;

    void OnBeginDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void AddPlainParts() override;

protected:
    void OnUpdate() override;
    void OnDisabled() override;

    float PanelSize() const { return Viewport()->Width(); }
    void FitContent();
    int PageCount() const { return _pageCount; }
    void SetPageCount(int count) { _pageCount = count; }
    Ptr<UISnapScrollPager> Pager() const;

private:
    float PageOffset() const;  // of the content when the current page is seen
    void Glide();

    Serialized<platform::ScrollArea> _scrollRect{"scrollRect"};
    Serialized<float> _snapSpeed{"snapSpeed", 10.0f};            // of the way that is left, in a second
    Serialized<float> _threshold{"threshold", 100.0f};           // a longer swipe turns the page
    Serialized<float> _clickThreshold{"clickThreshold", 30.0f};  // a tap moves no further
    Serialized<float> _autoScrollInterval{"autoScrollInterval", 10.0f};
    Serialized<UISnapScrollPager> _pager{"pager"};

    int _pageCount = 0;
    int _currentPage = 0;
    bool _isDragging = false;
    bool _isEnableDrag = true;
    bool _isInitialized = false;
    std::optional<float> _dragStartPositionX;
    float _lastActionTime = std::numeric_limits<float>::lowest();
};

// Its pages can go one by one.
class UIGachaSnapScrollRect final : public UISnapScrollRect {
public:
    void RemovePage(int page) override;
};

}  // namespace game::ui
