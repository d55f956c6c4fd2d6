/*
 * Plays in a fixed order what follows a battle on the map: the result window, the story, then
 * either the opening of a cloud or a new dungeon's discovery with the farewell to old dungeons.
 * The public entries all end in Play, each with its own survey and cleared dungeon. One shared
 * Discovery record runs through the sequence: BeginDiscovery or the window's callback fills it in,
 * Preload marks it as loaded, and Play waits for that mark. IsPrepareHome holds back the loading
 * and whatever moves on the map.
 */
#include "scenes/worldmap/WorldMapResultAndDiscoveryController.h"

#include "data/master/ConstAccessors.h"
#include "data/master/Mst.h"
#include "data/records/WorldMapPlaces.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "data/view/DialogModels.h"
#include "data/view/SessionRecords.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/ServiceLocator.h"
#include "framework/localization/Localization.h"
#include "platform/container/Factory.h"
#include "platform/text/Format.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/survey/WorldMapInGameResultParam.h"
#include "screens/worldmap/DungeonScenarios.h"
#include "screens/worldmap/ReachLatestMainDungeonPlayer.h"
#include "screens/worldmap/WorldMapDiscoveryPlayer.h"
#include "services/observability/ProcessMeasurementModule.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "usecases/battles/InGameResultInfos.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapInputController.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudCalculator.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/LandmarkController.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapEventItemSymbolModel.h"

namespace game::scenes {

using data::UserDungeon;
using usecases::InGameResultInfo;
using usecases::InGameResultType;

// The new dungeon that is shown in the end, and who shows it.
struct WorldMapResultAndDiscoveryController::Discovery {
    Ref<screens::WorldMapDiscoveryPlayer> player;
    std::shared_ptr<UserDungeon> dungeon;
    // Set by Preload alone, when the loading is through. Play waits for it only if there is a
    // dungeon to show.
    bool isPreloaded = false;

    // Play, the preload running beside it and the window's callback share this record, so the
    // player is disposed when the last of them lets go of it.
    ~Discovery() { player->Dispose(); }
    bool HasDungeon() const { return dungeon && !dungeon->IsEmpty(); }
};

static bool IsReal(const std::shared_ptr<const UserDungeon>& dungeon) {
    return dungeon && !dungeon->IsEmpty();
}

// Those who still wait in WaitFinishPlaying are released by cancellation when the sequence has not
// come to its end.
void WorldMapResultAndDiscoveryController::Dispose() { _waitFinishPlaying.TrySetCanceled(); }

// Who asks for it

Task<> WorldMapResultAndDiscoveryController::PlayDiscovery(Parent parent, CancellationToken token) {
    // The empty survey has variant index 0, so opensCloud in Play stays false on this path.
    return Play(std::move(parent), nullptr, {}, std::move(token));
}

Task<> WorldMapResultAndDiscoveryController::PlayDiscoveryIfInGameResultExists(Parent parent,
                                                                               InGameResultInfo info,
                                                                               CancellationToken token) {
    // Copied out beforehand: arguments of one call are evaluated in no fixed order, so reading
    // info beside std::move(info) could find it already emptied.
    const auto dungeon = info.ChallengedDungeon;
    return Play(std::move(parent), dungeon, std::move(info), std::move(token));
}

Task<> WorldMapResultAndDiscoveryController::PlayDiscoveryIfInGameResultExists(
    Parent parent, std::optional<data::SessionResult> sessionResult, CancellationToken token) {
    // The music starts whether or not there is a session. Without one the run is the same as in
    // PlayDiscovery.
    _bgmPlayer->PlayBgm("Audio/BGM/stage_clear_excluding");
    if (!sessionResult) return Play(std::move(parent), nullptr, {}, std::move(token));
    const auto dungeon = _userDungeons->GetDungeonByUserDungeonId(sessionResult->UserDungeonId);
    return Play(std::move(parent), dungeon, std::move(*sessionResult), std::move(token));
}

// The whole of it

Task<> WorldMapResultAndDiscoveryController::Play(Parent parent, Dungeon clearedDungeon,
                                                  usecases::SurveyResult survey, CancellationToken token) {
    const auto input = _inputController->DisableInput();  // taps are for what lies over the map
    // Points into survey, so survey must not be moved from while battle is in use; ShowResult gets
    // a copy for that reason.
    const auto* battle = std::get_if<InGameResultInfo>(&survey);
    // Evaluated anew at each use, first after the window and again after the waits, so it sees
    // what the cloud manager says at that moment.
    const auto opensCloud = [&] { return _cloudManager->PlayCloudOpen() && survey.index() > 0; };
    // Comes before the window, so that a dungeon already known can load while the window is still
    // open.
    const auto discovery = BeginDiscovery(token);
    // After a resumed battle the home screen has to be ready before the window opens; otherwise
    // the window comes first and the wait follows it.
    if (battle && battle->IsResume()) co_await WaitForHome(token);
    const auto result = co_await ShowResult(parent, survey, discovery, token);
    // The home screen comes into view now, with menus only when there is nothing else to be seen.
    AutoReleaseHandle menus;
    // Asked only after the window, because the window's callback may have filled in the dungeon
    // meanwhile.
    if (discovery->HasDungeon() || opensCloud())
        menus = ui::GameUIManager::GetInstance()->HideForAWhile(true);
    // Stands after the hiding of the menus: these flags let the home screen go on, and its menus
    // would otherwise be seen.
    IsWaitInitializeWorldMap = false;
    IsFinishBattleResultEnd = true;
    co_await WaitForHome(token);

    const auto retiredDungeon = FindRetiredDungeon(clearedDungeon, battle);
    const bool hasDisappeared =
        !_userDungeons->GetDungeonsByStatus(data::EnumDungeonStatus::Disappear).empty();
    // The retired dungeon is held back here, so that DisappearDungeon can let it go in sight
    // further down.
    DisappearImmediately(retiredDungeon);
    // Ends at once without a dungeon; with one, the effect may not start before its loading is
    // through.
    co_await wait::Until([discovery] { return !discovery->HasDungeon() || discovery->isPreloaded; },
                         LoopTiming::Update, token);
    if (battle && battle->ResultType == InGameResultType::Clear)
        co_await PlayStory(parent, clearedDungeon, token);

    // A cloud ends the sequence in this block: neither a discovery, nor the post of disappeared
    // dungeons, nor the danger level dialog follows.
    if (opensCloud()) {
        _cloudManager->SetCloudOpen(false);
        const auto clues = result ? result->ConfirmedDungeonClueResult() : nullptr;
        const auto cloud =
            clues && clues->DungeonCandidateList ? clues->DungeonCandidateList->CloudPos : std::nullopt;
        // Without candidates, or without a cloud position in them, the effect is left out, but
        // those who wait for the end are released all the same.
        if (cloud) co_await OpenCloud(discovery, *cloud, token);
        SetWaitFinishPlaying();
        co_return;
    }

    // At most one of these branches runs: a discovery goes before a retired dungeon, and that
    // before simply showing the menus.
    if (discovery->HasDungeon()) {
        // Not awaited, so the post runs while the discovery plays.
        AsyncFlow::Run(_worldMapUseCase->PostWorldInfoAndUpdateData(token));
        co_await discovery->player->PlayDiscovery();
        // Lets go of the menus as soon as the discovery is over; the handle would otherwise keep
        // them hidden until the coroutine ends.
        menus = nullptr;
    } else if (IsReal(retiredDungeon)) {
        co_await DisappearDungeon(retiredDungeon);
    } else if (hasDisappeared || (IsReal(clearedDungeon) && clearedDungeon->IsMainDungeon())) {
        ui::GameUIManager::GetInstance()->ShowIfNecessary();
    }
    // Follows the animations, since it turns the status of the dungeons from Disappear to Deleted.
    co_await PostDisappearAndUpdateUserDungeons(token);
    if (discovery->dungeon && _userDungeons->IsNewDifficultyMainDungeon(*discovery->dungeon))
        co_await TellSeaDangerLevel();
    co_await _reachLatestMainDungeonPlayer->PlayReachLatestMainDungeonEffect(
        parent, clearedDungeon ? clearedDungeon->MainDungeonId : "");
    SetWaitFinishPlaying();
}

WorldMapResultAndDiscoveryController::DiscoveryRef WorldMapResultAndDiscoveryController::BeginDiscovery(
    CancellationToken token) const {
    const auto discovery = std::make_shared<Discovery>();
    discovery->player = _discoveryPlayerFactory->Create();
    discovery->dungeon = _userDungeons->GetDiscoveryDungeon();
    // Runs beside Play, which learns of its end through isPreloaded.
    if (discovery->HasDungeon()) AsyncFlow::Run(Preload(discovery, std::move(token)));
    return discovery;
}

// Gives what was shown, if anything.
Task<WorldMapResultAndDiscoveryController::Result> WorldMapResultAndDiscoveryController::ShowResult(
    Parent parent, usecases::SurveyResult survey, DiscoveryRef discovery, CancellationToken token) const {
    // The callback holds the record and the token by value because it is called later, from the
    // window. The parameter is given back after the window has closed, so that Play can read the
    // confirmed clues from it; it is null if nothing was shown.
    const auto result = _worldMapWireFrame->CreateWorldMapInGameResultParam(
        survey, [this, discovery, token] { return PreloadAfterResult(discovery, token); });
    _battleHomeMeasurement->Lap("BeforeToWorldMapInGameResult");
    if (result) co_await _worldMapWireFrame->ToWorldMapInGameResult(parent, result);
    co_return result;
}

Task<> WorldMapResultAndDiscoveryController::WaitForHome(CancellationToken token) const {
    return wait::Until([this] { return IsPrepareHome; }, LoopTiming::Update, std::move(token));
}

Task<> WorldMapResultAndDiscoveryController::Preload(DiscoveryRef discovery, CancellationToken token) const {
    co_await WaitForHome(token);
    co_await discovery->player->PreDoLoad(discovery->dungeon, token);
    // Has to come last: Play goes on to the effect once this holds.
    discovery->isPreloaded = true;
}

// The choice of a clue may have brought a new dungeon.
Task<> WorldMapResultAndDiscoveryController::PreloadAfterResult(DiscoveryRef discovery,
                                                                CancellationToken token) const {
    // A dungeon known from the start is already being loaded by BeginDiscovery, so only one that
    // was not there before is looked up and loaded here.
    if (!discovery->HasDungeon()) {
        discovery->dungeon = _userDungeons->GetDiscoveryDungeon();
        if (discovery->HasDungeon()) co_await Preload(discovery, token);
    }
    // Waits even when no dungeon was found, so that the caller never goes on before the home
    // screen is ready.
    co_await WaitForHome(token);
}

Task<> WorldMapResultAndDiscoveryController::PlayStory(Parent parent, Dungeon clearedDungeon,
                                                       CancellationToken token) const {
    // The scenario player is injected as optional, so it may be absent; the story is then skipped,
    // as it is without a cleared dungeon.
    if (!_dungeonScenarioPlayer || !clearedDungeon) co_return;
    if (!_dungeonScenarioPlayer->IsScenarioPlayable(*clearedDungeon, false)) co_return;
    co_await _dungeonScenarioPlayer->Play(_worldMapManager->GetDungeonPresenter(*clearedDungeon),
                                          clearedDungeon, parent, false, token);
}

// A cloud

Task<> WorldMapResultAndDiscoveryController::OpenCloud(DiscoveryRef discovery, Vector3 cloudPosition,
                                                       CancellationToken token) const {
    // The effect, the removal of the cloud and the search for discoverers all use the centre of
    // the grid cell, not the position as given.
    const Vector3 center = _cloudCalculator->CalcCloudGrid(cloudPosition).Center;
    co_await discovery->player->DiscoveryEffectOnlyOpenCloud(
        GetNearLandmarkName(cloudPosition), center,
        [clouds = Ptr<world::CloudManager>(_cloudManager), center] {
            // The effect calls this at its own time, when the cloud manager may be gone.
            if (clouds) clouds->InvalidCloud(center, true);
        },
        token);
    // Not awaited: the discoverers follow once the nav mesh is ready, while the sequence goes on.
    AsyncFlow::Run(FreeDiscoverersAt(center, token));
}

// That of a landmark below the cloud, or else of the biome.
std::string WorldMapResultAndDiscoveryController::GetNearLandmarkName(const Vector3& position) const {
    const auto grid = _cloudCalculator->CalcCloudGrid(position);
    for (const auto& [area, objects] : _worldMapManager->FindUnderCloudObjects(grid)) {
        for (const auto& landmark : objects.FixLandmarkControllers) {
            const auto key = landmark->AssetKey().Value;
            for (const auto& row : data::Master<data::LandmarkMasterData>().GetAll()) {
                // A fixed landmark is compared by FixedPositionId, any other by PositionGroupId.
                // With key 7 on a fixed one, a row whose PositionGroupId is 7 does not count. The
                // first match gives the name.
                if ((landmark->IsFixed() ? row.FixedPositionId : row.PositionGroupId) == key)
                    return Localization::Get(row.NameTextId);
            }
        }
    }
    const auto& places = ServiceLocator<data::IWorldMapPlaces>::Instance();
    const auto areaId = places->UpdateCurrentWorldMapArea(grid.Center);
    const auto biome = places->GetBiomeName(grid.Center);
    for (const auto& row : data::Master<data::BiomeMasterData>().GetAll()) {
        // Name and area must both fit, as a biome's name alone does not settle the row. The text
        // key is the prefix and the name: forest gives free_quest_forest.
        if (row.BiomeName == biome && row.AreaId == areaId)
            return Localization::Get("free_quest_" + row.BiomeName);
    }
    return "";
}

// Those who waited below the cloud come to their dungeons.
Task<> WorldMapResultAndDiscoveryController::FreeDiscoverersAt(Vector3 cloudCenter,
                                                               CancellationToken token) const {
    // The nav mesh is brought up to date before anybody is warped onto ground that the cloud had
    // covered.
    co_await _cloudManager->UpdateNavMeshDataWhenInValidCloud(token);
    const auto area = _worldMapAreaList->FindWorldMapAreaByPosition(cloudCenter);
    if (!area) co_return;
    // Compares cells, not exact positions: x and z are converted separately and the height is left
    // out, so a dungeon counts anywhere within the cloud's cell.
    const auto cellOf = [this](const Vector3& position) {
        return std::pair(_cloudCalculator->ToWideHeightValue(position.x),
                         _cloudCalculator->ToWideHeightValue(position.z));
    };
    for (const auto& [id, discoverer] : area->DependentPopupQuestDiscovererMap()) {
        const Vector3 place = discoverer->UserDungeon()->VPosition();
        if (cellOf(place) != cellOf(cloudCenter)) continue;
        // The warp goes first, so that the discoverer is already at his dungeon when the cloud
        // state is lifted.
        discoverer->Warp(place);
        discoverer->SetUnderCloudState(false);
    }
}

// Dungeons that go

// A quest that the player has given up goes before his eyes, all others unseen.
WorldMapResultAndDiscoveryController::Dungeon WorldMapResultAndDiscoveryController::FindRetiredDungeon(
    const Dungeon& clearedDungeon, const InGameResultInfo* battle) const {
    if (!battle || battle->ResultType != InGameResultType::Retire) return nullptr;
    if (!clearedDungeon || clearedDungeon->IsMainDungeon()) return nullptr;
    // Retiring is not enough, the dungeon must be listed as Disappear too. It is matched by ID(),
    // but the one given back is fetched by UserDungeonId.
    for (const auto& dungeon : _userDungeons->GetDungeonsByStatus(data::EnumDungeonStatus::Disappear)) {
        if (dungeon->ID() == clearedDungeon->ID())
            return _userDungeons->GetDungeonByUserDungeonId(clearedDungeon->UserDungeonId);
    }
    return nullptr;
}

void WorldMapResultAndDiscoveryController::DisappearImmediately(const Dungeon& retiredDungeon) const {
    std::vector<UserDungeon> others;
    for (const auto& dungeon : _userDungeons->GetDungeonsByStatus(data::EnumDungeonStatus::Disappear)) {
        // With a, b and c listed and b retired, a and c go here and b stays; with none retired,
        // all three go.
        if (!retiredDungeon || dungeon->UserDungeonId != retiredDungeon->UserDungeonId)
            others.push_back(*dungeon);
    }
    _worldMapManager->PlayDisappearDungeons(others, true);
}

Task<> WorldMapResultAndDiscoveryController::DisappearDungeon(Dungeon dungeon) const {
    const auto menus = ui::GameUIManager::GetInstance()->HideForAWhile();
    const auto marker = _worldMapManager->GetDungeonPresenter(*dungeon);
    if (!marker) co_return;
    // A festival item takes the place of the dungeon's symbol first, so it is the item's model
    // that is seen to go.
    if (const auto item = _harvestFestivalGetter->GetEventItemModelName(*dungeon); !item.empty()) {
        marker->RemoveDungeonSymbol();
        co_await marker->SetupUpperModel({item}, _worldMapResourceSource);
    }
    // Not read again, but the handle keeps the camera's changed field of view until the animation
    // below is over.
    const auto zoom = _worldMapManager->WorldMapCameraController()->AutoReleaseFoV(20, 0);
    co_await marker->PlayDisappear(false);
}

Task<> WorldMapResultAndDiscoveryController::PostDisappearAndUpdateUserDungeons(
    CancellationToken token) const {
    // The same list serves the post and the marking, so a dungeon that turns to Disappear during
    // the post is not marked unposted.
    const auto dungeons = _userDungeons->GetDungeonsByStatus(data::EnumDungeonStatus::Disappear);
    if (dungeons.empty()) co_return;
    std::vector<std::string> ids;
    for (const auto& dungeon : dungeons) ids.push_back(dungeon->UserDungeonId);
    // The status changes only after the post has come back; if it throws, the dungeons stay listed
    // as Disappear.
    co_await _dungeonRemoteLogic->DungeonDisappearEndPost(std::move(ids), token);
    for (const auto& dungeon : dungeons) dungeon->SetStatus(data::EnumDungeonStatus::Deleted);
}

Task<> WorldMapResultAndDiscoveryController::TellSeaDangerLevel() const {
    const int level = data::UserManager::GetInstance()->Parameter.value().DifficultyLevel;
    const auto banner = _mstConst->GetValueString("SEA_DANGER_LEVEL_UP_DIALOG_BANNER_PATH");
    // Pads to two digits for the image path: 7 becomes 07, 12 stays 12.
    const auto twoDigits = (level < 10 ? "0" : "") + std::to_string(level);
    return _commonWireFrame->ToTutorialTipsLSizeDialog(
        {{.TitleText = Localization::Get("dlg_sea_danger_level_up_title_text", level),
          .PageNo = 1,
          .ImagePath = FormatLeniently(banner, twoDigits),
          .MessageText = Localization::Get("dlg_sea_danger_level_up_text", level)}});
}

}  // namespace game::scenes
