#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::ui {
struct ITutorialFreeSetter;
struct ITutorialFreeTrigger;
struct IUILoading;
}  // namespace game::ui

namespace game::screens {

class HomeViewController;
struct IHomeWireFrame;

// Once in a player's life, after the lesson about ornaments, he learns how to invite friends.
class InvitationBonusOpener final : public Object {
public:
    Task<> OpenInvitationScreen(CancellationToken token);

private:
    Task<> Complete(bool isIgnoreErrorWindow, CancellationToken token);

    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<HomeViewController> _homeViewController;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<ui::IUILoading> _uiLoading;
};

}  // namespace game::screens
