/*
 * Declares the one object through which the home screen reaches stamina, ship, shop, dungeons and
 * badges. Its dependencies are injected, and it holds no state besides them, so results of its
 * calls live in those shared stores.
 */
#pragma once

#include "data/records/ActionLog.h"
#include "data/user/PlayerGetters.h"
#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"
#include "remote/worldmap/ActionLogModels.h"
#include "remote/worldmap/WorldMapModels.h"
#include "usecases/home/Stamina.h"

namespace game::data {
class GameResultHolder;
class UserDungeons;
class UserPictureBooks;
}  // namespace game::data
namespace game::remote {
class ActionLogRemoteLogic;
struct IShipDataStorage;
struct IShipRepository;
}  // namespace game::remote
namespace game::world {
class WorldMapBadgeCollection;
struct IShip;
struct IUserShipPositionGetter;
struct IWorldMapCheckBadgeRequester;
struct IWorldSecretAreaInfoRequester;
}  // namespace game::world

namespace game::usecases {

class InformationReadDateTimeStorage;
struct IMarketplaceGetter;

// What the home screen asks for.
class HomeUseCase final : public Object {
public:
    // A snapshot of the moment; it has to be asked for again to show recovery.
    StaminaModel GetStaminaInfo() const;
    Task<> ActionLogSetShared(std::string userId, std::string friendUserId, std::string actionId);
    // A coroutine, so the reaction is taken by value and outlives the wait. The ship may be null.
    Task<remote::ActionLogGetRewardPostDefaultModel> ObtainReward(Ptr<world::IShip> ship,
                                                                  data::UserRewardReaction userRewardReaction,
                                                                  CancellationToken token);
    // How long the pack that goes next stays in the shop; none unless it goes within a day.
    std::optional<std::string> GetShopPackTime() const;
    void SetShipPosition();  // remembers where the player's ship lies
    // Also merges the returned dungeons and picture books into the player's data.
    Task<remote::WorldSecretAreaInfoPostDefaultModel> UpdateDungeonForSecretArea(
        std::vector<data::UserCloud> userClouds, CancellationToken token);
    // True only if the dungeon cleared last is a main dungeon and the very one that the master
    // constant names; false if either id is empty.
    bool IsClearedEventAreaUnlockDungeonOnLastInGame() const;
    // Asks the server for the badges; without an answer nothing changes.
    Task<> UpdateBadge(CancellationToken token);
    // Needs no request, since it reads only the local record.
    void UpdateInformationBadge();

private:
    Inject<data::MstConst> _mstConst;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::IStaminaGetter> _staminaGetter;
    Inject<remote::ActionLogRemoteLogic> _actionLogRemoteLogic;
    Inject<IMarketplaceGetter> _marketplaceGetter;
    Inject<data::UserDungeons> _userDungeons;
    // The ship is read from the repository and written back through the storage below.
    Inject<remote::IShipRepository> _shipRepository;
    Inject<remote::IShipDataStorage> _shipDataStorage;
    Inject<world::IUserShipPositionGetter> _shipPositionGetter;
    Inject<world::IWorldSecretAreaInfoRequester> _worldSecretAreaInfoRequester;
    Inject<world::IWorldMapCheckBadgeRequester> _worldMapCheckBadgeRequester;
    Inject<world::WorldMapBadgeCollection> _worldMapBadges;
    Inject<InformationReadDateTimeStorage> _informationReadDateTimeStorage;
    Inject<data::GameResultHolder> _gameResultHolder;
    Inject<data::UserPictureBooks> _userPictureBooks;
};

}  // namespace game::usecases
