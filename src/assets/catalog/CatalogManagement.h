#pragma once

#include "framework/async/Cancellation.h"
#include "platform/collection/HashMap.h"
#include "platform/content/Catalogs.h"

namespace game::assets {

// Where a catalog lies. The content's host goes into the run-time property, so that bundles are found as
// well.
struct CatalogAndContentLocation {
    std::string HostAndRootPath;
    std::string CatalogFileName;
    std::string HostAndRootPathPropertyKey;
};

// Replaces catalogs: at most one release of the content counts at a time, the old one until the new one is
// there. Its end brings back the catalogs of its beginning.
class CatalogManagement final : public CancellationObject {
public:
    static constexpr const char* MainContentCatalogId = Catalogs::MainCatalogName;

    void Initialize();  // remembers the catalogs that there are
    void ResetToInitialCatalog();
    void Dispose();

    // One at a time.
    Task<> LoadOrUpdateCatalogWithPath(std::string identifier, std::string path, CancellationToken token);
    void DumpLocator() const;

private:
    void CleanupCatalogCache() const;

    HashMap<std::string, std::string> _catalogMap;  // identifier to path
    std::vector<Ref<IContentLocator>> _initialResourceLocators;
    bool _isInitialized = false;
};

}  // namespace game::assets
