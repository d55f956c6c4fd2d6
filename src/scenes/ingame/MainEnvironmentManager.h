#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/pooling/AutoReleaseStackProvider.h"
#include "ui/effects/EnvironmentManager.h"

namespace game::scenes {

// Shows on a battle's ground how far an aimed skill reaches, by values that shaders read. Of several ranges
// the newest is shown.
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
    Task<> Fade(Range range, bool isAiming, CancellationToken token);
    void Clear();

    std::shared_ptr<AutoReleaseStackProvider<Range>> _ranges;
    AsyncFlow::CancellableTaskTokenSource _fade;
};

}  // namespace game::scenes
