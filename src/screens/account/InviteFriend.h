#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstCharacters;
class MstInviteRewardItems;
class MstOrnaments;
class MstVignetteDeliveryParameters;
class NotifyInviteFriend;
struct IAccountGetter;
struct InviteReward;
}  // namespace game::data
namespace game::services {
struct IInviteAnalyzer;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class DetailEntryModelCreator;
class InviteFriendUseCase;
class ItemIconNameGetter;
struct IDeepLinkReceiver;
}  // namespace game::usecases

namespace game::screens {

class UIInviteRewardCell;
class UILayoutInviteFriend;
struct ICommonWireFrame;

// How many friends have come by the player's invitation, what he gets for them, and a link for more.
class InviteFriendViewController final : public CommonWindow {
public:
    struct Args {
        bool IsFromHistoryRecord = false;  // where the numbers are known already
    };
    explicit InviteFriendViewController(Args args) : _args(args) {}

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> Update(CancellationToken token);
    void Show();
    std::vector<const data::InviteReward*> Rewards() const;  // by the number of friends that they take
    void ShowReward(UIInviteRewardCell& cell, const data::InviteReward& reward);
    Task<> OnInviteFriend();
    Task<> ShowDetail(std::string rewardId);

    const Args _args;
    Inject<usecases::InviteFriendUseCase> _useCase;
    Inject<data::NotifyInviteFriend> _notifyInviteFriend;
    Inject<data::MstInviteRewardItems> _mstInviteRewardItems;
    Inject<data::MstVignetteDeliveryParameters> _mstVignetteDeliveryParameters;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::IAccountGetter> _accountGetter;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<usecases::IDeepLinkReceiver> _deepLinkReceiver;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::IUILoading> _uiLoading;
    Inject<services::IInviteAnalyzer> _inviteAnalyzer;
    Ptr<UILayoutInviteFriend> _layout;
};

}  // namespace game::screens
