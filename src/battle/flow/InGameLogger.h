/*
 * Holds the tallies of one battle in a single Counts value, which the Add and Set methods change
 * and Log() shows for reading. The Add methods filter no repeats, so callers must report an event
 * just once. Reset puts everything back to the start and is the only way here to lower a count or
 * clear a flag.
 */
#pragma once

#include <string>
#include <vector>

#include "data/records/BattleLog.h"
#include "platform/object/Implements.h"

namespace game::battle {

class BaseCharacterController;
class UserCharacterController;

// A narrow view for those who need only the last death and must not change the tallies.
struct IReadOnlyInGameLogger {
    virtual ~IReadOnlyInGameLogger() = default;
    virtual Ptr<BaseCharacterController> GetLastDeadUserCharacter() const = 0;
};

// Counts what happens in one battle, for its end, for the server and for the menu. A continue keeps it all.
class InGameLogger final : public Object, public Implements<IReadOnlyInGameLogger> {
public:
    // One entry per reported death, in the order of the reports; the getters for the last death
    // read the end of the list.
    struct DeadAndAttackerPair {
        Ptr<BaseCharacterController> AttackerCharacterController;  // none: he was no character
        Ptr<BaseCharacterController> DeadUserCharacterController;
    };

    struct Counts {
        int Coin = 0;
        int CoinCount = 0;  // how often coins came
        // Includes points that are still flying, which InGameManager subtracts for the counter on
        // the screen.
        int SurveyPoint = 0;
        int CubeTotal = 0;
        int CubeC = 0;
        int CubeUC = 0;
        int CubeR = 0;
        int CubeSR = 0;
        // The three kinds of hidden finds are kept apart here and added up by DiscoveredHideCount.
        int DiscoveredHideBreakableObjectCount = 0;
        int DiscoveredHideEnemyCount = 0;
        int DiscoveredHideCoinCount = 0;
        int PopCoinCount = 0;  // what the floor held
        int PopEnemyCountWithOutSummon = 0;
        int PopFieldBreakableObjectCount = 0;
        int MaxComboCount = 0;
        bool IsBossOneHitKnockOut = false;
        bool IsEscapeEnemyDestroyed = false;
        std::vector<data::DestroyEnemy> DeadEnemyCountsById;  // in the order of the first of each
        std::vector<data::DestroyEnemyElement> DeadEnemyCountsByType;
        std::vector<data::DestroyFieldBreakable> BreakObjectCountsById;
        std::vector<data::DestroyFieldBreakableElement> BreakObjectCountsByType;
        std::vector<std::string> DeadEnemyUniqueIds;
        std::vector<std::string> DiscoverySkillIds;
        std::vector<DeadAndAttackerPair> DeadUserCharacterControllers;
    };
    // The reference follows later changes, so copy the counts to hold on to one moment.
    const Counts& Log() const { return _counts; }
    int DeadEnemyCount() const;
    int BreakObjectCount() const;
    int DiscoveredHideCount() const;

    // Relies on the defaults in Counts: a new number or flag there needs its own default, or it
    // would not state what a fresh battle starts with.
    void Reset() { _counts = {}; }
    void AddCoin(int add);
    void AddCubeSurveyPoint(int add) { _counts.SurveyPoint += add; }
    void AddCube(int rank);
    void AddDeadEnemyCount(const std::string& characterId, EnumElementType elementType,
                           const std::string& uniqueId);
    void AddBreakObjectCount(const std::string& ornamentId, EnumElementType elementType);
    void AddDiscoveredHideEnemyCount() { ++_counts.DiscoveredHideEnemyCount; }
    void AddDiscoveredHideBreakableObjectCount() { ++_counts.DiscoveredHideBreakableObjectCount; }
    void AddDiscoveredHideCoinCount() { ++_counts.DiscoveredHideCoinCount; }
    void AddAttackerAndDeadUserCharacter(Ptr<BaseCharacterController> attacker,
                                         Ptr<BaseCharacterController> dead) {
        // The order must match the fields of the pair, attacker first. Both have the same type, so
        // the compiler would not notice a swap.
        _counts.DeadUserCharacterControllers.push_back({std::move(attacker), std::move(dead)});
    }
    Ptr<BaseCharacterController> GetLastDeadUserCharacter() const override;
    Ptr<BaseCharacterController> GetLastUserCharacterKiller() const;

    void SetPopEnemyCountWithOutSummon(int count) { _counts.PopEnemyCountWithOutSummon = count; }
    void SetPopFieldBreakableObjectCount(int count) { _counts.PopFieldBreakableObjectCount = count; }
    void SetPopCoinCount(int count) { _counts.PopCoinCount = count; }
    void SetComboCount(int comboCount) {
        // Keeps the highest value and not the latest: 12 followed by 7 stays 12.
        _counts.MaxComboCount = std::max(_counts.MaxComboCount, comboCount);
    }
    void SetDiscoverySkillIds(const std::vector<std::string>& ids) {
        // Adds to the ids already there, so a second call with the same list stores them twice.
        _counts.DiscoverySkillIds.insert(_counts.DiscoverySkillIds.end(), ids.begin(), ids.end());
    }
    void SetupIsBossOneHitKnockOut() { _counts.IsBossOneHitKnockOut = true; }
    void SetupIsEscapeEnemyDestroyed() { _counts.IsEscapeEnemyDestroyed = true; }

private:
    Counts _counts;
};

}  // namespace game::battle
