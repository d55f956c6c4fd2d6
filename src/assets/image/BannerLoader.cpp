/*
 * Fetches a picture by its path from a banner source and puts it on the raw image of the same
 * object. Both public loads go through the base class's Load, with the kind of picture passed as
 * an int that LoadImpl turns back into the enum. LoadImpl waits for the picture and gives its
 * holder to Show, which keeps it until another picture, Clear or the object's end. Inject has to
 * come before a load, since it sets the source.
 */
#include "assets/image/BannerLoader.h"

#include "platform/log/Log.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Layout.h"

namespace game::assets {

namespace {

const ComponentType<BannerLoader> s_bannerLoader;

}  // namespace

void BannerLoader::Inject(Ptr<IBannerSource> bannerSource,
                          Ptr<INoImageComponentProvider> noImageComponentProvider,
                          Ptr<LoadingIndicatorPool> loadingIndicatorPool) {
    Set(std::move(noImageComponentProvider), std::move(loadingIndicatorPool));
    _bannerSource = std::move(bannerSource);
}

void BannerLoader::LoadBanner(std::string path, ImageTransitionStrategy strategy, Action onSuccess,
                              Action onFailure) {
    Load(std::move(path), strategy, std::move(onSuccess), std::move(onFailure),
         static_cast<int>(BannerHostType::Banner));
}
void BannerLoader::LoadDungeonScreenshot(std::string path, ImageTransitionStrategy strategy, Action onSuccess,
                                         Action onFailure) {
    Load(std::move(path), strategy, std::move(onSuccess), std::move(onFailure),
         static_cast<int>(BannerHostType::DungeonScreenshot));
}

bool BannerLoader::IsInMemoryCached(const std::string& path) const {
    return _bannerSource && _bannerSource->IsInMemoryCached(path);
}

Ptr<RawImage> BannerLoader::FindImage() {
    if (!IsAlive()) return nullptr;
    if (!_image) {
        // The first find also blanks and hides an image without a default picture. While no raw
        // image is found, each call looks again.
        _image = GetComponent<RawImage>();
        if (_image && !_hasDefaultImage) {
            _image->SetTexture(nullptr);
            _image->SetEnabled(false);
        }
    }
    return _image;
}
Ptr<Graphic> BannerLoader::GetGraphic() { return FindImage(); }

void BannerLoader::ClearImage() {
    if (const auto image = FindImage()) image->SetTexture(nullptr);
}

Task<> BannerLoader::LoadImpl(CancellationToken token, std::string path, int context) {
    const auto image = FindImage();
    const auto shown = image ? image->GetTexture() : nullptr;
    // BannerManager names a texture after its path, so a match means that the wanted picture is
    // already on the image and nothing needs hiding or fetching.
    if (shown && !path.empty() && shown->name == path) co_return;
    if (image && !_hasDefaultImage) image->SetEnabled(false);
    const bool isScreenshot = static_cast<BannerHostType>(context) == BannerHostType::DungeonScreenshot;
    try {
        const auto banner = isScreenshot ? co_await _bannerSource->GetDungeonScreenshot(token, path)
                                         : co_await _bannerSource->GetBanner(token, path);
        if (!banner) throw InvalidOperationException("There are no banners any more");
        // The holder is made before the check, so when that throws or the path has changed, it is
        // destroyed with this scope and the retained banner stays.
        auto holder = std::make_shared<AssetHolder>(banner);
        token.ThrowIfCancellationRequested();
        if (IsLoaded(path)) Show(std::move(holder));  // else another one is wanted by now
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const Exception& error) {
        Log::Warning("Banner Load Failed. " + path + " : " + error.Message());
        throw;
    }
}

void BannerLoader::Show(AssetHolderRef banner) {
    _retainedBanner = std::move(banner);
    const auto image = FindImage();
    const auto texture = Cast<Texture>(_retainedBanner->Value());
    if (!image) return;
    image->SetTexture(texture);
    image->SetEnabled(true);
    // The height is checked because it divides: 800 by 200 gives a ratio of 4, and a height of 0
    // leaves the ratio as it was.
    if (_aspectRatioFitter && texture && texture->Height() > 0) {
        _aspectRatioFitter->SetRatio(static_cast<float>(texture->Width()) /
                                     static_cast<float>(texture->Height()));
    }
}

void BannerLoader::Clear() {
    if (const auto image = FindImage()) {
        image->SetTexture(nullptr);
        image->SetEnabled(false);
    }
    // Dropped after the image has let go of the texture, so the image does not show one that this
    // loader no longer claims.
    _retainedBanner = nullptr;
    BaseLoader::Clear();  // last: whoever hears of the end may load another one
}

void BannerLoader::OnDestroyed() {
    BaseLoader::OnDestroyed();
    _retainedBanner = nullptr;
}

}  // namespace game::assets
