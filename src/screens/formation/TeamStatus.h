#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/animation/Callable.h"
#include "platform/template/Serialized.h"
#include "screens/formation/TeamStatusModels.h"
#include "ui/viewkit/UIEvent.h"

namespace platform {
class Animator;
class Button;
class Label;
class LayoutGroup;
class Timeline;
}  // namespace platform
namespace game::data {
class MstDiscoverySkills;
class MstLeaderSkills;
}  // namespace game::data
namespace game::ui {
class UIButton;
class UIElement;
class UIExplorerPowerStatus;
class UIPlacementIcon;
class UIStatus;
}  // namespace game::ui

namespace game::screens {

struct PartyExplorerBuffValue;

// The bar of the team that is being changed.
class TeamStatusUI final : public CancellationComponent {
public:
    void Setup();
    std::function<void()> OnChangeButton;
    Ptr<ui::UIButton> ChangeButton() const { return _changeButton; }

    void SetSelectNumber(int number);
    void SetTeamLevel(int level);  // none below 1
    void SetTeamPower(int power);
    void SetIcon(EnumElementType element);
    void SetButtonEnable(bool enable);
    void SetButtonGrayOut(bool grayOut);

private:
    Serialized<Label> _teamLevel{"teamLevel"}, _selectNumber{"selectNumber"}, _teamPower{"teamPower"};
    Serialized<ui::UIButton> _changeButton{"changeButton"};
    Serialized<ui::UIElement> _elementIcon{"elementIcon"};
};

// A bar with what the team is worth in a fight.
class FormationStatusUI final : public CancellationComponent {
public:
    void Setup();
    std::function<void()> OnChangeButton, OnDetailButton;

    void SetAttack(int attack);
    void SetDefense(int defense);
    void SetSelectNumber(int number);
    void SetIcon(EnumElementType element);
    void SetButtonEnable(bool enable);  // that of the change

private:
    Serialized<Label> _attack{"attack"}, _defense{"defense"}, _selectNumber{"selectNumber"};
    Serialized<ui::UIButton> _changeButton{"changeButton"}, _detailButton{"detailButton"};
    Serialized<ui::UIElement> _elementIcon{"elementIcon"};
};

// All about the team: who is in it, what they are worth together, and what their leader can do.
class UIPartsTeamDetails final : public CancellationComponent {
public:
    static Task<Ptr<UIPartsTeamDetails>> Create(Ptr<SceneObject> parent);  // hidden

    std::function<void()> OnClose;
    std::function<void(DioramaPlacementType type, const std::string& uniqueId)> OnCharacterLongTap;

    void SetData(const std::vector<Ptr<IDioramaPlacementPresenter>>& placements,
                 const data::MstLeaderSkills& leaderSkills, const data::MstDiscoverySkills& discoverySkills,
                 const std::vector<PartyExplorerBuffValue>& explorerBuffs);
    void Show();
    void Hide();

private:
    void ShowMember(ui::UIPlacementIcon& icon, const IDioramaPlacementPresenter& placement,
                    const data::UserCharacter& character);
    void ShowLeaderSkill(const data::UserCharacter* leader, const data::MstLeaderSkills& leaderSkills,
                         const data::MstDiscoverySkills& discoverySkills);
    void SetExplorerBuffData(const std::vector<PartyExplorerBuffValue>& explorerBuffs);
    Task<> HideWhenOut();

    Serialized<std::vector<ui::UIPlacementIcon>> _memberIcons{"memberIcons"};
    Serialized<Label> _skillName{"skillName"}, _skillDesc{"skillDesc"};
    Serialized<ui::UIStatus> _status{"status"};
    Serialized<ui::UIExplorerPowerStatus> _explorerPowerStatus{"explorerPowerStatus"};
    Serialized<Button> _closeButton{"closeButton"};
    Ptr<Animator> _animator;
    ui::UIEventInfoRef _closeEvent;  // while it is shown
};

// Counts up what a team has gained.
class PowerUpEffectUI final : public CancellationComponent {
public:
    Task<> ShowPowerUpEffect(int beforePower, int afterPower, CancellationToken token);

private:
    void ShowCount();
    Task<> CountUp();

    Serialized<Timeline> _appear{"appear"}, _disappear{"disappear"};
    Serialized<Label> _beforePowerText{"beforePowerText"}, _countUpText{"countUpText"};
    Serialized<SceneObject> _layoutGroup{"layoutGroup"};
    Serialized<float> _countUpPlayTime{"countUpPlayTime", 0.4f},
        _disappearWaitTime{"disappearWaitTime", 0.2f};
    Callable _startCountUp{"StartCountUpByTimeline", [this] { AsyncFlow::Run(CountUp()); }};
    int64_t _currentCount = 0;
    int _diffCount = 0;
    bool _isCounting = false;
};

}  // namespace game::screens
