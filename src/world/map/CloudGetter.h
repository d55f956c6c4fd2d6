#pragma once

#include <string>
#include <vector>

#include "data/records/User.h"
#include "platform/container/Inject.h"
#include "platform/text/DateTime.h"
#include "world/map/IWorldMapCloudMediator.h"

namespace game::data {
class MstConst;
class MstMainDungeons;
class MstWorldMapAreas;
class UserDungeons;
struct MainDungeon;
struct UserDungeon;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

namespace game::world {

class CloudCalculator;
class CloudChecker;
class CloudManipulator;
class DungeonCloudLocator;
class RestrictCloudLocatesGetter;
struct IWorldMapAreaListMediator;
struct IWorldMapDungeonPresenter;

// Works out which covered cells open as the player goes on from one main dungeon to the next. Lists are in
// the order of finding; what is missing (an area, a marker, a row) adds nothing.
class CloudGetter final : public Object {
public:
    using Points = std::vector<Vector3>;
    using Marker = Ptr<IWorldMapDungeonPresenter>;
    using Dungeons = std::vector<std::shared_ptr<data::UserDungeon>>;

    // The answers.
    Task<CloudList> LoadOpenedClouds(Dungeons userDungeons, int userDifficultyLevel, CancellationToken token);
    Task<std::vector<data::UserCloud>> LoadOpenedUserClouds(Dungeons userDungeons, int userDifficultyLevel,
                                                            CancellationToken token);
    Task<std::vector<data::UserCloud>> LoadWillOpenUserClouds(data::UserDungeon userDungeon,
                                                              CancellationToken token);
    Task<CloudList> LoadFirstMainDungeonClouds(Vector3 shipPos, CancellationToken token);
    Task<CloudList> FindMainDungeonHideCloudsForMainDungeon(std::string prevDungeonId,
                                                            std::string nextDungeonId,
                                                            CancellationToken token);
    std::vector<data::UserCloud> LoadUserClouds() const;  // what the player has opened so far

    // Covered cells at a place, each added once. The margins count cells beside that of the target.
    void CollectCloudOnTarget(CloudList& clouds, const Vector3& target, int leftMargin = 0,
                              int rightMargin = 0, int bottomMargin = 0, int topMargin = 0) const;
    void CollectHitBetweenSphere(CloudList& clouds, const Vector3& origin, const Vector3& target,
                                 float radius) const;
    void CollectDungeonUpperClouds(CloudList& clouds, const Vector3& pos) const;
    void CollectCloudLocators(Points& points, const Marker& marker) const;
    Points GetNormalCloudLocators(const Ptr<DungeonCloudLocator>& locator) const;  // not the closed parts'
    void CollectEventDungeonOpenClouds(CloudList& clouds, const data::UserDungeon& dungeon) const;
    void CollectOtherDungeonOpenClouds(CloudList& clouds, const data::UserDungeon& dungeon) const;
    void CollectRestrictCloudLocators(CloudList& controllers, const data::UserDungeon& userDungeon,
                                      int userDifficultyLevel) const;
    void RemoveRestrictClouds(CloudList& controllers) const;

    Marker GetDungeon(const std::string& areaId, const std::string& dungeonAssetKey) const;
    Marker GetDungeon(const data::UserDungeon& dungeon) const;
    Marker GetDungeon(const data::MainDungeon* mainDungeon) const;
    std::string GetMainDungeonAssetKey(const data::UserDungeon& dungeon) const;

    static data::UserCloud CreateUserCloud(int w, int h) { return {w, h}; }
    static data::UserCloud CreateUserCloud(const CloudController& cloud);
    static std::vector<data::UserCloud> CreateUserClouds(const CloudList& clouds);

private:
    // Between two main dungeons, and from one to the player's next or from the one before. In an event's area
    // the first and the last one open what lies at their own markers.
    Task<CloudList> FindMainDungeonHideClouds(const data::MainDungeon* prevDungeon,
                                              const data::MainDungeon* nextDungeon, CancellationToken token);
    Task<CloudList> LoadNextMainDungeonOpenClouds(data::UserDungeon userDungeon, CancellationToken token);
    Task<CloudList> LoadCurrentMainDungeonOpenClouds(data::UserDungeon userDungeon, int userDifficultyLevel,
                                                     CancellationToken token);
    Task<CloudList> LoadNextEventDungeonOpenClouds(data::UserDungeon userDungeon, CancellationToken token);
    Task<CloudList> LoadCurrentEventDungeonOpenClouds(data::UserDungeon userDungeon, CancellationToken token);
    const data::MainDungeon* OpeningMainDungeon(const data::UserDungeon& dungeon) const;
    const data::MainDungeon* NextOf(const data::MainDungeon& dungeon) const;
    const data::MainDungeon* PreviousOf(const data::MainDungeon& dungeon) const;
    CloudList EventDungeonClouds(const data::UserDungeon& dungeon) const;

    Inject<data::MstMainDungeons> _mstMainDungeons;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstWorldMapAreas> _mstWorldMapAreas;
    Inject<CloudChecker> _cloudChecker;
    Inject<CloudManipulator> _cloudManipulator;
    Inject<CloudCalculator> _cloudCalculator;
    Inject<IWorldMapCloudMediator> _worldMapCloudMediator;
    Inject<IWorldMapAreaListMediator> _worldMapAreaList;
    Inject<RestrictCloudLocatesGetter> _restrictCloudLocatesGetter;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::UserDungeons> _userDungeons;
};

}  // namespace game::world
