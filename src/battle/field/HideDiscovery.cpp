/*
 * Judges whether hidden things can be found, and finds those near the leader. CheckHideStatus
 * weighs the party's average wisdom against the hide value. UpdateScene collects the hidden
 * objects anew, discovers the ones in reach and has the collections drop them.
 * SearchAutoModeTargets reads the list that the last UpdateScene left behind.
 */
#include "battle/field/HideDiscovery.h"

#include "battle/units/UserCharacter.h"

namespace game::battle {

// 0 when nobody lives.
static double AverageWisdom(const ICharacterControllerGroup<UserCharacterController>& group) {
    int64_t sum = 0, count = 0;
    for (const auto& member : group.GetControllers()) {
        if (!member || member->IsDead()) continue;
        sum += member->BaseStatus().Wisdom();
        ++count;
    }
    // Divided as doubles to keep the fraction: 10 and 11 give 10.5, not 10.
    return count == 0 ? 0 : static_cast<double>(sum) / static_cast<double>(count);
}

HideStatus HideStatusChecker::CheckHideStatus(const HideValueObject& hideValueObject) {
    if (!hideValueObject.IsHideTarget) return HideStatus::NotHide;
    const auto group = _groupCollection ? _groupCollection->GetPrimaryGroup() : nullptr;
    if (!group) return HideStatus::UndiscoverableHide;
    // An equal value is enough. With nobody alive the average is 0, so any hide value above 0
    // stays undiscoverable.
    return AverageWisdom(*group) >= hideValueObject.HideValue ? HideStatus::DiscoverableHide
                                                              : HideStatus::UndiscoverableHide;
}

void HideDiscoverProcessor::RemoveDiscovered() const {
    for (const auto& collection : _hideObjectCollections) {
        if (collection) collection->RemoveInvalidOrDiscoveredHideObject();
    }
}

void HideDiscoverProcessor::UpdateScene() {
    _hideObjects.clear();
    RemoveDiscovered();
    for (const auto& collection : _hideObjectCollections) {
        if (collection) collection->GetHideObjects(_hideObjects);
    }
    const auto group = _groupCollection ? _groupCollection->GetPrimaryGroup() : nullptr;
    const auto leader = group ? group->GetLeader() : nullptr;
    // The list is already filled at this point, so auto mode has its targets even without a
    // leader.
    if (!leader) return;

    bool hasDiscovered = false;
    for (const auto& hideObject : _hideObjects) {
        if (!hideObject->IsDiscoverableHideTarget()) continue;
        if (!world::RangeHelper::CheckCollision(hideObject->HidePos(), leader->HideSearchRange)) continue;
        hideObject->Discover();
        hasDiscovered = true;
    }
    // Cleans only the collections; _hideObjects keeps its entries until the next frame, which is
    // why SearchAutoModeTargets checks each one again.
    if (hasDiscovered) RemoveDiscovered();
}

void HideDiscoverProcessor::SearchAutoModeTargets(std::vector<Ptr<ITarget>>& targets, AutoModeFlag) {
    for (const auto& hideObject : _hideObjects) {
        if (!hideObject || !hideObject->IsAutoTarget()) continue;
        if (const auto target = ValidTarget(hideObject->GetAutoTarget())) targets.push_back(target);
    }
}

}  // namespace game::battle
