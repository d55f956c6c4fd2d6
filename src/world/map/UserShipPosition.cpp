/*
 * Answers for the player's ship whether or not its object is set. Without one, the position comes
 * from the saved record, and stopping or hiding has nothing to act on. SetPosition writes to both,
 * so the record is up to date when the object is missing later.
 */
#include "world/map/UserShipPosition.h"

#include "data/user/UserDataManager.h"
#include "world/map/IWorldMapCloudMediator.h"
#include "world/map/ShipController.h"
#include "world/movement/RaycastHelper.h"

namespace game::world {

static data::UserShip& SavedShip() { return data::UserDataManager::GetInstance()->UserShip; }

Vector3 UserShipPosition::Position() const {
    return _ship ? _ship->GetTransform()->Position() : SavedShip().VPosition();
}

bool UserShipPosition::SetPosition(const Vector2& position) {
    constexpr float c_height = 10;
    const auto place = RaycastHelper::GetBetweenSafePositionRay({position.x, c_height, position.y},
                                                                {position.x, 0, position.y}, 0, std::nullopt,
                                                                true, Layers::MaskOf(Layers::Navigation));
    // Tested before either write, so a refused place leaves both the ship and the record as they
    // were.
    if (CloudValidator->IsValidCloudView(place)) return false;
    if (_ship) _ship->SetPosition(place);
    SavedShip().SetVPosition(place);
    return true;
}

AutoReleaseHandle UserShipPosition::StopUserShip() {
    if (!_ship) return OnRelease(nullptr);
    // Joins the stop and the fixed position in one handle, so the caller has a single thing to
    // hold and release.
    return std::make_shared<AutoReleaseObjectBinder>(
        std::vector{_ship->StopBySequenceOperation(), _ship->FixPosition()});
}

void UserShipPosition::SetVisible(bool isVisible) {
    if (_ship) _ship->SetVisibleRecursiveUseRenderer(isVisible);
}

}  // namespace game::world
