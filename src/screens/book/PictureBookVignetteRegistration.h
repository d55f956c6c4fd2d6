#pragma once

#include "screens/book/PictureBookVignetteList.h"

namespace game::screens {

// Lets the book's filling wait before the next vignette.
struct PictureBookVignetteRegistrationWaiter {
    bool IsRegistrationWaiting = false;
};

// Brings those who are new into their vignettes, one vignette after the other. The server has them already.
class PictureBookVignetteRegistrationController final : public Object, public Implements<IDisposable> {
public:
    PictureBookVignetteRegistrationController(
        usecases::PictureBookVignettes vignettes, Ptr<PictureBookVignetteController> vignetteController,
        Ptr<PictureBookVignetteListViewController> viewController,
        Ptr<UIPictureBookRegistrationSettings> settings,
        std::shared_ptr<const PictureBookVignetteRegistrationWaiter> waiter)
        : _vignettes(std::move(vignettes)),
          _vignetteController(std::move(vignetteController)),
          _viewController(std::move(viewController)),
          _settings(std::move(settings)),
          _waiter(std::move(waiter)) {}

    Task<> PlayRegistration();
    void Dispose() override { _cts.Cancel(); }

private:
    Task<> DoRegistrationVignette(std::shared_ptr<usecases::PictureBookVignette> vignette);

    const usecases::PictureBookVignettes _vignettes;
    Ptr<PictureBookVignetteController> _vignetteController;
    Ptr<PictureBookVignetteListViewController> _viewController;
    Ptr<UIPictureBookRegistrationSettings> _settings;
    std::shared_ptr<const PictureBookVignetteRegistrationWaiter> _waiter;
    CancellationTokenSource _cts;
};

}  // namespace game::screens
