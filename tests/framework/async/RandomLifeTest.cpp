/*
 * Lets actors start, await, cancel and destroy one another at random, and then checks that nothing
 * is left behind. For a seed the test builds a stage and calls Act three times per frame; Act may
 * start an actor's work, which runs Step, and Step calls Act again before it picks something to
 * wait for. Actors reach the stage through one global pointer, so it must be set before the first
 * is made. The draws come from one generator, so a reported seed repeats them while their order in
 * the code is unchanged.
 */
#include <gtest/gtest.h>

#include <random>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "platform/task/Channel.h"
#include "tests/support/Seeds.h"

namespace game {
namespace {

// Actors who work with each other, wait for each other, and end at any moment.
class Busy final : public Object, public Implements<IAsyncActivityControl> {
public:
    void ActivityBegin() override { ++count; }
    void ActivityEnd() override { --count; }
    int count = 0;
};

struct Stage {
    std::mt19937 random;
    std::vector<Ref<class Actor>> actors;
    std::vector<std::unique_ptr<Channel<int>>> channels;
    std::vector<Semaphore> semaphores{Semaphore(1), Semaphore(3)};
    std::vector<Task<>> kept;
    Ref<Busy> busy = New<Busy>();
    int running = 0;
    int living = 0;
    int depth = 0;

    // Gives 0 to count - 1. The count must not be 0, so callers check for empty lists first.
    int Choose(int count) { return static_cast<int>(random() % static_cast<uint32_t>(count)); }
    void Act();
};
Stage* s_stage = nullptr;

// Keeps a count raised for its own lifetime. As a local of a coroutine it falls when the body
// ends, throws or is destroyed while suspended, so a leaked coroutine shows in running.
struct Counted {
    int& count;
    explicit Counted(int& count) : count(count) { ++count; }
    ~Counted() { --count; }
};

class Actor final : public CancellationObject {
public:
    Actor() { ++s_stage->living; }
    ~Actor() override { --s_stage->living; }
    AsyncSequence<int> Numbers(CancellationToken token) {
        const Counted counted(s_stage->running);
        for (int i = 0; i < 5; ++i) {
            co_yield i;
            if (i % 2) co_await wait::Yield(LoopTiming::PreUpdate, token);
        }
    }
    Task<> Live(int steps) {
        const Counted counted(s_stage->running);
        for (; steps > 0; --steps) {
            co_await Step();
            _check = _check * 3 + 1;  // its memory is there
        }
    }
    Task<> Step() {
        auto& stage = *s_stage;
        // Task and token are taken before Act, which may destroy or cancel this very actor; the
        // waits below then hold the old token and not a fresh one.
        const auto task = GetAppTask();
        const auto token = GetCancellationToken();
        stage.Act();
        switch (stage.Choose(16)) {
            case 0:
                co_await task.Yield(static_cast<LoopTiming>(stage.Choose(17)));
                break;
            case 1:
                co_await task.DelayFrame(stage.Choose(4));
                break;
            case 2:
                co_await task.DelaySecond(0.05f);
                break;
            case 3: {
                auto numbers = Numbers(token);
                // With 0 to 5 numbers taken, the loop can stop before the sequence does, which
                // then has to be cleaned up while suspended.
                for (int i = stage.Choose(6); i > 0 && co_await numbers.Next(); --i) stage.Act();
                break;
            }
            case 4: {
                auto values = stage.channels[stage.Choose(3)]->Read(token);
                for (int i = stage.Choose(4); i > 0 && co_await values.Next(); --i) stage.Act();
                break;
            }
            case 5: {
                const auto held = co_await stage.semaphores[stage.Choose(2)].GetWaitSemaphoreAutoEntry(
                    1, LoopTiming::Update, token);
                co_await task.DelayFrame(stage.Choose(3));
                break;
            }
            case 6:
                co_await task.WaitEntryMutex(this, [] { return wait::Frames(2); });
                break;
            case 7:
                co_await task.TryEntryReader(this, [this] { return Live(1); });
                break;
            case 8:
                co_await AsyncFlow::CancellableTask(
                    _slot,
                    [this](CancellationToken own) -> Task<> { return GetAppTask().DelayFrame(3, own); },
                    stage.busy);
                break;
            case 9:
                AsyncFlow::CancellableTaskRun(
                    _slot, [this](CancellationToken own) { return GetAppTask().DelayFrame(9, own); });
                break;
            case 10: {
                std::vector<Task<>> both;
                both.push_back(Live(1));
                both.push_back(task.DelayFrame(1 + stage.Choose(3)));
                if (stage.Choose(2))
                    co_await task.WhenAll(std::move(both));
                else
                    co_await task.WhenAny(std::move(both));
                break;
            }
            case 11: {
                // The limit of 0.03 s is about two frames of 1/60 s, against a delay of 0 to 3
                // frames, so either can come first.
                const auto timeout = AsyncFlow::StartTimeout(0.03f);
                co_await wait::IgnoringCancellation(
                    task.DelayFrame(stage.Choose(4), timeout.GetCancellationToken()));
                break;
            }
            case 12:
                // Kept tasks may come to wait for one another in a circle; the token is the way
                // out when the actor ends.
                if (!stage.kept.empty())
                    co_await wait::WithToken(stage.kept[stage.Choose(std::ssize(stage.kept))], token);
                break;
            case 13:
                co_await task.BreakableActionForSeconds(0.1f, wait::Frames(stage.Choose(9)));
                break;
            case 14:
                throw InvalidOperationException("as planned");
            default:
                co_await wait::AtMost(Live(1), 0.04f, token);
        }
    }

private:
    AsyncFlow::CancellableTaskTokenSource _slot;
    uint32_t _check = 0;
};

void Stage::Act() {
    // Act can be reached again from coroutines it starts or resumes; the limit lets four calls
    // nest.
    if (depth > 3) return;
    const Counted counted(depth);
    const int i = actors.empty() ? 0 : Choose(std::ssize(actors));
    const auto actor = actors.empty() ? Ptr<Actor>() : Ptr<Actor>(actors[i]);
    switch (Choose(14)) {
        case 0:
        case 1:
        case 2:
            if (actors.size() < 8) actors.push_back(New<Actor>());
            break;
        case 3:
            if (actor) {
                // The actor leaves the list before its end is announced, because that may resume
                // work that calls Act and changes the list. The last actor fills the hole, and
                // gone keeps this one alive through the call.
                const auto gone = std::exchange(actors[i], actors.back());
                actors.pop_back();
                gone->OnDestroyed();
            }
            break;
        case 4:
            if (actor) actor->CancelAppTask();
            break;
        case 5:
            channels[Choose(3)]->Write(Choose(100));
            break;
        case 6:
            channels[Choose(3)]->Close();
            break;
        case 7:
            if (actor && running < 100) {
                auto task = actor->Live(1 + Choose(3));
                if (kept.size() < 10) kept.push_back(std::move(task));
            }
            break;
        case 8:
            if (!kept.empty()) {
                // The place gets an empty task first and the old one dies afterwards, so code run
                // by its end sees a valid list. Later draws may await the empty one.
                const auto gone = std::exchange(kept[Choose(std::ssize(kept))], Task<>());
            }
            break;
        case 9:
            if (actor && running < 100) AsyncFlow::Run(actor->Live(2), busy);
            break;
        case 10:
            if (Choose(4) == 0) {
                const auto gone = std::exchange(channels[Choose(3)], std::make_unique<Channel<int>>());
            }
            break;
        case 11:
            if (Choose(20) == 0) {
                GlobalTask::CancelTask();
                GlobalTask::ResetTask();
            }
            break;
        default:
            break;
    }
}

TEST(RandomLives, EndWithTheirOwners) {
    SetUnobservedFailureHandler(
        [](const std::exception_ptr& error) { EXPECT_EQ(MessageOf(error), "as planned"); });
    for (const auto seed : Seeds(100)) {
        Stage stage{std::mt19937(seed)};
        s_stage = &stage;
        for (int i = 0; i < 3; ++i) stage.channels.push_back(std::make_unique<Channel<int>>());
        for (int frame = 0; frame < 100; ++frame) {
            for (int i = 0; i < 3; ++i) stage.Act();
            FrameLoop::RunFrame(1.0f / 60);
        }
        // Turns Act off, as it returns at any depth above 3: work resumed from here on cannot make
        // new actors or tasks through it.
        stage.depth = 100;
        while (!stage.actors.empty()) {
            const auto gone = std::move(stage.actors.back());
            stage.actors.pop_back();
            gone->OnDestroyed();
        }
        FrameLoop::RunFrames(60);
        stage.kept.clear();
        ASSERT_EQ(stage.running, 0) << "with seed " << seed;
        ASSERT_EQ(stage.busy->count, 0) << "with seed " << seed;
        // An actor counts until its last reference goes, so a coroutine or lambda that still holds
        // one is found here.
        ASSERT_EQ(stage.living, 0) << "with seed " << seed;
        ASSERT_EQ(stage.semaphores[0].SemaphoreUsage() + stage.semaphores[1].SemaphoreUsage(), 0)
            << "with seed " << seed;
        // The failure handler does not know the seed, so the run stops here and names it.
        ASSERT_FALSE(testing::Test::HasFailure()) << "with seed " << seed;
    }
    SetUnobservedFailureHandler(nullptr);
}

}  // namespace
}  // namespace game
