/*
 * Turns volume objects and setting profiles on and off: the volumes when somebody asks, the
 * profiles by comparing numbers in OnUpdate.
 */
#include "ui/effects/PostEffectControllers.h"

#include <algorithm>

#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<BlurEffectController> s_blurController;
static const ComponentType<UIBlurEffectController> s_uiBlurController;
static const ComponentType<DoFEffectController> s_depthController;
static const ComponentType<RadialBlurEffectController> s_radialBlurController;
static const ComponentType<UIRadialBlurEffectController> s_uiRadialBlurController;
static const ComponentType<SimplePostEffectsController> s_simpleController;
static const ComponentType<VolumeProfileSwapper> s_profileSwapper;
static const Template<UI_PostProcessController> s_postProcess{"Prefabs/UI/Common/UI_PostProcess"};

void UI_PostProcessController::Switch(const Ptr<SceneObject>& volume, bool active) {
    // While locked, a request for on switches the volume off. It isn't remembered, so after the
    // unlock it has to be made again.
    if (_isInitialized && volume) volume->SetActive(active && !_isLock);
}
AutoReleaseHandle UI_PostProcessController::Lock() {
    _isLock = true;
    return OnRelease([self = Ptr<UI_PostProcessController>(this)] {
        // The handle may outlive the controller.
        if (self) self->_isLock = false;
    });
}

void VolumeProfileSwapper::OnUpdate() {
    if (std::exchange(_currentProfile, _selectedProfile) == _selectedProfile) return;
    const auto& profiles = GetSceneObject()->Children();
    // With three children, 5 shows the last one and -2 the first. Without children the inner max
    // keeps the upper bound from falling below the lower, which clamp doesn't allow.
    const int shown = std::clamp<int>(_selectedProfile, 0, std::max(int(profiles.size()) - 1, 0));
    for (int i = 0; i < int(profiles.size()); ++i) profiles[size_t(i)]->SetActive(i == shown);
}

}  // namespace game::ui
