/*
 * Builds random trees of containers with random bindings and compares the real container with a
 * simple model of it. For each seed there are five boxes with up to five plans each, followed by
 * thirty requests, some of which are made to fail. Box predicts which binding answers and whether
 * a request can end at all, and Check compares the nodes with that. At the end the containers go
 * in random order, and no node may be left. The counters are global, so they are set again for
 * each seed or request.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <map>
#include <random>

#include "platform/container/Container.h"
#include "platform/container/Inject.h"
#include "platform/task/Waits.h"
#include "tests/support/Seeds.h"

namespace platform {
namespace {

enum class Place { First, Last = 9 };

struct Plan {
    std::array<Place, 3> needs;
    bool isTransient;
    bool works;
};

int s_living = 0;
int s_failAfter = -1;  // so many steps; never below 0
bool s_hasFailed = false;

void MayFail() {
    // A negative count means no failure. With 2, two calls pass and the third throws, which leaves
    // the count at -1, so one request fails at most once.
    if (s_failAfter < 0 || s_failAfter-- > 0) return;
    s_hasFailed = true;
    throw InvalidOperationException("as planned");
}

// Needs up to three others, which may need it in turn.
class Node final : public Object {
public:
    explicit Node(const Plan& plan)
        : needs{Inject<Node>{plan.needs[0], Optional}, Inject<Node>{plan.needs[1], Optional},
                Inject<Node>{plan.needs[2], Optional}},
          _works(plan.works) {
        // Comes before the count: a constructor that throws gets no destructor call, and s_living
        // would stay one too high.
        MayFail();
        ++s_living;
    }
    ~Node() override {
        // 0 is allowed too, for a node whose request failed before it was told.
        EXPECT_LE(injected, 1);
        --s_living;
    }

    std::array<Inject<Node>, 3> needs;
    int injected = 0;

protected:
    void OnInjected() override {
        MayFail();
        ++injected;
        if (_works) Work().Forget();
    }

private:
    // Its collaborators answer until it has ended, whatever becomes of the containers. Only a request that
    // fails takes them back.
    Task<> Work() {
        for (int i = 0; i < 3; ++i) {
            co_await wait::Frames(2);
            for (const auto& need : needs) {
                // A place without a binding leaves its member empty and is passed over. After a
                // planned failure the check is off until the next seed.
                if (need.GetLife() && !s_hasFailed) EXPECT_EQ(need->injected, 1);
            }
        }
    }
    bool _works;
};

struct Box {
    Ref<Container> container;
    Box* parent;
    std::map<Place, Plan> plans;

    // Models the lookup of the container: the nearest box with a plan for the place answers, or
    // none.
    Box* Of(Place place) {
        for (auto* box = this; box; box = box->parent) {
            if (box->plans.contains(place)) return box;
        }
        return nullptr;
    }
    // A new one that needs another new one of its kind can never be made.
    bool IsEndless(Place place, std::vector<std::pair<Box*, Place>> above = {}) {
        auto* box = Of(place);
        if (!box) return false;
        const auto& plan = box->plans[place];
        const std::pair self(box, place);
        const auto before = std::find(above.begin(), above.end(), self);
        // The place has come up before, so the path from there on is a circle. If 1 needs 2 and 2
        // needs 1, and both are transient, each new node asks for another. A cached one in the
        // circle ends it, because its existing object can be used again.
        if (before != above.end()) {
            return std::all_of(before, above.end(),
                               [](const auto& each) { return each.first->plans[each.second].isTransient; });
        }
        above.push_back(self);
        return std::any_of(plan.needs.begin(), plan.needs.end(),
                           [&](Place need) { return box->IsEndless(need, above); });
    }
};

void Check(Box& box, Place place, const Ref<Node>& node) {
    auto* home = box.Of(place);
    ASSERT_EQ(node.GetLife() != nullptr, home != nullptr);
    if (!home) return;
    const auto& plan = home->plans[place];
    EXPECT_EQ(node->injected, 1);
    // Asking again gives the same node for a cached plan and another one for a transient plan.
    EXPECT_EQ(node == box.container->Resolve<Node>(place), !plan.isTransient);
    for (size_t i = 0; i < 3; ++i) {
        auto* source = home->Of(plan.needs[i]);
        // A failed ASSERT leaves only this function, so the caller has to look for failures
        // itself.
        ASSERT_EQ(static_cast<bool>(node->needs[i]), source != nullptr);
        if (!source) continue;
        EXPECT_EQ(node->needs[i]->injected, 1);
        if (!source->plans[plan.needs[i]].isTransient)
            EXPECT_EQ(node->needs[i], source->container->Resolve<Node>(plan.needs[i]));
    }
}

TEST(RandomGraphs, AreWiredAsBoundAndEndWithTheirContainers) {
    for (const auto seed : Seeds(100)) {
        std::mt19937 random(seed);
        const auto choose = [&](int count) {
            // A plain remainder gives the same numbers with every standard library, which the
            // standard distributions do not promise.
            return static_cast<int>(random() % static_cast<uint32_t>(count));
        };
        const auto choosePlace = [&] {
            return static_cast<Place>(choose(static_cast<int>(Place::Last) + 1));
        };

        // Decided once for each seed: in the seeds without failures the check in Work stays on
        // throughout.
        const bool mayFail = choose(2);
        s_hasFailed = false;

        std::vector<std::unique_ptr<Box>> boxes;
        for (int i = 0; i < 5; ++i) {
            // The first box has no parent, and choose is not called with 0, which would divide by
            // zero. Boxes are held by pointer, so a parent stays in place while the vector grows.
            auto* parent = boxes.empty() ? nullptr : boxes[choose(i)].get();
            boxes.push_back(std::make_unique<Box>(
                Box{New<Container>("Box", parent ? parent->container : nullptr), parent, {}}));
            for (int j = 0; j < 5; ++j) {
                const Plan plan{
                    {choosePlace(), choosePlace(), choosePlace()}, choose(3) == 0, choose(3) == 0};
                const auto place = choosePlace();
                auto& box = *boxes.back();
                // A second binding for the same place in one container would make every request
                // for it ambiguous.
                if (!box.plans.emplace(place, plan).second) continue;
                auto source =
                    box.container->Bind<Node>().FromMethod([plan](Container&) { return New<Node>(plan); });
                if (plan.isTransient) {
                    source.Transient().WithId(place);
                } else {
                    source.Cached().WithId(place);
                }
            }
        }
        for (int i = 0; i < 30; ++i) {
            auto& box = *boxes[choose(5)];
            const auto place = choosePlace();
            const bool isEndless = box.IsEndless(place);
            const int before = s_living;
            // Allows 0 to 11 steps before the failure, so it can strike in any constructor or
            // OnInjected, or not at all if the request needs fewer steps.
            s_failAfter = mayFail && choose(2) ? choose(12) : -1;
            Ref<Node> node;
            bool failed = false;
            try {
                node = box.container->TryResolve<Node>(place);
            } catch (const Exception& e) {
                failed = true;
                EXPECT_TRUE(isEndless || e.Message() == "as planned") << e.Message();
            }
            // Takes back a failure that was not used up, as it would otherwise strike the requests
            // made by Check.
            s_failAfter = -1;
            if (failed) {
                // Gives the tasks of nodes from the failed request time to end; after that there
                // may be no more nodes than before.
                FrameLoop::RunFrames(10);
                ASSERT_LE(s_living, before) << "with seed " << seed;
            } else if (!isEndless) {
                Check(box, place, node);
            }
            FrameLoop::RunFrame(0.02f);
            ASSERT_FALSE(testing::Test::HasFailure()) << "with seed " << seed;
        }
        // Parents may now go before their children, and the few frames between leave some tasks
        // halfway.
        std::shuffle(boxes.begin(), boxes.end(), random);
        for (auto& box : boxes) {
            box->container.Reset();
            FrameLoop::RunFrames(choose(3));
        }
        // The work of a node takes three waits of two frames, so ten frames outlast it, and a node
        // still counted afterwards has leaked.
        FrameLoop::RunFrames(10);
        ASSERT_EQ(s_living, 0) << "with seed " << seed;
        ASSERT_FALSE(testing::Test::HasFailure()) << "with seed " << seed;
    }
}

}  // namespace
}  // namespace platform
