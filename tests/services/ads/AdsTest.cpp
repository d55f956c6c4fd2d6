#include <gtest/gtest.h>

#include "platform/crypto/Base64.h"
#include "platform/sdk/Ads.h"
#include "platform/task/Waits.h"
#include "server/game/rewards/AdVerification.h"
#include "services/ads/AdMobAdvertisingAgent.h"
#include "tests/services/support/RecordedServices.h"

namespace game::services {
namespace {

// Writes the opening, closing and failing of ads into one string, so a single comparison checks
// the events, their order and the details of the opening. The text grows over all ads shown in a
// test and is not reset.
class Listener final : public Object, public Implements<IInAppAdvertisingTrackEventListener> {
public:
    void OnAdClicked(const std::string&, AdUnitTypes, const AdHandlingToken&, const Info&) override {}
    void OnAdFullScreenContentClosed(const std::string&, AdUnitTypes, const AdHandlingToken&,
                                     const Info&) override {
        heard += "closed ";
    }
    void OnAdFullScreenContentFailed(const std::string&, AdUnitTypes, const AdHandlingToken&,
                                     const InAppAdvertisingShowException&, const Info&) override {
        heard += "failed ";
    }
    void OnAdFullScreenContentOpened(const std::string& adUnit, AdUnitTypes type, const AdHandlingToken&,
                                     const Info& info) override {
        heard += adUnit + " " + EnumText(type) + " " + info.AdSourceId + " ";
    }
    void OnAdImpressionRecorded(const std::string&, AdUnitTypes, const AdHandlingToken&,
                                const Info&) override {}
    void OnAdPaid(const std::string&, AdUnitTypes, const AdHandlingToken&, const std::string&, int64_t,
                  const Info&) override {}
    std::string heard;
};

class AdsTest : public testing::Test {
protected:
    // The members are built before this body runs, so the agent is created while the local SDK is
    // not yet in place. The destructor disposes of the agent first and takes the SDK away
    // afterwards, so that the agent still has it while it closes down.
    AdsTest() { Sdk<IAds>::Set(ads); }
    ~AdsTest() override {
        if (!agent->IsDisposed()) agent->Dispose();
        Sdk<IAds>::Set(nullptr);
    }
    // The order matters: the agent refuses a user id before it is initialized. Consent has to be
    // given before this call, as it is refused afterwards.
    void Start() {
        test::Await(agent->Initialize({}));
        agent->SetUserId("player");
        agent->SetCredential("secret");
    }
    // Loads and shows one rewarded ad under the id "basic". Errors of either step come out of
    // Await as exceptions, so a test can expect them from Watch itself.
    std::optional<SSVVerificationData> Watch() {
        const auto token = test::Await(agent->LoadRewardedAd({}, "unit", "basic"));
        return test::Await(agent->ShowAdAsync({}, token, {"QuickDig", "quick_dig"}, {}, listener));
    }

    Ref<LocalAds> ads = New<LocalAds>();
    Ref<Listener> listener = New<Listener>();
    Ptr<AdMobAdvertisingAgent> agent =
        AdMobAdvertisingAgent::Create({New<AppLovinPartner>(), New<PanglePartner>(), New<IronSourcePartner>(),
                                       New<MetaAudienceNetworkPartner>()});
};

TEST_F(AdsTest, EachWatchedAdIsWorthOneReward) {
    Start();
    server::AdVerification verification("secret");
    const auto grant = [&](const SSVVerificationData& proof) {
        return verification.Grant("player", "QuickDig", "quick_dig", proof.VerificationId,
                                  proof.VerificationDigest);
    };
    const auto first = Watch();
    const auto second = Watch();
    ASSERT_TRUE(first && second);
    // The same proof is refused the second time, while that of the second ad still counts,
    // although player and reward are the same: what tells them apart is the verification id.
    EXPECT_TRUE(grant(*first));
    EXPECT_FALSE(grant(*first));
    EXPECT_TRUE(grant(*second));
    // A genuine digest does not fit another player and another verification id.
    EXPECT_FALSE(verification.Grant("other", "QuickDig", "quick_dig", "id", second->VerificationDigest));
    EXPECT_EQ(listener->heard, "unit Reward local closed unit Reward local closed ");
    EXPECT_EQ(ads->verifications.size(), 2u);
    // The credential serves to make the digest and must not itself appear in what is handed to the
    // ad network.
    EXPECT_EQ(ads->verifications[0].find("secret"), std::string::npos);
}

TEST_F(AdsTest, AnAdThatIsClosedEarlyBringsNothingAndMakesRoomForTheNext) {
    Start();
    ads->closesEarly = true;
    EXPECT_THROW(Watch(), OperationCanceledException);
    // The closed ad has to give up its id, or the next Watch would fail because "basic" is already
    // loaded.
    EXPECT_FALSE(agent->IsLoadedAd("basic"));
    ads->closesEarly = false;
    EXPECT_TRUE(Watch());
}

TEST_F(AdsTest, OneAdIsLoadedForAnId) {
    Start();
    // With a late answer the first load stays open, which lets the test see the id as reserved
    // before it is loaded. The two states refuse a second load with different messages.
    ads->isLate = true;
    const auto load = agent->LoadRewardedAd({}, "unit", "basic");
    EXPECT_EQ(MessageOf(test::FailureOf(agent->LoadRewardedAd({}, "unit", "basic"))),
              "RewardedAd is already reserved: basic");
    // Waiting goes by the id, not by the task of the load, and gives true once the ad has arrived.
    const auto ready = agent->WaitCompleteLoadAdAsync({}, "basic");
    ads->AnswerNow();
    EXPECT_TRUE(test::Await(ready));
    EXPECT_EQ(MessageOf(test::FailureOf(agent->LoadRewardedAd({}, "unit", "basic"))),
              "RewardedAd is already loaded: basic");

    CancellationTokenSource source;
    const auto unwanted = agent->LoadRewardedAd(source.Token(), "unit", "other");
    source.Cancel();
    // The cancellation need not show at once, so frames are run until it does. After that, waiting
    // for "other" gives false instead of hanging.
    ASSERT_TRUE(test::RunFramesUntil([&] { return unwanted.IsCanceled(); }));
    EXPECT_FALSE(test::Await(agent->WaitCompleteLoadAdAsync({}, "other")));
}

TEST_F(AdsTest, AnAdThatIsTooOldIsReplaced) {
    Start();
    test::Await(agent->LoadRewardedAd({}, "unit", "basic"));
    ads->isExpired = true;
    // An expired ad counts as not loaded, so its id can be used again without showing it first.
    EXPECT_FALSE(agent->IsLoadedAd("basic"));
    EXPECT_TRUE(agent->LoadRewardedAd({}, "unit", "basic").IsSucceeded());
}

TEST_F(AdsTest, AnInterstitialAdIsShownOnceAndProvesNothing) {
    Start();
    const auto load = [&] { return test::Await(agent->LoadInterstitialAd({}, "unit", "break")); };
    const auto show = [&](const AdHandlingToken& token, CancellationToken cancellation = {}) {
        return agent->ShowAdAsync(std::move(cancellation), token, {}, {}, listener);
    };
    const auto token = load();
    EXPECT_EQ(MessageOf(test::FailureOf(agent->LoadInterstitialAd({}, "unit", "break"))),
              "InterstitialAd is already loaded: break");
    // The result must hold the empty proof. That differs from holding no value, which is what the
    // second show of the same token gives below.
    EXPECT_EQ(test::Await(show(token)), SSVVerificationData::Empty());
    EXPECT_EQ(listener->heard, "unit Interstitial local closed ");
    EXPECT_TRUE(ads->verifications.empty());
    EXPECT_FALSE(test::Await(show(token)));

    const auto old = load();
    ads->isExpired = true;
    // An ad that expired after loading fails on being shown. The next load() under the same id
    // then succeeds, so the failed show has freed it.
    EXPECT_EQ(TypeNameOf(test::FailureOf(show(old))), "InAppAdvertisingShowException");
    ads->isExpired = false;

    CancellationTokenSource source;
    // Cancelling ends the task of the caller but not the ad. The id is free again only when the ad
    // is over, so the last load() comes after the wait; it would throw if "break" were still
    // taken.
    const auto unwanted = show(load(), source.Token());
    source.Cancel();
    ASSERT_TRUE(test::RunFramesUntil([&] { return unwanted.IsCanceled(); }));
    test::Await(wait::Seconds(4.2f, true));  // the ad itself stays on the screen to its end
    load();
}

TEST_F(AdsTest, NoAdIsAnErrorWithItsCode) {
    Start();
    ads->hasAds = false;
    try {
        Watch();
        // Reached only if Watch did not throw; FAIL leaves the test at once.
        FAIL();
    } catch (const InAppAdvertisingLoadException& error) {
        EXPECT_EQ(error.ErrorCode(), 3);
    }
    ads->hasAds = true;
    // The failed load must not keep "basic" reserved, or this Watch would be refused.
    EXPECT_TRUE(Watch());
    // A token made by hand for an id whose ad has already been shown gives no value, and no
    // exception either.
    EXPECT_FALSE(test::Await(agent->ShowAdAsync({}, AdHandlingToken("basic"), {})));
}

TEST_F(AdsTest, NetworksLearnThePlayersChoicesBeforeTheStart) {
    EXPECT_THROW(agent->SetUserId("player"), InAppAdvertisingInitializeException);
    agent->SetUSPrivacyCompliance(true);
    agent->SetHasUserConsent(true);
    Start();
    EXPECT_THROW(agent->SetHasUserConsent(false), InAppAdvertisingInitializeException);
    // Each network gets the choices in its own form: Pangle takes numbers, and its PAConsent is 0
    // where AppLovin's DoNotSell is true. IronSource takes one choice as text and the other as a
    // truth value. The refused call above must have left all this unchanged.
    EXPECT_EQ(ads->networkOptions, (PropertyMap{{"AppLovin DoNotSell", true},
                                                {"Pangle PAConsent", 0},
                                                {"IronSource do_not_sell", "true"},
                                                {"AppLovin HasUserConsent", true},
                                                {"Pangle GDPRConsent", 1},
                                                {"IronSource Consent", true}}));
}

TEST(AdMobTrackEventExtractInfo, NamesWhoeverServedTheAd) {
    const AdMobTrackEventExtractInfo info{.AdapterClassName = "Local",
                                          .AdSourceName = "Sea",
                                          .AdUnitMapping = {{"a", "1"}, {"b", "2"}},
                                          .LatencyMillis = 7};
    // Fields that were not set keep their label with nothing after it, and the pairs of the
    // mapping are parted by the same comma as the fields.
    EXPECT_EQ(info.ToString(),
              "AdapterClassName: Local, AdSourceName: Sea, AdSourceId: , AdSourceInstanceName: , "
              "AdSourceInstanceId: , AdUnitMapping: a : 1, b : 2, AdError: , LatencyMillis: 7");
}

TEST(SSVCustomData, ReachesTheNetworkAsJson) {
    const SSVCustomData data{{"Clue", "", "id"}, "", "digest"};
    const auto text = SSVCustomDataConverter::ConvertCustomDataString(data);
    // The comparison is by text, so the names and order of the fields count too, and empty fields
    // must be written out rather than left away.
    EXPECT_EQ(TextOf(FromBase64(text)),
              R"({"iaaFrameworkCustomData":{"rewardType":"Clue","rewardId":"","verificationId":"id"},)"
              R"("optionalData":"","verificationDigest":"digest"})");
}

}  // namespace
}  // namespace game::services
