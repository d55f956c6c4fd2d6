/*
 * Walks and filters many kinds of collections while callbacks, tests and dying entries change
 * them. A walk visits what was there when it began. A filter first tests the entries, then tells a
 * callback about the failing ones, and only then removes them, so a test that throws leaves the
 * collection as it was. The remaining tests cover getters that look up a value once and a holder
 * of one or more values.
 */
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
                                    // The first call empties the list, yet 2 and 3 are still
                                    // visited, so the sum reaches 6.
                                    sum += v;
                                    list.clear();
                                    ForeachCollection(list, [](int) {});
                                }),
              ForeachResult::Foreached);
    EXPECT_EQ(sum, 6);
    EXPECT_EQ(ForeachCollection(list, [](int) {}), ForeachResult::NotForeached);
    // A null collection has its own result, apart from the one for an empty collection.
    EXPECT_EQ(ForeachCollection(static_cast<std::vector<int>*>(nullptr), [](int) {}),
              ForeachResult::Failed_InvalidCollection);

    DictionaryList<std::string, int> words;
    words.Add("a", 1);
    words.Add("a", 2);
    ForeachCollection(words, [&](const auto& pair) { words.Remove(pair); });
    EXPECT_TRUE(words.IsEmpty());

    CachedLinkedList<int> linked(std::vector<int>{1, 2, 3});
    // Each node leaves the list during its own visit, and the walk must still reach the next one.
    ForeachCollection_Node(linked, [&](const auto& node) { linked.Remove(node); });
    EXPECT_EQ(linked.Count(), 0);
}

TEST(CollectionHelper, RemovesWhatIsGoneAndTellsWhileAllAreStillThere) {
    auto a = New<Object>(), b = New<Object>();
    std::vector<Ptr<Object>> list{a, b, nullptr};
    // The list does not keep the object alive, so its first entry is now dead and counts as
    // invalid like the null at the end.
    a.Reset();
    size_t seen = 0;
    EXPECT_EQ(
        RemoveInvalidCollection(
            list, [](const auto& o) { return IsValidObject(o); }, [&](const auto&) { seen += list.size(); }),
        RemoveResult::Removed);
    // Two entries fail and the callback sees the full size both times, 3 + 3; removing one by one
    // in between would give less.
    EXPECT_EQ(seen, 6u);
    EXPECT_EQ(list.size(), 1u);
    EXPECT_EQ(RemoveInvalidCollection(list), RemoveResult::NotRemoved);

    HashMap<std::string, Ptr<Object>> map;
    map.Set("b", b);
    map.Set("gone", nullptr);
    RemoveInvalidCollection_EngineObject(map);
    EXPECT_EQ(map.Count(), 1);

    DictionaryList<std::string, Ptr<Object>> lists;
    for (const char* key : {"a", "b"}) lists.Add(key, nullptr);
    std::string removed;
    // An empty function stands for no test, so the default check of validity decides, and only for
    // the given key.
    const std::function<bool(const std::pair<std::string, Ptr<Object>>&)> noTest;
    RemoveInvalidCollection_EngineObject(lists, "a", noTest,
                                         [&](const auto& pair) { removed += pair.first; });
    EXPECT_EQ(removed, "a");
    EXPECT_EQ(lists.KeyCount(), 1);
}

TEST(CollectionHelper, EachKindLosesExactlyWhatFails) {
    // The test names what stays: entries for which it returns false are removed.
    const auto isOdd = [](int v) { return v % 2 != 0; };
    std::vector<int> vector{1, 2, 2, 3, 4};
    RemoveInvalidCollection(vector, isOdd);
    EXPECT_EQ(vector, (std::vector<int>{1, 3}));
    platform::List<int> list{1, 2, 2, 3, 4};
    EXPECT_EQ(RemoveInvalidCollection(&list, isOdd), RemoveResult::Removed);
    EXPECT_EQ(list.Count(), 2);
    CachedLinkedList<int> linked(std::vector<int>{2, 1, 2});
    RemoveInvalidCollection(linked, isOdd, [&](int) { EXPECT_EQ(linked.Count(), 3); });
    EXPECT_EQ(linked.First()->Value, 1);
    HashSet<int> set{1, 2, 3};
    RemoveInvalidCollection(set, isOdd);
    EXPECT_EQ(set.Count(), 2);

    DictionaryList<std::string, int> words;
    for (const int value : {1, 2, 4}) words.Add("a", value);
    words.Add("b", 2);
    const auto isOddPair = [&](const auto& pair) { return isOdd(pair.second); };
    RemoveInvalidCollection(words, "a", isOddPair);
    // Of 1, 2 and 4 only the odd value stays under "a"; the 2 under "b" is outside the given key
    // and survives until the removal over the whole collection.
    EXPECT_EQ(words.GetKeyCount("a"), 1);
    EXPECT_EQ(RemoveInvalidCollection(words, "none", isOddPair), RemoveResult::NotRemoved);
    EXPECT_EQ(RemoveInvalidCollection(words), RemoveResult::NotRemoved) << "a pair is never gone";
    RemoveInvalidCollection(words, isOddPair);
    EXPECT_FALSE(words.ContainsKey("b"));

    SequencedDictionary<std::string, int> sequence;
    sequence.Add("a", 1);
    sequence.Add("b", 2);
    // The callback replaces the failing value before the removal. The removal looks for the pair
    // ("b", 2), which no longer exists, so the entry with 8 stays although the result is Removed.
    EXPECT_EQ(
        RemoveInvalidCollection(sequence, isOddPair, [&](const auto& pair) { sequence.Set(pair.first, 8); }),
        RemoveResult::Removed);
    EXPECT_EQ(sequence["b"], 8) << "it got another value meanwhile";
}

TEST(CollectionHelper, AFailingEntryTakesTheFirstOneThatEqualsIt) {
    struct Entry {
        int kind, number;
        bool operator==(const Entry& other) const { return kind == other.kind; }
    };
    std::vector<Entry> list{{1, 0}, {2, 1}, {1, 2}, {1, 3}};
    // The entries numbered 2 and 3 fail. The first removal takes {1, 0}, the first entry of kind
    // 1, and the second takes {1, 2}, so {2, 1} and {1, 3} are left.
    RemoveInvalidCollection(list, [](const Entry& entry) { return entry.number < 2; });
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].number, 1);
    EXPECT_EQ(list[1].number, 3);
}

TEST(CollectionHelper, RemovedEntriesThatEndMayChangeTheCollection) {
    using Entry = std::shared_ptr<void>;
    std::vector<Entry> list;
    CachedLinkedList<Entry> linked;
    for (int i = 0; i < 6; ++i) {
        // A shared pointer runs its deleter even for a null pointer, so each entry that ends
        // shortens the collection, possibly in the middle of a removal.
        list.emplace_back(nullptr, [&](void*) {
            if (!list.empty()) list.pop_back();
        });
        linked.AddLast(Entry(nullptr, [&](void*) { linked.RemoveLast(); }));
    }
    int place = 0;
    // The third and sixth of six entries pass. The counter stands at 6 after the first collection,
    // a multiple of 3, so the second is judged alike.
    const auto isThird = [&](const Entry&) { return ++place % 3 == 0; };
    RemoveInvalidCollection(list, isThird);
    RemoveInvalidCollection(linked, isThird);
    // Four entries fail, and their deleters also take away those that passed.
    EXPECT_TRUE(list.empty());
    EXPECT_EQ(linked.Count(), 0);
}

TEST(CollectionHelper, AFailingTestRemovesNothing) {
    std::vector<int> list{1, 2, 3};
    EXPECT_THROW(RemoveInvalidCollection(list,
                                         [](int v) -> bool {
                                             if (v == 2) throw InvalidOperationException("no");
                                             return false;
                                         }),
                 InvalidOperationException);
    // The 1 had already failed its test when the 2 threw, yet it is still there.
    EXPECT_EQ(list.size(), 3u);
    // An empty action is skipped; calling it would throw.
    EXPECT_EQ(ForeachCollection(list, std::function<void(int)>()), ForeachResult::Foreached);
    EXPECT_EQ(RemoveInvalidCollection(static_cast<std::vector<int>*>(nullptr)),
              RemoveResult::Failed_InvalidCollection);
}

TEST(LazyGetter, LooksUpOnceAlsoWhenThatFails) {
    int calls = 0;
    LazyGetter<int> getter(std::function<int()>([&] {
        if (++calls == 1) throw InvalidOperationException("not yet");
        return 5;
    }));
    EXPECT_THROW(getter.Get(), InvalidOperationException);
    // The failed attempt counts as the look-up, so later calls give the default value and never
    // run the function again.
    EXPECT_EQ(getter.Get(), 0);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(LazyGetterHelper::Create([] { return 5; }).Get(), 5);
    EXPECT_EQ(LazyGetterHelper::Create(6).AcquiredObject(), 6);
    const auto twice = LazyGetterHelper::Create([](int value) { return 2 * value; });
    EXPECT_EQ(twice.Get(3), 6);
    EXPECT_EQ(twice.Get(4), 6) << "the first argument counts";
    const auto later = LazyGetterHelper::CreateAsync([]() -> Task<int> { co_return 7; });
    // The getter holds the task itself, and the caller takes the result out of it.
    EXPECT_EQ(later.Get().GetResult(), 7);
}

TEST(Pluralization, AddsWithoutTouchingCopies) {
    auto one = *Pluralization<int>::Create(1);
    const auto copy = one;
    one.Add(*Pluralization<int>::Create(2));
    EXPECT_EQ(one.Size(), 2);
    // The copy was taken before the second value was added and must not see it.
    EXPECT_EQ(copy.Size(), 1);
    Pluralization<int> none;
    none.Add(copy);
    // Adding a single value to an empty holder makes it single, not multiple.
    EXPECT_FALSE(none.IsMulti());
    int sum = 0;
    CallAction(std::optional(one), [&](int v) { sum += v; });
    EXPECT_EQ(sum, 3);
}

}  // namespace
}  // namespace game
