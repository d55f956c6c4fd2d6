#include "ui/effects/VolumePlayers.h"

#include "platform/template/Template.h"

namespace game::ui {

namespace {

const ComponentType<BlurVolumePlayer> s_blurPlayer;
const ComponentType<RadialBlurVolumePlayer> s_radialBlurPlayer;
const ComponentType<UIBlurVolumePlayer> s_uiBlurPlayer;
const ComponentType<RadialBlurVolumeUpdater> s_radialBlurUpdater;
const ComponentType<UIRadialBlurVolumeUpdater> s_uiRadialBlurUpdater;

}  // namespace

// Before the start there is no volume yet: then what the file says is the value to return to.
void RadialBlurVolumeUpdater::OnEnabled() {
    if (_volume) _defaultStrength = _volume->OWStrength;
}
void RadialBlurVolumeUpdater::OnUpdate() {
    if (_volume) _volume->OWStrength = _strength;
}
void RadialBlurVolumeUpdater::OnDisabled() {
    if (_volume) _volume->OWStrength = _defaultStrength;
}

}  // namespace game::ui
