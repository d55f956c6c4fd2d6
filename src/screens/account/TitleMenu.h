#pragma once

#include "screens/routing/IVersionNoticeDialog.h"
#include "screens/windows/CommonWindow.h"

namespace game::services {
struct IAppService;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}
namespace game::usecases {
class RulesUseCase;
}

// What the player can do and is asked before the game begins.
namespace game::screens {

struct ICommonWireFrame;
struct IConnectionEnvRetrySetter;
struct ITitleSceneWireFrame;

class TitleMenuViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnClearCache();
    Task<> OnDeleteData();

    Inject<ITitleSceneWireFrame> _titleWireFrame;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<IConnectionEnvRetrySetter> _connectionEnvRetrySetter;
    Inject<services::IAppService> _appService;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

// Downloaded and stored data. The player's identity stays.
struct DeviceCache {
    static void Clear();
};

// New terms of use: the game goes on when the player agrees, and starts anew when he doesn't.
class RulesViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> ShowPage(const char* title, const char* path, bool isSwitchWindow);
    Task<> OnApprove();

    Inject<usecases::RulesUseCase> _useCase;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<services::IAppService> _appService;
};

class VersionNoticeDialog final : public Object, public Implements<IVersionNoticeDialog> {
public:
    Task<bool> ShowVersionNoticeDialog(Ptr<ui::RZUIViewController> parent) override;

private:
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

}  // namespace game::screens
