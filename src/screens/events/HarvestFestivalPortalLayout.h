#pragma once

#include "screens/events/EventPortals.h"

namespace game::ui {
class UIPartsHarvestFestivalEventItem;
class UIPlacementIcon;
}  // namespace game::ui

namespace game::screens {

struct EventPortalViewModel;

// Who finds more of the event's items, from which rank on.
struct HarvestFestivalEventCharacterViewModel {
    std::string IconName;
    int Rank = 0;
};
struct HarvestFestivalEventItemViewModel {
    std::string IconName;
    int Amount = 0;
};

// The page of a harvest festival. With a league it stands otherwise, and has places of its own for who and
// what helps.
class UILayoutHarvestFestivalPortal final : public UILayoutEventPortal {
public:
    static Task<Ptr<UILayoutHarvestFestivalPortal>> Create(Ptr<SceneObject> parent,
                                                           CancellationToken ct = {});

    Action OnBonusInfo;  // who helps, in detail
    Action OnGather;

    void SetBannerSource(Ptr<assets::IBannerSource> bannerSource);
    void SetUpEventPortal(const EventPortalViewModel& event);
    void SetBonusCharacters(const std::vector<HarvestFestivalEventCharacterViewModel>& characters,
                            bool hasRanking);
    void SetBonusItems(const std::vector<HarvestFestivalEventItemViewModel>& items, bool hasRanking);
    void SetGatheringEnd(const std::string& end);  // empty when it is over
    void SetUpLeagueProgress(const EventPortalLeagueProgressViewModel& standing) {
        ShowStanding(*_rankGauge, standing);
    }

    Task<> PlayOpenAppear(CancellationToken token);  // nothing leads back before
    Task<> PlayDefaultLayout(CancellationToken token) { return Play(_defaultLayoutTimeline, token); }
    Task<> PlayLeagueLayout(CancellationToken token) { return Play(_leagueLayoutTimeline, token); }
    Task<> PlayAggregateLayout(CancellationToken token) { return Play(_aggregateLayoutTimeline, token); }
    void Hide();

private:
    Task<> SetupAll();
    void SetUpHeader(const EventPortalViewModel& event);
    void SetUpMain(const EventPortalViewModel& event);
    void SetUpFooter(const EventPortalViewModel& event);
    static Task<> Play(Ptr<Timeline> timeline, CancellationToken token);
    static Task<> ShowWithIcon(Ptr<ui::UIPlacementIcon> slot, std::string iconName);

    Serialized<Timeline> _openTimeline{"openTimeline"}, _defaultLayoutTimeline{"defaultLayoutTimeline"};
    Serialized<Timeline> _leagueLayoutTimeline{"leagueLayoutTimeline"};
    Serialized<Timeline> _aggregateLayoutTimeline{"aggregateLayoutTimeline"};
    Serialized<ui::UIPartsCommonBanner> _banner{"banner"};
    Serialized<SceneObject> _eventAggregate{"eventAggregate"};  // while the results are counted
    Serialized<ui::ExButton> _rankingBonusInfo{"rankingBonusInfo"}, _defaultBonusInfo{"defaultBonusInfo"};
    Serialized<ui::ExButton> _gather{"gather"};  // to where the event's items are found
    Serialized<std::vector<Label>> _whereToGather{"whereToGather"};
    Serialized<Label> _gatherEnd{"gatherEnd"};  // before that of the page, which counts the trade
    Serialized<std::vector<ui::UIPlacementIcon>> _rankingBonusCharacterArray{"rankingBonusCharacterArray"};
    Serialized<std::vector<ui::UIPlacementIcon>> _defaultBonusCharacterArray{"defaultBonusCharacterArray"};
    Serialized<int> _displayItemAmountLimit{"displayItemAmountLimit", 9999};
    Serialized<std::vector<ui::UIPartsHarvestFestivalEventItem>> _rankingBonusItemArray{
        "rankingBonusItemArray"};
    Serialized<std::vector<ui::UIPartsHarvestFestivalEventItem>> _defaultBonusItemArray{
        "defaultBonusItemArray"};
    Ptr<ui::UILayoutCmnBtnBack> _backUI;
};

}  // namespace game::screens
