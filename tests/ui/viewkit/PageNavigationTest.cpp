#include "ui/viewkit/PageNavigationController.h"

#include <gmock/gmock.h>

#include "platform/ui/Image.h"
#include "tests/ui/UIStage.h"
#include "tests/ui/viewkit/RecordingPage.h"
#include "ui/viewkit/RZModalPresentation.h"

namespace game::ui {
namespace {

using Mishap = RecordingPage::Mishap;
using testing::ElementsAre;

class PageNavigation : public UIStage {
protected:
    PageNavigation() {
        navigation = New<PageNavigationController>();
        navigation->View()->GetSceneObject()->SetParent(canvas, false);
    }
    Ref<RecordingPage> Push(const std::string& name, bool animated = true) {
        auto page = New<RecordingPage>(name, log);
        test::Await(navigation->Push(page, animated));
        return page;
    }
    RecordingPage::Log log;
    Ref<PageNavigationController> navigation;
};

TEST_F(PageNavigation, TheOldTopLeavesWhileTheNewOneComes) {
    const auto a = Push("a");
    const auto b = New<RecordingPage>("b", log);
    log.clear();
    const auto push = navigation->Push(b, true);
    EXPECT_FALSE(UIManager::GetInstance()->BackButtonEnabled());
    EXPECT_FALSE(navigation->View()->UserInteraction());
    test::Await(push);
    EXPECT_THAT(
        log, ElementsAre("b load", "a will disappear", "b will appear", "a did disappear", "b did appear"));
    EXPECT_TRUE(a->View()->Hidden());
    EXPECT_TRUE(UIManager::GetInstance()->BackButtonEnabled());
    player.Tap("bButton");

    log.clear();
    test::Await(navigation->Pop(false));
    EXPECT_THAT(
        log, ElementsAre("b will disappear", "a will appear", "b did disappear", "a did appear", "b unload"));
    player.Tap("aButton");
    EXPECT_EQ(a->taps + b->taps * 10, 11);
    test::Await(navigation->Pop(true));
    EXPECT_EQ(navigation->TopViewController(), a) << "the last page stays";
}

TEST_F(PageNavigation, PagesBetweenGoAtOnce) {
    const auto a = Push("a"), b = Push("b"), c = Push("c"), d = Push("d");
    log.clear();
    test::Await(navigation->PopRoot(false));
    EXPECT_THAT(log, ElementsAre("c unload", "b unload", "d will disappear", "a will appear",
                                 "d did disappear", "a did appear", "d unload"));
    const auto e = New<RecordingPage>("e", log);
    Push("b");
    bool isCompleted = false;
    test::Await(navigation->PopToRootAndPush(e, true, [&] { isCompleted = true; }));
    EXPECT_TRUE(isCompleted);
    EXPECT_EQ(navigation->TopViewController(), e);
    test::Await(navigation->Pop(true));
    EXPECT_EQ(navigation->TopViewController(), a);
}

TEST_F(PageNavigation, APageThatDismissesItselfIsPopped) {
    const auto a = Push("a"), b = Push("b");
    b->Dismiss().Forget();
    player.WaitFor("the first page", [&] { return b->unloads == 1 && !a->View()->Hidden(); });
    EXPECT_EQ(navigation->TopViewController(), a);
}

TEST_F(PageNavigation, EndingThePageTakesItsModalsAlong) {
    const auto a = Push("a");
    const auto window = SceneObject::Create("Modal", a->View()->GetSceneObject());
    window->AddComponent<RZUIModalItemHostingWindow>();
    navigation->DismissModalAll();
    player.Wait(0.1f);
    EXPECT_FALSE(window);
    navigation->DismissModalAll();
}

TEST_F(PageNavigation, ChangesMayOverlap) {
    const auto a = Push("a");
    const auto b = New<RecordingPage>("b", log), c = New<RecordingPage>("c", log);
    const auto first = navigation->Push(b, true), second = navigation->Push(c, true);
    player.Wait(0.02f);
    const auto third = navigation->Pop(true), fourth = navigation->Pop(false);
    player.WaitFor("the end", [&] {
        return first.IsCompleted() && second.IsCompleted() && third.IsCompleted() && fourth.IsCompleted();
    });
    EXPECT_EQ(b->unloads * 10 + c->unloads, 11);
    EXPECT_EQ(a->unloads, 0);
    EXPECT_TRUE(UIManager::GetInstance()->BackButtonEnabled());
    player.Tap("aButton");
    EXPECT_EQ(a->taps, 1);
}

TEST_F(PageNavigation, AllPagesGoWithTheNavigationEvenIfOneFails) {
    const auto a = Push("a"), b = Push("b");
    b->mishapAt = "will disappear";
    b->mishap = Mishap::Failure;
    SetUnobservedFailureHandler([](std::exception_ptr) {});
    navigation->Dismiss(true).Forget();
    player.WaitFor("the end", [&] { return a->unloads + b->unloads == 2; });
    SetUnobservedFailureHandler(nullptr);
}

// Whatever goes wrong while pages change: nothing stays locked, and each page goes once.
TEST_F(PageNavigation, AMishapLocksNothing) {
    struct Case {
        std::string page, step;
        bool isPop;
    };
    const std::vector<Case> cases = {{"b", "will appear", false},    {"b", "did appear", false},
                                     {"a", "will disappear", false}, {"a", "did disappear", false},
                                     {"b", "will disappear", true},  {"b", "did disappear", true},
                                     {"a", "will appear", true},     {"a", "did appear", true}};
    for (const auto& [page, step, isPop] : cases) {
        for (const Mishap mishap : {Mishap::Failure, Mishap::Cancellation, Mishap::Destruction}) {
            SCOPED_TRACE(page + " " + step + " " + std::to_string(int(mishap)));
            const auto root = Push("root"), a = Push("a");
            auto b = New<RecordingPage>("b", log);
            if (isPop) test::Await(navigation->Push(b, true));
            const auto& unlucky = page == "a" ? a : b;
            unlucky->mishapAt = step;
            unlucky->mishap = mishap;
            const auto change = isPop ? navigation->Pop(true) : navigation->Push(b, true);
            player.WaitFor("the end", [&] { return change.IsCompleted(); });
            EXPECT_TRUE(!change.IsSucceeded() || mishap == Mishap::Destruction);
            if (change.IsFaulted()) EXPECT_THROW(change.GetResult(), InvalidOperationException);
            player.Wait(0.5f);

            EXPECT_TRUE(UIManager::GetInstance()->BackButtonEnabled());
            EXPECT_TRUE(navigation->View()->UserInteraction());
            EXPECT_LE(a->unloads, 1);
            EXPECT_EQ(b->unloads, isPop || unlucky == b && mishap == Mishap::Destruction ? 1 : 0);
            const auto top = Cast<RecordingPage>(navigation->TopViewController());
            const int taps = top->taps;
            player.Tap(top->name + "Button");
            EXPECT_EQ(top->taps, taps + 1);
            test::Await(navigation->PopRoot(false));
        }
    }
}

}  // namespace
}  // namespace game::ui
