/*
 * Declares four small classes that read the player's formations and fund pass. Two answer yes or
 * no for a unique id; the other two implement battle interfaces, so battle code can ask without
 * knowing these classes.
 */
#pragma once

#include "battle/units/FormationBonuses.h"
#include "data/user/UserFormations.h"
#include "platform/container/Inject.h"

namespace game::data {
class MstDiscoverySkills;
class MstFundPassLevelRewards;
class MstFundPassLevels;
class MstFundPasses;
class MstLeaderSkills;
class UserCharacters;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

// What the player's teams mean for others.
namespace game::usecases {

class FormationMemberChecker final : public Object {
public:
    bool IsFormationMember(const std::string& uniqueId) const { return _userFormations->IsExist(uniqueId); }

private:
    Inject<data::UserFormations> _userFormations;
};

class FormationLeaderChecker final : public Object {
public:
    bool IsLeader(const std::string& uniqueId) const;

private:
    Inject<data::UserFormations> _userFormations;
};

class DiscoverySkillSearcher final : public Object, public Implements<battle::IDiscoverySkillSearcher> {
public:
    // Gives one skill at most; the list is empty when the leader isn't found, or when a usable
    // leader or discovery skill is missing. The pointers don't own the rows.
    std::vector<const data::DiscoverySkill*> SearchDiscoverySkill(
        const data::UserFormation& userFormation) const override;

private:
    Inject<data::MstDiscoverySkills> _mstDiscoverySkills;
    Inject<data::MstLeaderSkills> _mstLeaderSkills;
    Inject<data::UserCharacters> _userCharacters;
};

class ExplorerPowerBuffFactory final : public Object, public Implements<battle::IExplorerPowerBuffFactory> {
public:
    // Returns an object even when no pass is found; its buff list is empty then. Rows above level
    // are left out.
    Ref<world::ExplorerPowerBuffs> GetBuffFactoryByReceiveFundPassLevel(int64_t level) const override;

private:
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstFundPasses> _mstFundPasses;
    Inject<data::MstFundPassLevels> _mstFundPassLevels;
    Inject<data::MstFundPassLevelRewards> _mstFundPassLevelRewards;
};

}  // namespace game::usecases
