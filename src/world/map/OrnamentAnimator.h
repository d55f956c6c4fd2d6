#pragma once

#include "framework/async/Cancellation.h"

namespace platform {
class Animator;
}
namespace game::ui {
struct IWorldMapResourceSource;
}

namespace game::world {

// A stand that moves the ornament on it.
class OrnamentAnimator final : public CancellationComponent {
public:
    static constexpr const char* ResName = "Prefabs/Objects/Obj_SpawnItem_base";

    static Ptr<OrnamentAnimator> Create(const Ptr<ui::IWorldMapResourceSource>& resourceSource,
                                        const Ptr<SceneObject>& parent);
    Ptr<SceneObject> ModelRoot();  // where the ornament goes
    Ptr<platform::Animator> Animator();

    // Each ends with its motion.
    Task<> PlayIdleMotion();
    Task<> PlayVanishMotion();
    Task<> PlayAppearMotion();

private:
    Task<> PlayMotion(int32_t state);

    Ptr<SceneObject> _modelRoot;
    Ptr<platform::Animator> _animator;
};

}  // namespace game::world
