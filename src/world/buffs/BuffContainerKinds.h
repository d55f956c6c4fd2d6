#pragma once

#include "data/definition/ExParam.h"
#include "world/buffs/BuffContainer.h"
#include "world/buffs/BuffEventKey.h"
#include "world/buffs/BuffMonitor.h"
#include "world/buffs/BuffUtility.h"

namespace game::world {

// Holds a value, as its row says.
class BuffContainer_General final : public BuffContainer_Base {
public:
    using BuffContainer_Base::BuffContainer_Base;
};

// Derived kinds say in which tick it calls back.
class BuffContainer_Callback : public BuffContainer_Base {
public:
    BuffContainer_Callback(const BuffContainerCreateBasicParam& basicParam,
                           std::optional<BuffEffectData> effect, RawBuffValue value,
                           std::function<void()> callback)
        : BuffContainer_Base(basicParam, std::move(effect), value), Callback(std::move(callback)) {}

    std::function<void()> Callback;
    void Update() override;

protected:
    virtual bool CheckInvokeCallback() { return false; }
    virtual void OnInvokeCallback() {}
};

// Adds keywords to every query of its owner's buffs, and takes others from it.
class BuffContainer_AdjustmentKeyword final : public BuffContainer_Base {
public:
    explicit BuffContainer_AdjustmentKeyword(const BuffContainerCreateBasicParam& basicParam);

    bool HasAddKeyword() const { return !_addKeywords.empty(); }
    bool HasRemoveKeyword() const { return !_removeKeywords.empty(); }
    BuffKeys EnumerateAddKeyword() const { return _addKeywords; }
    BuffKeys EnumerateRemoveKeyword() const { return _removeKeywords; }
    bool ContainsAddKeyword(BuffKey keyword) const { return BuffUtility::Contains(_addKeywords, keyword); }
    bool ContainsRemoveKeyword(BuffKey keyword) const {
        return BuffUtility::Contains(_removeKeywords, keyword);
    }
    void SetAddKeywords(const std::vector<std::string>& keywords);  // in place of the present ones
    void SetRemoveKeywords(const std::vector<std::string>& keywords);
    void AddAddKeywords(const std::vector<std::string>& keywords);
    void AddRemoveKeywords(const std::vector<std::string>& keywords);

private:
    std::vector<BuffKey> _addKeywords;
    std::vector<BuffKey> _removeKeywords;
};

// Takes effect in intervals of the gameplay clock, the first one counted from the first tick. After a long
// frame the missed effects follow one a tick. While the owner's keys leave it out, its effects are skipped.
class BuffContainer_OnTimeBase : public BuffContainer_Base {
public:
    BuffContainer_OnTimeBase(const BuffContainerCreateBasicParam& basicParam,
                             std::optional<BuffEffectData> effect, RawBuffValue value);

    float IntervalTime = 1;                  // in seconds; 0 or less: each tick
    float OffsetStartTime = 0;               // by which the first interval is shorter
    std::optional<float> IntervalStartTime;  // on the gameplay clock; none before the first tick
    bool CheckEffectValidation() const { return CheckKeyHashValidation(); }

    void Update() override;
    void OnInstant() override;

protected:
    virtual void OnEffect(bool instant) = 0;
};

// Creates other buffs in intervals.
class BuffContainer_BoT final : public BuffContainer_OnTimeBase {
public:
    explicit BuffContainer_BoT(const BuffContainerCreateBasicParam& basicParam);
    const std::vector<BuffId>& BuffIds() const { return _buffIds; }
    void SetBuffIds(const std::vector<std::string>& ids) { _buffIds = BuffId::ToArray(ids); }

protected:
    void OnEffect(bool instant) override;

private:
    std::vector<BuffId> _buffIds;
};

// Its row names other buffs and effects.
class BuffContainer_IdListBase : public BuffContainer_Base {
public:
    BuffContainer_IdListBase(const BuffContainerCreateBasicParam& basicParam,
                             std::optional<BuffEffectData> effect, RawBuffValue value);

    const std::vector<BuffId>& IdList() const { return _idList; }
    const std::vector<BuffEffectType>& EffectTypeList() const { return _effectTypeList; }
    const std::vector<BuffEffectType>& EffectTypeList_Buff() const { return _effectTypeList_Buff; }
    const std::vector<BuffEffectType>& EffectTypeList_Debuff() const { return _effectTypeList_Debuff; }

private:
    std::vector<BuffId> _idList;
    std::vector<BuffEffectType> _effectTypeList, _effectTypeList_Buff, _effectTypeList_Debuff;
};

// Creates its buffs whenever its owner announces one of the events that its row names.
class BuffContainer_EventActionBase : public BuffContainer_IdListBase {
public:
    BuffContainer_EventActionBase(const BuffContainerCreateBasicParam& basicParam,
                                  std::optional<BuffEffectData> effect, RawBuffValue value);
    void OnRegister() override;
    void OnUnregister() override;

protected:
    virtual void OnEventAction(const EventPayload& param);

private:
    BuffEventKey _eventKey;
};
class BuffContainer_EventAction final : public BuffContainer_EventActionBase {
public:
    explicit BuffContainer_EventAction(const BuffContainerCreateBasicParam& basicParam);
};

// Its buffs are there exactly while its condition holds, and end with it.
class BuffContainer_MonitoringBase : public Implements<BuffContainer_IdListBase, IBuffMonitorTarget> {
public:
    BuffContainer_MonitoringBase(const BuffContainerCreateBasicParam& basicParam,
                                 std::optional<BuffEffectData> effect, RawBuffValue value);

    // A condition from outside. What the row says as well counts as the row says it.
    void SetExternalExParam(const data::KVExParam& exParam);
    const BuffHolder& Holder() const { return _holder; }

    BuffId Id() const override { return BuffContainer_IdListBase::Id(); }
    const data::KVExParam* ExParam() const override { return &_exParam; }
    BuffMonitorCache& MonitorCache() override { return _monitorCache; }
    void Update() override;
    void OnUnregister() override;

protected:
    virtual void UpdateMonitorObserver();

private:
    data::KVExParam _exParam;
    BuffMonitorCache _monitorCache;
    BuffHolder _holder;
};
class BuffContainer_Monitoring final : public BuffContainer_MonitoringBase {
public:
    explicit BuffContainer_Monitoring(const BuffContainerCreateBasicParam& basicParam);
};

// An event that spares buffs: all with an empty key in front, else from those that share one of its keys.
struct IIgnoreUnregister {
    virtual ~IIgnoreUnregister() = default;
    virtual BuffKeys IgnoreUnregisterKeys() const = 0;
};

// Ends other buffs of its owner, and itself, at once or when the owner announces one of its events.
class BuffContainer_Unregister final : public BuffContainer_IdListBase {
public:
    explicit BuffContainer_Unregister(const BuffContainerCreateBasicParam& basicParam);

    bool IsKeepSelf = false;  // it goes on afterwards
    BuffKeys IgnoreKeys() const { return _ignoreKeys; }
    void SetIgnoreKey(std::vector<BuffKey> keys) { _ignoreKeys = std::move(keys); }

    void OnRegister() override;
    void OnUnregister() override;

private:
    bool OnUnregisterAction(const EventPayload& param);  // whether it goes on listening

    std::vector<BuffKey> _ignoreKeys;
    BuffEventKey _eventKey;
};

}  // namespace game::world
