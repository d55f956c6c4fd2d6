/*
 * Shows the friend's name with the rank before and after, plays the staging timeline and then
 * closes itself. ViewDidLoad fills the labels and keeps the timeline, which ViewDidAppear starts
 * once the window is visible. No button is wired here: the end of the timeline is what closes the
 * window.
 */
#include "screens/windows/FriendshipRankUpWindow.h"

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

struct UILayoutFriendshipRankUp final : CancellationComponent {
    Serialized<Label> userNameText{"userNameText"};
    Serialized<Label> beforeRankText{"beforeRankText"}, afterRankText{"afterRankText"};
    Serialized<Timeline> staging{"staging", Optional};
};
static const Template<UILayoutFriendshipRankUp> s_friendshipRankUp{
    "Prefabs/UIEffect/OutGame/PlayerFriend/UI_Layout_PlayerFriend_RankUp"};

Task<> FriendshipRankUpViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutFriendshipRankUp>(s_friendshipRankUp.Address(),
                                                                            View()->GetSceneObject());
    _sePlayer->PlaySe(ui::SystemSeCue::friendrank_rankup).Forget();
    if (!layout) co_return;
    _staging = layout->staging;
    layout->userNameText->SetText(Localization::Get("friendship_mes_rank_up", _args.UserName));
    layout->beforeRankText->SetText(data::UIUtility::NumToString(_args.BeforeFriendshipRank));
    layout->afterRankText->SetText(data::UIUtility::NumToString(_args.AfterFriendshipRank));
}

Task<> FriendshipRankUpViewController::ViewDidAppear() {
    // Not awaited: PlayAndLeave ends with Dismiss, and waiting for it would hold up the appearing
    // until the window had already gone.
    AsyncFlow::Run(PlayAndLeave());
    return {};
}
Task<> FriendshipRankUpViewController::PlayAndLeave() {
    const auto token = ViewToken();
    co_await ui::TimelineHelper::PlayTimeline(_staging, token);
    // A cancelled token means that the view is already on its way out, so it isn't dismissed a
    // second time.
    if (!token.IsCancellationRequested()) co_await Dismiss();
}

}  // namespace game::screens
