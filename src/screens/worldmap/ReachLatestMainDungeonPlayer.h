#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Task.h"

namespace game::ui {
class RZUIViewController;
struct ICommonConfirmDialogPlayer;
}  // namespace game::ui
namespace game::usecases {
class LatestMainDungeonChecker;
class ReachLatestMainDungeonFlag;
class ReachLatestMainDungeonLocal;
}  // namespace game::usecases

namespace game::screens {

struct IWorldMapReachLatestMainDungeonPlayer {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IWorldMapReachLatestMainDungeonPlayer() = default;
    // Tells the player once that there is no further main dungeon for now. The id is that of the dungeon that
    // was cleared, or empty.
    virtual Task<> PlayReachLatestMainDungeonEffect(Parent parent, std::string clearMainDungeonId) = 0;
    virtual Task<> PlaySeaDangerLevelUpEffect(Parent parent) = 0;
};

class WorldMapReachLatestMainDungeonPlayer final : public Object,
                                                   public Implements<IWorldMapReachLatestMainDungeonPlayer> {
public:
    Task<> PlayReachLatestMainDungeonEffect(Parent parent, std::string clearMainDungeonId) override;
    Task<> PlaySeaDangerLevelUpEffect(Parent parent) override;

private:
    bool IsDue(const std::string& clearMainDungeonId) const;

    Inject<usecases::ReachLatestMainDungeonFlag> _flag;
    Inject<usecases::ReachLatestMainDungeonLocal> _local;
    Inject<usecases::LatestMainDungeonChecker> _latestMainDungeonChecker;
    Inject<ui::ICommonConfirmDialogPlayer> _confirmDialogPlayer;
};

}  // namespace game::screens
