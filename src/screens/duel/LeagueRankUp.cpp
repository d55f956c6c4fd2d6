/*
 * Plays the change from one league to another and then closes itself. Once the view has appeared,
 * Play looks up both leagues by id, puts them into the layout and lets IsRankUp choose between the
 * two timelines, their texts and their sounds. Without a layout the animation is passed over and
 * the window is dismissed at once.
 */
#include "screens/duel/LeagueRankUp.h"

#include "data/master/EventAccessors.h"
#include "data/rows/EventRows.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Callable.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/survey/LeagueRankTranslator.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

class UILayoutLeagueRankUp final : public CancellationComponent {
public:
    // Fills both sides whichever way the change goes, since the two timelines share these icons
    // and names.
    void SetLeagues(const data::EventLeague& before, const data::EventLeague& after) {
        _beforeRank->SetIcon(LeagueRankTranslator::ConvertRankIconType(&before));
        _afterRank->SetIcon(LeagueRankTranslator::ConvertRankIconType(&after));
        _beforeRankName->SetText(before.FindLocalizeName());
        _afterRankName->SetText(after.FindLocalizeName());
    }
    // The title goes into two labels, which have to keep the same text. Texts are set before the
    // timeline starts, so it never shows old ones.
    Task<> PlayLeagueRankUp(const std::string& title, const std::string& details) {
        _firstRankUpText->SetText(title);
        _secondRankUpText->SetText(title);
        _rankUpDetails->SetText(details);
        return ui::TimelineHelper::PlayTimeline(_rankUpTimeline, GetCancellationToken());
    }
    Task<> PlayLeagueRankDown(const std::string& details) {
        _rankDownDetails->SetText(details);
        return ui::TimelineHelper::PlayTimeline(_rankDownTimeline, GetCancellationToken());
    }

private:
    Serialized<ui::UIPartsRankIcon> _beforeRank{"beforeRank"}, _afterRank{"afterRank"};
    Serialized<Label> _beforeRankName{"beforeRankName"}, _afterRankName{"afterRankName"};
    Serialized<Timeline> _rankUpTimeline{"rankUpTimeline"}, _rankDownTimeline{"rankDownTimeline"};
    Serialized<Label> _firstRankUpText{"firstRankUpText"}, _secondRankUpText{"secondRankUpText"};
    Serialized<Label> _rankUpDetails{"rankUpDetails"}, _rankDownDetails{"rankDownDetails"};
    // A sound apart from event_classup, which Play sounds before the timeline starts.
    Callable _rankUpSound{"RankUpFromTimeline", [] { ui::PlaySystemSe("event_rankup"); }};
};
static const Template<UILayoutLeagueRankUp> s_leagueRankUp{
    "Prefabs/UIEffect/OutGame/WorldMap/UI_Layout_ClassUp_Down"};

// Into the first league, into one of the ranking, to a better place there, to a higher rank, or to a better
// class of the same one.
bool LeagueRankUpViewController::IsRankUp(const data::EventLeague& before, const data::EventLeague& after) {
    // From no league into one is up. From a league into none is down, and so is none to none.
    if (before.IsEmpty() || after.IsEmpty()) return !after.IsEmpty();
    // Here a smaller TopN is the better place: from 100 to 50 is up, from 50 to 100 or from 50 to
    // 50 is not. Entering the ranking is up and leaving it is down, whatever the ranks say.
    if (before.IsRanker() || after.IsRanker())
        return after.IsRanker() && (!before.IsRanker() || after.TopN < before.TopN);
    constexpr auto lowest = data::EnumEventLeagueRank::Iron;
    // A league without a rank counts as Iron, so from none to Iron is no change of rank and the
    // class decides.
    if (before.Rank.value_or(lowest) != after.Rank.value_or(lowest))
        return before.Rank.value_or(lowest) < after.Rank.value_or(lowest);
    // The smaller class is the better one: from 3 to 2 is up, from 2 to 3 is not. An equal or
    // absent class gives false, so two equal leagues are not a rise.
    return before.Class && after.Class && after.Class < before.Class;
}

Task<> LeagueRankUpViewController::ViewDidLoad() {
    _layout =
        co_await ui::CreateWidget<UILayoutLeagueRankUp>(s_leagueRankUp.Address(), View()->GetSceneObject());
}
Task<> LeagueRankUpViewController::ViewDidAppear() {
    // Play ends by dismissing this window, so it is handed over here and not returned as the task
    // of appearing.
    RunBlocking(Play());
    return {};
}

Task<> LeagueRankUpViewController::Play() {
    const auto& before = *_mstEventLeagues->Get(_args.BeforeEventLeagueId);
    const auto& after = *_mstEventLeagues->Get(_args.AfterEventLeagueId);
    if (_layout) {
        _layout->SetLeagues(before, after);
        const bool isRankUp = IsRankUp(before, after);
        ui::PlaySystemSe(isRankUp ? "event_classup" : "event_rankdown");
        const auto name = after.FindLocalizeName();
        // Just one of the two calls is made, so the other timeline is never started.
        co_await (isRankUp
                      ? _layout->PlayLeagueRankUp(Localization::Get("league_rank_up"),
                                                  Localization::Get("league_rank_up_announce", name))
                      : _layout->PlayLeagueRankDown(Localization::Get("league_rank_down_announce", name)));
    }
    // Waits for the chosen timeline; also reached when there was no layout to play.
    co_await Dismiss();
}

}  // namespace game::screens
