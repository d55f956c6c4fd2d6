/*
 * Loads a sprite for an image and keeps hold of it while it is shown. Each load goes through one
 * token source, so a newer request or Clear cancels the one before.
 */
#include "ui/widgets/PictureSlot.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/ui/Image.h"

namespace game::ui {

// Running loads share this, so it can outlive the slot that started them.
struct PictureSlot::State {
    AsyncFlow::CancellableTaskTokenSource latest;
    assets::ResourceContentRef<Sprite> picture;
};

PictureSlot::PictureSlot() : _state(std::make_shared<State>()) {}
PictureSlot::~PictureSlot() { _state->latest.Cancel(); }

void PictureSlot::Put(const Ptr<Image>& image, Ref<Sprite> sprite) {
    if (!image) return;
    image->SetEnabled(static_cast<bool>(sprite));
    image->SetSprite(std::move(sprite));
}

Task<bool> PictureSlot::Load(Ptr<Image> image, std::string address, CancellationToken token) {
    return Load([image](Ref<Sprite> sprite) { Put(image, std::move(sprite)); }, std::move(address),
                std::move(token));
}

Task<bool> PictureSlot::Load(Show show, std::string address, CancellationToken token) {
    return AsyncFlow::CancellableTask<bool>(
        _state->latest,
        [state = _state, show = std::move(show), address](CancellationToken latest) {
            return LoadAndShow(state, show, address, latest);
        },
        token);
}

Task<bool> PictureSlot::LoadAndShow(std::shared_ptr<State> state, Show show, std::string address,
                                    CancellationToken token) {
    auto picture = co_await assets::ResourceLoader::GetAsset<Sprite>(address, token);
    // The load may have been overtaken while it waited; without this check an old picture could
    // replace a newer one.
    token.ThrowIfCancellationRequested();
    const auto sprite = picture ? picture->GetOriginal(assets::HolderCollectionType::NoCollection) : nullptr;
    show(Ref<Sprite>::Share(sprite));
    // The previous picture is let go only now, after the new one is shown, so the image never
    // shows a released sprite.
    state->picture = std::move(picture);
    co_return static_cast<bool>(sprite);
}

void PictureSlot::Clear(const Ptr<Image>& image) {
    // Cancelled first, or a late load could fill the image again.
    _state->latest.Cancel();
    Put(image, nullptr);
    _state->picture = nullptr;
}

}  // namespace game::ui
