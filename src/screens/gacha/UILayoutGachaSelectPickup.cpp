#include "screens/gacha/UILayoutGachaSelectPickup.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIconList.h"

namespace game::screens {

static const Template<UILayoutGachaSelectPickup> s_selectPickup{
    "Prefabs/UI/OutGame/Gacha/UI_Layout_GachaSelectPickup"};

Task<Ptr<UILayoutGachaSelectPickup>> UILayoutGachaSelectPickup::Create(Ptr<SceneObject> parent,
                                                                       Ptr<ui::IUILayerRoot> uiLayerRoot) {
    const auto object = co_await assets::ResourceLoader::InstantiateAsset(s_selectPickup.Address(), parent);
    const auto layout = object ? object->GetComponent<UILayoutGachaSelectPickup>() : nullptr;
    if (!layout) co_return nullptr;
    layout->_uiPostRootHolder = uiLayerRoot->RequestPostCanvasRoot();
    co_await layout->Setup();
    co_return layout;
}

void UILayoutGachaSelectPickup::Dispose() {
    if (_cube) _cube->Dispose();
    if (_uiPostRootHolder) std::exchange(_uiPostRootHolder, nullptr)->Dispose();
    if (IsValidAppTask()) Destroy(GetSceneObject());
}

Task<> UILayoutGachaSelectPickup::Setup() {
    _inventoryList->Setup(true);
    _inventoryList->OnSelected = [this](int index) {
        if (OnItemSelected) OnItemSelected(index);
    };
    _inventoryList->OnSortSelected = [this] {
        if (OnSortSelected) OnSortSelected();
    };
    _inventoryList->OnItemDragEvent = [this](bool dragging, int index, const Ptr<PointerEvent>& event) {
        if (OnItemDragEvent) OnItemDragEvent(dragging, index, event);
    };
    _simpleStatusUI->Setup();
    const auto back = [this] {
        if (OnBackKey) OnBackKey();
    };
    ui::GameUIManager::GetInstance()->SetButtonEventWithCancel(_backBtn, {this, back},
                                                               "onBackGachaSelectPickup");
    _cube = co_await ui::UIPartsCube::Create(_uiPostRootHolder->Root());
    ShowCube(false);
}

// The list

void UILayoutGachaSelectPickup::UpdateList(ui::PlacementIcons data) {
    _inventoryList->SetUIPlacementIconViewModel({.PrimarySortType = ui::SortType::Rank});
    _inventoryList->SetData(std::move(data));
}
void UILayoutGachaSelectPickup::UpdateSortedOrFilteredButton(bool isSortedOrFiltered) {
    _inventoryList->UpdateSortedOrFilteredButton(isSortedOrFiltered);
}
void UILayoutGachaSelectPickup::SetListViewDetail(int index, bool showDetail) {
    _inventoryList->SetViewDetail(index, showDetail);
}
void UILayoutGachaSelectPickup::SetInteractable(bool enable) {
    GetSceneObject()->GetOrAddComponent<CanvasGroup>()->SetInteractable(enable);
}

// Dragging

void UILayoutGachaSelectPickup::DragStart(int rank) {
    _animator->Play(AnimationParam::AnimatorHash_UIFormation_DragOn, 0);
    _inventoryList->SetScrollEnable(false);
    PlayPutAwayMotion(false);
    if (_cube) _cube->SetIcon(rank);
}
void UILayoutGachaSelectPickup::DragEnd() {
    _animator->Play(AnimationParam::AnimatorHash_UIFormation_DragOff, 0);
    _inventoryList->SetScrollEnable(true);
    _inventoryList->SetButtonEnable(true);
    PlayPutAwayMotion(false);
}

void UILayoutGachaSelectPickup::ShowCube(bool isShown) {
    if (_cube && _cube->GetSceneObject()->IsActiveSelf() != isShown) _cube->SetActive(isShown);
}
void UILayoutGachaSelectPickup::SetCubeScreenPosition(Vector2 screenPosition) {
    if (_cube) _cube->SetScreenPosition(screenPosition);
}

void UILayoutGachaSelectPickup::PlayPutAwayMotion(bool on) {
    if (on == _putAwayMotionState || !_putAwayAnim->IsActiveAndEnabled()) return;
    constexpr int32_t c_drag = AnimationParam::AnimatorHash_UIFormation_DragOn;
    if (on && !ui::AnimationUtility::CheckAnimatorPlayEndMultiFrame(_animator, c_drag)) return;
    if (on) ui::PlaySystemSe("sys_focus");
    _putAwayAnim->Play(on ? AnimationParam::AnimatorHash_On : AnimationParam::AnimatorHash_Off, 0);
    _putAwayMotionState = on;
}

// Whom the player has touched

AutoReleaseHandle UILayoutGachaSelectPickup::ShowSelectionStatus(data::UIDiffStatusModel model,
                                                                 std::function<Task<>()> onDetail,
                                                                 std::function<void()> onTouchOutSide) {
    return _simpleStatusUI->ShowSelection(model, std::move(onDetail), std::move(onTouchOutSide), true);
}

}  // namespace game::screens
