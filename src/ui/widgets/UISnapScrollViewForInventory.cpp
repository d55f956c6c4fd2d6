/*
 * Shows a long list of icons through a few panels that are moved from page to page. Setup stores
 * the list, starts the scroll rect and releases the old panels; from then on each page change runs
 * UpdatePanelsPositionData, which gives back panels more than one page away and lets AddPanels
 * fill the gaps. Panels keep their icons while they rest in their pool, and share a second pool
 * for new ones. After panels are added and after a drag, a routine checks for a short while which
 * icons lie in the window.
 */
#include "ui/widgets/UISnapScrollViewForInventory.h"

#include <algorithm>

#include "platform/task/Waits.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<UISnapScrollViewForInventory> s_snapScrollViewForInventory;

namespace {

constexpr int c_panels = 3;  // the current page and its neighbours
// Long enough for a page to glide to rest at the usual speed; afterwards the icons stay as the
// last check left them.
constexpr float c_watchSeconds = 1;

template <class T>
Ptr<T> CopyOf(const Ptr<T>& original, const Ptr<SceneObject>& parent) {
    const auto copy = Clone(*original->GetSceneObject(), parent);
    copy->SetActive(true);
    return copy->template GetComponent<T>();
}

}  // namespace

// Making

void UISnapScrollViewForInventory::AddPlainParts() {
    if (!_uiSnapScrollRect) _uiSnapScrollRect = GetSceneObject()->GetOrAddComponent<UISnapScrollRect>();
    _uiSnapScrollRect->AddPlainParts();
}

void UISnapScrollViewForInventory::OnCreated() {
    for (const Ptr<Component>& original : {Ptr<Component>(_snapScrollPanel), Ptr<Component>(_placementIcon)})
        original->GetSceneObject()->SetActive(false);

    _iconPool = std::make_shared<UISnapScrollPanelForInventory::CellPool>(
        UISnapScrollPanelForInventory::CellPool::Actions{
            .create = [this] { return CopyOf<UIPlacementIcon>(_placementIcon, GetSceneObject()); },
            .onGet = [](const auto& icon) { icon->SetHidden(false); },
            .onRelease =
                [this](const auto& icon) {
                    // The icon has to leave its panel, since the panel pool's onDestroy releases
                    // the icons and then destroys the panel with what lies below it.
                    icon->GetSceneObject()->SetParent(GetSceneObject(), false);
                    icon->SetHidden(true);
                },
            .onDestroy = {}});
    _scrollPanelObjectPool = std::make_unique<ObjectPool<Panel>>(ObjectPool<Panel>::Actions{
        .create =
            [this] {
                return CopyOf<UISnapScrollPanelForInventory>(_snapScrollPanel,
                                                             _uiSnapScrollRect->Content()->GetSceneObject());
            },
        .onGet = {},
        .onRelease =
            [](const Panel& panel) {
                // The fill is stopped before the panel goes off, so nothing is left for OnEnabled
                // to resume when the panel is used again.
                panel->SetOverridePanelIndex(UISnapScrollPanelForInventory::c_noPage);
                panel->GetSceneObject()->SetActive(false);
            },
        .onDestroy =
            [this](const Panel& panel) {
                for (const auto& icon : panel->PlacementIcons()) _iconPool->Release(icon);
                Destroy(panel->GetSceneObject());
            }});
    _scrollPanelObjectPool->Preload(c_panels);
}

void UISnapScrollViewForInventory::OnEnabled() {
    if (!_addCandidates.empty()) UpdatePanelsPositionData();  // it was set up or left while it was off
}

// List

int UISnapScrollViewForInventory::PageCount() const {
    const int count = static_cast<int>(_uiPlacementIconModelList.size()), perPage = _contentCountPerPage;
    // Rounds up: at 20 to a page, 41 items give 60 / 20 = 3 pages, 40 give 59 / 20 = 2, and none
    // give 0. The count per page must be above zero.
    return (count + perPage - 1) / perPage;
}
PlacementIcons UISnapScrollViewForInventory::ModelsOf(int page) const {
    const auto& all = _uiPlacementIconModelList;
    // Both ends are held inside the list: page 2 of 41 items at 20 to a page runs from 40 to 41,
    // and a page behind the end is empty.
    const size_t perPage = _contentCountPerPage, first = std::min(page * perPage, all.size());
    return {all.begin() + first, all.begin() + std::min(first + perPage, all.size())};
}

void UISnapScrollViewForInventory::Setup(PlacementIcons dataList,
                                         IUIPlacementIconViewModel uiPlacementIconViewModel, int currentPage,
                                         const std::string& targetUniqueId) {
    EnsureCreated();
    _uiSnapScrollRect->OnChangePage = [this](int) { UpdatePanelsPositionData(); };
    _uiPlacementIconModelList = std::move(dataList);
    _uiPlacementIconViewModel = std::move(uiPlacementIconViewModel);
    // An item that is found wins over currentPage: index 45 at 20 to a page opens page 2. One that
    // isn't found leaves currentPage as it was.
    if (!targetUniqueId.empty()) {
        const auto target = std::ranges::find(_uiPlacementIconModelList, targetUniqueId,
                                              [](const auto& model) { return model->UniqueId; });
        if (target != _uiPlacementIconModelList.end())
            currentPage = static_cast<int>(target - _uiPlacementIconModelList.begin()) / _contentCountPerPage;
    }
    SetResetPagerOffsetNonSummaries(_uiPlacementIconViewModel.IsResetPagerOffsetNonSummaries);
    _uiSnapScrollRect->Init(PageCount(), currentPage);
    // Panels from before may carry a page number that is needed again. AddPanels would take them
    // for up to date and leave the old items in them, so they all go back first.
    ReleasePanels([](const Panel&) { return true; });
    UpdatePanelsPositionData();
}

Ptr<UIPlacementIcon> UISnapScrollViewForInventory::GetIcon(int index) const {
    // An index outside of the list throws. For one inside it the icon is null unless its page has
    // a panel and its slot has been filled.
    const auto& id = _uiPlacementIconModelList.at(index)->UniqueId;
    for (const auto& panel : _displayPanelList) {
        if (const auto icon = panel->GetIcon(id)) return icon;
    }
    return nullptr;
}

void UISnapScrollViewForInventory::SetScrollEnable(bool enable) {
    // The number of pages is read now, so call this again after a Setup that changes it.
    _uiSnapScrollRect->SetTouchEnable(enable && PageCount() > 1);
    _uiSnapScrollRect->SetDragEnable(enable);
}
void UISnapScrollViewForInventory::SetResetPagerOffsetNonSummaries(bool isReset) {
    _uiSnapScrollRect->SetResetPagerOffsetNonSummaries(isReset);
}

bool UISnapScrollViewForInventory::IsUISetting() const {
    return !_addCandidates.empty() || std::ranges::any_of(_displayPanelList, [](const auto& panel) {
        return panel->IsRoutineRunning();
    });
}

// Pages

void UISnapScrollViewForInventory::ReleasePanels(const std::function<bool(const Panel&)>& isGone) {
    // The panel is released inside the test, which erase_if runs once for each element, so none
    // goes back to the pool twice.
    std::erase_if(_displayPanelList, [&](const Panel& panel) {
        if (!isGone(panel)) return false;
        _scrollPanelObjectPool->Release(panel);
        return true;
    });
}

void UISnapScrollViewForInventory::UpdatePanelsPositionData() {
    const int current = CurrentPage();
    // Releasing comes first so that AddPanels finds idle panels. Going from page 4 to 5 frees the
    // panel of page 3 for page 6, while 4 and 5 keep theirs and aren't filled again.
    ReleasePanels([&](const Panel& panel) { return std::abs(panel->PanelIndex() - current) > 1; });
    _addCandidates.clear();
    for (const int page : {current - 1, current, current + 1}) {
        if (page >= 0 && page < PageCount()) _addCandidates.push_back(page);
    }
    // An earlier run may still be adding pages around the old position.
    _adding.Stop();
    _adding = Routine::Start(this, [this](CancellationToken token) { return AddPanels(token); });
}

// A page that has to be made takes a frame, those that are there already are shown at once.
Task<> UISnapScrollViewForInventory::AddPanels(CancellationToken token) {
    // Runs over a copy, because UpdatePanelsPositionData rewrites the member while this routine
    // may be waiting.
    for (const int page : std::vector(_addCandidates)) {
        if (std::ranges::any_of(_displayPanelList,
                                [=](const auto& each) { return each->PanelIndex() == page; }))
            continue;
        // Has to be asked before ShowPanel takes a panel out of the pool.
        const bool isMade = _scrollPanelObjectPool->IdleCount() == 0;
        ShowPanel(page);
        if (isMade) co_await wait::Yield(LoopTiming::Update, token);
    }
    // Emptied only at the end: until then IsUISetting reports work in progress, and OnEnabled can
    // tell that the run was cut short.
    _addCandidates.clear();
    StartWatching();
}

void UISnapScrollViewForInventory::ShowPanel(int page) {
    const auto panel = _scrollPanelObjectPool->Get();
    // Switched on before it gets its data; release has lowered its flag, so OnEnabled doesn't
    // start a fill of the old page.
    panel->GetSceneObject()->SetActive(true);
    const auto tell = [this](std::function<void(int)> UISnapScrollViewForInventory::*action) {
        return [this, action](int index) {
            if (const auto listener = this->*action) listener(index);
        };
    };
    panel->OnItemDown = tell(&UISnapScrollViewForInventory::OnItemDown);
    panel->OnLongPressed = tell(&UISnapScrollViewForInventory::OnLongPressed);
    panel->OnSelected = tell(&UISnapScrollViewForInventory::OnSelected);
    // The optional window sets just the width of a place here; CheckVisibility measures against
    // the scroll rect's own window.
    const auto place = _viewPort ? Ptr<Rectangle>(_viewPort) : _uiSnapScrollRect->Viewport();
    panel->SetIconData(ModelsOf(page), _uiPlacementIconViewModel, page, page,
                       static_cast<int>(place->Width()), _contentCountPerPage, _iconPool);
    _displayPanelList.push_back(panel);
}

// Icons outside of the window

void UISnapScrollViewForInventory::StartWatching() {
    // A new start ends the old watch and gives the full time again.
    _watching.Stop();
    _watching = Routine::Start(this, [this](CancellationToken token) { return WatchVisibility(token); });
}
Task<> UISnapScrollViewForInventory::WatchVisibility(CancellationToken token) {
    for (float elapsed = 0; elapsed < c_watchSeconds; elapsed += Time::Delta()) {
        CheckVisibility();
        co_await wait::Yield(LoopTiming::Update, token);
    }
}
void UISnapScrollViewForInventory::CheckVisibility() {
    // The offset of 2 allows 1 unit on the left and on the right, and nothing above or below.
    for (const auto& panel : _displayPanelList)
        panel->VerifyAndVisibleItemList(_uiSnapScrollRect->Viewport(), {2, 0});
}

void UISnapScrollViewForInventory::OnBeginDrag(PointerEvent& event) {
    // The listener gets the event itself at the start of a drag and null at its end.
    if (OnItemDragEvent) OnItemDragEvent(true, &event);
}
void UISnapScrollViewForInventory::OnEndDrag(PointerEvent&) {
    StartWatching();  // while the page glides back
    if (OnItemDragEvent) OnItemDragEvent(false, nullptr);
}

}  // namespace game::ui
