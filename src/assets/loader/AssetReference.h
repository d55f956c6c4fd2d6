#pragma once

#include <atomic>
#include <memory>
#include <string>

#include "framework/Platform.h"
#include "framework/pooling/ValidationAdapter.h"

namespace game::assets {

class AssetReference;

// Told after every change of a reference's count.
struct IAssetCacheManagement {
    virtual ~IAssetCacheManagement() = default;
    virtual void OnReferenceChange(const std::shared_ptr<AssetReference>& reference) = 0;
};

// The counted entry that an asset manager keeps for one loaded asset. The manager unloads the asset some time
// after the count fell to zero, and then invalidates the reference; a claim made before that keeps the asset.
class AssetReference final : public std::enable_shared_from_this<AssetReference> {
public:
    AssetReference(std::string location, Ref<Object> value, Ptr<IAssetCacheManagement> cacheManagement);

    const std::string& Location() const { return _location; }
    int ReferenceCount() const { return _referenceCount; }
    bool IsValid() const { return _isValid; }

    Ptr<Object> GetValue() const;  // none, with a warning, once it is invalid
    template <class T>
    Ptr<T> Value() const {
        return _isValid ? Cast<T>(_value) : Cast<T>(GetValue());
    }

    void Retain() { Change(+1); }
    void Release() { Change(-1); }
    void InValidate();

private:
    void Change(int by);

    std::string _location;
    Ref<Object> _value;
    Ptr<IAssetCacheManagement> _cacheManagement;
    std::atomic<int> _referenceCount{0};
    bool _isValid = true;
};
using AssetReferenceRef = std::shared_ptr<AssetReference>;

// One user's claim on a reference: takes a count when it is made and gives it back once.
class AssetHolder final {
public:
    explicit AssetHolder(AssetReferenceRef reference, Validation validation = nullptr);
    AssetHolder(const AssetHolder&) = delete;
    ~AssetHolder() { Dispose(); }

    bool IsValid() const { return _assetReference && _assetReference->IsValid(); }
    std::string Location() const { return IsValid() ? _assetReference->Location() : std::string(); }
    int ReferenceCount() const { return IsValid() ? _assetReference->ReferenceCount() : 0; }
    Ptr<Object> Value() const { return IsValid() ? _assetReference->GetValue() : nullptr; }

    void Dispose();
    std::shared_ptr<AssetHolder> Clone() const;  // a claim of its own

private:
    AssetReferenceRef _assetReference;
    Validation _validation;
};
using AssetHolderRef = std::shared_ptr<AssetHolder>;

// None for none and for an invalid one.
AssetHolderRef SafeClone(const AssetHolderRef& holder);

}  // namespace game::assets
