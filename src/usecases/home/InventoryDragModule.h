#pragma once

#include "platform/camera/Camera.h"
#include "platform/object/Implements.h"
#include "usecases/home/DioramaFormation.h"
#include "usecases/home/OutGameDragProcessor.h"

namespace game::usecases {

// Moves what the player drags out of a list or from place to place in a diorama, and decides what becomes of
// it where he lets go.
class InventoryDragModule final : public Object, public Implements<IFormationDioramaListener, IDisposable> {
public:
    // The screen's part in it. All may be missing.
    struct Events {
        std::function<void(IGameInputService&)> OnRelease, OnPress;
        std::function<void(bool isOverUI)> OnEnablePickup, OnShowCube;
        std::function<void()> OnDisablePickup, OnDisposePlacement, OnPreDragModelEnd, OnPreDragItemEnd,
            OnDragEnd;
        std::function<void(Vector3 screenPoint)> OnUpdateCubeScreenPosition;
        std::function<void(bool isBusy)> OnBusyChanged;
        std::function<Task<>(bool isPlayPowerUp)> OnChangeTeamPower;
        std::function<void()> OnChangedFormation, OnNotifyNoChangeDioramaForLeader;
        std::function<void(Ptr<IDioramaAnchorPresenter>)> OnSelectedDioramaAnchor;
        std::function<void(Ptr<IDioramaAnchorPresenter>, bool, Ptr<PointerEvent>)> OnDragDioramaAnchor;
        std::function<void(int index)> OnDragModelStart, OnDragItemStart;
    };

    InventoryDragModule(Ptr<IDioramaFormationController> dioramaFormationController,
                        Ptr<OutGameDragProcessor> dragProcessor, Ptr<Camera> baseCamera,
                        Ptr<Camera> frontCamera);

    void SetEvents(Events events) { _events = std::move(events); }
    void Update();  // each frame
    void Dispose() override;

    void OnDioramaEnterAnchor(Ptr<IDioramaAnchorPresenter> anchor) override;
    void OnDioramaExitAnchor(Ptr<IDioramaAnchorPresenter> anchor) override;
    void OnBusyChanged(bool isBusy) override;
    Task<> OnChangeTeamPower(bool isPlayPowerUp) override;
    void OnChangedFormation() override;
    void OnSelectedDioramaAnchor(Ptr<IDioramaAnchorPresenter> anchor) override;
    void OnDragDioramaAnchor(Ptr<IDioramaAnchorPresenter> anchor, bool on, Ptr<PointerEvent> event) override;
    void OnNotifyNoChangeDioramaForLeader() override;

private:
    static constexpr int c_none = std::numeric_limits<int>::min();

    bool IgnoresAnchors();
    void MovePickup();
    void UpdateInput();
    void BeginDrag();
    void EndModelDrag(bool isCancel);
    void EndItemDrag(bool isCancel);

    Ptr<IDioramaFormationController> _diorama;
    Ptr<OutGameDragProcessor> _dragProcessor;
    Ptr<Camera> _baseCamera;
    Ptr<Camera> _frontCamera;
    Events _events;
    bool _isCreatedPickup = false;  // an item of the list is in the player's hand
    bool _isTouchDown = false;
    bool _enableInput = true;
    int _anchorOrder = c_none;    // of the place under the finger
    int _draggingLayer = c_none;  // of what was under it last
};

}  // namespace game::usecases
