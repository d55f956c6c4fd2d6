#include <benchmark/benchmark.h>

#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/window/Screen.h"

namespace platform {

namespace {

constexpr int c_phoneWidth = 1080, c_phoneHeight = 1920;

// Whole screens of the game as a phone shows them, from those that ask most of the painter.
constexpr const char* c_screens[] = {"deck", "gacha", "home", "characters", "shop", "story"};

Ptr<SceneObject> ShowScreen(const std::string& name) {
    PlainLook::Install();
    Screen::SetSize(c_phoneWidth, c_phoneHeight);
    const auto canvas = Canvas::Create("Canvas")->GetSceneObject();
    canvas->AddComponent<CanvasScaler>()->SetReferenceResolution({c_phoneWidth, c_phoneHeight});
    return Instantiate("Samples/Screens/" + name, canvas);
}

void ScreenDrawn(benchmark::State& state) {
    const std::string name = c_screens[state.range(0)];
    state.SetLabel(name);
    ShowScreen(name);
    FrameLoop::RunFrames(10);
    Bitmap picture(c_phoneWidth, c_phoneHeight);
    for (int i = 0; i < 3; ++i) ScenePicture::Draw(picture);  // until pictures have their copies
    for (auto _ : state) ScenePicture::Draw(picture);
    EngineScene::EndAll();
}
BENCHMARK(ScreenDrawn)
    ->DenseRange(0, std::size(c_screens) - 1)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

// As a window shows it, frame after frame.
void ScreenUnchanged(benchmark::State& state) {
    const std::string name = c_screens[state.range(0)];
    state.SetLabel(name);
    ShowScreen(name);
    FrameLoop::RunFrames(10);
    for (int i = 0; i < 3; ++i) ScenePicture::ShowInWindow();
    for (auto _ : state) ScenePicture::ShowInWindow();
    EngineScene::EndAll();
}
BENCHMARK(ScreenUnchanged)
    ->DenseRange(0, std::size(c_screens) - 1)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

}  // namespace

}  // namespace platform
