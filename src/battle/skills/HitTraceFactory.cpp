/*
 * Makes traces on request, lists each while it is open, and publishes its data when it completes.
 * WaitForCompletion watches the same list, so a trace has to leave it even if its result is not
 * published.
 */
#include "battle/skills/HitTraceFactory.h"

#include "platform/scene/Hook.h"
#include "platform/task/Waits.h"

namespace game::battle {

SkillHitTraceObject::~SkillHitTraceObject() {
    RunHook([this] { Complete(); });
}

// The handler is taken out before it is called, so a second or nested call finds none.
void SkillHitTraceObject::Complete() {
    if (const auto onTraceComplete = std::exchange(_onTraceComplete, nullptr)) onTraceComplete(*this, _data);
}

void SkillHitTraceObjectFactory::SetUp(int64_t uuid, SkillBehaviorPlayerInstanceId instanceId) {
    _uuid = uuid;
    _instanceId = std::move(instanceId);
    _isDisposed = false;
    _openTraceObjects.clear();
}

std::shared_ptr<SkillHitTraceObject> SkillHitTraceObjectFactory::CreateTraceObject(
    Ptr<ISkillHitTarget> hitTarget, const Vector3& hitPosition) {
    if (_isDisposed) return nullptr;
    auto traceObject = std::make_shared<SkillHitTraceObject>(
        std::move(hitTarget), hitPosition,
        [self = Ptr<SkillHitTraceObjectFactory>(this)](const auto& traceObject, const auto& data) {
            if (self) self->OnTraceComplete(traceObject, data);
        });
    // A plain pointer, as a shared one would keep a dropped trace from ever completing.
    _openTraceObjects.push_back(traceObject.get());
    return traceObject;
}

Task<> SkillHitTraceObjectFactory::WaitForCompletion(CancellationToken token) {
    if (token.IsCancellationRequested()) co_return;
    co_await wait::IgnoringCancellation(
        wait::Until([this] { return _isDisposed || _openTraceObjects.empty(); }, LoopTiming::Update, token));
}

void SkillHitTraceObjectFactory::OnTraceComplete(const SkillHitTraceObject& traceObject,
                                                 const SkillHitTraceData& data) {
    // Erases first, so that WaitForCompletion can end. A trace of an earlier run is no longer
    // listed and stops here.
    if (std::erase(_openTraceObjects, &traceObject) == 0 || _isDisposed) return;
    if (!_skillContext || _skillContext->IsCanceledOrCompleted() || _skillContext->UUID() != _uuid) return;
    _skillContext->Publish({_instanceId, SkillBehaviorPlayerStateType::HitTrace, data});
}

}  // namespace game::battle
