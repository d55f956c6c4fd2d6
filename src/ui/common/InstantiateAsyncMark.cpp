/*
 * Copies a marked object in one go or spread over frames. Both ways walk the same tree: Root
 * first, then the nodes that its child indices name in InfoList, each copied below the copy of its
 * parent. The slow way hands the same pace to each node, so that its counter spans the whole build
 * and any other build that shares it. An object that was not taken apart counts as a single node
 * without children.
 */
#include "ui/common/InstantiateAsyncMark.h"

#include "framework/core/AwaitableEnumerator.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<InstantiateAsyncMark> s_asyncMarkType;
static const ComponentType<IgnoreInstantiateAsyncMark> s_ignoreAsyncMarkType;

namespace {

Ptr<SceneObject> CopyBelow(const SceneObject& original, const Ptr<SceneObject>& parent, bool worldSpace) {
    const auto copy = Clone(original, worldSpace ? nullptr : parent);
    // Setting the parent afterwards, with true, keeps the place in the world that the clone has
    // without one.
    if (worldSpace) copy->SetParent(parent, true);
    copy->SetName(original.Name());
    return copy;
}

// With a start at 10, 0.5 seconds for one and 4 copies made, the schedule stands at 12: at 11 the
// build is on time and may wait, at 13 it is behind.
bool IsOnTime(const InstantiateAsyncMark::Pace& pace) {
    return Time::SinceStart() <= pace.startTime + double(pace.secondsForOne) * pace.counter->Total();
}

}  // namespace

Ptr<SceneObject> InstantiateAsyncMark::Instantiate(const Ptr<SceneObject>& parent) {
    return IsConverted ? InstantiateChild(Root, parent, false) : CopyBelow(*GetSceneObject(), parent, false);
}

Ptr<SceneObject> InstantiateAsyncMark::InstantiateChild(const InstantiateAsyncInfo& info,
                                                        const Ptr<SceneObject>& parent, bool worldSpace) {
    if (!info.Transform) return nullptr;
    const auto copy = CopyBelow(*info.Transform->GetSceneObject(), parent, worldSpace);
    for (const int index : info.ChildIndices)
        InstantiateChild(InfoList.at(static_cast<size_t>(index)), copy, true);
    copy->SetActive(info.Active);
    return copy;
}

EnhancedEnumerator InstantiateAsyncMark::InstantiateAsync(Ptr<SceneObject> parent, Pace pace) {
    const InstantiateAsyncInfo whole{GetTransform(), {}, GetSceneObject()->IsActiveSelf()};
    return InstantiateChildAsync(this, IsConverted ? Root : whole, std::move(parent), false, std::move(pace));
}

Task<> InstantiateAsyncMark::InstantiateTask(Ptr<SceneObject> parent, Pace pace,
                                             CancellationToken cancellationToken) {
    return ToTask(InstantiateAsync(std::move(parent), std::move(pace)), LinkedToken(cancellationToken));
}

EnhancedEnumerator InstantiateAsyncMark::InstantiateChildAsync(Ptr<InstantiateAsyncMark> mark,
                                                               InstantiateAsyncInfo info,
                                                               Ptr<SceneObject> parent, bool worldSpace,
                                                               Pace pace) {
    if (!info.Transform) co_return;
    const auto copy = CopyBelow(*info.Transform->GetSceneObject(), parent, worldSpace);
    // What isn't finished goes again.
    const auto isFinished = std::make_shared<bool>(false);
    // Copies of child nodes lie below this one and go with it. The flag is shared because the
    // action has to read it at the end, not here.
    co_yield AddEndActionEnumerator{[copy, isFinished] {
        if (!*isFinished) Destroy(copy);
    }};
    if (!pace.counter) {
        co_yield BusyCriticalEnumerator();
    } else {
        pace.counter->Increment();
        if (pace.counter->Value() >= pace.perFrame) {
            // Reset even when the build is behind, so that another perFrame copies are made before
            // the time is checked again.
            pace.counter->Reset();
            if (IsOnTime(pace)) co_yield BusyCriticalEnumerator();
        }
    }
    for (const int index : info.ChildIndices) {
        co_yield AutoRoutineEnumerator{
            InstantiateChildAsync(mark, mark->InfoList.at(static_cast<size_t>(index)), copy, true, pace)};
    }
    copy->SetActive(info.Active);
    *isFinished = true;
    co_yield EndEnumerator{copy};
}

}  // namespace game::ui
