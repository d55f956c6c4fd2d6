#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/record/Enum.h"

namespace game::data {

// Who in a party gets an effect of the leader's skill.
struct OrganizationCondition {
    INNER_ENUM(ConditionType, None, Tribe, Style, Rank, RankOver, RankLess, TotalRankOver, TotalRankLess,
               Rarity, RarityOver, RarityLess, AttackType, MaxHpOver, MaxHpLess, AttackOver, AttackLess,
               DefenseOver, DefenseLess, SpeedOver, SpeedLess, WisdomOver, WisdomLess, LuckOver, LuckLess,
               Leader, SubMember, Position);

    struct IConditionCheckCharacter {
        virtual ~IConditionCheckCharacter() = default;
        virtual const std::string& TribeId() const = 0;
        virtual const std::string& StyleId() const = 0;
        virtual int Rank() const = 0;
        virtual int Rarity() const = 0;
        virtual int64_t CalcMaxHP() const = 0;
        virtual int CalcAttack() const = 0;
        virtual int CalcDefense() const = 0;
        virtual int CalcWisdom() const = 0;
        virtual int CalcLuck() const = 0;
        virtual int CalcSpeed() const = 0;
    };

    // "Over" and "Less" include the value itself. AttackType and Position can't be checked: they throw.
    static bool CheckOrganizationCondition(ConditionType conditionType, const std::string& conditionValue,
                                           const IConditionCheckCharacter& targetCharacter, bool isLeader,
                                           int totalRank);
};

}  // namespace game::data
