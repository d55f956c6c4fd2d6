#pragma once

#include "framework/async/Cancellation.h"
#include "framework/core/EnhancedEnumerator.h"

namespace game::ui {

// A node of a large template.
struct InstantiateAsyncInfo {
    Ptr<platform::Transform> Transform;  // the node's own template; without one it is left out with all below
    std::vector<int> ChildIndices;       // in the mark's list
    bool Active = true;
};

// How many copies several builds have made together.
class InstantiateCounter {
public:
    int Value() const { return _value; }  // since the last reset
    int Total() const { return _total; }
    void Increment() { ++_value, ++_total; }
    void Reset() { _value = 0; }

private:
    int _value = 0, _total = 0;
};

// Copies its object, or the nodes that it was taken apart into, at once or over several frames.
class InstantiateAsyncMark : public CancellationComponent {
public:
    // When copies may be made: so many a frame, and more while the build is behind its schedule.
    struct Pace {
        std::shared_ptr<InstantiateCounter> counter;  // none: as the frame has time
        int perFrame = 0;
        float secondsForOne = 0;
        double startTime = 0;
    };

    Ptr<SceneObject> Instantiate(const Ptr<SceneObject>& parent);
    EnhancedEnumerator InstantiateAsync(Ptr<SceneObject> parent, Pace pace);  // its result is the copy
    Task<> InstantiateTask(Ptr<SceneObject> parent, Pace pace, CancellationToken cancellationToken = {});

    virtual void OnCompleteInstantiate(const Ptr<SceneObject>& object) {}
    virtual std::string GetDefalutBuildName() const { return Name(); }

    InstantiateAsyncInfo Root;
    std::vector<InstantiateAsyncInfo> InfoList;  // all other nodes
    bool IsConverted = false;                    // into nodes

private:
    Ptr<SceneObject> InstantiateChild(const InstantiateAsyncInfo& info, const Ptr<SceneObject>& parent,
                                      bool worldSpace);
    static EnhancedEnumerator InstantiateChildAsync(Ptr<InstantiateAsyncMark> mark, InstantiateAsyncInfo info,
                                                    Ptr<SceneObject> parent, bool worldSpace, Pace pace);
};
class IgnoreInstantiateAsyncMark final : public Component {};  // its object is not taken apart

}  // namespace game::ui
