/*
 * Declares the module that holds one owner's buffs, with variants for characters and groups. The
 * base class does the work and leaves to its subclasses which factory and which collection to
 * make. Both come into being when first asked for, which lets a subclass finish its construction
 * before its overrides run. Fighters can also fill their factory with further kinds through a
 * function given at construction.
 */
#pragma once

#include "platform/object/Implements.h"
#include "world/buffs/BuffCollection.h"
#include "world/buffs/BuffFactory.h"

namespace game::world {

struct IEventListenerCaller;

// The buffs of one owner: makes them from their rows, asks the owner whether they may come, and keeps them.
// Factory and collection are made on first use.
class BuffModule_Base : public Object, public Implements<IBuffModule> {
public:
    // All but the agent may be none.
    BuffModule_Base(Ptr<IBuffAgent> agent, Ptr<IEventListenerCaller> eventListenerCaller,
                    Ptr<IBuffMonitorObserver> buffMonitorObserver);
    ~BuffModule_Base() override;

    // Checked anew at each call and null once the agent is invalid, so callers fetch it once and
    // test it.
    Ptr<IBuffAgent> Agent() const { return IsNullOrInvalidAgent(_agent) ? nullptr : _agent; }
    BuffFactory_Base& BuffFactory();
    // Makes the collection if there is none. Use BuffCollectionIfCreated to look without making
    // one, and expect null from it.
    Ptr<world::BuffCollection> BuffCollection() override;
    Ptr<world::BuffCollection> BuffCollectionIfCreated() const override { return _buffCollection; }
    Ptr<IBuffMonitorObserver> BuffMonitorObserver() const override { return _buffMonitorObserver; }

    virtual void Update();     // once a frame
    virtual void OnDiscard();  // ends all buffs; a later one makes a new collection

    using IBuffModule::RegisterCreateBuff;
    // Null if the buff is refused at some step: no id, wrong target, wrong kind, resisted, or not
    // taken by the collection.
    Ref<BuffContainer_Base> RegisterCreateBuff(BuffId id, const BuffCreateParam& param = {}) override;
    // For a container that is already made. It skips the target and resistance checks and brings
    // in no sub buffs.
    bool RegisterBuff(Ref<BuffContainer_Base> buffContainer) override;
    // Not const, as asking may make the factory.
    bool IsRegisteBuffActionFuncExists(BuffId id) override {
        return BuffFactory().IsRegisteActionFuncExists(id);
    }
    bool IsCreateBuffFuncExists_Id(BuffId id) override { return BuffFactory().IsCreateFuncExists(id); }
    bool IsCreateBuffFuncExists_CreateId(BuffCreateId createId) override {
        return BuffFactory().IsCreateFuncExists(createId);
    }

    // An empty list asks for the default keys. Being const, it makes no collection and returns the
    // keys unchanged where there is none.
    ProcessedBuffKeys QueryBuffKeys(BuffKeys priorityBuffKeys = {}) const override;

protected:
    // Must not return null: the result is dereferenced at once. It is called only while no factory
    // is held.
    virtual Ref<BuffFactory_Base> CreateBuffFactory() = 0;
    virtual Ref<world::BuffCollection> CreateBuffCollection() = 0;
    // An override that leaves out this version loses the factory's register action and the change
    // of the effect time.
    virtual void OnRegisterBuff(BuffContainer_Base& container);  // before it enters the collection
    virtual void OnRegisterBuffCollection(BuffContainer_Base& container);
    virtual void OnUnregisterBuffCollection(BuffContainer_Base& container);
    // The place to put another source of containers before the factory. Null ends the
    // registration.
    virtual Ref<BuffContainer_Base> QueryCreateBuff(const BuffFactoryBasicParam& param) {
        return BuffFactory().CallCreateBuff(param);
    }
    // Used when a query names no keys of its own.
    virtual BuffKeys QueryBuffKeys_Default() const { return {}; }
    virtual ProcessedBuffKeys QueryProcessingBuffKeys(BuffKeys keys) const;

private:
    // True if a register action or a creator is known for the buff, so that it would be more than
    // a general one.
    bool IsMade(BuffId id, BuffCreateId createId);
    bool CheckBuffTarget(const data::Buff& row) const;
    // True means resisted, so the buff must not come. It also calls the agent's hooks, so ask once
    // per try.
    bool CheckResist(const BuffContainer_Base& container);
    void CreateSubBuffs(BuffContainer_Base& container, const BuffCreateParam& param);

    // Read it through Agent(), which filters out an invalid one.
    Ptr<IBuffAgent> _agent;
    Ptr<IEventListenerCaller> _eventListenerCaller;
    Ptr<IBuffMonitorObserver> _buffMonitorObserver;
    // Kept by OnDiscard, so creators added to it still serve a collection made later.
    Ref<BuffFactory_Base> _buffFactory;
    Ref<world::BuffCollection> _buffCollection;
    // Not reset by OnDiscard, so the numbers in unique ids don't start over with a new collection.
    int64_t _generateUniqueIdCounter = 0;
    // How many CreateSubBuffs calls are running inside one another; back to zero when the
    // outermost ends.
    int _createSubBuffNestCount = 0;
};

class BuffModule_Character : public BuffModule_Base {
public:
    explicit BuffModule_Character(Ptr<IBuffAgent> agent,
                                  Ptr<IEventListenerCaller> eventListenerCaller = nullptr,
                                  Ref<IBuffVFXCollection> buffVFXCollection = nullptr,
                                  Ptr<IBuffMonitorObserver> buffMonitorObserver = nullptr)
        : BuffModule_Base(std::move(agent), std::move(eventListenerCaller), std::move(buffMonitorObserver)),
          _buffVFXCollection(std::move(buffVFXCollection)) {}

protected:
    Ref<BuffFactory_Base> CreateBuffFactory() override;
    Ref<world::BuffCollection> CreateBuffCollection() override;

private:
    // Kept here because the collection is made late, and passed again to one that is made after
    // OnDiscard.
    Ref<IBuffVFXCollection> _buffVFXCollection;
};

// A character whose battle adds kinds of buffs to the factory.
template <class Factory>
class BuffModule_Fighter : public BuffModule_Character {
public:
    // setupFactoryFunc is stored, not called here, so what it captures must still be valid when
    // the factory is first used.
    explicit BuffModule_Fighter(Ptr<IBuffAgent> agent,
                                Ptr<IEventListenerCaller> eventListenerCaller = nullptr,
                                Ref<IBuffVFXCollection> buffVFXCollection = nullptr,
                                Ptr<IBuffMonitorObserver> buffMonitorObserver = nullptr,
                                std::function<void(Factory&)> setupFactoryFunc = nullptr)
        : BuffModule_Character(std::move(agent), std::move(eventListenerCaller), std::move(buffVFXCollection),
                               std::move(buffMonitorObserver)),
          _setupFactoryFunc(std::move(setupFactoryFunc)) {}

protected:
    Ref<BuffFactory_Base> CreateBuffFactory() override {
        auto factory = New<Factory>(Agent(), Ptr<IBuffModule>(this));
        // Runs after the factory's constructor, so it can replace the built-in kinds as well as
        // add new ones.
        if (_setupFactoryFunc) _setupFactoryFunc(*factory);
        return factory;
    }

private:
    std::function<void(Factory&)> _setupFactoryFunc;
};
class BuffModule_Player final : public BuffModule_Fighter<BuffFactory_Player> {
public:
    using BuffModule_Fighter::BuffModule_Fighter;
};
class BuffModule_Enemy final : public BuffModule_Fighter<BuffFactory_Enemy> {
public:
    using BuffModule_Fighter::BuffModule_Fighter;
};

// What a whole group has; nothing is shown for it.
class BuffModule_CharacterGroup : public BuffModule_Base {
public:
    explicit BuffModule_CharacterGroup(Ptr<IBuffAgent> agent,
                                       Ptr<IEventListenerCaller> eventListenerCaller = nullptr,
                                       Ptr<IBuffMonitorObserver> buffMonitorObserver = nullptr)
        : BuffModule_Base(std::move(agent), std::move(eventListenerCaller), std::move(buffMonitorObserver)) {}

protected:
    Ref<BuffFactory_Base> CreateBuffFactory() override;
    Ref<world::BuffCollection> CreateBuffCollection() override;
};
// Only the factory differs; the collection comes from the group class.
class BuffModule_PlayerGroup final : public BuffModule_CharacterGroup {
public:
    using BuffModule_CharacterGroup::BuffModule_CharacterGroup;

protected:
    Ref<BuffFactory_Base> CreateBuffFactory() override;
};
class BuffModule_EnemyGroup final : public BuffModule_CharacterGroup {
public:
    using BuffModule_CharacterGroup::BuffModule_CharacterGroup;

protected:
    Ref<BuffFactory_Base> CreateBuffFactory() override;
};

}  // namespace game::world
