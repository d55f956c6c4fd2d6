#pragma once

#include "data/records/OtherShip.h"
#include "data/records/User.h"
#include "framework/Platform.h"
#include "platform/collection/HashMap.h"
#include "platform/object/Implements.h"

namespace game::remote {

using OtherShips = HashMap<std::string, data::OtherShip>;  // by their players' ids

struct IShipRepository {
    virtual ~IShipRepository() = default;
    virtual data::UserShip& GetUserShipData() = 0;
    virtual const OtherShips& GetOtherShipData() const = 0;  // always as it is now
    // Shows the ships that came last. Those of the tutorials are shown in the tutorials of sharing alone.
    virtual void FlushOtherShipData(bool isActiveQuestShareTutorial) = 0;
};

struct IShipDataStorage {
    virtual ~IShipDataStorage() = default;
    virtual void AdjustUserShipPositionOnLogin() = 0;  // a little away from what it lay at
    virtual void SetUserShip(data::UserShip userShip) = 0;
    virtual void SetOtherShips(std::vector<data::OtherShip> otherShips) = 0;  // shown from the next flush on
    virtual void UpdateOtherShip(data::OtherShip otherShip) = 0;
    virtual void RemoveOtherShip(const data::OtherShip& otherShip) = 0;
};

// The ships on the world map. The player's own is the one of the player's data.
class ShipDataRepository final : public Object, public Implements<IShipRepository, IShipDataStorage> {
public:
    data::UserShip& GetUserShipData() override;
    const OtherShips& GetOtherShipData() const override { return _otherShips; }
    void FlushOtherShipData(bool isActiveQuestShareTutorial) override;

    void AdjustUserShipPositionOnLogin() override;
    void SetUserShip(data::UserShip userShip) override;
    void SetOtherShips(std::vector<data::OtherShip> otherShips) override {
        _newShips = std::move(otherShips);
    }
    void UpdateOtherShip(data::OtherShip otherShip) override;
    void RemoveOtherShip(const data::OtherShip& otherShip) override;

private:
    OtherShips _otherShips;
    std::optional<std::vector<data::OtherShip>> _newShips;
};

}  // namespace game::remote
