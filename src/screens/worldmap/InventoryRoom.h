#pragma once

#include "data/user/InventoryLimit.h"
#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Task.h"

namespace game::data {
class UserCharacters;
class UserOrnaments;
}  // namespace game::data
namespace game::ui {
class RZUIViewController;
}

namespace game::screens {

struct ICommonWireFrame;
struct IGlobalMenuWireFrame;

// Nobody sets out, or takes a present, without room for what he may get. A member of whatever a container
// makes.
struct InventoryRoom {
    bool IsThere() const { return IsThereForCharacters() && IsThereForOrnaments(); }
    bool IsThereForCharacters() const;
    bool IsThereForOrnaments() const;
    // Asks the player to make room. True when he has left the screen for the training.
    Task<bool> Offer(Ptr<ui::RZUIViewController> screen, bool isSurveyPlan = true) const;
    // The same on the page of a tab; the training and the shop come in its place. The shop may lie over it
    // where nothing but the page itself is behind it.
    Task<> OfferInTab(Ptr<ui::RZUIViewController> page, bool isShopOver = false) const;

private:
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
    data::InventoryLimit _inventoryLimit;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
};

}  // namespace game::screens
