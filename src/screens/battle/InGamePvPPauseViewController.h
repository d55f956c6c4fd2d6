#pragma once

#include "battle/flow/BattleResults.h"
#include "platform/container/Inject.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {
struct ICommonConfirmDialogPlayer;
}

namespace game::screens {

struct IInGameWireFrame;

struct IInGamePvPPauseViewDelegate {
    virtual ~IInGamePvPPauseViewDelegate() = default;
    virtual void OnInitialize() = 0;
};

// The menu of a battle between players: it goes on, or is given up. It stands still meanwhile.
class InGamePvPPauseViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        battle::InGamePvPResultParam Param;  // with which it ends when the player gives up
    };

    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;

private:
    Inject<IInGamePvPPauseViewDelegate> _viewDelegate;
    AutoReleaseHandle _autoReleasePauseScene;
};

class InGamePvPPausePresenter final : public Object, public Implements<IInGamePvPPauseViewDelegate> {
public:
    void OnInitialize() override;

private:
    Task<> Ask();
    Task<bool> ShowPauseDialog();   // true: he wants to give up
    Task<bool> ShowRetireDialog();  // true: he does
    std::string Text(std::string key) const;

    Inject<InGamePvPPauseViewController> _viewController;
    Inject<InGamePvPPauseViewController::Args> _args;
    Inject<IInGameWireFrame> _wireFrame;
    Inject<battle::IInGameTimer> _inGameTimer;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

}  // namespace game::screens
