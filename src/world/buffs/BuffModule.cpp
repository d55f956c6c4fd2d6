/*
 * Takes a buff from its id to a registered container and answers which keys count in a query.
 * RegisterCreateBuff finds the row, passes the owner's and the collection's checks, lets the
 * factory make the container, registers it and then goes on to its sub buffs, which come back
 * through the same path. The collection reports containers that enter or leave, and the module
 * passes some of that on to listeners and to the agent. Key queries run through the keyword buffs
 * that are registered at that time.
 */
#include "world/buffs/BuffModule.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/BuffRows.h"
#include "framework/math/Flags.h"
#include "world/buffs/BuffContainerKinds.h"
#include "world/buffs/BuffUtility.h"
#include "world/events/EventListener.h"

namespace game::world {

// Buffs that bring in buffs that bring in buffs.
static constexpr int c_mostSubBuffNests = 11;

BuffModule_Base::BuffModule_Base(Ptr<IBuffAgent> agent, Ptr<IEventListenerCaller> eventListenerCaller,
                                 Ptr<IBuffMonitorObserver> buffMonitorObserver)
    : _agent(std::move(agent)),
      _eventListenerCaller(std::move(eventListenerCaller)),
      _buffMonitorObserver(std::move(buffMonitorObserver)) {}
BuffModule_Base::~BuffModule_Base() = default;

// Made here and not in the constructor, because the virtual CreateBuffFactory can't reach a
// derived class from there.
BuffFactory_Base& BuffModule_Base::BuffFactory() {
    if (!_buffFactory) _buffFactory = CreateBuffFactory();
    return *_buffFactory;
}

Ptr<BuffCollection> BuffModule_Base::BuffCollection() {
    if (!_buffCollection) {
        _buffCollection = CreateBuffCollection();
        // Both subscriptions are made together with the collection, before anyone can register in
        // it, so no container is missed.
        const Ptr<Object> self(this);
        _buffCollection->OnRegisterContainerAction.Subscribe(
            self, [this](BuffContainer_Base& container) { OnRegisterBuffCollection(container); });
        _buffCollection->OnUnregisterContainerAction.Subscribe(
            self, [this](BuffContainer_Base& container) { OnUnregisterBuffCollection(container); });
    }
    return _buffCollection;
}

void BuffModule_Base::Update() {
    if (_buffCollection) _buffCollection->Update();
}
void BuffModule_Base::OnDiscard() {
    // The member is still set while the buffs end, so code that they run gets this collection and
    // doesn't make a new one.
    if (_buffCollection) _buffCollection->OnDiscard();
    _buffCollection = nullptr;
}

Ref<BuffContainer_Base> BuffModule_Base::RegisterCreateBuff(BuffId id, const BuffCreateParam& param) {
    if (id.IsEmpty()) return nullptr;
    const auto self = Ref<BuffModule_Base>::Share(this);  // a buff may end its owner
    const bool isOnlyMade = HasAny(param.Flags, BuffRegisterFlag::FactoryExistsOnly);
    // Comes before the row is read, so only the create id given by the caller counts here.
    if (isOnlyMade && !IsMade(id, param.CreateId)) return nullptr;

    const auto* row = param.PriorityBuffInfo;
    if (!row) row = data::Master<data::BuffMasterData>().Get(id.Raw());
    // From here on row is never null. An id without a row still gets a container, but skips the
    // target check and the change of its time.
    if (!row) row = &data::Buff::Empty;
    if (!row->IsEmpty() && !CheckBuffTarget(*row)) return nullptr;

    // The counter is shared by all ids and also moves on for buffs that are refused below: if "B1"
    // is the third try, it becomes "B1#3".
    const BuffUniqueId uniqueId(id.Raw() + "#" + std::to_string(++_generateUniqueIdCounter));
    // The row's create id wins; the caller's is used only where the row names none.
    const auto createId = row->BuffCreateId.empty() ? param.CreateId : BuffCreateId(row->BuffCreateId);
    const auto container = QueryCreateBuff({uniqueId, id, createId, row, param.SkillRange, param.AgentRange});
    if (!container || (param.IsKind && !param.IsKind(*container))) return nullptr;
    // The order matters: CheckResist calls the agent's hooks, which must not run for a buff that
    // the collection refuses anyway.
    if (!BuffCollection()->CheckRegisterContainer(*container) || CheckResist(*container)) return nullptr;
    if (row->IsSlotLimit) container->SetFlags(BuffFlag::SlotLimit, true);
    // Runs before registration, so the container enters the collection already set up.
    if (param.SetupAction) param.SetupAction(*container);
    if (!RegisterBuff(container)) return nullptr;

    // Sub buffs come only after their parent is in. The container is returned even if some of them
    // are refused.
    CreateSubBuffs(*container, param);
    return container;
}

bool BuffModule_Base::IsMade(BuffId id, BuffCreateId createId) {
    return IsRegisteBuffActionFuncExists(id) || IsCreateBuffFuncExists_Id(id) ||
           (!createId.IsEmpty() && IsCreateBuffFuncExists_CreateId(createId));
}

// One fitting target is enough. Without an agent, or with an empty target list, the buff is
// refused.
bool BuffModule_Base::CheckBuffTarget(const data::Buff& row) const {
    const auto agent = Agent();
    return agent && std::ranges::any_of(row.BuffTargets(), [&](BuffTarget target) {
               return agent->IsValidBuffTarget(target) &&
                      agent->IsValidBuffCreateId(BuffCreateId(row.BuffCreateId));
           });
}

// Of a bad status's values the second is its effect, the third its stack and the fourth its resistance. One
// with a single value can't be resisted.
bool BuffModule_Base::CheckResist(const BuffContainer_Base& container) {
    const auto agent = Agent();
    const auto& row = container.BuffInfo();
    const auto& values = row.EffectValues;
    if (!agent || container.GetBuffEffectCategory() != EnumBuffEffectCategory::BadStatus ||
        values.size() == 1)
        return false;
    // Missing values fall back: for {10, 80} the effect is 80, while stack and resistance are 0.
    // With no values at all the effect is 100.
    const auto valueAt = [&](size_t index, float otherwise) {
        return index < values.size() ? static_cast<float>(values[index]) : otherwise;
    };
    const BuffEffectType effectType(row.EffectType);
    // The agent hears before the decision whether a buff of this effect type is already there, and
    // afterwards how it went.
    agent->OnPreResistBuff(effectType, BuffCollection()->FindEffectTypeExists(effectType));
    const bool isResisted = agent->ResistBuff(effectType, valueAt(1, 100));
    agent->OnPostResistBuff(effectType, valueAt(2, 0), valueAt(3, 0), isResisted);
    return isResisted;
}

bool BuffModule_Base::RegisterBuff(Ref<BuffContainer_Base> buffContainer) {
    if (!buffContainer) return false;
    // Runs before the collection decides, so the factory's action and the new time are applied
    // even if the container is then refused.
    OnRegisterBuff(*buffContainer);
    // Holds the collection through both calls, as a buff may lead to OnDiscard, which drops the
    // module's own reference.
    const auto collection = Ref<world::BuffCollection>::Share(BuffCollection());
    if (!collection->RegisterContainer(buffContainer)) return false;
    collection->CheckInstant(*buffContainer);
    return true;
}

void BuffModule_Base::OnRegisterBuff(BuffContainer_Base& container) {
    // The action goes first, so the time read below includes what it changed in the effect.
    BuffFactory().CallRegisterBuff(container);

    // Other buffs may change how long this one lasts.
    auto* effect = container.Effect();
    if (container.BuffInfo().IsEmpty() || !effect || effect->IsSpecialTime()) return;
    const BuffEffectType timeEffectType(container.BuffInfo().InitEffectTimeEffectType());
    // Without such a buff the time stays exactly as it is.
    if (!FindBuffExists_EffectType(timeEffectType)) return;
    const float time = CalculateBuffValue(timeEffectType, MultiValue(effect->EffectTime())).Cast_D2F();
    effect->Set({}, {}, time);
}

// Children end with the buff, the ones that it chains to live on their own.
void BuffModule_Base::CreateSubBuffs(BuffContainer_Base& container, const BuffCreateParam& param) {
    const auto& row = container.BuffInfo();
    // The buff itself is already registered; only its sub buffs are left out. One that chains to
    // itself, with none refused, ends at twelve: the first eleven each bring in the next, and the
    // twelfth stops here.
    if (_createSubBuffNestCount >= c_mostSubBuffNests) return;
    struct Nest {
        int& count;
        explicit Nest(int& count) : count(++count) {}
        // Counts down on each way out, exceptions included; a count left too high would cut off
        // later buffs.
        ~Nest() { --count; }
    } const nest(_createSubBuffNestCount);

    BuffCreateParam subParam;
    // SubSetupAction is set as both, so it reaches all levels below. The parent's own SetupAction,
    // row, create id and IsKind are not handed down.
    subParam.SetupAction = subParam.SubSetupAction = param.SubSetupAction;
    subParam.Flags = param.Flags;
    for (const auto& id : row.ChildBuffIds) container.AddCreateChildBuff(BuffId(id), subParam);
    for (const auto& id : row.ChainBuffIds) RegisterCreateBuff(BuffId(id), subParam);
}

void BuffModule_Base::OnRegisterBuffCollection(BuffContainer_Base& container) {
    // Only buffs unique in a group are announced, with their effect type as the argument.
    if (_eventListenerCaller && container.IsGroupUniqueBuff())
        _eventListenerCaller->CallEventListener(EventSubscribeKey::CreateFromUniqueBuff(),
                                                BuffEffectType(container.BuffInfo().EffectType));
}
void BuffModule_Base::OnUnregisterBuffCollection(BuffContainer_Base& container) {
    const auto agent = Agent();
    // The counterpart of CheckResist's hooks: the agent hears of the end of bad statuses only, and
    // of nothing once it is invalid.
    if (agent && container.GetBuffEffectCategory() == EnumBuffEffectCategory::BadStatus)
        agent->OnRemoveBuff(BuffEffectType(container.BuffInfo().EffectType));
}

ProcessedBuffKeys BuffModule_Base::QueryBuffKeys(BuffKeys priorityBuffKeys) const {
    return QueryProcessingBuffKeys(priorityBuffKeys.empty() ? QueryBuffKeys_Default() : priorityBuffKeys);
}

ProcessedBuffKeys BuffModule_Base::QueryProcessingBuffKeys(BuffKeys keys) const {
    // Static, so shared by all modules: while one works out its keys, a query to another also gets
    // its keys back unchanged. This stops an endless recursion.
    static bool s_isProcessing = false;  // the buffs that change keys may ask for keys themselves
    if (!_buffCollection || s_isProcessing) return ProcessedBuffKeys(keys);
    const BuffUtility::FlagScope processing(s_isProcessing);

    const auto effectType = BuffConstants::BuffEffectType::Special_AdjustmentKeyword;
    ScratchList<Ptr<BuffContainer_AdjustmentKeyword>> containers;
    // Takes the keys already wrapped as processed, so the search uses them as they are.
    GetContainerFromEffectTypeList<BuffContainer_AdjustmentKeyword>(containers, effectType,
                                                                    ProcessedBuffKeys(keys));
    std::erase_if(containers, [](const auto& container) {
        return !container->HasAddKeyword() && !container->HasRemoveKeyword();
    });
    if (containers.empty()) return ProcessedBuffKeys(keys);

    std::vector<BuffKey> changed(keys.begin(), keys.end());
    for (const auto& container : containers) {
        for (const auto key : container->EnumerateAddKeyword()) BuffUtility::AddOnce(changed, key);
    }
    // A second pass, so that removal wins whatever the order of the containers: from keys A and B,
    // with one buff adding C and another removing A and C, only B is left.
    for (const auto& container : containers) {
        std::erase_if(changed, [&](BuffKey key) { return container->ContainsRemoveKeyword(key); });
    }
    return ProcessedBuffKeys(std::move(changed));
}

Ref<BuffFactory_Base> BuffModule_Character::CreateBuffFactory() {
    return New<BuffFactory_Character>(Agent(), Ptr<IBuffModule>(this));
}
Ref<BuffCollection> BuffModule_Character::CreateBuffCollection() {
    return New<world::BuffCollection>(Agent(), _buffVFXCollection);
}
Ref<BuffFactory_Base> BuffModule_CharacterGroup::CreateBuffFactory() {
    return New<BuffFactory_CharacterGroup>(Agent(), Ptr<IBuffModule>(this));
}
Ref<BuffCollection> BuffModule_CharacterGroup::CreateBuffCollection() {
    // No effects collection is handed over, unlike for a character.
    return New<world::BuffCollection>(Agent(), nullptr);
}
Ref<BuffFactory_Base> BuffModule_PlayerGroup::CreateBuffFactory() {
    return New<BuffFactory_PlayerGroup>(Agent(), Ptr<IBuffModule>(this));
}
Ref<BuffFactory_Base> BuffModule_EnemyGroup::CreateBuffFactory() {
    return New<BuffFactory_EnemyGroup>(Agent(), Ptr<IBuffModule>(this));
}

}  // namespace game::world
