/*
 * Runs the page of the explorer's power: it fills the layout from the player's fund pass, answers
 * the taps and hands out the rewards that wait. Collecting gathers the ids from the current view
 * model, posts them to the server, plays the effects, shows the windows and then rebuilds the list
 * from the renewed pass. Level and team power are read before the request and again after it,
 * since the windows and effects show the difference. On unload, whether anything is left to
 * collect goes to the badges outside the page.
 */
#include "screens/power/SearchBonusPresenter.h"

#include "data/user/UserFundPasses.h"
#include "data/user/UserManager.h"
#include "data/user/UserPictureBooks.h"
#include "data/view/DetailEntries.h"
#include "framework/async/AsyncFlow.h"
#include "framework/scenes/BackButton.h"
#include "framework/scenes/SceneTransition.h"
#include "net/api/ServerErrors.h"
#include "screens/formation/FormationTeamPowerCalculator.h"
#include "screens/power/ExplorerTutorialPlayer.h"
#include "screens/power/SearchBonusTutorial.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/TabWireFrames.h"
#include "screens/windows/NewGetDiscoveryPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/engagement/SearchBonusUseCase.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::screens {

using Presenter = SearchBonusPresenter;

// Read afresh at each call, as collecting changes it. Without player parameters it counts as 0.
static int64_t LastReceivedLevel() {
    const auto& player = data::UserManager::GetInstance()->Parameter;
    return player ? player->LastReceiveExplorerPowerFundPassLevel : 0;
}

void Presenter::Run(Task<> task) {
    AsyncFlow::Run(std::move(task), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
CancellationToken Presenter::ViewToken() const { return _viewController->ViewToken(); }

// ---- the screen

void Presenter::OnInitialize() {
    UpdateRewardList(_useCase->FindExplorerTrainingFundPass(), true);
    _viewController->Layout()->SetPictureBookButtonBadge(_userPictureBooks->HasBadge());
}

void Presenter::UpdateRewardList(std::shared_ptr<const data::UserFundPass> userFundPass,
                                 bool isNeedUpdateScroll) {
    // Without a usable pass the page keeps what it shows, and the id and view model stay as they
    // were.
    if (!userFundPass || userFundPass->FundPassId.empty()) return;
    _fundPassId = userFundPass->FundPassId;
    auto viewModel = _viewModelCreator->CreateUISearchViewModel(*userFundPass);
    if (!viewModel) return;
    _viewModel = *std::move(viewModel);
    const auto layout = _viewController->Layout();
    // The flags are opposites. The first fill is no rebuild and scrolls to the focus row; the
    // refresh after collecting is a rebuild and leaves the player's scroll position alone.
    layout->SetSearchBonusViewModel(_viewModel, !isNeedUpdateScroll);
    if (isNeedUpdateScroll) layout->Track()->SetCollectionViewScroll(_viewModel.FocusRowIndex);
}

// The tutorial is injected only optionally. Where there is one, it takes the place of the welcome.
void Presenter::OnAppear() { Run(_tutorial ? _tutorial->Play(this, _viewController->Layout()) : Welcome()); }

// Nobody gets here before the lesson that opens the tab.
Task<> Presenter::Welcome() {
    if (_tutorialFreeTrigger->IsCompleteExplorerPowerStart())
        co_return co_await _explorerTutorialPlayer->PlayExplorerTutorialAsync();
    co_await _globalMenuWireFrame->ToHome(co_await _explorerTrainingWireFrame->CreateTransition());
}

void Presenter::OnUnload() {
    // Uses the last view model, so the badges show what is still uncollected as the player leaves.
    _worldMapBadges->ExplorerTrainingBadge = CanReceive();
    const auto menus = ui::GameUIManager::GetInstance(false);  // at the program's end it may have gone first
    if (menus && menus->GlobalMenuUIPresenter)
        menus->GlobalMenuUIPresenter->SetBadgeEnable(ui::GlobalUICategory::ExplorerTraining, CanReceive());
}

void Presenter::OnCellIconClick(data::EnumItemType itemType, std::string itemId,
                                std::string vignetteParameterId) {
    const auto entry =
        _detailEntryModelCreator->CreateDetailEntryModel(itemType, itemId, vignetteParameterId);
    const bool hasStatus =
        itemType == data::EnumItemType::Character || itemType == data::EnumItemType::Ornament;
    // The status window's task has a result that nobody needs here. Dropping it gives both
    // branches the same type, which the conditional operator requires.
    Run(hasStatus ? wait::WithoutResult(_commonWireFrame->ToStatusDetail(_viewController, entry, false, true))
                  : _commonWireFrame->ToItemDetail(_viewController, entry, false));
}
void Presenter::OnInfo() {
    Run(_explorerTutorialPlayer->Explain("dlg_tutorial_tips_msg_explorer_power_1_from_info"));
}
void Presenter::OnPictureBook() { Run(_globalMenuWireFrame->ToPictureBookAreaList()); }
void Presenter::OnDetail() {
    // Passes no earlier level, so the window shows the totals and not a gain.
    Run(_explorerTrainingWireFrame->ToExplorerTrainingDetail(_viewController, LastReceivedLevel()));
}

// ---- rewards

void Presenter::OnCollectAll() { AsyncFlow::Run(CollectAll()); }

// Reads only the current view model, so it finds what the page shows. Rows that aren't reached are
// passed over, and the slots of the others are asked with the gold pass taken into account.
Presenter::Rewards Presenter::FindRewards() const {
    Rewards rewards;
    for (const auto& row : _viewModel.GroupViewModel) {
        if (!row.IsReached) continue;
        for (const auto& slot : row.CompositeRewardIconViewModels) {
            if (!slot.CanReceive(_viewModel.HasGoldPass)) continue;
            rewards.Ids.push_back(slot.RewardId());
            rewards.HasBuff |= slot.IsBuffItem();
            // A slot without an icon model still counts with its id, but adds no info.
            if (const auto& item = slot.RewardIconViewModel) {
                // Only characters and ornaments report their level; other items go in with 0.
                const bool hasLevel = item->RewardItemType == data::EnumItemType::Character ||
                                      item->RewardItemType == data::EnumItemType::Ornament;
                rewards.Infos.push_back({item->RewardItemType, item->RewardItemId,
                                         hasLevel ? item->RewardItemLevel : 0, item->RewardItemNum});
            }
        }
    }
    return rewards;
}

// OnCollectAll starts this without Run, whose touch lock would also keep the player from tapping
// the skip button.
Task<> Presenter::CollectAll() {
    auto rewards = FindRewards();
    // Leaves before anything is locked or shown, so a call with nothing to collect has no effect.
    if (rewards.Ids.empty()) co_return;
    const CancellationTokenSource skip;
    // This handle and the footer's live until the coroutine ends. They are therefore released
    // after success and failure alike, and in the latter case only once the failure has been
    // shown.
    const auto skipButton = _viewController->Layout()->StartSkipButton([skip] { skip.Cancel(); });
    const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    const auto footerLock = footer ? footer->ForceButtonInteractableAll(false) : nullptr;
    _sePlayer->PlaySe(ui::SystemSeCue::sys_tap_01).Forget();
    // Takes the exception as a value, because co_await isn't allowed inside a catch block.
    const auto failure = co_await wait::Outcome(Collect(std::move(rewards), skip.Token()));
    if (failure) co_await ShowReceiveFailure(failure);
}

Task<> Presenter::Collect(Rewards rewards, CancellationToken skipToken) {
    const auto token = ViewToken();
    // Both have to be read before the request, or there would be nothing to compare the new state
    // with.
    const auto levelBefore = LastReceivedLevel();
    const int powerBefore = _formationTeamPowerCalculator->CalcPowerCurrentFormation();
    usecases::FundPassRewards::Collected collected;
    {
        // The inner block ends the loading display before the effects start.
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        collected = co_await _useCase->RankUpPassReceivePostRequest(  // it counts whoever leaves meanwhile
            _fundPassId, rewards.Ids, std::move(rewards.Infos), GlobalTask::GetCancellationToken());
    }
    // Whoever has left the page keeps the rewards but gets no effects or windows; the layout
    // mustn't be touched from here on.
    token.ThrowIfCancellationRequested();
    const auto layout = _viewController->Layout();
    {
        const BackButtonHold hold;  // the windows that tell of the rewards are still to come
        // Two tokens with different reach: skipping concerns this effect alone, while the view's
        // token also goes to the effect after it.
        co_await layout->Track()->PlayGetEffect(std::move(rewards.Ids), std::move(skipToken), token);
        const int power = _formationTeamPowerCalculator->CalcPowerCurrentFormation();
        // Equal power plays nothing; a rise from 1000 to 1200 plays from the old number to the new
        // one.
        if (power > powerBefore) co_await layout->StartBuffUpEffect(powerBefore, power, token);
    }
    // The ids have been moved away by now, but the flag is a plain bool and still holds. With
    // level 3 before and 5 now, the window shows what 5 has more than 3.
    if (rewards.HasBuff) {
        co_await _explorerTrainingWireFrame->ToExplorerTrainingDetail(_viewController, levelBefore,
                                                                      LastReceivedLevel());
    }
    co_await _rewardWindows.ShowObtained(_viewController, collected.Response.DisplayObtainInfos,
                                         collected.EffectModel, collected.Response.AddPresentNum);
    token.ThrowIfCancellationRequested();  // the game may have ended over a window
    // Fetches the pass again, since the one from before the request still has the rewards as
    // uncollected.
    UpdateRewardList(_userFundPasses->GetCurrentFundPass(_fundPassId), false);
}

// Not a coroutine itself: each handler returns the task of a dialog, and the caller awaits it
// outside the catch block. Rethrowing is what lets the handlers tell the exceptions apart by type,
// with a full inventory getting an offer to make room.
Task<> Presenter::ShowReceiveFailure(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const net::ItemNotReceiveByOverLimitException&) {
        _sePlayer->PlaySe(ui::SystemSeCue::sys_pop_open).Forget();
        return _inventoryRoom.OfferInTab(_viewController, true);
    } catch (...) {
        return _presentDrawWarningDialogPlayer->Explain(failure, _viewController);
    }
}

}  // namespace game::screens
