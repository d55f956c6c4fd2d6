#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "world/map/WorldMapContracts.h"

namespace game::data {
class UserDungeons;
}
namespace game::remote {
class WorldInfoGetRemoteLogic;
class WorldMapRemoteLogic;
struct IShipDataStorage;
}  // namespace game::remote

// What the map needs of the server before it can be shown.
namespace game::world {

class WorldMapQuestFlagsUpdater;

// Dungeons that have changed, as seen from those that the player has.
class WorldSecretAreaInfoRequester final : public Object, public Implements<IWorldSecretAreaInfoRequester> {
public:
    Task<remote::WorldSecretAreaInfoPostDefaultModel> PostSecretAreaInfo(
        std::vector<data::UserCloud> userClouds, CancellationToken token) override;

private:
    Inject<data::UserDungeons> UserDungeons;
    Inject<remote::WorldMapRemoteLogic> _worldMapRemoteLogic;
};

class OtherShipsGetter final : public Object {
public:
    // They are shown from the next flush on. None when the server doesn't answer.
    Task<std::optional<std::vector<data::OtherShip>>> GetOtherShips(CancellationToken token);

private:
    Inject<remote::WorldMapRemoteLogic> _worldMapRemoteLogic;
    Inject<remote::IShipDataStorage> _shipDataStorage;
};

// Asks for all of it while another screen is still up, and keeps the answers for the map's next start.
class WorldMapInfoRequester final : public Object {
public:
    using WorldInfo = std::optional<remote::WorldInfoPostDefaultModel>;
    using SecretAreaInfo = std::optional<remote::WorldSecretAreaInfoPostDefaultModel>;

    // One after the other. What the server refuses is missing from the cache.
    Task<> Cache(bool getAllUserDungeon, CancellationToken token);
    Task<> NoUseCache(CancellationToken token);  // the map does without news
    // These wait for answers that are under way. None unless the cache is in use.
    Task<WorldInfo> GetLatestCache(CancellationToken token);
    Task<SecretAreaInfo> GetDungeonsCache(CancellationToken token);
    bool IsUseCache() const { return _isUseCache; }
    void Complete();  // the map has what it needs

private:
    Task<> WaitForAnswers(CancellationToken token);

    Inject<remote::WorldInfoGetRemoteLogic> WorldInfoGetRemoteLogic;
    Inject<world::OtherShipsGetter> OtherShipsGetter;
    Inject<world::WorldMapQuestFlagsUpdater> WorldMapQuestFlagsUpdater;
    Inject<IWorldSecretAreaInfoRequester> WorldSecretAreaInfoRequester;
    WorldInfo _worldInfoPostDefaultModel;
    SecretAreaInfo _worldSecretAreaInfoPostDefaultModel;
    bool _isUseCache = false;
    bool _isCaching = false;
};

}  // namespace game::world
