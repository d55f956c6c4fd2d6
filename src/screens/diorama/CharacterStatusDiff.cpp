#include "screens/diorama/CharacterStatusDiff.h"

#include "battle/units/CharacterStatusViews.h"
#include "data/user/OwnedCopies.h"
#include "data/user/StatusCalculators.h"
#include "world/buffs/BuffAgentForPlacement.h"
#include "world/buffs/BuffModule.h"
#include "world/buffs/OrnamentPower.h"
#include "world/common/ExplorerPowerBuffs.h"

namespace game::screens {

CharacterStatusDiff::CharacterStatusDiff(DioramaPlacementType type, std::string uniqueId)
    : _type(type), _uniqueId(std::move(uniqueId)), _agent(New<world::BuffAgentForPlacement>()) {
    _agent->IsTarget = type == DioramaPlacementType::Character;
    _buffModule = New<world::BuffModule_Character>(Ptr<world::IBuffAgent>(_agent));
    UpdateStatus();
}
CharacterStatusDiff::~CharacterStatusDiff() = default;

void CharacterStatusDiff::Dispose() { _buffModule = nullptr; }

void CharacterStatusDiff::UpdateStatus() {
    if (_type == DioramaPlacementType::Ornament) {
        _rawStatus = std::make_unique<battle::BaseCharacterStatusProcessor>();
        _buffedStatus = std::make_unique<battle::BaseCharacterStatusProcessor>();
    }
    if (_type != DioramaPlacementType::Character) return;
    if (const auto character = data::UserCharacters().Get(_uniqueId)) {
        const auto calculated = character->CharacterStatusCalculator();
        _status.SetLevel(character->Level);
        _status.SetMaxHP(calculated.CalcMaxHP());
        _status.SetAttack(calculated.CalcAttack());
        _status.SetDefense(calculated.CalcDefense());
        _status.SetWisdom(calculated.CalcWisdom());
        _status.SetLuck(calculated.CalcLuck());
        _status.SetSpeed(calculated.CalcSpeed());
    }
    const auto status = [this]() -> const battle::BaseCharacterStatus& { return _status; };
    _rawStatus = battle::CharacterStatusViews::Raw(status);
    _buffedStatus = battle::CharacterStatusViews::Buffed(
        status, [this]() -> Ptr<world::IBuffModule> { return _buffModule; });
    _status.SetHP(_buffedStatus->MaxHP());
}

void CharacterStatusDiff::ClearCache() {
    if (_buffedStatus) _buffedStatus->ClearCache();
}

void CharacterStatusDiff::UnregisterBuffAll() {
    if (_buffModule) _buffModule->UnregisterBuffAll();
    ClearCache();
}

void CharacterStatusDiff::RegisterOrnamentBuff(int, bool, const Ornaments& userOrnaments) {
    std::vector<world::OrnamentBuffSetupInfo> infos;
    for (const auto& ornament : userOrnaments)
        world::AddOrnamentBuffs(infos, data::IUserRawOrnamentBuff(ornament), ornament.Level);
    world::OrnamentBuffSetupper::SetupOrnamentBuffs(_buffModule, infos);
    ClearCache();
}

void CharacterStatusDiff::RegisterOrnamentAdditionalBuff(
    const world::OrnamentAdditionalBuffSetupParam& setupParam, const Ornaments& userOrnaments) {
    const auto infos = setupParam.CreateSetupperInfo(
        userOrnaments, [](const data::UserOrnament& ornament) { return ornament.Level; });
    if (!infos.empty()) world::OrnamentBuffSetupper::SetupOrnamentBuffs(_buffModule, infos);
    ClearCache();
}

void CharacterStatusDiff::RegisterExplorerBuff(const Ptr<world::IExplorerPowerBuffs>& buffs) {
    for (const auto& id : *buffs->GetBuffs()) _buffModule->RegisterCreateBuff(id);
    ClearCache();
}

}  // namespace game::screens
