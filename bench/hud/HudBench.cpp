#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "framework/core/TimeEx.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/camera/Camera.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/log/Log.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/ui/Canvas.h"
#include "platform/window/Screen.h"
#include "screens/hud/InGameUIRootViewControllers.h"
#include "tests/screens/hud/HudResources.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::screens {
namespace {

class NoLog final : public Object, public Implements<ILogHandler> {
public:
    void Handle(LogEntry) override {}
};

// A fight on a meadow as a phone shows it, with a display over it or without.
class Fight {
public:
    explicit Fight(bool hasDisplay) : _hasDisplay(hasDisplay) {
        PlainLook::Install();
        Log::SetHandler(New<NoLog>());  // some pictures need the whole game
        Catalogs::Add(_content);
        TimeEx::SetGameTimeFunc([] { return false; });
        ui::GameUIManager::SetCreator<ui::GameUIManager>();
        Screen::SetSize(720, 1280);
        const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
        camera->SetFieldOfView(40);
        camera->GetTransform()->SetPosition({0, 52, -13});
        camera->GetTransform()->SetEulerAngles({57, 0, 0});
        Instantiate("Samples/Things/fight");
        if (_hasDisplay) Show();
        for (int i = 0; i < 300; ++i) Step();
    }
    ~Fight() {
        EngineScene::EndAll();
        ui::GameUIManager::Destroy();
        FrameLoop::EndAllWaits();
        TimeEx::SetGameTimeFunc();
        Catalogs::Remove(*_content);
        Log::SetHandler(nullptr);
    }

    void Step() {
        if (_hasDisplay) {
            _root->PlayerStatus().UpdateStatus(-1, false);
            _root->UpperWindow().TimeLimit()->SetRemainTime(42);
        }
        FrameLoop::RunFrame(1.0f / 60);
    }

private:
    void Show() {
        const auto canvas = Canvas::Create("Canvas")->GetSceneObject();
        const auto scaler = canvas->AddComponent<CanvasScaler>();
        scaler->SetReferenceResolution({1080, 1920});
        _root->LoadBattleUI(canvas, _resources);
        UserCharacterStatusViewController::ViewModels party;
        for (int i = 0; i < 5; ++i) {
            const auto member = New<TestMember>();
            member->wait = static_cast<float>(2 * i);
            party.push_back(member);
        }
        _root->PlayerStatus()
            .SetupCharacterIconUI(std::move(party), true, UIParam::PlayerHpColor, _resources)
            .Forget();
        _root->UpperWindow().PlayStartInUpper();
        _root->UpperWindow().SetTrigger(UpperWindowTrigger::BossIn);
        _root->PlayerStatus().PlayStartInCard();
    }

    const bool _hasDisplay;
    Ref<FolderLocator> _content = New<FolderLocator>("content");
    Ref<HudResources> _resources = New<HudResources>();
    Ref<InGameUIAdventureRootViewController> _root = New<InGameUIAdventureRootViewController>();
};

// A steady frame allocates nothing.
void SteadyFrame(benchmark::State& state) {
    Fight fight(state.range(0));
    const int64_t before = bench::s_allocations;
    for (auto _ : state) fight.Step();
    state.counters["allocations"] =
        benchmark::Counter(double(bench::s_allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(SteadyFrame)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

// With its picture. The display may add half of what the fight takes.
void SteadyPicture(benchmark::State& state) {
    Fight fight(state.range(0));
    Bitmap picture(720, 1280);
    for (auto _ : state) {
        fight.Step();
        ScenePicture::Draw(picture);
    }
}
BENCHMARK(SteadyPicture)
    ->Arg(0)
    ->Arg(1)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

}  // namespace
}  // namespace game::screens
