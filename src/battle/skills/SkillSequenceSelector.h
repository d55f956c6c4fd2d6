#pragma once

#include "data/definition/SkillDefinitions.h"

namespace game::data {
struct Skill;
}

namespace game::battle {

// Which of a skill's sequences comes next. The first one says how they take turns: always the first, one
// after another, by weight, or each as often as it says and the last for good.
class SkillSequenceSelector {
public:
    explicit SkillSequenceSelector(const data::Skill& skill);

    int CurrentIndex() const { return _currentIndex; }
    int SelectSequenceIndex();  // after a use

private:
    int Draw() const;

    data::SelectSequenceType _type = data::SelectSequenceType::None;
    std::vector<int> _weights;
    std::vector<int> _accumulationCount;  // uses that are left of each
    int _currentIndex = 0;
};

}  // namespace game::battle
