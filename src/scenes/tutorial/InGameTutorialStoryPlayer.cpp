/*
 * Lets a story direct a running battle through the interfaces it uses on the world map. Camera
 * calls go on to the battle's camera controller. Get turns a fighter into an actor, and from then
 * on Tick updates it each frame until EndStory gives it back. The list of actors is the shared
 * state: Engage fills it, EndStory empties it.
 */
#include "scenes/tutorial/InGameTutorialStoryPlayer.h"

#include "battle/enemies/EnemyController.h"
#include "battle/flow/BattleCameraController.h"
#include "battle/flow/BattleMediators.h"
#include "battle/parties/Party.h"
#include "battle/parties/Pivot.h"
#include "framework/core/ServiceLocator.h"
#include "platform/navigation/NavMeshAgent.h"
#include "platform/scene/EngineScene.h"
#include "screens/worldmap/WorldActors.h"
#include "ui/input/IGameInputService.h"

namespace game::scenes {

// ---- the camera

Ptr<world::IWorldCameraPresenter> InGameTutorialStoryPlayerImp::Camera() const {
    // Asked of the mediator at each call and not kept, so the controller used is the one it gives
    // at that time.
    return _battleCameraMediator->BattleCameraController();
}
void InGameTutorialStoryPlayerImp::Focus(const std::vector<Ptr<world::IWorldActor>>& target, float fov,
                                         float time, const Vector3& offset, std::function<void()> onComplete,
                                         EasingType easingType) {
    Camera()->Focus(target, fov, time, offset, std::move(onComplete), easingType);
}
void InGameTutorialStoryPlayerImp::FocusToDefault(std::function<void()> onComplete, EasingType easingType) {
    Camera()->FocusToDefault(std::move(onComplete), easingType);
}
Ptr<Animator> InGameTutorialStoryPlayerImp::GetCameraMotionController() {
    return Camera()->GetCameraMotionController();
}

// ---- who acts

static void SetWalking(const Ptr<SceneObject>& body, bool walks) {
    // A null body, or one without an agent, is passed over.
    const auto agent = body ? body->GetComponent<NavMeshAgent>() : nullptr;
    if (agent) agent->SetEnabled(walks);
}

Ptr<world::IWorldActor> InGameTutorialStoryPlayerImp::Engage(const std::string& actorId,
                                                             const Ptr<SceneObject>& body, bool walks) {
    auto npc = body->GetComponent<world::WorldMapNpcController>();
    // A body that already has the controller keeps it, so being engaged again doesn't add a second
    // one.
    if (!npc) npc = body->AddComponent<world::WorldMapNpcController>();
    npc->Setup(actorId, {});
    // With its agent on, the body could be steered by navigation against what the story wants.
    // EndStory turns it on again.
    if (!walks) SetWalking(body, false);
    _actors.push_back({New<screens::WorldMapNpcPresenter>(npc, nullptr), body});
    return _actors.back().presenter;
}

Ptr<world::IWorldActor> InGameTutorialStoryPlayerImp::Get(const std::string& actorId) {
    if (actorId.starts_with("pivot")) {
        const auto pivots = FindAll<battle::PivotController>();
        return pivots.empty() ? nullptr : Engage(actorId, pivots.front()->GetSceneObject(), true);
    }
    if (actorId.starts_with("boss")) {
        for (const auto& enemy : FindAll<battle::EnemyController>()) {
            if (enemy->IsBoss()) return Engage(actorId, enemy->GetSceneObject(), false);
        }
        return nullptr;
    }
    // A party member who is already acting is given back as he is, and not set up anew.
    for (const auto& actor : _actors) {
        if (actor.presenter->ActorId() == actorId) return actor.presenter;
    }
    const auto parties = FindAll<battle::PartyBaseController>();
    // Just the last character counts, so numbers go from 1 to 9: "member2" gives 2 and finds
    // members[1], while "member12" also gives 2. An empty id gives 0 and ends in null below.
    const int number = actorId.empty() ? 0 : actorId.back() - '0';
    if (parties.empty() || number < 1) return nullptr;
    const auto& members = parties.front()->PlayerMember();
    // Numbers start at 1 and the list at 0. A number beyond the party, or an empty place in it,
    // gives null.
    if (number > static_cast<int>(members.size()) || !members[number - 1]) return nullptr;
    return Engage(actorId, members[number - 1]->GetSceneObject(), false);
}

// Throws, so the callback given to CreateNPC is never called.
[[noreturn]] static void Refuse() { throw NotSupportedException("A story in a battle can't do this"); }
void InGameTutorialStoryPlayerImp::CreateNPC(const std::string&, const std::string&, const Vector3&,
                                             std::function<void(Ptr<world::IWorldActor>)>) {
    Refuse();
}
void InGameTutorialStoryPlayerImp::Delete(const std::string&) { Refuse(); }
void InGameTutorialStoryPlayerImp::Add(Ptr<world::IWorldActor>) { Refuse(); }

void InGameTutorialStoryPlayerImp::Tick() {
    for (const auto& actor : _actors) actor.presenter->UpdateByFrame();
}
void InGameTutorialStoryPlayerImp::EndStory() {
    // The list is emptied before the walking is restored, so Tick has nothing left to update and
    // the next story starts without actors.
    for (const auto& actor : std::exchange(_actors, {})) SetWalking(actor.body, true);
}

// ---- surroundings

AutoReleaseHandle InGameTutorialStoryPlayerImp::Block() {
    // The handle stands for the block, so the caller has to hold it for as long as input should
    // stay off.
    return ServiceLocator<ui::IGameInputService>::Instance()->AutoReleaseDisableControll();
}
Ptr<SceneObject> InGameTutorialStoryPlayerImp::WorldMapRoot() const { return FindSceneObject("AdvRoot"); }

}  // namespace game::scenes
