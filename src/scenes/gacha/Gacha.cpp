#include "scenes/gacha/Gacha.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/async/AsyncFlow.h"
#include "platform/camera/Camera.h"
#include "platform/container/Factory.h"
#include "platform/math/Maths.h"
#include "platform/window/Screen.h"
#include "scenes/transitions/SceneTransitions.h"
#include "screens/gacha/GachaDioramaModule.h"
#include "screens/gacha/GachaPlay.h"
#include "screens/gacha/GachaSelectPickup.h"
#include "screens/gacha/GachaTopViewController.h"
#include "screens/routing/ICommonWireFrame.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/PageNavigationController.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::scenes {

static const SceneType<Gacha> s_gacha;
static const SceneType<GachaTop> s_gachaTop;
static const SceneType<GachaPlay> s_gachaPlay;

// The arguments: the gacha to show first, and the list that is on its way.
Task<> Gacha::StartScene() {
    co_await GameSceneBase::StartScene();
    ui::GameUIManager::Base()->ClearCancel();
    usecases::GachaTopParam param;
    const auto& arguments = Arguments();
    if (const auto* id = std::any_cast<std::string>(&arguments.at(0))) param.GachaId = *id;
    if (const auto* list = std::any_cast<Ref<remote::IGachaListHandler>>(&arguments.at(1)))
        param.GachaListHandler = *list;
    _currentSubScene =
        co_await EntrySubScene<GachaTop>(EntrySubSceneParam(EntrySceneFlags(), std::move(param)));
    AsyncFlow::Run(PreLoadUI());
}
Task<> Gacha::PreLoadUI() {
    _preload = co_await assets::ResourceLoader::GetAssetReference<SceneObject>(
        "Prefabs/UI/OutGame/Gacha/UI_Layout_GachaSelectPickup", GetCancellationToken());
}
Task<> Gacha::DestroyScene(DestroySceneType type) {
    if (const auto preload = std::exchange(_preload, nullptr)) preload->Release();
    co_await GameSceneBase::DestroyScene(type);
    SingletonHelper::CallEvent_DestroyAndReset("ExitGacha");
}

template <class Scene>
Task<> Gacha::SwitchTo(SceneArgument param) {
    _currentSubScene = co_await ChangeSubScene<Scene>(TypeOf<MaskTransition>(), _currentSubScene,
                                                      EntrySubSceneParam(EntrySceneFlags(), std::move(param)),
                                                      "MaskTransitionGacha");
}
Task<> Gacha::ToGachaTop(usecases::GachaTopParam param) { return SwitchTo<GachaTop>(std::move(param)); }
Task<> Gacha::ToGachaPlay(usecases::GachaPlayParam param) { return SwitchTo<GachaPlay>(std::move(param)); }

Task<> Gacha::ToGachaSelectPickup(screens::GachaSelectPickupArgs args) {
    const auto top = Cast<GachaTop>(_currentSubScene);
    return top ? top->ToGachaSelectPickup(std::move(args)) : Task<>();
}

Task<> Gacha::ToStatusDetail(DioramaPlacementType placementType, std::string masterId, int level, int rank,
                             EnumElementType elementType) {
    co_await _commonWireFrame->ToGachaPickUpStatusDetail(
        PageNavigationController(),
        _detailEntryModelCreator->CreateForPlacementFromMasterIdWithMax(placementType, masterId, elementType),
        _detailEntryModelCreator->CreateForPlacementFromMasterId(placementType, masterId, level, rank,
                                                                 elementType));
}

float GachaTop::CalculateFOV(Vector2 screen) {
    constexpr float c_wide = 4 / 3.0f, c_long = 22 / 9.0f;  // height to width
    return Maths::Lerp(38, 42, Maths::Clamp01((screen.y / screen.x - c_wide) / (c_long - c_wide)));
}

Task<> GachaTop::StartScene() {
    _uiCameraProvider->OverlayOnCamera(_camera);
    _camera->SetFieldOfView(CalculateFOV(Screen::Size()));
    co_await GameSceneBase::StartScene();
    _diorama->Setup(_dioramaRoot);
    const auto param = std::any_cast<usecases::GachaTopParam>(EntryParam());
    co_await PageNavigationController()->Push(
        _gachaTopFactory->Create({param.GachaId, param.GachaListHandler}), true);
    // The footer lies over this page, also after a draw.
    if (const auto& footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter) footer->ToLastSibling();
}

Task<> GachaTop::ToGachaSelectPickup(screens::GachaSelectPickupArgs args) {
    return PageNavigationController()->Push(_gachaSelectPickupFactory->Create(std::move(args)), true);
}

Task<> GachaPlay::StartScene() {
    _uiCameraProvider->OverlayOnCamera(_camera);
    AsyncFlow::Run(ui::GameUIManager::GetInstance()->Hide());
    co_await GameSceneBase::StartScene();
    const auto param = std::any_cast<usecases::GachaPlayParam>(EntryParam());
    co_await PageNavigationController()->Push(_gachaPlayFactory->Create({param}), true);
}
Task<Ptr<ISceneTransition>> GachaPlay::CreateGachaTransition() {
    const auto transition = co_await CreateTransition(TypeOf<MaskTransition>(), "MaskTransitionGacha");
    co_await transition->OnTransition_Begin(this);
    co_return transition;
}
Task<> GachaPlay::DestroyScene(DestroySceneType type) {
    co_await GameSceneBase::DestroyScene(type);
    if (const auto ui = ui::GameUIManager::GetInstance(false)) ui->Show();
}

}  // namespace game::scenes
