/*
 * Sorts contiguous items in two ways. Sort splits the range around a pivot, finishes parts of up
 * to 16 items by insertion, and turns to a heap sort where splitting goes too deep, which keeps
 * bad input from taking quadratic time. StableSort merges runs of positions and moves the items
 * once their order is known. Both put the comparisons they are given through IsBefore and IsAfter,
 * so either style of comparison works.
 */
#pragma once

#include <algorithm>
#include <bit>
#include <functional>
#include <iterator>
#include <numeric>
#include <type_traits>
#include <utility>
#include <vector>

namespace platform {

// A comparison either answers whether a comes before b, or compares: below 0, 0, above 0.
template <class Compare, class T>
bool IsBefore(Compare& compare, const T& a, const T& b) {
    // Only a result of exactly bool counts as a yes or no; an int is read by its sign, so 1 means
    // after.
    if constexpr (std::is_same_v<std::invoke_result_t<Compare&, const T&, const T&>, bool>) {
        return std::invoke(compare, a, b);
    } else {
        return std::invoke(compare, a, b) < 0;
    }
}
template <class Compare, class T>
bool IsAfter(Compare& compare, const T& a, const T& b) {
    if constexpr (std::is_same_v<std::invoke_result_t<Compare&, const T&, const T&>, bool>) {
        return std::invoke(compare, b, a);
    } else {
        return std::invoke(compare, a, b) > 0;
    }
}

// Comparisons by a key, a member or a function of the item: Sort(walls, ByDescending(&Wall::MaxSize)).
template <class Key>
auto By(Key key) {
    return [key](const auto& a, const auto& b) {
        const auto& x = std::invoke(key, a);
        const auto& y = std::invoke(key, b);
        // Needs nothing of the key but <. Keys 3 and 5 give -1 here and 1 in ByDescending, which
        // swaps the items.
        return x < y ? -1 : y < x ? 1 : 0;
    };
}
template <class Key>
auto ByDescending(Key key) {
    return [compare = By(key)](const auto& a, const auto& b) { return compare(b, a); };
}

[[noreturn]] void ThrowInconsistentComparison();

namespace detail {

template <class T, class Compare>
class IntrospectiveSort {
public:
    IntrospectiveSort(T* items, Compare& compare) : _items(items), _compare(compare) {}

    // Both ends included.
    void Run(int low, int high, int depthLimit) {
        // Recurses into the right part and loops on the left. Each split uses up one of
        // depthLimit, so the recursion can't go deeper than that.
        while (high > low) {
            const int count = high - low + 1;
            if (count <= 16) return SortFew(low, high, count);
            if (depthLimit-- == 0) return HeapSort(low, count);
            const int pivot = Partition(low, high);
            Run(pivot + 1, high, depthLimit);
            high = pivot - 1;
        }
    }

private:
    void SortFew(int low, int high, int count) {
        if (count == 2) {
            SwapIfAfter(low, high);
        } else if (count == 3) {
            SwapIfAfter(low, high - 1);
            SwapIfAfter(low, high);
            SwapIfAfter(high - 1, high);
        } else {
            InsertionSort(low, high);
        }
    }

    void InsertionSort(int low, int high) {
        for (int next = low + 1; next <= high; ++next) {
            // The item stays where it is while its place is sought, so a comparison that throws
            // loses nothing.
            int place = next;
            while (place > low && IsBefore(_compare, _items[next], _items[place - 1])) --place;
            std::rotate(_items + place, _items + next, _items + next + 1);
        }
    }

    // The median of the first, middle and last item waits next to the end while the others change sides.
    int Partition(int low, int high) {
        const int middle = low + (high - low) / 2;
        SwapIfAfter(low, middle);
        SwapIfAfter(low, high);
        SwapIfAfter(middle, high);

        // For positions 0 to 16 the pivot waits at 15, and the scans begin at 1 and 14, as items 0
        // and 16 are on their proper sides already.
        const int pivot = high - 1;
        Swap(middle, pivot);
        int left = low;
        int right = pivot;
        while (true) {
            while (IsBefore(_compare, _items[++left], _items[pivot])) {
                // With a consistent comparison the pivot itself stops this scan, and the item at
                // low stops the other. The throw comes before a read outside the range.
                if (left == high) ThrowInconsistentComparison();
            }
            while (IsBefore(_compare, _items[pivot], _items[--right])) {
                if (right == low) ThrowInconsistentComparison();
            }
            if (left >= right) break;
            Swap(left, right);
        }
        Swap(left, pivot);
        return left;
    }

    void HeapSort(int low, int count) {
        // Positions above count / 2 have no children, so building starts there: of 5 items, 2 is
        // sifted first, then 1.
        for (int root = count / 2; root >= 1; --root) SiftDown(low, root, count);
        for (int last = count; last > 1; --last) {
            Swap(low, low + last - 1);
            SiftDown(low, 1, last - 1);
        }
    }
    // Heap positions count from 1.
    void SiftDown(int low, int root, int count) {
        const auto at = [&](int position) { return low + position - 1; };
        while (root <= count / 2) {
            int child = 2 * root;
            if (child < count && IsBefore(_compare, _items[at(child)], _items[at(child + 1)])) ++child;
            if (!IsBefore(_compare, _items[at(root)], _items[at(child)])) break;
            Swap(at(root), at(child));
            root = child;
        }
    }

    void SwapIfAfter(int a, int b) {
        if (IsAfter(_compare, _items[a], _items[b])) Swap(a, b);
    }
    void Swap(int a, int b) {
        using std::swap;
        if (a != b) swap(_items[a], _items[b]);
    }

    T* _items;
    Compare& _compare;
};

}  // namespace detail

// The program's one unstable sort. Where equal items end up is part of its contract: generated floors depend
// on it.
template <class Items, class Compare = std::less<>>
void Sort(Items&& items, Compare compare = {}) {
    const auto count = std::size(items);
    if (count < 2) return;
    // The limit grows with the logarithm of the count: 1000 items have a bit width of 10 and allow
    // 20 splits in a row.
    detail::IntrospectiveSort(std::data(items), compare)
        .Run(0, static_cast<int>(count) - 1, 2 * static_cast<int>(std::bit_width(count)));
}

// Keeps the order of items that are equal by all comparisons; the first comparison counts most.
template <class Items, class... Compares>
void StableSort(Items&& items, Compares... compares) {
    const auto begin = std::data(items);
    const auto count = std::size(items);
    const auto isBefore = [&](size_t a, size_t b) {
        if constexpr (sizeof...(Compares) == 0) {
            return begin[a] < begin[b];
        } else {
            // The first comparison that tells the two apart ends the fold; before stays false if
            // that one puts a after b, or if none does.
            bool before = false;
            (void)((before = IsBefore(compares, begin[a], begin[b]),
                    before || IsAfter(compares, begin[a], begin[b])) ||
                   ...);
            return before;
        }
    };

    // Only positions move while comparisons run, so one that throws leaves the items as they were.
    std::vector<size_t> order(count), merged(count);
    std::iota(order.begin(), order.end(), size_t{0});
    for (size_t width = 1; width < count; width *= 2) {
        for (size_t low = 0; low < count; low += 2 * width) {
            // A run without a partner is just copied: with 5 items and width 1, position 4 meets
            // an empty second range. On ties merge takes from the first range, which makes the
            // sort stable.
            const auto middle = order.begin() + std::min(low + width, count);
            const auto high = order.begin() + std::min(low + 2 * width, count);
            std::merge(order.begin() + low, middle, middle, high, merged.begin() + low, isBefore);
        }
        order.swap(merged);
    }
    std::vector<std::remove_reference_t<decltype(*begin)>> sorted;
    sorted.reserve(count);
    // Each entry of order names the item that belongs at that place. Moving within the items
    // directly would overwrite some that are still to be read.
    for (const auto at : order) sorted.push_back(std::move(begin[at]));
    std::move(sorted.begin(), sorted.end(), begin);
}

}  // namespace platform
