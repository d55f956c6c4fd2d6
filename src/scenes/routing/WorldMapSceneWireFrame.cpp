/*
 * Leads from the world map into dungeons and battles, and forwards results, tutorial steps and
 * windows to the scene or screens that show them. Dungeon entry covers the map, starts the survey
 * if needed, gathers what the result will show, starts loading the battle's files and hands an
 * entry object to WorldMap. Raid, friend and duel battles take a shorter path: cover, load, switch
 * scene. The loads are not awaited. In the adventure entry, a failure stops the covering and gives
 * the map back before the error reaches the caller.
 */
#include "scenes/routing/WorldMapSceneWireFrame.h"

#include "data/master/ConstAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/UserCharacter.h"
#include "data/records/UserFormation.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserFormations.h"
#include "data/user/UserManager.h"
#include "data/view/SessionRecords.h"
#include "net/storage/LocalFileManager.h"
#include "platform/animation/Timeline.h"
#include "platform/container/Factory.h"
#include "platform/task/Waits.h"
#include "scenes/ingame/BattleEntryParams.h"
#include "scenes/tutorial/TutorialBattle.h"
#include "scenes/worldmap/WorldMap.h"
#include "scenes/worldmap/WorldMapInGameResultParamCreator.h"
#include "screens/account/DataLink.h"
#include "screens/routing/DungeonStartErrors.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/worldmap/LandmarkDialog.h"
#include "screens/worldmap/ReDrawClueWindow.h"
#include "screens/worldmap/WorldMapViewController.h"
#include "services/observability/ProcessMeasurementModule.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/ModalPresentationDelegates.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/manager/DungeonCandidateListCreator.h"
#include "world/manager/DungeonCluePrepareInfo.h"
#include "world/manager/WorldMapInputController.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudGetter.h"
#include "world/map/DungeonImageUploader.h"
#include "world/map/WorldMapScreenContracts.h"

namespace game::scenes {

// ---- who takes part: their files load while the map is left

struct BattleCast {
    // Can hold more than one entry: a friend battle gives two when both sides' leaders are found.
    std::vector<data::CharacterVariant> leaders;
    std::vector<std::string> leaderDioramas;
    std::vector<data::CharacterVariant> characters;
    std::vector<data::OrnamentVariant> ornaments;

    // Puts the other cast behind this one and keeps duplicates. With 3 characters here and 4 in
    // the other, the result is 7, the first 3 unchanged in order.
    void Append(BattleCast other) {
        // Generic because the four lists differ in element type.
        const auto append = [](auto& all, auto& more) { all.insert(all.end(), more.begin(), more.end()); };
        append(leaders, other.leaders);
        append(leaderDioramas, other.leaderDioramas);
        append(characters, other.characters);
        append(ornaments, other.ornaments);
    }
};

// Collects the current formation from the user's own records. An id that finds no record is
// skipped, so the lists may be shorter than the formation: 5 placements with 1 unknown id give 4
// variants.
BattleCast WorldMapSceneWireFrame::PlayerCast() const {
    BattleCast cast;
    const auto formation = _userFormations->GetCurrentFormation();
    // Without a leader record both leader lists stay empty, and the other members are still
    // collected.
    if (const auto leader = _userCharacters->Get(formation->Leader().TargetUniqueId)) {
        cast.leaders = {leader->CharacterVariant()};
        cast.leaderDioramas = {leader->DioramaMasterData().PrefabName};
    }
    for (const auto& placement : formation->CharacterPlacements()) {
        if (const auto character = _userCharacters->Get(placement.TargetUniqueId))
            cast.characters.push_back(character->CharacterVariant());
    }
    for (const auto& placement : formation->OrnamentPlacements()) {
        if (const auto ornament = _userOrnaments->Get(placement.TargetUniqueId))
            cast.ornaments.push_back(ornament->OrnamentVariant());
    }
    return cast;
}

// Friend formations carry their members with them, so no lookup in the user's records is needed.
// Empty slots are skipped.
static BattleCast FriendCast(const data::UserFriendFormation& formation) {
    BattleCast cast;
    if (const auto* leader = formation.Leader()) {
        cast.leaders = {leader->CharacterVariant()};
        cast.leaderDioramas = {leader->DioramaMasterData().PrefabName};
    }
    for (const auto& character : formation.UserCharacters) {
        if (character) cast.characters.push_back(character->CharacterVariant());
    }
    for (const auto& ornament : formation.UserOrnaments) {
        if (ornament) cast.ornaments.push_back(ornament->OrnamentVariant());
    }
    return cast;
}

// Starts the load and returns at once. The result is not observed, so a caller cannot tell from
// here whether the files are ready.
void WorldMapSceneWireFrame::LoadBattle(BattleCast cast) const {
    _battleResourceSource
        ->Load(std::move(cast.leaders), std::move(cast.leaderDioramas), std::move(cast.characters),
               std::move(cast.ornaments))
        .Forget();
}

// ---- the way into a dungeon

// Covers the map.
Task<> WorldMapSceneWireFrame::ToInGamePlayable() {
    // Outlives the inner block below: map input stays disabled until the covering has finished
    // playing.
    const auto input = _worldMapInputController->DisableInput();
    {
        // Scoped to the block, so the guard covers hiding the interface and locking the camera and
        // is gone before the animation plays.
        const auto taps = _tapGuard->PostCanvasTapGuard();
        co_await _globalUIPresenter->Hide(false);
        ui::GameUIManager::Base()->ClearCancel();
        // The camera may be absent, here as in GiveMapBack, and is then left alone.
        if (const auto camera = _worldMapManager->WorldMapCameraController()) camera->LockCamera();
    }
    // The loop below ends as soon as the state is no longer Playing. Stop therefore ends this wait
    // as well as a normal finish does, which the failure path of the adventure entry relies on.
    _dungeonEntryPlayable->Play();
    // Lets one frame pass between Play and the first look at the state.
    co_await wait::Yield();
    while (_dungeonEntryPlayable->State() == PlayState::Playing) co_await wait::Yield();
}

// Undoes the camera lock and the hidden interface of ToInGamePlayable. Call it only after that
// task has completed, or the covering could hide and lock things again afterwards.
void WorldMapSceneWireFrame::GiveMapBack() {
    if (const auto camera = _worldMapManager->WorldMapCameraController()) camera->FreeCamera();
    _globalUIPresenter->Show();
}

// Asks the use case to start the survey and returns only a valid start. The other outcomes become
// exceptions, so the caller needs no result check.
Task<usecases::StartDungeonModel> WorldMapSceneWireFrame::ToInGameLogic(
    data::UserDungeon userDungeon, world::DungeonCluePrepareInfo dungeonCluePrepareInfo,
    int selectedDifficultyLevel, CancellationToken token) {
    using Result = usecases::StartDungeonModel::Result;
    // Held across the request, so it ends with this coroutine on success and on failure alike.
    const auto taps = _tapGuard->PostCanvasTapGuard();
    auto start = co_await _worldMapUseCase->StartSurvey(userDungeon, std::move(dungeonCluePrepareInfo),
                                                        selectedDifficultyLevel, token);
    // Tests for an empty answer before reading its type; the same order is kept below.
    if (start && start->ResultType == Result::Valid) {
        world::WorldMapManager::DisposeTempShareCapture();
        co_return std::move(*start);
    }

    // The timing was started by the caller. An attempt that does not enter the dungeon is
    // invalidated before it is stopped.
    _measurement->Invalidate();
    _measurement->Stop();
    if (!start) throw Exception("UserDungeon is null");
    // This exception carries the dungeon, so the handler knows which one was refused. Results
    // other than Valid and this one end as expired.
    if (start->ResultType == Result::InValidByNotEnoughStamina)
        throw screens::NotEnoughStaminaException(std::move(userDungeon));
    throw screens::DungeonExpiredException();
}

Task<> WorldMapSceneWireFrame::ToInGameForAdventure(data::UserDungeon userDungeon,
                                                    screens::SurveyPointComboRates surveyPointComboRates,
                                                    int selectedDifficultyLevel, CancellationToken token) {
    _measurement->Start();
    // Not awaited yet: the covering and the survey request overlap, and their ends are joined
    // below.
    auto covered = ToInGamePlayable();
    // Declared outside the if so that the pin's handle lasts until this coroutine ends; for
    // dungeons that are not free quests it stays empty.
    AutoReleaseHandle pin;
    if (userDungeon.IsFreeQuest())
        pin = _tapPinPlayer->ShowTapPin(userDungeon.VPosition(), userDungeon.Element());
    const auto info = _cluePrepareInfoCreator->CreateDungeonCluePrepareInfo(userDungeon);
    _sePlayer->PlaySe(ui::SystemSeCue::whiteout).Forget();

    // C++ does not allow co_await inside a catch handler, so the exception is stored and the
    // waiting is done after it.
    std::exception_ptr failure;
    try {
        // The dungeon and the clue info are passed as copies, because both are needed again for
        // EnterDungeon.
        auto start = co_await ToInGameLogic(userDungeon, info, selectedDifficultyLevel, token);
        while (!covered.IsCompleted()) co_await wait::Yield(LoopTiming::Update, token);
        // Rethrows a failure of the covering, which the polling loop above would not show.
        covered.GetResult();
        InGameEntryParam entry;
        // The entry takes the dungeon returned by the start, while the one chosen on the map goes
        // to EnterDungeon separately.
        entry.UserDungeon = std::make_shared<data::UserDungeon>(std::move(start.UserDungeon));
        if (start.DungeonEndAnalyzeModel) entry.DungeonEndAnalyzeModel = *start.DungeonEndAnalyzeModel;
        entry.SurveyPointComboRates = std::move(surveyPointComboRates);
        co_await EnterDungeon(std::move(entry), info, userDungeon, token);
    } catch (...) {
        failure = std::current_exception();
    }
    if (!failure) co_return;
    // Order matters: stop the animation, wait for its task to end, then restore the map. The wait
    // takes no token, so it also runs to its end when cancellation was the failure.
    _dungeonEntryPlayable->Stop();
    while (!covered.IsCompleted()) co_await wait::Yield();
    GiveMapBack();
    // Passes on the original exception, so callers can still tell missing stamina from an expired
    // dungeon.
    std::rethrow_exception(failure);
}

// Like the adventure entry but without the survey request: the caller's dungeon goes into the
// entry as it is.
Task<> WorldMapSceneWireFrame::ToTutorialInGame(data::UserDungeon userDungeon,
                                                screens::SurveyPointComboRates surveyPointComboRates,
                                                CancellationToken token) {
    _measurement->Start();
    auto covered = ToInGamePlayable();
    const auto info = _cluePrepareInfoCreator->CreateDungeonCluePrepareInfo(userDungeon);
    _sePlayer->PlaySe(ui::SystemSeCue::whiteout).Forget();
    // With no request to overlap, the covering is simply awaited, and its exception would surface
    // here.
    co_await std::move(covered);

    InGameEntryParam entry;
    entry.UserDungeon = std::make_shared<data::UserDungeon>(userDungeon);
    entry.SurveyPointComboRates = std::move(surveyPointComboRates);
    co_await EnterDungeon(std::move(entry), info, userDungeon, token);
}

// Adds what the result will show of the map, then leaves it. The battle's files load meanwhile.
Task<> WorldMapSceneWireFrame::EnterDungeon(InGameEntryParam entry, world::DungeonCluePrepareInfo info,
                                            data::UserDungeon chosen, CancellationToken token) {
    // Started first so that loading overlaps with the steps below. The yields between them spread
    // the work over frames and give the token a chance to cancel.
    LoadBattle(PlayerCast());
    co_await wait::Yield(LoopTiming::PostLateUpdateEnd, token);

    if (const auto& capture = _worldMapManager->SelectedDungeonCaptureForBattle()) {
        // Must come before the disposal, since the cache is filled from the capture.
        _dungeonImageUploader->CacheDungeonImage(*capture);
        _worldMapManager->DisposeCapture(capture);
    }
    world::WorldMapManager::DisposeTempShareCapture();
    // Uses the dungeon chosen on the map together with its clue info, not the one in the entry.
    entry.DungeonCandidateList = _candidateListCreator->CreateDungeonCandidates(chosen, info);
    co_await wait::Yield(LoopTiming::PostLateUpdateEnd, token);

    auto dungeons = _userDungeons->GetUserMainDungeonList();
    // The chosen dungeon joins the main dungeons, so clouds are loaded for it too.
    dungeons.push_back(std::make_shared<data::UserDungeon>(chosen));
    const auto player = data::UserManager::GetInstance()->Parameter;
    // Without player parameters the difficulty falls back to 1.
    entry.UserClouds = co_await _cloudGetter->LoadOpenedUserClouds(
        std::move(dungeons), player ? player->DifficultyLevel : 1, token);
    const auto opening = co_await _cloudGetter->LoadWillOpenUserClouds(chosen, token);
    // Clouds about to open go behind those already open: 6 open and 2 opening give 8, with the new
    // ones last.
    entry.UserClouds.insert(entry.UserClouds.end(), opening.begin(), opening.end());
    co_await wait::Yield(LoopTiming::PostLateUpdateEnd, token);

    // Read while the entry still owns its dungeon; the next line moves the entry away.
    entry.MapBgmPath = _mstMapBgms->GetBgmPathByUserDungeon(entry.UserDungeon.get());
    WorldMap::ToInGame(std::move(entry));
}

// Starts the first battle without covering the map. The party comes from master data, but the
// player's own cast is loaded along with it.
Task<> WorldMapSceneWireFrame::ToIntroductionTutorial() {
    _sePlayer->PlaySe(ui::SystemSeCue::whiteout).Forget();
    _measurement->Start();
    InGameEntryParam entry;
    // The dungeon is built from constants, so no survey has to be started for it.
    entry.UserDungeon =
        std::make_shared<data::UserDungeon>(TutorialBattleStarter::StartTutorialDungeon(*_mstConst));

    TutorialBattleFormations party(*_mstCharacters, *_mstConst);
    auto cast = PlayerCast();
    auto variants = party.GetCharacterVariants();
    if (!variants.empty()) cast.leaders.push_back(variants.front());
    // The bool counts as 0 or 1. Variants A, B, C put A among the leaders and start here at B,
    // adding B and C; an empty list starts at its end and adds nothing.
    cast.characters.insert(cast.characters.end(), variants.begin() + !variants.empty(), variants.end());
    cast.leaderDioramas.push_back(party.GetLeaderCharacterDiorama());
    // Comes after the last read from the party; the variants were already added to the cast.
    party.Dispose();
    LoadBattle(std::move(cast));

    entry.MapBgmPath = _mstMapBgms->GetBgmPathByUserDungeon(entry.UserDungeon.get());
    entry.SurveyPointComboRates =
        _mstConst->GetValueConvertedJson<screens::SurveyPointComboRates>("SURVEY_POINT_COMBO_RATE");
    // Takes the entry by move, so its fields must be complete before this call.
    WorldMap::ToIntroductionTutorial_BattleStart(std::move(entry));
    // This is no coroutine: the work is done by now, and the caller gets a default task.
    return {};
}

// ---- battles against others

Task<> WorldMapSceneWireFrame::ToRaid(data::UserDungeon userDungeon,
                                      screens::SurveyPointComboRates surveyPointComboRates,
                                      data::MapBgmPath mapBgmPath, screens::RaidBattle battle) {
    // The covering finishes first, and only then does loading start. The by-value parameters live
    // in the coroutine frame across this wait.
    co_await ToInGamePlayable();
    LoadBattle(PlayerCast());
    WorldMap::ToRaid({std::make_shared<data::UserDungeon>(std::move(userDungeon)),
                      std::move(surveyPointComboRates), std::move(mapBgmPath), battle});
}

Task<> WorldMapSceneWireFrame::ToFriendBattle(data::UserDungeon userDungeon,
                                              data::UserFriendFormation friendFormation,
                                              screens::FriendBattle battle) {
    co_await ToInGamePlayable();
    // Must be read before friendFormation is moved into the call below. The friend's cast comes
    // first and the player's is appended.
    auto cast = FriendCast(friendFormation);
    cast.Append(PlayerCast());
    LoadBattle(std::move(cast));
    WorldMap::ToFriendBattle({std::make_shared<data::UserDungeon>(std::move(userDungeon)),
                              std::make_shared<data::UserFriendFormation>(std::move(friendFormation)),
                              std::move(battle)});
}

// Same steps as ToFriendBattle; the battle type and the scene call differ. A change to the loading
// order usually belongs in both.
Task<> WorldMapSceneWireFrame::ToDuelBattle(data::UserDungeon userDungeon,
                                            data::UserFriendFormation friendFormation,
                                            screens::DuelBattle battle) {
    co_await ToInGamePlayable();
    auto cast = FriendCast(friendFormation);
    cast.Append(PlayerCast());
    LoadBattle(std::move(cast));
    WorldMap::ToDuelBattle({std::make_shared<data::UserDungeon>(std::move(userDungeon)),
                            std::make_shared<data::UserFriendFormation>(std::move(friendFormation)),
                            std::move(battle)});
}

// ---- results

Task<> WorldMapSceneWireFrame::ToResult(Ptr<screens::WorldMapViewController> viewController,
                                        CancellationToken token) {
    // The result screens are run by the scene. These methods only forward, so the tasks end when
    // the scene's do.
    return _worldMap->ToResult(viewController, token);
}
Task<> WorldMapSceneWireFrame::ToWorldMapInGameResult(
    Parent parent, std::shared_ptr<screens::WorldMapInGameResultParam> param) {
    return _worldMap->ToWorldMapInGameResult(parent, std::move(param));
}
Task<> WorldMapSceneWireFrame::ToDuelBattleResult(Parent parent, data::SessionDuelBattleResult session,
                                                  CancellationToken token) {
    return _worldMap->ToDuelBattleResult(parent, std::move(session), token);
}
std::shared_ptr<screens::WorldMapInGameResultParam> WorldMapSceneWireFrame::CreateWorldMapInGameResultParam(
    const usecases::SurveyResult& result, std::function<Task<>()> preloadFunc) {
    // The creator also receives the scene itself. The preload function is handed on and not run
    // here.
    return _resultParamCreator->CreateWorldMapInGameResultParam(*_worldMap, result, std::move(preloadFunc));
}

// ---- other scenes over the map

Task<> WorldMapSceneWireFrame::ToTitle() { return _worldMap->ToTitle(); }
Task<> WorldMapSceneWireFrame::ToEnemyEvent(Ptr<world::QuestDiscovererController> questDiscovererController,
                                            std::function<void()> onEndEvent) {
    // The end callback is passed to the scene, so its captures must outlive the event.
    return _worldMap->ToEnemyEvent(std::move(questDiscovererController), std::move(onEndEvent));
}
Task<> WorldMapSceneWireFrame::ToGlobalUI() { return _worldMap->ToGlobalUI(); }
Task<> WorldMapSceneWireFrame::ToResultResumeGlobalUI() { return _worldMap->ToResultResumeGlobalUI(); }
Task<> WorldMapSceneWireFrame::ToIntroductionTutorialWorldMapStart() {
    return _worldMap->ToIntroductionTutorialWorldMapStart();
}
Task<> WorldMapSceneWireFrame::ToMembershipForm() {
    return _worldMap->ToIntroductionTutorial_MembershipForm();
}
void WorldMapSceneWireFrame::CloseAllModal() { _worldMap->CloseAllModal(); }

// ---- windows

Task<> WorldMapSceneWireFrame::ToDataLink(Parent parent) {
    // Tells the screen that it was opened from the map and not from the title.
    return _windows.Show(std::move(parent), _dataLinkFactory->Create({.FromTitle = false}),
                         screens::WindowPlace::Post);
}

Task<bool> WorldMapSceneWireFrame::ToLandmark(Parent parent, std::string title, std::string message,
                                              bool hasLandmarkEffect, std::function<void()> onAppear) {
    const auto dialog =
        _landmarkDialogFactory->Create({std::move(title), std::move(message), hasLandmarkEffect});
    // Built by hand because onAppear must be attached to the presentation itself, which the usual
    // window placement gives no access to here.
    const auto presentation =
        New<ui::RZPostModalPresentationDelegateWithoutBlurAndBg>(_windows.UILayerRoot, false);
    // Set before presenting, since the event fires as the transition begins.
    presentation->OnPresentationTransitionWillBegin = std::move(onAppear);
    dialog->PresentationDelegate = presentation;
    co_await screens::PresentAndWait(parent, dialog);
    // The pointer is kept across the wait so that the choice can be read once the dialog has
    // closed.
    co_return dialog->IsDoDig;
}

Task<bool> WorldMapSceneWireFrame::ShowReDrawClueWindow(Parent parent, bool /*isControlCancel*/) {
    auto storage = _localFileManager->Get<screens::ReDrawWindowData>();
    auto choice = storage.Load();
    // A player who switched the window off counts as having agreed, so the caller goes on without
    // a question.
    if (!choice.IsShowWindow) co_return true;

    const auto window =
        _reDrawClueWindowFactory->Create({.DefaultCheckBox = false, .NeedCancelTopPriority = true});
    co_await _windows.ShowAndWait(parent, window, screens::WindowPlace::System);
    // Saved whatever the answer was. If IsShowAgain is false, the next call loads false and
    // returns true above without building a window.
    choice.IsShowWindow = window->IsShowAgain;
    storage.Save(choice);
    co_return window->IsSelect;
}

Task<bool> WorldMapSceneWireFrame::ShowAdSkipGuideWindow(Parent parent, CancellationToken token) {
    // The delegate is built from the canvases in _windows, so the common guide appears on the
    // system layer of this scene.
    return _commonWireFrame->ToAdSkipGuide(
        parent, token,
        New<ui::RZSystemModalPresentationDelegate>(_windows.UIBlur, _windows.SystemCanvas,
                                                   _windows.UILayerRoot, _windows.TopBGPresenter, false));
}

}  // namespace game::scenes
