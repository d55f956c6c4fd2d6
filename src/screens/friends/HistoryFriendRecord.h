#pragma once

#include "screens/friends/FriendRecordViewModels.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class UserFriendParameters;
}
namespace game::ui {
struct ICommonPresentReceiver;
struct IUILayerRoot;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class HistoryFriendRecordUseCase;
struct UserFriendListModel;
}  // namespace game::usecases
namespace game::world {
class OtherShipsGetter;
}

namespace game::screens {

class HistoryFriendRecordFriendshipPlayer;
class UILayoutFriendRecord;
enum class HistoryFriendRecordApiType;
struct ICommonWireFrame;
struct IHistoryFriendRecordDialogWireFrame;
struct IHistoryFriendRecordErrorDialogWireFrame;
struct IHistoryFriendRecordWireFrame;
struct IHomeWireFrame;

// The player's friends, who wants to be one, and whom he has asked.
class HistoryFriendRecordViewController final : public CommonWindow {
public:
    struct Args {
        std::string PlayerCode;  // for others to find him; may be empty
        bool Invite = false;     // leads to the invitation at once
    };
    explicit HistoryFriendRecordViewController(Args args) : _args(std::move(args)) {}

    void ViewDidUnload() override;

    // Who asks the player comes first, then friends, then whom he has asked; of each the latest guest.
    static std::vector<usecases::UserFriendModel> SortList(std::vector<usecases::UserFriendModel> models);

protected:
    Task<> ViewDidLoad() override;

private:
    using List = usecases::UserFriendListModel;

    Task<> Initialize();
    Task<> ReceiveFriendshipRankUpBonusFlow();
    void UpdateList(const List& list);
    Task<> UpdateShips();  // who sails on the map as a friend
    Task<> OnBack();

    Task<> OnSelectedPanelAccessory(FriendRecordViewModel record, std::string key);
    Task<> ReleaseFriend(FriendRecordViewModel record);
    Task<> VisitFriend(FriendRecordViewModel record);
    Task<> AnswerRequest(FriendRecordViewModel record, bool isApproved);
    Task<> CancelRequest(FriendRecordViewModel record);
    Task<> ToFriendApply();
    Task<> CopyPlayerCode();
    // Sends what changes the player's friends, and shows them as they are then. False when it was refused.
    Task<bool> Change(std::function<Task<List>()> send, HistoryFriendRecordApiType apiType,
                      bool changesShips = false);
    Task<> SendFriendRequest(std::string playerCode);

    const Args _args;
    std::vector<FriendRecordViewModel> _friendList;  // as it is shown
    Ptr<UILayoutFriendRecord> _friendUI;
    HistoryFriendRecordViewModelTranslator _translator;

    Inject<usecases::HistoryFriendRecordUseCase> _useCase;
    Inject<IHistoryFriendRecordWireFrame> _wireFrame;
    Inject<IHistoryFriendRecordDialogWireFrame> _dialogs;
    Inject<IHistoryFriendRecordErrorDialogWireFrame> _errorDialogs;
    Inject<HistoryFriendRecordFriendshipPlayer> _friendshipPlayer;
    Inject<IHomeWireFrame> _homeWireFrame{Optional};  // none away from the map
    Inject<world::OtherShipsGetter> _otherShipsGetter;
    Inject<ui::IUILoading> _uiLoading;
    Inject<data::UserFriendParameters> _userFriendParameters;
};

// Celebrates each friendship that has risen since the player last looked, then tells of the presents for it.
class HistoryFriendRecordFriendshipPlayer final : public Object {
public:
    Task<> PlayIfNeeded(Ptr<ui::RZUIViewController> parent, std::vector<FriendRecordViewModel> records,
                        int addPresentNum);

private:
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<ui::ICommonPresentReceiver> _commonPresentReceiver;
};

}  // namespace game::screens
