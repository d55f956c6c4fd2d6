#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "screens/gacha/GachaDioramaModule.h"
#include "usecases/home/DioramaFormation.h"

namespace game::data {
struct UIPlacementIconModel;
}
namespace game::usecases {
class DioramaFormationModule;
}

namespace game::screens {

class DioramaMarkerController;

// The player chooses who stands on the gacha's diorama. While one change plays, it takes no other.
class GachaSelectPickupDioramaModule final
    : public Object,
      public Implements<usecases::IDioramaFormationController, IDisposable> {
public:
    using Placement = GachaDioramaModule::Placement;
    using Listener = usecases::IFormationDioramaListener;
    using Anchor = Ptr<world::DioramaAnchorParam>;

    ~GachaSelectPickupDioramaModule() override { Dispose(); }
    void Dispose() override;  // the diorama is only shown from now on

    Task<> SetupFormation();
    bool IsBusy() const override { return _isBusy; }
    void AddListener(Ptr<Listener> listener) override;
    void RemoveListener(Ptr<Listener> listener) override;
    void EnableAnchorCollision(bool enable);  // places take taps, or else whoever is dragged
    Placement GetPlacement(const std::string& uniqueId) const;
    Vector3 GetCenterPoint() const;

    // Somebody in the player's hand: new from the list, or from his place
    Task<> PickupInventory(data::UIPlacementIconModel icon, std::string modelName, CancellationToken token);
    void PickupPlacement(const std::string& uniqueId);
    void PickupSetActive(bool active);
    void SetPickupPosition(const Vector3& position) override;
    int GetPickupDioramaOrder() const override;
    void ChangeMarkerColor(int order, bool highlight) override;

    bool SetPickup(int order, bool replacement) override;
    void PickupCancel();                     // a new one is gone
    void CancelPickupPlacement();            // back to his place
    void DisposePickupPlacement() override;  // he leaves

private:
    void Tell(const std::function<void(Listener&)>& call) const;
    Task<> TellTeamPower(bool isPlayPowerUp) const;
    void SetBusy(bool isBusy);
    void SetupDragAnchor(const Anchor& anchor);
    void ApplyAnchorCollision(bool enable) const;
    void Hold(const Placement& placement);
    void ClearPickup();
    Task<> ChangeDioramaPlacement(Anchor target);
    void StandOn(const Placement& placement, const Anchor& anchor);
    Task<> MoveIn(Placement placement, Anchor anchor);
    Task<> Leave(Placement placement);

    Inject<GachaDioramaModule> _diorama;
    Inject<usecases::DioramaFormationModule> _formation;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;
    Ptr<DioramaMarkerController> _markerController;
    std::vector<Ptr<SceneObject>> _ownObjects;  // go when nothing is changed any more
    std::vector<Ptr<Listener>> _listeners;
    Placement _pickup;
    bool _isBusy = false, _isDisposed = false, _isEnableAnchorCollision = true;
    CancellationTokenSource _life;
};

}  // namespace game::screens
