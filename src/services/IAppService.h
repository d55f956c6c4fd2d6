#pragma once

#include <exception>
#include <string>

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game::net {
class LocalFileManager;
class ServerApi;
}  // namespace game::net

namespace game::services {

class AnalyticsCenter;
class CrashReportCenter;
class LocalNotificationCenter;
class RemoteNotificationCenter;
struct IErrorCoordinator;
struct IFirebaseCloudMessagingAndThinkingEngineBridge;

// The running program, as all its parts may know it.
struct IAppService {
    virtual ~IAppService() = default;

    virtual Ptr<net::LocalFileManager> LocalFileManager() const = 0;
    virtual Ptr<IErrorCoordinator> ErrorCoordinator() const = 0;
    virtual Ptr<services::AnalyticsCenter> AnalyticsCenter() const = 0;
    virtual Ptr<services::CrashReportCenter> CrashReportCenter() const = 0;
    virtual Ptr<services::RemoteNotificationCenter> RemoteNotificationCenter() const = 0;
    virtual Ptr<services::LocalNotificationCenter> LocalNotificationCenter() const = 0;
    virtual Ptr<IFirebaseCloudMessagingAndThinkingEngineBridge>
    FirebaseCloudMessagingAndThinkingEngineBridge() const = 0;

    virtual bool IsRebooting() const = 0;
    // Back to the first scene or to the given one, in another language when one is given.
    virtual void Reboot(std::string sceneName = {}, std::string nextLocale = {}) = 0;
    virtual void RebootError() = 0;
    virtual void NotifyException(std::exception_ptr exception) = 0;
    virtual Task<> RetrySetConnectionEnv() = 0;
    virtual void SetAdditionalRequestHeaders() = 0;
    virtual void SetErrorDelegateToServerApi(Ptr<net::ServerApi> serverApi) = 0;
};

}  // namespace game::services
