#pragma once

#include <map>

#include "ui/effects/EffectManager.h"
#include "ui/effects/EffectPlayInfo.h"

namespace game::ui {

// Knows the effects of the table by their names. A name that isn't there is an asset's path.
class EffectControlProvider_PlayInfo final : public Object, public Implements<IEffectControlProvider> {
public:
    using PlayInfoRef = std::shared_ptr<const EffectPlayInfo>;

    explicit EffectControlProvider_PlayInfo(const Ref<EffectPlayInfoList>& infoList);

    PlayInfoRef GetPlayInfo(const std::string& name) const;  // none when it isn't there
    // The parameter is the BindInfo of a bound effect.
    Ref<IEffectControlModule> CreateModule(const std::string& effectName,
                                           const Ptr<IEffectController>& controller,
                                           const std::optional<EffectTarget>& target,
                                           const EffectProviderParam& providerParam) override;
    std::optional<std::string> GetEffectPath(const std::string& effectName,
                                             const EffectProviderParam& providerParam) override;

private:
    std::map<std::string, PlayInfoRef, std::less<>> _infos;
};

// The game's effects: those of the table with all that belongs to them, and those over the whole picture,
// whose names begin with "@".
class MainEffectManager final : public EffectManager {
public:
    int BindNestMax = 10;  // so many bound effects are made at most

    Task<> Initialize(Ptr<IGlobalResourceSource> globalResourceSource) override;
    Task<EffectInfoRef> Create(EffectType type, std::string effectName, Target target = {},
                               SetupParam setupParam = {}, CancellationToken token = {}) override;
    Task<EffectCacheReleaserRef> PreloadEffect(std::string effectName, EffectProviderParam providerParam = {},
                                               std::optional<EffectSetupParam> setupParam = {},
                                               CancellationToken token = {}, int preloadCount = 1) override;
    void OnUpdateGameSpeed() override;

protected:
    Ptr<IEffectControlProvider> ControlProvider() const override { return _controlProvider; }
    EffectParts AttachController(const Ptr<SceneObject>& root, const std::string& effectPath,
                                 const std::string& effectName, const Target& target,
                                 const EffectProviderParam& providerParam) override;
    Task<EffectCreateResult> CreateEffectObject(std::string effectPath, bool preload, CancellationToken token,
                                                int instanceCount = 1) override;

private:
    using BindInfoRef = std::shared_ptr<const BindInfo>;

    std::vector<BindInfoRef> BindsOf(const std::string& effectName) const;
    static SetupParam CreateBindSetupParam(const BindInfo& bind, const SetupParam& setupParam);
    Task<EffectInfoRef> NestableCreate(EffectType type, std::string effectName, Target target,
                                       SetupParam setupParam, EffectProviderParam bind, int nestCount,
                                       CancellationToken token);
    Task<> Preload(std::string effectName, EffectProviderParam bind, SetupParam setupParam, int nestCount,
                   CancellationToken token, int preloadCount,
                   std::shared_ptr<std::vector<EffectCacheReleaserRef>> releasers);

    Ref<EffectControlProvider_PlayInfo> _controlProvider;
    assets::ResourceContentRef<EffectPreloadInfoList> _rc_PreloadInfoList;  // only kept loaded
};

}  // namespace game::ui
