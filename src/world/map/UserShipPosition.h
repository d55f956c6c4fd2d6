#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector2.h"
#include "platform/object/Implements.h"
#include "world/map/WorldMapContracts.h"

namespace game::world {

class ShipController;
struct ICloudValidator;

struct IUserShipTracker {
    virtual ~IUserShipTracker() = default;
    virtual void SetUserShip(Ptr<ShipController> ship) = 0;
};
struct IUserShipPositionSetter {
    virtual ~IUserShipPositionSetter() = default;
    virtual bool SetPosition(const Vector2& position) = 0;  // by x and z; false under a cloud
};
struct IUserShipStopper {
    virtual ~IUserShipStopper() = default;
    [[nodiscard]] virtual AutoReleaseHandle StopUserShip() = 0;  // stands and can't be pushed
};
struct IUserShipVisualizer {
    virtual ~IUserShipVisualizer() = default;
    virtual void SetVisible(bool isVisible) = 0;
};

// The player's ship for all who need not know its object, or before there is one.
class UserShipPosition final
    : public Object,
      public Implements<IUserShipTracker, IUserShipPositionGetter, IUserShipPositionSetter, IUserShipStopper,
                        IUserShipVisualizer> {
public:
    void SetUserShip(Ptr<ShipController> ship) override { _ship = std::move(ship); }
    Vector3 Position() const override;
    bool SetPosition(const Vector2& position) override;
    AutoReleaseHandle StopUserShip() override;
    void SetVisible(bool isVisible) override;

private:
    Inject<ICloudValidator> CloudValidator;
    Ptr<ShipController> _ship;
};

}  // namespace game::world
