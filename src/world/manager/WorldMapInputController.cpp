/*
 * Turns touches into camera movement and taps on things in the world. UpdateByFrame sends a press
 * or a release through triggers bound once with the UI manager, which lead to OnPress and
 * OnRelease. The camera gets both; a release that isn't a flick then goes to a touch sign under
 * the finger or, failing that, as a ray to the selectors. SelectAt joins at the ray step for a
 * place in the world, without a touch.
 */
#include "world/manager/WorldMapInputController.h"

#include <algorithm>
#include <limits>

#include "framework/core/ServiceLocator.h"
#include "platform/camera/Camera.h"
#include "platform/event/EventSystem.h"
#include "ui/input/IGameInputService.h"
#include "ui/viewkit/GameUIManager.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/MapTouchArea.h"

namespace game::world {

static Ptr<ui::IGameInputService> Input() { return ServiceLocator<ui::IGameInputService>::Instance(); }

// The vote counts until the handle is released. Two holders voting -1 shift the count by -2, and
// each release takes back just its own share, in whatever order.
AutoReleaseHandle WorldMapInputController::Vote(int count) {
    _inputEnableCount += count;
    return game::OnRelease([self = Ptr<WorldMapInputController>(this), count] {
        if (self) self->_inputEnableCount -= count;
    });
}

void WorldMapInputController::AllRestFlagger() {
    for (const auto& flagger : _selector) flagger->Reset();
}

void WorldMapInputController::Initialize() {
    // UpdateByFrame calls this each time, so a trigger already set means that the handlers are
    // bound.
    if (_onReleaseRegister) return;
    const auto bind = [this](std::function<void()>& trigger, void (WorldMapInputController::*handler)()) {
        ui::GameUIManager::GetInstance()->SetEvent(_worldMapManager->GetSceneObject(),
                                                   [&trigger](std::function<void()> listener) {
                                                       // The UI manager hands over its listener here;
                                                       // calling the stored trigger later runs the handler
                                                       // by way of that manager.
                                                       trigger = std::move(listener);
                                                       return Subscription();
                                                   },
                                                   {this, [this, handler] { (this->*handler)(); }});
    };
    bind(_onReleaseRegister, &WorldMapInputController::OnRelease);
    bind(_onPressRegister, &WorldMapInputController::OnPress);
}

void WorldMapInputController::UpdateByFrame() {
    Initialize();
    const auto input = InputEnable() ? Input() : nullptr;
    if (!input) return;
    input->UpdateInput();
    // Tested first, so a frame that reports both is handled as the end of the touch.
    if (input->IsTouchUp()) {
        _onReleaseRegister();
    } else if (input->IsTouch()) {
        _onPressRegister();
    }
}

void WorldMapInputController::OnPress() { _worldMapManager->WorldMapCameraController()->onPress(*Input()); }

static constexpr int c_landAndSea = Layers::MaskOf(Layers::Default) | Layers::MaskOf(Layers::Outline) |
                                    Layers::MaskOf(Layers::NavigationLink) |
                                    Layers::MaskOf(Layers::Navigation);

static Ptr<MapTouchArea> SignAt(Vector2 place) {
    for (const auto& hit : EventSystem::HitsAt(place)) {
        if (const auto sign = hit.object->GetComponentInParent<MapTouchArea>()) return sign;
    }
    return nullptr;
}

void WorldMapInputController::OnRelease() {
    constexpr float c_flickSpeed = 10;
    const auto input = Input();
    const auto camera = _worldMapManager->WorldMapCameraController();
    camera->onRelease(*input);
    // Compared as squares: a velocity of (6, 8) gives 100 and already counts as a flick, which
    // selects nothing.
    if (input->InputVelocity().SqrMagnitude() >= c_flickSpeed * c_flickSpeed) return;
    if (const auto sign = SignAt(input->CurrentTouchPos())) {
        const auto onTap = sign->OnTap;  // which may remove the sign
        return onTap();
    }

    Select(camera->WorldCamera()->ScreenPointToRay(input->CurrentTouchPos()),
           c_landAndSea | Layers::MaskOf(Layers::Ship));
}

void WorldMapInputController::SelectAt(const Vector3& place) {
    if (!InputEnable()) return;
    const auto camera = _worldMapManager->WorldMapCameraController()->WorldCamera();
    const Vector3 point = camera->WorldToScreenPoint(place);
    // The ray runs from the camera through the place, so something in front of it can be hit as
    // well. The ship's layer is left out, unlike for a tap.
    Select(camera->ScreenPointToRay({point.x, point.y}), c_landAndSea);
}

void WorldMapInputController::Select(const Ray& ray, int layers) {
    std::vector<RaycastHit> hits;
    Physics::RaycastAll(ray, std::numeric_limits<float>::max(), hits, layers);
    // The order of _selector is the priority: the search stops at the first that takes the tap,
    // and later ones aren't asked.
    const auto taker = std::ranges::find_if(
        _selector, [&](const auto& flagger) { return flagger->Select(hits, ray) != TapState::None; });
    // When none takes the tap, this resets none of them.
    if (taker == _selector.end()) return;
    for (const auto& flagger : _selector) {
        if (flagger != *taker) flagger->Reset();
    }
}

}  // namespace game::world
