#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/file/Bytes.h"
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
    // All locations of an address; of one asset type when it is given.
    virtual std::vector<ContentLocationRef> Locate(const std::string& key, const Type* type) const = 0;
    virtual std::vector<std::string> Keys() const { return {}; }            // the addresses that it can name
    virtual std::vector<ContentLocationRef> Bundles() const { return {}; }  // what its assets lie in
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

    // Values that stand in internal ids as "{name}", such as the host that content comes from at the moment.
    static void SetProperty(const std::string& name, std::string value);
    static std::string Resolve(const std::string& internalId);

    // The locations of the first locator that knows the key, then those that only others know.
    static std::vector<ContentLocationRef> Locate(const std::string& key, const Type* type = nullptr);
    // The first location's asset of the type; none when no catalog knows it. Dependencies stay loaded with
    // the asset.
    static Task<Ref<Object>> Load(const Type& type, std::string key,
                                  std::function<void(float)> progress = nullptr);
    // What assets depend on is loaded once for all who need it at the same time.
    static Task<Ref<Object>> LoadDependency(ContentLocationRef location,
                                            std::function<void(float)> progress = nullptr);

    // Makes an asset from its file as soon as this frame has time for it; one a frame always has.
    static Task<Ref<Object>> Make(const Type& type, Bytes file, std::string address);
    static void SetSecondsPerFrame(double seconds);  // no limit until it is set

    // Told every failure of a load, beside the caller.
    static void SetFailureHook(std::function<void(const std::exception_ptr&)> hook);
};

// For loads that several wait for: a listener that fails is logged and disturbs nobody else.
void TellProgress(const std::function<void(float)>& report, float fraction);

// Finds assets by the paths of their files, with or without the extension. Registered templates are addressed
// alike, also without a file.
class FileLocator : public Object, public Implements<IContentLocator> {
public:
    const std::string& LocatorId() const override { return _id; }
    std::vector<ContentLocationRef> Locate(const std::string& key, const Type* type) const override;
    std::vector<std::string> Keys() const override;

protected:
    explicit FileLocator(std::string id) : _id(std::move(id)) {}

    virtual bool HasFile(const std::string& path) const = 0;
    virtual std::vector<std::string> Files() const = 0;
    // Says who provides the file that the internal id names, and what it depends on.
    virtual void SetFile(ContentLocation& location) const = 0;
    // The file that says how a template looks, when there is one.
    virtual void SetLayout(ContentLocation& location, const std::string& path) const {}

private:
    std::string FindFile(const std::string& address, const Type& type) const;

    std::string _id;
};

// The files below a folder as a catalog.
class FolderLocator final : public FileLocator {
public:
    explicit FolderLocator(std::string folder, std::string id = Catalogs::MainCatalogName);

protected:
    bool HasFile(const std::string& path) const override;
    std::vector<std::string> Files() const override;
    void SetFile(ContentLocation& location) const override;

private:
    std::string _folder;
};

// What is built into the program, by path and without counting: templates, and files below the content
// folder's "builtin". None when missing or of another type.
Ref<Object> LoadBuiltIn(const std::string& path, const Type& type);

}  // namespace platform
