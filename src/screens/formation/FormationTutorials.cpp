#include "screens/formation/FormationTutorials.h"

#include "data/master/ConstAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/user/OwnedCopies.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/BackButton.h"
#include "platform/collection/Sort.h"
#include "platform/ui/Canvas.h"
#include "screens/formation/FormationDioramaModule.h"
#include "screens/formation/FormationInventory.h"
#include "screens/formation/FormationViewController.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/tutorial/UILayoutCmnUnMask.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/TopBackground.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIChangeTeam.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "usecases/training/PlacementGetters.h"
#include "world/models/DioramaSet.h"

namespace game::screens {

using data::EnumTutorialFree;
using data::UIPlacementIconModel;

static Ptr<ui::IGlobalMenuUIPresenter> FooterOfLesson() {
    const auto ui = ui::GameUIManager::GetInstance(false);
    return ui ? ui->GlobalMenuUIPresenter : nullptr;
}

// ---- What both lessons have in common

void FormationTutorial::OnInitialize() {
    _presenter->OnInitialize();
    AsyncFlow::Run(Play(_viewController->ViewToken()));
}
void FormationTutorial::OnUpdateByFrame() {
    if (!IsDragStep()) return _presenter->OnUpdateByFrame();
    _viewController->DragItemProcess();
    _viewController->UpdateCube();
}
void FormationTutorial::OnBackKey() {
    if (!IsGuided()) _presenter->OnBackKey();
}
void FormationTutorial::OnSelectedGlobalMenu() {
    if (!IsGuided()) _presenter->OnSelectedGlobalMenu();
}
void FormationTutorial::OnCharacterLongTap(DioramaPlacementType type, const std::string& uniqueId) {
    if (!IsGuided()) _presenter->OnCharacterLongTap(type, uniqueId);
}
void FormationTutorial::OnCharacterTap(DioramaPlacementType type, const std::string& uniqueId) {
    if (!IsGuided()) _presenter->OnCharacterTap(type, uniqueId);
}
void FormationTutorial::OnItemTap(int index) {
    if (!IsGuided()) _presenter->OnItemTap(index);
}
void FormationTutorial::OnSelectedDioramaAnchor(Anchor anchor) {
    if (!IsGuided()) _presenter->OnSelectedDioramaAnchor(std::move(anchor));
}
void FormationTutorial::OnSortSelected() {
    if (!IsGuided()) _presenter->OnSortSelected();
}
void FormationTutorial::OnChangeFormation(int index, bool force, bool makeBusy) {
    _presenter->OnChangeFormation(index, force, makeBusy);
}
void FormationTutorial::OnChangeTeamFavorite(int index) {
    if (!IsGuided()) _presenter->OnChangeTeamFavorite(index);
}
void FormationTutorial::OnFormationEditEvent(FormationEditEvent event) {
    if (!IsGuided()) _presenter->OnFormationEditEvent(event);
}
void FormationTutorial::OnTeamEditMode(bool isTeamEditMode) {
    if (CanChangeTeam()) _presenter->OnTeamEditMode(isTeamEditMode);
}
void FormationTutorial::OnCloseTeamEdit() {
    if (CanChangeTeam()) _presenter->OnCloseTeamEdit();
}
bool FormationTutorial::IsDragModelValid(int anchorOrder) {
    return !IsGuided() && _presenter->IsDragModelValid(anchorOrder);
}
void FormationTutorial::OnDragModelEnd(bool isCancel, Layer releaseLayer) {
    _presenter->OnDragModelEnd(isCancel, releaseLayer);
}
void FormationTutorial::OnDragDioramaAnchor(Anchor anchor, bool on, Ptr<PointerEvent> event) {
    if (!IsGuided()) _presenter->OnDragDioramaAnchor(std::move(anchor), on, std::move(event));
}

// The drag

bool FormationTutorial::IsDragItemValid(int index) {
    const bool isWrongOne = IsDragStep() && index != _drag->icon;
    if (isWrongOne) NameWhoIsWanted();
    return !isWrongOne && (!IsGuided() || IsDragStep()) && _presenter->IsDragItemValid(index);
}
void FormationTutorial::NameWhoIsWanted() const {
    const auto& icon = *Layout().InventoryList()->ListData().at(_drag->icon);
    Layout().PlayEditNotice(Localization::Get("training_who_is_wanted",
                                              _placementNameGetter->GetName(_drag->type, icon.UniqueId)));
}
void FormationTutorial::OnDragItemEnd(bool isCancel, Layer releaseLayer) {
    if (!IsDragStep()) return _presenter->OnDragItemEnd(isCancel, releaseLayer);
    EndDrag(*_drag, isCancel, releaseLayer);
    Layout().InventoryList()->SetScrollEnable(false);
    if (!_drag->dropped.IsCompleted()) ShowAim();
}
void FormationTutorial::OnChangedFormation() {
    if (IsDragStep() && _drag->dropped.IsCompleted()) _drag->changed.TrySetResult();
    _presenter->OnChangedFormation();
}

Task<> FormationTutorial::LetDrag(DioramaPlacementType type, int icon, int anchorOrder,
                                  CancellationToken token) {
    const Drag drag{type, icon, anchorOrder};
    _drag = drag;
    const auto from = co_await Layout().GetRectTransformWaitUntilGet(FormationUIParts::Inventory, icon);
    token.ThrowIfCancellationRequested();
    Layout().InventoryList()->SetScrollEnable(false);
    ShowAim();
    AsyncFlow::Run(_viewController->CreateTutorialDragGuide(
        {from, from->GetRootCanvas()->GetCamera()},
        {_dioramaManager->GetAnchorTransform(anchorOrder), Ptr<Camera>(_mainCamera)},
        [drag] { return drag.dropped.IsCompleted(); }));
    co_await wait::WithToken(drag.changed.Task(), token);
}
void FormationTutorial::ShowAim() const {
    _presenter->DeleteAllMarkers();
    _presenter->ChangeDioramaAnchorColor(_drag->type, _drag->anchorOrder);
}

// The screen

UILayoutFormation& FormationTutorial::Layout() const { return *_viewController->Layout(); }

Task<> FormationTutorial::WaitForList(CancellationToken token) const {
    const auto guard = _tapGuard->PostCanvasTapGuard();
    co_await wait::While([layout = _viewController->Layout()] { return layout && layout->IsUISetting(); },
                         LoopTiming::Update, token);
}
AutoReleaseHandle FormationTutorial::LockFooter() const {
    const auto footer = FooterOfLesson();
    return footer ? footer->ForceButtonInteractableAll(false) : nullptr;
}
void FormationTutorial::SetButtonsGrayOut(bool grayOut) const {
    Layout().SetTeamChangeButtonGrayOut(grayOut);
    Layout().SetTeamDetailButtonGrayOut(grayOut);
    Layout().InventoryList()->SetSortButtonGrayOut(grayOut);
}
void FormationTutorial::FreeScreen() const {
    if (!_viewController || !_viewController->Layout()) return;
    Layout().InventoryList()->SetScrollEnable(true);
    SetButtonsGrayOut(false);
}

// Without those who are only there for training.
std::vector<std::shared_ptr<data::UserCharacter>> FormationTutorial::NewestCharacters() const {
    auto characters = _userCharacters->GetAll();
    std::erase_if(characters, [](const auto& each) { return each->IsReinforceCharacter(); });
    StableSort(characters, [](const auto& a, const auto& b) { return a->CreatedAt > b->CreatedAt; });
    return {characters.begin(), characters.end()};
}
int FormationTutorial::FindIcon(const std::function<bool(const UIPlacementIconModel&)>& isWanted) const {
    const auto& icons = Layout().InventoryList()->ListData();
    const auto found = std::ranges::find_if(icons, [&](const auto& icon) { return isWanted(*icon); });
    return found == icons.end() ? -1 : static_cast<int>(found - icons.begin());
}

// ---- The newest companion joins the team

bool FormationPresenter_TutorialFreeFormation::IsGuided() const {
    return !_tutorialFreeTrigger->IsCompleteFreeFormationEnd() &&
           !(LastDrag() && LastDrag()->changed.IsCompleted());
}
void FormationPresenter_TutorialFreeFormation::OnSelectedPlacementTab(int index) {
    if (_tutorialFreeTrigger->IsCompleteFreeFormationEnd()) _presenter->OnSelectedPlacementTab(index);
}
void FormationPresenter_TutorialFreeFormation::OnNotifyNoChangeDioramaForLeader() {
    if (_tutorialFreeTrigger->IsCompleteFreeFormationEnd()) _presenter->OnNotifyNoChangeDioramaForLeader();
}

Task<> FormationPresenter_TutorialFreeFormation::Play(CancellationToken token) {
    const ScopeEnd free([this] {
        FreeScreen();
        if (const auto footer = FooterOfLesson()) footer->SetButtonEnableAll(true);
    });
    SetButtonsGrayOut(true);
    if (const auto footer = FooterOfLesson()) footer->SetButtonEnableAll(false);
    const auto footerLock = LockFooter();
    co_await WaitForList(token);
    co_await LetDrag(DioramaPlacementType::Character, NewestIcon(),
                     _mstConst->GetValue("TUTORIAL_FORMATION_CHARACTER_DRAG_ANCHOR"), token);
    Layout().InventoryList()->SetScrollEnable(false);
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::FreeFormationEnd, false, token);
}

int FormationPresenter_TutorialFreeFormation::NewestIcon() const {
    for (const auto& character : NewestCharacters()) {
        if (_dioramaManager->GetPlacement(character->Id)) continue;
        const auto isFreeOne = [&](const auto& icon) {
            return icon.MasterId == character->CharacterId && !icon.IsUsed;
        };
        return std::max(0, FindIcon(isFreeOne));
    }
    return 0;
}

// Another leader would be another lesson.
void FormationPresenter_TutorialFreeFormation::EndDrag(const Drag& drag, bool isCancel, Layer releaseLayer) {
    _presenter->OnDragItemEnd(isCancel || _presenter->IsAnchorOrderLeader(), releaseLayer);
    if (_presenter->IsAnchorOrderValid()) drag.dropped.TrySetResult();
}

// ---- A second team

void FormationPresenter_TutorialFreeTeam::OnSelectedPlacementTab(int index) {
    const bool isOpening = _canOpenOrnaments && index != static_cast<int>(DioramaPlacementType::Character);
    if (!_isDone && !isOpening) return;
    _presenter->OnSelectedPlacementTab(index);
    if (isOpening) _ornamentsOpened.TrySetResult();
}
void FormationPresenter_TutorialFreeTeam::OnCloseTeamChange() {
    _presenter->OnCloseTeamChange();
    _teamsClosed.TrySetResult();  // the lesson goes on at once, and closes the panel to the player
}

void FormationPresenter_TutorialFreeTeam::EndDrag(const Drag& drag, bool isCancel, Layer releaseLayer) {
    const bool isLeader = drag.type == DioramaPlacementType::Character;
    const bool isThere = isLeader ? _presenter->IsAnchorOrderLeader() : _presenter->IsAnchorOrderValid();
    _presenter->OnDragItemEnd(isCancel || !isThere, releaseLayer);
    if (!isLeader && !isCancel && isThere) drag.dropped.TrySetResult();
}
void FormationPresenter_TutorialFreeTeam::OnNotifyNoChangeDioramaForLeader() {
    if (_isDone) return _presenter->OnNotifyNoChangeDioramaForLeader();
    AsyncFlow::Run(ChangeLeader(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
Task<> FormationPresenter_TutorialFreeTeam::ChangeLeader() {
    const auto drag = LastDrag();
    if (co_await _presenter->IfNecessaryShowAskChangeLeader() && drag) drag->dropped.TrySetResult();
    if (_viewController->Layout()) Layout().InventoryList()->SetScrollEnable(false);
}

Task<> FormationPresenter_TutorialFreeTeam::Tell(std::string story, CancellationToken token,
                                                 std::string characterName) const {
    const auto guard = _tapGuard->CanvasTapGuard();  // the story lies above it
    StoryVariables variables;
    if (!characterName.empty()) variables[TutorialStoryKeyword::CharacterName] = std::move(characterName);
    co_await _worldStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/" + story + ".story",
                                          std::move(variables), nullptr, false, token);
}

Task<> FormationPresenter_TutorialFreeTeam::Play(CancellationToken token) {
    const BackButtonHold hold;
    const ScopeEnd free([this] { FreeScreen(); });
    const auto footerLock = LockFooter();
    Layout().InventoryList()->SetScrollEnable(false);
    co_await WaitForList(token);
    co_await ChooseEmptyTeam(token);
    SetButtonsGrayOut(true);

    const auto characters = NewestCharacters();
    const auto& newest = *characters.at(0);
    co_await Tell("change_leader", token, newest.MasterData().LocalizeName());
    co_await PlaceLeader(newest.CharacterId, token);
    co_await Tell("change_leader_done", token);
    co_await OpenOrnaments(token);
    co_await PlaceOrnament(token);
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::TeamMenu, false, token);
    co_await Tell("change_item_done", token);
    _isDone = true;
}

Task<> FormationPresenter_TutorialFreeTeam::ChooseEmptyTeam(CancellationToken token) {
    _canChangeTeam = true;
    {
        const auto background = _topBGPresenter->ShowTopMostBackground();
        const auto guard = _tapGuard->PostCanvasTapGuard();
        co_await Tap(Layout().ChangeButton()->Button(), token);
    }
    Layout().ShowChangeTeamUI();
    co_await Tell("change_team", token);
    constexpr int c_second = 1;
    if (_formationGetter->GetFormations().at(c_second)->IsEmptyPlacement()) {
        const auto background = _topBGPresenter->ShowTopMostBackground();
        const auto guard = _tapGuard->PostCanvasTapGuard();
        const auto team = co_await Layout().GetRectTransformWaitUntilGet(FormationUIParts::Team, c_second);
        co_await Tap(team->GetSceneObject()->GetComponentInChildren<Button>(), token);
        Layout().ChangeTeamUI()->ChangeSelected(c_second);
        constexpr Vector3 c_above{0, 48, 0};
        co_await Tap(Layout().ChangeTeamUI()->BackButton(), token, c_above);
        OnCloseTeamChange();
    }
    co_await wait::WithToken(_teamsClosed.Task(), token);
    _canChangeTeam = false;
}

Task<> FormationPresenter_TutorialFreeTeam::PlaceLeader(std::string characterId, CancellationToken token) {
    const int icon = FindIcon([&](const auto& each) { return each.MasterId == characterId && !each.IsUsed; });
    if (icon < 0)
        throw ArgumentOutOfRangeException("The newest companion isn't in the list, or has a place already");
    co_await LetDrag(DioramaPlacementType::Character, icon, 0, token);
}

Task<> FormationPresenter_TutorialFreeTeam::OpenOrnaments(CancellationToken token) {
    _canOpenOrnaments = true;
    constexpr int c_ornaments = static_cast<int>(DioramaPlacementType::Ornament);
    const auto tabs = Layout().InventoryTab();
    const auto place = RectangleOf(*tabs);
    const auto cover = co_await ui::UILayoutCmnUnMask::Create(_systemCanvas, place, token);
    const auto guide = co_await _guideIconProvider->Appear("Prefabs/UI/Common/UI_Parts_TapSet_Tutorial",
                                                           {.UIParts = place,
                                                            .Offset = {100, -30, 0},
                                                            .OnClick =
                                                                [this] {
                                                                    ui::PlaySystemSe("sys_tab");
                                                                    OnSelectedPlacementTab(c_ornaments);
                                                                }},
                                                           token);
    const ScopeEnd remove([cover, guide] {
        if (guide) guide->Dispose();
        if (cover) cover->Dispose();
    });
    if (guide) {
        const auto tab = RectangleOf(*tabs->Buttons().at(c_ornaments));
        const auto corners = tab->WorldCorners();
        const Vector3 middle = (corners[0] + corners[2]) * 0.5f;
        const auto camera = _canvasProvider->UI_Canvas()->GetCamera();
        guide->ResizeTapArea(*tab);
        guide->ChangeTapAreaPosition((camera ? camera->WorldToScreenPoint(middle) : middle).XY());
    }
    co_await wait::WithToken(_ornamentsOpened.Task(), token);
}

Task<> FormationPresenter_TutorialFreeTeam::PlaceOrnament(CancellationToken token) {
    if (_userOrnaments->GetAll().empty()) co_return;
    const auto anchors = _dioramaManager->GetAnchorOrnaments();
    if (anchors.empty()) throw InvalidOperationException("オーナメントアンカーが存在しません。");
    const auto id = _mstConst->GetValueString("TUTORIAL_FORMATION_ADD_ORNAMENT_ID");
    int icon = FindIcon([&](const auto& each) { return each.MasterId == id; });
    if (icon < 0) icon = static_cast<int>(Layout().InventoryList()->ListData().size()) - 1;
    co_await LetDrag(DioramaPlacementType::Ornament, icon, anchors.front()->Order(), token);
}

}  // namespace game::screens
