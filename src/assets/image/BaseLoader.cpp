#include "assets/image/BaseLoader.h"

#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"

namespace game::assets {

namespace {

const ComponentType<NoImageComponent> s_noImageComponent;

}  // namespace

void NoImageComponent::SetNoImagePathText(const std::string& path) {
    if (_debugImagePathText) _debugImagePathText->SetText(path);
}

Ptr<NoImageComponent> DefaultNoImageComponentProvider::ProvideNoImageComponent() {
    if (!_noImageComponent) _noImageComponent = Instantiate<NoImageComponent>(_address, nullptr, false);
    return _noImageComponent;
}

// An indicator that stands on the loader for the time of a load.
class BaseLoader::Indicator {
public:
    // Keeps its own pointer to the pool, so the indicator goes back where it came from even if Set
    // changes the loader's pool meanwhile.
    Indicator(BaseLoader& loader, bool isWanted) : _pool(loader._loadingIndicatorPool) {
        if (!isWanted || !_pool) return;
        _object = _pool->DequeueReusableIndicator();
        if (_object) _object->SetParent(loader.GetSceneObject(), false);
    }
    ~Indicator() {
        if (_pool && _object) _pool->EnqueueReusableIndicator(_object);
    }

private:
    Ptr<LoadingIndicatorPool> _pool;
    Ptr<SceneObject> _object;
};

void BaseLoader::Set(Ptr<INoImageComponentProvider> noImageComponentProvider,
                     Ptr<LoadingIndicatorPool> loadingIndicatorPool) {
    _noImageComponentProvider = std::move(noImageComponentProvider);
    _loadingIndicatorPool = std::move(loadingIndicatorPool);
}

void BaseLoader::Load(std::string path, ImageTransitionStrategy strategy, Action onSuccess, Action onFailure,
                      int context) {
    if (!IsAlive()) {
        if (onFailure) onFailure();
    } else if (IsLoaded(path)) {
        if (onSuccess) onSuccess();
    } else {
        Start(std::move(path), strategy, std::move(onSuccess), std::move(onFailure), context).Forget();
    }
}

Task<> BaseLoader::Start(std::string path, ImageTransitionStrategy strategy, Action onSuccess,
                         Action onFailure, int context) {
    // A cancellation comes out of this line as an exception, after LoadAsync has called onFailure,
    // so onSuccess is skipped.
    const bool isLoaded = co_await LoadAsync({}, std::move(path), strategy, std::move(onFailure), context);
    if (isLoaded && onSuccess) onSuccess();
}

Task<bool> BaseLoader::LoadAsync(CancellationToken token, std::string path, ImageTransitionStrategy strategy,
                                 Action onFailure, int context) {
    if (!IsAlive() || IsLoaded(path)) co_return true;
    // Noted before the first wait, so that a newer call can replace it. With "b" asked for while
    // "a" loads, IsLoaded("a") is false when "a" ends.
    _loadedAssetPath = path;
    const auto linked = CancellationTokenSource::Linked({_cleared.Token(), GetCancellationToken(), token});
    // Asked before the load, which may itself bring the asset into memory.
    const bool isInMemory = IsLoadedAsset(path);
    const auto behavior = ImageTransition::GetBehavior(strategy, isInMemory);
    const Indicator indicator(*this, behavior.IsLoadingIndicator && IsIndicatorWanted());
    _imageTransition.PrepareTransition(GetGraphic(), strategy, isInMemory);
    try {
        co_await LoadImpl(linked.Token(), path, context);
        // LoadImpl may end normally although Clear came during its last step.
        linked.Token().ThrowIfCancellationRequested();
    } catch (const OperationCanceledException&) {
        if (onFailure) onFailure();
        throw;
    } catch (const Exception& error) {
        Log::Warning("Failed to load: " + path + " : " + error.Message());
        if (IsLoaded(path)) {
            ClearImage();
            ShowNoImage();
        }
        if (onFailure) onFailure();
        co_return false;
    }
    if (IsLoaded(path)) {
        _imageTransition.StartTransition();
        HideNoImage();
    }
    co_return true;
}

void BaseLoader::Clear() {
    _loadedAssetPath.clear();
    // The new source is in place before the old one is cancelled: a callback run by Cancel may
    // start another load, which must not get a cancelled token.
    std::exchange(_cleared, CancellationTokenSource()).Cancel();
}

void BaseLoader::ShowNoImage() {
    const auto image = GetGraphic();
    if (!image) return;
    // The copy is made at the first failure and kept; the loader's own template goes before the
    // provider.
    if (!_noImageComponent) {
        Ptr<NoImageComponent> original = _noImageComponentTemplate;
        if (!original && _noImageComponentProvider)
            original = _noImageComponentProvider->ProvideNoImageComponent();
        if (original) {
            _noImageComponent =
                Clone(*original->GetSceneObject(), image->GetSceneObject())->GetComponent<NoImageComponent>();
        }
    }
    if (_noImageComponent) {
        _noImageComponent->ShowNoImage();
#ifndef NDEBUG
        _noImageComponent->SetNoImagePathText(_loadedAssetPath);
#endif
    }
    image->SetEnabled(static_cast<bool>(_noImageComponent));
}

void BaseLoader::HideNoImage() {
    if (_noImageComponent) _noImageComponent->HideNoImage();
}

void BaseLoader::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    _imageTransition.Stop();
    _cleared.Cancel();
}

}  // namespace game::assets
