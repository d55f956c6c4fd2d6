/*
 * Opens the status detail from either a ready entry model or a user-data id. Both ways meet in
 * Play, which leaves the presentation and its result to the common wire frame.
 */
#include "scenes/routing/StatusDetailPlayer.h"

#include "screens/routing/ICommonWireFrame.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::scenes {

Task<StatusDetailPlayer::Result> StatusDetailPlayer::PlayFromUserData(
    Parent parent, DioramaPlacementType dioramaPlacementType, std::string uniqueId, bool isDiscovery,
    bool isDisableFavorite) {
    // The id is turned into an entry model first, so both entry points behave alike from here on.
    // The two flags pass through unchanged.
    return Play(std::move(parent),
                _detailEntryModelCreator->CreateForPlacementFromUserId(dioramaPlacementType, uniqueId),
                isDiscovery, isDisableFavorite);
}

Task<StatusDetailPlayer::Result> StatusDetailPlayer::Play(Parent parent,
                                                          std::shared_ptr<data::IDetailEntryModel> entryParam,
                                                          bool isDiscovery, bool isDisableFavorite) {
    return _commonWireFrame->ToStatusDetail(std::move(parent), std::move(entryParam), isDiscovery,
                                            isDisableFavorite);
}

}  // namespace game::scenes
