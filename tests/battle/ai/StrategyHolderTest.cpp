/*
 * Checks how AI strategies are switched, queued and ended by comparing a log of their calls with
 * an expected text. The strategies append a mark to one shared string when they are entered,
 * executed, exited or cancelled, and a comparison takes the string and empties it, so a call left
 * over would spoil the next one. The first test drives a holder that runs one strategy by name,
 * the second a queue in which several can run at once, the third the end events of single
 * strategies.
 */
#include "battle/ai/StrategyHolder.h"

#include <gtest/gtest.h>

#include "battle/ai/MoveStrategy.h"

namespace game::battle {
namespace {

std::string s_calls;

// Tells each call by its name: + entered, . executed, - exited, ! ended by a cancellation.
class Told final : public BaseMoveStrategy {
public:
    Told(std::string name, bool deniesParallel = false) : _deniesParallel(deniesParallel) {
        OverwriteStrategyName = std::move(name);
    }
    bool IsPriorityDenyParallel() const override { return _deniesParallel; }
    void OnEnterStrategy() override { s_calls += StrategyName() + "+ "; }
    void OnExitStrategy() override { s_calls += StrategyName() + "- "; }
    AIStrategyExecute_Move Execute() override {
        s_calls += StrategyName() + ". ";
        // The end comes inside an execution, so the log still has the "." of the step in which the
        // strategy completes.
        if (isEnding) SetCompleted();
        return {};
    }
    bool isEnding = false;

protected:
    void OnCancel() override { s_calls += StrategyName() + "! "; }

private:
    bool _deniesParallel;
};

// Empties the log while reading it, so that each check sees only what happened since the last one.
std::string TakeCalls() { return std::exchange(s_calls, {}); }

TEST(StrategyHolder, OneStrategyIsCurrentByName) {
    StrategyHolder<Ref<IMoveStrategy>> holder;
    const auto a = New<Told>("A"), b = New<Told>("B");
    EXPECT_TRUE(holder.AddStrategy(a));
    EXPECT_TRUE(holder.AddStrategy(b));
    // An empty name is refused, since an empty answer from the selector means that no strategy is
    // to run, as the last step below shows.
    EXPECT_FALSE(holder.AddStrategy(New<Told>("")));

    std::string next;
    holder.Setup(
        [&]() -> std::string_view { return next; },
        [](const std::string& from, const std::string& to) { s_calls += "(" + from + ">" + to + ") "; });
    // The steps share one holder, so their order matters. On a switch from A to B the old one
    // exits, the new one enters, the change is reported, and only then B executes. After "?" there
    // is no current strategy to leave, hence the next switch to A has no "B-".
    const std::pair<const char*, const char*> c_steps[] = {
        {"A", "A+ (>A) A. "},
        {"A", "A. "},
        {"B", "A- B+ (A>B) B. "},
        {"?", "(B>?) "},  // an unknown one is switched to without an exit
        {"?", ""},
        {"A", "A+ (?>A) A. "},
        {"", "A- (A>) "}};
    for (const auto& [name, calls] : c_steps) {
        next = name;
        holder.ExecuteStrategy();
        EXPECT_EQ(TakeCalls(), calls) << name;
        EXPECT_EQ(holder.CurrentStrategyName(), name);
    }

    next = "A";
    holder.ExecuteStrategy();
    // A second strategy of the same name is taken in, but the running object stays the current one
    // until a switch looks the name up again.
    const auto successor = New<Told>("A");
    holder.AddStrategy(successor);
    EXPECT_EQ(holder.CurrentStrategy(), a) << "one of its name changes only the next switch";
    // Drops the calls of the switch to A, so that the check at the end covers only the removals.
    TakeCalls();
    // Removing takes a strategy out of the lookup but neither exits it nor changes the current
    // name, so the log stays empty. A second removal of the same name finds nothing and answers
    // false.
    EXPECT_TRUE(holder.RemoveStrategy("A"));
    EXPECT_EQ(holder.CurrentStrategyName(), "A");
    EXPECT_TRUE(holder.RemoveStrategy("B"));
    EXPECT_FALSE(holder.RemoveStrategy("B"));
    EXPECT_EQ(TakeCalls(), "");
}

TEST(PriorityStrategy, RunsInOrderAndExitsAStepAfterTheEnd) {
    // Each step: add what stands before the colon, end it after the next execution ("A*"), cancel it ("A/").
    const auto run = [](const std::vector<Ref<Told>>& strategies, const std::vector<std::string>& steps) {
        PriorityStrategy<IMoveStrategy> priority;
        std::string all;
        for (const auto& step : steps) {
            // A step is read in pairs of a name and a command, so "C B*" adds C and then lets B
            // end. Names have to be one letter long and belong to the strategies passed in,
            // because the result of the search is dereferenced unchecked.
            for (size_t i = 0; i < step.size(); i += 2) {
                const auto& strategy = *std::ranges::find(
                    strategies, step.substr(i, 1), [](const auto& each) { return each->StrategyName(); });
                if (step[i + 1] == ' ') priority.AddPriorityStrategy(strategy);
                if (step[i + 1] == '*') strategy->isEnding = true;
                if (step[i + 1] == '/') {
                    EXPECT_TRUE(priority.CancelPriorityStrategy([&](const IMoveStrategy& each) {
                        return each.StrategyName() == strategy->StrategyName();
                    }));
                }
            }
            std::vector<AIStrategyExecute_Move> results;
            const auto result = priority.ExecuteStrategy(results);
            // The number after the calls is the result of the step. In the texts below it is 2
            // while strategies run on, 1 when one completed in this step and 0 when nothing was
            // left to execute.
            all += TakeCalls() + std::to_string(static_cast<int>(result)) + "|";
        }
        return all;
    };
    const auto make = [](const char* name, bool deniesParallel = false) {
        return New<Told>(name, deniesParallel);
    };
    // A runs, and B, which denies others, waits until A was exited.
    EXPECT_EQ(run({make("A"), make("B", true)}, {"A B ", "A*", "", "B*", ""}),
              "A+ A. 2|A. 1|A- B+ B. 2|B. 1|B- 0|");
    // The other way round both start, but C has to wait for B.
    EXPECT_EQ(run({make("A"), make("B", true), make("C")}, {"B A ", "C B*", "B*", "B*"}),
              "B+ A+ B. A. 2|B. A. 1|B- C+ A. C. 2|A. C. 2|");
    // Cancelling exits at once; who hasn't begun is only cancelled.
    EXPECT_EQ(run({make("A", true), make("B", true)}, {"A B ", "B/", "A/", ""}),
              "A+ A. 2|B! A. 2|A- A! 0|0|");
    // Ended in its first execution.
    EXPECT_EQ(run({make("A")}, {"A A*", ""}), "A+ A. 1|A- 0|");
}

TEST(Strategy, EndsOnceAndTellsItsEvents) {
    std::string told;
    MoveStrategyParam_Basic param;
    param.EventParam.CompletedAction = [&] { told += "completed "; };
    param.EventParam.EndAction = [&](EndStrategyType type) {
        told += type == EndStrategyType::Cancel ? "cancel " : "end ";
    };
    param.EventParam.Cancellator = std::make_shared<StrategyCancellator>();
    struct Plain final : BaseMoveStrategy {};
    // Both strategies are made from the same parameters, so they share the callbacks and the
    // cancellator, and creating them has already registered them there.
    const auto strategy = CreateStrategy<Plain>(param), other = CreateStrategy<Plain>(param);
    EXPECT_EQ(strategy->UID(), strategy->UID());
    EXPECT_NE(strategy->UID(), other->UID());
    EXPECT_FALSE(param.EventParam.Cancellator->AddStrategy(strategy)) << "it is there already";

    strategy->Execute();
    EXPECT_TRUE(strategy->IsCompleted());
    // Once completed, a strategy can't be cancelled any more, so its end is told a single time.
    EXPECT_FALSE(strategy->Cancel());
    EXPECT_EQ(std::exchange(told, {}), "completed end ");
    param.EventParam.Cancellator->Cancel();
    // The second call must add nothing to the text, which shows that a cancelled strategy doesn't
    // tell its end again.
    param.EventParam.Cancellator->Cancel();
    EXPECT_EQ(told, "cancel ") << "only the other one still ran";
    EXPECT_TRUE(other->Cancel());
}

}  // namespace
}  // namespace game::battle
