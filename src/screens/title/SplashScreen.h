#pragma once

#include "framework/async/Cancellation.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/RZUIViewController.h"

namespace platform {
class Button;
}
namespace game::ui {
struct IScreenInteractionControl;
}

namespace game::screens {

// A picture over all of the screen, which a tap or the back key ends.
class UILayoutSplash final : public CancellationComponent {
public:
    // None when the template has no such layout.
    static Ptr<UILayoutSplash> Create(const Ptr<SceneObject>& parent, const Ptr<SceneObject>& layoutTemplate);
    void Setup();

    std::function<void()> OnTap;

protected:
    void OnUpdate() override;

private:
    Serialized<Button> _tapButton{"tapButton"};
};

struct ISplashViewDelegate {
    virtual ~ISplashViewDelegate() = default;
    virtual void OnInitialize() = 0;
    virtual void OnTap() = 0;
    virtual void OnAppear() = 0;
};

class SplashView final : public ui::RZUIView {};

// Shows a layout for some seconds, then closes itself.
class SplashViewController final : public ui::RZUIViewControllerOf<SplashView> {
public:
    struct Args {
        Ptr<SceneObject> Template;
        float Time = 0;  // in seconds
    };

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    Inject<ISplashViewDelegate> _viewDelegate;
    Inject<Args> _inputArgs;
};

class SplashPresenter final : public Object, public Implements<ISplashViewDelegate> {
public:
    void OnInitialize() override {}
    void OnTap() override;
    void OnAppear() override;

private:
    Task<> WaitAndDismiss(CancellationToken token);

    Inject<SplashViewController> _viewController;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<SplashViewController::Args> _inputArgs;
};

}  // namespace game::screens
