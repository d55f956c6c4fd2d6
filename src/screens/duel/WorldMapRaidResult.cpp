/*
 * Shows ended raids on two pages: first a list of how they went, then what they brought and, where
 * there is a ranking, the league progress. ViewDidLoad creates the layout, hangs the callbacks on
 * it and, if there are dungeons to show, has SetUp fill both pages in advance. One button drives
 * the rest: on the first page it runs TurnPage, on the second it dismisses the window. The layout
 * only displays and raises callbacks, while the controller keeps the page flag, the gauge and the
 * skip source. SetUp has to build the gauge before TurnPage can play it.
 */
#include "screens/duel/WorldMapRaidResult.h"

#include "data/master/EventAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EnemyRows.h"
#include "data/user/UserManager.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/survey/Shown.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/common/UILayers.h"
#include "ui/lists/RZUICollectionView.h"
#include "ui/tutorial/UIPartsScreenButton.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "ui/widgets/UIStatus.h"
#include "ui/widgets/Widget.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/social/EventUseCases.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::screens {

// One row of the first page: a dungeon and the raid found at the same index of the result model.
struct UIWorldMapRaidResultViewModel {
    data::UserDungeon Dungeon;
    data::UserRaidDungeon Raid;

    std::string Time() const {  // that the raid has lasted
        // Without a defeat, or without a time for it, the span runs to the removal. A raid created
        // at 10:00 and beaten at 10:25 gives 25 minutes; one that stood until its removal at 11:00
        // gives the full hour.
        const auto defeated = Raid.IsDefeat ? Raid.DefeatedAtOffset() : std::nullopt;
        return TimeUtility::GetRemainingTime(Raid.CreatedAtOffset(),
                                             defeated.value_or(Raid.RemoveAtOffset()));
    }
};

// One raid.
class UIRaidResultContent final : public ui::RZUICollectionViewCell {
public:
    void SetData(const UIWorldMapRaidResultViewModel& model);

private:
    Serialized<SceneObject> _discovererFriendNameObj{"discovererFriendNameObj"};
    Serialized<SceneObject> _discovererNameObj{"discovererNameObj"};
    Serialized<Label> _discovererFriendName{"discovererFriendName"}, _discovererName{"discovererName"};
    Serialized<Label> _questTitle{"questTitle"}, _level{"level"}, _time{"time"}, _damage{"damage"};
    Serialized<Image> _hpGauge{"hpGauge"};
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<ui::UIStatusRankDungeon> _rank{"rank"};
    Serialized<SceneObject> _stampSuccess{"stampSuccess"}, _stampFail{"stampFail"};
};
static const Template<UIRaidResultContent> s_raidResultContent{
    "Prefabs/UI/OutGame/Result/UI_Parts_RaidResultContent"};

// Cells are reused, so whatever depends on the raid is set again on each call, the hidden state
// included. Setting an object only when it should appear would leave the previous raid's look on a
// recycled cell.
void UIRaidResultContent::SetData(const UIWorldMapRaidResultViewModel& model) {
    const auto& [dungeon, raid] = model;
    _icon->Setup(true, false);
    _icon->SetIcon(UIIconType::Character, dungeon.ModelEnemy().CharacterMaster().ModelName);
    _icon->SetElementColor(dungeon.Element(), true);
    _icon->SetLevelVisible(false);
    const auto discoverer = Localization::Get("worldmap_raid_discovery_user", raid.DiscoveryUserName);
    // At most one of the two name objects shows, and the friend's one wins. A dungeon shared by a
    // friend shows the second, one shared otherwise the first, and one that wasn't shared neither,
    // although both labels get their text in any case.
    SetShown(_discovererNameObj, dungeon.IsShareQuest && !dungeon.IsShareFriend);
    SetShown(_discovererFriendNameObj, dungeon.IsShareFriend);
    _discovererName->SetText(discoverer);
    _discovererFriendName->SetText(discoverer);
    _questTitle->SetText(dungeon.GetLocalizeText());
    _level->SetText(std::to_string(dungeon.Level));
    _time->SetText(model.Time());
    _damage->SetText(data::UIUtility::NumToString(raid.Damage));
    _rank->Setup(dungeon.Rank);
    // The casts come before the division to keep the fraction: 250 of 1000 HP fills 0.25 of the
    // gauge. A raid without a maximum gets an empty gauge instead of a division by zero.
    _hpGauge->SetFillAmount(
        raid.MaxHp > 0 ? static_cast<float>(raid.RemainingHp) / static_cast<float>(raid.MaxHp) : 0);
    // The two stamps exclude each other, so a raid that was removed undefeated counts as a
    // failure.
    SetShown(_stampSuccess, raid.IsDefeat);
    SetShown(_stampFail, !raid.IsDefeat);
}

class UIRaidResultContentList final : public CancellationComponent,
                                      public Implements<ui::IRZUICollectionViewDataSource> {
public:
    void SetData(std::vector<UIWorldMapRaidResultViewModel> data) {
        // The rows have to be in place before the reload, because the view asks this object for
        // the count and the cells from _listData.
        _listData = std::move(data);
        _collectionView->SetDataSource(this);
        _collectionView->ReloadData();
    }
    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override {
        const auto cell = collectionView.DequeueReusableCell<UIRaidResultContent>();
        // Rows map straight to indices of _listData, and at() throws if the view asks for a row
        // beyond the count given above.
        cell->SetData(_listData.at(static_cast<size_t>(indexPath.Row)));
        return cell;
    }

private:
    Serialized<ui::RZUICollectionView> _collectionView{"collectionView"};
    std::vector<UIWorldMapRaidResultViewModel> _listData;
};
static const ComponentType<UIRaidResultContentList> s_raidResultContentList;

class UILayoutWorldMapRaidResult final : public CancellationComponent {
public:
    // These may be assigned after Setup: the handlers there look them up at the moment of the
    // press and do nothing while they are empty.
    std::function<void()> OnBack, OnClickScreen;
    std::function<void(const data::UIPlacementIconModel&)> OnItemSelected;

    void Setup();
    void SetPage1Data(std::vector<UIWorldMapRaidResultViewModel> raids);
    void SetPage2Data(std::vector<data::UIPlacementIconModel> icons);
    void SetButtonEnable(bool enable) { _backButton->SetEnable(enable); }
    void SetButtonText(const char* textId) { _backButton->SetText(Localization::Get(textId)); }
    Task<> Show() { return ui::TimelineHelper::PlayTimeline(_appear, GetCancellationToken()); }
    Task<> Hide() {  // the first page for good
        co_await ui::TimelineHelper::PlayTimeline(_disappear, GetCancellationToken());
        // The component may have been destroyed while the timeline played, so its members are
        // touched only if it is still alive.
        if (IsAlive()) SetShown(_page1, false);
    }
    void PlayLayoutPage2(bool hasRanking) {
        // Started without waiting, so the caller goes on while the layout timeline runs. The
        // component's token ties the timeline to its lifetime.
        AsyncFlow::Run(ui::TimelineHelper::PlayTimeline(
            hasRanking ? _rankingLayoutTimeline : _defaultLayoutTimeline, GetCancellationToken()));
    }
    // The caller has to hold the handle for as long as taps should count, since the touch area is
    // released with it. OnClickScreen is handed over at this call and so must be assigned before
    // it.
    [[nodiscard]] AutoReleaseHandle SkipTouchScreen() {
        return _screenButton->AutoReleaseShow(OnClickScreen);
    }
    Ptr<ui::UIPartsRankGauge> RankGauge() const { return _rankGauge; }

private:
    Serialized<Timeline> _appear{"appear"}, _disappear{"disappear"};
    Serialized<SceneObject> _page1{"page1"};
    Serialized<Label> _resultsNum{"resultsNum"};
    Serialized<UIRaidResultContentList> _raidResultContentList{"raidResultContentList"};
    Serialized<ui::UIPlacementIconList> _rewardList{"rewardList"};
    Serialized<ui::UIPartsRankGauge> _rankGauge{"rankGauge"};
    Serialized<SceneObject> _emptyDesign{"emptyDesign"};  // in place of rewards
    Serialized<Timeline> _defaultLayoutTimeline{"defaultLayoutTimeline"};
    Serialized<Timeline> _rankingLayoutTimeline{"rankingLayoutTimeline"};
    Serialized<ui::UIPartsScreenButton> _screenButton{"screenButton"};
    Serialized<ui::UIButton> _backButton{"backButton"};
};
static const Template<UILayoutWorldMapRaidResult> s_worldMapRaidResult{
    "Prefabs/UI/OutGame/Result/UI_Layout_WorldMapRaidResult"};

void UILayoutWorldMapRaidResult::Setup() {
    _backButton->SetButtonEventWithCancel({this,
                                           [this] {
                                               // A press counts only while the button is active and
                                               // enabled. PlayRankProgress relies on this kind of
                                               // lock when it disables the button during the gauge
                                               // animation.
                                               if (OnBack && _backButton->Button()->IsActiveAndEnabled())
                                                   OnBack();
                                           }},
                                          "onBackWorldMapRaidResult");
    _rewardList->Setup(true);
    // The index refers to the list's current data, which SetPage2Data supplies, so the icon is
    // looked up at the time of the tap rather than remembered here.
    _rewardList->OnSelected = [this](int index) {
        if (OnItemSelected) OnItemSelected(*_rewardList->ListData().at(static_cast<size_t>(index)));
    };
    SetShown(_emptyDesign, false);
    SetShown(_screenButton, false);
}

void UILayoutWorldMapRaidResult::SetPage1Data(std::vector<UIWorldMapRaidResultViewModel> raids) {
    // The count is read before the next line moves the vector away; in the other order the label
    // could report zero raids.
    _resultsNum->SetText(Localization::Get("worldmap_raid_num_result", raids.size()));
    _raidResultContentList->SetData(std::move(raids));
}
void UILayoutWorldMapRaidResult::SetPage2Data(std::vector<data::UIPlacementIconModel> icons) {
    // Having no icons is a normal outcome, for which the placeholder appears. Otherwise the icons
    // are moved one by one into shared pointers, the form that the reward list takes, and keep
    // their order.
    SetShown(_emptyDesign, icons.empty());
    ui::PlacementIcons shown;
    for (auto& icon : icons) shown.push_back(std::make_shared<data::UIPlacementIconModel>(std::move(icon)));
    _rewardList->SetData(std::move(shown));
}

// ---- The screen

Task<> WorldMapRaidResultViewController::ViewDidLoad() {
    _ui = co_await ui::CreateWidget<UILayoutWorldMapRaidResult>(s_worldMapRaidResult.Address(),
                                                                View()->GetSceneObject());
    // Nothing below can work without the layout, so a failed creation ends the loading here with
    // an exception.
    if (!_ui) throw InvalidOperationException("The results of raids have no layout");
    _ui->OnBack = [this] { OnBack(); };
    // This cancels the token that PlayRankProgress passes to the gauge, which cuts the animation
    // short without closing the window.
    _ui->OnClickScreen = [this] { _skip.Cancel(); };
    _ui->OnItemSelected = [this](const auto& icon) { RunBlocking(ShowDetail(icon)); };
    // With no dungeons the window closes itself again, and none of the page data or the ranking is
    // prepared.
    if (_args.Model.UserDungeons.empty()) {
        co_await _ui->Hide();
        co_await Dismiss();
    } else {
        co_await SetUp();
    }
}

Task<> WorldMapRaidResultViewController::SetUp() {
    // The handle lives until the end of the coroutine, so the touch guard also covers the ranking
    // request in SetUpRankingView.
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    PlayDisappearDungeons();
    const auto& model = _args.Model;
    std::vector<UIWorldMapRaidResultViewModel> raids;
    // The two lists are paired by index, and the shorter one sets the number of rows: three
    // dungeons with two raids give two rows. The count in the page's heading follows from these
    // rows, not from the model's lists.
    for (size_t i = 0; i < std::min(model.UserDungeons.size(), model.UserRaidDungeons.size()); ++i)
        raids.push_back({model.UserDungeons[i], model.UserRaidDungeons[i]});
    _ui->SetPage1Data(std::move(raids));
    _ui->SetButtonText("cmn_mes_next");
    // The second page is prepared while the first is still in front, so TurnPage has no data to
    // wait for.
    _ui->SetPage2Data(CreateRewardIconModelData());
    _ui->PlayLayoutPage2(model.HasRanking);
    if (model.HasRanking) co_await SetUpRankingView();
}

// Plays the disappearance on the map markers behind the window. It goes through the model's
// dungeons directly, so one that has no raid paired with it is covered too.
void WorldMapRaidResultViewController::PlayDisappearDungeons() const {
    for (const auto& dungeon : _args.Model.UserDungeons) {
        if (!dungeon.IsDisappear() || dungeon.IsEmpty()) continue;
        // A dungeon may have no marker on the map, and then there is nothing to play. The
        // animations are started without waiting and run side by side.
        if (const auto marker = _worldMapManager->GetDungeonPresenter(dungeon))
            AsyncFlow::Run(marker->PlayDisappear(false));
    }
}

std::vector<data::UIPlacementIconModel> WorldMapRaidResultViewController::CreateRewardIconModelData() const {
    std::vector<data::UIPlacementIconModel> icons;
    for (const auto& info : _args.Model.DisplayObtainInfos) {
        auto icon = _displayObtainInfoTranslator->TranslateToUIPlacementIconModel(info);
        // What the translator can't turn into an icon is left out, so the icons may be fewer than
        // the infos and their indices needn't match.
        if (!icon) continue;
        icon->IsShowInfo = false;
        // The amount is shown on item icons only; other kinds of icon appear without a number.
        icon->IsShowAmount = icon->UIIconType == UIIconType::Item;
        icons.push_back(std::move(*icon));
    }
    return icons;
}

Task<> WorldMapRaidResultViewController::SetUpRankingView() {
    const auto& model = _args.Model;
    const auto* league = _mstEventLeagues->Get(model.BeforeLeagueId);
    const auto* event = _mstEventSummaries->GetLeaguesByEventLeagueGroupId(league->GroupId);
    LeagueRankTranslator::Scores scores;
    // Without an event for the league's group no ranking is fetched, and the gauge is built with
    // empty scores.
    if (event) {
        const auto ranking = co_await _rankingUseCase->Fetch(event->Id, ViewToken());
        scores = ranking.Others();
    }
    const data::EventRanking ranking{model.BeforeEventRaidScore, model.AfterEventRaidScore,
                                     model.NextGoalScore, model.BeforeLeagueId, model.AfterLeagueId};
    _leagueGauge.emplace(_ui->RankGauge(), *_leagueRankTranslator, *_mstEventLeagues, ranking, scores);
    _leagueGauge->ShowBefore();
    // If the league stays the same, the next goal can be shown right away. If it changes, say from
    // league 3 to league 4, the goal waits until PlayRankProgress has run the gauge to its end.
    if (ranking.BeforeLeagueId == ranking.AfterLeagueId) _leagueGauge->ShowNextGoal();
}

// The button leads to the second page, then out.
void WorldMapRaidResultViewController::OnBack() { RunBlocking(_isPage1 ? TurnPage() : Dismiss()); }

Task<> WorldMapRaidResultViewController::TurnPage() {
    // The first page has to be gone before the flag and the button text change, because from then
    // on the button means closing the window.
    co_await _ui->Hide();
    _isPage1 = false;
    _ui->SetButtonText("cmn_mes_close");
    co_await _ui->Show();
    // Not awaited, so the page turn that OnBack runs is over once the page has appeared. Without a
    // ranking there is no gauge and the page simply stays.
    if (_leagueGauge) AsyncFlow::Run(PlayRankProgress());
}

// A tap anywhere skips it.
Task<> WorldMapRaidResultViewController::PlayRankProgress() {
    _ui->SetButtonEnable(false);
    // Enables the button again however the coroutine ends, by an exception or a cancellation too.
    // It holds the layout pointer instead of this and checks it, since the release may come when
    // the window is already closing.
    const auto enable = OnRelease([ui = _ui] {
        if (ui) ui->SetButtonEnable(true);
    });
    {
        // The inner scope ends the touch area together with the gauge animation. Held any longer,
        // it would still be there when the rank window opens below.
        const auto touches = _ui->SkipTouchScreen();
        // Two tokens go in: the view's, for the end of the window, and the skip token, which a tap
        // cancels.
        co_await _leagueGauge->Play(ViewToken(), _skip.Token());
        _leagueGauge->ShowNextGoal();
    }
    // There is a change only if the league moved. The button stays disabled until the rank window
    // has finished, because the release above waits for the end of the coroutine.
    if (const auto* change = _leagueGauge->RankChange()) {
        co_await _commonWireFrame->ShowLeagueRankUp(this, _uiLayerRoot, change->EventSummaryType,
                                                    change->BeforeLeagueId, change->AfterLeagueId);
    }
}

// Takes the icon by value, so the coroutine has its own copy and doesn't depend on the list
// keeping the icon while the detail window is open. Items are looked up by master ID; other icons
// stand for something the user owns and go by their unique ID.
Task<> WorldMapRaidResultViewController::ShowDetail(data::UIPlacementIconModel icon) {
    if (icon.UIIconType == UIIconType::Item) {
        co_await _commonWireFrame->ToItemDetail(
            this, _detailEntryModelCreator->CreateForItemFromItemId(icon.MasterId), true);
    } else {
        co_await _commonWireFrame->ToStatusDetail(this,
                                                  _detailEntryModelCreator->CreateForPlacementFromUserId(
                                                      icon.DioramaPlacementType(), icon.UniqueId),
                                                  false, true);
    }
}

}  // namespace game::screens
