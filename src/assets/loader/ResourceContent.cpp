/*
 * Pairs a loaded asset with the holder that keeps it loaded, and hands out either the asset itself
 * or a scene copy of it. Take and Copy both pass the claim to the manager's CollectHolder, along
 * with the collection type and owner. Disposing clears the fields, after which both answer null.
 */
#include "assets/loader/ResourceContent.h"

#include "platform/content/Asset.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace game::assets {

ResourceContentBase::ResourceContentBase(Ptr<Object> original, AssetHolderRef holder, std::string name,
                                         Ptr<ResourceManager> manager)
    : _original(std::move(original)),
      _holder(std::move(holder)),
      _name(std::move(name)),
      _manager(std::move(manager)) {}

std::string ResourceContentBase::Name() const { return _original ? AssetName(*_original) : std::string(); }

void ResourceContentBase::Dispose() {
    _original = nullptr;
    _holder = nullptr;  // a collection that shares it keeps the asset
    _name.clear();
    _manager = nullptr;
}

Ptr<Object> ResourceContentBase::Take(HolderCollectionType collectionType, Ptr<SceneObject> owner,
                                      bool hasOwner) const {
    if (!IsValid()) return nullptr;
    // hasOwner tells a null owner that was passed in from one that was not given at all.
    _manager->CollectHolder(_original, _name, _holder, collectionType, true, owner, hasOwner);
    return _original;
}

Ptr<SceneObject> ResourceContentBase::Copy(Ptr<SceneObject> parent, HolderCollectionType collectionType,
                                           Ptr<SceneObject> owner, bool hasOwner) const {
    if (!IsValid()) return nullptr;
    const auto copy = platform::Clone(*Cast<SceneObject>(_original), parent);
    // The claim is collected for the copy, not the original, hence false where Take passes true.
    _manager->CollectHolder(copy, _name, _holder, collectionType, false, owner, hasOwner);
    return copy;
}

Ptr<SceneObject> ResourceContentBase::Place(Ptr<SceneObject> copy, const Vector3& position,
                                            const Quaternion& rotation) {
    // Copy gives null for disposed content, and that null is passed on.
    if (copy) copy->GetTransform()->SetPositionAndRotation(position, rotation);
    return copy;
}

}  // namespace game::assets
