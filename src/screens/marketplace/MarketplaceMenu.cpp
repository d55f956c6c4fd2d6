/*
 * Fills the dialog in which the player switches to another trade. The current menus are narrowed
 * to trades, sorted, and each gets a clone of one pattern item from the layout. A tap hands the
 * chosen menu to the marketplace's wire frame and then closes the dialog.
 */
#include "screens/marketplace/MarketplaceMenu.h"

#include "framework/settings/UIResources.h"
#include "platform/collection/Sort.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "screens/marketplace/MarketplaceItemViewModelCreator.h"
#include "screens/marketplace/MarketplaceListPresenter.h"
#include "ui/widgets/PictureSlot.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/shop/MarketplaceListUseCase.h"

namespace game::screens {

struct UIMarketplaceMenuItem final : CancellationComponent {
    Serialized<ui::UIButton> button{"button"};
    Serialized<Image> categoryIcon{"categoryIcon"};
    Serialized<Label> categoryName{"categoryName"};
    Serialized<SceneObject> selectFrame{"selectFrame"};
    ui::PictureSlot picture;

    Task<> LoadIcon(std::string iconName) {
        // Cleared first, so no earlier picture shows while the new one loads. The token ends the
        // loading with the item.
        picture.Clear(categoryIcon);
        co_await picture.Load(categoryIcon, std::string(UIResources::Atlas::Common) + "/" + iconName,
                              GetCancellationToken());
    }
};
static const ComponentType<UIMarketplaceMenuItem> s_menuItem;

struct UILayoutMarketplaceMenu final : CancellationComponent {
    Serialized<ui::UIButton> back{"back"};
    Serialized<UIMarketplaceMenuItem> menuItem{"menuItem"};  // the pattern of all
};
static const Template<UILayoutMarketplaceMenu> s_marketplaceMenu{
    "Prefabs/UI/OutGame/Marketplace/UI_Layout_MarketplaceMenuDialog"};

Task<> MarketplaceMenuViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutMarketplaceMenu>(s_marketplaceMenu.Address(),
                                                                           View()->GetSceneObject());
    layout->back->SetButtonEventWithCancel({this, [this] { Close(); }}, "MarketplaceMenuBack");
    auto menus = _useCase->CurrentMenuList();
    std::erase_if(menus, [](const auto& menu) { return menu.Type != data::MarketplaceType::Trade; });
    // Highest priority first, and equals keep the order they came in: priorities 5, 9, 5 become 9,
    // then the first 5, then the second.
    StableSort(menus, [](const auto& a, const auto& b) { return a.Priority > b.Priority; });

    const auto pattern = layout->menuItem->GetSceneObject();
    for (const auto& menu : menus) {
        const auto item = Clone(*pattern, pattern->Parent())->GetComponent<UIMarketplaceMenuItem>();
        // Each clone is activated explicitly, so it shows whether or not the pattern was active
        // when copied.
        item->GetSceneObject()->SetActive(true);
        item->categoryName->SetText(menu.Name);
        item->selectFrame->SetActive(menu.Id == _args.MarketplaceId);
        // The menu is captured by value, since the local list is gone by the time of a tap.
        item->button->SetButtonEvent({this, Tapped([this, menu] { return OnSelect(menu); })});
        // Not awaited: the items can be used while their icons are still loading.
        AsyncFlow::Run(item->LoadIcon(MarketplaceItemViewModelCreator::GetCategoryIconName(menu)));
    }
    // The pattern itself stands for no trade. With an empty list, nothing but the frame of the
    // dialog remains.
    pattern->SetActive(false);
}

Task<> MarketplaceMenuViewController::OnSelect(data::MarketplaceModel menu) {
    // The list is changed before the dialog goes, so the player doesn't return to the old trade.
    co_await _marketplaceWireFrame->ChangeMarketplaceList(std::move(menu));
    co_await Dismiss();
}

}  // namespace game::screens
