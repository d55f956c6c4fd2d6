#include "scenes/ingame/GameInputManager.h"

#include "platform/scene/Layers.h"

namespace game::scenes {

void GameInputManager::Initialize() {
    BaseInputManager::Initialize();
    ControllableFunc = [this] { return !_disableControl || !_disableControl->HasEnter(); };
    IgnoreTapUITagFunc = [] { return std::string("IgnoreTapUI"); };
    NotificationTapUIFunc = [this](const Ptr<SceneObject>& uiObject) { LastTapUIObject = uiObject; };
    AllowTapUILayerMaskFunc = [] { return Layers::MaskOf(Layers::UI) | Layers::MaskOf(Layers::UIFront3D); };
}

void GameInputManager::UpdateInput() {
    BaseInputManager::UpdateInput();
    if (!LastTapUIObject) LastTapUIObject = nullptr;
}

AutoReleaseHandle GameInputManager::AutoReleaseDisableControll() { return TakeHandle(_disableControl, this); }

}  // namespace game::scenes
