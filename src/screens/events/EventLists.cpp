/*
 * Copies row data into the labels and icons of two kinds of list row: a place in the ranking, and
 * the rewards for a place. A list hands out cells it has used before, so SetData must overwrite or
 * hide whatever the last row left behind. Reward pictures go through ShowReward, which sets the
 * same icon properties whatever the type of item.
 */
#include "screens/events/EventLists.h"

#include "data/view/UIUtility.h"
#include "framework/settings/SpriteTagDef.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

static const Template<UIRankingCollectionList> s_rankingList{
    "Prefabs/UI/OutGame/Ranking/UI_Parts_RankingList"};
static const Template<UIRankingCollectionCell> s_rankingCell{
    "Prefabs/UI/OutGame/Ranking/UI_Parts_RankingListCell"};
static const Template<UIEventRewardCollectionList> s_rewardList{
    "Prefabs/UI/OutGame/Ranking/UI_Parts_EventRewardList"};
static const Template<UIEventRewardCollectionCell> s_rewardCell{
    "Prefabs/UI/OutGame/Ranking/UI_Parts_EventRewardListCell"};

void UIRankingCollectionCell::SetData(const UIPartsRankingViewModel& row) {
    _rankIcon->SetIcon(row.RankIconType);
    data::UIUtility::SetText(_name, row.Name);
    data::UIUtility::SetText(_point, data::UIUtility::NumToString(row.Point));
    data::UIUtility::SetText(_rank, row.RankTxt);
    _icon->Setup(false, true);
    _icon->SetElementColor(row.IconModel.Element, true);
    _icon->SetIcon(UIIconType::Character, row.IconModel.IconName);
    _icon->SetRank(row.IconModel.Rank);
    _icon->SetColorDiff(row.IconModel.IsColorDiff);
}

static void ShowReward(ui::UIPlacementIcon& icon, const RewardIconInfoViewModel& reward) {
    const bool isCharacter = reward.RewardItemType == data::EnumItemType::Character;
    // Characters and ornaments carry rarity, rank and element. Other rewards get an empty status
    // text, rank 1 and an unknown element, which also replaces what a reused icon showed before.
    const bool isOwn = isCharacter || reward.RewardItemType == data::EnumItemType::Ornament;
    icon.Setup(false, true);
    icon.SetIcon(isCharacter ? UIIconType::Character
                 : isOwn     ? UIIconType::Ornament
                             : UIIconType::Item,
                 reward.IconName);
    icon.SetStatus(isOwn, false, isOwn ? TextIcon::GetRarity(reward.Rarity) : std::string(), {});
    icon.SetRank(isOwn ? reward.Rank : 1);
    icon.SetElementColor(isOwn ? reward.ElementType : EnumElementType::Unknown, true);
    icon.SetAmountVisible(true);
    icon.SetAmount(reward.RewardCount);
}

void UIEventRewardCollectionCell::SetData(const UIPartsEventRewardViewModel& row) {
    // The player's own row shows points in any case; another row hides them if its place goes to
    // the best few, where points aren't the condition.
    const bool hasPoint = row.IsUser || !row.IsTopN;
    _point->SetActive(hasPoint);
    if (hasPoint) data::UIUtility::SetText(_pointText, data::UIUtility::NumToString(row.Point));
    _pointTilde->SetActive(!row.IsUser);
    data::UIUtility::SetText(_rank, row.Rank);
    _rankIcon->SetIcon(row.RankIconType);
    // Slots beyond the row's list are hidden, as is a reward with a count of 0. With two slots and
    // counts 0 and 5, the first stays hidden and the second shows 5: nothing moves up.
    for (size_t i = 0; i < _rewardIcons.size() && i < _rewards.size(); ++i) {
        const bool isThere = i < row.RewardIconInfoList.size() && row.RewardIconInfoList[i].RewardCount >= 1;
        _rewardIcons[i]->SetActive(isThere);
        if (isThere) ShowReward(*_rewards[i], row.RewardIconInfoList[i]);
    }
}

}  // namespace game::screens
