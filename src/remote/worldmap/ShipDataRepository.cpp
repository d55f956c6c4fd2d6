/*
 * Keeps the other players' ships by user id and reaches the player's own ship through
 * UserDataManager.
 */
#include "remote/worldmap/ShipDataRepository.h"

#include "data/user/UserDataManager.h"

namespace game::remote {

data::UserShip& ShipDataRepository::GetUserShipData() {
    return data::UserDataManager::GetInstance()->UserShip;
}

void ShipDataRepository::SetUserShip(data::UserShip userShip) { GetUserShipData() = std::move(userShip); }

void ShipDataRepository::AdjustUserShipPositionOnLogin() {
    auto& ship = GetUserShipData();
    // Each call moves the ship by another -0.1 on z, so call it once per login.
    ship.SetVPosition(ship.VPosition() + Vector3(0, 0, -0.1f));
}

void ShipDataRepository::FlushOtherShipData(bool isActiveQuestShareTutorial) {
    // No waiting list leaves the shown ships alone, while an empty waiting list clears them.
    if (!_newShips) return;
    auto ships = std::move(*_newShips);
    // Moving from the contents leaves the optional engaged, so it must be reset or the next flush
    // would run again.
    _newShips.reset();
    _otherShips.Clear();
    for (auto& ship : ships) {
        const bool isOfTutorial = ship.IsTutorial && ship.IsNonPlayableUser;
        if (!isOfTutorial || isActiveQuestShareTutorial) UpdateOtherShip(std::move(ship));
    }
}

void ShipDataRepository::UpdateOtherShip(data::OtherShip otherShip) {
    // Copied first, because otherShip is moved from on the next line.
    const auto userId = otherShip.UserId;
    _otherShips[userId] = std::move(otherShip);
}

void ShipDataRepository::RemoveOtherShip(const data::OtherShip& otherShip) {
    _otherShips.Remove(otherShip.UserId);
}

}  // namespace game::remote
