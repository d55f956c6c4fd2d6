/*
 * Fills two panels of the menu in a battle: one shows the state of the battle, the other changes
 * settings. SetStatus writes prepared texts first and loads the item's picture last. The settings
 * panel is created, then wired by Setup, which takes the present values from the use case and the
 * volume control and sends every later change straight back to them. The look of its toggles has
 * to wait in ShowStates until the panel is active, while their events are bound at once.
 */
#include "screens/hud/InGameMenuPanels.h"

#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/widget/Slider.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/battles/InGameMenuUseCase.h"

namespace game::screens {

static const Template<UIPartsMenu> s_menu{"Prefabs/UI/InGame/Battle/UI_Parts_Menu"};
static const Template<UIPartsSetting> s_setting{"Prefabs/UI/InGame/Battle/UI_Parts_IngameSetting"};

// The battle so far

Task<Ptr<UIPartsMenu>> UIPartsMenu::Create() {
    return ui::CreateWidget<UIPartsMenu>(s_menu.Address(), ui::GameUIManager::GetInstance()->CanvasRoot());
}

// Takes the model by value, because it is still needed when the coroutine goes on after a wait.
Task<> UIPartsMenu::SetStatus(usecases::MenuStatusViewModel viewModel) {
    _timeNameText->SetText(Localization::Get(viewModel.UseRemainTime ? "dlg_ingame_menu_remain_time"
                                                                     : "dlg_ingame_menu_play_time"));
    _clearTimeText->SetText(viewModel.TimeText);
    _surveyPointText->SetText(viewModel.SurveryPointText);
    _cubeCText->SetText(viewModel.CubeCCountText);
    _cubeUCText->SetText(viewModel.CubeUCCountText);
    _cubeRText->SetText(viewModel.CubeRCountText);
    _cubeSRText->SetText(viewModel.CubeSRCountText);
    _itemText->SetText(viewModel.ItemText);
    // Without a name the label keeps the text it has.
    if (!viewModel.ItemName.empty())
        _itemName->SetText(Localization::Get("dlg_ingame_menu_item_name", viewModel.ItemName));
    // Leaves only after the texts are set, so a missing icon costs nothing but the picture.
    if (viewModel.ItemIconName.empty()) co_return;
    // Time may pass before the picture arrives, so the image is checked then and not now.
    const auto show = [icon = Ptr<Image>(_itemIcon)](Ref<Sprite> sprite) {
        if (icon && sprite) icon->SetSprite(std::move(sprite));
    };
    co_await _itemPicture.Load(show, UIResources::IconHelper::GetItemIconPath(viewModel.ItemIconName),
                               GetCancellationToken());
}

// Settings

Task<Ptr<UIPartsSetting>> UIPartsSetting::Create(Ptr<usecases::InGameMenuUseCase> changeDelegate,
                                                 Ptr<ui::IAudioVolumeControl> audioVolumeControl) {
    const auto panel = co_await ui::CreateWidget<UIPartsSetting>(
        s_setting.Address(), ui::GameUIManager::GetInstance()->CanvasRoot());
    // No widget means no wiring, and the caller gets the null.
    if (panel) panel->Setup(std::move(changeDelegate), audioVolumeControl);
    co_return panel;
}

void UIPartsSetting::Setup(Ptr<usecases::InGameMenuUseCase> changeDelegate,
                           const Ptr<ui::IAudioVolumeControl>& audioVolumeControl) {
    _changeDelegate = changeDelegate;
    if (audioVolumeControl) {
        // Set silently and before subscribing, so that showing the present volume doesn't count as
        // a change by the player.
        _bgmVolume->SetValueSilently(audioVolumeControl->BgmVolume());
        _seVolume->SetValueSilently(audioVolumeControl->SeVolume());
        _bgmVolume->Changed().Subscribe(
            this, [audioVolumeControl](float volume) { audioVolumeControl->SetBgmVolume(volume); });
        _seVolume->Changed().Subscribe(
            this, [audioVolumeControl](float volume) { audioVolumeControl->SetSeVolume(volume); });
    }
    const auto param = changeDelegate->SetupMenuSettingParam();
    using UseCase = usecases::InGameMenuUseCase;
    // Each row ties a button to its first state and to the method that changes the setting.
    // Another toggle needs only another row here.
    const std::tuple<Ptr<ui::TabButton>, bool, bool (UseCase::*)()> toggles[] = {
        {_cameraShakeButton, param.InitialCameraShakeFlag, &UseCase::OnChangeCameraShake},
        {_automodeContinueButton, param.InitialAutoModeContinue, &UseCase::OnChangeAutoModeContinue},
        {_automodeEnemyButton, param.InitialAutoModeEnemy, &UseCase::OnChangeAutoModeEnemy},
        {_automodeItemButton, param.InitialAutoModeItem, &UseCase::OnChangeAutoModeItem},
        {_automodeSkillButton, param.InitialAutoModeSkill, &UseCase::OnChangeAutoModeSkill},
        {_automodeBreakableButton, param.InitialAutoModeBreakable, &UseCase::OnchangeAutoModeBreakable}};
    std::vector<std::pair<Ptr<ui::TabButton>, bool>> states;
    for (const auto& [button, isOn, change] : toggles) {
        states.emplace_back(button, isOn);
        // The handler outlives this loop and the table, so it keeps its own copies of the button,
        // the method and the use case.
        ui::GameUIManager::GetInstance()->SetButtonEvent(
            button, {this, [=, button = button, change = change] {
                         // The use case changes the setting and returns the state that now holds.
                         // The button shows that answer and keeps no count of its own.
                         button->ChangeState((changeDelegate.Get()->*change)());
                     }});
    }
    // The list moves into the coroutine, since Setup returns long before the panel may be seen.
    AsyncFlow::Run(ShowStates(std::move(states)));
}

void UIPartsSetting::OnApplicationQuit() {
    // Null if the application quits before Setup has run.
    if (_changeDelegate) _changeDelegate->UpdateGameSettingLocal();
}

// Their animators don't listen before the panel is seen.
Task<> UIPartsSetting::ShowStates(std::vector<std::pair<Ptr<ui::TabButton>, bool>> states) {
    // Checks the whole hierarchy, because an inactive parent hides the panel even if its own
    // object is active.
    co_await GetAppTask().WaitUntil([this] { return GetSceneObject()->IsActiveInHierarchy(); });
    for (const auto& [button, isOn] : states) button->InitializeState(isOn);
}

}  // namespace game::screens
