/*
 * Declares the routes that lead from the home tab to its windows, dialogs, shops and result
 * screens, and back to the title, behind the interface screens::IHomeWireFrame. A caller picks a
 * route, passes the parent or callbacks it asks for and awaits the returned task; a few calls are
 * plain and give nothing to await. The class works through injected members: other wire frames,
 * getters, and a factory for nearly every window. The Windows member is its own state, shared by
 * the routes. The private helpers serve the routes and are not part of the interface.
 */
#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/routing/Windows.h"

namespace platform {
// The types down to the next namespace are declared and not included, because this header merely
// names them as template arguments. A source file that calls through one of the members has to
// include the full type itself.
template <class T>
class IFactory;
}
namespace game::data {
struct IAccountGetter;
}
namespace game::screens {
class BattlePlanRoutes;
class EventRewardDialogViewController;
class DigMileageViewController;
class HistoryFriendRecordViewController;
class CloudGuideViewController;
class FriendRequestSuggestViewController;
class InformationWindowViewController;
class InviteFriendViewController;
class LoginBonusViewController;
class MarketplaceListViewController;
class OtherMenuViewController;
class PresentViewController;
class RaidDiscoveryViewController;
class StaminaRecoverViewController;
class StoreReviewViewController;
class WorldMapAreaViewController;
class WorldMapDiscoveryPlayer;
class WorldMapFriendInfoViewController;
class WorldMapPlayerInfoViewController;
class WorldMapSurveyPlanViewController;
struct IGlobalMenuWireFrame;
struct IWorldMapWireFrame;
}  // namespace game::screens
namespace game::ui {
struct ITapGuard;
}
namespace game::usecases {
struct IMarketplaceGetter;
}
namespace game::world {
class WorldMapInputController;
}

namespace game::scenes {

class Home;

// Opens what the home tab offers.
class HomeWireFrame final : public Object, public Implements<screens::IHomeWireFrame> {
public:
    // The caller supplies the dungeon presenter and one callback for each way out, back or into
    // battle. ToRaidSurveyPlan has the same parameter list, so the compiler will not notice if the
    // two are mixed up.
    Task<> ToSurveyPlan(Parent parent, Dungeon dungeonPresenter, Action onBack,
                        Action onBattleStart) override;
    Task<> ToRaidSurveyPlan(Parent parent, Dungeon dungeonPresenter, Action onBack,
                            Action onBattleStart) override;
    Task<> ToPlayerInfo(Parent parent) override;
    Task<> ToFriendInfo(Parent parent, data::OtherShip otherShip, Action onBack) override;
    Task<> ToWorldMapAreaList(Parent parent) override;
    // Takes a function that makes a task, not a finished task, so the route can choose the moment
    // at which the warp begins and can wait for its end.
    Task<> ToWarpPoint(std::function<Task<>()> warpAction) override;
    Task<> ToRaidDiscoveryDialog(Parent parent, std::string areaId) override;
    Task<> ToRaidResult(Parent parent) override;
    // The one route to a window whose task carries a result, so the caller has to await it to get
    // the CloudGuideParam.
    Task<screens::CloudGuideParam> ToCloudGuide(Parent parent, screens::CheckBoxWindowModel model,
                                                CancellationToken token) override;
    Task<> ToPlayDiscovery(std::shared_ptr<data::UserDungeon> userDungeon, Action onCompletePreLoad) override;

    Task<> ToFriendRecord(Parent parent, bool isOpenInvite) override;
    Task<> ToInviteFriend(Parent parent) override;
    Task<> ToFriendRequestSuggest(Parent parent, std::string userId, std::string userName) override;

    Task<> ToInformation(Parent parent) override;
    Task<> ToPresent(Parent parent) override;
    Task<> ToSetting(Parent parent) override;
    Task<> ToDigMileage(Parent parent) override;
    Task<> ToEventRewardDialog(Parent parent) override;
    Task<> ToLoginBonus(Parent parent, std::function<void(int)> onClose) override;
    Task<> ToStaminaRecover(Parent parent, CancellationToken token, bool isLackOfStamina) override;
    Task<> ToStoreReview(Parent parent, CancellationToken token) override;
    Task<> ToPictureBookCharacterList(Parent parent) override;

    // The two overloads are told apart by their arguments. This one needs no parent and accepts
    // std::nullopt when there is no marketplace to name; the other needs a parent and an item.
    Task<> ToShop(std::optional<data::MarketplaceModel> marketplace) override;
    Task<> ToShop(Parent parent, data::UserMarketplaceItemModel item, bool isSwitchWindow) override;
    Task<> ToLimitedShop() override;
    Task<> ToLimitedShop(Parent parent, bool isSwitchWindow) override;
    Task<> ToTrade(CancellationToken token) override;
    Task<> ToTrade(Parent parent, std::string tradeId, bool isSwitchWindow) override;

    Task<> GetAndUpdateWorldView() override;
    Task<> GetAndUpdateOtherShips() override;
    // Returns nothing to await, unlike the two updates above it, so a caller that needs fresh data
    // awaits those first.
    void SetUpWorldMapIndicatorUI() override;
    Task<> PlayDiscoveryIfInGameResultExists(Parent parent) override;
    void CloseAllModal() override;
    Task<> ToTitle() override;
    // Hands the transition to the caller, who then holds it. EndCurrentTransition accepts such a
    // pointer, so the two calls can lie far apart with other work between them.
    Ptr<ISceneTransition> AbandonCurrentTransition() override;
    Task<> EndCurrentTransition(Ptr<ISceneTransition> transition) override;

private:
    Task<> HoldMapUnder(screens::Screen window);
    // Takes the same parent and isSwitchWindow as the overloads of ToShop, ToLimitedShop and
    // ToTrade that have a parent, with the shop already given as a Screen.
    Task<> ShowShop(Parent parent, screens::Screen shop, bool isSwitchWindow);
    // Static, so it cannot use the injected members below.
    static AutoReleaseHandle HideMenus();

    Inject<Home> _home;
    Inject<screens::IGlobalMenuWireFrame> _globalMenuWireFrame;
    Inject<screens::IWorldMapWireFrame> _worldMapWireFrame;
    // A factory is injected in place of the controller, so no window has to exist before its route
    // is taken.
    Inject<IFactory<screens::WorldMapSurveyPlanViewController>> _surveyPlanFactory;
    Inject<IFactory<screens::StaminaRecoverViewController>> _staminaRecoverFactory;
    Inject<IFactory<screens::InformationWindowViewController>> _informationFactory;
    Inject<IFactory<screens::OtherMenuViewController>> _otherMenuFactory;
    Inject<IFactory<screens::RaidDiscoveryViewController>> _raidDiscoveryFactory;
    Inject<IFactory<screens::EventRewardDialogViewController>> _eventRewardFactory;
    Inject<IFactory<screens::PresentViewController>> _presentFactory;
    Inject<IFactory<screens::DigMileageViewController>> _digMileageFactory;
    Inject<IFactory<screens::LoginBonusViewController>> _loginBonusFactory;
    Inject<IFactory<screens::HistoryFriendRecordViewController>> _friendRecordFactory;
    Inject<IFactory<screens::InviteFriendViewController>> _inviteFriendFactory;
    Inject<IFactory<screens::WorldMapPlayerInfoViewController>> _playerInfoFactory;
    Inject<IFactory<screens::WorldMapFriendInfoViewController>> _friendInfoFactory;
    Inject<IFactory<screens::WorldMapAreaViewController>> _areaListFactory;
    Inject<IFactory<screens::CloudGuideViewController>> _cloudGuideFactory;
    Inject<IFactory<screens::StoreReviewViewController>> _storeReviewFactory;
    Inject<IFactory<screens::FriendRequestSuggestViewController>> _friendRequestSuggestFactory;
    Inject<screens::BattlePlanRoutes> _battlePlans;
    Inject<IFactory<screens::WorldMapDiscoveryPlayer>> _discoveryPlayerFactory;
    Inject<IFactory<screens::MarketplaceListViewController>> _marketplaceFactory;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
    Inject<data::IAccountGetter> _accountGetter;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<world::WorldMapInputController> _inputController;
    // The one member that is not injected. It is declared last and so destroyed first, while the
    // injected members above are still there.
    screens::Windows _windows;
};

}  // namespace game::scenes
