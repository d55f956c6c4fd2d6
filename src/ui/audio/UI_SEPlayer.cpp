/*
 * Starts the chosen cue without waiting for it, and gives the component an identifier that later
 * calls keep.
 */
#include "ui/audio/UI_SEPlayer.h"

#include "platform/template/Template.h"
#include "ui/audio/AudioManager.h"

namespace game::ui {

static const ComponentType<UI_SEPlayer> s_uiSePlayer;

void UI_SEPlayer::PlaySe() const { AudioManager::SePlayer()->PlaySe(SeCue.Get()).Forget(); }
void UI_SEPlayer::CreateGuid() {
    if (!_guid) _guid = Guid::New();
}

}  // namespace game::ui
