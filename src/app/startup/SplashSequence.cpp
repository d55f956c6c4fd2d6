/*
 * Plays the opening screens: first the splash, asked to last 2 seconds, then the attention screen,
 * for 5. Both are presented one after the other over a shared navigation controller on the system
 * canvas. Around them SplashStage keeps a temporary event system alive and the splash use case
 * running, and its destructor ends both.
 */
#include "app/startup/AppInterface.h"
#include "platform/container/Factory.h"
#include "platform/event/EventSystem.h"
#include "platform/scene/EngineScene.h"
#include "scenes/base/PageNavigationViewControllerFactory.h"
#include "screens/routing/Windows.h"
#include "screens/title/SplashScreen.h"
#include "ui/resources/IGlobalResourceSource.h"
#include "ui/viewkit/ModalPresentationDelegates.h"
#include "usecases/login/TitleUseCases.h"

namespace game::app {

namespace {

// There is no scene yet that the player could touch. Until it ends, the splash goes on.
class SplashStage {
public:
    explicit SplashStage(Ptr<usecases::SplashUseCase> splash)
        : _splash(std::move(splash)), _events(SceneObject::Create("EventSystem")) {
        _events->AddComponent<EventSystem>();
        _events->AddComponent<PointerInput>();
        EngineScene::KeepAcrossLoads(*_events);
        _splash->StartSplash();
    }
    SplashStage(const SplashStage&) = delete;
    // Runs when the sequence is cancelled or fails, too. The event system survives scene loads, so
    // it has to be destroyed by hand; either object may be gone already, hence the checks.
    ~SplashStage() {
        if (_splash) _splash->FinishSplash();
        if (_events) Destroy(_events);
    }

private:
    Ptr<usecases::SplashUseCase> _splash;
    Ptr<SceneObject> _events;
};

}  // namespace

Task<> AppInterface::DoSplashSequence(CancellationToken token) {
    const SplashStage stage(_splashUseCase);
    const auto navigation =
        scenes::PageNavigationViewControllerFactory::Create(_systemUICanvas->GetSceneObject());
    co_await ShowSplash(navigation, _globalResourceSource->GetUISplash(), 2);
    // ShowSplash isn't given the token, so a cancellation takes effect between the screens.
    token.ThrowIfCancellationRequested();
    co_await ShowSplash(navigation, _globalResourceSource->GetUIAttention(), 5);
    token.ThrowIfCancellationRequested();
    navigation->UnloadView();
}

Task<> AppInterface::ShowSplash(Ptr<ui::RZUIViewController> parent, Ptr<SceneObject> layout, float seconds) {
    const auto splash = _splashFactory->Create({layout, seconds});
    splash->PresentationDelegate = New<ui::RZSystemModalPresentationDelegateWithoutBlurAndBg>(
        Ptr<ui::RZUICanvas>(_systemUICanvas), Ptr<ui::IUILayerRoot>(_uiLayerRoot), false);
    co_await screens::PresentAndWait(std::move(parent), splash);
}

}  // namespace game::app
