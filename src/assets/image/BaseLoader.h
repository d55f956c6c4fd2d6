#pragma once

#include "assets/image/ImageTransition.h"
#include "assets/image/LoadingIndicatorPool.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
}

namespace game::assets {

struct IAssetSource;

// Stands in for a picture that could not be loaded.
class NoImageComponent final : public Component {
public:
    void ShowNoImage() { GetSceneObject()->SetActive(true); }
    void HideNoImage() { GetSceneObject()->SetActive(false); }
    void SetNoImagePathText(const std::string& path);

private:
    Serialized<Label> _debugImagePathText{"debugImagePathText", Optional};
};

// Where loaders without a template of their own get it from; each makes a copy.
struct INoImageComponentProvider {
    virtual ~INoImageComponentProvider() = default;
    virtual Ptr<NoImageComponent> ProvideNoImageComponent() = 0;
};

// Hands out one original, made from a template at the first request.
class DefaultNoImageComponentProvider final : public Object, public Implements<INoImageComponentProvider> {
public:
    explicit DefaultNoImageComponentProvider(std::string address) : _address(std::move(address)) {}
    Ptr<NoImageComponent> ProvideNoImageComponent() override;

private:
    std::string _address;
    Ptr<NoImageComponent> _noImageComponent;
};

// Fills the picture of its object by a path. It keeps exactly one count, on what it shows. The path that was
// asked for last decides what is seen, in whatever order the loads end.
class BaseLoader : public CancellationComponent {
public:
    using Action = std::function<void()>;

    // One of the two actions is called, once. A path that was asked for last counts as there, until Clear.
    void Load(std::string path, ImageTransitionStrategy strategy = ImageTransitionStrategy::Default,
              Action onSuccess = nullptr, Action onFailure = nullptr, int context = 0);
    // False when it failed; only a cancellation throws.
    Task<bool> LoadAsync(CancellationToken token, std::string path, ImageTransitionStrategy strategy,
                         Action onFailure = nullptr, int context = 0);
    virtual void Clear();  // also ends what is still loading

    const std::string& LoadedAssetPath() const { return _loadedAssetPath; }
    bool IsLoaded(const std::string& path) const { return _loadedAssetPath == path; }
    virtual bool IsLoadedAsset(const std::string& path) const = 0;  // it is in memory

    void Set(Ptr<INoImageComponentProvider> noImageComponentProvider,
             Ptr<LoadingIndicatorPool> loadingIndicatorPool);

protected:
    virtual Task<> LoadImpl(CancellationToken token, std::string path, int context) = 0;
    virtual void ClearImage() = 0;
    virtual Ptr<Graphic> GetGraphic() = 0;  // none once it is destroyed
    virtual bool IsIndicatorWanted() const { return true; }

    void OnDestroyed() override;

private:
    class Indicator;
    Task<> Start(std::string path, ImageTransitionStrategy strategy, Action onSuccess, Action onFailure,
                 int context);
    void ShowNoImage();
    void HideNoImage();

    Serialized<NoImageComponent> _noImageComponentTemplate{"NoImageComponentTemplate", Optional};
    Ptr<INoImageComponentProvider> _noImageComponentProvider;
    Ptr<LoadingIndicatorPool> _loadingIndicatorPool;
    std::string _loadedAssetPath;
    Ptr<NoImageComponent> _noImageComponent;
    ImageTransition _imageTransition;
    CancellationTokenSource _cleared;
};

}  // namespace game::assets
