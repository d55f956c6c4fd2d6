#pragma once

#include "battle/parties/Party.h"

namespace game::battle {

// The party of the player's own characters. It knows a boss when it fights one, and stands still for its
// entrance.
class PlayerPartyController final : public PartyBaseController {
public:
    // A member that fights, and the one that leads the fight; he may be none.
    Event<const Ptr<UserCharacterController>&, const Ptr<UserCharacterController>&>&
    BattleSynchronizationEvent() {
        return _battleSynchronizationEvent;
    }
    bool IsInBossBattle = false;

    void Revival();  // all of them
    void OnStartBossBattleDemo();
    void OnEndBossBattleDemo(const Ptr<BaseCharacterController>& boss);

protected:
    void OnDestroyed() override;
    void OnBattleSynchronization(UserCharacterController& controller,
                                 const Ptr<UserCharacterController>& battleController) override;
    void OnPostBattleSynchronization() override;

private:
    Event<const Ptr<UserCharacterController>&, const Ptr<UserCharacterController>&>
        _battleSynchronizationEvent;
    AutoReleaseHandle _bossBattleDemo;
};

}  // namespace game::battle
