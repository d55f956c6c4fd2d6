/*
 * Carries out a story's commands on the world: its actors, camera, map, effects, pictures and
 * global UI. Execute starts a command's Act and either waits for it or lets it run on. Act looks
 * up its presenter or actor, mostly through the context, and does nothing when that is absent;
 * Called turns the presenters' callbacks into tasks it can await. Commands that change the scene
 * for longer may leave an undo in the context under a fixed name, which lets a story that is
 * broken off put things back, and several opposite commands set that same name to null.
 */
#include "world/story/SceneCommands.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/async/AsyncFlow.h"
#include "platform/animation/NameHash.h"
#include "platform/draw/Sprite.h"
#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"
#include "platform/text/Text.h"
#include "script/story/StoryPresenters.h"
#include "ui/effects/EffectManager.h"
#include "ui/effects/EffectSequencePlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/Widget.h"
#include "world/story/StoryScene.h"

namespace game::world {

RECORDS(World_Actor_AppearCommand, World_Actor_DisappearCommand, World_Actor_VisibleCommand,
        World_Actor_MotionCommand, Start_World_Actor_Motion_LoopCommand, End_World_Actor_Motion_LoopCommand,
        World_Actor_RotationCommand, World_Actor_Look_AtCommand, World_Actor_Look_At_CameraCommand,
        World_Actor_MoveCommand, World_Actor_Move_ToCommand, World_CameraCommand,
        World_Camera_To_DefaultCommand, World_VisibleCommand, Global_Ui_ShowCommand, Global_Ui_HideCommand,
        Play_EffectCommand, Play_Ui_EffectCommand, Start_Ui_Effect_LoopCommand, Stop_Ui_Effect_LoopCommand,
        Start_Post_Effect_LoopCommand, Stop_Post_Effect_LoopCommand, Image_LoadCommand,
        Interrupt_ActionCommand)

Task<bool> SceneCommand::Execute(Ptr<script::CallStack>, Ptr<StoryContext> context, script::StoryRunnerMode) {
    auto action = Act(std::move(context));
    // When not awaited, the action may still be under way after this command has returned.
    // WithWarning wraps it both ways, and the result is false both ways.
    if (!IsAwaited())
        AsyncFlow::Run(script::WithWarning(std::move(action)));
    else
        co_await script::WithWarning(std::move(action));
    co_return false;
}

namespace {

using Done = std::function<void()>;

// Ends when whoever got the callback calls it, or has dropped it.
Task<> Called(const std::function<void(Done done)>& call) {
    // This is no coroutine: the call runs before Called returns. That is why callers may hand in
    // lambdas that capture their locals by reference. The callback holds its own copy of the
    // source, so it can outlive this function.
    const CompletionSource<> source;
    call([source] { source.TrySetResult(); });
    return source.Task();
}

// Null also when the context has no actor presenter, so one check at the caller covers both cases.
Ptr<IWorldActor> ActorOf(const StoryContext& context, const std::string& id) {
    const auto presenter = context.Resolve<IWorldActorPresenter>();
    return presenter ? presenter->Get(id) : nullptr;
}

// About the vertical axis, from 0 to 360.
Vector3 HeadingAlong(const Vector3& direction) {
    // Only the turn about the vertical axis is kept, so a target that stands higher or lower
    // doesn't tilt the actor.
    return {0, Quaternion::LookRotation(direction).EulerAngles().y, 0};
}

// The name joins the kind of change and the actor, so each actor has his own undo of each kind. A
// null change clears it. The change is a plain function pointer and can't capture; it gets the
// actor as its argument.
void Undo(StoryContext& context, const char* what, const Ptr<IWorldActor>& actor,
          void (*change)(IWorldActor&)) {
    const std::string name = what + actor->ActorId();
    if (!change) return context.SetUndo(name, nullptr);
    context.SetUndo(name, [actor, change] {
        // He was there when the undo was made, but may be gone by the time it runs.
        if (actor) change(*actor);
    });
}

Task<> Turn(Ptr<IWorldActor> actor, Vector3 rotation, float speed) {
    return Called([&](Done done) { actor->SetRotation(rotation, speed, std::move(done)); });
}
// Turns the actor along his way first if lookSpeed is above 0, then moves him. The parameters are
// values because the coroutine still needs them after its waits. It leaves two undos: one calls
// off a move that hasn't begun, the other puts the actor back.
Task<> Move(Ptr<StoryContext> context, Ptr<IWorldActor> actor, Vector3 start, Vector3 end, float time,
            float lookSpeed) {
    const auto isWanted = std::make_shared<bool>(true);
    context->SetUndo("move " + actor->ActorId(), [isWanted] { *isWanted = false; });
    const std::string place = "place " + actor->ActorId();  // before the story's first move
    // Set only once, so that after moves from A to B and from B to C the undo leads back to A, not
    // to B. The position is read here, before the turn and the move.
    if (!context->HasUndo(place)) {
        context->SetUndo(place, [actor, at = actor->Position()] {
            if (actor) actor->SetMove(at, at, 0, nullptr);
        });
    }
    if (lookSpeed > 0) co_await Turn(actor, HeadingAlong(end - start), lookSpeed);
    // Both may have changed during the turn. Without this check a story broken off meanwhile would
    // still send the actor on his way after he was put back.
    if (!actor || !*isWanted) co_return;
    co_await Called([&](Done done) { actor->SetMove(start, end, time, std::move(done)); });
}

EasingType EasingOf(const std::string& name) { return ParseEnum(name, EasingType::EaseInOutQuad); }

}  // namespace

// Actors

Task<> World_Actor_AppearCommand::Act(Ptr<StoryContext> context) {
    const auto presenter = context->Resolve<IWorldActorPresenter>();
    const auto base = presenter ? presenter->Get(id) : nullptr;
    // The newcomer is placed relative to this actor, so without him nobody is created.
    if (!base) co_return;
    // A story that is broken off may end before he has come.
    const auto isWanted = std::make_shared<bool>(true);
    // Holds copies of the presenter and the name, as the undo may run long after this command.
    const auto leave = [presenter, name = nid] {
        if (presenter) presenter->Delete(name);
    };
    // Set before the creation starts, so that an undo in between finds something to do. Deleting
    // alone isn't enough then: the flag tells the callback below to delete him once he has come.
    context->SetUndo("appear " + nid, [isWanted, leave] {
        *isWanted = false;
        leave();
    });
    co_await Called([&](Done done) {
        presenter->CreateNPC(nid, address, base->Position() + Vector3{x, y, z},
                             [done = std::move(done), isWanted, leave](const Ptr<IWorldActor>&) {
                                 if (!*isWanted) leave();
                                 // Called for an unwanted actor too, or the awaiting command would
                                 // not be told that the creation is over.
                                 done();
                             });
    });
}
Task<> World_Actor_DisappearCommand::Act(Ptr<StoryContext> context) {
    // The same name that the appear command built from its nid, so a later undo doesn't delete him
    // again.
    context->SetUndo("appear " + id, nullptr);
    if (const auto presenter = context->Resolve<IWorldActorPresenter>()) presenter->Delete(id);
    co_return;
}
Task<> World_Actor_VisibleCommand::Act(Ptr<StoryContext> context) {
    for (const auto actorId : Split(ids, ",")) {
        const auto actor = ActorOf(*context, std::string(actorId));
        // An unknown id is passed over; the rest of the list is still handled.
        if (!actor) continue;
        actor->SetVisible(isVisible);
        // Hiding leaves an undo that shows the actor, whatever he was before; showing him clears
        // it.
        Undo(
            *context, "visible ", actor,
            isVisible ? nullptr : [](IWorldActor& hidden) { hidden.SetVisible(true); });
    }
    co_return;
}
Task<> World_Actor_MotionCommand::Act(Ptr<StoryContext> context) {
    const auto actor = ActorOf(*context, id);
    if (actor) co_await Called([&](Done done) { actor->PlayMotion(NameHash(anim), std::move(done)); });
}
Task<> Start_World_Actor_Motion_LoopCommand::Act(Ptr<StoryContext> context) {
    const auto actor = ActorOf(*context, id);
    if (!actor) co_return;
    // A loop has no end to wait for, so the command finishes at once and the undo can stop the
    // motion later.
    actor->PlayMotionLoop(NameHash(anim));
    Undo(*context, "motion ", actor, [](IWorldActor& moving) { moving.StopMotionLoop(); });
}
Task<> End_World_Actor_Motion_LoopCommand::Act(Ptr<StoryContext> context) {
    if (const auto actor = ActorOf(*context, id)) actor->StopMotionLoop();
    co_return;
}
Task<> World_Actor_RotationCommand::Act(Ptr<StoryContext> context) {
    const auto actor = ActorOf(*context, id);
    if (actor) co_await Turn(actor, {0, static_cast<float>(deg), 0}, speed);
}
Task<> World_Actor_Look_AtCommand::Act(Ptr<StoryContext> context) {
    const auto actor = ActorOf(*context, id), base = ActorOf(*context, baseId);
    // The heading is worked out once, so a base that walks on during the turn isn't followed.
    if (actor && base) co_await Turn(actor, HeadingAlong(base->Position() - actor->Position()), lookSpeed);
}
Task<> World_Actor_Look_At_CameraCommand::Act(Ptr<StoryContext> context) {
    const auto actor = ActorOf(*context, id);
    if (actor) co_await Called([&](Done done) { actor->LookAtCamera(speed, std::move(done)); });
}
Task<> World_Actor_MoveCommand::Act(Ptr<StoryContext> context) {
    const auto actor = ActorOf(*context, id), base = ActorOf(*context, baseId);
    if (!actor || !base) co_return;
    // Read once, so both ends rest on the same spot even if the base moves during the turn. With
    // the base at (10, 2, 5), startx 1, endx 4 and no z offsets, the way leads from (11, 2, 5) to
    // (14, 2, 5).
    const Vector3 from = base->Position();
    co_await Move(context, actor, from + Vector3{startx, 0, startz}, from + Vector3{endx, 0, endz}, time,
                  lookSpeed);
}
Task<> World_Actor_Move_ToCommand::Act(Ptr<StoryContext> context) {
    const auto actor = ActorOf(*context, id), base = ActorOf(*context, baseId);
    if (!actor || !base) co_return;
    // Starts where the actor stands now; only the end is relative to the base.
    co_await Move(context, actor, actor->Position(), base->Position() + Vector3{endx, 0, endz}, time,
                  lookSpeed);
}

// Camera and world

Task<> World_CameraCommand::Act(Ptr<StoryContext> context) {
    if (ids.empty()) Log::Warning("World_CameraCommandで ids が存在しません");
    const auto camera = context->Resolve<IWorldCameraPresenter>();
    std::vector<Ptr<IWorldActor>> actors;
    for (const auto actorId : Split(ids, ",")) {
        // Actors that aren't found are left out, and the camera takes in the others. If none is
        // left, it isn't touched.
        if (const auto actor = ActorOf(*context, std::string(Trim(actorId)))) actors.push_back(actor);
    }
    if (!camera || actors.empty()) co_return;
    co_await Called([&](Done done) {
        camera->Focus(actors, fov, time, {x, y, z}, std::move(done), EasingOf(ease));
    });
}
Task<> World_Camera_To_DefaultCommand::Act(Ptr<StoryContext> context) {
    const auto camera = context->Resolve<IWorldCameraPresenter>();
    if (camera) co_await Called([&](Done done) { camera->FocusToDefault(std::move(done), EasingOf(ease)); });
}
// The command and its undo share this list, so a part added here is hidden and brought back alike.
// The world is checked because the undo may run late.
static void SetWorldVisible(const Ptr<IWorldMapVisualizer>& world, bool isVisible) {
    if (!world) return;
    world->SetVisibleDungeons(isVisible, true);
    world->SetVisibleOtherShips(isVisible);
    world->SetVisibleUserShip(isVisible);
    world->SetVisibleWorldMapUI(isVisible);
    world->SetVisibleCloud(isVisible);
    world->SetVisibleLightpillar(isVisible);
    world->SetVisibleLotLandmarks(isVisible);
}
Task<> World_VisibleCommand::Act(Ptr<StoryContext> context) {
    const auto world = context->Resolve<IWorldMapVisualizer>();
    SetWorldVisible(world, isVisible);
    // The type is spelled out because nullptr and a capturing lambda have no common type for the
    // choice.
    context->SetUndo("world", isVisible ? nullptr : std::function([world] { SetWorldVisible(world, true); }));
    co_return;
}

static void ShowGlobalUi() {
    // Looked up at each call, so the undo holds no manager that may be gone.
    if (const auto manager = ui::GameUIManager::GetInstance()) manager->Show();
}
Task<> Global_Ui_ShowCommand::Act(Ptr<StoryContext> context) {
    ShowGlobalUi();
    context->SetUndo("global ui", nullptr);
    co_return;
}
Task<> Global_Ui_HideCommand::Act(Ptr<StoryContext> context) {
    const auto manager = ui::GameUIManager::GetInstance();
    if (!manager) co_return;
    context->SetUndo("global ui", ShowGlobalUi);
    // Not awaited: the story goes on while the UI is still hiding, even if the command itself is
    // awaited.
    AsyncFlow::Run(manager->Hide(false));
}

// Effects, pictures, and other screens

Task<> Play_EffectCommand::Act(Ptr<StoryContext> context) {
    const auto actor = ActorOf(*context, id);
    const auto manager = ui::EffectManager::GetInstance();
    if (actor && manager) co_await manager->PlayTarget(ui::EffectType::Game, path, actor->EffectTarget());
}
Task<> Play_Ui_EffectCommand::Act(Ptr<StoryContext> context) {
    const auto presenter = context->Resolve<IRZEffectPresenter>();
    if (!presenter) co_return;
    const auto effect = co_await ui::InstantiateWidget(path, presenter->Root());
    if (!effect) co_return;
    co_await wait::Seconds(time);
    // The time given ends the effect, not its own length. It is checked again because it may have
    // been destroyed during the wait.
    if (effect) platform::Destroy(effect);
}
Task<> Start_Ui_Effect_LoopCommand::Act(Ptr<StoryContext> context) {
    const auto presenter = context->Resolve<IRZEffectPresenter>();
    if (!presenter) co_return;
    const auto effect = co_await ui::InstantiateWidget(path, presenter->Root());
    if (!effect) co_return;
    // Registered before the appearance plays, so the stop command can already find it by its path.
    // Only the appearance is awaited; the effect then stays.
    presenter->Register(path, effect);
    const auto player = effect->GetComponentInChildren<ui::EffectSequencePlayer>(true);
    if (player) co_await player->PlayAppear();
}
Task<> Stop_Ui_Effect_LoopCommand::Act(Ptr<StoryContext> context) {
    const auto presenter = context->Resolve<IRZEffectPresenter>();
    if (!presenter) co_return;
    if (const auto player = presenter->GetEffectSequencePlayer(path)) co_await player->PlayDisappear();
    // Unregistered only after the disappearance has played, and also when there was no player. The
    // presenter may have gone during that wait.
    if (presenter) presenter->Unregister(path);
}
Task<> Start_Post_Effect_LoopCommand::Act(Ptr<StoryContext> context) {
    const auto presenter = context->Resolve<IRZEffectPresenter>();
    const auto player = context->Resolve<IUIPostEffectPlayer>();
    // Nothing is played unless a presenter is there to keep the result under the path that the
    // stop command uses.
    if (presenter && player && ui::EffectManager::GetInstance())
        presenter->RegisterEffect(path, player->Play(path, true));
    co_return;
}
Task<> Stop_Post_Effect_LoopCommand::Act(Ptr<StoryContext> context) {
    if (const auto presenter = context->Resolve<IRZEffectPresenter>()) presenter->UnregisterEffect(path);
    co_return;
}
Task<> Image_LoadCommand::Act(Ptr<StoryContext> context) {
    const auto presenter = context->Resolve<script::IImagePresenter>();
    if (!presenter) co_return;
    auto image = co_await assets::ResourceLoader::GetAsset<Sprite>(src);
    // The presenter is checked once more, as loading may have outlasted it.
    if (!image || !presenter) co_return;
    const auto sprite = image->GetOriginal(assets::HolderCollectionType::NoCollection);
    // Registration starts here but is awaited only at the end, so the container gets hold of the
    // image before the wait. Without a container the image lives until this command ends.
    const auto shown = Called(
        [&](Done done) { presenter->RegisterNewImage(id, Ref<Sprite>::Share(sprite), std::move(done)); });
    // It stays loaded as long as its container is there.
    if (const auto container = presenter->GetImageContainer(id))
        container->OnDestroyAction = [image = std::move(image)]() mutable { image = nullptr; };
    co_await shown;
}
Task<> Interrupt_ActionCommand::Act(Ptr<StoryContext> context) {
    const auto presenter = context->Resolve<IInterruptFuncPresenter>();
    // The command lasts until the presenter calls back, so an awaited one holds the story up to
    // then.
    if (presenter) co_await Called([&](Done done) { presenter->Interrupt(std::move(done)); });
}

}  // namespace game::world
