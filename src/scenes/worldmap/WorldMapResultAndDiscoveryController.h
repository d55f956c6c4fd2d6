/*
 * Declares the controller that plays the sequence after a battle and, as home waiter, lets others
 * wait for its end. The three public starters lead into the private Play, which calls the steps
 * declared below it. Others meet the sequence in two places: the flags inherited from the home
 * waiter, and one completion source that WaitFinishPlaying hands out and SetWaitFinishPlaying
 * completes.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"
#include "platform/task/CompletionSource.h"
#include "screens/routing/IHomeWaiter.h"
#include "usecases/battles/BattleResult.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
class MstConst;
class UserDungeons;
struct UserDungeon;
}  // namespace game::data
namespace game::remote {
class DungeonRemoteLogic;
}
namespace game::screens {
class WorldMapDiscoveryPlayer;
struct ICommonWireFrame;
struct IDungeonScenarioPlayer;
struct IWorldMapReachLatestMainDungeonPlayer;
struct IWorldMapWireFrame;
struct WorldMapInGameResultParam;
}  // namespace game::screens
namespace game::services {
struct IProcessMeasurementModule;
}
namespace game::ui {
struct IBgmPlayer;
struct IWorldMapResourceSource;
}  // namespace game::ui
namespace game::usecases {
class HarvestFestivalGetter;
class WorldMapUseCase;
}  // namespace game::usecases
namespace game::world {
class CloudCalculator;
class CloudManager;
class WorldMapAreaList;
class WorldMapInputController;
class WorldMapManager;
}  // namespace game::world

namespace game::scenes {

// Shows on the map, one after the other, what a battle has changed. The home screen is there before anything
// moves on the map, and goes on when all of it is over.
class WorldMapResultAndDiscoveryController final
    : public Object,
      public Implements<screens::IWorldMapResultAndDiscoveryController, screens::IHomeWaiter, IDisposable> {
public:
    // For a map without a battle behind it: there is no survey and no cleared dungeon, but a new
    // dungeon is still shown and disappeared ones are still cleared away.
    Task<> PlayDiscovery(Parent parent, CancellationToken token) override;
    // The cleared dungeon is the one named in info, and it may be null.
    Task<> PlayDiscoveryIfInGameResultExists(Parent parent, usecases::InGameResultInfo info,
                                             CancellationToken token) override;
    // The cleared dungeon is looked up by the session's id. Without a session this runs as
    // PlayDiscovery does, apart from the music.
    Task<> PlayDiscoveryIfInGameResultExists(Parent parent, std::optional<data::SessionResult> sessionResult,
                                             CancellationToken token) override;
    Task<> WaitFinishPlaying() override { return _waitFinishPlaying.Task(); }
    // Public because battles other than surveys do not run Play: WorldMap shows their results
    // itself and then releases the waiters through this.
    void SetWaitFinishPlaying() override { _waitFinishPlaying.TrySetResult(); }
    void Dispose() override;

private:
    using Dungeon = std::shared_ptr<const data::UserDungeon>;  // may be none or the empty one
    // Defined in the source file, so that this header needs no more than a forward declaration of
    // the discovery player.
    struct Discovery;
    using DiscoveryRef = std::shared_ptr<Discovery>;
    using Result = std::shared_ptr<screens::WorldMapInGameResultParam>;

    // Like the other coroutines here it takes its arguments by value: a reference could dangle
    // once the coroutine has been suspended and the caller has gone on.
    Task<> Play(Parent parent, Dungeon clearedDungeon, usecases::SurveyResult survey,
                CancellationToken token);
    DiscoveryRef BeginDiscovery(CancellationToken token) const;
    Task<Result> ShowResult(Parent parent, usecases::SurveyResult survey, DiscoveryRef discovery,
                            CancellationToken token) const;
    Task<> WaitForHome(CancellationToken token) const;
    Task<> Preload(DiscoveryRef discovery, CancellationToken token) const;
    // Called from the result window, and does its own loading only if no dungeon was known before.
    Task<> PreloadAfterResult(DiscoveryRef discovery, CancellationToken token) const;

    Task<> PlayStory(Parent parent, Dungeon clearedDungeon, CancellationToken token) const;
    Task<> OpenCloud(DiscoveryRef discovery, Vector3 cloudPosition, CancellationToken token) const;
    // Gives an empty string when neither a landmark nor a biome fits.
    std::string GetNearLandmarkName(const Vector3& position) const;
    Task<> FreeDiscoverersAt(Vector3 cloudCenter, CancellationToken token) const;

    // battle may be null. The result is null too unless a dungeon other than a main one was
    // retired from.
    Dungeon FindRetiredDungeon(const Dungeon& clearedDungeon, const usecases::InGameResultInfo* battle) const;
    void DisappearImmediately(const Dungeon& retiredDungeon) const;
    Task<> DisappearDungeon(Dungeon dungeon) const;
    // Posts nothing when no dungeon has the status Disappear.
    Task<> PostDisappearAndUpdateUserDungeons(CancellationToken token) const;
    Task<> TellSeaDangerLevel() const;

    // Made with the object and not replaced, so it stands for one run: once completed, later waits
    // end at once. It can be const because completing it changes the state behind the handle.
    const CompletionSource<> _waitFinishPlaying;

    Inject<IFactory<screens::WorldMapDiscoveryPlayer>> _discoveryPlayerFactory;
    Inject<screens::IWorldMapReachLatestMainDungeonPlayer> _reachLatestMainDungeonPlayer;
    // May be missing, so PlayStory tests it before use.
    Inject<screens::IDungeonScenarioPlayer> _dungeonScenarioPlayer{Optional};
    Inject<screens::IWorldMapWireFrame> _worldMapWireFrame;
    Inject<screens::ICommonWireFrame> _commonWireFrame;
    Inject<remote::DungeonRemoteLogic> _dungeonRemoteLogic;
    Inject<usecases::WorldMapUseCase> _worldMapUseCase;
    Inject<usecases::HarvestFestivalGetter> _harvestFestivalGetter;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::CloudManager> _cloudManager;
    Inject<world::CloudCalculator> _cloudCalculator;
    Inject<world::WorldMapAreaList> _worldMapAreaList;
    Inject<world::WorldMapInputController> _inputController;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::MstConst> _mstConst;
    Inject<ui::IBgmPlayer> _bgmPlayer;
    Inject<ui::IWorldMapResourceSource> _worldMapResourceSource;
    // ShowResult takes its lap here before the window opens, even if no window follows.
    Inject<services::IProcessMeasurementModule> _battleHomeMeasurement{"Battle_Home"};
};

}  // namespace game::scenes
