#include "scenes/ingame/MainEnvironmentManager.h"

#include "framework/core/TimeEx.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace game::scenes {

namespace {

constexpr auto c_light = "Things/Effects/reach";
constexpr float c_fadeSpeed = 3;  // whole fades a second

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

// The light spreads from its middle, and goes back there.
void MainEnvironmentManager::FadeTo(const Range& range, bool isAiming) {
    const float shown = _shown.CircleEffectIntensity;
    if (isAiming) _shown = range;
    _shown.CircleEffectIntensity = shown;
    AsyncFlow::CancellableTaskRun(
        _fade, [this, range](CancellationToken token) { return Fade(range.CircleEffectIntensity, token); });
}
Task<> MainEnvironmentManager::Fade(float intensity, CancellationToken token) {
    const float start = _shown.CircleEffectIntensity;
    for (float progress = 0; progress < 1;) {
        progress = std::min(progress + c_fadeSpeed * TimeEx::ClampUnscaledDeltaTime(), 1.0f);
        Show(start + (intensity - start) * progress);
        if (progress < 1) co_await GetAppTask().Yield(LoopTiming::Update, token);
    }
}

void MainEnvironmentManager::Show(float intensity) {
    _shown.CircleEffectIntensity = intensity;
    if (!_light) _light = Instantiate(c_light);
    _light->SetActive(intensity > 0);
    const auto place = _light->GetTransform();
    place->SetPosition(_shown.CirclePosition);
    const auto spread = [&](const char* name, float radius) {
        place->Find(name)->SetLocalScale({radius * intensity, 1, radius * intensity});
    };
    spread("Reach", _shown.CircleRadius);
    spread("Hole", _shown.HoleRadius);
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
    _shown = {};
    game::Destroy(_light);
}

}  // namespace game::scenes
