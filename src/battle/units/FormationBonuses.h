#pragma once

#include <vector>

#include "world/common/ExplorerPowerBuffs.h"

namespace game::data {
struct DiscoverySkill;
struct UserFormation;
}  // namespace game::data

// What a team brings into a battle beside its members.
namespace game::battle {

struct IDiscoverySkillSearcher {
    virtual ~IDiscoverySkillSearcher() = default;
    virtual std::vector<const data::DiscoverySkill*> SearchDiscoverySkill(
        const data::UserFormation& userFormation) const = 0;  // the leader's, at most one
};

struct IExplorerPowerBuffFactory {
    virtual ~IExplorerPowerBuffFactory() = default;
    // Of all levels of the explorer's pass up to this one.
    virtual Ref<world::ExplorerPowerBuffs> GetBuffFactoryByReceiveFundPassLevel(int64_t level) const = 0;
};

}  // namespace game::battle
