/*
 * Runs two short celebrations, one for a completed area and one for a completed vignette. Each
 * controller creates its layout on load, throws if there is none, and fills in a localized name
 * from the master table. The area window waits for a tap, which is accepted only once the window
 * has appeared, and the vignette window dismisses itself after a fixed time. The firework sound
 * belongs to the area layout, which disposes of it when destroyed.
 */
#include "screens/book/PictureBookCelebrations.h"

#include "data/master/PictureBookAccessors.h"
#include "data/rows/PictureBookRows.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Callable.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

// ---- an area

class UILayoutPictureBookComplete final : public CancellationComponent {
public:
    void Setup(std::string areaName) {
        _areaName->SetText(std::move(areaName));
        _tapArea->SetButtonEvent({this, [this] {
                                      if (OnTapArea) OnTapArea();
                                  }});
        // Taps stay off until ViewDidAppear, so the window can't be dismissed while it is still
        // coming in.
        EnableTapArea(false);
    }
    void EnableTapArea(bool isActive) { _tapArea->GetSceneObject()->SetActive(isActive); }
    void PlayResultSe() { AsyncFlow::Run(PlayFireWorkSe()); }

    std::function<void()> OnTapArea;

protected:
    void OnDestroyed() override {
        CancellationComponent::OnDestroyed();
        // Without this the handle of the firework sound would outlive the layout. It is null if
        // the sound was never started or hasn't come back yet.
        if (_fireWorks) _fireWorks->Dispose();
    }

private:
    Task<> PlayFireWorkSe() {
        const auto player = ServiceLocator<ui::ISystemSePlayer>::Instance();
        if (!player) co_return;
        const auto fireWorks = co_await player->PlaySe(ui::SystemSeCue::collection_fireworks_lp);
        // The layout may have been destroyed while the sound was starting. OnDestroyed has then
        // already run and won't see the handle, so it is disposed of here instead of being stored.
        if (IsAlive()) {
            _fireWorks = fireWorks;
        } else {
            fireWorks->Dispose();
        }
    }

    Serialized<Label> _areaName{"areaName"};
    Serialized<ui::UIButton> _tapArea{"tapArea"};  // all of the screen
    // Offers PlayResultSe under this name as a callable, so the string has to match the name that
    // the caller uses.
    Callable _playResultSe{"PlayResultSe", [this] { PlayResultSe(); }};
    ui::PlaybackSeHandlerRef _fireWorks;
};
static const Template<UILayoutPictureBookComplete> s_complete{
    "Prefabs/UIEffect/OutGame/PictorialBook/UI_Layout_PictureBook_Complete"};

Task<> PictureBookCompleteViewController::ViewDidLoad() {
    _completeUI = co_await ui::CreateWidget<UILayoutPictureBookComplete>(s_complete.Address(),
                                                                         View()->GetSceneObject());
    if (!_completeUI) throw InvalidOperationException("The fireworks have no layout");
    _completeUI->Setup(Localization::Get(_mstPictureBooks->Get(_pictureBookId)->AreaNameId));
    _completeUI->OnTapArea = [this] { OnTapArea(); };
}
Task<> PictureBookCompleteViewController::ViewDidAppear() {
    _completeUI->EnableTapArea(true);
    return {};
}
void PictureBookCompleteViewController::OnTapArea() {
    // Switched off first, so that a second tap can't start another dismissal.
    _completeUI->EnableTapArea(false);
    AsyncFlow::Run(Dismiss());
}
void PictureBookCompleteViewController::ViewDidUnload() {
    // The member is cleared before the object is destroyed, so a repeated unload finds null and
    // does nothing. The base class unloads last.
    if (const auto layout = std::exchange(_completeUI, nullptr)) Destroy(layout->GetSceneObject());
    CommonWindow::ViewDidUnload();
}

// ---- a vignette

struct UILayoutPictureBookVignetteComplete final : CancellationComponent {
    Serialized<Label> vignetteTitleText{"vignetteTitleText"};
};
static const Template<UILayoutPictureBookVignetteComplete> s_vignetteComplete{
    "Prefabs/UIEffect/OutGame/PictorialBook/UI_Layout_PictureBook_VignetteComplete"};

Task<> PictureBookVignetteCompleteViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutPictureBookVignetteComplete>(
        s_vignetteComplete.Address(), View()->GetSceneObject());
    if (!layout) throw InvalidOperationException("The end of a vignette has no layout");
    const auto* vignette = _mstPictureBookVignettes->Get(_vignetteId);
    layout->vignetteTitleText->SetText(Localization::Get(vignette->VignetteTextId));
}
// It can be read, and goes.
Task<> PictureBookVignetteCompleteViewController::ViewDidAppear() {
    // The controller is passed as a parameter and not captured, because parameters are kept in the
    // coroutine's frame while captures die with the lambda object at the end of ViewDidAppear.
    const auto leave = [](Ptr<PictureBookVignetteCompleteViewController> self) -> Task<> {
        co_await wait::Seconds(1.4f, false, LoopTiming::Update, self->ViewToken());
        // The window may have gone during the wait of 1.4 seconds, so the pointer is checked again
        // before the dismissal.
        if (self) co_await self->Dismiss();
    };
    // Started without being awaited, so that ViewDidAppear finishes at once and the wait runs
    // beside it.
    AsyncFlow::Run(leave(this));
    return {};
}

}  // namespace game::screens
