#pragma once

#include "world/models/ModelObjectComponent.h"

namespace platform {
class Animator;
}

namespace game::battle {

// On the root of a battle's floor. Moving parts of the floor, whose names begin with "gimmick_", follow the
// game's speed.
class MapController final : public world::ModelObjectComponent {
public:
    Task<> Initialize();  // collects those that are active now

    void UpdateScene();
    void LateUpdateScene() {}
    void SetGameSpeed(float speed);

    std::vector<Ptr<Animator>> EnumerateAnimator(bool includeNull = false) const;

protected:
    void OnDestroyed() override;

private:
    std::vector<Ptr<Animator>> _animatorList;
};

}  // namespace game::battle
