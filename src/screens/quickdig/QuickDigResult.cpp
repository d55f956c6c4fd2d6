/*
 * Shows the coins and rewards of a finished quick dig and reveals the rewards one after the other.
 * ViewDidLoad builds and fills the layout, hooks up its callbacks and starts ShowQuickDigResult
 * without waiting for it. That reveal pauses briefly, lays a tap area for skipping, plays the
 * rewards and at last shows the next button. During it the layout's OnRewardOpened leads into
 * Celebrate, which may remove the tap area for a discovery and lay it again afterwards. The reveal
 * and Celebrate share one effect model, in which Celebrate marks what has been celebrated.
 */
#include "screens/quickdig/QuickDigResult.h"

#include "data/view/ExplorerGetEffectModel.h"
#include "data/view/StatusDetailModels.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/INewGetDiscoveryPlayer.h"
#include "screens/survey/RewardsLayout.h"
#include "screens/survey/UIDropRewardList.h"
#include "screens/worldmap/SurveyServices.h"
#include "ui/layouts/StarStampProviders.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/battles/ResultInfos.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

class UILayoutQuickDigResult final : public RewardsLayout {
public:
    void Setup() {
        SetupRewards();
        ShowNextButton(false);
    }
    void SetRewards(std::vector<Model> rewards) { Rewards()->SetData(std::move(rewards)); }
    // The buttons in the reward list follow the same flag as the next button, so Setup turns them
    // off and the end of the reveal turns them on.
    void ShowNextButton(bool isShown) {
        nextButton->SetInteractable(isShown);
        nextButton->GetSceneObject()->SetActive(isShown);
        Rewards()->SetButtonEnable(isShown);
    }
    // Tied to the layout's own cancellation token, so the wait ends with the layout.
    Task<> DelayStartResultAnim() {
        return wait::Seconds(_delayStartResultAnim, false, LoopTiming::Update, GetCancellationToken());
    }

    Serialized<Label> titleText{"titleText"}, descriptionText{"descriptionText"}, coinText{"coinText"};
    Serialized<ui::UIButton> nextButton{"nextButton"};

private:
    Serialized<float> _delayStartResultAnim{"delayStartResultAnim", 0.5f};  // seconds
};
static const Template<UILayoutQuickDigResult> s_quickDigResult{
    "Prefabs/UI/OutGame/QuickDig/UI_Layout_QuickDigResult"};

Task<> QuickDigResultViewController::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutQuickDigResult>(s_quickDigResult.Address(),
                                                                View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The result of a quick dig has no layout");
    _layout->titleText->SetText(Localization::Get("quickdig_title"));
    _layout->descriptionText->SetText(Localization::Get("quick_dig_description"));
    _layout->coinText->SetText(data::UIUtility::NumToString(_args.CoinAmount));
    _layout->SetRewards(Rewards());
    _layout->nextButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onNextQuickDigResult");
    _layout->OnRewardSelected = [this](const Model& reward) { RunBlocking(ShowDetail(reward)); };
    _layout->OnRewardOpened = [this](Model reward, CancellationToken token) {
        return Celebrate(std::move(reward), std::move(token));
    };
    // Started last, when texts, rewards and callbacks are in place, and not awaited, so loading
    // finishes while the reveal still plays.
    AsyncFlow::Run(ShowQuickDigResult());
}
// Covers a window that goes away in the middle of the reveal. After a full reveal the tap area has
// already been destroyed once by ShowQuickDigResult.
void QuickDigResultViewController::ViewDidUnload() {
    _tapArea->DestroyTapArea();
    CommonWindow::ViewDidUnload();
}

std::vector<data::UIPlacementIconModel> QuickDigResultViewController::Rewards() const {
    std::vector<Model> rewards;
    for (auto& reward : _translator->TranslateToUIPlacementIconModels(_args.DisplayObtainInfos)) {
        // An info without a model is dropped and the order of the others stays: three infos of
        // which one translates to nothing give two rewards.
        if (reward) rewards.push_back(std::move(*reward));
    }
    return rewards;
}

Task<> QuickDigResultViewController::ShowQuickDigResult() {
    co_await _layout->DelayStartResultAnim();
    // Laid only after the delay, so a tap during the first pause skips nothing.
    CreateSkipTapArea();
    co_await _layout->PlayOpenRewards(_args.EffectModel);
    _layout->ShowNextButton(true);
    _tapArea->DestroyTapArea();
}
void QuickDigResultViewController::CreateSkipTapArea() {
    // Holds the layout rather than this window and tests it, as a tap may come when the layout is
    // gone.
    _tapArea->CreateSkipTapArea([layout = _layout] {
        if (layout) layout->DoSkip();
    });
}

// Discovery goes before rank-up, so a reward gets at most one of the two. An item that is due a
// discovery is marked as read but gets no discovery screen.
Task<> QuickDigResultViewController::Celebrate(Model reward, CancellationToken token) {
    auto& effects = *_args.EffectModel;
    if (effects.IsPlayDiscoveryEffect(reward.MasterId)) {
        effects.MarkAsRead(reward.MasterId, reward.Rank);
        if (reward.UIIconType != UIIconType::Item) co_await Discover(std::move(reward), std::move(token));
    } else if (effects.IsPlayRankUpEffect(reward.MasterId, reward.Rank)) {
        // Read before MarkAsRead, because marking changes the model that the count comes from.
        const int stars = effects.GetRankUpStarCount(reward.MasterId, reward.Rank);
        effects.MarkAsRead(reward.MasterId, reward.Rank);
        co_await _starEffects->CreateAndAppear(_layout->GetDropPosition(reward), stars, token,
                                               _layout->GetSceneObject());
    }
}

// The screen that shows it takes the taps meanwhile.
Task<> QuickDigResultViewController::Discover(Model reward, CancellationToken token) {
    _tapArea->DestroyTapArea();
    co_await _newGetDiscoveryPlayer->CreateLazyPlayer()->PlayDiscovery(this, reward.DioramaPlacementType(),
                                                                       reward.UniqueId, token);
    // If the window was cancelled during the discovery, this leaves before a new tap area is laid
    // over whatever comes next.
    token.ThrowIfCancellationRequested();
    CreateSkipTapArea();
}

// Items are looked up by their master id, other rewards by the unique id of the very piece
// obtained. WithoutResult drops what the status screen returns, so both branches give the same
// kind of task.
Task<> QuickDigResultViewController::ShowDetail(Model reward) {
    if (reward.UIIconType == UIIconType::Item) {
        return _commonWireFrame->ToItemDetail(
            this, _detailEntryModelCreator->CreateForItemFromItemId(reward.MasterId), false);
    }
    return wait::WithoutResult(
        _commonWireFrame->ToStatusDetail(this,
                                         _detailEntryModelCreator->CreateForPlacementFromUserId(
                                             reward.DioramaPlacementType(), reward.UniqueId),
                                         data::StatusDetailEffectOption{.IsDisableFavorite = true}));
}

}  // namespace game::screens
