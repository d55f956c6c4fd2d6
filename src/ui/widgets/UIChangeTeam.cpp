#include "ui/widgets/UIChangeTeam.h"

#include "platform/template/Template.h"
#include "platform/widget/Button.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::ui {

static const Template<UIChangeTeam> s_changeTeam{"Prefabs/UI/Common/UI_Parts_ChangeTeam"};

void UIChangeTeam::Setup(std::vector<ListInfo> listData, int selectedIndex, int favoriteIndex) {
    _backButton->Clicked().Clear();
    GameUIManager::GetInstance()->SetButtonEvent(_backButton, {this, [this] {
                                                                   if (OnSelectedBackButton)
                                                                       OnSelectedBackButton();
                                                               }});
    _listData = std::move(listData);
    _selectedIndex = selectedIndex;
    _favoriteIndex = favoriteIndex;
    _selectedDictionary.clear();
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
}

// Buttons

Ptr<UIPartsTeamBtn> UIChangeTeam::ButtonOf(int index) const {
    return _collectionView->CellForRow<UIPartsTeamBtn>({0, index});
}
Ptr<Rectangle> UIChangeTeam::GetCellRt(int index) const {
    const auto button = ButtonOf(index);
    return button ? RectangleOf(*button) : nullptr;
}
void UIChangeTeam::SetBackButtonEnable(bool value) { _backButton->SetInteractable(value); }

void UIChangeTeam::Show(UIPartsTeamBtn& button, int index) {
    button.Setup(_listData.at(index), false);
    button.OnCharacterTap = [this](DioramaPlacementType type, const std::string& uniqueId) {
        if (OnCharacterTap) OnCharacterTap(type, uniqueId);
    };
    button.EnableFavorite(index == _favoriteIndex, true);
}

Ptr<RZUICollectionViewCell> UIChangeTeam::CellForItemAtIndexPath(RZUICollectionView& collectionView,
                                                                 RZUIIndexPath indexPath) {
    const auto button = collectionView.DequeueReusableCell<UIPartsTeamBtn>();
    Show(*button, indexPath.Row);
    button->ChangeSelected(indexPath.Row == _selectedIndex);
    _selectedDictionary[indexPath.Row] = indexPath.Row == _selectedIndex;
    return button;
}

void UIChangeTeam::SetItem(const ListInfo& data) {
    _listData.at(data.Index) = data;
    const auto button = ButtonOf(data.Index);
    if (!button) return;
    Show(*button, data.Index);
    ShowSelected(data.Index);
}

// Its animation plays only when the state is another one.
void UIChangeTeam::ShowSelected(int index) {
    const bool isSelected = index == _selectedIndex;
    const auto shown = _selectedDictionary.find(index);
    if (shown != _selectedDictionary.end() && shown->second == isSelected) return;
    _selectedDictionary[index] = isSelected;
    if (const auto button = ButtonOf(index)) button->ChangeSelected(isSelected);
}

// Choices

void UIChangeTeam::ChangeSelected(int index) {
    if (index == _selectedIndex) return;
    const int before = std::exchange(_selectedIndex, index);
    ShowSelected(before);
    ShowSelected(index);
    if (OnTeamChange) OnTeamChange(index);
}

void UIChangeTeam::AccessoryButtonTappedForRowWith(RZUICollectionView&, RZUIIndexPath indexPath,
                                                   const std::any&) {
    if (OnChangeFavorite) OnChangeFavorite(indexPath.Row);
}

void UIChangeTeam::SetFavorite(int index, bool enable, bool isImmediate) {
    if (const auto button = ButtonOf(index)) button->EnableFavorite(enable, isImmediate);
    if (enable) _favoriteIndex = index;
}
void UIChangeTeam::SetUpFavorite(int index, bool isImmediate) {
    if (index != _favoriteIndex) SetFavorite(_favoriteIndex, false, true);
    SetFavorite(index, true, isImmediate);
}
bool UIChangeTeam::ChangeFavorite(int index, bool isImmediate) {
    const int before = _favoriteIndex;
    if (index == before) {
        _favoriteIndex = -1;
    } else {
        SetFavorite(index, true, isImmediate);
    }
    SetFavorite(before, false, true);
    return _favoriteIndex >= 0;
}

}  // namespace game::ui
