/*
 * Decides whether one character meets one condition, in two steps. The first switch settles what
 * needs no number, from the leader flag or by comparing ids as text; the rest goes on to have its
 * value parsed and compared in the second switch. A new numeric condition needs a case only in the
 * second.
 */
#include "data/definition/OrganizationCondition.h"

#include "platform/object/Exception.h"
#include "platform/text/Number.h"

namespace game::data {

bool OrganizationCondition::CheckOrganizationCondition(ConditionType conditionType,
                                                       const std::string& conditionValue,
                                                       const IConditionCheckCharacter& targetCharacter,
                                                       bool isLeader, int totalRank) {
    using enum ConditionType;
    switch (conditionType) {
        case None:
            // Answered before any parsing, so the value may be empty or any text; the same holds
            // for Leader and SubMember.
            return true;
        case Leader:
            return isLeader;
        case SubMember:
            return !isLeader;
        case Tribe:
            return targetCharacter.TribeId() == conditionValue;
        case Style:
            return targetCharacter.StyleId() == conditionValue;
        case AttackType:
        case Position:
            // Thrown whatever the character or value, so callers must keep these two types away or
            // catch the exception.
            throw Exception("This condition can't be checked: " + EnumText(conditionType));
        default:
            break;
    }

    const auto value = TryParse<int>(conditionValue);
    // A value that can't be read as an int fails the condition, for "Less" as well as "Over".
    if (!value) return false;
    switch (conditionType) {
        case Rank:
            return targetCharacter.Rank() == *value;
        case RankOver:
            // With the value "3", a character of rank 3 meets Rank, RankOver and RankLess alike.
            return targetCharacter.Rank() >= *value;
        case RankLess:
            return targetCharacter.Rank() <= *value;
        case TotalRankOver:
            // Compares the caller's total; the character's own rank plays no part.
            return totalRank >= *value;
        case TotalRankLess:
            return totalRank <= *value;
        case Rarity:
            return targetCharacter.Rarity() == *value;
        case RarityOver:
            return targetCharacter.Rarity() >= *value;
        case RarityLess:
            return targetCharacter.Rarity() <= *value;
        case MaxHpOver:
            return targetCharacter.CalcMaxHP() >= *value;
        case MaxHpLess:
            return targetCharacter.CalcMaxHP() <= *value;
        case AttackOver:
            return targetCharacter.CalcAttack() >= *value;
        case AttackLess:
            return targetCharacter.CalcAttack() <= *value;
        case DefenseOver:
            return targetCharacter.CalcDefense() >= *value;
        case DefenseLess:
            return targetCharacter.CalcDefense() <= *value;
        case SpeedOver:
            return targetCharacter.CalcSpeed() >= *value;
        case SpeedLess:
            return targetCharacter.CalcSpeed() <= *value;
        case WisdomOver:
            return targetCharacter.CalcWisdom() >= *value;
        case WisdomLess:
            return targetCharacter.CalcWisdom() <= *value;
        case LuckOver:
            return targetCharacter.CalcLuck() >= *value;
        case LuckLess:
            return targetCharacter.CalcLuck() <= *value;
        default:
            // A type with no case in either switch ends here, and the condition counts as not met.
            return false;
    }
}

}  // namespace game::data
