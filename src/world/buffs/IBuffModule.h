#pragma once

#include <memory>
#include <optional>

#include "world/buffs/BuffTypes.h"

namespace game::data {
struct KVExParam;
}
namespace game::ui {
class EffectInfo;
}

namespace game::world {

class BuffCollection;
class BuffMonitorCache;
struct IBuffAgent;

struct IBuffEffectCategoryGetter {
    virtual ~IBuffEffectCategoryGetter() = default;
    virtual EnumBuffEffectCategory GetBuffEffectCategory() const = 0;
};

// A buff that is in force while its condition holds, and who judges that.
ENUM(MonitorCondition, Match, Mismatch);
struct IBuffMonitorTarget {
    virtual ~IBuffMonitorTarget() = default;
    virtual const data::KVExParam* ExParam() const = 0;  // the condition; may be none
    virtual BuffId Id() const = 0;
    virtual BuffMonitorCache& MonitorCache() = 0;
};
struct IBuffMonitorObserver {
    virtual ~IBuffMonitorObserver() = default;
    virtual MonitorCondition CheckRegistrationCondition(IBuffMonitorTarget& target) = 0;
};

// Knows what is shown for a buff.
struct IBuffVFXMediator {
    virtual ~IBuffVFXMediator() = default;
    virtual std::shared_ptr<ui::EffectInfo> TryGetEffectInfo(BuffUniqueId uniqueId) const = 0;
};
// Shows the buffs of one owner. It learns of each before it comes and before it goes.
struct IBuffVFXCollection {
    virtual ~IBuffVFXCollection() = default;
    virtual void OnRegister(BuffContainer_Base& container) = 0;
    virtual void OnUnregister(BuffContainer_Base& container) = 0;
    virtual void Update() = 0;
    virtual void OnDiscard() = 0;
};
struct IBuffVFXCollectionFactory {
    virtual ~IBuffVFXCollectionFactory() = default;
    virtual Ref<IBuffVFXCollection> Create(Ptr<IBuffAgent> agent) = 0;
};

// All that others do with the buffs of one owner. Questions never make the collection; without one they are
// answered as if there were no buffs.
class IBuffModule {
public:
    virtual ~IBuffModule() = default;

    virtual Ptr<world::BuffCollection> BuffCollection() = 0;  // made on first use
    virtual Ptr<world::BuffCollection> BuffCollectionIfCreated() const = 0;
    bool IsBuffCollectionCreated() const { return bool(BuffCollectionIfCreated()); }
    virtual Ptr<IBuffMonitorObserver> BuffMonitorObserver() const = 0;  // may be none

    // The buff that was registered, with those that come with it; none when the owner refuses or resists it.
    // One that acts once has ended already. The result is for the moment: the collection is the owner.
    virtual Ref<BuffContainer_Base> RegisterCreateBuff(BuffId id, const BuffCreateParam& param = {}) = 0;
    template <class T>
    Ref<T> RegisterCreateBuff(BuffId id, std::function<void(T&)> setupAction = nullptr,
                              BuffCreateParam param = {});
    virtual bool RegisterBuff(Ref<BuffContainer_Base> buffContainer) = 0;
    virtual bool IsRegisteBuffActionFuncExists(BuffId id) = 0;
    virtual bool IsCreateBuffFuncExists_Id(BuffId id) = 0;
    virtual bool IsCreateBuffFuncExists_CreateId(BuffCreateId createId) = 0;

    void UnregisterBuff(BuffUniqueId uniqueId);
    void UnregisterBuffFromId(BuffId id);
    void UnregisterBuffAll();
    void UnregisterBuffMatch(const BuffContainerMatch& match);
    void BuffAction(const BuffContainerAction& action);

    bool IsBuffExists(BuffId id) const;
    bool IsBuffCategoryExist(EnumBuffEffectCategory category) const;
    Ptr<BuffContainer_Base> GetBuffContainer(BuffUniqueId uniqueId) const;
    Ptr<BuffContainer_Base> GetBuffContainerFirst(BuffId id) const;  // the one that came first
    BuffContainerCopy CachedEnumerateBuffContainer(BuffId id) const;
    template <class T>
    Ptr<T> GetBuffContainer(BuffUniqueId uniqueId) const {
        return Cast<T>(GetBuffContainer(uniqueId));
    }
    template <class T>
    Ptr<T> GetBuffContainerFirst(BuffId id) const {
        return Cast<T>(GetBuffContainerFirst(id));
    }
    template <class T>
    std::vector<Ptr<T>> EnumerateBuffContainer(BuffId id) const;

    // Of one effect, appended to the list. T: only containers of that kind.
    void GetContainerFromEffectTypeList(BuffContainerList& list, BuffEffectType effectType,
                                        const ProcessedBuffKeys& keys) const;
    void GetContainerFromEffectTypeList(BuffContainerList& list, BuffEffectType effectType,
                                        BuffKeys keys = {}) const {
        GetContainerFromEffectTypeList(list, effectType, QueryBuffKeys(keys));
    }
    template <class T, class Keys = BuffKeys>
    void GetContainerFromEffectTypeList(std::vector<Ptr<T>>& list, BuffEffectType effectType,
                                        const Keys& keys = {}) const;
    void GetContainersFromBuffEffectCategory(BuffContainerList& list, EnumBuffEffectCategory category) const;
    bool FindBuffExists_EffectType(BuffEffectType effectType, const ProcessedBuffKeys& keys) const;
    bool FindBuffExists_EffectType(BuffEffectType effectType, BuffKeys keys = {}) const;

    // What the buffs of one effect make of a value. Unless a limit says otherwise, a MultiValue is never less
    // than 0.
    RawBuffValue CalculateBuffValue(BuffEffectType effectType, RawBuffValue baseValue,
                                    BuffKeys keys = {}) const;
    RawBuffValue CalculateBuffValue(BuffEffectType effectType, RawBuffValue baseValue,
                                    const ProcessedBuffKeys& keys) const;
    MultiValue CalculateBuffValue(BuffEffectType effectType, const MultiValue& baseValue, BuffKeys keys = {},
                                  const std::optional<BuffValueLimit>& limit = {}) const;
    MultiValue CalculateBuffValue(BuffEffectType effectType, const MultiValue& baseValue,
                                  const ProcessedBuffKeys& keys,
                                  const std::optional<BuffValueLimit>& limit = {}) const;

    // The given keys, or the owner's own without any, as his buffs change them.
    virtual ProcessedBuffKeys QueryBuffKeys(BuffKeys priorityBuffKeys = {}) const = 0;
};

template <class T>
Ref<T> IBuffModule::RegisterCreateBuff(BuffId id, std::function<void(T&)> setupAction,
                                       BuffCreateParam param) {
    param.IsKind = [](const BuffContainer_Base& container) {
        return dynamic_cast<const T*>(&container) != nullptr;
    };
    if (setupAction) {
        param.SetupAction = [setupAction](BuffContainer_Base& container) {
            setupAction(dynamic_cast<T&>(container));
        };
    }
    const auto registered = RegisterCreateBuff(id, param);
    return Ref<T>::Share(dynamic_cast<T*>(registered.Get()));
}

template <class T>
std::vector<Ptr<T>> IBuffModule::EnumerateBuffContainer(BuffId id) const {
    std::vector<Ptr<T>> list;
    for (const auto& container : CachedEnumerateBuffContainer(id)) {
        if (auto kind = Cast<T>(container)) list.push_back(std::move(kind));
    }
    return list;
}

template <class T, class Keys>
void IBuffModule::GetContainerFromEffectTypeList(std::vector<Ptr<T>>& list, BuffEffectType effectType,
                                                 const Keys& keys) const {
    AppendOfKind(list,
                 [&](BuffContainerList& all) { GetContainerFromEffectTypeList(all, effectType, keys); });
}

}  // namespace game::world
