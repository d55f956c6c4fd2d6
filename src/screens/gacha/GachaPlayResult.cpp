/*
 * Shows what a draw has brought and leads to the next one. ViewDidLoad fills the icons, the
 * buttons and the mileage. ViewDidAppear then brings out the icons one after the other, with stars
 * for those still unread, and goes on to the tutorial or, after a draw by advertisement, to the
 * guide about skipping. The icons get their touch handler only when all of them are out. A touch
 * on the draw button passes the checks of date, play count and tickets before the draw sequence
 * takes over.
 */
#include "screens/gacha/GachaPlayResult.h"

#include "data/master/ConstAccessors.h"
#include "framework/localization/Localization.h"
#include "platform/task/Waits.h"
#include "screens/gacha/GachaDrawSequence.h"
#include "screens/gacha/GachaDrawWarningDialogPlayer.h"
#include "screens/gacha/GachaParts.h"
#include "screens/gacha/GachaTutorials.h"
#include "screens/gacha/GachaViewModelTranslator.h"
#include "screens/gacha/UILayoutGachaPlayResult.h"
#include "screens/routing/GachaWireFrames.h"
#include "screens/routing/ICommonWireFrame.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/layouts/StarStampProviders.h"
#include "ui/tutorial/UIPartsScreenButton.h"
#include "ui/widgets/UIButton.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/gacha/GachaDrawChecker.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

Task<> GachaPlayResultViewController::ViewDidLoad() {
    _layout = co_await UILayoutGachaPlayResult::Create(View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The result of a draw has no layout");
    _layout->drawButton->SetButtonEvent({this, Tapped([this] { return OnDraw(); })});
    _layout->backButton->SetButtonEventWithCancel(
        {this, Tapped([this] { return _gachaWireFrame->ToGachaTop(_param.GachaId); })},
        "onBackGachaPlayResult");
    _layout->gachaMileage->Init({this, Tapped([this] { return OnMileageClicked(); })});
    co_await _layout->SetUpDrawResultIcons(_param.ResultIconModels, _param.BonusIconModels, ViewToken());
    ShowDrawButton();
    // The tutorial leads to the back button, so the next draw and, below, the mileage are kept out
    // of sight.
    _layout->drawButton->GetSceneObject()->SetActive(!_tutorial);
    _layout->SetGachaMileage(
        _param.HasMileage && !_tutorial, _param.MileageValue, _param.MileageMaxValue,
        Localization::Get("gacha_mileage_level", _param.MileageValue, _param.MileageMaxValue));
}

// It can be touched although it is grey, and then says why.
void GachaPlayResultViewController::ShowDrawButton() {
    const auto& button = _param.ButtonParam;
    // Uses the same cost, draw count and end date as the checks in OnDraw, which then name the
    // reason.
    const bool isDisabled = _gachaDrawChecker->IsDisableGachaDraw(button, button.GetCostId(*_mstConst),
                                                                  _param.GachaDrawCount, _param.EndAt);
    _layout->SetRemaining(
        GachaViewModelTranslator::GetBalloonTxt(button.PolicyType, button.LimitPlayCount, button.PlayCount),
        isDisabled);
    _layout->drawButton->SetGrayOut(isDisabled);
    _layout->drawButton->SetText(Localization::Get("gacha_result_draw_count_title", _param.GachaDrawCount));
}

// The results

Task<> GachaPlayResultViewController::ViewDidAppear() {
    // The tutorial and the guide wait for the icons, so neither covers them while they come out.
    co_await PlayResult();
    if (_tutorial) {
        RunBlocking(_tutorial->Play(_layout->backButton, ViewToken()));
    } else if (_param.ButtonParam.IsAd() && !_param.IsAdSkipped) {
        co_await _adSkipGuide.ShowIfNecessary(this);
    }
}
Task<> GachaPlayResultViewController::ViewWillDisappear(bool) {
    // Undoes the scale of 0.5 that GachaPlayViewController sets for the performance.
    _bgmPlayer->ResetBgmVolumeScale();
    return {};
}

Task<> GachaPlayResultViewController::PlayResult() {
    const auto token = ViewToken();
    {
        // Held only for this inner block: the area for skipping is released when the block ends,
        // before the icons take touches of their own.
        const auto skip = _layout->screenButton->AutoReleaseShow([layout = _layout] {
            if (layout) layout->SkipResultIcons();
        });
        for (size_t i = 0; i < _layout->Count(); ++i) {
            ui::PlaySystemSe("gacha_result_icon");
            _layout->ShowIcons(i);
            // Awaited inside the loop, so the next icon doesn't come before the stars of this one
            // have appeared.
            co_await PlayGetStarEffect(i);
            co_await _layout->WaitResultIconPlayTime(token);
        }
        co_await _layout->WaitShowButtonDelayTime(token);
    }
    // The id is moved on into a coroutine that goes on after this function has returned.
    _layout->PlayIconEffects([this](DioramaPlacementType type, std::string uniqueId) {
        RunBlocking(OnIconClicked(type, std::move(uniqueId)));
    });
    _layout->PlayShowButton();
}

// For whom the performance hasn't celebrated.
Task<> GachaPlayResultViewController::PlayGetStarEffect(size_t index) {
    // PlayResult counts the icons of the layout, not the results. With 10 results, an index of 10
    // ends here.
    if (index >= _param.ResultIconModels.size()) co_return;
    const auto& result = _param.ResultIconModels[index];
    auto& effects = _param.EffectModel;
    if (!effects.IsEffectTarget(result.MasterId, result.Rank)) co_return;
    const int starCount = effects.GetRankUpStarCount(result.MasterId, result.Rank);
    // Marked before the waits below, in the same model that was checked above, so the stars for
    // this id and rank aren't due a second time.
    effects.MarkAsRead(result.MasterId, result.Rank);
    // Puts a pause between showing the icon and reading its position.
    co_await wait::Yield();
    co_await _starEffects->CreateAndAppear(_layout->GetIconPosition(index), starCount, ViewToken(),
                                           View()->GetSceneObject());
}

// Touches

Task<> GachaPlayResultViewController::OnDraw() {
    const auto& button = _param.ButtonParam;
    // The first check that fails picks the warning, so a draw that has ended says so even if
    // tickets are short as well. Nothing is drawn in these cases.
    if (_gachaDrawChecker->IsInvalidDateTime(_param.EndAt))
        return _gachaDrawWarningDialogPlayer->ShowWarningInvalidDate(this);
    if (_gachaDrawChecker->IsLimitPlayCount(button))
        return _gachaDrawWarningDialogPlayer->ShowWarningLimitPlayCountDialog(this);
    if (_gachaDrawChecker->IsOverCostTicket(button, button.GetCostId(*_mstConst), _param.GachaDrawCount))
        return _gachaDrawWarningDialogPlayer->ShowWarningNonEnoughTicketDialog(this);
    // The function holds the layout and not this, and checks it, as the draw sequence decides when
    // to call it.
    return _drawSequence->Draw(this, _param, [layout = _layout] {
        if (layout) layout->SetEnableDrawButton(false);
    });
}

Task<> GachaPlayResultViewController::OnMileageClicked() {
    ui::PlaySystemSe("sys_pop_open");
    return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
        this, Localization::Get("gacha_mileage_rule_title"),
        Localization::Get("gacha_mileage_rule_description_3_1_0"));
}

Task<> GachaPlayResultViewController::OnIconClicked(DioramaPlacementType type, std::string uniqueId) {
    // Looked up by the player's own id, unlike the window of the performance, which builds its
    // entry from the master id at level 1.
    co_await _commonWireFrame->ToStatusDetail(
        this, _detailEntryModelCreator->CreateForPlacementFromUserId(type, uniqueId), false, false);
}

}  // namespace game::screens
