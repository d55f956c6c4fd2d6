#pragma once

#include "platform/object/Implements.h"
#include "services/IAppService.h"

namespace game::services {

// The running program, of which nothing is there.
struct SilentApp : Implements<IAppService> {
    Ptr<net::LocalFileManager> LocalFileManager() const override { return nullptr; }
    Ptr<services::IErrorCoordinator> ErrorCoordinator() const override { return nullptr; }
    Ptr<services::AnalyticsCenter> AnalyticsCenter() const override { return nullptr; }
    Ptr<services::CrashReportCenter> CrashReportCenter() const override { return nullptr; }
    Ptr<services::RemoteNotificationCenter> RemoteNotificationCenter() const override { return nullptr; }
    Ptr<services::LocalNotificationCenter> LocalNotificationCenter() const override { return nullptr; }
    Ptr<IFirebaseCloudMessagingAndThinkingEngineBridge> FirebaseCloudMessagingAndThinkingEngineBridge()
        const override {
        return nullptr;
    }
    bool IsRebooting() const override { return false; }
    void Reboot(std::string, std::string) override {}
    void RebootError() override {}
    void NotifyException(std::exception_ptr) override {}
    Task<> RetrySetConnectionEnv() override { return {}; }
    void SetAdditionalRequestHeaders() override {}
    void SetErrorDelegateToServerApi(Ptr<net::ServerApi>) override {}
};

}  // namespace game::services
