/*
 * Checks that a purchase survives refusals, lost answers, restarts and a damaged file, and is
 * granted once. Each test builds one or more Run objects, which stand for successive starts of the
 * program: a Run sets up and initializes an IAPManager over its own LocalStore, while the
 * GameServer and the folder with the store's file outlive it. Tests steer both sides through
 * public fields, the store's outcome and the server's isSilent and isBroken. They then read what
 * the server granted, what was restored and how often it was asked.
 */
#include <gtest/gtest.h>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/ProgressionRows.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/task/Waits.h"
#include "services/billing/IAPManager.h"
#include "services/billing/LocalStore.h"
#include "tests/services/support/RecordedServices.h"

namespace game::services {
namespace {

// The game's server: it grants each receipt once.
class GameServer final : public Object,
                         public Implements<IIssuePurchaseAllowanceAPI, IPurchaseExecuteAPI,
                                           IInAppPurchaseRestoreDelegate, IInAppPurchaseDeferredDelegate> {
public:
    Task<StoreAllowance> Execute(CancellationToken, std::string productId,
                                 std::string productSubId) override {
        co_return StoreAllowance{productId, productSubId};
    }
    Task<ExecuteResult> Execute(CancellationToken token, IAPStoreReceipt receipt, bool isDeferred) override {
        // Thrown before the count goes up, so a deferred request leaves asked as it was.
        if (isDeferred) throw OperationCanceledException("Deferred purchases come with the next start");
        // Counted before the wait and the failure below, so a test can see that a request arrived
        // although no answer comes.
        ++asked;
        if (isSilent) co_await wait::Canceled(token);
        if (isBroken) throw IOException("The server is down");
        // insert tells whether the receipt is new; one that was granted before raises the
        // duplicate exception. The broken case throws earlier, so its receipt stays ungranted and
        // can be sent again.
        if (!granted.insert(receipt.Receipt).second) throw IAPServerDuplicatePurchaseException(nullptr);
        co_return ExecuteResult{"sub", nullptr};
    }
    void OnRestored(const IAPPurchaseResult& result) override {
        restored.push_back(result.Product.ProductId);
    }
    void OnPurchased(const IAPPurchaseResult&) override {}

    bool isSilent = false;
    bool isBroken = false;
    int asked = 0;
    std::set<std::string> granted;
    std::vector<std::string> restored;
};

class Module final : public Object, public Implements<IProviderPurchasingModule> {
public:
    Ref<IStore> BuildPurchasingModule() override { return store; }
    // Public, so that a test can change the store's behaviour after the manager has been built on
    // it.
    Ref<LocalStore> store = New<LocalStore>();
};

class BillingTest : public testing::Test {
protected:
    // One run of the program. The store's file stays for the next one.
    struct Run {
        explicit Run(const Ref<GameServer>& server, std::vector<std::string> ids = {"shards", "pass"}) {
            // The one server object fills all four roles, and Setup has to come before Initialize,
            // which fails without it.
            manager->Setup(server, server, server, server);
            // Outcome turns a failed start into a value: start is null when Initialize succeeded
            // and holds the exception otherwise, so a test can examine a failed start without the
            // constructor throwing.
            start = test::Await(wait::Outcome(manager->Initialize({}, std::move(ids))));
        }
        ~Run() {
            manager->Dispose();
            FrameLoop::RunFrames(2);  // what waits hears of it
        }
        Task<IAPPurchaseResult> Buy(CancellationToken token = {}) {
            // Buys the first product on the manager's list, which is "shards" with the default
            // ids.
            return manager->IssuePurchaseAllowanceAndExecutePurchase(token, manager->GetProducts().at(0),
                                                                     "sub");
        }
        // Declared before the manager, whose initializer takes it; members are built in this
        // order.
        Ref<Module> module = New<Module>();
        Ref<IAPManager> manager = New<IAPManager>(module);
        std::exception_ptr start;
    };

    BillingTest() {
        data::Master<data::StoreProductMasterData>().SetAll(
            {{.Id = "1", .ProductIdAndroid = "shards"}, {.Id = "2", .ProductIdAndroid = "pass"}});
    }
    // The master tables are static, so they are dropped here to keep them from reaching the next
    // test.
    ~BillingTest() override { data::MasterDataManager::Destroy(); }

    test::OwnFolders folders;
    Ref<GameServer> server = New<GameServer>();
};

TEST_F(BillingTest, APurchaseIsGrantedAndThenClosedAtTheStore) {
    Run run(server);
    EXPECT_EQ(run.manager->GetProducts().at(0).RawPriceString, "¥160");
    EXPECT_EQ(test::Await(run.Buy()).ExecuteResult.ProductSubId, "sub");
    EXPECT_EQ(server->granted.size(), 1u);
    EXPECT_TRUE(run.module->store->OpenPurchases().empty());
    EXPECT_EQ(MessageOf(test::FailureOf(run.manager->IssuePurchaseAllowanceAndExecutePurchase(
                  {}, {.ProductId = "unknown"}, "sub"))),
              "no match product");
}

TEST_F(BillingTest, APurchaseThatTheServerNeverAnsweredIsGrantedOnceAtTheNextStart) {
    server->isSilent = true;
    {
        Run killed(server);
        // Not awaited, because the silent server gives no answer. The frames below carry the
        // purchase as far as the server, and the end of the scope then closes the run with the
        // request still open.
        killed.Buy().Forget();
        ASSERT_TRUE(test::RunFramesUntil([&] { return server->asked == 1; }));
    }
    server->isSilent = false;
    server->isBroken = true;
    Run broken(server);
    // The open purchase is tried again during the start. The broken server refuses before it notes
    // the receipt, so the purchase stays open for the next run.
    EXPECT_EQ(MessageOf(broken.start), "Restore Failed: shards");
    server->isBroken = false;
    Run next(server);
    EXPECT_EQ(next.start, nullptr);
    EXPECT_EQ(server->restored, std::vector<std::string>{"shards"});
    // The run before closed the purchase, so this start finds nothing to restore and both counts
    // stay at 1.
    Run last(server);
    EXPECT_EQ(server->restored.size(), 1u);
    EXPECT_EQ(server->granted.size(), 1u);
}

TEST_F(BillingTest, AnOpenPurchaseOfWhatIsNoLongerSoldWaitsUntilItIs) {
    server->isSilent = true;
    {
        Run killed(server);
        killed.Buy().Forget();
        ASSERT_TRUE(test::RunFramesUntil([&] { return server->asked == 1; }));
    }
    server->isSilent = false;
    {
        std::string trouble;
        // The handler holds a reference to the local string, so it has to be removed before this
        // scope ends.
        SetUnobservedFailureHandler([&](std::exception_ptr error) { trouble = MessageOf(error); });
        // Only "pass" is sold here while "shards" is still open. That must neither fail the start
        // nor raise a background failure; the run after it sells both and restores "shards".
        Run without(server, {"pass"});
        FrameLoop::RunFrames(3);
        SetUnobservedFailureHandler(nullptr);
        EXPECT_EQ(trouble, "");
        EXPECT_EQ(without.start, nullptr);
    }
    Run again(server);
    EXPECT_EQ(server->restored, std::vector<std::string>{"shards"});
}

TEST_F(BillingTest, TheShopOpensAlthoughTheStoresFileIsDamaged) {
    // Half a JSON array, written before the Run so that its store meets the damage.
    File::WriteAllBytes(Path::Combine(Folders::PersistentData(), "store-purchases.json"), BytesOf("[{"));
    Run run(server);
    EXPECT_EQ(run.start, nullptr);
    EXPECT_NO_THROW(test::Await(run.Buy()));
}

TEST_F(BillingTest, WhatWasCancelledCanBeBoughtAtOnce) {
    Run run(server);
    auto& store = *run.module->store;
    store.outcome = StoreOutcome::Refused;
    try {
        test::Await(run.Buy());
        // Reached only if the purchase did not throw.
        FAIL();
    } catch (const IAPStorePurchaseException& error) {
        EXPECT_EQ(error.Reason, IAPStorePurchaseExceptionReason::UserCancelled);
    }

    // The buyer leaves, and only then the store says that the payment failed.
    store.outcome = StoreOutcome::Late;
    CancellationTokenSource leaving;
    const auto left = run.Buy(leaving.Token());
    FrameLoop::RunFrames(5);
    leaving.Cancel();
    ASSERT_TRUE(test::RunFramesUntil([&] { return left.IsCanceled(); }));
    // The answer comes for a purchase that was already cancelled. It must not be taken for the
    // answer to the next purchase of the same product, which succeeds below.
    store.Answer("shards", StoreOutcome::Refused);
    FrameLoop::RunFrames(3);

    store.outcome = StoreOutcome::Bought;
    EXPECT_NO_THROW(test::Await(run.Buy()));
    EXPECT_EQ(server->granted.size(), 1u);
}

TEST_F(BillingTest, ADeferredPurchaseIsGrantedOnceWhenItIsPaid) {
    {
        Run run(server);
        run.module->store->outcome = StoreOutcome::Deferred;
        EXPECT_EQ(TypeNameOf(test::FailureOf(run.Buy())), "IAPStoreDeferredPurchaseException");
        EXPECT_TRUE(run.manager->IsPurchasedProductDeferred("shards"));
        run.module->store->Answer("shards");  // somebody else has paid
        FrameLoop::RunFrames(5);
        // Payment alone does not count as a request in this run; the next start restores the
        // purchase and asks the server once.
        EXPECT_EQ(server->asked, 0);
    }
    Run next(server);
    EXPECT_EQ(server->restored, std::vector<std::string>{"shards"});
    EXPECT_EQ(server->asked, 1);
}

// Covers three separate failures: Initialize without Setup, use after Dispose, and a store that
// refuses to initialize.
TEST_F(BillingTest, SaysWhyItIsOfNoUse) {
    const auto manager = New<IAPManager>(New<Module>());
    EXPECT_EQ(MessageOf(test::FailureOf(manager->Initialize({}, {}))), "IAPManager is not setup");
    manager->Dispose();
    EXPECT_THROW(manager->GetProducts(), InvalidOperationException);

    const auto module = New<Module>();
    module->store->failsToInitialize = InitializationFailureReason::NoProductsAvailable;
    const auto closed = New<IAPManager>(module);
    closed->Setup(server, server, server, server);
    EXPECT_EQ(TypeNameOf(test::FailureOf(closed->Initialize({}, {}))), "IAPStoreInitializeException");
}

}  // namespace
}  // namespace game::services
