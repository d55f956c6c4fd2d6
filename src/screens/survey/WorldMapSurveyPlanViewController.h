#pragma once

#include "screens/survey/WorldMapSurveyPlanParam.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/home/FormationUseCase.h"

namespace game::data {
class UserFormations;
class UserCharacters;
}  // namespace game::data
namespace game::ui {
struct IGlobalResourceSource;
struct IScreenInteractionControl;
struct ITapGuard;
struct TeamListInfo;
}  // namespace game::ui
namespace game::usecases {
class QuestStartConstraintChecker;
}
namespace game::world {
class WorldMapManager;
struct IUserShipPositionGetter;
}  // namespace game::world

namespace game::screens {

class UILayoutSurveyPlan;

// Answers the plan of a survey. During tutorials somebody stands before the usual presenter.
struct IWorldMapSurveyPlanDelegate {
    virtual ~IWorldMapSurveyPlanDelegate() = default;
    virtual void OnViewDidLoad() {}
    virtual void OnInitialize() = 0;
    virtual void OnAppear() {}
    virtual void OnUnload() = 0;
    virtual void OnChangeTeam(bool isLeft, int index) = 0;
    virtual void OnDifficultySelected(int selectedLevel) = 0;
    virtual bool OnBattleStart() = 0;  // whether the survey begins; else a dialog tells why not
    virtual void OnDeleteDungeon() = 0;
    virtual void OnBack() {}
};

class WorldMapSurveyPlanView final : public ui::RZUIView {};

// Opens over the map when a dungeon was tapped that is no raid.
class WorldMapSurveyPlanViewController final : public ui::RZUIViewControllerOf<WorldMapSurveyPlanView> {
public:
    struct Args {
        screens::WorldMapSurveyPlanParam WorldMapSurveyPlanParam;
    };

    Ptr<UILayoutSurveyPlan> Layout() const { return _surveyPlanUI; }
    void ChangeTeam(bool isLeft, int originIndex, int targetIndex);  // -1: there was none
    // Leaves the screen: keeps the team, and lets a ship of that team take the place of the old one.
    Task<> CloseSurveyPlan();

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillAppear(bool animated) override;
    Task<> ViewDidAppear() override;
    void ViewDidUnload() override;

private:
    void BindTeamArrows();
    void WarnOfStrength(int teamIndex);
    void Start();
    void Delete();
    void Back();
    Task<> GoBack();
    void KeepTeam();

    Inject<Args> _args;
    Inject<IWorldMapSurveyPlanDelegate> _viewDelegate;
    Inject<world::IUserShipPositionGetter> _shipPositionGetter;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<ui::IGlobalResourceSource> _globalResourceSource;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<usecases::FormationLocalStorage> _formationLocalStorage;
    Inject<usecases::QuestStartConstraintChecker> _questStartConstraintChecker;
    Inject<data::UserFormations> _userFormations;
    Inject<data::UserCharacters> _userCharacters;
    Ptr<UILayoutSurveyPlan> _surveyPlanUI;
    int _startIndex = -1;  // of the team when the screen was opened
    bool _isStarted = false, _isLeaving = false;
};

}  // namespace game::screens
