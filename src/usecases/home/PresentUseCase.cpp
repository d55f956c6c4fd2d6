/*
 * Keeps the player's presents in a shared store and remembers where the next page begins. The
 * first page either joins the pages already seen or replaces them; later pages are added behind.
 * The position is an id and not a number, so whenever presents leave the box it must be moved to
 * one that is still there.
 */
#include "usecases/home/PresentUseCase.h"

#include <algorithm>
#include <limits>

#include "data/master/ConstAccessors.h"
#include "data/user/UserHolders.h"
#include "net/serialize/TimeProvider.h"

namespace game::usecases {

PresentUseCase::Presents PresentUseCase::All() const {
    return _userPresentGroups->GetCountPresents(std::numeric_limits<int>::max());
}
// Sends nothing; it only picks the presents, whose ids the caller can then pass to
// RequestReceivePresent.
PresentUseCase::Presents PresentUseCase::RequestReceivePresentAll() const {
    return _userPresentGroups->GetCountPresents(_mstConst->GetValue("PRESENT_RECEIVE_LIMIT_COUNT", 0));
}

void PresentUseCase::Turn(const remote::PresentListPostDefaultModel& page) {
    _isLast = page.IsLast;
    // An empty page has no last present, so the former position stays.
    if (!page.UserPresents.empty()) _lastPresentId = page.LastPresentId;
}

Task<> PresentUseCase::RequestFirstPresentList(Ptr<remote::IPresentListHandler> handler,
                                               CancellationToken token) {
    const auto page = co_await handler->Get(std::move(token));
    auto seen = All();
    std::erase_if(seen, [now = _timeProvider->TimeOffset()](const auto& present) {
        return present.ExpireAtOffset() <= now;
    });
    // Later pages stay where this one reaches those that were seen.
    const auto end = page.UserPresents.empty() || page.IsLast
                         ? seen.end()
                         : std::ranges::find(seen, page.UserPresents.back().Id, &data::UserPresent::Id);
    // Seen A B C D and a new page N A B meet at B, which gives N A B C D. The last-page flag stays
    // too, since it belongs to the old pages.
    if (end != seen.end()) {
        auto all = page.UserPresents;
        // Skips what the new page already holds, so no present appears twice.
        std::copy_if(end + 1, seen.end(), std::back_inserter(all), [&page](const auto& present) {
            return std::ranges::find(page.UserPresents, present.Id, &data::UserPresent::Id) ==
                   page.UserPresents.end();
        });
        co_return Keep(std::move(all));
    }
    // No overlap, or the whole box in one page: start over with this page alone.
    Turn(page);
    _userPresentGroups->Put(page.UserPresents);
}

void PresentUseCase::Keep(Presents left) {
    // If D was the position and has left A B C D, the next page follows C.
    if (std::ranges::find(left, _lastPresentId, &data::UserPresent::Id) == left.end())
        _lastPresentId = left.empty() ? std::string() : left.back().Id;
    _userPresentGroups->Put(std::move(left));
}

Task<PresentUseCase::Presents> PresentUseCase::RequestNextPresentList(CancellationToken token) {
    if (_isLast) co_return Presents();
    const auto handler = _presentRemoteLogic->RequestPresentList(_lastPresentId, token);
    auto page = co_await handler->Get(token);
    Turn(page);
    // Added before the move below empties the page.
    _userPresentGroups->Add(page.UserPresents);
    co_return std::move(page.UserPresents);
}

Task<PresentUseCase::Received> PresentUseCase::RequestReceivePresent(std::vector<std::string> presentIds) {
    auto response = co_await _presentRemoteLogic->PresentReceivePost(std::move(presentIds));
    auto effects = _grantReceiver->Receive(GrantOf(response), services::EcosystemChangeReason::Present);
    auto left = All();
    // Goes by the ids the server confirms, not by those requested, so a present it didn't hand out
    // stays in the box.
    std::erase_if(left, [&](const auto& present) {
        return std::ranges::find(response.ReceivedPresentIds, present.Id) !=
               response.ReceivedPresentIds.end();
    });
    Keep(std::move(left));
    co_return Received{std::move(response), std::move(effects)};
}

}  // namespace game::usecases
