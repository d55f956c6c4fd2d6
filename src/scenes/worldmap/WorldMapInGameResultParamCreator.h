/*
 * Declares the maker of the survey window's parameter: one public call that chooses by the kind of
 * result, and two private builders that do the work. Its methods are const and keep nothing from
 * one call to the next.
 */
#pragma once

#include <functional>
#include <memory>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Task.h"
#include "usecases/battles/BattleResult.h"

namespace game {
class SceneBase;
}
namespace game::data {
class UserDungeons;
struct IGameSessionStore;
}  // namespace game::data
namespace game::screens {
struct INewGetDiscoveryPlayer;
struct WorldMapInGameResultParam;
}  // namespace game::screens
namespace game::usecases {
class DisplayObtainInfoTranslator;
}
namespace game::world {
class DungeonCandidateListCreator;
}

namespace game::scenes {

// Makes of a survey's result what its window shows.
class WorldMapInGameResultParamCreator final : public Object {
public:
    using ParamRef = std::shared_ptr<screens::WorldMapInGameResultParam>;
    using Preload = std::function<Task<>()>;

    // None unless the battle was won, and when its dungeon has gone.
    ParamRef CreateWorldMapInGameResultParam(const SceneBase& scene, const usecases::SurveyResult& result,
                                             Preload preload) const;

private:
    // Null when the user's dungeon is empty, unless the challenged one is a tutorial quest.
    ParamRef CreateFromBattle(const SceneBase& scene, usecases::InGameResultInfo info) const;
    // Gives a parameter in every case and marks it as interrupted, which the battle path does not
    // do.
    ParamRef CreateFromSession(const data::SessionResult& session) const;

    Inject<data::UserDungeons> _userDungeons;
    Inject<data::IGameSessionStore> _gameSessionStore;
    Inject<usecases::DisplayObtainInfoTranslator> _displayObtainInfoTranslator;
    Inject<world::DungeonCandidateListCreator> _dungeonCandidateListCreator;
    Inject<screens::INewGetDiscoveryPlayer> _newGetDiscoveryPlayer;
};

}  // namespace game::scenes
