/*
 * Declares the accessors for skill and buff tables, along with two pickers that choose a row by
 * rank. The pickers are static and work on whatever rows they are given, so the same rule can be
 * applied to rows that do not come from the master tables. Lookups named GetUsable fall back to a
 * lower rank, while Get wants the exact one.
 */
#pragma once

#include "data/master/Mst.h"

// Skills and buffs.
namespace game::data {

class MstBuffVfxes final : public Mst<BuffVFXMasterData> {};
class MstBuffs final : public Mst<BuffMasterData> {};
class MstSkillAdditionalVisualBehaviors final : public Mst<SkillAdditionalVisualBehaviorMasterData> {};
class MstSkillBehaviorVisuals final : public Mst<SkillBehaviorVisualMasterData> {};
class MstSkillCharacterMoveBehaviors final : public Mst<SkillCharacterMoveBehaviorMasterData> {};
class MstSkillGroups final : public Mst<SkillGroupMasterData> {};
class MstSkillObjectActionBehaviors final : public Mst<SkillObjectActionBehaviorMasterData> {};
class MstSkillObjectActionEffects final : public Mst<SkillObjectActionEffectMasterData> {};
class MstSkillSequences final : public Mst<SkillSequenceMasterData> {};
class MstSkills final : public Mst<SkillMasterData> {};

// The row for a rank: of that rank, or of the highest below it, or else the empty one.
struct LeaderSkillPicker {
    static const LeaderSkill& PickLowNearLeaderSkill(const std::string& leaderSkillId, int rank,
                                                     const Rows<LeaderSkill>& dataList);
};
struct DiscoverySkillPicker {
    static const DiscoverySkill& PickDiscoverySkill(const std::string& discoverySkillGroupId, int rank,
                                                    const Rows<DiscoverySkill>& dataList);
};

// Derives from Object and not from Mst, so it has no inherited lookup by a single id. A leader
// skill row is found by its id and rank together.
class MstLeaderSkills final : public Object {
public:
    const LeaderSkill* Get(const std::string& leaderSkillId, int rank) const;  // of exactly that rank
    // Same answer as Get, so text for a rank without its own row is nullptr even where GetUsable
    // would find a lower rank.
    const LeaderSkill* GetSpecificLeaderSKillText(const std::string& leaderSkillId, int rank) const {
        return Get(leaderSkillId, rank);
    }
    const LeaderSkill* GetUsable(const std::string& leaderSkillId, int rank) const;
    bool CanObtainLeaderSkill(const std::string& masterDataLeaderSkillId) const;
    // No value means that no row lies above the given rank, which is also the answer for an
    // unknown id.
    std::optional<int> GetNextObtainableLeaderSkillRank(const std::string& masterDataLeaderSkillId,
                                                        int rank) const;
};

class MstDiscoverySkills final : public Mst<DiscoverySkillMasterData> {
public:
    // Like its leader skill counterpart, it returns the address of the empty row when nothing
    // fits, not nullptr.
    const DiscoverySkill* GetUsable(const std::string& discoverySkillGroupId, int rank) const;
};

class MstSkillObjectActionEffectFilters final : public Mst<SkillObjectActionEffectFilterMasterData> {
public:
    Found<SkillObjectActionEffectFilter> GetFilters(const std::string& filterId) const;
};

class MstSkillSequenceGroups final : public Mst<SkillSequenceGroupMasterData> {
public:
    Found<SkillSequenceGroup> FindBySequenceId(const std::string& masterId) const;
};

}  // namespace game::data
