#include "ui/audio/UIButtonSePlayer.h"

#include "platform/template/Template.h"
#include "platform/widget/Selectable.h"
#include "ui/audio/SystemSePlayer.h"

namespace game::ui {

static const ComponentType<UIButtonSePlayer> s_buttonSePlayer;

void UIButtonSePlayer::PlaySe() { PlaySystemSe(_cueName); }
void UIButtonSePlayer::OnPointerClick(PointerEvent&) {
    const auto widget = GetComponent<Selectable>();
    if (widget && widget->IsActiveAndEnabled() && widget->IsInteractableItself()) PlaySe();
}

}  // namespace game::ui
