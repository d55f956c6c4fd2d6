#pragma once

#include <memory>

#include "battle/units/CharacterStatus.h"
#include "platform/object/Object.h"

namespace game::world {
class IBuffModule;
}

namespace game::battle {

// Views of a character's numbers: as they are, and as his buffs make them.
struct CharacterStatusViews {
    using Source = std::function<const BaseCharacterStatus&()>;
    using Buffs = std::function<Ptr<world::IBuffModule>()>;  // may give none

    static std::unique_ptr<BaseCharacterStatusProcessor> Raw(const Source& status);
    static std::unique_ptr<BaseCharacterStatusProcessor> Buffed(const Source& status, const Buffs& buffs);
};

}  // namespace game::battle
