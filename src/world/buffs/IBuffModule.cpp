/*
 * Answers questions about one owner's buffs and ends them, by handing the work to his collection
 * if there is one. Keys come in two forms: plain BuffKeys go through QueryBuffKeys first, while
 * ProcessedBuffKeys count as already changed and are passed on as they are. Values are worked out
 * as RawBuffValue; the MultiValue overloads wrap that calculation and clamp its result.
 */
#include "world/buffs/IBuffModule.h"

#include "world/buffs/BuffCollection.h"
#include "world/buffs/BuffContainer.h"
#include "world/buffs/BuffUtility.h"

namespace game::world {

void IBuffModule::UnregisterBuff(BuffUniqueId uniqueId) {
    if (const auto collection = BuffCollectionIfCreated()) collection->UnregisterContainer(uniqueId);
}
void IBuffModule::UnregisterBuffFromId(BuffId id) {
    if (const auto collection = BuffCollectionIfCreated()) collection->UnregisterContainerFromId(id);
}
void IBuffModule::UnregisterBuffAll() {
    if (const auto collection = BuffCollectionIfCreated()) collection->UnregisterContainerAll();
}
void IBuffModule::UnregisterBuffMatch(const BuffContainerMatch& match) {
    if (const auto collection = BuffCollectionIfCreated()) collection->UnregisterBuffMatch(match);
}
void IBuffModule::BuffAction(const BuffContainerAction& action) {
    if (const auto collection = BuffCollectionIfCreated()) collection->BuffAction(action);
}

bool IBuffModule::IsBuffExists(BuffId id) const {
    const auto collection = BuffCollectionIfCreated();
    return collection && collection->IsContainerExists(id);
}
bool IBuffModule::IsBuffCategoryExist(EnumBuffEffectCategory category) const {
    const auto collection = BuffCollectionIfCreated();
    return collection && collection->FindCategoryExists(category);
}
Ptr<BuffContainer_Base> IBuffModule::GetBuffContainer(BuffUniqueId uniqueId) const {
    const auto collection = BuffCollectionIfCreated();
    return collection ? collection->GetContainer(uniqueId) : nullptr;
}
Ptr<BuffContainer_Base> IBuffModule::GetBuffContainerFirst(BuffId id) const {
    const auto collection = BuffCollectionIfCreated();
    return collection ? collection->GetContainerFirst(id) : nullptr;
}
// The copy holds its own list of pointers, so the caller may end buffs while walking it, and the
// temporary empty list need not outlive its line.
BuffContainerCopy IBuffModule::CachedEnumerateBuffContainer(BuffId id) const {
    const auto collection = BuffCollectionIfCreated();
    if (!collection) return BuffContainerCopy(BuffContainerList());
    return collection->CachedEnumerateContainer(id);
}

// Keys() is a span into the ProcessedBuffKeys or into the keys it was built from, so whichever
// holds them must last for the whole call.
void IBuffModule::GetContainerFromEffectTypeList(BuffContainerList& list, BuffEffectType effectType,
                                                 const ProcessedBuffKeys& keys) const {
    if (const auto collection = BuffCollectionIfCreated())
        collection->GetContainerFromEffectTypeList(list, effectType, keys.Keys());
}
void IBuffModule::GetContainersFromBuffEffectCategory(BuffContainerList& list,
                                                      EnumBuffEffectCategory category) const {
    if (const auto collection = BuffCollectionIfCreated())
        collection->GetContainersFromBuffEffectCategory(list, category);
}
bool IBuffModule::FindBuffExists_EffectType(BuffEffectType effectType, const ProcessedBuffKeys& keys) const {
    const auto collection = BuffCollectionIfCreated();
    return collection && collection->FindEffectTypeExists(effectType, keys.Keys());
}
// The effect is looked up first, so QueryBuffKeys runs only when the collection has that effect.
// Its temporary result lives until the whole expression ends, which keeps the span from Keys()
// valid during the last call.
bool IBuffModule::FindBuffExists_EffectType(BuffEffectType effectType, BuffKeys keys) const {
    const auto collection = BuffCollectionIfCreated();
    return collection && collection->FindInternalEffectTypeSet(effectType) &&
           collection->FindEffectTypeExists(effectType, QueryBuffKeys(keys).Keys());
}

// Has the keys changed once, then leaves the calculation to the overload for ProcessedBuffKeys,
// which fetches the collection again.
RawBuffValue IBuffModule::CalculateBuffValue(BuffEffectType effectType, RawBuffValue baseValue,
                                             BuffKeys keys) const {
    const auto collection = BuffCollectionIfCreated();
    if (!collection || !collection->FindInternalEffectTypeSet(effectType)) return baseValue;  // needs no keys
    return CalculateBuffValue(effectType, baseValue, QueryBuffKeys(keys));
}
RawBuffValue IBuffModule::CalculateBuffValue(BuffEffectType effectType, RawBuffValue baseValue,
                                             const ProcessedBuffKeys& keys) const {
    const auto collection = BuffCollectionIfCreated();
    return collection ? collection->CalculateValue(effectType, baseValue, keys.Keys()) : baseValue;
}
// The limit applies even without buffs: a base of -5 comes back as 0 under the default limit,
// where the RawBuffValue overload would return -5. Only DoubleValue of the base enters the
// calculation.
MultiValue IBuffModule::CalculateBuffValue(BuffEffectType effectType, const MultiValue& baseValue,
                                           const ProcessedBuffKeys& keys,
                                           const std::optional<BuffValueLimit>& limit) const {
    return BuffUtility::ClampBuffValue(
        CalculateBuffValue(effectType, RawBuffValue{baseValue.DoubleValue}, keys), limit);
}
// Wrapping the base in RawBuffValue selects the raw overload for plain keys, so the owner's
// changes to the keys are made there, before the result is clamped.
MultiValue IBuffModule::CalculateBuffValue(BuffEffectType effectType, const MultiValue& baseValue,
                                           BuffKeys keys, const std::optional<BuffValueLimit>& limit) const {
    return BuffUtility::ClampBuffValue(
        CalculateBuffValue(effectType, RawBuffValue{baseValue.DoubleValue}, keys), limit);
}

}  // namespace game::world
