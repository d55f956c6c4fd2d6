#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/core/ComponentCache.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/animation/Animator.h"

namespace game::screens {

// The animator of an object, and what it was last asked to play on each layer: a state that was asked for and
// isn't reached yet counts before the one that still shows. Without an animator nothing plays, and every
// motion has ended.
class MotionController final : public Object {
public:
    explicit MotionController(Ptr<SceneObject> owner) : _owner(std::move(owner)) {}

    const Ptr<SceneObject>& Owner() const { return _owner; }
    Ptr<platform::Animator> Animator();  // looked for once, on the owner and below it
    bool IsValidAnimator() { return bool(Animator()); }

    bool Play(int nameHash, int layer);
    bool CrossFadeInFixedTime(int nameHash, float fixedTransitionDuration, int layer, float fixedTimeOffset);
    bool SetTrigger(int triggerNameHash);
    bool ResetTrigger(int triggerNameHash);
    bool SetSpeed(float speed);
    int GetLayerIndexFromName(const std::string& name);  // -1 when there is none

    bool CheckPlay(const std::vector<int>& hashNames, int layer);  // whether one of them was asked for last
    bool CheckTrigger(const std::vector<int>& ids);                // whether one of them still waits
    // The state was reached and has played so far, or something else plays.
    bool CheckPlayEnd(int hashName, int layer, float normalizedTime = 1);

    // During a transition that of the next state, unless the current one has the name.
    AnimatorStateInfo GetCurrentAnimatorStateInfo(int layer = 0, int priorityNameHash = 0);
    int GetLastPlayNameHash(int layer = 0, int priorityNameHash = 0);
    std::optional<float> GetLastPlayNormalizedTime(int layer = 0, int priorityNameHash = 0);  // none: not yet

    [[nodiscard]] AutoReleaseHandle AutoReleaseAlwaysAnimate();

    void LateUpdate();
    void Destroy() { _owner = nullptr; }

private:
    struct PlayInfo {
        int NameHash = 0;
        float Duration = 0;     // seconds
        float ElapsedTime = 0;  // at the animator's speed
        bool IsTransitionCompleted = true;
    };

    void EntryPlayInfo(int nameHash, int layer, float duration);
    const PlayInfo* Unreached(int layer) const;

    Ptr<SceneObject> _owner;
    GetComponentCache<platform::Animator> _animator;
    std::vector<PlayInfo> _playInfoList;  // by layer
    std::map<std::string, int> _layerNames;
    std::shared_ptr<AutoReleaseProvider<>> _autoReleaseProvider_AlwaysAnimate;
    AnimatorCulling _originalAnimatorCullingMode{};
};

}  // namespace game::screens
