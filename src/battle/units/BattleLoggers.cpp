/*
 * Records a battle in three forms: the latest status of the characters, an entry for each logged
 * hit, and damage sums that become rankings for a party. Hits and sums share FixDamage, which
 * makes lost health positive and healing negative, so a test for more than 0 keeps heals out of
 * the totals. The loggers grow through their Add methods, and rankings are computed on request
 * without changing the sums.
 */
#include "battle/units/BattleLoggers.h"

#include <algorithm>
#include <charconv>

#include "battle/units/Character.h"
#include "platform/collection/Sort.h"
#include "world/buffs/BuffContainer.h"

namespace game::battle {

using data::BattleLogSide;

int BattleLogUtility::FixDamage(const DamageParam& damageParam, const DamageResult& damageResult) {
    const int64_t amount = damageResult.Value.LongValue;
    // A heal of 300 becomes -300, and a heal of -50, which hurts, becomes 50. The bounds are
    // applied in 64 bits before the cast, so a huge amount ends at the limit of int and does not
    // wrap around.
    return static_cast<int>(std::clamp<int64_t>(damageParam.Type == DamageType::Heal ? -amount : amount,
                                                std::numeric_limits<int>::min(),
                                                std::numeric_limits<int>::max()));
}

// ---- Status

void BattleStatusLogger::AddAndUpdateCharacter(const BaseCharacterController& characterController) {
    // Level, rank and the battle values come from the base status, while the present health below
    // is read from the character's current status.
    const auto& status = characterController.RawBaseStatus();
    data::BattleStatusLog log;
    log.side = EnumText(characterController.TargetOwnerInfo().IsPlayer() ? BattleLogSide::self
                                                                         : BattleLogSide::opponent);
    log.type = EnumText(data::StatusLogType::chara);
    log.uniqueId = characterController.UniqueCharacterId();
    log.id = characterController.CharacterId();
    log.lv = status.Level();
    log.rank = status.Rank();
    log.maxHp = static_cast<int>(status.MaxHP());
    log.hp = static_cast<int>(characterController.CharacterStatus().HP());
    log.atk = status.Attack();
    log.def = status.Defense();
    log.spd = status.Speed();
    log.wis = status.Wisdom();
    log.luc = status.Luck();
    // One entry per side and character: an earlier one is dropped before the new one goes to the
    // end. The list is therefore in order of last update. The side is part of the key because the
    // same id may occur on both sides.
    std::erase_if(_statusLogs, [&](const data::BattleStatusLog& before) {
        return before.side == log.side && before.uniqueId == log.uniqueId;
    });
    _statusLogs.push_back(std::move(log));
}

// ---- Hits

namespace {

// Reads the buffs as they are at the time of the call, and gives an empty list for a receiver
// without a buff module.
std::vector<std::string> BuffIdsOf(const BaseCharacterController& receiver,
                                   data::EnumBuffEffectCategory category) {
    std::vector<std::string> ids;
    const auto module = receiver.QueryBuffModule();
    if (!module) return ids;
    world::BuffContainerList containers;
    module->GetContainersFromBuffEffectCategory(containers, category);
    for (const auto& container : containers) ids.push_back(container->Id().Raw());
    return ids;
}

void SetupOptions(data::SkillEffectLog& log, const BaseCharacterController& receiver,
                  const AttackAction& action) {
    // Empty lists write no key, so a missing option means there was nothing to report.
    const auto add = [&](const std::string& key, const std::vector<std::string>& values) {
        if (!values.empty()) log.AddOptions(key, values);
    };
    if (receiver.IsInvincible()) log.AddOption("state", "invincible");
    add("receiverBadStatus", BuffIdsOf(receiver, data::EnumBuffEffectCategory::BadStatus));
    add("receiverGoodStatus", BuffIdsOf(receiver, data::EnumBuffEffectCategory::GoodStatus));
    // These are the buffs the skill carries, whether or not the receiver took them.
    add("receiverAddBuff", action.SkillParam.BuffIds);
}

std::string NumberText(float value) {
    char text[32];
    // to_chars writes the shortest text that reads back as the same float, 1.5 as "1.5", and does
    // not depend on the locale. It adds no terminating zero, so the end pointer has to mark the
    // length; 32 characters are enough for a float.
    return {text, std::to_chars(text, text + sizeof text, value).ptr};
}

}  // namespace

void SkillEffectLogger::AddDamageLog(const AttackerInfo& attacker,
                                     const Ptr<BaseCharacterController>& receiver,
                                     const DamageParam& damageParam, const DamageResult& damageResult,
                                     const AttackAction& attackAction, float elapsedSeconds) {
    // The side and the ids are taken from the attacker and the receiver, so both have to be there
    // before anything is read.
    if (IsNullOrInvalidAttacker(attacker) || !receiver || receiver->IsIgnoreDamage()) return;
    // A hit without effect is left out, with one exception: one stopped by invincibility is still
    // logged.
    if (damageResult.ResultType == DamageResultType::Invalid &&
        damageResult.InvalidReasonType != DamageInvalidReasonType::Invincible) {
        return;
    }
    const auto side = attacker->IsPlayer() ? BattleLogSide::self : BattleLogSide::opponent;
    // The side of the receiver is derived from that of the attacker and from whether the two are
    // on the same team.
    const auto receiveSide =
        data::BattleLogSideExtension::RelativeOpponent(side, attacker->IsSameTeam(receiver));
    const auto* attackerStatus = attacker->Status();
    const auto* receiverStatus = receiver->QueryObjectStatus();
    const int damage = BattleLogUtility::FixDamage(damageParam, damageResult);

    data::SkillEffectLog log;
    log.timestamp = NumberText(elapsedSeconds);
    log.side = EnumText(side);
    log.actionUniqueCharacterId = attacker->UniqueCharacterId();
    // A missing status is logged as 0, here and for the receiver's defense and health.
    log.actionAtk = attackerStatus ? attackerStatus->Attack() : 0;
    log.actionSkillId = attackAction.SkillParam.SillSequenceId;
    log.receiveUniqueCharacterId = receiver->UniqueCharacterId();
    log.receiveSide = EnumText(receiveSide);
    log.receiveDef = receiverStatus ? receiverStatus->Defense() : 0;
    log.damage = damage;
    // Read from the receiver at this moment, so the call has to come after the hit was applied for
    // this to be the health it left.
    log.afterHp = receiverStatus ? static_cast<int>(receiverStatus->HP()) : 0;
    SetupOptions(log, *receiver, attackAction);

    // Healing is 0 or less and drops out here, and so does damage within one's own side. What
    // remains is counted from the player's view: dealt when his side attacks, received otherwise.
    if (damage > 0 && side != receiveSide) {
        if (side == BattleLogSide::self) {
            _playerSumDamage += damage;
            _playerMaxDamage = std::max<int64_t>(_playerMaxDamage, damage);
        } else {
            _playerSumReceiveDamage += damage;
        }
    }
    _effectLogs.push_back(std::move(log));
    // A limit below 1 means no limit. Otherwise the oldest entry goes when a new one exceeds it:
    // with a limit of 100, the 101st pushes out the first. The sums above keep the damage of
    // dropped entries.
    if (_limit >= 1 && static_cast<int>(_effectLogs.size()) > _limit) _effectLogs.erase(_effectLogs.begin());
}

// ---- Rankings

void DamageLoggerBase::AddDamage(const std::string& uniqueId, const DamageParam& param,
                                 const DamageResult& result) {
    // The amount is limited to int for one hit, while the sum per character is kept in 64 bits and
    // can grow beyond that.
    const int amount = BattleLogUtility::FixDamage(param, result);
    if (!BattleLogUtility::IsValidDamage(param, result) || amount <= 0) return;
    // A plain search by id; a character is entered with the first damage that counts, so one who
    // did none does not appear at all.
    const auto found = std::ranges::find(_damageReport, uniqueId, &std::pair<std::string, int64_t>::first);
    if (found != _damageReport.end()) {
        found->second += amount;
    } else {
        _damageReport.emplace_back(uniqueId, amount);
    }
}

PvpPartyDamageRanking DamageLoggerBase::CreateRanking(PvpPartyDamageRankingType type) const {
    // Sorts a copy, so the report keeps its order and more damage can be added afterwards.
    auto ranked = _damageReport;
    StableSort(ranked, [](const auto& a, const auto& b) { return a.second > b.second; });
    // Filled by position, so the order has to match the members of the struct. With A at 300 and B
    // at 500, DamageRank becomes B, A and MaxDamage 500; with no damage the rank is empty and
    // MaxDamage stays 0.
    PvpPartyDamageRanking ranking{_characterGroupFlag, type, {ranked.begin(), ranked.end()}, {}, 0};
    for (const auto& [uniqueId, damage] : ranked) ranking.DamageRank.push_back(uniqueId);
    if (!ranked.empty()) ranking.MaxDamage = ranked.front().second;
    return ranking;
}

void PvpAttackDamageLogger::AddAttackDamage(const AttackerInfo& attacker, const DamageParam& param,
                                            const DamageResult& damageResult) {
    // A null test is enough and validity is not asked: the kind of attacker and his id come from
    // the identity, so a hit that lands after he has gone is still credited to him.
    if (attacker && attacker->IsUserCharacter())
        AddDamage(attacker->UniqueCharacterId(), param, damageResult);
}
void PvpReceiveDamageLogger::AddReceiveDamage(const BaseCharacterController& receiver,
                                              const DamageParam& param, const DamageResult& damageResult) {
    // The mirror image of the attack side: the sum belongs to the one who was hit, and the
    // attacker plays no part.
    if (IsUserCharacter(receiver.TargetOwnerInfo().TargetType))
        AddDamage(receiver.UniqueCharacterId(), param, damageResult);
}

Ptr<PvpAttackDamageLogger> PvpPartyDamageLogger::GetAttackDamageLogger(CharacterGroupFlag flag) {
    // Has to be a reference: the lookup inserts an empty pointer for a new group, and the logger
    // made below must land in the map so that later calls get the same one.
    auto& logger = _attackDamageLoggers[flag];
    if (!logger) logger = New<PvpAttackDamageLogger>(flag);
    return logger;
}
Ptr<PvpReceiveDamageLogger> PvpPartyDamageLogger::GetReceiveDamageLogger(CharacterGroupFlag flag) {
    auto& logger = _receiveDamageLoggers[flag];
    if (!logger) logger = New<PvpReceiveDamageLogger>(flag);
    return logger;
}
PvpPartyDamageRankingResult PvpPartyDamageLogger::GetPartyDamageResult(CharacterGroupFlag groupFlag) const {
    PvpPartyDamageRankingResult result;
    // Looks up with find, since the method is const and must not create loggers. A group that has
    // none yet leaves its ranking at the default.
    if (const auto found = _attackDamageLoggers.find(groupFlag); found != _attackDamageLoggers.end())
        result.AttackRanking = found->second->CreateRanking();
    if (const auto found = _receiveDamageLoggers.find(groupFlag); found != _receiveDamageLoggers.end())
        result.ReceiveRanking = found->second->CreateRanking();
    return result;
}

}  // namespace game::battle
