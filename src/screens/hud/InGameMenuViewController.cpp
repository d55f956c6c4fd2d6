/*
 * Runs the battle menu as a chain of coroutines. Loading the view pauses the scene and starts
 * ShowMenu, which waits for the main dialog to close and then either gives up the battle or lets
 * it go on; both ways end in EndMenu. Button presses reach OnMenuEvent, which starts the
 * confirmation or the settings as a separate flow. Those flows answer through two flags:
 * _isShowMainMenu decides whether presses count, _isRetiring which way ShowMenu takes.
 */
#include "screens/hud/InGameMenuViewController.h"

#include "battle/flow/InGameLogger.h"
#include "battle/flow/SceneNotice.h"
#include "battle/units/InGameTimer.h"
#include "data/master/ProgressionAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/GameSettings.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/template/Template.h"
#include "screens/hud/InGameMenuPanels.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/effects/UIBlur.h"
#include "ui/widgets/TopBackground.h"
#include "usecases/battles/InGameMenuUseCase.h"
#include "usecases/battles/InGameResultInfos.h"
#include "world/map/WorldMapContracts.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::screens {

using ui::CreateDialogFlag;
using ui::DialogBase;

static const ComponentType<InGameMenuView> s_menuView;

// Its life

Task<> InGameMenuViewController::ViewDidLoad() {
    // The pause is taken before the first await, so the battle can't move on while the view is
    // still loading.
    _pause = GameSceneManager::GetInstance()->AutoReleasePauseScene();
    co_await RZUIViewController::ViewDidLoad();
    _root = _uiLayerRoot->RequestPostCanvasRoot();
    if (_topBgPresenter) _bg = _topBgPresenter->ShowTopMostBackground(_root->Root());
    if (_uiBlur) _blur = _uiBlur->PlayUIBlur();
    // Not awaited, because ShowMenu lasts until the player leaves the menu and would hold up
    // ViewDidLoad until then.
    AsyncFlow::Run(ShowMenu());
}

void InGameMenuViewController::ViewDidUnload() {
    _bg = _blur = nullptr;
    _root = nullptr;
    RZUIViewController::ViewDidUnload();
    // The view's pause is let go last, after the background, the blur and the base class have been
    // cleared away.
    _pause = nullptr;
}

Task<> InGameMenuViewController::ShowMenu() {
    co_await OpenMenuInfo();
    // OpenConfirmRetire sets this flag before it finishes the dialog, so the answer is settled
    // once the await above returns.
    if (_isRetiring) co_return co_await Retire();
    co_await Dismiss();
    EndMenu(false);
}

// The battle goes on when the server can't be told that it has ended.
Task<> InGameMenuViewController::Retire() {
    // A second pause beside _pause, which ViewDidUnload gives up: this one holds until the request
    // has been answered.
    auto pause = GameSceneManager::GetInstance()->AutoReleasePauseScene();
    // Nor can the menu be opened meanwhile, to give up once more.
    const auto loading = _uiLoading ? co_await _uiLoading->PlayLoadingAndTouchGuard() : nullptr;
    Dismiss().Forget();
    bool isRetired = false;
    std::exception_ptr failure;
    try {
        isRetired =
            co_await _inGameMenuUseCase->PostRetire(_args.UserDungeon, GlobalTask::GetCancellationToken());
    } catch (...) {
        // The error is kept instead of leaving at once, so that the pause still ends and EndMenu
        // still runs. isRetired stays false then, and the error goes to the caller at the very
        // end.
        failure = std::current_exception();
    }
    pause = nullptr;
    if (isRetired) battle::NotifyScenes(usecases::SceneCustom_InGameRetireParam());
    EndMenu(isRetired);
    if (failure) std::rethrow_exception(failure);
}

void InGameMenuViewController::EndMenu(bool isRetire) {
    AsyncFlow::Run(_worldMapInfoRequester->NoUseCache(GlobalTask::GetCancellationToken()));
    _args.GameSettingControl->SaveAutoMode();
    _worldMapCheckBadgeRequesterReset->ResetSkipCounter();
    // Built even when the battle goes on; isRetire tells the two apart. It is a local object, so
    // the pointer handed over is valid only during the call.
    const auto info = usecases::InGameResultInfo::Retire(
        _args.UserDungeon ? _args.UserDungeon->UserDungeonId : "", _args.UserDungeon);
    _wireFrame->EndInGameMenu(isRetire, &info);
}

// Its dialogs

Task<> InGameMenuViewController::OpenMenuInfo() {
    const auto panel = co_await UIPartsMenu::Create();
    const auto itemId = _args.UserDungeon ? _args.UserDungeon->GetPopItemId() : "";
    const auto* item =
        itemId.empty() || itemId == data::Item::MoneyCoinItemId ? nullptr : _items->Get(itemId);
    const bool hasLimit = _timeLimitTimer->HasTimeLimit();
    co_await panel->SetStatus(usecases::MenuStatusViewModel::SetupMenuStatusViewModel(
        *_args.InGameLogger, hasLimit, hasLimit ? _timeLimitTimer->RemainTime() : _args.Timer->ElapsedTime(),
        item));
    panel->GetSceneObject()->SetActive(false);  // until the dialog shows it

    // IsLockRetireButton is read once here; changing it after the dialog has been built has no
    // effect on that dialog.
    auto flag = CreateDialogFlag::EnableParts | CreateDialogFlag::DisableBG;
    if (IsLockRetireButton) flag = flag | CreateDialogFlag::DisableAlert;
    // The order of the texts matches the numbers that OnMenuEvent receives: 0 retire, 1 close, 2
    // settings.
    const data::UIDialogModel model{
        .Type = data::DialogButtonType::NegativeCloseSetting,
        .Title = Localization::Get("dlg_title_ingame_menu"),
        .ButtonTexts = {Localization::Get("retire"), Localization::Get("cmn_mes_close"),
                        Localization::Get("dlg_title_ingame_setting")}};
    co_await _dialogs->PlayConfirmDialogAsync(
        this, model,
        {.flag = flag,
         .callback = {this, [this](DialogBase& dialog, DialogBase::CallbackType type,
                                   const ui::UIEventParams& params) { OnMenuEvent(dialog, type, params); }},
         .attachParts = panel->GetTransform(),
         .onDialogOpened = [this](ui::CommonDialogViewController& page) { _menuPage = &page; }});
}

void InGameMenuViewController::OnMenuEvent(DialogBase& dialog, DialogBase::CallbackType type,
                                           const ui::UIEventParams& params) {
    if (type == DialogBase::CallbackType::Opened) _isShowMainMenu = true;
    // The pointer form of any_cast gives null for a parameter that is not an int, so such an event
    // is dropped below rather than throwing.
    const int* button = params.empty() ? nullptr : std::any_cast<int>(&params.front());
    if (type != DialogBase::CallbackType::Action || !button || !_isShowMainMenu) return;
    if (*button == 1) return dialog.Finish();
    // Lowered before the flow starts, so a second press is ignored: after 0, a press on 2 does
    // nothing until OpenConfirmRetire raises the flag again.
    _isShowMainMenu = false;
    AsyncFlow::Run(*button == 0 ? OpenConfirmRetire(&dialog) : OpenSettingInfo());
}

Task<> InGameMenuViewController::OpenConfirmRetire(Ptr<DialogBase> menu) {
    const auto& dungeon = _args.UserDungeon;
    // A raid quest counts as no quest here: IsQuest and IsRaidQuest both true give false, and so
    // the main text.
    const bool isQuest = dungeon && dungeon->IsQuest() && !dungeon->IsRaidQuest();
    const data::UIDialogModel model{
        .Type = data::DialogButtonType::CloseAlert,
        .Title = Localization::Get("retire"),
        .Message = Localization::Get(isQuest ? "dlg_msg_ingame_retire_quest" : "dlg_msg_ingame_retire_main"),
        .ButtonTexts = {Localization::Get("retire"), Localization::Get("cmn_mes_close")}};
    _isRetiring = co_await _dialogs->PlayConfirmYesNoDialogAsync(_menuPage, model,
                                                                 {.flag = CreateDialogFlag::DisableBG});
    _isShowMainMenu = true;
    // Finishing the main dialog is what lets ShowMenu go on to Retire; after a no, the main dialog
    // stays open and takes presses again.
    if (_isRetiring && menu) menu->Finish();
}

Task<> InGameMenuViewController::OpenSettingInfo() {
    const auto panel = co_await UIPartsSetting::Create(_inGameMenuUseCase, _audioVolumeControl);
    panel->GetSceneObject()->SetActive(false);
    const data::UIDialogModel model{.Type = data::DialogButtonType::CloseIcon,
                                    .Title = Localization::Get("dlg_title_ingame_setting"),
                                    .ButtonTexts = {Localization::Get("cmn_mes_close")}};
    co_await _dialogs->PlayConfirmDialogAsync(
        _menuPage, model,
        {.flag = CreateDialogFlag::EnableParts | CreateDialogFlag::DisableBG,
         .attachParts = panel->GetTransform()});
    // Runs after the settings dialog has closed, and before the main menu takes presses again.
    _inGameMenuUseCase->UpdateGameSettingLocal();
    _isShowMainMenu = true;
}

}  // namespace game::screens
