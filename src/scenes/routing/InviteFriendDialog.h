/*
 * Declares two awaitable friend notices behind a screen-side interface: the one for a single name
 * yields a bool, the one for a list of names yields only completion.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/IInviteFriendDialog.h"

namespace game::ui {
struct ICommonConfirmDialogPlayer;
}

namespace game::scenes {

class InviteFriendDialog final : public Object, public Implements<screens::IInviteFriendDialog> {
public:
    Task<bool> ShowInviteFriendNoticeDialog(Parent parent, std::string name) override;
    Task<> ShowInviteFriendClearNoticeDialog(Parent parent, std::vector<std::string> names) override;

private:
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

}  // namespace game::scenes
