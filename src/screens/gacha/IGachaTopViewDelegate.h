#pragma once

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game::screens {

// Answers the first screen of the gachas.
struct IGachaTopViewDelegate {
    virtual ~IGachaTopViewDelegate() = default;
    virtual Task<> OnInitialize() = 0;  // until the first gacha can be seen
    virtual void OnAppear() = 0;
    virtual void OnLeft() = 0;  // to the gacha before, and after the first to the last
    virtual void OnRight() = 0;
    virtual void OnLeftDraw() = 0;
    virtual void OnCenterDraw() = 0;
    virtual void OnRightDraw() = 0;
    virtual void OnGachaDetailClicked() = 0;
    virtual void OnGachaSelectPickupClicked() = 0;
    virtual void OnDiamondShop() = 0;
    virtual void OnMileageClicked() = 0;
    virtual void OnBackKey() = 0;
};

}  // namespace game::screens
