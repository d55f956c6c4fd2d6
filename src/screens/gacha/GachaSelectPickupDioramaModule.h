#pragma once

#include "platform/container/Inject.h"
#include "screens/diorama/EditedDiorama.h"
#include "screens/gacha/GachaDioramaModule.h"

namespace game::data {
struct UIPlacementIconModel;
}
namespace game::usecases {
class DioramaFormationModule;
}

namespace game::screens {

// The player chooses who stands on the gacha's diorama.
class GachaSelectPickupDioramaModule final : public EditedDiorama {
public:
    GachaSelectPickupDioramaModule() { _canTapFreePlaces = false; }
    ~GachaSelectPickupDioramaModule() override { Dispose(); }
    void Dispose() override;  // the diorama is only shown from now on

    Task<> SetupFormation();
    Placement GetPlacement(const std::string& uniqueId) const;

    // Somebody in the player's hand: new from the list, or from his place
    Task<> PickupInventory(data::UIPlacementIconModel icon, std::string modelName, CancellationToken token);
    void PickupPlacement(const std::string& uniqueId);

    bool SetPickup(int order, bool replacement) override;
    void PickupCancel();                     // a new one is gone
    void CancelPickupPlacement();            // back to his place
    void DisposePickupPlacement() override;  // he leaves

private:
    Ptr<DioramaController> Diorama() const override { return _diorama->DioramaController(); }
    Board ShownBoard() const override { return _diorama->DioramaSet(); }
    bool IsFree(int order) const override;

    void Hold(const Placement& placement);
    void ClearPickup();
    Task<> ChangeDioramaPlacement(Anchor target);
    void StandOn(const Placement& placement, const Anchor& anchor);
    Task<> MoveIn(Placement placement, Anchor anchor);
    Task<> Leave(Placement placement);

    Inject<GachaDioramaModule> _diorama;
    Inject<usecases::DioramaFormationModule> _formation;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;
    std::vector<Ptr<SceneObject>> _ownObjects;  // go when nothing is changed any more
};

}  // namespace game::screens
