#pragma once

#include <string>

#include "framework/async/Cancellation.h"
#include "framework/settings/GameEnums.h"
#include "platform/template/Serialized.h"
#include "ui/layouts/RankGauge.h"

namespace platform {
class Timeline;
}
namespace game::assets {
struct IBannerSource;
}
namespace game::ui {
class ExButton;
class UIButton;
class UIElement;
class UILayoutCmnBtnBack;
class UIPartsCommonBanner;
}  // namespace game::ui

// The pages through which the player enters an event. They show what they are told and tell what is tapped;
// first comes what is known of the event, then how the player stands in it.
namespace game::screens {

// How the player stands in the leagues of an event.
struct EventPortalLeagueProgressViewModel {
    std::string RankName;
    std::string Point;
    std::optional<std::string> NextPoint;  // none at the highest rank
    ui::EnumRankIconType RankIconType = ui::EnumRankIconType::None;
    float GaugeRate = 0;
};

struct UIDuelBattlePortalBeforeViewModel {
    std::string Title;
    std::string EventDates;      // or how long it still lasts
    std::string AggregateDates;  // while the results are counted
    std::string InfoPath;
    bool IsAggregate = false;   // the results are counted
    bool HasTrade = false;      // there is an exchange
    bool IsTradeDates = false;  // only the exchange is still open
    std::string EventText;
    std::string ResearchLeftText, ResearchRightText;  // the ticket that a duel takes, and how many there are
};
struct UIDuelBattlePortalAfterViewModel : EventPortalLeagueProgressViewModel {
    std::string BannerName;
    bool MissionBadge = false;
    EnumElementType ElementType = EnumElementType::Unknown;
    std::string RankingText;
    bool IsTodayCanPlay = false;
    bool HasTicket = false;
};

struct UIRaidPortalBeforeViewModel {
    std::string Title;
    std::string BannerPath;
    std::string EventDates;
    std::string InfoPath;
    bool HasTrade = false;
    bool HasRanking = false;
    bool IsAggregate = false;
    std::string AggregateDates;
    bool IsTradeDates = false;
    std::string EventText;
};
struct UIRaidPortalAfterViewModel : EventPortalLeagueProgressViewModel {
    bool MissionBadge = false;
};

// What can be tapped on each portal.
struct EventPortalTaps {
    using Action = std::function<void()>;

    std::string InfoURL;
    std::function<void(const std::string& url)> OnInfo;
    Action OnBack, OnRanking, OnExchange, OnMission, OnReward;
};

void ShowStanding(ui::UIPartsRankGauge& gauge, const EventPortalLeagueProgressViewModel& standing);

// What all portals share.
class UILayoutEventPortal : public CancellationComponent, public EventPortalTaps {
public:
    void SetMissionBadge(bool isActive) { _missionBadge->SetActive(isActive); }

protected:
    void SetupButtons();

    Serialized<Label> _title{"title"}, _eventDates{"eventDates"}, _aggregateDates{"aggregateDates"};
    Serialized<ui::UIButton> _infoButton{"infoButton"};
    Serialized<SceneObject> _eventContents{"eventContents"};
    Serialized<ui::UIPartsRankGauge> _rankGauge{"rankGauge"};
    Serialized<ui::ExButton> _ranking{"ranking"}, _exchange{"exchange"}, _mission{"mission"},
        _reward{"reward"};
    Serialized<SceneObject> _missionBadge{"missionBadge"};
};

// Those of duels and raids.
class UILayoutBattlePortal : public UILayoutEventPortal {
protected:
    void ShowEvent(const std::string& title, const std::string& dates, const std::string& text,
                   bool hasTrade);
    void ShowContents(bool isRunning, bool isCounting);
    void ShowCounting(const std::string& aggregateDates);
    void ShowOnlyExchange();

    Serialized<Label> _eventText{"eventText"};
    Serialized<SceneObject> _eventContentsOthers{"eventContentsOthers"};  // while the results are counted
};

class UILayoutDuelBattlePortal final : public UILayoutBattlePortal {
public:
    static Task<Ptr<UILayoutDuelBattlePortal>> Create(Ptr<SceneObject> parent, CancellationToken ct = {});
    void SetDuelBattleBeforeData(const UIDuelBattlePortalBeforeViewModel& model);
    void SetDuelBattleAfterData(const UIDuelBattlePortalAfterViewModel& model);
    Task<> SetBannerImage(std::string bannerName);  // unseen until it has come
    void SetResearchPlanBadge(bool isActive) { _researchPlanBadge->SetActive(isActive); }
    void PlayOpenAnimation();
    void Hide();

    std::function<void()> OnResearchPlan;

private:
    Task<> SetupAll();

    Serialized<Timeline> _openTimeline{"openTimeline"};
    Serialized<Image> _banner{"banner"};
    Serialized<ui::UIElement> _duelBattleElementType{"duelBattleElementType"};
    Serialized<ui::ExButton> _researchPlan{"researchPlan"};  // begins a duel
    Serialized<Label> _researchLeftText{"researchLeftText"}, _researchRightText{"researchRightText"};
    Serialized<Label> _rankingText{"rankingText"};
    Serialized<SceneObject> _researchPlanBadge{"researchPlanBadge"};
    Ptr<ui::UILayoutCmnBtnBack> _backUI;
    ui::PictureSlot _bannerPicture;
};

class UILayoutRaidPortal final : public UILayoutBattlePortal {
public:
    static Task<Ptr<UILayoutRaidPortal>> Create(Ptr<SceneObject> parent, CancellationToken ct = {});
    void Setup();
    void SetBannerSource(Ptr<assets::IBannerSource> bannerSource);
    void SetRaidBeforeData(const UIRaidPortalBeforeViewModel& model);
    void SetRaidAfterData(const UIRaidPortalAfterViewModel& model);
    void SetWayToRaid(bool isOpen);

    Action OnGo;

private:
    Serialized<ui::UIPartsCommonBanner> _banner{"banner"};
    Serialized<ui::UIButton> _backButton{"backButton"}, _goButton{"goButton"};
};

}  // namespace game::screens
