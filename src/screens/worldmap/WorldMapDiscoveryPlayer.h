#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/worldmap/UILayoutWorldMapDiscovery.h"
#include "world/map/IWorldMapCloudMediator.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::data {
class MstTutorialTips;
class UserDungeons;
}  // namespace game::data
namespace game::ui {
struct IBgmPlayer;
struct IJinglePlayer;
struct ITutorialFreeSetter;
struct ITutorialFreeTrigger;
struct IUILayerRoot;
}  // namespace game::ui
namespace game::world {
class CloudManager;
class WorldMapManager;
struct SetupQuestResult;
}  // namespace game::world

namespace game::screens {

struct ICommonWireFrame;

// Shows how a place on the map is discovered. Each discovery has a player of its own: it is loaded, played
// once, and then holds nothing more.
class WorldMapDiscoveryPlayer final : public Object, public Implements<IDisposable> {
public:
    ~WorldMapDiscoveryPlayer() override { Dispose(); }

    // Puts the marker on the map. The end of the token ends the discovery, too.
    Task<> PreDoLoad(world::UserDungeonRef dungeon, CancellationToken token);
    Task<> PlayDiscovery();  // nothing when it couldn't be loaded
    // Without a dungeon and without a load: the caller opens the clouds when he is called, which is once.
    Task<> DiscoveryEffectOnlyOpenCloud(std::string target, Vector3 cloudPos,
                                        std::function<void()> onInvalidCloud, CancellationToken token);
    void Dispose() override;

private:
    Task<> Prepare(world::SetupQuestResult result);
    Task<bool> LoadLayout(world::CloudList clouds);
    void Describe(const data::UserDungeon& dungeon);
    Task<> PlayEffect();
    Task<> WaitForTap();
    Task<> ZoomCamera(float zoomSecond, float fov);
    Task<> OpenClouds(world::CloudList clouds);
    Task<> ShowUncoveredDungeons();
    Task<> ExplainRaid();

    Ptr<UILayoutWorldMapDiscovery> _layout;
    world::UserDungeonRef _currentDungeon;  // none when only clouds open
    Ptr<world::IWorldMapDungeonPresenter> _dungeonPresenter;
    bool _isTap = false;

    Inject<world::CloudManager> _cloudManager;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<data::UserDungeons> _userDungeons;
    Inject<ui::IBgmPlayer> _bgmPlayer;
    Inject<ui::IJinglePlayer> _jinglePlayer;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<data::MstTutorialTips> _mstTutorialTips;
    Inject<ICommonWireFrame> _commonWireFrame;
};

}  // namespace game::screens
