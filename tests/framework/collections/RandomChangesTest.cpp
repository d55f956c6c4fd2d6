/*
 * Runs long random sequences of operations on each dictionary and on a plain model built from
 * standard containers, and compares the two after every step. The random engine depends only on
 * the seed, so the seed in a failure message is enough to repeat the run. Keys and values come
 * from small ranges, which makes duplicates, emptied keys and hits on existing entries frequent.
 * Each operation has to be applied to both sides, or the comparison at the end of the step fails.
 */
#include <gtest/gtest.h>

#include <list>
#include <map>
#include <random>

#include "framework/collections/CollectionHelper.h"
#include "tests/support/Seeds.h"

namespace game {
namespace {

TEST(RandomChanges, ADictionaryListAgreesWithPlainLists) {
    for (const auto seed : platform::Seeds(50)) {
        std::mt19937 random(seed);
        const auto choose = [&](int count) {
            // Gives 0 to count - 1, so the count must be above zero; callers check that a list has
            // entries before choosing from it.
            return static_cast<int>(random() % static_cast<uint32_t>(count));
        };
        DictionaryList<int, int> lists;
        std::map<int, std::vector<int>> expected;
        // Accessors are kept through removals and clearing, so many of them point to lists their
        // dictionary has dropped.
        std::vector<std::pair<int, DictionaryList<int, int>::Accessor>> accessors;
        for (int i = 0; i < 2000; ++i) {
            const int key = choose(8), value = choose(6);
            // Takes away the first equal value, as the dictionary does. Asking for a missing key
            // creates an empty list here, which the clean-up after the switch removes.
            const auto remove = [&](int from) {
                auto& list = expected[from];
                const auto place = std::find(list.begin(), list.end(), value);
                if (place == list.end()) return false;
                list.erase(place);
                return true;
            };
            switch (choose(9)) {
                case 0:
                case 1:
                    lists.Add(key, value);
                    expected[key].push_back(value);
                    break;
                case 2:
                    EXPECT_EQ(lists.Remove(key, value), remove(key));
                    break;
                case 3:
                    if (accessors.size() < 10) accessors.emplace_back(key, lists.GetListAccessor(key));
                    break;
                // With two cases of nine here and two for direct adding, additions outweigh
                // removals and the lists get a chance to grow.
                case 4:
                case 5:
                    if (!accessors.empty()) {
                        auto& [its, accessor] = accessors[choose(std::ssize(accessors))];
                        accessor.Add(value);
                        expected[its].push_back(value);
                    }
                    break;
                case 6:
                    if (!accessors.empty()) {
                        auto& [its, accessor] = accessors[choose(std::ssize(accessors))];
                        // An accessor bound to a dropped list returns false even if the key holds
                        // the value again. Only a success can therefore be checked against the
                        // model, and the model changes only then.
                        if (accessor.Remove(value)) EXPECT_TRUE(remove(its));
                    }
                    break;
                case 7:
                    // Reached in about one step of 90, since removing a value under every key
                    // would otherwise keep the lists short.
                    if (choose(10) == 0) {
                        int count = 0;
                        // The model is changed first, because its number of erased values is what
                        // RemoveAll has to return.
                        for (auto& [k, list] : expected) count += std::erase(list, value);
                        EXPECT_EQ(lists.RemoveAll([&](int each) { return each == value; }), count);
                    }
                    break;
                default:
                    if (choose(50) == 0) {
                        // The accessors are left alone, so that later steps use them on a cleared
                        // dictionary.
                        lists.Clear();
                        expected.clear();
                    }
            }
            // The dictionary drops a key with its last value, but the map does not. Without this
            // the comparison of key counts would fail.
            std::erase_if(expected, [](const auto& entry) { return entry.second.empty(); });
            int count = 0;
            for (const auto& [k, list] : expected) {
                count += static_cast<int>(list.size());
                std::vector<int> values;
                // Comparing whole lists also checks the order of the values under a key.
                ASSERT_EQ(lists.GetValueList(values, k), list) << "with seed " << seed;
            }
            ASSERT_EQ(lists.Count(), count) << "with seed " << seed;
            ASSERT_EQ(lists.KeyCount(), std::ssize(expected)) << "with seed " << seed;
        }
    }
}

TEST(RandomChanges, ASequencedDictionaryAgreesWithAPlainList) {
    using Mode = SequencedDictionaryAddMode;
    for (const auto seed : platform::Seeds(50)) {
        std::mt19937 random(seed);
        const auto choose = [&](int count) {
            return static_cast<int>(random() % static_cast<uint32_t>(count));
        };
        SequencedDictionary<int, std::string> dictionary;
        std::list<std::pair<int, std::string>> expected;
        for (int i = 0; i < 2000; ++i) {
            const int key = choose(20);
            // The step number makes every value unique, so a stale value cannot pass for the
            // current one.
            const auto value = std::to_string(i);
            const auto place = std::find_if(expected.begin(), expected.end(),
                                            [&](const auto& pair) { return pair.first == key; });
            // Taken before the operation, because afterwards the model may have changed.
            const bool isThere = place != expected.end();
            const auto link = [&] {
                // The mode is read from the dictionary itself, so the model follows each switch
                // without a copy of its own.
                expected.emplace(dictionary.AddMode == Mode::Last ? expected.end() : expected.begin(), key,
                                 value);
            };
            switch (choose(6)) {
                case 0:
                    EXPECT_EQ(dictionary.Add(key, value), !isThere);
                    if (!isThere) link();
                    break;
                case 1:
                    dictionary.Set(key, value);
                    // Setting an existing key changes the value but not the place, whatever the
                    // mode.
                    isThere ? void(place->second = value) : link();
                    break;
                case 2: {
                    std::string removed;
                    EXPECT_EQ(dictionary.Remove(key, removed), isThere);
                    if (isThere) EXPECT_EQ(removed, place->second);
                    if (isThere) expected.erase(place);
                    break;
                }
                case 3:
                    dictionary.AddMode = choose(2) ? Mode::Last : Mode::First;
                    break;
                case 4: {  // whatever happens during the walk, it ends and shows only what was there
                    for (const auto& pair : dictionary.CachedEnumerator()) {
                        // Three of four entries are passed over, so the removal falls at varying
                        // points of the walk.
                        if (choose(4)) continue;
                        // Half of the time the current entry goes, otherwise a random key that may
                        // be anywhere or absent.
                        const int gone = choose(2) ? pair.first : choose(20);
                        if (dictionary.Remove(gone))
                            expected.remove_if([&](const auto& each) { return each.first == gone; });
                        break;
                    }
                    break;
                }
                default:
                    if (choose(50) == 0) {
                        dictionary.Clear();
                        expected.clear();
                    }
            }
            // Compares keys, values and order in one walk.
            ASSERT_TRUE(std::ranges::equal(dictionary, expected)) << "with seed " << seed;
            ASSERT_EQ(dictionary.Count(), std::ssize(expected)) << "with seed " << seed;
            // Looking up by key is checked apart from the walk, so an index that disagrees with
            // the order is noticed. A missing key has to give an empty string.
            ASSERT_EQ(dictionary[key],
                      [&]() -> std::string {
                          for (const auto& [k, v] : expected)
                              if (k == key) return v;
                          return "";
                      }())
                << "with seed " << seed;
        }
    }
}

}  // namespace
}  // namespace game
