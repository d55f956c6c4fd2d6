#pragma once

#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "world/buffs/IBuffAgent.h"
#include "world/buffs/IBuffModule.h"

namespace game::world {

struct BuffFactoryBasicParam {
    BuffUniqueId UniqueId;
    BuffId Id;
    BuffCreateId CreateId;
    const data::Buff* BuffInfo = nullptr;  // none: the table's row of the id
    Range SkillRange;
    Range AgentRange;
};

// What every container is made from.
struct BuffContainerCreateBasicParam {
    Ptr<IBuffAgent> Agent;
    Ptr<IBuffModule> Module;
    BuffFactoryBasicParam Param;
    std::vector<BuffKey> Keys;
    BuffFlag Flags{};
};

// What is set of a buff after it was made; the rest stays.
struct BuffSetupParam {
    std::optional<std::vector<BuffKey>> Keys;
    BuffEffectType EffectType;
    std::optional<data::EffectReflectType> EffectReflectType;
    std::optional<float> EffectTime;
    std::optional<BuffValue> Value;
    std::optional<BuffFlag> Flags;
};

// One buff that is in force on one owner: a row of the table come to life. Its collection registers it, ticks
// it and ends it; an ended one does nothing more.
class BuffContainer_Base : public CancellationObject, public Implements<IBuffEffectCategoryGetter> {
public:
    BuffContainer_Base(const BuffContainerCreateBasicParam& basicParam, std::optional<BuffEffectData> effect,
                       RawBuffValue value);

    void Setup(const BuffSetupParam& param);
    // Takes time and value of the level from the row, unless they are given.
    void SetupFromLevel(std::optional<int> level, BuffSetupParam param = {});
    void SetKey(std::vector<BuffKey> keys);
    void SetKey(BuffKey key);
    void SetVFXId(BuffVFXId vfxId) { _vfxId = vfxId; }
    void SetFlags(BuffFlag flags, bool val);

    Ptr<IBuffAgent> Agent() const { return IsNullOrInvalidAgent(_agent) ? nullptr : _agent; }
    const Ptr<IBuffModule>& Module() const { return _module; }
    const Ptr<IBuffVFXMediator>& BuffVFXMediator() const { return _vfxMediator; }
    BuffUniqueId UniqueId() const { return _uniqueId; }
    virtual BuffId Id() const { return _id; }
    BuffCreateId CreateId() const { return _createId; }
    BuffVFXId VFXId() const { return _vfxId; }
    const data::Buff& BuffInfo() const { return *_buffInfo; }  // the empty row without one
    BuffEffectData* Effect() { return _effect ? &*_effect : nullptr; }
    const BuffEffectData* Effect() const { return _effect ? &*_effect : nullptr; }
    BuffValue Value() const { return _value; }
    int Level() const { return _level; }
    BuffFlag Flags() const { return _flags; }
    bool IsFlag(BuffFlag flags) const;  // any of them
    const Range& SkillRange() const { return _skillRange; }
    const Range& AgentRange() const { return _agentRange; }
    bool IsEmpty() const { return _uniqueId.IsEmpty(); }
    bool IsEnded() const { return !IsValidAppTask(); }

    // On the gameplay clock, in seconds since it was registered.
    float StartTime() const { return _startTime; }  // -1 before
    float ElapsedTime() const;
    std::optional<float> EffectTimeLeft() const;  // none for one that never ends
    bool IsPassive() const { return _effect && _effect->IsPassive(); }
    bool IsInstant() const { return _effect && _effect->IsInstant(); }
    bool IsSpecialTime() const { return _effect && _effect->IsSpecialTime(); }

    // Of the buffs in one group, the latest with the highest priority stays.
    BuffGroup OverwriteGroup() const;
    bool IsValidOverwriteGroup() const;
    int Priority() const;
    virtual bool IsGroupUniqueBuff() const;  // only one member of a group may have it
    EnumBuffEffectCategory GetBuffEffectCategory() const override;

    // A single empty keyword counts as none.
    bool IsValidKey() const { return _keys.size() > 1 || (_keys.size() == 1 && !_keys[0].IsEmpty()); }
    BuffKeys EnumerateKey() const { return _keys; }
    bool FindKeyExists(BuffKeys keys) const;
    virtual bool CheckKeyValidation(BuffKeys keys) const;  // whether it counts in a query
    virtual bool CheckKeyHashValidation() const;           // the same with the owner's present keys
    virtual bool CheckAliveValidation() const;
    virtual RawBuffValue QueryCurrentValue() const;

    // Children end with this buff.
    Ref<BuffContainer_Base> AddCreateChildBuff(BuffId id, BuffCreateParam param = {});
    Ref<BuffContainer_Base> AddCreateChildBuff_ChildId(BuffId childId, BuffCreateParam param = {}) {
        return AddCreateChildBuff(MakeChildBuffId(childId), std::move(param));
    }
    BuffId MakeChildBuffId(BuffId childId) const;
    void RemoveChildBuff(BuffUniqueId childUniqueId);  // it no longer ends with this one
    BuffContainerCopy EnumerateChildBuff() const { return BuffContainerCopy(_childBuffs); }

    // The collection calls these. Those who extend one call the base's first, and stop if that ended the
    // buff.
    virtual void Update();
    virtual void OnRegister();
    virtual void OnUnregister();
    virtual void OnInstant() {}  // instead of a life
    void OnDestroyed() override;

    void OnRegisteredVfx(Ptr<IBuffVFXMediator> buffVFXMediator) { _vfxMediator = std::move(buffVFXMediator); }
    void OnUnRegisteredVfx() { _vfxMediator = nullptr; }

private:
    void SetupFromBuffInfo();
    EnumBuffEffectCategory CheckValueBuffDebuffCategory(BuffEffectType effectType) const;

    Ptr<IBuffAgent> _agent;
    Ptr<IBuffModule> _module;
    Ptr<IBuffVFXMediator> _vfxMediator;
    BuffUniqueId _uniqueId;
    BuffId _id;
    BuffCreateId _createId;
    BuffVFXId _vfxId;
    const data::Buff* _buffInfo;
    std::vector<BuffKey> _keys;  // each once
    std::optional<BuffEffectData> _effect;
    BuffValue _value;
    BuffFlag _flags;
    int _level = 1;
    float _startTime = -1;
    Range _skillRange;
    Range _agentRange;
    BuffContainerList _childBuffs;
    mutable bool _isEvaluating = false;
};

// Creates buffs at the level of the one that they come from.
Ref<BuffContainer_Base> RegisterBuffAtLevel(const Ptr<IBuffModule>& module, BuffId id, int level);

}  // namespace game::world
