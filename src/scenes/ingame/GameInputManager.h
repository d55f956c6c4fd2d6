#pragma once

#include "framework/pooling/AutoReleaseProvider.h"
#include "ui/input/BaseInputManager.h"
#include "ui/input/IGameInputService.h"

namespace game::scenes {

// The player's fingers, as the world map, battles and drag screens read them.
class GameInputManager final : public Implements<ui::BaseInputManager, ui::IGameInputService> {
public:
    void Initialize() override;
    void UpdateInput() override;
    bool IsTouchDown() const override { return BaseInputManager::IsTouchDown(); }
    bool IsTouchUp() const override { return BaseInputManager::IsTouchUp(); }
    bool IsTouch() const override { return BaseInputManager::IsTouch(); }
    Vector2 CurrentTouchPos() const override { return BaseInputManager::CurrentTouchPos(); }
    Vector2 InputVelocity() const override { return BaseInputManager::InputVelocity(); }
    AutoReleaseHandle AutoReleaseDisableControll() override;

    Ptr<SceneObject> LastTapUIObject;

private:
    std::shared_ptr<AutoReleaseProvider<>> _disableControl;
};

}  // namespace game::scenes
