#include <benchmark/benchmark.h>

#include <iterator>

#include "bench/Allocations.h"
#include "framework/settings/EvalDefinitionValueFormula.h"

// A formula of ten terms beside the same expression in C++, both over the same look-up of values by name.
// "allocations" counts those of one evaluation; it has to be 0.
namespace game {
namespace {

constexpr auto c_formula = "!(first|second)&third|(fourth&!fifth|sixth)&(seventh|eighth)|!ninth&tenth";
std::string_view s_names[] = {"first", "second",  "third",  "fourth", "fifth",
                              "sixth", "seventh", "eighth", "ninth",  "tenth"};

uint32_t ValueOf(std::string_view name) {
    for (size_t i = 0; i < std::size(s_names); ++i) {
        if (name == s_names[i]) return 0x2545F491u >> i;
    }
    return 0;
}

void WrittenOut(benchmark::State& state) {
    for (auto _ : state) {
        benchmark::DoNotOptimize(s_names);
        uint32_t v[10];
        for (size_t i = 0; i < 10; ++i) v[i] = ValueOf(s_names[i]);
        benchmark::DoNotOptimize(v);
        uint32_t value = (~(v[0] | v[1]) & v[2]) | (((v[3] & ~v[4]) | v[5]) & (v[6] | v[7])) | (~v[8] & v[9]);
        benchmark::DoNotOptimize(value);
    }
}
BENCHMARK(WrittenOut);

void ParsedFormula(benchmark::State& state) {
    const DefinitionValueFormula formula(c_formula);
    const auto evaluate = [&] {
        return formula.Eval<uint32_t>(
            ValueOf, [](uint32_t a, uint32_t b) { return a & b; },
            [](uint32_t a, uint32_t b) { return a | b; }, [](uint32_t a) { return ~a; });
    };
    const int64_t before = bench::s_allocations;
    benchmark::DoNotOptimize(evaluate());
    state.counters["allocations"] = static_cast<double>(bench::s_allocations - before);
    for (auto _ : state) benchmark::DoNotOptimize(evaluate());
}
BENCHMARK(ParsedFormula);

}  // namespace
}  // namespace game
