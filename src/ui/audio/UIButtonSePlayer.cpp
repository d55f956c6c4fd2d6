/*
 * Plays the button's cue on a click, but only while the Selectable beside it is active, enabled
 * and itself interactable. Without a Selectable clicks are silent; a direct PlaySe skips the
 * check.
 */
#include "ui/audio/UIButtonSePlayer.h"

#include "platform/template/Template.h"
#include "platform/widget/Selectable.h"
#include "ui/audio/SystemSePlayer.h"

namespace game::ui {

static const ComponentType<UIButtonSePlayer> s_buttonSePlayer;

void UIButtonSePlayer::PlaySe() { PlaySystemSe(_cueName); }
bool UIButtonSePlayer::IsOn() const {
    const auto widget = GetComponent<Selectable>();
    return widget && widget->IsActiveAndEnabled() && widget->IsInteractableItself();
}
void UIButtonSePlayer::OnPointerClick(PointerEvent&) {
    if (IsOn()) PlaySe();
}

}  // namespace game::ui
