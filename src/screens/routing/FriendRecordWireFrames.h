#pragma once

#include <functional>
#include <string>

#include "framework/Platform.h"
#include "platform/record/Enum.h"
#include "platform/task/Task.h"

namespace game::ui {
class RZUIViewController;
}
namespace game::usecases {
enum class HistoryFriendRecordApplicationErrorType : int32_t;
}

// The questions and notices about friends. Each ends with its dialog; its first button calls "onComplete",
// once. The back key doesn't.
namespace game::screens {

struct IHistoryFriendRecordDialogWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;
    using Action = std::function<void()>;

    virtual ~IHistoryFriendRecordDialogWireFrame() = default;
    virtual Task<> ShowNotFoundDialog(Parent parent, Action onComplete) = 0;
    virtual Task<> ShowRemoveConfirmDialog(Parent parent, std::string playerName, Action onComplete) = 0;
    virtual Task<> ShowFriendCodeCopyCompleteDialog(Parent parent, bool isComplete) = 0;
    virtual Task<> ShowFriendApproveDialog(Parent parent, std::string playerName, Action onComplete) = 0;
    virtual Task<> ShowFriendRejectDialog(Parent parent, std::string playerName, Action onComplete) = 0;
    virtual Task<> ShowFriendRequestCancelDialog(Parent parent, std::string playerName,
                                                 Action onComplete) = 0;
    virtual Task<> ShowFriendRequestCompleteDialog(Parent parent, std::string friendName,
                                                   Action onClose = {}) = 0;
    virtual Task<> ShowFriendshipDetailDialog(Parent parent) = 0;
    virtual Task<std::string> ToFriendApply(Parent parent) = 0;  // whom the player wants to ask; may be empty
};

enum class HistoryFriendRecordApiType { Request, Approve, Reject, Cancel, Release, Search, List };

struct IHistoryFriendRecordErrorDialogWireFrame {
    virtual ~IHistoryFriendRecordErrorDialogWireFrame() = default;
    // Nothing is shown, and nothing called, for errors that such a request can't have.
    virtual void ShowErrorDialog(Ptr<ui::RZUIViewController> parent,
                                 usecases::HistoryFriendRecordApplicationErrorType errorType,
                                 HistoryFriendRecordApiType apiType, std::function<void()> onComplete) = 0;
};

struct IHistoryFriendRecordWireFrame {
    virtual ~IHistoryFriendRecordWireFrame() = default;
    virtual Task<> ToInviteFriend(Ptr<ui::RZUIViewController> parent) = 0;
};

}  // namespace game::screens
