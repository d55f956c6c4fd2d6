/*
 * Fills the rows of the friend list and reports which button was pressed in which row. The
 * collection view asks the list for a cell, the list takes a reusable panel and gives it the
 * record of that row, and the panel shows the parts that fit the kind of record. A press comes
 * back through the collection view with the key the panel registered for the button, and goes on
 * to OnSelectedAccessory.
 */
#include "screens/friends/FriendRecordList.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

using Panel = UIFriendRecordPanel;

static const ComponentType<Panel::ClosenessSet> s_closeness;
static const Template<Panel> s_friendPanel{"Prefabs/UI/OutGame/FriendRecord/UI_Parts_FriendRecordPanel"};
static const ComponentType<UIFriendRecordList> s_friendList;

// ---- a row

void Panel::ClosenessSet::Set(int rank, float rate) {
    _value->SetText(data::UIUtility::NumToString(rank));
    _gauge->SetFillAmount(rate);
}

void Panel::RegisterAccessories() {
    // SetViewModel calls this each time a panel is filled, and panels are reused; without the flag
    // the buttons would be added again for every row they show.
    if (std::exchange(_isInitialized, true)) return;
    Setup();
    const std::pair<Ptr<Button>, const char*> buttons[] = {{_closeness->DetailButton(), "FriendCloseness"},
                                                           {_friendReleaseButton, "FriendRelease"},
                                                           {_goToPlayButton, "GoToPlay"},
                                                           {_requestApproveButton, "RequestApprove"},
                                                           {_requestRejectButton, "RequestReject"},
                                                           {_requestCancelButton, "RequestCancel"},
                                                           {_addButton, "Add"}};
    // The key must be a std::string, because the list casts it back to exactly that type; a plain
    // character pointer would make the cast throw.
    for (const auto& [button, key] : buttons) AddButton(button, std::string(key));
}

// A reused panel still shows its last record, so colour, name, visible parts and the visit button
// are set again for every kind.
void Panel::SetViewModel(const FriendRecordViewModel& model, bool canVisit) {
    static constexpr Color32 c_friendColor{105, 144, 84, 255}, c_otherColor{139, 166, 172, 255};
    const bool isFriend = model.Type == FriendRecordPanelType::Friend;
    RegisterAccessories();
    _playerName->SetText(model.PlayerName);
    _base->SetColor(Color(isFriend ? c_friendColor : c_otherColor));
    ShowKind(model.Type);
    _seaDangerLevelIcon->SetDifficultyLevelIcon(model.DifficultyLevel, true);
    _goToPlayButton->GetSceneObject()->SetActive(canVisit);
    if (isFriend) _closeness->Set(model.FriendshipRank, model.FriendshipPointRate);
    // For Add, ShowKind has already switched off the icon and the status, so there is nothing of
    // the player to fill in.
    if (model.Type != FriendRecordPanelType::Add) ShowPlayer(model);
}

// Each of the four groups is switched either on or off, so the group of the previous record can't
// stay visible.
void Panel::ShowKind(FriendRecordPanelType type) {
    _friendParentObj->SetActive(type == FriendRecordPanelType::Friend);
    _pendingParentObj->SetActive(type == FriendRecordPanelType::Awaiting);
    _applyingParentObj->SetActive(type == FriendRecordPanelType::Applying);
    _addParentObj->SetActive(type == FriendRecordPanelType::Add);
    _statusObject->SetActive(type != FriendRecordPanelType::Add);
    _characterIcon->GetSceneObject()->SetActive(type != FriendRecordPanelType::Add);
}

void Panel::ShowPlayer(const FriendRecordViewModel& model) {
    const Ptr<ui::UIPlacementIcon> icon = _characterIcon;
    const auto& leader = model.FavoriteCharacter;
    icon->Setup(false, false);
    // A leader without an element is shown as Unknown.
    icon->SetElementColor(leader.ElementType.value_or(EnumElementType::Unknown), true);
    icon->SetIconByMaster(DioramaPlacementType::Character, leader.MasterId);
    icon->SetRank(model.LeaderCharacterRank);
    icon->SetColorDiff(leader.ColorFlag);
    icon->SetStatus(true, false, {}, {});
    icon->SetSortTarget(ui::SortType::Rank, ui::SortType::None, false);
    _starCount->SetText(data::UIUtility::NumToString(model.StarCount));
    _arrivalArea->SetText(model.ArrivalArea);
    _loginInfo->SetText(model.LastLogin);
}

// ---- the list

void UIFriendRecordList::Setup() {
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
}
void UIFriendRecordList::SetViewModel(std::vector<FriendRecordViewModel> records) {
    // The records are replaced before the reload, since the cells are filled from this list.
    _listData = std::move(records);
    _collectionView->ReloadData();
}

Ptr<ui::RZUICollectionViewCell> UIFriendRecordList::CellForItemAtIndexPath(
    ui::RZUICollectionView& collectionView, ui::RZUIIndexPath indexPath) {
    const auto panel = collectionView.DequeueReusableCell<Panel>();
    // The row is checked by at, which throws when it lies outside the records. CanVisit is read
    // here, so a change reaches a row only when it is filled again.
    panel->SetViewModel(_listData.at(indexPath.Row), CanVisit);
    return panel;
}
void UIFriendRecordList::AccessoryButtonTappedForRowWith(ui::RZUICollectionView&, ui::RZUIIndexPath indexPath,
                                                         const std::any& identifier) {
    // The row is a position in the current records, not a lasting id of the friend.
    if (OnSelectedAccessory) OnSelectedAccessory(indexPath.Row, std::any_cast<std::string>(identifier));
}

}  // namespace game::screens
