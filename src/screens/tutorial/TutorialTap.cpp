#include "screens/tutorial/TutorialTap.h"

#include "framework/core/ScopeEnd.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"
#include "platform/ui/Canvas.h"
#include "ui/tutorial/TutorialButtonController.h"
#include "ui/tutorial/TutorialGuideProvider.h"

namespace game::screens {

Task<> TutorialTap::Tap(Ptr<Button> button, CancellationToken token, Vector3 handOffset) const {
    const CompletionSource<> tapped;
    const auto copy = _tutorialButtonController->CloneButton(button, [tapped] { tapped.TrySetResult(); });
    copy->Component()->SetInteractable(true);
    // It keeps its place in its row.
    const Ptr<CanvasGroup> look = button->GetSceneObject()->GetOrAddComponent<CanvasGroup>();
    look->SetAlpha(0);
    const ScopeEnd removeCopy([copy, look] {
        copy->Dispose();
        if (look) look->SetAlpha(1);
    });
    const auto guide =
        co_await _guideIconProvider->Appear("Prefabs/UI/Common/UI_Parts_TapSet_Tutorial",
                                            {.UIParts = RectangleOf(*button), .Offset = handOffset}, token);
    const ScopeEnd removeGuide([guide] {
        if (guide) guide->Dispose();
    });
    co_await wait::WithToken(tapped.Task(), token);
}

}  // namespace game::screens
