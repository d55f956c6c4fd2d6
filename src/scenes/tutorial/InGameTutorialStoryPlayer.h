#pragma once

#include "platform/container/Inject.h"
#include "platform/container/Kernel.h"
#include "screens/hud/IBattleStoryPlayer.h"
#include "screens/worldmap/WorldMapInputBlocker.h"
#include "world/manager/IWorldMapRoot.h"
#include "world/story/StoryScene.h"

namespace game::battle {
struct IBattleCameraMediator;
}
namespace game::screens {
class WorldMapNpcPresenter;
}

namespace game::scenes {

// Lets stories play in a battle: its camera looks where they want, and whoever fights can act in them. Nobody
// is made for a story here.
class InGameTutorialStoryPlayerImp final
    : public Object,
      public Implements<world::IWorldCameraPresenter, world::IWorldActorPresenter, screens::IInputBlocker,
                        world::IWorldMapRoot, ITickable, screens::IBattleStoryDelegate> {
public:
    void Focus(const std::vector<Ptr<world::IWorldActor>>& target, float fov, float time,
               const Vector3& offset, std::function<void()> onComplete, EasingType easingType) override;
    void FocusToDefault(std::function<void()> onComplete, EasingType easingType) override;
    Ptr<Animator> GetCameraMotionController() override;

    // "pivot...", "boss...", or a member of the party by his number at the end of the id.
    Ptr<world::IWorldActor> Get(const std::string& actorId) override;
    void CreateNPC(const std::string&, const std::string&, const Vector3&,
                   std::function<void(Ptr<world::IWorldActor>)>) override;
    void Delete(const std::string&) override;
    void Add(Ptr<world::IWorldActor>) override;

    AutoReleaseHandle Block() override;
    Ptr<SceneObject> WorldMapRoot() const override;
    void Tick() override;
    void StartStory() override {}
    void EndStory() override;  // they walk by themselves again

private:
    Ptr<world::IWorldCameraPresenter> Camera() const;
    Ptr<world::IWorldActor> Engage(const std::string& actorId, const Ptr<SceneObject>& body, bool walks);

    Inject<battle::IBattleCameraMediator> _battleCameraMediator;
    struct Actor {
        Ref<screens::WorldMapNpcPresenter> presenter;
        Ptr<SceneObject> body;
    };
    std::vector<Actor> _actors;
};

}  // namespace game::scenes
