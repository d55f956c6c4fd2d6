#include "screens/formation/GlobalMenuEventOverrider.h"

#include "ui/viewkit/GameUIManager.h"

namespace game::screens {

static Ptr<ui::IGlobalMenuUIPresenter> Footer() {
    const auto ui = ui::GameUIManager::GetInstance(false);
    return ui ? ui->GlobalMenuUIPresenter : nullptr;
}

void GlobalMenuEventOverrider::OverrideGlobalMenuTouchEvent() {
    const auto footer = Footer();
    if (!footer || _keepGlobalMenuSelectedEvent) return;
    _keepGlobalMenuSelectedEvent = std::exchange(footer->SelectedEvent(), [this](int) {
        if (OnSelectedCommonFooter) OnSelectedCommonFooter();
    });
}

void GlobalMenuEventOverrider::RestoreGlobalMenuTouchEvent() {
    const auto footer = Footer();
    if (footer && _keepGlobalMenuSelectedEvent)
        footer->SelectedEvent() = std::exchange(_keepGlobalMenuSelectedEvent, nullptr);
}

}  // namespace game::screens
