#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::screens {

// Tells that an event is over.
class EventSummaryCloseDialogViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;
};

}  // namespace game::screens
