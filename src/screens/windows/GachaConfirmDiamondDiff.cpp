/*
 * Writes counts before and after a payment into labels, for diamonds and for tickets. Both
 * SetAllValue methods bundle their labels into a CountDiffLabels, whose Show holds the one set of
 * rules for colour and shortage. Paid and free diamonds go through it separately, so one can be
 * short while the other is not.
 */
#include "screens/windows/GachaConfirmDiamondDiff.h"

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"

namespace game::screens {

static const Template<GachaConfirmDiamondDiff> s_diamondDiff{
    "Prefabs/UI/OutGame/Gacha/UI_Parts_GachaConfirmDiamondDiff"};
static const ComponentType<GachaConfirmItemDiff> s_itemDiff;

namespace {

// What shows one count before and after.
struct CountDiffLabels {
    void Show(int64_t countBefore, int64_t countAfter, int64_t limit, const Color& consumeColor) const;

    Ptr<Label> before, after, missing;
    Ptr<SceneObject> afterRoot;  // the arrow and what it leads to
};

// A negative countAfter means a shortage. With 100 before and -30 after, the arrow and its count
// are hidden and the missing label reads 30. With 0 after, the payment just fits and 0 is shown.
void CountDiffLabels::Show(int64_t countBefore, int64_t countAfter, int64_t limit,
                           const Color& consumeColor) const {
    const auto write = [limit](int64_t count) { return data::UIUtility::NumToString(count, limit); };
    before->SetText(write(countBefore));
    // Only a count that goes down gets the consume colour; an unchanged one is written plainly.
    if (countAfter < countBefore) {
        data::UIUtility::SetText(after, write(countAfter), Color32(consumeColor));
    } else {
        after->SetText(write(countAfter));
    }
    const bool isShort = countAfter < 0;
    afterRoot->SetActive(!isShort);
    missing->GetSceneObject()->SetActive(isShort);
    missing->SetText(isShort ? Localization::Get("cmn_missing_amount", write(-countAfter)) : "");
}

}  // namespace

void GachaConfirmDiamondDiff::SetAllValue(const data::UserParameter::DiamondDiff& diamonds,
                                          int64_t limitDiamond) {
    // The braces fill the members by position: before, after, missing, then the root. Three of
    // them are labels, so a swap would still compile.
    CountDiffLabels{_beforePaid, _afterPaid, _missingPaid, _afterPaidRoot}.Show(
        diamonds.BeforePaid, diamonds.AfterPaid, limitDiamond, _consumeColor);
    CountDiffLabels{_beforeFree, _afterFree, _missingFree, _afterFreeRoot}.Show(
        diamonds.BeforeFree, diamonds.AfterFree, limitDiamond, _consumeColor);
}

void GachaConfirmItemDiff::SetAllValue(const std::string& iconText, int64_t before, int64_t after,
                                       int64_t limitItem) {
    _beforeIcon->SetText(iconText);
    _afterIcon->SetText(iconText);
    CountDiffLabels{_beforeCount, _afterCount, _missing, _afterRoot}.Show(before, after, limitItem,
                                                                          _consumeColor);
}

}  // namespace game::screens
