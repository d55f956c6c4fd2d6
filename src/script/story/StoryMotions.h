#pragma once

#include <functional>
#include <map>
#include <string>

#include "framework/Platform.h"
#include "platform/scene/Component.h"
#include "platform/task/Task.h"

namespace platform {
class Animator;
}

namespace game::script {

class StoryTime;

// Moves values of its scene object evenly, on a story's clock. A tween takes the place of the one that had
// its name.
class Tweener final : public Component {
public:
    static Ptr<Tweener> Of(const Component& component);  // on the same object, made when it is missing
    void SetContextTime(Ptr<StoryTime> time) { _time = std::move(time); }  // none is the game's own time

    // True at its end. False when another one has taken its place, or its object has gone or is no longer
    // active: the value stays where it is.
    template <class T>
    Task<bool> Tween(std::string id, T from, T to, float duration,
                     std::type_identity_t<std::function<void(const T&)>> onUpdate) {
        return Run(std::move(id), duration, [from, to, onUpdate = std::move(onUpdate)](float share) {
            onUpdate(share < 1 ? from + (to - from) * share : to);
        });
    }
    // The same; but without a duration, and on an object that isn't active, the value changes at once.
    template <class T>
    Task<bool> Change(std::string id, T from, T to, float duration,
                      std::type_identity_t<std::function<void(const T&)>> onUpdate) {
        if (duration <= 0 || !GetSceneObject()->IsActiveInHierarchy()) duration = c_atOnce;
        return Tween(std::move(id), std::move(from), std::move(to), duration, std::move(onUpdate));
    }
    void StopTween(const std::string& id) { _running.erase(id); }

private:
    static constexpr float c_atOnce = -1;
    Task<bool> Run(std::string id, float duration, std::function<void(float share)> onUpdate);

    Ptr<StoryTime> _time;
    std::map<std::string, int> _running;  // the number of the latest tween with that name
    int _lastNumber = 0;
};

// Keeps an animator as fast as a story's clock; without one it plays at its normal speed.
void BindTo(const Ptr<Animator>& animator, Ptr<StoryTime> time);

// Begins a motion of the animator's, and ends when it has come to a state with that tag.
Task<> PlayToTag(Ptr<Animator> animator, std::string trigger, std::string tag);
// The motions of a window, a camera or an actor: one that is played once ends with it, others when they have
// begun.
Task<> PlayStoryMotion(Ptr<Animator> animator, std::string name, bool oneshot);
inline Task<> StopStoryMotion(Ptr<Animator> animator) {
    return PlayToTag(std::move(animator), "stop", "default");
}

}  // namespace game::script
