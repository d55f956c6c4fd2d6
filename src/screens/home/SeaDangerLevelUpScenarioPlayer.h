#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
class MstConst;
}
namespace game::world {
struct IWorldActorPresenter;
struct IWorldMapDungeonPresenter;
}  // namespace game::world

namespace game::screens {

struct IWorldStoryPlayer;

// Tells the player beside a dungeon that the seas have become more dangerous. Nothing on the first voyage.
class SeaDangerLevelUpScenarioPlayer final : public Object {
public:
    Task<> Play(Ptr<world::IWorldMapDungeonPresenter> presenter, CancellationToken token);

private:
    Inject<data::MstConst> _mstConst;
    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<world::IWorldActorPresenter> _worldActorPresenter;
};

}  // namespace game::screens
