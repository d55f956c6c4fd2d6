#pragma once

#include "framework/Platform.h"
#include "platform/event/PointerEvent.h"
#include "platform/task/Task.h"
#include "ui/input/IGameInputService.h"
#include "world/models/IDioramaSetPresenter.h"

// The diorama in which the player places his team, as those see it who help him drag.
namespace game::usecases {

using world::IDioramaAnchorPresenter;

// What happens on the diorama, for whoever shows it.
struct IFormationDioramaListener {
    virtual ~IFormationDioramaListener() = default;
    virtual void OnDioramaEnterAnchor(Ptr<IDioramaAnchorPresenter> anchor) = 0;
    virtual void OnDioramaExitAnchor(Ptr<IDioramaAnchorPresenter> anchor) = 0;
    virtual void OnBusyChanged(bool isBusy) = 0;
    virtual Task<> OnChangeTeamPower(bool isPlayPowerUp) = 0;
    virtual void OnChangedFormation() = 0;
    virtual void OnSelectedDioramaAnchor(Ptr<IDioramaAnchorPresenter> anchor) = 0;
    virtual void OnDragDioramaAnchor(Ptr<IDioramaAnchorPresenter> anchor, bool on,
                                     Ptr<PointerEvent> event) = 0;
    // Another leader has another diorama: the change waits for the player's consent.
    virtual void OnNotifyNoChangeDioramaForLeader() = 0;
};

struct IDioramaFormationController {
    virtual ~IDioramaFormationController() = default;
    virtual bool IsBusy() const = 0;
    virtual void AddListener(Ptr<IFormationDioramaListener> listener) = 0;
    virtual void RemoveListener(Ptr<IFormationDioramaListener> listener) = 0;
    virtual void SetPickupPosition(const Vector3& position) = 0;
    virtual void ChangeMarkerColor(int order, bool highlight) = 0;
    // Puts the model that is held on a place; one that stands there changes places with it. False for its
    // own.
    virtual bool SetPickup(int order, bool replacement) = 0;
    virtual int GetPickupDioramaOrder() const = 0;
    virtual void DisposePickupPlacement() = 0;  // it leaves the team
};

using ui::IGameInputService;

}  // namespace game::usecases
