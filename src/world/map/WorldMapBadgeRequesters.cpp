/*
 * Asks the server which badges to show, on some of the calls only, and tells it when one is to be
 * set.
 */
#include "world/map/WorldMapBadgeRequesters.h"

#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::world {

Task<std::optional<remote::WorldCheckBadgePostDefaultModel>>
WorldMapCheckBadgeRequester::RequestCheckBadgeWithSkipControl(CancellationToken token) {
    // If DoRequestInTimes is 3, the first, fourth and seventh calls ask and those between return
    // nothing.
    if (_currentRequestTimes >= DoRequestInTimes) _currentRequestTimes = 0;
    if (_currentRequestTimes++ != 0) co_return std::nullopt;
    try {  // what has a mark already needs no question
        co_return co_await _worldMapRemoteLogic->WorldCheckBadgePost(
            !_badges->MissionBadge, !_badges->FriendBadge, !_badges->PresentBadge, !_badges->PictureBookBadge,
            !_badges->GachaBadge, !_badges->DigMileageBadge, std::move(token));
    } catch (const std::exception&) {
        // A failure looks like a skipped call. It has been counted already, so the next request
        // waits its usual turn.
        co_return std::nullopt;
    }
}

Task<remote::WorldSetBadgePostDefaultModel> WorldMapSetBadgeRequester::RequestSetBadge(
    data::EnumBadgeType badgeType, CancellationToken token) {
    return _worldMapRemoteLogic->WorldSetBadgePost(static_cast<int>(badgeType), std::move(token));
}

}  // namespace game::world
