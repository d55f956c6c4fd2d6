#include <gtest/gtest.h>

#include "framework/core/RoutineManager.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "tests/support/Frames.h"
#include "ui/common/InstantiateAsyncMark.h"
#include "ui/common/UIImageSplitAlpha.h"

namespace game::ui {
namespace {

class Parts : public testing::Test {
protected:
    ~Parts() override {
        RoutineManager::Destroy();
        FrameLoop::RunFrames(2);
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
};

}  // namespace

TEST_F(Parts, ALargeTemplateIsCopiedNodeByNode) {
    const auto mark = SceneObject::Create("Mark")->AddComponent<InstantiateAsyncMark>();
    const auto node = [](const char* name) { return SceneObject::Create(name)->GetTransform(); };
    mark->Root = {node("Root"), {0, 1}};
    mark->InfoList = {{node("A"), {2}}, {node("B"), {}, false}, {node("C"), {}}, {nullptr, {}}};
    mark->IsConverted = true;

    const auto check = [](const Ptr<SceneObject>& parent) {
        ASSERT_TRUE(parent->Find("Root/A/C"));
        ASSERT_TRUE(parent->Find("Root/B"));
        EXPECT_FALSE(parent->Find("Root/B")->IsActiveSelf());
    };
    const auto now = SceneObject::Create("Now"), later = SceneObject::Create("Later"),
               never = SceneObject::Create("Never");
    mark->Instantiate(now);
    check(now);
    const auto counter = std::make_shared<InstantiateCounter>();
    const InstantiateAsyncMark::Pace pace{counter, 1, 1000, Time::SinceStart()};
    test::Await(mark->InstantiateTask(later, pace));
    check(later);
    EXPECT_EQ(counter->Total(), 4);

    auto half = mark->InstantiateAsync(never, pace);
    half.Advance();
    EXPECT_EQ(never->ChildCount(), 1u);
    half.End();
    FrameLoop::RunFrames(2);
    EXPECT_EQ(never->ChildCount(), 0u) << "a copy that was not finished goes again";
}

TEST_F(Parts, APictureIsJoinedFromColoursAndOpacity) {
    Bitmap colours(2, 1, Color::Red), opacity(2, 1, Color::Black);
    opacity.Row(0)[1] = ToPixel(Color::White);
    const auto object = SceneObject::Create("Picture");
    object->AddComponent<Image>();
    const auto split = object->AddComponent<UIImageSplitAlpha>();
    split->SetBase(New<Sprite>(New<Texture>(std::move(colours))));
    split->SetAlpha(New<Sprite>(New<Texture>(std::move(opacity))));
    const auto& picture = object->GetComponent<Image>()->GetSprite()->GetTexture()->Picture();
    EXPECT_EQ(picture.At(0, 0).a, 0);
    EXPECT_EQ(picture.At(1, 0), Color::Red);
}

TEST_F(Parts, ASplitPictureIsTintedOnlyWithALookOfItsOwn) {
    Bitmap colours(2, 1, Color::Black), opacity(4, 1, Color::White);
    opacity.Row(0)[0] = opacity.Row(0)[1] = ToPixel(Color::Black);
    const auto object = SceneObject::Create("Picture");
    const auto image = object->AddComponent<Image>();
    const auto split = object->AddComponent<UIImageSplitAlpha>();
    const auto pixel = [&] { return image->GetSprite()->GetTexture()->Picture().At(0, 0); };
    // The right half of the colours, and of the opacity its left half.
    split->SetBase(New<Sprite>(New<Texture>(std::move(colours)), "Base", Rect(1, 0, 1, 1)));
    split->SetAlpha(New<Sprite>(New<Texture>(std::move(opacity)), "Alpha", Rect(0, 0, 2, 1)));
    EXPECT_EQ(pixel().a, 1) << "at the place of the colours";
    split->SetUseBaseUV(false);
    EXPECT_EQ(pixel().a, 0);
    split->SetUseBaseUV(true);

    split->SetPowerRate(1);
    split->SetColor(Color::Red);
    EXPECT_EQ(pixel(), Color::Black);
    split->SetInstantiateMaterial(true);
    EXPECT_EQ(pixel(), Color::Red);
    split->SetPowerRate(0);
    EXPECT_EQ(pixel(), Color::Black);
}

}  // namespace game::ui
