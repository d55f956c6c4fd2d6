#include <gtest/gtest.h>

#include <random>

#include "platform/task/Waits.h"
#include "tests/support/Seeds.h"

namespace platform {
namespace {

enum class End { Success, Failure, Cancellation };

// What a flow should do. Frames count double, so that there is a moment between two of them.
struct Outcome {
    int time;
    End end;
    bool isTie = false;  // two things happen at once, and either may count
};

constexpr int c_never = 1 << 28;

struct Flow;
using FlowRef = std::shared_ptr<Flow>;

struct Tokens {
    std::vector<CancellationTokenSource> sources;
    std::vector<int> times;
};

// A piece of work that is put together at random:
// it can be run, and it can be worked out what must come of it.
struct Flow {
    enum Kind { Work, Then, All, Any, AtMost, WithToken, Caught, Uncanceled, c_kinds };
    Kind kind;
    int frames = 0;
    End end = End::Success;
    size_t token = 0;
    std::vector<FlowRef> parts;

    static FlowRef Make(std::mt19937& random, int depth) {
        const auto choose = [&](int count) {
            return static_cast<int>(random() % static_cast<uint32_t>(count));
        };
        auto flow = std::make_shared<Flow>();
        flow->kind = depth == 0 ? Work : static_cast<Kind>(choose(c_kinds));
        flow->frames = 1 + choose(300);
        flow->end = choose(4) ? End::Success : choose(2) ? End::Failure : End::Cancellation;
        flow->token = static_cast<size_t>(choose(3));
        const int count = flow->kind == Work   ? 0
                          : flow->kind == Then ? 2
                          : flow->kind <= Any  ? 1 + choose(4)
                                               : 1;
        for (int i = 0; i < count; ++i) flow->parts.push_back(Make(random, depth - 1));
        return flow;
    }

    static Task<> Run(FlowRef flow, const Tokens* tokens) {
        const auto part = [&](size_t i) { return Run(flow->parts[i], tokens); };
        const auto all = [&] {
            std::vector<Task<>> tasks;
            for (size_t i = 0; i < flow->parts.size(); ++i) tasks.push_back(part(i));
            return tasks;
        };
        switch (flow->kind) {
            case Work:
                co_await wait::Frames(flow->frames);
                if (flow->end == End::Failure) throw InvalidOperationException("as planned");
                if (flow->end == End::Cancellation) throw OperationCanceledException("as planned");
                break;
            case Then:
                co_await part(0);
                co_await part(1);
                break;
            case All:
                co_await wait::All(all());
                break;
            case Any:
                co_await wait::Any(all());
                break;
            case AtMost:
                co_await wait::AtMost(part(0), (static_cast<float>(flow->frames) - 0.5f) / 64);
                break;
            case WithToken:
                co_await wait::WithToken(part(0), tokens->sources[flow->token].Token());
                break;
            case Caught:
                co_await wait::Outcome(part(0));
                break;
            default:
                co_await wait::IgnoringCancellation(part(0));
        }
    }

    Outcome Expect(int start, const Tokens& tokens) const {
        const int after = (start / 2 + frames) * 2;
        if (kind == Work) return {after, end};
        auto first = parts[0]->Expect(start, tokens);
        switch (kind) {
            case Then: {
                if (first.end != End::Success) return first;
                auto second = parts[1]->Expect(first.time, tokens);
                second.isTie |= first.isTie;
                return second;
            }
            case All: {
                Outcome failure{c_never, End::Success}, last{start, End::Success};
                for (const auto& part : parts) {
                    const auto one = part->Expect(start, tokens);
                    last.time = std::max(last.time, one.time);
                    last.isTie |= one.isTie;
                    if (one.end == End::Success) continue;
                    last.isTie |= one.time == failure.time && one.end != failure.end;
                    if (one.time < failure.time) failure = one;
                }
                if (failure.time == c_never) return last;
                return {failure.time, failure.end, last.isTie};
            }
            case Any: {
                for (size_t i = 1; i < parts.size(); ++i) {
                    const auto one = parts[i]->Expect(start, tokens);
                    const bool isTie =
                        one.isTie || first.isTie || (one.time == first.time && one.end != first.end);
                    if (one.time < first.time) first = one;
                    first.isTie = isTie;
                }
                return first;
            }
            case AtMost:
                first.isTie |= first.time == after;
                return first.time < after ? first : Outcome{after, End::Success, first.isTie};
            case WithToken: {
                const int canceled = std::max(tokens.times[token], start);
                if (first.time <= start) return first;
                first.isTie |= first.time == canceled;
                return first.time < canceled ? first : Outcome{canceled, End::Cancellation, first.isTie};
            }
            case Caught:
                return {first.time, End::Success, first.isTie};
            default:
                return {first.time, first.end == End::Cancellation ? End::Success : first.end, first.isTie};
        }
    }
};

TEST(RandomFlows, EndWhenAndAsTheyMust) {
    for (const auto seed : Seeds(300)) {
        std::mt19937 random(seed);
        const auto flow = Flow::Make(random, 5);
        Tokens tokens;
        for (int i = 0; i < 3; ++i) {
            tokens.sources.emplace_back();
            tokens.times.push_back(3 + static_cast<int>(random() % 600) * 2);
        }
        const auto expected = flow->Expect(1, tokens);
        const auto task = Flow::Run(flow, &tokens);
        int time = 1;
        while (!task.IsCompleted() && time < 20000) {
            FrameLoop::RunFrame(1.0f / 64);
            ++time;
            if (task.IsCompleted()) break;
            ++time;
            for (int i = 0; i < 3; ++i) {
                if (tokens.times[i] == time) tokens.sources[i].Cancel();
            }
        }
        const auto end = task.IsSucceeded() ? End::Success
                         : task.IsFaulted() ? End::Failure
                                            : End::Cancellation;
        const auto observed = wait::Outcome(task);
        FrameLoop::EndAllWaits();
        if (expected.isTie) continue;
        ASSERT_EQ(time, expected.time) << "with seed " << seed;
        ASSERT_EQ(end, expected.end) << "with seed " << seed;
    }
}

}  // namespace
}  // namespace platform
