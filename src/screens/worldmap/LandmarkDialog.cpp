/*
 * Shows a landmark's title and text, with a button to dig where that is possible. The outcome is
 * left in IsDoDig, which is set by the dig button or by the tutorial and stays untouched when the
 * window is just closed. While the free tutorial for landmarks is active, ShowHowToDig takes over
 * after loading and leads the player to the dig button.
 */
#include "screens/worldmap/LandmarkDialog.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "framework/localization/Localization.h"
#include "platform/task/CompletionSource.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "ui/common/UILayers.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/tutorial/UILayoutCmnUnMask.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

class UILayoutLandmark final : public CancellationComponent {
public:
    Serialized<Label> title{"title"}, message{"message"};
    Serialized<ui::UIButton> closeButton{"closeButton"}, digButton{"digButton"};
};
static const Template<UILayoutLandmark> s_landmark{"Prefabs/UI/OutGame/WorldMap/UI_Layout_Landmark"};

Task<> LandmarkDialogViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutLandmark>(s_landmark.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    layout->title->SetText(_args.Title);
    layout->message->SetText(_args.Message);
    layout->closeButton->SetWithCancel(Localization::Get("cmn_mes_close"), "onCloseLandMark", Answer());
    layout->digButton->SetButtonEvent(Answer([this] { IsDoDig = true; }));
    layout->digButton->GetSceneObject()->SetActive(CanDig());
    // The guide points at the dig button, so it is shown only when that button is visible.
    if (!_tutorialFreeTrigger->IsActiveFreeClueLandmark() || !CanDig()) co_return;
    // Held from here on as a member, so the player can't go back out of the guide while it runs
    // unawaited.
    _backButton.emplace();
    AsyncFlow::Run(ShowHowToDig(layout, ViewToken()));
}

// Digging needs a landmark with an effect and the first main dungeon cleared at the player's
// current difficulty level.
bool LandmarkDialogViewController::CanDig() const {
    const auto firstDungeon = _mstConst->GetValueString("MAIN_DUNGEON_ID_1_1", "MD_001_001");
    return _args.HasLandmarkEffect &&
           _userDungeons->IsClearMainDungeon(firstDungeon, _userManager->Parameter.value().DifficultyLevel);
}

// Only the button can be touched until the player has tapped it.
Task<> LandmarkDialogViewController::ShowHowToDig(Ptr<UILayoutLandmark> layout, CancellationToken token) {
    // The guard blocks taps from the start, through the half second of waiting and the loading of
    // mask and guide.
    const auto guard = _tapGuard->PostCanvasTapGuard();
    co_await wait::Milliseconds(500, false, LoopTiming::Update, token);
    const auto button = Cast<Rectangle>(layout->digButton->GetTransform());
    const auto mask = co_await ui::UILayoutCmnUnMask::Create(_systemCanvas, button, token);
    // Mask and guide are disposed however the coroutine ends, by a tap, a cancellation or an
    // exception. Locals go in reverse order, so the guide goes first, then the mask, then the
    // guard.
    const auto maskEnd = OnRelease([mask] {
        if (mask) mask->Dispose();
    });
    const CompletionSource<> tapped;
    const auto guide = co_await _guideIconProvider->Appear(
        "Prefabs/UI/Common/UI_Parts_TapSet_Tutorial",
        {.UIParts = button, .OnClick = [tapped] { tapped.TrySetResult(); }}, token);
    const auto guideEnd = OnRelease([guide] {
        if (guide) guide->Dispose();
    });
    // The token ends the wait if the window goes before the player has tapped.
    co_await wait::WithToken(tapped.Task(), token);
    AsyncFlow::Run(
        _tutorialFreeSetter->CompleteFreeTutorial(data::EnumTutorialFree::FreeQuestArea3Search, false));
    // The tap was reported by the guide, so the dig button's own answer is given here in its
    // place.
    Answer([this] { IsDoDig = true; })();
}

}  // namespace game::screens
