/*
 * Shows the ranking of an event with the player's own place. ViewDidLoad puts up the layout and
 * starts ShowRanking, which waits for the answer under a loading display and then shows either the
 * empty design or the full list. The Create methods turn scores into view models, all of them
 * using the same icon.
 */
#include "screens/events/RankingViewController.h"

#include "data/master/EventAccessors.h"
#include "data/master/MasterAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/math/Rounding.h"
#include "screens/survey/LeagueRankTranslator.h"
#include "ui/common/SystemUI_Loading.h"
#include "usecases/common/Items.h"

namespace game::screens {

Task<> RankingViewController::ViewDidLoad() {
    _layout = co_await UILayoutRanking::Create(View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The ranking has no layout");
    _layout->OnClose = Tapped([this] { return Dismiss(); });
    RunBlocking(ShowRanking());
}

Task<> RankingViewController::ShowRanking() {
    // Not read again, but held on purpose: it lives until the coroutine ends, also when the
    // request throws.
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto ranking = co_await _args.RankingListHandler->Get(ViewToken());
    _layout->SetEmptyDesign(ranking.TopScores.empty());
    // Without any scores only the title is set, and the player's own row is not built either.
    if (ranking.TopScores.empty()) {
        _layout->SetTitle(Localization::Get(_args.Title));
    } else {
        _layout->SetData(CreateRankingViewModel(ranking, _layout->TopPlayersCount()));
    }
    _layout->SetTimeLimit(_args.RestData);
}

// The first topPlayersCount scores go to the top places and the rest to the list, in the order
// received: with 3 places and 10 scores, 3 go to the top and 7 below. With fewer scores than
// places the list stays empty.
UIRankingViewModel RankingViewController::CreateRankingViewModel(const remote::RankingPostDefaultModel& model,
                                                                 int topPlayersCount) const {
    UIRankingViewModel ranking{.Title = Localization::Get(_args.Title)};
    for (const auto& score : model.TopScores) {
        if (std::ssize(ranking.RankingTopViewModels) < topPlayersCount) {
            ranking.RankingTopViewModels.push_back(CreateTopViewModel(score));
        } else {
            ranking.RankingViewModels.push_back(CreateViewModel(score));
        }
    }
    // A player without a score still gets a row, built from a default score.
    ranking.UserPartsRankingViewModel = CreateViewModel(model.MyScore.value_or(data::EventScore()));
    return ranking;
}

UIPartsRankingTopViewModel RankingViewController::CreateTopViewModel(const data::EventScore& score) const {
    return {score.Name, ToInt(score.Score), CreateIconModel(score)};
}
UIPartsRankingViewModel RankingViewController::CreateViewModel(const data::EventScore& score) const {
    // The place is optional; without one a text for having no rank stands in for the number.
    const auto place = score.Ranking ? Localization::Get("event_reward_rank",
                                                         data::UIUtility::NumToString(ToInt(*score.Ranking)))
                                     : Localization::Get("league_rank_none_name");
    return {score.Name, place, ToInt(score.Score), CreateIconModel(score),
            LeagueRankTranslator::ConvertRankIconType(_mstEventLeague->Get(score.LeagueId))};
}

data::UIPlacementIconModel RankingViewController::CreateIconModel(const data::EventScore& score) const {
    const auto& character = *_mstCharacters->Get(score.IconCharacterId);
    data::UIPlacementIconModel icon(
        character.CharacterId, UIIconType::Character,
        _itemIconNameGetter->GetItemIconName(data::EnumItemType::Character, character.CharacterId), 0,
        ToInt(score.IconCharacterRank), 1, character.Element(), score.IconCharacterColorFlag);
    // Not among the constructor's arguments, so it is set afterwards.
    icon.Rarity = character.Rarity;
    return icon;
}

}  // namespace game::screens
