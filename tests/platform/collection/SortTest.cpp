/*
 * Pins down how Sort and StableSort order their items, including where Sort leaves equal ones.
 * Small inputs are written out by hand, larger ones are checked against std::sort, and two hostile
 * comparisons test the running time and the bounds. The strings for equal items record one
 * particular sequence of swaps, so another correct but unstable algorithm would fail here.
 */
#include "platform/collection/Sort.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>
#include <string>
#include <vector>

#include "platform/object/Exception.h"

namespace platform {
namespace {

using testing::ElementsAre;

struct Item {
    int key;
    char name;
    bool operator==(const Item&) const = default;
};

std::string NamesAfterSort(std::vector<Item> items) {
    Sort(items, By(&Item::key));
    std::string names;
    for (const auto& item : items) names += item.name;
    return names;
}

TEST(Sort, PutsEqualItemsWhereCallersExpectThem) {
    EXPECT_EQ(NamesAfterSort({{1, 'a'}, {1, 'b'}}), "ab");
    EXPECT_EQ(NamesAfterSort({{2, 'a'}, {1, 'b'}}), "ba");
    EXPECT_EQ(NamesAfterSort({{1, 'a'}, {1, 'b'}, {0, 'c'}}), "cba") << "three items may change places";
    EXPECT_EQ(NamesAfterSort({{1, 'a'}, {1, 'b'}, {0, 'c'}, {1, 'd'}}), "cabd") << "more keep their order";

    // 17 equal items: the pivot goes next to the end, and every pair around it changes sides.
    std::vector<Item> equal;
    for (int i = 0; i < 17; ++i) equal.push_back({0, static_cast<char>('a' + i)});
    // The pivot 'i' at index 8 changes places with 'p' at 15. Then b and o, c and n, up to g and j
    // change sides, and last h and p; the pivot returns to 8 and sends h to 15.
    EXPECT_EQ(NamesAfterSort(equal), "aonmlkjpigfedcbhq");
}

TEST(Sort, SortsEveryShapeOfInput) {
    for (const int count : {17, 100, 5000}) {
        std::vector<std::vector<int>> inputs(5);
        for (int i = 0; i < count; ++i) {
            inputs[0].push_back(i);
            inputs[1].push_back(-i);
            inputs[2].push_back(i % 3);
            // The product wraps as unsigned and the shift leaves 24 bits, so the result fits an
            // int.
            inputs[3].push_back(static_cast<int>(i * 2654435761u >> 8));
            inputs[4].push_back(i % 2 ? i : count - i);
        }
        for (auto& input : inputs) {
            auto expected = input;
            std::sort(expected.begin(), expected.end());
            Sort(input);
            EXPECT_EQ(input, expected);
        }
    }
}

// Decides late which item is larger, so that every pivot turns out to be among the smallest.
struct WorstOrder {
    std::vector<int> ranks;
    int decided = 0;
    int candidate = 0;
    int comparisons = 0;

    explicit WorstOrder(int count) : ranks(count, count) {}
    int Compare(int a, int b) {
        ++comparisons;
        const int open = static_cast<int>(ranks.size());
        // Of two undecided items one gets the next low rank: a if it is the candidate, otherwise
        // b. It then stays below whatever is still undecided, so earlier answers remain true.
        // Comparing 0 and 1 first gives item 0 rank 0 and makes 1 the candidate.
        if (ranks[a] == open && ranks[b] == open) ranks[a == candidate ? a : b] = decided++;
        if (ranks[a] == open) {
            candidate = a;
        } else if (ranks[b] == open) {
            candidate = b;
        }
        return ranks[a] - ranks[b];
    }
};

TEST(Sort, StaysFastForTheWorstInput) {
    constexpr int count = 4000;
    WorstOrder order(count);
    std::vector<int> items(count);
    std::iota(items.begin(), items.end(), 0);
    Sort(items, [&](int a, int b) { return order.Compare(a, b); });
    EXPECT_TRUE(std::is_sorted(items.begin(), items.end(),
                               [&](int a, int b) { return order.ranks[a] < order.ranks[b]; }));
    // 12 is log2 of 4000 rounded up, which allows 288,000 comparisons.
    EXPECT_LT(order.comparisons, count * 12 * 6) << "millions without the second way to sort";
}

TEST(Sort, StaysInsideTheItemsWhenTheComparisonContradictsItself) {
    std::vector<int> items(100);
    // True for both orders of a pair fits no order at all, so the sort has to give up with an
    // exception.
    EXPECT_THROW(Sort(items, [](int, int) { return true; }), InvalidOperationException);
}

TEST(StableSort, ComparesByEachKeyInTurn) {
    std::vector<Item> items{{1, 'b'}, {2, 'a'}, {1, 'a'}, {2, 'b'}, {3, 'a'}};
    StableSort(items, ByDescending(&Item::name));
    EXPECT_THAT(items, ElementsAre(Item{1, 'b'}, Item{2, 'b'}, Item{2, 'a'}, Item{1, 'a'}, Item{3, 'a'}));
    // Within a name the larger key now comes first: 3, 2, 1 for a, then 2, 1 for b.
    StableSort(items, By(&Item::name), ByDescending([](const Item& item) { return item.key; }));
    EXPECT_THAT(items, ElementsAre(Item{3, 'a'}, Item{2, 'a'}, Item{1, 'a'}, Item{2, 'b'}, Item{1, 'b'}));
}

}  // namespace
}  // namespace platform
