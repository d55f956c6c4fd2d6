/*
 * Declares the player of the stories around a dungeon. The caller can ask IsScenarioPlayable,
 * which answers at once, and await Play, which takes its time; in both, isBeforePlayDungeon says
 * which side of the dungeon is meant. The private tasks divide the work into the story itself and
 * the rewards of a scenario.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/worldmap/DungeonScenarios.h"

namespace game::data {
class MstRewardScenarios;
struct RewardScenario;
}  // namespace game::data
namespace game::ui {
struct ICommonPresentReceiver;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class WorldMapUseCase;
}
namespace game::world {
struct IWorldActorPresenter;
}

namespace game::screens {

struct IWorldStoryPlayer;

// Plays the story before or after a dungeon once, and brings the rewards that come with it.
class DungeonScenarioPlayer final : public Object, public Implements<IDungeonScenarioPlayer> {
public:
    using Dungeon = Ptr<world::IWorldMapDungeonPresenter>;
    using Parent = Ptr<ui::RZUIViewController>;

    bool IsScenarioPlayable(const data::UserDungeon& userDungeon, bool isBeforePlayDungeon) const override;
    // The dungeon comes as a shared_ptr by value, so the suspended task holds its own share of it
    // and the caller may drop his.
    Task<> Play(Dungeon presenter, std::shared_ptr<const data::UserDungeon> userDungeon, Parent parent,
                bool isBeforePlayDungeon, CancellationToken token) override;

private:
    // Both strings are taken by value because a reference could dangle once the task is suspended.
    Task<bool> PlayStory(std::string address, Dungeon presenter, std::string dungeonName,
                         CancellationToken token);  // false without such a story
    Task<> ReceiveRewards(std::string scenarioId, Dungeon presenter,
                          std::shared_ptr<const data::UserDungeon> userDungeon, Parent parent,
                          CancellationToken token);

    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<world::IWorldActorPresenter> _worldActorPresenter;
    Inject<usecases::WorldMapUseCase> _worldMapUseCase;
    Inject<ui::ICommonPresentReceiver> _commonPresentReceiver;
    Inject<ui::IUILoading> _uiLoading;
    Inject<data::MstRewardScenarios> _mstRewardScenarios;
};

}  // namespace game::screens
