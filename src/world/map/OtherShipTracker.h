#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "world/map/WorldMapContracts.h"

namespace game::world {

class ShipController;

struct IOtherShipHolder {
    virtual ~IOtherShipHolder() = default;
    virtual std::vector<Ptr<ShipController>> GetValidOtherShips() const = 0;
};
struct IOtherShipActionOperator {
    virtual ~IOtherShipActionOperator() = default;
    // All that are there now stand and can't be pushed.
    [[nodiscard]] virtual AutoReleaseHandle FixedOtherShipPositionAll() = 0;
};

// The ships of other players, for all who need not know their objects.
class OtherShipTracker final : public Object,
                               public Implements<IOtherShipPositionGetter, IOtherShipActionOperator> {
public:
    std::optional<Vector3> TryGetOtherShipPos(const std::string& userId) const override;
    AutoReleaseHandle FixedOtherShipPositionAll() override;

private:
    Inject<IOtherShipHolder> _otherShipHolder{Optional};
};

}  // namespace game::world
