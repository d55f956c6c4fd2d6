/*
 * Plays small skills made of linked nodes on a SkillStage and compares the events, frame by frame,
 * with a written story. Graphs holds the skills, and the tests run through them: first
 * undisturbed, then with cancellations, dead owners, failing behaviours and the end of the battle.
 * After a disturbance the stage must be at rest, and several tests then play the same skill again,
 * which must tell its story as if nothing had happened.
 */
#include <gtest/gtest.h>

#include "tests/battle/skills/SkillStage.h"

namespace game::battle {

using Trigger = SkillStage::Trigger;
using Node = SkillStage::Node;

// Times are frames; a wait ends one frame after its time.
struct Graph {
    const char* name;
    // A run with endWatched lasts until both its own duration and the watched node are over: in
    // "end trigger" a alone would be done at 2 but waits for b at 5, while d, whose c has ended at
    // 5, goes on to its own 7.
    std::vector<Node> nodes;
    // Each "|n" opens frame n. The number after an id counts the runs of the whole play, not of
    // the node, so b2 is the second run made. The last number is not the count of hit events:
    // "after hits" has three and ends with hits 1.
    std::string story;
    // In "probability" the first run is cancelled and the second plays. The cancelled one still
    // takes a number and its interval, so a2 comes at 0 + 2 + 1 = 3, and b, which waits for a
    // completion, first starts at 5.
    std::vector<float> randomValues = {};
};

const std::vector<Graph>& Graphs() {
    // In "repeats" the interval runs from made to made: a1 is made at 0 and a2 at 0 + 4 + 1 = 5.
    // Hits are waited for one after the other, each wait costing its extra frame: times 1, 2, 3
    // and a duration of 4 give frames 2, 4, 6 and 8. Without a repeat an AfterHit node starts at
    // each hit, like b; c with its repeat of 2 counts from the first hit alone.
    static const std::vector<Graph> graphs = {
        {"one",
         {{.id = "a", .behavior = {.duration = 2}}},
         "|0 lock a1.made a1.start |3 a1.done free Completed a.end hits 0"},
        {"repeats",
         {{.id = "a", .behavior = {.duration = 1}, .repeat = 3, .interval = 4, .delay = 1}},
         "|0 lock a1.made |2 a1.start |4 a1.done |5 a2.made |7 a2.start |9 a2.done |10 a3.made "
         "|12 a3.start |14 a3.done free Completed a.end hits 0"},
        {"with and after",
         {{.id = "b", .trigger = Trigger::WithId, .watched = "a", .behavior = {.duration = 1}},
          {.id = "a", .behavior = {.duration = 2}, .delay = 1},
          {.id = "c",
           .trigger = Trigger::AfterCompletion,
           .watched = "a",
           .behavior = {.needsLock = true, .duration = 3}}},
         "|0 lock a1.made |2 a1.start b2.made b2.start |4 b2.done b.end "
         "|5 a1.done c3.made c3.start a.end |9 c3.done c.end free Completed hits 0"},
        {"after hits",
         {{.id = "a", .behavior = {.duration = 4, .hits = {{1}, {2}, {3}}}},
          {.id = "b", .trigger = Trigger::AfterHit, .watched = "a", .behavior = {.duration = 1}},
          {.id = "c", .trigger = Trigger::AfterHit, .watched = "a", .repeat = 2, .interval = 2}},
         "|0 lock a1.made a1.start |2 a1.hit b2.made b2.start c3.made c3.start c3.done "
         "|4 b2.done a1.hit b4.made b4.start |5 c5.made c5.start c5.done c.end "
         "|6 b4.done a1.hit b6.made b6.start |8 b6.done a1.done free Completed a.end b.end hits 1"},
        {"defeat and critical",
         {{.id = "a", .behavior = {.duration = 2, .hits = {{1, true, false, 3}, {2, false, true, 1}}}},
          {.id = "b", .trigger = Trigger::AfterHitDefeat, .watched = "a"},
          {.id = "c", .trigger = Trigger::AfterHitCritical, .watched = "a"}},
         "|0 lock a1.made a1.start |2 a1.hit |4 a1.hit "
         "|5 a1.trace b2.made b2.start a1.trace c3.made c3.start a1.done free Completed a.end "
         "|6 b2.done b.end c3.done c.end hits 1"},
        {"probability",
         {{.id = "a", .behavior = {.duration = 1}, .repeat = 2, .interval = 2, .probability = 0.3f},
          {.id = "b", .trigger = Trigger::AfterCompletion, .watched = "a"}},
         "|0 lock a1.made a1.cancel |3 a2.made a2.start "
         "|5 a2.done b3.made b3.start b3.done b.end free Completed a.end hits 0",
         {0.3f, 0.31f}},
        {"end trigger",
         {{.id = "a", .behavior = {.duration = 1}, .endWatched = "b"},
          {.id = "b", .behavior = {.needsLock = true, .duration = 4}},
          {.id = "c", .trigger = Trigger::AfterHit, .watched = "b"},
          {.id = "d", .behavior = {.duration = 6}, .endWatched = "c"}},
         "|0 lock a1.made a1.start b2.made b2.start d3.made d3.start "
         "|5 b2.done a1.done a.end b.end c.end |7 d3.done free Completed d.end hits 0"},
    };
    return graphs;
}

// Nodes that start with the skill hold the lock, triggered ones only with needsLock. So in "defeat
// and critical" the owner is free at 5 although b2 and c3 run until 6, and in "with and after" he
// waits for c3 at 9.
TEST(SkillGraph, NodesFireInTheirOrderAndTheOwnerIsLockedAsLongAsNeeded) {
    for (const auto& graph : Graphs()) {
        SkillStage stage;
        stage.Define("S", graph.nodes);
        stage.randomValues = graph.randomValues;
        EXPECT_EQ(stage.Play("S"), graph.story) << graph.name;
        EXPECT_EQ(stage.openHandles, 0) << graph.name;
        EXPECT_TRUE(stage.warnings.empty()) << stage.warnings.front();
    }
}

// Whatever happens at whatever moment: the owner is free again, everything was given back, and the next skill
// runs as if nothing had been, in the same context.
void Disturb(const Graph& graph, const std::string& what, const std::function<void(SkillStage&)>& disturb) {
    // The number of events is not known beforehand: count grows to the largest number seen, and
    // moments run up to one below it. If the first round reports 6 events, moments 2 to 5 follow.
    for (int moment = 1, count = 2; moment < count; ++moment) {
        SkillStage stage;
        stage.Define("S", graph.nodes);
        stage.randomValues = graph.randomValues;
        int events = 0;
        stage.onEvent = [&] {
            // Equality lets disturb fire once, although it may raise further events while it runs.
            if (++events == moment) disturb(stage);
        };
        stage.Play("S");
        // The second play must go undisturbed, and the lambda refers to locals of this round.
        stage.onEvent = nullptr;
        count = std::max(count, events);
        const auto where = std::string(graph.name) + ", " + what + " at event " + std::to_string(moment);
        ASSERT_TRUE(stage.IsAtRest()) << where;
        stage.randomValues = graph.randomValues;
        ASSERT_EQ(stage.Play("S"), graph.story) << where;
        ASSERT_TRUE(stage.IsAtRest()) << where;
        ASSERT_EQ(stage.contexts.size(), 1u) << where;
        ASSERT_EQ(stage.failures, 0) << where;
    }
}

TEST(SkillGraph, ACancellationAtAnyMomentLeavesNothingBehind) {
    using Type = SkillSequenceType;
    for (const auto& graph : Graphs()) {
        Disturb(graph, "cancelled",
                [](auto& stage) { stage.manager->CancelBy(stage.owner, Type::Skill, false, true); });
        Disturb(graph, "all cancelled", [](auto& stage) { stage.manager->CancelAll(false); });
        Disturb(graph, "unregistered", [](auto& stage) { stage.manager->Unregister(stage.owner); });
        Disturb(graph, "target destroyed", [](auto& stage) { stage.target.Reset(); });
    }
}

TEST(SkillGraph, ANewSkillMayBeginWhileTheCancelledOneStillEnds) {
    for (const auto& graph : Graphs()) {
        for (int moment = 2; moment < 8; ++moment) {
            SkillStage stage;
            stage.Define("S", graph.nodes);
            stage.Define("T", {{.id = "t", .behavior = {.duration = 3}}});
            int events = 0;
            stage.onEvent = [&] {
                if (++events != moment) return;
                // We are inside an event of S, so its cancellation may still be under way when T
                // begins. That is why up to two contexts are allowed below.
                stage.manager->CancelAll(true);
                stage.TakeStory();
                stage.Execute(SkillStage::SkillOf("T"));
            };
            stage.Play("S");
            EXPECT_TRUE(stage.IsAtRest()) << graph.name << moment;
            EXPECT_EQ(stage.Play("T"), "|0 lock t1.made t1.start |4 t1.done free Completed t.end hits 0");
            EXPECT_LE(stage.contexts.size(), 2u);
        }
    }
}

TEST(SkillGraph, AnOwnerWhoDiesAtAnyMomentLeavesNothingBehind) {
    for (const auto& graph : Graphs()) {
        // The longest story, "repeats", ends at 14, so the owner dies once in each frame of each
        // graph.
        for (int frame = 0; frame < 15; ++frame) {
            SkillStage stage;
            stage.Define("S", graph.nodes);
            stage.Execute(SkillStage::SkillOf("S"));
            stage.RunFrames(frame);
            stage.owner.Reset();
            stage.RunFrames(40);
            EXPECT_TRUE(stage.IsAtRest()) << graph.name << " at " << frame;
            stage.TakeStory();

            stage.owner = New<SkillStage::Owner>(&stage);
            stage.randomValues = graph.randomValues;
            EXPECT_EQ(stage.Play("S"), graph.story) << graph.name << " at " << frame;
            EXPECT_EQ(stage.contexts.size(), 1u);
            EXPECT_EQ(stage.failures, 0) << graph.name << " at " << frame;
        }
    }
}

TEST(SkillGraph, ABehaviourThatFailsOrRefusesEndsItsRunAlone) {
    for (const auto& graph : Graphs()) {
        for (size_t failing = 0; failing < graph.nodes.size(); ++failing) {
            for (const bool refuses : {false, true}) {
                SkillStage stage;
                auto nodes = graph.nodes;
                (refuses ? nodes[failing].behavior.refuses : nodes[failing].behavior.fails) = true;
                stage.Define("Bad", nodes);
                stage.Define("S", graph.nodes);
                const auto story = stage.Play("Bad");
                const auto where = std::string(graph.name) + ", " + nodes[failing].id;
                EXPECT_TRUE(stage.IsAtRest()) << where;
                // One refusing node, even one whose trigger has not come, ends the whole skill
                // before anything is made.
                if (refuses) EXPECT_EQ(story, "|0 lock free Completed hits 0") << where;
                // A failing node may not get to run at all, like c in "end trigger", whose b has
                // no hits, so 0 is allowed too.
                EXPECT_LE(stage.failures, refuses ? 0 : 1) << where;
                stage.randomValues = graph.randomValues;
                EXPECT_EQ(stage.Play("S"), graph.story) << where;
                EXPECT_EQ(stage.contexts.size(), 1u) << where;
            }
        }
    }
}

TEST(SkillGraph, TheEndOfTheBattleEndsEveryRun) {
    for (const auto& graph : Graphs()) {
        SkillStage stage;
        stage.Define("S", graph.nodes);
        stage.Execute(SkillStage::SkillOf("S"));
        // After one frame all graphs are still under way; the shortest ends at 3.
        stage.RunFrames(1);
        stage.battle.Cancel();
        stage.RunFrames(3);
        EXPECT_TRUE(stage.IsAtRest()) << graph.name;
        EXPECT_EQ(stage.failures, 0) << graph.name;
    }
}

}  // namespace game::battle
