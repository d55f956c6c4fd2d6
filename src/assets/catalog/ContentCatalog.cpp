/*
 * Stores content catalogs in sealed form and answers from them where a file lies. Seal writes a
 * catalog as JSON, compresses and encrypts it, and Open goes the same way back.
 * ContentCatalogLocator turns the opened catalog into bundle locations and a map from file path to
 * bundle numbers. Locations get their dependencies from that map, and ReadFile uses it to read
 * from bundles that are already here.
 */
#include "assets/catalog/ContentCatalog.h"

#include "assets/catalog/AssetBundle.h"
#include "assets/catalog/Compression.h"
#include "assets/catalog/CustomAssetBundleProvider.h"
#include "assets/catalog/SeekableAesStream.h"
#include "platform/content/ContentErrors.h"
#include "platform/file/Path.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/settings/Settings.h"

namespace game::assets {

RECORDS(CatalogBundle, CatalogFile, ContentCatalog)

namespace {

// The hash is part of the salt, so Open needs the same hash and password that Seal was given.
std::string CatalogSalt(const std::string& hash) { return hash + Settings::Get("keys.CatalogSaltSuffix"); }

ContentLocationRef BundleLocation(const CatalogBundle& bundle) {
    const bool isFileName = Path::IsPlainName(bundle.Name) && bundle.Name.find("..") == std::string::npos;
    if (!isFileName || bundle.Size < 0)
        throw DamagedContentException("The catalog names a bundle " + bundle.Name);
    // The host is left as a property name in braces, so a catalog doesn't depend on the server it
    // came from. The update of the main catalog passes the same property name along.
    const auto internalId = std::string("{") + PropertyNameRuntimeHostAndPath + "}/" + bundle.File;
    return std::make_shared<ContentLocation>(ContentLocation{
        bundle.Name,
        internalId,
        CustomAssetBundleProvider::EncryptedName,
        nullptr,
        {},
        BundleOptions{bundle.Name, bundle.Hash, bundle.Size, bundle.Timeout, bundle.RetryCount}});
}

}  // namespace

// Taken over the JSON, so a change in any written field gives another text.
std::string ContentCatalog::HashText() const {
    platform::Hash hash(HashKind::Sha256);
    hash.Add(BytesOf(WriteJson(*this)));
    return AssetBundle::HashText(hash);
}

Bytes ContentCatalog::Seal(const std::string& hash, const std::string& password) const {
    const auto stored = std::make_shared<MemoryStream>();
    SeekableAesStream(stored, password, BytesOf(CatalogSalt(hash)))
        .Write(Pack(BytesOf(WriteJson(*this)), DeflateFormat::Gzip));
    return stored->Content();
}

ContentCatalog ContentCatalog::Open(ByteView stored, const std::string& hash, const std::string& password) {
    const auto stream = std::make_shared<MemoryStream>(Bytes(stored.begin(), stored.end()));
    const auto packed = SeekableAesStream(stream, password, BytesOf(CatalogSalt(hash))).ReadToEnd();
    const auto json = Unpack(packed, DeflateFormat::Gzip);
    // The reader's memory is limited to twice the text: 1000 bytes of JSON allow 2000.
    return ReadJson<ContentCatalog>(TextOf(json), {.maxMemory = 2 * json.size()});
}

ContentCatalogLocator::ContentCatalogLocator(std::string path, std::string hash,
                                             const ContentCatalog& catalog)
    : Implements(std::move(path)), _hash(std::move(hash)) {
    // Bundles come first because files name them by their position in this list.
    for (const auto& bundle : catalog.Bundles) _bundles.push_back(BundleLocation(bundle));
    for (const auto& file : catalog.Files) {
        if (file.Bundles.empty()) throw DamagedContentException("The catalog has no bundle for " + file.Path);
        for (const int number : file.Bundles) {
            // With three bundles the numbers 0 to 2 are valid. BundlesOf and ReadFile rely on this
            // check when they index, and ReadFile also on the list not being empty.
            if (number < 0 || number >= std::ssize(_bundles))
                throw DamagedContentException("The catalog lacks a bundle");
        }
        _files.Set(file.Path, file.Bundles);
    }
}

// The path must be one of the catalog's; the order of its bundles is kept.
std::vector<ContentLocationRef> ContentCatalogLocator::BundlesOf(const std::string& path) const {
    std::vector<ContentLocationRef> bundles;
    for (const int number : _files.At(path)) bundles.push_back(_bundles[static_cast<size_t>(number)]);
    return bundles;
}

// Answers without waiting. Nothing is returned for an unknown path, for a bundle that is still to
// be downloaded, or while its load is unfinished. The file is looked for in the first bundle of
// its list, so that one has to hold it.
std::optional<Bytes> ContentCatalogLocator::ReadFile(const std::string& path) {
    if (!_files.Contains(path)) return std::nullopt;
    const int number = _files.At(path).front();
    auto& opened = _opened[number];
    // An opened bundle is used again for later files, but one that has been unloaded since must be
    // loaded anew.
    if (!opened || !opened->IsAlive()) {
        const auto& bundle = _bundles[static_cast<size_t>(number)];
        if (CustomAssetBundleResource::ComputeSize(*bundle) > 0) return std::nullopt;
        const auto load = Catalogs::LoadDependency(bundle);
        if (!load.IsCompleted()) return std::nullopt;  // it was damaged and comes again
        opened = Ref<CustomAssetBundleResource>::Share(Cast<CustomAssetBundleResource>(load.GetResult()));
    }
    return opened->ReadFile(path);
}

std::vector<std::string> ContentCatalogLocator::Files() const {
    return {_files.Keys().begin(), _files.Keys().end()};
}

// The internalId serves as the path here, so it must be a file of this catalog.
void ContentCatalogLocator::SetFile(ContentLocation& location) const {
    location.dependencies = BundlesOf(location.internalId);
    location.provider = BundledAssetProvider::Name;
}

// The path is given separately and the location keeps its provider.
void ContentCatalogLocator::SetLayout(ContentLocation& location, const std::string& path) const {
    location.dependencies = BundlesOf(path);
}

}  // namespace game::assets
