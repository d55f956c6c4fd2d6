/*
 * Stores claims on assets under a key made of asset key and location, so that a scene object keeps
 * what it uses loaded. Copying clones the valid claims and so raises their counts, while moving
 * hands the same holders over.
 */
#include "assets/loader/HolderCollection.h"

#include "platform/template/Template.h"

namespace game::assets {

namespace {

const ComponentType<HolderCollectionComponent> s_holderCollection;

}  // namespace

std::string MakeHolderKey(const std::string& assetKey, const AssetHolderRef& holder) {
    const auto location = holder ? holder->Location() : std::string();
    // Asset key "hero" at location "hero" gives "hero#hero"; without a valid holder it gives
    // "hero#<null>".
    return assetKey + "#" + (location.empty() ? "<null>" : location);
}

void HolderCollectionComponent::CollectHolder(const std::string& name, const std::string& holderKey,
                                              const AssetHolderRef& originalHolder) {
    if (!holderKey.empty()) _holderCollection.Set(holderKey, {name, SafeClone(originalHolder)});
}

void HolderCollectionComponent::CopyFrom(const HolderCollectionComponent& component) {
    for (const auto& [key, info] : component._holderCollection) CollectHolder(info.Name, key, info.Holder);
}

void HolderCollectionComponent::Move(HolderCollectionComponent& component) {
    // An entry that is taken over shares its holder, so its count stays the same when the source
    // is cleared.
    for (auto& [key, info] : component._holderCollection) _holderCollection.TryAdd(key, info);
    component._holderCollection.Clear();
}

void HolderCollectionComponent::CopyState(const Component& original) {
    CopyFrom(static_cast<const HolderCollectionComponent&>(original));
}

void HolderCollectionComponent::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    _holderCollection.Clear();
}

}  // namespace game::assets
