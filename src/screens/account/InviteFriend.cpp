/*
 * Shows how far the player's invitations have come, which rewards belong to them, and makes a link
 * to invite more friends. Show draws from the shared invitation state and the master tables: once
 * with what is there already, and again after Update has asked the server. Rewards picks and
 * orders the rows, and ShowReward fills one cell for each. A tap on an icon leads to the details,
 * while the invite button fetches a code, turns it into a link and puts that on the clipboard.
 */
#include "screens/account/InviteFriend.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/AllRows.h"
#include "data/user/PlayerGetters.h"
#include "data/user/UserHolders.h"
#include "framework/localization/Localization.h"
#include "platform/collection/Sort.h"
#include "platform/device/Device.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/Widget.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/Items.h"
#include "usecases/login/InviteUseCases.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

using data::EnumItemType, data::InviteReward;

class UIInviteRewardCell final : public CancellationComponent {
public:
    Serialized<Label> text{"text"};
    Serialized<ui::UIPlacementIcon> icon{"icon"};
    Serialized<SceneObject> getMark{"getMark"}, pickup{"pickup"};
};
static const ComponentType<UIInviteRewardCell> s_inviteRewardCell;

class UILayoutInviteFriend final : public CancellationComponent {
public:
    Serialized<Label> count{"count"};
    Serialized<std::vector<UIInviteRewardCell>> rewardList{"rewardList"};  // no more of them are shown
    Serialized<ui::UIButton> closeButton{"closeButton"}, inviteFriend{"inviteFriend"};
};
static const Template<UILayoutInviteFriend> s_inviteFriend{
    "Prefabs/UI/OutGame/FriendRecord/UI_Layout_FriendInvitation"};

Task<> InviteFriendViewController::ViewDidLoad() {
    _layout =
        co_await ui::CreateWidget<UILayoutInviteFriend>(s_inviteFriend.Address(), View()->GetSceneObject());
    if (!_layout) co_return;
    _layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onCloseInviteFriend");
    _layout->inviteFriend->SetButtonEvent({this, Tapped([this] { return OnInviteFriend(); })});
    // Draws with the numbers at hand, so the dialog is not empty while the request runs. Update is
    // then started without waiting, and ViewDidLoad can end.
    Show();
    if (!_args.IsFromHistoryRecord) AsyncFlow::Run(Update(ViewToken()));
}

Task<> InviteFriendViewController::Update(CancellationToken token) {
    const auto loading = co_await _uiLoading->PlayLoading();
    // The request returns nothing that is used here; Show reads the numbers from the shared
    // invitation state again.
    co_await _useCase->RequestInviteInfo(token);
    // The view may have been closed during the request, and then its layout must not be touched.
    if (!token.IsCancellationRequested()) Show();
}

// Keeps the rows of the current campaign that are meant for the inviter and marked for display.
// The result points into the master table and copies no rows.
data::Found<InviteReward> InviteFriendViewController::Rewards() const {
    data::Found<InviteReward> rewards;
    for (const auto& row : _mstInviteRewardItems->GetAll()) {
        const bool isOfCampaign = row.InviteId == _notifyInviteFriend->InviteId;
        if (isOfCampaign && row.Category == "inviter" && row.DisplayFlag) rewards.push_back(&row);
    }
    // Stable, so rewards for the same number of friends keep the order of the table: 3, 1, 3
    // becomes 1, 3, 3, with the earlier 3 still first.
    StableSort(rewards, [](const auto* a, const auto* b) { return a->Progress < b->Progress; });
    return rewards;
}

void InviteFriendViewController::Show() {
    _layout->count->SetText(Format("{0}/{1}", _notifyInviteFriend->Progress, _notifyInviteFriend->Limit));
    const auto rewards = Rewards();
    // Runs over the cells, not the rewards. With 5 cells and 3 rewards the last two cells are
    // switched off; with 7 rewards the two that take the most friends are left out. Cells are also
    // switched on again, as Show can run twice with different numbers.
    for (size_t i = 0; i < _layout->rewardList.size(); ++i) {
        const Ptr<UIInviteRewardCell> cell = _layout->rewardList[i];
        cell->GetSceneObject()->SetActive(i < rewards.size());
        if (i < rewards.size()) ShowReward(*cell, *rewards[i]);
    }
}

void InviteFriendViewController::ShowReward(UIInviteRewardCell& cell, const InviteReward& reward) {
    // A row without a type counts as coins. ShowDetail uses the same default, and the two must
    // agree, or the icon and its details would differ.
    const auto type = reward.ItemType.value_or(EnumItemType::Coin);
    const auto delivery =
        _mstVignetteDeliveryParameters->Get(reward.VignetteDeliveryParameterId, type, reward.ItemId);
    const bool isCharacter = type == EnumItemType::Character, isOrnament = type == EnumItemType::Ornament;

    cell.text->SetText(Localization::Get("dlg_invite_friend_progress", reward.Progress));
    // Reaching the number is enough: with a progress of 3, the rewards for 1 and 3 are marked and
    // the one for 5 is not.
    cell.getMark->SetActive(_notifyInviteFriend->Progress >= reward.Progress);
    cell.pickup->SetActive(reward.PickupFlag);
    const Ptr<ui::UIPlacementIcon> icon = cell.icon;
    icon->Setup(false, true);
    // Copies the id instead of holding the reward, because the tap comes after this call has
    // ended; ShowDetail looks the row up again.
    icon->OnClickUp = Tapped([this, id = reward.Id] { return ShowDetail(id); });
    icon->SetIcon(isCharacter  ? UIIconType::Character
                  : isOrnament ? UIIconType::Ornament
                               : UIIconType::Item,
                  _itemIconNameGetter->GetItemIconName(type, reward.ItemId));
    icon->SetAmountVisible(true);
    icon->SetAmount(reward.ItemNum);
    icon->SetRank(delivery.Rank);
    icon->SetElementColor(delivery.Element(), isCharacter);
    // The item id is looked up only in the table that fits its type, since the same id could mean
    // something else in another. Without a row no rarity is set.
    if (const auto* row = isCharacter ? _mstCharacters->Get(reward.ItemId) : nullptr)
        icon->SetRarity(row->Rarity);
    if (const auto* row = isOrnament ? _mstOrnaments->Get(reward.ItemId) : nullptr)
        icon->SetRarity(row->Rarity);
}

// This machine has no sheet of programs to share with: the link waits to be pasted.
Task<> InviteFriendViewController::OnInviteFriend() {
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto code = (co_await _useCase->RequestCreateInviteCode()).InviteCode;
    // Releases the touch guard as soon as the code is there, so that the dialog at the end can be
    // tapped.
    loading = nullptr;
    const auto link = co_await _deepLinkReceiver->CreateInviteCodeUrl(code, ViewToken());
    // Comes before the dialog, which tells the player that the link has been copied.
    Device::SetClipboard(Localization::Get("invite_share_detail") + "\n" + link);
    _inviteAnalyzer->RequestCreateInviteCode(code, _accountGetter->GetUserAccount().UserId);
    co_await _dialogs->PlayConfirmDialogAsync(this, Localization::Get("invite_share_title"),
                                              Localization::Get("invite_share_copied"));
}

// Takes the id by value, so the coroutine owns it while it waits. An id that is not in the table
// opens nothing.
Task<> InviteFriendViewController::ShowDetail(std::string rewardId) {
    const auto* reward = _mstInviteRewardItems->Get(rewardId);
    if (!reward) co_return;
    const auto type = reward->ItemType.value_or(EnumItemType::Coin);
    const auto entry = _detailEntryModelCreator->CreateDetailEntryModel(type, reward->ItemId,
                                                                        reward->VignetteDeliveryParameterId);
    // Characters and ornaments have a status screen; the other types go to the plain item details.
    if (type == EnumItemType::Character || type == EnumItemType::Ornament) {
        co_await _commonWireFrame->ToStatusDetail(this, entry, false, true);
    } else {
        co_await _commonWireFrame->ToItemDetail(this, entry, false);
    }
}

}  // namespace game::screens
