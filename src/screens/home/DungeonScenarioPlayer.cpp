#include "screens/home/DungeonScenarioPlayer.h"

#include "data/master/ProgressionAccessors.h"
#include "data/records/DungeonPlay.h"
#include "data/rows/PictureBookRows.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/ScopeEnd.h"
#include "screens/home/StoryFiles.h"
#include "screens/worldmap/WorldActors.h"
#include "screens/worldmap/WorldStoryPlayer.h"
#include "ui/common/CommonPresentReceiver.h"
#include "ui/common/SystemUI_Loading.h"
#include "usecases/map/WorldMapUseCase.h"

namespace game::screens {

static const std::string& ScenarioOf(const data::UserDungeon& dungeon, bool isBefore) {
    return isBefore ? dungeon.BeforeRewardScenarioId : dungeon.AfterRewardScenarioId;
}

bool DungeonScenarioPlayer::IsScenarioPlayable(const data::UserDungeon& userDungeon,
                                               bool isBeforePlayDungeon) const {
    const bool isRead =
        isBeforePlayDungeon ? userDungeon.MarkAsReadBeforeScenario : userDungeon.MarkAsReadAfterScenario;
    return !ScenarioOf(userDungeon, isBeforePlayDungeon).empty() && !isRead;
}

Task<> DungeonScenarioPlayer::Play(Dungeon presenter, std::shared_ptr<const data::UserDungeon> userDungeon,
                                   Parent parent, bool isBeforePlayDungeon, CancellationToken token) {
    if (!presenter || !IsScenarioPlayable(*userDungeon, isBeforePlayDungeon)) co_return;
    const auto id = ScenarioOf(*userDungeon, isBeforePlayDungeon);
    const auto* row = _mstRewardScenarios->Get(id);
    if (!row || !co_await PlayStory("StoryTellerScenario/Dungeon/" + row->ScenarioId, presenter,
                                    userDungeon->GetLocalizeText(), token))
        co_return;
    if (row->HasReward()) {
        co_await ReceiveRewards(id, presenter, userDungeon, parent, token);
    } else {
        AsyncFlow::Run(_worldMapUseCase->ReadDungeonScenario(id, userDungeon->UserDungeonId,
                                                             userDungeon->Type(), presenter,
                                                             GlobalTask::GetCancellationToken()));
    }
}

Task<bool> DungeonScenarioPlayer::PlayStory(std::string address, Dungeon presenter, std::string dungeonName,
                                            CancellationToken token) {
    if (!co_await StoryFiles::Exists(address, token)) co_return false;
    _worldActorPresenter->Add(New<DungeonActorPresenter>(presenter, "dungeon"));
    const ScopeEnd leave([this] { _worldActorPresenter->Delete("dungeon"); });
    co_await _worldStoryPlayer->PlayAsync(address, {{"DungeonName", std::move(dungeonName)}}, nullptr, false,
                                          token);
    co_return true;
}

Task<> DungeonScenarioPlayer::ReceiveRewards(std::string scenarioId, Dungeon presenter,
                                             std::shared_ptr<const data::UserDungeon> userDungeon,
                                             Parent parent, CancellationToken token) {
    size_t count = 0;
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        count = (co_await _worldMapUseCase->ReadDungeonScenario(scenarioId, userDungeon->UserDungeonId,
                                                                userDungeon->Type(), presenter, token))
                    .size();
    }
    if (count > 0) co_await _commonPresentReceiver->Receive(static_cast<int>(count), parent);
}

}  // namespace game::screens
