#include "screens/training/TrainingPortal.h"

#include <cmath>

#include "data/master/ProgressionAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/OwnedCopies.h"
#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Constraints.h"
#include "platform/math/Maths.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/window/Screen.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/ITrainingSceneWireFrame.h"
#include "screens/routing/TabWireFrames.h"
#include "screens/survey/Shown.h"
#include "screens/training/TrainingLessons.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/ILevelUpChecker.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

struct UILayoutTrainingPortal final : CancellationComponent {
    Serialized<ui::UIButton> levelUpButton{"levelUpButton"}, rankUpButton{"rankUpButton"};
    Serialized<SceneObject> levelUpButtonBadge{"levelUpButtonBadge"}, rankUpButtonBadge{"rankUpButtonBadge"};
    Serialized<Label> levelUpCampaign{"levelUpCampaign"};
    Serialized<Selectable> backKey{"backKey"};  // of the device
};
static const Template<UILayoutTrainingPortal> s_trainingPortal{
    "Prefabs/UI/OutGame/Training/UI_Layout_TrainingPortal"};

Task<> TrainingPortalViewController::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutTrainingPortal>(s_trainingPortal.Address(),
                                                                View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The training has no portal");
    const auto choose = [this](bool isRankUp) {
        if (!_isTeaching) Choose(isRankUp);
    };
    _layout->levelUpButton->SetButtonEvent({this, [choose] { choose(false); }});
    _layout->rankUpButton->SetButtonEvent({this, [choose] { choose(true); }});
    ui::GameUIManager::GetInstance()->SetEventWithCancel(
        _layout->backKey, [](const auto&) { return Subscription(); },
        {this, [this] { AsyncFlow::Run(_globalMenuWireFrame->ToHome()); }}, "onBackTraining", 0);
    FitCamera();
    if (_lessons->IsActive()) AsyncFlow::Run(Teach());
    if (const auto transition = _trainingWireFrame->AbandonCurrentTransition())
        AsyncFlow::Run(_trainingWireFrame->EndCurrentTransition(transition));
}

Task<> TrainingPortalViewController::Teach() {
    const bool isRankUp = _lessons->IsAboutRanks();
    const Ptr<ui::UIButton> button = isRankUp ? _layout->rankUpButton : _layout->levelUpButton;
    _isTeaching = true;
    const ScopeEnd end([this] { _isTeaching = false; });
    co_await _lessons->Play(button->Button(), _args.Gift, ViewToken());
    Choose(isRankUp);
}

// On a long screen it sees as much from side to side, and turns more towards the ground.
void TrainingPortalViewController::FitCamera() {
    constexpr float c_usual = 9.0f / 16, c_longest = 9.0f / 22, c_little = 0.35f, c_much = 0.55f;
    const float shape = Screen::Size().x / Screen::Size().y;
    if (shape < c_usual) {
        const float half = Maths::Deg2Rad * _trainingCamera->FieldOfView() / 2;
        _trainingCamera->SetFieldOfView(2 * Maths::Rad2Deg * std::atan(std::tan(half) * c_usual / shape));
    }
    const auto constraint = _trainingCamera->GetComponent<LookAtConstraint>();
    if (!constraint) return;
    const float length = Maths::Clamp01((shape - c_usual) / (c_longest - c_usual));
    constraint->SetWeight(c_little + (c_much - c_little) * length * (1 + length * (1 - length)));
}

std::string TrainingPortalViewController::CampaignText() const {
    using Campaign = data::EnumCampaignType;
    if (!_tutorialTrigger->IsTutorialCompleted() || _lessons->IsActive()) return {};
    const auto now = _timeProvider->TimeOffset();
    const bool ofCharacters = _mstCampaign->NowCampaign(Campaign::TrainingCharacterBonus, now);
    const bool ofOrnaments = _mstCampaign->NowCampaign(Campaign::TrainingOrnamentBonus, now);
    if (ofCharacters && ofOrnaments) return Localization::Get("campaign_training_text");
    if (ofCharacters) return Localization::Get("campaign_training_chara_text");
    return ofOrnaments ? Localization::Get("campaign_training_vinette_text") : "";
}

Task<> TrainingPortalViewController::ViewWillAppear(bool) {
    const auto campaign = CampaignText();
    SetShown(_layout->levelUpCampaign, !campaign.empty());
    _layout->levelUpCampaign->SetText(campaign);
    _layout->rankUpButtonBadge->SetActive(_userCharacters->CanRankUpAny() || _userOrnaments->CanRankUpAny());
    _layout->levelUpButtonBadge->SetActive(_levelUpChecker->IsShowBadge());
    _layout->levelUpButton->SetInteractable(true);
    _layout->rankUpButton->SetInteractable(true);
    return {};
}

void TrainingPortalViewController::Choose(bool isRankUp) {
    _layout->levelUpButton->SetInteractable(false);
    _layout->rankUpButton->SetInteractable(false);
    ui::PlaySystemSe("sys_pop_open");
    AsyncFlow::Run(isRankUp ? _trainingSceneWireFrame->ToRankUp() : _trainingSceneWireFrame->ToLevelUp());
}

}  // namespace game::screens
