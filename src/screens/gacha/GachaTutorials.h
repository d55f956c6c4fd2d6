#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "screens/tutorial/TutorialTap.h"

namespace game::ui {
class UIButton;
struct ITutorialFreeSetter;
}  // namespace game::ui

// The player's first draw: a hand leads from button to button. Bound only until it was made. Meanwhile the
// screens take no touches; the player taps copies of the buttons that lie above them.
namespace game::screens {

class UILayoutGachaTop;
struct IGachaPlayWireFrame;
struct IGlobalMenuWireFrame;
struct IWorldStoryPlayer;

class GachaTutorial : public TutorialTap {
protected:
    Inject<IWorldStoryPlayer> _worldStoryPlayer;
};

class GachaTopPresenter_TutorialFreeGacha final : public GachaTutorial {
public:
    // As long as the screen is there: a draw that fails is offered again.
    Task<> Play(Ptr<UILayoutGachaTop> layout, std::function<Task<>()> draw) const;
};

class GachaConfirmPresenter_TutorialFreeGacha final : public GachaTutorial {
public:
    Task<> Play(Ptr<ui::UIButton> drawButton, CancellationToken token) const;
};

// Then the player is home again.
class GachaPlayResultPresenter_TutorialFreeGacha final : public GachaTutorial {
public:
    Task<> Play(Ptr<ui::UIButton> backButton, CancellationToken token) const;

private:
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<IGachaPlayWireFrame> _gachaPlayWireFrame;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
};

}  // namespace game::screens
