#pragma once

#include "framework/settings/MotionParams.h"

namespace game::ui {

// Shakes a camera: works out how far it is moved in each frame. One shake at a time, and a weaker one doesn't
// replace it.
class CameraShakeModule {
public:
    bool SetShake(const CameraShakeParam& shakeParam, bool force = false);  // false when it is refused
    void Update();                                                          // once a frame

    const Vector3& Offset() const { return _offset; }
    void SetOffset(const Vector3& offset) { _offset = offset; }
    bool IsActive() const { return _shakeParam.Time > _elapsedTime; }
    float ElapsedTime() const { return _elapsedTime; }
    float NormalizedElapsedTime() const;

    bool IsEnable() const { return _isTempEnable && _isSettingEnable; }
    bool IsTempEnable() const { return _isTempEnable; }
    void SetTempEnable(bool enable) { Switch(_isTempEnable, enable); }  // off ends the present shake
    bool IsSettingEnable() const { return _isSettingEnable; }
    void SetSettingEnable(bool enable) { Switch(_isSettingEnable, enable); }  // the player's wish

private:
    void Switch(bool& isOn, bool enable);
    Vector3 ShapedOffset() const;
    float FadeRate() const;
    float Swing() const;  // -1 to 1

    CameraShakeParam _shakeParam;
    float _elapsedTime = 0;
    Vector3 _offset;
    bool _isTempEnable = true;
    bool _isSettingEnable = true;
};

}  // namespace game::ui
