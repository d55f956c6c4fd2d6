/*
 * Makes random changes to a set of boxes and balls and, after each one, compares a ray and a
 * sphere query with answers worked out separately. World keeps its own list of colliders in order
 * of creation; Change alters one of them or adds another, and the two checks walk that list beside
 * the query's results. Presence, absence and order are thus tested in one pass. All choices are
 * drawn from one seeded generator, so with the same build a reported seed leads to the same step
 * again.
 */
#include <gtest/gtest.h>

#include <array>
#include <random>

#include "platform/physics/Collider.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/SceneObject.h"
#include "tests/support/Seeds.h"

namespace platform {
namespace {

constexpr float c_near = 0.02f;  // what lies nearer to a surface may count either way

// Colliders that move, turn, change their parents, are switched off and destroyed, beside a plain list of
// what is where. How deep a point lies inside follows from matrices alone.
class World {
public:
    explicit World(uint32_t seed) : _random(seed) {}

    void Change() {
        // 0 to 2 add a thing, 3 to 10 each change one, and 11 destroys. With fewer than four
        // things every draw adds, so there is always something to choose from.
        const int change = Pick(12);
        if (change < 3 || _things.size() < 4) {
            Add();
            return;
        }
        auto& thing = _things[static_cast<size_t>(Pick(static_cast<int>(_things.size())))];
        const auto object = thing.collider->GetSceneObject();
        const auto transform = object->GetTransform();
        switch (change) {
            case 3:
                transform->SetPosition(Point(8));
                break;
            case 4:
                transform->SetRotation(Turn());
                break;
            case 5:
                transform->SetLocalScale(Scale());
                break;
            case 6: {
                const auto other = _things[static_cast<size_t>(Pick(static_cast<int>(_things.size())))]
                                       .collider->GetSceneObject();
                // Parenting an object to something below it would close a loop. The second
                // argument is drawn too, so both ways of taking on a parent occur.
                if (!other->IsChildOf(*object)) object->SetParent(other, Pick(2) == 0);
                break;
            }
            case 7:
                object->SetActive(Pick(3) != 0);
                break;
            case 8:
                thing.collider->SetEnabled(Pick(3) != 0);
                break;
            case 9:
                object->SetLayer(Pick(3));
                break;
            case 10:
                thing.collider->SetTrigger(Pick(2) == 0);
                break;
            default:
                // Destroying only the collider leaves an object that may still be the parent of
                // others.
                if (Pick(2)) {
                    DestroyNow(object);
                } else {
                    DestroyNow(thing.collider);
                }
                // Sweeps the whole list, because colliders on objects below the destroyed one may
                // be gone as well. The reference to the chosen thing must not be used after this.
                std::erase_if(_things, [](const Thing& t) { return !t.collider; });
        }
    }

    // Follows a ray in small steps, and looks for whatever a step lies in.
    void CheckRay() {
        const Ray ray{Point(12), Point(1).Normalized()};
        const float length = std::uniform_real_distribution<float>(0, 20)(_random);
        // From 1 to 7, every non-empty choice of the layers 0 to 2 that Change hands out.
        const int mask = 1 + Pick(7);
        // Change adds at most one thing and runs 60 times for a world, so 64 places are never
        // filled up.
        std::array<RaycastHit, 64> hits;
        const int count = Physics::Raycast(ray, length, hits, mask);
        size_t next = 0;
        for (const auto& thing : _things) {
            // A hit is taken only when it belongs to the thing at hand. One that is out of order,
            // doubled or unknown stops the counter, and the comparison at the end fails.
            const bool isHit = next < static_cast<size_t>(count) && hits[next].collider == thing.collider;
            const float distance = isHit ? hits[next++].distance : Maths::Infinity;
            if (!thing.IsSeen(mask)) {
                EXPECT_FALSE(isHit);
                continue;
            }
            if (isHit) {
                EXPECT_LE(distance, length);
                // Just before the hit the ray must still be outside, and at the hit no longer
                // clearly outside. A distance of 0 means it started inside, where there is nothing
                // before.
                if (distance > 0) EXPECT_LT(thing.Depth(ray.GetPoint(distance - c_near)), c_near);
                EXPECT_GT(thing.Depth(ray.GetPoint(distance)), -c_near);
            }
            // For a miss the distance is infinite, so the whole ray is walked. A point deeper
            // inside than the tolerance means the query passed something by.
            for (float at = 0; at < Maths::Min(distance, length); at += 0.1f)
                EXPECT_LT(thing.Depth(ray.GetPoint(at)), c_near) << "passed, at " << at;
        }
        EXPECT_EQ(next, static_cast<size_t>(count)) << "in order, and each once";
    }

    void CheckSphere() {
        const Vector3 center = Point(10);
        std::array<Ptr<Collider>, 64> found;
        const int count = Physics::OverlapSphere(center, 1.5f, found);
        size_t next = 0;
        for (const auto& thing : _things) {
            const bool isFound = next < static_cast<size_t>(count) && found[next] == thing.collider;
            next += isFound;
            if (!thing.IsSeen(Layers::All)) {
                EXPECT_FALSE(isFound);
                continue;
            }
            const float depth = thing.Depth(center);
            // The depth is negative outside, so -1.5 is where the sphere just touches. At -1.47
            // the thing must be found, at -1.53 it must not, and at -1.49 either answer is
            // accepted.
            if (depth > -1.5f + c_near) EXPECT_TRUE(isFound) << depth;
            if (depth < -1.5f - c_near) EXPECT_FALSE(isFound) << depth;
        }
        EXPECT_EQ(next, static_cast<size_t>(count));
    }

private:
    struct Thing {
        Ptr<Collider> collider;
        bool isBox = false;
        Vector3 halfSize;  // of a ball: the radius

        // The shift binds tighter than the mask: a mask of 5 with layer 2 gives 5 >> 2 = 1, which
        // is seen.
        bool IsSeen(int mask) const {
            return collider->IsActiveAndEnabled() && (mask >> collider->GetSceneObject()->Layer() & 1);
        }
        // Below zero outside: how far away.
        float Depth(const Vector3& point) const {
            const auto transform = collider->GetTransform();
            // One axis is enough because Scale gives all three the same size and only varies the
            // signs; products of such scales along the parents keep that.
            const float scale = std::abs(transform->LossyScale().x);
            const Vector3 local = transform->WorldToLocal().MultiplyPoint(point);
            if (!isBox) return (halfSize.x - local.Magnitude()) * scale;
            // How far the point lies beyond the faces on each axis. Inside, the largest value
            // names the nearest face. Outside, only the positive ones count: (1, 0.5, -1) is 1.118
            // away.
            const Vector3 over = Vector3{std::abs(local.x), std::abs(local.y), std::abs(local.z)} - halfSize;
            const float deepest = Maths::Max(over.x, Maths::Max(over.y, over.z));
            return -(deepest < 0 ? deepest : Vector3::Max(over, {}).Magnitude()) * scale;
        }
    };

    void Add() {
        const auto object = SceneObject::Create("thing");
        object->GetTransform()->SetPositionAndRotation(Point(8), Turn());
        Thing thing;
        // The assignment is meant: two of three things become boxes, and the choice is kept for
        // Depth.
        if ((thing.isBox = Pick(3) != 0)) {
            const auto box = object->AddComponent<BoxCollider>();
            // Gives half sizes between 0.2 and 2.2, so a box is never flat or turned inside out.
            thing.halfSize = Point(1) + Vector3{1.2f, 1.2f, 1.2f};
            box->SetSize(thing.halfSize * 2);
            thing.collider = box;
        } else {
            const auto ball = object->AddComponent<SphereCollider>();
            thing.halfSize = Vector3::One * (0.5f + static_cast<float>(Pick(3)));
            ball->SetRadius(thing.halfSize.x);
            thing.collider = ball;
        }
        _things.push_back(thing);
    }

    // The count must be above zero, as it is used as a divisor.
    int Pick(int count) { return static_cast<int>(_random() % static_cast<uint32_t>(count)); }
    float Number(float most) { return std::uniform_real_distribution<float>(-most, most)(_random); }
    // Braces evaluate from left to right, so the three draws land on the axes in a fixed order.
    Vector3 Point(float most) { return {Number(most), Number(most), Number(most)}; }
    Quaternion Turn() { return Quaternion::Euler(Point(180)); }
    Vector3 Scale() {  // even but for the signs: nothing is skewed
        // The two sizes are reciprocal, so scales along a chain of parents can cancel out and do
        // not drift to one side.
        const float size = Pick(2) ? 0.8f : 1.25f;
        return {Pick(3) ? size : -size, Pick(3) ? size : -size, Pick(3) ? size : -size};
    }

    std::mt19937 _random;
    std::vector<Thing> _things;
};

TEST(RestlessQueries, FindWhatIsThereAtThatMoment) {
    for (const auto seed : Seeds(40)) {
        World world(seed);
        for (int step = 0; step < 60; ++step) {
            world.Change();
            world.CheckRay();
            world.CheckSphere();
            // The checks go on after a mismatch, so all of them in one step are reported; this
            // then stops the run with what is needed to repeat it.
            ASSERT_FALSE(testing::Test::HasFailure()) << "with seed " << seed << ", step " << step;
        }
        // Queries see the whole scene, so colliders left from one seed would appear as unknown
        // hits in the next.
        EngineScene::EndAll();
    }
}

}  // namespace
}  // namespace platform
