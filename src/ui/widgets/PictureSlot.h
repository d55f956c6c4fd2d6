#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/async/AsyncFlow.h"

namespace platform {
class Image;
class Sprite;
}  // namespace platform

namespace game::ui {

// The one loaded picture that an image shows at a time. It stays loaded while it is seen.
class PictureSlot {
public:
    using Show = std::function<void(Ref<Sprite>)>;  // none for a picture that doesn't exist

    PictureSlot();
    ~PictureSlot();
    PictureSlot(const PictureSlot&) = delete;

    // Shows the picture of an address when it has come; a picture that doesn't exist empties the image. Tells
    // whether there is one. A later request, or the token's end, ends this one with a cancellation, and its
    // picture is never seen.
    Task<bool> Load(Ptr<Image> image, std::string address, CancellationToken token);
    Task<bool> Load(Show show, std::string address, CancellationToken token);
    void Clear(const Ptr<Image>& image = nullptr);  // and stops what is still loading

    // An image without a picture isn't seen at all.
    static void Put(const Ptr<Image>& image, Ref<Sprite> sprite);

private:
    struct State;
    static Task<bool> LoadAndShow(std::shared_ptr<State> state, Show show, std::string address,
                                  CancellationToken token);

    std::shared_ptr<State> _state;
};

}  // namespace game::ui
