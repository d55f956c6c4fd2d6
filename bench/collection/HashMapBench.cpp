/*
 * Compares the platform's HashMap with std::unordered_map in filling, finding and walking, for
 * numbers and texts as keys and at three sizes. RandomKeys and Filled give both maps the same
 * content, and each measure is a template over the map's type. COMPARE registers a measure for all
 * four types.
 */
#include <benchmark/benchmark.h>

#include <cstdint>
#include <random>
#include <string>
#include <unordered_map>
#include <vector>

#include "bench/KeptMemory.h"
#include "platform/collection/HashMap.h"

// Each measure runs for the program's map and for the standard one; the ratio of the two counts.
namespace platform {
namespace {

template <class K>
std::vector<K> RandomKeys(int64_t count) {
    // The fixed seed gives both maps the same keys. A number may come up twice, so a map can hold
    // slightly fewer entries than count.
    std::mt19937 random(1);
    std::vector<K> keys;
    for (int64_t i = 0; i < count; ++i) {
        if constexpr (std::is_same_v<K, std::string>) {
            keys.push_back("field/object_" + std::to_string(random()));
        } else {
            keys.push_back(static_cast<K>(random()));
        }
    }
    return keys;
}

template <class Map>
Map Filled(const std::vector<typename Map::key_type>& keys) {
    Map map;
    for (const auto& key : keys) map[key] = 1;
    return map;
}

template <class Map>
void Insert(benchmark::State& state) {
    const auto keys = RandomKeys<typename Map::key_type>(state.range(0));
    // The map starts empty and without reserved room, so growing is part of the time, and so is
    // destroying the map at the end of the statement.
    for (auto _ : state) benchmark::DoNotOptimize(Filled<Map>(keys));
}

template <class Map>
void Find(benchmark::State& state) {
    auto keys = RandomKeys<typename Map::key_type>(state.range(0));
    auto map = Filled<Map>(keys);
    // Looks the keys up in another order than they were inserted, so that a map that stores
    // entries in that order doesn't gain from neighbours in memory.
    std::shuffle(keys.begin(), keys.end(), std::mt19937(2));
    for (auto _ : state) {
        for (const auto& key : keys) {
            // The branch is chosen by whether the map has a Find. All keys were inserted, so the
            // results are dereferenced without a check. One iteration looks up all keys: divide
            // its time by the argument to get that of one lookup.
            if constexpr (requires { map.Find(key); }) {
                benchmark::DoNotOptimize(*map.Find(key));
            } else {
                benchmark::DoNotOptimize(map.find(key)->second);
            }
        }
    }
}

template <class Map>
void Walk(benchmark::State& state) {
    const auto map = Filled<Map>(RandomKeys<typename Map::key_type>(state.range(0)));
    for (auto _ : state) {
        int sum = 0;
        // Each value is 1, so the sum is the number of entries. Handing it on keeps the compiler
        // from dropping the loop.
        for (const auto& [key, value] : map) sum += value;
        benchmark::DoNotOptimize(sum);
    }
}

using Numbers = HashMap<int, int>;
using StandardNumbers = std::unordered_map<int, int>;
using Texts = HashMap<std::string, int>;
using StandardTexts = std::unordered_map<std::string, int>;

// The last line has no semicolon, as the place of use brings it.
#define COMPARE(measure)                                                  \
    BENCHMARK(measure<Numbers>)->Arg(30)->Arg(1000)->Arg(100000);         \
    BENCHMARK(measure<StandardNumbers>)->Arg(30)->Arg(1000)->Arg(100000); \
    BENCHMARK(measure<Texts>)->Arg(30)->Arg(1000)->Arg(100000);           \
    BENCHMARK(measure<StandardTexts>)->Arg(30)->Arg(1000)->Arg(100000)
COMPARE(Insert);
COMPARE(Find);
COMPARE(Walk);

}  // namespace
}  // namespace platform
