#include <benchmark/benchmark.h>

#include "world/manager/GridModule.h"

// A quest that finds its place among few others or many: what lies far away must not cost anything.
namespace game::world {
namespace {

class Occupant final : public Object {};

void FindFreePlace(benchmark::State& state) {
    GridModule grid(3, 3);
    std::vector<Ref<Occupant>> occupants;
    const int side = static_cast<int>(std::sqrt(state.range(0)));
    for (int x = 0; x < side; ++x) {
        for (int z = 0; z < side; ++z) {
            const Vector3 place{static_cast<float>(x) * 9, 0, static_cast<float>(z) * 9};
            grid.Register(Bounds::FromSize(place, {5.5f, 5.5f, 5.5f}),
                          occupants.emplace_back(New<Occupant>()));
        }
    }
    const Bounds box = Bounds::FromSize({40, 0, 40}, {5.5f, 5.5f, 5.5f});
    int tried = 0;
    const auto suits = [&](const Bounds&) { return ++tried % 10 == 0; };
    for (auto _ : state) benchmark::DoNotOptimize(grid.GetNearBounds(box, suits, nullptr, 100));
}
BENCHMARK(FindFreePlace)->Arg(100)->Arg(10000);

}  // namespace
}  // namespace game::world
