/*
 * Runs the flat part of the team screen: it loads the layout, turns touches into callbacks for the
 * owner, and plays the motions the owner asks for. Create fills in the dependencies and awaits
 * Setup, which in turn starts SetupChangeTeam without waiting for it, so the panel with all teams,
 * the cube and the leader mark can be ready later than the layout itself. Opening and closing that
 * panel share one flag, which also decides whether the button of the team bar comes back. Dragging
 * has its own pair, DragStart and DragEnd.
 */
#include "screens/formation/UILayoutFormation.h"

#include <algorithm>

#include "assets/loader/ResourceLoader.h"
#include "data/user/UserFormations.h"
#include "data/view/UIUtility.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "platform/widget/Selectable.h"
#include "screens/formation/DiffStatus.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIChangeTeam.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/UIPlacementIconList.h"

namespace game::screens {

using data::UIUtility;
using ui::AnimationUtility;

static const Template<UILayoutFormation> s_layout{"Prefabs/UI/OutGame/Formation/UI_Layout_Formation"};
static constexpr const char* c_leaderMark = "Prefabs/UI/OutGame/Formation/UI_Layout_Leader";

// Calling an empty std::function throws, so a callback that the owner has left unset is skipped
// here.
template <class Call, class... Args>
static void Tell(const Call& call, const Args&... args) {
    if (call) call(args...);
}

Task<Ptr<UILayoutFormation>> UILayoutFormation::Create(Ptr<SceneObject> parent,
                                                       Ptr<ui::IUILayerRoot> uiLayerRoot,
                                                       Ptr<ui::ITapGuard> tapGuard,
                                                       Ptr<data::UserFormations> userFormations) {
    const auto object = co_await assets::ResourceLoader::InstantiateAsset(s_layout.Address(), parent);
    const auto layout = object ? object->GetComponent<UILayoutFormation>() : nullptr;
    // Covers both a template that gave no object and an object without this component.
    if (!layout) co_return nullptr;
    // These have to be in place before Setup, because SetupChangeTeam, started from there, reads
    // the teams and puts the cube under the post canvas root.
    layout->_tapGuard = std::move(tapGuard);
    layout->_userFormations = std::move(userFormations);
    layout->_uiPostRootHolder = uiLayerRoot->RequestPostCanvasRoot();
    co_await layout->Setup();
    co_return layout;
}

void UILayoutFormation::Dispose() {
    // The cube sits under the post canvas root, so it goes before the root does. The holder is
    // emptied before it is disposed, which keeps a repeated call from releasing it twice.
    if (_cubeUI) _cubeUI->Dispose();
    if (_uiPostRootHolder) std::exchange(_uiPostRootHolder, nullptr)->Dispose();
    if (IsValidAppTask()) Destroy(GetSceneObject());
}

Task<> UILayoutFormation::Setup() {
    BindBackKey();
    BindList();
    _teamStatus->Setup();
    _teamStatus->OnChangeButton = [this] {
        ui::PlaySystemSe("team_window");
        // An unset callback counts as consent. Tell can't be used here because the answer is
        // needed.
        if (!OnShowTeamChangeBegan || OnShowTeamChangeBegan()) ShowChangeTeamUI();
    };
    _diffStatusGroup->Setup();
    _diffStatusGroup->SetData(-1, {}, {});
    _simpleStatusUI->Setup();
    // The rest of Setup waits for this, so a layout returned by Create has its team details. The
    // exception passes through Create to its caller.
    _teamDetails = co_await UIPartsTeamDetails::Create(_teamDetailParent);
    if (!_teamDetails) throw InvalidOperationException("The details of teams have no layout");
    _teamDetails->OnClose = [this] {
        ui::PlaySystemSe("sys_pop_close");
        Tell(OnTeamDetailClose);
    };
    _teamDetails->OnCharacterLongTap = [this](DioramaPlacementType type, const std::string& uniqueId) {
        Tell(OnCharacterLongTap, type, uniqueId);
    };
    _teamDetailButton->SetButtonEvent({this, [this] {
                                           ui::PlaySystemSe("team_window");
                                           Tell(OnTeamDetail);
                                       }});
    // Not awaited: the teams take a frame each, and the layout would otherwise be held back until
    // the last one. Whatever this flow creates must be checked for null elsewhere.
    AsyncFlow::Run(SetupChangeTeam());
    BindEditButtons();
    GetSceneObject()->SetAsFirstSibling();
}

void UILayoutFormation::BindBackKey() {
    constexpr const char* c_name = "formationContentsBackKey";
    // A child with this name is used if the layout already has one; otherwise an empty one is made
    // to carry the Selectable.
    auto key = GetSceneObject()->Find(c_name);
    if (!key) {
        key = SceneObject::Create(c_name);
        key->SetParent(GetSceneObject(), false);
    }
    // The lambda ignores the function it is given and returns a default Subscription, so it hooks
    // nothing to the Selectable. The action reads OnBackKey when it runs, so the owner may set it
    // after Create.
    ui::GameUIManager::GetInstance()->SetEventWithCancel(
        key->GetOrAddComponent<Selectable>(), [](const std::function<void()>&) { return Subscription(); },
        {this, [this] { Tell(OnBackKey); }}, "onBackFormation");
}

void UILayoutFormation::SetButtonEnable(bool enable) {
    const auto group = GetSceneObject()->GetOrAddComponent<CanvasGroup>();
    if (group->IsInteractable() != enable) group->SetInteractable(enable);
}

// The layout's own motions

void UILayoutFormation::PlayLayout(int32_t state) const {
    if (const auto animator = GetComponent<Animator>()) animator->Play(state, 0);
}
// Completes once the animator has played the given state to its end. The caller must have started
// that state with PlayLayout first.
Task<> UILayoutFormation::WaitForLayout(int32_t state) {
    return GetAppTask().WaitUntil([this, state] {
        return AnimationUtility::CheckAnimatorPlayEndMultiFrame(GetComponent<Animator>(), state);
    });
}
bool UILayoutFormation::IsPlayingUILayoutInOutAnimation() const {
    const auto animator = GetComponent<Animator>();
    const int32_t states[] = {AnimationParam::AnimatorHash_In, AnimationParam::AnimatorHash_Out};
    // An animator that rests on the last frame of In is still in that state, but its
    // normalizedTime is 1 or more, so it no longer counts as playing. At 0.4 it does.
    return animator && AnimationUtility::CheckAnimatorPlay(animator, states) &&
           animator->CurrentState().normalizedTime < 1;
}

// The team

void UILayoutFormation::SetTeamStatus(int teamNo, int teamLevel, int teamPower, EnumElementType element) {
    _teamStatus->SetSelectNumber(teamNo);
    _teamStatus->SetTeamLevel(teamLevel);
    _teamStatus->SetTeamPower(teamPower);
    _teamStatus->SetIcon(element);
}
void UILayoutFormation::SetTeamDetailButtonGrayOut(bool grayOut) {
    _teamDetailButton->SetInteractable(!grayOut);
    _teamDetailButton->SetGrayOut(grayOut);
}
// The buttons of the list stay off until HideTeamDetails, since the list is only moved out by the
// animation and not deactivated here.
void UILayoutFormation::ShowTeamDetails() {
    _inventoryList->SetButtonEnable(false);
    PlayLayout(AnimationParam::AnimatorHash_Out);
    _teamDetails->Show();
}
void UILayoutFormation::HideTeamDetails() {
    _teamDetails->Hide();
    PlayLayout(AnimationParam::AnimatorHash_In);
    _inventoryList->SetButtonEnable(true);
}

// The list

void UILayoutFormation::BindList() {
    // The lambdas look the callbacks up at the moment of the touch, so handlers set after Create
    // are still reached.
    _inventoryTab->Setup();
    _inventoryTab->OnSelected = [this](int index) { Tell(OnSelectedListTab, index); };
    _inventoryList->Setup(true);
    _inventoryList->OnSelected = [this](int index) { Tell(OnItemSelected, index); };
    _inventoryList->OnSortSelected = [this] { Tell(OnSortSelected); };
    _inventoryList->OnItemDragEvent = [this](bool dragging, int index, const Ptr<PointerEvent>& event) {
        Tell(OnDragItemEvent, dragging, index, event);
    };
}

void UILayoutFormation::UpdateList(const ui::PlacementIcons& data, ui::IUIPlacementIconViewModel viewModel,
                                   int currentPage) {
    const auto list = _inventoryList->GetSceneObject();
    // A hidden list is switched on while it takes its view model and data, then hidden again. One
    // that was visible stays visible.
    const bool isSeen = list->IsActiveSelf();
    list->SetActive(true);
    _inventoryList->SetUIPlacementIconViewModel(std::move(viewModel));
    _inventoryList->SetData(data, currentPage);
    list->SetActive(isSeen);
}
void UILayoutFormation::SetInventoryNum(int num, int maxNum) {
    UIUtility::SetText(_inventoryNum, UIUtility::NumToString(num));
    UIUtility::SetText(_inventoryMaxNum, UIUtility::NumToString(maxNum));
}
bool UILayoutFormation::IsUISetting() const { return _inventoryList->IsUISetting(); }

// Waits without a time limit: an index that never gets a cell keeps the caller waiting until the
// task is cancelled.
Task<Ptr<Rectangle>> UILayoutFormation::GetRectTransformWaitUntilGet(FormationUIParts target, int index) {
    const auto find = [this, target, index] {
        return target == FormationUIParts::Team ? _changeTeam->GetCellRt(index)
                                                : _inventoryList->GetCellRt(index);
    };
    co_await GetAppTask().FastWaitUntil([&find] { return bool(find()); });
    // Looked up once more after the wait, so the caller gets the cell as it is now.
    co_return find();
}

// All teams

// One in each frame: the screen is seen meanwhile.
Task<> UILayoutFormation::SetupChangeTeam() {
    // The panel gets its teams in one go, after the last has been collected. The position in
    // GetAll, counted from 0, is the index that later comes back in OnTeamChange and
    // OnChangeFavorite.
    std::vector<ui::TeamListInfo> teams;
    const auto formations = _userFormations->GetAll();
    for (size_t i = 0; i < formations.size(); ++i) {
        co_await GetAppTask().Yield();
        teams.emplace_back(static_cast<int>(i), *formations[i]);
    }
    _changeTeam->Setup(std::move(teams), _userFormations->GetCurrentIndex(),
                       _userFormations->GetUserFormationData().FavoriteNotActiveIndex());
    _changeTeam->OnCharacterTap = [this](DioramaPlacementType type, const std::string& uniqueId) {
        Tell(OnCharacterTap, type, uniqueId);
    };
    _changeTeam->OnSelectedBackButton = [this] { Tell(OnSelectedBackButton); };
    _changeTeam->OnTeamChange = [this](int index) { Tell(OnChangeFormation, index); };
    _changeTeam->OnChangeFavorite = [this](int index) { ChangeFavorite(index); };

    // Both the cube and the mark are optional: if either fails to load, dragging goes on without
    // it. They start out of sight, the cube inactive and the mark in its Disable state.
    _cubeUI = co_await ui::UIPartsCube::Create(_uiPostRootHolder->Root());
    if (_cubeUI) _cubeUI->SetActive(false);
    const auto mark = co_await assets::ResourceLoader::InstantiateAsset(c_leaderMark, GetSceneObject(),
                                                                        GetCancellationToken());
    if (mark) _leaderMarkAnim = mark->GetComponent<Animator>();
    if (_leaderMarkAnim) _leaderMarkAnim->Play(AnimationParam::AnimatorHash_Disable, 0);
}

void UILayoutFormation::UpdateFormation(int index, const data::UserFormation& formation) {
    _changeTeam->SetItem(ui::TeamListInfo(index, formation));
}

void UILayoutFormation::ShowChangeTeamUI() { AsyncFlow::Run(OpenChangeTeam()); }

Task<> UILayoutFormation::OpenChangeTeam() {
    // Held until this coroutine ends, so the guard covers the opening motion as well as the
    // preparation.
    const auto guard = _tapGuard->PostCanvasTapGuard();
    // The flag is set and tested in one step, so a second call while the panel is open leaves
    // before it changes anything.
    if (std::exchange(_isShowChangeTeam, true)) co_return;
    _teamDetailButton->SetInteractable(false);
    _teamStatus->SetButtonEnable(false);
    constexpr int32_t c_changeTeam = AnimationParam::AnimatorHash_UIFormation_ChangeTeam;
    PlayLayout(c_changeTeam);
    // The panel opens with Copy on offer, whatever state the buttons were left in.
    ShowPasteButtons(false);
    _changeTeam->SetUpFavorite(_userFormations->GetUserFormationData().FavoriteNotActiveIndex(), true);
    const auto formations = _userFormations->GetAll();
    // Counts the teams that have somebody in them. With five teams of which one is filled, the
    // count is 1 and the current team, if it is that one, may not be deleted.
    const auto filled =
        std::ranges::count_if(formations, [](const auto& each) { return !each->IsEmptyPlacement(); });
    const auto current = _userFormations->GetCurrentFormation();
    // A missing current team is treated like an empty one: nothing to copy and nothing to delete.
    const bool isEmpty = !current || current->IsEmptyPlacement();
    SetTeamEditCopyButtonEnable(isEmpty);
    SetTeamEditDeleteButtonEnable(filled < 2, isEmpty);
    Tell(OnTeamEditMode, true);
    co_await WaitForLayout(c_changeTeam);
}

// The owner hears that editing is over before the panel starts to close. OnCloseTeamEdit follows
// without awaiting the return motion.
void UILayoutFormation::OnChangeTeamBackButton() {
    ui::PlaySystemSe("sys_pop_close");
    Tell(OnTeamEditMode, false);
    CloseChangeTeam();
    Tell(OnCloseTeamEdit);
}
void UILayoutFormation::CloseChangeTeam() {
    // When the panel isn't open, nothing is played and no button is changed.
    if (!std::exchange(_isShowChangeTeam, false)) return;
    _teamDetailButton->SetInteractable(true);
    AsyncFlow::Run(ReturnToList());
}
Task<> UILayoutFormation::ReturnToList() {
    constexpr int32_t c_returnList = AnimationParam::AnimatorHash_UIFormation_ReturnList;
    PlayLayout(c_returnList);
    co_await WaitForLayout(c_returnList);
    // The flag is read after the wait because the panel may have been opened again meanwhile; the
    // button then stays off.
    _teamStatus->SetButtonEnable(!_isShowChangeTeam);
}

void UILayoutFormation::ChangeFavorite(int index) {
    // A further change is dropped while the guard is up, which lasts until the frame yield in
    // GuardFavorite is over.
    if (_favoriteDuplicationGuard) return;
    AsyncFlow::Run(GuardFavorite());
    const auto formation = _userFormations->GetUserFormationData().Get(index);
    // An empty team can't be the favorite: its mark is taken off and the owner isn't told.
    if (!formation || formation->IsEmptyPlacement()) return _changeTeam->SetFavorite(index, false, false);
    // For team 2 the owner gets 2 when the mark was put on and -1 when it was taken off.
    Tell(OnChangeFavorite, _changeTeam->ChangeFavorite(index, false) ? index : -1);
}
Task<> UILayoutFormation::GuardFavorite() {
    _favoriteDuplicationGuard = true;
    // Lowers the guard even if the wait is cancelled; otherwise no favorite could be changed
    // afterwards.
    const ScopeEnd free([this] { _favoriteDuplicationGuard = false; });
    co_await GetAppTask().Yield();
}

// Copies of teams

void UILayoutFormation::BindEditButtons() {
    const auto bind = [this](const Ptr<ui::ExButton>& button, Action action) {
        ui::GameUIManager::GetInstance()->SetButtonEvent(button, {this, std::move(action)});
    };
    bind(_copyButton, [this] { Tell(OnFormationEditEvent, FormationEditEvent::Copy); });
    bind(_pasteButton, [this] {
        // Buttons, balloon and notice are dealt with before the owner is told, so the notice names
        // the team that was current when the button was pressed.
        ShowPasteButtons(false);
        _balloonAnim->Play(AnimationParam::AnimatorHash_Out, 0);
        PlayEditNotice(Localization::Get("cmn_mes_formation_paste", CurrentTeamName()));
        Tell(OnFormationEditEvent, FormationEditEvent::Paste);
    });
    bind(_clearButton, [this] {
        ShowPasteButtons(false);
        _balloonAnim->Play(AnimationParam::AnimatorHash_Out, 0);
        Tell(OnFormationEditEvent, FormationEditEvent::Clear);
    });
    bind(_deleteButton, [this] { Tell(OnFormationEditEvent, FormationEditEvent::Delete); });
}

std::string UILayoutFormation::CurrentTeamName() const {
    // Indices count from 0 and names from 1, so index 0 is shown as team 1.
    return Localization::Get("cmn_mes_team", _userFormations->GetCurrentIndex() + 1);
}
void UILayoutFormation::ShowPasteButtons(bool isCopied) {
    _copyButton->GetSceneObject()->SetActive(!isCopied);
    _pasteButton->GetSceneObject()->SetActive(isCopied);
    _clearButton->GetSceneObject()->SetActive(isCopied);
}
// Copy itself only raises an event. The owner calls this in reply, and only then do Paste and
// Clear take the place of Copy.
void UILayoutFormation::PlayTeamCopyEffect() {
    ShowPasteButtons(true);
    UIUtility::SetText(_balloonMessage, CurrentTeamName());
    _balloonAnim->Play(AnimationParam::AnimatorHash_In, 0);
    PlayEditNotice(Localization::Get("cmn_mes_formation_copy", CurrentTeamName()));
}

void UILayoutFormation::PlayEditNotice(const std::string& message) {
    UIUtility::SetText(_noticeMessage, message);
    // All notices share one token source, and the layout's own token is passed along so that a
    // running notice is tied to the life of the layout.
    AsyncFlow::CancellableTaskRun(
        _noticeCancellation, [this](CancellationToken token) { return PlayNotice(std::move(token)); },
        GetCancellationToken());
}
Task<> UILayoutFormation::PlayNotice(CancellationToken token) {
    constexpr float c_seconds = 2;
    _noticeAnim->Play(AnimationParam::AnimatorHash_In, 0);
    // The two seconds run in game time and count from the start of the In motion, not from its
    // end.
    co_await GetAppTask().DelaySecond(c_seconds, TimeMode::GameTime, token);
    _noticeAnim->Play(AnimationParam::AnimatorHash_Out, 0);
}

void UILayoutFormation::SetTeamEditButtonEnable(bool value) {
    // Pointers, because a list of the members themselves would copy them.
    for (const auto* button : {&_pasteButton, &_clearButton, &_deleteButton, &_copyButton})
        (*button)->SetInteractable(value);
    _changeTeam->SetBackButtonEnable(value);
}
void UILayoutFormation::SetTeamEditDeleteButtonEnable(bool isOnly, bool isEmpty) {
    // A filled team that is the only one is marked as disabled but stays interactable; an empty
    // one is neither. The owner can tell the first case by IsDeleteButtonActiveDisable.
    _deleteButton->SetIsActiveDisable(isOnly || isEmpty);
    _deleteButton->SetInteractable(!isEmpty);
}
void UILayoutFormation::SetTeamEditCopyButtonEnable(bool isDisable) {
    _copyButton->SetIsActiveDisable(isDisable);
}
bool UILayoutFormation::IsDeleteButtonActiveDisable() const { return _deleteButton->IsActiveDisable(); }

// Dragging

void UILayoutFormation::DragStart(bool dispLeaderMark) {
    PlayLayout(AnimationParam::AnimatorHash_UIFormation_DragOn);
    // Scrolling is stopped so that the list doesn't move along with the drag.
    _inventoryList->SetScrollEnable(false);
    if (dispLeaderMark && _leaderMarkAnim) _leaderMarkAnim->Play(AnimationParam::AnimatorHash_In, 0);
}
// Brings back everything a drag may have changed, including the put away motion and the status
// comparison, which returns to the values it had after Setup.
void UILayoutFormation::DragEnd() {
    PlayLayout(AnimationParam::AnimatorHash_UIFormation_DragOff);
    _inventoryList->SetScrollEnable(true);
    _inventoryList->SetButtonEnable(true);
    if (_leaderMarkAnim) _leaderMarkAnim->Play(AnimationParam::AnimatorHash_Disable, 0);
    _diffStatusGroup->SetData(-1, {}, {});
    PlayPutAwayMotion(false);
}

void UILayoutFormation::SetLeaderMarkPosition(const Vector3& position) {
    if (_leaderMarkAnim) _leaderMarkAnim->GetTransform()->SetPosition(position);
}
void UILayoutFormation::SetCube(int rank) {
    // A negative rank leaves the icon as it was.
    if (_cubeUI && rank >= 0) _cubeUI->SetIcon(rank);
}
void UILayoutFormation::ShowCube(bool isShown) {
    if (_cubeUI && _cubeUI->GetSceneObject()->IsActiveSelf() != isShown) _cubeUI->SetActive(isShown);
}
void UILayoutFormation::SetCubeScreenPosition(Vector2 screenPosition) {
    if (_cubeUI) _cubeUI->SetScreenPosition(screenPosition);
}
void UILayoutFormation::PlayPutAwayMotion(bool on) {
    // Asking for the same state again doesn't restart the motion or the sound. While the animator
    // is inactive the state isn't recorded either, so a later call can still play it.
    if (on == _putAwayMotionState || !_putAwayAnim->IsActiveAndEnabled()) return;
    if (on) ui::PlaySystemSe("sys_focus");
    _putAwayAnim->Play(on ? AnimationParam::AnimatorHash_On : AnimationParam::AnimatorHash_Off, 0);
    _putAwayMotionState = on;
}

// What the player has touched

AutoReleaseHandle UILayoutFormation::ShowSelectionStatus(data::UIDiffStatusModel model,
                                                         std::function<Task<>()> onDetail,
                                                         std::function<void()> onTouchOutSide) {
    return _simpleStatusUI->ShowSelection(model, std::move(onDetail), std::move(onTouchOutSide));
}

}  // namespace game::screens
