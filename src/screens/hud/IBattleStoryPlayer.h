#pragma once

#include "screens/tutorial/TutorialStoryPlayer.h"

namespace game::screens {

// Plays scenes over a battle, which knows of each from its start to its end.
struct IBattleStoryPlayer {
    virtual ~IBattleStoryPlayer() = default;
    virtual Task<> PlayAsync(std::string scenarioId, StoryVariables variables,
                             StoryInterruption interruptFunc, bool isOverlay,
                             CancellationToken cancellationToken) = 0;
};

// The battle's side of it.
struct IBattleStoryDelegate {
    virtual ~IBattleStoryDelegate() = default;
    virtual void StartStory() = 0;
    virtual void EndStory() = 0;  // whoever acted in the scene belongs to the battle again
};

}  // namespace game::screens
