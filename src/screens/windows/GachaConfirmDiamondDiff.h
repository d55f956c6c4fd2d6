#pragma once

#include "data/records/User.h"
#include "framework/async/Cancellation.h"
#include "platform/math/Color.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
}

namespace game::screens {

// The player's diamonds before and after a payment. What goes down is coloured, and who has too little reads
// how many he lacks.
class GachaConfirmDiamondDiff final : public CancellationComponent {
public:
    void SetAllValue(const data::UserParameter::DiamondDiff& diamonds, int64_t limitDiamond);

private:
    Serialized<Label> _beforePaid{"beforePaid"}, _afterPaid{"afterPaid"};
    Serialized<Label> _beforeFree{"beforeFree"}, _afterFree{"afterFree"};
    Serialized<Label> _missingPaid{"missingPaid"}, _missingFree{"missingFree"};
    Serialized<SceneObject> _afterPaidRoot{"afterPaidRoot"}, _afterFreeRoot{"afterFreeRoot"};
    Serialized<Color> _consumeColor{"consumeColor", Color(1, 0.35f, 0.3f)};
};

// The same for tickets.
class GachaConfirmItemDiff final : public CancellationComponent {
public:
    void SetAllValue(const std::string& iconText, int64_t before, int64_t after, int64_t limitItem);

private:
    Serialized<Label> _beforeIcon{"beforeIcon"}, _afterIcon{"afterIcon"};
    Serialized<Label> _beforeCount{"beforeCount"}, _afterCount{"afterCount"}, _missing{"missing"};
    Serialized<SceneObject> _afterRoot{"afterRoot"};
    Serialized<Color> _consumeColor{"consumeColor", Color(1, 0.35f, 0.3f)};
};

}  // namespace game::screens
