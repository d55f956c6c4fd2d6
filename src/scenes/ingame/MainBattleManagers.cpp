#include "scenes/ingame/MainBattleManagers.h"

#include "battle/ai/ManagementTargetSearchService.h"
#include "battle/events/InGameEventManager.h"
#include "framework/core/TimeEx.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/container/Container.h"
#include "platform/physics/Passing.h"
#include "screens/staging/BattleDirectionPresenter.h"
#include "screens/staging/CameraAnimationPresenter.h"
#include "screens/staging/ObjectMotionPresenter.h"
#include "screens/staging/ObjectRendererPresenter.h"
#include "screens/staging/TapFlag.h"
#include "ui/animation/GeneralAnimation.h"
#include "ui/audio/SystemSePlayer.h"
#include "world/events/EventManager.h"

namespace game::scenes {

using namespace battle;
using namespace screens;

void MainInGameManager::SetupInterface() {
    SetInterface(
        LazyGetterHelper::Create([this]() -> Ptr<world::ICameraAnimationPresenter> {
            const auto camera = BattleCameraController()->GetSceneObject();
            _cameraAnimation =
                New<CameraAnimationPresenter>(camera->GetComponentInChildren<ui::GeneralAnimation>(true));
            return _cameraAnimation;
        }),
        LazyGetterHelper::Create([this]() -> Ptr<world::IMotionPresenter> {
            return BattleCameraController()->GetSceneObject()->GetOrAddComponent<CameraMotionPresenter>();
        }),
        LazyGetterHelper::Create(
            [this]() -> Ptr<ITapFlagPresenter> { return GetSceneObject()->GetOrAddComponent<TapFlag>(); }));
}

void MainBattleManager::SetupInterface(Ptr<IInGameMediator> inGameMediator, Ptr<ISkillMediator> skillMediator,
                                       Ptr<InGameLogger> inGameLogger) {
    BattleManager::SetupInterface(inGameMediator, std::move(skillMediator), std::move(inGameLogger));
    SetInterface(LazyGetterHelper::Create([this, inGameMediator]() -> Ptr<IBattleDirectionPresenter> {
        const auto presenter = GetSceneObject()->GetOrAddComponent<BattleDirectionPresenter>();
        presenter->SetTapGuard(_tapGuard);
        presenter->SetupInterface(inGameMediator, _notification, this);
        return presenter;
    }));
}

// ---- Field objects

Task<> MainFieldObjectManager::FieldObjectInitialize(FieldObjectInitializerNotificationParam param) {
    const auto controller = param.Controller;
    const auto object = controller->GetSceneObject();
    const Ptr<ui::IObjectRendererPresenter> renderers =
        object->GetOrAddComponent<ObjectRendererPresenter>()->AsSetup(
            ui::ObjectRendererType::Object, Cast<IFrustumCullingMediator>(BattleCameraMediator()));
    controller->SetInterface(LazyGetterHelper::Create(renderers),
                             LazyGetterHelper::Create([object]() -> Ptr<world::IMotionPresenter> {
                                 return object->GetOrAddComponent<ObjectMotionPresenter>();
                             }),
                             LazyGetter<Ptr<world::IEventMediator>>(world::EventManager::GetInstance()),
                             _targetRelationCheckerFactory, _sePlayer);
    controller->SetGameSpeed(GameSceneManager::GetInstance()->GameSpeed());
    co_await controller->Initialize(param.InitializeParam);
    OnInitializedFieldObject().Raise(param);
}

void MainFieldObjectManager::OnGamePause() {
    _pauses.clear();
    for (const auto& [id, object] : CachedEnumerateObject())
        _pauses.push_back(object->AutoReleaseGamePause());
}
void MainFieldObjectManager::OnUpdateGameSpeed() {
    const float speed = GameSceneManager::GetInstance()->GameSpeed();
    for (const auto& [id, object] : CachedEnumerateObject()) object->SetGameSpeed(speed);
}

// ---- The floor

Task<> MainMapManager::MapInitialize(Ptr<MapController> mapController, CancellationToken) {
    return mapController->Initialize();
}

// What lies on the floor shows itself.
Task<> MainMapManager::MapPostInitialize(Ptr<MapController> mapController, CancellationToken) {
    ObjectRendererCollectParam param;
    param.IgnoreParentType = &DescribedType<world::ModelObjectComponent>();
    param.IgnoreExclusiveParent = mapController;
    const auto presenter = mapController->GetSceneObject()->GetOrAddComponent<ObjectRendererPresenter>();
    mapController->SetInterface(LazyGetterHelper::Create(presenter->AsSetup(
        ui::ObjectRendererType::Map, Cast<IFrustumCullingMediator>(BattleCameraMediator()), param)));
    return {};
}

void MainMapManager::OnUpdateGameSpeed() { SetGameSpeed(GameSceneManager::GetInstance()->GameSpeed()); }

// ---- Physics

// Who fights stands on the ground all the time, and walks by the navigation mesh, which keeps fighters apart.
MainPhysicsManager::MainPhysicsManager() {
    Physics::SetAutoSimulating(false);
    Physics::SetPassing(Layers::Character,
                        Layers::MaskOf(Layers::Ground) | Layers::MaskOf(Layers::Character));
}

void MainPhysicsManager::UpdateScene() {
    const float step = TimeEx::GameFixedDeltaTime();
    if (Physics::IsAutoSimulating() || !IsValidSimulate || step <= 0) return;
    for (_time += TimeEx::GameDeltaTime(); _time >= step; _time -= step) Physics::Simulate(step);
}

void MainPhysicsManager::OnDestroyed() {
    PhysicsManager::OnDestroyed();
    Physics::SetAutoSimulating(_wasAutoSimulating);
}

// ---- The one of each kind

namespace {

// The battle's kind of a manager, filled by the battle's container while there is one.
template <class Derived, class Base>
void SetUpComponent(const Ptr<Container>& container) {
    SingletonHelper::SetupDerivedGO<Derived, Base>([container](SceneObject& place) -> Ptr<Base> {
        const auto manager = place.AddComponent<Derived>();
        if (container) container->InjectNow(manager);
        return manager;
    });
}
template <class Derived, class Base>
void SetUpObject(const Ptr<Container>& container) {
    SingletonHelper::SetupDerived<Derived, Base>([container]() -> Ref<Base> {
        if (container) return container->Make<Derived>();
        return New<Derived>();
    });
}

}  // namespace

void SetUpBattleSingletons(const Ptr<Container>& container) {
    SetUpComponent<MainFieldObjectManager, FieldObjectManager>(container);
    SetUpComponent<MainMapManager, MapManager>(container);
    SetUpComponent<MainPhysicsManager, PhysicsManager>(container);
    SetUpObject<ManagementTargetSearchService, TargetSearchService>(container);
    SetUpObject<InGameEventManager, world::EventManager>(container);
}

}  // namespace game::scenes
