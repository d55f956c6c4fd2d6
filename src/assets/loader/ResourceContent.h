#pragma once

#include "assets/loader/AssetReference.h"
#include "platform/math/Quaternion.h"
#include "platform/record/Enum.h"
#include "platform/scene/SceneObject.h"

namespace game::assets {

class ResourceManager;

// Where a claim on an asset lives when its content is used.
ENUM(HolderCollectionType,
     Collection = 0,        // on the scene object that uses it, or globally for the original itself
     ForceCollection = 1,   // the same, also for data assets
     GlobalCollection = 2,  // until the manager ends or lets go
     NoCollection = 3,      // nowhere: the content keeps the asset as long as it lives
     OneFrame = 4,
     OneFrameRelease = 5);  // until the next frame; the latter ends the content's own claim then

// A loaded asset with a claim that keeps it loaded until the content is disposed or dropped.
class ResourceContentBase {
public:
    ResourceContentBase(Ptr<Object> original, AssetHolderRef holder, std::string name,
                        Ptr<ResourceManager> manager);
    ResourceContentBase(const ResourceContentBase&) = delete;
    virtual ~ResourceContentBase() { Dispose(); }

    bool IsValid() const { return _original && _manager; }
    std::string Name() const;                              // the asset's own
    const std::string& FullName() const { return _name; }  // the key or path it was loaded by
    const AssetHolderRef& Holder() const { return _holder; }
    void Dispose();

protected:
    Ptr<Object> Take(HolderCollectionType collectionType, Ptr<SceneObject> owner, bool hasOwner) const;
    Ptr<SceneObject> Copy(Ptr<SceneObject> parent, HolderCollectionType collectionType,
                          Ptr<SceneObject> owner, bool hasOwner) const;
    static Ptr<SceneObject> Place(Ptr<SceneObject> copy, const Vector3& position, const Quaternion& rotation);

    Ptr<Object> _original;
    AssetHolderRef _holder;
    std::string _name;
    Ptr<ResourceManager> _manager;
};

template <class T>
class ResourceContent final : public ResourceContentBase {
public:
    using ResourceContentBase::ResourceContentBase;

    // The asset itself; with an owner, the claim goes to that object.
    Ptr<T> GetOriginal(HolderCollectionType collectionType) const {
        return Cast<T>(Take(collectionType, nullptr, false));
    }
    Ptr<T> GetOriginal(Ptr<SceneObject> holderCollectionOwner,
                       HolderCollectionType collectionType = HolderCollectionType::Collection) const {
        return Cast<T>(Take(collectionType, std::move(holderCollectionOwner), true));
    }

    // A copy in the scene, for scene objects; the claim lives on it.
    Ptr<SceneObject> Instantiate(Ptr<SceneObject> parent = nullptr,
                                 HolderCollectionType collectionType = HolderCollectionType::Collection)
        const requires std::is_same_v<T, SceneObject> {
        return Copy(std::move(parent), collectionType, nullptr, false);
    }
    Ptr<SceneObject> Instantiate(const Vector3& position, const Quaternion& rotation,
                                 Ptr<SceneObject> parent = nullptr,
                                 HolderCollectionType collectionType = HolderCollectionType::Collection)
        const requires std::is_same_v<T, SceneObject> {
        return Place(Instantiate(std::move(parent), collectionType), position, rotation);
    }

    // The same asset and claim, seen as another type.
    template <class Out>
    std::shared_ptr<ResourceContent<Out>> Convert() const;
    std::shared_ptr<ResourceContent> Clone() const;  // with a claim of its own
};
template <class T>
using ResourceContentRef = std::shared_ptr<ResourceContent<T>>;

}  // namespace game::assets

#include "assets/loader/ResourceManager.h"
