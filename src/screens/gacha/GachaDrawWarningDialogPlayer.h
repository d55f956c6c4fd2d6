#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Task.h"

namespace game::ui {
class RZUIViewController;
struct ICommonConfirmDialogPlayer;
}  // namespace game::ui

namespace game::screens {

// Tells why nothing can be drawn. Each notice ends with its dialog.
class GachaDrawWarningDialogPlayer final : public Object {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    Task<> ShowWarningNonEnoughTicketDialog(Parent parent);
    Task<> ShowWarningLimitPlayCountDialog(Parent parent);
    Task<> ShowWarningInvalidDate(Parent parent);
    Task<> ShowWarningInvalidAdSkip(Parent parent);

private:
    Inject<ui::ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
};

}  // namespace game::screens
