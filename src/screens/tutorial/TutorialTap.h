#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector3.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace platform {
class Button;
}
namespace game::ui {
struct IGuideIconProvider;
struct ITutorialButtonController;
}  // namespace game::ui

namespace game::screens {

// Leads the player to buttons. The screen may take no touches meanwhile: he taps copies that lie above it.
class TutorialTap : public Object {
protected:
    // Until he has done so. What the button itself would do is the caller's business.
    Task<> Tap(Ptr<Button> button, CancellationToken token, Vector3 handOffset = {}) const;

private:
    Inject<ui::ITutorialButtonController> _tutorialButtonController;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
};

}  // namespace game::screens
