/*
 * Keeps stored battle numbers apart from numbers computed on demand. A getter of a processor goes
 * through Read, which drops cached results when the frame has changed and then asks the matching
 * Status, which calls its installed function unless it holds a cacheable result. Copying a
 * processor passes on the functions, not the results. BaseCharacterStatus holds plain fields with
 * a lower bound, and CachedObjectStatus freezes values read through the common interface.
 */
#pragma once

#include <algorithm>
#include <functional>

#include "data/definition/ObjectStatus.h"

// The numbers of battle characters: a record that the battle writes, and views of it whose every value is
// produced when it is asked for.
namespace game::battle {

struct IBaseCharacterStatus : data::IBaseObjectStatus {};
// Virtual inheritance leaves a processor with a single IBaseCharacterStatus, so the getters of
// BaseCharacterStatusProcessor also answer calls made through the player or enemy interface.
struct IPlayerCharacterStatus : virtual IBaseCharacterStatus {};
struct IEnemyCharacterStatus : virtual IBaseCharacterStatus {};

namespace CSP {

// A cacheable value stays until the next frame; others are made anew at each read.
template <class T>
struct ProcessedValue {
    T Value{};
    // Travels with the value, so a function can decide at each call whether its result may be
    // kept.
    bool IsCacheEnabled = false;

    ProcessedValue() = default;
    ProcessedValue(T value, bool isCacheEnabled = false) : Value(value), IsCacheEnabled(isCacheEnabled) {}
};
template <class T>
ProcessedValue<T> Cache(T value) {
    return {value, true};
}

template <class T>
class Status {
public:
    using Processor = std::function<ProcessedValue<T>()>;

    Status() = default;
    Status(Processor processor) : _processor(std::move(processor)) {}

    // A function that returns Cache(5) runs at the first read, and later reads get 5 until
    // ClearCache. One that returns a plain 5 runs at each read, because the stored flag stays
    // false. With ignoreCache the function runs anyway and its result replaces the stored one.
    T GetValue(bool ignoreCache) {
        // Calling an empty std::function would throw, hence the test and the default value.
        if (ignoreCache || !_value.IsCacheEnabled) _value = _processor ? _processor() : ProcessedValue<T>();
        return _value.Value;
    }
    void ClearCache() { _value = {}; }
    // A result already cached here stays until the next clear, even though the function has
    // changed.
    void CopyProcessorFrom(const Status& source) { _processor = source._processor; }

private:
    Processor _processor;
    ProcessedValue<T> _value;
};

}  // namespace CSP

// Whoever owns it installs a function for each value; one without a function reads 0.
class BaseCharacterStatusProcessor : public virtual IBaseCharacterStatus {
public:
    CSP::Status<int> Status_Rank;
    CSP::Status<int> Status_Level;
    CSP::Status<int64_t> Status_HP;
    CSP::Status<int64_t> Status_MaxHP;
    CSP::Status<int> Status_Attack;
    CSP::Status<int> Status_Defense;
    CSP::Status<int> Status_Wisdom;
    CSP::Status<int> Status_Luck;
    CSP::Status<int> Status_Speed;

    int Rank() const override { return Read(Status_Rank); }
    int Level() const override { return Read(Status_Level); }
    int64_t HP() const override { return Read(Status_HP); }
    int64_t MaxHP() const override { return Read(Status_MaxHP); }
    int Attack() const override { return Read(Status_Attack); }
    int Defense() const override { return Read(Status_Defense); }
    int Wisdom() const override { return Read(Status_Wisdom); }
    int Luck() const override { return Read(Status_Luck); }
    int Speed() const override { return Read(Status_Speed); }

    void CopyProcessorFrom(const BaseCharacterStatusProcessor& source);
    // Virtual so that the frame check also clears values that a derived class adds.
    virtual void ClearCache();

protected:
    // The first read of a frame clears everything.
    template <class T>
    T Read(const CSP::Status<T>& status) const {
        // The interface is const, yet a read may clear and refill the cache. An object that is
        // itself defined const must therefore not be read this way.
        auto& self = const_cast<BaseCharacterStatusProcessor&>(*this);
        // Must come before GetValue, or a result cached in an earlier frame would be returned.
        self.CheckAndUpdateValidCache();
        return const_cast<CSP::Status<T>&>(status).GetValue(false);
    }

private:
    void CheckAndUpdateValidCache();
    // Frame count of the last clear; -1 stands for no clear yet.
    int64_t _frameCount = -1;
};

class PlayerCharacterStatusProcessor final : public BaseCharacterStatusProcessor,
                                             public IPlayerCharacterStatus {
public:
    explicit PlayerCharacterStatusProcessor(const BaseCharacterStatusProcessor& source) {
        CopyProcessorFrom(source);
    }
};

ENUM(EnemyStateFlag, CanSummoned = 1, InfinitySearch = 2);

class EnemyCharacterStatusProcessor final : public BaseCharacterStatusProcessor,
                                            public IEnemyCharacterStatus {
public:
    // Only the values of the base are copied. Status_EnemyStateFlags needs its own function,
    // installed after construction.
    explicit EnemyCharacterStatusProcessor(const BaseCharacterStatusProcessor& source) {
        CopyProcessorFrom(source);
    }

    CSP::Status<EnemyStateFlag> Status_EnemyStateFlags;
    EnemyStateFlag EnemyStateFlags() const { return Read(Status_EnemyStateFlags); }
    void ClearCache() override {
        BaseCharacterStatusProcessor::ClearCache();
        Status_EnemyStateFlags.ClearCache();
    }
};

// What the battle writes. No value is ever below 0; whether HP fits MaxHP is the writer's business.
class BaseCharacterStatus {
public:
    int Rank() const { return _rank; }
    int Level() const { return _level; }
    int64_t HP() const { return _hp; }
    int64_t MaxHP() const { return _maxHP; }
    int Attack() const { return _attack; }
    int Defense() const { return _defense; }
    int Wisdom() const { return _wisdom; }
    int Luck() const { return _luck; }
    int Speed() const { return _speed; }
    void SetRank(int value) { _rank = std::max(value, 0); }
    void SetLevel(int value) { _level = std::max(value, 0); }
    // The explicit type is needed because std::max wants both arguments alike and 0 is an int.
    // SetHP(-30) stores 0.
    void SetHP(int64_t value) { _hp = std::max<int64_t>(value, 0); }
    void SetMaxHP(int64_t value) { _maxHP = std::max<int64_t>(value, 0); }
    void SetAttack(int value) { _attack = std::max(value, 0); }
    void SetDefense(int value) { _defense = std::max(value, 0); }
    void SetWisdom(int value) { _wisdom = std::max(value, 0); }
    void SetLuck(int value) { _luck = std::max(value, 0); }
    void SetSpeed(int value) { _speed = std::max(value, 0); }
    // As SetHP never stores less than 0, this means exactly 0. A new record counts as dead until
    // its HP is set.
    bool IsDead() const { return _hp < 1; }

private:
    int _rank = 0;
    int _level = 0;
    int64_t _hp = 0;
    int64_t _maxHP = 0;
    int _attack = 0;
    int _defense = 0;
    int _wisdom = 0;
    int _luck = 0;
    int _speed = 0;
};
class PlayerCharacterStatus final : public BaseCharacterStatus {};
class EnemyCharacterStatus final : public BaseCharacterStatus {};

// The numbers of one moment, for hits whose attacker may be gone.
class CachedObjectStatus final : public data::IBaseObjectStatus {
public:
    explicit CachedObjectStatus(const data::IBaseObjectStatus& status);

    int Rank() const override { return _rank; }
    int Level() const override { return _level; }
    int64_t HP() const override { return _hp; }
    int64_t MaxHP() const override { return _maxHp; }
    int Attack() const override { return _attack; }
    int Defense() const override { return _defense; }
    int Wisdom() const override { return _wisdom; }
    int Luck() const override { return _luck; }
    int Speed() const override { return _speed; }

private:
    int _rank;
    int _level;
    int64_t _hp;
    int64_t _maxHp;
    int _attack;
    int _defense;
    int _wisdom;
    int _luck;
    int _speed;
};

}  // namespace game::battle
