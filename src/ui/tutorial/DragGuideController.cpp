#include "ui/tutorial/DragGuideController.h"

#include "framework/async/AsyncFlow.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::ui {

static Task<> Remove(Ptr<UILayoutDragGuide> guide) {
    if (guide) co_await guide->Disappear();
    if (guide) Destroy(guide->GetSceneObject());
}

Task<AutoReleaseHandle> DragGuideController::Appear(DragPoint start, DragPoint end, Ptr<Canvas> canvas,
                                                    CancellationToken token) {
    const auto guide = co_await UILayoutDragGuide::Create(
        start, end, canvas ? canvas : _systemCanvas->GetCanvas(), std::move(token));
    co_return OnRelease([guide] { AsyncFlow::Run(Remove(guide)); });
}

}  // namespace game::ui
