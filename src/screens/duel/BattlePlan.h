#pragma once

#include "data/user/UserFormations.h"
#include "platform/template/Serialized.h"
#include "screens/diorama/DioramaPhoto.h"
#include "screens/windows/CommonWindow.h"
#include "usecases/home/FormationUseCase.h"

namespace platform {
class Label;
class RawImage;
class RenderTexture;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIElement;
class UIPartsCmnBtnItemDisplay;
struct ICmnBtnBackUIPresenter;
struct ICommonConfirmDialogPlayer;
struct ITapGuard;
}  // namespace game::ui
namespace game::world {
class WorldMapManager;
struct IUserShipPositionGetter;
}  // namespace game::world

// What the plans of duels, friend battles and raids share.
namespace game::screens {

class UIPartsSurveyPlanChangeTeam;

// The team that will fight, with arrows to the others, and the way back.
class UILayoutBattlePlan : public CancellationComponent {
public:
    using Action = std::function<void()>;

    Action OnStart, OnBack, OnTeamChangeLeft, OnTeamChangeRight;

    Task<> SetUpFormations(std::vector<std::string> iconNameList);  // keeps the pictures loaded
    void SetTeamChangeArrow(bool enable);
    // From the current team to another. A leader of the place's element brings a bonus.
    void ChangeTeam(const data::UserFormationData& teams, bool isLeft, int targetIndex,
                    EnumElementType dungeonElementType, bool immediate);

protected:
    Task<> SetupPlan(Ptr<ui::UIPartsCmnBtnItemDisplay> startButton, Ptr<SceneObject> backButtonRoot,
                     bool hasBackSound = true);
    void ShowBackButton(const std::string& cancelId);
    Task<> Leave(Ptr<Timeline> disappearTimeline);
    Ptr<UIPartsSurveyPlanChangeTeam> ChangeTeamPanel() const { return _changeTeam; }

private:
    Serialized<UIPartsSurveyPlanChangeTeam> _changeTeam{"changeTeam"};
    Ptr<ui::ICmnBtnBackUIPresenter> _backUI;
};

// The plan of a battle against another player, whose team stands on its diorama.
class UILayoutPlayerBattlePlan : public UILayoutBattlePlan {
public:
    void SetPlayer(const std::string& name, int teamLv, EnumElementType leader, EnumElementType dungeon);
    Ptr<RenderTexture> PhotoTexture();  // as large as the photo is shown

protected:
    Serialized<Label> _playerName{"playerName"}, _teamLv{"teamLv"};
    Serialized<ui::UIElement> _leaderElementType{"leaderElementType", Optional};
    Serialized<ui::UIElement> _dungeonElementType{"dungeonElementType"};
    Serialized<RawImage> _dioramaPhoto{"dioramaPhoto"};
    Serialized<SceneObject> _backButtonRoot{"backButtonRoot"};

private:
    Ref<RenderTexture> _UIRTInstance;
};

class BattlePlanViewController : public CommonWindow {
protected:
    Task<> ViewWillAppear(bool animated) override;
    void ViewDidUnload() override;

    // Shows the current team and lets the arrows lead round all of them.
    Task<> SetUpTeams(Ptr<UILayoutBattlePlan> layout, EnumElementType dungeonElementType,
                      std::string changeSound);
    virtual void OnTeamChanged() {}
    bool HasTeam() const;
    void KeepTeam() const;
    Task<> RebuildShip();  // its leader may be another one now
    Task<> Tell(const char* textId);

    // Photographs the diorama that stands there, until the screen goes.
    void ShowDiorama(const Ptr<UILayoutPlayerBattlePlan>& layout, const Vector3& lotPosition);

    Inject<data::UserFormations> _userFormations;
    Inject<data::UserCharacters> _userCharacters;
    Inject<usecases::FormationLocalStorage> _formationLocalStorage;
    Inject<ui::ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::IUserShipPositionGetter> _shipPositionGetter;

private:
    void ChangeTeam(bool isLeft);

    Ptr<UILayoutBattlePlan> _planLayout;
    EnumElementType _dungeonElementType = EnumElementType::Unknown;
    std::string _changeSound;
    DioramaPhoto _photo;
};

}  // namespace game::screens
