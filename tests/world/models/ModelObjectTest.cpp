/*
 * Checks how a model object lends out its model and its visibility, and how it hears its clips.
 * Detaching and hiding both return handles, and the effect lasts until they are disposed. The
 * fixture hangs a bare model object under a chest, which writes down the animation events that
 * reach its fallback.
 */
#include "world/models/ModelObjectComponent.h"

#include <gtest/gtest.h>

#include "platform/animation/Animator.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"

namespace game::world {
namespace {

class Chest final : public ModelObjectComponent {
public:
    std::string heard;

protected:
    void OnRecieveAnimationEvent_Fallback(const std::string& param) override { heard += param; }
};

class ModelObject : public testing::Test {
protected:
    ~ModelObject() override {
        // Objects end before the waits, so nothing in the scene can begin a new wait after they
        // have been cleared.
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
    // Declared before the model, which needs the chest as its parent when it is created.
    Ptr<Chest> chest = SceneObject::Create("Chest")->AddComponent<Chest>();
    Ptr<SceneObject> model = SceneObject::Create("model", chest->GetSceneObject());
};

TEST_F(ModelObject, TheModelStaysBehindUntilTheLastOneLetsGo) {
    chest->SetModel(model);
    model->GetTransform()->SetLocalPosition({0, 1, 0});
    // Two claims on the same detachment. The model keeps its world position (0, 1, 0) while the
    // chest moves to x = 5, and after the second release it takes up its local offset again, which
    // gives (5, 1, 0).
    auto one = chest->AutoReleaseDetachModel(), two = chest->AutoReleaseDetachModel();
    chest->GetTransform()->SetPosition({5, 0, 0});
    EXPECT_EQ(model->GetTransform()->Position(), Vector3::Up);
    one->Dispose();
    EXPECT_EQ(model->GetTransform()->Position(), Vector3::Up);
    two->Dispose();
    EXPECT_EQ(model->Parent(), chest->GetSceneObject());
    EXPECT_EQ(model->GetTransform()->Position(), Vector3(5, 1, 0));
    // The temporary parent is gone after the next frame, not necessarily at the moment of release.
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(FindSceneObject("ModelParentTemp"));

    // While detached the model is no child of the chest and wouldn't go with it, so it has to be
    // removed separately even though the handle is still held.
    const auto held = chest->AutoReleaseDetachModel();
    DestroyNow(chest->GetSceneObject());
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(model) << "it has no owner any more";
}

TEST_F(ModelObject, AWishToBeSeenIsRememberedWhileItIsHidden) {
    auto hidden = chest->AutoReleaseInactive();
    // The call changes nothing visible yet. It is the last wish that counts when the handle is
    // released, as the second half shows with false.
    chest->SetActiveObject(true);
    EXPECT_FALSE(chest->GetSceneObject()->IsActiveSelf());
    hidden->Dispose();
    EXPECT_TRUE(chest->GetSceneObject()->IsActiveSelf());
    hidden = chest->AutoReleaseInactive();
    chest->SetActiveObject(false);
    hidden->Dispose();
    EXPECT_FALSE(chest->GetSceneObject()->IsActiveSelf());
}

TEST_F(ModelObject, HearsWhatItsClipsSay) {
    AnimatorControllerData data;
    data.layers.emplace_back().states.push_back(
        {.name = "Open", .clip = {1, false, {}, {{0.2f, "RecieveAnimationEvent", "WallEvent"}}}});
    model->AddComponent<Animator>()->SetController(New<AnimatorController>(data, "Chest"));
    chest->SetupAnimationEventReciever();
    FrameLoop::RunFrames(5, 0.1f);
    // The chest doesn't treat this text itself, so it ends up in the fallback.
    EXPECT_EQ(chest->heard, "WallEvent");
    EXPECT_EQ(chest->ModelRoot(), model->GetTransform());
    EXPECT_EQ(chest->EffectTarget().Target, chest->GetSceneObject());
    EXPECT_TRUE(chest->ObjectAlpha());
}

}  // namespace
}  // namespace game::world
