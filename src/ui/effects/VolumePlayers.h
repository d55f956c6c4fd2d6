/*
 * Components that tie volumes to the life of a scene object. The players hold a playback handle
 * from enabling to disabling, so the effect fades in and out with the object. The updaters
 * overwrite the radial blur's strength on each update and put the default back when disabled.
 */
#pragma once

#include "ui/effects/Volumes.h"

namespace game::ui {

// Shows the current effect of a type for as long as its object is on.
template <class T>
class VolumePlayer : public Component {
protected:
    void OnEnabled() override {
        // Looked up at each enabling, as the current volume may have changed.
        _volume = VolumeSettings::Current<T>();
        if (_volume) _playback = _volume->Play(BaseVolume::DefaultChangeTime);
    }
    void OnDisabled() override {
        // Emptied first, so a handle is disposed of just once.
        if (const auto playback = std::exchange(_playback, nullptr)) playback->Dispose();
    }

private:
    Ptr<T> _volume;
    AutoReleaseHandle _playback;
};
class BlurVolumePlayer final : public VolumePlayer<BlurVolume> {};
class RadialBlurVolumePlayer final : public VolumePlayer<RadialBlurVolume> {};
class UIBlurVolumePlayer final : public VolumePlayer<UIBlurVolume> {};

// Lets an animation drive the strength of the radial blur.
class RadialBlurVolumeUpdater : public Component {
protected:
    virtual Ptr<RadialBlurVolume> SetupVolume() { return VolumeSettings::Current<RadialBlurVolume>(); }

    void OnEnabled() override;
    void OnStarted() override { _volume = SetupVolume(); }
    void OnUpdate() override;
    void OnDisabled() override;

private:
    // A negative value hands control back to the volume's own strength.
    Serialized<float> _strength{"strength"};
    Serialized<float> _defaultStrength{"defaultStrength"};
    Ptr<RadialBlurVolume> _volume;
};
class UIRadialBlurVolumeUpdater final : public RadialBlurVolumeUpdater {
protected:
    Ptr<RadialBlurVolume> SetupVolume() override { return VolumeSettings::Current<UIRadialBlurVolume>(); }
};

}  // namespace game::ui
