#include "ui/widgets/DialogWindow.h"

#include "data/view/UIUtility.h"
#include "platform/animation/Animator.h"
#include "platform/ui/Label.h"
#include "ui/widgets/InOutAnimation.h"

namespace game::ui {

void DialogWindow::InitializeObject() {
    DialogBase::InitializeObject();
    SetCallbackFilter(Opened | Action | Canceled | Closed);
}

void DialogWindow::SetupWindow(CreateDialogFlag flags, Ptr<ITapGuard> tapArea, Ptr<IUIBlur> uiBlur,
                               bool enableBg) {
    _tapArea = std::move(tapArea);
    _uiBlur = std::move(uiBlur);
    _topMost = HasFlag(flags, CreateDialogFlag::Topmost);
    _enableBlur = HasFlag(flags, CreateDialogFlag::BackBlur);
    if (_background) _background->SetActive(enableBg || !HasFlag(flags, CreateDialogFlag::DisableBG));
}

void DialogWindow::SetTexts(std::string_view title, std::string_view message) {
    const Ptr<SceneObject> titleBar = _title;
    (titleBar ? titleBar : _titleText->GetSceneObject())->SetActive(!title.empty());
    data::UIUtility::SetText(_titleText, title);
    _message->GetSceneObject()->SetActive(!message.empty());
    data::UIUtility::SetText(_message, message);
}

Task<> DialogWindow::StartDisplayProc(float duration, CancellationToken cancellationToken) {
    if (_tapArea) _tapGuard = _topMost ? _tapArea->PostCanvasTapGuard() : _tapArea->CanvasTapGuard();
    GetSceneObject()->SetAsLastSibling();
    return DialogBase::StartDisplayProc(duration, std::move(cancellationToken));
}

Task<> DialogWindow::StartDisplayAnimation(float, CancellationToken cancellationToken) {
    if (_enableBlur && _uiBlur)
        _blur = _topMost ? _uiBlur->PlayUIPostBlur(false) : _uiBlur->PlayUIBlur(false);
    return InOutAnimation::In(_animator, std::move(cancellationToken));
}

Task<> DialogWindow::EndDisplayAnimation(float, CancellationToken cancellationToken) {
    co_await InOutAnimation::Out(_animator, cancellationToken);
    _blur = nullptr;
}

Task<> DialogWindow::EndDisplayProc(float duration, bool endWithDestroy,
                                    CancellationToken cancellationToken) {
    co_await DialogBase::EndDisplayProc(duration, endWithDestroy, cancellationToken);
    if (!cancellationToken.IsCancellationRequested()) _tapGuard = nullptr;  // else it is shown again
}

}  // namespace game::ui
