#include <gmock/gmock.h>

#include "platform/ui/Image.h"
#include "tests/ui/UIStage.h"
#include "tests/ui/viewkit/RecordingPage.h"
#include "ui/viewkit/ModalPresentationDelegates.h"
#include "ui/viewkit/RZModalPresentation.h"

namespace game::ui {
namespace {

using Mishap = RecordingPage::Mishap;
using testing::ElementsAre;

// A background that leaves for a while before it is gone.
class SlowBackground final : public Object, public Implements<ITopBGPresenter> {
public:
    AutoReleaseHandle ShowTopMostBackground(Ptr<SceneObject> parent, Ptr<IBGViewDelegate> modal) override {
        const auto view = SceneObject::Create("Background", parent);
        return OnRelease([this, modal] { Leave(modal).Forget(); });
    }

private:
    Task<> Leave(Ptr<IBGViewDelegate> modal) {
        co_await wait::Seconds(0.2f);
        if (modal) modal->OnDidDisappear();
    }
};

class Modal : public UIStage {
protected:
    Modal() {
        layers = New<StageLayers>(MakePlace("Post"));
        UIKitInitializer::Initialize(nullptr, layers, background);
        screen = New<RecordingPage>("screen", log);
        screen->View()->GetSceneObject()->SetParent(MakePlace("Screens"), false);
        layers->CanvasRoot()->SetAsLastSibling();
        player.Wait(0.1f);
        log.clear();
    }
    ~Modal() override {
        RZUIViewController::DefaultPresentationDelegate = nullptr;
        RZUIViewController::DefaultPresentationStyle = RZUIModalPresentationStyle::OverFullScreen;
    }
    Ref<RecordingPage> Present(const std::string& name, RZUIViewController& origin, bool animated = true) {
        auto page = New<RecordingPage>(name, log);
        test::Await(origin.PresentModally(page, animated));
        return page;
    }
    bool IsClean() const {
        return layers->CanvasRoot()->ChildCount() == 0 &&
               screen->View()->GetSceneObject()->ChildCount() == 1 &&
               UIManager::GetInstance()->BackButtonEnabled();
    }

    RecordingPage::Log log;
    Ref<StageLayers> layers;
    Ref<SlowBackground> background = New<SlowBackground>();
    Ref<RecordingPage> screen;
};

TEST_F(Modal, AppearsOverTheScreenAndGoesWithAllThatCameAlong) {
    const auto dialog = Present("dialog", *screen);
    EXPECT_THAT(log, ElementsAre("dialog load", "dialog will appear", "dialog did appear"));
    EXPECT_TRUE(layers->CanvasRoot()->Find("Back")) << "the background lies behind it";
    player.Tap("dialogButton");
    log.clear();
    dialog->Dismiss().Forget();
    dialog->Dismiss().Forget();  // two taps
    EXPECT_FALSE(UIManager::GetInstance()->BackButtonEnabled());
    player.WaitFor("an empty canvas", [&] { return IsClean(); });
    EXPECT_THAT(log, ElementsAre("dialog will disappear", "dialog did disappear", "dialog unload"));
    player.Tap("screenButton");
    EXPECT_EQ(dialog->taps * 10 + screen->taps, 11);
}

TEST_F(Modal, ModalsStandOnOneAnotherAndFallWithTheScreen) {
    const auto first = Present("first", *screen);
    const auto second = Present("second", *first, false);
    player.Tap("secondButton");
    log.clear();
    DestroyNow(screen->View()->GetSceneObject());
    player.Wait(0.5f);
    EXPECT_EQ(first->unloads, 1);
    EXPECT_EQ(second->unloads, 1);
    EXPECT_EQ(layers->CanvasRoot()->ChildCount(), 0u);
    EXPECT_EQ(layers->holders, 0);
    EXPECT_TRUE(UIManager::GetInstance()->BackButtonEnabled());
}

TEST_F(Modal, OneMayLeaveWhileItStillComesAndAnotherOpens) {
    const auto first = New<RecordingPage>("first", log), second = New<RecordingPage>("second", log);
    const auto coming = screen->PresentModally(first, true);
    player.Wait(0.02f);
    first->Dismiss().Forget();
    const auto next = screen->PresentModally(second, true);
    player.WaitFor("the end",
                   [&] { return coming.IsCompleted() && next.IsCompleted() && first->unloads == 1; });
    player.Tap("secondButton");
    second->Dismiss(false).Forget();
    player.WaitFor("an empty screen", [&] { return IsClean(); });
    EXPECT_EQ(first->unloads * 10 + second->unloads, 11);
    player.Tap("screenButton");
}

TEST_F(Modal, TheOldStylesShowAndGoToo) {
    for (const auto style :
         {RZUIModalPresentationStyle::OverFullScreen, RZUIModalPresentationStyle::Popover}) {
        const auto page = New<RecordingPage>("page", log);
        page->PresentationStyle = style;
        test::Await(screen->PresentModally(page, true));
        player.Tap("pageButton");
        page->Dismiss(true).Forget();
        player.WaitFor("an empty screen", [&] { return page->unloads == 1 && IsClean(); });
    }
}

TEST_F(Modal, TheOldStylesDissolveAndTakeNoTouchesMeanwhile) {
    const auto page = New<RecordingPage>("page", log);
    page->PresentationStyle = RZUIModalPresentationStyle::OverFullScreen;
    const auto alpha = [&] {
        const auto container = page->View()->GetSceneObject()->Parent();
        return container ? container->GetComponent<CanvasGroup>()->Alpha() : 0;
    };
    const auto isHalfSeen = [&] { return alpha() > 0.2f && alpha() < 0.8f; };
    const auto coming = screen->PresentModally(page, true);
    player.WaitFor("half a page", isHalfSeen);
    EXPECT_FALSE(player.CanTap("pageButton"));
    player.WaitFor("the page", [&] { return coming.IsCompleted(); });
    EXPECT_EQ(alpha(), 1);
    player.Tap("pageButton");

    page->Dismiss(true).Forget();
    player.WaitFor("half a page", isHalfSeen);
    EXPECT_FALSE(player.CanTap("pageButton"));
    player.WaitFor("an empty screen", [&] { return page->unloads == 1 && IsClean(); });
}

TEST_F(Modal, AMishapLeavesNothingBehind) {
    for (const std::string step : {"will appear", "did appear", "will disappear", "did disappear"}) {
        for (const Mishap mishap : {Mishap::Failure, Mishap::Cancellation, Mishap::Destruction}) {
            SCOPED_TRACE(step + " " + std::to_string(int(mishap)));
            const auto page = New<RecordingPage>("page", log);
            page->mishapAt = step;
            page->mishap = mishap;
            const auto showing = screen->PresentModally(page, true);
            player.WaitFor("the end", [&] { return showing.IsCompleted(); });
            const bool failsAtOnce = mishap == Mishap::Failure && step.ends_with(" appear");
            EXPECT_EQ(showing.IsFaulted(), failsAtOnce);
            if (failsAtOnce) EXPECT_THROW(showing.GetResult(), InvalidOperationException);

            SetUnobservedFailureHandler([](std::exception_ptr) {});
            page->Dismiss().Forget();
            player.WaitFor("an empty screen", [&] { return IsClean(); });
            SetUnobservedFailureHandler(nullptr);
            EXPECT_EQ(page->unloads, 1);
            const int taps = screen->taps;
            player.Tap("screenButton");
            EXPECT_EQ(screen->taps, taps + 1);
        }
    }
}

}  // namespace
}  // namespace game::ui
