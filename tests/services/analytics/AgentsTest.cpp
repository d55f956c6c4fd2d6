/*
 * Runs the analytics agents against recording services and checks which events leave them and in
 * what form. The fixture creates the services and fetches three agents from the center without
 * starting anything, so a test decides itself when app->Start() runs. A call on an agent then ends
 * up as a record in app->events, app->appAnalytics or app->attribution, where the test reads it
 * back by event name. Events tracked before the start or after StopAnalytics leave no record.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/services/support/RecordedServices.h"

namespace game::services {
namespace {

using testing::ElementsAre;

class AnalyticsTest : public testing::Test {
protected:
    test::OwnFolders folders;
    // Must stand above the agents: fields are initialized in the order of their declaration, and
    // the three below are fetched from app->center.
    Ref<test::RunningServices> app = New<test::RunningServices>();
    Ptr<ThinkingEngineAgent> thinking = app->center->GetAgent<ThinkingEngineAgent>();
    Ptr<AdjustAgent> adjust = app->center->GetAgent<AdjustAgent>();
    Ptr<FirebaseAgent> firebase = app->center->GetAgent<FirebaseAgent>();
};

TEST_F(AnalyticsTest, AgentsStartWithTheGamesProfileAndSendOnlyWhileTheyRun) {
    thinking->Track("early", PropertyMap());
    firebase->Track("early");
    EXPECT_TRUE(app->events->records.empty());
    EXPECT_TRUE(app->appAnalytics->records.empty());

    app->Start();
    EXPECT_FALSE(thinking->IsStopped() || adjust->IsStopped() || firebase->IsStopped());
    EXPECT_FALSE(app->center->GetAgent<FacebookAgent>()->IsStopped());
    EXPECT_EQ(app->network->activations, 1);
    EXPECT_EQ(app->foundation->logLevel, LogType::Error);
    thinking->Track("battle", {{"level", 2}});
    // The event carries only "level"; "env" is merged in from the properties that go with events
    // in general.
    EXPECT_EQ(app->events->Last("battle"), (PropertyMap{{"env", "Dev"}, {"level", 2}}));

    test::Await(app->center->StopAnalytics({}));
    thinking->Track("late", PropertyMap());
    // "battle" was recorded before the stop, so this last record stems from the stop itself, and
    // "late" added nothing behind it.
    EXPECT_EQ(app->events->Names().back(), "automatic events");
    app->center->Dispose();
    app->center->Dispose();
    EXPECT_THROW(app->center->GetAgent<AdjustAgent>(), AgentNotFoundException);
    EXPECT_THROW(std::ignore = app->center->StartAnalytics({}), ObjectDisposedException);
}

TEST_F(AnalyticsTest, AFailedAgentEndsTheStartOfTheOnesBehindIt) {
    const auto profile = New<AnalyticsProfileAsset>();
    profile->AgentProfiles.push_back(New<ThinkingEngineAgentProfileAsset>());
    // The profile has an entry for one agent only, so the initialization fails at the next agent
    // that looks for its own.
    EXPECT_EQ(MessageOf(test::FailureOf(app->center->Initialize({}, profile))), "AdjustProfile not found.");
    EXPECT_THROW(AnalyticsCenter({New<AdjustAgent>(), New<AdjustAgent>()}), ArgumentException);
}

TEST_F(AnalyticsTest, LoginNeedsAUser) {
    app->Start();
    EXPECT_THROW(thinking->Login(), UseIdNotSetException);
    thinking->SetUserId("player");
    // Taken as a baseline, because starting may already have flushed; only the one flush of Login
    // is to be counted.
    const int flushes = app->events->flushes;
    thinking->Login();
    EXPECT_EQ(app->events->Last("login")["account"], Value("player"));
    EXPECT_EQ(app->events->flushes, flushes + 1);
}

TEST_F(AnalyticsTest, APaymentsOwnValuesGoBeforeOthers) {
    app->Start();
    // "product_id" collides with the payment's own value "gem" and must lose, while "level"
    // collides with nothing and is passed on.
    const PropertyMap more{{"product_id", "x"}, {"level", 7}};
    thinking->Payment("gem", "Gem", 1.5, "JPY", 1, "order", "receipt", more);
    firebase->Payment("gem", "Gem", 1.5, "JPY", 1, "order", "receipt", more);
    EXPECT_EQ(app->events->Last("payment")["product_id"], Value("gem"));
    EXPECT_EQ(app->appAnalytics->Last("purchase"), (PropertyMap{{"product_id", "gem"},
                                                                {"price", 1.5},
                                                                {"currency", "JPY"},
                                                                {"order_id", "order"},
                                                                {"level", 7}}));
}

TEST_F(AnalyticsTest, AttributionGetsTextsForTheEventsThatItHasATokenFor) {
    app->Start();
    adjust->SetUserProperty({{"k", 1}});
    // The first value of a key stays: "k" is still 1 in the event below, and numbers arrive as
    // text.
    adjust->SetUserProperty({{"k", 2}});
    adjust->Track("invite", {{"x", 5}});
    EXPECT_EQ(app->attribution->Last("local-invite")["parameters"],
              Value(PropertyMap{{"k", "1"}, {"x", "5"}}));
    adjust->TrackWithPayment("purchase", 160, "JPY");
    EXPECT_EQ(app->attribution->Last("local-purchase")["revenue"], Value(160.0));
    const auto count = app->attribution->records.size();
    adjust->Track("unknown");
    EXPECT_EQ(app->attribution->records.size(), count);
    adjust->TrackThirdPartySharing(true, false, true);
    EXPECT_EQ(app->attribution->Last("google_dma"),
              (PropertyMap{{"eea", "1"}, {"ad_personalization", "0"}, {"ad_user_data", "1"}}));
    EXPECT_EQ(test::Await(adjust->GetAdvertisingId({})).size(), 36u);
}

TEST_F(AnalyticsTest, TheAppPlatformGetsTypedParameters) {
    app->Start();
    // Integers widen to Int64, a float becomes a double and a bool becomes text. The shift starts
    // from an int64_t because 1 << 40 overflows a 32-bit int; 1.5 is exact in both float types, so
    // it compares equal.
    firebase->Track("types",
                    {{"int", 3}, {"text", "3"}, {"float", 1.5f}, {"bool", true}, {"long", int64_t{1} << 40}});
    const auto sent = app->appAnalytics->Last("types");
    EXPECT_EQ(sent["int"].GetKind(), Value::Kind::Int64);
    EXPECT_EQ(sent["text"], Value("3"));
    EXPECT_EQ(sent["float"], Value(1.5));
    EXPECT_EQ(sent["bool"], Value("True"));
    EXPECT_EQ(sent["long"], Value(int64_t{1} << 40));
}

}  // namespace
}  // namespace game::services
