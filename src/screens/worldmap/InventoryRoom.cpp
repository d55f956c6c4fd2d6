/*
 * Checks whether the player's inventories have room and, if not, leads him to where he can make
 * some. Both offers first ask through the limit dialog and then go to the training or the shop;
 * they differ in what happens to the screen they were called from.
 */
#include "screens/worldmap/InventoryRoom.h"

#include "data/user/OwnedCopies.h"
#include "data/view/MarketplaceModels.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::screens {

// Strictly less: with a limit of 100, 99 characters leave room and 100 don't, which agrees with
// IsFull in the dialog.
bool InventoryRoom::IsThereForCharacters() const {
    return std::ssize(_userCharacters->GetAll()) <
           _inventoryLimit.Of(data::EnumPurchaseInventoryType::Character);
}
bool InventoryRoom::IsThereForOrnaments() const {
    return std::ssize(_userOrnaments->GetAll()) <
           _inventoryLimit.Of(data::EnumPurchaseInventoryType::Ornament);
}

enum class WayToRoom { None, Training, Shop };

static Task<WayToRoom> AskForWay(Ptr<ICommonWireFrame> windows, Ptr<ui::RZUIViewController> screen,
                                 bool isSurveyPlan) {
    // Shared with both callbacks, so the value stays valid for as long as the window keeps them.
    // If neither is called, it remains None.
    const auto way = std::make_shared<WayToRoom>(WayToRoom::None);
    co_await windows->ToInventoryLimitDialog(
        screen, [way] { *way = WayToRoom::Training; }, [way] { *way = WayToRoom::Shop; }, isSurveyPlan);
    co_return *way;
}

Task<bool> InventoryRoom::Offer(Ptr<ui::RZUIViewController> screen, bool isSurveyPlan) const {
    // Both wire frames are copied before the first wait, because this object may go away with the
    // screen that is dismissed below.
    const Ptr<ICommonWireFrame> windows = _commonWireFrame;
    const Ptr<IGlobalMenuWireFrame> menu = _globalMenuWireFrame;
    const auto way = co_await AskForWay(windows, screen, isSurveyPlan);
    if (way == WayToRoom::Training) {
        co_await screen->Dismiss();
        co_await menu->ToTraining();
    } else if (way == WayToRoom::Shop) {
        co_await windows->ToShopFocusInventoryExtension(screen);
    }
    // The shop opens with the screen still in place, so that way returns false, just like a
    // cancelled dialog.
    co_return way == WayToRoom::Training;
}

Task<> InventoryRoom::OfferInTab(Ptr<ui::RZUIViewController> page, bool isShopOver) const {
    const Ptr<ICommonWireFrame> windows = _commonWireFrame;
    const Ptr<IGlobalMenuWireFrame> menu = _globalMenuWireFrame;
    const auto way = co_await AskForWay(windows, page, false);
    if (way == WayToRoom::Training) co_await menu->ToTraining();
    // Over the page, the shop opens at the inventory extension; in place of it, it opens without a
    // given target.
    if (way == WayToRoom::Shop)
        co_await (isShopOver ? windows->ToShopFocusInventoryExtension(page) : menu->ToShop(std::nullopt));
}

}  // namespace game::screens
