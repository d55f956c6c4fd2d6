#pragma once

#include "battle/parties/PlayerManager.h"
#include "screens/battle/InGamePresenter.h"

namespace game::ui {
class RZUICanvas;
class UIPartsSkillWindow;
struct ITutorialSetter;
}  // namespace game::ui

namespace game::screens {

// The second quest explains the gauge of skills that want to be fired in time.
class InGamePresenter_TutorialMain02_01 final : public InvincibleInGamePresenter {
public:
    InGamePresenter_TutorialMain02_01() : InvincibleInGamePresenter(RetireLock::None) {}

    void OnNotification(SceneNotificationType notificationType, const SceneArguments& params) override;

protected:
    void OnInjected() override;

private:
    Task<> ShowTutorialSkillGaugeWindow(bool isTimedSkill, CancellationToken token);

    Inject<battle::PlayerManager> _playerManager;
    Inject<ui::RZUICanvas> _systemCanvas{"SystemCanvas"};
    Inject<ui::ITutorialSetter> _tutorialSetter;
    CancellationTokenSource _cancellationTokenSource;
    Ptr<ui::UIPartsSkillWindow> _skillWindow;
};

}  // namespace game::screens
