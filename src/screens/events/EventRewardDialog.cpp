/*
 * Asks the server for the reward of a finished season and shows the rank, the place and the items
 * that came with it. The dialog first loads its layout with everything about the ranking hidden,
 * then sends the request once the view has appeared. An answer fills the layout and marks the
 * presents with a badge, while a known refusal is told in a confirm dialog and closes the window.
 * The id of the season in _notices is shared state: it names what to ask for, and it is cleared
 * when the matter is settled.
 */
#include "screens/events/EventRewardDialog.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/records/Events.h"
#include "data/rows/EventRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/survey/LeagueRankTranslator.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UICmnItemIconList.h"
#include "ui/widgets/Widget.h"
#include "usecases/common/Items.h"
#include "usecases/social/EventUseCases.h"
#include "world/map/WorldMapBadgeCollection.h"
#include "world/map/WorldMapNotices.h"

namespace game::screens {

class UILayoutEventRewardDialog final : public CancellationComponent {
public:
    void SetRanking(EnumRankIconType rankIconType, std::string_view rankName, std::string_view ranking) {
        _rankIcon->SetIcon(rankIconType);
        data::UIUtility::SetText(_rankName, rankName);
        data::UIUtility::SetText(_rank, ranking);
        SetActiveRanking(true);
    }
    // The casts to Component give the icon and the labels one common type, so that a single loop
    // can switch their scene objects.
    void SetActiveRanking(bool isActive) {
        for (const Ptr<Component>& part :
             {Ptr<Component>(_rankIcon), Ptr<Component>(_rankName), Ptr<Component>(_rank)})
            part->GetSceneObject()->SetActive(isActive);
    }

    void SetRewards(const std::vector<ui::CmnItemIconListViewModel>& rewards) {
        // Runs over the cells of the layout, so cells without a reward are hidden and an empty
        // list hides them all. Rewards beyond the last cell are not shown.
        for (size_t i = 0; i < _rewards.size(); ++i) {
            _rewards[i]->GetSceneObject()->SetActive(i < rewards.size());
            if (i < rewards.size()) _rewards[i]->SetData(rewards[i]);
        }
    }

    Serialized<ui::UIButton> backButton{"backButton"};

private:
    Serialized<ui::UIPartsRankIcon> _rankIcon{"rankIcon"};
    Serialized<Label> _rankName{"rankName"}, _rank{"rank"};
    Serialized<std::vector<ui::UICmnItemIconListCell>> _rewards{"rewards"};
};
static const Template<UILayoutEventRewardDialog> s_rewardDialog{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_EventRewardDialog"};

Task<> EventRewardDialogViewController::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutEventRewardDialog>(s_rewardDialog.Address(),
                                                                   View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The rewards of seasons have no layout");
    _layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }},
                                                  "onBackUILayoutEventRewardDialog");
    // Nothing is known before the answer comes, so the ranking and the reward cells stay hidden
    // until SetRanking fills them.
    _layout->SetActiveRanking(false);
    _layout->SetRewards({});
}
Task<> EventRewardDialogViewController::ViewDidAppear() {
    // The returned task is an empty one and tells nothing about the outcome of the request.
    RunBlocking(ReceiveReward());
    return {};
}

// Any other failure leaves the reward for the next visit.
Task<> EventRewardDialogViewController::ReceiveReward() {
    // Carries the text key out of the handlers, because C++ allows no co_await inside a catch
    // block.
    const char* refusal = nullptr;
    try {
        const auto answer =
            co_await _useCase->EventReceiveSeasonRewardPost(_notices->ExistsEventSeasonRewardId, {});
        // The answer may hold no reward. Then the layout stays bare, but the id is still cleared
        // below.
        if (answer.ReceivedEventSeasonReward) {
            SetRanking(*answer.ReceivedEventSeasonReward);
            _badges->PresentBadge = true;  // it waits among the presents
        }
    } catch (const net::EventNotOpenException&) {
        refusal = "dlg_duel_mes_error_event_not_found";
    } catch (const net::EventNotRankingRewardException&) {
        refusal = "dlg_error_event_not_reward";
    }
    if (refusal) {
        co_await _dialogs->PlayConfirmDialogAsync(this, Localization::Get(refusal));
        co_await Dismiss();
    }
    // Reached after an answer and after the two refusals caught above. Any other exception leaves
    // the method earlier, so the id survives and can be asked for again.
    _notices->ExistsEventSeasonRewardId.clear();
}

void EventRewardDialogViewController::SetRanking(const data::EventSeasonReward& reward) {
    // The answer names the league only by its id; its name, icon and items come from the master
    // data, which must hold that league.
    const auto& league = *_mstEventLeague->Get(reward.LeagueId);
    _layout->SetRanking(LeagueRankTranslator::ConvertRankIconType(&league),
                        Localization::Get(league.NameTextId, LeagueRankTranslator::ConvertRank(league)),
                        Localization::Get("event_reward_rank", reward.Ranking));
    _layout->SetRewards(RewardsOf(league));
}

std::vector<ui::CmnItemIconListViewModel> EventRewardDialogViewController::RewardsOf(
    const data::EventLeague& league) const {
    using Icon = ui::CmnItemIconListViewModel;
    std::vector<Icon> rewards;
    const auto add = [&](std::optional<int> typeNumber, const std::string& id, std::optional<int> count,
                         const std::string& parameterId) {
        // A slot without a type, or with a count that is missing or zero, gives no icon, and the
        // later ones move up. With counts of 5, 0 and 2, the first and third rewards land in cells
        // 0 and 1.
        if (!typeNumber || count.value_or(0) == 0) return;
        const auto type = static_cast<data::EnumItemType>(*typeNumber);
        auto icon = _itemIconNameGetter->GetItemIconName(type, id, parameterId);
        // Ornaments need their rarity for the icon, so only for them is the id looked up among the
        // ornaments.
        rewards.push_back(
            type == data::EnumItemType::Ornament
                ? Icon::CreateForOrnament(std::move(icon), _mstOrnaments->Get(id)->Rarity, 1, 1, *count)
                : Icon::CreateForItem(std::move(icon), *count));
    };
    // The league keeps its rewards in three numbered sets of columns, not in a list. The order of
    // these calls is the order of the icons.
    add(league.RewardItemType1, league.RewardItemId1, league.RewardItemNum1,
        league.RewardVignetteDeliveryParameter1);
    add(league.RewardItemType2, league.RewardItemId2, league.RewardItemNum2,
        league.RewardVignetteDeliveryParameter2);
    add(league.RewardItemType3, league.RewardItemId3, league.RewardItemNum3,
        league.RewardVignetteDeliveryParameter3);
    return rewards;
}

}  // namespace game::screens
