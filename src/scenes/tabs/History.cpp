/*
 * Runs the logbook's portal and, as a sub scene over it, the player's record of friends.
 * ToFriendView() starts the sub scene and returns at once; ShowFriendRecord() then waits until the
 * record has gone before it calls back. The record scene ends itself when its page unloads, and
 * that releases the wait.
 */
#include "scenes/tabs/History.h"

#include "data/user/PlayerGetters.h"
#include "data/user/UserHolders.h"
#include "framework/async/AsyncFlow.h"
#include "platform/camera/Camera.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "scenes/bindings/FriendInstallers.h"
#include "scenes/bindings/SettingInstallers.h"
#include "screens/friends/HistoryFriendRecord.h"
#include "screens/history/HistoryPortal.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/PageNavigationController.h"

namespace game::scenes {

static const SceneType<History> s_history;
static const SceneType<HistoryFriendRecord> s_historyFriendRecord;
static const Template<HistoryInstaller> s_historyScene{"Scenes/OutGame/History"};

void HistoryInstaller::InstallBindings() {
    Bind<Camera>().Instance(Ptr<Camera>(_sceneCamera)).WithId("HistoryCamera");
    Install<FriendRecordInstaller>();
    Install<FriendWindowInstaller>();
}

Task<> History::PrepareStage() {
    // Loads the background that the back key needs as its parent.
    co_await LogbookScene::PrepareStage();
    LetBackKeyLeadHome();
}
Ref<ui::RZUIViewController> History::FirstPage() {
    return New<screens::HistoryViewController>(Ptr<screens::IHistoryWireFrame>(this));
}

// onShow must not be empty, as it is called without a test. It runs later, when the record is gone
// or inactive, not when it appears.
void History::ToFriendView(std::function<void()> onShow) {
    AsyncFlow::Run(ShowFriendRecord(std::move(onShow)));
}
Task<> History::ShowFriendRecord(std::function<void()> onShow) {
    const auto record = co_await EntrySubScene<HistoryFriendRecord>(EntrySubSceneParam());
    if (const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter)
        footer->SetButtonEnableAll(true);
    // Tests for null as well as for inactivity, so the wait also ends if the record was destroyed
    // or never came to be.
    co_await wait::Until([record] { return !record || !record->IsActive(); }, LoopTiming::Update,
                         GetCancellationToken());
    onShow();
}

class EmptyPage final : public ui::RZUIViewControllerOf<ui::RZUIView> {};

Task<> HistoryFriendRecord::StartScene() {
    co_await GameSceneBase::StartScene();
    const auto page = _historyFriendRecordFactory->Create({_accountGetter->GetUserAccount().PlayerCode});
    const auto pages = PageNavigationController();
    // Takes the place of the last page, so that the record pushed above it is free to leave.
    co_await pages->Push(New<EmptyPage>(), false);  // the last page can't leave
    co_await pages->Push(page, true);
    page->OnUnLoad(this, [this] { ExitForget(); });
}

}  // namespace game::scenes
