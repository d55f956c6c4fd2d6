#include "screens/training/AllRankUpProgress.h"

#include "framework/core/TimeEx.h"
#include "platform/animation/Timeline.h"
#include "platform/container/Factory.h"
#include "platform/math/Maths.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/ReadOuts.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

struct UILayoutAllRankUpProgress final : CancellationComponent {
    Serialized<ui::UISimpleBar> progressBar{"progressBar"};
    Serialized<Label> titleText{"titleText"}, loadingText{"loadingText"};
    Serialized<Timeline> progressCompleteDirector{"progressCompleteDirector", Optional};
    Serialized<ui::UIButton> closeButton{"closeButton"};
    Serialized<Rectangle> panel{"panel"};
    std::function<void()> onFrame;
    void OnUpdate() override {
        if (onFrame) onFrame();
    }
};
static const Template<UILayoutAllRankUpProgress> s_allRankUpProgress{
    "Prefabs/UI/OutGame/Training/UI_Layout_AllRankUpProgressDialog"};

Task<> AllRankUpProgressViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutAllRankUpProgress>(s_allRankUpProgress.Address(),
                                                                             View()->GetSceneObject());
    if (!layout) co_return;
    layout->titleText->SetText(_args.Title);
    layout->loadingText->SetText(_args.LoadingText);
    layout->progressBar->SetRate(0);
    layout->closeButton->SetButtonEventWithCancel(
        {this,
         [this] {
             // The back key has to wait for the button, too.
             if (_layout->closeButton->GetSceneObject()->IsActiveSelf()) Close();
         }},
        "OnBackButtonClicked");
    layout->closeButton->GetSceneObject()->SetActive(false);
    constexpr float c_buttonRow = 140;
    if (_args.CompletionBehavior == CompletionBehavior::AutoCloseAfterAnimation)
        layout->panel->SetSizeDelta(layout->panel->SizeDelta() - Vector2{0, c_buttonRow});
    _layout = layout;
    _layout->onFrame = [this] { Follow(); };
}

void AllRankUpProgressViewController::Follow() {
    constexpr float c_gaugeSpeed = 5, c_nearlyAll = 0.999f;
    if (_isComplete) return;
    if (*_args.Progress == c_failedWork) {
        _isComplete = true;
        return Close();
    }
    const float progress = Maths::Clamp01(*_args.Progress);
    const float shown = _layout->progressBar->Rate();
    _layout->progressBar->SetRate(shown + (progress - shown) *
                                              std::min(TimeEx::GameDeltaTime() * c_gaugeSpeed, 1.0f));
    if (progress < c_nearlyAll) return;
    _isComplete = true;
    _layout->progressBar->SetRate(1);
    AsyncFlow::Run(Complete());
}

Task<> AllRankUpProgressViewController::Complete() {
    const auto token = ViewToken();
    if (_args.CompletionBehavior == CompletionBehavior::AutoCloseAfterAnimation) {
        co_await wait::Seconds(0.5f, false, LoopTiming::Update, token);
        co_await Dismiss();
        co_return;
    }
    if (_layout->progressCompleteDirector)
        co_await ui::TimelineHelper::PlayTimeline(_layout->progressCompleteDirector, token);
    if (!token.IsCancellationRequested()) _layout->closeButton->GetSceneObject()->SetActive(true);
}

Task<> AllRankUpProgressViewOpener::Open(Parent parent, WorkProgress progress, std::string title,
                                         std::string loadingText, CompletionBehavior completionBehavior) {
    return _windows.ShowAndWait(parent, _factory->Create({std::move(progress), std::move(title),
                                                          std::move(loadingText), completionBehavior}));
}

}  // namespace game::screens
