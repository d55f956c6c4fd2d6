/*
 * Checks two dictionaries that keep an order of their own: one holds several values per key, the
 * other one value per key in a sequence that new keys may join at either end. Much of it concerns
 * changes at awkward moments, such as during a walk, through an accessor whose list was dropped,
 * or from the destructor of a value that is just being removed. Counts and contents have to agree
 * after each of these.
 */
#include <gtest/gtest.h>

#include "framework/collections/CollectionExtension.h"
#include "framework/collections/DictionaryList.h"
#include "framework/collections/SequencedDictionary.h"

namespace game {
namespace {

using Words = DictionaryList<std::string, int>;

// Writes keys and values in the order of the walk, as in "a1 a1 d4 c3 ", so that one comparison
// covers order, duplicates and content.
std::string Text(const Words& words) {
    std::string text;
    for (const auto& [key, value] : words.EnumerateKeyValue()) text += key + std::to_string(value) + " ";
    return text;
}

TEST(DictionaryList, DropsAKeyWithItsLastValueAndReusesItsSlot) {
    Words words;
    for (const auto& [key, value] : {std::pair("a", 1), {"b", 2}, {"c", 3}, {"a", 1}}) words.Add(key, value);
    EXPECT_EQ(words.Count(), 4);
    EXPECT_TRUE(words.Remove("b", 2));
    EXPECT_FALSE(words.Remove("b", 2));
    EXPECT_FALSE(words.ContainsKey("b"));
    words.Add("d", 4);
    // The new key "d" takes the slot that "b" left and so comes before "c", although it was added
    // later.
    EXPECT_EQ(Text(words), "a1 a1 d4 c3 ");
    EXPECT_TRUE(words.FindRemove(1));
    // Removing by value takes one occurrence, so the second 1 under "a" remains.
    EXPECT_EQ(words.GetKeyCount("a"), 1);
    EXPECT_EQ(words.RemoveAll([](int v) { return v > 2; }), 2);
    EXPECT_EQ(Text(words), "a1 ");
}

TEST(DictionaryList, KeepsItsCountWhenARemovalFailsMidway) {
    Words words;
    for (const char* key : {"a", "b", "c"}) words.Add(key, key[0] - 'a');
    // The exception does not leave RemoveAll. The result is 0 although the entry with value 0 has
    // already gone, so the count has to be correct by itself.
    EXPECT_EQ(words.RemoveAll([](int v) {
        if (v == 1) throw platform::InvalidOperationException("test");
        return true;
    }),
              0);
    EXPECT_EQ(words.Count(), 2);
    EXPECT_FALSE(words.ContainsKey("a"));
}

TEST(DictionaryList, AnAccessorFindsTheCurrentListOnlyWithItsNextAdd) {
    Words words;
    words.Add("k", 1);
    auto accessor = words.GetListAccessor("k");
    words.Remove("k", 1);
    words.Add("k", 2);
    // Removing the last value dropped the list the accessor was bound to. The list made for the 2
    // is a new one, unknown to the accessor until it adds.
    EXPECT_EQ(accessor.ListCount(), 0);
    EXPECT_FALSE(accessor.Remove(2));
    EXPECT_TRUE(accessor.Add(3));
    EXPECT_EQ(Text(words), "k2 k3 ");
    EXPECT_EQ(words.Count(), 2);
    words.Clear();
    EXPECT_EQ(accessor.ListCount(), 0);
    // An accessor that belongs to no dictionary refuses to add.
    EXPECT_FALSE(Words::Accessor().Add(1));
}

TEST(DictionaryList, WalksNoticeChangesOfWhatTheyWalk) {
    Words words;
    words.Add("a", 1);
    words.Add("b", 2);
    auto cursor = words.EnumerateValue().GetCursor();
    ASSERT_TRUE(cursor.MoveNext());
    // The cursor is still in the list of "a", so a longer list under "b" does not disturb it. Once
    // it stands in "b", the next addition there does.
    words.Add("b", 3);
    ASSERT_TRUE(cursor.MoveNext());
    EXPECT_EQ(cursor.Current(), 2);
    words.Add("b", 4);
    EXPECT_THROW(cursor.MoveNext(), platform::InvalidOperationException);
    // After the exception the cursor is finished and does not throw again.
    EXPECT_FALSE(cursor.MoveNext());

    const auto view = words.EnumerateValue("a");
    words.Add("a", 5);
    EXPECT_EQ(view->Count(), 2) << "live";
    EXPECT_TRUE(words.EnumerateValue("none")->IsEmpty());
}

TEST(SequencedDictionary, KeepsItsOwnOrder) {
    using Mode = SequencedDictionaryAddMode;
    SequencedDictionary<std::string, int> all;
    EXPECT_TRUE(all.Add("a", 1));
    EXPECT_TRUE(all.Add("b", 2));
    EXPECT_FALSE(all.Add("a", 9));
    all.AddMode = Mode::First;
    all.Set("c", 3);
    all.Set("b", 20);
    // In First mode the new "c" goes to the front, while "b" is already there and keeps its place
    // with a new value.
    EXPECT_EQ(all.Keys(), (std::vector<std::string>{"c", "a", "b"}));
    EXPECT_EQ(all.Values(), (std::vector<int>{3, 1, 20}));
    EXPECT_EQ(all["missing"], 0);
    // Removing a pair needs the value to match as well, and "b" holds 20 by now.
    EXPECT_FALSE(all.Remove(std::pair<std::string, int>("b", 2)));
    int removed = 0;
    EXPECT_TRUE(all.Remove("b", removed));
    EXPECT_EQ(removed, 20);
    std::string last;
    EXPECT_TRUE(all.TryLastKey(last));
    EXPECT_EQ(last, "a");
    std::string reverse;
    for (const auto& pair : all.CachedEnumeratorReverse()) reverse += pair.first;
    EXPECT_EQ(reverse, "ac");
}

// Runs a function when it is destroyed, which lets a value change its collection while that
// collection is letting go of it.
struct AtEnd {
    std::function<void()> run;
    ~AtEnd() { run(); }
};

TEST(DictionaryList, ValuesThatEndMayChangeIt) {
    using Lists = DictionaryList<int, std::shared_ptr<AtEnd>>;
    const std::function<void(Lists&)> ways[] = {
        [](Lists& all) { all.Clear(); },
        [](Lists& all) { all.RemoveAll([](const auto&) { return true; }); },
        [](Lists& all) { all.FindRemove(all.EnumerateValue(0)->First()); },
    };
    for (const auto& removeFrom : ways) {
        Lists all;
        for (int key = 0; key < 4; ++key) {
            all.Add(key, std::make_shared<AtEnd>([&all, key] {
                        // This may hold the last reference to the next value, which then ends as
                        // this function returns and continues the chain from key 0 to key 3.
                        std::shared_ptr<AtEnd> next;
                        if (all.TryFirstValue(key + 1, next)) all.Remove(key + 1, next);
                        // The key being emptied is filled and emptied again at once, which must
                        // leave neither a count nor a key behind.
                        all.Add(key, nullptr);
                        all.Remove(key, nullptr);
                    }));
        }
        (void)all.GetListAccessor(0);
        removeFrom(all);
        EXPECT_EQ(all.Count(), 0);
        EXPECT_EQ(all.KeyCount(), 0);
    }
}

TEST(SequencedDictionary, ValuesThatEndMayChangeIt) {
    SequencedDictionary<int, std::shared_ptr<AtEnd>> all;
    for (int key = 0; key < 3; ++key) {
        all.Add(key, std::make_shared<AtEnd>([&all, key] {
                    all.Remove(key + 1);
                    all.Add(10 + key, nullptr);
                }));
    }
    all.Clear();
    // The entries 10, 11 and 12 were added while Clear was running and outlive it.
    EXPECT_EQ(all.Count(), 3);
}

TEST(CollectionExtension, MergesAndChunks) {
    platform::HashMap<std::string, int> a, b;
    a.Set("a", 1);
    a.Set("b", 2);
    b.Set("b", 3);
    b.Set("c", 4);
    EXPECT_EQ(*Merge(a, b).Find("b"), 2);
    // For a key in both maps Merge keeps the value of the first, UpdateMerge that of the second.
    EXPECT_EQ(*UpdateMerge(a, b).Find("b"), 3);
    EXPECT_EQ(Chunks(std::vector<int>{1, 2, 3, 4, 5}, 2),
              (std::vector<std::vector<int>>{{1, 2}, {3, 4}, {5}}));
    const std::vector<int>* missing = nullptr;
    EXPECT_TRUE(IsNullOrEmpty(missing));
    std::vector<int> present{1, 2};
    EXPECT_TRUE(IsInRange(&present, 1) && !IsInRange(present, 2) && !IsInRange(present, -1));
    // A missing collection does not count as a short one.
    EXPECT_FALSE(HasLessThanOf(missing, 5));
}

}  // namespace
}  // namespace game
