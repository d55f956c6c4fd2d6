/*
 * Stages a death as a timed row of steps: hold the camera, turn the fallen one to face it, slow
 * the game, then let the fall, the colour and the dead-end calls follow. Holds are handles kept in
 * local variables, so they are released however the coroutine ends. The fall, the drop and the
 * zoom run beside the main row, and a shared Death record tells it when the fall and zoom are
 * done. TellDeadEnd comes before OnDeadEnd in both stagings.
 */
#include "assets/loader/ResourceLoader.h"
#include "battle/enemies/EnemyGroupController.h"
#include "battle/field/EventItemDropPlayer.h"
#include "battle/field/FieldItem.h"
#include "battle/units/BattleManager.h"
#include "framework/core/ServiceLocator.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/EffectNames.h"
#include "framework/settings/ModelResources.h"
#include "screens/staging/BattleDirectionPresenter.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/UILayers.h"
#include "ui/effects/EffectManager.h"
#include "ui/input/IGameInputService.h"

// How a boss falls and leaves what it had, and how the last one of a duel does.
namespace game::screens {

using namespace battle;
using ui::EffectType;

namespace {

constexpr const char* c_bossDeathEffect = "Boss_Death_000";
constexpr CameraShakeTimeEasingParam c_shakeEasing{.LoopTime = 0.05f};
constexpr auto c_impact = CameraShakeParam::Create_TimeEasing(c_shakeEasing, {0, 2.5f, 0}, 0.25f);
// Used by Extinguish alone, so a boss of inorganic matter falls without it.
constexpr auto c_extinction = CameraShakeParam::Create_TimeEasing(c_shakeEasing, {0.15f, 0.15f, 0}, 1.4f);

void PlaySe(ui::SystemSeCue cue) { ui::PlaySystemSe(std::string(EnumText(cue))); }

void ShowDeadColor(const BaseCharacterController& character) {
    if (const auto motion = character.MotionPresenter())
        motion->SetMotionTrigger(AnimationParam::TriggerHash_DeadColor);
}

// Of these fighters only the stagings tell that they are dead.
void TellDeadEnd(BaseCharacterController& character) {
    character.CallEventListener({world::EventSubscribeType::Character_DeadEnd, {}}, character.LastKiller);
}

}  // namespace

// Whatever is still running when the staging ends leaves the camera alone.
struct BattleDirectionPresenter::Death {
    Ptr<BattleCameraController> camera;
    AutoReleaseHandle cameraControl, cameraMove;
    // Raised by Extinguish and lowered when the camera reports that it is far. The boss's staging
    // waits for that.
    bool isZoomingOut = false;  // or will do so
    // Set when Fall ends, also when there was no motion to play.
    bool hasFallen = false;
    // Read after a wait by tasks that may outlast the staging, before they take hold of the
    // camera.
    bool isOver = false;

    void End() {
        // Raised before the handles go, so a callback set off by their release would find the
        // staging over and take no new one.
        isOver = true;
        cameraControl = nullptr;
        cameraMove = nullptr;
    }
};

// Whoever falls in the middle of a leap is back at his place, where the camera looks, and shows it his face.
// His attack lets go of him in the next frame.
Task<> BattleDirectionPresenter::EndLeap(Ptr<BaseCharacterController> character) {
    co_await GetAppTask().Yield();
    // He may have gone during the wait, so he is checked again before each use.
    if (character) character->GetTransform()->SetRotation(Quaternion::LookRotation(Vector3::Back));
    if (const auto motion = character ? character->MotionPresenter() : nullptr)
        motion->PlayMotion(AnimationParam::AnimatorHash_Idle, std::nullopt, 0, {});
}

// The picture stands still for a moment, and then the fight nearly does.
Task<> BattleDirectionPresenter::SlowDown(CancellationToken token) {
    co_await GetAppTask().DelaySecond(0.2f, token);
    // Held to the end of this coroutine, so it covers the second wait only. The speed is given
    // back before the caller goes on.
    const auto speed = GameSceneManager::GetInstance()->AutoReleaseGameSpeed(0.1f);
    co_await GetAppTask().DelaySecond(1.5f, token);
}

Task<> BattleDirectionPresenter::Fall(Ptr<BaseCharacterController> character, std::shared_ptr<Death> death) {
    // Runs when the coroutine ends: after the motion, at once if there is no presenter, or when it
    // is cut short. Without it the stagings could wait for hasFallen forever.
    const auto end = OnRelease([death] { death->hasFallen = true; });
    if (const auto motion = character->MotionPresenter())
        co_await motion->WaitPlayMotion(AnimationParam::AnimatorHash_DropDead, std::nullopt, 0, 1, {}, {});
}

// ---- Bosses

Task<> BattleDirectionPresenter::PlayBossDeadStart(Ptr<EnemyController> boss, std::function<void()> endAction,
                                                   CancellationToken token) {
    const auto task = GetAppTask();
    const auto ending = BeginEnding();
    const auto death = std::make_shared<Death>();
    // Marks the record as over however the staging ends. Locals go in reverse order, so the
    // handles taken below are released before this runs.
    const auto endDeath = OnRelease([death] { death->End(); });
    QuitBattleUI();
    _inGameMediator->KillAllNormalEnemy();
    const auto camera = death->camera = Camera();

    // This and the next holds are never read again, but each needs its name: an unnamed handle
    // would be released at the end of its own statement.
    const auto directing =
        _inGameMediator->AutoReleaseBattleDirecting(InGameMediatorBattleDirectingType::BossDefeated);
    const auto skills = _inGameMediator->AutoReleaseIgnoreSkillExecution();
    const auto taps = _tapGuard->CanvasTapGuard();
    const auto input = ServiceLocator<ui::IGameInputService>::Instance()->AutoReleaseDisableControll();
    const auto target = camera->AutoReleaseOverrideTarget(boss->ModelRoot());              // where he is seen
    const auto offset = camera->AutoReleaseActiveTargetOffset(ArrangePlayerCameraOffset);  // in the middle
    PlaySe(ui::SystemSeCue::ing_en_boss_down);
    death->cameraControl = camera->AutoReleaseCameraControl_SetForBossDead();
    const bool isInorganic = boss->EnemyMaster().IsFlag_InorganicMatter();
    // Such a boss breaks at once and skips Extinguish. So isZoomingOut stays false for him and the
    // later wait is for the fall alone.
    if (isInorganic) boss->PlayBreakEffectAndClearAlpha();
    camera->SetShake(c_impact, true);
    // Taken before EndLeap sets his rotation, and held to the end.
    const auto rotation = boss->AutoReleaseIgnoreMoveRotation();
    co_await EndLeap(boss);
    co_await SlowDown(token);

    // Read once, before he falls. The drop, the children's escape, the player's place and the
    // smoke then share one spot, even if the body moves.
    const auto basePosition = boss->ModelRoot()->Position();
    const auto drop = boss->UserStageDrop();
    if (!isInorganic) co_await Extinguish(boss, death, token);
    // Started without waiting, as is the drop. PlayDrop waits for the fall motion by itself, so
    // the timed steps below go on meanwhile.
    AsyncFlow::Run(Fall(boss, death));
    AsyncFlow::Run(PlayDrop(boss, drop, basePosition));
    co_await task.DelaySecond(DeadColorWaitSec, TimeMode::GameTime, token);
    ShowDeadColor(*boss);
    co_await task.DelaySecond(CharacterDeadEndWaitSec, TimeMode::GameTime, token);
    TellDeadEnd(*boss);
    // The fall and the zoom take their own time, and either may be the later one. Only when both
    // are done may the body vanish.
    co_await task.FastWaitUntil([&] { return death->hasFallen && !death->isZoomingOut; }, token);
    // For an inorganic boss the break effect at the start has seen to this.
    if (!isInorganic) boss->ClearAlpha();

    AsyncFlow::Run(boss->ChildrenEscapeFromMap(basePosition));
    // Comes after the fall and the zoom, but before the smoke, the last waits and OnDeadEnd. It
    // doesn't mark the end of the staging.
    if (endAction) endAction();
    AsyncFlow::Run(ArrangePlayer(basePosition, token));
    co_await task.DelaySecond(0.65f, TimeMode::GameTime, token);
    // Starts 0.65 seconds of game time after the player begins to be arranged, and only if the
    // drop names a cube model.
    if (drop && !drop->EffectCubeModelName().empty()) co_await BlowSmoke(boss, basePosition, token);
    co_await task.DelaySecond(2, TimeMode::GameTime, token);
    boss->OnDeadEnd();
}

Task<> BattleDirectionPresenter::Extinguish(Ptr<EnemyController> boss, std::shared_ptr<Death> death,
                                            CancellationToken token) {
    // Raised here and not in ZoomOut, which begins with a wait. Otherwise the boss's staging could
    // find it false while the zoom is still to come.
    death->isZoomingOut = true;
    co_await ui::EffectManager::GetInstance()->PlayTarget(c_bossDeathEffect, ui::EffectTarget(boss),
                                                          std::nullopt, token);
    PlaySe(ui::SystemSeCue::ing_en_boss_extinction);
    death->camera->SetShake(c_extinction, true);
    AsyncFlow::Run(ZoomOut(death, token));
}

Task<> BattleDirectionPresenter::ZoomOut(std::shared_ptr<Death> death, CancellationToken token) {
    co_await GetAppTask().DelaySecond(DeadColorWaitSec, token);
    // The staging may have ended during the wait. A control taken now would seize a camera that
    // has already been given back.
    if (death->isOver) co_return;
    // The record owns the camera control, which may keep this callback. A strong pointer here
    // could make the two hold each other, so that neither is freed.
    const auto onFar = [held = std::weak_ptr(death)] {
        const auto death = held.lock();
        if (!death || death->isOver) return;
        // The hold is taken before the flag falls, so the staging goes on only with it in place.
        death->cameraMove = death->camera->AutoReleaseCameraMoveManual().Handle;
        death->isZoomingOut = false;
    };
    // The old control is released first. Assigning at once would take the new one before the old
    // one goes, and that release could then undo it.
    death->cameraControl = nullptr;
    death->cameraControl = death->camera->AutoReleaseCameraControl_SetForBossDeadZoomOut({}, onFar);
}

Task<> BattleDirectionPresenter::BlowSmoke(Ptr<EnemyController> boss, Vector3 position,
                                           CancellationToken token) {
    // The alias of the boss's field element goes into the effect's path, so the smoke suits the
    // element.
    const auto element =
        ui::EffectSetupParam::Create_PathFormat({ElementResources::GetElementAlias(boss->FieldElement())});
    const auto smoke = co_await ui::EffectManager::GetInstance()->Play(
        EffectType::Game, EffectNames::Field_Smoke, position, {}, element, token);
    if (!smoke) co_return;
    smoke->NodeAction([](SceneObject& node) {
        node.Each([](SceneObject& each) { each.GetTransform()->SetLocalScale(Vector3::One); });
    });
}

// ---- What a boss had

Task<> BattleDirectionPresenter::PlayDrop(Ptr<EnemyController> boss, std::optional<data::UserStageDrop> drop,
                                          Vector3 position) {
    const std::string own = drop ? drop->BossDropEffectName() : std::string();
    // Without a drop, or with one that names no effect, the common effect steps in.
    const std::string effectName = own.empty() ? EffectNames::BossDrop_Common : own;
    if (const auto motion = boss->MotionPresenter()) {
        // The time limit goes by the effect and not by the drop, so a drop that names the common
        // effect itself gets the limit for smoke too.
        const bool isCommon = effectName == EffectNames::BossDrop_Common;
        co_await motion->WaitMotionCompletionWithTimeout(
            AnimationParam::AnimatorHash_DropDead,
            isCommon ? DeadFinishFastSecForSmoke : DeadFinishFastSecForCube);
    }
    const auto effects = ui::EffectManager::GetInstance();
    co_await effects->Play(EffectType::Game, effectName, position);
    if (!drop) co_return;
    // An item ends here as a fountain, even if the drop names a cube model as well.
    if (drop->IsItem()) co_return co_await PlayItemFountain(*drop->UserItem(), position);

    const auto cubeName = drop->EffectCubeModelName();
    if (cubeName.empty()) co_return;
    const auto cube =
        co_await effects->Play(EffectType::Game, cubeName, position, GameConfigParam::ModelDefaultRotation);
    // The effect, its node or its animator may be missing. Then the cube isn't animated, but the
    // sound still plays.
    const auto node = cube ? cube->Main_Node() : nullptr;
    const auto animator = node ? node->GetComponentInChildren<Animator>() : nullptr;
    if (animator) animator->Play(AnimationParam::AnimatorHash_DeadCube_Boss);
    PlaySe(ui::SystemSeCue::ing_cube_drop);
}

Task<> BattleDirectionPresenter::PlayItemFountain(data::UserItem item, Vector3 position) {
    constexpr int c_mostPieces = 10;
    if (item.ItemNum < 1) co_return;
    const auto model = co_await assets::ResourceLoader::GetAsset<SceneObject>(
        ModelResources::ItemsPath + item.MasterData().ModelName, GetCancellationToken());
    const auto original = model ? model->Instantiate() : nullptr;
    const auto end = OnRelease([original] { Destroy(original); });  // the fountain has pieces of its own
    const auto piece = original ? original->GetComponent<FieldItemController>() : nullptr;
    if (!piece) co_return;
    // Serves only as the piece to copy from, so it isn't shown. It has to live until Play below
    // has returned, because the setup step hands it to the fountain.
    original->SetActive(false);
    // Limits what is seen, not what is received: 3 items give 3 pieces, 250 give 10.
    const int amount = std::min(int(item.ItemNum), c_mostPieces);
    // Passed to Play as a setup step, because the fountain's player sits inside an effect that
    // doesn't exist yet.
    const auto fill = [piece, amount](const ui::EffectSetupParam::PreSetupParam& param) {
        const auto fountain =
            param.EffectController->Node()->GetComponentInChildren<EventItemDropPlayer>(true);
        if (!fountain) return;
        fountain->Initialize(piece, amount, ServiceLocator<ui::ISystemSePlayer>::Instance(),
                             ui::EffectManager::GetInstance());
    };
    co_await ui::EffectManager::GetInstance()->Play(EffectType::Game, EffectNames::Item_CoinMultiple,
                                                    position + Vector3(0, 2, 0), {},
                                                    ui::EffectSetupParam::Create_PreSetupFunc(fill));
}

// ---- Duels

Task<> BattleDirectionPresenter::PlayLastStandCharacterDeadStart(Ptr<UserCharacterController> character) {
    if (!character) co_return;
    const auto task = GetAppTask();
    const auto camera = Camera();
    const auto death = std::make_shared<Death>();
    // Filled late but declared ahead of the other camera handles, so it is released after them.
    AutoReleaseHandle zoomOut;
    const auto target = camera->AutoReleaseOverrideTarget(character->ModelRoot());
    const auto offset = camera->AutoReleaseActiveTargetOffset(ArrangePlayerCameraOffset);
    const auto control = camera->AutoReleaseCameraControl_SetForBossDead();
    camera->SetShake(c_impact, true);
    const auto rotation = character->AutoReleaseIgnoreMoveRotation();
    co_await EndLeap(character);
    co_await SlowDown(task);

    // Runs beside the timed steps below, which don't wait for the motion until the end.
    AsyncFlow::Run(Fall(character, death));
    co_await task.DelaySecond(DeadColorWaitSec);
    ShowDeadColor(*character);
    co_await task.DelaySecond(CharacterDeadEndWaitSec);
    // The effect appears at this bone of the model, where the body is at that moment, and not at
    // its root.
    const auto middle =
        character->CharacterModelSetting()->GetBone(ui::CharacterModelSetting::Locator::Effect);
    co_await ui::EffectManager::GetInstance()->Play(EffectType::Game, EffectNames::Player_Dead,
                                                    middle->Position());
    TellDeadEnd(*character);
    zoomOut = camera->AutoReleaseCameraControl_SetForBossDeadZoomOut();
    // Waits for the fall alone: the zoom above gets no callback, so nothing tells when it is done.
    co_await task.FastWaitUntil([&] { return death->hasFallen; });
    character->ClearAlpha();
    character->OnDeadEnd();
    // Called while the camera handles are still held; they go after it, when the function ends.
    camera->SetStop();
}

}  // namespace game::screens
