/*
 * Turns what the battle's loggers gathered into two reports. The first copies the in-game logger's
 * counters and adds the timer's end and boss times and the hit points of the player's party. The
 * second hands the present characters of both sides to the status logger, then reads back the
 * damage and status logs.
 */
#include "battle/flow/InGameManager.h"

// What the server learns of a battle.
namespace game::battle {

data::InGameLog InGameManager::CreateInGameLog() {
    // The call makes the logger if there is none yet, so the direct use of _inGameLogger two lines
    // below relies on it coming first.
    const auto& counts = InGameLogger()->Log();
    data::InGameLog log;
    log.DiscoverHideObjectCount = _inGameLogger->DiscoveredHideCount();
    log.DestroyEnemies = counts.DeadEnemyCountsById;
    log.DestroyEnemyElements = counts.DeadEnemyCountsByType;
    log.DestroyFieldBreakables = counts.BreakObjectCountsById;
    log.DestroyFieldBreakableElements = counts.BreakObjectCountsByType;
    log.PopEnemyAllCountWithOutSummon = counts.PopEnemyCountWithOutSummon;
    log.PopFieldBreakableAllCount = counts.PopFieldBreakableObjectCount;
    log.CoinCount = counts.CoinCount;
    log.CoinAllCount = counts.PopCoinCount;
    log.DestroyEnemyUniqueIds = counts.DeadEnemyUniqueIds;
    log.ComboCount = counts.MaxComboCount;
    // The cast cuts off the fraction: 92.8 becomes 92.
    log.ClearTime = static_cast<int>(_timer->EndTime());
    log.IsOneHitKnockOut = counts.IsBossOneHitKnockOut;
    log.IsEscapeEnemyDestroyed = counts.IsEscapeEnemyDestroyed;
    log.BossClearTime = static_cast<int>(_timer->BossBattleTime());
    // Without a party the hit point fields stay as the new log has them. Members with 300 of 500
    // and 0 of 400 add 300 and 900 to the two sums, and put 300 and 0 in the list.
    if (const auto party = GetPlayerParty()) {
        for (const auto& member : party->GetControllers()) {
            const auto& status = member->BaseStatus();
            log.RemainingTeamHp += status.HP();
            log.MaxTeamHp += status.MaxHP();
            log.RemainingMemberHp.push_back(status.HP());
        }
    }
    return log;
}

data::BattleLog InGameManager::CreateAndUpdateBattleLogs() {
    // This goes before GetStatusLogs at the end, or the report could lack the characters' latest
    // state.
    for (const auto& party : _userCharacterManager->GetParties()) {
        if (!party) continue;
        for (const auto& member : party->GetControllers())
            _battleStatusLogger->AddAndUpdateCharacter(*member);
    }
    if (_enemyManager) {
        for (const auto& enemy : _enemyManager->EnumerateEnemy())
            _battleStatusLogger->AddAndUpdateCharacter(*enemy);
    }
    data::BattleLog log;
    log.BattleSecond = static_cast<int64_t>(_timer->ElapsedTime());
    log.MaxDealDamage = _skillEffectLogGetter->PlayerMaxDamage();
    log.SumDealDamage = _skillEffectLogGetter->PlayerSumDamage();
    log.SumReceiveDamage = _skillEffectLogGetter->PlayerSumReceiveDamage();
    log.Option = _skillEffectLogGetter->Options();
    log.SetSkillEffectLogs(_skillEffectLogGetter->GetEffectLogs());
    log.SetStatusLogs(_battleStatusLogGetter->GetStatusLogs());
    return log;
}

}  // namespace game::battle
