#pragma once

#include "screens/friends/FriendRecordViewModels.h"
#include "screens/windows/CommonWindow.h"

namespace game::ui {
struct IUILoading;
}
namespace game::usecases {
class FriendApplyUseCase;
struct SearchFriendModel;
struct UserFriendModel;
}  // namespace game::usecases

namespace game::screens {

class UILayoutFriendApply;
struct IHistoryFriendRecordDialogWireFrame;
struct IHistoryFriendRecordErrorDialogWireFrame;

// Finds another player by his code. Whoever opens it sends the request.
class FriendApplyViewController final : public CommonWindow {
public:
    std::string RequestFriendCode;  // of the player who is to be asked; empty for nobody

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> Search(std::string code);
    Task<usecases::SearchFriendModel> Ask(std::string code);
    void ShowPlayer(const usecases::UserFriendModel& player);
    Task<> Request();

    Inject<usecases::FriendApplyUseCase> _useCase;
    Inject<IHistoryFriendRecordDialogWireFrame> _dialogs;
    Inject<IHistoryFriendRecordErrorDialogWireFrame> _errorDialogs;
    Inject<ui::IUILoading> _uiLoading;
    HistoryFriendRecordViewModelTranslator _translator;
    Ptr<UILayoutFriendApply> _layout;
};

}  // namespace game::screens
