#pragma once

#include <exception>

#include "data/view/DialogModels.h"
#include "net/api/NetworkEvents.h"

namespace game::app {

// What follows when the player has answered.
enum class ErrorDialogAction {
    ReturnToTitle,  // the failure goes to the app loop, which starts the game anew
    GoToStore,      // the same, with the game's page in the store
    RetryOrAbort,   // the first button tries again
};

struct ErrorDialogContract {
    data::UIDialogModel DialogModel;
    ErrorDialogAction DialogAction = ErrorDialogAction::ReturnToTitle;
    bool IsErrorDialog = true;
};

// How each kind of failure is told to the player, in the language of the moment.
class ErrorDialogContractCreator {
public:
    static ErrorDialogContract ForApiError(net::APIErrorResultType type);
    static ErrorDialogContract ForApiException(const std::exception_ptr& exception);
    static ErrorDialogContract ForDownload();    // of master data or assets
    static ErrorDialogContract ForUnanswered();  // of what the player has won
    static ErrorDialogContract ForUnhandled(const std::exception_ptr& exception);
};

// The text of the notice that the whole game is closed, as the server sends it. Its {0} is the end.
struct MaintenanceAllMessageJson {
    std::string startAt, endAt;
    std::string text_jp, text_en, text_zh, text_ko, text_fr, text_th;
    FIELDS(MaintenanceAllMessageJson, startAt, endAt, text_jp, text_en, text_zh, text_ko, text_fr, text_th)

    const std::string& TextFor(std::string_view localeCode) const;
};

}  // namespace game::app
