/*
 * Shows one marketplace menu from a view model and hands button and tab presses out through
 * std::function members. Create instantiates the prefab and runs Init, which wires the buttons and
 * tabs; the owner may set its callbacks afterwards, because they are looked up at the moment of a
 * press. SetViewModel then spreads the view model over the list, one of two headers, the labels
 * and the visibility of the optional parts. The tab controller switches between a layout with two
 * tabs and one with three, and ignores Change and SetBadgeEnable until SetLayoutMode has picked
 * one.
 */
#include "screens/marketplace/MarketplaceLayout.h"

#include <algorithm>

#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Selectable.h"
#include "screens/marketplace/MarketplaceDetailBanner.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::MarketplaceType;

static const ComponentType<UILayoutMarketplaceGroupTab> s_groupTab;
static const ComponentType<MarketplaceTabLayoutController> s_tabController;
static const Template<UILayoutMarketplace> s_marketplace{
    "Prefabs/UI/OutGame/Marketplace/UI_Layout_Marketplace"};

// ---- tabs

void UILayoutMarketplaceGroupTab::SetBadgeEnable(int index, bool enable) {
    ShowBadge(Badges(), index, enable);
}

void MarketplaceTabLayoutController::Setup() {
    // Both layouts are wired here, before a mode is known, so SetLayoutMode can switch at any
    // later time without touching the callbacks.
    for (const Ptr<UILayoutMarketplaceGroupTab> tabs : {&*_twoButtonsTabLayout, &*_threeButtonsTabLayout}) {
        tabs->Setup();
        tabs->OnSelected = [this](int index) {
            // The index is a position in _shopTypes, and one outside it is dropped. With the
            // default list, index 1 reports Pass and index 3 reports nothing.
            const bool isKnown = index >= 0 && index < static_cast<int>(_shopTypes->size());
            if (isKnown && OnTabSelected) OnTabSelected(_shopTypes->at(index));
        };
    }
}
void MarketplaceTabLayoutController::Init() {
    _twoButtonsTabLayout->Init(0);
    _threeButtonsTabLayout->Init(0);
}
void MarketplaceTabLayoutController::SetLayoutMode(TabLayoutMode mode) {
    const bool isThree = mode == TabLayoutMode::ThreeButtons;
    _twoButtonsTabLayout->GetSceneObject()->SetActive(!isThree);
    _threeButtonsTabLayout->GetSceneObject()->SetActive(isThree);
    _currentTabLayout = isThree ? _threeButtonsTabLayout : _twoButtonsTabLayout;
}
void MarketplaceTabLayoutController::Change(ShopType shopType) {
    // The reverse of OnSelected: the position of the type in _shopTypes becomes the tab index.
    // With the default list Pass gives 1, while Diamond is not found and leaves the selected tab
    // as it is.
    const auto found = std::ranges::find(_shopTypes.Get(), shopType);
    if (_currentTabLayout && found != _shopTypes->end())
        _currentTabLayout->Change(static_cast<int>(found - _shopTypes->begin()), true);
}
void MarketplaceTabLayoutController::SetBadgeEnable(int index, bool enable) {
    if (_currentTabLayout) _currentTabLayout->SetBadgeEnable(index, enable);
}

// ---- the screen

Task<Ptr<UILayoutMarketplace>> UILayoutMarketplace::Create(Ptr<SceneObject> parent,
                                                           Ptr<assets::IBannerSource> bannerSource,
                                                           bool isMoveBgToBack) {
    const auto layout = co_await ui::CreateWidget<UILayoutMarketplace>(s_marketplace.Address(), parent);
    // Callers have to expect null when the widget could not be made.
    if (!layout) co_return nullptr;
    layout->Init(bannerSource);
    if (isMoveBgToBack) layout->SetBgRootLayer();
    co_return layout;
}

void UILayoutMarketplace::Init(Ptr<assets::IBannerSource> bannerSource) {
    _list->Setup(std::move(bannerSource));
    // The action is captured by reference, so the button calls whatever the member holds when
    // pressed, even if it was assigned after Init. The argument must therefore be a member of this
    // layout, not a local.
    const auto bind = [this](ui::UIButton& button, std::function<void()>& action) {
        button.SetButtonEvent({this, [&action] {
                                   if (action) action();
                               }});
    };
    bind(*_menuButton, OnMenu);
    bind(*_paymentButton, OnPayment);
    bind(*_lawButton, OnLaw);
    _shopTabController->Setup();
    // This banner stays hidden; GetRenderTextureSize reads its measurements for the textures of
    // the real banners.
    _uiDetailBanner->GetSceneObject()->SetActive(false);
}

void UILayoutMarketplace::SetBgRootLayer() {
    // The background becomes a sibling of the layout and the first child of their common parent,
    // so it is no longer a child of this layout.
    _bgRoot->SetParent(GetSceneObject()->Parent(), false);
    _bgRoot->SetAsFirstSibling();
}

void UILayoutMarketplace::SetupBackKey() {
    const auto key = SceneObject::Create("marketplaceContentsBackKey", GetSceneObject());
    // Stands in for the tap subscription with an empty one, which leaves the cancel action as the
    // one way to reach OnBack from this object.
    const auto nobodyTapsIt = [](const auto&...) { return Subscription(); };
    _backKey =
        ui::GameUIManager::GetInstance()->SetEventWithCancel(key->AddComponent<Selectable>(), nobodyTapsIt,
                                                             {this,
                                                              [this] {
                                                                  if (OnBack) OnBack();
                                                              }},
                                                             "onBackMarketplace");
}

Task<> UILayoutMarketplace::SetUpBackButton() {
    // _backUI stays null until this await is over. SetViewModel looks at it to decide on the
    // bottom row, so finish this first if the back button should count.
    _backUI = co_await ui::UILayoutCmnBtnBack::Create(_backPlace);
    _backUI->SetButtonEvent({this,
                             [this] {
                                 if (OnBack) OnBack();
                             }},
                            "Marketplace");
    _backUI->Show();
}

void UILayoutMarketplace::SetViewModel(MarketplaceViewModel viewModel, bool returnScrollToTop) {
    const auto showText = [](const Ptr<SceneObject>& root, const Ptr<Label>& label, const std::string& text) {
        root->SetActive(!text.empty());
        label->SetText(text);
    };
    // Asked before the contents are moved out of the view model below.
    _noProductAvailable->SetActive(viewModel.IsEmpty());
    // Has to be set before the list gets its contents, since that reloads the view, which asks for
    // section headers.
    _list->IsUseSection = viewModel.IsUseSection;
    _list->SetViewModel(std::move(viewModel.ContentsBySection), returnScrollToTop);
    SetViewModelToHeader(viewModel.MarketplaceType, std::move(viewModel.MarketplaceHeaderViewModel));
    _titleText->SetText(viewModel.TitleText);
    showText(_dateLimitRoot, _dateLimitText, viewModel.DateLimitText);
    showText(_nextResetRoot, _nextResetText, viewModel.NextReset);
    // Not awaited: the rest of the screen appears without waiting for the picture.
    AsyncFlow::Run(ShowCategoryIcon(viewModel.IconName));
    _lawPaymentWarning->SetActive(viewModel.IsLawPaymentVisible);
    _shopTabController->GetSceneObject()->SetActive(viewModel.IsListTabVisible);
    _menuButton->GetSceneObject()->SetActive(viewModel.IsMenuButtonVisible);
    // The row stays while either of its buttons is there. Without a menu button and without
    // _backUI it disappears.
    _bottomRow->SetActive(viewModel.IsMenuButtonVisible || _backUI);
    _bgRed->SetActive(!viewModel.IsBgBlue);
    _bgBlue->SetActive(viewModel.IsBgBlue);
}

void UILayoutMarketplace::SetViewModelToHeader(MarketplaceType marketplaceType,
                                               MarketplaceHeaderViewModel headerViewModel) {
    // The header that doesn't fit the type is hidden and keeps its former contents.
    const bool isTrade = marketplaceType == MarketplaceType::Trade;
    _shopHeader->GetSceneObject()->SetActive(!isTrade);
    _tradeHeader->GetSceneObject()->SetActive(isTrade);
    (isTrade ? _tradeHeader : _shopHeader)->SetViewModel(std::move(headerViewModel));
}

Task<> UILayoutMarketplace::ShowCategoryIcon(std::string iconName) {
    // Emptied before loading, so that the icon of the former menu doesn't remain while the new one
    // loads, or when there is none.
    _categoryPicture.Clear(_categoryIcon);
    _categoryIcon->GetSceneObject()->SetActive(!iconName.empty());
    if (iconName.empty()) co_return;
    const auto address = std::string(UIResources::Atlas::Common) + "/" + iconName;
    co_await _categoryPicture.Load(_categoryIcon, address, GetCancellationToken());
}

void UILayoutMarketplace::ReleaseResource() {
    _tradeHeader->ReleaseResources();
    _shopHeader->ReleaseResources();
}
void UILayoutMarketplace::Dispose() {
    // The back button exists only after SetUpBackButton, so a layout without one skips this.
    if (_backUI) _backUI->Hide();
    _list->Dispose();
}
Vector2 UILayoutMarketplace::GetRenderTextureSize() const { return _uiDetailBanner->RenderTextureSize(); }

}  // namespace game::screens
