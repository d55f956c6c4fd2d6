#pragma once

#include "assets/loader/AssetReference.h"
#include "framework/async/Cancellation.h"
#include "platform/collection/HashMap.h"

namespace game::assets {

// An asset's claim that somebody keeps, under the asset key and location.
struct HolderCollectionInfo {
    std::string Name;
    AssetHolderRef Holder;
};
std::string MakeHolderKey(const std::string& assetKey, const AssetHolderRef& holder);

// Keeps assets loaded for as long as its scene object lives. A copy of the object keeps them with claims of
// its own.
class HolderCollectionComponent final : public CancellationComponent {
public:
    void CollectHolder(const std::string& name, const std::string& holderKey,
                       const AssetHolderRef& originalHolder);
    void CopyFrom(const HolderCollectionComponent& component);
    // Takes over what it doesn't have yet, releases the rest.
    void Move(HolderCollectionComponent& component);
    int HolderCollectionCount() const { return _holderCollection.Count(); }

    void CopyState(const Component& original) override;

protected:
    void OnDestroyed() override;

private:
    HashMap<std::string, HolderCollectionInfo> _holderCollection;
};

}  // namespace game::assets
