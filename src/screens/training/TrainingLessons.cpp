/*
 * Leads the player through his first level-up and rank-up. The portal lesson plays a story, hands
 * over a gift if there is one and points at the button that opens the page. There TrainingLesson
 * stands in front of the ordinary presenter: it forwards the page's events, lets through only
 * drags of the wanted icon, and awaits base, materials, execution and the way home in turn. The
 * derived lessons decide who is wanted and how the lesson ends; _index and _order carry the
 * present wish between the steps.
 */
#include "screens/training/TrainingLessons.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/OwnedCopies.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/BackButton.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"
#include "platform/ui/Canvas.h"
#include "platform/widget/Button.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/TabWireFrames.h"
#include "screens/training/TrainingDialogs.h"
#include "screens/training/TrainingDragLayout.h"
#include "screens/training/TrainingGround.h"
#include "screens/training/TrainingMaterialList.h"
#include "screens/training/TrainingPickup.h"
#include "screens/training/TrainingSelectMaterialPresenter.h"
#include "screens/training/TrainingSelection.h"
#include "screens/training/UIPartsGuideBalloon.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialButtonController.h"
#include "ui/tutorial/TutorialGlobalMenuMask.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/TopBackground.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "usecases/training/PlacementGetters.h"
#include "usecases/training/TrainingResults.h"
#include "world/common/IDioramaMarkerPresenter.h"

namespace game::screens {

using data::EnumTutorialFree;

constexpr const char* c_hand = "Prefabs/UI/Common/UI_Parts_TapSet_Tutorial";

// The hand

static AutoReleaseHandle HoldGuide(ui::TutorialGuideHandlerRef guide) {
    // The handle owns the guide and takes it away when it is released, also when a cancellation
    // unwinds the coroutine.
    return OnRelease([guide = std::move(guide)] {
        if (guide) guide->Dispose();
    });
}

Task<> TrainingLessonGuide::TapButton(Ptr<Button> button, CancellationToken token) {
    const auto dark = _topBGPresenter->ShowTopMostBackground();
    const CompletionSource<> tapped;
    // A tap on the copy only completes the source and does not start what the original does. That
    // is left to the caller, as TrainingLesson::Play does with Execute.
    const auto copy = _tutorialButtonController->CloneButton(button, [tapped] { tapped.TrySetResult(); });
    button->GetSceneObject()->SetActive(false);
    // Runs after a tap as well as after a cancellation, so the original comes back either way. The
    // button is tested because the screen may have destroyed it by then.
    const ScopeEnd restore([button, copy] {
        copy->Dispose();
        if (button) button->GetSceneObject()->SetActive(true);
    });
    // Declared after the restoring object and therefore released before it: the hand is gone when
    // the original button returns.
    const auto guide =
        HoldGuide(co_await _guideIconProvider->Appear(c_hand, {.UIParts = RectangleOf(*button)}, token));
    co_await wait::WithToken(tapped.Task(), token);
}

Task<> TrainingLessonGuide::TapHome(CancellationToken token) {
    constexpr auto c_home = ui::GlobalUICategory::Home;
    const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    // Without a footer or a home button there is nothing to tap, and the way home starts at once.
    if (const auto home = footer ? footer->GetButtonRectTransform(c_home) : nullptr) {
        const auto mask = co_await _tutorialGlobalMenuMask->CreateUnMask(_systemCanvas, c_home);
        const CompletionSource<> tapped;
        const auto tap = [tapped] {
            ui::PlaySystemSe("sys_tap_01");
            tapped.TrySetResult();
        };
        const auto guide = HoldGuide(co_await _guideIconProvider->Appear(
            "Prefabs/UI/Common/UI_Parts_TapSet_Tutorial_Reverse",
            {.UIParts = home, .Offset = {0, 40, 0}, .OnClick = tap}, token));
        co_await wait::WithToken(tapped.Task(), token);
    }
    // Not awaited, so the lesson is finished before the home screen is there.
    AsyncFlow::Run(_globalMenuWireFrame->ToHome());
}

// The portal

bool TrainingPortalLessons::IsAboutRanks() const { return _tutorialFreeTrigger->IsActiveRankUp(); }
bool TrainingPortalLessons::IsActive() const {
    return IsAboutRanks() || _tutorialFreeTrigger->IsActiveLevelUp();
}

Task<> TrainingPortalLessons::Play(Ptr<Button> button, Gift gift, CancellationToken token) {
    const BackButtonHold hold;
    // Ranks come first: when both lessons are active, only the one about ranks is played.
    if (IsAboutRanks()) {
        co_await _worldStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/free_rank_up_01_portal.story", {},
                                              nullptr, true, token);
    } else {
        // The transition is kept from finishing until the gift has arrived, so the page is
        // uncovered and the story told with the new friend already there.
        const auto cover = _trainingWireFrame->AbandonCurrentTransition();
        if (gift) co_await Take(gift, token);
        if (cover) co_await _trainingWireFrame->EndCurrentTransition(cover);
        co_await _worldStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/main_02_05_guide_training.story",
                                              {}, nullptr, false, token);
    }
    co_await _guide->TapButton(button, token);
}

Task<> TrainingPortalLessons::Take(Gift gift, CancellationToken token) {
    const auto response = co_await gift->Get(token);
    _trainingResults->ReceivePictureBook(response, response.UserCharacters, {});
    _userCharacters->AddAll(response.UserCharacters);
    // Marked only after the friend has been added. If the request throws, the status stays as it
    // was and the gift is not taken for given.
    _tutorialFreeSetter->UpdateTutorialFreeStatus(EnumTutorialFree::AddLevelUpCharacter, true);
    _ecosystemAnalyzer->SendCharaGet(response.UserCharacters, services::EcosystemChangeReason::Tutorial);
}

// The page

void TrainingLesson::OnInitialize() {
    _presenter->OnInitialize();
    // Stays off until Play has seen all places filled, so the training cannot be started too
    // early.
    _viewController->Layout()->SetExecuteButtonInteractable(false);
}
void TrainingLesson::OnAppear() {
    _presenter->OnAppear();
    AsyncFlow::Run(Play(_viewController->ViewToken()));
}
void TrainingLesson::OnUpdate() { _presenter->OnUpdate(); }

// Gives the position in the list as it is now, or -1 when nobody fits. The number is no longer
// valid once the list has been rebuilt.
int TrainingLesson::IndexOf(const std::function<bool(const data::UIPlacementIconModel&)>& isWanted) const {
    const auto& icons = _viewController->Layout()->List()->ListData();
    const auto found = std::ranges::find_if(icons, [&](const auto& icon) { return isWanted(*icon); });
    return found == icons.end() ? -1 : static_cast<int>(found - icons.begin());
}
int TrainingLesson::MaterialCount() const {
    return static_cast<int>(_selection->CurrentSetMaterialIdList.size());
}

// Called again after each guide and accepted drag, so the controls are locked whatever the
// presenter did with them in between.
void TrainingLesson::HoldStill() {
    const auto layout = _viewController->Layout();
    layout->List()->SetScrollEnable(false);
    layout->List()->SetSortButtonGrayOut(true);
    layout->SetBatchSelectionButtonGrayOut(true);
    layout->SetBulkRankUpButtonGrayOut(true);
}

Task<> TrainingLesson::Play(CancellationToken token) {
    const auto layout = _viewController->Layout();
    layout->SetBackButtonGrayOut(true);
    layout->DisableListTab();
    HoldStill();
    const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    // Kept in a local so that the footer stays locked through the whole lesson, including a
    // cancelled one.
    const auto lock = footer ? footer->ForceButtonInteractableAll(false) : nullptr;

    co_await Introduce(token);
    co_await ShowDrag(IndexOfBase(), 0, token);
    while (!_selection->IsFullMaterialSlot(_viewController->Arguments().TrainingType)) {
        // The next material is searched in the list's current icons, so a pending rebuild has to
        // finish first.
        co_await wait::While([this] { return _list->IsUpDateListUIRequest(); }, LoopTiming::Update, token);
        // Counted from the selection and not by the loop. With one material set, the next is
        // number 2.
        const int next = MaterialCount() + 1;
        co_await ShowDrag(IndexOfMaterial(next), next, token);
    }
    layout->SetExecuteButtonInteractable(true);
    PointOutAnswers();
    // A refusal in the dialog leaves the materials selected, so the button is pointed out again
    // until a training has used them.
    while (MaterialCount() > 0) {
        co_await _guide->TapButton(layout->ExecuteButton(), token);
        co_await _presenter->Execute();
    }
    _presenter->HideGuides();
    co_await Complete(token);
    co_await _guide->TapHome(token);
}

// Until it stands there.
Task<> TrainingLesson::ShowDrag(int index, int order, CancellationToken token) {
    token.ThrowIfCancellationRequested();  // a story also ends when the screen does
    // When nobody fits, -1 becomes 0 and the first icon is asked for.
    _index = std::max(index, 0);
    _order = order;
    // The order matters: the list turns to the wanted icon, finishes its rebuild, and only then is
    // there a rectangle the hand can start from.
    _list->RequestChangeListUI(_list->UniqueIdAt(_index));  // the player can't turn the pages
    co_await wait::While([this] { return _list->IsUpDateListUIRequest(); }, LoopTiming::Update, token);
    const auto icon = co_await _viewController->Layout()->GetRectTransformWaitUntilGet(
        TrainingDragLayout::TrainingDragUIParts::Inventory, _index, token);
    _presenter->ShowSelectMarker();
    _markers->ChangeColor(order, true);
    NameWhoIsWanted();
    const auto canvas = icon->GetSceneObject()->GetComponentInParent<Canvas>();
    // The icon lies on a canvas and the place in the scene, so each end brings its own camera. The
    // guide ends when the base is set for order 0, or when at least that many materials are set.
    co_await _viewController->CreateTutorialDragGuide(
        {icon->GetTransform(), canvas ? canvas->GetCamera() : nullptr},
        {_viewController->Ground()->GetAnchor(order)->GetTransform(), _trainingCamera},
        [this, order] { return order == 0 ? _selection->IsSetBase() : MaterialCount() >= order; }, token);
    HoldStill();
}

void TrainingLesson::OnDragItemStart(int index) {
    const auto wanted = _list->IconOf(_list->UniqueIdAt(_index)),
               held = _list->IconOf(_list->UniqueIdAt(index));
    // Any equal copy will do, not just the one pointed at. If rank 2 at level 5 is wanted, another
    // such copy passes, while one at level 6 is refused and the presenter never hears of the drag.
    _isRightOne = wanted && held && !held->IsSelected && held->MasterId == wanted->MasterId &&
                  held->Rank == wanted->Rank && held->Level == wanted->Level;
    if (_isRightOne) _presenter->OnDragItemStart(index);
}
Task<> TrainingLesson::OnDragItemEnd(bool isCancel, CancellationToken token) {
    // The flag is cleared as it is read, so an approval counts for one drag only. After a refused
    // drag the player is told again who is wanted.
    if (!std::exchange(_isRightOne, false)) {
        NameWhoIsWanted();
        co_return;
    }
    const auto anchor = _pickup->EnterGroundAnchorWhilePickup;
    // Only base or material is told apart. With order 2 wanted, place 3 is accepted, while place 0
    // or no place counts as a cancel, which the presenter still receives so that it can end its
    // drag.
    const bool isThere = anchor && (anchor->Order() == 0) == (_order == 0);
    co_await _presenter->OnDragItemEnd(isCancel || !isThere, token);
    HoldStill();
}

// In the balloon over his place, which pops up anew.
void TrainingLesson::NameWhoIsWanted() {
    const auto icon = _list->IconOf(_list->UniqueIdAt(_index));
    if (!icon) return;
    const bool isBase = _order == 0;
    const auto layout = _viewController->Layout();
    const auto balloon = isBase ? layout->BaseSlotGuideBalloon() : layout->MaterialSlotGuideBalloon();
    balloon->SetMessage(Localization::Get(
        "training_who_is_wanted",
        Format("{0} Lv {1}", _placementNameGetter->GetName(icon->DioramaPlacementType(), icon->UniqueId),
               icon->Level)));
    balloon->ToScreenPoint(_trainingCamera,
                           _viewController->Ground()->GetAnchor(_order)->GetTransform()->Position());
    for (const bool isShown : {false, true}) {
        if (isBase) {
            _viewController->PlayActiveBaseSlotGuideBalloon(isShown);
        } else {
            _viewController->PlayActiveMaterialSlotGuideBalloon(isShown);
        }
    }
}

// Levels

Task<> TrainingSelectMaterialPresenter_FreeLevelUp_01::Introduce(CancellationToken token) {
    return _worldStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/free_level_up.story", {}, nullptr, true,
                                        token);
}

// Whoever fought beside the player in his first quests, or another friend when he has nothing left to learn.
int TrainingSelectMaterialPresenter_FreeLevelUp_01::IndexOfBase() const {
    const auto& quests = _mstInGameTutorialQuests->GetAll();
    const auto canLearn = [](const data::UIPlacementIconModel& icon) {
        return !icon.IsLevelMax && icon.MaterialType != data::EnumTrainingType::LevelUp;
    };
    const int first = IndexOf([&](const auto& icon) {
        return canLearn(icon) &&
               quests.First([&](const auto& quest) { return quest.CharacterId == icon.MasterId; }) != nullptr;
    });
    // The first search wants a friend from the quests who can still learn; only when it finds none
    // does anybody who can learn do.
    return first < 0 ? IndexOf(canLearn) : first;
}
// The number is ignored because each place takes the same kind of character. Those already
// selected are skipped, so repeated calls find different ones.
int TrainingSelectMaterialPresenter_FreeLevelUp_01::IndexOfMaterial(int) const {
    const auto kind =
        _mstConst->GetValueString("TUTORIAL_LEVEL_UP_ADD_CHARACTER_ID",
                                  GameConfigParam::DefaultConstTrainingTutorialMaterialCharacterId);
    return IndexOf([&](const auto& icon) {
        // Favorites must stay out, since Execute refuses to spend them and the lesson could not go
        // on.
        const bool isNeeded = icon.Favorite || icon.IsFormationMember();
        return icon.MasterId == kind && !icon.IsChecked && !icon.IsSelected && !isNeeded;
    });
}

void TrainingSelectMaterialPresenter_FreeLevelUp_01::PointOutAnswers() {
    _dialogs->OnAsked = [this](ui::CommonDialogViewController& dialog) {
        const auto layout = dialog.View()->GetSceneObject()->GetComponentInChildren<ui::UILayoutCmnDialog>();
        // A dialog without a positive button gets no hand. Otherwise the hand stays until that
        // button has gone.
        if (!layout || layout->PositiveButtons().empty()) return;
        const auto button = RectangleOf(*layout->PositiveButtons()[0]);
        AsyncFlow::Run(_viewController->CreateTutorialTapGuide(button, [button] { return !button; }));
    };
}

Task<> TrainingSelectMaterialPresenter_FreeLevelUp_01::Complete(CancellationToken token) {
    // Saved before the story starts, so leaving during the story does not bring the lesson back.
    _tutorialFreeSetter->UpdateTutorialFreeStatus(EnumTutorialFree::LevelUp, true);
    return _worldStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/main_02_05_clear_training.story", {},
                                        nullptr, false, token);
}

// Ranks

int TrainingSelectMaterialPresenter_FreeRankUp_01::IndexOfBase() const {
    // The MasterId alone is not enough: copies of the same character with another rank are passed
    // over.
    constexpr int c_rank = 2;
    const auto kind = _mstConst->GetValueString("TUTORIAL_RANKUP_ADD_CHARACTER_ID");
    return IndexOf(
        [&](const auto& icon) { return icon.MasterId == kind && icon.Rank == c_rank && !icon.IsSelected; });
}

Task<> TrainingSelectMaterialPresenter_FreeRankUp_01::Complete(CancellationToken token) {
    // Awaited before the story, so the closing scene is told only once the completion has gone
    // through.
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::RankUp, false);
    co_await _worldStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/free_rank_up_01_complete.story", {},
                                          nullptr, true, token);
}

}  // namespace game::screens
