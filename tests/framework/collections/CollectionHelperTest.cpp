#include "framework/collections/CollectionHelper.h"

#include <gtest/gtest.h>

#include "framework/collections/LazyGetter.h"
#include "framework/collections/Pluralization.h"

namespace game {
namespace {

TEST(CollectionHelper, AWalkMayChangeWhatItWalks) {
    std::vector<int> list{1, 2, 3};
    int sum = 0;
    EXPECT_EQ(ForeachCollection(list,
                                [&](int v) {
                                    sum += v;
                                    list.clear();
                                    ForeachCollection(list, [](int) {});
                                }),
              ForeachResult::Foreached);
    EXPECT_EQ(sum, 6);
    EXPECT_EQ(ForeachCollection(list, [](int) {}), ForeachResult::NotForeached);
    EXPECT_EQ(ForeachCollection(static_cast<std::vector<int>*>(nullptr), [](int) {}),
              ForeachResult::Failed_InvalidCollection);

    DictionaryList<std::string, int> words;
    words.Add("a", 1);
    words.Add("a", 2);
    ForeachCollection(words, [&](const auto& pair) { words.Remove(pair); });
    EXPECT_TRUE(words.IsEmpty());

    CachedLinkedList<int> linked(std::vector<int>{1, 2, 3});
    ForeachCollection_Node(linked, [&](const auto& node) { linked.Remove(node); });
    EXPECT_EQ(linked.Count(), 0);
}

TEST(CollectionHelper, RemovesWhatIsGoneAndTellsWhileAllAreStillThere) {
    auto a = New<Object>(), b = New<Object>();
    std::vector<Ptr<Object>> list{a, b, nullptr};
    a.Reset();
    size_t seen = 0;
    EXPECT_EQ(
        RemoveInvalidCollection(
            list, [](const auto& o) { return IsValidObject(o); }, [&](const auto&) { seen += list.size(); }),
        RemoveResult::Removed);
    EXPECT_EQ(seen, 6u);
    EXPECT_EQ(list.size(), 1u);
    EXPECT_EQ(RemoveInvalidCollection(list), RemoveResult::NotRemoved);

    HashMap<std::string, Ptr<Object>> map;
    map.Set("b", b);
    map.Set("gone", nullptr);
    RemoveInvalidCollection_EngineObject(map);
    EXPECT_EQ(map.Count(), 1);
}

TEST(LazyGetter, LooksUpOnceAlsoWhenThatFails) {
    int calls = 0;
    LazyGetter<int> getter(std::function<int()>([&] {
        if (++calls == 1) throw InvalidOperationException("not yet");
        return 5;
    }));
    EXPECT_THROW(getter.Get(), InvalidOperationException);
    EXPECT_EQ(getter.Get(), 0);
    EXPECT_EQ(calls, 1);
}

TEST(Pluralization, AddsWithoutTouchingCopies) {
    auto one = *Pluralization<int>::Create(1);
    const auto copy = one;
    one.Add(*Pluralization<int>::Create(2));
    EXPECT_EQ(one.Size(), 2);
    EXPECT_EQ(copy.Size(), 1);
    Pluralization<int> none;
    none.Add(copy);
    EXPECT_FALSE(none.IsMulti());
    int sum = 0;
    CallAction(std::optional(one), [&](int v) { sum += v; });
    EXPECT_EQ(sum, 3);
}

}  // namespace
}  // namespace game
