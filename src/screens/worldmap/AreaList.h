#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::data {
struct UserArea;
}
namespace game::ui {
struct ITutorialTrigger;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class WorldMapAreaUseCase;
}

namespace game::screens {

class UILayoutWorldMapArea;
class WorldMapAreaViewModelCreator;
class WorldMapWarp;
struct IHomeWireFrame;

// The seas that the player has reached. A tap takes his ship there.
class WorldMapAreaViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> ShowAreas(Task<std::vector<data::UserArea>> request);
    Task<> Select(std::string areaId);

    Inject<usecases::WorldMapAreaUseCase> _useCase;
    Inject<WorldMapAreaViewModelCreator> _viewModelCreator;
    Inject<WorldMapWarp> _warp;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ui::IUILoading> _uiLoading;
    Ptr<UILayoutWorldMapArea> _layout;
};

}  // namespace game::screens
