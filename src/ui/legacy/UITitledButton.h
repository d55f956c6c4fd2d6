#pragma once

#include "framework/Platform.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"

namespace game::ui::legacy {

// How a title or an ornament follows the button's state.
ENUM(TitleColorTransition, UseTargetGraphicsColorTint = 0, None = 1, ColorTint = 2);

// A button with a title, which is tinted along with it.
class UITitledButton : public Button {
public:
    Ptr<Label> TitleText();
    void SetTitle(const std::string& title);

protected:
    void ShowState(SelectionState state, bool isInstant) override;

private:
    void Tint(Graphic& graphic, const Color& color, bool isInstant) const;

    Serialized<Label> _titleText{"titleText", Optional};
    Serialized<TitleColorTransition> _titleColorTransition{"titleColorTransition"};
    Serialized<Color> _titleDisableTintColor{"titleDisableTintColor", Color{0.784f, 0.784f, 0.784f, 0.5f}};
    Serialized<TitleColorTransition> _optionalGraphicColorTransition{"optionalGraphicColorTransition"};
    Serialized<Color> _optionalGraphicDisableTintColor{"optionalGraphicDisableTintColor",
                                                       Color{0.784f, 0.784f, 0.784f, 0.5f}};
};

}  // namespace game::ui::legacy
