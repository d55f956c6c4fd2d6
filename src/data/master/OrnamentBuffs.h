#pragma once

#include "data/master/TalentCalculator.h"
#include "data/records/Talent.h"
#include "data/rows/BuffRows.h"

// An ornament's buffs for the status depend on the talent, rank and highest level of the copy, so each copy
// has rows of its own.
namespace game::data {

struct OrnamentAdditionalBuffConditionParam;
struct UserFriendOrnament;
struct UserOrnament;

class DynamicMasterOrnamentTalentBuffCreator {
public:
    using Buffs = std::vector<const Buff*>;

    explicit DynamicMasterOrnamentTalentBuffCreator(data::BuffMasterData& buffMaster)
        : _buffMaster(buffMaster) {}
    data::BuffMasterData& BuffMasterData() const { return _buffMaster; }

    // The copies' rows join the table until its dynamic rows are removed.
    void CreateDynamicMasterData(const Buffs& buffs, const std::string& ornamentId, const Talent& talent,
                                 int rank, int maxRankLv) const;
    static std::vector<Buff> CreateOrnamentStatusBuffs(const Buffs& buffs, const std::string& ornamentId,
                                                       const Talent& talent, int rank, int maxRankLv);
    // Differs for copies whose values do.
    static std::string GenerateDynamicBuffId(const std::string& buffId, const std::string& ornamentId,
                                             int talentLv, int rank, int maxRankLv);
    // From the lowest value at level 1 to the highest at the last, in whole steps.
    static std::vector<double> GenerateDynamicEffectValues(const Buff& statusUpBuff, int talentLv, int rank,
                                                           int maxRankLv);

private:
    data::BuffMasterData& _buffMaster;
};

// Somebody's copy of an ornament, as far as its buffs go.
struct IUserRawOrnamentBuff {
    std::string MasterId;
    std::string OrnamentId;  // of this copy; a friend's has only the ornament's
    int Rank = 0;
    data::Talent Talent;

    explicit IUserRawOrnamentBuff(const UserOrnament& ornament);
    explicit IUserRawOrnamentBuff(const UserFriendOrnament& ornament);
    const Ornament& GetOrnament() const;
    data::BuffMasterData& BuffMaster() const;
    std::vector<const MaxLevel*> MaxLevels() const;  // of the ornament's rarity
};

// None for an ornament without such buffs.
struct OrnamentBuffsExtension {
    using Buffs = std::optional<std::vector<const Buff*>>;
    using Ids = std::optional<std::vector<std::string>>;

    static int GetMaxRankLevel(const IUserRawOrnamentBuff& ornament);
    static Buffs GetOrCreateBuffWithTalent(const IUserRawOrnamentBuff& ornament);
    static Ids GetBuffIdsWithTalent(const IUserRawOrnamentBuff& ornament);
    static Buffs GetOrCreateAdditionalBuffWithTalent(
        const IUserRawOrnamentBuff& ornament, const OrnamentAdditionalBuffConditionParam& conditionParam);
    static Ids GetAdditionalBuffIdsWithTalent(const IUserRawOrnamentBuff& ornament,
                                              const OrnamentAdditionalBuffConditionParam& conditionParam);
    // The same as values, for whoever keeps them: the table forgets the copies' own rows with each battle.
    static std::vector<Buff> GetBuffWithTalent(const IUserRawOrnamentBuff& ornament);
    static std::vector<Buff> GetAdditionalBuffWithTalent(
        const IUserRawOrnamentBuff& ornament, const OrnamentAdditionalBuffConditionParam& conditionParam);
};

}  // namespace game::data
