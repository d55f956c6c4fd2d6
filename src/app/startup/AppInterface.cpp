#include "app/startup/AppInterface.h"

#include "app/errors/ApiUserErrorHandler.h"
#include "app/scenes/Boot.h"
#include "app/scenes/Root.h"
#include "app/scenes/SceneTransitionFactory.h"
#include "app/services/DeviceManager.h"
#include "app/startup/AppLoop.h"
#include "app/startup/EnvGetter.h"
#include "app/startup/LocalRecords.h"
#include "app/startup/MainManagers.h"
#include "assets/loader/ResourceLoader.h"
#include "data/user/UserDataManager.h"
#include "framework/core/ApplicationUtility.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/core/JobManager.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/TimeEx.h"
#include "framework/device/PluginInterface.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/settings/SettingObject.h"
#include "net/api/ApiRequestHeaders.h"
#include "net/api/NetworkManager.h"
#include "net/http/ServerApi.h"
#include "net/storage/LocalFileManager.h"
#include "platform/container/Container.h"
#include "platform/file/Preferences.h"
#include "platform/math/Random.h"
#include "scenes/ingame/GameInputManager.h"
#include "scenes/ingame/MainEnvironmentManager.h"
#include "scenes/ingame/MainGameUIManager.h"
#include "scenes/transitions/SceneTransitions.h"
#include "services/analytics/AdjustAgent.h"
#include "services/analytics/FacebookAgent.h"
#include "services/analytics/FirebaseAgent.h"
#include "services/analytics/ThinkingEngineAgent.h"
#include "services/crash/CrashReportCenter.h"
#include "services/notifications/LocalNotificationCenter.h"
#include "services/notifications/PushClickBridge.h"
#include "services/notifications/RemoteNotificationCenter.h"
#include "services/observability/NewRelicReporter.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/common/SystemCanvasController.h"
#include "ui/effects/UIBlur.h"
#include "ui/resources/IGlobalResourceSource.h"
#include "ui/viewkit/ModalPresentationDelegates.h"
#include "ui/viewkit/RZUIViewBundle.h"
#include "usecases/settings/GameSettingUseCase.h"

namespace game::app {

namespace {

constexpr float c_observedShare = 0.01f;  // of all devices
constexpr const char* c_lastEnvironment = "AppInterface/LastEnvironment";

// One derived class for each manager, made when somebody first asks.
template <class Derived, class Base>
Ptr<Derived> SetUpManager() {
    SingletonHelper::SetupDerived<Derived, Base>();
    Base::AllowCreate();
    return Base::template GetCastInstance<Derived>();
}

}  // namespace

void AppInterface::OnAwake() { ServiceLocator<services::IAppService>::Bind(this); }

void AppInterface::OnDestroyed() {
    Singleton::OnDestroyed();
    if (_errorCoordinator) _errorCoordinator->Dispose();
    if (_debugLogReporter) _debugLogReporter->Dispose();
    if (_analyticsCenter) _analyticsCenter->Dispose();
    ServiceLocator<services::IAppService>::Unbind(this);
    if (_observabilityReporter) _observabilityReporter->Dispose();
    if (_crashReportCenter) {
        _crashReportCenter->Dispose();
        CodeBlockObserver::SetLogger(nullptr);
        CrashReporter::Dispose();
    }
    if (_remoteNotificationCenter) _remoteNotificationCenter->Dispose();
    if (_localNotificationCenter) _localNotificationCenter->Dispose();
}

Task<> AppInterface::AppInitialize() {
    _systemCanvas->ClearCanvas();
    CodeBlockObserver::SetDisplayProperty(ObserverDisplayProperty::Exclude);
    SampleObservation();
    const auto failure = co_await wait::Outcome(BootUp());
    if (!failure) co_return;
    if (_rebootSceneIndex < 0) SetRebootScene();  // so that there is a way back
    std::rethrow_exception(failure);
}

Task<> AppInterface::BootUp() {
    co_await SetUpContent();
    co_await SetConnectionEnv(true);
    SetupLocalFileManager();
    ApplyStoredSettings();
    co_await Localization::TryInitializeLocalization(GetCancellationToken());
    co_await SetUpScreens();
    AsyncFlow::Run(DoSplashSequence(GetCancellationToken()));
    SetUpErrorHandling();
    ClearAllIdleTimerDisabled();
    co_await InitializeOnce();
    co_await SetupManager();
    co_await EnterBootScene();
    ConnectErrorHandling();
    GlobalTask::ResetTask();
    ResetScreenNeverSleep();
    AppLoop::GetInstance()->StartLoop(LoopTiming::Update, LoopTiming::PreLateUpdate);
}

void AppInterface::SampleObservation() {
    if (_observabilityReporter || Random::Value() >= c_observedShare) return;
    _observabilityReporter = New<services::NewRelicReporter>();
    ObservabilityKit::Setup(_observabilityReporter);
    ObservabilityKit::Begin();
}

Task<> AppInterface::SetUpContent() {
    SingletonHelper::SetupDerivedGO<MainResourceManager, assets::ResourceManager>();
    const auto content = assets::ResourceManager::GetInstance();
    assets::ResourceManager::Initialize();
    co_await content->SetupAddressable();
    AsyncFlow::Run(Localization::InitializeLocalization(GetCancellationToken()));
}

// The server's addresses

Task<> AppInterface::SetConnectionEnv(bool first) {
    try {
        const auto env = co_await EnvGetter::SetConnectionProductionEnv();
        if (!env) co_return;
        const auto host = [](const std::string& url) {
            return New<net::HostResolver>(net::CheckedHost(url));
        };
        net::ExternalHostHolder::SetExternalHostInfo(std::make_shared<net::ExternalHostInfo>(
            env->env, host(env->api_url), host(env->banner_url), host(env->information_url),
            host(env->web_url), host(env->dungeon_screenshot_url), host(env->master_url),
            host(env->asset_url), env->is_end));
        net::ExternalHostHolder::Initialized = true;
        Preferences::Set(c_lastEnvironment, env->env);
    } catch (const std::exception& error) {
        // The title appears without a server, and its screens ask again.
        if (!first || IsApplicationQuit()) throw;
        Log::Warning(std::string("The server environments can't be read: ") + error.what());
    }
}

Task<> AppInterface::RetrySetConnectionEnv() {
    co_await SetConnectionEnv(false);
    SetupLocalFileManager();
    net::NetworkManager::GetInstance()->Initialize(Ref<net::IHTTPRequestFactory>::Share(_httpRequestFactory),
                                                   nullptr);
    SetErrorDelegates(true);
    SetAdditionalRequestHeaders();
}

// The same manager for a whole boot, since all who keep records refer to it. Without a server they are those
// of the last start that had one: settings that began anew would be kept over the player's own.
void AppInterface::SetupLocalFileManager() {
    if (!_localFileManager) _localFileManager = New<net::LocalFileManager>();
    _localFileManager->SetEnv(net::ExternalHostHolder::Initialized
                                  ? net::ExternalHostHolder::ExternalHostInfo()->Env
                                  : Preferences::Get(c_lastEnvironment));
    RegisterLocalRecords(*_localFileManager);
}

void AppInterface::SetAdditionalRequestHeaders() {
    const auto network = net::NetworkManager::GetInstance();
    network->SetAdditionalRequestHeader(
        net::ApiRequestHeaders::Language,
        LocalizeUtility::GetValidFilenameSuffixFromLocaleCode(Localization::GetCurrentLocaleCode()));
    network->SetAdditionalRequestHeader(net::ApiRequestHeaders::DisableEncryption, "0");
}

void AppInterface::SetErrorDelegateToServerApi(Ptr<net::ServerApi> serverApi) {
    serverApi->ServerErrorDelegate = _globalErrorHandler;
    serverApi->TimeOutDelegate = _globalErrorHandler;
}

// Settings and screens

void AppInterface::ApplyStoredSettings() {
    const auto settings = New<Container>("Settings");
    settings->Bind<net::LocalFileManager>().Instance(LocalFileManager());
    settings->Bind<data::GameSettingLocal>().Single();
    settings->Bind<ui::IAudioVolumeControl>().Instance(Ptr<ui::IAudioVolumeControl>());
    const auto control = settings->Make<usecases::GameSettingUseCase>();
    control->ApplyGameSetting("Scenes/Title/Title");
}

Task<> AppInterface::SetUpScreens() {
    co_await ui::RZUIViewBundle::Main().Load(GetCancellationToken());
    ui::UIKitInitializer::Initialize(_uiBlur, _uiLayerRoot, nullptr);
    co_await _globalResourceSource->LoadForTitle(GetCancellationToken());
}

// Errors

void AppInterface::SetUpErrorHandling() {
    _globalErrorHandler = New<GlobalErrorHandler>(Ptr<services::IAppService>(this));
    _errorCoordinator =
        New<services::DefaultErrorCoordinator>(Ref<services::IErrorHandler>(_globalErrorHandler));
    _errorCoordinator->Initialize();
    _apiUserErrorHandler = New<ApiUserErrorHandler>();
    _errorCoordinator->AddHandler(_apiUserErrorHandler);
}

void AppInterface::ConnectErrorHandling() {
    _debugLogReporter = New<ProductionLogReporter>();
    _debugLogReporter->Initialize();
    const ErrorDialogStage stage{GameSceneManager::GetInstance(), ui::GameUIManager::GetInstance(), this,
                                 _debugLogReporter, Ptr<services::IAppService>(this)};
    _globalErrorHandler->Injection(net::NetworkManager::GetInstance(), stage, CrashReportCenter());
    _apiUserErrorHandler->Inject(stage, CrashReportCenter());
    SetErrorDelegates(true);
}

void AppInterface::SetErrorDelegates(bool isSet) {
    const Ptr<GlobalErrorHandler> handler = isSet ? Ptr<GlobalErrorHandler>(_globalErrorHandler) : nullptr;
    if (const auto network = net::NetworkManager::Instance())
        network->SetErrorDelegate(handler, handler, handler, handler);
    if (const auto content = assets::ResourceManager::GetCastInstance<MainResourceManager>(false)) {
        if (isSet) {
            content->SetErrorDelegate(handler);
        } else {
            content->RemoveErrorDelegate();
        }
    }
}

// Managers and services

Task<> AppInterface::InitializeOnce() {
    if (std::exchange(_isInitialized, true)) co_return;
    if (SettingObject::GetInstance()->SystemSetting.EnableUncaughtException)
        PluginInterface::Plugin().UncaughtException();
    JobManager::GetInstance();
    TimeEx::SetGameTimeFunc(
        [] {
            const auto scenes = GameSceneManager::Instance();
            return !scenes || scenes->IsPauseScene();
        },
        nullptr,
        [] {
            const auto scenes = GameSceneManager::Instance();
            return scenes ? scenes->GameSpeed() : 1.0f;
        });
    _gameInputManager = New<scenes::GameInputManager>();
    ServiceLocator<ui::IGameInputService>::Bind(Ptr<scenes::GameInputManager>(_gameInputManager));
    DeviceManager::AllowCreate();
    co_await DeviceManager::GetInstance()->Initialize();
    co_await SetUpServices();
}

Task<> AppInterface::SetUpServices() {
    using namespace services;
    _analyticsCenter = New<services::AnalyticsCenter>(std::vector<Ref<IAnalyticsAgent>>{
        New<ThinkingEngineAgent>(), New<AdjustAgent>(), New<FirebaseAgent>(), New<FacebookAgent>()});
    co_await _analyticsCenter->Initialize(GetCancellationToken());

    _crashReportCenter = New<services::CrashReportCenter>(
        std::vector<Ref<ICrashReportAgent>>{New<FirebaseCrashlyticsAgent>()});
    co_await _crashReportCenter->Initialize(GetCancellationToken());
    CrashReporter::Initialize(CrashReportCenter());
    co_await _crashReportCenter->StartReport(GetCancellationToken());
    CodeBlockObserver::SetLogger([center = CrashReportCenter()](const std::string& line) {
        if (center) center->Log(line);
    });

    _localNotificationCenter = New<services::LocalNotificationCenter>();
    const auto receiver = New<FirebaseCloudMessagingCallbackReceiver>();
    const Ptr<FirebaseCloudMessagingCallbackReceiver> told = receiver;
    _remoteNotificationCenter = New<services::RemoteNotificationCenter>(
        std::vector<Ref<IRemoteNotificationAgent>>{New<FirebaseCloudMessagingNotificationAgent>(
            [told](const std::string& token) { told->OnReceivedToken(token); },
            [told](const PushMessage& message) { told->OnMessageReceived(message); })});
    _pushMessageBridge = New<services::FirebaseCloudMessagingAndThinkingEngineBridge>(receiver);
}

Task<> AppInterface::SetupManager() {
    data::UserDataManager::AllowCreate();
    SetUpManager<net::MainNetworkManager, net::NetworkManager>()->Initialize(
        Ref<net::IHTTPRequestFactory>::Share(_httpRequestFactory), nullptr);
    SetUpManager<MainAccountManager, remote::AccountManager>()->Initialize();
    SetUpManager<MainUserManager, data::UserManager>();
    SetUpManager<scenes::MainEnvironmentManager, ui::EnvironmentManager>();
    co_await SetUpManager<scenes::MainGameUIManager, ui::GameUIManager>()->Initialize();
}

Task<> AppInterface::EnterBootScene() {
    const auto factory = New<SceneTransitionFactory>();
    GlobalTask::GetCancellationToken().Register([factory] { factory->Dispose(); });
    SetRebootScene();
    co_await GameSceneManager::GetInstance()->EntryBootScene<Root, Boot, scenes::MaskTransition>(
        EntrySceneParam{EntrySceneFlag::_Default, {RootSceneArgument{factory}}});
}

}  // namespace game::app
