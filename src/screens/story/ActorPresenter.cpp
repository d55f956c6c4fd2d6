/*
 * Keeps the people on a story's stage by id and passes each command on to the right
 * ActorContainer. RegisterNewActor stores an asset name, ShowActor makes a container from it, and
 * the other commands find that container again until HideActor removes it. A command for an id
 * without a living container logs a warning and does nothing more. Inject must come before the
 * first ShowActor, since the assets and the story time are used there.
 */
#include "screens/story/ActorPresenter.h"

#include "framework/async/AsyncFlow.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/text/Text.h"
#include "screens/story/ActorContainer.h"
#include "screens/story/AdvResourcesAssetSource.h"
#include "script/story/StoryTime.h"

namespace game::screens {

static const ComponentType<ActorPresenter> s_actorPresenter;

void ActorPresenter::Inject(Ptr<AdvResourcesAssetSource> assetSource, Ptr<script::StoryTime> time) {
    _assetSource = std::move(assetSource);
    _time = std::move(time);
}

Ptr<ActorContainer> ActorPresenter::Find(const std::string& id) const {
    const auto found = _containers.find(id);
    // An entry can be null, left by a ShowActor that failed, or its object can be gone; both count
    // as hidden.
    if (found != _containers.end() && found->second) return found->second;
    Log::Warning("Already hidden. actor id: " + id);
    return nullptr;
}

Task<> ActorPresenter::ShowActor(std::string id, Vector2 coord, float duration) {
    // For a new id the index adds a null entry, which Create fills in.
    if (const auto former = _containers[id]) {
        // Only x decides whether the place is the same. Fading to 1 also rescues someone who is
        // just being hidden: the new change replaces that fade, and HideActor then destroys
        // nothing.
        if (former->Position().x == coord.x) return wait::WithoutResult(former->ChangeAlpha(1, duration));
        // Leave isn't waited for, so the old picture fades out while the new one fades in, both
        // over the same duration.
        AsyncFlow::Run(Leave(former, duration));
    }
    const auto container = Create(id);
    container->SetPosition(coord);
    // ChangeAlpha starts from the current alpha, so without this the actor would be there at once.
    container->SetAlpha(0);
    return wait::WithoutResult(container->ChangeAlpha(1, duration));
}

Ptr<ActorContainer> ActorPresenter::Create(const std::string& id) {
    const auto place = Clone(*_actorContainerTemplate->GetSceneObject(), GetSceneObject());
    const auto container = place->GetComponent<ActorContainer>();
    const auto picture = _assetSource->CreateActor(_actorInfos[id], container->ActorRoot());
    const auto actor = picture ? picture->GetComponentInChildren<SpriteActor>(true) : nullptr;
    // An id that was never registered, or an asset that isn't loaded, ends here. The cloned place
    // is destroyed before the exception so that no empty container stays on the stage.
    if (!actor) {
        Destroy(place);
        throw InvalidOperationException("Nobody knows what the actor " + id + " looks like");
    }
    place->SetActive(true);
    container->Initialize(actor, _time);
    // This replaces any former container under the id. From now on commands reach the new one
    // alone, and the former is left to Leave.
    return _containers[id] = container;
}

Task<> ActorPresenter::Leave(Ptr<ActorContainer> container, float duration) {
    // A fade that was replaced gives false, and then the container is still wanted and stays.
    if (co_await container->ChangeAlpha(0, duration)) Destroy(container->GetSceneObject());
}
Task<> ActorPresenter::HideActor(std::string id, float duration) {
    const auto container = Find(id);
    if (!container || !co_await container->ChangeAlpha(0, duration)) co_return;
    Destroy(container->GetSceneObject());
    // The entry goes only if it still names this container, so that one shown under the same id in
    // the meantime isn't lost.
    if (_containers[id] == container) _containers.erase(id);
}

Task<> ActorPresenter::MoveActor(std::string id, Vector2 coord, float duration) {
    const auto actor = Find(id);
    return actor ? wait::WithoutResult(actor->ChangePosition(coord, duration)) : Task<>();
}
Task<> ActorPresenter::RotateActor(std::string id, float rotation, float duration) {
    const auto actor = Find(id);
    return actor ? wait::WithoutResult(actor->ChangeRotation(rotation, duration)) : Task<>();
}
Task<> ActorPresenter::ScaleActor(std::string id, float scale, float duration) {
    const auto actor = Find(id);
    return actor ? wait::WithoutResult(actor->ChangeScale(scale, duration)) : Task<>();
}
Task<> ActorPresenter::PlayEmoIcon(std::string id, std::string emo, std::string pos, bool oneshot) {
    const auto actor = Find(id);
    if (!actor) return {};
    for (const auto& icon : _icons) {
        // Icon names match without regard to case, unlike the face names in SpriteActor, which
        // must match exactly.
        if (EqualsIgnoringCase(icon->Name(), emo)) return actor->PlayEmoIcon(icon, std::move(pos), oneshot);
    }
    Log::Warning("no emo icon: " + emo);
    return {};
}
Task<> ActorPresenter::StopEmoIcon(std::string id) {
    const auto actor = Find(id);
    return actor ? actor->StopEmoIcon() : Task<>();
}
Task<> ActorPresenter::PlayAnimation(std::string id, std::string animationName, bool oneshot) {
    const auto actor = Find(id);
    return actor ? actor->Animate(std::move(animationName), oneshot) : Task<>();
}
Task<> ActorPresenter::StopAnimation(std::string id) {
    const auto actor = Find(id);
    return actor ? actor->StopAnimate() : Task<>();
}

void ActorPresenter::SetEffect(const std::string& id, const std::string& effectName) {
    if (const auto actor = Find(id)) actor->Actor()->SetEffect(effectName);
}
void ActorPresenter::SetFace(const std::string& id, const std::string& face) {
    if (const auto actor = Find(id)) actor->Actor()->ChangeFace(face);
}
// Whoever isn't in ids is dimmed. The map's order decides who comes to the front, not the order of
// ids: with "b" and "a" both in focus, "a" is moved last first and "b" after it, so "b" ends in
// front.
void ActorPresenter::SetFocus(const std::vector<std::string>& ids) {
    for (const auto& [id, container] : _containers) {
        if (container) container->SetFocus(std::ranges::find(ids, id) != ids.end());
    }
}
void ActorPresenter::HighlightAll() {
    for (const auto& [id, container] : _containers) {
        if (container) container->SetFocus(true);
    }
}

}  // namespace game::screens
