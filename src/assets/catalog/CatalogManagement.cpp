/*
 * Swaps the downloaded content catalog while the program runs and puts the first catalogs back at
 * the end. Initialize saves the locators, LoadOrUpdateCatalogWithPath loads a new one and
 * exchanges it for the old, and Dispose restores what was saved. The list of locators in Catalogs
 * is shared with everything else that looks up content, whereas _catalogMap notes which path each
 * identifier was loaded from and so which cached files stay.
 */
#include "assets/catalog/CatalogManagement.h"

#include "assets/catalog/ContentCatalog.h"
#include "assets/catalog/EncryptContentCatalogProvider.h"
#include "assets/catalog/ReleasedAssetNameLogger.h"
#include "assets/loader/ResourceManager.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"

namespace game::assets {

namespace {

void RemoveResourceLocator(const std::string& identifier) {
    Log::Info("CatalogManagement.RemoveResourceLocator: " + identifier);
    for (const auto& locator : Catalogs::Locators()) {
        if (locator->LocatorId() != identifier) continue;
        Log::Info("CatalogManagement.RemoveResourceLocator: remove " + identifier);
        // The extra reference keeps the locator alive while it is removed. The loop ends right
        // after, since its list may have changed.
        Catalogs::Remove(*Ref(locator));
        return;
    }
}

}  // namespace

void CatalogManagement::Initialize() {
    // Later calls keep the first list; saving again after an update would lose the catalogs to go
    // back to.
    if (std::exchange(_isInitialized, true)) return;
    _initialResourceLocators = Catalogs::Locators();
    // Another manager that still runs may have downloaded one.
    std::erase_if(_initialResourceLocators,
                  [](const auto& locator) { return Cast<ContentCatalogLocator>(locator); });
    Log::Info("CatalogManagement.Initialize: save catalog " +
              std::to_string(_initialResourceLocators.size()) + " locators");
}

void CatalogManagement::ResetToInitialCatalog() {
    if (!_isInitialized) return Log::Info("CatalogManagement.Reset: no catalog");
    // The loop runs over a copy because Remove changes the list itself.
    for (const auto& locator : std::vector(Catalogs::Locators())) Catalogs::Remove(*locator);
    for (const auto& locator : _initialResourceLocators) Catalogs::Add(locator);
    Log::Info("CatalogManagement.Reset: restore catalog " + std::to_string(_initialResourceLocators.size()) +
              " locators");
}

void CatalogManagement::Dispose() {
    if (!IsValidAppTask()) return;
    OnDestroyed();
    // An empty map means that no catalog was exchanged, so there is nothing to restore.
    if (!_catalogMap.IsEmpty()) ResetToInitialCatalog();
}

void CatalogManagement::DumpLocator() const {
    std::string lines = "Locators: \n";
    for (const auto& locator : Catalogs::Locators()) lines += "  " + locator->LocatorId() + "\n";
    Log::Info(lines);
}

Task<> CatalogManagement::LoadOrUpdateCatalogWithPath(std::string identifier, std::string path,
                                                      CancellationToken token) {
    Log::Info("CatalogManagement.LoadOrUpdateCatalogWithPath: " + identifier + ", " + path);
    if (identifier == Catalogs::DynamicLocatorName) {
        throw ArgumentException("invalid catalog identifier: " + identifier);
    }
    if (!Catalogs::Source()) throw InvalidOperationException("Nothing loads catalogs: " + path);
    const auto loadPath = std::string(Path::WithoutExtension(path)) + ".json";
    // Nothing is removed before the load has succeeded, so a failure or a cancellation leaves the
    // old catalog in use. From here to Add there is no further wait, and no other coroutine on
    // this thread sees the gap.
    const auto locator =
        co_await wait::WithTokenResult(Catalogs::Source()->Load(loadPath), LinkedToken(token));
    ReleasedAssetNameLogger::Log("ContentCatalog_" + loadPath);
    // The catalog of the same name may be one that was there from the start, which the loop below
    // wouldn't remove.
    if (identifier == MainContentCatalogId) RemoveResourceLocator(identifier);
    for (const auto& other : std::vector(Catalogs::Locators())) {
        if (Cast<ContentCatalogLocator>(other)) Catalogs::Remove(*other);
    }
    _catalogMap.Set(identifier, loadPath);
    Catalogs::Add(locator);
    try {
        // The new catalog already counts, so a file that can't be deleted gives a warning and
        // doesn't fail the update.
        CleanupCatalogCache();
    } catch (const Exception& error) {
        Log::Warning("AddressableAssetManager catalog cache cleanup failed. : " + error.Message());
    }
    DumpLocator();
}

void CatalogManagement::CleanupCatalogCache() const {
    const auto folder = ResourceManager::CachePath_Catalog();
    if (!Directory::Exists(folder)) {
        return Log::Info("CatalogManagement.CleanupCatalogCache: not found " + folder);
    }
    HashMap<std::string, bool> kept;
    for (const auto& path : _catalogMap.Values())
        kept.Set(EncryptContentCatalogProvider::CacheStem(path), true);
    for (const auto& file : Directory::GetFiles(folder)) {
        const auto name = Path::FileName(file);
        // Names are compared up to the first dot: if the stem ab12 is kept, ab12.json and
        // ab12.hash both stay. A path that the map no longer holds loses its files here.
        if (!kept.Contains(name.substr(0, name.find('.')))) File::Delete(file);
    }
}

}  // namespace game::assets
