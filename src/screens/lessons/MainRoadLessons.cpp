/*
 * Puts each visit's own preparation around HomeLesson's start and tells its part of the story in
 * Teach. The first two visits share the search for the first island and the way to it: camera, tap
 * on the map, then the base presenter's selection. On the very first visit _hasQuests steers both
 * the lesson and the choice of dungeons, so the quests must be put in place before the common
 * start runs. The last visit refreshes account and world data, moves the tutorial on and switches
 * the home contents button on.
 */
#include "screens/lessons/MainRoadLessons.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserDungeons.h"
#include "framework/async/AsyncFlow.h"
#include "platform/task/Waits.h"
#include "remote/account/AccountManager.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/home/HomePresenter.h"
#include "screens/lessons/HomeGuides.h"
#include "screens/tutorial/ITutorialServices.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "screens/worldmap/WorldActors.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/manager/WorldMapManager.h"

namespace game::screens {

// The first island

Ptr<world::IWorldMapDungeonPresenter> FirstIslandLesson::FirstIsland() const {
    // Null when the dungeon is missing, is empty or has no presenter on the map. Callers test for
    // it and leave the island out.
    const auto island = _userDungeons->GetMainDungeon(_mstConst->GetValueString("TUTORIAL_AREA_KEY"), 1);
    return island && !island->IsEmpty() ? _worldMapManager->GetDungeonPresenter(*island) : nullptr;
}

Task<> FirstIslandLesson::LeadToFirstIsland(Action onBattleStart, CancellationToken token) {
    constexpr float c_cameraSeconds = 0.75f;
    const auto island = FirstIsland();
    if (!island) co_return;
    co_await _worldMapManager->PlayCameraMoveDungeon(*island->UserDungeon(), c_cameraSeconds);
    // The guide is held until the end of the method, so it is still there while the dungeon is
    // being selected.
    const auto guide = co_await _guides->WaitForTapOnMap(island->Transform()->Position(), token);
    // The selection goes straight to _base and not through the lesson's own OnSelectDungeon, so
    // the first visit's warnings can't stand in the way of the tap it asked for.
    _base->OnSelectDungeon(
        island, [] {}, std::move(onBattleStart));
}

// The first visit

const Vector3 HomePresenter_TutorialMain01_01_01::NAVI_POSITION_OFFSET{-22, 0, -20};

// Quests and navi are in place before the common start. PutNavi does nothing without a first
// island.
Task<> HomePresenter_TutorialMain01_01_01::OnStart() {
    const auto token = ViewToken();
    co_await PutQuests(token);
    co_await PutNavi(token);
    co_await HomeLesson::OnStart();
}

Task<> HomePresenter_TutorialMain01_01_01::PutQuests(CancellationToken token) {
    std::vector<world::UserDungeonRef> quests;
    std::vector<Task<>> placements;
    for (auto& quest : _tutorialDungeonCreator->CreatePopUpDungeons()) {
        // The list shares ownership of the quests, because their status is set after the
        // placements are done. The placements are collected and awaited together, not one after
        // another.
        quests.push_back(std::make_shared<data::UserDungeon>(std::move(quest)));
        placements.push_back(
            wait::WithoutResult(_worldMapManager->SetupTutorialPopupQuest(quests.back(), token)));
    }
    // Set before the first suspension, so a dungeon selected during the placement is already
    // judged by the right value.
    _hasQuests = !quests.empty();
    co_await wait::All(std::move(placements));
    co_await _worldMapManager->UpdateUserDungeonsView(token);
    // The quests become playable last, when they have been placed and the view has been refreshed.
    for (const auto& quest : quests) quest->SetStatus(data::EnumDungeonStatus::Playable);
}

Task<> HomePresenter_TutorialMain01_01_01::PutNavi(CancellationToken token) {
    constexpr float c_turnSpeed = 10;
    const auto island = FirstIsland();
    if (!island) co_return;
    // Creation reports through a callback; the source turns that into something to wait for.
    // Without the wait, the lookup of "navi" below could come before she exists. The token can
    // break the wait off.
    const CompletionSource<> created;
    _worldActors->CreateNPC("navi", "Prefabs/Characters/Chr_t00_NaviGirl_unequip00",
                            island->Point()->Position() + NAVI_POSITION_OFFSET,
                            [created](const auto&) { created.TrySetResult(); });
    co_await wait::WithToken(created.Task(), token);
    _worldActors->Get("navi")->LookAtCamera(c_turnSpeed, [] {});
}

Task<> HomePresenter_TutorialMain01_01_01::Teach(CancellationToken token) {
    co_await PlayStory("main_01_introduction");
    // With quests on the map the player chooses one himself; otherwise he is led to the island.
    if (!_hasQuests) co_await LeadToFirstIsland([] {}, token);
}

void HomePresenter_TutorialMain01_01_01::OnSelectDungeon(Dungeon dungeon, Action onBack,
                                                         Action /*onBattleStart*/) {
    const auto& quest = *dungeon->UserDungeon();
    // Reward quests open in either case, main dungeons only when there are no quests. With quests
    // on the map, a tap on the main island therefore gets the main dungeon warning, and a free
    // quest gets its own. Whatever is neither free nor allowed falls to the main dungeon warning.
    if (quest.IsRewardQuest() || (!_hasQuests && quest.IsMainDungeon())) {
        _base->OnSelectDungeon(std::move(dungeon), std::move(onBack), nullptr);
    } else {
        AsyncFlow::Run(Warn(
            quest.IsFreeQuest() ? "main_01_select_free_quest_warning" : "main_01_select_main_dungeon_warning",
            std::move(onBack)));
    }
}
Task<> HomePresenter_TutorialMain01_01_01::Warn(const char* story, Action onBack) {
    // The lock lasts until the method ends, so onBack still runs under it, and a story that fails
    // releases it too.
    const auto hands = _screenInteractionControl->Lock();
    co_await PlayStory(story);
    if (onBack) onBack();
}

// To the first island

Task<> HomePresenter_TutorialMain02_01::OnStart() {
    // The back key goes off before the common start. The action given to LeadToFirstIsland frees
    // it when the battle starts.
    KeepBackKeyOff();
    return HomeLesson::OnStart();
}

Task<> HomePresenter_TutorialMain02_01::Teach(CancellationToken token) {
    if (const auto island = FirstIsland()) {
        const auto actor = New<DungeonActorPresenter>(island, "dungeon");
        _worldActors->Add(actor);
    }
    // The island is an actor for the time of the story. The handle is disposed by hand before the
    // player is led on, and its scope covers a story that is broken off.
    const auto removeActor = OnRelease([actors = Ptr<world::IWorldActorPresenter>(_worldActors)] {
        if (actors) actors->Delete("dungeon");
    });
    co_await PlayStory("main_01_end_training", {{TutorialStoryKeyword::CharacterName, NewestCharacter()}});
    removeActor->Dispose();
    // The action may be called long after this method has ended, so it tests whether the presenter
    // still exists.
    co_await LeadToFirstIsland(
        [self = Ptr<HomePresenter_TutorialMain02_01>(this)] {
            if (self) self->FreeBackKey();
        },
        token);
}

std::string HomePresenter_TutorialMain02_01::NewestCharacter() const {
    const auto characters = _userCharacters->GetAll();
    // Of several with the same creation time the first in the list counts. Without characters the
    // name is empty, and the story is still played.
    const auto newest = std::ranges::max_element(
        characters, {}, [](const auto& character) { return character->CreatedAtOffset(); });
    return newest == characters.end() ? std::string() : (*newest)->MasterData().LocalizeName();
}

// The game opens

Task<> HomePresenter_TutorialMain02_03::OnStart() {
    _viewController->UpdateShopRemainingTime();
    return HomeLesson::OnStart();
}

Task<> HomePresenter_TutorialMain02_03::Prepare(CancellationToken token) {
    // The login is awaited before the world data is requested, and the mission list is refreshed
    // after both.
    co_await remote::AccountManager::GetInstance()->LoginAccount();
    co_await _worldMapUseCase->PostWorldInfoAndUpdateData(token);
    _missions->UpdateMissionList(token);
}

Task<> HomePresenter_TutorialMain02_03::Teach(CancellationToken token) {
    co_await PlayStory("main_02_unlock_after_login");
    co_await _base->PlayStartNotification(token, true);
    // Set before the last story, so if that story is broken off the tutorial has already moved on.
    co_await _tutorialSetter->SetCurrentTutorialId(ui::TutorialEvent::MAIN03_END_TUTORIAL_VERSION_2, token);
    co_await PlayStory("main_03_unlock_all");
    if (const auto menu = ui::GameUIManager::GetInstance()->BtnMenuUIPresenter)
        menu->SetEnableHomeContentsButton(true);
}

}  // namespace game::screens
