/*
 * Applies one action to a whole set of battle values and takes snapshots of them. EachStatus pairs
 * the values of two processors, and both copying and clearing go through it. The frame check
 * decides when clearing is due.
 */
#include "battle/units/CharacterStatus.h"

#include "platform/task/Time.h"

namespace game::battle {

namespace {

template <class A, class B, class F>
void EachStatus(A& a, B& b, F&& f) {
    f(a.Status_Rank, b.Status_Rank);
    f(a.Status_Level, b.Status_Level);
    f(a.Status_HP, b.Status_HP);
    f(a.Status_MaxHP, b.Status_MaxHP);
    f(a.Status_Attack, b.Status_Attack);
    f(a.Status_Defense, b.Status_Defense);
    f(a.Status_Wisdom, b.Status_Wisdom);
    f(a.Status_Luck, b.Status_Luck);
    f(a.Status_Speed, b.Status_Speed);
}

}  // namespace

void BaseCharacterStatusProcessor::CopyProcessorFrom(const BaseCharacterStatusProcessor& source) {
    EachStatus(*this, source, [](auto& mine, const auto& theirs) { mine.CopyProcessorFrom(theirs); });
}

void BaseCharacterStatusProcessor::ClearCache() {
    EachStatus(*this, *this, [](auto& status, auto&) { status.ClearCache(); });
}

void BaseCharacterStatusProcessor::CheckAndUpdateValidCache() {
    if (_frameCount == Time::FrameCount()) return;
    // Without this store each read would clear again, and no cached value would last to a second
    // read.
    _frameCount = Time::FrameCount();
    ClearCache();
}

// Each getter is called once, here, so a computed view is evaluated now and later changes do not
// reach the copy.
CachedObjectStatus::CachedObjectStatus(const data::IBaseObjectStatus& status)
    : _rank(status.Rank()),
      _level(status.Level()),
      _hp(status.HP()),
      _maxHp(status.MaxHP()),
      _attack(status.Attack()),
      _defense(status.Defense()),
      _wisdom(status.Wisdom()),
      _luck(status.Luck()),
      _speed(status.Speed()) {}

}  // namespace game::battle
