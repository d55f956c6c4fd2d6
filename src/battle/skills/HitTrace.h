#pragma once

#include <functional>

#include "battle/skills/Skill.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

// Whether a hit kills or is critical is known only when the battle has resolved the attack. A trace travels
// with the attack and brings that back to the skill.
namespace game::battle {

struct SkillHitTraceData {
    Ptr<ISkillHitTarget> HitTarget;
    Vector3 HitPosition;
    bool IsDead = false;
    bool IsCritical = false;
};

// Completes at the latest with its last reference, so that a dropped attack keeps no skill waiting.
class SkillHitTraceObject final : public IDisposable {
public:
    using CompletionHandler = std::function<void(const SkillHitTraceObject&, const SkillHitTraceData&)>;

    SkillHitTraceObject(Ptr<ISkillHitTarget> hitTarget, const Vector3& hitPosition,
                        CompletionHandler onTraceComplete)
        : _data{std::move(hitTarget), hitPosition}, _onTraceComplete(std::move(onTraceComplete)) {}
    SkillHitTraceObject(const SkillHitTraceObject&) = delete;
    ~SkillHitTraceObject() override;

    void RecordDead() { _data.IsDead = true; }
    void RecordCritical() { _data.IsCritical = true; }
    void Complete();  // reports once
    void Dispose() override { Complete(); }

private:
    SkillHitTraceData _data;
    CompletionHandler _onTraceComplete;
};

// Makes the traces of one execution of an object action.
struct ISkillHitTraceObjectFactory {
    virtual ~ISkillHitTraceObjectFactory() = default;
    virtual std::shared_ptr<SkillHitTraceObject> CreateTraceObject(Ptr<ISkillHitTarget> hitTarget,
                                                                   const Vector3& hitPosition) = 0;
    // Until all its traces have completed, or the token is cancelled, which is no failure.
    virtual Task<> WaitForCompletion(CancellationToken token) = 0;
};

}  // namespace game::battle
