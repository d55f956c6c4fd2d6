/*
 * Supplies what the navigation tests share: short ways to describe boxes, grounds and area
 * modifiers, and a fixture that bakes them and adds the result to the running navigation. A test
 * calls Build first, then Step to let time pass, and may ask for paths in between. The baked data
 * and its handle stay within reach, so a test can update or remove the mesh.
 */
#pragma once

#include <gtest/gtest.h>

#include "platform/navigation/NavMesh.h"
#include "platform/navigation/NavMeshBuilder.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"

namespace platform::test {

inline NavMeshSource Box(const Vector3& center, const Vector3& size, int area = 0, float yaw = 0) {
    NavMeshSource source;
    source.transform = Matrix4x4::TRS(center, Quaternion::Euler(0, yaw, 0), Vector3::One);
    source.size = size;
    source.area = area;
    return source;
}
inline NavMeshSource Modifier(const Vector3& center, const Vector3& size, int area) {
    NavMeshSource source = Box(center, size, area);
    source.shape = NavMeshShape::ModifierBox;
    return source;
}
// Ground whose top lies at height 0.
inline NavMeshSource Floor(float width, float length, const Vector3& center = {}) {
    // The box is 1 thick, so its center goes down by half of that.
    return Box(center - Vector3{0, 0.5f, 0}, {width, 1, length});
}

class NavMeshFixture : public testing::Test {
protected:
    static constexpr Bounds c_everywhere{{0, 0, 0}, {100, 100, 100}};

    // Meshes, scene objects and waits are reached through static calls and would otherwise carry
    // over into the next test.
    ~NavMeshFixture() override {
        NavMesh::RemoveAll();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }

    // Ends with an update of zero length, so the mesh goes through one update without time
    // passing.
    void Build(const std::vector<NavMeshSource>& sources, const Bounds& bounds = c_everywhere) {
        data = NavMeshBuilder::Build(settings, sources, bounds);
        instance = NavMesh::Add(data);
        NavMesh::Update(0);
    }
    void Step(int count, float delta = 1.0f / 60) {
        for (int i = 0; i < count; ++i) NavMesh::Update(delta);
    }
    NavMeshPath PathTo(const Vector3& from, const Vector3& to, int mask = NavMeshArea::AllMask) {
        return NavMesh::CalculatePath(from, to, {.areaMask = mask});
    }

    NavMeshBuildSettings settings;
    Ref<NavMeshData> data;
    NavMeshInstance instance;
};

// A path with fewer than two corners has the length 0.
inline float LengthOf(const NavMeshPath& path) {
    float length = 0;
    for (size_t i = 1; i < path.corners.size(); ++i)
        length += Vector3::Distance(path.corners[i - 1], path.corners[i]);
    return length;
}

}  // namespace platform::test
