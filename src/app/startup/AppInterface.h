#pragma once

#include "app/errors/GlobalErrorHandler.h"
#include "framework/core/Singleton.h"
#include "net/http/HttpInterfaces.h"
#include "platform/container/Inject.h"
#include "services/IAppService.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::scenes {
class GameInputManager;
}
namespace game::screens {
class SplashViewController;
}
namespace game::services {
class NewRelicReporter;
}
namespace game::ui {
class RZUICanvas;
class RZUIViewController;
struct IGlobalResourceSource;
struct ISystemCanvas;
struct IUIBlur;
struct IUILayerRoot;
}  // namespace game::ui
namespace game::usecases {
class SplashUseCase;
}

namespace game::app {

class ApiUserErrorHandler;

// The running program, from its start to its end. Each boot sets up everything that a restart throws away.
class AppInterface final : public Implements<Singleton<AppInterface>, services::IAppService, ISingleton> {
public:
    static constexpr const char* ERROR_SCENE_NAME = "Scenes/Error/Error";
    static constexpr int rebootDelayFrame = 30;

    Task<> AppInitialize();  // one boot, until the frames of the game run

    Ptr<net::LocalFileManager> LocalFileManager() const override { return _localFileManager; }
    Ptr<services::IErrorCoordinator> ErrorCoordinator() const override { return _errorCoordinator; }
    Ptr<services::AnalyticsCenter> AnalyticsCenter() const override { return _analyticsCenter; }
    Ptr<services::CrashReportCenter> CrashReportCenter() const override { return _crashReportCenter; }
    Ptr<services::RemoteNotificationCenter> RemoteNotificationCenter() const override {
        return _remoteNotificationCenter;
    }
    Ptr<services::LocalNotificationCenter> LocalNotificationCenter() const override {
        return _localNotificationCenter;
    }
    Ptr<services::IFirebaseCloudMessagingAndThinkingEngineBridge>
    FirebaseCloudMessagingAndThinkingEngineBridge() const override {
        return _pushMessageBridge;
    }

    Ptr<GlobalErrorHandler> ErrorHandler() const { return _globalErrorHandler; }  // of this boot

    bool IsRebooting() const override { return _isRebooting; }
    void Reboot(std::string sceneName = {}, std::string nextLocale = {}) override;
    void RebootError() override { Reboot(ERROR_SCENE_NAME); }
    void NotifyException(std::exception_ptr) override { RebootError(); }
    Task<bool> UnloadRebootScene();  // false when it isn't there

    Task<> RetrySetConnectionEnv() override;
    void SetAdditionalRequestHeaders() override;
    void SetErrorDelegateToServerApi(Ptr<net::ServerApi> serverApi) override;

    void OnAwake() override;
    void OnDestroyed() override;

private:
    Task<> BootUp();
    // Its steps
    void SampleObservation();
    Task<> SetUpContent();
    Task<> SetConnectionEnv(bool first);
    void SetupLocalFileManager();
    void ApplyStoredSettings();
    Task<> SetUpScreens();
    void SetUpErrorHandling();
    Task<> InitializeOnce();
    Task<> SetUpServices();
    Task<> SetupManager();
    Task<> EnterBootScene();
    void ConnectErrorHandling();
    void SetErrorDelegates(bool isSet);

    Task<> DoSplashSequence(CancellationToken token);
    Task<> ShowSplash(Ptr<ui::RZUIViewController> parent, Ptr<SceneObject> layout, float seconds);

    // A restart
    void SetRebootScene();
    Task<> RebootAsync(std::string sceneName, std::string nextLocale);
    Task<> TearDown(std::string nextLocale);
    void OnPreReboot();
    Task<> OnRebootBlackOut(std::string nextLocale);

    Inject<ui::IUIBlur> _uiBlur;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<ui::ISystemCanvas> _systemCanvas;
    Inject<ui::IGlobalResourceSource> _globalResourceSource;
    Inject<ui::RZUICanvas> _systemUICanvas{"SystemCanvas"};
    Inject<IFactory<screens::SplashViewController>> _splashFactory;
    Inject<usecases::SplashUseCase> _splashUseCase;
    Inject<net::IHTTPRequestFactory> _httpRequestFactory;

    bool _isInitialized = false;  // what is done once was begun
    int _rebootSceneIndex = -1;
    bool _isRebooting = false;
    Ref<services::NewRelicReporter> _observabilityReporter;  // few devices have one
    Ref<net::LocalFileManager> _localFileManager;
    Ref<services::IErrorCoordinator> _errorCoordinator;
    Ref<GlobalErrorHandler> _globalErrorHandler;
    Ref<ApiUserErrorHandler> _apiUserErrorHandler;
    Ref<ILogReporter> _debugLogReporter;
    Ref<services::AnalyticsCenter> _analyticsCenter;
    Ref<services::CrashReportCenter> _crashReportCenter;
    Ref<services::RemoteNotificationCenter> _remoteNotificationCenter;
    Ref<services::LocalNotificationCenter> _localNotificationCenter;
    Ref<services::IFirebaseCloudMessagingAndThinkingEngineBridge> _pushMessageBridge;
    Ref<scenes::GameInputManager> _gameInputManager;
};

}  // namespace game::app
