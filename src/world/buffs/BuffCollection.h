#pragma once

#include "framework/collections/DictionaryList.h"
#include "framework/collections/SequencedDictionary.h"
#include "platform/object/Event.h"
#include "world/buffs/IBuffAgent.h"
#include "world/buffs/IBuffModule.h"

namespace game::world {

// The buffs of one effect, and what they make of a value together.
class EffectTypeSet {
public:
    const BuffContainerList& Containers() const { return _containers; }
    void Add(Ptr<BuffContainer_Base> container);
    void Remove(const BuffContainer_Base& container);
    bool FindKeyExists(BuffKeys keys) const;

    // (base + PreAdd) * (1 + what AddMultiply and the steps add) * StackMultiply + PostAdd. A value that asks
    // for the result that it is part of throws.
    RawBuffValue CalculateValue(RawBuffValue baseValue, BuffKeys keys = {}) const;
    static RawBuffValue GetBuffValueByStep(int stepBuffValue) {
        return {BuffConstants::StepBuffEffect(stepBuffValue)};
    }

private:
    BuffContainerList _containers;
    mutable bool _isCalculating = false;
    mutable std::vector<double> _factors, _additions;  // of a calculation: what comes after the rate
};

// All buffs that are in force on one owner. It decides who may enter and who has to go, lets time pass for
// them, and finds them by id, effect and category.
//
// Buffs come and go from inside each other's callbacks. One that is on its way out is still found until it
// has left, but it is removed only once and keeps no other out.
class BuffCollection final : public Object {
public:
    BuffCollection(Ptr<IBuffAgent> agent, Ptr<IBuffVFXCollection> buffVFXCollection);
    ~BuffCollection() override;

    void Update();     // once a frame
    void OnDiscard();  // ends all buffs; it takes no more

    // Raised before a buff is found, and before it is found no more.
    Event<BuffContainer_Base&> OnRegisterContainerAction;
    Event<BuffContainer_Base&> OnUnregisterContainerAction;

    int BuffSlotLimitCount = 0;  // below 1: any number
    const Ptr<IBuffVFXCollection>& VFX() const { return _buffVFXCollection; }
    int ContainerCount() const { return _containers_UniqueId.Count(); }

    // Refused: no unique id, or a priority below that of the first buff of its group. Otherwise the whole
    // group makes room. When a callback fails, the buff is registered all the same, and the failure passes
    // on.
    bool CheckRegisterContainer(const BuffContainer_Base& container,
                                BuffContainerList* outEnumGroupContainer = nullptr) const;  // who makes room
    bool RegisterContainer(Ref<BuffContainer_Base> container);
    void CheckInstant(BuffContainer_Base& container);  // lets one without duration act, and ends it

    // False when there was none.
    bool UnregisterContainer(BuffUniqueId uniqueId);
    bool UnregisterContainerFromId(BuffId id);
    void UnregisterContainerAll();
    void UnregisterBuffMatch(const BuffContainerMatch& match);
    // All of the ids that have a buff whose row sets the parameter.
    bool UnregisterContainerExistsExParamKey(const std::string& exParamKey);
    void BuffAction(const BuffContainerAction& action);

    bool IsContainerExists(BuffUniqueId uniqueId) const { return _containers_UniqueId.Contains(uniqueId); }
    bool IsContainerExists(BuffId id) const { return _containers_Id.ContainsKey(id); }
    Ptr<BuffContainer_Base> GetContainer(BuffUniqueId uniqueId) const;
    Ptr<BuffContainer_Base> GetContainerFirst(BuffId id) const;  // the one that came first
    BuffContainerCopy CachedEnumerateContainer(BuffId id) const;

    // These append to the list, in the order in which the buffs came.
    void GetContainer(BuffContainerList& list, BuffId id) const { _containers_Id.GetValueList(list, id); }
    void GetAllContainerList(BuffContainerList& list) const;
    void GetContainerFromEffectTypeList(BuffContainerList& list, BuffEffectType effectType,
                                        BuffKeys keys) const;
    // Any keys.
    void GetContainerFromEffectTypeList(BuffContainerList& list, BuffEffectType effectType) const;
    // Of several effects, one after the other.
    void GetContainerFromEffectTypeList(BuffContainerList& list, BuffConstants::Types effectTypes,
                                        BuffKeys keys) const;
    void GetContainerFromEffectTypeList(BuffContainerList& list, BuffConstants::Types effectTypes) const;
    void GetContainerFromEffectType(BuffContainerList& list, BuffKeys keys,
                                    std::initializer_list<BuffEffectType> effectTypes) const {
        GetContainerFromEffectTypeList(list, BuffConstants::Types(effectTypes.begin(), effectTypes.size()),
                                       keys);
    }
    void GetContainerFromEffectType(BuffContainerList& list,
                                    std::initializer_list<BuffEffectType> effectTypes) const {
        GetContainerFromEffectType(list, {}, effectTypes);
    }
    // T: only containers of that kind.
    template <class T, class... Query>
    requires(!std::same_as<T, BuffContainer_Base>) void GetContainerFromEffectTypeList(
        std::vector<Ptr<T>>& list, const Query&... query) const {
        AppendOfKind(list, [&](BuffContainerList& all) { GetContainerFromEffectTypeList(all, query...); });
    }
    void GetContainersFromBuffEffectCategory(BuffContainerList& list, EnumBuffEffectCategory category) const {
        _effectCategoryContainers.GetValueList(list, category);
    }
    bool FindCategoryExists(EnumBuffEffectCategory category) const {
        return _effectCategoryContainers.ContainsKey(category);
    }
    bool FindEffectTypeExists(BuffEffectType effectType, BuffKeys keys = {}) const;
    const EffectTypeSet* FindInternalEffectTypeSet(BuffEffectType effectType) const;

    RawBuffValue CalculateValue(BuffEffectType effectType, RawBuffValue baseValue, BuffKeys keys = {}) const;

private:
    friend struct BuffIndexes;

    // Where a buff is filed. Its value and effect may change while it is in force.
    struct Entry {
        Ref<BuffContainer_Base> container;
        BuffId id;
        BuffGroup group;
        BuffEffectType effectType;
        EnumBuffEffectCategory category = EnumBuffEffectCategory::None;
        bool isLeaving = false;
    };
    using Containers = ScratchList<Ref<BuffContainer_Base>>;  // keeps them in memory meanwhile

    void CopyContainers(Containers& containers) const;
    bool IsIn(const BuffContainer_Base& container) const;  // and stays
    const Entry* FirstOfGroup(BuffGroup group) const;
    void UnregisterSameUniqueId(const BuffContainer_Base& newcomer);
    void UnregisterOverSlotLimitContainer();
    void File(Ref<BuffContainer_Base> container);
    void TakeOut(const BuffContainer_Base& container);
    bool UnregisterContainerInternal(BuffContainer_Base& container);

    Ptr<IBuffAgent> _agent;
    Ptr<IBuffVFXCollection> _buffVFXCollection;
    bool _isDiscarded = false;

    HashMap<BuffUniqueId, Entry> _containers_UniqueId;  // owns them
    DictionaryList<BuffId, Ptr<BuffContainer_Base>> _containers_Id;
    SequencedDictionary<BuffUniqueId, Ptr<BuffContainer_Base>> _containers_SlotLimit;  // the oldest first
    DictionaryList<BuffGroup, Ptr<BuffContainer_Base>> _overwriteGroupContainers;
    HashMap<BuffEffectType, EffectTypeSet> _effectTypeContainers;
    DictionaryList<EnumBuffEffectCategory, Ptr<BuffContainer_Base>> _effectCategoryContainers;
};

}  // namespace game::world
