#pragma once

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace game::world {

class ShipController;
struct IWorldMapCameraMediator;

// A ship has been made: what the scene needs to dress it.
struct ShipInitializerNotificationParam {
    Ptr<ShipController> Controller;
    Ptr<IWorldMapCameraMediator> InitializeParam;
};
struct IShipInitializer {
    virtual ~IShipInitializer() = default;
    virtual void ShipInitialize(const ShipInitializerNotificationParam& param) = 0;
};

}  // namespace game::world
