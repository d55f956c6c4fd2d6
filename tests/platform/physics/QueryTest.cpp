/*
 * Places colliders without bodies and checks rays, sphere casts, overlaps, closest points and
 * outlines against distances worked out by hand, without a single simulation step. Most
 * expectations rest on the default shapes being one unit wide. Queries that can find several
 * things fill a buffer of the caller and return how many entries they wrote; only those entries
 * may be read. Some tests flip global switches of Physics and must set them back themselves,
 * because the fixture's TearDown ends the scene and nothing else.
 */
#include <gtest/gtest.h>

#include <array>

#include "platform/physics/Collider.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"

namespace platform {
namespace {

class Queries : public testing::Test {
protected:
    void TearDown() override { EngineScene::EndAll(); }

    // Returns the collider and not the object, since the tests mostly change the shape; the object
    // is reached through GetSceneObject.
    template <class T>
    static Ptr<T> Place(const Vector3& position, std::string name = "thing") {
        auto object = SceneObject::Create(std::move(name));
        object->GetTransform()->SetPosition(position);
        return object->AddComponent<T>();
    }
    static std::string Names(std::span<const RaycastHit> hits) {
        std::string names;
        for (const auto& hit : hits) names += hit.collider->Name() + " ";
        return names;
    }
    // A miss is -1 because 0 is a real answer, given for a ray that starts inside a shape.
    static float DistanceTo(const Ray& ray, float maxDistance = Maths::Infinity) {
        RaycastHit hit;
        return Physics::RaycastNearest(ray, maxDistance, hit) ? hit.distance : -1;
    }
};

// Builds a flat grid of unit squares around the origin, facing up. For 4 cells that is 5 by 5
// vertices from -2 to 2 and 4 * 4 * 6 = 96 indices. An even count puts a vertex at the origin, an
// odd one the middle of a square.
Ref<Mesh> MakeFloor(int cells) {
    std::vector<Vector3> vertices;
    std::vector<int32_t> indices;
    const int row = cells + 1;
    for (int z = 0; z < row; ++z) {
        for (int x = 0; x < row; ++x) vertices.push_back({x - cells / 2.0f, 0, z - cells / 2.0f});
    }
    for (int z = 0; z < cells; ++z) {
        for (int x = 0; x < cells; ++x) {
            // Index of the square's corner with the smallest x and z; adding row goes one step
            // along z. Both triangles run in the same sense, so they face the same side.
            const int at = z * row + x;
            for (const int corner : {at, at + row, at + 1, at + 1, at + row, at + row + 1})
                indices.push_back(corner);
        }
    }
    return New<Mesh>("floor", std::move(vertices), std::move(indices));
}

// A ramp that rises from y 0 at z -1 to y 2 at z 1, so its slope is y = z + 1. The index list
// holds one triangle of the base only, so a convex collider has to take its shape from the six
// points.
Ref<Mesh> MakeWedge() {
    return New<Mesh>(
        "wedge", std::vector<Vector3>{{-1, 0, -1}, {1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {-1, 2, 1}, {1, 2, 1}},
        std::vector<int32_t>{0, 1, 2});
}

TEST_F(Queries, ARayFindsEachKindOfShapeWhereItIs) {
    const auto box = Place<BoxCollider>({10, 0, 0}, "box");
    box->GetTransform()->SetLocalScale({1, 2, 3});
    // The scale applies to the center as well as to the size: the middle moves to z 3 and the box
    // becomes 2 by 4 by 6. It covers x from 9 to 11 and y from -2 to 2.
    box->SetCenter({0, 0, 1});
    box->SetSize({2, 2, 2});  // z from 0 to 6
    const auto sphere = Place<SphereCollider>({20, 0, 10}, "sphere");
    sphere->SetRadius(2);
    const auto capsule = Place<CapsuleCollider>({30, 0, 10}, "capsule");
    capsule->SetHeight(4);
    capsule->GetTransform()->SetEulerAngles({90, 0, 0});  // lies along z from 8 to 12
    const auto wedge = Place<MeshCollider>({40, 0, 10}, "wedge");
    wedge->SetConvex(true);
    wedge->SetMesh(MakeWedge());
    const auto wall = Place<MeshCollider>({50, 0, 10}, "wall");
    wall->SetMesh(MakeFloor(4));
    wall->GetTransform()->SetEulerAngles({-90, 0, 0});  // its front looks back to the ray

    // Rays start at z -10, so a distance is the z of the surface plus 10. For the sphere at y 1.2
    // the surface lies sqrt(4 - 1.44) = 1.6 before the middle, at z 8.4, which gives 18.4. The
    // capsule's round end has its middle at z 8.5; at 0.3 to the side it is met 0.4 earlier, at
    // 8.1.
    const struct {
        const char* name;
        float x, y, distance;
        Vector3 normal;
    } cases[] = {
        {"box", 10, 0, 10, Vector3::Back},
        {"box", 10.9f, 1.9f, 10, Vector3::Back},
        {"sphere", 20, 0, 18, Vector3::Back},
        {"sphere", 20, 1.2f, 18.4f, {0, 0.6f, -0.8f}},
        {"capsule", 30, 0, 18, Vector3::Back},
        {"capsule", 30.3f, 0, 18.1f, {0.6f, 0, -0.8f}},
        {"wedge", 40, 1, 20, Vector3{0, 1, -1}.Normalized()},
        {"wall", 50, 0, 20, Vector3::Back},
        {"wall", 51.9f, -1.9f, 20, Vector3::Back},
    };
    for (const auto& [name, x, y, distance, normal] : cases) {
        SCOPED_TRACE(std::string(name) + " at " + std::to_string(x));
        for (const float way : {30.0f, Maths::Infinity}) {
            RaycastHit hit;
            // The direction is three long on purpose: distances must come back in world units and
            // not as multiples of the direction.
            ASSERT_TRUE(Physics::RaycastNearest({{x, y, -10}, Vector3::Forward * 3}, way, hit));
            EXPECT_EQ(hit.collider->Name(), name);
            EXPECT_NEAR(hit.distance, distance, 1e-3f);
            EXPECT_LT(Vector3::Distance(hit.point, {x, y, distance - 10}), 2e-3f);
            EXPECT_LT(Vector3::Distance(hit.normal, normal), 0.02f);
            // A ray ending 0.01 before the surface must miss, so the length limit is tested from
            // both sides.
            EXPECT_FALSE(Physics::RaycastNearest({{x, y, -10}, Vector3::Forward}, distance - 0.01f, hit));
        }
    }
    EXPECT_EQ(DistanceTo({{11.1f, 0, -10}, Vector3::Forward}), -1);
    EXPECT_EQ(DistanceTo({{20, 1.9f, -10}, Vector3::Back}), -1);
    EXPECT_EQ(DistanceTo({{10, 0, 3}, Vector3::Forward}), 0) << "a ray that starts inside";
    EXPECT_EQ(DistanceTo({{20, 0, 10}, Vector3::Up}), 0);
    // Inside the wedge: at 0.5 along its z the slope is 1.5 high, and the ray starts at 0.5.
    EXPECT_EQ(DistanceTo({{40, 0.5f, 10.5f}, Vector3::Up}), 0);
    EXPECT_EQ(DistanceTo({{10, 0, -10}, Vector3::Zero}), -1) << "no direction, no hit";
}

TEST_F(Queries, HitsComeInTheOrderOfTheCollidersUntilTheBufferIsFull) {
    // The letters' codes set the places: a is 97 and stands at 70, b at 80, c at 90. Created in
    // the order c, a, b, they tell creation order from order of distance.
    for (const char* name : {"c", "a", "b"}) Place<BoxCollider>({0, 0, 10.0f * name[0] - 900}, name);
    std::array<RaycastHit, 6> hits;
    const Ray ray{{0, 0, 0}, Vector3::Forward};
    ASSERT_EQ(Physics::Raycast(ray, 1000, hits), 3);
    EXPECT_EQ(Names(std::span(hits).first(3)), "c a b ");
    // A buffer that is too small is filled and the rest dropped; the count is what was written,
    // not what was there.
    EXPECT_EQ(Physics::Raycast(ray, 1000, std::span(hits).first(2)), 2);
    EXPECT_EQ(Physics::Raycast(ray, 1000, {}), 0);

    std::vector<RaycastHit> all;
    Physics::RaycastAll(ray, 1000, all);
    // Unlike the buffer form, the list comes with the nearest first.
    EXPECT_EQ(Names(all), "a b c ");
}

TEST_F(Queries, LayersAndTriggersDecideWhatIsHit) {
    const auto box = Place<BoxCollider>({0, 0, 5});
    box->GetSceneObject()->SetLayer(7);
    const Ray ray{{0, 0, 0}, Vector3::Forward};
    std::array<RaycastHit, 1> hits;
    // 129 is 128 + 1, the bits of layers 7 and 0; the box is on layer 7. A mask of 1 leaves only
    // layer 0 and misses it.
    EXPECT_EQ(Physics::Raycast(ray, 10, hits, 129), 1);
    EXPECT_EQ(Physics::Raycast(ray, 10, hits, 1), 0);
    box->SetTrigger(true);
    EXPECT_EQ(Physics::Raycast(ray, 10, hits, 128, QueryTriggerInteraction::Ignore), 0);
    EXPECT_EQ(Physics::Raycast(ray, 10, hits, 128, QueryTriggerInteraction::Collide), 1);
    // Without an explicit choice the global switch decides, which the next lines turn off and on
    // again.
    EXPECT_EQ(Physics::Raycast(ray, 10, hits, 128), 1);
    Physics::SetQueriesHitTriggers(false);
    EXPECT_EQ(Physics::Raycast(ray, 10, hits, 128), 0);
    Physics::SetQueriesHitTriggers(true);
    // Layer 31 is the top bit of a 32-bit mask, the sign bit if that is an int, so it would show a
    // mask test that relies on positive numbers.
    box->GetSceneObject()->SetLayer(31);
    EXPECT_EQ(Physics::Raycast(ray, 10, hits, Layers::MaskOf(31)), 1);
}

TEST_F(Queries, AChangeCountsAtOnce) {
    const auto box = Place<BoxCollider>({0, 0, 5});
    const auto object = box->GetSceneObject();
    const Ray ray{{0, 0, 0}, Vector3::Forward};
    EXPECT_FLOAT_EQ(DistanceTo(ray), 4.5f);
    // No step runs between a change and the query after it, so the query itself has to see the new
    // place.
    object->GetTransform()->SetPosition({0, 0, 8});
    EXPECT_FLOAT_EQ(DistanceTo(ray), 7.5f);
    box->SetSize({4, 4, 4});
    EXPECT_FLOAT_EQ(DistanceTo(ray), 6);
    const auto parent = SceneObject::Create("parent");
    object->SetParent(parent);
    // The parent sits at the origin, so its scale doubles the child's place from 8 to 16 and the
    // size from 4 to 8. The near side is then at 16 - 4 = 12.
    parent->GetTransform()->SetLocalScale({2, 2, 2});
    EXPECT_FLOAT_EQ(DistanceTo(ray), 12);
    EXPECT_EQ(box->WorldBounds(), Bounds::FromSize({0, 0, 16}, {8, 8, 8}));

    box->SetEnabled(false);
    EXPECT_EQ(DistanceTo(ray), -1);
    // A collider that is switched off has empty bounds and contains nothing, even at its own
    // middle.
    EXPECT_EQ(box->WorldBounds(), Bounds());
    EXPECT_FALSE(box->Contains({0, 0, 16}));
    box->SetEnabled(true);
    EXPECT_FLOAT_EQ(DistanceTo(ray), 12);
    parent->SetActive(false);
    EXPECT_EQ(DistanceTo(ray), -1);
    parent->SetActive(true);
    DestroyNow(object);
    EXPECT_EQ(DistanceTo(ray), -1);
}

TEST_F(Queries, BackFacesCountOnlyWhenAskedFor) {
    const auto floor = Place<MeshCollider>({0, 0, 0});
    floor->SetMesh(MakeFloor(8));
    // The downward ray meets the grid at a vertex, where rounding could let it slip between
    // triangles. The upward one is moved aside and comes from behind.
    const Ray down{{0, 3, 0}, Vector3::Down}, up{{0.25f, -3, 0}, Vector3::Up};
    EXPECT_FLOAT_EQ(DistanceTo(down), 3) << "through a corner of six triangles";
    EXPECT_EQ(DistanceTo(up), -1);
    Physics::SetQueriesHitBackfaces(true);
    EXPECT_FLOAT_EQ(DistanceTo(up), 3);
    Physics::SetQueriesHitBackfaces(false);
    // A negative scale reverses the sense in which the triangles run, which must not swap front
    // and back. The floor now reaches from -8 to 8 in x, so the far ray at 7.5 still meets it.
    floor->GetTransform()->SetLocalScale({-2, 1, 1});
    EXPECT_FLOAT_EQ(DistanceTo(down), 3) << "a mirrored mesh keeps its front";
    EXPECT_FLOAT_EQ(DistanceTo({{7.5f, 500, 3.5f}, Vector3::Down}, 1000), 500);

    RaycastHit hit;
    EXPECT_TRUE(floor->Raycast(down, 4, hit));
    EXPECT_FALSE(floor->Raycast(down, 2, hit));
}

TEST_F(Queries, ASphereSlidesOverAFloorOfPiecesAndStopsAtAWall) {
    // Ten boxes with their tops at 0 reach from -0.5 to 9.5, where the mesh takes over up to 19.5.
    // The sphere touches this floor all the way, so any seam that catches it would count as a hit.
    for (int i = 0; i < 10; ++i) Place<BoxCollider>({static_cast<float>(i), -0.5f, 0});
    const auto mesh = Place<MeshCollider>({14.5f, 0, 0});
    mesh->SetMesh(MakeFloor(10));
    const Ray along{{0, 0.3f, 0}, Vector3::Right};
    RaycastHit hit;
    EXPECT_FALSE(Physics::SphereCastNearest(along, 0.3f, 18, hit));

    Place<BoxCollider>({12, 0.5f, 0}, "wall");
    ASSERT_TRUE(Physics::SphereCastNearest(along, 0.3f, 18, hit));
    EXPECT_EQ(hit.collider->Name(), "wall");
    // The wall's near side is at 11.5, and the sphere's middle stops one radius earlier, at 11.2.
    EXPECT_NEAR(hit.distance, 11.2f, 1e-3f);
    EXPECT_LT(Vector3::Distance(hit.point, {11.5f, 0.3f, 0}), 1e-3f);

    ASSERT_TRUE(Physics::SphereCastNearest({{16.2f, 5, 0.1f}, Vector3::Down}, 0.5f, 100, hit));
    EXPECT_NEAR(hit.distance, 4.5f, 1e-3f);
    // The middle is at 0.2 but the radius is 0.5, so the sphere already reaches below the floor.
    ASSERT_TRUE(Physics::SphereCastNearest({{16.2f, 0.2f, 0}, Vector3::Down}, 0.5f, 100, hit));
    EXPECT_EQ(hit.distance, 0) << "it starts in the floor";
}

TEST_F(Queries, OverlapsLeaveOutWhatOnlyTouches) {
    const auto box = Place<BoxCollider>({0, 0, 0}, "box");
    box->GetTransform()->SetEulerAngles({0, 45, 0});
    Place<SphereCollider>({3, 0, 0}, "sphere");
    Place<CapsuleCollider>({6, 0, 0}, "capsule")->SetHeight(4);
    Place<MeshCollider>({0, -5, 0}, "floor")->SetMesh(MakeFloor(20));
    const auto wedge = Place<MeshCollider>({10, 0, 0}, "wedge");
    wedge->SetConvex(true);
    wedge->SetMesh(MakeWedge());

    // Reused by all queries below, so entries past the latest count are leftovers; the lambda
    // reads only as many as it is told.
    std::array<Ptr<Collider>, 8> found;
    const auto names = [&](int count) {
        std::string text;
        for (int i = 0; i < count; ++i) text += found[i]->Name() + " ";
        return text;
    };
    // Names are expected in the order of creation. At x 1.3 a straight query box begins at 0.8 and
    // misses the turned box, but turned by 45 degrees its own corner reaches back to 0.593. At
    // (3.9, 0.9) its nearest corner is 0.4 off in x and z, 0.566 from the sphere's middle, so only
    // the bounds overlap.
    const struct {
        Vector3 center, halfSize;
        float yaw;
        const char* names;
    } boxes[] = {
        {{0, 0, 0}, {20, 20, 20}, 30, "box sphere capsule floor wedge "},
        {{1.1f, 0, 0}, {0.5f, 0.5f, 0.5f}, 0, "box "},  // the corner of the turned box reaches 0.707
        {{1.3f, 0, 0}, {0.5f, 0.5f, 0.5f}, 0, ""},
        {{1.3f, 0, 0}, {0.5f, 0.5f, 0.5f}, 45, "box "},
        {{3, 0, 1}, {0.5f, 0.5f, 0.5f}, 0, ""},        // touches the sphere
        {{3.9f, 0, 0.9f}, {0.5f, 0.5f, 0.5f}, 0, ""},  // only the sphere's box
        {{6, 2.4f, 0}, {0.5f, 0.5f, 0.5f}, 0, "capsule "},
        {{6, 2.6f, 0}, {0.5f, 0.5f, 0.5f}, 0, ""},
        {{2, -5.4f, 2}, {0.5f, 0.5f, 0.5f}, 0, "floor "},
        {{2, -4.5f, 2}, {0.5f, 0.5f, 0.5f}, 0, ""},      // stands on the floor
        {{10, 1.8f, -0.8f}, {0.5f, 0.5f, 0.5f}, 0, ""},  // above the slope
        {{10, 1.8f, 0.2f}, {0.5f, 0.5f, 0.5f}, 0, "wedge "},
    };
    for (const auto& [center, halfSize, yaw, expected] : boxes) {
        const int count = Physics::OverlapBox(center, halfSize, Quaternion::Euler(0, yaw, 0), found);
        EXPECT_EQ(names(count), expected) << center.x << " " << center.y << " " << center.z;
    }
    // The middle at (1.5, -0.5) lies 1 / sqrt(2) = 0.707 from the wedge's slope, so a radius of
    // 0.3 misses and 0.8 reaches it. A radius of exactly 1 above the floor only touches and does
    // not count.
    const struct {
        Vector3 center;
        float radius;
        const char* names;
    } spheres[] = {
        {{1.2f, 0, 0}, 0.5f, "box "},    {{1.3f, 0, 0}, 0.5f, ""},      {{3, 1, 0}, 0.5f, ""},
        {{3, 0.9f, 0}, 0.5f, "sphere "}, {{6, 0, 0}, 0.1f, "capsule "}, {{-3, -4, 2}, 1, ""},
        {{-3, -4, 2}, 1.1f, "floor "},   {{10, 1.5f, -0.5f}, 0.3f, ""}, {{10, 1.5f, -0.5f}, 0.8f, "wedge "},
    };
    for (const auto& [center, radius, expected] : spheres) {
        EXPECT_EQ(names(Physics::OverlapSphere(center, radius, found)), expected)
            << center.x << " " << center.y;
    }
    EXPECT_EQ(Physics::OverlapSphere({0, 0, 0}, 50, std::span(found).first(2)), 2);
}

TEST_F(Queries, ClosestPointsLieOnTheSurface) {
    const auto box = Place<BoxCollider>({1, 0, 0});
    const auto sphere = Place<SphereCollider>({5, 0, 0});
    const auto capsule = Place<CapsuleCollider>({10, 0, 0});
    capsule->SetHeight(3);
    const auto wedge = Place<MeshCollider>({20, 0, 0});
    wedge->SetConvex(true);
    wedge->SetMesh(MakeWedge());
    // A point inside comes back unchanged. The point beside the wedge at y 2, z -1 goes straight
    // down onto the slope y = z + 1, to y 1, z 0.
    const struct {
        Ptr<Collider> collider;
        Vector3 point, closest;
    } cases[] = {
        {box, {4, 0.2f, 0}, {1.5f, 0.2f, 0}},        {box, {1.2f, 0.1f, 0}, {1.2f, 0.1f, 0}},
        {sphere, {5, 3, 0}, {5, 0.5f, 0}},           {capsule, {12, 0.7f, 0}, {10.5f, 0.7f, 0}},
        {capsule, {10, 9, 0}, {10, 1.5f, 0}},        {wedge, {20, 2, -1}, {20, 1, 0}},
        {wedge, {20, 0.2f, 0.5f}, {20, 0.2f, 0.5f}},
    };
    for (const auto& [collider, point, closest] : cases) {
        EXPECT_LT(Vector3::Distance(collider->ClosestPoint(point), closest), 2e-3f)
            << point.x << " " << point.y;
        // The table gives point and closest equal exactly for the points inside, so this
        // comparison also tells what Contains must say.
        EXPECT_EQ(collider->Contains(point), point == closest);
    }
}

TEST_F(Queries, CopiesCollideAsTheirOriginalsDo) {
    const auto floor = Place<MeshCollider>({0, 0, 0});
    floor->SetMesh(MakeFloor(2));
    const auto copy = Clone(*floor->GetSceneObject());
    copy->GetTransform()->SetPosition({100, 1, 0});
    // The original ends at x 1, so only the copy, lifted to y 1, can be hit here: 3 - 1 = 2.
    EXPECT_FLOAT_EQ(DistanceTo({{100.5f, 3, 0.2f}, Vector3::Down}), 2);
}

TEST_F(Queries, OutlinesFollowEachShape) {
    const auto box = Place<BoxCollider>({5, 0, 0});
    EXPECT_EQ(Physics::Outlines({{5, 0, 0}, Vector3::One}).size(), 12u);
    for (const auto& [from, to, isTrigger] : Physics::Outlines({{5, 0, 0}, Vector3::One})) {
        // Both this and the length of 1 hold for edges of the unit box, but not for diagonals
        // across its faces, which are 1.414 long.
        EXPECT_EQ(box->ClosestPoint(from), from);
        EXPECT_NEAR(Vector3::Distance(from, to), 1, 1e-5f);
    }
    Place<MeshCollider>({20, 0, 0})->SetMesh(MakeFloor(1));
    // One square is two triangles with five different edges; drawing the shared one twice gives
    // six, which is allowed as well.
    EXPECT_GE(Physics::Outlines({{20, 0, 0}, Vector3::One}).size(), 5u);
    EXPECT_TRUE(Physics::Outlines({{0, 50, 0}, Vector3::One}).empty());
}

}  // namespace
}  // namespace platform
