/*
 * Gives stories one way to handle people, the ship and dungeon markers on the map. A caller looks
 * an actor up by id and works on it through IWorldActor, whatever stands behind it. MovingActor
 * holds what people and the ship share and asks its subclasses for Body and Figure, which are null
 * once the thing has gone. Dungeon markers don't move by themselves and derive from StillActor
 * instead.
 */
#pragma once

#include "framework/async/AsyncFlow.h"
#include "platform/container/Inject.h"
#include "screens/worldmap/MapStart.h"
#include "world/map/IShip.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/SmoothRotation.h"
#include "world/map/WorldMapNpcController.h"
#include "world/story/StoryScene.h"

namespace game::world {
class IMotionPresenter;
struct IWorldMapRoot;
}  // namespace game::world

namespace game::screens {

// Whoever stories can move about on the map. Ids may repeat: the first one counts.
class WorldActorPresenter final : public Object,
                                  public Implements<world::IWorldActorPresenter, IWorldMapStartActors> {
public:
    // Handed to each person when their presenter is made, so it must be set before that; those
    // already listed keep the one they had.
    void SetNpcTrigger(Ptr<INpcTrigger> npcTrigger) override { _npcTrigger = std::move(npcTrigger); }
    void AddNpc(Ptr<world::WorldMapNpcController> npc) override;
    void Add(Ptr<world::IWorldActor> worldActor) override;  // keeps it until its deletion
    Ptr<world::IWorldActor> Get(const std::string& actorId) override;
    void Delete(const std::string& id) override;
    void CreateNPC(const std::string& actorId, const std::string& address, const Vector3& pos,
                   std::function<void(Ptr<world::IWorldActor>)> onComplete) override;
    void UpdateByFrame();

private:
    Task<> LoadNpc(std::string actorId, std::string address, Vector3 pos,
                   std::function<void(Ptr<world::IWorldActor>)> onComplete);

    Inject<world::IWorldMapRoot> _worldMapRoot;
    Ptr<INpcTrigger> _npcTrigger;
    std::vector<Ref<world::IWorldActor>> _worldActors;
};

// Somebody with a body that turns smoothly, and a figure that plays motions. Nothing completes once they have
// gone.
class MovingActor : public Object, public Implements<world::IWorldActor> {
public:
    Vector3 Position() const override;  // the last one, when it has gone
    void SetRotation(const Vector3& rotation, float speed, Action onComplete) override;
    void LookAtCamera(float speed, Action onComplete) override;
    void PlayMotion(int32_t motionHash, Action onComplete) override;
    void PlayMotionLoop(int32_t motionHash) override;
    void StopMotionLoop() override { _motionLoop = nullptr; }  // once the motion has ended
    void UpdateByFrame() override;

protected:
    // Holds until the first SetRotation, which brings a speed of its own.
    static constexpr float DefaultRotationSpeed = 10;
    // Takes the body as an argument, since the subclass's Body() can't be called while the base is
    // being built. Starting from the present rotation keeps the first UpdateByFrame from turning
    // the body. The body must exist.
    explicit MovingActor(const Ptr<SceneObject>& body)
        : _smoothRotation(DefaultRotationSpeed, body->GetTransform()->Rotation()),
          _lastPlace(body->GetTransform()->Position()) {}
    // Asked anew at each use, which is how a waiting Turn notices that the body has gone.
    virtual Ptr<SceneObject> Body() const = 0;
    virtual Ptr<SceneObject> Figure() const { return Body(); }

private:
    Task<> Turn(Action onComplete);
    Task<> Play(int32_t motionHash, Action onComplete);
    // The flag is shared because the task may outlive the handle that clears it.
    Task<> Repeat(int32_t motionHash, std::shared_ptr<const bool> isWanted);
    Task<> PlayOnce(int32_t motionHash);

    world::SmoothRotation _smoothRotation;
    // Refreshed by each Position() call while the body exists, hence mutable. It is as old as the
    // last such call, not as the body's end.
    mutable Vector3 _lastPlace;
    // Its release tells Repeat to stop, and that includes the end of the actor itself.
    AutoReleaseHandle _motionLoop;
};

class WorldMapNpcPresenter final : public MovingActor, public Implements<world::IWorldMapNpcDelegate, INpc> {
public:
    // The base class reads npc before it is moved into _npc, since bases are initialised first.
    // The ship's constructor relies on the same order.
    WorldMapNpcPresenter(Ptr<world::WorldMapNpcController> npc, Ptr<INpcTrigger> npcTrigger);

    std::string ActorId() const override { return _npc->ActorId(); }
    const std::string& ScenarioId() const override { return _npc->ScenarioId(); }
    void SetPosition(const Vector3& pos) override;
    ui::EffectTarget EffectTarget() const override;
    void SetMove(const Vector3& srcValue, const Vector3& desValue, float duration,
                 Action completion) override;
    void SetVisible(bool isVisible) override;
    void Delete() override;
    void OnTrigger() override;

protected:
    Ptr<SceneObject> Body() const override { return _npc ? _npc->GetSceneObject() : nullptr; }

private:
    Task<> Move(Vector3 from, Vector3 to, float seconds, Action onComplete, CancellationToken token);

    Ptr<world::WorldMapNpcController> _npc;
    Ptr<INpcTrigger> _npcTrigger;
    // One source for all walks of this person, so that a new walk can cancel the one before.
    AsyncFlow::CancellableTaskTokenSource _move;
};

// The player's ship, which only sails by itself.
class ShipActorPresenter final : public MovingActor {
public:
    explicit ShipActorPresenter(Ptr<world::IShip> ship) : MovingActor(ship->Node()), _ship(std::move(ship)) {}

    std::string ActorId() const override { return "Ship"; }
    ui::EffectTarget EffectTarget() const override { return ui::EffectTarget(Body()); }
    void SetVisible(bool isVisible) override { _ship->SetVisibleRecursiveUseRenderer(isVisible); }
    void SetPosition(const Vector3&) override {}
    void SetMove(const Vector3&, const Vector3&, float, Action completion) override;
    void Delete() override {}

protected:
    Ptr<SceneObject> Body() const override { return _ship ? _ship->Node() : nullptr; }
    // Motions go to the character model, while turning moves the whole node.
    Ptr<SceneObject> Figure() const override { return _ship ? _ship->CharacterModel() : nullptr; }

private:
    Ptr<world::IShip> _ship;
};

// The marker of a dungeon.
class DungeonActorPresenter final : public world::StillActor {
public:
    DungeonActorPresenter(Ptr<world::IWorldMapDungeonPresenter> dungeonPresenter, std::string actorId)
        : StillActor(std::move(actorId)), _dungeonPresenter(std::move(dungeonPresenter)) {}
    // Read from the marker each time, so it stays right when the marker is moved.
    Vector3 Position() const override { return _dungeonPresenter->Transform()->Position(); }
    ui::EffectTarget EffectTarget() const override {
        return ui::EffectTarget(_dungeonPresenter->Transform());
    }

private:
    Ptr<world::IWorldMapDungeonPresenter> _dungeonPresenter;
};

}  // namespace game::screens
