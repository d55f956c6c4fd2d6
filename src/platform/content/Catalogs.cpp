#include "platform/content/Catalogs.h"

#include <algorithm>
#include <chrono>
#include <limits>
#include <map>

#include "platform/content/Asset.h"
#include "platform/content/ContentErrors.h"
#include "platform/draw/Sprite.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"

namespace platform {

namespace {

constexpr const char* c_folderProvider = "Folder";
constexpr const char* c_templateProvider = "Template";

using Progress = std::function<void(float)>;

// A dependency that is loaded or being loaded.
struct SharedLoad {
    ContentLocationRef location;  // keeps its address from being used again
    Ptr<Object> asset;
    Task<Ref<Object>> running;
    std::vector<Progress> reports;

    bool IsOver() const { return running.IsCompleted() && !asset; }
};

// The time that making assets has taken of one frame.
struct FrameShare {
    int64_t frame = -1;
    double seconds = 0;
};

struct ContentState {
    std::vector<Ref<IContentLocator>> locators;
    std::map<std::string, Ref<IContentProvider>> providers;
    std::map<std::string, std::string> properties;
    std::map<const ContentLocation*, std::shared_ptr<SharedLoad>> shared;
    Ref<ICatalogSource> source;
    std::function<void(const std::exception_ptr&)> failureHook;
    double secondsPerFrame = std::numeric_limits<double>::infinity();
    FrameShare share;
};
ContentState& State() {
    static auto* state = new ContentState;  // objects of the last scene may outlive static ones
    return *state;
}

class FolderProvider final : public Object, public Implements<IContentProvider> {
public:
    Task<Ref<Object>> Provide(ContentLocationRef location, const Type& type, std::vector<Ref<Object>>,
                              Progress) override {
        co_return co_await Catalogs::Make(type, File::ReadAllBytes(location->internalId),
                                          location->primaryKey);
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
                              Progress) override {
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
    if (found == providers.end()) throw UnknownProviderException("Nothing provides '" + name + "'");
    return found->second;
}

// The first nine tenths of the progress are those of the dependencies, the slow part.
Task<std::vector<Ref<Object>>> LoadDependencies(ContentLocationRef location, Progress progress) {
    const auto count = location->dependencies.size();
    const auto fractions = std::make_shared<std::vector<float>>(count);
    std::vector<Task<Ref<Object>>> loads;
    for (size_t i = 0; i < count; ++i) {
        Progress report;
        if (progress) {
            report = [progress, fractions, i](float fraction) {
                (*fractions)[i] = fraction;
                float sum = 0;
                for (const float each : *fractions) sum += each;
                progress(0.9f * sum / static_cast<float>(fractions->size()));
            };
        }
        loads.push_back(Catalogs::LoadDependency(location->dependencies[i], std::move(report)));
    }
    return wait::All(std::move(loads));
}

Task<Ref<Object>> LoadLocation(ContentLocationRef location, const Type& type, Progress progress) {
    auto dependencies = co_await LoadDependencies(location, progress);
    if (!dependencies.empty()) progress = nullptr;
    const auto asset =
        co_await FindProvider(location->provider)->Provide(location, type, dependencies, progress);
    if (asset) {
        for (auto& dependency : dependencies) {
            if (dependency) asset->Keep(std::move(dependency));
        }
    }
    co_return asset;
}

Task<Ref<Object>> RunShared(std::shared_ptr<SharedLoad> load) {
    struct End {
        SharedLoad& load;
        ~End() {
            load.running = {};  // else it would keep the asset
            load.reports.clear();
        }
    } end{*load};
    const auto& type = load->location->type ? *load->location->type : TypeOf<Object>();
    const auto asset = co_await LoadLocation(load->location, type, [load = load.get()](float fraction) {
        for (const auto& report : std::vector(load->reports)) TellProgress(report, fraction);
    });
    load->asset = asset;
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

void Catalogs::SetProperty(const std::string& name, std::string value) {
    State().properties[name] = std::move(value);
}

std::string Catalogs::Resolve(const std::string& internalId) {
    const auto begin = internalId.find('{');
    const auto end = internalId.find('}', begin);
    if (begin == std::string::npos || end == std::string::npos) return internalId;
    const auto found = State().properties.find(internalId.substr(begin + 1, end - begin - 1));
    if (found == State().properties.end()) return internalId;
    return internalId.substr(0, begin) + found->second + internalId.substr(end + 1);
}

std::vector<ContentLocationRef> Catalogs::Locate(const std::string& key, const Type* type) {
    std::vector<ContentLocationRef> found;
    for (const auto& locator : State().locators) {
        for (auto& location : locator->Locate(key, type)) {
            const bool isKnown = std::any_of(found.begin(), found.end(), [&](const auto& other) {
                return other->internalId == location->internalId && other->type == location->type;
            });
            if (!isKnown) found.push_back(std::move(location));
        }
    }
    return found;
}

Task<Ref<Object>> Catalogs::Load(const Type& type, std::string key, Progress progress) {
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

Task<Ref<Object>> Catalogs::Make(const Type& type, Bytes file, std::string address) {
    auto& state = State();
    const auto share = [&]() -> FrameShare& {
        if (state.share.frame != Time::FrameCount()) state.share = {Time::FrameCount()};
        return state.share;
    };
    while (share().seconds > state.secondsPerFrame) co_await wait::Yield();

    const auto begin = std::chrono::steady_clock::now();
    auto asset = AssetKind::Find(type)->Load(file, address);
    share().seconds += std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    co_return asset;
}
void Catalogs::SetSecondsPerFrame(double seconds) { State().secondsPerFrame = seconds; }

Task<Ref<Object>> Catalogs::LoadDependency(ContentLocationRef location, Progress progress) {
    auto& shared = State().shared;
    std::erase_if(shared, [](const auto& each) { return each.second->IsOver(); });
    const auto [place, isNew] = shared.try_emplace(location.get());
    if (isNew) place->second = std::make_shared<SharedLoad>(SharedLoad{location, {}, {}, {}});
    const auto load = place->second;
    if (load->asset) {
        if (progress) progress(1);
        co_return Ref<Object>::Share(load->asset);
    }
    if (progress) load->reports.push_back(std::move(progress));
    if (!load->running.IsCompleted()) co_return co_await load->running;
    const auto running = RunShared(load);
    if (!running.IsCompleted()) load->running = running;
    co_return co_await running;
}

void TellProgress(const std::function<void(float)>& report, float fraction) {
    try {
        report(fraction);
    } catch (...) {
        Log::Warning("A listener to a load failed: " + MessageOf(std::current_exception()));
    }
}

// Files

std::string FileLocator::FindFile(const std::string& address, const Type& type) const {
    const auto* kind = AssetKind::Find(type);
    if (!kind) return {};
    const auto& extensions = kind->Extensions();
    const auto given = Path::Extension(address);
    if (std::find(extensions.begin(), extensions.end(), given) != extensions.end() && HasFile(address))
        return address;
    for (const auto& extension : extensions) {
        if (HasFile(address + extension)) return address + extension;
    }
    return {};
}

std::vector<ContentLocationRef> FileLocator::Locate(const std::string& key, const Type* type) const {
    const auto sprite = SpriteAddress::Parse(key);
    const auto address = sprite ? std::string(sprite->sheet) : key;
    if (!Path::IsInside(address)) return {};

    std::vector<ContentLocationRef> locations;
    const auto& sceneObject = TypeOf<SceneObject>();
    if (((!type || type == &sceneObject) && TemplateInfo::Find(address)) ||
        (type == &sceneObject && HasFile(address + ".json"))) {
        ContentLocation location{key, address, c_templateProvider, &sceneObject, {}, {}};
        const auto layout = address + ".json";
        if (HasFile(layout)) SetLayout(location, layout);
        locations.push_back(std::make_shared<ContentLocation>(std::move(location)));
    }
    for (const auto* found : type ? std::vector{type} : AssetKind::Types()) {
        const auto file = FindFile(address, *found);
        if (file.empty()) continue;
        ContentLocation location{key, file, {}, found, {}, {}};
        SetFile(location);
        locations.push_back(std::make_shared<ContentLocation>(std::move(location)));
    }
    return locations;
}

std::vector<std::string> FileLocator::Keys() const {
    auto keys = Files();
    for (const auto* info : TemplateInfo::All()) keys.push_back(info->Address());
    return keys;
}

FolderLocator::FolderLocator(std::string folder, std::string id)
    : FileLocator(std::move(id)), _folder(std::move(folder)) {}

bool FolderLocator::HasFile(const std::string& path) const {
    return File::Exists(Path::Combine(_folder, path));
}

std::vector<std::string> FolderLocator::Files() const {
    auto files = Directory::GetFiles(_folder, "*", true);
    for (auto& file : files) file.erase(0, _folder.size() + (_folder.ends_with('/') ? 0 : 1));
    return files;
}

void FolderLocator::SetFile(ContentLocation& location) const {
    location.internalId = Path::Combine(_folder, location.internalId);
    location.provider = c_folderProvider;
}

Ref<Object> LoadBuiltIn(const std::string& path, const Type& type) {
    if (!Path::IsInside(path)) return nullptr;
    if (&type == &TypeOf<SceneObject>()) return MakePrototype(path);
    const auto locations = FolderLocator(Path::Combine(Folders::Content(), "builtin")).Locate(path, &type);
    if (locations.empty()) return nullptr;
    return AssetKind::Find(type)->Load(File::ReadAllBytes(locations.front()->internalId), path);
}

}  // namespace platform
