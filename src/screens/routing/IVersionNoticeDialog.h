#pragma once

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game::ui {
class RZUIViewController;
}

namespace game::screens {

struct IVersionNoticeDialog {
    virtual ~IVersionNoticeDialog() = default;
    virtual Task<bool> ShowVersionNoticeDialog(Ptr<ui::RZUIViewController> parent) = 0;  // true: to the store
};

}  // namespace game::screens
