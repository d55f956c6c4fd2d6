#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/container/Installer.h"
#include "screens/home/HomeViewController.h"

namespace game::data {
class GameResultHolder;
class UserDungeons;
struct IGameSessionStore;
}  // namespace game::data
namespace game::ui {
struct ITutorialFreeTrigger;
struct ITutorialTrigger;
}  // namespace game::ui

namespace game::scenes {

// The home screen. Each visit has one of its own.
class HomeViewInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    void InstallPresenters();
    bool InstallLesson();   // the first one that is due takes the usual presenter's place
    void InstallNotices();  // what others tell at the start of a visit
    template <class Lesson>
    bool BindIf(bool isDue);
    bool IsFirstIslandCleared() const;
    bool IsSecondClueDue() const;

    Inject<screens::HomeViewController::Args> _args;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::MstConst> _mstConst;
    Inject<data::IGameSessionStore> _gameSessionStore;
    Inject<data::GameResultHolder> _gameResultHolder;
};

}  // namespace game::scenes
