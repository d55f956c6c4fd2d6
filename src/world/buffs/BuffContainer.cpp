/*
 * Carries a single buff: what it is worth, how long it lasts, which group and category it belongs
 * to, and the children that end with it. The constructor takes its settings from the creation
 * parameters and then from the buff's row, and the Setup methods may override them afterwards.
 * BuffCollection then drives it: OnRegister starts its clock, Update checks its ranges, and
 * OnUnregister and OnDestroyed close it down in that order. Where the row has statements, the
 * current value is computed from them on each query, and they may read other buffs of the same
 * owner.
 */
#include "world/buffs/BuffContainer.h"

#include <algorithm>

#include "data/definition/BuffEvalValue.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/BuffRows.h"
#include "framework/core/TimeEx.h"
#include "framework/math/Flags.h"
#include "world/buffs/BuffCollection.h"
#include "world/buffs/BuffUtility.h"

namespace game::world {

BuffContainer_Base::BuffContainer_Base(const BuffContainerCreateBasicParam& basicParam,
                                       std::optional<BuffEffectData> effect, RawBuffValue value)
    : _agent(basicParam.Agent),
      _module(basicParam.Module),
      _uniqueId(basicParam.Param.UniqueId),
      _id(basicParam.Param.Id),
      _createId(basicParam.Param.CreateId),
      _buffInfo(basicParam.Param.BuffInfo),
      _effect(std::move(effect)),
      _value(value),
      _flags(basicParam.Flags),
      _skillRange(basicParam.Param.SkillRange),
      _agentRange(basicParam.Param.AgentRange) {
    SetKey(basicParam.Keys);
    // The row comes from the parameters, else from the master data by id, else it is the empty
    // one. The pointer is therefore never null, and the methods below use it without asking.
    if (!_buffInfo) _buffInfo = data::Master<data::BuffMasterData>().Get(_id.Raw());
    if (!_buffInfo) _buffInfo = &data::Buff::Empty;
    if (!_buffInfo->IsEmpty()) SetupFromBuffInfo();
}

// Overrides the value that the constructor was given, and the keys if the row names some. The list
// of keywords goes before the single text; with neither, the keys from the parameters stay.
void BuffContainer_Base::SetupFromBuffInfo() {
    _value = {_buffInfo->GetEffectValue(_level)};

    const auto& exParam = _buffInfo->ExParam();
    if (const auto list = exParam.GetParam_StringArray(BuffConstants::BuffExParamKey::Base_KeywordArray)) {
        SetKey(BuffKey::ToArray(*list));
    } else if (const auto text = exParam.GetParam_String(BuffConstants::BuffExParamKey::Base_Keyword)) {
        SetKey(BuffUtility::GetKeyFromSplitKeywords(*text));
    }

    if (_effect) {
        const BuffEffectType effectType(_buffInfo->EffectType);
        // A row that names an effect hands over AddMultiply as the fallback for its reflect type;
        // one without an effect hands over only what it has.
        const auto reflectType = effectType.IsEmpty()
                                     ? _buffInfo->GetEffectReflectType()
                                     : _buffInfo->GetEffectReflectType(EffectReflectType::AddMultiply);
        _effect->Set(effectType, reflectType, _buffInfo->GetEffectTime(_level));
    }
    _vfxId = BuffVFXId(_buffInfo->VfxId);
}

// Keys, value and flags that are not given stay as they are. A list of keys that is given but
// empty clears them.
void BuffContainer_Base::Setup(const BuffSetupParam& param) {
    if (param.Keys) SetKey(*param.Keys);
    if (_effect) _effect->Set(param.EffectType, param.EffectReflectType, param.EffectTime);
    if (param.Value) _value = *param.Value;
    if (param.Flags) _flags = *param.Flags;
}

void BuffContainer_Base::SetupFromLevel(std::optional<int> level, BuffSetupParam param) {
    // Stored first, because the time and value below are looked up for this level. Without a level
    // the present one counts.
    if (level) _level = *level;
    if (!_buffInfo->IsEmpty()) {
        // What the caller gave goes before the row.
        if (!param.EffectTime) param.EffectTime = _buffInfo->GetEffectTime(_level);
        if (!param.Value) param.Value = BuffValue{_buffInfo->GetEffectValue(_level)};
    }
    Setup(param);
}

// Replaces the former keys, and a key that is given twice is kept once.
void BuffContainer_Base::SetKey(std::vector<BuffKey> keys) {
    _keys.clear();
    for (const auto& key : keys) BuffUtility::AddOnce(_keys, key);
}
// An empty key leaves the buff with no keys at all.
void BuffContainer_Base::SetKey(BuffKey key) {
    _keys.clear();
    if (!key.IsEmpty()) _keys.push_back(key);
}

void BuffContainer_Base::SetFlags(BuffFlag flags, bool val) { _flags = WithFlags(_flags, flags, val); }
bool BuffContainer_Base::IsFlag(BuffFlag flags) const { return HasAny(_flags, flags); }

float BuffContainer_Base::ElapsedTime() const {
    // A negative start means that the clock is not running, so no time has passed. Started at 12
    // and asked at 15.5, it gives 3.5.
    return _startTime < 0 ? 0 : TimeEx::GamePlayTime() - _startTime;
}
// No value means that the buff does not end by time, and 0 that its time is over. An effect time
// of 10 leaves 6 after 4 seconds, and 0 after 12.
std::optional<float> BuffContainer_Base::EffectTimeLeft() const {
    if (!_effect || _effect->IsPassive()) return std::nullopt;
    // So short a time is over at once, without a look at the clock.
    if (_effect->EffectTime() <= BuffConstants::EffectTime_Min) return 0.0f;
    return std::max(_effect->EffectTime() - ElapsedTime(), 0.0f);
}
// BuffCollection::Update ends a buff for which this is false, so one without an end by time stays
// until something else removes it.
bool BuffContainer_Base::CheckAliveValidation() const {
    const auto left = EffectTimeLeft();
    return !left || *left > 0;
}

// The row's own group goes first. Statuses without one share a default group for good or bad, so a
// new bad status competes with the one in force. Other buffs without a group stand side by side.
BuffGroup BuffContainer_Base::OverwriteGroup() const {
    if (!_buffInfo->OverwriteGroup.empty()) return BuffGroup(_buffInfo->OverwriteGroup);
    switch (GetBuffEffectCategory()) {
        case EnumBuffEffectCategory::BadStatus:
            return BuffConstants::BadStatusOverrideGroup_Default;
        case EnumBuffEffectCategory::GoodStatus:
            return BuffConstants::GoodStatusOverrideGroup_Default;
        default:
            return {};
    }
}
bool BuffContainer_Base::IsValidOverwriteGroup() const {
    return !_buffInfo->IsEmpty() && !OverwriteGroup().IsEmpty();
}
int BuffContainer_Base::Priority() const { return _buffInfo->Priority; }

static bool IsAmong(BuffConstants::Types types, BuffEffectType effectType) {
    return std::ranges::find(types, effectType) != types.end();
}

bool BuffContainer_Base::IsGroupUniqueBuff() const {
    return IsAmong(BuffConstants::GroupUniqueBuffTypes(), BuffEffectType(_buffInfo->EffectType));
}

// The first list that matches decides, so the order of the checks counts. The effect is the row's,
// not the one that Setup may have put into _effect.
EnumBuffEffectCategory BuffContainer_Base::GetBuffEffectCategory() const {
    const BuffEffectType effectType(_buffInfo->EffectType);
    if (IsAmong(BuffConstants::BuffCategoryTypes(), effectType)) return EnumBuffEffectCategory::Buff;
    if (IsAmong(BuffConstants::DebuffCategoryTypes(), effectType)) return EnumBuffEffectCategory::Debuff;
    // Depends on the value at this moment, so the answer can change during the buff's life.
    const auto byValue = CheckValueBuffDebuffCategory(effectType);
    if (byValue != EnumBuffEffectCategory::None) return byValue;
    if (IsAmong(BuffConstants::GoodStatusCategoryTypes(), effectType))
        return EnumBuffEffectCategory::GoodStatus;
    if (IsAmong(BuffConstants::BadStatusCategoryTypes(), effectType))
        return EnumBuffEffectCategory::BadStatus;
    if (IsAmong(BuffConstants::SystemCategoryTypes(), effectType)) return EnumBuffEffectCategory::System;
    return EnumBuffEffectCategory::None;
}

// For what can go up and down: a value that changes nothing counts as good.
EnumBuffEffectCategory BuffContainer_Base::CheckValueBuffDebuffCategory(BuffEffectType effectType) const {
    const bool isMoreGood = IsAmong(BuffConstants::BuffDebuffCategoryTypes(), effectType);
    const bool isLessGood = IsAmong(BuffConstants::InvertBuffDebuffCategoryTypes(), effectType);
    if (!isMoreGood && !isLessGood) return EnumBuffEffectCategory::None;

    // The value that changes nothing: 1 for a factor, 0 for an addition. A multiplying 0.9 is thus
    // a Debuff where more is good, and a Buff where less is good.
    double neutral = 1;
    switch (_buffInfo->GetEffectReflectType().value_or(EffectReflectType::None)) {
        case EffectReflectType::PreAdd:
        case EffectReflectType::PostAdd:
            neutral = 0;
            break;
        case EffectReflectType::StackMultiply:
        case EffectReflectType::AddMultiply:
        case EffectReflectType::AddMultiply_StepBuff:
            break;
        default:
            // Without a usable reflect type the value says nothing, and the caller goes on to the
            // lists of statuses.
            return EnumBuffEffectCategory::None;
    }
    const double value = _value.Value_Double0;
    const bool isBad = isMoreGood ? value < neutral : value > neutral;
    return isBad ? EnumBuffEffectCategory::Debuff : EnumBuffEffectCategory::Buff;
}

bool BuffContainer_Base::FindKeyExists(BuffKeys keys) const {
    return std::ranges::any_of(keys, [this](BuffKey key) { return BuffUtility::Contains(_keys, key); });
}
// A buff without valid keys applies to every query. One with keys needs at least one in common, so
// a query without keys does not reach it.
bool BuffContainer_Base::CheckKeyValidation(BuffKeys keys) const {
    return !IsValidKey() || FindKeyExists(keys);
}
bool BuffContainer_Base::CheckKeyHashValidation() const {
    // Without a module there are no keys to compare, and only a buff without valid keys passes.
    return CheckKeyValidation(_module ? _module->QueryBuffKeys().Keys() : BuffKeys());
}

namespace {

// The owner's buffs as the statements of one of them see them.
class OwnerBuffs final : public data::IBuffReader {
public:
    // Holds the asking buff by plain reference, so it must not outlive the evaluation that it is
    // made for.
    OwnerBuffs(const BuffContainer_Base& self, Ptr<BuffCollection> collection)
        : _self(self), _collection(std::move(collection)) {}

    // An empty id means the asking buff itself. Otherwise the first buff with that id answers, and
    // no value tells the statements that there is none.
    std::optional<double> Read(const std::string& buffId, Reading reading) const override {
        if (buffId.empty()) return Read(_self, reading);
        const auto container = _collection ? _collection->GetContainerFirst(BuffId(buffId)) : nullptr;
        return container ? std::optional(Read(*container, reading)) : std::nullopt;
    }

private:
    static double Read(const BuffContainer_Base& container, Reading reading) {
        switch (reading) {
            case Reading::Current:
                // May run that buff's own statements, which may ask back; QueryCurrentValue breaks
                // the circle. Raw reads the stored value and runs none.
                return container.QueryCurrentValue().Value_Double0;
            case Reading::Raw:
                return container.Value().Value_Double0;
            case Reading::ElapsedTime:
                return container.ElapsedTime();
        }
        return 0;
    }

    const BuffContainer_Base& _self;
    Ptr<BuffCollection> _collection;
};

}  // namespace

RawBuffValue BuffContainer_Base::QueryCurrentValue() const {
    const auto* statements = _buffInfo->EvalValue();
    if (!statements) return _value;
    // If A reads the current value of B and B that of A, the inner query of A gives zero and the
    // evaluation comes to an end.
    if (_isEvaluating) return RawBuffValue::Zero;  // the statements ask for their own result
    const BuffUtility::FlagScope evaluating(_isEvaluating);
    return {statements->Eval(_value.Value_Double0,
                             OwnerBuffs(*this, _module ? _module->BuffCollectionIfCreated() : nullptr))};
}

Ref<BuffContainer_Base> BuffContainer_Base::AddCreateChildBuff(BuffId id, BuffCreateParam param) {
    if (!_module) return nullptr;
    // Ranges that the caller put into param are replaced by default ones.
    param.SkillRange = param.AgentRange = Range();
    auto child = _module->RegisterCreateBuff(id, param);
    // Nothing was registered, so the list of children stays as it was.
    if (!child) return nullptr;
    // The new child may have taken the place of one with the same unique id. The old entry goes,
    // so each child is listed once.
    std::erase_if(_childBuffs,
                  [&](const auto& each) { return !each || each->UniqueId() == child->UniqueId(); });
    _childBuffs.push_back(child);
    return child;
}
BuffId BuffContainer_Base::MakeChildBuffId(BuffId childId) const {
    return BuffUtility::MakeChildBuffId(_buffInfo->IsEmpty() ? Id() : BuffId(_buffInfo->BuffId), childId);
}
// Only forgets the child and does not end it. BuffCollection relies on this to hand children over
// to a newcomer with the same unique id.
void BuffContainer_Base::RemoveChildBuff(BuffUniqueId childUniqueId) {
    std::erase_if(_childBuffs, [&](const auto& each) { return !each || each->UniqueId() == childUniqueId; });
}

// Ends the buff once its two ranges no longer touch. It needs a module and both ranges; without
// them, distance does not matter.
void BuffContainer_Base::Update() {
    const auto isSet = [](const Range& range) { return range.RangeType() != RangeType::None; };
    if (!_module || !isSet(_skillRange) || !isSet(_agentRange)) return;
    // A fan meets others only as the first shape.
    const bool isFan = _skillRange.RangeType() == RangeType::Fan;
    const auto& first = isFan ? _skillRange : _agentRange;
    const auto& second = isFan ? _agentRange : _skillRange;
    if (!RangeHelper::CheckCollision(first, second)) _module->UnregisterBuff(_uniqueId);
}

// BuffCollection calls this right after filing, so time spent between creation and registration
// does not count.
void BuffContainer_Base::OnRegister() { _startTime = TimeEx::GamePlayTime(); }

void BuffContainer_Base::OnUnregister() {
    const BuffContainerCopy children(_childBuffs);
    // Emptied before the children end, because their callbacks may come back to this list while
    // the loop is running.
    _childBuffs.clear();
    for (const auto& child : children) {
        if (child && _module) _module->UnregisterBuff(child->UniqueId());
    }
}

void BuffContainer_Base::OnDestroyed() {
    CancellationObject::OnDestroyed();
    // Let go only here, so the agent is still at hand during OnUnregister.
    _agent = nullptr;
}

// The module must not be null. The result can be null when the buff is not registered. Time and
// value come from the row for the given level.
Ref<BuffContainer_Base> RegisterBuffAtLevel(const Ptr<IBuffModule>& module, BuffId id, int level) {
    return module->RegisterCreateBuff(
        id, {.SetupAction = [level](BuffContainer_Base& buff) { buff.SetupFromLevel(level); }});
}

}  // namespace game::world
