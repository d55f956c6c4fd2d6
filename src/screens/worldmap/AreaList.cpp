#include "screens/worldmap/AreaList.h"

#include "data/records/User.h"
#include "data/user/UserManager.h"
#include "framework/scenes/BackButton.h"
#include "platform/template/Template.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/worldmap/AreaListParts.h"
#include "screens/worldmap/WorldMapWarp.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

class UILayoutWorldMapArea final : public CancellationComponent {
public:
    Serialized<ui::UIButton> backButton{"backButton"};
    Serialized<UIWorldMapAreaList> list{"list"};
    Serialized<ui::UIPartsSeaDangerLevelIcon> seaDangerLevelIcon{"seaDangerLevelIcon"};
};
static const Template<UILayoutWorldMapArea> s_worldMapArea{
    "Prefabs/UI/OutGame/WorldMapAreaList/UI_Layout_WorldMapAreaList"};

Task<> WorldMapAreaViewController::ViewDidLoad() {
    const auto token = ViewToken();
    auto request = _useCase->GetWorldMapAreas(token);
    _layout = co_await ui::CreateWidget<UILayoutWorldMapArea>(s_worldMapArea.Address(),
                                                              View()->GetSceneObject(), token);
    if (!_layout) co_return;
    _layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onBackWorldMapAreaList");
    _layout->seaDangerLevelIcon->SetDifficultyLevelIcon(
        data::UserManager::GetInstance()->Parameter->DifficultyLevel, true, token);
    _layout->list->OnSelected = [this](const std::string& areaId) { RunBlocking(Select(areaId)); };
    AsyncFlow::Run(ShowAreas(std::move(request)));
}

// A player who still learns sees only plain seas.
Task<> WorldMapAreaViewController::ShowAreas(Task<std::vector<data::UserArea>> request) {
    const bool isLesson = !_tutorialTrigger->IsTutorialCompleted();
    const auto loading = isLesson ? OnRelease(nullptr) : co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto areas = co_await std::move(request);
    if (!_layout) co_return;
    _layout->list->SetData(isLesson ? _viewModelCreator->CreateViewModelMappingTutorial(areas)
                                    : _viewModelCreator->CreateViewModelMapping(areas));
}

Task<> WorldMapAreaViewController::Select(std::string areaId) {
    const auto place = _warp->FindPlace(areaId);
    if (!place) co_return co_await Dismiss();
    const BackButtonHold backButton;
    const CompletionSource<> gone;
    OnUnLoad([gone] { gone.TrySetResult(); });
    co_await Dismiss();
    co_await gone.Task();
    co_await _homeWireFrame->ToWarpPoint(
        [warp = Ptr<WorldMapWarp>(_warp), place = *place] { return warp->PutShip(place); });
}

}  // namespace game::screens
