#include <benchmark/benchmark.h>

#include <vector>

#include "bench/Allocations.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/event/EventSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/widget/ScrollArea.h"
#include "platform/window/Input.h"
#include "platform/window/Screen.h"

namespace platform {

namespace {

constexpr int c_canvasWidgets = 2000;
constexpr float c_frame = 1.0f / 60;

void EndScene() {
    EngineScene::EndAll();
    FrameLoop::EndAllWaits();
}

Ptr<Label> AddCaption(const Ptr<SceneObject>& widget, std::string text) {
    const auto caption = SceneObject::Create("Caption", widget)->AddComponent<Label>();
    caption->GetRectangle()->Stretch();
    caption->SetText(std::move(text));
    caption->SetFontSize(10);
    return caption;
}

// Plates with a text in a grid, as a canvas holds and lays them out.
Ptr<GridLayout> AddWidgets() {
    const auto grid = Canvas::Create("Canvas")->GetSceneObject()->AddComponent<GridLayout>();
    grid->SetCellSize({30, 13});
    grid->SetSpacing({2, 1});
    for (int i = 0; i < c_canvasWidgets; ++i) {
        const auto widget = SceneObject::Create("Widget", grid->GetSceneObject());
        widget->AddComponent<Image>()->SetColor(Color::Blue.WithAlpha(0.5f));
        AddCaption(widget, "Lv" + std::to_string(i));
    }
    return grid;
}

// Compare it with WidgetsThroughSdl: the same rectangles and letters.
void CanvasUnchanged(benchmark::State& state) {
    AddWidgets();
    Bitmap picture(Screen::Width(), Screen::Height());
    ScenePicture::Draw(picture);
    const int64_t before = bench::s_allocations;
    for (auto _ : state) {
        picture.Fill(Color::White);
        ScenePicture::Draw(picture);
    }
    state.counters["allocations"] =
        benchmark::Counter(double(bench::s_allocations - before), benchmark::Counter::kAvgIterations);
    EndScene();
}
BENCHMARK(CanvasUnchanged)->Unit(benchmark::kMillisecond);

void LayoutUnchanged(benchmark::State& state) {
    AddWidgets();
    Canvas::ForceUpdateAll();
    for (auto _ : state) Canvas::ForceUpdateAll();
    EndScene();
}
BENCHMARK(LayoutUnchanged);

void LayoutRebuilt(benchmark::State& state) {
    const auto grid = AddWidgets();
    for (auto _ : state) Layout::RebuildNow(*RectangleOf(*grid));
    EndScene();
}
BENCHMARK(LayoutRebuilt)->Unit(benchmark::kMillisecond);

// 10,000 rows, of which only those exist that are seen: a row that leaves comes back at the other end with
// another text.
class RecycledRows final : public Component {
public:
    static constexpr int c_rows = 10000;
    static constexpr float c_height = 40;

    Ptr<ScrollArea> area;

    void Fill() {
        const auto& content = area->Content();
        for (int i = 0; i < 20; ++i) {
            const auto row = SceneObject::Create("Row", content->GetSceneObject());
            row->AddComponent<Image>()->SetColor(Color::Blue);
            RectangleOf(*row)->SetAnchors({0, 1}, {1, 1});
            RectangleOf(*row)->SetPivot({0.5f, 1});
            RectangleOf(*row)->SetSizeDelta({0, c_height - 4});
            _rows.push_back({RectangleOf(*row), AddCaption(row, ""), -1});
        }
    }

private:
    struct Row {
        Ptr<Rectangle> place;
        Ptr<Label> text;
        int index;
    };

    void OnLateUpdate() override {
        const int first = std::max(int(area->Content()->AnchoredPosition().y / c_height), 0);
        for (int index = first; index < first + int(_rows.size()); ++index) {
            Row& row = _rows[size_t(index) % _rows.size()];
            if (std::exchange(row.index, index) == index) continue;
            row.place->SetAnchoredPosition({0, -c_height * float(index)});
            row.text->SetText("Row " + std::to_string(index));
        }
    }

    std::vector<Row> _rows;
};

void ScrollRecycledList(benchmark::State& state) {
    const auto canvas = Canvas::Create("Canvas");
    const auto events = SceneObject::Create("Events");
    events->AddComponent<EventSystem>();
    events->AddComponent<PointerInput>();
    const auto list = SceneObject::Create("List", canvas->GetSceneObject());
    RectangleOf(*list)->Stretch();
    list->AddComponent<Mask>();
    list->AddComponent<Image>();
    const auto area = list->AddComponent<ScrollArea>();
    const auto content = RectangleOf(*SceneObject::Create("Content", list));
    content->SetAnchors({0, 1}, {1, 1});
    content->SetPivot({0.5f, 1});
    content->SetSizeDelta({0, RecycledRows::c_rows * RecycledRows::c_height});
    area->SetContent(content);
    area->SetDirections(false, true);
    const auto rows = list->AddComponent<RecycledRows>();
    rows->area = area;
    rows->Fill();
    area->SetVerticalPosition(0);  // the longest texts first

    Bitmap picture(Screen::Width(), Screen::Height());
    float direction = 1;
    const auto step = [&] {
        area->SetVelocity({0, 2000 * direction});
        if (area->VerticalPosition() < 0.01f) direction = -1;
        if (area->VerticalPosition() > 0.99f) direction = 1;
        FrameLoop::RunFrame(c_frame);
        ScenePicture::Draw(picture);
    };
    for (int i = 0; i < 1000; ++i) step();
    const int64_t before = bench::s_allocations;
    for (auto _ : state) step();
    state.counters["allocations"] =
        benchmark::Counter(double(bench::s_allocations - before), benchmark::Counter::kAvgIterations);
    EndScene();
}
BENCHMARK(ScrollRecycledList)->Unit(benchmark::kMillisecond);

// Forty figures before a camera; as many of them as the argument says have an outline.
void CameraWithOutlines(benchmark::State& state) {
    SceneObject::Create("Camera")->AddComponent<Camera>()->GetTransform()->SetPosition({0, 0, -12});
    for (int i = 0; i < 40; ++i) {
        const auto figure = SceneObject::Create("Figure")->AddComponent<Renderer>();
        figure->SetShape(PlainShape::Capsule);
        figure->GetTransform()->SetPosition({float(i % 10) * 1.5f - 7, float(i / 10) * 2.5f - 4, 0});
        if (i < state.range(0)) figure->GetSceneObject()->SetLayer(Layers::Outline);
    }
    Bitmap picture(Screen::Width(), Screen::Height());
    for (auto _ : state) ScenePicture::Draw(picture);
    EndScene();
}
BENCHMARK(CameraWithOutlines)->Arg(0)->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond);

}  // namespace

}  // namespace platform
