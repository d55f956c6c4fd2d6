/*
 * Stands as a gate between the game and a replaceable reporter. Records pass only between Begin
 * and End and while a reporter is set; otherwise they are dropped, not kept for later. Setup
 * doesn't open the gate, so Begin has to be called as well.
 */
#include "framework/core/ObservabilityKit.h"

#include "framework/core/DebugLog.h"

namespace game {

namespace {

Ptr<IReporter> s_reporter;
ObserverStatus s_observerStatus = ObserverStatus::NOT_SETUP;

IReporter* Listening() {
    return s_observerStatus == ObserverStatus::BEGIN && s_reporter ? s_reporter.Get() : nullptr;
}

}  // namespace

// Needs a reporter, since it is used at once. SetReporter also takes none, which stops the passing
// on, and doesn't call SetUp.
void ObservabilityKit::Setup(Ptr<IReporter> reporter) {
    s_reporter = std::move(reporter);
    s_reporter->SetUp();
}
void ObservabilityKit::Begin() {
    DEBUG_PRINT(Message, "", "[ObservabilityKit] Begin");
    s_observerStatus = ObserverStatus::BEGIN;
}
void ObservabilityKit::End() { s_observerStatus = ObserverStatus::END; }
bool ObservabilityKit::IsObserving() { return s_observerStatus == ObserverStatus::BEGIN; }

void ObservabilityKit::SetReporter(Ptr<IReporter> reporter) { s_reporter = std::move(reporter); }
Ptr<IReporter> ObservabilityKit::Reporter() { return s_reporter; }
UserMetaData& ObservabilityKit::UserMetaData() {
    static game::UserMetaData data;
    return data;
}

void ObservabilityKit::RecordLogger(const std::string& message, const PropertyMap& option) {
    if (auto* reporter = Listening()) reporter->ReportLogger(message, option);
}
void ObservabilityKit::RecordHttpTransaction(const HttpTransaction& transaction) {
    if (auto* reporter = Listening()) reporter->RecordHttpTransaction(transaction);
}
// Subject to the same gate, so a size set before Begin is lost.
void ObservabilityKit::SetMaxEventPoolSize(int size) {
    if (auto* reporter = Listening()) reporter->SetMaxEventPoolSize(size);
}

}  // namespace game
