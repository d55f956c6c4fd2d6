#pragma once

#include "framework/scenes/GameSceneManager.h"
#include "platform/container/Container.h"

namespace game::battle {
class InGameManager;
}
namespace game::screens {
struct IMasterDataDownloader;
}

// From the title into a battle and out of it, without a touch.
namespace game::play {

inline Ptr<SceneBase> Root() { return GameSceneManager::GetInstance()->RootScene(); }

// After signing in
Task<Ref<screens::IMasterDataDownloader>> CompareTables();  // with those of the newest release
Task<> ComeAboard();  // with tables, the player's data and what all screens need

Ptr<battle::InGameManager> CurrentBattle();  // once its scene has started
bool HasBattleBegun();                       // and can be played
bool IsOnMap();

}  // namespace game::play
