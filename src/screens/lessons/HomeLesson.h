#pragma once

#include <map>
#include <optional>
#include <string>

#include "framework/pooling/AutoReleaseObject.h"
#include "framework/scenes/BackButton.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "screens/home/HomeViewController.h"

namespace game {
struct IAsyncActivityControl;
struct ISceneTransition;
}  // namespace game
namespace game::ui {
struct IScreenInteractionControl;
}

namespace game::screens {

class HomePresenter;
struct IHomeWaiter;
struct IHomeWireFrame;
struct IInputBlocker;
struct ITutorialStoryPlayer;
struct IWorldMapResultAndDiscoveryController;

// A visit of the home screen on which the player learns something. It stands before the usual presenter, lets
// through what the lesson leaves to him, and teaches as soon as the map is to be seen.
class HomeLesson : public Object, public Implements<IHomeViewDelegate> {
public:
    Task<> OnStart() override;
    void OnUpdate() override;
    void OnUnLoad() override;
    void OnSelectShip(Ptr<world::IShip> ship) override;
    void OnSelectDungeon(Dungeon dungeon, Action onBack, Action onBattleStart) override;
    Task<> OnSelectEventPortal(std::string id) override;
    void OnSelectCloud(const world::CloudTouchResult& cloud) override;

protected:
    struct Manner {
        bool isMapOpen = true;       // ships, dungeons and portals answer the player's own taps
        bool endsElsewhere = false;  // the screen stays closed: the lesson leads to another one
        bool hasHeader = false;      // the header comes in with the menus
        bool alwaysComesIn = false;  // they do so after a battle, too
        bool awaitsResult = true;    // what a battle has changed is shown first
    };
    explicit HomeLesson(Manner manner) : _manner(manner) {}

    virtual Task<> Teach(CancellationToken token) = 0;
    virtual Task<> Prepare(CancellationToken) { return {}; }  // while the map is still covered

    CancellationToken ViewToken() const;
    Task<> PlayStory(const char* name, std::map<std::string, std::string> variables = {}) const;
    void KeepBackKeyOff() { _backKey.emplace(); }  // until the visit ends, or the next call
    void FreeBackKey() { _backKey.reset(); }
    Task<> GoOnAsUsual(CancellationToken token);  // with a visit on which there is nothing to learn after all
    void Run(Task<> task) const;                  // the screen is blocked meanwhile

    Inject<HomePresenter> _base;
    Inject<HomeViewController> _viewController;
    Inject<HomeViewController::Args> _args;
    Inject<IHomeWaiter> _homeWaiter;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<IWorldMapResultAndDiscoveryController> _resultAndDiscovery;
    Inject<ITutorialStoryPlayer> _tutorialStoryPlayer;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;

private:
    void FreeHands();
    Task<> PlayStartSequence(Ptr<ISceneTransition> transition, CancellationToken token);
    AutoReleaseHandle TieHands() const;

    Inject<IInputBlocker> _inputBlocker;
    Inject<world::WorldMapInputController> _inputController;

    Manner _manner;
    AutoReleaseHandle _untilTheEnd;
    std::optional<BackButtonHold> _backKey;
};

}  // namespace game::screens
