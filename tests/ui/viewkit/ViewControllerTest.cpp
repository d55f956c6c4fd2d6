#include <gmock/gmock.h>

#include "framework/core/CodeBlockObserver.h"
#include "platform/animation/Animator.h"
#include "platform/container/Container.h"
#include "platform/container/Kernel.h"
#include "platform/ui/Image.h"
#include "tests/ui/UIStage.h"
#include "tests/ui/viewkit/RecordingPage.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/viewkit/ViewTransition.h"

namespace game::ui {
namespace {

using testing::ElementsAre;

class ViewControllers : public UIStage {
protected:
    RecordingPage::Log log;
};

TEST_F(ViewControllers, TheParentComesFirstAndEachChildWhole) {
    const auto root = New<RecordingPage>("root", log);
    root->View()->GetSceneObject()->SetParent(canvas, false);
    for (const char* name : {"a", "b"}) {
        const auto child = New<RecordingPage>(name, log);
        test::Await(root->Show(child));
    }
    log.clear();
    test::Await(root->BeginAppearanceTransition(true, true));
    test::Await(root->EndAppearanceTransition());
    EXPECT_THAT(log, ElementsAre("root will appear", "a will appear", "b will appear", "root did appear",
                                 "a did appear", "b did appear"));

    log.clear();
    root->Dismiss().Forget();
    EXPECT_EQ(log.size(), 0u) << "it only begins";
    player.Wait(0.5f);
    EXPECT_THAT(
        log, ElementsAre("root will disappear", "a will disappear", "b will disappear", "root did disappear",
                         "a did disappear", "b did disappear", "root unload", "b unload", "a unload"));
    EXPECT_TRUE(root->ChildViewControllers().empty());
}

TEST_F(ViewControllers, AViewThatWasUnloadedIsMadeAnew) {
    const auto page = New<RecordingPage>("page", log);
    int told = 0;
    auto listener = page->OnUnLoad([&] { ++told; });
    EXPECT_EQ(told, 1) << "there is no view yet";
    const auto first = page->View();
    EXPECT_EQ(first->Name(), "RecordingPage");
    player.Wait(0.1f);
    page->UnloadView();
    player.Wait(0.1f);
    EXPECT_FALSE(first);
    EXPECT_TRUE(page->View());
    EXPECT_EQ(told, 2);
    listener.Dispose();
}

TEST_F(ViewControllers, WhoeverGoesOnAfterTheViewIsStoppedAndBringsNoneBack) {
    const auto page = New<RecordingPage>("page", log);
    const auto token = page->ViewToken();
    EXPECT_TRUE(page->IsViewLoaded());
    EXPECT_FALSE(token.IsCancellationRequested());
    page->UnloadView();
    EXPECT_TRUE(page->ViewToken().IsCancellationRequested()) << "at once";
    player.Wait(0.1f);
    EXPECT_TRUE(token.IsCancellationRequested());
    EXPECT_THROW(test::Await(page->PresentModally(New<RecordingPage>("window", log), false)),
                 OperationCanceledException);
    EXPECT_FALSE(page->IsViewLoaded());
    page->View();
    EXPECT_FALSE(page->ViewToken().IsCancellationRequested());
}

TEST_F(ViewControllers, TheViewIsThereUntilAllHaveHeardThatItGoes) {
    const auto page = New<RecordingPage>("page", log);
    const auto view = page->View();
    player.Wait(0.1f);
    int late = 0;
    page->OnUnLoad([&] {
        EXPECT_TRUE(page->IsViewLoaded());
        EXPECT_EQ(page->View(), view);
        page->UnloadView();  // once more changes nothing
        page->OnUnLoad([&] { ++late; });
    });
    page->UnloadView();
    EXPECT_FALSE(page->IsViewLoaded());
    EXPECT_EQ(page->unloads, 1);
    EXPECT_GE(late, 1) << "whoever asks meanwhile hears it too";
}

class Service final : public Object, public Implements<IInitializable, IDisposable> {
public:
    explicit Service(std::vector<std::string>& log) : _log(log) {}
    void Initialize() override { _log.push_back("begins"); }
    void Dispose() override { _log.push_back("ends"); }

private:
    std::vector<std::string>& _log;
};
class ServedPage final : public RZUIViewControllerOf<RecordingView> {};

TEST_F(ViewControllers, ThePagesServicesLiveAsLongAsItsView) {
    const auto services = New<Service>(log);
    auto scene = New<Container>("Scene");
    scene->BindPageFactory<ServedPage>([&](Container& page) {
        page.Bind<ServedPage>().Single();
        page.Bind<IInitializable>().Instance(services);
        page.Bind<IDisposable>().Instance(services);
    });
    auto page = scene->Resolve<IFactory<ServedPage>>()->Create();
    page->View();
    player.Wait(0.1f);
    EXPECT_THAT(log, ElementsAre("begins"));
    page->Dismiss().Forget();
    player.Wait(0.3f);
    EXPECT_THAT(log, ElementsAre("begins", "ends"));
}

TEST_F(ViewControllers, InputIsCountedAndTheCoverIsNot) {
    const auto view = MakePlace("View")->AddComponent<RZUIView>();
    view->SetInteractable(false);
    view->SetInteractable(false);
    view->SetInteractable(true);
    EXPECT_FALSE(view->Interactable());
    view->SetInteractable(true);
    view->SetInteractable(true);
    EXPECT_TRUE(view->Interactable());
    EXPECT_TRUE(view->UserInteraction());
    view->SetUserInteraction(false);
    view->SetUserInteraction(false);
    EXPECT_FALSE(view->UserInteraction());
    view->SetUserInteraction(true);
    EXPECT_TRUE(view->UserInteraction());
    EXPECT_EQ(view->GetSceneObject()->ChildCount(), 1u);
}

TEST_F(ViewControllers, ACanvasGivesItsPlaceToAnotherController) {
    const auto window = MakePlace("Window")->AddComponent<RZUICanvas>();
    const auto old = window->RootViewController();
    EXPECT_EQ(old->View(), window);
    const auto next = New<RZUICanvasController>();
    window->SetRootViewController(next);
    player.Wait(0.1f);
    EXPECT_TRUE(window);
    EXPECT_EQ(next->View(), window);
}

TEST_F(ViewControllers, ANewerTransitionEndsTheWaitForTheOlder) {
    const auto view = MakePlace("View")->AddComponent<RZUIView>();
    const auto part = MakePlace("Part", view->GetSceneObject());
    part->AddComponent<Animator>();
    part->AddComponent<ViewTransitionSchema>();
    const auto hidden = MakePlace("Hidden", view->GetSceneObject());
    hidden->AddComponent<ViewTransitionSchema>();
    hidden->SetActive(false);

    const auto schemas = GetTransitionSchemas(*view);
    ASSERT_EQ(schemas.size(), 1u);
    const auto appearing = schemas[0]->AppearanceTransition(true);
    const auto disappearing = schemas[0]->AppearanceTransition(false);
    player.WaitFor("the end", [&] { return disappearing.IsCompleted(); });
    EXPECT_TRUE(appearing.IsCanceled());
    EXPECT_TRUE(disappearing.IsSucceeded());
}

}  // namespace
}  // namespace game::ui
