/*
 * Declares how the game plays, preloads and controls effects by name. Callers can work through the
 * interfaces, while EffectManager implements them and keeps the shared state: the listed effects,
 * the speeds, the asset cache and the scene root. Create makes an effect, and the Play calls also
 * start it. A derived manager has to supply AttachController, since the base one returns nothing
 * and no effect comes of that.
 */
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "assets/loader/ResourceContent.h"
#include "framework/core/Singleton.h"
#include "platform/collection/HashMap.h"
#include "platform/math/Color.h"
#include "ui/effects/EffectAssets.h"
#include "ui/effects/EffectSetup.h"

namespace game::ui {

struct IGlobalResourceSource;

// Plays effects by name. The task gives the effect, or none when it can't be made; the "forget" forms start
// it and tell nobody. Without a type an effect follows no game speed.
class IEffectPlayer {
public:
    using Target = std::optional<EffectTarget>;
    using SetupParam = std::optional<EffectSetupParam>;

    virtual ~IEffectPlayer() = default;

    // Where the target is at the moment.
    virtual Task<EffectInfoRef> PlayTarget(EffectType type, std::string effectName, Target target,
                                           SetupParam setupParam = {}, CancellationToken token = {}) = 0;
    // Below the parent, with which it moves.
    virtual Task<EffectInfoRef> PlayAttach(EffectType type, std::string effectPath, EffectTarget parent,
                                           SetupParam setupParam = {}, CancellationToken token = {}) = 0;
    // The position alone places the effect; the target is merely passed on to AttachController.
    // What is called a path here is handled like the name elsewhere, and MakeEffect turns it into
    // the asset path.
    virtual Task<EffectInfoRef> Play(EffectType type, std::string effectPath, Vector3 position,
                                     Target target = {}, SetupParam setupParam = {},
                                     CancellationToken token = {}) = 0;
    virtual Task<EffectInfoRef> Play(EffectType type, std::string effectPath, Vector3 position,
                                     Quaternion rotation, Target target = {}, SetupParam setupParam = {},
                                     CancellationToken token = {}) = 0;

    // For effects that nobody needs to stop or change later, since the caller gets no handle.
    virtual void PlayTargetForget(EffectType type, const std::string& effectName, const Target& target,
                                  const SetupParam& setupParam = {}, CancellationToken token = {}) = 0;
    virtual void PlayAttachForget(EffectType type, const std::string& effectPath, const EffectTarget& parent,
                                  const SetupParam& setupParam = {}, CancellationToken token = {}) = 0;
    virtual void PlayForget(EffectType type, const std::string& effectPath, const Vector3& position,
                            const Target& target = {}, const SetupParam& setupParam = {},
                            CancellationToken token = {}) = 0;
    virtual void PlayForget(EffectType type, const std::string& effectPath, const Vector3& position,
                            const Quaternion& rotation, const Target& target = {},
                            const SetupParam& setupParam = {}, CancellationToken token = {}) = 0;

    // Serves the calls without a type: it puts EffectType::None first and passes the rest on, so
    // arguments left out take the defaults of the virtual call. The values are moved because the
    // typed form takes its own.
    template <class... Args>
    Task<EffectInfoRef> PlayTarget(std::string effectName, Args... args) {
        return PlayTarget(EffectType::None, std::move(effectName), std::move(args)...);
    }
    template <class... Args>
    Task<EffectInfoRef> PlayAttach(std::string effectPath, Args... args) {
        return PlayAttach(EffectType::None, std::move(effectPath), std::move(args)...);
    }
    // One template serves both Play overloads; a Quaternion after the position picks the one with
    // a rotation. A bare {} can't be deduced for Args, so an empty target needs a type, such as
    // Target{}.
    template <class... Args>
    Task<EffectInfoRef> Play(std::string effectPath, Args... args) {
        return Play(EffectType::None, std::move(effectPath), std::move(args)...);
    }
    template <class... Args>
    void PlayTargetForget(const std::string& effectName, const Args&... args) {
        PlayTargetForget(EffectType::None, effectName, args...);
    }
    template <class... Args>
    void PlayAttachForget(const std::string& effectPath, const Args&... args) {
        PlayAttachForget(EffectType::None, effectPath, args...);
    }
    template <class... Args>
    void PlayForget(const std::string& effectPath, const Args&... args) {
        PlayForget(EffectType::None, effectPath, args...);
    }
};

struct IEffectPreLoader {
    virtual ~IEffectPreLoader() = default;
    // The provider and setup parameters stand beside the name because CreateFxParamPath takes them
    // too when it makes a path.
    virtual Task<EffectCacheReleaserRef> PreloadEffect(std::string effectName,
                                                       EffectProviderParam providerParam = {},
                                                       std::optional<EffectSetupParam> setupParam = {},
                                                       CancellationToken token = {},
                                                       int preloadCount = 1) = 0;
};

// Makes all effects, knows those that live, and sets their speed: that of the game's pause, that of their
// type and their own. Each kind of game brings a manager that says what drives an effect.
class EffectManager : public SingletonGO<EffectManager>,
                      public Implements<IEffectPlayer, IEffectPreLoader, IEffectCache> {
public:
    static constexpr const char* EffectResourcePath = "Prefabs/Effects/";
    static constexpr char MultiSplitSeparator = '|', DirectPathHeader = '$', PathReplaceKeyword = '{';
    static constexpr const char* EffectRootName = "Effects";
    static constexpr int PreloadSemaphoreSize = 3;  // at once

    static SingletonPolicy Declare() { return SingletonPolicy().NeedCreator().ResetOn("Reboot"); }

    Color EnvironmentParticleColor = Color::White;  // for the effects that take the stage's colour

    // Makes an effect that doesn't play yet; none when it can't be made.
    virtual Task<EffectInfoRef> Create(EffectType type, std::string effectName, Target target = {},
                                       SetupParam setupParam = {}, CancellationToken token = {});
    virtual Task<> Initialize(Ptr<IGlobalResourceSource> globalResourceSource) { co_return; }

    using IEffectPlayer::Play;
    using IEffectPlayer::PlayAttach;
    using IEffectPlayer::PlayAttachForget;
    using IEffectPlayer::PlayForget;
    using IEffectPlayer::PlayTarget;
    using IEffectPlayer::PlayTargetForget;
    // These overrides would hide the inherited templates of the same names; the using declarations
    // above keep the calls without a type usable on the manager itself. Defaults are repeated
    // because a call takes them from the static type, so they have to match those in
    // IEffectPlayer.
    Task<EffectInfoRef> PlayTarget(EffectType type, std::string effectName, Target target,
                                   SetupParam setupParam = {}, CancellationToken token = {}) override;
    Task<EffectInfoRef> PlayAttach(EffectType type, std::string effectPath, EffectTarget parent,
                                   SetupParam setupParam = {}, CancellationToken token = {}) override;
    // The Play forms all go through the virtual Create, so an override of that affects them
    // together.
    Task<EffectInfoRef> Play(EffectType type, std::string effectPath, Vector3 position, Target target = {},
                             SetupParam setupParam = {}, CancellationToken token = {}) override;
    Task<EffectInfoRef> Play(EffectType type, std::string effectPath, Vector3 position, Quaternion rotation,
                             Target target = {}, SetupParam setupParam = {},
                             CancellationToken token = {}) override;
    void PlayTargetForget(EffectType type, const std::string& effectName, const Target& target,
                          const SetupParam& setupParam = {}, CancellationToken token = {}) override;
    void PlayAttachForget(EffectType type, const std::string& effectPath, const EffectTarget& parent,
                          const SetupParam& setupParam = {}, CancellationToken token = {}) override;
    void PlayForget(EffectType type, const std::string& effectPath, const Vector3& position,
                    const Target& target = {}, const SetupParam& setupParam = {},
                    CancellationToken token = {}) override;
    void PlayForget(EffectType type, const std::string& effectPath, const Vector3& position,
                    const Quaternion& rotation, const Target& target = {}, const SetupParam& setupParam = {},
                    CancellationToken token = {}) override;

    // What lives.
    EffectInfoRef GetPlayingEffectInfo(const std::string& uniqueId) const;
    // Effects whose controller is gone or invalid are left out unless asked for. The order is that
    // of the hash map and means nothing.
    std::vector<EffectInfoRef> EnumerateEffect(bool includeInvalid = false) const;
    // True means that the id was listed, not that its controller was still there to be stopped.
    bool StopEffect(const std::string& uniqueId, bool immediate = false, bool deep = true);
    // Whether there was one.
    bool StopEffect(const std::vector<std::string>& uniqueIds, bool immediate = false, bool deep = true);
    // This and the next two reach whatever is listed, including effects that were created but not
    // played yet. ResumeAll is a plain Play on each, so it starts those as well.
    void StopAll(bool immediate = false);
    void PauseAll();
    void ResumeAll();

    float MasterSpeed() const { return _masterSpeed; }
    void SetMasterSpeed(float speed);
    std::optional<float> GetLayerSpeed(EffectType type) const;  // none for what is no type
    // False only when the type is out of range; an unchanged speed counts as success.
    bool SetLayerSpeed(EffectType type, float speed);
    // Pause and resume set the fixed speeds 0 and 1. A manager with other game speeds can override
    // them, and OnUpdateGameSpeed, which does nothing here.
    virtual void OnGamePause() { SetMasterSpeed(0); }
    virtual void OnGameResume() { SetMasterSpeed(1); }
    virtual void OnUpdateGameSpeed() {}

    // Below which effects without a parent lie. The second one begins anew.
    Ptr<SceneObject> GetEffectRoot();
    Ptr<SceneObject> SetupEffectRoot();

    // Forgets the effects, which end by themselves; with the cache also what was loaded.
    void Dispose(bool clearCache = false);

    // Assets, see EffectAssets.h. Empty when the effect has no path.
    std::string CreateFxParamPath(const std::string& effectName,
                                  const EffectProviderParam& providerParam = {},
                                  const SetupParam& setupParam = {}) const;
    static std::string CreateAssetPath(std::string_view path);
    std::string CreateFxPath(const std::string& effectName, const EffectProviderParam& providerParam = {},
                             const SetupParam& setupParam = {}) const;
    // Dispose calls this for each cached path from a copied list of keys, so the entry may be
    // erased meanwhile.
    void RemoveCache(const std::string& assetPath) override;

protected:
    // MakeEffect unpacks these by position, so their order counts. Without a Controller or a
    // Setupper the effect is given up; a missing Module isn't checked there.
    struct EffectParts {
        Ptr<IEffectController> Controller;
        Ptr<IEffectSetupper> Setupper;
        Ref<IEffectControlModule> Module;
    };
    virtual Ptr<IEffectControlProvider> ControlProvider() const { return nullptr; }
    // The step that a derived manager fills in. It gets the loaded root, the asset path and the
    // name as the caller gave it, and runs before PreSetupFunc. The empty result here makes
    // MakeEffect return null.
    virtual EffectParts AttachController(const Ptr<SceneObject>& root, const std::string& effectPath,
                                         const std::string& effectName, const Target& target,
                                         const EffectProviderParam& providerParam) {
        return {};
    }
    // An override must keep the ids distinct, because they are the keys of _playInfos and a
    // repeated one would replace the earlier entry.
    virtual std::string GenerateUniqueId();
    // Takes a provider parameter as well, which Create leaves empty. MakeEffect does the work;
    // this turns its failures into null.
    virtual Task<EffectInfoRef> CreateInternal(EffectType type, std::string effectName, Target target,
                                               SetupParam setupParam, EffectProviderParam providerParam,
                                               CancellationToken token);
    // Of a preload only the assets and ready instances, without a root.
    virtual Task<EffectCreateResult> CreateEffectObject(std::string effectPath, bool preload,
                                                        CancellationToken token, int instanceCount = 1);

    const Semaphore& PreloadSemaphore() const { return _preloadSemaphore; }
    void OnDestroyed() override;

private:
    using AssetRef = assets::ResourceContentRef<SceneObject>;
    using Placement = std::function<void(IEffectController&)>;

    Task<EffectInfoRef> MakeEffect(EffectType type, std::string effectName, Target target,
                                   SetupParam setupParam, EffectProviderParam providerParam,
                                   CancellationToken token);
    // The common end of the Play forms: create with the placement, start, then run PostAction.
    Task<EffectInfoRef> PlayPlaced(EffectType type, std::string effectName, Placement placement,
                                   Target target, SetupParam setupParam, CancellationToken token);
    // Reached through the callback that Setup receives. It clears the handle's controller as well
    // as the entry, so handles kept elsewhere see the end.
    void OnStopEffect(const std::string& uniqueId);

    struct EffectAsset;
    Task<std::vector<EffectAsset>> LoadAssets(std::string effectPath, bool preload, CancellationToken token,
                                              int instanceCount);
    void Keep(EffectAsset& entry, const AssetRef& loaded, int instanceCount);
    std::function<void()> AddCopy(const Ptr<IPoolItem>& source, const Ptr<SceneObject>& root) const;
    static Ptr<FxPoolItem> GetPoolItemOriginal(const AssetRef& asset);
    static void DisposeFxPool(const AssetRef& asset);

    HashMap<std::string, AssetRef> _assetCaches;  // none while a preload loads it
    // Entries come from MakeEffect and go in OnStopEffect or Dispose. The handles are shared with
    // callers and can outlive their entry.
    HashMap<std::string, EffectInfoRef> _playInfos;
    float _masterSpeed = 1;
    Ptr<SceneObject> _effectRoot;
    // Empty until a type gets a speed other than 1; from then on the table stays, even if all go
    // back to 1.
    std::optional<std::array<float, size_t(EffectType::_Max)>> _speedLayer;
    // Dispose doesn't reset it, so a forgotten effect that stops late can't hit the entry of a
    // newer one.
    int64_t _uniqueIdCounter = 0;
    Semaphore _preloadSemaphore{PreloadSemaphoreSize};
};

}  // namespace game::ui
