/*
 * Pauses a battle between players and asks, in two dialogs, whether the player wants to give up.
 * Loading the view takes the pause and starts the presenter's Ask, which either ends the battle
 * and calls for the result screen or does nothing, and dismisses the view in both cases. Unloading
 * the view ends the pause.
 */
#include "screens/battle/InGamePvPPauseViewController.h"

#include "battle/units/InGameTimer.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/GameSceneManager.h"
#include "screens/routing/InGameWireFrames.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"

namespace game::screens {

Task<> InGamePvPPauseViewController::ViewDidLoad() {
    co_await RZUIViewController::ViewDidLoad();
    // Taken before the presenter starts asking, so the scene already stands still when the first
    // dialog opens.
    _autoReleasePauseScene = GameSceneManager::GetInstance()->AutoReleasePauseScene();
    _viewDelegate->OnInitialize();
}

void InGamePvPPauseViewController::ViewDidUnload() {
    RZUIViewController::ViewDidUnload();
    // Letting go of the handle is what makes the scene run again.
    _autoReleasePauseScene = nullptr;
}

// Not awaited, so loading the view doesn't wait for the player's answers.
void InGamePvPPausePresenter::OnInitialize() { AsyncFlow::Run(Ask()); }

Task<> InGamePvPPausePresenter::Ask() {
    // The second question comes up only if the first was answered with retire. A no to it closes
    // the menu and doesn't lead back to the first dialog.
    if (co_await ShowPauseDialog() && co_await ShowRetireDialog()) {
        // Ended before the result is called for, since the result of a friend battle reads its end
        // time from such a timer.
        _inGameTimer->End();
        _wireFrame->ShowPvPResult(_args->Param);
    }
    co_await _viewController->Dismiss();
}

std::string InGamePvPPausePresenter::Text(std::string key) const {
    // In a duel "dig_msg_ingame_pause" becomes "dig_msg_ingame_pause_duel_battle"; in other types
    // it becomes "dig_msg_ingame_pause_pvp". A new key needs both forms in the texts.
    const bool isDuel = _args->Param.InGameModeParam.Type == battle::EnumInGameType::DuelBattle;
    return Localization::Get(key + (isDuel ? "_duel_battle" : "_pvp"));
}

static data::UIDialogModel Question(const char* title, std::string message, const char* first,
                                    const char* second) {
    return {.Type = data::DialogButtonType::YesNo,
            .Title = Localization::Get(title),
            .Message = std::move(message),
            .ButtonTexts = {Localization::Get(first), Localization::Get(second)}};
}

// The back key means neither button.
Task<bool> InGamePvPPausePresenter::ShowPauseDialog() {
    using Answer = ui::ICommonConfirmDialogPlayer::YesYesNoResultType;
    // The first button resumes and the second retires, so Yes2 alone counts as wanting to give up.
    const auto answer = co_await _dialogs->PlayConfirmYesYesNoDialogAsync(
        _viewController,
        Question("dlg_title_ingame_pause", Text("dig_msg_ingame_pause"), "cnm_mes_resume", "retire"),
        {.flag = ui::CreateDialogFlag::DisableBG});
    co_return answer == Answer::Yes2;
}

Task<bool> InGamePvPPausePresenter::ShowRetireDialog() {
    return _dialogs->PlayConfirmYesNoDialogAsync(
        _viewController, Question("retire", Text("dig_msg_ingame_retire"), "cmn_mes_yes", "cmn_mes_no"),
        {.flag = ui::CreateDialogFlag::DisableBG});
}

}  // namespace game::screens
