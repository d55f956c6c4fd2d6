/*
 * Draws one person on a story's stage and moves them. SpriteActor changes the picture, EmoIcon
 * plays a sign of mood, and ActorContainer holds both and runs the timed changes through a tweener
 * and an animator. Initialize has to come before the motions, because it supplies the actor and
 * ties tweener, animator and later icons to one story time. Each timed change has a name, such as
 * "alpha", under which a later change takes the place of a running one.
 */
#include "screens/story/ActorContainer.h"

#include "framework/async/AsyncFlow.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Material.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "script/story/StoryMotions.h"
#include "script/story/StoryTime.h"

namespace game::screens {

static const ComponentType<SpriteActor> s_spriteActor;
static const ComponentType<EmoIcon> s_emoIcon;
static const ComponentType<ActorContainer> s_actorContainer;

// What is seen

Color SpriteActor::GetColor() const { return _actorRenderer->GetColor(); }
void SpriteActor::SetColor(const Color& color) {
    // The renderer keeps its own alpha, whatever alpha the given colour has. Otherwise the focus
    // change, which passes here on its way, would undo the .8 that SetEffect gives a hologram.
    _actorRenderer->SetColor(color.WithAlpha(_actorRenderer->Alpha()));
}

void SpriteActor::ChangeFace(const std::string& faceId) {
    const auto found = std::ranges::find(_sprites, faceId, [](const auto& face) { return face->Name(); });
    const bool isKnown = found != _sprites.end();
    if (isKnown) _actorRenderer->SetSprite((*found)->GetSprite());
    // An unknown face only switches the renderer off and leaves its sprite alone; the next known
    // face switches it on again.
    _actorRenderer->SetEnabled(isKnown);
}

void SpriteActor::SetEffect(const std::string& type) {
    const bool isWave = type == "wave", isHolo = type == "noisy_holo";
    _actorRenderer->SetAlpha(isHolo ? .8f : 1);
    _material = isWave || isHolo ? New<Material>("StoryTeller/CharaEffect") : nullptr;
    // A null material is passed on as well, which takes a former effect off when the look becomes
    // plain.
    _actorRenderer->SetMaterial(_material);
    if (!_material) return;
    // Slow waves, or fine ones that flicker.
    _material->SetFloat("_WaveIntensity", isWave ? .015f : .007f);
    _material->SetFloat("_WaveSize", isWave ? .25f : .02f);
    _material->SetFloat("_WaveSpeed", isWave ? 3 : 60);
}

Ptr<SceneObject> SpriteActor::GetEmoPosition(const std::string& positionId) const {
    for (const auto& position : _emoIconPositions) {
        if (position->Name() == positionId) return position;
    }
    // With no places at all, the icon goes to the actor's own object, so the result is never an
    // empty list's front.
    return _emoIconPositions.empty() ? GetSceneObject() : _emoIconPositions.front();
}

// Moods

void EmoIcon::SetTime(Ptr<script::StoryTime> time) {
    _time = time;
    script::BindTo(_animator, std::move(time));
}
Task<> EmoIcon::Play() { return script::PlayToTag(_animator, "show", "idle"); }
Task<> EmoIcon::Stop() { return script::PlayToTag(_animator, "hide", "hidden"); }
Task<> EmoIcon::PlayOneShot() {
    co_await Play();
    // The pause follows the story's pace: .5 seconds at a time scale of 2 last .25 seconds.
    // Without a story time the scale counts as 1.
    co_await wait::Seconds(_oneShotIdleTime / (_time ? _time->TimeScale() : 1));
    // The icon may have been destroyed during the pause, for instance by PlayEmoIcon starting
    // another one.
    if (IsAlive()) co_await Stop();
}

// Motions

void ActorContainer::Initialize(Ptr<SpriteActor> actor, Ptr<script::StoryTime> time) {
    _actor = std::move(actor);
    _time = time;
    script::BindTo(Motions(), time);
    Tweens()->SetContextTime(std::move(time));
}
Ptr<script::Tweener> ActorContainer::Tweens() const { return script::Tweener::Of(*this); }
Ptr<Animator> ActorContainer::Motions() const { return GetComponent<Animator>(); }

void ActorContainer::SetPosition(Vector2 position) {
    _position = position;
    // Across, the stage runs from -1 to 1 and the anchors from 0 to 1, so x = -1 gives 0, x = 0
    // gives .5 and x = .5 gives .75. The height is already a share and stays as it is. Both
    // anchors get the same point.
    const Vector2 share{position.x * .5f + .5f, position.y};
    RectangleOf(*this)->SetAnchors(share, share);
}
void ActorContainer::SetAlpha(float alpha) {
    GetSceneObject()->GetOrAddComponent<CanvasGroup>()->SetAlpha(alpha);
}

Task<bool> ActorContainer::ChangeAlpha(float alpha, float duration) {
    // The change starts from the alpha of this moment, so a fade that is turned round halfway
    // doesn't jump.
    const auto group = GetSceneObject()->GetOrAddComponent<CanvasGroup>();
    return Tweens()->Change("alpha", group->Alpha(), alpha, duration,
                            [group](float value) { group->SetAlpha(value); });
}
Task<bool> ActorContainer::ChangePosition(Vector2 position, float duration) {
    return Tweens()->Change("position", _position, position, duration,
                            [this](Vector2 value) { SetPosition(value); });
}
Task<bool> ActorContainer::ChangeScale(float scale, float duration) {
    const auto transform = GetTransform();
    // Scaling is uniform: x alone gives the start, and each step writes the value to all three
    // axes.
    return Tweens()->Change("scale", transform->LocalScale().x, scale, duration, [transform](float value) {
        transform->SetLocalScale({value, value, value});
    });
}
Task<bool> ActorContainer::ChangeRotation(float degrees, float duration) {
    // The angle starts from the kept _rotation and not from the transform, so it can pass a full
    // turn: from 350 to 370 it goes 20 degrees forward.
    return Tweens()->Change("rotation", _rotation, degrees, duration, [this](float value) {
        _rotation = value;
        GetTransform()->SetLocalEulerAngles({0, 0, value});
    });
}

void ActorContainer::SetFocus(bool isFocus) {
    constexpr float unfocusColorFactor = .8f;
    const float light = isFocus ? 1 : unfocusColorFactor;
    if (_actor) {
        // Nobody waits for the colour; it runs by itself for .2 seconds, to white in focus or to a
        // grey of .8.
        AsyncFlow::Run(Tweens()->Change("actor/color", _actor->GetColor(), Color(light, light, light), .2f,
                                        [actor = _actor](const Color& color) { actor->SetColor(color); }));
    }
    if (isFocus) GetSceneObject()->SetAsLastSibling();
}

Task<> ActorContainer::PlayEmoIcon(Ptr<EmoIcon> original, std::string pos, bool oneshot) {
    // Only one icon is kept at a time, so a former one goes at once, without its hiding motion.
    if (_playingEmoIcon) Destroy(_playingEmoIcon->GetSceneObject());
    const auto copy = Clone(*original->GetSceneObject(), _actor->GetEmoPosition(pos));
    copy->SetActive(true);
    const auto icon = _playingEmoIcon = copy->GetComponent<EmoIcon>();
    icon->SetTime(_time);
    if (!oneshot) co_return co_await icon->Play();
    co_await icon->PlayOneShot();
    // A newer icon may have destroyed this copy while it was playing, hence the check.
    if (copy) Destroy(copy);
}
Task<> ActorContainer::StopEmoIcon() {
    // The icon leaves the member before the wait. A PlayEmoIcon that comes during the hiding
    // motion then neither cuts it short nor has its new icon forgotten here.
    const auto icon = std::exchange(_playingEmoIcon, nullptr);
    if (!icon) co_return;
    co_await icon->Stop();
    if (icon) Destroy(icon->GetSceneObject());
}

Task<> ActorContainer::Animate(std::string triggerName, bool oneshot) {
    return script::PlayStoryMotion(Motions(), std::move(triggerName), oneshot);
}
Task<> ActorContainer::StopAnimate() { return script::StopStoryMotion(Motions()); }

}  // namespace game::screens
