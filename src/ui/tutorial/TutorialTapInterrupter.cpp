/*
 * Keeps taps from the UI canvas for a time read from the master constants.
 */
#include "ui/tutorial/TutorialTapInterrupter.h"

#include "data/master/ConstAccessors.h"
#include "platform/task/Waits.h"
#include "ui/widgets/InteractionLocks.h"

namespace game::ui {

Task<> TutorialTapInterrupter::Interrupt(CancellationToken token, std::string mstConstKey) {
    const float seconds = MstConst->GetValueFloat(mstConstKey, 0);
    // Kept in a named local so that it lasts through the wait below.
    const auto interruption = TapInterrupter->Interrupt();
    co_await wait::Seconds(seconds, false, LoopTiming::Update, token);
}

}  // namespace game::ui
