#pragma once

#include "framework/core/Singleton.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/math/Vector3.h"

namespace game::ui {

// Where an aimed skill will land: a ring of light on the ground.
struct SkillRangeEffectParam {
    float CircleEffectIntensity = 0;  // 0 can't be seen
    Vector3 CirclePosition;
    float CircleRadius = 0;
    float HoleRadius = 0;

    static const SkillRangeEffectParam Empty;
};
inline const SkillRangeEffectParam SkillRangeEffectParam::Empty{};

enum class EnvironmentNotificationType : int {};  // the scenes' managers give them a meaning

// The mood of the place that is shown. Each kind of scene brings the manager that does something.
class EnvironmentManager : public Singleton<EnvironmentManager> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    // The light stays while the handle is held; none where nothing shows it.
    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseSkillRange(
        const SkillRangeEffectParam& skillRangeParam) {
        return nullptr;
    }
    virtual void Notification(EnvironmentNotificationType type) {}
};

}  // namespace game::ui
