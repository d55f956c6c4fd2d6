/*
 * Leads the player from the home screen to a tab of the menu, after a story, an announcement or a
 * gift where the lesson has one. The lessons share two steps: waiting for a tap on the tab, and
 * opening its screen. Without a guide from that wait no screen is opened. Gifts are requested
 * before the story, so that the talk covers the waiting, and are awaited before the screen that
 * needs them opens.
 */
#include "screens/lessons/TabLessons.h"

#include "data/master/ConstAccessors.h"
#include "framework/async/AsyncFlow.h"
#include "platform/task/Waits.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "screens/home/HomeLessons.h"
#include "screens/home/HomePresenter.h"
#include "screens/lessons/HomeGuides.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/tutorial/ITutorialServices.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/common/Grants.h"
#include "usecases/home/TutorialOrnamentRequest.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::screens {

using data::EnumTutorialFree;

Task<> TabLesson::LeadTo(Tab tab, CancellationToken token) {
    const auto guide = co_await _guides->WaitForTapOnTab(tab, token);
    if (!guide) co_return co_await GoOnAsUsual(token);
    Open(tab);
}

// Starts the change of screen and returns without waiting for it. The lambda is no coroutine, so
// an unsupported tab throws right here, out of Open, and not inside the task.
void TabLesson::Open(Tab tab) const {
    const auto open = [&]() -> Task<> {
        switch (tab) {
            case Tab::Formation:
                return _globalMenuWireFrame->ToFormation();
            case Tab::Training:
                return _globalMenuWireFrame->ToTraining();
            case Tab::ExplorerTraining:
                return _globalMenuWireFrame->ToExplorerTraining();
            case Tab::Gacha:
                return _globalMenuWireFrame->ToGacha();
            default:
                throw NotSupportedException("No lesson leads there");
        }
    };
    AsyncFlow::Run(open());
}

// What has opened

Task<> FunctionReleaseLesson::Teach(CancellationToken token) {
    // The tab is unlocked after the announcement but before LeadTo, which asks for a tap on it.
    KeepBackKeyOff();
    if (_story) co_await PlayStory(_story);
    co_await Announce(token);
    _lockUpdater->UnLockGlobalUI(_tab);
    co_await LeadTo(_tab, token);
}
Task<> FunctionReleaseLesson::Announce(CancellationToken token) {
    // Shared with the callback, which may still be held after this coroutine has been cancelled
    // and its locals are gone.
    const auto isSeen = std::make_shared<bool>();
    const auto announcement = co_await _functionReleasePlayer->Show(
        _type, [isSeen] { *isSeen = true; }, token);
    co_await wait::Until([isSeen] { return *isSeen; }, LoopTiming::Update, token);
}

// Portals stay usable during this lesson: the tap goes on to _base unchanged.
Task<> HomePresenter_TutorialFreeFormation::OnSelectEventPortal(std::string id) {
    return _base->OnSelectEventPortal(std::move(id));
}

// Training

Task<> HomePresenter_TutorialFreeLevelUp::Teach(CancellationToken token) {
    KeepBackKeyOff();
    co_await LeadTo(Tab::Training, token);
    FreeBackKey();
}

// Teaches nothing yet. The usual start runs unawaited, and the lesson waits for OnSelectDungeon.
Task<> HomePresenter_TutorialFreeRankUp::OnStart() {
    AsyncFlow::Run(_base->OnStart());
    return {};
}

void HomePresenter_TutorialFreeRankUp::OnSelectDungeon(Dungeon dungeon, Action onBack, Action onBattleStart) {
    const auto trigger = _mstConst->GetValueString("FREE_TUTORIAL_RANKUP_TRIGGER_MAINDUNGEON_ID");
    // On the trigger island the lesson takes the place of the usual selection, so neither onBack
    // nor onBattleStart is called.
    if (dungeon->UserDungeon()->MainDungeonId == trigger) return Run(Teach(ViewToken()));
    _base->OnSelectDungeon(std::move(dungeon), std::move(onBack), std::move(onBattleStart));
}

// The gift comes while he is told of it. Should it fail, he is told so, and gets it at his next visit.
Task<> HomePresenter_TutorialFreeRankUp::Teach(CancellationToken token) {
    co_await _formationTapShower->SetFlagIfNecessary(token);
    const auto gift = TakeGift(token);
    co_await PlayStory("to_rank_up");
    const auto guide = co_await _guides->WaitForTapOnTab(Tab::Training, token);
    // Awaited even without a guide. The training screen opens only after this, when the new
    // characters have normally been received.
    co_await AwaitGift(gift);
    if (guide) Open(Tab::Training);
}
Task<> HomePresenter_TutorialFreeRankUp::AwaitGift(Task<> gift) {
    // A finished gift is not awaited again, so the loading display doesn't flash up for nothing.
    if (gift.IsCompleted()) co_return;
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    co_await wait::Outcome(gift);
}

Task<> HomePresenter_TutorialFreeRankUp::TakeGift(CancellationToken token) {
    const auto response = co_await _tutorialRemoteLogic->TutorialAddRankupCharactersGet(token);
    // Comes after the request: if that throws, the lesson isn't marked as complete and can be
    // given again.
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::AddRankupCharacters, false, token);
    usecases::Grant gift;
    gift.UserCharacters = response.UserCharacters;
    gift.UserPictureBooks = response.UserPictureBooks;
    gift.UserPictureBookCharacters = response.UserPictureBookCharacters;
    gift.UserPictureBookOrnaments = response.UserPictureBookOrnaments;
    // The pass is optional in the response; without it the grant holds none.
    if (response.ExplorerPowerFundPass) gift.UserFundPasses = {*response.ExplorerPowerFundPass};
    _grantReceiver->Receive(gift, services::EcosystemChangeReason::Tutorial);
}

// Teams

Task<> HomePresenter_TutorialFreeTeamMenu::Teach(CancellationToken token) {
    // Kept as a task, to be awaited after the tap.
    const auto ornaments = _ornamentRequest->RequestGetTutorialOrnament(token);
    co_await PlayStory("free_formation_guide_change_team");
    const auto guide = co_await _guides->WaitForTapOnTab(Tab::Formation, token);
    if (!guide) co_return co_await GoOnAsUsual(token);
    // If this throws, the lesson is neither completed nor followed by the formation screen.
    co_await ornaments;
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::AddTeamMenuOrnament, false, token);
    Open(Tab::Formation);
}

}  // namespace game::screens
