#pragma once

#include "data/records/Enumerations.h"

// What the client reports of a battle when it ends.
namespace game::data {

struct DestroyEnemy {
    std::string CharacterId;
    int DestroyCount = 0;
    FIELDS(DestroyEnemy, CharacterId, DestroyCount)
};

struct DestroyEnemyElement {
    std::optional<EnumElementType> ElementType;
    int DestroyCount = 0;
    FIELDS(DestroyEnemyElement, ElementType, DestroyCount)
};

struct DestroyFieldBreakable {
    std::string OrnamentId;
    int DestroyCount = 0;
    FIELDS(DestroyFieldBreakable, OrnamentId, DestroyCount)
};

struct DestroyFieldBreakableElement {
    std::optional<EnumElementType> ElementType;
    int DestroyCount = 0;
    FIELDS(DestroyFieldBreakableElement, ElementType, DestroyCount)
};

// Counts and times. Each counted key has one entry, in the order of their first occurrence.
struct InGameLog {
    int DiscoverHideObjectCount = 0;
    std::vector<DestroyEnemyElement> DestroyEnemyElements;
    std::vector<DestroyFieldBreakableElement> DestroyFieldBreakableElements;
    std::vector<DestroyEnemy> DestroyEnemies;
    std::vector<DestroyFieldBreakable> DestroyFieldBreakables;
    int PopEnemyAllCountWithOutSummon = 0;
    int PopFieldBreakableAllCount = 0;
    int CoinCount = 0;
    int CoinAllCount = 0;
    std::vector<std::string> DestroyEnemyUniqueIds;
    int ComboCount = 0;
    int ClearTime = 0;  // seconds, as BossClearTime
    int64_t RemainingTeamHp = 0;
    int64_t MaxTeamHp = 0;
    bool IsOneHitKnockOut = false;
    int BossClearTime = 0;
    bool IsEscapeEnemyDestroyed = false;
    std::vector<int64_t> RemainingMemberHp;

    FIELDS(InGameLog, DiscoverHideObjectCount, DestroyEnemyElements, DestroyFieldBreakableElements,
           DestroyEnemies, DestroyFieldBreakables, PopEnemyAllCountWithOutSummon, PopFieldBreakableAllCount,
           CoinCount, CoinAllCount, DestroyEnemyUniqueIds, ComboCount, ClearTime, RemainingTeamHp, MaxTeamHp,
           IsOneHitKnockOut, BossClearTime, IsEscapeEnemyDestroyed, RemainingMemberHp)
};

struct SurveyPointDetail {
    std::optional<EnumStageObjectType> DropperType;
    std::string DropperId;
    int Point = 0;

    FIELDS(SurveyPointDetail, DropperType, DropperId, Point)
};

// The points gained, by their kind and one by one.
struct SurveyPoint {
    int ClawMark = 0;
    int Sign = 0;
    std::vector<SurveyPointDetail> Details;

    FIELDS(SurveyPoint, ClawMark, Sign, Details)
};

ENUM(BattleLogSide, none, self, opponent);
ENUM(StatusLogType, none, chara, vinet);

struct BattleLogSideExtension {
    // The side of somebody's team mate or opponent.
    static BattleLogSide RelativeOpponent(BattleLogSide myselfSide, bool isCurrentTeam) {
        return (myselfSide == BattleLogSide::self) == isCurrentTeam ? BattleLogSide::self
                                                                    : BattleLogSide::opponent;
    }
};

// A character or an ornament at the end of the battle.
struct BattleStatusLog {
    std::string side;
    std::string type;
    std::string uniqueId;
    std::string id;
    int lv = 0;
    int rank = 0;
    int maxHp = 0;
    int hp = 0;
    int atk = 0;
    int def = 0;
    int spd = 0;
    int wis = 0;
    int luc = 0;

    FIELDS(BattleStatusLog, side, type, uniqueId, id, lv, rank, maxHp, hp, atk, def, spd, wis, luc)
};

// One hit.
struct SkillEffectLog {
    struct OptionParam {
        std::string Key;
        std::vector<std::string> Values;
        FIELDS(OptionParam, Key, Values)
    };

    std::string timestamp;
    std::string side;
    std::string actionUniqueCharacterId;
    int actionAtk = 0;
    std::string actionSkillId;
    std::string receiveSide;
    std::string receiveUniqueCharacterId;
    int receiveDef = 0;
    int damage = 0;
    int afterHp = 0;
    std::vector<OptionParam> options;

    void AddOption(const std::string& key, const std::string& value) { AddOptions(key, {value}); }
    void AddOptions(const std::string& key, const std::vector<std::string>& values);

    FIELDS(SkillEffectLog, timestamp, side, actionUniqueCharacterId, actionAtk, actionSkillId, receiveSide,
           receiveUniqueCharacterId, receiveDef, damage, afterHp, options)
};

struct BattleLog {
    int64_t BattleSecond = 0;
    int64_t MaxDealDamage = 0;
    int64_t SumDealDamage = 0;
    int64_t SumReceiveDamage = 0;
    std::vector<std::string> Option;
    std::string BattleStatuses;  // the lines as a text with JSON in it, as BattleLogs
    std::string BattleLogs;

    void SetStatusLogs(const std::vector<BattleStatusLog>& lines);
    void SetSkillEffectLogs(const std::vector<SkillEffectLog>& lines);

    FIELDS(BattleLog, BattleSecond, MaxDealDamage, SumDealDamage, SumReceiveDamage, Option, BattleStatuses,
           BattleLogs)
};

}  // namespace game::data
