/*
 * Creates the widgets that announce the result of a raid or a friend battle, and plays their
 * animations. Both Create methods put the widget under the canvas root of the game UI. Play,
 * PlayTimeUp and WaitRetireDelay return tasks, so the caller decides their order by awaiting them.
 */
#include "screens/battle/Announcement.h"

#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UILayoutRaidBattleResult> s_raidResult{"Prefabs/UI/InGame/Raid/UI_Layout_AnnounceRaid"};
static const Template<UILayoutPvPBattleResult> s_pvpResult{
    "Prefabs/UI/InGame/FriendBattle/UI_Layout_AnnounceFriendBattle"};

Task<Ptr<UILayoutRaidBattleResult>> UILayoutRaidBattleResult::Create() {
    return ui::CreateWidget<UILayoutRaidBattleResult>(s_raidResult.Address(),
                                                      ui::GameUIManager::GetInstance()->CanvasRoot());
}
Task<Ptr<UILayoutPvPBattleResult>> UILayoutPvPBattleResult::Create() {
    return ui::CreateWidget<UILayoutPvPBattleResult>(s_pvpResult.Address(),
                                                     ui::GameUIManager::GetInstance()->CanvasRoot());
}

Task<> UILayoutAnnouncement::Play(Ptr<Animator> animator, std::string_view state, CancellationToken token) {
    // A missing animator counts as finished, so the caller's sequence goes on without the
    // animation.
    if (!animator) co_return;
    // The hash is taken before the wait, as state is a view whose text may not live that long.
    const auto hash = NameHash(state);
    animator->Play(hash, 0);
    // Checks on the Update timing until this state has played to its end, or the token cancels the
    // wait.
    co_await wait::Until(
        [animator, hash] { return ui::AnimationUtility::CheckAnimatorPlayEnd(animator, hash); },
        LoopTiming::Update, token);
}

Task<> UILayoutAnnouncement::PlayTimeUp(CancellationToken token) {
    return ui::TimelineHelper::PlayTimeline(_timeUpTimeline, std::move(token));
}

Task<> UILayoutAnnouncement::WaitRetireDelay(CancellationToken token) {
    return wait::Seconds(_retireDelay, false, LoopTiming::Update, std::move(token));
}

}  // namespace game::screens
