/*
 * Declares two panels that are made through an asynchronous Create instead of a constructor,
 * because their widgets have to be loaded first. The status panel is then filled by SetStatus,
 * while the settings panel comes back already wired to its use case. The serialized fields are
 * tied to the widget's parts by the names in their braces, so these have to match the prefab.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Image;
class Label;
class Slider;
}  // namespace platform
namespace game::ui {
class TabButton;
struct IAudioVolumeControl;
}  // namespace game::ui
namespace game::usecases {
class InGameMenuUseCase;
// The name is enough to declare a parameter by value; whoever calls SetStatus needs the full type.
struct MenuStatusViewModel;
}  // namespace game::usecases

// What the dialogs of a battle's menu hold.
namespace game::screens {

// The battle so far.
class UIPartsMenu final : public CancellationComponent {
public:
    static Task<Ptr<UIPartsMenu>> Create();
    Task<> SetStatus(usecases::MenuStatusViewModel viewModel);

private:
    // The first label names the kind of time, remaining or played, and the second shows it.
    Serialized<Label> _timeNameText{"timeNameText"}, _clearTimeText{"clearTimeText"};
    Serialized<Image> _itemIcon{"itemIcon"};
    Serialized<Label> _itemName{"itemName"}, _itemText{"itemText"};
    Serialized<Label> _surveyPointText{"surveyPointText"};
    Serialized<Label> _cubeCText{"cubeCText"}, _cubeUCText{"cubeUCText"}, _cubeRText{"cubeRText"},
        _cubeSRText{"cubeSRText"};
    ui::PictureSlot _itemPicture;
};

// Sounds, the camera and the automatic mode. All changes hold at once.
class UIPartsSetting final : public CancellationComponent {
public:
    static Task<Ptr<UIPartsSetting>> Create(Ptr<usecases::InGameMenuUseCase> changeDelegate,
                                            Ptr<ui::IAudioVolumeControl> audioVolumeControl);

protected:
    void OnApplicationQuit() override;  // keeps what was set

private:
    // Private, as Create calls it once for a new panel; a second call would subscribe to the
    // sliders again.
    void Setup(Ptr<usecases::InGameMenuUseCase> changeDelegate,
               const Ptr<ui::IAudioVolumeControl>& audioVolumeControl);
    Task<> ShowStates(std::vector<std::pair<Ptr<ui::TabButton>, bool>> states);

    Serialized<Slider> _bgmVolume{"bgmVolume"}, _seVolume{"seVolume"};
    Serialized<ui::TabButton> _cameraShakeButton{"cameraShakeButton"};
    Serialized<ui::TabButton> _automodeContinueButton{"automodeContinueButton"};
    Serialized<ui::TabButton> _automodeEnemyButton{"automodeEnemyButton"};
    Serialized<ui::TabButton> _automodeItemButton{"automodeItemButton"};
    Serialized<ui::TabButton> _automodeSkillButton{"automodeSkillButton"};
    Serialized<ui::TabButton> _automodeBreakableButton{"automodeBreakableButton"};
    // Kept for the moment of quitting; the buttons hold their own copies.
    Ptr<usecases::InGameMenuUseCase> _changeDelegate;
};

}  // namespace game::screens
