#pragma once

#include <functional>
#include <span>

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/math/Ray.h"
#include "platform/physics/Physics.h"

namespace game::world {

class WorldMapManager;

enum class TapState { None = 0, FirstTap = 1, SelectTap = 2 };

// Hands the player's finger on to the map: a drag moves the camera, a tap chooses what lies under it.
class WorldMapInputController final : public Object {
public:
    // Knows one kind of thing on the map.
    struct IInputFlagger {
        virtual ~IInputFlagger() = default;
        // Takes the tap when it hit such a thing; the nearest hit comes first.
        virtual TapState Select(std::span<const RaycastHit> hits, const Ray& ray) = 0;
        virtual void Reset() = 0;
    };

    void UpdateByFrame();

    // Input is on while more have enabled than disabled it. A handle takes its own vote back.
    [[nodiscard]] AutoReleaseHandle EnableInput() { return Vote(1); }
    [[nodiscard]] AutoReleaseHandle DisableInput() { return Vote(-1); }
    bool InputEnable() const { return _inputEnableCount > 0; }
    void SetInputEnable(bool isEnabled) { _inputEnableCount += isEnabled ? 1 : -1; }
    void AllRestFlagger();
    // Chooses what stands at a place, whatever sails before it.
    void SelectAt(const Vector3& place);

private:
    AutoReleaseHandle Vote(int count);
    void Initialize();
    void OnPress();
    void OnRelease();
    void Select(const Ray& ray, int layers);

    Inject<WorldMapManager> _worldMapManager;
    Inject<std::vector<IInputFlagger>> _selector;  // the first one that takes a tap gets it
    int _inputEnableCount = 0;
    std::function<void()> _onReleaseRegister, _onPressRegister;  // through the screens' guard
};

}  // namespace game::world
