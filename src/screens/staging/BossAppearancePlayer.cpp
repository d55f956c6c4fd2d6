/*
 * Plays a boss's entrance, from his music to the point where the fight goes on. PlayBossAppearance
 * creates one Run, which Prepare fills with effects and camera holds and Show uses while the game
 * stands still and the motions of boss and camera play side by side. Events in the boss's
 * animation call the handlers, which work on the same Run; the one that ends the camera part also
 * makes SynchronizedCameraMove change from following to gliding back. EndRun releases what the Run
 * still holds, and LetFight makes up for the missing steps when the entrance fails.
 */
#include "screens/staging/BossAppearancePlayer.h"

#include <algorithm>

#include "assets/loader/ResourceLoader.h"
#include "battle/enemies/EnemyGroupController.h"
#include "battle/mapgen/MapGeneratorManager.h"
#include "battle/mapgen/MapManager.h"
#include "battle/parties/Party.h"
#include "framework/core/ServiceLocator.h"
#include "framework/math/Flags.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/EffectNames.h"
#include "framework/settings/ModelResources.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/Collider.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"
#include "ui/input/IGameInputService.h"

namespace game::screens {

using namespace battle;
using ui::EffectType;

namespace {

constexpr int c_bossPriority = 10;  // of his speed and his motion
constexpr float c_settling = 0.7f;  // of wanderers who leave, and of blows and skills just begun

// What blocks the way stands there for others, too.
void CreateColliderFromObstacle(const Ptr<NavMeshObstacle>& obstacle) {
    const auto source = obstacle->GetSceneObject();
    const auto wall = SceneObject::Create(BossAppearancePlayer::WallColliderObjName);
    wall->SetLayer(Layers::Navigation);
    // The parent is set without keeping the world position, so it has to come before SetPosition;
    // the other way round the wall would be moved off its place.
    wall->SetParent(source->Parent(), false);
    wall->GetTransform()->SetPosition(source->GetTransform()->Position());
    const auto collider = wall->AddComponent<BoxCollider>();
    collider->SetCenter(obstacle->Center());
    collider->SetSize(obstacle->Size());
}

}  // namespace

// The state of one entrance. It is shared by the coroutines, the event handlers and the final
// release, so it lives in a shared_ptr and not on one coroutine's stack.
struct BossAppearancePlayer::Run {
    Ptr<EnemyController> boss;
    Ptr<EnemyGroupController> group;
    Ptr<BattleCameraController> camera;
    bool isInorganicMatter = false;
    // Set by OnEndCameraEvent. It keeps LetFight from doing that step twice and tells
    // SynchronizedCameraMove to begin the way back.
    bool triggeredEndCameraEvent = false;
    ui::EffectInfoRef volume, radialBlur;  // may be none
    assets::ResourceContentRef<SceneObject> blockWall;
    AutoReleaseHandle partyHold, hideUpperWindow;
    // Released by OnEndCameraEvent, or by EndRun if the entrance ends earlier; setting an empty
    // handle to null again changes nothing.
    AutoReleaseHandle overrideTarget, activeTargetOffset, cameraControl;
};

Task<> BossAppearancePlayer::PlayBossAppearance(Ptr<EnemyController> boss, Ptr<EnemyGroupController> group,
                                                std::string bossBgm) {
    if (!boss) co_return;
    _param.BgmPlayer->PlayBgm(bossBgm);
    const auto run = std::make_shared<Run>();
    run->boss = boss;
    run->group = group;
    // Registered before anything is taken, so a Run that Prepare has filled only in part is
    // cleaned up too. As it is declared before the two handles below, it runs after they are
    // released.
    const auto end = OnRelease([this, run] { EndRun(*run); });
    _inGameMediator->SetAutoModeBossMode(true);
    run->partyHold = HoldParty();
    const auto directing =
        _inGameMediator->AutoReleaseBattleDirecting(InGameMediatorBattleDirectingType::BossAppear);
    const auto skills = _inGameMediator->AutoReleaseIgnoreSkillExecution();
    try {
        co_await Prepare(run);
        co_await Show(run);
    } catch (const OperationCanceledException&) {
        // A cancelled entrance skips LetFight, but EndRun still follows through the handle above.
        throw;
    } catch (...) {
        // By now the locals of Show are gone, its event listeners and the stopped game speed among
        // them, so no late animation event can repeat what LetFight does.
        LetFight(*run);
        throw;
    }
}

// Without his entrance he can be fought as well.
void BossAppearancePlayer::LetFight(Run& run) const {
    if (!run.triggeredEndCameraEvent) OnEndCameraEvent(run);
    if (run.boss) run.boss->DisposeAutoReleaseBossHiddenFlag();
}

// Without gauges and buttons, which would lie over the crew, and nobody leaps at him: whoever did when the
// fight stands still would hang in his face.
AutoReleaseHandle BossAppearancePlayer::HoldParty() const {
    // The holds are bound into one handle, so that EndRun frees the whole party with a single
    // assignment.
    std::vector<AutoReleaseHandle> holds{
        _param.UnderWindowPresenter->AutoReleaseHideUnderWindow(UnderWindowTrigger::In)};
    for (const auto& character : _inGameMediator->GetPlayerParty()->GetControllers()) {
        holds.push_back(character->AutoReleaseIgnoreDefaultBattleAction());
        if (const auto gauge = character->CharacterStatusUIPresenter())
            holds.push_back(gauge->GetSuspendDisplayHpGaugeObject());
    }
    return std::make_shared<AutoReleaseObjectBinder>(std::move(holds));
}

// Loads first and takes the camera afterwards, so the view stays with the fight while assets are
// still on their way.
Task<> BossAppearancePlayer::Prepare(RunRef run) {
    const auto effects = ui::EffectManager::GetInstance();
    run->camera = Cast<IBattleCameraMediator>(_param.BattlePresentationMediator)->BattleCameraController();
    run->camera->OffScrollLimit();
    run->hideUpperWindow =
        _param.UpperWindowPresenter->AutoReleaseHideUpperWindow(UpperWindowTrigger::BossIn);
    // Such a boss gets no volume and no screen effects, and Show picks another camera motion for
    // him.
    run->isInorganicMatter = run->boss->EnemyMaster().IsFlag_InorganicMatter();
    if (!run->isInorganicMatter)
        run->volume = co_await effects->PlayAttach(VolueResources::Volume_BossAppearance, ui::EffectTarget());
    run->radialBlur = co_await effects->Create(EffectType::None, EffectResources::Builtin_RadialBlur);
    run->blockWall =
        co_await assets::ResourceLoader::GetAsset<SceneObject>(ModelResources::Obj_BlockWall_base, _appTask);
    // Cancellation may have come during the loads; this stops before the camera is turned to the
    // boss.
    _appTask.ThrowIfCancellationRequested();
    run->overrideTarget = run->camera->AutoReleaseOverrideTarget(run->boss->ModelRoot());
    run->activeTargetOffset = run->camera->AutoReleaseActiveTargetOffset({});
    run->cameraControl = run->camera->AutoReleaseCameraControl_SetForBossAppearance();
    // What is still in the air would hang before his face as long as the fight stands still.
    co_await _appTask.DelaySecond(c_settling, TimeMode::GameTime);
}

Task<> BossAppearancePlayer::Show(RunRef run) {
    const auto& boss = run->boss;
    // Must not move up before the delay at the end of Prepare: that one counts game time, which
    // does not pass at speed 0.
    const auto speed = GameSceneManager::GetInstance()->AutoReleaseGameSpeed(0);
    const auto menuButton = _param.UpperWindowPresenter->AutoReleaseUninteractableMenuButton();
    const auto cards = _param.UnderWindowPresenter->AutoReleaseUninteractableUnderWindowButton();
    const auto input = ServiceLocator<ui::IGameInputService>::Instance()->AutoReleaseDisableControll();
    // His own layer at speed 1, so that his entrance plays although the game stands still.
    const auto bossSpeed =
        boss->AutoReleaseSpeedLayer(data::SpeedLayerParam::Create(1, 1, {}, c_bossPriority));
    const auto rotation = boss->AutoReleaseIgnoreMoveRotation();
    // OnceFunc lets a handler run a single time even if the motion sends its event again. The
    // returned handle has to be kept, as dropping it ends the listening. The handler's type is
    // left open because OnWallEvent takes a const Run and the others do not.
    const auto listen = [&](const char* event, auto handler) {
        return boss->AddAutoEventListener(
            {world::EventSubscribeType::SubType_Object_AnimationEvent, event},
            world::EventListenerHelper::OnceFunc([this, run, handler] { (this->*handler)(*run); }));
    };
    // The listeners stand before the motion starts, so an event in its first frames is not missed.
    const auto startCamera = listen("StartCameraEvent", &BossAppearancePlayer::OnStartCameraEvent);
    const auto endCamera = listen("EndCameraEvent", &BossAppearancePlayer::OnEndCameraEvent);
    const auto wall = listen("WallEvent", &BossAppearancePlayer::OnWallEvent);
    boss->GetTransform()->SetLocalRotation(Quaternion::Identity);

    {
        using A = AnimationParam;
        // Only the camera's motion depends on the kind of boss; he himself plays
        // AnimatorHash_BossAppear in both cases.
        const int cameraHash =
            run->isInorganicMatter ? A::AnimatorHash_BossAppear_InorganicMatter : A::AnimatorHash_BossAppear;
        const auto cameraMotion = run->camera->AutoReleaseMotionPresenter();
        const auto motion = boss->MotionPresenter();
        const auto motions = world::MotionPresenterHelper::Create(std::vector<world::PlayMotionInfo>{
            {A::AnimatorHash_BossAppear, 0}, {A::AnimatorHash_BossAppear, "Key Layer"}});
        // The handlers hang on events in this motion, so it has to go on even while the boss is
        // out of view.
        const auto always = motion->AutoReleaseAlwaysAnimate();
        std::vector<Task<>> shows;
        shows.push_back(cameraMotion.MotionPresenter->WaitPlayMotion(cameraHash));
        shows.push_back(motion->WaitPlayMotion(motions, 1, {}, c_bossPriority));
        shows.push_back(SynchronizedCameraMove(run, cameraMotion.MotionPresenter, cameraHash));
        // Goes on when the last of the three has ended, or stops with _appTask if that is
        // cancelled first.
        co_await wait::WithToken(wait::All(std::move(shows)), _appTask);
    }
    // The block above has already given back the camera's motion. The boss loses his hidden flag
    // before his group summons the others.
    boss->DisposeAutoReleaseBossHiddenFlag();
    run->group->BossAppearanceSummon(boss);
}

// Runs after success, failure and cancellation alike, so it takes no field for granted: effects
// may never have been created, and the boss may be gone.
void BossAppearancePlayer::EndRun(Run& run) const {
    run.hideUpperWindow = nullptr;
    if (run.radialBlur) run.radialBlur->Stop();
    if (run.volume) run.volume->Stop();
    run.overrideTarget = nullptr;
    run.activeTargetOffset = nullptr;
    run.cameraControl = nullptr;
    run.blockWall = nullptr;
    run.partyHold = nullptr;
    const auto motion = run.boss ? run.boss->MotionPresenter() : nullptr;
    if (motion) motion->PlayMotion(AnimationParam::AnimatorHash_Idle);
}

// ---- What the boss's animation calls

void BossAppearancePlayer::OnStartCameraEvent(Run& run) const {
    // Started without waiting, since an event handler is no coroutine and the steps below belong
    // to the same moment.
    AsyncFlow::Run(run.boss->IfNecessaryPlayShinyEffect(EffectType::None));
    if (!run.isInorganicMatter) {
        ui::EffectManager::GetInstance()->PlayTargetForget(EffectNames::Boss_AppearCamera,
                                                           ui::EffectTarget(run.camera->BattleCamera()));
        // Created ahead of time in Prepare, so that nothing has to load when the event comes.
        if (run.radialBlur) run.radialBlur->Play();
        if (run.volume) {
            run.volume->Play();
            const auto controller = run.volume->Main_Controller();
            const auto animator = controller ? controller->AnimationDriver() : nullptr;
            if (animator) animator->Play(AnimationParam::AnimatorHash_In);
        }
    }
    // The upper window returns now and not at the end, together with the boss's status.
    run.hideUpperWindow = nullptr;
    _param.BossStatusPresenter->EnemyStatus_Set(run.group, false);
}

void BossAppearancePlayer::OnEndCameraEvent(Run& run) const {
    _battleManagerNotification->OnEndBossBattleDemo(run.boss);
    // The camera's holds go while its motion may still be running; the rest of that motion is the
    // time SynchronizedCameraMove has for the way back.
    run.overrideTarget = nullptr;
    run.activeTargetOffset = nullptr;
    run.cameraControl = nullptr;
    // Counterpart of OffScrollLimit in Prepare. EndRun does not do this, which is why LetFight
    // calls this handler if the event never came.
    run.camera->OnScrollLimit();
    run.triggeredEndCameraEvent = true;
}

// It lands, and a wall closes the way back. Everybody can still enter: a boss that has leapt over it would be
// out of reach.
void BossAppearancePlayer::OnWallEvent(const Run& run) const {
    ui::PlaySystemSe("se_quake");
    const auto generator = MapGeneratorManager::GetInstance();
    Vector3 position, size;
    // Without the asset, the map or a place for the wall, only the sound is played and the
    // entrance goes on. Position and size are used only after TryGetBossWallPositionAndSize has
    // returned true.
    if (!run.blockWall || !run.blockWall->IsValid() || !generator || !generator->MapObject() ||
        !generator->TryGetBossWallPositionAndSize(position, size))
        return;
    const auto wall = run.blockWall->Instantiate(generator->MapObject());
    wall->GetTransform()->SetPosition(position);
    // The measures follow the wall's size. For (10, 4, 2) the collider height is 4, the z of the
    // size offset -3, and the two vectors passed below are (-5, 0, -2) and (10, 0, 2).
    CreateCreateWideNavMeshLinkParam param;
    param.ColliderHeight = size.y;
    param.ColliderSizeOffset = {0, 0.2f, -1.5f * size.z};
    param.DefaultArea = 1;
    param.LinkArea = NavMeshAreaName::WALKABLE;
    param.SetupObstacleFunc = CreateColliderFromObstacle;
    using enum CreateWideNavMeshLinkFlag;
    MapManager::GetInstance()->CreateWideNavMeshLink(
        wall, {-0.5f * size.x, 0, -size.z}, {size.x, 0, size.z}, 20, &param,
        WithFlags(WithFlags(CreateObstacle, SetLayer), AddNavMeshSource));
}

// The camera follows its own animation; once it is free, it glides back during the rest of it.
Task<> BossAppearancePlayer::SynchronizedCameraMove(RunRef run, Ptr<world::IMotionPresenter> cameraMotion,
                                                    int cameraAnimatorHash) {
    const auto state = [&] { return cameraMotion->GetCurrentMotionStateInfo(0, cameraAnimatorHash); };
    const auto isShowing = [&](const AnimatorStateInfo& info) {
        return info.shortNameHash == cameraAnimatorHash;
    };
    auto now = state();
    // The motion is started by a neighbouring task and may not show at once. The loop also ends if
    // the event comes first or the camera's motion is inactive, or it could wait for ever.
    while (!run->triggeredEndCameraEvent && cameraMotion->IsActive() && !isShowing(now)) {
        co_await _appTask.Yield();
        now = state();
    }
    float latest = now.normalizedTime;
    // Compares the present time with the highest one seen before: with latest at 0.9, a reading of
    // 0.1 means a new start and counts as the end.
    const auto isGoingOn = [&] {  // a motion that begins anew has ended
        return now.normalizedTime < 1 && cameraMotion->IsActive() && now.normalizedTime >= latest &&
               isShowing(now);
    };
    const auto next = [&] {
        // The old reading goes into latest before the new one replaces it; in the opposite order a
        // step back in time would be compared with itself and go unnoticed.
        latest = std::max(latest, now.normalizedTime);
        now = state();
    };
    while (!run->triggeredEndCameraEvent && isGoingOn()) {
        co_await _appTask.Yield();
        next();
    }

    const auto move = run->camera->AutoReleaseCameraMoveManual();
    // The glide is spread over what is left. If the event comes at 0.6, a reading of 0.8 gives
    // (0.8 - 0.6) / (1 - 0.6) = 0.5. If the motion has ended without the event, the loop below is
    // skipped.
    const float start = now.normalizedTime;
    while (isGoingOn()) {
        // The divisor cannot be 0: the first pass is entered only if the time, which is start
        // itself, is below 1.
        move.SetMoveRate(std::clamp((now.normalizedTime - start) / (1 - start), 0.0f, 1.0f));
        co_await _appTask.Yield();
        next();
    }
    // The last reading in the loop stays below 1; 0.97 after a start at 0.6 gives only 0.925. This
    // completes the move, also when the motion broke off or began anew.
    move.SetMoveRate(1);
}

}  // namespace game::screens
