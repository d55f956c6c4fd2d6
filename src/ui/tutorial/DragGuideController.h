#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "ui/tutorial/UILayoutDragGuide.h"

namespace game::ui {

class RZUICanvas;

// Shows a drag guide, on the system canvas unless another one is given, until its handle is disposed.
struct IDragGuideController {
    virtual ~IDragGuideController() = default;
    [[nodiscard]] virtual Task<AutoReleaseHandle> Appear(DragPoint start, DragPoint end,
                                                         Ptr<Canvas> canvas = nullptr,
                                                         CancellationToken token = {}) = 0;
};

class DragGuideController final : public Object, public Implements<IDragGuideController> {
public:
    Task<AutoReleaseHandle> Appear(DragPoint start, DragPoint end, Ptr<Canvas> canvas,
                                   CancellationToken token) override;

private:
    Inject<RZUICanvas> _systemCanvas{"SystemCanvas"};
};

}  // namespace game::ui
