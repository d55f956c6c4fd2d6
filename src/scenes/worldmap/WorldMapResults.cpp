/*
 * Shows the result of an ended battle over the map. ToResult takes it from the entry parameter and
 * sends it to the ShowBattle of its kind: surveys go to the result and discovery controller, while
 * raids, visits and duels go through ShowResult. Each screen gets a finish callback, and the
 * sequence goes on only when that has run or the screen has unloaded.
 */
#include "data/user/UserDungeons.h"
#include "data/view/SessionRecords.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/task/CompletionSource.h"
#include "scenes/base/EntryParams.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/duel/BattleResultScreens.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/routing/INewGetDiscoveryPlayer.h"
#include "screens/survey/WorldMapInGameResultViewController.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "usecases/battles/ResultParams.h"
#include "world/manager/WorldMapManager.h"

// The results of battles, over the map.
namespace game::scenes {

using namespace usecases;
using screens::WindowPlace;

// The map's objects wait until the first page of a survey's result is complete, at most until this has ended.
Task<> WorldMap::ToResult(Parent viewController, CancellationToken token) {
    // Runs on each way out, a thrown cancellation included, so the map's objects are not left
    // waiting.
    const auto release = OnRelease([waiter = Ptr<screens::IHomeWaiter>(_homeWaiter)] {
        if (waiter) waiter->IsWaitInitializeWorldMap = false;
    });
    // Each ShowBattle takes its info by value, so the entry parameter keeps its content even where
    // an overload moves from its copy.
    if (const auto* result = EndedBattle(EntryParam()))
        co_await std::visit([&](const auto& info) { return ShowBattle(viewController, info); }, *result);
    _battleResourceSource->Unload();
}

Task<> WorldMap::ShowBattle(Parent parent, InGameResultInfo survey) {
    // Not set for a resumed battle: Play then waits for the home screen before the window opens,
    // and clears this flag only after the window.
    if (!survey.IsResume()) _homeWaiter->IsWaitInitializeWorldMap = true;
    return _resultAndDiscovery->PlayDiscoveryIfInGameResultExists(std::move(parent), std::move(survey),
                                                                  GetCancellationToken());
}
Task<> WorldMap::ShowBattle(Parent parent, InGameRaidResultInfo raid) {
    // The battle's own player of discoveries has ended with its scene.
    if (raid.LazyDiscoveryPlayer) raid.LazyDiscoveryPlayer = _newGetDiscoveryPlayer->CreateLazyPlayer();
    return ShowResult(std::move(parent), RaidResultParamCreator::CreateResultParam(std::move(raid)),
                      WindowPlace::System);
}
Task<> WorldMap::ShowBattle(Parent parent, InGameFriendBattleResultInfo visit) {
    return ShowResult(std::move(parent), PvPResultParamCreator::CreateFriendBattleResultParam(visit),
                      WindowPlace::SystemBare);
}
Task<> WorldMap::ShowBattle(Parent parent, InGameDuelBattleResultInfo duel) {
    return ShowResult(std::move(parent), PvPResultParamCreator::CreateDuelBattleResultParam(duel),
                      WindowPlace::System);
}

Task<> WorldMap::ToDuelBattleResult(Parent parent, data::SessionDuelBattleResult session, CancellationToken) {
    return ShowResult(std::move(parent), PvPResultParamCreator::CreateDuelBattleResultParam(session),
                      WindowPlace::System);
}

// Until the screen says that the map may go on, or has gone.
template <class Param>
Task<> WorldMap::ShowResult(Parent parent, Param result, WindowPlace place) {
    // Without the screens nothing is shown, but the two calls at the end still run, so that nobody
    // waits for a result that does not come.
    if (_battleResultScreens) {
        const CompletionSource<> finished;
        // Copies of a completion source share one state, so completing the captured copy ends the
        // wait on the original.
        const auto finish = [finished] { finished.TrySetResult(); };
        const auto param = std::make_shared<Param>(std::move(result));
        param->FinishSequenceAction = finish;
        const auto screen = _battleResultScreens->Create(param);
        co_await _windows.Show(parent, screen, place);
        // The screen's own finish and its unloading both lead here; whichever comes first ends the
        // wait.
        screen->OnUnLoad(finish);
        // For raids only, and before the wait for the finish, so the markers go while the result
        // still lies over the map.
        if constexpr (std::is_same_v<Param, RaidResultParam>) RemoveDisappearedDungeons();
        co_await finished.Task();
    }
    // Play does both of these itself for surveys; here it does not run, so they are done by hand.
    _homeWaiter->IsFinishBattleResultEnd = true;
    _resultAndDiscovery->SetWaitFinishPlaying();
}

// Unlike the controller's DisappearImmediately this holds no dungeon back, and it leaves their
// status as it is.
void WorldMap::RemoveDisappearedDungeons() {
    std::vector<data::UserDungeon> dungeons;
    for (const auto& dungeon : _userDungeons->GetDungeonsByStatus(data::EnumDungeonStatus::Disappear))
        dungeons.push_back(*dungeon);
    _worldMapManager->PlayDisappearDungeons(dungeons, true);
}

Task<> WorldMap::ToWorldMapInGameResult(Parent parent,
                                        std::shared_ptr<screens::WorldMapInGameResultParam> param) {
    // Ends by the same two ways as ShowResult, but touches neither the home waiter nor the
    // controller: Play sets the flags when it goes on.
    const CompletionSource<> finished;
    const auto finish = [finished] { finished.TrySetResult(); };
    param->FinishSequenceAction = finish;
    const auto screen = _surveyResultFactory->Create({param});
    co_await _windows.Show(parent, screen, WindowPlace::SystemBare);
    screen->OnUnLoad(finish);
    co_await finished.Task();
}

}  // namespace game::scenes
