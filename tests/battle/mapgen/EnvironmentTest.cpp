/*
 * Pins down the random numbers that floor generation draws: first the bare generator, then the
 * environment that holds one stream for each random type. A seed and a key feed the streams, and
 * opening a scope for a type makes its stream the current one, from which GetRandom draws. Many
 * expectations compare whole runs of first draws, so two environments count as equal when their
 * streams begin alike.
 */
#include "battle/mapgen/Environment.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/settings/Settings.h"

namespace game::battle {
namespace {

using testing::ElementsAre;

TEST(SeededRandom, GivesTheSameNumbersForASeedForEver) {
    const auto draw = [](int32_t seed) {
        SeededRandom random(seed);
        return std::vector{random.NextInt(), random.NextInt(), random.NextInt()};
    };
    EXPECT_THAT(draw(0), ElementsAre(1559595546, 1755192844, 1649316166));
    EXPECT_THAT(draw(1), ElementsAre(534011718, 237820880, 1002897798));
    // The sign of a seed doesn't count. INT32_MIN has no positive counterpart in 32 bits, so it
    // shares its numbers with INT32_MAX.
    EXPECT_EQ(draw(-1), draw(1));
    EXPECT_THAT(draw(INT32_MIN), ElementsAre(1559595546, 1755192844, 1649316172));
    EXPECT_EQ(draw(INT32_MAX), draw(INT32_MIN));
}

TEST(SeededRandom, DrawsFromRanges) {
    // Both start from one seed but keep their own state, so the eight draws below don't move the
    // wide one.
    SeededRandom random(7), wide(7);
    std::vector<int> drawn;
    for (int i = 0; i < 8; ++i) drawn.push_back(random.NextInRange(-5, 5));
    EXPECT_THAT(drawn, ElementsAre(-2, 3, 1, -5, -2, 1, -5, 4));
    // This span is 4294967295, more than an int32_t can hold, so computing it in signed 32 bits
    // would overflow.
    EXPECT_EQ(wide.NextInRange(INT32_MIN, INT32_MAX), 822959690);
    EXPECT_EQ(wide.NextInRange(INT32_MIN, INT32_MAX), -1419354886);

    EXPECT_EQ(random.NextInRange(5, 5), 5);
    EXPECT_EQ(random.NextBelow(0), 0);
    EXPECT_THROW(random.NextInRange(5, 4), ArgumentOutOfRangeException);
    EXPECT_THROW(random.NextBelow(-1), ArgumentOutOfRangeException);
}

// The first numbers of all streams.
std::vector<int> FirstDraws(const MGSeedParam& seed) {
    Environment environment;
    environment.SetupRandomSeeds(seed);
    std::vector<int> draws;
    for (int i = 0; i < static_cast<int>(RandomType::_Max); ++i) {
        // The scope is kept in a local so that it lasts over the draw. The type's number is also
        // the index of its draw in the result.
        const auto stream = environment.AutoReleaseRandomType(static_cast<RandomType>(i));
        draws.push_back(environment.GetRandom());
    }
    return draws;
}

TEST(GeneratorEnvironment, HasStreamsThatDependOnTheSeedAndTheKeyOnly) {
    const auto draws = FirstDraws({"00112233445566778899aabbccddeeff", "key"});
    // The set drops duplicates, so equal sizes mean that no two streams begin with the same
    // number.
    EXPECT_EQ(std::set<int>(draws.begin(), draws.end()).size(), draws.size());
    for (const char* same :
         {"00112233-4455-6677-8899-aabbccddeeff", "{00112233-4455-6677-8899-AABBCCDDEEFF}"})
        EXPECT_EQ(FirstDraws({same, "key"}), draws) << same;
    EXPECT_NE(FirstDraws({"00112233445566778899aabbccddeeff", "other"}), draws);
    EXPECT_NE(FirstDraws({"00112233445566778899aabbccddeefe", "key"}), draws);
    EXPECT_EQ(FirstDraws({"no seed", "key"}), FirstDraws({std::string(32, '0'), "key"}));
    EXPECT_EQ(FirstDraws({"1", ""}), FirstDraws({"1", Settings::Get("keys.Default_MapGenerateSeedKey")}));
}

TEST(GeneratorEnvironment, TellsTheSeedThatItMade) {
    Environment environment;
    environment.SetupRandomSeeds({"", "key"});
    // The seed comes back in the form that SetupRandomSeeds takes, so handing it to a fresh
    // environment repeats the streams.
    const auto seed = environment.Seed();
    EXPECT_THAT(seed.Guid, testing::MatchesRegex("[0-9a-f]{32}"));
    const auto stream = environment.AutoReleaseRandomType(RandomType::Route);
    EXPECT_EQ(FirstDraws(seed)[0], environment.GetRandom());
}

TEST(GeneratorEnvironment, DrawsFromTheStreamThatWasChosenLast) {
    Environment environment;
    EXPECT_THROW(environment.GetRandom(), NullReferenceException);
    auto route = environment.AutoReleaseRandomType(RandomType::Route);
    auto wall = environment.AutoReleaseRandomType(RandomType::Wall);
    EXPECT_EQ(environment.CurrentRandomType(), RandomType::Wall);
    // Scopes may close out of order: ending the older one leaves the newer one current.
    route->Dispose();
    EXPECT_EQ(environment.CurrentRandomType(), RandomType::Wall);
    wall->Dispose();
    EXPECT_EQ(environment.CurrentRandomType(), std::nullopt);
}

TEST(GeneratorEnvironment, BeginsANewFloorWithoutScopesFlagsAndIds) {
    Environment environment;
    const auto open = environment.AutoReleaseRandomType(RandomType::Route);
    EXPECT_EQ(environment.GenerateDynamicGimmickId(), "1");
    EXPECT_EQ(environment.GenerateDynamicGimmickId(), "2");
    environment.SetFlag(EnvironmentFlag::ValidBoss, true);
    environment.Clear();
    EXPECT_FALSE(environment.IsFlag(EnvironmentFlag::_ValidClear));
    EXPECT_EQ(environment.GenerateDynamicGimmickId(), "1");
    const auto wall = environment.AutoReleaseRandomType(RandomType::Wall);
    // This scope was opened before Clear, so closing it now must not disturb the one opened since.
    open->Dispose();
    EXPECT_EQ(environment.CurrentRandomType(), RandomType::Wall);
}

}  // namespace
}  // namespace game::battle
