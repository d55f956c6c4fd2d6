#include "ui/widgets/PictureSlot.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/ui/Image.h"

namespace game::ui {

struct PictureSlot::State {
    AsyncFlow::CancellableTaskTokenSource latest;
    assets::ResourceContentRef<Sprite> picture;
};

PictureSlot::PictureSlot() : _state(std::make_shared<State>()) {}
PictureSlot::~PictureSlot() { _state->latest.Cancel(); }

Task<bool> PictureSlot::Load(Ptr<Image> image, std::string address, CancellationToken token) {
    return AsyncFlow::CancellableTask<bool>(
        _state->latest,
        [state = _state, image, address](CancellationToken latest) {
            return Show(state, image, address, latest);
        },
        token);
}

Task<bool> PictureSlot::Show(std::shared_ptr<State> state, Ptr<Image> image, std::string address,
                             CancellationToken token) {
    auto picture = co_await assets::ResourceLoader::GetAsset<Sprite>(address, token);
    token.ThrowIfCancellationRequested();
    const auto sprite = picture ? picture->GetOriginal(assets::HolderCollectionType::NoCollection) : nullptr;
    if (image) image->SetSprite(Ref<Sprite>::Share(sprite));
    state->picture = std::move(picture);
    co_return static_cast<bool>(sprite);
}

void PictureSlot::Clear(const Ptr<Image>& image) {
    _state->latest.Cancel();
    if (image) image->SetSprite(nullptr);
    _state->picture = nullptr;
}

}  // namespace game::ui
