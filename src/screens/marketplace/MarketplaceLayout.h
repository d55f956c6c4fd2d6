/*
 * Declares the marketplace screen and the controller of its shop tabs. The owner creates the
 * layout, sets the callbacks, chooses a tab mode through Tabs() and then calls SetViewModel
 * whenever the menu or its products change. Serialized members name the parts they stand for in
 * the prefab, while the plain pointers are filled at run time and can be null.
 */
#pragma once

#include "screens/marketplace/MarketplaceHeader.h"
#include "screens/marketplace/MarketplaceList.h"
#include "ui/viewkit/UIEvent.h"
#include "ui/widgets/UIGroupTab.h"

namespace game::ui {
class UILayoutCmnBtnBack;
}

namespace game::screens {

// A type can exist without a tab: Diamond is missing from the default _shopTypes.
ENUM(ShopType, Shop, Pass, Diamond, Event);

class UILayoutMarketplaceGroupTab final : public ui::UIGroupTab {
public:
    void SetBadgeEnable(int index, bool enable);
};

// The tabs of the shop; there is a third one while an event sells something.
class MarketplaceTabLayoutController final : public CancellationComponent {
public:
    enum class TabLayoutMode { TwoButtons, ThreeButtons };

    // Connects the tab callbacks of both layouts; the screen's Init calls it.
    void Setup();
    void Init();
    // Must come before Change and SetBadgeEnable, which do nothing while there is no current
    // layout.
    void SetLayoutMode(TabLayoutMode mode);
    void Change(ShopType shopType);  // nothing for one without a tab
    // Takes the tab's position, unlike Change, which takes the type.
    void SetBadgeEnable(int index, bool enable);

    // May be empty; a tab press is then ignored.
    std::function<void(ShopType shopType)> OnTabSelected;

private:
    Serialized<UILayoutMarketplaceGroupTab> _twoButtonsTabLayout{"twoButtonsTabLayout"};
    Serialized<UILayoutMarketplaceGroupTab> _threeButtonsTabLayout{"threeButtonsTabLayout"};
    // The order is the order of the tabs, because positions in this list are used as tab indices
    // in both directions.
    Serialized<std::vector<ShopType>> _shopTypes{"shopTypes",
                                                 {ShopType::Shop, ShopType::Pass, ShopType::Event}};
    Ptr<UILayoutMarketplaceGroupTab> _currentTabLayout;  // once there is a mode
};

// The marketplace: one menu of the shop or of the trades.
class UILayoutMarketplace final : public CancellationComponent {
public:
    // Behind everything else, the background also covers what lies around the layout.
    static Task<Ptr<UILayoutMarketplace>> Create(Ptr<SceneObject> parent,
                                                 Ptr<assets::IBannerSource> bannerSource,
                                                 bool isMoveBgToBack);
    void SetupBackKey();  // closes the screen without a button of its own
    // Asynchronous; the button can't be pressed or hidden before the task has made it.
    Task<> SetUpBackButton();
    // With returnScrollToTop false, the list reloads without being told to scroll.
    void SetViewModel(MarketplaceViewModel viewModel, bool returnScrollToTop);
    // Can be called alone to refresh the header without reloading the list.
    void SetViewModelToHeader(data::MarketplaceType marketplaceType,
                              MarketplaceHeaderViewModel headerViewModel);
    // Releases what the two headers hold; the list is left to Dispose.
    void ReleaseResource();
    void Dispose();

    Vector2 GetRenderTextureSize() const;
    Ptr<UILayoutMarketplaceList> List() const { return _list; }
    Ptr<MarketplaceTabLayoutController> Tabs() const { return _shopTabController; }

    // Each may stay empty, and the matching button then does nothing. OnBack serves both the back
    // key and the back button.
    std::function<void()> OnMenu, OnBack, OnPayment, OnLaw;

private:
    void Init(Ptr<assets::IBannerSource> bannerSource);
    void SetBgRootLayer();
    Task<> ShowCategoryIcon(std::string iconName);

    Serialized<UILayoutMarketplaceHeader> _shopHeader{"shopHeader"}, _tradeHeader{"tradeHeader"};
    Serialized<Label> _titleText{"titleText"};
    Serialized<Image> _categoryIcon{"categoryIcon"};
    Serialized<SceneObject> _dateLimitRoot{"dateLimitRoot"}, _nextResetRoot{"nextResetRoot"};
    Serialized<Label> _dateLimitText{"dateLimitText"}, _nextResetText{"nextResetText"};
    Serialized<SceneObject> _lawPaymentWarning{"lawPaymentWarning"};
    Serialized<ui::UIButton> _paymentButton{"paymentButton"}, _lawButton{"lawButton"};
    Serialized<SceneObject> _bottomRow{"bottomRow"}, _backPlace{"backPlace"};
    Serialized<ui::UIButton> _menuButton{"menuButton"};
    Serialized<UILayoutMarketplaceList> _list{"list"};
    Serialized<MarketplaceTabLayoutController> _shopTabController{"shopTabController"};
    Serialized<SceneObject> _bgRoot{"bgRoot"}, _bgRed{"bgRed"}, _bgBlue{"bgBlue"};
    Serialized<SceneObject> _noProductAvailable{"noProductAvailable"};
    Serialized<UILayoutMarketplaceListCell_DetailBanner> _uiDetailBanner{"uiDetailBanner"};  // for its size
    // Holds the picture in _categoryIcon; cleared before another one is loaded.
    ui::PictureSlot _categoryPicture;
    Ptr<ui::UILayoutCmnBtnBack> _backUI;
    // Keeps the registration made by SetupBackKey.
    ui::UIEventInfoRef _backKey;
};

}  // namespace game::screens
