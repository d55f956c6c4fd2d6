/*
 * Flies earned points to their receiver as orbs, and keeps a single effect in step with the latest
 * request for it. For points, one task runs per orb, and all orbs of a call share an Award that
 * counts down and reports each landing, whether the orb was shown, skipped or cancelled. For the
 * single effect, requests only set a state, which Update acts on in the next frame; while an
 * effect is being made, Create itself reads that state once it is done.
 */
#include "battle/flow/SurveyPointEffects.h"

#include <cmath>
#include <numbers>

#include "battle/skills/InGameFxPreLoader.h"
#include "framework/core/TimeEx.h"
#include "framework/math/MathUtility.h"
#include "platform/math/Random.h"
#include "platform/scene/Hook.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {
namespace {

constexpr const char* c_smokeEffect = "Item_SurveyPointSmoke";
constexpr const char* c_orbEffect = "Item_SurveyPoint0";

// Gives the share of the way covered, held within 0 and 1. The last frame usually takes elapsed
// past time, and without the clamp the orb could overshoot its goal.
float Eased(float elapsed, float time, EasingType type) {
    return std::clamp(MathUtility::Easing(elapsed, time, type), 0.0f, 1.0f);
}

// Picks a direction in whole degrees and a distance; with the default parameters that is 5 plus or
// minus 1, so 4 to 6. Height stays unchanged.
Vector3 ScatterOffset(const SurveyPointEffectPlayer::EmitParam& param) {
    const float angle = static_cast<float>(Random::Range(0, 360)) * std::numbers::pi_v<float> / 180;
    const float distance = Random::Range(param.ScatterLength - param.ScatterLengthDiff,
                                         param.ScatterLength + param.ScatterLengthDiff);
    return {std::sin(angle) * distance, 0, std::cos(angle) * distance};
}

void MoveTo(const ui::EffectInfoRef& effect, const Vector3& position) {
    if (const auto node = effect->Main_Node()) node->GetTransform()->SetPosition(position);
}

}  // namespace

// Shared by the orbs of one call. With three drops the callback hears 2, 1 and 0.
struct SurveyPointEffectPlayer::Award {
    int remain;
    std::function<void(int remain)> onAbsorption;

    void Land() {
        // Landings beyond the count are ignored, so the callback never gets a negative number.
        if (remain <= 0) return;
        --remain;
        if (onAbsorption) onAbsorption(remain);
    }
};

Task<> SurveyPointEffectPlayer::Preload(Ptr<IInGameFxPreLoader> inGameFxPreLoader, CancellationToken token) {
    co_await inGameFxPreLoader->PreLoadCommonFx(c_orbEffect, 15, token);
    co_await inGameFxPreLoader->PreLoadCommonFx(c_smokeEffect, 1, token);
}

Task<> SurveyPointEffectPlayer::PlaySearchPointEffect(SurveyPointEmitPositionInfoRef info, int dropCount,
                                                      std::function<void(int remain)> onAbsorption,
                                                      CancellationToken token) {
    const auto award = std::make_shared<Award>(dropCount, std::move(onAbsorption));
    // Runs however this coroutine ends and lands what the orbs have not, so that the count still
    // comes down to 0 after a cancellation.
    const auto landRest = OnRelease([award] {
        while (award->remain > 0) award->Land();
    });
    if (const auto effects = ui::EffectManager::GetInstance())
        effects->PlayForget(ui::EffectType::Game, c_smokeEffect, info->EmitPos());
    std::vector<Task<>> orbs;
    for (int i = 0; i < dropCount; ++i) orbs.push_back(EmitFx(info, EmitParam(), award, token));
    try {
        co_await wait::All(std::move(orbs));
    } catch (const OperationCanceledException&) {
        StopAll();
    }
}

Task<> SurveyPointEffectPlayer::EmitFx(SurveyPointEmitPositionInfoRef info, EmitParam param,
                                       std::shared_ptr<Award> award, CancellationToken token) {
    const auto effects = ui::EffectManager::GetInstance();
    // With too many orbs in flight, or no effect manager, the points still count: the award lands
    // at once and nothing is shown.
    if (_playingEffects.size() >= Limit || !effects) co_return award->Land();
    const auto target = info->EmitPos() + ScatterOffset(param);
    // Ends the flight when either the caller cancels or this player is disposed.
    const auto linked = CreateOptimizedLinkedToken(_cts.Token(), token);
    const auto orb =
        co_await effects->Play(ui::EffectType::Game, c_orbEffect, info->EmitPos(), {}, {}, linked);
    if (!orb) co_return award->Land();
    // The orb is not in _playingEffects yet, so StopAll could not reach it; it has to be stopped
    // here before the throw.
    if (linked.IsCancellationRequested()) orb->Stop(true);
    linked.ThrowIfCancellationRequested();
    _playingEffects.push_back(orb);

    float elapsed = 0;
    while (elapsed < param.ScatterTime && IsPlaying(orb, linked)) {
        elapsed += TimeEx::GameDeltaTime();
        // The start is read anew in each frame and may move, while the target was fixed when the
        // orb was made.
        const auto from = info->EmitPos();
        MoveTo(orb, from + (target - from) * Eased(elapsed, param.ScatterTime, EasingType::EaseOutSine));
        co_await wait::Yield(LoopTiming::Update, linked);
    }
    // ScatterPhaseTime counts from the start of the scatter, so the time already spent is taken
    // off. After 0.8 seconds of scatter, 0.2 to 0.45 remain; after a very long frame the result
    // may be negative and is raised to 0 below.
    const float hover = Random::Range(0.0f, 0.25f) + param.ScatterPhaseTime - elapsed;
    co_await wait::Seconds(std::max(hover, 0.0f), false, LoopTiming::Update, linked);

    elapsed = 0;
    while (elapsed < param.SuctionTime && IsPlaying(orb, linked)) {
        // Follows a receiver who moves. Once he is gone the flight breaks off, and the orb is
        // stopped and lands as usual.
        const auto receiver = info->SuctionPos();
        if (!receiver) break;
        elapsed += TimeEx::GameDeltaTime();
        MoveTo(orb,
               target + (*receiver - target) * Eased(elapsed, param.SuctionTime, EasingType::EaseInQuad));
        co_await wait::Yield(LoopTiming::Update, linked);
    }
    orb->Stop(true);
    std::erase(_playingEffects, orb);
    award->Land();
}

bool SurveyPointEffectPlayer::IsPlaying(const ui::EffectInfoRef& effectInfo, const CancellationToken& token) {
    return effectInfo && effectInfo->Main_IsPlaying() && !token.IsCancellationRequested();
}

void SurveyPointEffectPlayer::StopAll() {
    // The list is emptied before the effects are stopped, so the loop runs over a list of its own.
    for (const auto& effect : std::exchange(_playingEffects, {})) effect->Stop(true);
}

void SurveyPointEffectPlayer::Dispose() {
    StopAll();
    _cts.Cancel();
}

// ---- One effect on request

void InGameEffectProcessor::Drop() {
    if (const auto effect = std::exchange(_effectInfo, nullptr)) effect->Stop(true);
}

void InGameEffectProcessor::Update() {
    // While Create waits for its effect, it alone handles new requests. Acting on them here as
    // well could start a second creation.
    if (_creatingEffect) return;
    if (_effectInfo && !_effectInfo->Main_IsValid()) _effectInfo = nullptr;
    if (_effectState == EffectState::Create) {
        Create().Forget();
    } else if (_effectState == EffectState::StopImmediate) {
        Drop();
        _effectState = EffectState::None;
    } else if (_effectState == EffectState::Stop) {
        // A gentle stop keeps the reference, so the effect can still be reached while it fades; it
        // is let go once it is no longer valid.
        if (_effectInfo) _effectInfo->Stop();
        _effectState = EffectState::None;
    }
}

Task<> InGameEffectProcessor::Create() {
    _creatingEffect = true;
    // Clears both fields on an exception too; otherwise Update would return early for good.
    const auto finish = OnRelease([this] {
        _effectState = EffectState::None;
        _creatingEffect = false;
    });
    Drop();
    do {
        _effectState = EffectState::Creating;
        _effectInfo = co_await _createEffectFunc();
        // The state has changed if a request came in during the wait. Create throws the new effect
        // away and makes another, StopImmediate throws it away and ends, and Stop lets it run out.
        // Only the last request counts: Create followed by Stop ends with a stopped effect.
        if (_effectState == EffectState::Create || _effectState == EffectState::StopImmediate) {
            Drop();
        } else if (_effectState == EffectState::Stop && _effectInfo) {
            _effectInfo->Stop();
        }
    } while (_effectState == EffectState::Create);
}

}  // namespace game::battle
