/*
 * Picks the index of the sequence to use next, in the way the first sequence asks for.
 * CurrentIndex is ready after construction; a skill without sequences keeps type None and index 0.
 */
#include "battle/skills/SkillSequenceSelector.h"

#include "data/rows/SkillRows.h"
#include "world/common/GameUtility.h"

namespace game::battle {

using data::SelectSequenceType;

SkillSequenceSelector::SkillSequenceSelector(const data::Skill& skill) {
    for (const auto& sequence : skill.Sequences) {
        _weights.push_back(sequence.Weight());
        _accumulationCount.push_back(sequence.InvokeCount());
    }
    if (!skill.Sequences.empty()) _type = skill.Sequences.front().SequenceSelectType;
    if (_type == SelectSequenceType::Random) _currentIndex = Draw();
}

int SkillSequenceSelector::Draw() const { return world::GameUtility::RandomSelectIndexFromWeight(_weights); }

int SkillSequenceSelector::SelectSequenceIndex() {
    const bool isLast = _currentIndex + 1 >= std::ssize(_weights);
    switch (_type) {
        case SelectSequenceType::Accumulation:
            // With counts 2 and 1, the first call leaves 1 and stays at index 0, the second leaves
            // 0 and moves to index 1. The last index is kept without counting.
            if (!isLast && --_accumulationCount[_currentIndex] < 1) ++_currentIndex;
            break;
        case SelectSequenceType::Random:
            _currentIndex = Draw();
            break;
        case SelectSequenceType::Loop:
            _currentIndex = isLast ? 0 : _currentIndex + 1;
            break;
        default:
            break;
    }
    return _currentIndex;
}

}  // namespace game::battle
