/*
 * Plays one of an effect's timelines and lets the caller wait until it is over.
 */
#include "ui/effects/EffectSequencePlayer.h"

#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<EffectSequencePlayer> s_effectSequencePlayer;

Task<> EffectSequencePlayer::PlayToEnd(Ptr<Timeline> director) {
    if (!director) co_return;
    director->Play();
    // A director destroyed meanwhile ends the wait too, as does any state but Playing.
    co_await GetAppTask().WaitUntil(
        [director] { return !director || director->State() != PlayState::Playing; });
}

}  // namespace game::ui
