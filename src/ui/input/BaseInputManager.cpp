/*
 * Creates the controller with this object as the source of its rules, passes updates and resets on
 * to it, and lets go of it on unbinding or destruction.
 */
#include "ui/input/BaseInputManager.h"

namespace game::ui {

void BaseInputManager::Initialize() {
    _controller = New<Controller>();
    _controller->SetupController(this);
}

void BaseInputManager::Uninitialize() { _controller = nullptr; }

void BaseInputManager::OnDestroyed() {
    CancellationObject::OnDestroyed();
    Uninitialize();
}

void BaseInputManager::UpdateInput() {
    if (_controller) _controller->UpdateController({});
}

void BaseInputManager::ResetInput() {
    if (_controller) _controller->Reset({});
}

}  // namespace game::ui
