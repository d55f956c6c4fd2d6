#include "platform/scene/Layers.h"

#include <gtest/gtest.h>

#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"

namespace platform {
namespace {

TEST(Layers, AreFoundByName) {
    EXPECT_EQ(Layers::FromName("Character"), 15);
    EXPECT_EQ(Layers::FromName("character"), -1);
    EXPECT_EQ(Layers::MaskOf({"Default", "Ground", "Nowhere"}), 129);
    EXPECT_TRUE(Layers::Contains(Layers::All, 31));
}

TEST(Layers, AreSetForAWholeTreeButForRefusedObjects) {
    auto root = SceneObject::Create("root");
    auto child = SceneObject::Create("child", root);
    Layers::SetTree(*root, 7, [&](SceneObject& object) { return &object != root.Get(); });
    EXPECT_EQ(root->Layer(), 0);
    EXPECT_EQ(child->Layer(), 7);
    EngineScene::EndAll();
}

struct Counter : MoveListener {
    int moves = 0;
    void OnMoved() override { ++moves; }
};

TEST(Transform, TellsWhenAParentMoves) {
    auto root = SceneObject::Create("root");
    auto child = SceneObject::Create("child", root);
    Counter counter;
    child->GetTransform()->AddMoveListener(counter);
    root->GetTransform()->SetPosition({1, 2, 3});
    EXPECT_EQ(counter.moves, 1);
    child->GetTransform()->RemoveMoveListener(counter);
    root->GetTransform()->SetPosition({0, 0, 0});
    EXPECT_EQ(counter.moves, 1);
    EngineScene::EndAll();
}

}  // namespace
}  // namespace platform
