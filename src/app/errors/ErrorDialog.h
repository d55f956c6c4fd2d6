#pragma once

#include "app/errors/ErrorDialogContracts.h"
#include "app/errors/LogReporter.h"
#include "framework/scenes/BaseSceneManager.h"

namespace game::services {
struct IAppService;
}
namespace game::ui {
class GameUIManager;
}

namespace game::app {

// What error dialogs need of the running game.
struct ErrorDialogStage {
    Ptr<SceneTree> GameSceneManager;  // stands still meanwhile
    Ptr<ui::GameUIManager> GameUIManager;
    Ptr<CancellationObject> CancellationObject;  // lives as long as the run
    Ptr<ILogReporter> LogReporter;
    Ptr<services::IAppService> AppService;
};

// Lets the player touch a dialog also while no scene has an event system.
class TempInput {
public:
    TempInput();
    TempInput(const TempInput&) = delete;
    ~TempInput();

private:
    Ptr<SceneObject> _created;
};

class ErrorDialog {
public:
    struct Answer {
        int ButtonIndex = 0;
        bool IsRetry = false;
    };

    // Shows the contract's dialog, does what follows from the answer and ends when the dialog has gone. One
    // that goes without an answer counts as its last button.
    static Task<Answer> ShowWithAction(ErrorDialogStage stage, ErrorDialogContract contract,
                                       std::exception_ptr exception);

    // For a failure that ends the run anyway: when no dialog can be shown, the game starts anew without a
    // word.
    using CreateContract = ErrorDialogContract (*)(const std::exception_ptr& exception);
    static Task<> ShowOrReturnToTitle(ErrorDialogStage stage, CreateContract createContract,
                                      std::exception_ptr exception);
};

}  // namespace game::app
