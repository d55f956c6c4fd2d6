#include "platform/collection/HashMap.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <memory>
#include <random>
#include <string>
#include <unordered_map>

#include "platform/collection/HashSet.h"
#include "platform/object/Object.h"

namespace platform {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(HashMap, GivesTheSlotFreedLastToANewKey) {
    HashMap<std::string, int> map{{"a", 1}, {"b", 2}, {"c", 3}, {"d", 4}};
    map.Remove("b");
    map.Remove("d");
    map.Set("e", 5);
    EXPECT_THAT(map, ElementsAre(Pair("a", 1), Pair("c", 3), Pair("e", 5)));
    map["f"] = 6;
    map["g"] = 7;
    EXPECT_THAT(map.Keys(), ElementsAre("a", "f", "c", "e", "g"));
    EXPECT_THAT(map.Values(), ElementsAre(1, 6, 3, 5, 7));

    map.Clear();
    map["z"] = 1;
    map["a"] = 2;
    EXPECT_THAT(map.Keys(), ElementsAre("z", "a")) << "slots start anew after Clear";
}

TEST(HashMap, StopsAWalkAfterAnyChangeOfItsKeys) {
    const std::pair<const char*, void (*)(HashMap<int, int>&)> changes[] = {
        {"add", [](auto& map) { map[9] = 9; }},
        {"remove", [](auto& map) { map.Remove(3); }},
        {"clear", [](auto& map) { map.Clear(); }},
        {"remove some", [](auto& map) { map.RemoveAll([](int key, int) { return key > 1; }); }},
    };
    for (const auto& [name, change] : changes) {
        HashMap<int, int> map{{1, 1}, {2, 2}, {3, 3}};
        auto at = map.begin();
        change(map);
        EXPECT_THROW(++at, InvalidOperationException) << name;
    }
    HashMap<int, int> map{{1, 1}, {2, 2}};
    for (auto& [key, value] : map) {
        value = 5;
        map.Set(key, 6);
        map.Remove(77);
    }
    EXPECT_THAT(map.Values(), ElementsAre(6, 6));

    HashMap<int, int> empty;
    empty[1] = 1;
    empty.Remove(1);
    empty[1] = 1;
    auto at = empty.begin();
    empty.Clear();
    empty.Clear();
    EXPECT_THROW(++at, InvalidOperationException);
}

TEST(HashMap, AgreesWithAPlainMapOverManyRandomChanges) {
    std::mt19937 random(7);
    HashMap<int, std::string> map;
    std::unordered_map<int, std::string> expected;
    const std::string* watched = map.Emplace(-1, "stays").first;
    expected[-1] = "stays";
    for (int i = 0; i < 50000; ++i) {
        const int key = static_cast<int>(random() % 3000) * 1024;
        if (random() % 2) {
            EXPECT_EQ(map.TryAdd(key, std::to_string(i)), expected.emplace(key, std::to_string(i)).second);
        } else {
            EXPECT_EQ(map.Remove(key), expected.erase(key) == 1);
        }
    }
    ASSERT_EQ(map.size(), expected.size());
    for (const auto& [key, value] : map) EXPECT_EQ(expected.at(key), value);
    for (const auto& [key, value] : expected) EXPECT_EQ(map.At(key), value);
    EXPECT_EQ(watched, map.Find(-1)) << "an element keeps its address";

    auto copy = map;
    EXPECT_EQ(copy, map);
    copy[5] = "more";
    EXPECT_FALSE(copy == map);
    const auto moved = std::move(copy);
    EXPECT_EQ(moved.At(5), "more");
    EXPECT_TRUE(copy.IsEmpty());  // NOLINT: a map that was moved from is empty
}

TEST(HashMap, NamesTheKeyThatIsMissingOrThereTwice) {
    HashMap<std::string, int> map{{"a", 1}};
    try {
        map.At("b");
        FAIL();
    } catch (const KeyNotFoundException& e) {
        EXPECT_NE(e.Message().find("\"b\""), std::string::npos);
    }
    EXPECT_THROW(map.Add("a", 2), ArgumentException);
    EXPECT_EQ(map.At("a"), 1);
    EXPECT_EQ(map.Take("a"), 1);
    EXPECT_EQ(map.Take("a"), std::nullopt);
    EXPECT_EQ(map.GetOr("a", 7), 7);
}

TEST(HashMap, FindsADestroyedObjectByIdentity) {
    auto object = New<Object>();
    const Ptr<Object> key = object;
    HashMap<Ptr<Object>, int> map;
    map[key] = 1;
    EXPECT_TRUE(map.Contains(object));
    object.Reset();
    EXPECT_TRUE(map.Contains(key));
    EXPECT_FALSE(map.Contains(Ptr<Object>()));
}

// Removes itself from the map's care and looks at the map while it ends.
struct Leaver {
    HashMap<int, std::unique_ptr<Leaver>>* map;
    ~Leaver() {
        (*map)[100 + map->Count()] = nullptr;
        map->Remove(2);
    }
};

TEST(HashMap, MayBeChangedByTheEndOfItsOwnValues) {
    HashMap<int, std::unique_ptr<Leaver>> map;
    for (int i = 0; i < 4; ++i) map[i] = std::make_unique<Leaver>(&map);
    map.Remove(1);
    EXPECT_FALSE(map.Contains(1));
    EXPECT_FALSE(map.Contains(2));
    map.Clear();
    EXPECT_FALSE(map.Contains(0));
    for (const auto& [key, value] : map) EXPECT_GE(key, 100);
}

TEST(HashMap, UsesTheGivenEquality) {
    struct LastDigit {
        size_t operator()(int key) const { return key % 10; }
        bool operator()(int a, int b) const { return a % 10 == b % 10; }
    };
    HashMap<int, int, LastDigit, LastDigit> map;
    map[12] = 1;
    map[22] = 2;
    EXPECT_THAT(map, ElementsAre(Pair(12, 2)));

    HashSet<std::pair<int, std::string>> pairs{{1, "a"}, {2, "b"}, {1, "a"}};
    EXPECT_EQ(pairs.Count(), 2);
    EXPECT_TRUE(pairs.Contains({2, "b"}));
    EXPECT_FALSE(pairs.Add({2, "b"}));
}

}  // namespace
}  // namespace platform
