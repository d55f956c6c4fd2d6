/*
 * Declares the card for another player's ship on the map and the helper that celebrates a
 * friendship's higher rank. The card gets its subject through Args, and the ship's friend id
 * decides whether its owner counts as a friend. Loading, battle planning, sharing and friend
 * requests are separate tasks of one controller, so they share its ship, model and request id.
 */
#pragma once

#include "data/records/OtherShip.h"
#include "screens/diorama/DioramaPhoto.h"
#include "screens/friends/UILayoutUserStatus.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstEventLeague;
class MstFriendshipRanks;
}  // namespace game::data
namespace game::ui {
class GameUIManager;
struct ICommonConfirmDialogPlayer;
struct ICommonPresentReceiver;
struct IUILayerRoot;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class WorldMapFriendInfoUseCase;
class WorldMapUseCase;
// The fixed underlying type lets the enum be passed by value without its enumerators being known.
// It has to match the type in the definition, or the two declarations conflict.
enum class HistoryFriendRecordApplicationErrorType : int32_t;
}  // namespace game::usecases

namespace game::screens {

class BattlePlanRoutes;
class WorldMapFriendInfoFriendshipPlayer;
struct ICommonWireFrame;
struct IFriendInfoWireFrame;
struct IHistoryFriendRecordDialogWireFrame;
struct IHistoryFriendRecordErrorDialogWireFrame;
struct IHomeDioramaController;
struct IHomeWireFrame;

struct WorldMapUserStatusParam {
    std::function<void()> OnBack;  // when the player leaves the card; may be none
};

// The card of another player whose ship sails on the map. Friends can be fought; strangers can be asked to
// become friends, too.
class WorldMapFriendInfoViewController final : public CommonWindow {
public:
    struct Args {
        data::OtherShip OtherShip;
        screens::WorldMapUserStatusParam WorldMapUserStatusParam;
    };
    // Args comes by value and is moved from, so the card owns its ship and a caller that passes a
    // copy keeps its own.
    explicit WorldMapFriendInfoViewController(Args args)
        : _otherShip(std::move(args.OtherShip)), _param(std::move(args.WorldMapUserStatusParam)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillDisappear(bool animated) override;

private:
    using ErrorType = usecases::HistoryFriendRecordApplicationErrorType;
    using Model = data::IUserStatusUIPresenter::Model;

    // Worked out from the ship on each call and not stored, so a change of _otherShip changes the
    // answer at once. An empty FriendId means a stranger.
    bool IsFriend() const { return !_otherShip.FriendId.empty(); }
    Task<> LoadDetails();
    Task<> GetFriendInfo();
    Task<> GetOtherShipInfo();
    Task<> SetUpDiorama();
    Task<> IfNecessaryShowRankUpFriendship();
    int RankIconType(const std::string& leagueId) const;
    void ShowFriendRequestButton(bool isActive);
    void ShowRequestState();
    void RefreshDioramaPhoto();

    Task<> OnBack();
    Task<> OnFriendBattlePlan();
    Task<> OnShareButtonTapped();
    Task<> OnSendFriendRequest();
    Task<> SendRequest();
    Task<> WithdrawRequest();
    void OnRefreshRequestButton(ErrorType errorType);
    Task<> RefreshOtherShip();

    // Not const, unlike the parameters below, so it can be replaced while the card is open.
    data::OtherShip _otherShip;
    // Fixed for the life of the card. Test OnBack before calling it, as calling an empty
    // std::function throws.
    const WorldMapUserStatusParam _param;
    Inject<usecases::WorldMapFriendInfoUseCase> _useCase;
    Inject<usecases::WorldMapUseCase> _worldMapUseCase;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<BattlePlanRoutes> _battlePlanRoutes;
    Inject<IFriendInfoWireFrame> _friendInfoWireFrame;
    Inject<IHistoryFriendRecordDialogWireFrame> _dialogWireFrame;
    Inject<IHistoryFriendRecordErrorDialogWireFrame> _errorDialogWireFrame;
    Inject<WorldMapFriendInfoFriendshipPlayer> _friendshipPlayer;
    Inject<IHomeDioramaController> _dioramaManager;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<ui::GameUIManager> _gameUIManager;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::IUILoading> _uiLoading;
    Inject<data::MstFriendshipRanks> _mstFriendshipRanks;
    Inject<data::MstEventLeague> _mstEventLeague;

    Ptr<UILayoutUserStatus> _userStatusUI;
    DioramaPhoto _photo;
    Model _model;
    std::string _requestId;  // of the player's request to the other one; empty without one
};

// Celebrates that a friendship has reached a higher rank, and tells of the presents for it.
class WorldMapFriendInfoFriendshipPlayer final : public Object {
public:
    // The ship is taken by value, so the call keeps its own data even if the caller replaces its
    // ship while the presentation is awaited.
    Task<> PlayIfNeeded(Ptr<ui::RZUIViewController> parent, data::OtherShip ship, int addPresentNum);

private:
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<ui::ICommonPresentReceiver> _commonPresentReceiver;
};

}  // namespace game::screens
