/*
 * Shows a button for each option gathered so far and lets the caller wait for a press. ShowOptions
 * builds the buttons, starts the fade in and waits on _chosen; a press runs Answer, which fades
 * out and then completes _chosen.
 */
#include "screens/story/SelectionPresenter.h"

#include "framework/async/AsyncFlow.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "script/story/StoryMotions.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

static const ComponentType<SelectionPresenter> s_selectionPresenter;

Task<script::SelectOption> SelectionPresenter::ShowOptions() {
    if (_options.empty()) co_return {};
    SetViewModels();
    _selectionView->SetActive(true);
    _selectionView->GetOrAddComponent<CanvasGroup>()->SetAlpha(0);
    AsyncFlow::Run(ChangeAlpha(1, .2f));
    _chosen = CompletionSource<script::SelectOption>();
    co_return co_await _chosen.Task();
}

void SelectionPresenter::SetViewModels() {
    const auto original = _selectionElementViewTemplate->GetSceneObject();
    // Goes over a copy, since destroying answers may change the list of children. The template
    // stays, as the new buttons are cloned from it.
    for (const auto& answer : std::vector(_layout->Children())) {
        if (answer != original) Destroy(answer);
    }
    for (const auto& option : _options) {
        const auto answer = Clone(*original, _layout);
        answer->SetActive(true);
        answer->GetComponent<ui::UIButton>()->Set(option.displayText,
                                                  {this, [this, option] { OnOptionSelect(option); }});
    }
}

void SelectionPresenter::OnOptionSelect(script::SelectOption option) { AsyncFlow::Run(Answer(option)); }
// Of two answers the later one counts.
Task<> SelectionPresenter::Answer(script::SelectOption option) {
    if (!co_await ChangeAlpha(0, .1f)) co_return;
    _selectionView->SetActive(false);
    // Emptied before the result is set, so that options which the resumed caller adds are kept.
    _options.clear();
    _chosen.TrySetResult(std::move(option));
}
Task<bool> SelectionPresenter::ChangeAlpha(float alpha, float duration) {
    const auto group = _selectionView->GetComponent<CanvasGroup>();
    // Both fades share the name "alpha" and start from the present value: a press at 0.4 fades
    // from 0.4.
    return script::Tweener::Of(*this)->Tween("alpha", group->Alpha(), alpha, duration,
                                             [group](float value) { group->SetAlpha(value); });
}

}  // namespace game::screens
