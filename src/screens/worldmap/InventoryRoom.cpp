#include "screens/worldmap/InventoryRoom.h"

#include "data/master/ConstAccessors.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserManager.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::screens {

static constexpr int c_placesOfAnExtension = 20;

bool InventoryRoom::IsThere() const {
    const auto& owner = data::UserManager::GetInstance()->Parameter.value();
    const auto hasRoom = [&](const char* limit, int extensions, size_t count) {
        return static_cast<int>(count) < _mstConst->GetValue(limit) + c_placesOfAnExtension * extensions;
    };
    return hasRoom("CHARACTER_INVENTORY_LIMIT", owner.CharacterExtensionPurchasedCount,
                   _userCharacters->GetAll().size()) &&
           hasRoom("ORNAMENT_INVENTORY_LIMIT", owner.OrnamentExtensionPurchasedCount,
                   _userOrnaments->GetAll().size());
}

Task<bool> InventoryRoom::Offer(Ptr<ui::RZUIViewController> screen, bool isSurveyPlan) const {
    enum class Way { None, Training, Shop };
    const Ptr<ICommonWireFrame> windows = _commonWireFrame;
    const Ptr<IGlobalMenuWireFrame> menu = _globalMenuWireFrame;
    const auto way = std::make_shared<Way>(Way::None);
    co_await windows->ToInventoryLimitDialog(
        screen, [way] { *way = Way::Training; }, [way] { *way = Way::Shop; }, isSurveyPlan);
    if (*way == Way::Training) {
        co_await screen->Dismiss();
        co_await menu->ToTraining();
    } else if (*way == Way::Shop) {
        co_await windows->ToShopFocusInventoryExtension(screen);
    }
    co_return *way == Way::Training;
}

}  // namespace game::screens
