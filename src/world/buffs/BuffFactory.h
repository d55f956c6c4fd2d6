#pragma once

#include "platform/collection/HashMap.h"
#include "world/buffs/BuffContainer.h"

namespace game::world {

// Makes a container, or none.
using BuffFactoryDelegateType = std::function<Ref<BuffContainer_Base>(const BuffFactoryBasicParam&)>;
using BuffExtensionFactoryDelegateType = std::function<Ref<BuffContainer_Base>(
    const Ptr<IBuffAgent>&, const Ptr<IBuffModule>&, const BuffFactoryBasicParam&)>;

// T: BuffId or BuffCreateId.
template <class T>
struct BuffExtensionFactoryDelegate {
    T Id;
    BuffExtensionFactoryDelegateType Delegate;
};
// The kinds of buffs that others add.
struct IBuffExtensionFactoryDelegateSet {
    virtual ~IBuffExtensionFactoryDelegateSet() = default;
    virtual std::vector<BuffExtensionFactoryDelegate<BuffId>> Delegates_Id() const = 0;
    virtual std::vector<BuffExtensionFactoryDelegate<BuffCreateId>> Delegates_CreateId() const = 0;
};

// Chooses the container of a buff: by its id, else by the kind that its row names, else a general one. Of
// several creators under one name the last counts.
class BuffFactory_Base : public Object {
public:
    BuffFactory_Base(Ptr<IBuffAgent> agent, Ptr<IBuffModule> module)
        : _agent(std::move(agent)), _module(std::move(module)) {}

    bool IsInvalid() const { return _isInvalid; }
    virtual void OnDiscard();  // from now on it makes nothing
    virtual Ref<BuffContainer_Base> CallCreateBuff(const BuffFactoryBasicParam& param);
    virtual bool CallRegisterBuff(BuffContainer_Base& buffContainer);  // false without an action for its id

    void AddRegisterBuffAction(BuffId id, BuffContainerAction action) {
        _registerBuffActions.Set(id, std::move(action));
    }
    void AddCreateBuffFunc(BuffId id, BuffFactoryDelegateType func) {
        _createBuffFuncs_Id.Set(id, std::move(func));
    }
    void AddCreateBuffFunc(BuffCreateId createId, BuffFactoryDelegateType func) {
        _createBuffFuncs_CreateId.Set(createId, std::move(func));
    }
    template <class T>
    void AddCreateBuffFunc(const BuffExtensionFactoryDelegate<T>& extension) {
        AddCreateBuffFunc(extension.Id,
                          [this, make = extension.Delegate](const BuffFactoryBasicParam& param) {
                              return make(_agent, _module, param);
                          });
    }
    void AddCreateBuffFunc(const IBuffExtensionFactoryDelegateSet& delegateSet);

    bool IsRegisteActionFuncExists(BuffId id) const { return _registerBuffActions.Contains(id); }
    bool IsCreateFuncExists(BuffId id) const { return _createBuffFuncs_Id.Contains(id); }
    bool IsCreateFuncExists(BuffCreateId createId) const {
        return _createBuffFuncs_CreateId.Contains(createId);
    }

protected:
    BuffContainerCreateBasicParam BasicParam(const BuffFactoryBasicParam& param) const {
        return {_agent, _module, param};
    }

private:
    bool _isInvalid = false;
    Ptr<IBuffAgent> _agent;
    Ptr<IBuffModule> _module;
    HashMap<BuffId, BuffContainerAction> _registerBuffActions;
    HashMap<BuffId, BuffFactoryDelegateType> _createBuffFuncs_Id;
    HashMap<BuffCreateId, BuffFactoryDelegateType> _createBuffFuncs_CreateId;
};

// Knows the kinds that need nothing of a battle.
class BuffFactory_Character : public BuffFactory_Base {
public:
    BuffFactory_Character(Ptr<IBuffAgent> agent, Ptr<IBuffModule> module);
};
class BuffFactory_Player final : public BuffFactory_Character {
public:
    using BuffFactory_Character::BuffFactory_Character;
};
class BuffFactory_Enemy final : public BuffFactory_Character {
public:
    using BuffFactory_Character::BuffFactory_Character;
};

// Groups have general buffs only.
class BuffFactory_CharacterGroup final : public BuffFactory_Base {
public:
    using BuffFactory_Base::BuffFactory_Base;
};
class BuffFactory_PlayerGroup final : public BuffFactory_Base {
public:
    using BuffFactory_Base::BuffFactory_Base;
};
class BuffFactory_EnemyGroup final : public BuffFactory_Base {
public:
    using BuffFactory_Base::BuffFactory_Base;
};

}  // namespace game::world
