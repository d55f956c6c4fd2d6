/*
 * Declares one object that serves three interfaces of the friend record screen: its dialogs, its
 * error dialogs and the moves to other pages. The public methods are the overrides; the dialogs
 * among them share the private helpers, which use the injected dialog player. Pages come from
 * factories, one for each visit, so the object keeps no state of a visit.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/FriendRecordWireFrames.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::screens {
class FriendApplyViewController;
class InviteFriendViewController;
}  // namespace game::screens
namespace game::ui {
// A forward declaration is enough, though the helpers take it by value: the full type is needed
// only where they are defined or called.
struct ConfirmDialogOptions;
struct ICommonConfirmDialogPlayer;
struct ITapInterrupter;
}  // namespace game::ui

namespace game::scenes {

class HistoryFriendRecordWireFrame final
    : public Object,
      public Implements<screens::IHistoryFriendRecordDialogWireFrame,
                        screens::IHistoryFriendRecordErrorDialogWireFrame,
                        screens::IHistoryFriendRecordWireFrame> {
public:
    Task<> ShowNotFoundDialog(Parent parent, Action onComplete) override;
    Task<> ShowRemoveConfirmDialog(Parent parent, std::string playerName, Action onComplete) override;
    Task<> ShowFriendCodeCopyCompleteDialog(Parent parent, bool isComplete) override;
    Task<> ShowFriendApproveDialog(Parent parent, std::string playerName, Action onComplete) override;
    Task<> ShowFriendRejectDialog(Parent parent, std::string playerName, Action onComplete) override;
    Task<> ShowFriendRequestCancelDialog(Parent parent, std::string playerName, Action onComplete) override;
    Task<> ShowFriendRequestCompleteDialog(Parent parent, std::string friendName, Action onClose) override;
    Task<> ShowFriendshipDetailDialog(Parent parent) override;
    // Ends when the window has closed, with the friend code that was left in it.
    Task<std::string> ToFriendApply(Parent parent) override;

    // Doesn't wait for the dialog. onComplete is the only sign that it was answered, and it comes
    // only after a tap on the button.
    void ShowErrorDialog(Parent parent, usecases::HistoryFriendRecordApplicationErrorType errorType,
                         screens::HistoryFriendRecordApiType apiType,
                         std::function<void()> onComplete) override;
    Task<> ToInviteFriend(Parent parent) override;

private:
    // onYes may be empty. Without a yes the task ends and nothing is called.
    Task<> Ask(Parent parent, std::string message, Action onYes);
    // False when the back key has closed it.
    Task<bool> Tell(Parent parent, std::string title, std::string message, std::string buttonText,
                    ui::ConfirmDialogOptions options);
    Task<> TellAndGoOn(Parent parent, std::string message, ui::ConfirmDialogOptions options, Action onTapped);

    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    // Used by ToInviteFriend, to hold a guard while the page is being presented.
    Inject<ui::ITapInterrupter> _tapInterrupter;
    Inject<IFactory<screens::FriendApplyViewController>> _friendApplyFactory;
    Inject<IFactory<screens::InviteFriendViewController>> _inviteFriendFactory;
};

}  // namespace game::scenes
