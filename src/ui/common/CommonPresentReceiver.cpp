/*
 * Shows the present badge, plays a sound and then waits for the notice about the rewards; a count
 * below one does nothing.
 */
#include "ui/common/CommonPresentReceiver.h"

#include "ui/audio/SystemSePlayer.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {

Task<> CommonPresentReceiver::Receive(int receivedCount, Ptr<RZUIViewController> parent) {
    if (receivedCount < 1) co_return;
    WorldMapBadgeSetter->SetPresentBadge(true);
    PlaySystemSe("present");
    co_await CommonWireFrame->ToPresentReceive(receivedCount, parent);
}

}  // namespace game::ui
