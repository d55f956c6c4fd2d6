/*
 * Builds random trees of nested routines, starts them in different ways and stops them at random
 * moments, then checks that nothing is left. Maker draws from a seeded generator, both while a
 * tree is built and later while its callbacks and loops run. Its counters rise when a leaf routine
 * starts and fall when the leaf's frame is destroyed or its end action runs. After cancelling,
 * running some more frames and dropping the handles, both counters must be zero again.
 */
#include <gtest/gtest.h>

#include <random>

#include "framework/core/AwaitableEnumerator.h"
#include "platform/scene/EngineScene.h"
#include "tests/support/Seeds.h"

namespace game {
namespace {

// Makes routines out of routines at random, and counts what they leave.
class Maker {
public:
    explicit Maker(uint32_t seed) : _random(seed) {}

    int running = 0;
    int endings = 0;  // promised and not yet come
    int callbacks = 0;
    // Routines made from tasks take their token here at the moment they are made, so the test can
    // swap the source between frames.
    CancellationTokenSource source;

    // Gives 0 to count - 1. The count must be above zero, as it is the divisor.
    int Choose(int count) { return static_cast<int>(_random() % static_cast<uint32_t>(count)); }

    // A leaf routine. The values 0 to 3 of how pick a special step, and the others just let frames
    // pass. The throw and the Break need a third step, so with a count of 2 or less they are not
    // reached.
    static EnhancedEnumerator Steps(Maker* self, int count, int how) {
        // Lives in the coroutine frame, so its destructor also runs when a routine is dropped
        // halfway.
        struct Running {
            int& count;
            explicit Running(int& count) : count(++count) {}
            ~Running() { --count; }
        } running(self->running);
        // Raised in the same step that hands over the end action, so no stop can fall between the
        // two.
        ++self->endings;
        co_yield AddEndActionEnumerator{[self] { --self->endings; }};
        for (int i = 0; i < count; ++i) {
            if (how == 0) co_yield BusyCriticalEnumerator();
            if (how == 1) co_yield wait::Frames(2);
            if (how == 2 && i == 2) throw InvalidOperationException("as planned");
            if (how == 3 && i == 2) co_yield Break{5};
            co_yield {};
        }
        co_yield EndEnumerator{count};
    }

    // Each level makes its parts with a depth one lower, down to the leaves at 0.
    EnhancedEnumerator Make(int depth) {
        if (depth == 0) return Steps(this, Choose(5), Choose(8));
        const auto part = [&] { return Make(depth - 1); };
        // Runs after Make has returned, hence the copy of depth. The lambda part is used only
        // during this call and may hold a reference.
        const auto later = [this, depth]() -> std::any { return Make(depth - 1); };
        CompleteCallback callback;
        if (Choose(2))
            callback = [this](const std::any& result) -> std::any {
                ++callbacks;
                // Four draws in five pass the result on. The fifth returns a delayed one, whose
                // condition comes true in one draw out of three.
                return Choose(5) ? result : std::any(DelayCBResultBool([this] { return Choose(3) == 0; }));
            };
        switch (Choose(9)) {
            case 0: {
                Serializer steps;
                // Choose(4) gives 0 to 3 and the loop includes 0, so there are one to four parts.
                for (int i = Choose(4); i >= 0; --i) steps.Add(part(), callback);
                return steps;
            }
            case 1: {
                Parallelizer steps(nullptr, Choose(2), Choose(2));
                for (int i = Choose(4); i >= 0; --i) steps.Add(part(), callback);
                return steps;
            }
            case 2:
                return RoutineManager::If([this] { return Choose(2) == 0; }, part(), part());
            case 3:
                return RoutineManager::For(
                    Choose(4), [later](int&) { return later(); }, callback);
            case 4:
                // Two draws in three give the loop another part and the third gives an empty
                // value, so the number of turns stays random but short.
                return RoutineManager::While([this, later] { return Choose(3) ? later() : std::any(); },
                                             callback, Choose(2));
            case 5:
                return RoutineManager::Catch(part(), nullptr, callback);
            case 6:
                return RoutineManager::Routine(later, callback);
            case 7:
                return RoutineManager::WaitForFrames(Choose(4));
            default:
                // Sends the routine through a task and back, which ties it to the current token.
                return AsEnhanced(ToTask(part(), source.Token()));
        }
    }

private:
    std::mt19937 _random;
};

TEST(RandomRoutines, EndWithAllTheirPartsHoweverTheyAreStopped) {
    // Some leaves throw on purpose, and their failures are swallowed here.
    SetUnobservedFailureHandler([](const std::exception_ptr&) {});
    for (const auto seed : platform::Seeds(60)) {
        Maker maker(seed);
        const auto choose = [&](int count) { return maker.Choose(count); };
        std::vector<std::shared_ptr<ExecuteRoutine>> handles;
        std::vector<Task<>> tasks;
        // A reference, so replacing the source below also changes the one from which Maker takes
        // its tokens.
        auto& source = maker.source;
        for (int frame = 0; frame < 60; ++frame) {
            RoutineParam param{.Routine = maker.Make(choose(4)), .CancellationToken = source.Token()};
            if (choose(2)) param.RoutineFlag = static_cast<RoutineFlag>(choose(16));
            switch (choose(6)) {
                case 0:
                case 1:
                    handles.push_back(AsStart(std::move(param)));
                    break;
                case 2:
                    AsStartBG(std::move(param));
                    break;
                case 3:
                    tasks.push_back(ToTask(param.Routine, source.Token()));
                    break;
                case 4:
                    // Choose must not be called with 0.
                    if (handles.empty()) break;
                    // Handles stay in the list after their end, so the same one can be stopped
                    // twice or after it has finished.
                    choose(2) ? handles[choose(std::ssize(handles))]->NotifyDestroy()
                              : handles[choose(std::ssize(handles))]->DestroyObject();
                    break;
                default:
                    if (choose(8) == 0) RoutineManager::GetInstance()->DestroyRoot();
                    // The new source is in place before the old one is cancelled, so parts made
                    // during the cancelling get a token that is still open.
                    if (choose(8) == 0) std::exchange(source, CancellationTokenSource()).Cancel();
            }
            FrameLoop::RunFrame(1.0f / 60);
        }
        // Replaced sources were cancelled when they were swapped out, so this reaches the routines
        // that remain. The frames that follow give them time to end.
        source.Cancel();
        FrameLoop::RunFrames(10);
        for (const auto& task : tasks) EXPECT_TRUE(task.IsCompleted());
        // Handles and tasks may still hold routines, so they go before the counting.
        handles.clear();
        tasks.clear();
        // Routines keep a pointer to the maker, which ends with this turn of the loop, so none may
        // outlive it.
        ASSERT_EQ(maker.running, 0) << "with seed " << seed;
        ASSERT_EQ(maker.endings, 0) << "with seed " << seed;
        ASSERT_FALSE(HasFailure()) << "with seed " << seed;
    }
    SetUnobservedFailureHandler(nullptr);
    RoutineManager::Destroy();
    EngineScene::EndAll();
}

}  // namespace
}  // namespace game
