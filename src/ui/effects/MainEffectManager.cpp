/*
 * Turns effect names into effects, with the table deciding the path, the bound effects and the
 * module that steers each. Initialize loads the table into the provider. Create then makes the
 * named effect and, through BindsOf, its bound ones, level by level, and ties them together.
 * Preload walks the same tree but loads assets and gathers their releasers. CreateEffectObject and
 * AttachController treat paths with the builtin prefix apart.
 */
#include "ui/effects/MainEffectManager.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/async/ExceptionHelper.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/settings/EffectNames.h"
#include "platform/template/Template.h"
#include "platform/text/Format.h"
#include "ui/effects/EffectPlayControl.h"
#include "ui/effects/PostEffectControllers.h"

namespace game::ui {

static const ComponentType<MainEffectManager> s_mainEffectManager;

static bool IsBuiltin(const std::string& path) { return path.starts_with(EffectResources::Builtin_Prefix); }

// ---- The table

EffectControlProvider_PlayInfo::EffectControlProvider_PlayInfo(const Ref<EffectPlayInfoList>& infoList) {
    if (!infoList) return;
    // Each stored pointer shares ownership of this one holder while pointing at a single entry, so
    // whoever keeps an entry keeps the whole list. Of two entries with the same name the later
    // wins.
    const auto list = std::make_shared<Ref<EffectPlayInfoList>>(infoList);
    for (const auto& info : infoList->List) _infos[info.Name] = PlayInfoRef(list, &info);
}

auto EffectControlProvider_PlayInfo::GetPlayInfo(const std::string& name) const -> PlayInfoRef {
    const auto found = _infos.find(name);
    return found == _infos.end() ? nullptr : found->second;
}

Ref<IEffectControlModule> EffectControlProvider_PlayInfo::CreateModule(
    const std::string& effectName, const Ptr<IEffectController>& controller,
    const std::optional<EffectTarget>& target, const EffectProviderParam& providerParam) {
    const auto info = GetPlayInfo(effectName);
    if (!info) return nullptr;
    // The cast checks nothing: a parameter that isn't a BindInfo would be read as one. A null
    // parameter stays null and means the effect isn't bound.
    return New<EffectControlModule_PlayInfo>(info, std::static_pointer_cast<const BindInfo>(providerParam),
                                             controller, target);
}

std::optional<std::string> EffectControlProvider_PlayInfo::GetEffectPath(
    const std::string& effectName, const EffectProviderParam& providerParam) {
    const auto bind = std::static_pointer_cast<const BindInfo>(providerParam);
    // The bind's path comes first, then the entry's, and a name outside the table is its own path.
    // An entry without a path yields an empty string, not its name.
    if (bind && !bind->OverrideInfo.Path.empty()) return bind->OverrideInfo.Path;
    const auto info = GetPlayInfo(effectName);
    return info ? info->Path : effectName;
}

Task<> MainEffectManager::Initialize(Ptr<IGlobalResourceSource>) {
    const auto table = co_await assets::ResourceLoader::GetAsset<EffectPlayInfoList>(
        EffectResources::PlayInfoList, GetCancellationToken());
    const auto list = table ? table->GetOriginal(assets::HolderCollectionType::NoCollection) : nullptr;
    // Until this has run, BindsOf finds no binds and AttachController gives no module.
    _controlProvider = New<EffectControlProvider_PlayInfo>(Ref<EffectPlayInfoList>::Share(list));
    _rc_PreloadInfoList = co_await assets::ResourceLoader::GetAsset<EffectPreloadInfoList>(
        EffectResources::PreloadInfoList, GetCancellationToken());
}

// ---- Effects with others bound to them

auto MainEffectManager::BindsOf(const std::string& effectName) const -> std::vector<BindInfoRef> {
    const auto info = _controlProvider ? _controlProvider->GetPlayInfo(effectName) : nullptr;
    std::vector<BindInfoRef> binds;
    if (!info) return binds;
    for (const auto& bind : info->Binds) binds.emplace_back(info, &bind);
    return binds;
}

static std::string ArgumentOf(const std::string& pattern, const std::vector<std::string>& arguments) {
    try {
        return FormatWith(pattern, std::vector<FormatArgument>(arguments.begin(), arguments.end()));
    } catch (const Exception&) {
        // A pattern that can't be filled becomes an empty argument instead of stopping the whole
        // creation.
        return {};
    }
}

auto MainEffectManager::CreateBindSetupParam(const BindInfo& bind, const SetupParam& setupParam)
    -> SetupParam {
    if (bind.PathParamBindInfos.empty()) return setupParam;
    EffectSetupParam param = setupParam.value_or(EffectSetupParam());
    // The old arguments are dropped here, so the patterns below read them from setupParam. With
    // the argument "fire" the pattern "{0}_big" gives "fire_big"; without a setupParam it is
    // passed on as it stands. PostAction and PreSetupFunc go to the bound effect unchanged.
    param.PathFormatParams.clear();
    for (const auto& pattern : bind.PathParamBindInfos)
        param.PathFormatParams.push_back(setupParam ? ArgumentOf(pattern, setupParam->PathFormatParams)
                                                    : pattern);
    return param;
}

Task<EffectInfoRef> MainEffectManager::Create(EffectType type, std::string effectName, Target target,
                                              SetupParam setupParam, CancellationToken token) {
    return NestableCreate(type, std::move(effectName), std::move(target), std::move(setupParam), nullptr, 0,
                          std::move(token));
}

Task<EffectInfoRef> MainEffectManager::NestableCreate(EffectType type, std::string effectName, Target target,
                                                      SetupParam setupParam, EffectProviderParam bind,
                                                      int nestCount, CancellationToken token) {
    // An entry that binds itself, directly or by way of others, would never end without this
    // limit.
    if (nestCount > BindNestMax) co_return nullptr;
    std::vector<Task<EffectInfoRef>> making{
        CreateInternal(type, effectName, target, setupParam, bind, token)};
    for (const auto& each : BindsOf(effectName)) {
        // The count rises from one sibling to the next as well as with depth: with BindNestMax at
        // 10, the top effect's eleventh bind gets 11 and yields nothing.
        making.push_back(NestableCreate(type, each->Name, target, CreateBindSetupParam(*each, setupParam),
                                        each, ++nestCount, token));
    }
    EffectInfoRef first;
    for (const auto& info : co_await wait::All(std::move(making))) {
        // The first result that isn't null leads and the others are bound to it, so an effect
        // whose own part is missing still returns its bound ones. Binding is tested before first
        // is set, or the leader would be bound to itself.
        if (first && info) first->BindEffect(info);
        if (!first) first = info;
    }
    co_return first;
}

// ---- Preloads

class ReleaserOfAll final : public IEffectCacheReleaser {
public:
    explicit ReleaserOfAll(std::vector<EffectCacheReleaserRef> releasers)
        : _releasers(std::move(releasers)) {}
    void Release() override {
        // The list is emptied before the loop, so a second call releases nothing again.
        for (const auto& releaser : std::exchange(_releasers, {})) releaser->Release();
    }

private:
    std::vector<EffectCacheReleaserRef> _releasers;
};

Task<EffectCacheReleaserRef> MainEffectManager::PreloadEffect(std::string effectName,
                                                              EffectProviderParam providerParam,
                                                              std::optional<EffectSetupParam> setupParam,
                                                              CancellationToken token, int preloadCount) {
    const auto releasers = std::make_shared<std::vector<EffectCacheReleaserRef>>();
    co_await Preload(std::move(effectName), std::move(providerParam), std::move(setupParam), 0, token,
                     preloadCount, releasers);
    co_return std::make_shared<ReleaserOfAll>(std::move(*releasers));
}

// What can't be loaded now is missed when it is played.
Task<> MainEffectManager::Preload(std::string effectName, EffectProviderParam bind, SetupParam setupParam,
                                  int nestCount, CancellationToken token, int preloadCount,
                                  std::shared_ptr<std::vector<EffectCacheReleaserRef>> releasers) {
    if (nestCount > BindNestMax || effectName.empty()) co_return;
    const std::string path = CreateFxParamPath(effectName, bind, setupParam);
    if (!path.empty()) {
        // The entry ends with this block, before the binds are preloaded. They wait for entries of
        // the same semaphore, and holding this one meanwhile could block them for good.
        const auto entry =
            co_await PreloadSemaphore().GetWaitSemaphoreAutoEntry(1, LoopTiming::Update, token);
        const auto loading = CreateEffectObject(path, true, token, preloadCount);
        // The failure is caught as a value: a fatal one is thrown on, any other leaves out this
        // asset and its releaser, and the binds still get their turn.
        const auto failure = co_await wait::Outcome(wait::WithoutResult(loading));
        if (failure && !ExceptionHelper::IsFatalException(failure)) std::rethrow_exception(failure);
        if (!failure) releasers->push_back(loading.GetResult().CacheReleaser);
    }
    for (const auto& each : BindsOf(effectName)) {
        co_await Preload(each->Name, each, CreateBindSetupParam(*each, setupParam), ++nestCount, token,
                         preloadCount, releasers);
    }
}

// ---- Their objects

Task<EffectCreateResult> MainEffectManager::CreateEffectObject(std::string effectPath, bool preload,
                                                               CancellationToken token, int instanceCount) {
    if (!IsBuiltin(effectPath))
        return EffectManager::CreateEffectObject(std::move(effectPath), preload, std::move(token),
                                                 instanceCount);
    EffectCreateResult result;
    // A builtin effect isn't loaded: it gets a new object named after its path, and a preload
    // makes none. instanceCount plays no part.
    result.LoadCount = 1;
    if (!preload) result.EffectRoot = SceneObject::Create(effectPath);
    return Task<EffectCreateResult>::FromResult(std::move(result));
}

static Ptr<EffectController> AddController(SceneObject& root, const std::string& path) {
    if (!IsBuiltin(path)) return root.AddComponent<EffectController>();
    if (path == EffectResources::Builtin_DoF) return root.AddComponent<DoFEffectController>();
    if (path == EffectResources::Builtin_RadialBlur) return root.AddComponent<RadialBlurEffectController>();
    if (path == EffectResources::Builtin_UIRadialBlur)
        return root.AddComponent<UIRadialBlurEffectController>();
    if (path == EffectResources::Builtin_UIBlur) return root.AddComponent<UIBlurEffectController>();
    if (path == EffectResources::Builtin_SimplePostEffects)
        return root.AddComponent<SimplePostEffectsController>();
    // A path with the prefix but no branch above ends here, and AttachController then returns
    // empty parts; a new builtin effect needs its own branch.
    return nullptr;
}

auto MainEffectManager::AttachController(const Ptr<SceneObject>& root, const std::string& effectPath,
                                         const std::string& effectName, const Target& target,
                                         const EffectProviderParam& providerParam) -> EffectParts {
    const auto controller = AddController(*root, effectPath);
    if (!controller) return {};
    root->GetOrAddComponent<EffectSeController>();
    const auto module = _controlProvider
                            ? _controlProvider->CreateModule(effectName, controller, target, providerParam)
                            : nullptr;
    return {controller, controller, module};
}

void MainEffectManager::OnUpdateGameSpeed() {
    // Without a scene manager the layer keeps the speed it had.
    if (const auto scenes = GameSceneManager::GetInstance())
        SetLayerSpeed(EffectType::Game, scenes->GameSpeed());
}

}  // namespace game::ui
