/*
 * Carries a button's state colours over to its title and its other graphics. State changes come in
 * through ShowState, which lets the base class act first and then tints the title and the
 * remaining graphics by two separate settings. A title that isn't assigned is looked for among the
 * children.
 */
#include "ui/legacy/UITitledButton.h"

#include "platform/log/Log.h"
#include "platform/template/Template.h"

namespace game::ui::legacy {

static const ComponentType<UITitledButton> s_titledButtonType;

Ptr<Label> UITitledButton::TitleText() {
    // Found once and kept; while there is none, each call searches again.
    if (!_titleText) _titleText = GetSceneObject()->GetComponentInChildren<Label>(true);
    return _titleText;
}

void UITitledButton::SetTitle(const std::string& title) {
    if (const auto text = TitleText()) return text->SetText(title);
    Log::Warning("UITitledButton : Title Text is none.");
}

void UITitledButton::Tint(Graphic& graphic, const Color& color, bool isInstant) const {
    graphic.FadeStateTint(color, isInstant ? 0 : Colors().fadeSeconds);
}

void UITitledButton::ShowState(SelectionState state, bool isInstant) {
    Button::ShowState(state, isInstant);
    const bool isDisabled = state == SelectionState::Disabled;
    const bool isTinted = Transition() == StateTransition::Color;
    const Color own = Colors().Of(state);
    const auto warn = [&](TitleColorTransition how, const char* name) {
        if (how == TitleColorTransition::ColorTint && !isDisabled)
            Log::Warning(std::string("UITitltedButton : ") + name + ".ColorTint only supports disabling");
        if (how == TitleColorTransition::UseTargetGraphicsColorTint && !isTinted)
            Log::Warning("UITitltedButton : Button transition type is not color tint.");
    };

    const auto title = TitleText();
    if (title && _titleColorTransition != TitleColorTransition::None) {
        const bool isOwnTint = _titleColorTransition == TitleColorTransition::ColorTint;
        warn(_titleColorTransition, "TitleColorTransition");
        // With ColorTint the title is tinted whatever the button's transition is: disabled gives
        // it its own colour, the other states the button's. Following the target graphic does
        // nothing unless the transition is Color.
        if (isOwnTint || isTinted)
            Tint(*title, isOwnTint && isDisabled ? _titleDisableTintColor.Get() : own, isInstant);
    }
    if (_optionalGraphicColorTransition == TitleColorTransition::None) return;
    const bool isOwnTint = _optionalGraphicColorTransition == TitleColorTransition::ColorTint;
    warn(_optionalGraphicColorTransition, "OptionalGraphicColorTransition");
    for (const auto& graphic : GetSceneObject()->GetComponentsInChildren<Graphic>(true)) {
        // The title has been dealt with above under its own setting, which may differ from this
        // one.
        if (graphic == title || graphic == TargetGraphic()) continue;
        Tint(*graphic, isOwnTint && isDisabled ? _optionalGraphicDisableTintColor.Get() : own, isInstant);
    }
}

}  // namespace game::ui::legacy
