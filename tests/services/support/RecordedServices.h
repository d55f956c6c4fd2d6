/*
 * Gives service tests a small running program whose outside services write down what they are
 * told. RunningServices places local services over RecordingTelemetry objects into the static Sdk
 * slots and runs a real AnalyticsCenter with four agents, so an event travels through the agents
 * into a recording that the test reads with Last or Names. Start has to be called before analytics
 * events are expected. OwnFolders points the cache and data folders at a temporary one, and should
 * exist before anything that reads or writes files.
 */
#pragma once

#include "framework/async/ExceptionHelper.h"
#include "platform/sdk/AppServices.h"
#include "platform/sdk/Attribution.h"
#include "platform/sdk/EventAnalytics.h"
#include "platform/sdk/Sdk.h"
#include "platform/sdk/SocialNetwork.h"
#include "platform/sdk/Telemetry.h"
#include "services/IAppService.h"
#include "services/analytics/AdjustAgent.h"
#include "services/analytics/FacebookAgent.h"
#include "services/analytics/FirebaseAgent.h"
#include "services/analytics/ThinkingEngineAgent.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"

namespace test {

// One call to Record, with its own copies of the name and the properties.
struct Recorded {
    std::string name;
    platform::PropertyMap properties;
};

// Keeps what an outside service was told.
class RecordingTelemetry final : public platform::Object, public platform::Implements<platform::ITelemetry> {
public:
    void Record(std::string_view what, const platform::PropertyMap& properties) override {
        // The name is copied into a string because a string_view does not own its text, which may
        // be gone after the call.
        records.push_back({std::string(what), properties});
    }
    void Flush() override { ++flushes; }

    platform::Value Last(std::string_view name) const {
        // Searches from the end, so the newest of several records with the same name wins. With no
        // match it throws, so a test fails with the name in the message and does not go on with an
        // empty value.
        for (auto record = records.rbegin(); record != records.rend(); ++record) {
            if (record->name == name) return record->properties;
        }
        throw std::runtime_error("Nothing was told of " + std::string(name));
    }
    // In the order of recording and with repeats, so a test can compare the whole sequence.
    std::vector<std::string> Names() const {
        std::vector<std::string> names;
        for (const auto& record : records) names.push_back(record.name);
        return names;
    }

    std::vector<Recorded> records;
    int flushes = 0;
};

class RecordingCrashReports final : public platform::Object,
                                    public platform::Implements<game::ICrashReportCenter> {
public:
    // Plain log lines are dropped; only the messages of exceptions are kept.
    void Log(const std::string&) override {}
    void LogException(const std::exception_ptr& error) override {
        messages.push_back(platform::MessageOf(error));
    }
    std::vector<std::string> messages;
};

// The program as the services see it, with outside services that keep what they are told.
class RunningServices : public platform::Object, public platform::Implements<game::services::IAppService> {
public:
    // The recordings are members with initializers, so they exist before this body hands them on.
    RunningServices() {
        using namespace platform;
        Sdk<IEventAnalytics>::Set(New<LocalEventAnalytics>(events));
        Sdk<IAttribution>::Set(New<LocalAttribution>(attribution));
        Sdk<IAppAnalytics>::Set(New<LocalAppAnalytics>(appAnalytics));
        Sdk<ISocialNetwork>::Set(network);
        Sdk<IAppFoundation>::Set(foundation);
        game::CrashReporter::Initialize(crashes);
    }
    // The slots are emptied while the members are still alive, as members are destroyed only after
    // this body. Slots that other code filled for the same services are emptied as well.
    ~RunningServices() override {
        using namespace platform;
        Sdk<IEventAnalytics>::Set(nullptr);
        Sdk<IAttribution>::Set(nullptr);
        Sdk<IAppAnalytics>::Set(nullptr);
        Sdk<ISocialNetwork>::Set(nullptr);
        Sdk<IAppFoundation>::Set(nullptr);
        game::CrashReporter::Dispose();
    }
    // Waits for both steps in their order: the center is initialized before its analytics start.
    void Start() {
        Await(center->Initialize(platform::CancellationToken()));
        Await(center->StartAnalytics({}));
        // Drops the events of the start itself, so that a test sees only its own. The attribution
        // and appAnalytics recordings keep theirs.
        events->records.clear();
    }

    platform::Ptr<game::services::AnalyticsCenter> AnalyticsCenter() const override { return center; }
    // Of the services handed out here only the analytics center is real; this and the getters
    // below give null, so code under test that needs one of them has to bring its own.
    platform::Ptr<game::net::LocalFileManager> LocalFileManager() const override { return nullptr; }
    platform::Ptr<game::services::IErrorCoordinator> ErrorCoordinator() const override { return nullptr; }
    platform::Ptr<game::services::CrashReportCenter> CrashReportCenter() const override { return nullptr; }
    platform::Ptr<game::services::RemoteNotificationCenter> RemoteNotificationCenter() const override {
        return nullptr;
    }
    platform::Ptr<game::services::LocalNotificationCenter> LocalNotificationCenter() const override {
        return nullptr;
    }
    platform::Ptr<game::services::IFirebaseCloudMessagingAndThinkingEngineBridge>
    FirebaseCloudMessagingAndThinkingEngineBridge() const override {
        return nullptr;
    }
    bool IsRebooting() const override { return false; }
    void Reboot(std::string, std::string) override {}
    void RebootError() override {}
    void NotifyException(std::exception_ptr) override {}
    platform::Task<> RetrySetConnectionEnv() override { return {}; }
    void SetAdditionalRequestHeaders() override {}
    void SetErrorDelegateToServerApi(platform::Ptr<game::net::ServerApi>) override {}

    platform::Ref<RecordingTelemetry> events = platform::New<RecordingTelemetry>();
    platform::Ref<RecordingTelemetry> attribution = platform::New<RecordingTelemetry>();
    platform::Ref<RecordingTelemetry> appAnalytics = platform::New<RecordingTelemetry>();
    platform::Ref<platform::LocalSocialNetwork> network = platform::New<platform::LocalSocialNetwork>();
    platform::Ref<platform::LocalAppFoundation> foundation = platform::New<platform::LocalAppFoundation>();
    platform::Ref<RecordingCrashReports> crashes = platform::New<RecordingCrashReports>();
    // Built after the recordings but before the constructor's body fills the Sdk slots, so an
    // agent that looked for its service in its own constructor would come too early. As the last
    // member it is destroyed first, before the services its agents use.
    platform::Ref<game::services::AnalyticsCenter> center = platform::New<game::services::AnalyticsCenter>(
        std::vector<platform::Ref<game::services::IAnalyticsAgent>>{
            platform::New<game::services::ThinkingEngineAgent>(),
            platform::New<game::services::AdjustAgent>(), platform::New<game::services::FirebaseAgent>(),
            platform::New<game::services::FacebookAgent>()});
};

// Keeps the preferences and files of a test away from the player's.
struct OwnFolders {
    // Declared first because both variables below take its path. Destruction runs the other way
    // round, so the folder goes last.
    TemporaryFolder folder;
    Environment cache{"GAME_CACHE_FOLDER", folder.Path()}, data{"GAME_DATA_FOLDER", folder.Path()};
};

}  // namespace test
