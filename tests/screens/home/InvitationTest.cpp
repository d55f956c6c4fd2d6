/*
 * Runs the invitation opener against a scripted tutorial service and a counting route, then
 * compares the requests it made with the expected ones. One cached object serves as trigger,
 * setter and loading guard, so the test can script its answers beforehand and read its log
 * afterwards. Each case builds its own container, so no log or count is carried into the next.
 */
#include "net/api/ServerErrors.h"
#include "platform/container/Container.h"
#include "screens/home/HomeViewController.h"
#include "screens/home/InvitationBonusOpener.h"
#include "tests/screens/SilentRoutes.h"
#include "tests/support/Frames.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"

namespace game::screens {
namespace {

struct Lessons final : Object, Implements<ui::ITutorialFreeTrigger, ui::ITutorialFreeSetter, ui::IUILoading> {
    bool IsActiveFreeTutorial(Free) const override { return isDue; }
    bool IsCompleteFreeTutorial(Free) const override { return !isDue; }
    Task<> CompleteFreeTutorial(data::EnumTutorialFree, bool isIgnoreErrorWindow,
                                CancellationToken) override {
        // Logged before either throw, so the text also holds the attempts that failed.
        log += isIgnoreErrorWindow ? "quiet " : "ask ";
        // The counter is compared before it is lowered: with 1 the first call throws and the
        // second gets through.
        if (failures-- > 0) throw net::ChangeDateErrorException("No answer");
        if (isCancelled) throw OperationCanceledException();
        isDue = false;
        co_return;
    }
    void UpdateTutorialFreeStatus(data::EnumTutorialFree, bool) override {}
    Task<AutoReleaseHandle> PlayLoadingAndTouchGuard() override { co_return nullptr; }
    Task<AutoReleaseHandle> PlayLoading() override { co_return nullptr; }

    std::string log;
    int failures = 0;
    bool isDue = true, isCancelled = false;
};

struct Invitation final : SilentHomeRoutes {
    Task<> ToInviteFriend(Parent) override {
        ++count;
        return {};
    }
    int count = 0;
};

TEST(InvitationBonus, IsShownUntilTheServerKnowsOfIt) {
    struct Case {
        const char* name;
        int failures;
        bool isCancelled, isDue;
        std::string log;
    };
    // One failure gives "ask quiet ": the repeat passes isIgnoreErrorWindow as true. A cancelled
    // completion isn't repeated, yet the invitation still opens, as the count expected below
    // depends on isDue alone.
    for (const auto& [name, failures, isCancelled, isDue, log] :
         {Case{"usual", 0, false, true, "ask "}, Case{"seen before", 0, false, false, ""},
          Case{"no answer at first", 1, false, true, "ask quiet "}, Case{"left", 0, true, true, "ask "}}) {
        const auto container = New<Container>("Test");
        container->BindWithInterfaces<Lessons>().Cached();
        container->BindWithInterfaces<Invitation>().Cached();
        // Bound as null, so the opener has to manage without a home screen.
        container->Bind<HomeViewController>().Instance(Ptr<HomeViewController>());
        container->Bind<InvitationBonusOpener>().Single();
        const auto lessons = container->Resolve<Lessons>();
        lessons->failures = failures;
        lessons->isCancelled = isCancelled;
        lessons->isDue = isDue;
        test::Await(container->Resolve<InvitationBonusOpener>()->OpenInvitationScreen({}));
        EXPECT_EQ(lessons->log, log) << name;
        EXPECT_EQ(container->Resolve<Invitation>()->count, isDue ? 1 : 0) << name;
    }
}

}  // namespace
}  // namespace game::screens
