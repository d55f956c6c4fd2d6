/*
 * Turns a content folder into a release held in memory, which can then be written to a folder of
 * its own. Pack reads the files, groups them by folder into enciphered bundles, and finds in the
 * JSON texts which other files each one needs. From that it lists, for each file, the numbers of
 * the bundles it takes. The catalog is hashed and sealed last, once both lists are full. Mistakes
 * in JSON and SVG files are only collected, whereas two folders that would share a bundle name end
 * the work with an exception.
 */
#include "assets/pack/ContentPacker.h"

#include <algorithm>
#include <set>

#include "assets/catalog/AssetBundle.h"
#include "assets/catalog/ContentCatalog.h"
#include "assets/catalog/SeekableAesStream.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/VectorFile.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/record/Json.h"
#include "platform/record/Value.h"

namespace game::assets {

namespace {

constexpr const char* c_leftOut[] = {"builtin/", "master/", "strings/"};
constexpr int c_downloadRetries = 3;
constexpr int c_shortestTimeout = 40;          // seconds
constexpr int64_t c_slowestDownload = 50'000;  // bytes a second

using ContentFolder = std::map<std::string, Bytes>;  // by path

ContentFolder ReadFolder(const std::string& folder) {
    ContentFolder files;
    for (const auto& name : ContentPacker::FilesIn(folder))
        files.emplace(name, File::ReadAllBytes(Path::Combine(folder, name)));
    return files;
}

// "images/icons/a.png" lies in the bundle "images.icons".
std::string BundleOf(const std::string& path) {
    auto name = std::string(Path::Folder(path));
    std::replace(name.begin(), name.end(), '/', '.');
    // Files at the top have no folder and go to "content". A real folder "content" beside them
    // gives the same name, and Pack throws.
    return name.empty() ? "content" : name;
}

void CollectTexts(const Value& value, std::set<std::string>& texts) {
    if (const auto* text = value.As<std::string>()) texts.insert(*text);
    if (const auto* list = value.As<Value::List>()) {
        for (const auto& element : *list) CollectTexts(element, texts);
    }
    if (const auto* map = value.As<PropertyMap>()) {
        for (const auto& [key, element] : *map) {
            // The value under "text" is skipped with all that lies below it.
            if (key != "text") CollectTexts(element, texts);  // a label may say "/"
        }
    }
}

std::set<std::string> NeededFiles(const std::string& path, const Bytes& content, const ContentFolder& files,
                                  std::vector<std::string>& mistakes) {
    std::set<std::string> texts, needed;
    if (Path::Extension(path) == ".svg") {
        if (const auto mistake = MistakeInVectorFile(TextOf(content)); !mistake.empty())
            mistakes.push_back(path + ": " + mistake);
    }
    // SVG files are only checked for mistakes; needs come from JSON alone.
    if (Path::Extension(path) != ".json") return needed;
    try {
        // The whole file is parsed before a text is collected, so broken JSON leaves the set empty
        // and the file without needs.
        CollectTexts(ReadJson<Value>(TextOf(content)), texts);
    } catch (const JsonException& error) {
        mistakes.push_back(path + ": " + error.Message());
    }
    for (const std::string_view address : texts) {
        const auto sprite = SpriteAddress::Parse(address);
        const std::string text(sprite ? sprite->sheet : address);
        if (files.contains(text)) needed.insert(text);
        // "images/a" finds "images/a.png" and "images/a.json", while the dot keeps "images/ab.png"
        // out. The map is sorted, so the matches lie side by side and the loop can stop at the
        // first other name.
        const auto named = text + '.';  // an address may leave out the extension
        for (auto file = files.lower_bound(named); file != files.end() && file->first.starts_with(named);
             ++file) {
            needed.insert(file->first);
        }
        if (!text.ends_with('/')) continue;
        for (const auto& [other, ignored] : files) {
            // Paths here don't begin with a slash, so "/" would match none of them as a prefix and
            // is asked for by itself.
            if (text == "/" || other.starts_with(text)) needed.insert(other);
        }
    }
    return needed;
}

// A part may use other parts, and those pictures.
std::set<std::string> NeededInTurn(const std::string& path,
                                   const std::map<std::string, std::set<std::string>>& needs) {
    // The file itself is in the result. A path is queued only when it is new to the set, so files
    // that name each other don't loop forever.
    std::set<std::string> all{path};
    std::vector<std::string> next{path};
    while (!next.empty()) {
        // Can't fail in Pack: needs has an entry for each file, and NeededFiles returns only paths
        // of such files. The reference is into that map, so it outlives the pop.
        const auto& needed = needs.at(next.back());
        next.pop_back();
        for (const auto& each : needed) {
            if (all.insert(each).second) next.push_back(each);
        }
    }
    return all;
}

Bytes Encipher(ByteView bundle, const std::string& cacheFileName, const std::string& password) {
    // Shared, so that the content can still be read after the temporary cipher stream is gone.
    const auto stored = std::make_shared<MemoryStream>();
    SeekableAesStream(stored, password, BytesOf(cacheFileName)).Write(bundle);
    return stored->Content();
}

CatalogBundle AddBundle(ContentRelease& release, const std::string& name, const AssetBundle::Files& files,
                        const std::string& password) {
    // The cipher gets the name without the hash, because the hash is taken from the enciphered
    // bytes and isn't known yet.
    auto content = Encipher(AssetBundle::Pack(files), name + ".bundle", password);
    Hash hash(HashKind::Sha256);
    hash.Add(content);
    // Size and hash must be taken before the content is moved into the release.
    const auto size = static_cast<int64_t>(content.size());
    const auto hashText = AssetBundle::HashText(hash);
    const auto fileName = name + "_" + hashText + ".bundle";
    release.Files.emplace(fileName, std::move(content));
    // The timeout grows with the size: 10,000,000 bytes give 40 + 200 = 240 seconds.
    return {name,
            fileName,
            hashText,
            size,
            c_shortestTimeout + static_cast<int>(size / c_slowestDownload),
            c_downloadRetries};
}

}  // namespace

std::vector<std::string> ContentPacker::FilesIn(const std::string& folder) {
    std::vector<std::string> files;
    for (const auto& path : Directory::GetFiles(folder, "*", true)) {
        // Cuts the folder and its slash: in "data" as in "data/", "data/a/b.json" becomes
        // "a/b.json".
        auto name = path.substr(folder.size() + (folder.ends_with('/') ? 0 : 1));
        // Hidden files and folders are out at any depth, but the listed folders only at the top:
        // "images/master/a.png" stays in.
        const bool isLeftOut = name.starts_with('.') || name.find("/.") != name.npos ||
                               std::any_of(std::begin(c_leftOut), std::end(c_leftOut),
                                           [&](const char* part) { return name.starts_with(part); });
        if (!isLeftOut) files.push_back(std::move(name));
    }
    return files;
}

ContentRelease ContentPacker::Pack(const std::string& folder, const std::string& password) {
    const auto files = ReadFolder(folder);
    std::map<std::string, AssetBundle::Files> bundles;
    std::map<std::string, std::string> folders;  // by bundle
    for (const auto& [path, content] : files) {
        const auto name = BundleOf(path);
        // emplace keeps the folder that came first, so a second one shows up as a difference:
        // "images/icons" and "images.icons" both become "images.icons".
        const auto place = folders.emplace(name, Path::Folder(path)).first;
        if (place->second != Path::Folder(path)) {
            throw ArgumentException("Two folders would become one bundle: " + place->second + ", " +
                                    std::string(Path::Folder(path)));
        }
        bundles[name].emplace_back(path, content);
    }

    ContentRelease release;
    ContentCatalog catalog;
    std::map<std::string, int> numbers;
    for (const auto& [name, bundled] : bundles) {
        // A bundle's number is its index in the catalog, so it must be taken just before the
        // bundle is added.
        numbers.emplace(name, static_cast<int>(catalog.Bundles.size()));
        catalog.Bundles.push_back(AddBundle(release, name, bundled, password));
    }
    // Must be complete before the next loop, which follows needs from file to file in any order.
    std::map<std::string, std::set<std::string>> needs;
    for (const auto& [path, content] : files)
        needs.emplace(path, NeededFiles(path, content, files, release.Mistakes));
    for (const auto& [path, content] : files) {
        const int own = numbers.at(BundleOf(path));
        std::set<int> others;
        for (const auto& needed : NeededInTurn(path, needs)) others.insert(numbers.at(BundleOf(needed)));
        // The own bundle comes first and once only, the others follow in ascending order: own 4
        // with needs in 1, 4 and 7 gives 4, 1, 7.
        others.erase(own);
        CatalogFile file{path, {own}};
        file.Bundles.insert(file.Bundles.end(), others.begin(), others.end());
        catalog.Files.push_back(std::move(file));
    }

    // The hash comes first because sealing takes it.
    release.Hash = catalog.HashText();
    release.Files.emplace("catalog_1.hash", Bytes(release.Hash.begin(), release.Hash.end()));
    release.Files.emplace("catalog_1.data", catalog.Seal(release.Hash, password));
    return release;
}

void ContentRelease::Write(const std::string& folder) const {
    Directory::Create(folder);
    if (!Directory::GetFiles(folder).empty())
        throw IOException("The folder " + folder + " is not empty; each release has its own");
    try {
        for (const auto& [name, content] : Files) File::WriteAllBytes(Path::Combine(folder, name), content);
    } catch (...) {
        // The folder was found empty before the first write, so these names belong to this release
        // alone. The folder itself stays.
        for (const auto& [name, content] : Files) File::Delete(Path::Combine(folder, name));
        throw;
    }
}

}  // namespace game::assets
