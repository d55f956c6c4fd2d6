#include "ui/tutorial/UIPartsScreenButton.h"

#include "platform/template/Template.h"
#include "ui/common/MainThreadRelease.h"

namespace game::ui {

static const ComponentType<UIPartsScreenButton> s_screenButton;

void UIPartsScreenButton::Show(std::function<void()> onTouch) {
    AddTouchListener(std::move(onTouch));
    RunOnMainThread([self = Ptr<UIPartsScreenButton>(this)] {
        if (!self) return;
        self->GetSceneObject()->SetAsLastSibling();
        self->GetSceneObject()->SetActive(true);
    });
}

void UIPartsScreenButton::Hide() {
    RunOnMainThread([self = Ptr<UIPartsScreenButton>(this)] {
        if (!self) return;
        self->Clicked().Clear();
        self->GetSceneObject()->SetActive(false);
    });
}

void UIPartsScreenButton::AddTouchListener(std::function<void()> onTouch) {
    if (!onTouch) return;
    RunOnMainThread([self = Ptr<UIPartsScreenButton>(this), onTouch = std::move(onTouch)] {
        if (self) self->Clicked().Subscribe(onTouch);
    });
}

AutoReleaseHandle UIPartsScreenButton::AutoReleaseShow(std::function<void()> onTouch) {
    AddTouchListener(std::move(onTouch));
    return TakeHandle(
        _autoReleaseProvider, this, [this] { Show(); }, [this] { Hide(); });
}

}  // namespace game::ui
