/*
 * Builds the labels over dungeons, event symbols, shared quests, landmarks and ships on the home
 * map. For the groups kept in lists, the old labels are disposed, the view models are walked, and
 * a new label is made for each usable entry and stored for the next removal. Labels of shared
 * quests come from an asynchronous creator and aren't stored here. Places are shown directly,
 * while ships wait for an update handed in by the caller.
 */
#include "screens/worldmap/HomeMapLabels.h"

#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/OtherShip.h"
#include "data/records/UserDungeon.h"
#include "data/rows/EventRows.h"
#include "data/rows/WorldMapRows.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/text/Format.h"
#include "screens/worldmap/DungeonLabels.h"
#include "screens/worldmap/ShipLabel.h"
#include "screens/worldmap/WorldMapSceneLabels.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "ui/layouts/RankGauge.h"
#include "ui/tutorial/TutorialProgress.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/EventSymbolController.h"
#include "world/map/IWorldMapCloudMediator.h"
#include "world/map/ShipController.h"
#include "world/map/WorldMapScreenContracts.h"
#include "world/map/WorldMapSelectDispatcher.h"

namespace game::screens {

HomeMapLabels::HomeMapLabels() : _lock(New<DungeonViewLockable>()) {}
HomeMapLabels::~HomeMapLabels() {
    for (auto* labels : {&_dungeonLabels, &_eventLabels, &_landmarkLimits, &_shipLabels}) Remove(*labels);
}
void HomeMapLabels::Remove(Labels& labels) {
    // The list is emptied before the first label is disposed, so the member never holds disposed
    // labels, even while the loop is running.
    for (const auto& label : std::exchange(labels, {})) {
        if (label) label->Dispose();
    }
}

void HomeMapLabels::ShowPlaces() {
    ShowDungeons();
    ShowSharedDungeons();
    ShowLandmarkLimits();
}

void HomeMapLabels::ShowDungeons() {
    Remove(_dungeonLabels);
    Remove(_eventLabels);
    // The lock is registered before it is asked, on each call. Both lists have been cleared by
    // then, so while it is locked neither dungeons nor events have labels; ShowPlaces still goes
    // on to shared quests and landmarks.
    _lockRegister->RegisterDungeonLabel(_lock);
    if (_lock->IsLock()) return;
    for (const auto& [marker, param] : _dungeons->GetDungeonViewModels()) {
        if (!marker) continue;
        const auto dungeon = marker->UserDungeon();
        // The flag in the last argument is true only for a dungeon that is both playable and
        // cleared; the text beside it is its name or number.
        const auto label = UILayoutDungeonView::Create(
            *_resources, marker, param.InitializeParam.WorldMapCameraMediator, _contentRoot,
            {dungeon->IsPlayable() && dungeon->IsClear(), GetDungeonUILabelText(*dungeon)});
        if (!label) continue;
        _dungeonLabels.push_back(label);
        // The callback takes its own pointers to the selection and the marker instead of this
        // object, so it doesn't depend on how long this object lives.
        label->SetOnTouch([selection = Ptr<world::IWorldMapSelectObjectDelegate>(_selection), marker] {
            selection->OnSelectDungeon(marker);
        });
        param.Controller->SetUIPresenter(label);
        param.Controller->StartShowUI();
        // A label under a cloud is made and connected like the others, then hidden. Hide comes
        // after StartShowUI so that it has the last word.
        if (_clouds->IsValidCloudView(marker->Transform()->Position())) label->Hide();
    }
    ShowEvents();
}

void HomeMapLabels::ShowEvents() {
    for (const auto& [symbol, status, cameraMediator] : _events->GetEventSymbolViewModels()) {
        if (!symbol) continue;
        const auto label =
            UILayoutEventView::Create(*_resources, symbol, cameraMediator, _contentRoot, status);
        if (!label) continue;
        _eventLabels.push_back(label);
        label->GetSceneObject()->SetAsFirstSibling();  // behind what ships have to offer
        label->SetOnTouch([selection = Ptr<world::IWorldMapSelectObjectDelegate>(_selection), symbol] {
            // The symbol is checked again because the touch comes long after the loop; its
            // position, too, is read only then.
            if (symbol) selection->OnSelectEventSymbol(symbol->Id(), symbol->CenterPosition());
        });
        symbol->SetInterface(label);
        symbol->StartShowUI();
        if (_clouds->IsValidCloudView(symbol->CenterPosition())) label->Hide();
    }
}

// Takes its arguments by value, so they live in the coroutine while it runs unawaited. The dungeon
// shows its UI only when the creator has finished, and the label it returns isn't needed here.
static Task<> ShowWhenMade(Task<Ptr<world::IWorldMapDungeonUIPresenter>> label,
                           Ptr<world::DungeonController> dungeon) {
    co_await std::move(label);
    if (dungeon) dungeon->StartShowUI();
}
void HomeMapLabels::ShowSharedDungeons() {
    for (const auto& [marker, param] : _dungeons->GetShareQuestViewModels()) {
        if (!marker || !param.Controller) continue;
        AsyncFlow::Run(ShowWhenMade(
            _shareDungeonViewCreator->Create(marker->UserDungeon()->IsShareFriend, param.Controller,
                                             _resources, marker, param.InitializeParam.WorldMapCameraMediator,
                                             _contentRoot, {}),
            param.Controller));
    }
}

void HomeMapLabels::ShowLandmarkLimits() {
    // The register is cleared before the views are disposed, so it doesn't go on listing views
    // that are gone.
    _landmarkLabels->ClearAllLandmarkUIView();
    Remove(_landmarkLimits);
    for (const auto& [cameraMediator, landmark, limit] : _dungeons->GetLandmarkViewModels()) {
        // A landmark gets one label at most: the first is registered at the end of its round, and
        // a later entry for the same landmark is skipped.
        if (!landmark || _landmarkLabels->ContainsLandmarkUIView(landmark)) continue;
        const auto label =
            UILayoutLandmarkLimitView::Create(*_resources, _contentRoot, limit, cameraMediator, landmark);
        if (!label) continue;
        // Limit and position are set once right away, so the label is filled in before it is
        // registered.
        label->UpdateLimit(_timeProvider->TimeOffset());
        label->UpdatePosition();
        _landmarkLimits.push_back(label);
        _landmarkLabels->RegisterLandmarkUIView(landmark, label);
    }
}

Task<> HomeMapLabels::ShowShips(Task<> update) {
    // The old labels stay up during the update and are replaced only afterwards. If the update
    // throws, they are left as they are.
    co_await std::move(update);
    Remove(_shipLabels);
    for (const auto& [locator, param] : _ships->GetArkInformationCreate()) {
        if (!param.Controller) continue;
        const auto label = UILayoutArkInformation::Create(
            *_resources, locator, _worldMap->GetWorldMapCamera(), _contentRoot, _selection);
        if (!label) continue;
        _shipLabels.push_back(label);
        // The presenter has to be set first, since the two calls below are meant for the new
        // label.
        param.Controller->SetArkInformationPresenter(label);
        param.Controller->UpdateInfo({});
        param.Controller->ShowName(GetRankIconType(param.Controller->OtherShip()));
    }
}

// A main dungeon with a text of its own shows that text. Otherwise the label is made of two
// numbers: area number 3 and dungeon number 7 give "3-7", and an area without a row gives "0-7".
std::string HomeMapLabels::GetDungeonUILabelText(const data::UserDungeon& userDungeon) const {
    const auto* mainDungeon =
        userDungeon.IsMainDungeon() ? _mstMainDungeons->Get(userDungeon.MainDungeonId) : nullptr;
    if (mainDungeon && !mainDungeon->LabelTextId.empty()) return Localization::Get(mainDungeon->LabelTextId);
    const auto* area = _mstWorldMapAreas->GetByAreaId(userDungeon.WorldMapAreaId);
    return Format("{0}-{1}", area ? area->AreaNo : 0, userDungeon.MainDungeonNo);
}

ui::EnumRankIconType HomeMapLabels::GetRankIconType(const data::OtherShip* otherShip) const {
    constexpr auto none = ui::EnumRankIconType::None;
    if (!otherShip || otherShip->RotationPvpRankingIconLeagueId.empty()) return none;
    const auto* league = _mstEventLeague->Get(otherShip->RotationPvpRankingIconLeagueId);
    if (!league || !league->IsRanker()) return none;
    // With a limit of 10, a league for the top 3 becomes "Top3" and one for the top 10 still
    // counts, while one for the top 50 gets no icon. None is also the fallback handed to
    // ParseEnum.
    const int limit = _mstConst->GetValue("DISPLAY_RANKING_ICON_LOWER_LIMIT", 10);
    return *league->TopN > limit ? none : ParseEnum(Format("Top{0}", *league->TopN), none);
}

}  // namespace game::screens
