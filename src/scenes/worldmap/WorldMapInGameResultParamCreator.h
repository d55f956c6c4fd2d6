#pragma once

#include <any>
#include <functional>
#include <memory>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Task.h"

namespace game {
class SceneBase;
}
namespace game::data {
class UserDungeons;
struct IGameSessionStore;
struct SessionResult;
}  // namespace game::data
namespace game::screens {
struct INewGetDiscoveryPlayer;
struct WorldMapInGameResultParam;
}
namespace game::usecases {
class DisplayObtainInfoTranslator;
struct InGameResultInfo;
}  // namespace game::usecases
namespace game::world {
class DungeonCandidateListCreator;
}

namespace game::scenes {

// Turns what a scene was entered with into the result of a survey.
class WorldMapInGameResultParamCreator final : public Object {
public:
    using ParamRef = std::shared_ptr<screens::WorldMapInGameResultParam>;
    using Preload = std::function<Task<>()>;

    // Only for a battle that was won and for a survey that was interrupted after it.
    static bool IsShowResultWindow(const std::any& entryParam);
    // None without such a result, and when its dungeon has gone.
    ParamRef CreateWorldMapInGameResultParam(const SceneBase& scene, const std::any& entryParam,
                                             Preload preload) const;

private:
    ParamRef CreateFromBattle(const SceneBase& scene, usecases::InGameResultInfo info) const;
    ParamRef CreateFromSession(const data::SessionResult& session) const;

    Inject<data::UserDungeons> _userDungeons;
    Inject<data::IGameSessionStore> _gameSessionStore;
    Inject<usecases::DisplayObtainInfoTranslator> _displayObtainInfoTranslator;
    Inject<world::DungeonCandidateListCreator> _dungeonCandidateListCreator;
    Inject<screens::INewGetDiscoveryPlayer> _newGetDiscoveryPlayer;
};

}  // namespace game::scenes
