#include "tests/play/WayToBattle.h"

#include "battle/flow/InGameManager.h"
#include "scenes/ingame/InGame.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/title/Downloaders.h"
#include "tests/play/GameStart.h"
#include "ui/resources/IGlobalResourceSource.h"

namespace game::play {

Task<> ComeAboard() {
    const auto token = GlobalTask::GetCancellationToken();
    // The title compares the tables in the background. Whoever did so as well would bind them once more while
    // they load, and be left without any.
    const auto tables = Root()->GetContainer()->Resolve<screens::IMasterDataDownloader>();
    co_await tables->DownloadAndLoad({}, token);
    if (!tables->IsNeedDownload()) co_await tables->LoadMasterData(token);
    co_await LoadPlayer(token);
    co_await Root()->GetContainer()->Resolve<ui::IGlobalResourceSource>()->Load(token);
}

Ptr<battle::InGameManager> CurrentBattle() {
    const auto scene = Root()->GetSubScene<scenes::InGame>();
    if (!scene || !scene->IsStarted()) return nullptr;
    return Ptr<battle::InGameManager>(scene->GetContainer()->Resolve<battle::InGameManager>());
}
bool HasBattleBegun() {
    const auto battle = CurrentBattle();
    return battle && !battle->IsStateFlag(battle::InGameManager::StateFlag::BattleStarting);
}
bool IsOnMap() { return !Root()->GetSubScene<scenes::InGame>() && Root()->GetSubScene<scenes::WorldMap>(); }

}  // namespace game::play
