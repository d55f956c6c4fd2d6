#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/pooling/AutoReleaseStackProvider.h"
#include "ui/effects/EnvironmentManager.h"

namespace game::scenes {

// Lights a battle's ground as far as an aimed skill reaches. Of several ranges the newest is shown.
class MainEnvironmentManager final : public ui::EnvironmentManager {
public:
    [[nodiscard]] AutoReleaseHandle AutoReleaseSkillRange(
        const ui::SkillRangeEffectParam& skillRangeParam) override;
    void ExitInGame();  // no handle counts any more

protected:
    void OnDestroyed() override;

private:
    using Range = ui::SkillRangeEffectParam;

    void FadeTo(const Range& range, bool isAiming);
    Task<> Fade(float intensity, CancellationToken token);
    void Show(float intensity);
    void Clear();

    std::shared_ptr<AutoReleaseStackProvider<Range>> _ranges;
    AsyncFlow::CancellableTaskTokenSource _fade;
    Ptr<SceneObject> _light;
    Range _shown;
};

}  // namespace game::scenes
