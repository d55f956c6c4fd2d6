/*
 * Shows a pointing hand on the map or on a menu tab and holds the caller until it is tapped. Both
 * public waits put up their tap guard, go through the shared WaitForTap, and bind the hand and the
 * blockers into one handle, so dropping that handle clears them together. LookAt belongs before a
 * wait on the map, as it returns only when the camera has arrived.
 */
#include "screens/lessons/HomeGuides.h"

#include "platform/task/Waits.h"
#include "platform/ui/Rectangle.h"
#include "screens/home/HomeLessons.h"
#include "screens/tutorial/MissionTapShower.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/UILayers.h"
#include "ui/tutorial/TutorialGlobalMenuMask.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/RZUICanvas.h"
#include "world/map/WorldMapCameraController.h"

namespace game::screens {

// In the order in which they go.
static AutoReleaseHandle Together(std::vector<AutoReleaseHandle> handles) {
    return std::make_shared<AutoReleaseObjectBinder>(std::move(handles));
}

Task<> HomeGuides::LookAt(Vector3 place, CancellationToken token) {
    // The callback captures a copy that shares its state with this one, so it may still fire after
    // a cancelled wait has destroyed the local.
    const CompletionSource<> arrived;
    _worldMap->GetWorldMapCameraController()->MoveToTarget(place, nullptr,
                                                           [arrived] { arrived.TrySetResult(); });
    // The camera move is given no token, so the wait itself has to listen to it.
    co_await wait::WithToken(arrived.Task(), token);
}

Task<AutoReleaseHandle> HomeGuides::WaitForTapOnMap(Vector3 place, CancellationToken token) {
    const auto guard = _tapGuard->PostCanvasTapGuard();
    const auto offset = [this, place] {
        const auto point = _uiPositions->GetUIPosition(place);
        return Vector3{point.x, point.y, 0};
    };
    // The offset goes in twice: its present value places the hand at first, and the function lets
    // it follow the map afterwards.
    const auto guide = co_await WaitForTap("Prefabs/UI/Common/UI_Parts_TapSet_Tutorial", {.Offset = offset()},
                                           false, token, offset);
    co_return Together({guide, guard});
}

Task<AutoReleaseHandle> HomeGuides::WaitForTapOnTab(ui::GlobalUICategory tab, CancellationToken token) {
    const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    const auto button = footer ? footer->GetButtonRectTransform(tab) : nullptr;
    // Tested before the mask and the guard go up, so leaving here has nothing to undo. Callers
    // must expect a null handle.
    if (!button) co_return nullptr;
    const auto mask = co_await _globalMenuMask->CreateUnMask(_systemCanvas, tab);
    const auto guard = _tapGuard->PostCanvasTapGuard();
    const auto guide = co_await WaitForTap("Prefabs/UI/Common/UI_Parts_TapSet_Tutorial_Reverse",
                                           {.UIParts = button}, true, token);
    co_return Together({guide, guard, mask});
}

// The view may still be moving, and the hand goes with it.
Task<AutoReleaseHandle> HomeGuides::WaitForTap(std::string guide, ui::GuideAim aim, bool isHeard,
                                               CancellationToken token, std::function<Vector3()> offset) {
    // Held by this local alone, so it ends with the wait, although the hand stays on with the
    // returned handle.
    const auto noMission = _missionTapShower->SuspendGuideVisible();
    const CompletionSource<> tapped;
    aim.OnClick = [tapped, isHeard] {
        if (isHeard) ui::PlaySystemSe("sys_tap_01");
        tapped.TrySetResult();
    };
    const auto hand = co_await _guideIconProvider->Appear(std::move(guide), std::move(aim), token);
    // Made before the waits below, so that a cancelled wait takes the hand away too.
    const auto removal = OnRelease([hand] {
        if (hand) hand->Dispose();
    });
    // Moves the hand once per update until the tap. Without an offset function the loop is skipped
    // and the next line does all the waiting; after a tap that line passes at once.
    for (; hand && offset && !tapped.IsCompleted(); co_await wait::Yield(LoopTiming::Update, token))
        hand->UpdateOffset(offset());
    co_await wait::WithToken(tapped.Task(), token);
    co_return removal;
}

}  // namespace game::screens
