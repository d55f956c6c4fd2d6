#include "screens/history/HistoryPortal.h"

#include "framework/core/Singleton.h"
#include "framework/settings/AnimationParam.h"
#include "platform/template/Template.h"
#include "screens/routing/IHistoryWireFrame.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InOutAnimation.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UILayoutHistoryPortal> s_historyPortal{
    "Prefabs/UI/OutGame/Logbook/UI_Layout_LogBookPortal"};

static void SetFooterEnabled(bool isEnabled) {
    if (const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter)
        footer->SetButtonEnableAll(isEnabled);
}

// ---- the buttons

void UILayoutHistoryPortal::Setup() {
    const auto& buttons = _buttons;
    for (size_t i = 0; i < buttons.size(); ++i) {
        buttons[i]->SetButtonEvent({this, [this, type = static_cast<HistoryType>(i)] {
                                        if (OnSelected) OnSelected(type);
                                    }});
    }
    SetButtonEnable(false);
    GetSceneObject()->SetActive(false);
}

void UILayoutHistoryPortal::Play(int32_t state, std::function<void()> end) {
    const auto play = [self = Ptr<UILayoutHistoryPortal>(this), state,
                       end](CancellationToken token) -> Task<> {
        const auto animator = self->GetSceneObject()->GetComponent<Animator>();
        animator->Play(state);
        co_await ui::InOutAnimation::WaitForEnd(animator, state, std::move(token));
        if (end) end();
    };
    AsyncFlow::CancellableTaskRun(_sequence, play, GetCancellationToken());
}

void UILayoutHistoryPortal::Show() {
    GetSceneObject()->SetActive(true);
    Play(NameHash("In"), [this] { SetButtonEnable(true); });
}
void UILayoutHistoryPortal::SelectedAction(HistoryType type, std::function<void()> endAction) {
    SetButtonEnable(false);
    using Names = AnimationParam;
    Play(type == HistoryType::Friend        ? Names::AnimatorHash_UIHistoryPortal_SelectedGreen
         : type == HistoryType::PictureBook ? Names::AnimatorHash_UIHistoryPortal_SelectedBlue
                                            : Names::AnimatorHash_UIHistoryPortal_SelectedRed,
         std::move(endAction));
}
void UILayoutHistoryPortal::SetButtonEnable(bool isEnabled) {
    for (const auto& button : _buttons) button->SetInteractable(isEnabled);
}

// ---- the page

Task<> HistoryViewController::ViewDidLoad() {
    _portalUI =
        co_await ui::CreateWidget<UILayoutHistoryPortal>(s_historyPortal.Address(), View()->GetSceneObject());
    if (!_portalUI) throw InvalidOperationException("The logbook has no layout");
    _portalUI->OnSelected = [this](HistoryType type) { OnSelected(type); };
    _portalUI->Show();
    if (const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter) footer->ToLastSibling();
}

void HistoryViewController::OnSelected(HistoryType type) {
    const auto show = [portal = _portalUI] {
        if (portal) portal->Show();
    };
    SetFooterEnabled(false);
    _portalUI->SelectedAction(type, [wireFrame = _wireFrame, type, show] {
        if (type == HistoryType::Friend) return wireFrame->ToFriendView(show);  // gives the footer back
        SetFooterEnabled(true);
        show();
    });
}

void HistoryViewController::ViewDidUnload() {
    SingletonHelper::CallEvent_DestroyAndReset("ExitHistory");
    RZUIViewController::ViewDidUnload();
}

}  // namespace game::screens
