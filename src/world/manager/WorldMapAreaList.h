/*
 * Declares the store of area controllers and three narrow views of it: one to bring areas in and
 * out of play, one to reach a dungeon's clouds, one to load and look up areas. The loading methods
 * are coroutines that take their ids by value, because a reference could dangle while they wait.
 * Those that return an area give null for an unknown id or a cancelled load, so callers must
 * check. The plain getters never load: they answer from WorldMapAreaControllerMap, which fills as
 * loads finish.
 */
#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"
#include "platform/container/Inject.h"
#include "platform/math/Bounds.h"
#include "platform/object/Implements.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "world/manager/WorldMapAreaDiff.h"

namespace game::data {
class MstSecretAreaCondition;
class MstWorldMapAreas;
class UserDungeons;
class UserOrnaments;
struct WorldMapArea;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct IWorldMapResourceSource;
}

namespace game::world {

class DungeonCloudLocator;
class DungeonController;
class LandmarkController;
class WorldMapAreaController;
struct IUserShipPositionGetter;
struct IWorldMapPositionSearcher;
struct IWorldMapQuestGridRegister;
struct IWorldMapRoot;

using WorldMapAreaRef = Ptr<WorldMapAreaController>;

struct IWorldMapAreaRegister {
    virtual ~IWorldMapAreaRegister() = default;
    // Calling it again for a loaded area loads nothing; it just brings the active state and the
    // grid up to date.
    virtual Task<> CreateAndRegisterWorldMap(std::string areaId, CancellationToken token) = 0;
    virtual void RemoveArea(const std::string& areaId) = 0;  // only switches it off
    virtual WorldMapAreaDiff GetDiffArea() const = 0;        // what has opened or closed since
};
struct ICloudLocatorGetter {
    virtual ~ICloudLocatorGetter() = default;
    virtual Task<Ptr<DungeonCloudLocator>> LoadDungeonCloudLocator(std::string areaId,
                                                                   std::string mainDungeonId,
                                                                   CancellationToken token) = 0;
};
struct IWorldMapAreaListMediator {
    virtual ~IWorldMapAreaListMediator() = default;
    // Entries can be null, so check each before use.
    virtual Task<std::vector<WorldMapAreaRef>> PreLoadWorldMapArea(std::vector<std::string> areaIds,
                                                                   CancellationToken token) = 0;
    // An area loaded this way needn't be open.
    virtual Task<WorldMapAreaRef> LoadWorldMapArea(std::string areaId, CancellationToken token) = 0;
    virtual WorldMapAreaRef GetWorldMapArea(const std::string& areaId) const = 0;
    virtual Ptr<DungeonController> GetDungeon(const std::string& areaId,
                                              const std::string& dungeonAssetKey) const = 0;
    // Goes by master data, time and the player's progress, not by whether the area is loaded.
    virtual bool IsOpenWorldMapArea(const std::string& areaId) const = 0;
};

// The areas of the map: loads each once, when it opens or somebody needs it, and knows which one is where.
class WorldMapAreaList final
    : public Object,
      public Implements<IWorldMapAreaRegister, ICloudLocatorGetter, IWorldMapAreaListMediator> {
public:
    // Holds switched-off areas too, so an entry doesn't mean that the area is open.
    HashMap<std::string, WorldMapAreaRef> WorldMapAreaControllerMap;  // by area id

    Task<> InitWorldMapAreas(CancellationToken token);  // all that are open
    Task<> CreateAndRegisterWorldMap(std::string areaId, CancellationToken token) override;
    void RemoveArea(const std::string& areaId) override;
    WorldMapAreaDiff GetDiffArea() const override;

    Task<std::vector<WorldMapAreaRef>> PreLoadWorldMapArea(std::vector<std::string> areaIds,
                                                           CancellationToken token) override;
    Task<WorldMapAreaRef> LoadWorldMapArea(std::string areaId, CancellationToken token) override;
    // Like LoadWorldMapArea, but the area becomes the current one if there is none yet.
    Task<WorldMapAreaRef> GetOrCreateWordMapArea(std::string areaId, CancellationToken token);
    Task<Ptr<DungeonCloudLocator>> LoadDungeonCloudLocator(std::string areaId, std::string mainDungeonId,
                                                           CancellationToken token) override;

    WorldMapAreaRef GetWorldMapArea(const std::string& areaId) const override;
    Ptr<DungeonController> GetDungeon(const std::string& areaId,
                                      const std::string& dungeonAssetKey) const override;
    bool IsOpenWorldMapArea(const std::string& areaId) const override;
    std::vector<Ptr<LandmarkController>> GetLandmarks(const std::string& areaId) const;
    // Gives default bounds for an area that isn't loaded; a caller that must tell the difference
    // asks GetWorldMapArea.
    Bounds GetAreaBounds(const std::string& areaId) const;

    // The area there becomes the current one; where there is none, that one stays. The ship's place by
    // default.
    WorldMapAreaRef UpdateCurrentWorldMapArea(std::optional<Vector3> position = std::nullopt);
    // Only looks, and leaves the current area alone.
    WorldMapAreaRef FindWorldMapAreaByPosition(const Vector3& position) const;

private:
    // The actual loading, without a look at the map or at running loads. Go through
    // LoadWorldMapArea instead, or one area could be loaded twice at once.
    Task<WorldMapAreaRef> Load(std::string areaId, CancellationToken token);
    Task<WorldMapAreaRef> CreateWorldMapAreaController(std::string modelName, CancellationToken token);
    bool IsSatisfySecretAreaCondition(const data::WorldMapArea& area) const;

    Inject<IWorldMapQuestGridRegister> WorldMapQuestGridRegister;
    Inject<data::MstWorldMapAreas> MstWorldMapAreas;
    Inject<IUserShipPositionGetter> UserShipPositionGetter;
    Inject<IWorldMapPositionSearcher> WorldMapPositionSearcher;
    Inject<ui::IWorldMapResourceSource> WorldMapResourceSource;
    Inject<IWorldMapRoot> WorldMapRoot;
    Inject<net::ITimeProvider> TimeProvider;
    Inject<data::MstSecretAreaCondition> MstSecretAreaCondition;
    Inject<data::UserDungeons> UserDungeons;
    Inject<data::UserOrnaments> UserOrnaments;

    // Null until GetOrCreateWordMapArea loads an area or a position lookup finds one. RemoveArea
    // doesn't clear it; it changes only if the ship's position yields another area.
    WorldMapAreaRef _currentWorldMapArea;
    // A finished task stays until the same id is loaded anew, so check IsCompleted before joining
    // one.
    HashMap<std::string, Task<WorldMapAreaRef>> _loads;  // those that run
};

}  // namespace game::world
