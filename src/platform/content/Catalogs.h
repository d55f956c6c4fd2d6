#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/object/Implements.h"
#include "platform/task/Task.h"

namespace platform {

// What a bundle needs for its download.
struct BundleOptions {
    std::string name;
    std::string hash;
    int64_t size = 0;
    int timeout = 0;  // seconds; 0 = the transport's own
    int retryCount = 0;
};

// Where an asset is: the provider of that name finds it by the internal id, with its dependencies loaded
// before it.
struct ContentLocation {
    std::string primaryKey;
    std::string internalId;
    std::string provider;
    const Type* type = nullptr;
    std::vector<std::shared_ptr<const ContentLocation>> dependencies;
    std::optional<BundleOptions> bundle;
};
using ContentLocationRef = std::shared_ptr<const ContentLocation>;

// Knows the locations of the keys of one catalog.
struct IContentLocator {
    virtual ~IContentLocator() = default;
    virtual const std::string& LocatorId() const = 0;
    // All locations of an address or label; of one asset type when it is given.
    virtual std::vector<ContentLocationRef> Locate(const std::string& key, const Type* type) const = 0;
};

// Makes the assets of the locations that name it.
struct IContentProvider {
    virtual ~IContentProvider() = default;
    virtual Task<Ref<Object>> Provide(ContentLocationRef location, const Type& type,
                                      std::vector<Ref<Object>> dependencies,
                                      std::function<void(float)> progress) = 0;
};

// Fetches catalogs from their paths; the game's asset floor sets it.
struct ICatalogSource {
    virtual ~ICatalogSource() = default;
    virtual Task<Ref<IContentLocator>> Load(std::string path) = 0;
    virtual Task<std::vector<std::string>> CheckForUpdates() = 0;  // the ids of catalogs that have one
    virtual Task<> Update(std::vector<std::string> ids) = 0;
};

// The content that can be addressed: an ordered list of locators, asked one after the other. Main thread
// only.
class Catalogs {
public:
    static constexpr const char* MainCatalogName = "ContentCatalog";
    static constexpr const char* DynamicLocatorName = "DynamicLocator";

    static const std::vector<Ref<IContentLocator>>& Locators();
    static void Add(Ref<IContentLocator> locator);
    static bool Remove(const IContentLocator& locator);

    static void SetProvider(const std::string& name, Ref<IContentProvider> provider);
    static void SetSource(Ref<ICatalogSource> source);  // none: there is nothing but what was added
    static Ptr<ICatalogSource> Source();

    static std::vector<ContentLocationRef> Locate(const std::string& key, const Type* type = nullptr);
    // The first location's asset of the type; none when no catalog knows it. Dependencies stay loaded with
    // the asset.
    static Task<Ref<Object>> Load(const Type& type, std::string key,
                                  std::function<void(float)> progress = nullptr);

    // Told every failure of a load, beside the caller.
    static void SetFailureHook(std::function<void(const std::exception_ptr&)> hook);
};

// The files below a folder as a catalog: the address is the path, with or without its extension. Registered
// templates are addressed alike, also without a file.
class FolderLocator final : public Object, public Implements<IContentLocator> {
public:
    explicit FolderLocator(std::string folder, std::string id = Catalogs::MainCatalogName);
    const std::string& LocatorId() const override { return _id; }
    std::vector<ContentLocationRef> Locate(const std::string& key, const Type* type) const override;

private:
    std::string _folder;
    std::string _id;
};

// What is built into the program, by path and without counting: templates, and files below the content
// folder's "builtin". None when missing or of another type.
Ref<Object> LoadBuiltIn(const std::string& path, const Type& type);

}  // namespace platform
