#include "scenes/ingame/MainEnvironmentManager.h"

#include "framework/core/TimeEx.h"
#include "platform/camera/Material.h"

namespace game::scenes {

namespace {

constexpr auto c_intensity = "CirleEffectIntensity";
constexpr float c_fadeSpeed = 3;  // whole fades a second

void SetCircle(const ui::SkillRangeEffectParam& range) {
    const auto& position = range.CirclePosition;
    GlobalShaderValues::SetVector("CirclePosition", {position.x, position.y, position.z, 0});
    GlobalShaderValues::SetFloat("CircleRadius", range.CircleRadius);
    GlobalShaderValues::SetFloat("HoleRadius", range.HoleRadius);
}

}  // namespace

AutoReleaseHandle MainEnvironmentManager::AutoReleaseSkillRange(const Range& skillRangeParam) {
    if (!_ranges) {
        _ranges = std::make_shared<AutoReleaseStackProvider<Range>>(
            AutoValidationAdapter(this), nullptr, nullptr, [this](const Range&, const auto& ranges) {
                Range newest;
                const bool isAiming = ranges.TryGetFirstValue(newest);
                FadeTo(newest, isAiming);
            });
    }
    return _ranges->CreateAutoRelease(skillRangeParam);
}

void MainEnvironmentManager::FadeTo(const Range& range, bool isAiming) {
    AsyncFlow::CancellableTaskRun(
        _fade, [this, range, isAiming](CancellationToken token) { return Fade(range, isAiming, token); });
    if (isAiming) SetCircle(range);
}

// A circle that fades out stays where it is until nothing is left of it.
Task<> MainEnvironmentManager::Fade(Range range, bool isAiming, CancellationToken token) {
    const float start = GlobalShaderValues::GetFloat(c_intensity);
    for (float progress = 0; progress < 1;) {
        progress = std::min(progress + c_fadeSpeed * TimeEx::ClampUnscaledDeltaTime(), 1.0f);
        GlobalShaderValues::SetFloat(c_intensity, start + (range.CircleEffectIntensity - start) * progress);
        if (progress < 1) co_await GetAppTask().Yield(LoopTiming::Update, token);
    }
    if (!isAiming) SetCircle(range);
}

void MainEnvironmentManager::ExitInGame() {
    if (_ranges) _ranges->IncrementGeneration();
    Clear();
}
void MainEnvironmentManager::OnDestroyed() {
    EnvironmentManager::OnDestroyed();
    Clear();
}

void MainEnvironmentManager::Clear() {
    _fade.Cancel();
    GlobalShaderValues::SetFloat(c_intensity, 0);
    SetCircle({});
}

}  // namespace game::scenes
