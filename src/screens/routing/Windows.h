#pragma once

#include "platform/container/Inject.h"
#include "ui/common/UILayers.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {
class RZUICanvas;
struct ITopBGPresenter;
struct IUIBlur;
}  // namespace game::ui

namespace game::screens {

using Parent = Ptr<ui::RZUIViewController>;
using Screen = Ref<ui::RZUIViewController>;

// Ends when the screen's view has gone, at once when it has gone already.
Task<> WaitForUnload(Screen screen);
// Shows a screen over another and waits until it has gone.
Task<> PresentAndWait(Parent parent, Screen screen);

// For a window that the game doesn't have yet: nothing opens, and the log says so.
Task<> NotThereYet(std::string_view window);

// On which canvas a window lies, and what is seen behind it.
enum class WindowPlace {
    Default,        // as all windows of this kind of scene
    Post,           // blur and background
    PostWithoutBg,  // blur
    PostBare,
    System,  // over everything: blur and background
    SystemBare,
};

// What each route needs to open windows: a member of whatever a container makes.
//   Windows _windows;
//   co_await _windows.ShowAndWait(parent, dialog, WindowPlace::System); return dialog->IsUseDiamond;
struct Windows {
    // Ends when the window is shown. With "isSwitchWindow" the screen below leaves meanwhile.
    Task<> Show(Parent parent, Screen screen, WindowPlace place = WindowPlace::Default,
                bool isSwitchWindow = false) const;
    Task<> ShowAndWait(Parent parent, Screen screen, WindowPlace place = WindowPlace::Default,
                       bool isSwitchWindow = false) const;
    void Place(const Screen& screen, WindowPlace place, bool isSwitchWindow = false) const;

    Inject<ui::IUILayerRoot> UILayerRoot;
    Inject<ui::IUIBlur> UIBlur{Optional};
    Inject<ui::ITopBGPresenter> TopBGPresenter{Optional};
    Inject<ui::RZUICanvas> SystemCanvas{Optional};
};

}  // namespace game::screens
