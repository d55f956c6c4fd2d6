/*
 * Makes a row of dots for pages and lights the one of the current page. A summarized row has fixed
 * dots at both ends and a window of dots between them whose page numbers slide, with marks for the
 * pages left out. CreateDots builds the row, and SetPage then slides the window, lights the dot
 * and swaps marks and dots.
 */
#include "ui/widgets/UISnapScrollPager.h"

#include <algorithm>

#include "framework/async/AsyncFlow.h"
#include "platform/template/Template.h"
#include "ui/widgets/UIButton.h"

namespace game::ui {

static const ComponentType<UISnapScrollPagerDot> s_pagerDot;
static const Template<UISnapScrollPager> s_pager{"Prefabs/UI/Common/UI_Parts_Pager"};

// A dot

bool UISnapScrollPagerDot::IsEnable() const { return _enableObject && _enableObject->IsActiveSelf(); }
// The lit state is kept nowhere else: IsEnable reads it back from the enable object, and without
// that object a dot never counts as lit.
void UISnapScrollPagerDot::SetEnable(bool enable) {
    if (_enableObject) _enableObject->SetActive(enable);
    if (_disableObject) _disableObject->SetActive(!enable);
}
void UISnapScrollPagerDot::SetOnTapped(std::function<void()> onTapped) {
    if (_uiButton) _uiButton->SetButtonEvent({this, std::move(onTapped)});
}

// Making the row

Ptr<SceneObject> UISnapScrollPager::AddCopy(const Ptr<SceneObject>& original) {
    original->SetActive(false);  // it only serves as the original
    const auto copy = Clone(*original, GetSceneObject());
    copy->SetActive(true);
    return copy;
}

// With 10 pages, a most of 7, a start of 3 and no offset, the dots stand for pages 0, 1, 2, 3, 4,
// 8 and 9. The marks are made just before the dots at index 2 and 5.
void UISnapScrollPager::CreateDots(int pageCount) {
    for (const auto& info : std::exchange(_pagerDotInfos, {})) Destroy(info.Dot->GetSceneObject());
    for (auto* mark : {&_beginDotsSummarize, &_endDotsSummarize}) Destroy(std::exchange(*mark, nullptr));

    _pageCount = pageCount;
    if (!IsSummarized() && IsInitializeOffsetNonSummaries) _viewFrontSummariesBeginOffset = 0;
    const int most = _maxPageCount, start = _summarizeStartCount;
    for (int i = 0; i < std::min(_pageCount, most); ++i) {
        int page = i;
        if (IsSummarized()) {
            if (i == start - 1) _beginDotsSummarize = AddCopy(_dotSummarize);
            if (i == most - start + 1) _endDotsSummarize = AddCopy(_dotSummarize);
            if (i > most - start) {
                page = i + _pageCount - most;
            } else if (i >= start - 1) {
                page = i + _viewFrontSummariesBeginOffset;
            }
        }
        const auto dot = AddCopy(_pagerDot->GetSceneObject())->GetComponent<UISnapScrollPagerDot>();
        dot->SetEnable(false);
        // The dot is captured and not its page, because SlideWindow gives dots other pages later;
        // OnDotTapped looks up the current one.
        dot->SetOnTapped([this, dot] { OnDotTapped(dot); });
        dot->GetSceneObject()->SetActive(_pageCount > 1);
        _pagerDotInfos.push_back({dot, page});
    }
    if (_dotSummarize) _dotSummarize->SetActive(false);
}

void UISnapScrollPager::OnDotTapped(const Ptr<UISnapScrollPagerDot>& dot) const {
    const auto tapped = std::ranges::find(_pagerDotInfos, dot, &PagerDotInfo::Dot);
    if (tapped != _pagerDotInfos.end() && !dot->IsEnable() && OnPagerButtonTapped)
        OnPagerButtonTapped(tapped->Page);
}

void UISnapScrollPager::RemovePage(int page) {
    if (page < 0 || page >= static_cast<int>(_pagerDotInfos.size())) return;
    Destroy(_pagerDotInfos[page].Dot->GetSceneObject());
    _pagerDotInfos.erase(_pagerDotInfos.begin() + page);
}

// Showing a page

UISnapScrollPager::PagerDotInfo* UISnapScrollPager::FindDot(int page) {
    const auto found = std::ranges::find(_pagerDotInfos, page, &PagerDotInfo::Page);
    return found == _pagerDotInfos.end() ? nullptr : &*found;
}

// The window slides first, since the page may have no dot until then. Whether the dot was lit has
// to be read before all are turned off.
void UISnapScrollPager::SetPage(int page) {
    if (page >= _pageCount) return;
    SlideWindow(page);
    const auto* shown = FindDot(page);
    const bool wasLit = shown && shown->Dot->IsEnable();
    for (const auto& info : _pagerDotInfos) info.Dot->SetEnable(false);
    ShowSummary(page);
    if (!shown) return;
    if (wasLit) {  // it blinks
        AsyncFlow::Run(LightLater(shown->Dot));
    } else {
        shown->Dot->SetEnable(true);
    }
}

// During the wait another page may be chosen or the row rebuilt, so the dot is lit only if it
// still stands for the current page.
Task<> UISnapScrollPager::LightLater(Ptr<UISnapScrollPagerDot> dot) {
    co_await GetAppTask().DelaySecond(_alreadyEnableDotChangeDelay);
    const auto* shown = FindDot(_currentPage);
    if (dot && shown && shown->Dot == dot) dot->SetEnable(true);
}

void UISnapScrollPager::SlideWindow(int page) {
    const int before = std::exchange(_currentPage, std::clamp(page, 0, std::max(0, _pageCount - 1)));
    if (!IsSummarized()) return;
    const int first = _summarizeStartCount - 1, last = _maxPageCount - _summarizeStartCount;
    if (FindDot(page)) {
        // A page that has a dot needs no sliding, but the first and last pages push the window to
        // its end. In the example of CreateDots, page 9 makes it 5, 6, 7 and page 0 makes it 2, 3,
        // 4.
        if (page != 0 && page != _pageCount - 1) return;
        const int offset = page == 0 ? 0 : _pageCount - _maxPageCount;
        for (int i = first; i <= last; ++i) _pagerDotInfos[i].Page = i + offset;
    } else if (FindDot(before)) {
        // The window moves by a single page: going from 4 to 5 turns 2, 3, 4 into 3, 4, 5, and the
        // offset 1 is saved for CreateDots.
        for (int i = first; i <= last; ++i) _pagerDotInfos[i].Page += before < page ? 1 : -1;
        _viewFrontSummariesBeginOffset = _pagerDotInfos[first].Page - first;
    }
}

// A mark takes the place of the dots next to it. With the numbers of CreateDots and a hidden count
// of 1, page 4 shows both marks and hides the dots at index 1 and 5; page 0 hides the front mark
// and shows dot 1 again.
void UISnapScrollPager::ShowSummary(int page) {
    if (!IsSummarized()) return;
    const int start = _summarizeStartCount, hidden = _summarizeDotCount, most = _maxPageCount;
    const bool isPastFront = page >= start - 1, isBeforeBack = page <= _pageCount - start;
    if (_beginDotsSummarize) _beginDotsSummarize->SetActive(isPastFront);
    ShowDots(std::max(start - hidden - 1, 0), start - 1, !isPastFront);
    if (_endDotsSummarize) _endDotsSummarize->SetActive(isBeforeBack);
    const int back = std::max(most - start + 1, 0);
    ShowDots(back, std::min(back + hidden, most), !isBeforeBack);
}

// The end is excluded and capped at the dots there are, as RemovePage can shorten the row.
void UISnapScrollPager::ShowDots(int from, int until, bool isShown) {
    for (int i = from; i < std::min<int>(until, _pagerDotInfos.size()); ++i)
        _pagerDotInfos[i].Dot->GetSceneObject()->SetActive(isShown);
}

}  // namespace game::ui
