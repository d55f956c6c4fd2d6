/*
 * Runs the resource loader and its manager against a real folder, a prefab template and a provider
 * that fails on demand. The fixture registers these sources, installs a manager subclass as the
 * singleton and pumps frames until a task is done. Requests then pass from the static loader or
 * the manager through the catalogs to a provider, and the tests look at what comes back: sharing
 * and release of assets, language variants, retries, cancellation and scenes. The catalogs and the
 * singleton are global, so each test has to undo its setup.
 */
#include "assets/loader/ResourceLoader.h"

#include <gtest/gtest.h>

#include "assets/catalog/AddressableAssetManagerBridge.h"
#include "platform/content/Asset.h"
#include "platform/content/Catalogs.h"
#include "platform/file/File.h"
#include "platform/locale/Locales.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"
#include "tests/support/TemporaryFolder.h"

namespace game::assets {
namespace {

class Box : public Component {};
const Template<Box> s_box{"Prefabs/Box"};

class TestResourceManager : public ResourceManager {
public:
    using ResourceManager::SetOnRetryableExceptionEvent;

protected:
    Task<Ref<IAddressableAssetManager>> CreateAddressableAssetManager(std::string) override {
        const auto bridge = New<AddressableAssetManagerBridge>();
        co_await bridge->Initialize();
        co_return bridge;
    }
};
const ComponentType<TestResourceManager> s_manager;

// Fails as often as it is told before it gives its text.
class Flaky : public Object, public Implements<IContentLocator, IContentProvider> {
public:
    const std::string& LocatorId() const override { return _id; }
    // An empty list means that this locator does not know the key, so it answers for "flaky" alone
    // and leaves the files to the folder locator.
    std::vector<ContentLocationRef> Locate(const std::string& key, const Type*) const override {
        if (key != "flaky") return {};
        return {std::make_shared<ContentLocation>(
            ContentLocation{key, key, "Flaky", &TypeOf<TextAsset>(), {}, {}})};
    }
    Task<Ref<Object>> Provide(ContentLocationRef, const Type&, std::vector<Ref<Object>>,
                              std::function<void(float)>) override {
        co_await wait::Yield();
        // The count drops on every call, also on one that succeeds, so it tells how many tries
        // were made: 100 before and 93 after means seven. The message sits in the inner exception,
        // so whoever sorts failures by their mark has to look beneath the outer "wrapped".
        if (failures-- > 0) throw IOException("wrapped", std::make_exception_ptr(IOException(message)));
        ++loads;
        co_return New<TextAsset>(Bytes{'x'}, "flaky");
    }
    int failures = 0;
    int loads = 0;
    std::string message;

private:
    std::string _id = "Flaky";
};

class Loading : public testing::Test {
protected:
    void SetUp() override {
        File::WriteAllBytes(_folder / "1.story", BytesOf("plain"));
        File::WriteAllBytes(_folder / "2_en.story", BytesOf("english"));
        _locator = New<FolderLocator>(_folder.Path());
        _flaky = New<Flaky>();
        Catalogs::Add(_locator);
        Catalogs::Add(_flaky);
        Catalogs::SetProvider("Flaky", _flaky);
        // The sources are registered before the manager is set up. The derived type is installed
        // as the singleton of its base, which is what lets Manager() cast the instance back.
        SingletonHelper::SetupDerivedGO<TestResourceManager, ResourceManager>();
        Await(ResourceManager::GetInstance()->SetupAddressable());
    }
    void TearDown() override {
        // The manager goes first, while the catalogs it draws on are still registered.
        ResourceManager::Destroy();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        Catalogs::Remove(*_locator);
        Catalogs::Remove(*_flaky);
        Catalogs::SetProvider("Flaky", nullptr);
    }
    template <class T>
    static T Await(Task<T> task) {
        for (int i = 0; i < 50 && !task.IsCompleted(); ++i) FrameLoop::RunFrame(0.1f);
        return task.GetResult();
    }
    static Ptr<TestResourceManager> Manager() {
        return ResourceManager::GetCastInstance<TestResourceManager>();
    }
    test::TemporaryFolder _folder;
    Ref<FolderLocator> _locator;
    Ref<Flaky> _flaky;
};

TEST_F(Loading, AnAssetStaysAsLongAsSomebodyHoldsIt) {
    auto first = Await(ResourceLoader::GetAsset<TextAsset>("1.story"));
    ASSERT_TRUE(first);
    // This pointer does not keep the asset alive; it turns false once the asset is gone, so it can
    // witness the release.
    const Ptr<TextAsset> asset = first->GetOriginal(HolderCollectionType::NoCollection);
    auto second = first->Clone();
    first->Dispose();
    FrameLoop::RunFrames(3);
    EXPECT_TRUE(asset);
    second.reset();
    // Holding it again before the frame's end keeps it.
    second = Await(ResourceLoader::GetAsset<TextAsset>("1.story"));
    EXPECT_EQ(second->GetOriginal(HolderCollectionType::NoCollection), asset);
    second.reset();
    // With no holder left, two frames are enough for the asset to be released.
    FrameLoop::RunFrames(2);
    EXPECT_FALSE(asset);
}

TEST_F(Loading, AnInstanceKeepsItsAssetAndSoDoItsCopies) {
    const auto box = Await(ResourceLoader::InstantiateAsset("Prefabs/Box"));
    ASSERT_TRUE(box);
    EXPECT_EQ(box->GetComponent<HolderCollectionComponent>()->HolderCollectionCount(), 1);
    const auto copy = ResourceLoader::Instantiate(box->GetComponent<Box>());
    // Only the copy is left after this. If copying did not take a hold of its own, the count below
    // would be 1, from the new request alone.
    DestroyNow(box);
    FrameLoop::RunFrames(3);
    const auto content = Await(ResourceLoader::GetAsset<SceneObject>("Prefabs/Box"));
    EXPECT_EQ(content->Holder()->ReferenceCount(), 2) << "the copy's and this one";
    EXPECT_TRUE(copy);
}

TEST_F(Loading, AnInstanceCanBePlacedInTheWorld) {
    const auto parent = SceneObject::Create("Parent");
    parent->GetTransform()->SetLocalPosition({1, 0, 0});
    const auto content = Await(ResourceLoader::GetAsset<SceneObject>("Prefabs/Box"));
    // The position is meant in the world, not relative to the parent: with the parent at x = 1,
    // the box has to end up at a local x of 4 to stand at 5.
    const auto box = content->Instantiate(Vector3(5, 6, 7), Quaternion(), parent);
    EXPECT_EQ(box->Parent(), parent);
    EXPECT_EQ(box->GetTransform()->Position(), Vector3(5, 6, 7));
}

TEST_F(Loading, ChoosesTheVariantOfTheLanguageAndFallsBack) {
    EXPECT_EQ(Await(ResourceLoader::GetAsset<TextAsset>("1.story"))->FullName(), "1.story");
    if (Locales::Find("en")) Locales::Select("en");
    // Only "2_en.story" exists in the folder, so the plain name must lead to the English variant.
    // "1.story" has no variant and is found under its own name.
    EXPECT_EQ(Await(ResourceLoader::GetAsset<TextAsset>("2.story"))->FullName(), "2_en.story");
    // An unknown or empty address gives an empty result and does not throw.
    EXPECT_FALSE(Await(ResourceLoader::GetAsset<TextAsset>("3.story")));
    EXPECT_FALSE(Await(ResourceLoader::GetAsset<TextAsset>("")));
}

TEST_F(Loading, AsksBeforeItRetriesAfterANetworkFailure) {
    _flaky->failures = 2;
    _flaky->message = std::string(c_bundleNetworkMark) + " no route";
    std::vector<int> asked;
    Manager()->SetOnRetryableExceptionEvent(
        [&](ResourceManagementExceptionInfo info, int retryCount) -> Task<bool> {
            asked.push_back(retryCount);
            co_return info.Values[0] == "flaky";
        });
    EXPECT_TRUE(Await(Manager()->GetAsset<TextAsset>("flaky")).Value);
    // Two failures lead to two questions, counted from 0, and the third try succeeds.
    EXPECT_EQ(asked, (std::vector<int>{0, 1}));

    _flaky->failures = 1;
    Manager()->SetOnRetryableExceptionEvent(nullptr);
    // Lets the asset of the first half go, so that the next request has to load again and meets
    // the new failure.
    FrameLoop::RunFrames(2);
    // With nobody to ask, the network failure is not retried. It comes back as a result type and
    // not as an exception.
    const auto declined = Await(Manager()->GetAsset<TextAsset>("flaky"));
    EXPECT_EQ(declined.Type, ResourceManagementResultType::Failed_Exception);
    EXPECT_FALSE(Manager()->IsLoading());
}

TEST_F(Loading, AQuestionIsAnsweredAlsoWhenItsAskerWasReplaced) {
    _flaky->failures = 1;
    _flaky->message = std::string(c_bundleNetworkMark) + " no route";
    const CompletionSource<bool> answer;
    bool isAsked = false;
    Manager()->SetOnRetryableExceptionEvent(
        [&isAsked, answer](ResourceManagementExceptionInfo, int) -> Task<bool> {
            isAsked = true;
            // A coroutine lambda reads its captures from the closure and not from its own frame.
            // The second await therefore touches the captured answer after the handler was
            // replaced, which works only if the closure is kept until the question is answered.
            co_await answer.Task();
            co_return co_await answer.Task();
        });
    const auto pending = Manager()->GetAsset<TextAsset>("flaky");
    for (int i = 0; i < 10 && !isAsked; ++i) FrameLoop::RunFrame(0.1f);
    ASSERT_TRUE(isAsked);
    Manager()->SetOnRetryableExceptionEvent(nullptr);
    answer.TrySetResult(true);
    EXPECT_TRUE(Await(pending).Value);
}

TEST_F(Loading, GivesACatalogSevenTriesAndAnythingElseOne) {
    _flaky->failures = 100;
    _flaky->message = std::string(c_catalogTextMark) + " broken";
    EXPECT_THROW(Await(Manager()->GetAsset<TextAsset>("flaky")), CatalogLoadException);
    // 100 - 7 = 93: the catalog mark earns seven tries, without anybody being asked. The unmarked
    // "disk" failure below takes one, which leaves 92.
    EXPECT_EQ(_flaky->failures, 93);
    _flaky->message = "disk";
    EXPECT_THROW(Await(Manager()->GetAsset<TextAsset>("flaky")), IOException);
    EXPECT_EQ(_flaky->failures, 92);
}

TEST_F(Loading, RequestsForOneAddressShareItsLoad) {
    auto a = Manager()->GetAsset<TextAsset>("flaky");
    // The spaces around the address do not count, so this joins the load that is already running.
    auto b = Manager()->GetAsset<TextAsset>(" flaky ");
    EXPECT_EQ(Await(a).Value->Holder()->Location(), Await(b).Value->Holder()->Location());
    EXPECT_EQ(_flaky->loads, 1);
}

TEST_F(Loading, ARequestThatWasCancelledHearsNoMoreOfItsLoad) {
    std::vector<float> reports;
    const CancellationTokenSource cancelled;
    auto request = Manager()->GetAsset<TextAsset>(
        "flaky", [&](float fraction) { reports.push_back(fraction); }, cancelled.Token());
    cancelled.Cancel();
    EXPECT_TRUE(Await(Manager()->GetAsset<TextAsset>("flaky")).Value);
    EXPECT_EQ(_flaky->loads, 1);
    // The single 0 was reported by the request itself, before Cancel. The shared load goes on for
    // the second request, but its later reports no longer reach this listener.
    EXPECT_EQ(reports, std::vector<float>{0});
}

TEST_F(Loading, AListenerMayEndTheManager) {
    // Keeps the asset loaded, so the next request is for something already present when its
    // listener destroys the manager in the middle of the call.
    const auto held = Await(Manager()->GetAsset<TextAsset>("1.story"));
    const auto again =
        Manager()->GetAsset<TextAsset>("1.story", [&](float) { DestroyNow(Manager()->GetSceneObject()); });
    FrameLoop::RunFrames(3);
    EXPECT_TRUE(again.IsCompleted());
}

TEST_F(Loading, BuiltInScenesHaveNoHandle) {
    EngineScene::AddBuilder([](const std::string& name, EngineScene&) { return name == "Scenes/Cave"; });
    EXPECT_FALSE(Await(ResourceLoader::LoadScene("Scenes/Cave", LoadSceneMode::Additive)));
    // The scene is found by the last part of its path. As it has no handle, it can be unloaded
    // only by passing the scene itself, as the two calls below show.
    const auto cave = EngineScene::FindByName("Cave");
    ASSERT_TRUE(cave);
    EXPECT_FALSE(Await(ResourceLoader::UnloadScene(nullptr)));
    EXPECT_TRUE(Await(ResourceLoader::UnloadScene(nullptr, cave)));
    EXPECT_FALSE(cave);
}

TEST_F(Loading, ALoadEndsWithTheManager) {
    const auto info = Manager()->CreatePreDownloadInfo({"preload"});
    EXPECT_EQ(info.Value.TotalSizeText, "1.0MB");
    auto pending = Manager()->GetAsset<TextAsset>("flaky");
    DestroyNow(Manager()->GetSceneObject());
    FrameLoop::RunFrames(3);
    // Destroying the manager cancels a request under way. The instance used next has not been
    // through SetupAddressable, so it answers with a failure type instead of loading.
    EXPECT_TRUE(pending.IsCanceled());
    EXPECT_TRUE(Await(ResourceManager::GetInstance()->GetAsset<TextAsset>("1.story")).Type ==
                ResourceManagementResultType::Failed_InvalidAddressable);
}

}  // namespace
}  // namespace game::assets
