#pragma once

#include "framework/scenes/GameSceneManager.h"
#include "platform/container/Container.h"

namespace game::battle {
class InGameManager;
}

// From the title into a battle and out of it, without a touch.
namespace game::play {

inline Ptr<SceneBase> Root() { return GameSceneManager::GetInstance()->RootScene(); }

// After signing in, with tables, the player's data and what all screens need
Task<> ComeAboard();

Ptr<battle::InGameManager> CurrentBattle();  // once its scene has started
bool HasBattleBegun();                       // and can be played
bool IsOnMap();

}  // namespace game::play
