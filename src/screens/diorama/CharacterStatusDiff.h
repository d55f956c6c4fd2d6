#pragma once

#include "battle/units/CharacterStatus.h"
#include "framework/settings/GameEnums.h"
#include "platform/object/Implements.h"
#include "world/common/ICharacterBuffRegister.h"

namespace game::world {
class BuffAgentForPlacement;
class BuffModule_Character;
}  // namespace game::world

namespace game::screens {

// What one of the player's characters is worth, by himself and with the buffs that his team gives him. An
// ornament has no status, so all of its values are 0; a coin has no views at all.
class CharacterStatusDiff final : public Object,
                                  public Implements<world::ICharacterBuffRegister, IDisposable> {
public:
    CharacterStatusDiff(DioramaPlacementType type, std::string uniqueId);
    ~CharacterStatusDiff() override;

    const battle::IBaseCharacterStatus* RawStatus() const { return _rawStatus.get(); }
    const battle::IBaseCharacterStatus* Status() const { return _buffedStatus.get(); }
    void UpdateStatus();  // after a change of the character; the buffs stay

    void UnregisterBuffAll() override;
    void RegisterOrnamentBuff(int teamMemberCount, bool isLeader, const Ornaments& userOrnaments) override;
    void RegisterOrnamentAdditionalBuff(const world::OrnamentAdditionalBuffSetupParam& setupParam,
                                        const Ornaments& userOrnaments) override;
    void RegisterExplorerBuff(const Ptr<world::IExplorerPowerBuffs>& buffs) override;
    void Dispose() override;

private:
    void ClearCache();

    const DioramaPlacementType _type;
    const std::string _uniqueId;
    Ref<world::BuffAgentForPlacement> _agent;
    Ref<world::BuffModule_Character> _buffModule;
    battle::BaseCharacterStatus _status;
    std::unique_ptr<battle::BaseCharacterStatusProcessor> _rawStatus, _buffedStatus;
};

}  // namespace game::screens
