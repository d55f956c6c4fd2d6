#pragma once

#include "assets/catalog/AddressableAssetManager.h"
#include "assets/image/BaseLoader.h"
#include "framework/async/Semaphore.h"

namespace platform {
class Image;
}

namespace game::assets {

// Shows a sprite of the content on the image of its object. Its loads run one after the other.
class SpriteLoader final : public BaseLoader {
public:
    void Inject(Ptr<IAssetSource> assetSource,
                Ptr<INoImageComponentProvider> noImageComponentProvider = nullptr,
                Ptr<LoadingIndicatorPool> loadingIndicatorPool = nullptr);

    void Clear() override;
    bool IsLoadedAsset(const std::string& path) const override {
        return _assetSource && _assetSource->IsLoaded(path);
    }

protected:
    Task<> LoadImpl(CancellationToken token, std::string path, int context) override;
    void ClearImage() override;
    Ptr<Graphic> GetGraphic() override;
    void OnCreated() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    Ptr<Image> FindImage();

    Ptr<IAssetSource> _assetSource;
    Ptr<Image> _image;
    AssetHolderRef _retainedSprite;
    Semaphore _loadSemaphore{1};
};

}  // namespace game::assets
