#pragma once

#include "platform/container/Inject.h"
#include "platform/container/Installer.h"
#include "screens/survey/WorldMapInGameResultViewController.h"
#include "screens/survey/WorldMapSurveyPlanViewController.h"

namespace game::data {
class MstConst;
class UserDungeons;
}  // namespace game::data
namespace game::ui {
struct ITutorialFreeTrigger;
struct ITutorialTrigger;
}  // namespace game::ui
namespace game::world {
class CloudCalculator;
class CloudChecker;
}  // namespace game::world

namespace game::scenes {

// A page whose presenter may have a tutorial before it.
class SurveyPageInstaller : public Installer {
protected:
    template <class Tutorial, class Presenter>
    void BindBefore() {
        Bind<Presenter>().Cached();
        BindInterfaces<Tutorial>().Single();
    }

    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::MstConst> _mstConst;
};

// The plan of a survey, which opens over the map.
class WorldMapSurveyPlanViewInstaller final : public SurveyPageInstaller {
public:
    void InstallBindings() override;

private:
    void BindPresenter();
    bool IsClearFirstDungeon() const;
    bool IsTutorialOpenCloud() const;  // it lies below the tutorial's cloud

    Inject<screens::WorldMapSurveyPlanViewController::Args> _args;
    Inject<world::CloudChecker> _cloudChecker;
    Inject<world::CloudCalculator> _cloudCalculator;
};

// Its result, over the map as well.
class WorldMapInGameResultViewControllerInstaller final : public SurveyPageInstaller {
public:
    void InstallBindings() override;

private:
    void BindPresenter();
    bool IsTutorialDungeon() const;

    Inject<screens::WorldMapInGameResultViewController::Args> _args;
};

}  // namespace game::scenes
