/*
 * Makes the effect at the first showing and then plays or pauses it, with the flags holding what
 * was asked for meanwhile.
 */
#include "world/manager/LightEffectInfo.h"

namespace game::world {

void LightEffectInfo::Stop(bool immediate) {
    _isStopped = true;
    if (_effect) _effect->Stop(immediate);
}

void LightEffectInfo::SetVisible(bool isVisible) {
    if (isVisible == std::exchange(_isVisible, isVisible)) return;
    if (isVisible && !_isStopped) {
        if (!_isInitialized) return InitializeEffect().Forget();
        if (_effect) _effect->Play();
    } else if (_effect) {
        _effect->Pause();
    }
}

Task<> LightEffectInfo::InitializeEffect() {
    // Set before the wait, so that hiding and showing again meanwhile doesn't make a second
    // effect.
    _isInitialized = true;
    _effect = co_await _effectFactory();
    if (!_effect) co_return;
    if (_isStopped) {
        _effect->Stop(true);
    } else if (_isVisible) {
        _effect->Play();
    } else {
        _effect->Pause();
    }
}

}  // namespace game::world
