/*
 * Lets the player leaf through his teams before a battle, and shows the other player's details and
 * a photo of his diorama. The layout passes taps on to callbacks that the controller fills in. An
 * arrow leads to the controller's ChangeTeam, which has the layout move from the current team to
 * the target and then stores the target as CurrentIndex in the shared formation data. SetupPlan
 * has to finish before ShowBackButton, because it fetches the back button, and SetUpTeams stores
 * the layout, element and sound that ChangeTeam needs.
 */
#include "screens/duel/BattlePlan.h"

#include "data/user/OwnedCopies.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "screens/survey/UIPartsSurveyPlanChangeTeam.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/UILayers.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/UIPartsCmnBtnItemDisplay.h"
#include "world/manager/WorldMapManager.h"

namespace game::screens {

// Refers to the member itself instead of copying it, so a callback assigned after the button was
// bound still runs, and an empty one does nothing. The argument must therefore live as long as the
// button's event, as the layout's own members do; a temporary would dangle.
static std::function<void()> Forward(const std::function<void()>& callback) {
    return [&callback] {
        if (callback) callback();
    };
}

// ---- The layout

Task<> UILayoutBattlePlan::SetupPlan(Ptr<ui::UIPartsCmnBtnItemDisplay> startButton,
                                     Ptr<SceneObject> backButtonRoot, bool hasBackSound) {
    startButton->Change(ui::DisplayMode::Valid);
    startButton->SetButtonEvent({this, Forward(OnStart)});
    _changeTeam->Init();
    _changeTeam->OnTeamChangeLeft = Forward(OnTeamChangeLeft);
    _changeTeam->OnTeamChangeRight = Forward(OnTeamChangeRight);
    const auto back = co_await ui::UILayoutCmnBtnBack::Create(backButtonRoot);
    if (back) back->SetSePlayerEnable(hasBackSound);
    _backUI = back;
}

// Binds the tap only here, under the id for the cancel key, so the way back does nothing until the
// derived layout shows itself. Without a back button there is nothing to do.
void UILayoutBattlePlan::ShowBackButton(const std::string& cancelId) {
    if (!_backUI) return;
    _backUI->Show();
    _backUI->SetButtonEvent({this, Forward(OnBack)}, cancelId);
}

// Hides the back button before the timeline plays, so that nobody can leave a second time during
// it. A layout that is already inactive returns at once.
Task<> UILayoutBattlePlan::Leave(Ptr<Timeline> disappearTimeline) {
    if (!GetSceneObject()->IsActiveInHierarchy()) co_return;
    if (_backUI) _backUI->Hide();
    co_await ui::TimelineHelper::PlayTimeline(disappearTimeline, GetCancellationToken());
    // The layout may have been destroyed while the timeline played.
    if (IsAlive()) GetSceneObject()->SetActive(false);
}

Task<> UILayoutBattlePlan::SetUpFormations(std::vector<std::string> iconNameList) {
    return _changeTeam->SetUp(std::move(iconNameList), GetCancellationToken());
}
void UILayoutBattlePlan::SetTeamChangeArrow(bool enable) { _changeTeam->SetTeamChangeArrow(enable); }

void UILayoutBattlePlan::ChangeTeam(const data::UserFormationData& teams, bool isLeft, int targetIndex,
                                    EnumElementType dungeonElementType, bool immediate) {
    // An index without a team is shown as the empty formation, so the panel gets valid data in any
    // case.
    const auto describe = [&](int index) {
        const auto team = teams.Get(index);
        return ui::TeamListInfo(index, team ? *team : data::UserFormation::Empty);
    };
    const auto target = describe(targetIndex);
    // Both directions take the same arguments, so just the method differs. The panel gets the team
    // it comes from as well as the target, which is why CurrentIndex must still hold the old team
    // during this call.
    const auto change =
        isLeft ? &UIPartsSurveyPlanChangeTeam::SetDataLeft : &UIPartsSurveyPlanChangeTeam::SetDataRight;
    ((*_changeTeam).*change)(describe(teams.CurrentIndex), target, nullptr, immediate,
                             GetCancellationToken());
    _changeTeam->SetElementBonus(target.Element() == dungeonElementType, true);
}

void UILayoutPlayerBattlePlan::SetPlayer(const std::string& name, int teamLv, EnumElementType leader,
                                         EnumElementType dungeon) {
    _playerName->SetText(name);
    _teamLv->SetText(data::UIUtility::NumToString(teamLv));
    _dungeonElementType->Set(dungeon);
    if (_leaderElementType) _leaderElementType->Set(leader);
}

// Made on the first call and kept, so later photos go into the same texture. Its size is the
// image's at that moment, cut to whole pixels: 512.7 by 300 gives 512 by 300.
Ptr<RenderTexture> UILayoutPlayerBattlePlan::PhotoTexture() {
    if (!_UIRTInstance) {
        const Vector2 size = RectangleOf(*_dioramaPhoto)->Size();
        _UIRTInstance = New<RenderTexture>(static_cast<int>(size.x), static_cast<int>(size.y));
        _dioramaPhoto->SetTexture(_UIRTInstance);
    }
    return _UIRTInstance;
}

// ---- The controller

Task<> BattlePlanViewController::ViewWillAppear(bool animated) {
    ui::PlaySystemSe("open_survey");
    return CommonWindow::ViewWillAppear(animated);
}

void BattlePlanViewController::ViewDidUnload() {
    _photo.Hide();
    CommonWindow::ViewDidUnload();
}

// The pictures of all teams' characters are loaded before the first team is shown. That first call
// goes from the current team to itself and is immediate, so nothing slides in when the screen
// opens.
Task<> BattlePlanViewController::SetUpTeams(Ptr<UILayoutBattlePlan> layout,
                                            EnumElementType dungeonElementType, std::string changeSound) {
    _planLayout = layout;
    _dungeonElementType = dungeonElementType;
    _changeSound = std::move(changeSound);
    co_await layout->SetUpFormations(
        _userCharacters->GetTargetIconNames(_userFormations->GetAllFormationCharacterUniqueIds()));
    const auto& teams = _userFormations->GetUserFormationData();
    layout->SetTeamChangeArrow(teams.Length() > 1);
    layout->OnTeamChangeLeft = [this] { ChangeTeam(true); };
    layout->OnTeamChangeRight = [this] { ChangeTeam(false); };
    layout->ChangeTeam(teams, true, teams.CurrentIndex, dungeonElementType, true);
}

// From the last one on to the first, and back.
void BattlePlanViewController::ChangeTeam(bool isLeft) {
    auto& teams = _userFormations->GetUserFormationData();
    const int count = teams.Length();
    if (count < 2) return;
    ui::PlaySystemSe(_changeSound);
    // Adding count - 1 steps back without a negative remainder. With 4 teams, left from 0 gives (0
    // + 3) % 4 = 3, and right from 3 gives (3 + 1) % 4 = 0.
    const int target = (teams.CurrentIndex + (isLeft ? count - 1 : 1)) % count;
    _planLayout->ChangeTeam(teams, isLeft, target, _dungeonElementType, false);
    // Moves on only after the layout has read the old index, and before OnTeamChanged, so that
    // overrides already see the new team.
    teams.CurrentIndex = target;
    OnTeamChanged();
}

// A formation may exist and still have nobody placed in it, so both are checked.
bool BattlePlanViewController::HasTeam() const {
    const auto team = _userFormations->GetCurrentFormation();
    return team && !team->IsEmptyPlacement();
}
void BattlePlanViewController::KeepTeam() const {
    _formationLocalStorage->Save({.CurrentIndex = _userFormations->GetCurrentIndex()});
}

Task<> BattlePlanViewController::RebuildShip() {
    // Read before the ship is made anew and set again afterwards, so that it stands where it
    // stood.
    const Vector3 position = _shipPositionGetter->Position();
    co_await _worldMapManager->ReInitializeShip();
    _worldMapManager->SetPosition(position);
}

Task<> BattlePlanViewController::Tell(const char* textId) {
    return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(this, Localization::Get(textId));
}

void BattlePlanViewController::ShowDiorama(const Ptr<UILayoutPlayerBattlePlan>& layout,
                                           const Vector3& lotPosition) {
    _photo.Show(layout->PhotoTexture(), lotPosition);
}

}  // namespace game::screens
