/*
 * Times filling and emptying lists of the framework and their counterparts from the standard
 * library. Each benchmark hands a whole round to Measure, which warms up, counts the allocations
 * of one round and then times the rest. A round has to leave its list as it found it, or later
 * rounds would do different work.
 */
#include <benchmark/benchmark.h>

#include <list>
#include <memory_resource>

#include "bench/Allocations.h"
#include "framework/collections/DictionaryList.h"
#include "framework/pooling/CachedLinkedList.h"

// A list whose length rises and falls, beside the standard one with a pool of its own. "allocations" counts
// those of a whole round once the pools are warm; it has to be 0.
namespace game {
namespace {

constexpr int c_count = 1000;

template <class Round>
void Measure(benchmark::State& state, Round&& round) {
    // Two rounds to warm up; the third is counted outside the timed loop, so the number doesn't
    // depend on the iterations.
    round();
    round();
    const int64_t before = bench::s_allocations;
    round();
    state.counters["allocations"] = static_cast<double>(bench::s_allocations - before);
    for (auto _ : state) round();
    // An item is one element added and removed again, so 500 rounds make 500'000 items.
    state.SetItemsProcessed(state.iterations() * c_count);
}

void StandardList(benchmark::State& state) {
    // Declared before the list, because the list gives its nodes back to the pool when it is
    // destroyed.
    std::pmr::unsynchronized_pool_resource pool;
    std::pmr::list<int> list(&pool);
    Measure(state, [&] {
        for (int i = 0; i < c_count; ++i) list.push_back(i);
        while (!list.empty()) list.pop_front();
    });
}
BENCHMARK(StandardList);

void CachedList(benchmark::State& state) {
    CachedLinkedList<int> list;
    Measure(state, [&] {
        for (int i = 0; i < c_count; ++i) list.AddLast(i);
        while (list.Count() > 0) list.RemoveFirst();
    });
}
BENCHMARK(CachedList);

void ListsByKey(benchmark::State& state) {
    DictionaryList<int, int> dictionary;
    // The rounds add and remove only 0 to 999, so the -1 stays and no key's list ever runs empty.
    for (int key = 0; key < 10; ++key) dictionary.Add(key, -1);
    Measure(state, [&] {
        for (int i = 0; i < c_count; ++i) dictionary.Add(i % 10, i);
        for (int i = c_count; i-- > 0;) dictionary.Remove(i % 10, i);
    });
}
BENCHMARK(ListsByKey);

void StandardListsByKey(benchmark::State& state) {
    std::unordered_map<int, std::vector<int>> dictionary;
    for (int key = 0; key < 10; ++key) dictionary[key].push_back(-1);
    Measure(state, [&] {
        for (int i = 0; i < c_count; ++i) dictionary[i % 10].push_back(i);
        // Going backwards makes std::find walk each list to its end: 999 is the 101st entry of
        // list 9, behind -1 and 99 others. Erasing the last entry then moves nothing.
        for (int i = c_count; i-- > 0;) {
            auto& list = dictionary[i % 10];
            list.erase(std::find(list.begin(), list.end(), i));
        }
    });
}
BENCHMARK(StandardListsByKey);

}  // namespace
}  // namespace game
