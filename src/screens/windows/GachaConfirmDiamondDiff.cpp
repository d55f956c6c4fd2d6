#include "screens/windows/GachaConfirmDiamondDiff.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"

namespace game::screens {

static const Template<GachaConfirmDiamondDiff> s_diamondDiff{
    "Prefabs/UI/OutGame/Gacha/UI_Parts_GachaConfirmDiamondDiff"};
static const ComponentType<GachaConfirmItemDiff> s_itemDiff;

static void SetAfter(const Ptr<Label>& label, int64_t before, int64_t after, int64_t limit,
                     const Color& consumeColor) {
    const auto number = data::UIUtility::NumToString(after, limit);
    if (after < before) {
        data::UIUtility::SetText(label, number, Color32(consumeColor));
    } else {
        label->SetText(number);
    }
}

void GachaConfirmDiamondDiff::SetAllValue(const data::UserParameter::DiamondDiff& diamonds,
                                          int64_t limitDiamond) {
    _beforePaid->SetText(data::UIUtility::NumToString(diamonds.BeforePaid, limitDiamond));
    _beforeFree->SetText(data::UIUtility::NumToString(diamonds.BeforeFree, limitDiamond));
    SetAfter(_afterPaid, diamonds.BeforePaid, diamonds.AfterPaid, limitDiamond, _consumeColor);
    SetAfter(_afterFree, diamonds.BeforeFree, diamonds.AfterFree, limitDiamond, _consumeColor);
}

void GachaConfirmItemDiff::SetAllValue(const std::string& iconText, int64_t before, int64_t after,
                                       int64_t limitItem) {
    _beforeIcon->SetText(iconText);
    _afterIcon->SetText(iconText);
    _beforeCount->SetText(data::UIUtility::NumToString(before, limitItem));
    SetAfter(_afterCount, before, after, limitItem, _consumeColor);
}

}  // namespace game::screens
