/*
 * Opens the dropped rewards of a list one by one, with a sound and an effect copied from a
 * template. PlayOpenRewards runs the loop and scrolls, OpenReward decides how long a reward holds
 * up the next one, and PlayRewardEffect plays the copy over it. SetupRewards has to come first, as
 * it sets up the list and hides the template. The skip state is shared by the whole run and
 * renewed at its end.
 */
#include "screens/survey/RewardsLayout.h"

#include "data/view/ExplorerGetEffectModel.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/animation/Animator.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "screens/survey/Shown.h"
#include "screens/survey/UIDropRewardList.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/InOutAnimation.h"

namespace game::screens {

void RewardsLayout::SetupRewards() {
    _dropRewardList->Setup();
    _dropRewardList->OnSelected = [this](int index) {
        if (OnRewardSelected) OnRewardSelected(_dropRewardList->ListData().at(static_cast<size_t>(index)));
    };
    SetShown(_dropRewardEffectTemplate, false);
}

Vector3 RewardsLayout::GetDropPosition(const Model& model) const {
    return _dropRewardList->GetPosition(model);
}

Task<> RewardsLayout::PlayOpenRewards(std::shared_ptr<const data::ExplorerGetEffectModel> effectModel) {
    constexpr float c_scrollSeconds = 0.1f;
    // The loop ends at the first index that Open refuses. It scrolls at the start of a row: with 5
    // columns at 0, 5 and 10. The max keeps a column count of 0 from dividing by zero.
    for (int index = 0; _dropRewardList->Open(index); ++index) {
        if (index % std::max(_dropRewardList->Column(), 1) == 0) {
            _dropRewardList->ScrollTo(index, c_scrollSeconds);
            co_await wait::Seconds(c_scrollSeconds, false, LoopTiming::Update, GetCancellationToken());
        }
        co_await OpenReward(index, effectModel);
    }
    ResetSkip();
}

// Who skips doesn't miss what is new to him.
Task<> RewardsLayout::OpenReward(int index, std::shared_ptr<const data::ExplorerGetEffectModel> effectModel) {
    const auto token = GetCancellationToken();
    const Model model = _dropRewardList->ListData()[static_cast<size_t>(index)];
    const auto& newOnes = model.UIIconType == UIIconType::Character  ? effectModel->AcquiredNewCharacterIds()
                          : model.UIIconType == UIIconType::Ornament ? effectModel->AcquiredNewOrnamentIds()
                                                                     : data::ExplorerGetEffectModel::Ids();
    const bool isNew = newOnes.contains(model.MasterId);
    const bool isSpecial =
        _dropRewardList->IsDoScroll(index) || effectModel->IsEffectTarget(model.MasterId, model.Rank);
    ui::PlaySystemSe("result_item_open");
    const auto effect = PlayRewardEffect(index, isNew);
    // Begun before the effect is awaited, so that both can overlap; without a callback an empty
    // task stands in.
    const auto rankUp = OnRankUpRewardOpened ? OnRankUpRewardOpened(model, token) : Task<>();
    // The skip is looked at once per reward, after its effect has begun, so a skip during the
    // effect counts from the next reward on. While skipping, an ordinary reward isn't waited for,
    // but a special one gets its full effect and a pause.
    if (!SkipToken().IsCancellationRequested()) {
        co_await effect;
    } else if (isSpecial) {
        co_await effect;
        co_await wait::Seconds(_skipRewardOpenWaitTime, false, LoopTiming::Update, token);
    }
    co_await wait::Outcome(rankUp);  // an effect that fails is no reason to keep the player here
    if (OnRewardOpened) co_await OnRewardOpened(model, token);
}

Task<> RewardsLayout::PlayRewardEffect(int index, bool isNew) {
    const auto token = GetCancellationToken();
    const auto effect = Clone(*_dropRewardEffectTemplate->GetSceneObject(), GetSceneObject());
    // Removes the copy however the coroutine ends, also when a wait is cancelled.
    const auto remove = OnRelease([effect] {
        if (effect) Destroy(effect);
    });
    effect->GetTransform()->SetPosition(_dropRewardList->GetPosition(index));
    effect->SetActive(true);
    const auto animator = effect->GetComponent<Animator>();
    // A new reward plays "In" and then "StatusOpen", a known one "In" and then "Out".
    for (const std::string_view state : {"In", isNew ? "StatusOpen" : "Out"}) {
        animator->Play(state, 0, 0);
        co_await ui::InOutAnimation::WaitForEnd(animator, NameHash(state), token);
    }
}

}  // namespace game::screens
