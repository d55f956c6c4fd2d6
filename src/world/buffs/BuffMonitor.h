#pragma once

#include "platform/collection/HashMap.h"
#include "platform/object/Implements.h"
#include "world/buffs/IBuffModule.h"

namespace game::data {
struct IBaseObjectStatus;
}

namespace game::world {

ENUM(MonitorFlag, MatchReverse = 1);
// What can be compared. The kinds of both lists share one row of numbers.
ENUM(MonitorType_Base, Double, Long, BuffValue);
ENUM(MonitorType_Character, HP = 1000, MaxHP, HPRate);

struct BuffMonitorComparisonValue {
    std::optional<double> Value_Double;
    std::optional<int64_t> Value_Long;

    double CastDouble() const { return Value_Double.value_or(static_cast<double>(Value_Long.value_or(0))); }
    int64_t CastLong() const { return Value_Long.value_or(MultiValue::ToNearestLong(CastDouble())); }
};

// One side of a condition, as far as it is known.
struct BuffMonitorTypeValue {
    std::optional<int64_t> Type;
    std::optional<BuffMonitorComparisonValue> ComparisonValue;
    bool IsFinal = false;  // otherwise the value is read again for each check

    static BuffMonitorTypeValue None() { return {{}, {}, true}; }  // never has a value
    // Has none yet.
    template <class Kind>
    static BuffMonitorTypeValue Create_Type(Kind type) {
        return {static_cast<int64_t>(type)};
    }
    template <class Kind>
    static BuffMonitorTypeValue Create_ComparisonValue(Kind type, BuffMonitorComparisonValue value) {
        return {static_cast<int64_t>(type), value};
    }
    template <class Kind>
    static BuffMonitorTypeValue Create_ComparisonValueWithCache(Kind type, BuffMonitorComparisonValue value) {
        return {static_cast<int64_t>(type), value, true};
    }
    bool IsNone() const { return IsFinal && !ComparisonValue; }
};

// The condition of one buff, read from its parameters once.
struct BuffMonitorCacheBasicData {
    std::string TypeString_Left, TypeString_Right;
    std::string ValueString_Left, ValueString_Right;
    std::string OperatorString;
    BuffMonitorTypeValue Value_Left, Value_Right;
    MonitorFlag Flags{};

    bool IsEmpty() const;  // always holds
};
class BuffMonitorCache {
public:
    std::optional<BuffMonitorCacheBasicData> BasicCache;
};

// Judges conditions such as "the value of buff B1 is above 3". What can't be read, or is missing, doesn't
// hold.
class BuffMonitor_Base : public Object, public Implements<IBuffMonitorObserver> {
public:
    void Setup(Ptr<IBuffModule> module) { _module = std::move(module); }
    const Ptr<IBuffModule>& Module() const { return _module; }

    MonitorCondition CheckRegistrationCondition(IBuffMonitorTarget& target) override;

protected:
    // Type: the side's kind, when an earlier check found it.
    virtual BuffMonitorTypeValue GetComparisonValue(const std::string& typeString,
                                                    const std::string& valueString,
                                                    std::optional<int64_t> type) const;
    template <class Kind>
    static std::optional<Kind> GetEnumWithHint(const std::string& text, std::optional<int64_t> type) {
        return type ? std::optional(static_cast<Kind>(*type)) : TryParseEnum<Kind>(text);
    }

private:
    bool Compare(BuffMonitorCacheBasicData& condition) const;

    Ptr<IBuffModule> _module;
};

// Knows the character's HP as well.
class BuffMonitor_Character : public BuffMonitor_Base {
public:
    // The status outlives the monitor.
    explicit BuffMonitor_Character(const data::IBaseObjectStatus& characterStatus)
        : _characterStatus(characterStatus) {}
    const data::IBaseObjectStatus& CharacterStatus() const { return _characterStatus; }

protected:
    BuffMonitorTypeValue GetComparisonValue(const std::string& typeString, const std::string& valueString,
                                            std::optional<int64_t> type) const override;

private:
    const data::IBaseObjectStatus& _characterStatus;
};

}  // namespace game::world
