#pragma once

#include "platform/object/Implements.h"
#include "platform/scene/SceneObject.h"
#include "tests/ui/effects/SilentEffect.h"
#include "ui/effects/EffectInfo.h"

namespace game::world {

// An effect that plays until it is stopped.
class SomeEffect final : public Object, public Implements<ui::SilentEffect> {
public:
    bool isCut = false;  // stopped at once

    void Stop(bool immediate) override {
        isCut = isPlaying && immediate;
        isPlaying = false;
    }
};

}  // namespace game::world
