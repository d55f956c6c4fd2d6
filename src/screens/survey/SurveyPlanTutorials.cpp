/*
 * Plays the tutorials on the survey plan around the ordinary presenter, to which the base class
 * passes the screen's events. OnInitialize starts a flow that waits for OnAppear and then runs
 * Play, which differs from tutorial to tutorial. Play usually tells a story, lets TapStart wait
 * for the player and then starts the survey. The screen's token runs through these waits.
 */
#include "screens/survey/SurveyPlanTutorials.h"

#include "data/master/ConstAccessors.h"
#include "data/master/TutorialQuests.h"
#include "platform/task/Waits.h"
#include "platform/ui/Rectangle.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/survey/UILayoutSurveyPlan.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/tutorial/TutorialButtonController.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/tutorial/UILayoutCmnUnMask.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/TopBackground.h"
#include "ui/widgets/UIPartsCmnBtnItemDisplay.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::screens {

void SurveyPlanTutorial::OnViewDidLoad() {
    _presenter->OnViewDidLoad();
    Layout()->SetBackButtonInteractable(false);
}
void SurveyPlanTutorial::OnInitialize() {
    _presenter->OnInitialize();
    RunFlow(PlayWhenAppeared());
}
void SurveyPlanTutorial::OnAppear() {
    // The result stays set, so it doesn't matter whether the flow waits already or comes later. A
    // second appearance changes nothing.
    _appeared.TrySetResult();
    _presenter->OnAppear();
}
void SurveyPlanTutorial::OnUnload() {
    ReleaseCopy();
    _presenter->OnUnload();
}

void SurveyPlanTutorial::RunFlow(Task<> flow) {
    AsyncFlow::Run(std::move(flow), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
Task<> SurveyPlanTutorial::PlayWhenAppeared() {
    co_await wait::WithToken(_appeared.Task(), Token());
    co_await Play();
}

// Whoever waits for the tap is cancelled when the copy goes without one.
Task<> SurveyPlanTutorial::TapStart() {
    const Ptr<ui::UIPartsCmnBtnItemDisplay> start = Layout()->StartButton();
    CompletionSource<> source;
    const auto tap = source.Task();
    _copy = _tutorialButtonController->CloneButton(start->Button(), [source] { source.TrySetResult(); });
    // Gives up this coroutine's own hold on the source, so that the callback of the copied button
    // has the last one. Otherwise disposing of the copy without a tap would leave the wait below
    // pending until the token ends it.
    source = nullptr;
    start->GetSceneObject()->SetActive(false);
    const auto guide = co_await _guideIconProvider->Appear(
        "Prefabs/UI/Common/UI_Parts_TapSet_Tutorial", {.UIParts = RectangleOf(*start), .Offset = {290, 0, 0}},
        Token());  // beside what it costs
    // Takes the guide away after the tap and also when the wait is cancelled.
    const auto hideGuide = OnRelease([guide] {
        if (guide) guide->Dispose();
    });
    co_await wait::WithToken(tap, Token());
    start->GetSceneObject()->SetActive(true);
    ReleaseCopy();
}
void SurveyPlanTutorial::ReleaseCopy() {
    // The member is emptied before the copy is disposed of, so a second call does nothing. That
    // matters because both TapStart and OnUnload call this.
    if (const auto copy = std::exchange(_copy, nullptr)) copy->Dispose();
}

// The buttons are switched off only after a start that succeeded; after a refusal the player can
// try again.
bool SurveyPlanTutorial::StartSurvey() {
    const bool isStarted = _presenter->OnBattleStart();
    if (isStarted) Layout()->SetButtonEnable(false);
    return isStarted;
}

// The first survey

void WorldMapSurveyPlanPresenter_TutorialMain01_01::OnViewDidLoad() {
    SurveyPlanTutorial::OnViewDidLoad();
    Layout()->SetBackButtonGrayOut(true);
    _backButtonHold.emplace();
}
void WorldMapSurveyPlanPresenter_TutorialMain01_01::OnUnload() {
    SurveyPlanTutorial::OnUnload();
    _backButtonHold.reset();
}

Task<> WorldMapSurveyPlanPresenter_TutorialMain01_01::Play() {
    // Locked while the story plays, and released before TapStart makes its copy of the button.
    Layout()->StartButton()->SetInteractable(false);
    co_await _worldStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/main_01_free_quest.story", {},
                                          nullptr, false, Token());
    Layout()->StartButton()->SetInteractable(true);
    co_await TapStart();
    OnBattleStart();
    if (Param().OnBattleStart) Param().OnBattleStart();  // once more than by the start itself
}

bool WorldMapSurveyPlanPresenter_TutorialMain01_01::OnBattleStart() {
    // Other quests take the ordinary way through the wrapped presenter. A tutorial quest goes
    // straight into the game: the buttons go off first, so that it can't be started twice, and
    // true is returned while StartInGame still runs.
    if (!data::IsTutorialQuest(*Param().WorldMapDungeonPresenter->UserDungeon())) return StartSurvey();
    ui::PlaySystemSe("start_survey");
    Layout()->SetButtonEnable(false);
    AsyncFlow::Run(StartInGame(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
    return true;
}

Task<> WorldMapSurveyPlanPresenter_TutorialMain01_01::StartInGame() {
    _worldMapManager->MoveDungeonCaptureToBattle();
    if (Param().OnBattleStart) Param().OnBattleStart();
    const auto rates = _mstConst->GetValueConvertedJson<SurveyPointComboRates>("SURVEY_POINT_COMBO_RATE");
    // Kept in a local, so that it is held until both tasks below are done.
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    // A copy, since the plan is being closed while the game still needs the dungeon.
    const data::UserDungeon dungeon = *Param().WorldMapDungeonPresenter->UserDungeon();
    co_await wait::All(_viewController->CloseSurveyPlan(),
                       _worldMapWireFrame->ToTutorialInGame(dungeon, rates, {}));
}

// The others

void WorldMapSurveyPlanPresenter_TutorialMain02_01::OnUnload() {
    SurveyPlanTutorial::OnUnload();
    _background = nullptr;
}

Task<> WorldMapSurveyPlanPresenter_TutorialMain02_01::Play() {
    co_await Introduce();
    _background = _topBGPresenter->ShowTopMostBackground();
    // A refused start goes back to TapStart, which makes a new copy of the button and waits for
    // another tap.
    do {
        co_await TapStart();
    } while (!co_await TryStart());
}
// The step before the first tap. Here it only gives back the back button that OnViewDidLoad
// locked.
Task<> WorldMapSurveyPlanPresenter_TutorialMain02_01::Introduce() {
    Layout()->SetBackButtonInteractable(true);
    return {};
}
Task<bool> WorldMapSurveyPlanPresenter_TutorialMain02_01::TryStart() { co_return StartSurvey(); }

void WorldMapSurveyPlanPresenter_FreeClue_01::OnInitialize() {
    // Set before the wrapped presenter initializes, so that it finds a cost of 0 from the start.
    Param().WorldMapDungeonPresenter->UserDungeon()->UseStamina = 0;
    SurveyPlanTutorial::OnInitialize();
}
Task<bool> WorldMapSurveyPlanPresenter_FreeClue_01::TryStart() {
    // With a full inventory the answer of the dialog decides: true ends the loop in Play, false
    // asks for another tap.
    if (_presenter->IsCanStartWithInInventoryLimit()) co_return StartSurvey();
    co_return co_await _presenter->ShowOverInventoryLimitDialog();
}

Task<> WorldMapSurveyPlanPresenter_FreeClue_02::Introduce() {
    // Lets the layout finish appearing before the mask is placed by the rectangle of the clue
    // area.
    co_await wait::Seconds(Layout()->SecondsToAppear(), false, LoopTiming::Update, Token());
    auto mask = co_await ui::UILayoutCmnUnMask::Create(_viewController->View()->GetSceneObject(),
                                                       RectangleOf(*Layout()->HistoryClueArea()), Token());
    auto showAll = OnRelease([mask] {
        if (mask) mask->Dispose();
    });
    co_await _tutorialStoryPlayer->PlayAsync(
        "StoryTellerScenario/Tutorial/free_clue_02_survey_highlight.story", {}, Token());
    // Lifts the mask between the two stories. If the first one is cancelled, the guard does the
    // same on the way out.
    showAll = nullptr;
    co_await _tutorialStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/free_clue_02_survey_start.story",
                                             {}, Token());
}

Task<> WorldMapSurveyPlanPresenter_TutorialFreeOpenCloud::Play() {
    co_await _tutorialStoryPlayer->PlayAsync(
        "StoryTellerScenario/Tutorial/free_open_cloud_01_survey_plan.story", {}, Token());
    // Recorded after the story and before the tap, so completion doesn't depend on the survey
    // being started.
    co_await _tutorialFreeSetter->CompleteFreeTutorial(data::EnumTutorialFree::FreeQuestArea1CloudSurveyPlan,
                                                       false, Token());
    Layout()->StartButton()->SetInteractable(true);
    co_await TapStart();
    StartSurvey();
}

}  // namespace game::screens
