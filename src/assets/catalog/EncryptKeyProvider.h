#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/object/Implements.h"

namespace game::assets {

// Under which password catalogs and bundles are enciphered.
struct ICustomAssetBundleEncryptKeyProvider {
    virtual ~ICustomAssetBundleEncryptKeyProvider() = default;
    virtual std::string ProvideKey() const = 0;
    virtual int Version() const = 0;  // bundles on the device of another version are downloaded again
    virtual bool UseEncryptCatalog() const = 0;
};

// The one that the settings name.
class CustomAssetBundleEncryptKeyProvider final : public Object,
                                                  public Implements<ICustomAssetBundleEncryptKeyProvider> {
public:
    std::string ProvideKey() const override;
    int Version() const override { return 1; }
    bool UseEncryptCatalog() const override { return true; }
};

}  // namespace game::assets
