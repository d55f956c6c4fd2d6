#include <gtest/gtest.h>

#include "framework/core/TimeEx.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "ui/common/ModelSetting.h"
#include "ui/common/ObjectAlpha.h"
#include "ui/common/ObjectPoolService.h"

namespace game::ui {
namespace {

class Models : public testing::Test {
protected:
    Models() {
        TimeEx::SetGameTimeFunc([this] { return isPaused; });
    }
    ~Models() override {
        TimeEx::SetGameTimeFunc();
        ObjectPoolService::Destroy();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
    bool isPaused = false;
};

class FakeRenderers final : public Object, public Implements<IObjectRendererPresenter> {
public:
    float alpha = 1;
    bool isEnabled = true;

    bool IsValid() const override { return true; }
    ObjectRendererType Type() const override { return ObjectRendererType::Object; }
    ObjectRendererMode Mode() const override { return ObjectRendererMode::None; }
    const std::vector<Ptr<Renderer>>& Renderers() const override { return _renderers; }
    CachedArrayEnumeratorGetter<Ptr<Renderer>> CachedEnumerateRenderer() const override { return {}; }
    bool IsEnabled() const override { return isEnabled; }
    bool IsFrustumCullingEnabled() const override { return false; }
    void SetFrustumCullingEnabled(bool) override {}
    const FrustumCullingConfigParam& GetFrustumCullingConfigParam() const override { return _param; }
    void SetFrustumCullingConfigParam(const FrustumCullingConfigParam&) override {}
    float Alpha() const override { return alpha; }
    bool IsDirty() const override { return false; }
    void SetDirty(bool) override {}
    std::optional<bool> IsDefaultRendererEnabled(const Ptr<Renderer>&) const override { return {}; }
    void ResetRenderers() override {}
    void SetEnable(bool enabled, bool) override { isEnabled = enabled; }
    void SetAlpha(float value, bool) override { alpha = value; }
    void UpdateRenderer(bool) override {}

private:
    std::vector<Ptr<Renderer>> _renderers;
    FrustumCullingConfigParam _param;
};

}  // namespace

TEST_F(Models, TheMostTransparentWishIsSeen) {
    const auto model = SceneObject::Create("Model")->AddComponent<ObjectAlpha>();
    auto hidden = model->AutoRelease(0), pale = model->AutoRelease(0.3f);
    const auto renderers = New<FakeRenderers>();
    model->SetInterface(renderers);
    EXPECT_FALSE(renderers->isEnabled);
    hidden->Dispose();
    EXPECT_TRUE(renderers->isEnabled);
    EXPECT_EQ(renderers->alpha, 0.3f);
    model->SetAlpha(ObjectAlphaLayerType::Master, 0.2f);
    pale->Dispose();
    EXPECT_EQ(renderers->alpha, 0.2f);
    model->SetAlpha(ObjectAlphaLayerType::Master, 2);
    EXPECT_EQ(renderers->alpha, 1);
}

TEST_F(Models, AFadeBeginsAtWhatIsSeenAndStandsWithTheGame) {
    const auto model = SceneObject::Create("Model")->AddComponent<ObjectAlpha>();
    auto pale = model->AutoRelease(0.4f);
    int ends = 0;
    model->FadeAlpha(ObjectAlphaLayerType::Master, 1, 0, [&] { ++ends; });
    FrameLoop::RunFrames(5, 0.1f);
    const float halfway = model->NowAlpha();
    EXPECT_GT(halfway, 0.1f);
    EXPECT_LT(halfway, 0.3f);
    isPaused = true;
    FrameLoop::RunFrames(5, 0.1f);
    EXPECT_NEAR(model->NowAlpha(), halfway, 0.05f);
    isPaused = false;
    FrameLoop::RunFrames(9, 0.1f);
    EXPECT_EQ(model->NowAlpha(), 0);
    EXPECT_EQ(ends, 1);
    model->SetEnabled(false);
    model->FadeAlpha(ObjectAlphaLayerType::Master, 1, 1, [&] { ++ends; });
    EXPECT_EQ(ends, 2) << "nobody sees it";
}

TEST_F(Models, PartsAreFoundByNameAndLaterNamesakesByTheirPath) {
    const auto root = SceneObject::Create("Chara");
    const auto model = SceneObject::Create("model", root);
    const auto first = SceneObject::Create("loc_effect", model);
    const auto second = SceneObject::Create("loc_effect", SceneObject::Create("arm", root));
    const auto setting = root->AddComponent<CharacterModelSetting>();
    EXPECT_EQ(setting->ModelRoot(), model->GetTransform());
    EXPECT_EQ(setting->GetBone(CharacterModelSetting::Locator::Effect), first->GetTransform());
    EXPECT_EQ(setting->GetBone("Chara/arm/loc_effect"), second->GetTransform());
    EXPECT_FALSE(setting->GetBone("loc_face"));
    EXPECT_EQ(setting->EnumerateAllLocatorBone().size(), 2u);
    EXPECT_EQ(SceneObject::Create("Lamp")->AddComponent<OrnamentModelSetting>()->ModelRoot()->Name(), "Lamp");

    const auto turned = Quaternion::Euler(0, 90, 0);
    auto one = setting->AutoReleaseSetLocalRotation_ModelParent(turned),
         two = setting->AutoReleaseSetLocalRotation_ModelParent(Quaternion::Euler(0, 10, 0));
    EXPECT_EQ(root->GetTransform()->LocalRotation(), turned);
    one->Dispose();
    two->Dispose();
    EXPECT_EQ(root->GetTransform()->LocalRotation(), Quaternion::Identity);
}

TEST_F(Models, APoolKeepsAHundredAndGivesTheLastOneFirst) {
    const auto pools = ObjectPoolService::GetInstance();
    const auto source = GetOrAddPoolItem<FxPoolItem>(SceneObject::Create("Spark"));
    const auto place = SceneObject::Create("Place");
    std::vector<Ptr<IPoolItem>> out;
    for (int i = 0; i < 150; ++i) out.push_back(pools->Spawn(source, i == 0 ? place : nullptr));
    EXPECT_EQ(place->ChildCount(), 150u);
    for (const auto& each : out) pools->Release(each, source);
    EXPECT_THROW(pools->Release(out[0], source), InvalidOperationException);
    FrameLoop::RunFrames(2);
    EXPECT_EQ(place->ChildCount(), 100u);
    const auto again = pools->Spawn(source, SceneObject::Create("Other"));
    EXPECT_EQ(again, out[99]);
    EXPECT_EQ(again->PooledObject()->Parent(), place);
    EXPECT_TRUE(again->PooledObject()->IsActiveInHierarchy());
    pools->DisposePool(source);
    pools->Preload(source, 15);
    FrameLoop::RunFrames(2);
    EXPECT_EQ(pools->GetSceneObject()->ChildCount(), 15u);
    EXPECT_FALSE(pools->GetSceneObject()->Child(0)->IsActiveSelf());
}

}  // namespace game::ui
