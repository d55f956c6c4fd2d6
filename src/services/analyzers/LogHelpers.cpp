/*
 * Builds the property groups that events carry for characters, ornaments and whole teams. Each Add
 * method takes its target by value, merges one group into it through Union and returns it, so
 * calls are chained with std::move. GetTeamLog looks up every placement in the player's data, sums
 * the status of all and nests a map for each member and ornament. GetFormationLog calls it without
 * a battle log, AddTotalResultLog with one. A missing record, a clash of keys or a sum that
 * doesn't fit throws, so no partial map is returned.
 */
#include "services/analyzers/LogHelpers.h"

#include <cmath>

#include "data/master/OrnamentBuffs.h"
#include "data/records/BattleLog.h"
#include "data/records/UserFormation.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserDataManager.h"
#include "framework/math/MathUtility.h"
#include "platform/text/Text.h"

namespace game::services {

namespace {

using Parameter = CharacterLogHelper::Parameter;
using Placements = std::vector<data::UserFormation::Placement>;

// Hp is summed as int64_t and the other values as int, so the limit depends on the field. With
// int, 2147483647 + 1 throws here, where a plain signed addition would be undefined.
template <class Number>
Number CheckedSum(Number a, Number b) {
    Number sum;
    if (__builtin_add_overflow(a, b, &sum))
        throw OverflowException("The sum of a team's status is too large");
    return sum;
}

// Lists and maps are made anew for each event, so two of them are never the same.
bool IsSameValue(const Value& a, const Value& b) {
    // The kinds are compared first, so values of different kinds count as different whatever they
    // hold.
    return a.GetKind() == b.GetKind() && a.GetKind() != Value::Kind::List &&
           a.GetKind() != Value::Kind::Map && a == b;
}

// Level is left out, as each caller sends it under a key of its own. The keys are the same for a
// character, an ornament and a team, so each status needs a map of its own: Union would throw on
// differing values.
PropertyMap StatusMap(const Parameter& status) {
    return {{"hp", status.Hp},       {"attack", status.Attack}, {"defense", status.Defense},
            {"speed", status.Speed}, {"wise", status.Wisdom},   {"luck", status.Luck}};
}

// Throws std::bad_optional_access when the talent is empty, so every character and ornament that
// is logged must have one.
PropertyMap TalentMap(const std::optional<data::Talent>& talent) {
    const auto& t = talent.value();
    return {{"hp_talent", t.Hp},       {"attack_talent", t.Attack}, {"defense_talent", t.Defense},
            {"speed_talent", t.Speed}, {"wise_talent", t.Wisdom},   {"luck_talent", t.Luck}};
}

// Gives the ids as one text joined by commas. The text is empty both when the master data has no
// valid trigger and when the lookup gives no ids.
std::string OrnamentSkills(const data::UserOrnament& ornament) {
    const auto& trigger = ornament.MasterData().AdditionalBuffTriggerParam;
    if (!trigger.IsValid()) return {};
    const auto ids = data::OrnamentBuffsExtension::GetAdditionalBuffIdsWithTalent(
        data::IUserRawOrnamentBuff(ornament),
        data::OrnamentAdditionalBuffConditionParamExtension::ToMatchCondition(trigger));
    return ids ? Join(*ids, ",") : std::string();
}

// Turns a missing record into an exception, so callers get a reference and need no check for null.
const data::UserCharacter& FindCharacter(const std::string& uniqueId) {
    const auto character = data::UserDataManager::GetInstance()->UserCharacterData.Get(uniqueId);
    if (!character) throw KeyNotFoundException("There is no character '" + uniqueId + "'");
    return *character;
}
// A placement whose ornament is gone therefore stops the log of the whole team, rather than being
// skipped.
const data::UserOrnament& FindOrnament(const std::string& uniqueId) {
    const auto ornament = data::UserDataManager::GetInstance()->UserOrnamentData.Get(uniqueId);
    if (!ornament) throw KeyNotFoundException("There is no ornament '" + uniqueId + "'");
    return *ornament;
}

// The four groups have no key in common, so their order doesn't matter for Union.
PropertyMap AddDetails(PropertyMap target, const data::UserCharacter& character) {
    using Helper = CharacterLogHelper;
    target = Helper::AddCharacterLog(std::move(target), character);
    target = Helper::AddParameterLog(std::move(target), character);
    target = Helper::AddTalentLog(std::move(target), character);
    return Helper::AddFavoriteLog(std::move(target), character);
}

// Starts from an empty map, so nothing can clash with the keys of another ornament. The index
// counts from 0 among the ornaments alone.
PropertyMap GetOrnamentLog(const data::UserOrnament& ornament, int index) {
    using Helper = OrnamentLogHelper;
    auto map = Helper::AddOrnamentPositionLog({}, ornament, index);
    map = Helper::AddOrnamentLog(std::move(map), ornament);
    map = Helper::AddParameterLog(std::move(map), ornament);
    return Helper::AddTalentLog(std::move(map), ornament);
}

// What a battle adds to a member; nothing to one whose hit points it doesn't tell.
PropertyMap AddBattleLog(PropertyMap member, int position, const data::InGameLog* log) {
    // With three entries in RemainingMemberHp, positions 0 to 2 get their hit points and position
    // 3 comes back unchanged. The check must stay ahead of the access below.
    if (!log || position >= static_cast<int>(log->RemainingMemberHp.size())) return member;
    return Union(
        std::move(member),
        {{"num_skill_attack", 0}, {"total_damage", 0}, {"hp_left", log->RemainingMemberHp[position]}});
}

// The part that every log of a team has; after a battle with its result.
PropertyMap GetTeamLog(const data::UserFormation& formation, const data::InGameLog* log) {
    const auto characters = formation.CharacterPlacements();
    const auto ornaments = formation.OrnamentPlacements();
    const auto leaderId = formation.Leader().TargetUniqueId;

    std::vector<Parameter> parts;
    Value::List members, pieces;
    for (int i = 0; const auto& placement : characters) {
        const auto& character = FindCharacter(placement.TargetUniqueId);
        parts.push_back(CharacterLogHelper::GetCharacterParameter(character));
        // The leader is left out because leader_info holds it, but its status is already in parts
        // and i still moves on. With the leader at index 0, the first entry of members has
        // chara_position 1.
        if (placement.TargetUniqueId != leaderId) {
            auto member = AddDetails(CharacterLogHelper::AddCharaPositionLog({}, character, i), character);
            members.push_back(AddBattleLog(std::move(member), i, log));
        }
        ++i;
    }
    for (int i = 0; const auto& placement : ornaments) {
        const auto& ornament = FindOrnament(placement.TargetUniqueId);
        parts.push_back(OrnamentLogHelper::GetOrnamentParameter(ornament));
        pieces.push_back(GetOrnamentLog(ornament, i++));
    }
    // Characters and ornaments are summed together, the leader included. An empty team gives
    // zeros.
    const Parameter total(parts);
    auto totalInfo = StatusMap(total);
    if (log) {
        totalInfo = Union(std::move(totalInfo), {{"num_special_attack", 0},
                                                 {"num_skill_attack", 0},
                                                 {"total_damage", 0},
                                                 {"hp_left", log->RemainingTeamHp}});
    }
    const auto& leader = FindCharacter(leaderId);
    // The average level counts ornaments as well as characters. Levels 10, 20 and 25 sum to 55,
    // and 55 / 3 gives 18, as the integer division drops the fraction before the conversion to
    // float below. The check for an empty team avoids a division by zero, and the cast of the size
    // keeps the division signed.
    const int level = parts.empty() ? 0 : total.Level / static_cast<int>(parts.size());

    // The number of characters counts all placements, so it includes a leader that chara_info
    // leaves out.
    PropertyMap map{{"total_info", std::move(totalInfo)},
                    {"chara_num", static_cast<int>(characters.size())},
                    {"ornament_num", static_cast<int>(ornaments.size())},
                    {"team_level", MathUtility::SafeFloatToInt(static_cast<float>(level))},
                    {"leader_info",
                     AddBattleLog(AddDetails(CharacterLogHelper::AddLeaderLog({}, leader), leader), 0, log)}};
    // An empty list is not sent at all: a team of just the leader has no chara_info key.
    if (!members.empty()) map["chara_info"] = std::move(members);
    if (!pieces.empty()) map["ornament_info"] = std::move(pieces);
    return map;
}

}  // namespace

// A key that both maps have is accepted only with an equal simple value: hp 5 with hp 5 keeps one
// entry, hp 5 with hp 6 throws. As the target is taken by value, a throw leaves the caller's map
// as it was, unless it was moved in.
PropertyMap Union(PropertyMap target, const PropertyMap& added) {
    for (const auto& [key, value] : added) {
        const auto* present = target.Find(key);
        if (!present) {
            target[key] = value;
        } else if (!IsSameValue(*present, value)) {
            throw ArgumentException("The event has two values for " + key);
        }
    }
    return target;
}

// The sums start from the zeros of the field initialisers. Level is a sum too, which GetTeamLog
// divides afterwards.
CharacterLogHelper::Parameter::Parameter(std::span<const Parameter> parts) {
    for (const auto& part : parts) {
        Hp = CheckedSum(Hp, part.Hp);
        Attack = CheckedSum(Attack, part.Attack);
        Defense = CheckedSum(Defense, part.Defense);
        Speed = CheckedSum(Speed, part.Speed);
        Wisdom = CheckedSum(Wisdom, part.Wisdom);
        Luck = CheckedSum(Luck, part.Luck);
        Level = CheckedSum(Level, part.Level);
    }
}

// The leader has key names of its own and no position, unlike the members in AddCharaPositionLog.
PropertyMap CharacterLogHelper::AddLeaderLog(PropertyMap target, const data::UserCharacter& character) {
    return Union(std::move(target), {{"leader_id", character.CharacterId}, {"userleader_id", character.Id}});
}
PropertyMap CharacterLogHelper::AddCharaPositionLog(PropertyMap target, const data::UserCharacter& character,
                                                    int index) {
    return Union(
        std::move(target),
        {{"chara_position", index}, {"chara_id", character.CharacterId}, {"userchara_id", character.Id}});
}
// Level, rank and skill come from the player's record, the rarity from its master data and the
// leader skill from the character behind its variant.
PropertyMap CharacterLogHelper::AddCharacterLog(PropertyMap target, const data::UserCharacter& character) {
    return Union(std::move(target),
                 {{"chara_level", character.Level},
                  {"chara_rarity", character.MasterData().Rarity},
                  {"chara_rank", character.Rank},
                  {"chara_skill", character.SkillId},
                  {"chara_leader_skill", character.CharacterVariant().GetCharacter().LeaderSkillId}});
}
PropertyMap CharacterLogHelper::AddParameterLog(PropertyMap target, const data::UserCharacter& character) {
    return Union(std::move(target), StatusMap(GetCharacterParameter(character)));
}
PropertyMap CharacterLogHelper::AddTalentLog(PropertyMap target, const data::UserCharacter& character) {
    return Union(std::move(target), TalentMap(character.Talent));
}
// GetFormationLog uses the same key for the team, so the character's value must stay in a nested
// map, or differing values would throw.
PropertyMap CharacterLogHelper::AddFavoriteLog(PropertyMap target, const data::UserCharacter& character) {
    return Union(std::move(target), {{"is_fav", character.Favorite()}});
}

// The status comes from the record's calculations, while the level is copied as it is so that a
// team can sum it.
Parameter CharacterLogHelper::GetCharacterParameter(const data::UserCharacter& character) {
    Parameter status;
    status.Hp = character.CalcMaxHP();
    status.Attack = character.CalcAttack();
    status.Defense = character.CalcDefense();
    status.Speed = character.CalcSpeed();
    status.Wisdom = character.CalcWisdom();
    status.Luck = character.CalcLuck();
    status.Level = character.Level;
    return status;
}

PropertyMap OrnamentLogHelper::AddOrnamentPositionLog(PropertyMap target, const data::UserOrnament& ornament,
                                                      int index) {
    return Union(std::move(target), {{"ornament_position", index},
                                     {"ornament_id", ornament.OrnamentId},
                                     {"userornament_id", ornament.Id}});
}
PropertyMap OrnamentLogHelper::AddOrnamentLog(PropertyMap target, const data::UserOrnament& ornament) {
    return Union(std::move(target), {{"ornament_level", ornament.Level},
                                     {"ornament_rarity", ornament.MasterData().Rarity},
                                     {"ornament_rank", ornament.Rank},
                                     {"ornament_skill", OrnamentSkills(ornament)}});
}
PropertyMap OrnamentLogHelper::AddParameterLog(PropertyMap target, const data::UserOrnament& ornament) {
    return Union(std::move(target), StatusMap(GetOrnamentParameter(ornament)));
}
PropertyMap OrnamentLogHelper::AddTalentLog(PropertyMap target, const data::UserOrnament& ornament) {
    return Union(std::move(target), TalentMap(ornament.Talent));
}

// The level is set before the buffs are looked up, so an ornament without buffs still counts in
// the team's average, with zeros for the rest.
Parameter OrnamentLogHelper::GetOrnamentParameter(const data::UserOrnament& ornament) {
    Parameter status;
    status.Level = ornament.Level;
    const auto buffs =
        data::OrnamentBuffsExtension::GetOrCreateBuffWithTalent(data::IUserRawOrnamentBuff(ornament));
    if (!buffs) return status;
    // Each value is cut to a whole number, so 12.9 becomes 12. Effects of other types are passed
    // over, and a later buff of the same type replaces the earlier one.
    for (const auto* buff : *buffs) {
        const double value = buff->GetEffectValue(ornament.Level);
        const auto& type = buff->EffectType;
        if (type == "Status_MaxHP") status.Hp = static_cast<int64_t>(value);
        if (type == "Status_Attack") status.Attack = static_cast<int>(value);
        if (type == "Status_Defense") status.Defense = static_cast<int>(value);
        if (type == "Status_Speed") status.Speed = static_cast<int>(value);
        if (type == "Status_Wisdom") status.Wisdom = static_cast<int>(value);
        if (type == "Status_Luck") status.Luck = static_cast<int>(value);
    }
    return status;
}

// The null battle log keeps the hit points left and the other battle figures out of the map.
PropertyMap FormationLogHelper::GetFormationLog(const data::UserFormation& data) {
    return Union(
        {{"team_no", data.FormationNo}, {"team_type", data.Leader().Type}, {"is_fav", data.Favorite()}},
        GetTeamLog(data, nullptr));
}
// Works once for each target: total_info is a map, which Union never takes as equal, so adding a
// second team throws.
PropertyMap FormationLogHelper::AddFormationLog(PropertyMap target, const data::UserFormation& data) {
    return Union(std::move(target), GetFormationLog(data));
}
// Leaves out the team's number, type and favorite flag. It clashes on total_info with a target
// that already went through AddFormationLog.
PropertyMap FormationLogHelper::AddTotalResultLog(PropertyMap target, const data::UserFormation& data,
                                                  const data::InGameLog& log) {
    return Union(std::move(target), GetTeamLog(data, &log));
}

}  // namespace game::services
