/*
 * Declares what collects a battle's figures and what reads them back, as separate interfaces, so
 * that fighting code can write through a logger while a report reads through a getter of the same
 * object. Status logs are about characters; effect logs are about hits and carry running player
 * figures beside them. The two empty classes accept the same calls and keep nothing.
 * PvpPartyDamageLogger hands out damage loggers by group flag and gives back their sums as
 * rankings. Getters that return a vector by reference show later changes, and the reference must
 * not outlive its logger.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/parties/CharacterGroup.h"
#include "battle/units/Attack.h"
#include "data/records/BattleLog.h"

// What a battle remembers for its report.
namespace game::battle {

struct IBattleStatusLogger {
    virtual ~IBattleStatusLogger() = default;
    virtual void AddAndUpdateCharacter(const BaseCharacterController& characterController) = 0;
    virtual void ClearLogs() = 0;
};
struct IBattleStatusLogGetter {
    virtual ~IBattleStatusLogGetter() = default;
    virtual const std::vector<data::BattleStatusLog>& GetStatusLogs() const = 0;
};

struct ISkillEffectLogger {
    virtual ~ISkillEffectLogger() = default;
    // BattleManager calls this for misses as well as hits. The receiver is the one who took the
    // blow, so for a covered hit it is the character who covers.
    virtual void AddDamageLog(const AttackerInfo& attacker, const Ptr<BaseCharacterController>& receiver,
                              const DamageParam& damageParam, const DamageResult& damageResult,
                              const AttackAction& attackAction, float elapsedSeconds) = 0;
    virtual void SetLimit(int limit) = 0;
};
struct ISkillEffectLogGetter {
    virtual ~ISkillEffectLogGetter() = default;
    virtual const std::vector<data::SkillEffectLog>& GetEffectLogs() const = 0;
    virtual int64_t PlayerMaxDamage() const = 0;
    virtual int64_t PlayerSumDamage() const = 0;
    virtual int64_t PlayerSumReceiveDamage() const = 0;
    virtual const std::vector<std::string>& Options() const = 0;
};

// BattleManager asks the attacker for this logger and passes on misses too, so an implementation
// has to look at damageResult before it adds anything.
struct IAttackDamageLogger {
    virtual ~IAttackDamageLogger() = default;
    virtual void AddAttackDamage(const AttackerInfo& attacker, const DamageParam& param,
                                 const DamageResult& damageResult) = 0;
};
struct IReceiveDamageLogger {
    virtual ~IReceiveDamageLogger() = default;
    virtual void AddReceiveDamage(const BaseCharacterController& receiver, const DamageParam& param,
                                  const DamageResult& damageResult) = 0;
};

struct BattleLogUtility {
    // Heals are below zero. What 32 bits can't hold becomes the greatest value that they can.
    static int FixDamage(const DamageParam& damageParam, const DamageResult& damageResult);
    // Both halves are needed: param tells what was sent, damageResult whether it landed. An attack
    // that missed is turned away although its param is damage.
    static bool IsValidDamage(const DamageParam& param, const DamageResult& damageResult) {
        return param.IsDamage() && damageResult.IsHit();
    }
};

// The numbers of each character, once.
class BattleStatusLogger final : public Object,
                                 public Implements<IBattleStatusLogger, IBattleStatusLogGetter> {
public:
    void AddAndUpdateCharacter(const BaseCharacterController& characterController) override;
    void ClearLogs() override { _statusLogs.clear(); }
    // The vector itself stays in place, but adding to it or clearing it can invalidate iterators
    // and pointers to its elements.
    const std::vector<data::BattleStatusLog>& GetStatusLogs() const override { return _statusLogs; }

private:
    std::vector<data::BattleStatusLog> _statusLogs;
};

// The latest hits, and what both sides dealt in sum.
class SkillEffectLogger final : public Object, public Implements<ISkillEffectLogger, ISkillEffectLogGetter> {
public:
    static constexpr int EffectLoggerLimit = 100;

    void AddDamageLog(const AttackerInfo& attacker, const Ptr<BaseCharacterController>& receiver,
                      const DamageParam& damageParam, const DamageResult& damageResult,
                      const AttackAction& attackAction, float elapsedSeconds) override;
    // Stores the number and trims nothing at this moment. Until it is called, EffectLoggerLimit
    // applies.
    void SetLimit(int limit) override { _limit = limit; }  // below 1: all

    const std::vector<data::SkillEffectLog>& GetEffectLogs() const override { return _effectLogs; }
    int64_t PlayerMaxDamage() const override { return _playerMaxDamage; }
    int64_t PlayerSumDamage() const override { return _playerSumDamage; }
    int64_t PlayerSumReceiveDamage() const override { return _playerSumReceiveDamage; }
    const std::vector<std::string>& Options() const override { return _options; }

private:
    std::vector<data::SkillEffectLog> _effectLogs;
    std::vector<std::string> _options;
    int _limit = EffectLoggerLimit;
    // Kept beside the entries because the list holds the latest hits, and a sum over it would lose
    // what has dropped out. 64 bits leave room for adding up: two hits of 2,000,000,000 already
    // exceed an int.
    int64_t _playerMaxDamage = 0;
    int64_t _playerSumDamage = 0;
    int64_t _playerSumReceiveDamage = 0;
};

// For battles that keep no such record.
class EmptyBattleStatusLogger final : public Object,
                                      public Implements<IBattleStatusLogger, IBattleStatusLogGetter> {
public:
    void AddAndUpdateCharacter(const BaseCharacterController&) override {}
    void ClearLogs() override {}
    const std::vector<data::BattleStatusLog>& GetStatusLogs() const override { return _none; }

private:
    // A member and not a temporary, because GetStatusLogs returns a reference that has to stay
    // valid as long as the logger does.
    const std::vector<data::BattleStatusLog> _none;
};
class EmptySkillEffectLogger final : public Object,
                                     public Implements<ISkillEffectLogger, ISkillEffectLogGetter> {
public:
    void AddDamageLog(const AttackerInfo&, const Ptr<BaseCharacterController>&, const DamageParam&,
                      const DamageResult&, const AttackAction&, float) override {}
    void SetLimit(int) override {}
    const std::vector<data::SkillEffectLog>& GetEffectLogs() const override { return _none; }
    int64_t PlayerMaxDamage() const override { return 0; }
    int64_t PlayerSumDamage() const override { return 0; }
    int64_t PlayerSumReceiveDamage() const override { return 0; }
    const std::vector<std::string>& Options() const override { return _noOptions; }

private:
    const std::vector<data::SkillEffectLog> _none;
    const std::vector<std::string> _noOptions;
};

ENUM(PvpPartyDamageRankingType, AttackDamage, ReceiveDamage);

struct PvpPartyDamageRanking {
    CharacterGroupFlag GroupFlag{};
    PvpPartyDamageRankingType RankingType = PvpPartyDamageRankingType::AttackDamage;
    // A map sorts by its key, here the id, so the order by damage needs the separate DamageRank.
    std::map<std::string, int64_t> DamageMap;  // by unique id
    std::vector<std::string> DamageRank;       // the greatest damage first
    int64_t MaxDamage = 0;
};
struct PvpPartyDamageRankingResult {
    std::optional<PvpPartyDamageRanking> AttackRanking;  // none: nobody has asked for a logger
    std::optional<PvpPartyDamageRanking> ReceiveRanking;
};
struct IPvpPartyDamageRankingGetter {
    virtual ~IPvpPartyDamageRankingGetter() = default;
    virtual PvpPartyDamageRankingResult GetPartyDamageResult(CharacterGroupFlag groupFlag) const = 0;
};

// Damage of each user character of one group.
class DamageLoggerBase : public Object {
public:
    explicit DamageLoggerBase(CharacterGroupFlag characterGroupFlag)
        : _characterGroupFlag(characterGroupFlag) {}

protected:
    // Protected, so that outside callers go through the subclasses, which take an attacker in one
    // case and a receiver in the other.
    void AddDamage(const std::string& uniqueId, const DamageParam& param, const DamageResult& result);
    PvpPartyDamageRanking CreateRanking(PvpPartyDamageRankingType type) const;

private:
    const CharacterGroupFlag _characterGroupFlag;
    // The vector of pairs keeps that order, which a map sorted by id would lose.
    std::vector<std::pair<std::string, int64_t>> _damageReport;  // in the order of their first damage
};
class PvpAttackDamageLogger final : public DamageLoggerBase, public Implements<IAttackDamageLogger> {
public:
    using DamageLoggerBase::DamageLoggerBase;
    void AddAttackDamage(const AttackerInfo& attacker, const DamageParam& param,
                         const DamageResult& damageResult) override;
    // Hides the base method of the same name, so the qualified call is needed: a plain
    // CreateRanking would find only this version, which takes no argument. Fixing the type here
    // keeps callers from labelling dealt damage as received.
    PvpPartyDamageRanking CreateRanking() const {
        return DamageLoggerBase::CreateRanking(PvpPartyDamageRankingType::AttackDamage);
    }
};
class PvpReceiveDamageLogger final : public DamageLoggerBase, public Implements<IReceiveDamageLogger> {
public:
    using DamageLoggerBase::DamageLoggerBase;
    void AddReceiveDamage(const BaseCharacterController& receiver, const DamageParam& param,
                          const DamageResult& damageResult) override;
    PvpPartyDamageRanking CreateRanking() const {
        return DamageLoggerBase::CreateRanking(PvpPartyDamageRankingType::ReceiveDamage);
    }
};

class PvpPartyDamageLogger final : public Object, public Implements<IPvpPartyDamageRankingGetter> {
public:
    // Made at the first request.
    Ptr<PvpAttackDamageLogger> GetAttackDamageLogger(CharacterGroupFlag flag);
    Ptr<PvpReceiveDamageLogger> GetReceiveDamageLogger(CharacterGroupFlag flag);
    // Const, so asking for a result can't add a logger as the two methods above do. A group with
    // an attack logger alone gets one ranking and leaves the other empty.
    PvpPartyDamageRankingResult GetPartyDamageResult(CharacterGroupFlag groupFlag) const override;

private:
    std::map<CharacterGroupFlag, Ref<PvpAttackDamageLogger>> _attackDamageLoggers;
    std::map<CharacterGroupFlag, Ref<PvpReceiveDamageLogger>> _receiveDamageLoggers;
};

}  // namespace game::battle
