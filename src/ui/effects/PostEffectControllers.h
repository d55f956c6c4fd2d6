#pragma once

#include "ui/effects/EffectObject.h"

namespace game::ui {

// An effect over the whole picture as one of the game's effects: it grows while it plays.
template <class T>
class VolumeEffectController : public EffectController {
protected:
    Ptr<BaseVolume> GetVolume() const override { return VolumeSettings::Current<T>(); }
};
class BlurEffectController final : public VolumeEffectController<BlurVolume> {};
class UIBlurEffectController final : public VolumeEffectController<UIBlurVolume> {};
class DoFEffectController final : public VolumeEffectController<DoFVolume> {};
class RadialBlurEffectController final : public VolumeEffectController<RadialBlurVolume> {};
class UIRadialBlurEffectController final : public VolumeEffectController<UIRadialBlurVolume> {};
class SimplePostEffectsController final : public VolumeEffectController<SimplePostEffectsVolume> {};

// Whose settings the blur behind windows has.
struct IUIPostProcessSource {
    virtual ~IUIPostProcessSource() = default;
    virtual void SetWorldVolumeActive(bool active) = 0;
    virtual void SetUIVolumeActive(bool active) = 0;
    virtual void SetTopUIVolumeActive(bool active) = 0;
};
struct IUIPostProcessSourceLocker {
    virtual ~IUIPostProcessSourceLocker() = default;
    [[nodiscard]] virtual AutoReleaseHandle Lock() = 0;  // all are off; the first handle to end unlocks
};

class UI_PostProcessController final : public Component,
                                       public Implements<IUIPostProcessSource, IUIPostProcessSourceLocker> {
public:
    void SetWorldVolumeActive(bool active) override { Switch(_worldVolume, active); }
    void SetUIVolumeActive(bool active) override { Switch(_uiVolume, active); }
    void SetTopUIVolumeActive(bool active) override { Switch(_topVolume, active); }
    AutoReleaseHandle Lock() override;

protected:
    void OnCreated() override { _isInitialized = true; }

private:
    void Switch(const Ptr<SceneObject>& volume, bool active);

    Serialized<SceneObject> _uiVolume{"uiVolume"}, _topVolume{"topVolume"}, _worldVolume{"worldVolume"};
    bool _isInitialized = false;
    bool _isLock = false;
};

// Shows one of the settings below its object: the one of that number, or the last.
class VolumeProfileSwapper final : public Component {
public:
    int SelectedProfile() const { return _selectedProfile; }
    void SetSelectedProfile(int profile) { _selectedProfile = profile; }

protected:
    void OnUpdate() override;

private:
    Serialized<int> _selectedProfile{"selectedProfile"};
    int _currentProfile = -1;
};

}  // namespace game::ui
