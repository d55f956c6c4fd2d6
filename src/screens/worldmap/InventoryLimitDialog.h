#pragma once

#include "data/user/InventoryLimit.h"
#include "platform/container/Inject.h"
#include "screens/worldmap/MapWindow.h"

namespace game::data {
class UserCharacters;
class UserOrnaments;
}  // namespace game::data

namespace game::screens {

// Tells which of the player's two inventories is full, and where to make room.
class InventoryLimitDialogViewController final : public MapWindow {
public:
    struct Args {
        std::function<void()> TrainingCallback, ShopCallback;  // before the window goes
        bool IsSurveyPlan = false;                             // else something would be received
    };
    explicit InventoryLimitDialogViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    struct Inventory {
        int count = 0, limit = 0;
        bool isExtendable = false;
        bool IsFull() const { return count >= limit; }
        std::string Text() const;
    };
    Inventory Count(data::EnumPurchaseInventoryType type, size_t count) const;
    std::string Message(bool areCharactersFull, bool areOrnamentsFull) const;

    const Args _args;
    data::InventoryLimit _inventoryLimit;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
};

}  // namespace game::screens
