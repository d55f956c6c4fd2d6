#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "assets/loader/AssetReference.h"

namespace game::ui {

// Loaded assets by address, each with one count that ends with its entry.
class AssetTable {
public:
    AssetTable() = default;
    AssetTable(const AssetTable&) = delete;
    ~AssetTable() { Release(); }

    bool Has(const std::string& address) const { return _references.contains(address); }
    int Count() const { return static_cast<int>(_references.size()); }
    // None also for an asset of another kind.
    template <class T>
    Ptr<T> Get(std::string_view address) const {
        const auto found = _references.find(address);
        return found == _references.end() ? nullptr : found->second->Value<T>();
    }
    // Takes over the count; the one before gives its own back.
    void Keep(const std::string& address, assets::AssetReferenceRef reference) {
        auto& place = _references[address];
        if (place) place->Release();
        place = std::move(reference);
    }
    void Release() {
        for (const auto& [address, reference] : std::exchange(_references, {})) reference->Release();
    }

private:
    struct Hash {
        using is_transparent = void;
        size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    std::unordered_map<std::string, assets::AssetReferenceRef, Hash, std::equal_to<>> _references;
};

}  // namespace game::ui
