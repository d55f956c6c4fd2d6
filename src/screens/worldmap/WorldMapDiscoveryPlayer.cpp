/*
 * Plays the discovery of a place on the map: the marker and a layout are loaded, then the camera
 * moves there, the clouds open, the place appears and a tap ends it. PreDoLoad must come before
 * PlayDiscovery, as it fills the layout, the marker and the dungeon that the latter plays. The
 * layout's animations set the moments and call back into the player to open clouds, show the
 * marker and zoom. One tap flag is shared by the waiting task and the camera zoom, so a single
 * touch ends both.
 */
#include "screens/worldmap/WorldMapDiscoveryPlayer.h"

#include "data/master/ProgressionAccessors.h"
#include "data/user/UserDungeons.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/BackButton.h"
#include "screens/routing/ICommonWireFrame.h"
#include "ui/audio/AudioPlayers.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/UILayers.h"
#include "ui/effects/Volumes.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/tutorial/TutorialTipsModelConverter.h"
#include "ui/viewkit/GameUIManager.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"

namespace game::screens {

// Who still plays it ends at the next touch, since the layout is known to have ended.
void WorldMapDiscoveryPlayer::Dispose() {
    // May be called repeatedly, since a destroyed layout counts as null.
    if (_layout) Destroy(_layout->GetSceneObject());
}

// Loading

Task<> WorldMapDiscoveryPlayer::PreDoLoad(world::UserDungeonRef dungeon, CancellationToken token) {
    if (!dungeon || dungeon->IsEmpty() || !_worldMapManager) co_return;
    // The registration may outlive the player, so it holds a Ptr that is checked before use.
    token.Register([self = Ptr<WorldMapDiscoveryPlayer>(this)] {
        if (self) self->Dispose();
    });
    // One that is remembered is played once.
    const bool isRemembered = std::exchange(dungeon->IsRemember, false);
    co_await Prepare(co_await (isRemembered ? _worldMapManager->SetupQuestForRemember(dungeon, token)
                                            : _worldMapManager->SetupQuestForDiscovery(dungeon, token)));
    // The token may have ended before the layout existed, when the registered Dispose found
    // nothing to destroy.
    if (token.IsCancellationRequested()) Dispose();
}

Task<> WorldMapDiscoveryPlayer::Prepare(world::SetupQuestResult result) {
    const auto marker = result.CreatedDungeonController;
    // Leaves the marker and the layout empty, by which PlayDiscovery knows that there is nothing
    // to play.
    if (!result.IsSuccess || !marker || !marker->UserDungeon()) co_return;
    _dungeonPresenter = marker;
    _currentDungeon = marker->UserDungeon();
    if (_currentDungeon->IsQuest()) marker->SetActive(false);  // until it is discovered
    if (!co_await LoadLayout(result.HideCloudControllers)) Dispose();
}

Task<bool> WorldMapDiscoveryPlayer::LoadLayout(world::CloudList clouds) {
    const auto layout = co_await UILayoutWorldMapDiscovery::Create(_uiLayerRoot->CanvasRoot());
    if (!layout) co_return false;
    _layout = layout;
    // Without a dungeon the options are those of a main one. A search quest under two clouds gets
    // only IsWaitHideCloud, another quest only IsShowRankEffect, and a main dungeon only
    // IsShowMedalIcon.
    const bool isMain = !_currentDungeon || _currentDungeon->IsMainDungeon();
    const bool isSearch = _currentDungeon && _currentDungeon->IsSearchQuest();
    const bool isReady = layout->Init(VolumeSettings::Current<ui::RadialBlurVolume>(),
                                      {.IsWaitHideCloud = isSearch && !clouds.empty(),
                                       .IsShowRankEffect = !isMain && !isSearch,
                                       .IsShowMedalIcon = isMain});
    if (!isReady) co_return false;
    if (_currentDungeon) Describe(*_currentDungeon);

    // The callbacks belong to the layout and hold the player as a checked Ptr rather than a bare
    // this, as the two may end at different times.
    const Ptr<WorldMapDiscoveryPlayer> self = this;
    layout->OnHideCloud = [self, clouds] { return self ? self->OpenClouds(clouds) : Task<>(); };
    layout->OnShowDungeon = [self] {
        if (self && self->_dungeonPresenter)
            AsyncFlow::Run(self->_dungeonPresenter->DoDungeonAppearEffectSequence(false));
    };
    layout->OnZoomCamera = [self](float zoomSecond, float fov) {
        if (self) AsyncFlow::Run(self->ZoomCamera(zoomSecond, fov));
    };
    co_return true;
}

void WorldMapDiscoveryPlayer::Describe(const data::UserDungeon& dungeon) {
    _layout->SetName(Localization::Get("mes_discovery_stage_name", dungeon.GetLocalizeText()));
    // A main dungeon passes 0 for the investigation, so it shows the stars of its rank: rank 3
    // gives SetRank(3, 0).
    _layout->SetRank(dungeon.Rank, dungeon.IsMainDungeon() ? 0 : dungeon.ShowGlassesCount);
    _layout->SetVisibleIcon(dungeon.IsMainDungeon()   ? DiscoveryEffectType::Dungeon
                            : dungeon.IsSearchQuest() ? DiscoveryEffectType::SearchQuest
                                                      : DiscoveryEffectType::Quest);
}

// Playing

Task<> WorldMapDiscoveryPlayer::PlayDiscovery() {
    // Declared first and so released last: the layout is destroyed on every way out, a
    // cancellation included, but not before ExplainRaid has used its token.
    const auto end = OnRelease([this] { Dispose(); });
    // _currentDungeon needs no check of its own, since Prepare sets it together with the marker.
    if (!_layout || !_dungeonPresenter) co_return;
    const auto menus = ui::GameUIManager::GetInstance()->HideForAWhile();
    {
        // The tap area and the hold on the back button end with this block, before the raid lesson
        // opens its dialog. The menus stay hidden until after the lesson.
        const auto tapArea = _layout->ScreenButton()->AutoReleaseShow();
        const BackButtonHold backButton;
        co_await _layout->PlayInAnim();
        co_await _worldMapManager->PlayCameraMoveDungeon(*_currentDungeon,
                                                         WorldMapDiscoveryDef::CameraMoveSecond);
        co_await PlayEffect();
        co_await _layout->PlayOutAnim();
        // The marker may have gone while the animations were running.
        if (_dungeonPresenter) _dungeonPresenter->StartShowUI();
    }
    co_await ExplainRaid();
}

Task<> WorldMapDiscoveryPlayer::PlayEffect() {
    // Comes before the jingle, so the background music plays on during the lottery and stops only
    // for the reveal.
    co_await _layout->PlayRankLotteryEffect(_currentDungeon->Rank);
    _jinglePlayer->PlayJingle("Audio/BGM/jingle_discovery_01");
    const auto jingle = OnRelease([player = Ptr<ui::IJinglePlayer>(_jinglePlayer)] {
        if (player) player->StopJingle();
    });
    const auto silence = _bgmPlayer->DisposableStopBgm();
    co_await _layout->PlayDiscovery();
    co_await WaitForTap();
}

// Taps count from now on.
Task<> WorldMapDiscoveryPlayer::WaitForTap() {
    const auto layout = _layout;
    // _isTap is not set back, so a second play with the same player would end here at once.
    layout->ScreenButton()->AddTouchListener([self = Ptr<WorldMapDiscoveryPlayer>(this)] {
        if (self) self->_isTap = true;
    });
    co_await layout->GetAppTask().WaitUntil([this] { return _isTap; });
}

// The camera goes back after the tap.
Task<> WorldMapDiscoveryPlayer::ZoomCamera(float zoomSecond, float fov) {
    // The handle holds the field of view for as long as this task waits. If the layout goes first,
    // the wait ends and the handle is released as well.
    const auto zoom = _worldMapManager->WorldMapCameraController()->AutoReleaseFoV(fov, zoomSecond);
    co_await _layout->GetAppTask().WaitUntil([this] { return _isTap; });
}

Task<> WorldMapDiscoveryPlayer::DiscoveryEffectOnlyOpenCloud(std::string target, Vector3 cloudPos,
                                                             std::function<void()> onInvalidCloud,
                                                             CancellationToken token) {
    const auto end = OnRelease([this] { Dispose(); });
    Dispose();  // a place may have been loaded that has to wait now
    // The caller still gets his one call when there is no layout, since it is he who opens the
    // clouds.
    if (!co_await LoadLayout({})) co_return onInvalidCloud();
    const auto menus = ui::GameUIManager::GetInstance()->HideForAWhile();
    const auto tapArea = _layout->ScreenButton()->AutoReleaseShow();
    const BackButtonHold backButton;
    _layout->SetName(Localization::Get("mes_discovery_stage_name", target));
    _layout->SetVisibleIcon(DiscoveryEffectType::None);
    _layout->HideRank();
    co_await _layout->PlayInAnim();
    co_await _worldMapManager->PlayCameraMoveDungeon(cloudPos, WorldMapDiscoveryDef::CameraMoveSecond);
    co_await _layout->WaitForEffect();
    co_await _layout->PlayCameraZoom(token);
    // Comes before PlayDiscovery, so that the caller can open his clouds before OpenClouds looks
    // for uncovered places.
    onInvalidCloud();
    co_await _layout->PlayDiscovery();
    co_await WaitForTap();
    co_await _layout->PlayOutAnim();
    if (_dungeonPresenter) _dungeonPresenter->StartShowUI();
}

// Clouds

// Without any of its own, too: the caller may have opened some, or a battle.
Task<> WorldMapDiscoveryPlayer::OpenClouds(world::CloudList clouds) {
    std::vector<Task<>> openings;
    for (const auto& cloud : clouds) openings.push_back(_cloudManager->InvalidCloud(cloud, true));
    ui::PlaySystemSe("world_survey_release_02");
    co_await wait::All(std::move(openings));
    co_await ShowUncoveredDungeons();
}

// One after the other. The discovered place has an appearance of its own.
Task<> WorldMapDiscoveryPlayer::ShowUncoveredDungeons() {
    // Brings the markers up to date before they are asked for one by one below.
    co_await _worldMapManager->UpdateUserDungeonsView();
    _worldMapManager->StopNoUnderCloudLightpillar();
    for (const auto& dungeon : _userDungeons->GetAllDungeons()) {
        if (!dungeon->IsFixedPosition() || !dungeon->IsPlayable()) continue;
        const auto marker = _worldMapManager->GetDungeonPresenter(*dungeon);
        // Left out are places without a marker, the discovered one, those already shown and those
        // still under a cloud.
        if (!marker || marker == _dungeonPresenter || marker->IsActive() ||
            _cloudManager->IsValidCloud(marker->Transform()->Position()))
            continue;
        marker->SetActive(true);
        co_await marker->DoDungeonAppearEffectSequence(true);
    }
}

// Lessons

Task<> WorldMapDiscoveryPlayer::ExplainRaid() {
    if (!_currentDungeon->IsRaidQuest() || !_tutorialFreeTrigger->IsActiveRaid()) co_return;
    const auto pages =
        _mstTutorialTips->GetAllPageOfTargetTutorial(data::EnumTutorialType::TutorialFree, "5");
    co_await _commonWireFrame->ToTutorialTipsLLSizeDialog(ui::TutorialTipsModelConverter::ConvertList(pages));
    // Marked as done only after the dialog's task, so a lesson that is broken off there doesn't
    // count.
    co_await _tutorialFreeSetter->CompleteFreeTutorial(data::EnumTutorialFree::Raid, false,
                                                       _layout->GetCancellationToken());
}

}  // namespace game::screens
