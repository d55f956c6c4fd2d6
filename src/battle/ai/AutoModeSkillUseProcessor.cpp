/*
 * Keeps one proposed skill up to date and shares the turns out among the members. UpdateState runs
 * down the wait between attack skills, then lets ChooseSkill ask the selector, first for the
 * special skill and then for the members' skills in the order of _skillUseCounts.
 * OnExecuteAutoSkill closes the loop: it starts the wait and moves the user back in that order.
 * Initialize must come before an active update, since it creates the selector.
 */
#include "battle/ai/AutoModeSkillUseProcessor.h"

#include <algorithm>

#include "battle/units/Character.h"
#include "framework/core/TimeEx.h"

namespace game::battle {

void AutoModeSkillUseProcessor::Initialize(Ptr<IAutoSkillSelectSetting> autoSkillSelectSetting,
                                           Ptr<ITensionGaugeStatus> tensionGaugeStatus,
                                           Ptr<Camera> battleCamera, Ptr<IAutoModeParty> party,
                                           Ptr<IInGameStatus> inGameStatus,
                                           Ptr<IPartyActionTargets> actionTargets,
                                           const data::MstConst& mstConst) {
    _setting = std::move(autoSkillSelectSetting);
    _tensionGaugeStatus = std::move(tensionGaugeStatus);
    _battleCamera = std::move(battleCamera);
    _party = std::move(party);
    _autoUsableSkillSelector.emplace(std::move(inGameStatus), std::move(actionTargets), mstConst);
    // Each entry's index is a place in the party as it stands now; all begin with equal counts, so
    // the first turns follow the party's order.
    for (size_t i = 0; i < _party->GetMembers().size(); ++i)
        _skillUseCounts.push_back({static_cast<int>(i), 0});
}

void AutoModeSkillUseProcessor::UpdateState() {
    if (!IsActive() || !IsOptionFlag(AutoModeOptionFlag::UseSkill)) {
        _targetSkill.reset();
        // Without a wait left over, an attack skill may come at once when auto skills are switched
        // on again.
        _attackSkillUseCoolTime = 0;
        return;
    }
    // Either mode is enough: the wait is wiped at each update, so attack skills aren't held back.
    if (IsFlag(WithFlags(AutoModeFlag::BossMode, AutoModeFlag::StrongEnemyMode))) {
        _attackSkillUseCoolTime = 0;
    } else if (_attackSkillUseCoolTime > 0) {
        _attackSkillUseCoolTime -= TimeEx::GameDeltaTime();
    }
    _targetSkill = ChooseSkill();
}

bool AutoModeSkillUseProcessor::IsSpecialSkillReady() const {
    return _tensionGaugeStatus && _tensionGaugeStatus->IsFullTensionGaugeNum() &&
           (!_setting->IsExecuteSpecialSkillInBattleOnly() || _party->IsInBattle());
}

std::optional<UsableSkillInfo> AutoModeSkillUseProcessor::ChooseSkill() {
    const auto members = _party->GetMembers();
    if (IsSpecialSkillReady() && _battleCamera && !members.empty() && members.front()) {
        // When no enemy is in reach for the special skill, the members' skills still get their
        // chance below.
        if (auto special = _autoUsableSkillSelector->CheckFeverSkillUsable(*members.front(), *_battleCamera))
            return special;
    }
    std::vector<int> order;
    for (const auto& each : _skillUseCounts) order.push_back(each.Index);
    return _autoUsableSkillSelector->SelectUsableCharacterSkill(members, order, _attackSkillUseCoolTime <= 0);
}

void AutoModeSkillUseProcessor::OnExecuteAutoSkill(const UsableSkillInfo& info) {
    if (info.Skill.SkillKind == EnumSkillKind::Attack)
        _attackSkillUseCoolTime = _setting->AttackSkillUseCoolTimeDef();
    const auto used = std::ranges::find(_skillUseCounts, info.SkillIndex, &SkillUseCountData::Index);
    // A special skill carries index -1, matches no entry and so costs nobody a turn.
    if (used == _skillUseCounts.end()) return;
    ++used->UseCount;
    // To behind all who have had no more turns.
    const auto place = std::find_if(std::next(used), _skillUseCounts.end(),
                                    [&](const auto& each) { return each.UseCount > used->UseCount; });
    // With counts A0, B0, C1, a use by A makes it A1; nobody has more, so the order becomes B0,
    // C1, A1. The list stays sorted by count.
    std::rotate(used, std::next(used), place);
}

}  // namespace game::battle
