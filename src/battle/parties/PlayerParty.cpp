/*
 * Keeps the player's party in step with its members' fights and with boss entrances.
 * Synchronization first records whether the foe belongs to a boss group, and the step after it
 * uses that to choose auto mode's strong-enemy mode. An entrance holds the formation still through
 * a handle, which is dropped when the entrance ends or the party is destroyed.
 */
#include "battle/parties/PlayerParty.h"

#include <algorithm>

namespace game::battle {

void PlayerPartyController::OnDestroyed() {
    _bossBattleDemo = nullptr;
    PartyBaseController::OnDestroyed();
}

// Who fights nobody is left alone.
void PlayerPartyController::OnBattleSynchronization(UserCharacterController& controller,
                                                    const Ptr<UserCharacterController>& battleController) {
    const auto foe = GetCharacterController(controller.CurrentTarget());
    if (!foe) return;
    // Set before the base call and the event, so that both already see the new value.
    IsInBossBattle = foe->IsInBossGroup();
    PartyBaseController::OnBattleSynchronization(controller, battleController);
    _battleSynchronizationEvent.Raise(&controller, battleController);
}

void PlayerPartyController::OnPostBattleSynchronization() {
    const auto fightsStrongEnemy = [](const Member& member) {
        const auto foe = member->IsDead() ? nullptr : GetCharacterController(member->CurrentTarget());
        return foe && foe->IsStrongEnemy();
    };
    // A boss fight rules this mode out even when a member faces a strong enemy. Dead members do
    // not count.
    SetAutoModeStrongEnemyMode(!IsInBossBattle && IsInBattle() &&
                               std::ranges::any_of(GetControllers(), fightsStrongEnemy));
    PartyBaseController::OnPostBattleSynchronization();
}

void PlayerPartyController::Revival() {
    EachLiving([](auto& member) { member.Revival(); });
}

void PlayerPartyController::OnStartBossBattleDemo() {
    // Dropped first, because a plain assignment would take the new stop while the old one was
    // still held, and release the old one after it.
    _bossBattleDemo = nullptr;
    _bossBattleDemo = Pivot()->AutoReleaseStopPartyFormation(true, true);
}
void PlayerPartyController::OnEndBossBattleDemo(const Ptr<BaseCharacterController>& boss) {
    _bossBattleDemo = nullptr;
    if (boss) {
        const auto place = boss->GetTransform()->Position();
        // Only x and y come from the boss: with the boss at (4, 7, 2) and the party at z 0, the
        // party goes to (4, 7, 0).
        Warp({place.x, place.y, GetBasePosition().z}, Vector3::Forward);
    }
    ComboProcessor()->ResetComboTimer();
}

}  // namespace game::battle
