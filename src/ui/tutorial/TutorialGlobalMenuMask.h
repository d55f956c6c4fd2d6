#pragma once

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/task/Task.h"

namespace game::ui {

enum class GlobalUICategory;
class RZUICanvas;
struct ITopBGPresenter;

// Darkens the window and shows the global menu over it, with one tab in front.
struct ITutorialGlobalMenuMask {
    virtual ~ITutorialGlobalMenuMask() = default;
    [[nodiscard]] virtual Task<AutoReleaseHandle> CreateUnMask(Ptr<RZUICanvas> canvas,
                                                               GlobalUICategory category) = 0;
};

class TutorialGlobalMenuMask final : public Object, public Implements<ITutorialGlobalMenuMask> {
public:
    Task<AutoReleaseHandle> CreateUnMask(Ptr<RZUICanvas> canvas, GlobalUICategory category) override;

    Inject<ITopBGPresenter> TopBgPresenter;
};

}  // namespace game::ui
