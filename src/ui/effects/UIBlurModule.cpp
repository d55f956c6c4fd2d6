/*
 * Turns any number of blur requests into at most one running effect per look. Each request raises
 * a counter that its handle lowers again, and Follow compares the counters with what is running,
 * then starts or stops effects and switches the volumes. The decorator wraps these handles to turn
 * post-processing on the canvas cameras on and off.
 */
#include "ui/effects/UIBlurModule.h"

#include "framework/async/AsyncFlow.h"
#include "platform/camera/Camera.h"
#include "platform/template/Template.h"
#include "ui/effects/EffectManager.h"
#include "ui/effects/PostEffectControllers.h"

namespace game::ui {

static const ComponentType<UIBlurModule> s_uiBlurModule;

AutoReleaseHandle UIBlurModule::Request(BlurType type, bool immediate) {
    ++_requests[type];
    if (immediate) Follow();
    // Releasing only lowers the count; the blur ends at the next Follow. The module may be gone by
    // then, hence the check.
    return OnRelease([self = Ptr<UIBlurModule>(this), type] {
        if (self) --self->_requests[type];
    });
}

void UIBlurModule::Follow() {
    // World, UI and top UI requests share one effect, so going from one to another without a gap
    // doesn't restart it.
    Switch(&UIBlurModule::_uiBlurEffect, _requests[World] + _requests[UI] + _requests[TopUI] > 0);
    Switch(&UIBlurModule::_radialUIBlurEffect, _requests[RadialUI] > 0);
    if (!_volumeSource) return;
    _volumeSource->SetWorldVolumeActive(_requests[World] > 0);
    _volumeSource->SetUIVolumeActive(IsUseUICanvas());
    _volumeSource->SetTopUIVolumeActive(IsUsePostUICanvas());
}

void UIBlurModule::Switch(Effect UIBlurModule::*which, bool isWanted) {
    auto& effect = this->*which;
    if (isWanted == (effect.run != 0)) return;
    // A fresh number per start exposes late arrivals: if run 1 is dropped and run 2 begins while
    // the first is still being created, the first finds 2 instead of 1 and stops itself.
    effect.run = isWanted ? ++_runs : 0;
    if (isWanted) return AsyncFlow::Run(Start(this, which, effect.run));
    if (const auto info = std::exchange(effect.info, nullptr)) info->Stop();
}

// One that comes when it isn't wanted any more ends at once.
Task<> UIBlurModule::Start(Ptr<UIBlurModule> self, Effect UIBlurModule::*which, int run) {
    const auto effects = EffectManager::GetInstance();
    if (!effects) co_return;
    const auto info = co_await effects->Create(EffectType::UI, (self.Get()->*which).path);
    if (!info) co_return;
    // The module can be destroyed during the wait, so self is tested before its fields are read.
    if (!self || (self.Get()->*which).run != run) co_return info->Stop(true);
    (self.Get()->*which).info = info;
    info->Play();
}

void UIBlurModuleDecorator::Initialize() {
    _uiCameraProvider->UICameraData()->SetRendersPostProcessing(false);
    _uiCameraProvider->PostCameraData()->SetRendersPostProcessing(false);
}

AutoReleaseHandle UIBlurModuleDecorator::WithCamera(Ptr<CameraData> camera, AutoReleaseHandle blur,
                                                    bool (UIBlurModule::*isUsed)() const) {
    camera->SetRendersPostProcessing(true);
    return OnRelease([camera, blur, isUsed, module = Ptr<UIBlurModule>(_uiBlurModule)] {
        // Must come before the question below, which would otherwise still count this blur. With
        // two blurs on a camera, the first release leaves one and post-processing stays on.
        blur->Dispose();
        if (camera && !(module && (module.Get()->*isUsed)())) camera->SetRendersPostProcessing(false);
    });
}
AutoReleaseHandle UIBlurModuleDecorator::PlayUIBlur(bool immediate) {
    return WithCamera(_uiCameraProvider->UICameraData(), _uiBlurModule->PlayUIBlur(immediate),
                      &UIBlurModule::IsUseUICanvas);
}
AutoReleaseHandle UIBlurModuleDecorator::PlayRadialUIBlur(bool immediate) {
    return WithCamera(_uiCameraProvider->UICameraData(), _uiBlurModule->PlayRadialUIBlur(immediate),
                      &UIBlurModule::IsUseUICanvas);
}
AutoReleaseHandle UIBlurModuleDecorator::PlayUIPostBlur(bool immediate) {
    return WithCamera(_uiCameraProvider->PostCameraData(), _uiBlurModule->PlayUIPostBlur(immediate),
                      &UIBlurModule::IsUsePostUICanvas);
}

}  // namespace game::ui
