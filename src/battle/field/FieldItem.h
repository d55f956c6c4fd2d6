#pragma once

#include "battle/field/FieldObject.h"
#include "platform/template/Serialized.h"

namespace game::battle {

// A coin or an item. Whoever touches it gets it.
class FieldItemController : public FieldObjectController {
public:
    static constexpr const char* MultipleItemEffectName = "Item_MultipleItem";

    int Amount = 1;                      // how many pieces it stands for
    Task<> SetupItemAmount(int amount);  // with a mark on it for several
    const std::string& DeleteAnimation() const { return _deleteAnimation.Get(); }
    virtual int AnimatorHash_Delete() const;  // 0: none

protected:
    Task<> OnDelete(Ptr<ITarget> target) override;

private:
    Serialized<std::string> _deleteAnimation{"deleteAnimation"};  // a state, played when it is collected
};

// Whoever touches it has won. It stays where it is.
class GameClearItemController final : public FieldItemController {
public:
    bool IsClear = false;  // it has been touched
};

}  // namespace game::battle
