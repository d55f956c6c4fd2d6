#pragma once

#include <vector>

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace game::data {
struct UserOrnament;
}

namespace game::world {

struct IExplorerPowerBuffs;
struct OrnamentAdditionalBuffSetupParam;

// Gives a character, outside of a fight, the buffs that its team would give it.
struct ICharacterBuffRegister {
    using Ornaments = std::vector<data::UserOrnament>;

    virtual ~ICharacterBuffRegister() = default;
    virtual void UnregisterBuffAll() = 0;
    virtual void RegisterOrnamentBuff(int teamMemberCount, bool isLeader, const Ornaments& userOrnaments) = 0;
    virtual void RegisterOrnamentAdditionalBuff(const OrnamentAdditionalBuffSetupParam& setupParam,
                                                const Ornaments& userOrnaments) = 0;
    virtual void RegisterExplorerBuff(const Ptr<IExplorerPowerBuffs>& buffs) = 0;
};

}  // namespace game::world
