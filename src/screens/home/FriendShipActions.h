#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
class MstRewardReaction;
struct IAccountGetter;
struct UserRewardReaction;
}  // namespace game::data
namespace game::ui {
struct ICommonPresentReceiver;
struct IScreenInteractionControl;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class HomeUseCase;
}
namespace game::world {
struct IShip;
struct IUserShipStopper;
}  // namespace game::world

namespace game::screens {

class HomeViewController;
class ShipAutoShare;
class ShipStories;
struct IHomeWireFrame;
struct IInputBlocker;

// What happens when the player taps another ship: its captain has a reward for him, a quest to share or
// something to tell, in this order, or else just shows who he is. The screen takes no taps meanwhile.
class FriendShipActions final : public Object {
public:
    using Ship = Ptr<world::IShip>;

    void TouchFriendAction(Ship ship, CancellationToken token);
    void DoRewardReactionAction(Ship ship) { Run(BringReward(std::move(ship))); }
    void DoActionLogAction(Ship ship) { Run(TellOfLog(std::move(ship))); }
    void DoFriendAction(Ship ship, CancellationToken token) {
        Run(ShowFriend(std::move(ship), std::move(token)));
    }

private:
    void Run(Task<> task);
    Task<> BringReward(Ship ship);
    Task<int> RequestGetReward(Ship ship, data::UserRewardReaction reward);
    Task<> PlayRewardScenario(Ship ship, std::string scenarioId);
    Task<> TellOfLog(Ship ship);
    Task<> ShowFriend(Ship ship, CancellationToken token);

    Inject<HomeViewController> _viewController;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<ShipStories> _stories;
    Inject<ShipAutoShare> _autoShare;
    Inject<IInputBlocker> _inputBlocker;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::ICommonPresentReceiver> _presentReceiver;
    Inject<ui::IUILoading> _uiLoading;
    Inject<usecases::HomeUseCase> _homeUseCase;
    Inject<world::IUserShipStopper> _userShipStopper;
    Inject<data::IAccountGetter> _account;
    Inject<data::MstRewardReaction> _mstRewardReaction;
};

}  // namespace game::screens
