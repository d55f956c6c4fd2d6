/*
 * Counts the claims on one loaded asset and tells the cache management of each change. A holder
 * retains the reference when it is made and releases it once. Invalidating cuts the reference off
 * from its value and from the management.
 */
#include "assets/loader/AssetReference.h"

#include "platform/log/Log.h"

namespace game::assets {

AssetReference::AssetReference(std::string location, Ref<Object> value,
                               Ptr<IAssetCacheManagement> cacheManagement)
    : _location(std::move(location)),
      _value(std::move(value)),
      _cacheManagement(std::move(cacheManagement)) {}

Ptr<Object> AssetReference::GetValue() const {
    if (!_isValid) Log::Warning("invalid asset reference.");
    return _value;
}

void AssetReference::Change(int by) {
    if (!_isValid) {
        Log::Warning(by > 0 ? "invallid asset reference." : "invalid asset reference.");
        return;
    }
    _referenceCount += by;
    // shared_from_this needs a reference that a shared_ptr owns.
    if (_cacheManagement) _cacheManagement->OnReferenceChange(shared_from_this());
}

void AssetReference::InValidate() {
    // From here on a late Retain or Release stops at the warning in Change and no longer reaches
    // the management.
    _isValid = false;
    _cacheManagement = nullptr;
    _value = nullptr;
}

AssetHolder::AssetHolder(AssetReferenceRef reference, Validation validation)
    : _assetReference(std::move(reference)), _validation(std::move(validation)) {
    if (_assetReference && _validation.IsValid()) _assetReference->Retain();
}

void AssetHolder::Dispose() {
    // Emptying the field first makes a second Dispose, such as the destructor's, give nothing
    // back.
    const auto reference = std::exchange(_assetReference, nullptr);
    if (reference && reference->IsValid() && _validation.IsValid()) reference->Release();
}

AssetHolderRef AssetHolder::Clone() const {
    return std::make_shared<AssetHolder>(_assetReference, _validation);
}

AssetHolderRef SafeClone(const AssetHolderRef& holder) {
    return holder && holder->IsValid() ? holder->Clone() : nullptr;
}

}  // namespace game::assets
