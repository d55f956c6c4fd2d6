#include "world/map/OtherShipTracker.h"

#include "world/map/ShipController.h"

namespace game::world {

std::optional<Vector3> OtherShipTracker::TryGetOtherShipPos(const std::string& userId) const {
    if (!_otherShipHolder) return std::nullopt;
    for (const auto& ship : _otherShipHolder->GetValidOtherShips()) {
        if (ship->OtherShip()->UserId == userId) return ship->GetTransform()->Position();
    }
    return std::nullopt;
}

AutoReleaseHandle OtherShipTracker::FixedOtherShipPositionAll() {
    std::vector<AutoReleaseHandle> holds;
    if (_otherShipHolder) {
        for (const auto& ship : _otherShipHolder->GetValidOtherShips()) {
            holds.push_back(ship->StopBySequenceOperation());
            holds.push_back(ship->FixPosition());
        }
    }
    return std::make_shared<AutoReleaseObjectBinder>(std::move(holds));
}

}  // namespace game::world
