/*
 * Fades two coloured images over the story in and out. Inject makes both clear and inactive and
 * ties their tweens to the story's time, so it comes before the first fade. Mask switches an image
 * on before its colour changes; Unmask switches it off after.
 */
#include "screens/story/ScreenEffectPresenter.h"

#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "script/story/StoryMotions.h"

namespace game::screens {

static const ComponentType<ScreenEffectPresenter> s_screenEffectPresenter;

void ScreenEffectPresenter::Inject(const Ptr<script::StoryTime>& time) {
    for (const auto& mask : {Ptr<Image>(_graphicsMask), Ptr<Image>(_screenMask)}) {
        mask->SetColor(Color::Clear);
        mask->GetSceneObject()->SetActive(false);
        script::Tweener::Of(*mask)->SetContextTime(time);
    }
}

Ptr<Image> ScreenEffectPresenter::MaskOf(const std::string& layer) const {
    // Any name but "graphics" gives the screen's mask, an empty one too.
    return layer == "graphics" ? _graphicsMask : _screenMask;
}
Task<bool> ScreenEffectPresenter::ChangeColor(Ptr<Image> mask, Color color, float duration) {
    // Begins at the colour the mask has now, so a fade started halfway through another goes on
    // without a jump.
    return script::Tweener::Of(*mask)->Change("color", mask->GetColor(), color, duration,
                                              [mask](const Color& value) { mask->SetColor(value); });
}

Task<> ScreenEffectPresenter::Mask(std::string layer, Color color, float duration) {
    const auto mask = MaskOf(layer);
    mask->GetSceneObject()->SetActive(true);
    if (mask->Alpha() == 0) mask->SetColor(color.WithAlpha(0));  // only the cover fades in, not its colour
    return wait::WithoutResult(ChangeColor(mask, color, duration));
}
Task<> ScreenEffectPresenter::Unmask(std::string layer, float duration) {
    const auto mask = MaskOf(layer);
    // On false the image stays active.
    if (co_await ChangeColor(mask, mask->GetColor().WithAlpha(0), duration))
        mask->GetSceneObject()->SetActive(false);
}

}  // namespace game::screens
