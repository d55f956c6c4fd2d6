/*
 * Times a frame of the cloud manager over the sea, once with all clouds and once with only those
 * that count as shown. Sea sets up the content, the asset manager and a container from which the
 * CloudManager is resolved, and takes it all down again. MapFrame runs a frame to learn which
 * clouds are shown, destroys the others if its argument is 0, lets some frames pass and then
 * measures. The gap between the two times is the price of the unseen clouds.
 */
#include <benchmark/benchmark.h>

#include "assets/catalog/AddressableAssetManagerBridge.h"
#include "assets/loader/ResourceManager.h"
#include "bench/Allocations.h"
#include "data/master/MasterAccessors.h"
#include "data/user/UserDungeons.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Container.h"
#include "platform/content/Catalogs.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/CloudGetter.h"
#include "world/map/RestrictCloudBounds.h"
#include "world/movement/NavMeshManager.h"

// A frame of the sea with clouds everywhere, and with those alone that the camera sees: what it doesn't see
// must cost next to nothing.
namespace game::world {
namespace {

class Content final : public assets::ResourceManager {
protected:
    Task<Ref<assets::IAddressableAssetManager>> CreateAddressableAssetManager(std::string) override {
        const auto bridge = New<assets::AddressableAssetManagerBridge>();
        co_await bridge->Initialize();
        co_return bridge;
    }
};
const ComponentType<Content> s_content;

struct Clock final : Object, Implements<net::ITimeProvider> {
    bool IsValid() const override { return true; }
    // The time stands still, so whatever depends on it comes out the same in each run.
    DateTime Time() const override { return {2025, 6, 15, 12, 0, 0, DateKind::Utc}; }
    DateTimeOffset TimeOffset() const override { return DateTimeOffset(Time()); }
};

// Runs frames until the task is done, as nothing else runs them here. A task that never completes
// would keep this loop going for ever.
template <class T>
void RunUntilEnd(const Task<T>& task) {
    while (!task.IsCompleted()) FrameLoop::RunFrame(0.01f);
    task.GetResult();
}

class Sea {
public:
    Sea() {
        // This path and the locator's are relative, so the program has to be started from the
        // folder that contains "content".
        setenv("GAME_CONTENT_FOLDER", "content", 1);
        PlainLook::Install();
        Catalogs::Add(_locator);
        SingletonHelper::SetupDerivedGO<Content, assets::ResourceManager>();
        RunUntilEnd(assets::ResourceManager::GetInstance()->SetupAddressable());
        // These types are bound to an empty Ptr: the container can answer for them, but whoever
        // asks for one gets null.
        BindToNothing<IUserShipPositionGetter, INavMeshSurfaces, world::CloudGetter>();
        Bind<data::UserDungeons, data::MstMainDungeons, data::MstRestrictClouds, data::MstConst,
             RestrictCloudBoundsGetter, CloudChecker, CloudManipulator>();
        _container->Bind<CloudCalculator>().WithArguments(1000.0f, 1000.0f, 20.0f).Single();
        _container->BindWithInterfaces<Clock>().Cached();
        _container->BindWithInterfaces<CloudManager>().OnNewSceneObject().Single();
        // Resolved only after all bindings are made. Its initialization has to end before the
        // first measured frame, so it is waited for here.
        clouds = _container->Resolve<CloudManager>();
        RunUntilEnd(clouds->InitializeFromLoginData(false, false));
    }
    ~Sea() {
        // Objects of the scene go first, while the asset manager still exists; the locator goes
        // last, when nothing is left that would load through it.
        EngineScene::EndAll();
        assets::ResourceManager::Destroy();
        FrameLoop::EndAllWaits();
        Catalogs::Remove(*_locator);
    }

    Ptr<CloudManager> clouds;

private:
    template <class... T>
    void Bind() {
        (_container->Bind<T>().Cached(), ...);
    }
    template <class... T>
    void BindToNothing() {
        (_container->Bind<T>().Instance(Ptr<T>()), ...);
    }

    Ref<FolderLocator> _locator = New<FolderLocator>("content");
    Ref<Container> _container = New<Container>("Sea");
};

void MapFrame(benchmark::State& state) {
    const Sea sea;
    const auto frame = [&] {
        FrameLoop::RunFrame(0.02f);
        sea.clouds->UpdateScene();
    };
    // IsShow is asked below, so the manager has to have updated the clouds at least once.
    frame();
    int64_t cells = 0;
    for (const auto& cloud : sea.clouds->GetCloudEnumerator()) {
        const bool isSeen = cloud->IsShow();
        if (!isSeen && state.range(0) == 0) Destroy(cloud->GetSceneObject());
        // Counts the clouds that stay: of 300 clouds with 40 in sight, 40 for argument 0 and all
        // 300 for argument 1.
        cells += isSeen || state.range(0);
    }
    // Ten frames for the destroyed objects to go and for lists to reach their size. The
    // allocations after that are a sum over all iterations, not a number per frame.
    for (int i = 0; i < 10; ++i) frame();
    const int64_t before = bench::s_allocations;
    for (auto _ : state) frame();
    state.counters["allocations"] = static_cast<double>(bench::s_allocations - before);
    state.counters["cells"] = static_cast<double>(cells);
}
BENCHMARK(MapFrame)->ArgName("everywhere")->Arg(0)->Arg(1);

}  // namespace
}  // namespace game::world
