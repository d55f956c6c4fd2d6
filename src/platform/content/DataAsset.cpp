/*
 * Turns addresses and JSON values into assets. LoadContent finds the file and hands it to the
 * asset kind of the type; for data assets that leads through ReadDataAsset to MakeDataAsset, which
 * creates the record and fills its fields. A field that is a Ref comes back to ReadAsset, which
 * may load a further address, so loading recurses. The list of open addresses ends a circle; all
 * loads share it, so they have to run on one thread.
 */
#include "platform/content/DataAsset.h"

#include <algorithm>

#include "platform/content/Catalogs.h"
#include "platform/content/ContentFiles.h"
#include "platform/content/KnownPictures.h"
#include "platform/draw/Sprite.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/scene/SceneObject.h"

namespace platform {

namespace {

constexpr const char* c_typeKey = "type";
constexpr const char* c_remarkKey = "//";

// The addresses that are being read, each because the one before refers to it.
std::vector<std::string> s_openAddresses;

// Each value is written back to JSON text and read again as the type of its field, so one that
// fails costs a warning and the others are still read. Case doesn't matter: "colors" fills Colors.
void Fill(const RecordType& type, void* record, const PropertyMap& values, const std::string& asset) {
    for (const auto& [key, value] : values) {
        if (key == c_typeKey || key == c_remarkKey) continue;
        const Field* field = type.Match(key, Keys::AnyCase);
        if (!field) {
            Log::Warning("The asset " + asset + " has a value \"" + key + "\" that nobody reads");
            continue;
        }
        try {
            ReadJson(*field->type, field->In(record), WriteJson(value), {});
        } catch (const Exception& error) {
            WarnOfBrokenAsset(asset + ", " + key, error);
        }
    }
}

Ref<DataAsset> MakeDataAsset(const Value& stored, const std::string& name, const Type& type) {
    const std::string wanted = stored[c_typeKey].ToText();
    const RecordType* record = FindRecord(wanted.empty() ? type.FullName() : wanted);
    const auto made = record && record->GetType().IsCreatable() ? record->GetType().Create() : nullptr;
    auto asset = Cast<DataAsset>(made);
    // A class named by "type" must be a data asset and also fit the type that was asked for, or a
    // field could receive an object of a foreign class.
    if (!asset || !type.IsInstance(*made)) {
        Log::Warning("The asset " + name + " is no " + std::string(type.Name()) +
                     (wanted.empty() ? "" : ", but a " + wanted));
        return nullptr;
    }
    // A value that is no {} has no fields to give; the asset then stays as its code made it.
    if (const auto* values = stored.As<PropertyMap>())
        Fill(*record, record->GetType().Cast(*made), *values, name);
    asset->name = name;
    return Ref<DataAsset>::Share(asset);
}

}  // namespace

const std::vector<std::string>& DataAssetExtensions() {
    static const std::vector<std::string> extensions{".json"};
    return extensions;
}

void WarnOfBrokenAsset(const std::string& name, const Exception& error) {
    Log::Warning("The asset " + name + " can't be read: " + error.Message());
}

Ref<Object> LoadContent(const std::string& address, const Type& type) {
    if (&type == &TypeOf<SceneObject>()) return LoadBuiltIn(address, type);
    const auto sprite = SpriteAddress::Parse(address);
    const std::string path(sprite ? sprite->sheet : address);
    const auto* kind = AssetKind::Find(type);
    auto endings = kind ? kind->Extensions() : std::vector<std::string>{};
    // An address that already ends in a known extension is tried as it stands: for ".json",
    // "Data/colors.json" is read unchanged, while "Data/colors" becomes "Data/colors.json".
    if (std::ranges::find(endings, Path::Extension(path)) != endings.end()) endings = {""};
    for (const auto& ending : endings) {
        const auto file = ContentFiles::Read(path + ending);
        if (!file) continue;
        const auto load = [&] { return kind->Load(*file, address); };
        const bool isPicture = &type == &TypeOf<Sprite>() || &type == &TypeOf<Texture>();
        return isPicture ? KnownPictures::Load(address, type, *file, load) : load();
    }
    return nullptr;
}

Ref<Object> ReadAsset(const Value& stored, const Type& type) {
    const auto* address = stored.As<std::string>();
    // Null and "" both say that there is deliberately no asset, hence no warning.
    if (stored.IsNull() || (address && address->empty())) return nullptr;
    if (!address) return MakeDataAsset(stored, std::string(type.Name()), type);
    // When A refers to B and B to A, the list holds A, B as A comes up again: the inner reference
    // stays empty and the warning names B.
    if (std::ranges::find(s_openAddresses, *address) != s_openAddresses.end()) {
        Log::Warning("The asset " + *address + " refers to itself through " + s_openAddresses.back());
        return nullptr;
    }
    s_openAddresses.push_back(*address);
    // Takes the address off on every way out, also when loading throws; left in the list, it would
    // make later references look like a circle.
    struct Close {
        ~Close() { s_openAddresses.pop_back(); }
    } close;
    auto asset = LoadContent(*address, type);
    if (!asset) Log::Warning("There is no " + std::string(type.Name()) + " at " + *address);
    return asset;
}

Ref<Object> ReadDataAsset(ByteView file, const std::string& name, const Type& type) {
    return MakeDataAsset(ReadAssetFile<Value>(file, name), name, type);
}

}  // namespace platform
