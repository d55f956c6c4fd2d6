#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::ui {
struct IAudioVolumeControl;
}
namespace game::usecases {
class GameSettingUseCase;
}

namespace game::screens {

// Sounds, the picture and the automatic mode. The volumes hold at once, the rest when the screen closes,
// which keeps all of it. So does the program's end.
class GameSettingViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> KeepAndClose();

    Inject<usecases::GameSettingUseCase> _useCase;
    Inject<ui::IAudioVolumeControl> _audioVolumeControl;
};

}  // namespace game::screens
