#include "ui/widgets/UICmnItemIconList.h"

#include "framework/settings/SpriteTagDef.h"
#include "platform/template/Template.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::ui {

static const Template<UICmnItemIconList> s_itemIconList{"Prefabs/UI/Common/UI_Parts_CmnItemIconList"};
static const Template<UICmnItemIconListCell> s_itemIconListCell{
    "Prefabs/UI/Common/UI_Parts_CmnItemIconListCell"};

// Entries

CmnItemIconListViewModel CmnItemIconListViewModel::CreateForCharacter(std::string iconName,
                                                                      EnumElementType elementType, int rarity,
                                                                      int rank, int level, int64_t amount,
                                                                      bool isColorDiff) {
    return {.UIIconType = game::UIIconType::Character,
            .UIIconName = std::move(iconName),
            .UIIconElement = elementType,
            .UIRarityVisible = true,
            .UIIconRarity = rarity,
            .UIIconRank = rank,
            .UIIconLevel = level,
            .UIIconAmount = amount,
            .UIIsColorDiff = isColorDiff};
}
CmnItemIconListViewModel CmnItemIconListViewModel::CreateForOrnament(std::string iconName, int rarity,
                                                                     int rank, int level, int64_t amount) {
    auto entry =
        CreateForCharacter(std::move(iconName), EnumElementType::Unknown, rarity, rank, level, amount, false);
    entry.UIIconType = game::UIIconType::Ornament;
    return entry;
}
CmnItemIconListViewModel CmnItemIconListViewModel::CreateForItem(std::string iconName, int64_t amount,
                                                                 data::MarketplaceGachaModel gachaModel) {
    return {.UIIconName = std::move(iconName), .UIIconAmount = amount, .GachaModel = std::move(gachaModel)};
}

void CmnItemIconListViewModel::ShowOn(UIPlacementIcon& icon, bool enableButton) const {
    icon.Setup(false, enableButton);
    icon.SetIcon(UIIconType, UIIconName);
    icon.SetElementColor(UIIconElement, UIIconType == game::UIIconType::Character);
    icon.SetRank(UIIconRank);
    if (UIRarityVisible) icon.SetStatus(true, true, TextIcon::GetRarity(UIIconRarity), {});
    icon.SetLevelVisible(UIIconLevelVisible);
    icon.SetLevel(UIIconLevel);
    icon.SetAmountVisible(true);
    icon.SetAmount(UIIconAmount);
    icon.SetColorDiff(UIIsColorDiff);
    icon.SetHidden(false);
}

// Cell

void UICmnItemIconListCell::SetData(const CmnItemIconListViewModel& model) {
    _icon->OnClickUp = [this] { OnSelected(); };
    model.ShowOn(*_icon, true);
    _gacha = model.GachaModel;
    _gachaInfoButton->GetSceneObject()->SetActive(_gacha.HasGachaInfo());
    BindGachaInfoButton();
}

void UICmnItemIconListCell::BindGachaInfoButton() {
    if (std::exchange(_isBound, true)) return;
    AddButton(_gachaInfoButton->Button(), ButtonType::GachaInfo);
    GameUIManager::GetInstance()->SetButtonEvent(_gachaInfoButton->Button(), {this, [this] {
                                                                                  if (OnGachaInfo)
                                                                                      OnGachaInfo(_gacha);
                                                                              }});
}

void UICmnItemIconListCell::SetRarity(bool isRarityVisible, std::optional<int> modelRarity,
                                      std::optional<int> modelRank) {
    _icon->SetRank(modelRank.value_or(1));
    if (isRarityVisible) _icon->SetStatus(true, true, TextIcon::GetRarity(modelRarity.value_or(0)), {});
}
void UICmnItemIconListCell::SetIconButtonActive(bool isActive) {
    if (const auto button = _icon->GetComponent<ExButton>()) button->SetInteractable(isActive);
}

// List

void UICmnItemIconList::Setup() {
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
}
void UICmnItemIconList::SetData(std::vector<CmnItemIconListViewModel> data) {
    _listData = std::move(data);
    _collectionView->ReloadData();
}

Ptr<RZUICollectionViewCell> UICmnItemIconList::CellForItemAtIndexPath(RZUICollectionView& collectionView,
                                                                      RZUIIndexPath indexPath) {
    const auto cell = collectionView.DequeueReusableCell<UICmnItemIconListCell>();
    cell->SetData(_listData.at(indexPath.Row));
    return cell;
}
void UICmnItemIconList::DidSelectRowAtIndexPath(RZUICollectionView&, RZUIIndexPath indexPath) {
    if (OnSelected) OnSelected(indexPath.Row);
}
void UICmnItemIconList::AccessoryButtonTappedForRowWith(RZUICollectionView&, RZUIIndexPath indexPath,
                                                        const std::any&) {
    if (OnGachaInfo) OnGachaInfo(data::MarketplaceGachaModel(_listData.at(indexPath.Row).GachaModel));
}

}  // namespace game::ui
