#pragma once

#include "platform/task/Task.h"
#include "world/map/WorldMapScreenContracts.h"

namespace game::ui {
class TapPin;
struct IWorldMapResourceSource;
}  // namespace game::ui

namespace game::screens {

// Owns the pin where the player has tapped. Without a template for it there is none, and nothing happens.
class TapPinPlayer final : public Object, public Implements<world::ITapPinPlayer, IDisposable> {
public:
    // Hidden.
    void Initialize(const Ptr<SceneObject>& root, const ui::IWorldMapResourceSource& resourceSource);
    void Dispose() override;

    void SetActive(bool enable);
    Task<> PlayAppear(Vector3 pos, EnumElementType type);  // of a pin that is on already
    Task<> PlayDisappear();                                // leaves it on

    // Nested handles end in reverse order.
    AutoReleaseHandle ShowTapPin(const Vector3& pos, EnumElementType type) override;
    AutoReleaseHandle HideTapPin() override;

private:
    void Place(const Vector3& pos, EnumElementType type);
    AutoReleaseHandle SetActiveForNow(bool isActive);

    Ptr<ui::TapPin> _tapPin;
};

}  // namespace game::screens
