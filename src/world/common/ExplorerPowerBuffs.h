#pragma once

#include <memory>
#include <vector>

#include "data/definition/BuffIds.h"
#include "platform/object/Implements.h"

namespace game::world {

// The buffs that a player's explorer power gives to characters.
struct IExplorerPowerBuffs {
    using Buffs = std::shared_ptr<std::vector<data::BuffId>>;
    virtual ~IExplorerPowerBuffs() = default;
    virtual const Buffs& GetBuffs() const = 0;  // the list itself: a change shows everywhere
};

class ExplorerPowerBuffs final : public Object, public Implements<IExplorerPowerBuffs> {
public:
    explicit ExplorerPowerBuffs(Buffs buffs) : _buffs(std::move(buffs)) {}
    const Buffs& GetBuffs() const override { return _buffs; }

private:
    Buffs _buffs;
};

}  // namespace game::world
