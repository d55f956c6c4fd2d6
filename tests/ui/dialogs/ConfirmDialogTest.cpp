#include <gtest/gtest.h>

#include "data/master/EventAccessors.h"
#include "data/master/MasterDataManager.h"
#include "framework/core/TimeEx.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Container.h"
#include "services/ads/AdvertisingErrors.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/ui/UIStage.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "ui/dialogs/VignetteSortFilterSettingDialogPlayer.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::ui {
namespace {

class Codes final : public Object, public Implements<IExceptionErrorCodeGetter> {
public:
    std::string GetErrorCode(const std::exception_ptr&) const override { return "C1"; }
};

class Clock final : public Object, public Implements<net::ITimeProvider> {
public:
    bool IsValid() const override { return true; }
    DateTime Time() const override { return {}; }
    DateTimeOffset TimeOffset() const override { return {}; }
};

class ConfirmDialog : public PaintedStage {
protected:
    ConfirmDialog() {
        TimeEx::SetGameTimeFunc([] { return false; });
        test::Await(Localization::InitializeLocalization({}));
        layers = New<StageLayers>(MakePlace("Post"));
        canvas = MakePlace("System")->AddComponent<RZUICanvas>();
        container->BindFactory<CommonDialogViewController>();
        container->Bind<RZUICanvas>().Instance(canvas);
        container->Bind<IUILayerRoot>().Instance(Ptr<StageLayers>(layers));
        container->BindWithInterfaces<Codes>().Cached();
        container->BindWithInterfaces<CommonConfirmDialogPlayer>().Cached();
        player_ = container->Make<CommonConfirmDialogPlayer>();
    }
    ~ConfirmDialog() override {
        TimeEx::SetGameTimeFunc();
        data::MasterDataManager::Destroy();
    }
    static Ptr<DialogBase> Dialog() { return UIManager::GetInstance()->GetDisplayDialog(); }
    void WaitForDialog() {
        player.WaitFor("a dialog",
                       [] { return Dialog() && Dialog()->NowStatus() == DialogBase::Status::Display; });
    }
    void Tap(int button) {
        WaitForDialog();
        Dialog()->InvokeCallback(DialogBase::CallbackType::Action, {button});
    }

    Ref<Container> container = New<Container>("Test");
    Ref<StageLayers> layers;
    Ptr<RZUICanvas> canvas;
    Ref<CommonConfirmDialogPlayer> player_;
};

}  // namespace

TEST_F(ConfirmDialog, AnswersWithTheButtonAndEndsWithTheDialog) {
    for (const auto& [button, isYes] : {std::pair{0, true}, {1, false}, {7, false}}) {
        const auto answer = player_->PlayConfirmYesNoDialogAsync(nullptr, "Sure?");
        WaitForDialog();
        EXPECT_TRUE(player.Sees("OK") && player.Sees("No"));
        Tap(button);
        EXPECT_FALSE(answer.IsCompleted());
        player.WaitFor("the answer", [&] { return answer.IsCompleted(); });
        EXPECT_EQ(answer.GetResult(), isYes);
    }
    using Result = ICommonConfirmDialogPlayer::YesYesNoResultType;
    const auto three = player_->PlayConfirmYesYesNoDialogAsync(nullptr, "", "Which?", "A", "B");
    Tap(1);
    player.WaitFor("the answer", [&] { return three.IsCompleted(); });
    EXPECT_EQ(three.GetResult(), Result::Yes2);
}

TEST_F(ConfirmDialog, TheBackKeyAndTheEndOfTheScreenMeanNo) {
    const auto answer = player_->PlayConfirmYesNoDialogAsync(nullptr, "Sure?");
    WaitForDialog();
    player.PressBack();
    player.WaitFor("the answer", [&] { return answer.IsCompleted(); });
    EXPECT_FALSE(answer.GetResult());

    const auto orphan = player_->PlayConfirmYesNoDialogAsync(nullptr, "Sure?");
    WaitForDialog();
    player.Wait(1);
    DestroyNow(canvas->RootViewController()->View()->GetSceneObject());
    player.WaitFor("the answer", [&] { return orphan.IsCompleted(); });
    EXPECT_FALSE(orphan.GetResult());
}

TEST_F(ConfirmDialog, AFailedAdvertisementSaysWhy) {
    const std::pair<std::exception_ptr, std::string> cases[] = {
        {std::make_exception_ptr(services::InAppAdvertisingLoadException(3, "")), "being prepared"},
        {std::make_exception_ptr(OperationCanceledException()), "before its end"},
        {nullptr, "(C1)"},
    };
    const auto notices = container->Make<IAAPlayFailedDialogPlayer>();
    for (const auto& [exception, said] : cases) {
        const auto task = notices->PlayDialogAsync(nullptr, exception);
        WaitForDialog();
        EXPECT_TRUE(player.Sees(said)) << said;
        Tap(0);
        player.WaitFor("the end", [&] { return task.IsCompleted(); });
    }
}

TEST_F(ConfirmDialog, ASettingThatChangedIsStoredWhenItsDialogHasGone) {
    const ::test::TemporaryFolder folder;
    const ::test::Environment data("GAME_DATA_FOLDER", folder.Path());
    container->Bind<net::LocalFileManager>().Single();
    container->Resolve<net::LocalFileManager>()->SetEnv("dev");
    container->Resolve<net::LocalFileManager>()->Register<VignetteSortFilterSettingSaveLoad>("password");
    container->Bind<VignetteSortFilterStorage>().Single();
    container->Bind<data::MstEventHarvestFestivalSpecialCharacters>().Single();
    const auto clock = New<Clock>();
    container->Bind<net::ITimeProvider>().Instance(Ptr<Clock>(clock));
    const auto sorting = container->Make<VignetteSortFilterSettingDialogPlayer>();
    const auto storage = container->Resolve<VignetteSortFilterStorage>();
    auto& setting = VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
    setting = {};
    const auto leave = [&](const Task<bool>& dialog) {
        player.PressBack();
        player.WaitFor("the end", [&] { return dialog.IsCompleted(); });
        return dialog.GetResult();
    };

    const auto first = sorting->PlayAsync(nullptr);
    WaitForDialog();
    player.Wait(0.5f);
    player.TakePicture("build/pictures/sort_dialog.png");
    EXPECT_FALSE(player.Sees("Orders/Bonus"));
    for (int i = 0; i < 3; ++i) player.Tap("Orders/Level");
    EXPECT_FALSE(leave(first)) << "falling, rising, and off again";
    EXPECT_FALSE(storage->IsExist());

    const auto second = sorting->PlayAsyncFromFormation(nullptr);
    WaitForDialog();
    player.Wait(0.5f);
    player.Tap("Orders/Level");
    player.Tap("Orders/Rank");
    player.Tap("Orders/Health");
    player.Tap("Elements/Red");
    EXPECT_EQ(setting.PrimarySortCondition, SortType::Level);
    EXPECT_EQ(setting.SecondarySortCondition, SortType::HP);
    player.Hold("Orders/Level", 0.6f);
    EXPECT_EQ(setting.PrimarySortCondition, SortType::None);
    EXPECT_TRUE(leave(second));
    EXPECT_TRUE(storage->IsExist());

    const auto third = sorting->PlayAsync(nullptr);
    WaitForDialog();
    player.Wait(0.5f);
    player.Tap("Reset");
    EXPECT_EQ(setting, VignetteSortFilterSetting());
    EXPECT_TRUE(leave(third));
}

}  // namespace game::ui
