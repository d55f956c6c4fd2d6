#pragma once

#include "platform/task/CompletionSource.h"
#include "screens/tutorial/TutorialTap.h"

namespace game::ui {
struct ITopBGPresenter;
struct ITutorialFreeSetter;
struct ITutorialFreeTrigger;
}  // namespace game::ui

// The player's first look into the picture book. Bound only until he has had it.
namespace game::screens {

class PictureBookViewController;
class PictureBookVignetteListPresenter;
struct IWorldStoryPlayer;

class PictureBookPresenter_FreePictureBook_01 final : public TutorialTap {
public:
    // Leads him from the areas to the vignettes of one. False when there is nothing more to show; else it
    // ends with his tap.
    Task<bool> Play(Ptr<PictureBookViewController> page, std::string pictureBookId) const;

private:
    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<ui::ITopBGPresenter> _topBGPresenter;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

class PictureBookVignetteListPresenter_FreePictureBook_01 final : public Object {
public:
    void Begin();  // whatever he does there, he has seen it
    // Once, while the other vignettes wait.
    Task<> TellAfterReward(Ptr<PictureBookVignetteListPresenter> presenter, CancellationToken token);

private:
    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    bool _isTold = false;
};

}  // namespace game::screens
