/*
 * Passes requests for rankings, event portals and season rewards on to the remote logic, and
 * fetches the duel's portal and ranking ahead of time. The setup waits for a valid player,
 * replaces both handlers, and then asks for the portal before the ranking, since the portal's
 * answer can change the season. It notes when it asked, so that the conditional setup asks at most
 * once a day after that.
 */
#include "usecases/social/EventUseCases.h"

#include "data/master/GameDay.h"
#include "data/user/UserManager.h"
#include "net/serialize/TimeProvider.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "world/map/RotationDuelBattleHeldInfo.h"

namespace game::usecases {

Task<remote::RankingPostDefaultModel> RankingUseCase::Fetch(std::string eventSummaryId,
                                                            CancellationToken token) {
    return _remoteLogic->FetchRanking(std::move(eventSummaryId), std::move(token));
}
Task<remote::RankingPostDefaultModel> RankingUseCase::FetchRotationDuelBattle(
    std::string autoNumberingEventId, CancellationToken token) {
    return _remoteLogic->FetchRotationDuelBattleRanking(std::move(autoNumberingEventId), {},
                                                        std::move(token));
}

Task<remote::HarvestFestivalEventPostDefaultModel> HarvestFestivalPortalUseCase::Fetch(
    std::string eventSummaryId, CancellationToken token) {
    return _remoteLogic->FetchHarvestFestivalEvent(std::move(eventSummaryId), std::move(token));
}

Task<remote::EventRewardDialogDefaultModel> EventRewardDialogUseCase::EventReceiveSeasonRewardPost(
    std::string autoNumberingEventId, CancellationToken token) {
    return _remoteLogic->RotationDuelBattleReceiveSeasonRewardPost(std::move(autoNumberingEventId),
                                                                   std::move(token));
}

Task<> DuelBattleHandlerCache::SetupHandler(CancellationToken token) {
    const auto hasPlayer = [] {
        const auto userManager = data::UserManager::GetInstance();
        return userManager && userManager->IsValid();
    };
    // Goes on at once when the player is already there, without waiting for an update.
    if (!hasPlayer()) co_await wait::Until(hasPlayer, LoopTiming::Update, token);
    // Replaced before the tutorial is checked, so the getters give handlers even while duels are
    // closed.
    _duelBattlePortalHandler = remote::DuelBattlePortalHandler::Create();
    _rankingListHandler = remote::RotationDuelBattleListHandler::Create();
    if (!_tutorialFreeTrigger->IsActiveRotationDuelBattleOpen() &&
        !_tutorialFreeTrigger->IsCompleteRotationDuelBattleOpen())
        co_return;
    // Noted before the requests go out, so one that fails still counts as today's. When duels were
    // closed this point isn't reached, and a later call may try again.
    _hasAsked = true;
    _askedAt = _timeProvider->TimeOffset();

    // Another setup may put others in their place meanwhile.
    const auto portal = _duelBattlePortalHandler;
    const auto ranking = _rankingListHandler;
    // Started without waiting for it; the answer is collected from the handler on the next line.
    AsyncFlow::Run(portal->StartPost(token));
    const auto season = (co_await portal->Get(token)).AutoNumberingEventId;
    // Must come before the ranking is requested, which reads its event id from _heldInfo. An empty
    // season leaves the schedule as it is.
    if (_season && _season->IsNextOpen() && !season.empty()) _season->SwitchNextSchedule(season);
    AsyncFlow::Run(ranking->StartPost(_heldInfo->AutoNumberingEventId(), token));
    co_await ranking->Get(token);
}

Task<> DuelBattleHandlerCache::SetupHandlerIfNecessary(CancellationToken token) {
    if (!HasAskedToday()) co_await SetupHandler(std::move(token));
}

bool DuelBattleHandlerCache::HasAskedToday() const {
    // The limit is the end of the day of the last request, not a span of 24 hours: after asking
    // one hour before it, this holds for one hour.
    return _hasAsked && _timeProvider->TimeOffset() < data::EndOfDay(_askedAt);
}

}  // namespace game::usecases
