/*
 * Runs the offer to continue after a defeat: it holds the scene pause, takes the tap on continue
 * or retire, and either charges diamonds, leads to the shop or closes the screen. _isBusy and
 * _isAnswered together let one choice through at a time. An answer is stored through SetAnswer
 * before Close dismisses the screen.
 */
#include "screens/battle/ContinueOffer.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserManager.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/GameSceneManager.h"
#include "screens/battle/DiamondDialog.h"
#include "screens/routing/InGameWireFrames.h"
#include "ui/common/ElementColors.h"
#include "ui/common/UILayers.h"

namespace game::screens {

void ContinueOfferPresenter::OnGameScenePause() {
    _autoReleasePauseScene = GameSceneManager::GetInstance()->AutoReleasePauseScene();
}

int64_t ContinueOfferPresenter::RequiredDiamond() const {
    // With a cost of 100 this gives 100 if the player can pay, else the negative remainder, such
    // as -30 when 70 are left.
    const auto& parameter = *_userManager->Parameter;
    return parameter.CanConsumeDiamond(Cost()) ? Cost() : parameter.CalcRemainAllDiamond(Cost());
}

int64_t ContinueOfferPresenter::LimitDiamond() const {
    return _mstConst->GetValueLong("DISPLAY_LIMIT_DIAMOND");
}

void ContinueOfferPresenter::OnContinue() {
    if (!_isBusy && !_isAnswered) AsyncFlow::Run(Continue());
}

void ContinueOfferPresenter::OnRetire() {
    if (_isBusy || _isAnswered) return;
    SetAnswer(false);
    AsyncFlow::Run(Close());
}

Task<> ContinueOfferPresenter::Continue() {
    _isBusy = true;
    // Runs on each way out, also when the payment fails or the shop is declined, so the buttons
    // work again.
    const auto end = OnRelease([this] { _isBusy = false; });
    if (!_userManager->Parameter->CanConsumeDiamond(Cost())) {
        co_await OfferShop();
    } else if (co_await Pay()) {
        SetAnswer(true);
        co_await Close();
    }
}

// Who isn't charged doesn't go on either.
Task<bool> ContinueOfferPresenter::Pay() {
    const auto guard = _tapGuard->PostCanvasTapGuard();
    co_return co_await _useCase->PostContinue(PlayedDungeon(), {});
}

Task<> ContinueOfferPresenter::OfferShop() {
    const auto missing =
        ui::UIColorExtension::ToColorText(_userManager->Parameter->CalcRemainAllDiamond(Cost()));
    const bool isAgreed = co_await _diamondDialog->ShowNotEnoughDiamondDialog(
        Screen(), Localization::Get("ui_continue_diamond_shortage", missing));
    if (!isAgreed) co_return;
    co_await _inGameWireFrame->ToShop();
    // The balance may have changed in the shop, so the offer is built anew.
    ShowOffer();
}

Task<> ContinueOfferPresenter::Close() {
    _isAnswered = true;
    co_await Screen()->Dismiss();
    // Let go only after the dismissal, so the battle stays paused while the screen is still there.
    _autoReleasePauseScene = nullptr;
}

}  // namespace game::screens
