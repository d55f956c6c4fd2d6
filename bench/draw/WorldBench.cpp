#include <benchmark/benchmark.h>

#include <vector>

#include "platform/camera/Camera.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/window/Screen.h"

namespace platform {

namespace {

// A fight on a meadow as a phone shows it.
void FightPicture(benchmark::State& state) {
    PlainLook::Install();
    Screen::SetSize(720, 1280);
    const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->SetFieldOfView(40);
    camera->GetTransform()->SetPosition({0, 52, -13});
    camera->GetTransform()->SetEulerAngles({57, 0, 0});
    Instantiate("Samples/Things/fight");
    FrameLoop::RunFrame(0.1f);
    Bitmap picture(720, 1280);
    for (auto _ : state) ScenePicture::Draw(picture);
    EngineScene::EndAll();
}
BENCHMARK(FightPicture)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

// One character more, when the first one is there.
void CloneCharacter(benchmark::State& state) {
    PlainLook::Install();
    const auto place = SceneObject::CreateInactive("Originals");
    const auto original = Instantiate("Prefabs/Characters/character_MossHare", place)->TakeOut();
    const auto scene = SceneObject::Create("Scene");
    // As many as fight at once, then they leave.
    constexpr size_t c_fighters = 100;
    std::vector<Ptr<SceneObject>> fighters;
    for (auto _ : state) {
        fighters.push_back(Clone(*original, scene));
        if (fighters.size() < c_fighters) continue;
        state.PauseTiming();
        for (const auto& fighter : fighters) DestroyNow(fighter);
        fighters.clear();
        state.ResumeTiming();
    }
    EngineScene::EndAll();
}
BENCHMARK(CloneCharacter)->Unit(benchmark::kMicrosecond);

}  // namespace

}  // namespace platform
