#pragma once

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"
#include "platform/content/Catalogs.h"
#include "platform/content/ContentFiles.h"
#include "platform/file/Bytes.h"
#include "platform/record/Fields.h"

namespace game::assets {

// The property that holds the host and folder of catalogs and bundles.
constexpr const char* PropertyNameRuntimeHostAndPath =
    "Fernwick.ResourceManagement.AddressableAssetManager.RuntimeHostAndPath";

struct CatalogBundle {
    std::string Name;
    std::string File;  // below the host's folder
    std::string Hash;
    int64_t Size = 0;
    int Timeout = 0;  // seconds
    int RetryCount = 0;
    FIELDS(CatalogBundle, Name, File, Hash, Size, Timeout, RetryCount)
};

struct CatalogFile {
    std::string Path;
    std::vector<int> Bundles;  // by number: its own, then those of the files that it needs
    FIELDS(CatalogFile, Path, Bundles)
};

// What a release of the content consists of.
struct ContentCatalog {
    std::vector<CatalogBundle> Bundles;
    std::vector<CatalogFile> Files;
    FIELDS(ContentCatalog, Bundles, Files)

    // The form in which hosts and devices store it: JSON, compressed, then enciphered under its version.
    Bytes Seal(const std::string& hash, const std::string& password) const;
    static ContentCatalog Open(ByteView stored, const std::string& hash, const std::string& password);
    std::string HashText() const;  // the version
};

class CustomAssetBundleResource;

// Finds the assets that a catalog names. Single files can be read as soon as their bundles are on the device,
// whether or not an asset has asked for them: a widget's type names a look that no layout mentions.
class ContentCatalogLocator final : public Implements<FileLocator, IContentFiles> {
public:
    // Refuses catalogs that contradict themselves or name bundles that can't be files.
    ContentCatalogLocator(std::string path, std::string hash, const ContentCatalog& catalog);

    const std::string& Hash() const { return _hash; }
    std::vector<ContentLocationRef> Bundles() const override { return _bundles; }
    std::optional<Bytes> ReadFile(const std::string& path) override;

protected:
    bool HasFile(const std::string& path) const override { return _files.Contains(path); }
    std::vector<std::string> Files() const override;
    void SetFile(ContentLocation& location) const override;
    void SetLayout(ContentLocation& location, const std::string& path) const override;

private:
    std::vector<ContentLocationRef> BundlesOf(const std::string& path) const;

    std::string _hash;
    std::vector<ContentLocationRef> _bundles;
    HashMap<std::string, std::vector<int>> _files;  // with the numbers of their bundles
    HashMap<int, Ref<CustomAssetBundleResource>> _opened;
};

}  // namespace game::assets
