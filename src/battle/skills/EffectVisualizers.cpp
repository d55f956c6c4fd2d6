/*
 * Shows skill effects through the effect manager, or just lets time pass. Prepare must come first,
 * as it stores the data that Play works with. Play starts the effect and polls it each frame until
 * it has ended; flights instead run on a clock and move the target along a path given as a
 * function of time. Stop can arrive while an effect is still loading, so it leaves a flag that
 * StartEffect reads afterwards.
 */
#include "battle/skills/EffectVisualizers.h"

#include "battle/units/Character.h"
#include "framework/core/TimeEx.h"
#include "ui/effects/EffectControlModuleParam.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {

using SkillBehaviorExecutorUtility::ScopeChecker;

void SkillBehaviorEffectVisualizer::Prepare(SkillVisualizerDataRef visualizerData, const Vector3& size,
                                            Ptr<BaseCharacterController> controller) {
    _visualizerData = std::move(visualizerData);
    _size = size;
    _scale = SkillBehaviorExecutorUtility::GetEffectScale(*_visualizerData, size);
}

// With no effect name or no manager nothing is started, and with _effectInfo empty a following
// WaitForEffect ends at once.
Task<> SkillBehaviorEffectVisualizer::StartEffect(ui::EffectTarget target,
                                                  std::optional<ui::EffectSetupParam> setupParam,
                                                  CancellationToken token) {
    const auto effects = ui::EffectManager::GetInstance();
    if (Effect().EffectName.empty() || !effects) co_return;
    auto effectInfo = co_await effects->PlayAttach(ui::EffectType::Game, Effect().EffectName, target,
                                                   std::move(setupParam), token);
    if (_isStopped && effectInfo) effectInfo->Stop();  // nobody waits for it any more
    _effectInfo = std::move(effectInfo);
    // Thrown only once the info is stored, so that Stop can still reach the effect of a cancelled
    // Play.
    token.ThrowIfCancellationRequested();
}

Task<> SkillBehaviorEffectVisualizer::WaitForEffect(CancellationToken token) const {
    while (_effectInfo && _effectInfo->CheckPlayingDeep()) co_await wait::Yield(LoopTiming::Update, token);
}

Task<> SkillBehaviorEffectVisualizer::Stop(bool immediately) {
    _isStopped = true;
    co_await SkillBehaviorExecutorUtility::StopEffectInfo(_effectInfo, immediately);
    _effectInfo = nullptr;
}

Task<> SkillBehaviorDefaultVisualizer::Play(ui::EffectTarget target, CancellationToken token) {
    target.Target->GetTransform()->SetLocalScale(_scale);
    co_await StartEffect(target, {}, token);
    co_await WaitForEffect(token);
}

// ---- Beam

Task<> SkillBehaviorBeamVisualizer::Play(ui::EffectTarget target, CancellationToken token) {
    // Set up before the start, so the fade also runs when Play is cancelled during loading.
    const ScopeChecker end([this] { FadeOut(); });
    co_await StartEffect(target, Create(), token);
    co_await WaitForEffect(token);
}

ui::EffectSetupParam SkillBehaviorBeamVisualizer::Create() const {
    return ui::EffectSetupParam::Create_PreSetupFunc([scale = _scale, length = _size.z](const auto& param) {
        using Constants = ui::EffectConstants;
        if (!param.ControlModule) return;
        // Length stays out of the scale, since it goes in through End_Z below; a size.z of twice
        // BeamDefaultScaleSize gives 2.
        param.EffectController->Node()->GetTransform()->SetLocalScale({scale.x, scale.y, 1});
        const auto values = param.ControlModule->ModuleParam().AutoReleaseDynamicExParam(
            Constants::ModuleParamId::UpdateVector_Scale);
        values->Value()->SetParam_Float(Constants::ExParamKey::End_Z, length / BeamDefaultScaleSize);
    });
}

// ---- Flights

void SkillBehaviorFlightVisualizer::Prepare(SkillVisualizerDataRef visualizerData, const Vector3& size,
                                            Ptr<BaseCharacterController> controller) {
    SkillBehaviorEffectVisualizer::Prepare(std::move(visualizerData), size, std::move(controller));
    // The flight counts from here, not from Play, so loading uses up flight time. Prepared at 10
    // with a flight of 2 seconds and loaded at 10.5, the effect starts at way(0), goes on from
    // about way(0.5) and arrives at 12.
    _startTime = TimeEx::GamePlayTime();
}

ui::EffectSetupParam SkillBehaviorFlightVisualizer::Create() const {
    return ui::EffectSetupParam::Create_PreSetupFunc([scale = _scale](const auto& param) {
        if (param.ControlModule) param.EffectController->Node()->GetTransform()->SetLocalScale(scale);
    });
}

Task<> SkillBehaviorFlightVisualizer::Fly(ui::EffectTarget target, float flightTime, Way way,
                                          CancellationToken token) {
    // Leaves before way is called, so paths may divide by flightTime.
    if (flightTime <= 0 || Effect().EffectName.empty()) co_return;
    const ScopeChecker end([this] { FadeOut(); });
    co_await StartEffect(target, Create(), token);

    auto position = way(0);
    float time = 0;
    if (target.Target) target.Target->GetTransform()->SetPosition(position);
    while (time < flightTime) {
        co_await wait::Yield(LoopTiming::Update, token);
        if (!target.Target) co_return;
        // The clamp makes the last step land on way(flightTime) and end the loop, even if the
        // frame comes late.
        time = std::clamp(TimeEx::GamePlayTime() - _startTime, 0.0f, flightTime);
        const auto step = way(time) - position;
        position += step;
        const auto transform = target.Target->GetTransform();
        transform->SetPosition(position);
        // A frame without movement gives no direction to look in, so the last rotation stays.
        if (step.SqrMagnitude() > 0) transform->SetRotation(Quaternion::LookRotation(step));
    }
}

// A speed of 0 or less gives 0, which Fly takes as no flight. A drop of 12 at speed 6 takes 2
// seconds.
float SkillBehaviorFallVisualizer::CalcFallTime(const Vector3& pos1, const Vector3& pos2, float velocity) {
    return velocity <= 0 ? 0 : Vector3::Distance(pos1, pos2) / velocity;
}

Task<> SkillBehaviorFallVisualizer::Play(ui::EffectTarget target, CancellationToken token) {
    const float height = Effect().FallStartY() > 0 ? Effect().FallStartY() : FallStartHeightY;
    // The target's present place is the landing point, so it is read before Fly lifts the target
    // to the start.
    const auto end = target.Target->GetTransform()->Position();
    const auto start = end + Vector3::Up * height;
    const float fallTime = CalcFallTime(start, end, Effect().FallSpeed());
    // The path captures copies because it is still called after this function has returned.
    return Fly(
        target, fallTime, [=](float time) { return Vector3::Lerp(start, end, time / fallTime); }, token);
}

Task<> SkillBehaviorThrowBombVisualizer::Play(ui::EffectTarget target, CancellationToken token) {
    const auto start = target.Target->GetTransform()->Position();
    const auto end = _visualizerData->RangeEndPosition;
    const float speed = Effect().PlaySpeed();
    const float gravity = Effect().Gravity() > 0 ? Effect().Gravity() : DefaultGravity;
    // The height in arc is 0 again at 2 * speed / gravity. Speed 10 and gravity 20 give 1 second
    // and, at 0.5, a peak of 5 - 2.5 = 2.5. The distance doesn't change the time.
    const float flightTime = 2 * speed / gravity;
    const auto arc = [=](float time) {
        const float height = time * speed - gravity * time * time / 2;
        return Vector3::Lerp(start, end, time / flightTime) + Vector3::Up * height;
    };
    return Fly(target, flightTime, arc, token);
}

// ---- Wait

void SkillBehaviorWaitVisualizer::Prepare(SkillVisualizerDataRef visualizerData, const Vector3& size,
                                          Ptr<BaseCharacterController> controller) {
    _visualizerData = std::move(visualizerData);
    _characterController = std::move(controller);
}

// Shows nothing: the target is not used, and only the delay in game time counts.
Task<> SkillBehaviorWaitVisualizer::Play(ui::EffectTarget target, CancellationToken token) {
    return _characterController->GetAppTask().DelaySecond(_visualizerData->Visual.Effect.WaitTime(),
                                                          TimeMode::GameTime, token);
}

}  // namespace game::battle
