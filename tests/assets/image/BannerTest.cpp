/*
 * Follows a banner from a local web server through the disk cache and the shared memory cache to
 * the image that shows it. The host builds pictures from the path of the request and adds caching
 * headers by words in it, while two counters tell how often it was asked and how often it answered
 * that nothing changed. Frames run between release and reload, since released pictures leave
 * memory with a delay. Later tests put loader components on scene objects and check which of
 * several overlapping loads ends up on screen and who is told.
 */
#include <gtest/gtest.h>

#include "assets/image/BannerLoader.h"
#include "assets/image/SpriteLoader.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/file/Preferences.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Layout.h"
#include "server/host/HttpHost.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"

namespace game::assets {
namespace {

using ::test::Await;
using ::test::RunFramesUntil;

const Template<NoImageComponent> s_noImageTemplate{"Prefabs/NoImage"};

class Indicator final : public Component {};
const Template<Indicator> s_indicatorTemplate{"Prefabs/Indicator"};

// Long enough for a second load, a cancel or a Clear to come in before the answer does.
constexpr std::chrono::milliseconds c_slowAnswer(200);

class Banners : public testing::Test {
protected:
    void SetUp() override {
        _manager = SceneObject::Create("Banners")->AddComponent<BannerManager>();
        _manager->Initialize(_host.Url(), _host.Url("/shots"));
    }
    void TearDown() override {
        EngineScene::EndAll();
        FrameLoop::RunFrames(2);
        FrameLoop::EndAllWaits();
    }
    std::string FailureOf(Task<AssetReferenceRef> task) {
        return MessageOf(Await(wait::Outcome(wait::WithoutResult(std::move(task)))));
    }
    static bool IsAskedFor(const AssetReferenceRef& reference) {
        return reference->Value<Texture>() != nullptr;
    }

    // The cache and the data folder both lie here, so a test starts with nothing stored by
    // another. It is declared first, as the two variables take its path.
    const ::test::TemporaryFolder _cache;
    const ::test::Environment _cacheFolder{"GAME_CACHE_FOLDER", _cache.Path()};
    const ::test::Environment _dataFolder{"GAME_DATA_FOLDER", _cache.Path()};
    // Atomic because the host answers on threads of its own.
    std::atomic<int> _requests = 0, _unchanged = 0;
    server::HttpHost _host{[this](httplib::Server& http) {
        http.Get("/slow", [this](const auto&, auto& response) {
            _host.Pause(c_slowAnswer);
            response.status = 404;
        });
        // "/WIDTHxHEIGHT/HEADERS.png", with the headers that a host may send.
        http.Get("(?:/shots)?/(\\d+)x(\\d+)/(.*)\\.png", [this](const auto& request, auto& response) {
            ++_requests;
            const auto what = request.matches[3].str();
            // Words are looked for anywhere in the name, so tag-fresh gets both the ETag and the
            // max-age.
            const auto has = [&](const char* part) { return what.find(part) != std::string::npos; };
            if (has("tag")) response.set_header("ETag", "\"1\"");
            if (has("broken")) response.headers.emplace("ETag", "\"a\x01\"");
            if (has("fresh")) response.set_header("Cache-Control", "max-age=60");
            if (has("secret")) response.set_header("Cache-Control", "no-store, max-age=60");
            if (has("odd")) response.set_header("Age", "old");
            if (has("slow")) _host.Pause(c_slowAnswer);
            // The client has a stored copy and asks whether it still holds. A 304 has no body, so
            // the picture must then come from the disk.
            if (request.get_header_value("If-None-Match") == "\"1\"") {
                ++_unchanged;
                response.status = 304;
                return;
            }
            const Bitmap picture(std::stoi(request.matches[1]), std::stoi(request.matches[2]), Color::White);
            const auto file = picture.ToPng();
            response.set_content(std::string(file.begin(), file.end()), "image/png");
        });
    }};
    Ptr<BannerManager> _manager;
};

TEST_F(Banners, HostsSayWhatIsUsedAgain) {
    // The tag case asks three times, and the second and third answers are 304. With tag-fresh no
    // question is needed for 60 seconds. no-store beats the max-age beside it, and an Age that is
    // no number or a broken ETag keeps the answer from being used again, even with a good tag or a
    // max-age.
    const std::tuple<const char*, int, int> cases[] = {
        // path, requests for three loads, unchanged answers among them
        {"1x1/plain.png", 3, 0},      {"1x1/tag.png", 3, 2},     {"1x1/tag-fresh.png", 1, 0},
        {"1x1/tag-secret.png", 3, 0}, {"1x1/tag-odd.png", 3, 0}, {"1x1/broken-fresh.png", 3, 0},
    };
    for (const auto& [path, requests, unchanged] : cases) {
        _requests = _unchanged = 0;
        for (int i = 0; i < 3; ++i) {
            AssetHolder holder(Await(_manager->GetBanner({}, path, nullptr)));
            EXPECT_EQ(Cast<Texture>(holder.Value())->Width(), 1) << path;
            holder.Dispose();
            // Lets the released picture leave memory, so that the next load has to turn to the
            // disk cache.
            FrameLoop::RunFrames(2);
        }
        EXPECT_EQ(_requests, requests) << path;
        EXPECT_EQ(_unchanged, unchanged) << path;
    }
}

TEST_F(Banners, AStoredBodyThatIsGoneIsFetchedAgain) {
    AssetHolder(Await(_manager->GetBanner({}, "1x1/tag.png", nullptr))).Dispose();
    FrameLoop::RunFrames(2);
    // Deletes the bodies but leaves what was noted about them, so the next load still sends the
    // tag, hears 304 and then finds nothing to show.
    for (const auto& path : Directory::GetFiles(_cache.Path(), "*.data", true)) File::Delete(path);
    EXPECT_TRUE(Await(_manager->GetBanner({}, "1x1/tag.png", nullptr)));
    EXPECT_EQ(_requests, 3) << "the first, the one that heard of no change, and the one for the new body";
}

TEST_F(Banners, OneLoadServesAllWhoAsk) {
    std::vector<float> first, second;
    const CancellationTokenSource cancelled;
    auto a = _manager->GetBanner(cancelled.Token(), "2x1/slow.png",
                                 [&](float fraction) { first.push_back(fraction); });
    // The second caller has another base address, /shots, but the same path, and joins the first
    // load: loads are shared by path.
    auto b = _manager->GetDungeonScreenshot({}, "2x1/slow.png",
                                            [&](float fraction) { second.push_back(fraction); });
    cancelled.Cancel();
    const auto reference = Await(b);
    EXPECT_TRUE(a.IsCanceled());
    EXPECT_EQ(_requests, 1);
    EXPECT_EQ(second.back(), 1);
    EXPECT_EQ(reference->Value<Texture>()->name, "2x1/slow.png");
    // Given back and taken again within a frame it stays; else it goes.
    reference->Retain();
    // The count falls to 0 and rises again before a frame has run. The last Release below is not
    // taken back, so two frames later the picture is gone.
    reference->Release();
    reference->Retain();
    FrameLoop::RunFrames(2);
    EXPECT_TRUE(_manager->IsInMemoryCached("2x1/slow.png"));
    reference->Release();
    FrameLoop::RunFrames(2);
    EXPECT_FALSE(_manager->IsInMemoryCached("2x1/slow.png"));
}

TEST_F(Banners, FailuresReachTheCallerAndNoFileIsOpened) {
    EXPECT_EQ(FailureOf(_manager->GetBanner({}, "missing", nullptr)), "HTTP/1.1 404 Not Found");
    EXPECT_NE(FailureOf(_manager->GetBanner({}, "/etc/hostname", nullptr)), "");
    _manager->Initialize("", "");
    EXPECT_EQ(FailureOf(_manager->GetBanner({}, "a", nullptr)), "banner manager not initialized.");
    _manager->Dispose();
    EXPECT_FALSE(Await(_manager->GetBanner({}, "a", nullptr)));
}

TEST_F(Banners, TheDiskIsTrimmedOnceADay) {
    HttpCaching caching;
    caching.Initialize("group");
    const auto info = HttpCacheInfo::Create();
    const auto store = [&](const std::string& url) {
        // 6 << 20 is 6 MiB: two bodies make 12, three make 18, which is over the limit, and the
        // oldest goes first.
        Await(caching.WriteContentsAsync(url, Bytes(6 << 20), info, {}));
        // Keeps the times of the stored entries apart, as the trimming goes by age.
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    };
    store("old");
    store("middle");
    caching.Cleanup();
    EXPECT_FALSE(caching.LoadInfo("old").IsInvalid()) << "12 MiB are few enough";
    store("new");
    caching.Cleanup();
    EXPECT_TRUE(caching.LoadInfo("old").IsInvalid());
    EXPECT_FALSE(caching.LoadInfo("new").IsInvalid());

    const auto key = "BannerManager/LastCacheCleanupAt";
    // More than a day ago, so Initialize has to clean up and note a new time.
    const auto yesterday = ToText(DateTimeOffset::Now().AddHours(-25), "O");
    Preferences::Set(key, yesterday);
    _manager->Initialize(_host.Url(), "");
    EXPECT_NE(Preferences::Get(key), yesterday);
    HttpCaching::ClearAllCache();
    EXPECT_TRUE(caching.LoadInfo("new").IsInvalid());
}

TEST(HttpCacheInfo, ReadsBackWhatItWroteAndNothingElse) {
    HttpCacheInfo info = HttpCacheInfo::Create();
    info.etag = "W/\"a\"";
    info.maxAge = 60;
    info.noCache = true;
    const auto text = info.Serialize();
    EXPECT_EQ(HttpCacheInfo::Deserialize(text).Serialize(), text);
    // In turn: nothing at all, the first two characters cut off, the text from its last line break
    // on cut off, and a digit put in front.
    for (const auto& broken : {std::string(), text.substr(2), text.substr(0, text.rfind('\n')), "2" + text}) {
        EXPECT_TRUE(HttpCacheInfo::Deserialize(broken).IsInvalid()) << broken;
    }
}

TEST_F(Banners, ALoaderShowsTheBannerOrAPlaceholder) {
    const auto object = SceneObject::Create("Picture");
    const auto image = object->AddComponent<RawImage>();
    const auto loader = object->AddComponent<BannerLoader>();
    const auto placeholder = New<DefaultNoImageComponentProvider>("Prefabs/NoImage");
    const auto pool = New<LoadingIndicatorPool>(New<LoadingIndicatorProvider>("Prefabs/Indicator"),
                                                SceneObject::Create("Idle"));
    loader->Inject(_manager, placeholder, pool);
    std::string calls;
    const auto load = [&](const char* path, ImageTransitionStrategy strategy) {
        // A load that ends adds one sign to calls, + for success and - for failure. The wait below
        // ends when the text has grown, then three more frames let the transition finish.
        const auto before = calls.size();
        loader->LoadBanner(
            path, strategy, [&] { calls += "+"; }, [&] { calls += "-"; });
        if (strategy == ImageTransitionStrategy::LoadingIndicator) {
            EXPECT_TRUE(object->FindDeep("Indicator"));
        }
        RunFramesUntil([&] { return calls.size() > before; });
        FrameLoop::RunFrames(3);
    };
    load("4x2/slow.png", ImageTransitionStrategy::LoadingIndicator);
    EXPECT_FALSE(object->FindDeep("Indicator"));
    EXPECT_TRUE(image->IsEnabled());
    EXPECT_EQ(image->GetTexture()->Width(), 4);
    load("4x2/slow.png", ImageTransitionStrategy::Default);
    // The loader still holds the picture, so the second load is served from memory.
    EXPECT_EQ(_requests, 1);

    // The old texture is taken off and a NoImage object appears under the picture, which the next
    // good load switches off again.
    load("missing", ImageTransitionStrategy::DisableAndFade);
    EXPECT_FALSE(image->GetTexture());
    const auto shown = object->GetComponentInChildren<NoImageComponent>();
    EXPECT_TRUE(shown);
    load("3x3/b.png", ImageTransitionStrategy::DisableAndFade);
    EXPECT_FALSE(shown->GetSceneObject()->IsActiveSelf());
    EXPECT_FLOAT_EQ(image->Alpha(), 1);
    EXPECT_FALSE(_manager->IsInMemoryCached("4x2/slow.png"));
    EXPECT_EQ(calls, "++-+");

    loader->LoadBanner("5x5/slow.png", ImageTransitionStrategy::Default, nullptr, [&] { calls += "-"; });
    // Clear counts as a failure for the load it stops, so calls goes from 4 signs to 5.
    loader->Clear();
    RunFramesUntil([&] { return calls.size() == 5; });
    EXPECT_FALSE(image->IsEnabled());
    FrameLoop::RunFrames(2);
    EXPECT_FALSE(_manager->IsInMemoryCached("3x3/b.png")) << "nobody shows it any more";

    _manager->Dispose();
    load("6x6/d.png", ImageTransitionStrategy::Default);
    EXPECT_EQ(calls, "++-+--");
}

TEST_F(Banners, ALoaderShowsTheBannerThatWasAskedForLast) {
    const auto image = SceneObject::Create("Picture")->AddComponent<RawImage>();
    const auto loader = image->GetSceneObject()->AddComponent<BannerLoader>();
    loader->Inject(_manager);
    int ended = 0;
    const auto load = [&](const char* path) {
        loader->LoadBanner(
            path, ImageTransitionStrategy::DisableAndFade, [&] { ++ended; }, [&] { ++ended; });
    };
    // The slow load is overtaken by the fast one. Both have to report an end, hence the 2, and
    // neither the late picture nor the late 404 may replace what is shown.
    for (const char* slow : {"2x2/slow.png", "slow"}) {  // the second one fails
        load(slow);
        load("3x3/fast.png");
        RunFramesUntil([&] { return ended == 2; });
        FrameLoop::RunFrames(3);
        EXPECT_TRUE(image->IsEnabled());
        EXPECT_EQ(image->GetTexture()->name, "3x3/fast.png");
        EXPECT_FALSE(_manager->IsInMemoryCached(slow));
        ended = 0;
        loader->Clear();
    }
}

TEST_F(Banners, WhoeverHearsOfAClearedLoadMayShowAnother) {
    // Keeps the picture in memory, so the load in the callback needs no request and three frames
    // are enough.
    const AssetHolder known(Await(_manager->GetBanner({}, "3x3/known.png", nullptr)));
    const auto image = SceneObject::Create("Picture")->AddComponent<RawImage>();
    const auto loader = image->GetSceneObject()->AddComponent<BannerLoader>();
    loader->Inject(_manager);
    // The callback for the cleared load starts a new one on the same loader; the Clear below must
    // not wipe that one as well.
    loader->LoadBanner("2x2/slow.png", ImageTransitionStrategy::Default, nullptr,
                       [&] { loader->LoadBanner("3x3/known.png"); });
    loader->Clear();
    FrameLoop::RunFrames(3);
    ASSERT_TRUE(image->GetTexture());
    EXPECT_EQ(image->GetTexture()->name, "3x3/known.png");
}

// Sprites whose load takes a frame.
class SlowSprites final : public Object, public Implements<IAssetSource, IAssetCacheManagement> {
public:
    bool IsLoaded(const std::string&) const override { return false; }
    Task<AssetReferenceRef> GetAsset(const Type&, const std::string& address, LoadProgress,
                                     CancellationToken) override {
        return Load(address);
    }
    void OnReferenceChange(const AssetReferenceRef& reference) override {
        counts[reference->Location()] = reference->ReferenceCount();
    }
    std::map<std::string, int> counts;

private:
    // Takes the address by value: the coroutine goes on after Yield, when the caller's string may
    // be gone.
    Task<AssetReferenceRef> Load(std::string address) {
        co_await wait::Yield();
        co_return std::make_shared<AssetReference>(address, New<Sprite>(New<Texture>(Bitmap(1, 1)), address),
                                                   this);
    }
};

TEST_F(Banners, ASpriteLoaderShowsTheLastOneThatWasAskedFor) {
    const auto object = SceneObject::Create("Icon");
    const auto image = object->AddComponent<Image>();
    const auto loader = object->AddComponent<SpriteLoader>();
    const auto sprites = New<SlowSprites>();
    loader->Inject(sprites);
    EXPECT_FALSE(image->IsEnabled());
    loader->Load("a");
    loader->Load("b");
    FrameLoop::RunFrames(6);
    EXPECT_EQ(image->GetSprite()->name, "b");
    EXPECT_TRUE(image->IsEnabled());
    // b is the one still held; a ended at 0, so the overtaken sprite was given back. Destroying
    // the object gives b back too.
    EXPECT_EQ(sprites->counts, (std::map<std::string, int>{{"a", 0}, {"b", 1}}));
    DestroyNow(object);
    EXPECT_EQ(sprites->counts["b"], 0);
}

}  // namespace
}  // namespace game::assets
