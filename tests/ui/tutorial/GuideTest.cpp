#include "data/master/ConstAccessors.h"
#include "data/master/MasterDataManager.h"
#include "platform/camera/Camera.h"
#include "platform/container/Container.h"
#include "platform/ui/Image.h"
#include "tests/ui/UIStage.h"
#include "ui/tutorial/DragGuideController.h"
#include "ui/tutorial/TutorialButtonController.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/tutorial/UILayoutCmnUnMask.h"
#include "ui/tutorial/UILayoutMessageAndTapGuide.h"
#include "ui/tutorial/UILayoutTutorialFunctionRelease.h"
#include "ui/tutorial/UIPartsScreenButton.h"
#include "ui/tutorial/UIPartsSkillGuides.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/InteractionLocks.h"

namespace game::ui {
namespace {

constexpr const char* c_pointer = "Prefabs/UI/Common/UI_Parts_TapSet_Tutorial";
constexpr const char* c_tapSet = "Prefabs/UI/Common/UI_Layout_Tapset";

class Guides : public PaintedStage {
protected:
    Guides() {
        system = Canvas::Create("System")->GetSceneObject()->AddComponent<RZUICanvas>();
        system->GetCanvas()->SetSortingOrder(10);
        layers = New<StageLayers>(canvas);
        container->Bind<RZUICanvas>().Instance(system).WithId("SystemCanvas");
        container->Bind<ITapGuard>().Instance(Ptr<StageLayers>(layers));
        container->Bind<data::MstConst>().Single();
        container->BindWithInterfaces<TapInterrupter>().Single();
        container->BindWithInterfaces<TutorialTapInterrupter>().Single();
        container->BindWithInterfaces<TutorialGuideProvider>().Single();
        container->BindWithInterfaces<TutorialButtonController>().Single();
        container->BindWithInterfaces<DragGuideController>().Single();

        target = SceneObject::Create("Target", canvas)->AddComponent<Image>()->GetRectangle();
        target->SetSize({160, 160});
        target->SetAnchoredPosition({120, -300});
        target->GetSceneObject()->AddComponent<Button>()->Clicked().Subscribe([this] { ++taps; });
    }
    ~Guides() override { data::MasterDataManager::Destroy(); }
    template <class T>
    Ptr<T> Get() {
        return container->Resolve<T>();
    }
    size_t OnSystem() const { return system->GetSceneObject()->ChildCount(); }

    Ref<Container> container = New<Container>("Test");
    Ptr<RZUICanvas> system;
    Ref<StageLayers> layers;
    Ptr<Rectangle> target;
    int taps = 0;
};

}  // namespace

TEST_F(Guides, TheFingerOnThePadBlinksFadesAndComesBack) {
    const auto finger = test::Await(Get<IGuideIconProvider>()->AppearVirtualPadIcon(
        "Prefabs/UI/Common/UI_Layout_IngameTutorial_Virtual_Pad_Icon", {}));
    const auto hand = system->GetSceneObject()->FindDeep("Hand");
    const auto alpha = [&] { return hand->GetComponent<CanvasGroup>()->Alpha(); };
    finger->PlayBlinking();
    player.Wait(0.26f);
    EXPECT_LT(alpha(), 0.6f);
    finger->PlayFadeOut();
    player.Wait(0.5f);
    EXPECT_EQ(alpha(), 0);
    finger->ResetTapSetAnimationLoop();
    player.Wait(0.1f);
    EXPECT_EQ(alpha(), 1);
}

TEST_F(Guides, AGuideLiesOverItsTargetUntilItIsDisposed) {
    const auto provider = Get<IGuideIconProvider>();
    auto guide = test::Await(provider->Appear(c_pointer, {.UIParts = target, .Offset = {0, 80, 0}}));
    const auto shown = system->GetSceneObject()->GetComponentInChildren<UILayoutCmnGuide>();
    const auto above = [&] { return shown->GetTransform()->Position() - target->Position(); };
    EXPECT_NEAR(above().y, 80, 0.5f);
    EXPECT_NEAR(above().x, 0, 0.5f);
    player.Tap("Target");
    EXPECT_EQ(taps, 1) << "touches go through a guide that nobody listens to";

    target->SetAnchoredPosition({-200, 100});
    guide->UpdateOffset({});
    EXPECT_NEAR(above().y, 0, 0.5f);

    const auto second =
        test::Await(provider->Appear(c_pointer, {.UIParts = target, .OnClick = [&] { taps += 10; }}));
    player.Wait(0.5f);
    player.Tap("Tap");
    EXPECT_EQ(taps, 11);

    guide->Dispose();
    guide->Dispose();
    player.Wait(1);
    EXPECT_FALSE(shown);
    EXPECT_EQ(OnSystem(), 1u) << "the other guide stays";
    guide->SetVisible(false);  // nothing is left that it could change
    guide->ChangeTapAreaPosition({});

    DestroyNow(system->GetSceneObject());
    second->SetMessage("Late");
    second->Dispose();
    player.Tap("Target");
    EXPECT_EQ(taps, 12);
}

TEST_F(Guides, TheHandFollowsTheMessageAndACancelledGuideLeavesNothing) {
    const auto provider = Get<IGuideIconProvider>();
    const auto message = test::Await(provider->AppearWithMessage(c_tapSet, "Sail here", {.UIParts = target}));
    EXPECT_TRUE(player.Sees("Sail here"));
    message->SetMessage("");
    EXPECT_FALSE(player.Sees("Balloon"));
    message->Dispose();
    player.Wait(1);

    CancellationTokenSource source;
    auto waiting =
        provider->AppearAfterMessage(c_tapSet, {.UIParts = target}, "NO_SUCH_CONSTANT", source.Token());
    while (layers->guards == 0 && !waiting.IsCompleted()) FrameLoop::RunFrame(0.01f);
    EXPECT_EQ(layers->guards, 1);
    source.Cancel();
    EXPECT_TRUE(test::FailureOf(std::move(waiting)));
    player.Wait(1);
    EXPECT_EQ(layers->guards, 0);
    EXPECT_EQ(OnSystem(), 0u);
}

TEST_F(Guides, OnlyTheHoleOfTheMaskLetsTouchesThrough) {
    const auto other = SceneObject::Create("Other", canvas)->AddComponent<Image>()->GetRectangle();
    other->SetSize({160, 160});
    other->SetAnchoredPosition({-200, 200});
    other->GetSceneObject()->AddComponent<Button>();
    for (const std::string hole : {"", c_pointer}) {
        const auto mask = test::Await(UILayoutCmnUnMask::Create(system, target, {}, hole, {0, 10}));
        player.Wait(0.3f);
        const auto own = mask->GetSceneObject()->FindDeep("unMaskObject");
        EXPECT_EQ(own->IsActiveInHierarchy(), hole.empty());
        const auto shown = hole.empty() ? own : mask->GetSceneObject()->Child(0);
        EXPECT_NEAR((RectangleOf(*shown)->Position() - target->Position()).y, 10, 0.5f);
        EXPECT_EQ(RectangleOf(*shown)->Size(), target->Size());
        EXPECT_FALSE(player.CanTap("Other"));
        EXPECT_TRUE(player.CanTap("Target")) << hole;
        mask->Dispose();
        player.Wait(0.1f);
        EXPECT_TRUE(player.CanTap("Other"));
    }
}

TEST_F(Guides, ACaughtTouchReachesNothingBelow) {
    const auto caught = Get<ITapEventProvider>()->CreateTapEvent([&] { taps += 10; });
    player.Wait(0.1f);
    EXPECT_FALSE(player.CanTap("Target"));
    player.Tap("GuideTapEventButton");
    EXPECT_EQ(taps, 10);
    caught->Dispose();
    player.Tap("Target");
    EXPECT_EQ(taps, 11);
}

TEST_F(Guides, AButtonIsLiftedOverTheMask) {
    const auto controller = Get<ITutorialButtonController>();
    const auto frame = RectangleOf(*SceneObject::Create("Frame", canvas));
    frame->SetSize({300, 120});
    target->GetSceneObject()->SetParent(frame->GetSceneObject(), false);
    target->Stretch();
    const auto button = target->GetComponent<Button>();
    const auto clone = controller->CloneButton(button, [&] { taps += 10; });
    const auto copied = clone->Component();
    EXPECT_NEAR(Vector3::Distance(copied->GetTransform()->Position(), target->Position()), 0, 0.5f);
    EXPECT_EQ(RectangleOf(*copied)->Size(), Vector2(300, 120));
    copied->Click();
    EXPECT_EQ(taps, 10) << "the original's listeners are its own";
    clone->setActive(false);
    clone->setActive(true);
    clone->setActive(false);
    EXPECT_TRUE(copied->GetSceneObject()->IsActiveSelf()) << "each works once";
    clone->Dispose();
    EXPECT_FALSE(copied->GetSceneObject()->IsActiveSelf());
    clone->Dispose();
    player.Tap("Target");
    EXPECT_EQ(taps, 11);
}

TEST_F(Guides, TheScreenButtonIsThereForWhoeverStillWaits) {
    const auto screen = MakePlace("Anywhere");
    screen->AddComponent<Image>();
    const auto button = screen->AddComponent<UIPartsScreenButton>();
    button->Hide();
    auto first = button->AutoReleaseShow([&] { ++taps; }), second = button->AutoReleaseShow();
    button->AddTouchListener([&] { taps += 10; });
    first->Dispose();
    first->Dispose();
    player.Tap("Anywhere");
    EXPECT_EQ(taps, 11);
    second->Dispose();
    EXPECT_FALSE(screen->IsActiveSelf());
    const auto late = button->AutoReleaseShow();
    player.Tap("Anywhere");
    EXPECT_EQ(taps, 11) << "old listeners are forgotten";
    DestroyNow(screen);
    late->Dispose();
}

TEST_F(Guides, WhatExplainsASkillIsSeenOnlyWhileItIsWanted) {
    const auto see = [&](UIPartsSkillGuide& guide) {
        const auto sees = [&] { return guide.GetSceneObject()->IsActiveInHierarchy() ? "1" : "0"; };
        std::string seen = sees();
        test::Await(guide.Appear({}));
        seen += sees();
        test::Await(guide.Disappear({}));
        return seen + sees();
    };
    EXPECT_EQ(see(*test::Await(UIPartsSkillWindow::Create(canvas, {}))), "010");
    EXPECT_EQ(see(*test::Await(UIPartsSkillTapIcon::Create(canvas, {}))), "010");
}

TEST_F(Guides, EachDragGuideGoesWithItsOwnHandle) {
    const auto controller = Get<IDragGuideController>();
    const DragPoint start{target->GetSceneObject()->GetTransform(), nullptr},
        end{canvas->GetTransform(), nullptr};
    const auto first = test::Await(controller->Appear(start, end));
    const auto shown = system->GetSceneObject()->GetComponentInChildren<UILayoutDragGuide>();
    const auto second = test::Await(controller->Appear(start, end));
    player.Wait(3);
    first->Dispose();
    first->Dispose();
    player.Wait(0.5f);
    EXPECT_FALSE(shown);
    EXPECT_EQ(OnSystem(), 1u);
    second->Dispose();
    player.Wait(0.5f);
    EXPECT_EQ(OnSystem(), 0u);
    EXPECT_EQ(UILayoutDragGuide::BezierPoint({0, 0}, {100, 0}, {0, 400}, 0.5f), (Vector2{25, 200}));
}

TEST_F(Guides, AReleasedFunctionIsReadAndTappedAway) {
    const auto layout =
        test::Await(UILayoutTutorialFunctionRelease::Create("", "Gacha", system->GetCanvas(), {}));
    player.PressBack();  // nothing is set yet
    layout->OnTap = [&] { ++taps; };
    player.Wait(0.5f);
    player.PressBack();
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(TutorialFunctionReleaseResourceGetter::GetImagePath(TutorialFunctionReleaseType::Gacha),
              "Image/Tutorial/UI_icon_tutorial_gacha[UI_icon_tutorial_gacha]");
    EXPECT_EQ(TutorialFunctionReleaseResourceGetter::GetImagePath(TutorialFunctionReleaseType(9)), "");
}

}  // namespace game::ui
