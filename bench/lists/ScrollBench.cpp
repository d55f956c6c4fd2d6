#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "ui/lists/RZUICollectionView.h"

namespace game::ui {
namespace {

class Rows final : public Object, public Implements<IRZUICollectionViewDataSource> {
public:
    explicit Rows(int count) : _count(count) {}
    int NumberOfItemsInSection(RZUICollectionView&, int) override { return _count; }
    Ptr<RZUICollectionViewCell> CellForItemAtIndexPath(RZUICollectionView& view, RZUIIndexPath) override {
        ++shown;
        return view.DequeueReusableCell<RZUICollectionViewCell>();
    }
    int shown = 0;

private:
    int _count;
};

// A frame in which the list moves on by most of a row, there and back. It takes the same time for 100 rows
// and for 10,000, and allocates nothing.
void ScrollFrame(benchmark::State& state) {
    const auto canvas = Canvas::Create("Canvas");
    const auto object = SceneObject::Create("List", canvas->GetSceneObject());
    object->AddComponent<Image>();
    RectangleOf(*object)->SetSizeDelta({300, 500});
    const auto list = object->AddComponent<RZUICollectionView>();
    const auto rows = New<Rows>(static_cast<int>(state.range(0)));
    list->SetDataSource(rows);
    FrameLoop::RunFrames(3);

    const auto content = list->ScrollArea()->Content();
    const float last = content->Height() - 500;
    float position = 0, step = 70;
    const auto scroll = [&] {
        if (position + step < 0 || position + step > last) step = -step;
        position += step;
        content->SetAnchoredPosition({0, position});
        FrameLoop::RunFrame(1.0f / 60);
    };
    for (int i = 0; i < 1000; ++i) scroll();
    const int64_t before = bench::s_allocations;
    rows->shown = 0;
    for (auto _ : state) scroll();
    state.counters["allocations"] =
        benchmark::Counter(double(bench::s_allocations - before), benchmark::Counter::kAvgIterations);
    state.counters["new rows"] = benchmark::Counter(rows->shown, benchmark::Counter::kAvgIterations);
    EngineScene::EndAll();
    FrameLoop::EndAllWaits();
}
BENCHMARK(ScrollFrame)->Arg(100)->Arg(10000);

}  // namespace
}  // namespace game::ui
