#include "screens/book/PictureBookVignetteRegistration.h"

#include "platform/task/Waits.h"

namespace game::screens {

Task<> PictureBookVignetteRegistrationController::PlayRegistration() {
    for (const auto& vignette : _vignettes) {
        if (!vignette->IsVisible) continue;
        co_await wait::While([waiter = _waiter] { return waiter->IsRegistrationWaiting; }, LoopTiming::Update,
                             _cts.Token());
        co_await DoRegistrationVignette(vignette);
    }
}

Task<> PictureBookVignetteRegistrationController::DoRegistrationVignette(
    std::shared_ptr<usecases::PictureBookVignette> vignette) {
    const auto token = _cts.Token();
    if (token.IsCancellationRequested() || !vignette->IsRegistrationRequired()) co_return;
    co_await _vignetteController->ChangeDiorama(vignette->VignetteId);
    AsyncFlow::Run(_viewController->PlayRateSliderUp(vignette->VignetteId, token));
    co_await _vignetteController->PlayFrameIn(_settings->FrameInDelay(), token);
    vignette->UpdateDioramaHoleRegistered();
    _viewController->UpdateVignetteModels();
    if (vignette->IsCompleted())
        co_await wait::Seconds(_settings->VignetteFrameInAfterDelay(), false, LoopTiming::Update, token);
    co_await wait::All(_vignetteController->PlayHappy(token),
                       _viewController->PlayVignetteFullSlot(_settings->VignetteFullSlotDelay()));
    co_await _viewController->PlayVignetteCompleteEffect();
    co_await wait::Seconds(_settings->VignetteChangeDelay(), false, LoopTiming::Update, token);
}

}  // namespace game::screens
