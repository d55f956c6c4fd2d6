#pragma once

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/text/DateTime.h"

namespace game::world {

class LandmarkController;

// Tells above a landmark how long it stays.
struct IWorldMapLandmarkPresenter : Implements<IDisposable> {
    virtual bool IsValid() const = 0;
    virtual void UpdateLimit(const DateTimeOffset& now) = 0;
    virtual void UpdatePosition() = 0;  // follows the landmark on the screen
};

struct ILandmarkInitializer {
    virtual ~ILandmarkInitializer() = default;
    virtual void LandmarkInitialize(const Ptr<LandmarkController>& landmark, const DateTimeOffset& limit) = 0;
};
struct ILandmarkUIViewRegister {
    virtual ~ILandmarkUIViewRegister() = default;
    virtual void ClearAllLandmarkUIView() = 0;
    virtual void RegisterLandmarkUIView(
        const Ptr<LandmarkController>& landmark,
        const Ptr<IWorldMapLandmarkPresenter>& presenter) = 0;  // ends with it
    virtual bool ContainsLandmarkUIView(const Ptr<LandmarkController>& landmark) const = 0;
};

}  // namespace game::world
