/*
 * Passes log messages, HTTP transactions and the user's id on to the monitoring SDK. SetUp reads
 * the token from a built-in setting, starts the SDK and then a loop that looks for a changed user
 * id each frame. The reporting methods first ask IsValid, so before a successful SetUp and after
 * Dispose they only log a warning and drop the record.
 */
#include "services/observability/NewRelicReporter.h"

#include "framework/core/DebugLog.h"
#include "platform/content/Asset.h"
#include "platform/content/Catalogs.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/sdk/Monitoring.h"
#include "platform/sdk/Sdk.h"
#include "platform/task/Waits.h"

namespace game::services {

RECORDS(NewRelicReporterSetting)

namespace {

// None when the text isn't an object with the tokens.
std::optional<NewRelicReporterSetting> ReadReporterSetting(std::string_view text) {
    try {
        // Parses the text twice: first as a plain value, to make sure that it is an object, then
        // as the setting. Only exceptions derived from Exception turn into none.
        if (ReadJson<Value>(text).As<PropertyMap>()) return ReadJson<NewRelicReporterSetting>(text);
    } catch (const Exception&) {
    }
    return std::nullopt;
}

}  // namespace

void NewRelicReporter::SetUp() {
    if (_isInitialized) {
        Log::Warning("[NewRelicReporter] already initialized");
        return;
    }
    const auto asset = LoadBuiltIn("observabilitykit-setting", TypeOf<TextAsset>());
    const auto text = Cast<TextAsset>(asset);
    // Covers a missing asset as well as one that isn't a text.
    if (!text) {
        Log::Warning("[NewRelicReporter] observabilitykit-setting is not found");
        return;
    }
    const auto setting = ReadReporterSetting(text->Text());
    if (!setting) {
        Log::Warning("[NewRelicReporter] observabilitykit-setting is invalid");
        return;
    }
    try {
        Sdk<IMonitoring>::Get()->Start(setting->androidToken);
    } catch (...) {
        Log::Warning("NewRelicReporter SetUp failed: " + MessageOf(std::current_exception()));
        // Each early return leaves _isInitialized false, so SetUp can be called again after a
        // failure.
        return;
    }
    _isInitialized = true;
    // Started only once the SDK runs, because the loop sends ids to it. Nobody awaits the task;
    // the token ends it.
    WatchUser(Ptr<NewRelicReporter>(this), _watch.Token()).Forget();
    DEBUG_PRINT(Message, "NewRelicReporter", "SetUp completed");
}

Task<> NewRelicReporter::WatchUser(Ptr<NewRelicReporter> self, CancellationToken token) {
    // The method is static and holds the reporter through self, which is tested anew every frame
    // before use.
    while (self) {
        self->DispatchUserIdIfNotDispatched(ObservabilityKit::UserMetaData().userId);
        co_await wait::Yield(LoopTiming::Update, token);
    }
}

void NewRelicReporter::DispatchUserIdIfNotDispatched(const std::string& userId) {
    // An empty id is skipped rather than sent, so the service keeps the last one. The ids "", "a",
    // "a", "b" on four frames lead to two calls, for "a" and "b".
    if (userId.empty() || userId == _dispatchedUserId) return;
    DEBUG_PRINT(Message, "NewRelicReporter", "SetUserId: {0}", userId);
    try {
        Sdk<IMonitoring>::Get()->SetUserId(userId);
        // Remembered only after the call went through. If it throws, the old id stays and the next
        // frame tries again.
        _dispatchedUserId = userId;
    } catch (...) {
        Log::Warning("[NewRelicReporter] DispatchUserIdIfNotDispatched failed: " +
                     MessageOf(std::current_exception()));
    }
}

bool NewRelicReporter::IsValid() const {
    if (_isInitialized && !_isDisposed) return true;
    Log::Warning(std::string("[NewRelicReporter] NewRelicReporter is ") +
                 (_isInitialized ? "disposed" : "not initialized"));
    return false;
}

void NewRelicReporter::ReportLogger(const std::string& message, const PropertyMap& attributes) {
    if (IsValid()) Sdk<IMonitoring>::Get()->RecordBreadcrumb(message, attributes);
}

void NewRelicReporter::RecordHttpTransaction(const HttpTransaction& transaction) {
    if (!IsValid()) return;
    PropertyMap headers;
    // If a header name comes more than once, its last value stays.
    for (const auto& [name, value] : transaction.headers) headers[name] = value;
    Sdk<IMonitoring>::Get()->NoticeHttpTransaction(
        {{"url", transaction.url},
         {"method", transaction.method},
         {"status", transaction.statusCode},
         {"start", static_cast<int64_t>(transaction.startMilliSecs)},
         {"end", static_cast<int64_t>(transaction.endMilliSecs)},
         {"bytesSent", transaction.bytesSent},
         {"bytesReceived", transaction.bytesReceived},
         {"body", transaction.responseData},
         {"headers", std::move(headers)}});
}

void NewRelicReporter::SetMaxEventPoolSize(int size) {
    if (IsValid()) Sdk<IMonitoring>::Get()->SetMaxEventPoolSize(size);
}

void NewRelicReporter::Dispose() {
    // Nothing sets _isDisposed back, so a disposed reporter stays off, and a second call does
    // nothing.
    if (std::exchange(_isDisposed, true)) return;
    _watch.Cancel();
    DEBUG_PRINT(Message, "NewRelicReporter", "disposed");
}

}  // namespace game::services
