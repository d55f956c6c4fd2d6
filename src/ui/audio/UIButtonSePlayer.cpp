#include "ui/audio/UIButtonSePlayer.h"

#include "platform/template/Template.h"
#include "platform/widget/Button.h"
#include "ui/audio/SystemSePlayer.h"

namespace game::ui {

static const ComponentType<UIButtonSePlayer> s_buttonSePlayer;

void UIButtonSePlayer::PlaySe() { PlaySystemSe(_cueName); }
void UIButtonSePlayer::OnPointerClick(PointerEvent&) {
    const auto button = GetComponent<Button>();
    if (button && button->IsActiveAndEnabled() && button->IsInteractableItself()) PlaySe();
}

}  // namespace game::ui
