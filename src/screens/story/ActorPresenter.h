#pragma once

#include <map>

#include "platform/object/Implements.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "script/story/StoryPresenters.h"

namespace game::script {
class StoryTime;
}

namespace game::screens {

class ActorContainer;
class AdvResourcesAssetSource;
class EmoIcon;

// Who stands on a story's stage.
class ActorPresenter final : public Implements<Component, script::IActorPresenter> {
public:
    void Inject(Ptr<AdvResourcesAssetSource> assetSource, Ptr<script::StoryTime> time);

    void RegisterNewActor(const std::string& id, const std::string& src) override { _actorInfos[id] = src; }
    // Who stands there already stays; from another place he fades away while he appears at the new one.
    Task<> ShowActor(std::string id, Vector2 coord, float duration) override;
    Task<> HideActor(std::string id, float duration) override;
    Task<> MoveActor(std::string id, Vector2 coord, float duration) override;
    Task<> RotateActor(std::string id, float rotation, float duration) override;
    Task<> ScaleActor(std::string id, float scale, float duration) override;
    Task<> PlayEmoIcon(std::string id, std::string emo, std::string pos, bool oneshot) override;
    Task<> StopEmoIcon(std::string id) override;
    Task<> PlayAnimation(std::string id, std::string animationName, bool oneshot) override;
    Task<> StopAnimation(std::string id) override;
    void SetEffect(const std::string& id, const std::string& effectName) override;
    void SetFace(const std::string& id, const std::string& face) override;
    void SetFocus(const std::vector<std::string>& ids) override;
    void HighlightAll() override;

private:
    Ptr<ActorContainer> Find(const std::string& id) const;  // none, with a warning, when he isn't there
    Ptr<ActorContainer> Create(const std::string& id);
    static Task<> Leave(Ptr<ActorContainer> container, float duration);

    Serialized<ActorContainer> _actorContainerTemplate{"actorContainerTemplate"};
    Serialized<std::vector<EmoIcon>> _icons{"icons"};  // by the names of their objects
    Ptr<AdvResourcesAssetSource> _assetSource;
    Ptr<script::StoryTime> _time;
    std::map<std::string, std::string> _actorInfos;  // the assets by id
    std::map<std::string, Ptr<ActorContainer>> _containers;
};

}  // namespace game::screens
