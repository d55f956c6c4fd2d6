#pragma once

#include "platform/container/Inject.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "ui/viewkit/RZUIViewController.h"

namespace platform {
class Camera;
}
namespace game::data {
class MstCampaign;
class UserCharacters;
class UserOrnaments;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
class UIButton;
struct ILevelUpChecker;
struct ITutorialTrigger;
}  // namespace game::ui

namespace game::screens {

class TrainingPortalLessons;
struct IGlobalMenuWireFrame;
struct ITrainingSceneWireFrame;
struct ITrainingWireFrame;
struct UILayoutTrainingPortal;

// The first page of the training: levels or ranks?
class TrainingPortalViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        Ptr<remote::ITutorialAddLevelUpCharacterHandler> Gift;  // of the first lesson; may be none
    };
    explicit TrainingPortalViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillAppear(bool animated) override;

private:
    void Choose(bool isRankUp);
    Task<> Teach();
    std::string CampaignText() const;  // empty without one
    void FitCamera();

    const Args _args;
    Inject<TrainingPortalLessons> _lessons;
    Inject<ITrainingSceneWireFrame> _trainingSceneWireFrame;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
    Inject<ITrainingWireFrame> _trainingWireFrame;
    Inject<data::MstCampaign> _mstCampaign;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ui::ILevelUpChecker> _levelUpChecker;
    Inject<Camera> _trainingCamera{"TrainingCamera"};
    Ptr<UILayoutTrainingPortal> _layout;
    bool _isTeaching = false;  // then the lesson chooses
};

}  // namespace game::screens
