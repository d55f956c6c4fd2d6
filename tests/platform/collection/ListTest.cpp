#include "platform/collection/List.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>

#include "platform/collection/LinkedList.h"
#include "platform/collection/Sequence.h"
#include "platform/object/Exception.h"

namespace platform {
namespace {

using testing::ElementsAre;

TEST(List, StopsAWalkAfterAChangeButNotAfterAWrite) {
    const std::pair<const char*, void (*)(List<int>&)> changes[] = {
        {"add", [](auto& list) { list.Add(4); }},
        {"insert", [](auto& list) { list.Insert(0, 4); }},
        {"remove", [](auto& list) { list.Remove(3); }},
        {"clear", [](auto& list) { list.Clear(); }},
        {"remove some", [](auto& list) { list.RemoveAll([](int item) { return item > 2; }); }},
    };
    for (const auto& [name, change] : changes) {
        List<int> list{1, 2, 3};
        auto at = list.begin();
        change(list);
        EXPECT_THROW(++at, InvalidOperationException) << name;
    }
    List<int> list{1, 2, 3};
    for (auto& item : list) item += list.Remove(99) ? 0 : 1;
    EXPECT_THAT(list, ElementsAre(2, 3, 4));
}

TEST(List, KeepsTheOrderOfWhatStays) {
    List<std::string> list{"a", "b", "c", "d", "e"};
    EXPECT_EQ(list.RemoveAll([](const std::string& item) { return item == "a" || item == "c"; }), 2);
    EXPECT_THAT(list, ElementsAre("b", "d", "e"));
    list.AddRange(list);
    list.RemoveAt(1);
    EXPECT_THAT(list, ElementsAre("b", "e", "b", "d", "e"));
    EXPECT_THROW(list[5], ArgumentOutOfRangeException);
    EXPECT_THROW(list[-1], ArgumentOutOfRangeException);
    EXPECT_THROW(list.Insert(6, "x"), ArgumentOutOfRangeException);
}

TEST(LinkedList, HandsOutNodesThatCanBeLinkedAgain) {
    LinkedList<std::string> list;
    const auto b = list.AddLast("b");
    const auto a = list.AddFirst("a");
    list.AddAfter(b, "d");
    list.AddBefore(list.Last(), "c");
    EXPECT_THAT(list, ElementsAre("a", "b", "c", "d"));

    list.Unlink(b);
    EXPECT_EQ(b->Value, "b");
    EXPECT_TRUE(!b->List() && !b->Next() && !b->Previous());
    EXPECT_THROW(list.Unlink(b), InvalidOperationException);
    EXPECT_THROW(list.AddAfter(b, "x"), InvalidOperationException);
    EXPECT_THROW(list.LinkLast(a), InvalidOperationException);

    LinkedList<std::string> other;
    other.LinkFirst(b);
    EXPECT_EQ(b->List(), &other);
    EXPECT_THROW(list.Unlink(b), InvalidOperationException);
    EXPECT_THAT(list, ElementsAre("a", "c", "d"));
    EXPECT_EQ(list.Last()->Previous()->Previous(), a);
    list.RemoveFirst();
    list.RemoveLast();
    EXPECT_EQ(list.First(), list.Last());
    EXPECT_EQ(list.Count(), 1);
}

TEST(LinkedList, LetsItsNodesGoWhenItEnds) {
    LinkedList<int>::NodeRef node;
    {
        LinkedList<int> list;
        for (int i = 0; i < 200000; ++i) list.AddLast(i);
        node = list.First()->Next();
        auto at = list.begin();
        list.RemoveLast();
        EXPECT_THROW(++at, InvalidOperationException);
    }
    EXPECT_EQ(node->Value, 1);
    EXPECT_TRUE(!node->List() && !node->Next() && !node->Previous());
}

Sequence<int> CountTo(int last, int& started) {
    return [last, &started]() -> Cursor<int> {
        ++started;
        for (int i = 1; i <= last; ++i) co_yield i;
    };
}

TEST(Sequence, StartsAnewWithEachWalkAndReadsNothingBefore) {
    int started = 0;
    const auto numbers = CountTo(3, started);
    auto cursor = numbers.GetCursor();
    EXPECT_EQ(started, 0);
    int sum = 0;
    for (const int a : numbers) {
        for (const int b : numbers) sum += a * b;
    }
    EXPECT_EQ(sum, 36);
    EXPECT_EQ(started, 4);

    EXPECT_TRUE(cursor.MoveNext());
    EXPECT_EQ(cursor.Current(), 1);
    cursor.Close();
    EXPECT_FALSE(cursor.MoveNext());
    for (const int item : Sequence<int>()) ADD_FAILURE() << item;
}

TEST(Sequence, IsFinishedAfterAnError) {
    List<int> list{1, 2, 3};
    const Sequence<int&> items = [&list]() -> Cursor<int&> {
        for (auto& item : list) co_yield item;
    };
    auto cursor = items.GetCursor();
    ASSERT_TRUE(cursor.MoveNext());
    cursor.Current() = 10;
    EXPECT_EQ(list[0], 10);
    list.Add(4);
    EXPECT_THROW(cursor.MoveNext(), InvalidOperationException);
    EXPECT_FALSE(cursor.MoveNext());
}

}  // namespace
}  // namespace platform
