/*
 * Runs the portal of one harvest festival: it shows what the game already knows at once and what
 * the server answers later. ViewDidLoad creates the layout, enters the event, fills the page from
 * master and user data and starts two flows on their own, one for the opening timelines and one
 * for the requests handed over in Args. Amounts of items therefore appear twice, first from the
 * player's own data and then from the answer. From here the player can look at the bonus
 * characters, go to the world map to gather, or leave.
 */
#include "screens/events/HarvestFestivalPortalViewController.h"

#include "assets/image/BannerLoader.h"
#include "data/master/EventAccessors.h"
#include "data/master/MasterAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EventRows.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserItems.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Factory.h"
#include "platform/text/Format.h"
#include "screens/events/EventPortalTranslator.h"
#include "screens/events/HarvestFestivalBonusCharaWindow.h"
#include "screens/missions/OtherPageMover.h"
#include "screens/routing/Windows.h"
#include "services/IAppService.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/social/EventUseCases.h"

namespace game::screens {

Task<> HarvestFestivalPortalViewController::ViewDidLoad() {
    _layout = co_await UILayoutHarvestFestivalPortal::Create(View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The portal of harvest festivals has no layout");
    const auto& event = *_mstEventSummaries->Get(_args.EventSummaryId);
    // Hands the event, its end and the layout to the base class before the steps below ask Event()
    // and EndAt().
    Enter(event, event.EndAtOffset(), *_layout);
    _layout->OnBonusInfo = Tapped([this] { return ToBonusInfo(); });
    _layout->OnGather = [self = Ptr<HarvestFestivalPortalViewController>(this)] {
        if (self) self->Gather();
    };
    _layout->SetGatheringEnd(GatheringEnd());
    _layout->SetBannerSource(_bannerSource);
    // The page is given the end of the trade, while Enter above got the end of the event itself;
    // GatheringEnd shows the latter through EndAt().
    _layout->SetUpEventPortal(_translator->CreateEventPortalViewModel(event, event.TradeEndAtOffset()));
    AsyncFlow::Run(Open());
    _layout->SetBonusCharacters(CreateBonusCharacters(), event.HasLeague());
    SetBonusItems(CreateItems());
    // Started after the local amounts are set, so that those of the server replace them and not
    // the other way round.
    AsyncFlow::Run(ShowFestival());
}

Task<> HarvestFestivalPortalViewController::Open() {
    const auto token = ViewToken();
    // The arrangement is played to its end before the page appears. If the view goes away in
    // between, the opening is skipped.
    co_await ChangeLayout(token);
    if (!token.IsCancellationRequested()) co_await _layout->PlayOpenAppear(token);
}
Task<> HarvestFestivalPortalViewController::ChangeLayout(CancellationToken token) {
    // The league is asked first, because the aggregate arrangement is meant for events that have
    // one.
    if (!Event().HasLeague()) return _layout->PlayDefaultLayout(token);
    return Event().IsAggregateDate(_timeProvider->TimeOffset()) ? _layout->PlayAggregateLayout(token)
                                                                : _layout->PlayLeagueLayout(token);
}

// The requests of both began before the portal opened.
Task<> HarvestFestivalPortalViewController::ShowFestival() {
    const auto token = ViewToken();
    const auto festival = co_await _args.PortalHandler->Get(token);
    SetBonusItems(festival.EventUserItems);
    _layout->SetMissionBadge(festival.MissionBadge);
    // The rest needs a league and a request for its ranking. Items and badge are already shown by
    // then, so an event without a league is complete here.
    if (!Event().HasLeague() || !_args.RankingListHandler) co_return;
    const auto ranking = co_await _args.RankingListHandler->Get(token);
    _layout->SetUpLeagueProgress(_translator->CreateLeaguePortalGaugeViewModel(
        _args.EventSummaryId, festival.LeagueId, festival.Score, festival.NextGoalScore, ranking.TopScores));
}

std::vector<HarvestFestivalEventCharacterViewModel>
HarvestFestivalPortalViewController::CreateBonusCharacters() const {
    std::vector<HarvestFestivalEventCharacterViewModel> models;
    // The order of the rows is kept, and it matters: the layout fills its places from the front
    // and drops what doesn't fit.
    for (const auto* row : _specialCharacters->GetAllOderByDescendingBonusRate(_timeProvider->TimeOffset(),
                                                                               _args.EventSummaryId)) {
        const auto* character = _mstCharacters->Get(row->CharacterId);
        // A row whose character the master data doesn't hold is skipped, and the next one moves up
        // into its place.
        if (!character->IsEmpty()) models.push_back({character->ModelName, row->Rank});
    }
    return models;
}

// Starts from the event's drop table and not from the player's items, so items the event doesn't
// bring never get in.
auto HarvestFestivalPortalViewController::CreateItems() const -> Items {
    Items items;
    for (const auto& id : _itemDrops->GetDropItemIds(_args.EventSummaryId))
        items.push_back({id, static_cast<int>(_userItems->GetByItemId(id)->ItemNum)});
    return items;
}
// Shared by the first display, the server's answer and UpdateItems. Items without a master row are
// left out, so 3 items with 1 unknown fill 2 places.
void HarvestFestivalPortalViewController::SetBonusItems(const Items& items) {
    std::vector<HarvestFestivalEventItemViewModel> models;
    for (const auto& item : items) {
        const auto* row = _mstItems->Get(item.ItemId);
        if (!row->IsEmpty()) models.push_back({row->IconId, item.Amount});
    }
    _layout->SetBonusItems(models, Event().HasLeague());
}

Task<> HarvestFestivalPortalViewController::ToBonusInfo() {
    return PresentAndWait(this, _bonusWindowFactory->Create({_args.EventSummaryId}));
}

std::string HarvestFestivalPortalViewController::GatheringEnd() const {
    // The empty string is a signal to the layout, which then hides the gather button along with
    // the labels.
    if (!Event().IsValidDate(_timeProvider->TimeOffset())) return {};
    return LocalizeUtility::FormatDateToStringWithPlaceholder(Localization::Get("marketplace_end_at_full"),
                                                              EndAt().ToLocalTime());
}

// A quest that brings many of its items. Before one is found, the first waters where every survey brings
// some: a new round may have taken their islands from the player's map.
std::string HarvestFestivalPortalViewController::GatheringPlace() const {
    constexpr float c_beforeIsland = 12;
    const auto placeOf = [](const std::vector<float>& position, float before) {
        const auto place = data::LtoV3::ToVector3(position);
        return Format("{0},{1}", place.x, place.z - before);
    };
    for (const auto& quest : _userDungeons->GetAllDungeons()) {
        if (quest->Type() == data::EnumDungeonType::LotCoinQuest && !quest->Position.empty() &&
            _itemDrops->Get(_args.EventSummaryId, quest->WorldMapAreaId, quest->WorldMapSectionId))
            return placeOf(quest->Position, 0);
    }
    const auto* island = _mstMainDungeons->GetAll().First([&](const data::MainDungeon& row) {
        return _itemDrops->Get(_args.EventSummaryId, row.AreaId, row.SectionId) != nullptr;
    });
    return island ? placeOf(island->Position, c_beforeIsland) : "";
}
void HarvestFestivalPortalViewController::Gather() {
    // The callback may come after this controller is gone, so it holds a checked pointer and not a
    // bare this.
    const Ptr<HarvestFestivalPortalViewController> self = this;
    AsyncFlow::Run(
        _otherPageMover->MoveOtherPage({.Path = "WorldMap", .Value = GatheringPlace()}, {}, [self] {
            if (self) self->Leave();
        }));
}

void HarvestFestivalPortalViewController::Leave() {
    // The back button is taken away first, since Dismiss runs on without being awaited.
    _layout->Hide();
    AsyncFlow::Run(Dismiss());
}

// The festival may have ended meanwhile.
Task<> HarvestFestivalPortalViewController::UpdateMissionBadge(CancellationToken token) {
    // Carries the error code out of the handlers, because C++ allows no co_await inside a catch
    // block and the dialog has to be awaited. 0 means that the festival is still on.
    int endedWith = 0;
    try {
        const auto festival = co_await _useCase->Fetch(_args.EventSummaryId, token);
        _layout->SetMissionBadge(festival.MissionBadge);
    } catch (const net::EventNotFoundException& ended) {
        endedWith = ended.ErrorCode();
    } catch (const net::EventTypeNotMatchException& ended) {
        endedWith = ended.ErrorCode();
    }
    if (endedWith == 0) co_return;
    // The reboot waits for the dialog, so the player can read the reason first. Other exceptions
    // are not caught here and reach the caller.
    co_await _dialogs->PlayConfirmDialogAsync(this,
                                              Localization::Get("dlg_mes_error_back_to_title", endedWith));
    _appService->Reboot();
}

}  // namespace game::screens
