/*
 * Declares the battle menu's controller and the empty view type it is bound to. Its owner passes
 * the arguments in and may lock the retire button; the rest is driven from ViewDidLoad, through
 * the dialogs, to EndMenu. Handles for pause, background and blur live as members, so they last as
 * long as the view is loaded.
 */
#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "screens/routing/InGameWireFrames.h"
#include "ui/common/UILayers.h"
#include "ui/viewkit/DialogBase.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::battle {
struct IInGameTimeLimitTimer;
}
namespace game::data {
class MstItems;
}
namespace game::ui {
struct IAudioVolumeControl;
struct ICommonConfirmDialogPlayer;
struct ITopBGPresenter;
struct IUIBlur;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class InGameMenuUseCase;
}
namespace game::world {
class WorldMapInfoRequester;
struct IWorldMapCheckBadgeRequesterReset;
}  // namespace game::world

namespace game::screens {

class InGameMenuView final : public ui::RZUIView {};

// The menu in the middle of a battle, which stands still meanwhile: how it goes, settings, and the way out.
class InGameMenuViewController final : public ui::RZUIViewControllerOf<InGameMenuView> {
public:
    using Args = InGameMenuArgs;
    explicit InGameMenuViewController(Args args) : _args(std::move(args)) {}

    void ViewDidUnload() override;

    // To be set before the view loads, since the main dialog reads it while it is being built.
    bool IsLockRetireButton = false;

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> ShowMenu();
    Task<> OpenMenuInfo();  // until the player leaves it
    void OnMenuEvent(ui::DialogBase& dialog, ui::DialogBase::CallbackType type,
                     const ui::UIEventParams& params);
    Task<> OpenConfirmRetire(Ptr<ui::DialogBase> menu);
    Task<> OpenSettingInfo();
    Task<> Retire();
    void EndMenu(bool isRetire);

    // UserDungeon in here may be null; the code then uses an empty id and the main retire text.
    const Args _args;
    Inject<usecases::InGameMenuUseCase> _inGameMenuUseCase;
    Inject<IInGameWireFrame> _wireFrame;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    // The services marked Optional may be absent. Background, blur and loading are tested before
    // use and simply left out.
    Inject<ui::ITopBGPresenter> _topBgPresenter{Optional};
    Inject<ui::IUIBlur> _uiBlur{Optional};
    Inject<ui::IUILoading> _uiLoading{Optional};
    Inject<ui::IAudioVolumeControl> _audioVolumeControl{Optional};
    Inject<battle::IInGameTimeLimitTimer> _timeLimitTimer;
    Inject<data::MstItems> _items;
    Inject<world::WorldMapInfoRequester> _worldMapInfoRequester;
    Inject<world::IWorldMapCheckBadgeRequesterReset> _worldMapCheckBadgeRequesterReset;

    AutoReleaseHandle _pause, _bg, _blur;
    ui::UIRootHolderRef _root;
    // Filled when the main dialog opens, thus before a press can start a dialog that needs it.
    Ptr<ui::RZUIViewController> _menuPage;  // the parent of further dialogs
    bool _isShowMainMenu = false;           // no other dialog lies over it
    // Stays false unless the player confirms, so closing the menu any other way resumes the
    // battle.
    bool _isRetiring = false;
};

}  // namespace game::screens
