#pragma once

#include "framework/core/Singleton.h"

namespace game::battle {

// Steps the battle's physics. The battle's scene has a kind of its own, which does it.
class PhysicsManager : public SingletonGO<PhysicsManager> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot").ResetOn("ExitInGame"); }

    bool IsValidSimulate = true;
    virtual void UpdateScene() {}
};

}  // namespace game::battle
