#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
class MstTutorialTips;
class UserDungeons;
class UserFriendParameters;
struct ShareableDungeonInfo;
struct UserDungeon;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct ITutorialFreeSetter;
struct ITutorialFreeTrigger;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class HarvestFestivalGetter;
class WorldMapUseCase;
}  // namespace game::usecases
namespace game::world {
class WorldMapManager;
struct IShip;
struct IUserShipStopper;
}  // namespace game::world

namespace game::screens {

class HomeViewController;
class MissionTapShower;
class ShipStories;
class WorldMapDiscoveryPlayer;
struct ICommonWireFrame;
struct IHomeWireFrame;
struct IInputBlocker;

// The captain of another ship shows the player a quest. The ship of the lesson about this is there only once.
class ShipAutoShare final : public Object {
public:
    using Ship = Ptr<world::IShip>;

    Task<> DoAutoShareAction(Ship ship, CancellationToken token);

private:
    using Info = std::optional<data::ShareableDungeonInfo>;

    Task<bool> TakeQuest(Ship ship, CancellationToken token);  // false when he has none any more
    Task<bool> RequestAutoShare(Ship ship, CancellationToken token);
    Task<> ShowQuest(Ship ship, Info info, CancellationToken token);
    std::string ModelNameOf(const data::UserDungeon& dungeon, const Info& info) const;

    Task<> FollowUp(Ship ship, CancellationToken token);
    Task<> DoFreeShareTutorial(CancellationToken token);
    void SendAway(const Ship& ship);

    Inject<HomeViewController> _viewController;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<ShipStories> _stories;
    Inject<IInputBlocker> _inputBlocker;
    Inject<MissionTapShower> _missionTapShower;
    Inject<IFactory<WorldMapDiscoveryPlayer>> _discoveryPlayerFactory;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::IUILoading> _uiLoading;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<usecases::WorldMapUseCase> _worldMapUseCase;
    Inject<usecases::HarvestFestivalGetter> _harvestFestivalGetter;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::IUserShipStopper> _userShipStopper;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::UserFriendParameters> _userFriendParameters;
    Inject<data::MstTutorialTips> _mstTutorialTips;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
