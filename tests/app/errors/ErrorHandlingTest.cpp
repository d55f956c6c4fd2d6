#include <gtest/gtest.h>

#include "app/errors/ApiUserErrorHandler.h"
#include "app/errors/ExceptionErrorCodeGetter.h"
#include "app/errors/GlobalErrorHandler.h"
#include "assets/catalog/AssetBundle.h"
#include "framework/localization/Localization.h"
#include "net/api/Endpoints.h"
#include "net/api/NetworkManager.h"
#include "net/api/ServerErrors.h"
#include "net/api/WebRequestErrors.h"
#include "net/http/EngineWebRequest.h"
#include "net/http/HttpErrors.h"
#include "net/storage/SecureFileStorage.h"
#include "platform/content/ContentErrors.h"
#include "platform/locale/Locales.h"
#include "platform/record/Records.h"
#include "platform/scene/EngineScene.h"
#include "server/game/GameServer.h"
#include "services/ads/AdvertisingErrors.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TimeZone.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::app {
namespace {

using server::ApiAnswer;

template <class E, class... Args>
std::exception_ptr Made(Args&&... args) {
    return std::make_exception_ptr(E(std::forward<Args>(args)...));
}

// Opens plain dialogs and keeps what they say.
class TestDialogs final : public ui::GameUIManager {
public:
    Ptr<ui::DialogBase> CreateAndOpenDialog(const data::UIDialogModel& model,
                                            ui::DialogBase::Callback callback, ui::CreateDialogFlag,
                                            Ptr<SceneObject>) override {
        if (isBroken) return nullptr;
        models.push_back(model);
        dialog = SceneObject::Create("Dialog")->AddComponent<ui::DialogBase>();
        dialog->SetCallback(std::move(callback));
        dialog->StartDisplay();
        return dialog;
    }
    Ptr<ui::DialogBase> CreateAndOpenErrorDialog(const data::UIDialogModel& model,
                                                 ui::DialogBase::Callback callback,
                                                 ui::CreateDialogFlag flags,
                                                 Ptr<SceneObject> parent) override {
        return CreateAndOpenDialog(model, std::move(callback), flags, std::move(parent));
    }
    void Tap(int button) { dialog->InvokeCallback(ui::DialogBase::CallbackType::Action, {button}); }

    std::vector<data::UIDialogModel> models;
    Ptr<ui::DialogBase> dialog;
    bool isBroken = false;
};

class Reports final : public Object, public Implements<ICrashReportCenter> {
public:
    void Log(const std::string&) override {}
    void LogException(const std::exception_ptr& exception) override {
        types.push_back(TypeNameOf(exception));
    }
    std::vector<std::string> types;
};

struct Nothing {
    int Unused = 0;
    FIELDS(Nothing, Unused)
};
RECORDS(Nothing)

class Scenes final : public SceneTree {};

// The game's way of errors: the log, both handlers, and the server.
class ErrorHandlingTest : public testing::Test {
protected:
    ErrorHandlingTest() {
        Locales::Select("en");
        test::Await(Localization::ReinitializeLocalization({}));
        const auto host = New<net::HostResolver>(Uri(server->Url()));
        net::ExternalHostHolder::SetExternalHostInfo(
            std::make_shared<net::ExternalHostInfo>("test", host, host, host, host, host, host, host, false));
        net::ExternalHostHolder::Initialized = true;
        manager->Initialize(New<net::EngineWebRequestFactory>(), nullptr);
        meter = FrameLoop::AddStep(LoopTiming::Update, 0, [this] { manager->UpdateFrameCounter(); });

        auto handler = New<GlobalErrorHandler>(nullptr);
        global = handler;
        coordinator = New<services::DefaultErrorCoordinator>(std::move(handler));
        coordinator->Initialize();
        auto user = New<ApiUserErrorHandler>();
        const ErrorDialogStage stage{scenes, dialogs, run, reporter, nullptr};
        user->Inject(stage, reports);
        coordinator->AddHandler(std::move(user));
        global->Injection(manager, stage, reports);
        manager->SetErrorDelegate(global, global, global, global);
    }
    ~ErrorHandlingTest() override {
        FrameLoop::RemoveStep(meter);
        manager->OnDestroyed();
        coordinator->Dispose();
        run->OnDestroyed();
        FrameLoop::RunFrames(3);
        scenes->OnDestroyed();
        dialogs->OnDestroyed();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        ExceptionHelper::ClearLastException();
        Time::UseVirtualTime(false);
    }

    // A request whose caller has no idea what to do about a failure.
    void CallServer() {
        AsyncFlow::Run(
            [] { return wait::WithoutResult(net::GameApi().GameServerTimeGet<Nothing, Nothing>({})); });
    }
    bool WaitForDialog(size_t count = 1) {
        return test::RunFramesUntil([&] { return dialogs->models.size() >= count && dialogs->dialog; });
    }
    // The dialog is answered and gone, and the game has what it needs for a new start.
    void TapAndExpectNewStart() {
        EXPECT_TRUE(scenes->IsPauseScene());
        EXPECT_FALSE(ExceptionHelper::LastException());
        dialogs->Tap(0);
        FrameLoop::RunFrames(5);
        EXPECT_TRUE(ExceptionHelper::LastException());
        EXPECT_FALSE(dialogs->dialog);
        EXPECT_FALSE(scenes->IsPauseScene());
    }

    test::TemporaryFolder folder;
    test::Environment data{"GAME_DATA_FOLDER", folder.Path()};
    std::optional<server::GameServer> server{std::in_place};
    Ref<net::MainNetworkManager> manager = New<net::MainNetworkManager>();
    Ref<TestDialogs> dialogs = New<TestDialogs>();
    Ref<Scenes> scenes = New<Scenes>();
    Ref<CancellationObject> run = New<CancellationObject>();
    Ref<Reports> reports = New<Reports>();
    Ref<ProductionLogReporter> reporter = New<ProductionLogReporter>();
    Ptr<GlobalErrorHandler> global;
    Ref<services::DefaultErrorCoordinator> coordinator;
    int meter = 0;
};

std::string MaintenanceNotice(const std::string& text, const std::string& endAt) {
    return WriteJson(MaintenanceAllMessageJson{.endAt = endAt, .text_en = text});
}

}  // namespace

TEST_F(ErrorHandlingTest, EachAnswerOfTheServerEndsInOneDialogAndANewStart) {
    const test::TimeZone place("Asia/Kolkata");  // where a notice tells the player's own time
    const struct {
        ApiAnswer answer;
        std::string told;
    } cases[] = {
        {ApiAnswer::Error(2005), "S2005\n"},
        {ApiAnswer::Error(8), "S8\n"},
        {ApiAnswer::Plain("busy", "text/plain", 503), "C0503"},
        {ApiAnswer::Plain("<html>", "application/json", 299), "C0299"},
        {ApiAnswer::Error(2003, MaintenanceNotice("Closed until {0} } {", "2030-01-02T03:04:00+00:00")),
         "Closed until 2030/1/2 08:34 } {"},
        {ApiAnswer::Error(2003, MaintenanceNotice("Until {0}.", "soon")), "Until further notice."},
        {ApiAnswer::Error(2003, "no notice"), "S2003\n"},
        {ApiAnswer::Error(2004, "", "", "31/31"), "until further notice"},
        {ApiAnswer::Error(2001), "another device"},
    };
    for (const auto& [answer, told] : cases) {
        SCOPED_TRACE(told);
        auto user = New<ApiUserErrorHandler>();  // of a new start
        user->Inject({scenes, dialogs, run, reporter, nullptr}, reports);
        coordinator->AddHandler(std::move(user));
        ExceptionHelper::ClearLastException();
        dialogs->models.clear();
        server->Fail({.times = 2, .answer = answer});
        CallServer();
        CallServer();
        ASSERT_TRUE(WaitForDialog());
        EXPECT_NE(dialogs->models[0].Message.find(told), std::string::npos) << dialogs->models[0].Message;
        TapAndExpectNewStart();
        EXPECT_TRUE(test::RunFramesUntil([&] { return !manager->IsRequesting(); }));
        FrameLoop::RunFrames(5);
        EXPECT_EQ(dialogs->models.size(), 1u) << "the second failure ends with the first";
    }
}

TEST_F(ErrorHandlingTest, WithoutANetworkTheRequestsEndWithTheDialog) {
    Time::UseVirtualTime(true);  // it tries again for half a minute
    server.reset();
    CallServer();
    CallServer();
    ASSERT_TRUE(WaitForDialog()) << "after the usual attempts";
    EXPECT_NE(dialogs->models[0].Message.find("The connection failed"), std::string::npos);
    TapAndExpectNewStart();
    EXPECT_TRUE(test::RunFramesUntil([&] { return !manager->IsRequesting(); }));
}

TEST_F(ErrorHandlingTest, ASecondUnhandledFailureIsOnlyReported) {
    Log::Exception(Made<InvalidOperationException>("first"));
    Log::Exception(Made<KeyNotFoundException>("second"));
    ASSERT_TRUE(WaitForDialog());
    FrameLoop::RunFrames(5);
    EXPECT_EQ(dialogs->models.size(), 1u);
    EXPECT_EQ(reports->types,
              (std::vector<std::string>{"InvalidOperationException", "KeyNotFoundException"}));
    TapAndExpectNewStart();
    EXPECT_EQ(MessageOf(ExceptionHelper::LastException()), "first");
    EXPECT_FALSE(global->IsHandling());

    Log::Exception(Made<OperationCanceledException>("nobody minds"));
    Log::Exception(Made<Exception>("Failed to register for remote notifications: none here"));
    FrameLoop::RunFrames(5);
    EXPECT_EQ(dialogs->models.size(), 1u);
    EXPECT_EQ(reports->types.size(), 3u);
    EXPECT_FALSE(global->IsHandling());
}

TEST_F(ErrorHandlingTest, AnErrorThatCannotBeShownStartsTheGameAnew) {
    dialogs->isBroken = true;
    Log::Exception(Made<InvalidOperationException>("silent"));
    FrameLoop::RunFrames(5);
    EXPECT_EQ(MessageOf(ExceptionHelper::LastException()), "silent");
    EXPECT_FALSE(global->IsHandling());
    EXPECT_FALSE(scenes->IsPauseScene());
}

TEST_F(ErrorHandlingTest, ADialogThatVanishesEndsItsShowing) {
    Log::Exception(Made<InvalidOperationException>("lost"));
    ASSERT_TRUE(WaitForDialog());
    Destroy(dialogs->dialog->GetSceneObject());
    FrameLoop::RunFrames(5);
    EXPECT_FALSE(scenes->IsPauseScene());
    EXPECT_EQ(MessageOf(ExceptionHelper::LastException()), "lost");
}

namespace {

class Waiting final : public Object, public Implements<net::IRetryEventHandler> {
public:
    void AbortTimeoutRequests() override { aborted += 't'; }
    void AbortNetworkUnreachableRequests() override { aborted += 'n'; }
    std::string aborted;
};

Ref<net::APIRequest> MakeRequest(net::APIRequestFlag flags = {}) {
    return New<net::APIRequest>(1, net::APIRequestType::Get, "/x", std::nullopt, std::nullopt, flags, nullptr,
                                CancellationToken());
}

}  // namespace

TEST_F(ErrorHandlingTest, RequestsThatWaitForATimeOutAreAlwaysEnded) {
    const auto waiting = New<Waiting>();
    const auto request = MakeRequest();
    EXPECT_TRUE(global->OnTimeOut(Uri(), waiting, request));
    ASSERT_TRUE(WaitForDialog());
    EXPECT_NE(dialogs->models[0].Message.find("C3002"), std::string::npos);
    EXPECT_EQ(waiting->aborted, "");
    TapAndExpectNewStart();
    EXPECT_EQ(waiting->aborted, "t");
    EXPECT_TRUE(request->IsAborted());

    dialogs->isBroken = true;
    EXPECT_TRUE(global->OnNetworkUnreachable(Uri(), waiting, MakeRequest()));
    FrameLoop::RunFrames(5);
    EXPECT_EQ(waiting->aborted, "tn") << "also without a dialog";

    const auto quiet = MakeRequest(net::APIRequestFlag::IgnoreError);
    EXPECT_FALSE(global->OnTimeOut(Uri(), waiting, quiet)) << "its caller wants the exception alone";
    EXPECT_FALSE(global->OnTimeOut(Uri(), waiting, nullptr));
}

TEST_F(ErrorHandlingTest, OneQuestionServesAllDownloadsThatFail) {
    const assets::ResourceManagementExceptionInfo info{{}, {}, Made<IOException>("broken")};
    const auto first = global->OnResourceRetryableException(info, 0),
               second = global->OnResourceRetryableException(info, 0);
    ASSERT_TRUE(WaitForDialog());
    dialogs->Tap(0);
    FrameLoop::RunFrames(5);
    EXPECT_TRUE(first.GetResult() && second.GetResult());
    EXPECT_EQ(dialogs->models.size(), 1u);

    const auto master = global->OnEnterMasterDataNetworkError(nullptr);
    ASSERT_TRUE(WaitForDialog(2));
    dialogs->Tap(1);
    FrameLoop::RunFrames(5);
    EXPECT_EQ(master.GetResult(), net::MasterDataErrorOperation::Abort);
    EXPECT_FALSE(ExceptionHelper::LastException());
}

TEST_F(ErrorHandlingTest, EachKindOfFailureIsToldInItsOwnWay) {
    using Creator = ErrorDialogContractCreator;
    const struct {
        ErrorDialogContract contract;
        std::string title, told, button;
        ErrorDialogAction action = ErrorDialogAction::ReturnToTitle;
    } cases[] = {
        {Creator::ForApiException(nullptr), "Error", "C2000", "Yes"},
        {Creator::ForApiException(Made<net::NetworkException>()), "Error", "went wrong", "Yes"},
        {Creator::ForApiException(Made<net::MasterNotFoundException>()), "Error", "connection failed", "Yes"},
        {Creator::ForApiException(Made<SocketException>()), "Error", "connection failed", "Yes"},
        {Creator::ForApiException(Made<Exception>("Data Processing Error")), "Error", "C6037", "Yes"},
        {Creator::ForApiException(Made<net::ResourceReDownloadException>()), "Game data", "again", "Yes"},
        {Creator::ForApiException(Made<net::ChangeDateErrorException>()), "", "new day", "Yes"},
        {Creator::ForApiException(Made<net::UserNotFoundErrorException>()), "", "another device", "Yes"},
        {Creator::ForApiException(Made<net::RequireAppVersionUpdateException>()), "New version", "store",
         "Yes", ErrorDialogAction::GoToStore},
        {Creator::ForUnhandled(Made<IOException>("DISK FULL. /x")), "Storage full", "free some space",
         "Close"},
        {Creator::ForUnhandled(Made<net::StorageException>(net::StorageStatusCodes::Full, "/x")),
         "Storage full", "free some space", "Close"},
        {Creator::ForUnhandled(Made<IOException>("odd")), "Error", "C2028", "Yes"},
    };
    for (const auto& [contract, title, told, button, action] : cases) {
        SCOPED_TRACE(told);
        EXPECT_EQ(contract.DialogModel.Title, title);
        EXPECT_NE(contract.DialogModel.Message.find(told), std::string::npos) << contract.DialogModel.Message;
        EXPECT_EQ(contract.DialogModel.ButtonTexts, std::vector{button});
        EXPECT_EQ(contract.DialogAction, action);
    }
}

TEST(ExceptionErrorCode, NamesEachKindOfFailure) {
    const auto wrapped = [](std::string inner) {
        return Made<Exception>("odd", Made<Exception>(std::move(inner)));
    };
    std::exception_ptr brokenBundle;
    try {
        assets::AssetBundle(std::make_shared<MemoryStream>());
    } catch (...) {
        brokenBundle = std::current_exception();
    }
    const std::pair<std::exception_ptr, std::string> cases[] = {
        {nullptr, "C2000"},
        {Made<Exception>("odd"), "C2000"},
        {wrapped("Data Processing Error"), "C6037"},
        {wrapped(std::string(assets::c_invalidBundlePathText)), "C4001"},
        {Made<ArgumentNullException>(), "C2003"},
        {Made<ArgumentException>(), "C2005"},
        {Made<FileNotFoundException>(), "C2011"},
        {Made<IOException>(), "C2028"},
        {Made<std::out_of_range>("vector"), "C2006"},
        {Made<net::ServerResponseParseException>(), "C2001"},
        {Made<InvalidAssetKeyException>(), "C2013"},
        {Made<KeyNotFoundException>(), "C2016"},
        {Made<UnknownProviderException>(), "C2024"},
        {brokenBundle, "C2025"},
        {Made<net::NetworkTimeoutException>(), "C1002"},
        {Made<net::NetworkException>(), "C1005"},
        {Made<net::ServerErrorException>(net::ServerErrorContent(), 0), "C0000"},
        {Made<services::InAppAdvertisingLoadException>(12, "none"), "C512"},
    };
    for (const auto& [exception, code] : cases)
        EXPECT_EQ(ExceptionErrorCodeGetter::CodeOf(exception), code) << TypeNameOf(exception);
    EXPECT_EQ(ExceptionErrorCodeGetter::CodeOf(net::APIErrorResultType::UserError), "C3000");
}

}  // namespace game::app
