/*
 * Declares the component through which a story covers the picture with a colour and takes it away
 * again. Both calls pick an image by its layer's name and hand back a task that ends with the
 * fade.
 */
#pragma once

#include "platform/object/Implements.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "script/story/StoryPresenters.h"

namespace platform {
class Image;
}
namespace game::script {
class StoryTime;
}

namespace game::screens {

// Covers the stage, or all of the screen, with a colour.
class ScreenEffectPresenter final : public Implements<Component, script::IScreenEffectPresenter> {
public:
    void Inject(const Ptr<script::StoryTime>& time);

    Task<> Mask(std::string layer, Color color, float duration) override;
    Task<> Unmask(std::string layer, float duration) override;

private:
    Ptr<Image> MaskOf(const std::string& layer) const;
    // The bool tells Unmask whether it may switch the image off.
    static Task<bool> ChangeColor(Ptr<Image> mask, Color color, float duration);

    Serialized<Image> _graphicsMask{"graphicsMask"}, _screenMask{"screenMask"};
};

}  // namespace game::screens
