/*
 * Checks the pool of reusable instances, the linked list that reuses its nodes, and the getters
 * that walk lists in a range loop. Raw addresses are compared to prove that an instance or node is
 * really the same one again.
 */
#include <gtest/gtest.h>

#include <thread>

#include "framework/pooling/CacheManager.h"
#include "framework/pooling/CachedEnumerator.h"

namespace game {
namespace {

TEST(CacheManager, TakesTheInstanceThatCameBackLastAndKeepsNoMoreThanTheBound) {
    CacheManagerClassNew<std::string> pool;
    auto a = pool.GetCache(), b = pool.GetCache();
    auto *rawA = a.get(), *rawB = b.get();
    pool.ReleaseCache(a);
    pool.ReleaseCache(b);
    EXPECT_FALSE(a);
    a = pool.GetCache();
    EXPECT_EQ(a.get(), rawB);
    // The pool still holds the first instance, which fills the bound of 1, so this second one is
    // not kept.
    pool.ReleaseCache(a, 1);
    EXPECT_EQ(pool.InactiveCount(), 1) << "the bound is reached";
    {
        // The callback clears the text, so the "used" written below must not be seen by whoever
        // gets the instance next.
        auto scratch = pool.GetAutoReleaseCache([](std::string& text) { text.clear(); });
        EXPECT_EQ(scratch.Value(), rawA);
        *scratch = "used";
    }
    EXPECT_EQ(*pool.GetCache(), "");
}

TEST(CacheManager, NeverGivesOneInstanceToTwoThreads) {
    CacheManagerClassNew<std::atomic<int>> pool;
    auto work = [&] {
        for (int i = 0; i < 2000; ++i) {
            auto scratch = pool.GetAutoReleaseCache();
            // The old value is 0 only if no other thread holds this counter. It is set back before
            // the scratch returns to the pool.
            ASSERT_EQ(scratch->fetch_add(1), 0);
            scratch->fetch_sub(1);
        }
    };
    std::thread other(work);
    work();
    other.join();
}

TEST(CachedLinkedList, ReusesItsNodes) {
    CachedLinkedList<int> list;
    const auto node = list.AddLast(1);
    list.Remove(node);
    // A removed node loses its value at once and is then handed out again by the next insertion.
    EXPECT_EQ(node->Value, 0);
    EXPECT_EQ(list.AddFirst(2), node);
    list.AddLast(3);
    const auto last = list.AddLast(4);
    list.Clear();
    EXPECT_EQ(list.AddLast(5), last) << "the former tail comes first";
    CachedLinkedList<int> other;
    EXPECT_THROW(other.Remove(last), platform::InvalidOperationException);
    EXPECT_TRUE(list.Remove(5));
    EXPECT_FALSE(list.Remove(5));
}

template <class Getter>
std::string Walk(const Getter& getter) {
    // Values are joined without a separator, so only single digits can be told apart.
    std::string text;
    for (const auto& value : getter) text += std::to_string(value);
    return text;
}

TEST(CachedEnumerators, WalkBothWaysWithAFilter) {
    const std::vector<int> list{1, 2, 3, 4};
    CachedLinkedList<int> linked(list);
    const auto odd = [](int v) { return v % 2 == 1; };
    EXPECT_EQ(Walk(CachedListEnumeratorGetter<int>(&list)), "1234");
    EXPECT_EQ(Walk(CachedListEnumeratorGetter<int>(&list, true, odd)), "31");
    EXPECT_EQ(Walk(CachedListEnumeratorGetter<int>(7)), "7");
    EXPECT_EQ(Walk(CachedListEnumeratorGetter<int>(8, odd)), "");
    EXPECT_EQ(Walk(CachedLinkedListEnumeratorGetter<int>(&linked, true, odd)), "31");
    // The typed pointer selects the overload for a list. A null list is not valid, but it can
    // still be walked and is empty.
    const std::vector<int>* missing = nullptr;
    EXPECT_FALSE(CachedListEnumeratorGetter<int>(missing).IsValid());
    EXPECT_EQ(Walk(CachedListEnumeratorGetter<int>(missing)), "");

    std::string seen;
    for (const int value : CachedLinkedListEnumeratorGetter<int>(&linked)) {
        seen += std::to_string(value);
        if (value == 2) linked.AddLast(5);
        // The 5 was added behind 4, but the walk stands on 4 when that node is unlinked. It has no
        // next node any more, so 5 is not reached.
        if (value == 4) linked.Remove(4);
    }
    EXPECT_EQ(seen, "1234") << "an unlinked node has no neighbour";
}

}  // namespace
}  // namespace game
