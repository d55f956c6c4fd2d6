#pragma once

#include "platform/object/Implements.h"
#include "world/manager/WorldMapInputController.h"
#include "world/map/WorldMapSelectDispatcher.h"

// What a tap on the map can mean. Bind them in this order: the first one that recognises something gets the
// tap, and the ship may set out for it.
namespace game::world {

class CloudCalculator;
class CloudChecker;
struct ICloudValidator;

class InputFlagger : public Object, public Implements<WorldMapInputController::IInputFlagger> {
public:
    using Hits = std::span<const RaycastHit>;
    void Reset() override {}

protected:
    Inject<IWorldMapSelectObjectDelegate> ObjectDelegate;
};

class DungeonInputFlagger final : public InputFlagger {
public:
    TapState Select(Hits hits, const Ray& ray) override;

private:
    Inject<WorldMapManager> _worldMapManager;
};

class LandmarkInputFlagger final : public InputFlagger {
public:
    TapState Select(Hits hits, const Ray& ray) override;

private:
    Inject<WorldMapManager> _worldMapManager;
    Inject<ICloudValidator> _cloudValidator;
};

class EventSymbolInputFlagger final : public InputFlagger {
public:
    TapState Select(Hits hits, const Ray& ray) override;

private:
    Inject<WorldMapManager> _worldMapManager;
    Inject<ICloudValidator> _cloudValidator;
};

class FreeQuestInputFlagger final : public InputFlagger {  // a place on the open sea
public:
    TapState Select(Hits hits, const Ray& ray) override;

private:
    Inject<WorldMapManager> _worldMapManager;
    Inject<ICloudValidator> _cloudValidator;
};

class NpcInputFlagger final : public InputFlagger {
public:
    TapState Select(Hits hits, const Ray& ray) override;

private:
    Inject<ICloudValidator> _cloudValidator;
};

class ShipInputFlagger final : public InputFlagger {
public:
    TapState Select(Hits hits, const Ray& ray) override;
};

class CloudInputFlagger final : public InputFlagger {
public:
    TapState Select(Hits hits, const Ray& ray) override;

private:
    Inject<world::CloudChecker> CloudChecker;
    Inject<world::CloudCalculator> CloudCalculator;
};

}  // namespace game::world
