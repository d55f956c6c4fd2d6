#include "platform/content/Catalogs.h"

#include <algorithm>
#include <map>

#include "platform/content/Asset.h"
#include "platform/draw/Sprite.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"

namespace platform {

namespace {

constexpr const char* c_folderProvider = "Folder";
constexpr const char* c_templateProvider = "Template";

struct ContentState {
    std::vector<Ref<IContentLocator>> locators;
    std::map<std::string, Ref<IContentProvider>> providers;
    Ref<ICatalogSource> source;
    std::function<void(const std::exception_ptr&)> failureHook;
};
ContentState& State() {
    static ContentState state;
    return state;
}

// Addresses come from files and scripts: they stay below their folder.
bool IsInsideAddress(std::string_view address) {
    if (address.empty() || address.front() == '/' || address.find('\\') != std::string_view::npos)
        return false;
    return address != ".." && !address.starts_with("../") && !address.ends_with("/..") &&
           address.find("/../") == std::string_view::npos;
}

// The file of an asset: the address itself, or with one of the type's extensions.
std::string FindFile(const std::string& folder, const std::string& address, const AssetKind& kind) {
    const auto path = Path::Combine(folder, address);
    const auto& extensions = kind.Extensions();
    const auto given = Path::Extension(address);
    if (std::find(extensions.begin(), extensions.end(), given) != extensions.end() && File::Exists(path))
        return path;
    for (const auto& extension : extensions) {
        if (File::Exists(path + extension)) return path + extension;
    }
    return {};
}

class FolderProvider final : public Object, public Implements<IContentProvider> {
public:
    Task<Ref<Object>> Provide(ContentLocationRef location, const Type& type, std::vector<Ref<Object>>,
                              std::function<void(float)>) override {
        const auto sprite = SpriteAddress::Parse(location->primaryKey);
        const auto name =
            sprite ? std::string(sprite->sprite) : std::string(Path::NameOnly(location->primaryKey));
        co_return AssetKind::Find(type)->Load(location->internalId, name);
    }
};

// A template's asset is an original that never runs; scenes get copies of it.
Ref<Object> MakePrototype(const std::string& address) {
    const auto place = SceneObject::CreateInactive("Originals");
    const auto prototype = Instantiate(address, place);
    const auto original = prototype ? prototype->TakeOut() : nullptr;
    DestroyNow(place);
    return original;
}

class TemplateProvider final : public Object, public Implements<IContentProvider> {
public:
    Task<Ref<Object>> Provide(ContentLocationRef location, const Type&, std::vector<Ref<Object>>,
                              std::function<void(float)>) override {
        co_return MakePrototype(location->internalId);
    }
};

Ptr<IContentProvider> FindProvider(const std::string& name) {
    auto& providers = State().providers;
    if (providers.empty()) {
        providers[c_folderProvider] = New<FolderProvider>();
        providers[c_templateProvider] = New<TemplateProvider>();
    }
    const auto found = providers.find(name);
    if (found == providers.end()) throw KeyNotFoundException("Nothing provides '" + name + "'");
    return found->second;
}

Task<Ref<Object>> LoadLocation(ContentLocationRef location, const Type& type,
                               std::function<void(float)> progress) {
    std::vector<Ref<Object>> dependencies;
    for (const auto& dependency : location->dependencies) {
        dependencies.push_back(
            co_await LoadLocation(dependency, dependency->type ? *dependency->type : type, nullptr));
    }
    const auto asset =
        co_await FindProvider(location->provider)->Provide(location, type, dependencies, progress);
    if (asset) {
        for (auto& dependency : dependencies) {
            if (dependency) asset->Keep(std::move(dependency));
        }
    }
    co_return asset;
}

}  // namespace

const std::vector<Ref<IContentLocator>>& Catalogs::Locators() { return State().locators; }
void Catalogs::Add(Ref<IContentLocator> locator) { State().locators.push_back(std::move(locator)); }

bool Catalogs::Remove(const IContentLocator& locator) {
    return std::erase_if(State().locators, [&](const auto& each) { return each.Get() == &locator; }) > 0;
}

void Catalogs::SetProvider(const std::string& name, Ref<IContentProvider> provider) {
    FindProvider(c_folderProvider);
    State().providers[name] = std::move(provider);
}
void Catalogs::SetSource(Ref<ICatalogSource> source) { State().source = std::move(source); }
Ptr<ICatalogSource> Catalogs::Source() { return State().source; }
void Catalogs::SetFailureHook(std::function<void(const std::exception_ptr&)> hook) {
    State().failureHook = std::move(hook);
}

std::vector<ContentLocationRef> Catalogs::Locate(const std::string& key, const Type* type) {
    for (const auto& locator : State().locators) {
        auto locations = locator->Locate(key, type);
        if (!locations.empty()) return locations;
    }
    return {};
}

Task<Ref<Object>> Catalogs::Load(const Type& type, std::string key, std::function<void(float)> progress) {
    const auto locations = Locate(key, &type);
    if (locations.empty()) co_return nullptr;
    try {
        co_return co_await LoadLocation(locations.front(), type, std::move(progress));
    } catch (const OperationCanceledException&) {
        throw;
    } catch (...) {
        if (State().failureHook) State().failureHook(std::current_exception());
        throw;
    }
}

FolderLocator::FolderLocator(std::string folder, std::string id)
    : _folder(std::move(folder)), _id(std::move(id)) {}

std::vector<ContentLocationRef> FolderLocator::Locate(const std::string& key, const Type* type) const {
    const auto sprite = SpriteAddress::Parse(key);
    const auto address = sprite ? std::string(sprite->sheet) : key;
    if (!IsInsideAddress(address)) return {};

    std::vector<ContentLocationRef> locations;
    const auto add = [&](const std::string& internalId, const char* provider, const Type& found) {
        locations.push_back(
            std::make_shared<ContentLocation>(ContentLocation{key, internalId, provider, &found, {}, {}}));
    };
    const auto& sceneObject = TypeOf<SceneObject>();
    if ((!type || type == &sceneObject) && TemplateInfo::Find(address))
        add(address, c_templateProvider, sceneObject);
    for (const auto* found : type ? std::vector{type} : AssetKind::Types()) {
        const auto* kind = AssetKind::Find(*found);
        const auto file = kind ? FindFile(_folder, address, *kind) : std::string();
        if (!file.empty()) add(file, c_folderProvider, *found);
    }
    return locations;
}

Ref<Object> LoadBuiltIn(const std::string& path, const Type& type) {
    if (!IsInsideAddress(path)) return nullptr;
    if (&type == &TypeOf<SceneObject>()) return MakePrototype(path);
    const auto* kind = AssetKind::Find(type);
    const auto file =
        kind ? FindFile(Path::Combine(Folders::Content(), "builtin"), path, *kind) : std::string();
    return file.empty() ? nullptr : kind->Load(file, std::string(Path::NameOnly(path)));
}

}  // namespace platform
