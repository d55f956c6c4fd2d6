#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "framework/scenes/BackButton.h"
#include "screens/windows/CommonWindow.h"

namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IGuideIconProvider;
struct ITutorialFreeTrigger;
}  // namespace game::ui
namespace game::usecases {
class TrainingBulkRankUpRequester;
}

namespace game::screens {

struct IStatusDetailPlayer;
struct UILayoutRankUp;

// Shows what a rise in rank brings and costs. During the free lesson about it the player can only agree.
class TrainingRankUpConfirmViewController final : public CommonWindow {
public:
    bool IsConfirmed = false;

protected:
    Task<> ViewDidLoad() override;
    void ViewDidUnload() override;

private:
    Task<> OnExecute();
    Task<> GuideToExecute();

    Inject<usecases::TrainingBulkRankUpRequester> _requester;
    Inject<IStatusDetailPlayer> _statusDetailPlayer;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Ptr<UILayoutRankUp> _layout;
    std::optional<BackButtonHold> _lesson;
    AutoReleaseHandle _guide;
};

}  // namespace game::screens
