#pragma once

#include <optional>
#include <string>

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game {
struct ISceneTransition;
}
namespace game::data {
struct MarketplaceModel;
struct UserMarketplaceItemModel;
}  // namespace game::data

namespace game::screens {

// Moves between the tabs of the footer. A move ends when the tab is shown.
struct IGlobalMenuWireFrame {
    virtual ~IGlobalMenuWireFrame() = default;
    virtual Task<> ToHome(Ptr<ISceneTransition> transition = {}) = 0;
    virtual Task<> ToGacha(std::string gachaId = {}) = 0;
    virtual Task<> ToTraining() = 0;
    virtual Task<> ToFormation() = 0;
    virtual Task<> ToExplorerTraining() = 0;
    virtual Task<> ToShop(std::optional<data::MarketplaceModel> marketplaceModel) = 0;
    virtual Task<> ToShopItem(std::optional<data::UserMarketplaceItemModel> marketplaceItem) = 0;
    virtual Task<> ToLimitedShop() = 0;
    virtual Task<> ToPictureBook() = 0;  // of the area where the ship is
    virtual Task<> ToPictureBookAreaList() = 0;
    virtual Task<> ToHistory() = 0;  // the logbook
};

}  // namespace game::screens
