/*
 * Plays the announcement at the end of a battle on a layout that is kept inactive between uses.
 * Each one switches the layout on, puts it in front, waits for its animation and switches it off
 * again. An announcement whose animator or timeline isn't set finishes at once and shows nothing.
 */
#include "screens/hud/UILayoutBattleResult.h"

#include "framework/objects/ObjectUtility.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UILayoutBattleResult> s_battleResult{
    "Prefabs/UI/InGame/BattleAnnounce/UI_Layout_Announce"};

Task<Ptr<UILayoutBattleResult>> UILayoutBattleResult::Create() {
    const auto layout = co_await ui::CreateWidget<UILayoutBattleResult>(
        s_battleResult.Address(), ui::GameUIManager::GetInstance()->CanvasRoot());
    // The layout can come back null, and the caller then gets that null.
    if (layout) layout->GetSceneObject()->SetActive(false);
    co_return layout;
}

void UILayoutBattleResult::ComeToFront() {
    GetSceneObject()->SetActive(true);
    GetSceneObject()->SetAsLastSibling();
}

Task<> UILayoutBattleResult::Show(Ptr<Animator> animator, std::string_view state) {
    if (!animator) co_return;
    // The object has to be active before its animator can play.
    ComeToFront();
    const auto hash = NameHash(state);
    animator->Play(hash, 0);
    co_await GetAppTask().WaitUntil(
        [animator, hash] { return ui::AnimationUtility::CheckAnimatorPlayEnd(animator, hash); });
    GetSceneObject()->SetActive(false);
}

Task<> UILayoutBattleResult::ShowTimeOver() {
    if (!_timeUpTimeline) co_return;
    ComeToFront();
    co_await ui::TimelineHelper::PlayTimeline(_timeUpTimeline, GetCancellationToken());
    // The layout may be gone by the time the timeline has ended, so it is touched only while it
    // lives.
    if (IsAlive()) GetSceneObject()->SetActive(false);
}

void UILayoutBattleResult::DestroyResult() { SafeDestroySceneObject(GetSceneObject()); }

}  // namespace game::screens
