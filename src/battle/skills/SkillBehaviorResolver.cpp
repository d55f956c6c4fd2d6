/*
 * Finds or creates the executors that carry out skill behaviours for a battle character or a
 * party. Action and visual executors go on a new scene object each, while a mover is added to the
 * object of the character or party that it moves. A request that can be served fills the out
 * parameter and returns a handle whose release disposes the executor. Otherwise the handle is null
 * and the out parameter stays as it was.
 */
#include "battle/skills/SkillBehaviorResolver.h"

#include "battle/skills/AdditionalVisualExecutor.h"
#include "battle/skills/CharacterMoveExecutor.h"
#include "battle/skills/ObjectActionExecutor.h"

namespace game::battle {

namespace {

Ptr<BaseCharacterController> CharacterOf(const Ptr<ISkillOwner>& owner) {
    return owner ? Cast<BaseCharacterController>(owner) : nullptr;
}

// Hands the executor over; the handle lets it go.
template <class Executor, class Interface>
AutoReleaseHandle Give(Ptr<Executor> executor, Ptr<Interface>& out) {
    out = executor;
    // The executor is looked at again on release, so one that is null by then is skipped.
    return OnRelease([executor] {
        if (executor) executor->Dispose();
    });
}

template <class Executor, class Interface>
AutoReleaseHandle GiveOnNewObject(const char* name, const Ptr<ISkillOwner>& owner, Ptr<Interface>& out) {
    const auto character = CharacterOf(owner);
    if (!character) return nullptr;
    const auto executor = SceneObject::Create(name)->template AddComponent<Executor>();
    // Setup comes before the hand-over, so the caller gets an executor that already has its
    // character.
    executor->Setup(character);
    return Give(executor, out);
}

AutoReleaseHandle GiveMover(SceneObject& place, std::shared_ptr<ISkillCharacterMoveTarget> target,
                            Ptr<ISkillCharacterMoveExecutor>& out) {
    const auto executor = place.AddComponent<SkillCharacterMoveExecutor>();
    executor->Setup(std::move(target));
    return Give(executor, out);
}

}  // namespace

AutoReleaseHandle SkillBehaviorResolver::GetSkillObjectActionExecutor(
    const Ptr<ISkillOwner>& owner, Ptr<ISkillObjectActionExecutor>& actionExecutor) {
    return GiveOnNewObject<SkillObjectActionExecutor>("SkillObjectActionExecutor", owner, actionExecutor);
}

AutoReleaseHandle SkillBehaviorResolver::GetSkillAdditionalVisualExecutor(
    const Ptr<ISkillOwner>& owner, Ptr<ISkillAdditionalVisualExecutor>& additionalVisualExecutor) {
    return GiveOnNewObject<SkillAdditionalVisualExecutor>("SkillAdditionalVisualExecutor", owner,
                                                          additionalVisualExecutor);
}

AutoReleaseHandle SkillBehaviorResolver::GetSkillCharacterMoveExecutor(
    const Ptr<ISkillOwner>& owner, Ptr<ISkillCharacterMoveExecutor>& characterMoveExecutor) {
    const auto character = CharacterOf(owner);
    if (!character) return nullptr;
    return GiveMover(*character->GetSceneObject(), std::make_shared<SkillCharacterMoveTarget>(character),
                     characterMoveExecutor);
}

AutoReleaseHandle SkillBehaviorResolver::GetSkillCharacterMoveExecutor(
    const Ptr<ISkillOwnerGroup>& group, const std::vector<Ptr<ISkillOwner>>& members,
    Ptr<ISkillCharacterMoveExecutor>& characterMoveExecutor) {
    const auto party = group ? Cast<ISkillMovableParty>(group) : nullptr;
    // The group must be a movable party to serve as move target, and a component to have a scene
    // object. If it is no party, the controller stays null too, so the one check below covers
    // both.
    const auto controller = party ? Cast<Component>(group) : nullptr;
    if (!controller) return nullptr;
    return GiveMover(*controller->GetSceneObject(), std::make_shared<SkillPartyMoveTarget>(party, members),
                     characterMoveExecutor);
}

}  // namespace game::battle
