/*
 * Behaviour of the buff kinds that do more than hold a value: they adjust query keywords, act in
 * intervals, create other buffs on an event or while a condition holds, or end other buffs. Their
 * settings come from the ExParam of the buff's row and are read in the constructors. Kinds that
 * tick work in Update; kinds that wait for events subscribe through Listen in OnRegister.
 * Overrides of Update and OnRegister call the base first, while those of OnUnregister release
 * their own listeners or held buffs before the base runs. Buffs created here get the level of the
 * buff that creates them.
 */
#include "world/buffs/BuffContainerKinds.h"

#include "data/rows/BuffRows.h"
#include "framework/core/TimeEx.h"
#include "world/buffs/BuffCollection.h"

namespace game::world {

using ExParamKey = BuffConstants::BuffExParamKey;

// A parameter that the row lacks gives an empty list, so callers loop over nothing instead of
// testing for it.
static std::vector<std::string> Texts(const BuffContainer_Base& container, std::string_view key) {
    return container.BuffInfo().ExParam().GetParam_StringArray(key).value_or(std::vector<std::string>());
}
// For kinds whose work lies in their own code: they pass it on together with a zero value.
static BuffEffectData EffectOfKind(BuffEffectType effectType) {
    return {effectType, EffectReflectType::AddMultiply, BuffConstants::EffectTime_Instant};
}

void BuffContainer_Callback::Update() {
    BuffContainer_Base::Update();
    // The base's tick may have ended the buff, and an ended one must not call back.
    if (IsEnded() || !CheckInvokeCallback()) return;
    if (Callback) Callback();
    // Runs even when no Callback is set, so a derived kind can keep its timing here.
    OnInvokeCallback();
}

BuffContainer_AdjustmentKeyword::BuffContainer_AdjustmentKeyword(
    const BuffContainerCreateBasicParam& basicParam)
    : BuffContainer_Base(basicParam, EffectOfKind(BuffConstants::BuffEffectType::Special_AdjustmentKeyword),
                         RawBuffValue::Zero) {
    AddAddKeywords(Texts(*this, ExParamKey::AdjustmentKeyword_AddKeyword));
    AddRemoveKeywords(Texts(*this, ExParamKey::AdjustmentKeyword_RemoveKeyword));
}
void BuffContainer_AdjustmentKeyword::SetAddKeywords(const std::vector<std::string>& keywords) {
    _addKeywords.clear();
    AddAddKeywords(keywords);
}
void BuffContainer_AdjustmentKeyword::SetRemoveKeywords(const std::vector<std::string>& keywords) {
    _removeKeywords.clear();
    AddRemoveKeywords(keywords);
}
void BuffContainer_AdjustmentKeyword::AddAddKeywords(const std::vector<std::string>& keywords) {
    for (const auto& keyword : keywords) BuffUtility::AddOnce(_addKeywords, BuffKey(keyword));
}
void BuffContainer_AdjustmentKeyword::AddRemoveKeywords(const std::vector<std::string>& keywords) {
    for (const auto& keyword : keywords) BuffUtility::AddOnce(_removeKeywords, BuffKey(keyword));
}

// A row without these parameters gets one effect a second, with the first interval at full length.
BuffContainer_OnTimeBase::BuffContainer_OnTimeBase(const BuffContainerCreateBasicParam& basicParam,
                                                   std::optional<BuffEffectData> effect, RawBuffValue value)
    : BuffContainer_Base(basicParam, std::move(effect), value),
      IntervalTime(BuffInfo().ExParam().GetParam_Float(ExParamKey::OnTime_IntervalTime, 1)),
      OffsetStartTime(BuffInfo().ExParam().GetParam_Float(ExParamKey::OnTime_OffsetStartTime, 0)) {}

void BuffContainer_OnTimeBase::Update() {
    BuffContainer_Base::Update();
    if (IsEnded()) return;
    if (IntervalTime > 0) {
        const float now = TimeEx::GamePlayTime();
        if (!IntervalStartTime) {
            // Back-dating the start shortens the first interval. With an interval of 2, an offset
            // of 0.5 and a first tick at 10, the start is 9.5 and the first effect is due at 11.5.
            IntervalStartTime = now - OffsetStartTime;
            return;
        }
        if (now - *IntervalStartTime < IntervalTime) return;
        *IntervalStartTime += IntervalTime;
    }
    // The interval is already spent here, so an effect that the keys suppress is not made up for
    // later.
    if (CheckEffectValidation()) OnEffect(false);
}
void BuffContainer_OnTimeBase::OnInstant() {
    if (CheckEffectValidation()) OnEffect(true);
}

BuffContainer_BoT::BuffContainer_BoT(const BuffContainerCreateBasicParam& basicParam)
    : BuffContainer_OnTimeBase(basicParam, BuffEffectData(), RawBuffValue::Zero) {
    SetBuffIds(Texts(*this, ExParamKey::BoT_ID));
}
void BuffContainer_BoT::OnEffect(bool) {
    if (!Module()) return;
    // Iterates over a copy, because registering a buff can run other code, and a call of
    // SetBuffIds during the loop would invalidate the iterators.
    const auto ids = _buffIds;
    for (const auto id : ids) RegisterBuffAtLevel(Module(), id, Level());
}

BuffContainer_IdListBase::BuffContainer_IdListBase(const BuffContainerCreateBasicParam& basicParam,
                                                   std::optional<BuffEffectData> effect, RawBuffValue value)
    : BuffContainer_Base(basicParam, std::move(effect), value) {
    // The element type of the target list picks the ToArray that parses the texts, so one helper
    // serves both buff ids and effect types.
    const auto read = [&]<class Id>(std::vector<Id>& list, std::string_view key) {
        list = Id::ToArray(Texts(*this, key));
    };
    read(_idList, ExParamKey::IdList_Id);
    read(_effectTypeList, ExParamKey::IdList_EffectType);
    read(_effectTypeList_Buff, ExParamKey::IdList_EffectType_Buff);
    read(_effectTypeList_Debuff, ExParamKey::IdList_EffectType_Debuff);
}

// Subscribes to the owner's events. The action says whether it goes on listening; it runs at once for a key
// of type None. Of an owner without events only a buff that acts once does anything.
template <class Container, class Action>
static void Listen(Container& container, BuffEventKey& eventKey, Action action) {
    const auto agent = container.Agent();
    const auto listeners = agent ? agent->QueryEventListener() : nullptr;
    // Past this line a missing listeners pointer implies an instant buff, which the callback below
    // turns away before it would use the pointer.
    if (!listeners && !container.IsInstant()) return;
    // Captures locals by reference, so it may only be called while SetEventListener runs. The
    // handler inside it outlives this function and therefore captures by value.
    eventKey.SetEventListener([&](const EventSubscribeKey& key) -> std::shared_ptr<AutoEventListener> {
        if (key.IsEmpty()) {
            action(container, EventPayload());
            return nullptr;
        }
        if (container.IsInstant()) return nullptr;
        return listeners->AddAutoEventListener(
            key,
            EventListenerHelper::Func([self = Ptr<Container>(&container), action](const EventPayload& param) {
                // The container may be gone by the time an event arrives. The Ref keeps it alive
                // until the action returns, even if the action ends this very buff.
                const auto kept = self ? Ref<Container>::Share(self) : nullptr;
                return kept && !kept->IsEnded() && action(*kept, param);
            }));
    });
}

BuffContainer_EventActionBase::BuffContainer_EventActionBase(const BuffContainerCreateBasicParam& basicParam,
                                                             std::optional<BuffEffectData> effect,
                                                             RawBuffValue value)
    : BuffContainer_IdListBase(basicParam, std::move(effect), value) {
    _eventKey.SetupFromUniqueParam(BuffInfo().ExParam(), false);
}
void BuffContainer_EventActionBase::OnRegister() {
    BuffContainer_IdListBase::OnRegister();
    // Returns true whatever the action did, so the buff reacts to every further event until it is
    // unregistered.
    Listen(*this, _eventKey, [](BuffContainer_EventActionBase& self, const EventPayload& param) {
        self.OnEventAction(param);
        return true;
    });
}
void BuffContainer_EventActionBase::OnUnregister() {
    // Listeners go first, so that an event raised while the base cleans up no longer starts the
    // action.
    _eventKey.ClearEventListener();
    BuffContainer_IdListBase::OnUnregister();
}
void BuffContainer_EventActionBase::OnEventAction(const EventPayload&) {
    if (!Module()) return;
    for (const auto id : IdList()) RegisterBuffAtLevel(Module(), id, Level());
}

BuffContainer_EventAction::BuffContainer_EventAction(const BuffContainerCreateBasicParam& basicParam)
    : BuffContainer_EventActionBase(basicParam,
                                    EffectOfKind(BuffConstants::BuffEffectType::Condition_EventAction),
                                    RawBuffValue::Zero) {}

BuffContainer_MonitoringBase::BuffContainer_MonitoringBase(const BuffContainerCreateBasicParam& basicParam,
                                                           std::optional<BuffEffectData> effect,
                                                           RawBuffValue value)
    : Implements(basicParam, std::move(effect), value), _exParam(BuffInfo().ExParam()), _holder(Module()) {}

// Merges with the row afresh, so a second call replaces the earlier outside condition instead of
// adding to it. The cache is reset because it may hold results of the old parameters. Buffs
// already held stay until the next tick checks the new condition.
void BuffContainer_MonitoringBase::SetExternalExParam(const data::KVExParam& exParam) {
    _exParam = exParam.Merge(BuffInfo().ExParam());
    _monitorCache = {};
}
void BuffContainer_MonitoringBase::Update() {
    BuffContainer_IdListBase::Update();
    if (!IsEnded()) UpdateMonitorObserver();
}
void BuffContainer_MonitoringBase::UpdateMonitorObserver() {
    const auto observer = Module() ? Module()->BuffMonitorObserver() : nullptr;
    if (!observer || IdList().empty()) return;
    // Only Mismatch takes the buffs away; any other result counts as the condition being met.
    if (observer->CheckRegistrationCondition(*this) == MonitorCondition::Mismatch) return _holder.RemoveAll();
    // The condition is checked each tick, so without this test a lasting match would create the
    // buffs again every time.
    if (_holder.HasHolding()) return;
    for (const auto id : IdList()) {
        const auto created = RegisterBuffAtLevel(Module(), id, Level());
        // Registering a buff can end this one, and then its holder may already be disposed. The
        // buff just created is not in the holder yet, so it has to be removed by hand or it would
        // outlive its condition. If the second of three ids does this, the first is left to the
        // holder and the third is never created.
        if (created && IsEnded()) Module()->UnregisterBuff(created->UniqueId());
        if (IsEnded()) return;
        _holder.Add(created);
    }
}
void BuffContainer_MonitoringBase::OnUnregister() {
    _holder.Dispose();
    BuffContainer_IdListBase::OnUnregister();
}

BuffContainer_Monitoring::BuffContainer_Monitoring(const BuffContainerCreateBasicParam& basicParam)
    : BuffContainer_MonitoringBase(
          basicParam, EffectOfKind(BuffConstants::BuffEffectType::Condition_Monitoring), RawBuffValue::Zero) {
}

BuffContainer_Unregister::BuffContainer_Unregister(const BuffContainerCreateBasicParam& basicParam)
    : BuffContainer_IdListBase(basicParam, EffectOfKind(BuffConstants::BuffEffectType::Special_Unregister),
                               RawBuffValue::Zero) {
    // With the empty row the defaults stay: no keys to ignore, and the buff ends itself along with
    // the others.
    if (BuffInfo().IsEmpty()) return;
    const auto& param = BuffInfo().ExParam();
    IsKeepSelf = param.GetParam_IntBool(ExParamKey::Unregister_KeepSelf, false);
    SetIgnoreKey(BuffKey::ToArray(Texts(*this, ExParamKey::Unregister_IgnoreKey)));
    _eventKey.SetupFromUniqueParam(param, true);
}
void BuffContainer_Unregister::OnRegister() {
    BuffContainer_IdListBase::OnRegister();
    Listen(*this, _eventKey, [](BuffContainer_Unregister& self, const EventPayload& param) {
        return self.OnUnregisterAction(param);
    });
}
void BuffContainer_Unregister::OnUnregister() {
    _eventKey.ClearEventListener();
    BuffContainer_IdListBase::OnUnregister();
}

bool BuffContainer_Unregister::OnUnregisterAction(const EventPayload& param) {
    const auto collection = Module() ? Module()->BuffCollectionIfCreated() : nullptr;
    // No collection means there is nothing to end, so it stops listening.
    if (!collection) return false;
    if (const auto sparing = param.As<IIgnoreUnregister>()) {
        const auto keys = sparing->IgnoreUnregisterKeys();
        const auto isMine = [this](BuffKey key) { return BuffUtility::Contains(_ignoreKeys, key); };
        // An empty key counts as a wildcard only in front. With event keys A and B and an ignore
        // list of just B, the shared B spares the buffs. Being spared returns true, so the next
        // event is still heard.
        if (!keys.empty() && (keys[0].IsEmpty() || std::ranges::any_of(keys, isMine))) return true;
    }
    for (const auto id : IdList()) collection->UnregisterContainerFromId(id);
    // The listed ids go first and this buff last. It is removed by its unique id, so other buffs
    // with the same row id are not affected by this step.
    if (!IsKeepSelf) collection->UnregisterContainer(UniqueId());
    return true;
}

}  // namespace game::world
