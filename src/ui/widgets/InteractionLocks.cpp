/*
 * Holds back touches while activities run, with one interrupt handle kept per activity, and
 * switches the buttons of the global menu off and on through a shared provider.
 */
#include "ui/widgets/InteractionLocks.h"

#include "ui/viewkit/GameUIManager.h"

namespace game::ui {

void ScreenInteractionControl::ActivityBegin() {
    Log::Info("処理開始");
    _activities.push_back(Interrupt());
}
void ScreenInteractionControl::ActivityEnd() {
    Log::Info("処理終了");
    // Activities may end in another order than they began; the handles are interchangeable, so
    // only their number matters.
    if (!_activities.empty()) _activities.pop_front();
}
AutoReleaseHandle ScreenInteractionControl::Lock() {
    ActivityBegin();
    return OnRelease([self = Ptr<ScreenInteractionControl>(this)] {
        // The handle may outlive the control.
        if (self) self->ActivityEnd();
    });
}

static void SetFooterEnabled(bool enabled) {
    const auto manager = GameUIManager::GetInstance(false);
    if (manager && manager->GlobalMenuUIPresenter)
        manager->GlobalMenuUIPresenter->SetButtonEnableAll(enabled);
}
GlobalMenuInputInterrupter::GlobalMenuInputInterrupter()
    : _provider(std::make_shared<AutoReleaseProvider<>>(
          AutoValidationAdapter(this), [] { SetFooterEnabled(false); }, [] { SetFooterEnabled(true); })) {}

}  // namespace game::ui
