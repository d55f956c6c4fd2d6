/*
 * Keeps an owner's buffs under their unique id and, beside that, in indexes by id, slot, group,
 * effect and category. File enters a buff in all of them and TakeOut removes it by what was noted
 * then, so the two must change together. Endings run through UnregisterContainerInternal, which
 * marks the buff, tells the listeners, takes it out and then lets it clean up. Since those
 * callbacks may register or end further buffs, loops here walk over copies and ask IsIn before
 * they touch a buff. EffectTypeSet, at the end, turns the buffs of one effect into a single
 * number.
 */
#include "world/buffs/BuffCollection.h"

#include <algorithm>

#include "data/rows/BuffRows.h"
#include "framework/core/TimeEx.h"
#include "platform/log/Log.h"
#include "platform/object/AllSteps.h"
#include "world/buffs/BuffContainer.h"
#include "world/buffs/BuffUtility.h"

namespace game::world {

namespace {

constexpr int c_unregisterLoopCount = 10;  // what ends may bring others in, but not for ever

}  // namespace

// The limit is read from agent before the move empties it. This holds because BuffSlotLimitCount
// is declared ahead of _agent, and members are set in the order of their declaration. An invalid
// agent gives 0, which means no limit.
BuffCollection::BuffCollection(Ptr<IBuffAgent> agent, Ptr<IBuffVFXCollection> buffVFXCollection)
    : BuffSlotLimitCount(IsNullOrInvalidAgent(agent) ? 0 : agent->BuffSlotLimitCount()),
      _agent(std::move(agent)),
      _buffVFXCollection(std::move(buffVFXCollection)) {}
BuffCollection::~BuffCollection() = default;

// Ends what has run out first and lets the rest tick afterwards, so that a buff whose time is over
// does not act once more. Stopped time holds back only the ticking: the check for ended buffs and
// the effects still run.
void BuffCollection::Update() {
    // A buff that ends may drop the last outside reference to this collection, so it holds itself
    // until the call is done.
    const auto self = Ref<BuffCollection>::Share(this);
    const bool isDead = !IsNullOrInvalidAgent(_agent) && _agent->IsDead();
    const bool isStopped = TimeEx::IsInvalidGamePlayTime();

    Containers containers;
    CopyContainers(containers);
    for (const auto& container : containers) {
        if (!container->IsEnded() && !container->CheckAliveValidation())
            UnregisterContainerInternal(*container);
    }
    // A different count shows that buffs left or came in, and a new copy lets the newcomers tick
    // in this frame too. With an equal count the old copy serves, and IsIn below passes over those
    // that left.
    if (std::ssize(containers) != ContainerCount()) {
        containers.clear();
        CopyContainers(containers);
    }
    if (!isStopped) {
        for (const auto& container : containers) {
            const bool isTicked = !isDead || container->IsFlag(BuffFlag::UpdateOnDead);
            // Asked anew for each buff, because the Update of an earlier one may have ended it.
            if (isTicked && IsIn(*container)) container->Update();
        }
    }
    if (_buffVFXCollection) _buffVFXCollection->Update();
}

// The buffs end while the collection is still open, so their callbacks may register others, which
// UnregisterContainerAll ends as well. Only then is the door shut, and the agent is let go last.
void BuffCollection::OnDiscard() {
    const auto self = Ref<BuffCollection>::Share(this);
    UnregisterContainerAll();
    _isDiscarded = true;
    if (_buffVFXCollection) _buffVFXCollection->OnDiscard();
    _agent = nullptr;
}

// Compares the newcomer with the first buff of its group that is not leaving. Equal priority is
// enough: against a first buff of 5, a newcomer of 5 gets in and one of 4 does not. Without a
// group there is nothing to compare. The list is cleared at the start, so it is empty after a
// refusal.
bool BuffCollection::CheckRegisterContainer(const BuffContainer_Base& container,
                                            BuffContainerList* outEnumGroupContainer) const {
    if (outEnumGroupContainer) outEnumGroupContainer->clear();
    if (container.IsEmpty() || _isDiscarded) return false;
    const auto group = container.OverwriteGroup();
    const auto* first = FirstOfGroup(group);
    if (!first) return true;
    if (container.Priority() < first->container->Priority()) return false;
    if (outEnumGroupContainer) {
        _overwriteGroupContainers.GetValueList(*outEnumGroupContainer, group);
        // Those that are already leaving need nobody to end them a second time.
        std::erase_if(*outEnumGroupContainer, [this](const auto& each) { return !IsIn(*each); });
    }
    return true;
}

// Makes room first, then announces the newcomer, files it and starts it. The list of replaced
// buffs is complete before the first one ends, since each ending changes the group's index.
bool BuffCollection::RegisterContainer(Ref<BuffContainer_Base> container) {
    ScratchList<Ptr<BuffContainer_Base>> replaced;
    if (!container || !CheckRegisterContainer(*container, &replaced)) return false;
    const auto self = Ref<BuffCollection>::Share(this);
    for (const auto& each : replaced) {
        if (each) UnregisterContainerInternal(*each);
    }
    UnregisterSameUniqueId(*container);

    AllSteps steps;
    steps.Run([&] { OnRegisterContainerAction.Raise(*container); });
    steps.Run([&] {
        if (_buffVFXCollection) _buffVFXCollection->OnRegister(*container);
    });
    // A listener may have discarded the collection in the meantime. Filing now would leave a buff
    // behind that nobody ends.
    if (_isDiscarded) return false;
    // Filed before OnRegister, so that the buff already finds itself and counts as in force when
    // its own code runs.
    File(container);
    steps.Run([&] { container->OnRegister(); });
    // The newcomer is counted too, but as the latest it stands at the back, and older buffs go
    // before it.
    steps.Run([&] { UnregisterOverSlotLimitContainer(); });
    steps.PassOnFailure();
    return true;
}

// Clears the unique id for a newcomer. Ending a buff also ends its children by their unique ids,
// so the shared ones are first struck from the old buff's list; otherwise they would end under the
// new one.
void BuffCollection::UnregisterSameUniqueId(const BuffContainer_Base& newcomer) {
    const auto old = GetContainer(newcomer.UniqueId());
    if (!old) return;
    // The children that both have stay with the new one.
    for (const auto& child : newcomer.EnumerateChildBuff()) {
        if (child) old->RemoveChildBuff(child->UniqueId());
    }
    UnregisterContainerInternal(*old);
    // The call above does nothing for a buff that is already leaving, and its callbacks may have
    // filed another under this id. Either is taken out here, so the id is free for File.
    if (const auto leaving = GetContainer(newcomer.UniqueId())) TakeOut(*leaving);
}

void BuffCollection::UnregisterOverSlotLimitContainer() {
    if (IsNullOrInvalidAgent(_agent) || BuffSlotLimitCount < 1) return;
    // The excess is counted once, so buffs that come in while others end cannot prolong the loop.
    // With 5 filed and a limit of 3 it makes two passes.
    for (int excess = _containers_SlotLimit.Count() - BuffSlotLimitCount; excess > 0; --excess) {
        BuffUniqueId oldest;
        if (!_containers_SlotLimit.TryFirstKey(oldest)) return;
        UnregisterContainer(oldest);
    }
}

// Both steps run even if the first fails, so an instant buff does not stay in force because its
// action threw. The extra reference keeps it in memory until both are done.
void BuffCollection::CheckInstant(BuffContainer_Base& container) {
    if (!container.IsInstant() || !IsIn(container)) return;
    const auto self = Ref<BuffCollection>::Share(this);
    const auto kept = Ref<BuffContainer_Base>::Share(&container);
    AllSteps steps;
    steps.Run([&] { container.OnInstant(); });
    steps.Run([&] { UnregisterContainerInternal(container); });
    steps.PassOnFailure();
}

// A buff that is already leaving is still found here, but the answer is false because this call
// did not end it.
bool BuffCollection::UnregisterContainer(BuffUniqueId uniqueId) {
    const auto container = GetContainer(uniqueId);
    return container && UnregisterContainerInternal(*container);
}

// Walks over a copy, as each ending changes the index. The answer tells whether the id was found,
// even if its buffs were already leaving.
bool BuffCollection::UnregisterContainerFromId(BuffId id) {
    const auto containers = CachedEnumerateContainer(id);
    for (const auto& container : containers) {
        if (container) UnregisterContainerInternal(*container);
    }
    return containers.size() > 0;
}

// Repeats for buffs that come in while others end, up to the limit of passes. A buff that throws
// is logged and does not stop the others from ending.
void BuffCollection::UnregisterContainerAll() {
    const auto self = Ref<BuffCollection>::Share(this);
    for (int pass = 0; pass < c_unregisterLoopCount && ContainerCount() > 0; ++pass) {
        Containers containers;
        CopyContainers(containers);
        for (const auto& container : containers) {
            try {
                UnregisterContainerInternal(*container);
            } catch (const std::exception& e) {
                Log::Warning("A buff failed while it ended: " + std::string(e.what()));
            }
        }
    }
    Containers left;  // their end finds the indexes in order
    CopyContainers(left);
    // What is still filed after the last pass goes without events or OnUnregister. That includes a
    // buff that is just leaving when this is called from its own callback; its TakeOut later finds
    // nothing to do.
    for (const auto& container : left) TakeOut(*container);
}

// All matches are picked before the first buff ends, so the condition is not asked about a
// collection that is half cleared.
void BuffCollection::UnregisterBuffMatch(const BuffContainerMatch& match) {
    if (!match) return;
    Containers containers;
    CopyContainers(containers);
    std::erase_if(containers, [&](const auto& container) { return !match(*container); });
    for (const auto& container : containers) UnregisterContainerInternal(*container);
}

bool BuffCollection::UnregisterContainerExistsExParamKey(const std::string& exParamKey) {
    Containers containers;
    CopyContainers(containers);
    std::erase_if(containers, [&](const auto& container) {
        return !container->BuffInfo().ExParam().GetParam_IntBool(exParamKey, false);
    });
    // Ends by id, so other buffs of the same id go too. When two of the found buffs share an id,
    // the second call finds nothing, which does no harm.
    for (const auto& container : containers) UnregisterContainerFromId(container->Id());
    return !containers.empty();
}

// Visits those that were in force at the start: one that an earlier action ended is passed over,
// and one that it brought in is not visited.
void BuffCollection::BuffAction(const BuffContainerAction& action) {
    if (!action) return;
    Containers containers;
    CopyContainers(containers);
    for (const auto& container : containers) {
        if (IsIn(*container)) action(*container);
    }
}

Ptr<BuffContainer_Base> BuffCollection::GetContainer(BuffUniqueId uniqueId) const {
    const auto* entry = _containers_UniqueId.Find(uniqueId);
    return entry ? Ptr<BuffContainer_Base>(entry->container) : nullptr;
}
Ptr<BuffContainer_Base> BuffCollection::GetContainerFirst(BuffId id) const {
    Ptr<BuffContainer_Base> first;
    _containers_Id.TryFirstValue(id, first);
    return first;
}
// A copy, so the caller may end buffs while walking through it.
BuffContainerCopy BuffCollection::CachedEnumerateContainer(BuffId id) const {
    return BuffContainerCopy(*_containers_Id.EnumerateValue(id));
}
void BuffCollection::GetAllContainerList(BuffContainerList& list) const {
    for (const auto& [id, entry] : _containers_UniqueId) list.push_back(entry.container);
}

void BuffCollection::GetContainerFromEffectTypeList(BuffContainerList& list, BuffEffectType effectType,
                                                    BuffKeys keys) const {
    const auto* set = FindInternalEffectTypeSet(effectType);
    if (!set) return;
    for (const auto& container : set->Containers()) {
        if (container->CheckKeyValidation(keys)) list.push_back(container);
    }
}
void BuffCollection::GetContainerFromEffectTypeList(BuffContainerList& list,
                                                    BuffEffectType effectType) const {
    const auto* set = FindInternalEffectTypeSet(effectType);
    if (set) list.insert(list.end(), set->Containers().begin(), set->Containers().end());
}
void BuffCollection::GetContainerFromEffectTypeList(BuffContainerList& list, BuffConstants::Types effectTypes,
                                                    BuffKeys keys) const {
    // A type that is named twice appends its buffs twice.
    for (const auto effectType : effectTypes) GetContainerFromEffectTypeList(list, effectType, keys);
}
void BuffCollection::GetContainerFromEffectTypeList(BuffContainerList& list,
                                                    BuffConstants::Types effectTypes) const {
    for (const auto effectType : effectTypes) GetContainerFromEffectTypeList(list, effectType);
}
bool BuffCollection::FindEffectTypeExists(BuffEffectType effectType, BuffKeys keys) const {
    const auto* set = FindInternalEffectTypeSet(effectType);
    return set && set->FindKeyExists(keys);
}
const EffectTypeSet* BuffCollection::FindInternalEffectTypeSet(BuffEffectType effectType) const {
    return _effectTypeContainers.Find(effectType);
}
// Without buffs of this effect the base value comes back as it is.
RawBuffValue BuffCollection::CalculateValue(BuffEffectType effectType, RawBuffValue baseValue,
                                            BuffKeys keys) const {
    const auto* set = FindInternalEffectTypeSet(effectType);
    return set ? set->CalculateValue(baseValue, keys) : baseValue;
}

void BuffCollection::CopyContainers(Containers& containers) const {
    for (const auto& [id, entry] : _containers_UniqueId) containers.push_back(entry.container);
}
// Compares the object as well as the id, since another buff may meanwhile be filed under the same
// unique id.
bool BuffCollection::IsIn(const BuffContainer_Base& container) const {
    const auto* entry = _containers_UniqueId.Find(container.UniqueId());
    return entry && entry->container == &container && !entry->isLeaving;
}
const BuffCollection::Entry* BuffCollection::FirstOfGroup(BuffGroup group) const {
    if (group.IsEmpty()) return nullptr;
    for (const auto& container : *_overwriteGroupContainers.EnumerateValue(group)) {
        const auto* entry = _containers_UniqueId.Find(container->UniqueId());
        if (entry && !entry->isLeaving) return entry;
    }
    return nullptr;
}

void BuffCollection::File(Ref<BuffContainer_Base> container) {
    // Notes the keys as they are now, because the category can depend on the value. A multiplying
    // buff filed at 1.2 counts as Buff; if its value is later set to 0.8 it reports Debuff, yet it
    // must be removed from where it was put.
    Entry entry{container, container->Id()};
    if (container->IsValidOverwriteGroup()) entry.group = container->OverwriteGroup();
    if (const auto* effect = container->Effect()) entry.effectType = effect->EffectType();
    entry.category = container->GetBuffEffectCategory();

    const Ptr<BuffContainer_Base> filed(container);
    const auto uniqueId = container->UniqueId();
    _containers_Id.Add(entry.id, filed);
    if (container->IsFlag(BuffFlag::SlotLimit)) _containers_SlotLimit.Add(uniqueId, filed);
    if (!entry.group.IsEmpty()) _overwriteGroupContainers.Add(entry.group, filed);
    if (!entry.effectType.IsEmpty()) _effectTypeContainers[entry.effectType].Add(filed);
    if (entry.category != EnumBuffEffectCategory::None) _effectCategoryContainers.Add(entry.category, filed);
    _containers_UniqueId.Set(uniqueId, std::move(entry));
}

void BuffCollection::TakeOut(const BuffContainer_Base& container) {
    const auto uniqueId = container.UniqueId();
    const auto* found = _containers_UniqueId.Find(uniqueId);
    // Another buff may hold this unique id by now, or this one may be out already. In both cases
    // the indexes stay untouched, which makes a second call harmless.
    if (!found || !(found->container == &container)) return;
    const auto entry = *_containers_UniqueId.Take(uniqueId);  // lets go of the buff last
    const Ptr<BuffContainer_Base> filed(entry.container);
    _containers_Id.Remove(entry.id, filed);
    // Removed by unique id without asking for the flag, which may have changed since the buff was
    // filed.
    _containers_SlotLimit.Remove(uniqueId);
    _overwriteGroupContainers.Remove(entry.group, filed);
    _effectCategoryContainers.Remove(entry.category, filed);
    if (auto* set = _effectTypeContainers.Find(entry.effectType)) {
        set->Remove(container);
        // An empty set is dropped, so that finding a set means there is at least one buff of that
        // effect.
        if (set->Containers().empty()) _effectTypeContainers.Remove(entry.effectType);
    }
}

// Listeners and effects hear of it while the buff can still be found; its own OnUnregister runs
// once it is out of the indexes. A step that fails does not keep the later ones from running, and
// the failure passes on at the end.
bool BuffCollection::UnregisterContainerInternal(BuffContainer_Base& container) {
    if (!IsIn(container)) return false;
    const auto self = Ref<BuffCollection>::Share(this);
    const auto kept = Ref<BuffContainer_Base>::Share(&container);
    // Set before any callback, so that a callback which tries to end the same buff gets false
    // instead of starting over.
    _containers_UniqueId.Find(container.UniqueId())->isLeaving = true;

    AllSteps steps;
    steps.Run([&] { OnUnregisterContainerAction.Raise(container); });
    steps.Run([&] {
        if (_buffVFXCollection) _buffVFXCollection->OnUnregister(container);
    });
    TakeOut(container);
    steps.Run([&] { container.OnUnregister(); });
    steps.Run([&] { container.OnDestroyed(); });
    steps.PassOnFailure();
    return true;
}

void EffectTypeSet::Add(Ptr<BuffContainer_Base> container) { _containers.push_back(std::move(container)); }
void EffectTypeSet::Remove(const BuffContainer_Base& container) {
    std::erase_if(_containers, [&](const auto& each) { return each == &container; });
}
bool EffectTypeSet::FindKeyExists(BuffKeys keys) const {
    return std::ranges::any_of(_containers,
                               [&](const auto& container) { return container->CheckKeyValidation(keys); });
}

// With base 100, PreAdd 20, AddMultiply 1.5 and 1.25, a step effect of 1, StackMultiply 2 and
// PostAdd 5, the sum is 120, the rate 1.75, and the result 120 * 1.75 * 2 + 5 = 425.
RawBuffValue EffectTypeSet::CalculateValue(RawBuffValue baseValue, BuffKeys keys) const {
    // The two lists are shared by all calculations of this set, so a nested one would overwrite
    // those of the outer one.
    if (_isCalculating) throw InvalidOperationException("Cant nest CalculateValue");
    const BuffUtility::FlagScope calculating(_isCalculating);

    double value = baseValue.Value_Double0;
    double rate = 1;
    int steps = 0;
    _factors.clear();
    _additions.clear();
    for (size_t i = 0; i < _containers.size(); ++i) {  // a value may bring in another buff, or end one
        const auto& container = *_containers[i];
        const auto* effect = container.Effect();
        const auto type = effect ? effect->EffectReflectType() : EffectReflectType::None;
        if (type == EffectReflectType::None || !container.CheckKeyValidation(keys)) continue;
        const double x = container.QueryCurrentValue().Value_Double0;
        if (type == EffectReflectType::PreAdd) {
            value += x;
        } else if (type == EffectReflectType::AddMultiply) {
            // Only the part above or below 1 is added: two buffs of 1.2 make 1.4, not 1.44.
            rate += x - 1;
        } else if (type == EffectReflectType::AddMultiply_StepBuff) {
            // Steps are summed first and looked up once, so +2 and -1 act as a single step of 1.
            steps += ToInt(x);
        } else if (type == EffectReflectType::StackMultiply) {
            // Kept for later, so that the result does not depend on the order in which the buffs
            // came.
            _factors.push_back(x);
        } else if (type == EffectReflectType::PostAdd) {
            _additions.push_back(x);
        }
    }
    rate += GetBuffValueByStep(steps).Value_Double0 - 1;
    // Reductions that add up to more than the whole stop at 0 instead of turning the sign: 0.3 and
    // 0.4 would give -0.3. PostAdd still counts after that.
    value *= std::max(rate, 0.0);
    for (const double factor : _factors) value *= factor;
    for (const double addition : _additions) value += addition;
    return {value};
}

}  // namespace game::world
