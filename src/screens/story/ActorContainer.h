#pragma once

#include "framework/Platform.h"
#include "platform/math/Color.h"
#include "platform/math/Vector2.h"
#include "platform/scene/Component.h"
#include "platform/task/Task.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Image;
class Material;
}  // namespace platform
namespace game::script {
class StoryTime;
class Tweener;
}  // namespace game::script

namespace game::screens {

// What is seen of somebody: one of several faces, and places where signs of a mood appear.
class SpriteActor final : public Component {
public:
    Color GetColor() const;
    void SetColor(const Color& color);
    void ChangeFace(const std::string& faceId);  // nobody is seen with a face that isn't known
    void SetEffect(const std::string& type);     // "wave", "noisy_holo"; any other text is a plain look
    Ptr<SceneObject> GetEmoPosition(const std::string& positionId) const;  // the first one for unknown places

private:
    Serialized<Image> _actorRenderer{"actorRenderer"};
    Serialized<std::vector<Image>> _sprites{"sprites"};  // by the names of their objects
    Serialized<std::vector<SceneObject>> _emoIconPositions{"emoIconPositions"};
    Ref<Material> _material;
};

// A sign of somebody's mood.
class EmoIcon final : public Component {
public:
    void SetTime(Ptr<script::StoryTime> time);
    Task<> Play();
    Task<> PlayOneShot();
    Task<> Stop();

private:
    Serialized<float> _oneShotIdleTime{"oneShotIdleTime", 0.5f};
    Serialized<Animator> _animator{"animator"};
    Ptr<script::StoryTime> _time;
};

// Somebody on the stage, with all that moves. Of two motions of one kind the later one counts.
class ActorContainer final : public Component {
public:
    void Initialize(Ptr<SpriteActor> actor, Ptr<script::StoryTime> time);
    Ptr<SceneObject> ActorRoot() const { return _actorRoot; }
    Ptr<SpriteActor> Actor() const { return _actor; }

    Vector2 Position() const { return _position; }  // in the stage's coordinates
    void SetPosition(Vector2 position);
    void SetAlpha(float alpha);

    // True at the end; false when something else happens instead.
    Task<bool> ChangeAlpha(float alpha, float duration);
    Task<bool> ChangePosition(Vector2 position, float duration);
    Task<bool> ChangeScale(float scale, float duration);
    Task<bool> ChangeRotation(float degrees, float duration);
    void SetFocus(bool isFocus);  // in the light, and before the others

    Task<> PlayEmoIcon(Ptr<EmoIcon> original, std::string pos, bool oneshot);
    Task<> StopEmoIcon();
    Task<> Animate(std::string triggerName, bool oneshot);
    Task<> StopAnimate();

private:
    Ptr<script::Tweener> Tweens() const;
    Ptr<Animator> Motions() const;

    Serialized<SceneObject> _actorRoot{"actorRoot"};
    Ptr<SpriteActor> _actor;
    Ptr<EmoIcon> _playingEmoIcon;
    Ptr<script::StoryTime> _time;
    Vector2 _position;
    float _rotation = 0;
};

}  // namespace game::screens
