/*
 * Checks how tutorial progress is kept, reported and turned into locks on the interface. Tests
 * hand a status to TutorialProgressModule through Adopt, as if it were already known, or move it
 * on through the calls that also reach the server. Teacher stands for that server and can be put
 * offline; Counters notes the analytics calls in order. The lock objects are plain flags that the
 * module sets and the tests read back.
 */
#include <gtest/gtest.h>

#include "data/master/ConstAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "platform/container/Container.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "scenes/tutorial/TutorialProgressModule.h"
#include "services/analyzers/BasicAnalyzer.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "tests/usecases/UseCaseStage.h"

namespace game::scenes {
namespace {

using Free = data::EnumTutorialFree;
using Step = ui::TutorialEvent;

// Offline, both calls throw before told is written, so told holds the last progress that got
// through. The reply names an inviter, an invitee and a code, which the invitation report is later
// compared with.
struct Teacher final : remote::TutorialRemoteLogic {
    bool isOffline = false;
    std::string told;

    Task<remote::TutorialSetProgressPostDefaultModel> TutorialSetProgressPost(std::string progress,
                                                                              CancellationToken) override {
        if (isOffline) throw Exception("no network");
        told = progress;
        co_return {.InviteeUserId = "me", .InviterUserId = "friend", .InviteCode = "code"};
    }
    Task<> TutorialSetProgressFreePost(std::string progress, bool, CancellationToken) override {
        if (isOffline) throw Exception("no network");
        told = progress;
        co_return;
    }
};
struct Counters final : Object, Implements<services::IBasicAnalyzer, services::IInviteAnalyzer> {
    std::string told;
    void SendRegistrar(bool, bool, const std::string&) override {}
    void SendTutorialComplete() override { told += "complete "; }
    void RequestInviteAccept(const std::string&, const std::string&, const std::string&) override {}
    void RequestCreateInviteCode(const std::string&, const std::string&) override {}
    void RequestInvitationTutorial(const std::string& inviter, const std::string& user,
                                   const std::string& code) override {
        // The inviter goes first, so the reply from Teacher appears as "friend,me,code ".
        told += inviter + "," + user + "," + code + " ";
    }
};
struct Lock final : Object, Implements<ui::ILockable> {
    bool isLocked = false;
    bool IsLock() const override { return isLocked; }
    void SetIsLock(bool isLock) override { isLocked = isLock; }
};
// One body serves menu tabs and home contents, which differ only in interface and category type.
// The category starts at its zero value and has to be set before the entry is registered.
template <class Interface, class Which>
struct Entry final : Object, Implements<Interface> {
    Which category{};
    bool isLocked = false;
    Which Category() const override { return category; }
    bool IsLock() const override { return isLocked; }
    void SetIsLock(bool isLock) override { isLocked = isLock; }
};
using Tab = Entry<ui::IGlobalMenuItemLockable, ui::GlobalUICategory>;
using HomeEntry = Entry<ui::IHomeContentsLockable, ui::HomeContentsCategory>;

class TutorialProgressTest : public usecases::UseCaseStage {
protected:
    TutorialProgressTest() {
        std::vector<data::Tutorial> rows;
        // Gives the first nine steps a row each, in enum order and numbered from 1, so step 0 gets
        // 1 and step 8 gets 9. This needs the enum values 0 to 8 to be the steps in question.
        for (int step = 0; step < 9; ++step) rows.push_back({EnumText(Step(step)), step + 1, ""});
        data::Master<data::TutorialMasterData>().SetAll(std::move(rows));
        data::Master<data::MainDungeonMasterData>().SetAll({{.Id = "MD_001_002", .DifficultyLevel = 1}});
        data::UserManager::GetInstance()->Parameter = data::UserParameter{.DifficultyLevel = 1};
        _container->BindWithInterfaces<Teacher>().Cached();
        // Leads requests for the class itself to the same Teacher, so that switching isOffline
        // through the fixture's pointer affects the calls the module makes.
        _container->Bind<remote::TutorialRemoteLogic>().From<Teacher>();
        _container->BindWithInterfaces<Counters>().Cached();
        _container->Bind<data::UserManager>().Instance(data::UserManager::GetInstance());
        Bind<data::MstTutorials, TutorialProgressModule>();
        // Resolved last, when the tables, the user and the bindings it may ask for are in place.
        progress = _container->Resolve<TutorialProgressModule>();
        teacher = _container->Resolve<Teacher>();
    }
    void Adopt(Step step, std::vector<Free> complete = {}) {
        progress->UpdateTutorialStatus(
            data::TutorialStatus{EnumText(step), std::move(complete), "gacha", "quest"});
    }

    Ptr<TutorialProgressModule> progress;
    Ptr<Teacher> teacher;
};

TEST_F(TutorialProgressTest, AStepCountsAtOnceAlsoWithoutNetwork) {
    EXPECT_FALSE(progress->IsTargetTutorialAchieved(Step::INTRO_START_TUTORIAL)) << "nothing is known yet";
    Adopt(Step::MAIN_START_WORLD);
    EXPECT_TRUE(progress->IsMain01_01_01());
    // Achieved includes the current step, while finished asks for a later one. Adopting
    // MAIN_START_WORLD therefore makes it achieved but not finished.
    EXPECT_TRUE(progress->IsTargetTutorialAchieved(Step::MAIN_START_WORLD));
    EXPECT_FALSE(progress->IsTargetTutorialFinished(Step::MAIN_START_WORLD));
    EXPECT_FALSE(progress->IsTargetTutorialAchieved(Step::MAIN_DUNGEON_1_1_VERSION_2));

    teacher->isOffline = true;
    // The lost connection must neither come out as an error nor hold the step back: the progress
    // moves on locally.
    test::Await(progress->SetCurrentTutorialId(Step::MAIN_DUNGEON_1_1_VERSION_2, {}));
    EXPECT_TRUE(progress->IsMain02_01());
    teacher->isOffline = false;
    test::Await(progress->SetCurrentTutorialId(Step::MAIN03_END_TUTORIAL_VERSION_2, {}));
    EXPECT_EQ(teacher->told, "MAIN03_END_TUTORIAL_VERSION_2");
    // The whole text is compared, so the offline step before must have sent nothing, and the
    // invitation has to be reported ahead of the completion.
    EXPECT_EQ(_container->Resolve<Counters>()->told, "friend,me,code complete ");
}

TEST_F(TutorialProgressTest, FreeTutorialsAreDueUntilTheyAreComplete) {
    Adopt(Step::MAIN03_END_TUTORIAL_VERSION_2, {Free::FreeClue01, Free::PictureBook});
    EXPECT_FALSE(progress->IsActivePictureBook());
    EXPECT_TRUE(progress->IsActiveFreeClue2());
    EXPECT_FALSE(progress->IsActiveFreeClue1());
    EXPECT_TRUE(progress->IsActiveFormationAfterGacha());
    EXPECT_FALSE(progress->IsActiveReview()) << "no constant names a dungeon";
    EXPECT_FALSE(progress->IsActiveLandmark());

    teacher->isOffline = true;
    // FailureOf takes in an error, should one come out, and its result is not checked. What
    // matters is that the tutorial counts as complete although the server was not reached.
    test::FailureOf(progress->CompleteFreeTutorial(Free::FreeClue02, true, {}));
    EXPECT_TRUE(progress->IsCompleteFreeClue2());
}

TEST_F(TutorialProgressTest, LocksFollowTheStepAndTheFreeTutorials) {
    const auto menu = New<Lock>(), automatic = New<Lock>(), retire = New<Lock>();
    const auto shop = New<Tab>(), gacha = New<Tab>();
    shop->category = ui::GlobalUICategory::Shop;
    gacha->category = ui::GlobalUICategory::Gacha;
    const auto digging = New<HomeEntry>();
    digging->category = ui::HomeContentsCategory::QuickDig;
    progress->RegisterGlobalUI({shop, gacha});
    progress->RegisterContents({digging});
    progress->RegisterBattle(menu, automatic, retire);

    // A 1 stands for locked, in the order given beside the field. "101111" means that only
    // automatic battle is open; "000011" leaves just gacha and digging locked. The last case opens
    // gacha through its completed free tutorial. The same objects go through all the cases, so the
    // steps run forward from everything locked.
    const struct {
        Step step;
        std::vector<Free> complete;
        std::string locked;  // menu, auto, retire, shop, gacha, digging
    } cases[] = {
        {Step::INTRO_ENTER_NAME, {}, "111111"},
        {Step::MAIN_START_WORLD, {}, "101111"},
        {Step::MAIN03_END_TUTORIAL_STORY_VERSION_2, {}, "000011"},
        {Step::MAIN03_END_TUTORIAL_VERSION_2, {Free::Gacha}, "000001"},
    };
    for (const auto& [step, complete, locked] : cases) {
        // Adopting comes first, because the locks are worked out from the status the module holds
        // at that moment.
        Adopt(step, complete);
        progress->UnLockForTutorial();
        std::string found;
        for (const bool isLocked : {menu->isLocked, automatic->isLocked, retire->isLocked, shop->isLocked,
                                    gacha->isLocked, digging->isLocked})
            found += isLocked ? '1' : '0';
        EXPECT_EQ(found, locked) << EnumText(step);
    }
    {
        // The last case left retire open, so the lock seen here comes from the handle. The inner
        // block ends its life, after which retire has to be open again.
        const auto hold = progress->SetLockBattleRetire();
        EXPECT_TRUE(retire->isLocked);
    }
    EXPECT_FALSE(retire->isLocked);
}

}  // namespace
}  // namespace game::scenes
