/*
 * Builds two kinds of turned lists by copying template objects into the content of a
 * UISnapScrollRect: cells grouped on panels, and banners that are a page each. In both, the pages
 * must be in the content before Init is called, because it is given no number and counts the
 * children. Taps travel back through callbacks that look up their listener at the moment of the
 * tap, so listeners may be set after the lists are built.
 */
#include "ui/widgets/UISnapScrollView.h"

#include "data/records/Notices.h"
#include "platform/template/Template.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/SmallPictures.h"

namespace game::ui {

static const ComponentType<UISnapScrollViewCell> s_snapScrollViewCell;
static const ComponentType<UISnapScrollView> s_snapScrollView;
static const Template<UIBannerSnapScrollView> s_bannerSnapScrollView{
    "Prefabs/UI/Common/UI_Parts_BannerSnapScrollView"};

template <class T>
static Ptr<T> AddCopyOf(const Ptr<T>& original, const Ptr<SceneObject>& parent) {
    const auto copy = Clone(*original->GetSceneObject(), parent);
    copy->SetActive(true);
    return copy->template GetComponent<T>();
}

static void RemoveAllPages(UISnapScrollRect& pages) {
    // The loop ends only because DestroyNow lowers the child count at once. Objects that went
    // later would also be counted as pages by the next Init.
    const auto content = pages.Content()->GetSceneObject();
    while (content->ChildCount() > 0) DestroyNow(content->Child(content->ChildCount() - 1));
}

// Cells

void UISnapScrollViewCell::Setup(int index) {
    _index = index;
    // A second Setup of the same cell would otherwise add to the earlier listeners, and one tap
    // would be told twice.
    _iconButton->Clicked().Clear();
    GameUIManager::GetInstance()->SetButtonEvent(_iconButton, {this, [this] {
                                                                   if (OnSelected) OnSelected(_index);
                                                               }});
}

void UISnapScrollView::OnCreated() {
    _snapScrollCell->SetHidden(true);
    _snapScrollPanel->GetSceneObject()->SetActive(false);
}

Ptr<UISnapScrollPanel> UISnapScrollView::CreatePanel() {
    const auto panel =
        AddCopyOf<UISnapScrollPanel>(_snapScrollPanel, _uiSnapScrollRect->Content()->GetSceneObject());
    panel->Init(_uiSnapScrollRect->Viewport()->Area(), _contentCountPerPage);
    return panel;
}

std::vector<Ptr<UISnapScrollViewCell>> UISnapScrollView::Setup(
    const std::vector<Ptr<IUISnapScrollViewDataSource>>& data) {
    EnsureCreated();
    RemoveAllPages(*_uiSnapScrollRect);
    // The first panel is made before the loop, so an empty list still gives one blank page.
    // Further ones are made when an item needs them: with 6 to a page, 12 items take two panels
    // and 13 take three.
    auto panel = CreatePanel();
    std::vector<Ptr<UISnapScrollViewCell>> cells;
    for (int i = 0; i < static_cast<int>(data.size()); ++i) {
        if (panel->IsFull()) panel = CreatePanel();
        const auto cell = AddCopyOf<UISnapScrollViewCell>(_snapScrollCell, panel->GetSceneObject());
        // The index runs on over the pages: with 6 to a page, the first cell of the second one is
        // number 6.
        cell->Setup(i);
        cell->OnSelected = [this](int index) {
            if (OnSelected) OnSelected(index);
        };
        // The copy already lies below the panel; this call is needed for the count behind IsFull.
        panel->AddChild(cell);
        cells.push_back(cell);
    }
    _uiSnapScrollRect->Init();
    return cells;
}

// Banners

void UIBannerSnapScrollView::OnCreated() { _snapScrollCell->SetActive(false); }

void UIBannerSnapScrollView::SetUp() {
    const auto bind = [this](const Ptr<ExButton>& button,
                             std::function<void()> UIBannerSnapScrollView::*action) {
        // The arrows are optional, so a layout without them works as well.
        if (!button) return;
        GameUIManager::GetInstance()->SetButtonEvent(button, {this, [this, action] {
                                                                  if (const auto tapped = this->*action)
                                                                      tapped();
                                                              }});
    };
    bind(_leftButton, &UIBannerSnapScrollView::OnLeftButtonClicked);
    bind(_rightButton, &UIBannerSnapScrollView::OnRightButtonClicked);
    // This switches just the scroll area; the pages go on turning by themselves either way.
    _uiSnapScrollRect->SetTouchEnable(_canDragging);
    _uiSnapScrollRect->IsAutoScroll = true;
    _uiSnapScrollRect->OnClickPage = [this](int page) {
        // Pages built from gacha view models put nothing into _bannerModels, so the page number
        // alone doesn't prove that there is a banner.
        const bool hasBanner = page >= 0 && page < static_cast<int>(_bannerModels.size());
        // The listener gets a copy, so it may replace the banner list during the call without
        // losing what it was given.
        if (hasBanner && OnClickBanner) OnClickBanner(data::Banner(_bannerModels[page]));
    };
}

template <class Model>
void UIBannerSnapScrollView::AddCell(const Model& model, const Ptr<assets::IBannerSource>& bannerSource) {
    const auto cell =
        AddCopyOf<UIPartsThumbnail>(_snapScrollCell, _uiSnapScrollRect->Content()->GetSceneObject());
    cell->Init(bannerSource);
    cell->Setup(model);
    _cells.push_back(cell);
}

void UIBannerSnapScrollView::SetUpCells(const std::vector<IGachaBannerViewModel>& viewModels,
                                        const Ptr<assets::IBannerSource>& bannerSource) {
    EnsureCreated();
    _viewModels.insert(_viewModels.end(), viewModels.begin(), viewModels.end());
    for (const auto& viewModel : _viewModels) AddCell(viewModel, bannerSource);
    _uiSnapScrollRect->Init();
}

void UIBannerSnapScrollView::SetUpCells(std::vector<data::Banner> bannerList,
                                        const Ptr<assets::IBannerSource>& bannerSource) {
    EnsureCreated();
    _bannerModels = std::move(bannerList);
    RemoveAllPages(*_uiSnapScrollRect);
    // The old cells went with their pages. The list starts anew so that cell, banner and page
    // share one index, which OnClickPage counts on.
    _cells.clear();
    for (const auto& banner : _bannerModels) AddCell(banner, bannerSource);
    _uiSnapScrollRect->Init();
}

void UIBannerSnapScrollView::RemovePage(int index) {
    // An index without a cell is ignored.
    if (index < 0 || index >= static_cast<int>(_cells.size())) return;
    Destroy(_cells[index]->GetSceneObject());
    _cells.erase(_cells.begin() + index);
}

}  // namespace game::ui
