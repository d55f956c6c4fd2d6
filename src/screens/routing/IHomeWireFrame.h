#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game {
struct ISceneTransition;
}
namespace game::data {
struct MarketplaceModel;
struct OtherShip;
struct UserDungeon;
struct UserMarketplaceItemModel;
}  // namespace game::data
namespace game::ui {
class RZUIViewController;
}
namespace game::world {
struct IWorldMapDungeonPresenter;
}

namespace game::screens {

// A message with a box to tick, and a second button where there is something to do.
struct CheckBoxWindowModel {
    std::string Message;
    std::string CheckBoxText;
    std::string BackButtonText;
    bool AddButton = false;
    std::string AddButtonText;
};
struct CloudGuideParam {
    bool IsChecked = false;
    bool IsDoDig = false;
};

// What opens over the world map. Unless said otherwise a move ends when its window has gone.
struct IHomeWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;
    using Dungeon = Ptr<world::IWorldMapDungeonPresenter>;
    using Action = std::function<void()>;

    virtual ~IHomeWireFrame() = default;

    // Dungeons and players on the map
    virtual Task<> ToSurveyPlan(Parent parent, Dungeon dungeonPresenter, Action onBack,
                                Action onBattleStart) = 0;
    virtual Task<> ToRaidSurveyPlan(Parent parent, Dungeon dungeonPresenter, Action onBack,
                                    Action onBattleStart) = 0;
    virtual Task<> ToPlayerInfo(Parent parent) = 0;
    virtual Task<> ToFriendInfo(Parent parent, data::OtherShip otherShip, Action onBack) = 0;
    virtual Task<> ToWorldMapAreaList(Parent parent) = 0;                // ends when it is shown
    virtual Task<> ToWarpPoint(std::function<Task<>()> warpAction) = 0;  // the map is covered meanwhile
    virtual Task<> ToRaidDiscoveryDialog(Parent parent, std::string areaId) = 0;
    virtual Task<> ToRaidResult(Parent parent) = 0;  // at once without results
    virtual Task<CloudGuideParam> ToCloudGuide(Parent parent, CheckBoxWindowModel model,
                                               CancellationToken token) = 0;
    virtual Task<> ToPlayDiscovery(std::shared_ptr<data::UserDungeon> userDungeon,
                                   Action onCompletePreLoad) = 0;

    // Friends
    virtual Task<> ToFriendRecord(Parent parent, bool isOpenInvite) = 0;
    virtual Task<> ToInviteFriend(Parent parent) = 0;
    virtual Task<> ToFriendRequestSuggest(Parent parent, std::string userId, std::string userName) = 0;

    // Menus
    virtual Task<> ToInformation(Parent parent) = 0;
    virtual Task<> ToPresent(Parent parent) = 0;
    virtual Task<> ToSetting(Parent parent) = 0;
    virtual Task<> ToDigMileage(Parent parent) = 0;
    virtual Task<> ToEventRewardDialog(Parent parent) = 0;
    virtual Task<> ToLoginBonus(Parent parent, std::function<void(int)> onClose) = 0;
    virtual Task<> ToStaminaRecover(Parent parent, CancellationToken token, bool isLackOfStamina) = 0;
    virtual Task<> ToStoreReview(Parent parent, CancellationToken token) = 0;
    virtual Task<> ToPictureBookCharacterList(Parent parent) = 0;

    // The shop, as a tab of its own or over the parent
    virtual Task<> ToShop(std::optional<data::MarketplaceModel> marketplace) = 0;
    virtual Task<> ToShop(Parent parent, data::UserMarketplaceItemModel item, bool isSwitchWindow) = 0;
    virtual Task<> ToLimitedShop() = 0;
    virtual Task<> ToLimitedShop(Parent parent, bool isSwitchWindow) = 0;
    virtual Task<> ToTrade(CancellationToken token) = 0;
    virtual Task<> ToTrade(Parent parent, std::string tradeId, bool isSwitchWindow) = 0;

    // The map itself
    virtual Task<> GetAndUpdateWorldView() = 0;
    virtual Task<> GetAndUpdateOtherShips() = 0;
    virtual void SetUpWorldMapIndicatorUI() = 0;  // the labels over dungeons and landmarks
    virtual Task<> PlayDiscoveryIfInGameResultExists(Parent parent) = 0;  // what is left to be shown
    virtual void CloseAllModal() = 0;
    virtual Task<> ToTitle() = 0;  // ends before the title is there
    virtual Ptr<ISceneTransition> AbandonCurrentTransition() = 0;
    virtual Task<> EndCurrentTransition(Ptr<ISceneTransition> transition) = 0;
};

}  // namespace game::screens
