/*
 * Lists the leagues of an event with their rewards, and above all tells the player which league he
 * is in. Once the layout is there, the ranking is fetched under a loading guard for the player's
 * score and league. From these and the master data one view model is built: a row for the player,
 * the sorted rows of the group's leagues and the time that is left. The same method makes both
 * kinds of row, and they differ in the points and in the user flag.
 */
#include "screens/events/EventRewardListViewController.h"

#include <algorithm>

#include "data/master/EventAccessors.h"
#include "data/master/MasterAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/PictureBookRows.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "platform/collection/Sort.h"
#include "platform/math/Rounding.h"
#include "screens/survey/LeagueRankTranslator.h"
#include "ui/common/SystemUI_Loading.h"
#include "usecases/common/Items.h"

namespace game::screens {

using data::EnumItemType;

Task<> EventRewardListViewController::ViewDidLoad() {
    _layout = co_await UILayoutEventRewardList::Create(View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The rewards of events have no layout");
    // Set before the request starts, so that the back button already has its handler while the
    // rewards are loading.
    _layout->OnClose = Tapped([this] { return Dismiss(); });
    RunBlocking(ShowRewards());
}

Task<> EventRewardListViewController::ShowRewards() {
    // Held in a local to the end of the method, so it spans both the request and the filling of
    // the layout, and is given up as well if the request throws.
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto ranking = co_await _args.RankingListHandler->Get(ViewToken());
    // A player without a score gets the values of a default EventScore, and the league is looked
    // up by the id in it.
    const auto player = ranking.MyScore.value_or(data::EventScore());
    _layout->SetData(CreateEventRewardViewModel(*_mstEventLeague->Get(player.LeagueId), ToInt(player.Score)));
}

UIEventRewardViewModel EventRewardListViewController::CreateEventRewardViewModel(
    const League& userEventLeague, int userScore) const {
    UIEventRewardViewModel model{
        .Title = Localization::Get("event_reward_title", Localization::Get(_args.Title)),
        .UserPartsEventRewardViewModel = CreateUIPartsEventRewardViewModel(userEventLeague, userScore, true)};
    for (const auto* league : SortedLeagues())
        model.EventRewardViewModels.push_back(
            CreateUIPartsEventRewardViewModel(*league, league->RequirePoint, false));

    // Read once, so that the check for the end and the remaining time go by the same moment.
    const auto now = _timeProvider->TimeOffset();
    model.DueDate = TimeUtility::IsAlreadyEnd(now, _args.EndAt)
                        ? Localization::Get("event_mes_is_end")
                        : Localization::Get("event_season_remaining_date") +
                              TimeUtility::TranslateEndDateString(now, _args.EndAt.ToUniversalTime());
    return model;
}

auto EventRewardListViewController::SortedLeagues() const -> std::vector<const League*> {
    auto leagues = _mstEventLeague->GetLeaguesByGroupId(_args.GroupId);
    // The first number of the pair puts ranker leagues ahead, the second orders within each kind;
    // points are negated to bring the highest first. Top 10 and top 100 give (0, 10) and (0, 100),
    // then 5000 and 3000 points give (1, -5000) and (1, -3000). Equal keys keep the order of the
    // master data. A ranker league must have a TopN, as it is read unchecked.
    StableSort(leagues, By([](const League* league) {
                   return league->IsRanker() ? std::pair(0, int64_t{*league->TopN})
                                             : std::pair(1, -league->RequirePoint);
               }));
    return leagues;
}

// A row has room for two rewards. The third one comes unannounced.
UIPartsEventRewardViewModel EventRewardListViewController::CreateUIPartsEventRewardViewModel(
    const League& eventLeague, int64_t point, bool isUser) const {
    // A missing type becomes the item type of value 0 and a missing count becomes 0, so the list
    // in a row has two entries even where the league gives less.
    const auto typeOf = [](std::optional<int> type) { return static_cast<EnumItemType>(type.value_or(0)); };
    return {.Rank = eventLeague.FindLocalizeName(),
            .RankIconType = LeagueRankTranslator::ConvertRankIconType(&eventLeague),
            .Point = point,
            .RewardIconInfoList = {CreateRewardIconInfoViewModel(
                                       typeOf(eventLeague.RewardItemType1), eventLeague.RewardItemId1,
                                       eventLeague.RewardItemNum1.value_or(0),
                                       eventLeague.RewardVignetteDeliveryParameter1),
                                   CreateRewardIconInfoViewModel(
                                       typeOf(eventLeague.RewardItemType2), eventLeague.RewardItemId2,
                                       eventLeague.RewardItemNum2.value_or(0),
                                       eventLeague.RewardVignetteDeliveryParameter2)},
            .IsTopN = eventLeague.TopN.has_value(),
            .IsUser = isUser};
}

// Starts with what holds for every type of item, then refines it for characters and ornaments,
// whose rank depends on how they are delivered.
RewardIconInfoViewModel EventRewardListViewController::CreateRewardIconInfoViewModel(
    EnumItemType type, const std::string& itemId, int count, const std::string& parameterId) const {
    RewardIconInfoViewModel reward{
        .RewardItemType = type,
        .IconName = _itemIconNameGetter->GetItemIconName(type, itemId, parameterId),
        .Rarity = GetRewardRarity(type, itemId),
        .Rank = 1,
        .RewardCount = count};
    // Other items keep rank 1 and the default element, and need no delivery parameter.
    if (type != EnumItemType::Character && type != EnumItemType::Ornament) return reward;
    const auto parameter = _deliveryParameters->Get(parameterId, type, itemId);
    // A rank below 1 is raised, so a stored 0 shows as 1 and a stored 3 stays 3.
    reward.Rank = std::max(parameter.Rank, 1);
    if (type == EnumItemType::Character) reward.ElementType = parameter.Element();
    return reward;
}

// Only characters and ornaments have a rarity here, each in its own table. For other types the id
// is not looked up, and 0 stands for no rarity.
int EventRewardListViewController::GetRewardRarity(EnumItemType type, const std::string& itemId) const {
    if (type == EnumItemType::Character) return _mstCharacters->Get(itemId)->Rarity;
    if (type == EnumItemType::Ornament) return _mstOrnaments->Get(itemId)->Rarity;
    return 0;
}

}  // namespace game::screens
