/*
 * Forwards notifications to the root scene, if there is one, and keeps the game speed. Speed
 * requests are held in one provider, made at the first request, whose callback turns them into a
 * single speed.
 */
#include "framework/scenes/GameSceneManager.h"

namespace game {

void GameSceneManager::NotifyRootScene(SceneNotificationType notificationType, const SceneArguments& params) {
    const auto scenes = Instance();
    if (const auto root = scenes ? scenes->RootInterface() : nullptr)
        root->NotificationScene(notificationType, params);
}

AutoReleaseHandle GameSceneManager::AutoReleaseGameSpeed(float speed) {
    if (!_gameSpeeds) {
        const auto slowest = [this](float, AutoReleaseStackProvider<float>& speeds) {
            // Starting from 1 sets the upper limit: requests for 0.5 and 2 give 0.5, a request for
            // 2 alone gives 1.
            float lowest = 1;
            for (const float asked : speeds.CachedEnumerateValue()) lowest = std::min(lowest, asked);
            SetGameSpeed(lowest);
        };
        _gameSpeeds = std::make_shared<AutoReleaseStackProvider<float>>(AutoValidationAdapter(this), nullptr,
                                                                        nullptr, slowest);
    }
    return _gameSpeeds->CreateAutoRelease(speed);
}

void GameSceneManager::SetGameSpeed(float speed) {
    if (speed == _gameSpeed) return;
    // Stored before the scenes are told, so a handler that asks for GameSpeed gets the new value.
    _gameSpeed = speed;
    if (const auto root = RootInterface())
        root->NotificationScene(SceneNotificationType::UpdateGameSpeed, {});
}

void GameSceneManager::ResetGameSpeed() {
    _gameSpeed = 1;
    if (_gameSpeeds) _gameSpeeds->IncrementGeneration();
}

}  // namespace game
