/*
 * Decides whether a buff's condition holds by comparing two sides with an operator. The condition
 * is read from the parameters on the first check and kept in the target's cache. Each side is then
 * turned into a value by GetComparisonValue, where fixed numbers are kept for good, while buff
 * values and HP are read again at each check. The character monitor tries its own kinds first and
 * leaves the rest to the base.
 */
#include "world/buffs/BuffMonitor.h"

#include "data/definition/ExParam.h"
#include "data/definition/ObjectStatus.h"
#include "framework/math/EnumFlag.h"
#include "framework/math/Flags.h"
#include "framework/text/TextParameters.h"
#include "platform/text/Number.h"
#include "world/buffs/BuffCollection.h"
#include "world/buffs/BuffContainer.h"

namespace game::world {

bool BuffMonitorCacheBasicData::IsEmpty() const {
    // Flags don't count, so a condition made of flags alone is still empty.
    return TypeString_Left.empty() && TypeString_Right.empty() && ValueString_Left.empty() &&
           ValueString_Right.empty() && OperatorString.empty();
}

static BuffMonitorCacheBasicData ReadCondition(const data::KVExParam& param) {
    using Key = BuffConstants::BuffExParamKey;
    BuffMonitorCacheBasicData condition;
    condition.TypeString_Left = param.GetParam_String(Key::Monitor_LeftType, "");
    condition.TypeString_Right = param.GetParam_String(Key::Monitor_RightType, "");
    condition.ValueString_Left = param.GetParam_String(Key::Monitor_LeftValue, "");
    condition.ValueString_Right = param.GetParam_String(Key::Monitor_RightValue, "");
    condition.OperatorString = param.GetParam_String(Key::Monitor_Operator, "");
    condition.Flags = EvalEnumFlag<MonitorFlag>(param.GetParam_String(Key::Monitor_Flags, ""));
    return condition;
}

MonitorCondition BuffMonitor_Base::CheckRegistrationCondition(IBuffMonitorTarget& target) {
    const auto* param = target.ExParam();
    // Without a module or parameters the answer is Mismatch, even where the condition would be
    // reversed.
    if (!_module || !param) return MonitorCondition::Mismatch;

    auto& condition = target.MonitorCache().BasicCache;
    // Read once per cache: later changes to the parameters have no effect while it is filled.
    if (!condition) condition = ReadCondition(*param);
    const bool isReversed = HasAny(condition->Flags, MonitorFlag::MatchReverse);
    const bool isMatch = condition->IsEmpty() || Compare(*condition);
    // The reversal covers the whole result: with MatchReverse an empty condition is a mismatch,
    // and one that can't be read is a match.
    return isMatch != isReversed ? MonitorCondition::Match : MonitorCondition::Mismatch;
}

bool BuffMonitor_Base::Compare(BuffMonitorCacheBasicData& condition) const {
    if (condition.TypeString_Left.empty() || condition.TypeString_Right.empty()) return false;
    auto& left = condition.Value_Left;
    auto& right = condition.Value_Right;
    // Type carries the kind found earlier, so a side that isn't final is read again without
    // parsing its name.
    if (!left.IsFinal)
        left = GetComparisonValue(condition.TypeString_Left, condition.ValueString_Left, left.Type);
    if (!right.IsFinal)
        right = GetComparisonValue(condition.TypeString_Right, condition.ValueString_Right, right.Type);
    if (!left.ComparisonValue || !right.ComparisonValue) return false;

    const auto& x = *left.ComparisonValue;
    const auto& y = *right.ComparisonValue;
    // Two integers are compared as such, since a double can't hold all of them above 2^53.
    // Otherwise both become doubles: the integer 3 meets a buff value of 3.5 as 3.0.
    if (x.Value_Long && y.Value_Long)
        return CompareValue(*x.Value_Long, condition.OperatorString, *y.Value_Long);
    return CompareValue(x.CastDouble(), condition.OperatorString, y.CastDouble());
}

BuffMonitorTypeValue BuffMonitor_Base::GetComparisonValue(const std::string& typeString,
                                                          const std::string& valueString,
                                                          std::optional<int64_t> type) const {
    const auto kind = GetEnumWithHint<MonitorType_Base>(typeString, type);
    if (kind == MonitorType_Base::BuffValue) {
        const auto buff = _module->GetBuffContainerFirst(BuffId(valueString));
        // Keeps the kind but isn't final: the buff may come later, and the next check looks for it
        // again.
        if (!buff) return BuffMonitorTypeValue::Create_Type(*kind);
        return BuffMonitorTypeValue::Create_ComparisonValue(*kind,
                                                            {buff->QueryCurrentValue().Value_Double0, {}});
    }
    if (kind == MonitorType_Base::Long) {
        if (const auto number = TryParse<int64_t>(valueString))
            return BuffMonitorTypeValue::Create_ComparisonValueWithCache(*kind, {{}, number});
    }
    if (kind == MonitorType_Base::Double) {
        if (const auto number = TryParse<double>(valueString))
            return BuffMonitorTypeValue::Create_ComparisonValueWithCache(*kind, {number, {}});
    }
    // An unknown kind or an unreadable number ends up here. None is final, so that side isn't
    // tried again and the comparison stays false.
    return BuffMonitorTypeValue::None();
}

BuffMonitorTypeValue BuffMonitor_Character::GetComparisonValue(const std::string& typeString,
                                                               const std::string& valueString,
                                                               std::optional<int64_t> type) const {
    // The hint may be a number from the base list. It then matches none of the kinds here, which
    // start at 1000, and goes on to the base unchanged.
    const auto kind = GetEnumWithHint<MonitorType_Character>(typeString, type);
    const auto hp = _characterStatus.HP();
    const auto maxHP = _characterStatus.MaxHP();
    if (kind == MonitorType_Character::HP)
        return BuffMonitorTypeValue::Create_ComparisonValue(*kind, {{}, hp});
    if (kind == MonitorType_Character::MaxHP)
        return BuffMonitorTypeValue::Create_ComparisonValue(*kind, {{}, maxHP});
    if (kind == MonitorType_Character::HPRate) {
        // A fraction, not a percentage: 30 of 120 HP gives 0.25. A maximum below 1 gives 0 and
        // avoids a division by zero.
        const double rate = maxHP < 1 ? 0 : static_cast<double>(hp) / static_cast<double>(maxHP);
        return BuffMonitorTypeValue::Create_ComparisonValue(*kind, {rate, {}});
    }
    return BuffMonitor_Base::GetComparisonValue(typeString, valueString, type);
}

}  // namespace game::world
