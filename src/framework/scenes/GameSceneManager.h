#pragma once

#include "framework/pooling/AutoReleaseStackProvider.h"
#include "framework/scenes/BaseSceneManager.h"

namespace game {

// The game's one scene manager. It also knows how fast the game runs: as slow as the slowest of those who ask
// for it, and never faster than usual.
class GameSceneManager : public BaseSceneManager<GameSceneManager> {
public:
    // Nobody hears it while the game ends or restarts.
    static void NotifyRootScene(SceneNotificationType notificationType, const SceneArguments& params);

    [[nodiscard]] AutoReleaseHandle AutoReleaseGameSpeed(float speed);  // for as long as the handle is held

    float GameSpeed() const { return _gameSpeed; }
    void SetGameSpeed(float speed);  // tells the scenes of a change
    void ResetGameSpeed();           // to the usual speed, without a word; older handles mean nothing then

private:
    float _gameSpeed = 1;
    std::shared_ptr<AutoReleaseStackProvider<float>> _gameSpeeds;
};

}  // namespace game
