#pragma once

#include "platform/container/Inject.h"
#include "platform/container/Kernel.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "screens/home/HomeContracts.h"

namespace platform {
class Canvas;
}
namespace game::data {
class MstConst;
class UserDungeons;
}  // namespace game::data
namespace game::ui {
class RZUICanvas;
class TutorialGuideHandler;
struct ICanvasProvider;
struct IGuideIconProvider;
struct IScreenInteractionControl;
struct ITutorialFreeSetter;
struct ITutorialFreeTrigger;
}  // namespace game::ui
namespace game::usecases {
class WorldMapSceneUseCase;
}
namespace game::world {
class CloudPositionSearcher;
}

// What lessons on the home screen need.
namespace game::screens {

class HomePresenter;
class HomeViewController;
struct ITutorialStoryPlayer;

// Where something on the map lies on a canvas; on the system canvas unless another one is given.
class DungeonUIPositionGetter final : public Object {
public:
    Vector2 GetDungeonUIPosition(const world::IWorldMapDungeonPresenter& dungeonPresenter,
                                 Ptr<Canvas> canvas = nullptr) const;
    Vector2 GetUIPosition(const Vector3& position, Ptr<Canvas> canvas = nullptr) const;

private:
    Inject<usecases::WorldMapSceneUseCase> _worldMapScene;
    Inject<ui::RZUICanvas> _systemCanvas;
};

// After his first shells the player is shown the way to his crew.
class FormationTapShowerForTutorial final : public Object, public Implements<ITickable, IDisposable> {
public:
    bool CanShow() const;
    Task<> ShowTapUIIfNecessary(CancellationToken cancellationToken);  // the guide goes with the token
    Task<> SetFlagIfNecessary(CancellationToken token);                // he has found it
    void Tick() override;
    void Dispose() override;

private:
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<ui::ICanvasProvider> _canvasProvider;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::MstConst> _mstConst;
    std::shared_ptr<ui::TutorialGuideHandler> _handler;
};

// Warns a player who taps something else than the lesson is about.
class CloudTutorialStoryPlayer final : public Object {
public:
    using Dungeon = IHomeViewDelegate::Dungeon;
    using Action = IHomeViewDelegate::Action;

    void PlaySelectDungeonStory(Dungeon dungeon, Action onBack, Action onBattleStart);
    void PlayCloudTouchStory();

private:
    Task<> PlayThen(const char* story, Action onEnd);

    Inject<HomePresenter> _homePresenter;
    Inject<HomeViewController> _viewController;
    Inject<ITutorialStoryPlayer> _tutorialStoryPlayer;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<world::CloudPositionSearcher> _cloudPositionSearcher;
};

}  // namespace game::screens
