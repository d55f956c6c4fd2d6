#include "data/user/UserDungeons.h"
#include "data/view/SessionRecords.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/task/CompletionSource.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/duel/BattleResultScreens.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/survey/WorldMapInGameResultViewController.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "usecases/battles/InGameResultInfos.h"
#include "usecases/battles/ResultParams.h"
#include "world/manager/WorldMapManager.h"

// The results of battles, over the map.
namespace game::scenes {

using namespace usecases;
using screens::WindowPlace;

bool WorldMap::IsBattleResult(const SceneArgument& entryParam) {
    return std::any_cast<InGameResultInfo>(&entryParam) || std::any_cast<InGameRaidResultInfo>(&entryParam) ||
           std::any_cast<InGameFriendBattleResultInfo>(&entryParam) ||
           std::any_cast<InGameDuelBattleResultInfo>(&entryParam);
}

// The map's objects wait until the first page of a survey's result has gone, at most until this has ended.
Task<> WorldMap::ToResult(Parent viewController, CancellationToken token) {
    const auto release = OnRelease([waiter = Ptr<screens::IHomeWaiter>(_homeWaiter)] {
        if (waiter) waiter->IsWaitInitializeWorldMap = false;
    });
    const SceneArgument entry = EntryParam();
    if (const auto* survey = std::any_cast<InGameResultInfo>(&entry)) {
        if (!survey->IsResume()) _homeWaiter->IsWaitInitializeWorldMap = true;
        co_await _resultAndDiscovery->PlayDiscoveryIfInGameResultExists(viewController, *survey,
                                                                        GetCancellationToken());
    } else if (IsBattleResult(entry)) {
        if (const auto* raid = std::any_cast<InGameRaidResultInfo>(&entry)) {
            co_await ShowResult(viewController, RaidResultParamCreator::CreateResultParam(*raid),
                                WindowPlace::System);
        } else if (const auto* friendBattle = std::any_cast<InGameFriendBattleResultInfo>(&entry)) {
            co_await ShowResult(viewController,
                                PvPResultParamCreator::CreateFriendBattleResultParam(*friendBattle),
                                WindowPlace::SystemBare);
        } else {
            const auto& duel = std::any_cast<const InGameDuelBattleResultInfo&>(entry);
            co_await ShowResult(viewController, PvPResultParamCreator::CreateDuelBattleResultParam(duel),
                                WindowPlace::System);
        }
        _resultAndDiscovery->SetWaitFinishPlaying();
    }
    _battleResourceSource->Unload();
}

Task<> WorldMap::ToDuelBattleResult(Parent parent, data::SessionDuelBattleResult session, CancellationToken) {
    return ShowResult(std::move(parent), PvPResultParamCreator::CreateDuelBattleResultParam(session),
                      WindowPlace::System);
}

// Until the screen says that the map may go on, or has gone.
template <class Param>
Task<> WorldMap::ShowResult(Parent parent, Param result, WindowPlace place) {
    if (_battleResultScreens) {
        const CompletionSource<> finished;
        const auto finish = [finished] { finished.TrySetResult(); };
        const auto param = std::make_shared<Param>(std::move(result));
        param->FinishSequenceAction = finish;
        const auto screen = _battleResultScreens->Create(param);
        co_await _windows.Show(parent, screen, place);
        screen->OnUnLoad(finish);
        if constexpr (std::is_same_v<Param, RaidResultParam>) RemoveDisappearedDungeons();
        co_await finished.Task();
    }
    _homeWaiter->IsFinishBattleResultEnd = true;
}

void WorldMap::RemoveDisappearedDungeons() {
    std::vector<data::UserDungeon> dungeons;
    for (const auto& dungeon : _userDungeons->GetDungeonsByStatus(data::EnumDungeonStatus::Disappear))
        dungeons.push_back(*dungeon);
    _worldMapManager->PlayDisappearDungeons(dungeons, true);
}

Task<> WorldMap::ToWorldMapInGameResult(Parent parent,
                                        std::shared_ptr<screens::WorldMapInGameResultParam> param) {
    const CompletionSource<> finished;
    const auto finish = [finished] { finished.TrySetResult(); };
    param->FinishSequenceAction = finish;
    const auto screen = _surveyResultFactory->Create({param});
    co_await _windows.Show(parent, screen, WindowPlace::SystemBare);
    screen->OnUnLoad(finish);
    co_await finished.Task();
}

}  // namespace game::scenes
