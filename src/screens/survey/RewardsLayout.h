/*
 * Declares the base of screens that open rewards in turn and let the player skip. A derived screen
 * sets up the list, sets the callbacks it wants and then awaits the opening.
 */
#pragma once

#include "data/view/UIPlacementIconModel.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
}
namespace game::data {
class ExplorerGetEffectModel;
}

namespace game::screens {

class UIDropRewardList;

// A screen on which rewards are opened one after the other.
class RewardsLayout : public CancellationComponent {
public:
    using Model = data::UIPlacementIconModel;

    std::function<void(const Model&)> OnRewardSelected;
    // Both may stay empty. The rank-up one starts alongside the effect of a reward, the other
    // follows when both are done with.
    std::function<Task<>(Model, CancellationToken)> OnRewardOpened, OnRankUpRewardOpened;

    // Skipping
    CancellationToken SkipToken() const { return _skip.Token(); }
    void DoSkip() { _skip.Cancel(); }
    // A cancelled source stays cancelled, so a new one takes its place. Tokens taken before belong
    // to the old one; ask SkipToken() again.
    void ResetSkip() { _skip = CancellationTokenSource(); }

    Task<> PlayOpenRewards(std::shared_ptr<const data::ExplorerGetEffectModel> effectModel);
    Vector3 GetDropPosition(const Model& model) const;

protected:
    void SetupRewards();
    Ptr<UIDropRewardList> Rewards() const { return _dropRewardList; }

private:
    Task<> OpenReward(int index, std::shared_ptr<const data::ExplorerGetEffectModel> effectModel);
    Task<> PlayRewardEffect(int index, bool isNew);

    Serialized<UIDropRewardList> _dropRewardList{"dropRewardList"};
    Serialized<Animator> _dropRewardEffectTemplate{"dropRewardEffectTemplate"};  // copied over each reward
    // Used for special rewards while skipping, on top of their effect.
    Serialized<float> _skipRewardOpenWaitTime{"skipRewardOpenWaitTime", 0.5f};   // seconds
    CancellationTokenSource _skip;
};

}  // namespace game::screens
