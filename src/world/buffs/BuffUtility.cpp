/*
 * Builds buff ids and keyword lists, limits values, and ends groups of buffs together. The
 * functions of BuffUtility keep no state. BuffHolder stores unique ids rather than containers, and
 * reaches the buffs through its module when RemoveAll ends them.
 */
#include "world/buffs/BuffUtility.h"

#include "platform/text/Text.h"
#include "world/buffs/BuffContainer.h"

namespace game::world {

BuffId BuffUtility::MakeChildBuffId(BuffId parentId, BuffId childId) {
    return BuffId(parentId.Raw() + ":" + childId.Raw());
}

// Repeated words stay: "fire| ice,fire" gives fire, ice, fire.
std::vector<BuffKey> BuffUtility::GetKeyFromSplitKeywords(std::string_view keyword) {
    std::vector<BuffKey> keys;
    for (const auto piece : SplitAny(keyword, " |,", Pieces::NotEmpty)) {
        const auto key = Trim(piece);
        if (!key.empty()) keys.emplace_back(key);
    }
    return keys;
}
std::vector<BuffKey> BuffUtility::GetUnregisterKeyFromSplitKeywords(std::string_view keyword) {
    if (Trim(keyword) == BuffConstants::UnregisterKey_Almighty) return {BuffKey::Empty};
    return GetKeyFromSplitKeywords(keyword);
}

// Max is applied last, so it wins should Min exceed it. With Min 0 and Max 10, -3 becomes 0 and 15
// becomes 10.
MultiValue BuffUtility::ClampBuffValue(RawBuffValue buffValue, const std::optional<BuffValueLimit>& limit) {
    const auto bounds = limit.value_or(BuffValueLimit::Default());
    MultiValue value(buffValue.Value_Double0);
    if (bounds.Min) value = bounds.Min->Max(value);
    if (bounds.Max) value = bounds.Max->Min(value);
    return value;
}

void BuffHolder::Add(BuffUniqueId uniqueId) {
    if (_module && !uniqueId.IsEmpty()) _uniqueIds.Add(uniqueId);
}
void BuffHolder::Add(const Ptr<BuffContainer_Base>& container) {
    if (container) Add(container->UniqueId());
}
void BuffHolder::Remove(const Ptr<BuffContainer_Base>& container) {
    if (container) Remove(container->UniqueId());
}
// The set is emptied before the first buff ends, so an Add or Remove set off by that ending cannot
// change the set being walked.
void BuffHolder::RemoveAll() {
    const auto held = std::exchange(_uniqueIds, {});
    for (const auto uniqueId : held) {
        if (_module) _module->UnregisterBuff(uniqueId);
    }
}
void BuffHolder::Dispose() {
    RemoveAll();
    _module = nullptr;
}

}  // namespace game::world
