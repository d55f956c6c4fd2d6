/*
 * Shows an item's amount with an attached effect and, on deletion, sets off the gimmicks before
 * waiting for the delete animation.
 */
#include "battle/field/FieldItem.h"

#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {

static const ComponentType<FieldItemController> s_itemType;
static const ComponentType<GameClearItemController> s_gameClearItemType;

Task<> FieldItemController::SetupItemAmount(int amount) {
    Amount = amount;
    // A single item gets no extra effect, but its amount is stored all the same.
    if (amount < 2) co_return;
    co_await ui::EffectManager::GetInstance()->PlayAttach(
        ui::EffectType::Game, MultipleItemEffectName, EventOwnerEffectTarget(), {}, GetCancellationToken());
}

int FieldItemController::AnimatorHash_Delete() const {
    // Zero stands for no animation, and OnDelete then finishes without waiting.
    return DeleteAnimation().empty() ? 0 : ui::AnimationUtility::GetAnimatorHash(DeleteAnimation());
}

Task<> FieldItemController::OnDelete(Ptr<ITarget> target) {
    EnterGimmickTrigger(target);
    const int animation = AnimatorHash_Delete();
    const auto motion = MotionPresenter();
    if (animation != 0 && motion) co_await motion->WaitPlayMotion(animation);
}

}  // namespace game::battle
