/*
 * Plays a story beside a dungeon once the player is above the first difficulty level and the story
 * exists. The dungeon takes part as an actor for just that time.
 */
#include "screens/home/SeaDangerLevelUpScenarioPlayer.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserManager.h"
#include "framework/core/ScopeEnd.h"
#include "framework/settings/GameConfigParam.h"
#include "screens/home/StoryFiles.h"
#include "screens/worldmap/WorldActors.h"
#include "screens/worldmap/WorldStoryPlayer.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::screens {

Task<> SeaDangerLevelUpScenarioPlayer::Play(Ptr<world::IWorldMapDungeonPresenter> presenter,
                                            CancellationToken token) {
    if (data::UserManager::GetInstance()->Parameter->DifficultyLevel <=
        GameConfigParam::FirstRoundSeaDifficultyLevel)
        co_return;
    const auto id = _mstConst->GetValueString("SEA_DANGER_LEVEL_UP_SCENARIO_ID");
    // Checked before the actor is added, so a missing story leaves nothing to undo.
    if (!co_await StoryFiles::Exists(id, token)) co_return;
    _worldActorPresenter->Add(New<DungeonActorPresenter>(presenter, "dungeon"));
    // Runs however the coroutine ends, by exception or cancellation too. The name must match the
    // one given to Add.
    const ScopeEnd leave([this] { _worldActorPresenter->Delete("dungeon"); });
    // Keeps the back button disabled during the story. Locals go in reverse order, so the button
    // comes back before the actor is removed.
    const auto backKey = ui::GameUIManager::Base()->AutoReleaseBackButtonDisable();
    co_await _worldStoryPlayer->PlayAsync(id, {}, nullptr, false, token);
}

}  // namespace game::screens
