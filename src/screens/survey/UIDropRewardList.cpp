#include "screens/survey/UIDropRewardList.h"

#include <algorithm>

#include "framework/settings/UIResources.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

static const Template<UIDropReward> s_dropReward{"Prefabs/UI/OutGame/Result/UI_Parts_DropReward"};
static const Template<UIDropRewardList> s_dropRewardList{"Prefabs/UI/OutGame/Result/UI_Parts_DropRewardList"};

void UIDropReward::Setup(const data::UIPlacementIconModel& model) {
    Setup();
    _placementIcon->Setup(false, true);
    _placementIcon->RemoveInteractable();  // the cell takes the taps
    _placementIcon->SetElementColor(model.Element, true);
    _placementIcon->SetIcon(model.UIIconType, model.IconName);
    _placementIcon->SetRank(model.Rank);
    _placementIcon->SetLevel(model.Level);
    _placementIcon->SetAmount(model.Amount);
    _placementIcon->SetLevelVisible(model.IconViewType == data::IconViewType::Level);
    _placementIcon->SetAmountVisible(model.IconViewType == data::IconViewType::Amount);
    _placementIcon->SetColorDiff(model.IsColorDiff);
    if (const auto animator = GetComponent<Animator>())
        animator->Play(model.IsChecked ? "Icon" : "Cube", 0, 1);
    const auto cube = UIResources::Rank::GetCubeResName(model.Rank);
    AsyncFlow::Run(_cubePicture.Load(_cubeIcon, UIResources::IconHelper::GetCubeIconAssetPath(cube),
                                     GetCancellationToken()));
}

void UIDropReward::Open() {
    if (const auto animator = GetComponent<Animator>()) animator->Play("Icon", 0, 0);
}

void UIDropRewardList::Setup() {
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
}

void UIDropRewardList::SetData(std::vector<data::UIPlacementIconModel> models) {
    _listData = std::move(models);
    _collectionView->ReloadData();
}

bool UIDropRewardList::Open(int index) {
    if (!Has(index)) return false;
    _listData[static_cast<size_t>(index)].IsChecked = true;
    if (const auto cell = GetCell(index)) cell->Open();
    return true;
}

void UIDropRewardList::ScrollTo(int index, float animationDuration) {
    if (Has(index)) {
        _collectionView->ScrollToRowAt({0, index}, ui::RZUICollectionView::ScrollPosition::Bottom, true,
                                       animationDuration);
    }
}

// Two rows are seen at first.
bool UIDropRewardList::IsDoScroll(int index) const {
    const int column = Column();
    if (index + 1 <= 2 * column - 1) return false;
    const int next = std::min(index + 1, static_cast<int>(_listData.size()) - 1);
    return column == 0 ? next == 0 : next % column == 0;
}

Ptr<UIDropReward> UIDropRewardList::GetCell(int index) const {
    return Has(index) ? _collectionView->CellForRow<UIDropReward>({0, index}) : nullptr;
}
Vector3 UIDropRewardList::GetPosition(int index) const {
    const auto cell = GetCell(index);
    return cell ? cell->GetTransform()->Position() : Vector3();
}
Vector3 UIDropRewardList::GetPosition(const data::UIPlacementIconModel& model) const {
    const auto found = std::ranges::find(_listData, model.UniqueId, &data::UIPlacementIconModel::UniqueId);
    return found == _listData.end() ? Vector3() : GetPosition(static_cast<int>(found - _listData.begin()));
}

void UIDropRewardList::SetButtonEnable(bool enable) {
    GetSceneObject()->GetOrAddComponent<CanvasGroup>()->SetBlocksTouches(enable);
}

Ptr<ui::RZUICollectionViewCell> UIDropRewardList::CellForItemAtIndexPath(
    ui::RZUICollectionView& collectionView, ui::RZUIIndexPath indexPath) {
    const auto cell = collectionView.DequeueReusableCell<UIDropReward>();
    cell->Setup(_listData.at(static_cast<size_t>(indexPath.Row)));
    return cell;
}
void UIDropRewardList::DidSelectRowAtIndexPath(ui::RZUICollectionView&, ui::RZUIIndexPath indexPath) {
    if (OnSelected) OnSelected(indexPath.Row);
}

}  // namespace game::screens
