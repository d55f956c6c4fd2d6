/*
 * Loads a sprite from the asset source, keeps a holder on it and puts it on the Image of the same
 * object. Inject has to supply the source before the first load. BaseLoader drives the sequence
 * and calls back into LoadImpl, ClearImage and GetGraphic, which reach the Image through FindImage
 * and cope with its absence.
 */
#include "assets/image/SpriteLoader.h"

#include "platform/content/ContentErrors.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"

namespace game::assets {

namespace {

const ComponentType<SpriteLoader> s_spriteLoader;

}  // namespace

void SpriteLoader::Inject(Ptr<IAssetSource> assetSource,
                          Ptr<INoImageComponentProvider> noImageComponentProvider,
                          Ptr<LoadingIndicatorPool> loadingIndicatorPool) {
    Set(std::move(noImageComponentProvider), std::move(loadingIndicatorPool));
    _assetSource = std::move(assetSource);
}

void SpriteLoader::OnCreated() {
    if (const auto image = FindImage()) image->SetEnabled(false);
}

Ptr<Image> SpriteLoader::FindImage() {
    if (!IsAlive()) return nullptr;
    if (!_image) {
        _image = GetComponent<Image>();
        // Drops a sprite set beforehand, so that it isn't seen before the first load.
        if (_image) _image->SetSprite(nullptr);
    }
    return _image;
}
Ptr<Graphic> SpriteLoader::GetGraphic() { return FindImage(); }

void SpriteLoader::ClearImage() {
    if (const auto image = FindImage()) image->SetSprite(nullptr);
}

Task<> SpriteLoader::LoadImpl(CancellationToken token, std::string path, int) {
    // Held to the end of the method: a later load waits here until the one before it has ended.
    const auto turn = co_await _loadSemaphore.GetWaitSemaphoreAutoEntry(1, LoopTiming::Update, token);
    if (IsLoadedAsset(path)) co_await wait::Yield(LoopTiming::Update, token);
    const auto sprite = co_await _assetSource->GetAsset(DescribedType<Sprite>(), path, nullptr, token);
    if (!sprite) throw InvalidAssetKeyException("There is no sprite " + path);
    // Replacing the holder lets go of the previous sprite, so it happens after the new one was
    // found.
    _retainedSprite = std::make_shared<AssetHolder>(sprite);
    if (const auto image = FindImage()) {
        image->SetSprite(Ref<Sprite>::Share(Cast<Sprite>(_retainedSprite->Value())));
    }
}

void SpriteLoader::Clear() {
    if (const auto image = FindImage()) {
        image->SetSprite(nullptr);
        image->SetEnabled(false);
    }
    _retainedSprite = nullptr;
    BaseLoader::Clear();  // last: whoever hears of the end may load another one
}

void SpriteLoader::OnDisabled() {
    // A fade cut short by the disabling would otherwise leave the picture half transparent.
    if (_image) _image->SetAlpha(1);
}

void SpriteLoader::OnDestroyed() {
    BaseLoader::OnDestroyed();
    _retainedSprite = nullptr;
}

}  // namespace game::assets
