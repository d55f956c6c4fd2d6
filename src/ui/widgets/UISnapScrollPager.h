#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace game::ui {

class UIButton;

class UISnapScrollPagerDot final : public Component {
public:
    bool IsEnable() const;
    void SetEnable(bool enable);  // lit or not
    void SetOnTapped(std::function<void()> onTapped);

private:
    Serialized<SceneObject> _enableObject{"enableObject"};
    Serialized<SceneObject> _disableObject{"disableObject"};
    Serialized<UIButton> _uiButton{"uiButton", Optional};
};

// The row of dots under pages. Of many pages it shows the first and last few, a window that slides with the
// shown page, and marks between them for those that are left out.
class UISnapScrollPager final : public CancellationComponent {
public:
    void CreateDots(int pageCount);
    void SetPage(int page);
    void RemovePage(int page);

    std::function<void(int page)> OnPagerButtonTapped;
    bool IsInitializeOffsetNonSummaries = true;  // few pages forget where the window stood

private:
    struct PagerDotInfo {
        Ptr<UISnapScrollPagerDot> Dot;
        int Page;  // that it stands for at the moment
    };
    bool IsSummarized() const { return _pageCount > _maxPageCount; }
    PagerDotInfo* FindDot(int page);
    Ptr<SceneObject> AddCopy(const Ptr<SceneObject>& original);
    void OnDotTapped(const Ptr<UISnapScrollPagerDot>& dot) const;
    void SlideWindow(int page);
    void ShowSummary(int page);
    void ShowDots(int from, int until, bool isShown);
    Task<> LightLater(Ptr<UISnapScrollPagerDot> dot);

    Serialized<UISnapScrollPagerDot> _pagerDot{"pagerDot"};
    Serialized<SceneObject> _dotSummarize{"dotSummarize"};
    Serialized<int> _maxPageCount{"maxPageCount", 26};
    Serialized<int> _summarizeStartCount{"summarizeStartCount", 5};
    Serialized<int> _summarizeDotCount{"summarizeDotCount", 2};
    Serialized<float> _alreadyEnableDotChangeDelay{"alreadyEnableDotChangeDelay", 0.1f};

    std::vector<PagerDotInfo> _pagerDotInfos;
    Ptr<SceneObject> _beginDotsSummarize, _endDotsSummarize;
    int _pageCount = 0;
    int _currentPage = 0;
    int _viewFrontSummariesBeginOffset = 0;
};

}  // namespace game::ui
