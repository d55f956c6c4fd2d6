/*
 * Declares a loader that shows two kinds of pictures on one raw image and holds on to the one it
 * shows. The public load methods pick the kind and LoadImpl does the fetching, while the other
 * overrides give the base class its graphic, its way of clearing and its answer about the loading
 * indicator.
 */
#pragma once

#include "assets/image/BannerManager.h"
#include "assets/image/BaseLoader.h"

namespace platform {
class AspectFitter;
class RawImage;
}  // namespace platform

namespace game::assets {

// Shows a banner or a dungeon's screenshot on the raw image of its object.
class BannerLoader final : public BaseLoader {
public:
    // Travels through the base class as the int context of LoadImpl, so a further kind needs a
    // case there too.
    enum class BannerHostType { Banner, DungeonScreenshot };

    void Inject(Ptr<IBannerSource> bannerSource,
                Ptr<INoImageComponentProvider> noImageComponentProvider = nullptr,
                Ptr<LoadingIndicatorPool> loadingIndicatorPool = nullptr);

    void LoadBanner(std::string path, ImageTransitionStrategy strategy = ImageTransitionStrategy::Default,
                    Action onSuccess = nullptr, Action onFailure = nullptr);
    void LoadDungeonScreenshot(std::string path,
                               ImageTransitionStrategy strategy = ImageTransitionStrategy::Default,
                               Action onSuccess = nullptr, Action onFailure = nullptr);
    void Clear() override;
    bool IsInMemoryCached(const std::string& path) const;
    bool IsLoadedAsset(const std::string& path) const override { return IsInMemoryCached(path); }

protected:
    Task<> LoadImpl(CancellationToken token, std::string path, int context) override;
    void ClearImage() override;
    Ptr<Graphic> GetGraphic() override;
    // A picture still in memory needs no download, so no indicator is asked for.
    bool IsIndicatorWanted() const override { return !IsInMemoryCached(LoadedAssetPath()); }
    void OnDestroyed() override;

private:
    Ptr<RawImage> FindImage();
    void Show(AssetHolderRef banner);

    Serialized<bool> _hasDefaultImage{
        "hasDefaultImage"};  // what the template shows stays until a banner is there
    Serialized<AspectFitter> _aspectRatioFitter{"aspectRatioFitter", Optional};
    Ptr<IBannerSource> _bannerSource;
    Ptr<RawImage> _image;
    // Replaced by Show, dropped by Clear and OnDestroyed.
    AssetHolderRef _retainedBanner;
};

}  // namespace game::assets
