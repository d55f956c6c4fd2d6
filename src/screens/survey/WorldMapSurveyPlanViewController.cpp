/*
 * Runs the plan of a survey: it builds the layout, hands the player's choices to the delegate and
 * leaves the screen in order. Buttons and arrows report to _viewDelegate, whereas ChangeTeam puts
 * a chosen team on the layout. The flags _isStarted and _isLeaving are shared by the three
 * buttons, so that a survey that has begun or a screen that is closing takes no further taps.
 * Leaving goes from Back through GoBack to CloseSurveyPlan, which settles the team before the ship
 * is set up anew.
 */
#include "screens/survey/WorldMapSurveyPlanViewController.h"

#include <algorithm>

#include "data/user/OwnedCopies.h"
#include "data/user/UserFormations.h"
#include "framework/async/AsyncFlow.h"
#include "screens/survey/UILayoutSurveyPlan.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/UILayers.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/UIPartsTeamBtn.h"
#include "usecases/map/CrewStrength.h"
#include "usecases/map/QuestStartConstraintChecker.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::screens {

Task<> WorldMapSurveyPlanViewController::ViewDidLoad() {
    _surveyPlanUI = co_await UILayoutSurveyPlan::Create(
        View()->GetSceneObject(), _globalResourceSource,
        _userCharacters->GetTargetIconNames(_userFormations->GetAllFormationCharacterUniqueIds()),
        ViewToken());
    if (!_surveyPlanUI) throw InvalidOperationException("The plan of a survey has no layout");
    // Taken before the arrows are bound, as KeepTeam goes back to it when the chosen team has
    // nobody.
    _startIndex = _userFormations->GetCurrentIndex();
    BindTeamArrows();
    _surveyPlanUI->OnStart = [this] { Start(); };
    _surveyPlanUI->OnDelete = [this] { Delete(); };
    _surveyPlanUI->OnClose = [this] { Back(); };
    _surveyPlanUI->OnDifficultySelected = [this](int level) {
        _viewDelegate->OnDifficultySelected(level);
        // Comes after the delegate has dealt with the level, so that the dungeon is compared as
        // the delegate leaves it.
        WarnOfStrength(_userFormations->GetCurrentIndex());
    };
    _viewDelegate->OnViewDidLoad();
    _viewDelegate->OnInitialize();
    _surveyPlanUI->SetButtonEnable(true);

    const auto manager = ui::GameUIManager::GetInstance();
    // Either of the two may be absent.
    if (manager->CmnHeaderUIPresenter) manager->CmnHeaderUIPresenter->ToLastSibling();
    if (manager->GlobalMenuUIPresenter) manager->GlobalMenuUIPresenter->ToLastSibling();
}

Task<> WorldMapSurveyPlanViewController::ViewWillAppear(bool) {
    ui::PlaySystemSe("open_survey");
    return {};
}
Task<> WorldMapSurveyPlanViewController::ViewDidAppear() {
    _viewDelegate->OnAppear();
    return {};
}
void WorldMapSurveyPlanViewController::ViewDidUnload() {
    _viewDelegate->OnUnload();
    RZUIViewController::ViewDidUnload();
}

// The team

// From the last one on to the first, and back.
void WorldMapSurveyPlanViewController::BindTeamArrows() {
    const int count = _userFormations->GetUserFormationData().Length();
    _surveyPlanUI->SetTeamChangeArrow(count > 1);
    if (count <= 1) return;
    // Wraps below the first team: of 3 teams, 0 gives 3 - 1 = 2, while 2 gives 1. An index of -1
    // is treated like 0.
    _surveyPlanUI->OnTeamChangeLeft = [this, count] {
        const int current = _userFormations->GetCurrentIndex();
        _viewDelegate->OnChangeTeam(true, (current < 1 ? count : current) - 1);
    };
    // Wraps past the last team: of 3 teams, 2 gives 0. An index of -1 also gives 0.
    _surveyPlanUI->OnTeamChangeRight = [this, count] {
        const int current = _userFormations->GetCurrentIndex();
        _viewDelegate->OnChangeTeam(false, current >= count - 1 ? 0 : current + 1);
    };
}

// Collects the ids of characters that break a constraint. The list stays empty without a result,
// and also when the start is available, so violations count only where they stop the start.
static std::vector<std::string> NotAdmitted(
    const std::optional<usecases::QuestStartConstraintResultModel>& result) {
    std::vector<std::string> uniqueIds;
    if (!result || result->IsStartAvailable()) return uniqueIds;
    for (const auto& character : result->CharacterResults) {
        if (character.IsViolation()) uniqueIds.push_back(character.UniqueId);
    }
    return uniqueIds;
}

// Shows the change on the layout without touching the current index; bonus and warning go by
// targetIndex. Where no team is found, UserFormation::Empty stands in, so the layout gets both
// teams even if there was none before.
void WorldMapSurveyPlanViewController::ChangeTeam(bool isLeft, int originIndex, int targetIndex) {
    const auto& teams = _userFormations->GetUserFormationData();
    const auto describe = [&](int index) {
        const auto team = teams.Get(index);
        const auto result = _questStartConstraintChecker->CheckViolation(team.get());
        return ui::TeamListInfo(index, team ? *team : data::UserFormation::Empty, NotAdmitted(result));
    };
    _surveyPlanUI->UpdateConstraintViolation(
        _questStartConstraintChecker->CheckViolation(teams.Get(targetIndex).get()));
    const auto target = describe(targetIndex);
    _surveyPlanUI->ChangeTeam(isLeft, describe(originIndex), target);
    const auto& dungeon = _args->WorldMapSurveyPlanParam.WorldMapDungeonPresenter->UserDungeon();
    _surveyPlanUI->SetElementBonus(target.Element() == dungeon->Element());
    WarnOfStrength(targetIndex);
}

void WorldMapSurveyPlanViewController::WarnOfStrength(int teamIndex) {
    const auto& dungeon = _args->WorldMapSurveyPlanParam.WorldMapDungeonPresenter->UserDungeon();
    const auto team = _userFormations->GetUserFormationData().Get(teamIndex);
    // A missing team passes false, so no warning is left over from the team before.
    _surveyPlanUI->WarnOfStrength(team && usecases::IsAboveCrew(*dungeon, *team));
}

// A team without anybody isn't kept.
void WorldMapSurveyPlanViewController::KeepTeam() {
    auto& teams = _userFormations->GetUserFormationData();
    const auto current = teams.CurrentFormation();
    // Opened with team 1 and left on an empty team 3, the screen sets index 1 again. This changes
    // the shared formations, and the same index is then saved.
    if (!current || current->IsEmptyPlacement()) teams.CurrentIndex = _startIndex;
    _formationLocalStorage->Save({.CurrentIndex = teams.CurrentIndex});
}

// The buttons

void WorldMapSurveyPlanViewController::Start() {
    if (_isStarted || _isLeaving) return;
    // Locked before the delegate is asked, as _isStarted is set only once it has answered. A
    // refusal unlocks the buttons for another try.
    _surveyPlanUI->SetButtonEnable(false);
    _isStarted = _viewDelegate->OnBattleStart();
    if (!_isStarted) _surveyPlanUI->SetButtonEnable(true);
}

void WorldMapSurveyPlanViewController::Delete() {
    if (!_isStarted && !_isLeaving) _viewDelegate->OnDeleteDungeon();
}

void WorldMapSurveyPlanViewController::Back() {
    // The exchange marks the leaving and tells whether it had begun: the first tap gets false and
    // goes on, a second gets true and stops. Once a survey has started, the flag isn't touched.
    if (_isStarted || std::exchange(_isLeaving, true)) return;
    ui::PlaySystemSe("sys_cnacel");
    AsyncFlow::Run(GoBack(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

Task<> WorldMapSurveyPlanViewController::GoBack() {
    // Lives in the coroutine, so it's held across the waits of CloseSurveyPlan until the layout is
    // hidden.
    const auto guard = _tapGuard->CanvasTapGuard();
    if (_args->WorldMapSurveyPlanParam.OnBack) _args->WorldMapSurveyPlanParam.OnBack();
    _viewDelegate->OnBack();
    co_await CloseSurveyPlan();
}

Task<> WorldMapSurveyPlanViewController::CloseSurveyPlan() {
    // Needed for callers that come here without Back: Start, Delete and Back do nothing from now
    // on.
    _isLeaving = true;
    // Read before ReInitializeShip and put back after it, so that the ship stays where it was.
    // KeepTeam also has to come before, for the ship to go by the team that is kept.
    const Vector3 position = _shipPositionGetter->Position();
    KeepTeam();
    co_await _worldMapManager->ReInitializeShip();
    _worldMapManager->SetPosition(position);
    co_await _surveyPlanUI->Hide();
    // Not awaited: the caller can go on once the layout is hidden, without waiting for the
    // dismissal.
    Dismiss().Forget();
}

}  // namespace game::screens
