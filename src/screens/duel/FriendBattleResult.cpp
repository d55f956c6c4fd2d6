/*
 * Shows how a friend battle ended and hands out what it brought. Loading creates the layout, lets
 * the base class fill in both parties, writes time and damage, and receives the rewards unless the
 * player retired. The playing that follows only reveals that: parties and stamp, battle log,
 * rewards one after another, then the buttons. Both halves read the shared Param, whose effect
 * model also remembers which rank-up and discovery effects have been seen.
 */
#include "screens/duel/FriendBattleResult.h"

#include "data/view/UIUtility.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/routing/INewGetDiscoveryPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/layouts/StarStampProviders.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/Widget.h"
#include "world/common/GameUtility.h"

namespace game::screens {

class UILayoutFriendBattleReuslt final : public UILayoutPvPResult {
public:
    static Task<Ptr<UILayoutFriendBattleReuslt>> Create(Ptr<SceneObject> parent);

    void SetUpBattleLog(float seconds, int64_t damage) {
        _time->SetText(world::GameUtility::FloatToFormatTime(seconds));
        _damage->SetText(data::UIUtility::NumToString(damage));
    }
    // The task ends with the timeline, so the rewards wait until the log has played.
    Task<> PlayBattleLog() {
        return ui::TimelineHelper::PlayTimeline(_battleLogTimeline, GetCancellationToken());
    }

private:
    Serialized<Timeline> _battleLogTimeline{"battleLogTimeline"};
    Serialized<Label> _time{"time"}, _damage{"damage"};
};
static const Template<UILayoutFriendBattleReuslt> s_friendBattleResult{
    "Prefabs/UI/OutGame/Result/UI_Layout_FriendBattleResult"};

// Throws instead of returning none, so ViewDidLoad can use the result unchecked. Being a member,
// it may also call SetupPvP, which is protected.
Task<Ptr<UILayoutFriendBattleReuslt>> UILayoutFriendBattleReuslt::Create(Ptr<SceneObject> parent) {
    const auto layout = co_await ui::CreateWidget<UILayoutFriendBattleReuslt>(s_friendBattleResult.Address(),
                                                                              std::move(parent));
    if (!layout) throw InvalidOperationException("The result of a friend battle has no layout");
    layout->SetupPvP("OnBackFriendBattleResult");
    co_return layout;
}

// The names and parties are references into Param, not copies. They stay valid because _args holds
// Param as long as the controller lives.
auto FriendBattleResultViewController::GetBattle() const -> Battle {
    const auto& param = *_args.Param;
    return {param.GameOverType, param.FriendName, param.PlayerCharacters, param.FriendCharacters};
}

Task<> FriendBattleResultViewController::ViewDidLoad() {
    _layout = co_await UILayoutFriendBattleReuslt::Create(View()->GetSceneObject());
    // Has to come before ReceiveRewards, which puts the icons into the layout remembered here.
    SetUpBattle(_layout);
    _layout->SetUpBattleLog(_args.Param->EndTime, _args.Param->Damage);
    // After retiring nothing is received and the icon list stays empty.
    if (!IsRetired()) ReceiveRewards(*_args.Param, _args.Param->FriendBattleChallengerReward);
    _homeContentMissionDataCache->UpdateIfMissionTriggerIsBattle();
}

Task<> FriendBattleResultViewController::PlayResult() {
    co_await PlayParties();
    co_await PlayStep([this] { return _layout->PlayBattleLog(); });
    if (!IsRetired()) {
        // With no icons this step shows a text instead, and the loop below does nothing. After
        // retiring even the text is left out.
        co_await PlayStep([this] { return _layout->PlayFadeInReward(!IconModels().empty()); });
        for (int i = 0; i < static_cast<int>(IconModels().size()); ++i) co_await OpenReward(i);
    }
    _layout->ShowDamageReportButton();
    co_await _layout->PlayInAnimBackButton();
}

// Each waits for the one before, also for who skips.
Task<> FriendBattleResultViewController::OpenReward(int index) {
    const auto touches = _layout->SkipTouchScreen();
    // A copy, so it does not depend on the icon list during the waits below.
    const Model model = IconModels()[static_cast<size_t>(index)];
    co_await _layout->OpenReward(index);
    ui::PlaySystemSe("result_item_open");
    // Called before the rank-up stars but awaited after them, so a discovery begins only when both
    // have ended.
    const auto effect = _layout->PlayRewardOpenEffect(index);
    co_await OnRankUpRewardOpened(model);
    co_await effect;
    co_await OnNewRewardOpened(model);
}

Task<> FriendBattleResultViewController::OnRankUpRewardOpened(Model model) {
    auto& effects = _args.Param->ExplorerGetEffectModel;
    if (!effects.IsPlayRankUpEffect(model.MasterId, model.Rank)) return {};
    // The star count is asked for before the rank is marked as read.
    const int stars = effects.GetRankUpStarCount(model.MasterId, model.Rank);
    effects.MarkAsRead(model.MasterId, model.Rank);
    return _getStartStampIconEffectProvider->CreateAndAppear(_layout->GetIconTransform(model), stars,
                                                             ViewToken(), View()->GetSceneObject());
}

Task<> FriendBattleResultViewController::OnNewRewardOpened(Model model) {
    auto& effects = _args.Param->ExplorerGetEffectModel;
    if (!effects.IsPlayDiscoveryEffect(model.MasterId)) co_return;
    // Lives until the coroutine ends, so it spans the whole discovery and is also released by the
    // early return below.
    const AsyncActivity activity(Ptr<IAsyncActivityControl>(this));
    const auto player = _newGetDiscoveryPlayer->CreateLazyPlayer();
    effects.MarkAsRead(model.MasterId, model.Rank);
    // Items play no discovery, but they have been marked as read by now.
    if (model.UIIconType == UIIconType::Item || !player) co_return;
    co_await player->PlayDiscovery(this, model.DioramaPlacementType(), model.UniqueId, ViewToken());
}

}  // namespace game::screens
