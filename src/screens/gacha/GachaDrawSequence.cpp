/*
 * Leads from a tapped draw button to the performance. Draw first makes sure that there is room for
 * characters, then takes one of two ways: a confirmation for ordinary buttons, or an
 * advertisement, watched or skipped, for the others. Both end in Request, which turns the server's
 * refusals into dialogs. An empty result at any stage means that there is nothing to play, and
 * Draw ends quietly. Only a draw that succeeded is reported to the analyzers and handed to the
 * wire frame.
 */
#include "screens/gacha/GachaDrawSequence.h"

#include "data/master/ConstAccessors.h"
#include "data/user/PlayerGetters.h"
#include "data/user/UserHolders.h"
#include "data/user/UserItems.h"
#include "data/user/UserManager.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "screens/gacha/GachaDrawWarningDialogPlayer.h"
#include "screens/gacha/GachaViewModelTranslator.h"
#include "screens/routing/GachaWireFrames.h"
#include "services/ads/Verification.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "services/analyzers/PurchaseAnalyzers.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "usecases/ads/AdvertisingCore.h"
#include "usecases/gacha/GachaDrawChecker.h"
#include "usecases/gacha/GachaUseCases.h"

namespace game::screens {

using services::SSVVerificationData;

Task<> GachaDrawSequence::Draw(Parent parent, usecases::GachaPlayParam param,
                               std::function<void()> disableButton) {
    if (!_inventoryRoom.IsThereForCharacters()) co_return co_await _inventoryRoom.OfferInTab(parent);
    const auto button = param.ButtonParam;
    // Only an advertisement button can skip, and only if the user's parameter is there and allows
    // it at the current time. Any other button overwrites the flag with false.
    param.IsAdSkipped = button.IsAd() && _userManager->Parameter &&
                        _userManager->Parameter->IsEnableAdSkip(_timeProvider->TimeOffset());
    const auto result =
        co_await (button.IsAd() ? AdGachaPlaySequence(parent, param)
                                : NormalGachaPlaySequence(parent, param, std::move(disableButton)));
    // The player has declined, was refused or has no finished advertisement. Whatever had to be
    // told was told further down, so nothing is added here.
    if (!result) co_return;
    _gachaAnalyzer->SendGachaPlay(param.GachaId, param.GachaDrawCount, button.IsFree(),
                                  param.AnalyzeParam.SelectableCharaIds, result->DrawResults);
    if (param.IsUseGachaTicket) {
        const auto tickets = _userItems->GetByItemId(button.GetCostId(*_mstConst));
        // The tickets are read after the draw, and ItemNum is taken as what is left. The former
        // number is worked out from it: 7 left at a cost of 3 are reported as a change from 10 to
        // 7.
        _ecosystemAnalyzer->SendItemConsume(*tickets, tickets->ItemNum + button.CostNum, tickets->ItemNum,
                                            services::EcosystemChangeReason::Gacha);
    }
    // The parameter is moved away here, so whatever needs it has to come before.
    co_await _gachaWireFrame->ToGachaPlay(
        _viewModelTranslator->TranslatePlayParam(*result, std::move(param)));
}

Task<GachaDrawSequence::Result> GachaDrawSequence::NormalGachaPlaySequence(
    Parent parent, usecases::GachaPlayParam param, std::function<void()> disableButton) {
    const auto& button = param.ButtonParam;
    const GachaConfirmArgs question{param.Name,
                                    param.EndAt,
                                    button.GetCostId(*_mstConst),
                                    button.CostType,
                                    button.CostNum,
                                    param.GachaDrawCount,
                                    _viewModelTranslator->GetButtonGachaDiffArgs(param),
                                    param.AnalyzeParam.ChosenCharaIds()};
    if (!co_await _gachaWireFrame->ToGachaConfirm(parent, question)) co_return std::nullopt;
    // Comes after the consent, so a player who declines can still use the button, and before the
    // request, so he can't send a second one by tapping again.
    disableButton();
    co_return co_await Request(
        parent, param.IsUseGachaTicket,
        _useCase->Draw(param.GachaId, button.GachaButtonId, button.IsUseGeneralTicket, parent->ViewToken()));
}

Task<GachaDrawSequence::Result> GachaDrawSequence::AdGachaPlaySequence(Parent parent,
                                                                       usecases::GachaPlayParam param) {
    // Both checks use what the client knows, before an advertisement is loaded. The server may
    // still refuse later, which Request deals with.
    if (co_await WarnOfEnd(parent, param)) co_return std::nullopt;
    _commonUserPropertiesSetter->SetIsAdsBlocker(param.IsAdSkipped);
    const auto verification = co_await WatchOrSkipAd(parent, param.GachaId, param.IsAdSkipped);
    // A skipped advertisement also yields a verification, so only a failed one stops here. The
    // request carries IsAdSkipped beside it to tell the two apart.
    if (!verification) co_return std::nullopt;
    const auto& button = param.ButtonParam;
    co_return co_await Request(
        parent, param.IsUseGachaTicket,
        _useCase->DrawByAd(param.GachaId, button.GachaButtonId, button.IsUseGeneralTicket,
                           verification->VerificationId, verification->VerificationDigest, param.IsAdSkipped,
                           parent->ViewToken()));
}

// What isn't a refusal is everybody's business.
Task<GachaDrawSequence::Result> GachaDrawSequence::Request(Parent parent, bool isTicket,
                                                           Task<remote::GachaDrawResultModel> request) {
    using Warnings = GachaDrawWarningDialogPlayer;
    // C++ allows no co_await in a handler, so the handlers only choose the warning and it is shown
    // after them. The loading is a local of the try block and has gone out of scope by then.
    Task<> (Warnings::*warning)(Parent) = nullptr;
    try {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        co_return co_await std::move(request);
    } catch (const net::GachaNotOpenException&) {
        warning = &Warnings::ShowWarningInvalidDate;
    } catch (const net::GachaLimitPlayException&) {
        warning = &Warnings::ShowWarningLimitPlayCountDialog;
    } catch (const net::GachaCantNotDrawException&) {
        // A refusal over the cost has a dialog for tickets only. With any other cost the warning
        // stays null and the draw ends without a word.
        if (isTicket) warning = &Warnings::ShowWarningNonEnoughTicketDialog;
    } catch (const net::GachaNotEnoughCostException&) {
        if (isTicket) warning = &Warnings::ShowWarningNonEnoughTicketDialog;
    } catch (const net::AdSkipOutOfTermException&) {
        warning = &Warnings::ShowWarningInvalidAdSkip;
    }
    if (warning) co_await (_gachaDrawWarningDialogPlayer.Get()->*warning)(parent);
    co_return std::nullopt;
}

// Advertisements

// Nobody watches one for a draw that can't be made.
Task<bool> GachaDrawSequence::WarnOfEnd(Parent parent, usecases::GachaPlayParam param) {
    // True means that the player was told and the draw must not go on. The date is checked first,
    // so a gacha that is over and also used up shows one dialog, about the date.
    if (_gachaDrawChecker->IsInvalidDateTime(param.EndAt)) {
        co_await _gachaDrawWarningDialogPlayer->ShowWarningInvalidDate(parent);
    } else if (usecases::GachaDrawChecker::IsLimitPlayCount(param.ButtonParam)) {
        co_await _gachaDrawWarningDialogPlayer->ShowWarningLimitPlayCountDialog(parent);
    } else {
        co_return false;
    }
    co_return true;
}

Task<GachaDrawSequence::Verification> GachaDrawSequence::WatchOrSkipAd(Parent parent, std::string gachaId,
                                                                       bool isAdSkip) {
    // Held to the end of the function, so it covers the preparation as well as the advertisement
    // itself.
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    co_await _advertisingCore->ReadStart(parent->ViewToken());
    if (!isAdSkip) co_return co_await PlayAd(parent, gachaId);
    // A skip is still reported as an opened advertisement, marked "ad_skip". The unit is asked for
    // after ReadStart has finished.
    _iaaAnalyzer->SendAdFullScreenContentOpened(_advertisingCore->GetAdUnit(), gachaId, "Reward",
                                                std::nullopt, "ad_skip");
    co_return SSVVerificationData::Empty();
}

Task<GachaDrawSequence::Verification> GachaDrawSequence::PlayAd(Parent parent, std::string gachaId) {
    constexpr auto c_reward = usecases::EnumAdRewardType::Gacha;
    const auto token = parent->ViewToken();
    try {
        co_return co_await _advertisingCore->ShowRewardAd(
            {.RewardType = std::string(EnumText(c_reward)), .RewardId = gachaId},
            _accountGetter->GetUserAccount().UserId, gachaId, c_reward, {}, token);
    } catch (...) {
        // If the view was left, this throws the cancellation on to the caller, and no dialog is
        // opened on a view that is going away.
        token.ThrowIfCancellationRequested();
        // Started without waiting, as a handler can't co_await, and started here because
        // current_exception gives the error only while it is being handled. The caller gets the
        // empty result meanwhile.
        AsyncFlow::Run(_iaaPlayFailedDialogPlayer->PlayDialogAsync(parent, std::current_exception()));
    }
    co_return std::nullopt;
}

}  // namespace game::screens
