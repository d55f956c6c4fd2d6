/*
 * Follows one CrashReportCenter with a Firebase agent through its life, with a crash service that
 * writes into RecordingTelemetry. What is logged before the start or after Dispose leaves no
 * record; in between, breadcrumbs and exceptions arrive, first through the static CrashReporter
 * and then through the center itself.
 */
#include <gtest/gtest.h>

#include "services/crash/CrashReportCenter.h"
#include "tests/services/support/RecordedServices.h"

namespace game::services {
namespace {

TEST(CrashReportCenter, ReportsWhileTheServiceIsThere) {
    test::OwnFolders folders;
    const auto reports = New<test::RecordingTelemetry>();
    Sdk<ICrashReports>::Set(New<LocalCrashReports>(reports));
    const auto center =
        New<CrashReportCenter>(std::vector<Ref<ICrashReportAgent>>{New<FirebaseCrashlyticsAgent>()});
    center->Log("early");
    EXPECT_TRUE(reports->records.empty());

    test::Await(center->Initialize({}));
    test::Await(center->StartReport({}));
    CrashReporter::Initialize(center);
    CrashReporter::Log("step");
    CrashReporter::LogException(std::make_exception_ptr(IOException("gone")));
    CrashReporter::Dispose();
    EXPECT_EQ(reports->Last("breadcrumb")["message"], Value("step"));
    EXPECT_EQ(reports->Last("exception"),
              (PropertyMap{{"type", "IOException"}, {"message", "gone"}, {"fatal", false}}));
    // The center goes on reporting after CrashReporter::Dispose. The same exception now carries
    // fatal as true.
    center->LogExceptionAsFatal(std::make_exception_ptr(IOException("gone")));
    EXPECT_EQ(reports->Last("exception")["fatal"], Value(true));

    const auto count = reports->records.size();
    center->Dispose();
    center->Log("late");
    EXPECT_EQ(reports->records.size(), count);
    // The service slot is static, so it is emptied for later tests.
    Sdk<ICrashReports>::Set(nullptr);
}

}  // namespace
}  // namespace game::services
