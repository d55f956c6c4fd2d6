#pragma once

#include "data/records/Enumerations.h"
#include "platform/container/Inject.h"
#include "screens/tutorial/TutorialStoryPlayer.h"

namespace game::data {
class MstCharacters;
class MstMainDungeons;
class MstOrnaments;
class MstWorldMapAreas;
struct UserActionLog;
}  // namespace game::data
namespace game::remote {
class FriendScenarioConductor;
class ReactionScenarioLotteryConductor;
}  // namespace game::remote
namespace game::world {
struct IShip;
struct IWorldActorPresenter;
}  // namespace game::world

namespace game::screens {

class HomeViewController;

// What the captain of another ship tells on the map. All ships wait meanwhile. Without a story for it the log
// says so.
class ShipStories final : public Object {
public:
    using Ship = Ptr<world::IShip>;

    // Of a line of his adventure log.
    Task<> PlayFriendScenarioByActionLog(Ship ship, data::UserActionLog log);
    StoryVariables CreateScenarioVariablesByActionLog(const data::UserActionLog& log) const;
    Task<> PlayFriendScenarioInternal(Ship ship, std::string scenarioId, StoryVariables variables);
    // Of a quest that he shares: one of those that fit, by lot.
    Task<> PlayShipScenario(Ship ship, std::optional<data::EnumDungeonType> dungeonType,
                            std::string modelName, std::string dungeonName);

private:
    Task<> Play(Ship ship, std::string address, StoryVariables variables);
    void NameQuest(const data::UserActionLog& log, StoryVariables& variables) const;
    void NameArea(const data::UserActionLog& log, StoryVariables& variables) const;
    void NameVignette(const data::UserActionLog& log, StoryVariables& variables) const;

    Inject<HomeViewController> _viewController;
    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<IOtherShipActionOperator> _otherShips;
    Inject<IUserShipStopper> _userShipStopper;
    Inject<world::IWorldActorPresenter> _worldActorPresenter;
    Inject<remote::FriendScenarioConductor> _friendScenarioConductor;
    Inject<remote::ReactionScenarioLotteryConductor> _reactionScenarioConductor;
    Inject<data::IAccountGetter> _account;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstWorldMapAreas> _mstWorldMapAreas;
    Inject<data::MstMainDungeons> _mstMainDungeons;
};

}  // namespace game::screens
