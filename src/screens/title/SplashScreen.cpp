#include "screens/title/SplashScreen.h"

#include "framework/async/AsyncFlow.h"
#include "platform/template/Template.h"
#include "platform/widget/Button.h"
#include "platform/window/Input.h"
#include "ui/widgets/InteractionLocks.h"

namespace game::screens {

static const Template<UILayoutSplash> s_splashLayouts[]{
    Template<UILayoutSplash>{"Prefabs/UI/OutGame/Title/UI_Layout_Splash"},
    Template<UILayoutSplash>{"Prefabs/UI/OutGame/Title/UI_Layout_Attention"},
};

Ptr<UILayoutSplash> UILayoutSplash::Create(const Ptr<SceneObject>& parent,
                                           const Ptr<SceneObject>& layoutTemplate) {
    const auto object = layoutTemplate ? Clone(*layoutTemplate, parent) : nullptr;
    const auto layout = object ? object->GetComponentInChildren<UILayoutSplash>(true) : nullptr;
    if (layout) layout->Setup();
    return layout;
}

void UILayoutSplash::Setup() {
    GetSceneObject()->SetActive(true);
    _tapButton->Clicked().Subscribe(this, [this] {
        if (OnTap) OnTap();
    });
}

void UILayoutSplash::OnUpdate() {
    if (Input::IsKeyPressed(Key::Escape) && OnTap) OnTap();
}

Task<> SplashViewController::ViewDidLoad() {
    co_await RZUIViewController::ViewDidLoad();
    const auto layout = UILayoutSplash::Create(View()->GetSceneObject(), _inputArgs->Template);
    // Without a layout the time passes all the same.
    if (layout)
        layout->OnTap = [viewDelegate = Ptr<ISplashViewDelegate>(_viewDelegate)] {
            if (viewDelegate) viewDelegate->OnTap();
        };
    _viewDelegate->OnInitialize();
}

Task<> SplashViewController::ViewDidAppear() {
    _viewDelegate->OnAppear();
    return RZUIViewController::ViewDidAppear();
}

void SplashPresenter::OnAppear() { AsyncFlow::Run(WaitAndDismiss(_viewController->ViewToken())); }

void SplashPresenter::OnTap() {
    AsyncFlow::Run(_viewController->Dismiss(true), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

Task<> SplashPresenter::WaitAndDismiss(CancellationToken token) {
    co_await wait::Seconds(_inputArgs->Time, false, LoopTiming::Update, token);
    co_await _viewController->Dismiss(true, token);
}

}  // namespace game::screens
