#pragma once

#include "platform/template/Serialized.h"
#include "ui/common/UILayers.h"
#include "ui/effects/UIBlur.h"
#include "ui/viewkit/DialogBase.h"
#include "ui/viewkit/GameUIManager.h"

namespace platform {
class Animator;
class Label;
}  // namespace platform

namespace game::ui {

// What the game's dialogs have in common: while one is shown, touches don't reach the screen behind, which
// may be blurred; it comes and goes as its animator has it.
class DialogWindow : public DialogBase {
protected:
    void InitializeObject() override;
    // The background can be asked for although the flags rule it out.
    void SetupWindow(CreateDialogFlag flags, Ptr<ITapGuard> tapArea, Ptr<IUIBlur> uiBlur, bool enableBg);

    void SetTexts(std::string_view title, std::string_view message);  // an empty one takes no room
    Ptr<Label> Message() const { return _message; }
    Ptr<Animator> Panel() const { return _animator; }

    Task<> StartDisplayProc(float duration, CancellationToken cancellationToken) override;
    Task<> StartDisplayAnimation(float duration, CancellationToken cancellationToken) override;
    Task<> EndDisplayProc(float duration, bool endWithDestroy, CancellationToken cancellationToken) override;
    Task<> EndDisplayAnimation(float duration, CancellationToken cancellationToken) override;

private:
    Serialized<Animator> _animator{"animator"};
    Serialized<SceneObject> _background{"background", Optional};
    Serialized<SceneObject> _title{"title", Optional};
    Serialized<Label> _titleText{"titleText"};
    Serialized<Label> _message{"message"};
    Ptr<ITapGuard> _tapArea;
    Ptr<IUIBlur> _uiBlur;
    bool _topMost = false;
    bool _enableBlur = false;
    AutoReleaseHandle _tapGuard;  // both are held while it is shown
    AutoReleaseHandle _blur;
};

}  // namespace game::ui
