/*
 * Plays skill visuals that move the character's model itself. Prepare stores the data and the
 * controller, which Play uses unchecked, so it has to come first. Each run takes the model through
 * TakeModel and keeps the handle in a local of the coroutine, so the hold lasts as long as the
 * run. The jump places the model anew on each frame from the elapsed time; the hiding lowers it
 * once and waits beside a default effect.
 */
#include "battle/skills/CharacterVisualizers.h"

#include "battle/flow/HudPorts.h"
#include "battle/units/Character.h"
#include "framework/core/TimeEx.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/math/Curve.h"
#include "world/movement/NavMeshController.h"

namespace game::battle {

using SkillBehaviorExecutorUtility::ScopeChecker;

namespace {

// Over the time of a jump, 0 to 1: up at once, long in the air and steeply down; over the goal by half-time.
const Curve& JumpCurve() {
    static const Curve s_curve({{0, 0, 0, 0, 0, 0.3169825f},
                                {0.06393372f, 0.5428559f, 2.43977f, 2.43977f, 0.3444211f, 0.4918696f},
                                {0.1542008f, 0.7414935f, 1.40074f, 1.40074f, 0.3263756f, 0.2565881f},
                                {0.7f, 1, 0.01f, 0.01f, 0.2599088f, 0.41f},
                                {0.9f, 1, 0, 0, 0, 0},
                                {1, 0, -4.3f, -4.3f, 0.07f, 0}});
    return s_curve;
}
// Share of the way covered at each moment: 0 at the start, nearly 1 at the second key and 1 at the
// end.
const Curve& MoveCurve() {
    static const Curve s_curve({{0, 0, 0, 0, 0, 0},
                                {0.5124878f, 0.9999926f, 0.404377f, 0.404377f, 0.1147346f, 0},
                                {1, 1, 0, 0, 0, 0}});
    return s_curve;
}

AutoReleaseHandle TakeModel(BaseCharacterController& owner) {
    auto invincible = owner.AutoReleaseInvincible();
    const auto gauge = owner.CharacterStatusUIPresenter();
    // A character without a status display has no gauge to hide, so this handle may be null.
    auto hiddenGauge = gauge ? gauge->GetSuspendDisplayHpGaugeObject() : nullptr;
    auto noAvoidance = owner.NavMeshController()->AutoReleaseAvoidancePriority(
        NavMeshAvoidanceSpecialPriority_DisableAvoidance::GetPriority());
    auto detached = owner.AutoReleaseDetachModel();
    return std::make_shared<AutoReleaseObjectBinder>(
        std::vector<AutoReleaseHandle>{detached, noAvoidance, hiddenGauge, invincible});
}

}  // namespace

void SkillBehaviorJumpVisualizer::Prepare(SkillVisualizerDataRef visualizerData, const Vector3& size,
                                          Ptr<BaseCharacterController> controller) {
    _visualizerData = std::move(visualizerData);
    _baseCharacterController = std::move(controller);
}

Task<> SkillBehaviorJumpVisualizer::Play(ui::EffectTarget target, CancellationToken token) {
    const auto taken = TakeModel(*_baseCharacterController);
    const auto model = _baseCharacterController->Model();
    // Declared after the hold on the model, so it runs first: the local position read once the
    // model was detached is put back before the hold ends.
    const ScopeChecker landing([model, place = model->GetTransform()->LocalPosition()] {
        if (model) model->GetTransform()->SetLocalPosition(place);
    });

    const auto& start = _visualizerData->OwnerPosition;
    const auto way = _visualizerData->RangeEndPosition - start;
    const float height = _visualizerData->Visual.Effect.JumpHeight();
    // PlaySpeed serves as a length in seconds here: with 2, after 1.4 seconds progress is 0.7,
    // where the jump curve has its key of 1 and the model is at full height.
    const float duration = _visualizerData->Visual.Effect.PlaySpeed();
    const float startTime = TimeEx::GameTime();
    for (float progress = 0; progress < 1;) {
        co_await wait::Yield(LoopTiming::Update, token);
        if (!model) co_return;
        // With no duration the jump is over after one frame, and there is no division by 0.
        progress = duration > 0 ? std::clamp((TimeEx::GameTime() - startTime) / duration, 0.0f, 1.0f) : 1;
        // Keeps the ground point between start and goal even if the curve runs past 0 or 1 between
        // its keys.
        const float covered = std::clamp(MoveCurve().Evaluate(progress), 0.0f, 1.0f);
        model->GetTransform()->SetPosition(start + way * covered +
                                           Vector3::Up * (JumpCurve().Evaluate(progress) * height));
    }
}

void SkillBehaviorHideVisualizer::Prepare(SkillVisualizerDataRef visualizerData, const Vector3& size,
                                          Ptr<BaseCharacterController> controller) {
    // Comes before the moves below, which leave the parameters empty.
    _defaultVisualizer->Prepare(visualizerData, size, controller);
    _visualizerData = std::move(visualizerData);
    _baseCharacterController = std::move(controller);
}

Task<> SkillBehaviorHideVisualizer::Play(ui::EffectTarget target, CancellationToken token) {
    return wait::All(_defaultVisualizer->Play(std::move(target), token), PlayHide(token));
}

Task<> SkillBehaviorHideVisualizer::PlayHide(CancellationToken token) {
    constexpr float c_depth = 100;
    const auto taken = TakeModel(*_baseCharacterController);
    // Looked up after TakeModel, so this is the parent that the model has once detached; lowering
    // it leaves the model's local position alone.
    const auto carrier = _baseCharacterController->Model()->GetTransform()->Parent();
    carrier->SetPosition(carrier->Position() - Vector3::Up * c_depth);

    const float hideTime = _visualizerData->Visual.Effect.HideTime();
    const float startTime = TimeEx::GameTime();
    // Without a hide time the condition stays true, and only the wait can end the loop, through
    // the token. With 1.5 and a start at 20, it ends on the first frame at 21.5 or later.
    do {
        co_await wait::Yield(LoopTiming::Update, token);
    } while (hideTime <= 0 || TimeEx::GameTime() - startTime < hideTime);
}

}  // namespace game::battle
