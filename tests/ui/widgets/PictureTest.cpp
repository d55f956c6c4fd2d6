/*
 * Runs the picture slot and the shared background on a painted stage and checks who owns the place
 * after each request. One slot is given load after load, and the image shows what the newest one
 * left. The background is parented to the modal that asked last and goes back when that modal's
 * handle is reset, so the handles are released newest first and the checks read the object tree
 * after each step.
 */
#include <gmock/gmock.h>

#include "platform/animation/Animator.h"
#include "platform/container/Container.h"
#include "platform/draw/Sprite.h"
#include "platform/ui/Image.h"
#include "tests/ui/UIStage.h"
#include "ui/common/CommonBGView.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/CommonBGPresenter.h"
#include "ui/widgets/PictureSlot.h"

namespace game::ui {
namespace {

class Pictures : public PaintedStage {};

TEST_F(Pictures, ALaterOneTakesThePlaceAndAMissingOneEmptiesIt) {
    const auto image = MakePlace("Picture")->AddComponent<Image>();
    PictureSlot slot;
    const auto early = slot.Load(image, "TextIcon/UI_ChrIcon_Luck", {});
    const auto late = slot.Load(image, "TextIcon/UI_ChrIcon_HP", {});
    // Only the second load is awaited; the first must have been canceled by the time it ends.
    EXPECT_TRUE(test::Await(late));
    EXPECT_TRUE(early.IsCanceled());
    const auto gem = image->GetSprite();
    ASSERT_TRUE(gem);
    EXPECT_TRUE(test::Await(slot.Load(image, "TextIcon/UI_ChrIcon_Luck", {})));
    EXPECT_NE(image->GetSprite(), gem);
    // A path without a picture ends in false and also clears the sprite, so the earlier one
    // doesn't stay.
    EXPECT_FALSE(test::Await(slot.Load(image, "Art/nothing", {})));
    EXPECT_FALSE(image->GetSprite());

    CancellationTokenSource owner;
    const auto lost = slot.Load(image, "TextIcon/UI_ChrIcon_HP", owner.Token());
    owner.Cancel();
    // The image is already empty here, so a sprite after this wait could only come from the
    // canceled load.
    player.Wait(0.2f);
    EXPECT_TRUE(lost.IsCanceled());
    EXPECT_FALSE(image->GetSprite());
}

class Told final : public Object, public Implements<IBGViewDelegate> {
public:
    void OnDidDisappear() override { ++times; }
    int times = 0;
};

TEST_F(Pictures, TheBackgroundFollowsTheNewestModal) {
    const auto system = MakePlace("System")->AddComponent<RZUICanvas>();
    const auto container = New<Container>("Test");
    container->Bind<RZUICanvas>().Instance(system);
    container->BindFactoryFromTemplate<CommonBGView>("Prefabs/UI/Common/UI_Common_BG");
    const auto presenter = MakePlace("Presenter")->AddComponent<CommonBGPresenter>();
    container->InjectNow(presenter);

    const auto a = MakePlace("A"), b = MakePlace("B");
    const auto toldA = New<Told>(), toldB = New<Told>();
    const auto isBehind = [&](const Ptr<SceneObject>& modal) {
        player.Wait(0.1f);
        return modal->GetComponentInChildren<CommonBGView>() != nullptr;
    };
    auto first = presenter->ShowTopMostBackground(a, toldA);
    EXPECT_TRUE(isBehind(a));
    auto second = presenter->ShowTopMostBackground(b, toldB);
    EXPECT_TRUE(isBehind(b) && !isBehind(a));
    second.reset();
    EXPECT_TRUE(isBehind(a));
    first.reset();
    player.WaitFor("the end", [&] { return toldA->times == 1; });
    player.Wait(1);
    // Both counts in one number: 1 * 10 + 0 = 10, so A was told once and B, which left while A
    // still waited, not at all. The second of waiting before it gives a repeated call time to
    // show.
    EXPECT_EQ(toldA->times * 10 + toldB->times, 10);
    first = presenter->ShowTopMostBackground();
    EXPECT_TRUE(isBehind(system->GetSceneObject()));
}

}  // namespace
}  // namespace game::ui
