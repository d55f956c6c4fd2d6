/*
 * Checks the providers that hand out release handles. The counting ones run an enter action for
 * the first live handle and an exit action once the last is released, for the whole provider, for
 * each flag or for each key; the stack provider reports its live values after each change.
 * Starting a new generation cuts older handles off, so that releasing them late has no effect.
 * Most tests let the actions write into a string or a counter and compare the outcome.
 */
#include <gtest/gtest.h>

#include "framework/pooling/AutoReleaseKeyProvider.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "framework/pooling/AutoReleaseStackProvider.h"

namespace game {
namespace {

using platform::New;

TEST(AutoReleaseProvider, EntersWithTheFirstHandleAndExitsWithTheLast) {
    std::string log;
    // After the validation come four actions: enter, exit, one for each new handle and one for
    // each released handle.
    auto provider = std::make_shared<AutoReleaseProvider<int>>(
        nullptr, [&](int v) { log += "enter" + std::to_string(v) + " "; },
        [&](int v) { log += "exit" + std::to_string(v) + " "; },
        [&](int v) { log += "+" + std::to_string(v) + " "; },
        [&](int v) { log += "-" + std::to_string(v) + " "; });
    auto first = provider->CreateAutoRelease(1);
    auto second = provider->CreateAutoRelease(2);
    first->Dispose();
    // A second Dispose of the same handle does nothing. If it counted, the provider would exit
    // here while the second handle is still live.
    first->Dispose();
    EXPECT_TRUE(provider->HasEnter());
    EXPECT_EQ(provider->EnterParamOrDefault(), 1);
    second.reset();
    // The action of a handle runs before enter or exit. Exit gets 1, the value of the first
    // handle, although the handle with 2 is the last to go.
    EXPECT_EQ(log, "+1 enter1 +2 -1 -2 exit1 ") << "a handle that ends releases itself";
    EXPECT_FALSE(provider->HasEnter());
}

TEST(AutoReleaseProvider, ANewGenerationMakesOldHandlesInert) {
    int exits = 0;
    auto provider = std::make_shared<AutoReleaseProvider<>>(nullptr, nullptr, [&] { ++exits; });
    auto old = provider->CreateAutoRelease();
    // Without an argument the count is dropped silently and exit does not run, as the check for 0
    // exits shows.
    provider->IncrementGeneration();
    EXPECT_FALSE(provider->HasEnter());
    auto current = provider->CreateAutoRelease();
    // The old handle belongs to the former generation, so it must not take away the count that the
    // current one holds.
    old->Dispose();
    EXPECT_TRUE(provider->HasEnter());
    EXPECT_EQ(exits, 0);
    // With true, the exit action runs for the handle that is still live.
    provider->IncrementGeneration(true);
    EXPECT_EQ(exits, 1);
    provider->Invalidate();
    // An invalidated provider still returns a handle that can be disposed, but it no longer runs
    // the exit action.
    provider->CreateAutoRelease()->Dispose();
    EXPECT_EQ(exits, 1);
}

TEST(AutoReleaseProvider, OnlyCountsOnceItsOwnerIsGone) {
    int actions = 0;
    auto owner = New<platform::Object>();
    const platform::Ptr<platform::Object> gone = owner;
    auto provider = std::make_shared<AutoReleaseProvider<>>(
        AutoValidationAdapter(owner), [&] { ++actions; }, [&] { ++actions; });
    auto handle = provider->CreateAutoRelease();
    // The first handle has made actions 1. Now the owner ends, so the release below is counted
    // without running the exit action.
    owner.Reset();
    provider.reset();  // the handle keeps it
    handle->Dispose();
    EXPECT_EQ(actions, 1);
    EXPECT_FALSE(AutoValidationAdapter(gone).IsValid()) << "also when it was gone from the start";
}

TEST(AutoReleaseProviders, OutliveAnActionThatEndsTheirOwner) {
    std::shared_ptr<AutoReleaseProvider<>> counted;
    std::shared_ptr<AutoReleaseKeyProvider<int>> keyed;
    std::shared_ptr<AutoReleaseStackProvider<int>> stacked;
    // Resets the variable that holds the very provider whose action is running. The provider must
    // keep itself alive until its call returns, or the rest of that call would use freed memory.
    const auto end = [&] { counted.reset(), keyed.reset(), stacked.reset(); };
    const auto endWith = [&](int) { end(); };

    counted = std::make_shared<AutoReleaseProvider<>>(nullptr, end);
    EXPECT_TRUE(counted->CreateAutoRelease()->IsValid());
    counted = std::make_shared<AutoReleaseProvider<>>(nullptr, nullptr, end);
    counted->Invalidate(true);
    keyed = std::make_shared<AutoReleaseKeyProvider<int>>(nullptr, endWith);
    EXPECT_TRUE(keyed->CreateAutoRelease(1)->IsValid());
    keyed = std::make_shared<AutoReleaseKeyProvider<int>>(nullptr, nullptr, endWith);
    keyed->Invalidate(1);
    stacked = std::make_shared<AutoReleaseStackProvider<int>>(nullptr, endWith);
    EXPECT_TRUE(stacked->CreateAutoRelease(1)->IsValid());
}

TEST(AutoReleaseProvider, AHandleThatEndsCanNotEndTheProgram) {
    auto provider = std::make_shared<AutoReleaseProvider<>>(
        nullptr, nullptr, [] { throw platform::InvalidOperationException("exit"); });
    // The exception reaches the caller of Dispose, and the temporary handle is then destroyed
    // while it is on its way. A second exception from the destructor would end the program.
    EXPECT_THROW(provider->CreateAutoRelease()->Dispose(), platform::InvalidOperationException);
    provider->CreateAutoRelease().reset();
    // The count went down although the exit action threw.
    EXPECT_FALSE(provider->HasEnter());
}

TEST(AutoReleaseObjectBinder, ReleasesInOrderAndOnce) {
    std::string log;
    auto make = [&](const char* name) -> AutoReleaseHandle {
        return std::make_shared<AutoReleaseProvider<>>(nullptr, nullptr, [&log, name] { log += name; })
            ->CreateAutoRelease();
    };
    // The null entry is skipped, and the others are released in the order of the list.
    AutoReleaseObjectBinder binder({make("a"), nullptr, make("b")});
    binder.Dispose();
    binder.Dispose();
    EXPECT_EQ(log, "ab");
}

enum class Flag { X = 1, Y = 2, Z = 4 };

TEST(AutoReleaseFlagProvider, SetsEachFlagOnceForOverlappingRequests) {
    std::string log;
    auto provider = std::make_shared<AutoReleaseFlagProvider<Flag>>(
        nullptr, [&](Flag f) { log += "+" + std::to_string(int(f)); },
        [&](Flag f) { log += "-" + std::to_string(int(f)); });
    // 3 is X and Y, 6 is Y and Z. The second request therefore enters only 4, and the release of
    // the first exits only 1, because Y is still held until the second goes.
    auto xy = provider->CreateAutoRelease(Flag(3));
    auto yz = provider->CreateAutoRelease(Flag(6));
    auto none = provider->CreateAutoRelease(Flag(0));
    none->Dispose();
    xy->Dispose();
    yz->Dispose();
    EXPECT_EQ(log, "+1+2+4-1-2-4");
}

TEST(AutoReleaseKeyProvider, CountsEachKeyByItself) {
    std::string log;
    auto provider = std::make_shared<AutoReleaseKeyProvider<std::string>>(
        nullptr, [&](const std::string& k) { log += "+" + k; },
        [&](const std::string& k) { log += "-" + k; });
    auto a1 = provider->CreateAutoRelease("a");
    auto a2 = provider->CreateAutoRelease("a");
    auto b = provider->CreateAutoRelease("b");
    a1->Dispose();
    a2->Dispose();
    EXPECT_EQ(log, "+a+b-a");
    int count = 9;
    // A key whose handles are all released is still known, with a count of 0. Only the new
    // generation forgets it.
    EXPECT_TRUE(provider->TryGetCounter("a", count));
    EXPECT_EQ(count, 0);
    provider->IncrementGeneration();
    EXPECT_FALSE(provider->TryGetCounter("a", count));
    b->Dispose();
    EXPECT_EQ(log, "+a+b-a");
}

TEST(AutoReleaseStackProvider, RecomputesFromWhatIsStillLiveInAnyOrderOfRelease) {
    std::vector<float> speeds;
    auto provider = std::make_shared<AutoReleaseStackProvider<float>>(
        nullptr, nullptr, nullptr, [&](float, AutoReleaseStackProvider<float>& all) {
            // The walk starts from 1, so a value of 2 can not raise the result and an empty stack
            // gives 1.
            float lowest = 1;
            for (const float speed : all.CachedEnumerateValue()) lowest = std::min(lowest, speed);
            speeds.push_back(lowest);
        });
    auto half = provider->CreateAutoRelease(0.5f);
    auto stopped = provider->CreateAutoRelease(0.0f);
    auto fast = provider->CreateAutoRelease(2.0f);
    stopped->Dispose();
    half->Dispose();
    fast->Dispose();
    // Three creations give 0.5, 0 and 0. After the release of 0 the lowest is 0.5, then only 2 is
    // left and gives 1, and the empty stack gives 1 again.
    EXPECT_EQ(speeds, (std::vector<float>{0.5f, 0, 0, 0.5f, 1, 1}));

    auto stale = provider->CreateAutoRelease(0.1f);
    provider->IncrementGeneration();
    EXPECT_EQ(provider->NodeCount(), 0);
    stale->Dispose();
    // The creation of the stale handle made the seventh entry; neither the new generation nor the
    // late release adds another.
    EXPECT_EQ(speeds.size(), 7u);
}

}  // namespace
}  // namespace game
