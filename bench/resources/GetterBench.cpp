#include <benchmark/benchmark.h>

#include "platform/scene/SceneObject.h"
#include "ui/resources/AssetTable.h"

// What a getter of loaded assets costs: within two times of looking a text up in a hash map.
namespace game::ui {
namespace {

constexpr int c_assets = 150;
constexpr std::string_view c_wanted = "Prefabs/Effects/InGame/Eff_Skill_RangeRing_77_CMN";

std::string AddressOf(int number) {
    return "Prefabs/Effects/InGame/Eff_Skill_RangeRing_" + std::to_string(number) + "_CMN";
}

void LookUpText(benchmark::State& state) {
    std::unordered_map<std::string, int> numbers;
    for (int i = 0; i < c_assets; ++i) numbers[AddressOf(i)] = i;
    const std::string wanted(c_wanted);
    for (auto _ : state) benchmark::DoNotOptimize(numbers.find(wanted)->second);
}
BENCHMARK(LookUpText);

void GetLoadedAsset(benchmark::State& state) {
    AssetTable assets;
    for (int i = 0; i < c_assets; ++i) {
        const auto reference = std::make_shared<assets::AssetReference>(
            AddressOf(i), SceneObject::CreateInactive("Asset")->TakeOut(), nullptr);
        reference->Retain();
        assets.Keep(AddressOf(i), reference);
    }
    for (auto _ : state) benchmark::DoNotOptimize(assets.Get<SceneObject>(c_wanted));
}
BENCHMARK(GetLoadedAsset);

}  // namespace
}  // namespace game::ui
