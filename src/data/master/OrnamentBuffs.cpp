/*
 * Turns the buffs an ornament has at its rank into those of one particular copy, with effect
 * values worked out from that copy's talent, rank and highest level. A user's or friend's ornament
 * is first reduced to the few fields needed here, then the ornament's row supplies the buffs and
 * status buffs go through WithTalent, while others pass unchanged. One path stores the results in
 * the buff table and hands out pointers or ids; the other returns plain values and adds nothing to
 * the table. Both use the same id and value formulas, so they agree on what a copy's buff is.
 */
#include "data/master/OrnamentBuffs.h"

#include <cmath>

#include "data/master/MasterDataManager.h"
#include "data/records/UserCharacter.h"
#include "data/rows/OrnamentRows.h"

namespace game::data {

// Own looks rows up by this id before and after making them, so whatever changes the effect values
// has to be part of it. Buff "B1" on ornament "O7" with talent level 3, rank 2 and highest level
// 40 gives "B1_With_Talent_O7_3_2_40".
std::string DynamicMasterOrnamentTalentBuffCreator::GenerateDynamicBuffId(const std::string& buffId,
                                                                          const std::string& ornamentId,
                                                                          int talentLv, int rank,
                                                                          int maxRankLv) {
    return buffId + "_With_Talent_" + ornamentId + "_" + std::to_string(talentLv) + "_" +
           std::to_string(rank) + "_" + std::to_string(maxRankLv);
}

// Index 0 holds level 1. With a range of 10 to 20, five levels and a bonus of 3, the steps 10,
// 12.5, 15, 17.5 and 20 are floored to 10, 12, 15, 17 and 20, and the result is 13, 15, 18, 20,
// 23. A highest level below 1 gives an empty list.
std::vector<double> DynamicMasterOrnamentTalentBuffCreator::GenerateDynamicEffectValues(
    const Buff& statusUpBuff, int talentLv, int rank, int maxRankLv) {
    const auto bonus = static_cast<float>(
        TalentCalculator(Master<TalentRankBonusMasterData>().GetAll()).CalcTalentStatus(talentLv, rank));
    const float least = statusUpBuff.MinOrnamentEffectValue;
    const float span = statusUpBuff.MaxOrnamentEffectValue - least;
    std::vector<double> values;
    for (int level = 1; level <= maxRankLv; ++level) {
        // With a single level the division would be 0 by 0, so that level simply takes the lowest
        // value.
        const float share =
            maxRankLv == 1 ? 0 : span * static_cast<float>(level - 1) / static_cast<float>(maxRankLv - 1);
        // The floor comes before the cast because the cast alone rounds towards zero: -2.5 has to
        // become -3, not -2. The bonus is added afterwards, so a fraction in it survives.
        values.push_back(static_cast<float>(static_cast<int>(std::floor(least + share))) + bonus);
    }
    return values;
}

// Works on a copy, so the source row keeps its id and values. The source id is recorded as the
// original one, and Buildup runs last, on the row that already has its new id and values.
static Buff WithTalent(const Buff& source, const std::string& ornamentId, const Talent& talent, int rank,
                       int maxRankLv) {
    using Creator = DynamicMasterOrnamentTalentBuffCreator;
    const int talentLv = talent.GetTalentLv(source.EffectType);
    auto buff = source;
    buff.SetOriginalBuffId(source.BuffId);
    buff.BuffId = Creator::GenerateDynamicBuffId(source.BuffId, ornamentId, talentLv, rank, maxRankLv);
    buff.EffectValues = Creator::GenerateDynamicEffectValues(source, talentLv, rank, maxRankLv);
    buff.Buildup();
    return buff;
}

// Converts every buff it is given without asking whether it is a status buff, so callers sort
// those out first. The pointers must not be null.
std::vector<Buff> DynamicMasterOrnamentTalentBuffCreator::CreateOrnamentStatusBuffs(
    const Buffs& buffs, const std::string& ornamentId, const Talent& talent, int rank, int maxRankLv) {
    std::vector<Buff> made;
    for (const auto* buff : buffs) made.push_back(WithTalent(*buff, ornamentId, talent, rank, maxRankLv));
    return made;
}

// Adds without checking for an id that is already there; Own asks ContainsKey beforehand.
void DynamicMasterOrnamentTalentBuffCreator::CreateDynamicMasterData(const Buffs& buffs,
                                                                     const std::string& ornamentId,
                                                                     const Talent& talent, int rank,
                                                                     int maxRankLv) const {
    for (auto& buff : CreateOrnamentStatusBuffs(buffs, ornamentId, talent, rank, maxRankLv))
        _buffMaster.AddDynamic(std::move(buff));
}

// A copy without a talent counts as having a default one. The type is written data::Talent because
// the member of the same name hides it here.
IUserRawOrnamentBuff::IUserRawOrnamentBuff(const UserOrnament& ornament)
    : MasterId(ornament.OrnamentId),
      OrnamentId(ornament.Id),
      Rank(ornament.Rank),
      Talent(ornament.Talent.value_or(data::Talent())) {}
// Friends' copies of one ornament share an id when talent level, rank and highest level agree.
// They can share the row too, since their values are then equal.
IUserRawOrnamentBuff::IUserRawOrnamentBuff(const UserFriendOrnament& ornament)
    : MasterId(ornament.OrnamentId),
      OrnamentId(ornament.OrnamentId),
      Rank(ornament.Rank),
      Talent(ornament.Talent.value_or(data::Talent())) {}

// Looks up by MasterId, because OrnamentId may be the id of a user's copy, which is no key of this
// table.
const Ornament& IUserRawOrnamentBuff::GetOrnament() const {
    return *Master<OrnamentMasterData>().Get(MasterId);
}
BuffMasterData& IUserRawOrnamentBuff::BuffMaster() const { return Master<data::BuffMasterData>(); }
std::vector<const MaxLevel*> IUserRawOrnamentBuff::MaxLevels() const {
    const int rarity = GetOrnament().Rarity;
    return Master<MaxLevelMasterData>().GetAll().Where(
        [&](const auto& row) { return row.Type == EnumVignetteItemType::Ornament && row.Rarity == rarity; });
}

// Takes the level of the row with the highest rank, whatever rank the copy itself has: rows of
// rank 1 to level 20 and rank 3 to level 40 give 40. Without rows it is 1, which leads to a single
// effect value.
int OrnamentBuffsExtension::GetMaxRankLevel(const IUserRawOrnamentBuff& ornament) {
    const MaxLevel* highest = nullptr;
    for (const auto* row : ornament.MaxLevels()) {
        if (!highest || row->Rank > highest->Rank) highest = row;
    }
    return highest ? highest->Level : 1;
}

// Status buffs become the copy's own rows, made when the table lacks them; others stay what they are.
static OrnamentBuffsExtension::Buffs Own(const IUserRawOrnamentBuff& ornament,
                                         OrnamentBuffsExtension::Buffs buffs) {
    if (!buffs) return buffs;
    const int maxRankLv = OrnamentBuffsExtension::GetMaxRankLevel(ornament);
    const DynamicMasterOrnamentTalentBuffCreator creator(ornament.BuffMaster());
    for (auto& buff : *buffs) {
        // Other buffs keep their pointer to the original row.
        if (!buff->IsStatusBuff()) continue;
        const auto id = creator.GenerateDynamicBuffId(buff->BuffId, ornament.OrnamentId,
                                                      ornament.Talent.GetTalentLv(buff->EffectType),
                                                      ornament.Rank, maxRankLv);
        // Repeated calls for the same copy reuse the row made the first time.
        if (!ornament.BuffMaster().ContainsKey(id))
            creator.CreateDynamicMasterData({buff}, ornament.OrnamentId, ornament.Talent, ornament.Rank,
                                            maxRankLv);
        // Swaps the entry for the copy's row, so the list keeps its order and length.
        buff = ornament.BuffMaster().Get(id);
    }
    return buffs;
}

static OrnamentBuffsExtension::Ids IdsOf(const OrnamentBuffsExtension::Buffs& buffs) {
    if (!buffs) return std::nullopt;
    std::vector<std::string> ids;
    for (const auto* buff : *buffs) ids.push_back(buff->BuffId);
    return ids;
}

OrnamentBuffsExtension::Buffs OrnamentBuffsExtension::GetOrCreateBuffWithTalent(
    const IUserRawOrnamentBuff& ornament) {
    return Own(ornament, ornament.GetOrnament().GetBuffAll(ornament.Rank));
}
// Asking for ids also creates missing rows, so that each id returned can be looked up in the buff
// table.
OrnamentBuffsExtension::Ids OrnamentBuffsExtension::GetBuffIdsWithTalent(
    const IUserRawOrnamentBuff& ornament) {
    return IdsOf(GetOrCreateBuffWithTalent(ornament));
}
OrnamentBuffsExtension::Buffs OrnamentBuffsExtension::GetOrCreateAdditionalBuffWithTalent(
    const IUserRawOrnamentBuff& ornament, const OrnamentAdditionalBuffConditionParam& conditionParam) {
    return Own(ornament, ornament.GetOrnament().GetAdditionalBuffAll(conditionParam, ornament.Rank));
}
OrnamentBuffsExtension::Ids OrnamentBuffsExtension::GetAdditionalBuffIdsWithTalent(
    const IUserRawOrnamentBuff& ornament, const OrnamentAdditionalBuffConditionParam& conditionParam) {
    return IdsOf(GetOrCreateAdditionalBuffWithTalent(ornament, conditionParam));
}

// Unlike the pointer path, no buffs at all and an empty list both come back as an empty vector.
static std::vector<Buff> ValuesOf(const IUserRawOrnamentBuff& ornament,
                                  const OrnamentBuffsExtension::Buffs& buffs) {
    std::vector<Buff> own;
    if (!buffs) return own;
    const int maxRankLv = OrnamentBuffsExtension::GetMaxRankLevel(ornament);
    for (const auto* buff : *buffs) {
        own.push_back(buff->IsStatusBuff()
                          ? WithTalent(*buff, ornament.OrnamentId, ornament.Talent, ornament.Rank, maxRankLv)
                          : *buff);
    }
    return own;
}

std::vector<Buff> OrnamentBuffsExtension::GetBuffWithTalent(const IUserRawOrnamentBuff& ornament) {
    return ValuesOf(ornament, ornament.GetOrnament().GetBuffAll(ornament.Rank));
}
std::vector<Buff> OrnamentBuffsExtension::GetAdditionalBuffWithTalent(
    const IUserRawOrnamentBuff& ornament, const OrnamentAdditionalBuffConditionParam& conditionParam) {
    return ValuesOf(ornament, ornament.GetOrnament().GetAdditionalBuffAll(conditionParam, ornament.Rank));
}

}  // namespace game::data
