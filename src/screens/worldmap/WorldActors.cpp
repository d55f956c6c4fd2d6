/*
 * Lets stories move actors about the map: a list finds them by id, and each actor turns, walks or
 * plays motions and then calls back. Turning is split between two paths that share one smooth
 * rotation: SetRotation sets the target, UpdateByFrame moves the body towards it, and Turn watches
 * until it is reached. So a turn gets on only while the list is updated each frame. Motions and
 * walks run as tasks of their own and don't depend on that update.
 */
#include "screens/worldmap/WorldActors.h"

#include <algorithm>

#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/task/Time.h"
#include "screens/staging/ObjectMotionPresenter.h"
#include "world/manager/IWorldMapRoot.h"

namespace game::screens {

using world::IWorldActor;

// The list

void WorldActorPresenter::Add(Ptr<IWorldActor> worldActor) {
    _worldActors.push_back(Ref<IWorldActor>::Share(worldActor));
}

void WorldActorPresenter::AddNpc(Ptr<world::WorldMapNpcController> npc) {
    const auto actor = New<WorldMapNpcPresenter>(std::move(npc), _npcTrigger);
    Add(actor);
}

Ptr<IWorldActor> WorldActorPresenter::Get(const std::string& actorId) {
    const auto found =
        std::ranges::find(_worldActors, actorId, [](const auto& actor) { return actor->ActorId(); });
    return found == _worldActors.end() ? nullptr : Ptr<IWorldActor>(*found);
}

void WorldActorPresenter::Delete(const std::string& id) {
    const auto actor = Get(id);
    if (!actor) return;
    actor->Delete();
    // Compares the object, not the id, so another actor with the same id stays and is what Get
    // finds next.
    std::erase(_worldActors, actor);
}

void WorldActorPresenter::UpdateByFrame() {
    // Goes by index and asks for the size each time, since an update may add an actor, and a
    // vector that grows invalidates its iterators.
    for (size_t i = 0; i < _worldActors.size(); ++i) _worldActors[i]->UpdateByFrame();
}

void WorldActorPresenter::CreateNPC(const std::string& actorId, const std::string& address,
                                    const Vector3& pos, std::function<void(Ptr<IWorldActor>)> onComplete) {
    AsyncFlow::Run(LoadNpc(actorId, address, pos, std::move(onComplete)));
}

Task<> WorldActorPresenter::LoadNpc(std::string actorId, std::string address, Vector3 pos,
                                    std::function<void(Ptr<IWorldActor>)> onComplete) {
    const auto npc =
        co_await world::WorldMapNpcControllerFactory::Create(_worldMapRoot->WorldMapRoot(), address);
    npc->Setup(actorId, "");
    const auto actor = New<WorldMapNpcPresenter>(npc, _npcTrigger);
    actor->SetPosition(pos);
    // Listed before the callback runs, so that onComplete can already find the actor by its id.
    Add(actor);
    if (onComplete) onComplete(actor);
}

// Turning

Vector3 MovingActor::Position() const {
    if (const auto body = Body()) _lastPlace = body->GetTransform()->Position();
    return _lastPlace;
}

void MovingActor::SetRotation(const Vector3& rotation, float speed, Action onComplete) {
    _smoothRotation.SetRotationSpeed(speed);
    _smoothRotation.SetTargetRotation(Quaternion::Euler(rotation));
    AsyncFlow::Run(Turn(std::move(onComplete)));
}

Task<> MovingActor::Turn(Action onComplete) {
    // Waits at least one frame, so onComplete doesn't run inside SetRotation. A second SetRotation
    // replaces the target that the first Turn is watching, and both then complete at the new one.
    do {
        co_await wait::Yield();
        if (!Body()) co_return;
    } while (!_smoothRotation.IsRotationCompleted());
    if (onComplete) onComplete();
}

void MovingActor::LookAtCamera(float speed, Action onComplete) {
    const auto body = Body();
    const auto camera = Camera::Main();
    if (!body || !camera) return;
    const Vector3 direction = camera->GetTransform()->Position() - Position();
    // Keeps only the turn about the vertical axis, so that the body stays upright however high the
    // camera is.
    const float heading = Quaternion::LookRotation(direction).EulerAngles().y;
    SetRotation({0, heading, 0}, speed, std::move(onComplete));
}

void MovingActor::UpdateByFrame() {
    const auto body = Body();
    if (!body) return;
    _smoothRotation.UpdateByFrame();
    // Written at every update, even when no turn is going on, so a rotation that others give the
    // body lasts only until the next one.
    body->GetTransform()->SetRotation(_smoothRotation.GetCurrentRotation());
}

// Motions

static Ptr<world::IMotionPresenter> MotionsOf(const Ptr<SceneObject>& figure) {
    return figure->GetOrAddComponent<CharacterMotionPresenter>();
}

void MovingActor::PlayMotion(int32_t motionHash, Action onComplete) {
    if (Figure()) AsyncFlow::Run(Play(motionHash, std::move(onComplete)));
}

Task<> MovingActor::Play(int32_t motionHash, Action onComplete) {
    co_await PlayOnce(motionHash);
    if (onComplete) onComplete();
}

void MovingActor::PlayMotionLoop(int32_t motionHash) {
    if (!Figure()) return;
    const auto isWanted = std::make_shared<bool>(true);
    // Replacing the handle releases the old one, which clears the flag of the earlier loop; that
    // loop ends after its current motion. Each loop has its own flag, so a new start can't revive
    // an old loop.
    _motionLoop = OnRelease([isWanted] { *isWanted = false; });
    AsyncFlow::Run(Repeat(motionHash, isWanted));
}

Task<> MovingActor::Repeat(int32_t motionHash, std::shared_ptr<const bool> isWanted) {
    while (*isWanted) {
        // The frame number tells whether the motion took any time. One that ends at once would
        // otherwise keep this loop going within a single frame and hang the game.
        const auto frame = Time::FrameCount();
        co_await PlayOnce(motionHash);
        if (Time::FrameCount() == frame) co_await wait::Yield();  // there is no such motion
    }
    if (const auto figure = Figure()) MotionsOf(figure)->ResetMotionTrigger(motionHash);
}

Task<> MovingActor::PlayOnce(int32_t motionHash) {
    const auto figure = Figure();
    if (!figure) throw OperationCanceledException();
    co_await MotionsOf(figure)->WaitPlayMotion(motionHash);
    // The figure may have been destroyed during the wait. Throwing keeps Play from calling
    // onComplete and Repeat from going on.
    if (!figure) throw OperationCanceledException();
}

// People

WorldMapNpcPresenter::WorldMapNpcPresenter(Ptr<world::WorldMapNpcController> npc, Ptr<INpcTrigger> npcTrigger)
    : MovingActor(npc->GetSceneObject()), _npc(std::move(npc)), _npcTrigger(std::move(npcTrigger)) {
    _npc->SetTriggerDelegate(this);
}

void WorldMapNpcPresenter::OnTrigger() {
    if (_npcTrigger) _npcTrigger->OnTrigger(this);
}

void WorldMapNpcPresenter::SetPosition(const Vector3& pos) { _npc->GetTransform()->SetPosition(pos); }

ui::EffectTarget WorldMapNpcPresenter::EffectTarget() const {
    return ui::EffectTarget(_npc, _npc->GetSceneObject()->GetOrAddComponent<ui::ModelSetting>());
}

void WorldMapNpcPresenter::SetVisible(bool isVisible) {
    for (const auto& renderer : _npc->GetSceneObject()->GetComponentsInChildren<Renderer>(true))
        renderer->SetEnabled(isVisible);
}

void WorldMapNpcPresenter::Delete() {
    if (_npc) Destroy(_npc->GetSceneObject());
}

void WorldMapNpcPresenter::SetMove(const Vector3& srcValue, const Vector3& desValue, float duration,
                                   Action completion) {
    SetPosition(srcValue);
    // Ends a walk that is still going, which would otherwise keep setting the position against the
    // new one.
    _move.Cancel();
    if (duration > 0) {
        AsyncFlow::CancellableTaskRun(
            _move,
            [this, srcValue, desValue, duration,
             completion = std::move(completion)](CancellationToken token) {
                return Move(srcValue, desValue, duration, completion, std::move(token));
            },
            _npc->GetCancellationToken());
        return;
    }
    SetPosition(desValue);
    if (completion) completion();
}

Task<> WorldMapNpcPresenter::Move(Vector3 from, Vector3 to, float seconds, Action onComplete,
                                  CancellationToken token) {
    // Progress 0.25 on a way from x = 0 to x = 8 puts the person at x = 2. The lambda may refer to
    // from and to, since they live in this task until it ends.
    co_await _npc->GetAppTask().ActionForSeconds(
        seconds, [&](float progress) { SetPosition(Vector3::Lerp(from, to, progress)); }, token);
    if (onComplete) onComplete();
}

// The ship

void ShipActorPresenter::SetMove(const Vector3&, const Vector3&, float, Action completion) {
    // Completes at once, so that a story waiting for the ship's move goes on.
    if (completion) completion();
}

}  // namespace game::screens
