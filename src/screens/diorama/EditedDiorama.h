#pragma once

#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "usecases/home/DioramaFormation.h"

namespace game::world {
class DioramaAnchorParam;
class DioramaSet;
}  // namespace game::world

namespace game::screens {

class DioramaController;
class DioramaMarkerController;
struct IDioramaPlacementPresenter;

// A diorama on which the player chooses who stands where. He holds one at a time over it. While one change
// plays, it takes no other.
class EditedDiorama : public Object, public Implements<usecases::IDioramaFormationController, IDisposable> {
public:
    using Placement = Ptr<IDioramaPlacementPresenter>;
    using Anchor = Ptr<world::DioramaAnchorParam>;
    using Listener = usecases::IFormationDioramaListener;

    void AddListener(Ptr<Listener> listener) override;
    void RemoveListener(Ptr<Listener> listener) override;
    bool IsBusy() const override { return _isBusy; }
    Vector3 GetCenterPoint() const;

    void EnableAnchorCollision(bool enable);  // places take taps, or else whoever is dragged
    void ChangeMarkerColor(int order, bool highlight) override;

    // Whoever is in the player's hand
    void SetPickupPosition(const Vector3& position) override;
    void PickupSetActive(bool active);
    int GetPickupDioramaOrder() const override;  // of the place that he has left; -1 for a new one

protected:
    using Board = Ptr<world::DioramaSet>;

    virtual Ptr<DioramaController> Diorama() const = 0;  // both are none before they are shown
    virtual Board ShownBoard() const = 0;
    virtual bool IsFree(int order) const = 0;
    virtual bool TakesDrags(const Anchor& anchor) const { return true; }

    void Tell(const std::function<void(Listener&)>& call) const;
    Task<> TellTeamPower(bool isPlayPowerUp) const;
    void SetBusy(bool isBusy);

    void HandleTouches(const Board& board);
    Ptr<SceneObject> SetupDragAnchor(const Anchor& anchor);  // notices whoever is dragged over the place
    void ApplyAnchorCollision(bool enable) const;
    void PutAway(const Placement& placement) const;  // is gone after his last motion
    void PlayFullSlotEffect() const;

    Ptr<DioramaMarkerController> _markerController;
    Placement _pickup;  // who is held
    CancellationTokenSource _life;
    bool _canTapFreePlaces = true;  // else they leave the taps to whoever stands behind them
    bool _isEnableAnchorCollision = true;
    bool _isDisposed = false;

private:
    std::vector<Ptr<Listener>> _listeners;
    bool _isBusy = false;
};

}  // namespace game::screens
