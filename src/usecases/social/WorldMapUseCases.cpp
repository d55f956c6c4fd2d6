/*
 * Awaits the world map answer from the remote logic and hands on just its list of areas.
 */
#include "usecases/social/WorldMapUseCases.h"

#include "remote/worldmap/WorldMapRemoteLogic.h"

namespace game::usecases {

Task<std::vector<data::UserArea>> WorldMapAreaUseCase::GetWorldMapAreas(CancellationToken token) {
    co_return (co_await _worldMapAreaRemoteLogic->GetWorldMapAreaListGet(std::move(token))).UserAreas;
}

}  // namespace game::usecases
