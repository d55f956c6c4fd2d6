#pragma once

#include "platform/event/PointerEvent.h"
#include "platform/object/Implements.h"
#include "screens/formation/SimpleStatus.h"
#include "ui/common/UILayers.h"
#include "ui/widgets/UIPlacementIconViewModel.h"

namespace platform {
class Animator;
}
namespace game::ui {
class UIButton;
class UIPartsCube;
class UIPlacementIconList;
}  // namespace game::ui

namespace game::screens {

// All that is flat on the screen where the player chooses whom a gacha features.
class UILayoutGachaSelectPickup final : public CancellationComponent, public Implements<ISimpleUIPresenter> {
public:
    // None when the template has no layout.
    static Task<Ptr<UILayoutGachaSelectPickup>> Create(Ptr<SceneObject> parent,
                                                       Ptr<ui::IUILayerRoot> uiLayerRoot);
    void Dispose();

    std::function<void(int index)> OnItemSelected;
    std::function<void(bool dragging, int index, Ptr<PointerEvent> event)> OnItemDragEvent;
    std::function<void()> OnSortSelected, OnBackKey;

    void UpdateList(ui::PlacementIcons data);
    void UpdateSortedOrFilteredButton(bool isSortedOrFiltered);
    void SetListViewDetail(int index, bool showDetail);
    void SetInteractable(bool enable);  // everything

    // While somebody is dragged
    void DragStart(int rank);
    void DragEnd();
    void ShowCube(bool isShown);  // in place of his model
    void SetCubeScreenPosition(Vector2 screenPosition);
    void PlayPutAwayMotion(bool on);  // letting go now would put him back

    AutoReleaseHandle ShowSelectionStatus(data::UIDiffStatusModel model, std::function<Task<>()> onDetail,
                                          std::function<void()> onTouchOutSide) override;
    void SetOnTouchUp(std::function<void()> onTouchUp) override {
        _simpleStatusUI->OnTouchUp = std::move(onTouchUp);
    }

private:
    Task<> Setup();

    Serialized<ui::UIPlacementIconList> _inventoryList{"inventoryList"};
    Serialized<Animator> _putAwayAnim{"putAwayAnim"}, _animator{"animator"};
    Serialized<SimpleStatusUI> _simpleStatusUI{"simpleStatusUI"};
    Serialized<ui::UIButton> _backBtn{"backBtn"};

    ui::UIRootHolderRef _uiPostRootHolder;  // holds the cube
    Ptr<ui::UIPartsCube> _cube;
    bool _putAwayMotionState = false;
};

}  // namespace game::screens
