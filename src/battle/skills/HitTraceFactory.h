#pragma once

#include "battle/skills/ISkillContext.h"

namespace game::battle {

// Publishes what became of each hit, unless the run is over by then.
// The context uses it again for later runs.
class SkillHitTraceObjectFactory final : public Object,
                                         public Implements<ISkillHitTraceObjectFactory, IDisposable> {
public:
    explicit SkillHitTraceObjectFactory(Ptr<ISkillContext> skillContext)
        : _skillContext(std::move(skillContext)) {}

    // Forgets the traces of the run before: they complete without effect.
    void SetUp(int64_t uuid, SkillBehaviorPlayerInstanceId instanceId);
    std::shared_ptr<SkillHitTraceObject> CreateTraceObject(Ptr<ISkillHitTarget> hitTarget,
                                                           const Vector3& hitPosition) override;
    Task<> WaitForCompletion(CancellationToken token) override;
    void Dispose() override { _isDisposed = true; }

private:
    void OnTraceComplete(const SkillHitTraceObject& traceObject, const SkillHitTraceData& data);

    Ptr<ISkillContext> _skillContext;
    std::vector<const SkillHitTraceObject*> _openTraceObjects;
    int64_t _uuid = 0;
    SkillBehaviorPlayerInstanceId _instanceId;
    bool _isDisposed = false;
};

}  // namespace game::battle
