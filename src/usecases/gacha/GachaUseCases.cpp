/*
 * Sends draws to the server and stores what they bring. Both kinds of draw share CommonSequence,
 * which waits for the answer, pauses the notifications of characters and ornaments, and then
 * receives the grant. Detached timers resume the notifications later, so the result returns
 * without waiting for them. FetchList loads the gacha list and stores the mileage points that come
 * with it.
 */
#include "usecases/gacha/GachaUseCases.h"

#include "data/user/OwnedCopies.h"
#include "data/user/UserItems.h"
#include "framework/async/Cancellation.h"
#include "platform/task/Waits.h"
#include "usecases/common/Grants.h"
#include "world/map/WorldMapContracts.h"

namespace game::usecases {

static constexpr float c_performance = 5;  // seconds

Task<remote::GachaDrawResultModel> GachaPlayResultUseCase::Draw(std::string gachaId,
                                                                std::string gachaButtonId,
                                                                bool isUseGeneralTicket,
                                                                CancellationToken token) {
    return CommonSequence(_gachaRemoteLogic->GachaDraw(std::move(gachaId), std::move(gachaButtonId),
                                                       isUseGeneralTicket, std::move(token)));
}

Task<remote::GachaDrawResultModel> GachaPlayResultUseCase::DrawByAd(
    std::string gachaId, std::string gachaButtonId, bool isUseGeneralTicket, std::string verificationId,
    std::string verificationDigest, std::optional<bool> isAdSkip, CancellationToken token) {
    return CommonSequence(_gachaRemoteLogic->GachaDrawByAd(
        std::move(gachaId), std::move(gachaButtonId), isUseGeneralTicket, std::move(verificationId),
        std::move(verificationDigest), isAdSkip, std::move(token)));
}

Task<remote::GachaDrawResultModel> GachaPlayResultUseCase::CommonSequence(
    Task<remote::GachaDrawPostDefaultModel> request) {
    // If the request throws, nothing below runs: no notification is paused and no grant received.
    auto answer = co_await std::move(request);
    auto grant = GrantOf(answer);
    // The mileage points come beside the grant, so they are added to it and received together with
    // the other items.
    if (answer.UserMileagePointItem) grant.UserItems.push_back(*answer.UserMileagePointItem);
    // Must come before Receive, or listeners would hear of the new characters before the
    // performance has shown them.
    HoldNotifications();
    auto effects = _grantReceiver->Receive(grant, services::EcosystemChangeReason::Gacha);
    _worldMapCheckBadgeRequesterReset->ResetSkipCounter();
    // The answer is moved from only now, after the grant was built from it.
    co_return remote::GachaDrawResultModel{std::move(answer.DrawResults), std::move(answer.GachaButtons),
                                           std::move(effects)};
}

// The screen that has drawn may be gone by then.
template <class Store>
static Task<> ResumeAfterPerformance() {
    // The global token, not that of the draw: if leaving the screen cancelled this wait, the
    // notifications would stay paused.
    co_await wait::Seconds(c_performance, false, LoopTiming::Update, GlobalTask::GetCancellationToken());
    Store().ResumeAndNotify();
}

void GachaPlayResultUseCase::HoldNotifications() const {
    _userCharacters->PauseNotification();
    _userOrnaments->PauseNotification();
    // The timers start before the grant is received, so they run even if receiving it fails. The
    // five seconds count from here, not from the start of the animation.
    ResumeAfterPerformance<data::UserCharacters>().Forget();
    ResumeAfterPerformance<data::UserOrnaments>().Forget();
}

Task<remote::GachaListGetDefaultModel> GachaTopUseCase::FetchList(
    Ptr<remote::IGachaListHandler> gachaListHandler, CancellationToken token) {
    // Without a handler the list is empty and no request is made.
    if (!gachaListHandler) co_return {};
    auto list = co_await gachaListHandler->Get(std::move(token));
    if (list.UserGachaMileagePointItem) _userItems->AddAndUpdate(*list.UserGachaMileagePointItem);
    co_return list;
}

}  // namespace game::usecases
