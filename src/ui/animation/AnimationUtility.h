#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "framework/Platform.h"
#include "platform/animation/Animator.h"

namespace game::ui {

// Questions about what an animator plays. During a transition they look at the state that is being entered.
// Whoever waits for an end waits for nothing when the animator is missing.
class AnimationUtility {
public:
    static constexpr int32_t GetAnimatorHash(std::string_view name) { return NameHash(name); }
    static constexpr bool HasIgnoreHash(int32_t) { return false; }  // no state is left out

    static AnimatorStateInfo GetAnimatorStateInfo(const Ptr<Animator>& animator, int layer = 0);
    // The state being entered only if it is the wanted one, else the current one.
    static AnimatorStateInfo GetMatchingAnimatorStateInfo(const Ptr<Animator>& animator, int32_t hash,
                                                          int layer = 0);

    static bool CheckAnimatorPlay(const Ptr<Animator>& animator, int32_t hashName, int layer = 0);
    static bool CheckAnimatorPlay(const Ptr<Animator>& animator, std::span<const int32_t> hashNames,
                                  int layer = 0);
    static bool CheckAnimatorCurrentState(const Ptr<Animator>& animator, std::string_view stateName,
                                          int layer = 0);  // also true without an animator
    static bool CheckAnimatorTrigger(const Ptr<Animator>& animator, int32_t id);
    static bool CheckAnimatorTrigger(const Ptr<Animator>& animator, std::span<const int32_t> ids);

    // The state has reached the time, or another one plays.
    static bool CheckAnimatorPlayEnd(const Ptr<Animator>& animator, int32_t hashName, int layer = 0,
                                     float normalizedTime = 1);
    // The same for a state that may not have begun yet: another one at its very start is no end.
    static bool CheckAnimatorPlayEndMultiFrame(const Ptr<Animator>& animator, int32_t hashName, int layer = 0,
                                               float normalizedTime = 1);
    // The same, some seconds before the state's end.
    static bool CheckAnimatorPlayEndWithMatchingName(const Ptr<Animator>& animator, int32_t hashName,
                                                     int layer = 0, float timeoutLastTime = 0);

    // Whether all clips of the current state loop, or any of them.
    static bool CheckLoopCurrentAnimator(const Ptr<Animator>& animator, int layer, bool allClip = true);
};

}  // namespace game::ui
