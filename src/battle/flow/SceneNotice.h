#pragma once

#include "framework/scenes/GameSceneManager.h"

namespace game::battle {

// Tells all scenes something of the battle: one record, by whose type they know what it is.
inline void NotifyScenes(SceneArgument record) {
    const auto manager = GameSceneManager::GetInstance(false);
    const auto root = manager ? manager->RootInterface() : nullptr;
    if (root) root->NotificationScene(SceneNotificationType::Custom, {std::move(record)});
}

}  // namespace game::battle
