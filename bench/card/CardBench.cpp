/*
 * Draws two scenes, a grid of captioned widgets and a hundred fighters, in memory and on the card,
 * and compares the processor time of both. Painted sets up the screen and, for the card, a window;
 * the benchmark then builds its scene and calls Run, which draws it again and again into one
 * picture. The in-memory run of a scene has to come right before its card run, since a static
 * carries its time over; the order of the Args sees to that.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <ctime>

#include "bench/Allocations.h"
#include "platform/camera/Camera.h"
#include "platform/camera/ScenePicture.h"
#include "platform/card/Card.h"
#include "platform/card/Gl.h"
#include "platform/draw/Texture.h"
#include "platform/file/File.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/window/Screen.h"
#include "platform/window/Window.h"
#include "tests/support/TemporaryFolder.h"

namespace platform {

namespace {

// Reads a clock in seconds: 2 s and 500'000'000 ns give 2.5. Only the difference of two readings
// of the same clock means anything here.
double Seconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// A frame drawn in memory (0) and on the card (1). There the main thread may take a quarter of what the
// processor does for the other, on all its cores; "share" tells it. Where the processor plays the card, its
// drawing would count too: so what it is told to draw is counted and not done.
class Painted {
public:
    Painted(bool isOnCard, int width, int height) : _isOnCard(isOnCard) {
        if (isOnCard) {
            // The driver, the settings file and the path to it all have to be there before
            // Window::Open runs.
            setenv("SDL_VIDEODRIVER", "offscreen", 1);
            File::WriteAllBytes(_folder / "settings.json", BytesOf(R"({"display": {"renderer": "card"}})"));
            setenv("GAME_SETTINGS", (_folder / "settings.json").c_str(), 1);
            // Without a card the run would pass off another way of drawing as the card's, so the
            // program ends instead.
            if (!Window::Open({"Bench", width, height}) || !Card::Current()) std::abort();
            Texture::SetWaiting(true);
            // The stubs don't count anything themselves; the number comes from card->drawCount,
            // which Draw reads.
            gl.DrawArraysInstanced = [](unsigned, int, int, int) {};
            gl.DrawElementsInstanced = [](unsigned, int, unsigned, const void*, int) {};
            gl.DrawArrays = [](unsigned, int, int) {};
        }
        Screen::SetSize(width, height);
    }
    // The scene ends while the window is still open. The folder with the settings is a member and
    // so goes only after this body, when the window is closed.
    ~Painted() {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        Window::Close();
    }

    void Run(benchmark::State& state) {
        const auto picture = New<RenderTexture>(Screen::Width(), Screen::Height());
        // Three frames first, so that what is made once for a scene falls into neither the time
        // nor the allocations.
        for (int i = 0; i < 3; ++i) Draw(*picture);
        const int64_t before = bench::s_allocations;
        // On the card only the time of this thread counts, in memory that of all threads of the
        // process, so work spread over cores is added up. Neither clock runs while the threads
        // sleep.
        const clockid_t clock = _isOnCard ? CLOCK_THREAD_CPUTIME_ID : CLOCK_PROCESS_CPUTIME_ID;
        const double start = Seconds(clock);
        for (auto _ : state) Draw(*picture);
        const double each = (Seconds(clock) - start) / double(state.iterations());
        state.counters["allocations"] =
            benchmark::Counter(double(bench::s_allocations - before), benchmark::Counter::kAvgIterations);
        state.counters["draws"] = _draws;
        // Holds the time of whichever in-memory run came last. If a filter picks only card runs it
        // stays 0, and no share is told. With 8 ms in memory, 1.5 ms on the card is a share of
        // 0.1875 and passes, while 2.4 ms is 0.3 and marks the run as failed.
        static double s_inMemory = 0;  // of the same scene, measured just before
        if (!_isOnCard) s_inMemory = each;
        if (!_isOnCard || s_inMemory == 0) return;
        const double share = each / s_inMemory;
        state.counters["share"] = share;
        if (share > 0.25) state.SkipWithError("the card takes more than a quarter of the main thread's time");
    }

private:
    void Draw(RenderTexture& picture) {
        ScenePicture::Draw(picture);
        if (Card* card = Card::Current()) {
            card->Finish();
            // Finish comes first, so that draws it issues still belong to this frame. The exchange
            // sets the count back to 0, which makes _draws the number of the last frame and not a
            // sum.
            _draws = std::exchange(card->drawCount, 0);
        }
    }
    const bool _isOnCard;
    int _draws = 0;
    test::TemporaryFolder _folder;
};

void TwoThousandWidgets(benchmark::State& state) {
    Painted painted(state.range(0), 1280, 720);
    const auto grid = Canvas::Create("Canvas")->GetSceneObject()->AddComponent<GridLayout>();
    // With one unit to a pixel, all widgets fit on the screen: 40 columns take 40 * 30 + 39 * 2 =
    // 1278 of 1280, and 50 rows take 50 * 13 + 49 = 699 of 720.
    grid->SetCellSize({30, 13});
    grid->SetSpacing({2, 1});
    for (int i = 0; i < 2000; ++i) {
        const auto widget = SceneObject::Create("Widget", grid->GetSceneObject());
        widget->AddComponent<Image>()->SetColor(Color::Blue.WithAlpha(0.5f));
        const auto caption = SceneObject::Create("Caption", widget)->AddComponent<Label>();
        caption->GetRectangle()->Stretch();
        caption->SetText("Lv" + std::to_string(i));
        caption->SetFontSize(10);
    }
    painted.Run(state);
}
BENCHMARK(TwoThousandWidgets)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void HundredFighters(benchmark::State& state) {
    Painted painted(state.range(0), 720, 1280);
    PlainLook::Install();
    const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->SetFieldOfView(40);
    camera->GetTransform()->SetPosition({0, 52, -13});
    camera->GetTransform()->SetEulerAngles({57, 0, 0});
    Instantiate("Samples/Things/fight");
    const auto place = SceneObject::CreateInactive("Originals");
    const auto original = Instantiate("Prefabs/Characters/character_MossHare", place)->TakeOut();
    const auto scene = SceneObject::Create("Scene");
    // Ten rows of ten: i / 10 drops the remainder and gives the row, i % 10 the column. Fighter 37
    // stands at x = 7 * 1.7 - 8 = 3.9 and z = 3 * 2.6 - 4 = 3.8.
    for (int i = 0; i < 100; ++i) {
        Clone(*original, scene)
            ->GetTransform()
            ->SetPosition({float(i % 10) * 1.7f - 8, 0, float(i / 10) * 2.6f - 4});
    }
    // Lets the new objects live through one frame before they are drawn. Run itself runs no
    // frames, so it draws the same moment each time.
    FrameLoop::RunFrame(0.1f);
    painted.Run(state);
}
BENCHMARK(HundredFighters)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace

}  // namespace platform
