#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Timeline;
}

namespace game::ui {

// How an effect that stays for a while comes and goes.
class EffectSequencePlayer final : public CancellationComponent {
public:
    Task<> PlayAppear() { return PlayToEnd(_appearDirector); }
    Task<> PlayDisappear() { return PlayToEnd(_disappearDirector); }

private:
    Task<> PlayToEnd(Ptr<Timeline> director);  // ends at once without one

    Serialized<Timeline> _appearDirector{"appearDirector", Optional};
    Serialized<Timeline> _disappearDirector{"disappearDirector", Optional};
};

}  // namespace game::ui
