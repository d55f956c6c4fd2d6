/*
 * Plays a player's machine against a local content host and checks that the content ends up whole,
 * whatever happens to downloads, catalogs or cached files. Start makes a manager and loads the
 * host's catalog; after that a test downloads the bundles under the "preload" key or asks for
 * single assets. Start first disposes of the manager before it, so a second call stands for a
 * restart of the game over the same cache folder. ExpectWhole is such a restart with a full
 * download, and shows that the game recovers without help.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "assets/catalog/AddressableAssetManagerBridge.h"
#include "assets/catalog/Compression.h"
#include "assets/catalog/CustomCaching.h"
#include "assets/catalog/LimitedFileStream.h"
#include "assets/loader/ResourceManager.h"
#include "platform/camera/Renderer.h"
#include "platform/content/Asset.h"
#include "platform/content/ContentFiles.h"
#include "platform/draw/Sprite.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/web/Reachability.h"
#include "tests/assets/catalog/ContentHost.h"
#include "tests/support/FullDisk.h"

namespace game::assets::test {
namespace {

using ::test::Environment;
using ::test::FullDisk;
using ::test::TemporaryFolder;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// The numbers wrap around at 32 bits and look random, but are the same in each run. Their digits
// pack badly, which keeps the story bundle large enough to be cut off at 500 bytes or changed 1000
// bytes before its end.
const std::string c_long = [] {
    std::string text;
    for (uint32_t i = 1; text.size() < 200'000; i = i * 1'664'525 + 1'013'904'223) text += std::to_string(i);
    return text;
}();

class Lantern : public Component {};
const Template<Lantern> s_lantern{"Prefabs/Lantern"};

class Stove : public Component {};
const Template<Stove> s_stove{"Widgets/Stove"};
// The field has the type Stove, whose template above is "Widgets/Stove". A layout that fills
// "stove" therefore needs that file without naming it.
class Galley : public Component {
    Serialized<Stove> _stove{"stove"};
};
const Template<Galley> s_galley{"Prefabs/Galley"};

// A player's machine with its cached content, and a host with the release of a content folder.
class Delivery : public testing::Test {
protected:
    void SetUp() override {
        // The entry "/" puts the whole folder under the key "preload". Each folder becomes a
        // bundle of its own, and the files at the top go into one called "content".
        Write("preload.json", R"(["/"])");
        Write("story/1.story", "Once");
        Write("story/2.story", c_long);
        Write("Prefabs/Lantern.json", R"({"image": "images/lamp.txt"})");
        Write("images/lamp.txt", "light");
        _host.Publish(_content.Path());
    }
    // The manager goes first, while the things it works with are still there. The forced network
    // state, the scene, the waits and the catalogs belong to the whole process and would reach
    // into the next test.
    void TearDown() override {
        End();
        ForceNetworkReachability(std::nullopt);
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        for (const auto& locator : std::vector(Catalogs::Locators())) Catalogs::Remove(*locator);
    }

    void Write(const std::string& path, const std::string& text) {
        Directory::Create(std::string(Path::Folder(_content / path)));
        File::WriteAllBytes(_content / path, BytesOf(text));
    }
    // A start of the game, up to the point where its catalog is there.
    void Start() {
        End();
        _manager = New<AddressableAssetManagerBridge>();
        Await(_manager->Initialize());
        Await(_manager->UpdateMainContentCatalog(_host.Url(), "catalog_1.data", {}));
        // Drops the requests for the catalog itself, so that a test sees only what is asked for
        // after the start.
        _host.TakeRequests();
    }
    void End() {
        // The member is emptied before Dispose, so a second End finds no manager. The frames after
        // it let tasks that are ending run out.
        if (const auto manager = std::exchange(_manager, nullptr)) manager->Dispose();
        FrameLoop::RunFrames(3);
    }
    // The bytes under "preload" that the cache does not have yet; 0 when all of it is there.
    int64_t Missing() { return _manager->GetAssetDownloadSize({"preload"}); }
    void DownloadAll(DownloadProgress progress = nullptr) {
        Await(_manager->DownloadAssetDependencies({"preload"}, std::move(progress), {}, 0));
    }
    std::string TextAt(const std::string& address) {
        // An address that leads to no asset gives "none", while a failed download comes out as an
        // exception. The tests rely on telling the two apart.
        const auto loaded = Await(_manager->GetAsset(TypeOf<TextAsset>(), address, nullptr, {}));
        return loaded.asset ? std::string(Cast<TextAsset>(loaded.asset)->Text()) : "none";
    }
    // Whatever happened before, the next start has all of the content.
    void ExpectWhole() {
        // Restarts over whatever the cache holds by now. The End at the close matters too: callers
        // damage or clear the cache next, and no manager is running then.
        Start();
        DownloadAll();
        EXPECT_EQ(Missing(), 0);
        EXPECT_EQ(TextAt("story/2"), c_long);
        EXPECT_EQ(TextAt("story/1.story"), "Once");
        End();
    }

    // The folders are declared first and so are destroyed last, after the host and the manager
    // that use them. _data holds the cache, while _program is an empty content folder for the game
    // itself, so that the assets come from the host.
    TemporaryFolder _content, _data, _program;
    Environment _dataFolder{"GAME_DATA_FOLDER", _data.Path()};
    Environment _contentFolder{"GAME_CONTENT_FOLDER", _program.Path()};
    ContentHost _host;
    Ref<AddressableAssetManagerBridge> _manager;
};

TEST_F(Delivery, DownloadsEverythingOnceAndLaterOnlyWhatChanged) {
    Start();
    const auto size = Missing();
    EXPECT_GT(size, 0);
    std::vector<DownloadProgressInfo> reports;
    DownloadAll([&](const auto& info) { reports.push_back(info); });
    EXPECT_THAT(_host.TakeRequests(), UnorderedElementsAre("content", "images", "Prefabs", "story"));
    // The first report comes before any byte has arrived and the last one has the full size. In
    // between the count may stand still but not fall.
    EXPECT_EQ(reports.front().Downloaded, 0);
    EXPECT_EQ(reports.back().Downloaded, size);
    for (size_t i = 1; i < reports.size(); ++i) EXPECT_GE(reports[i].Downloaded, reports[i - 1].Downloaded);

    Start();
    // The cache outlives the restart, so nothing is missing and the host is not asked for any
    // bundle.
    EXPECT_EQ(Missing(), 0);
    DownloadAll();
    EXPECT_EQ(TextAt("story/1"), "Once");
    EXPECT_THAT(_host.TakeRequests(), IsEmpty());

    Write("story/1.story", "Twice");
    std::filesystem::remove_all(_content / "Prefabs");
    _host.Publish(_content.Path());
    Start();
    DownloadAll();
    // Only the story bundle has new content, so it alone is fetched. The bundle of the removed
    // folder also leaves the cache, while the unchanged ones stay.
    EXPECT_THAT(_host.TakeRequests(), ElementsAre("story"));
    EXPECT_EQ(TextAt("story/1"), "Twice");
    EXPECT_THAT(CustomCaching::GetCachedBundleList(),
                ElementsAre("content.bundle", "images.bundle", "story.bundle"));
}

TEST_F(Delivery, AssetsOfBundlesAreFoundLikeThoseOfTheFolder) {
    Start();
    EXPECT_EQ(TextAt("story/1"), "Once") << "downloaded when it is asked for";
    EXPECT_EQ(TextAt("story/9"), "none");
    const auto lantern = Await(_manager->GetAsset(TypeOf<SceneObject>(), "Prefabs/Lantern", nullptr, {}));
    EXPECT_TRUE(Cast<SceneObject>(lantern.asset)->GetComponent<Lantern>());
    // Loading the lantern brought its own bundle and the one with its image, so files of both can
    // be read by path. A file that is in no bundle gives no value.
    EXPECT_EQ(TextOf(ContentFiles::Read("Prefabs/Lantern.json").value()), R"({"image": "images/lamp.txt"})");
    EXPECT_EQ(TextOf(ContentFiles::Read("images/lamp.txt").value()), "light") << "named by the layout";
    EXPECT_FALSE(ContentFiles::Read("images/other.txt"));
}

TEST_F(Delivery, AThingComesWithThePartsOfItsParts) {
    // The ship needs the hull and the hull needs the sail, each in a folder and so a bundle of its
    // own. The sail is found only if needs are followed over both steps.
    Write("Things/ship.json", R"({"like": "Parts/hull"})");
    Write("Parts/hull.json", R"({"children": [{"name": "Sail", "like": "Cloth/sail"}]})");
    Write("Cloth/sail.json", R"({"shape": {"kind": "Quad"}})");
    _host.Publish(_content.Path());
    PlainLook::Install();
    Start();
    const auto ship = Await(_manager->GetAsset(TypeOf<SceneObject>(), "Things/ship", nullptr, {}));
    ASSERT_TRUE(ship.asset);
    EXPECT_TRUE(Cast<SceneObject>(ship.asset)->Find("Sail")->GetComponent<Renderer>());
    // The dresser is shared by the whole process; without this line it would still be at work in
    // later tests.
    SetTemplateDresser(nullptr);
}

// Its layout need not name the file: the type of a field does.
TEST_F(Delivery, AWidgetComesWithTheLookOfItsType) {
    Write("Prefabs/Galley.json", R"({"children": [{"field": "stove"}]})");
    Write("Widgets/Stove.json", R"({"children": [{"name": "Pot", "image": "images/pot"}]})");
    // The odd size serves as a mark: a sprite of 2 by 3 at the end can only be this picture,
    // reached from the galley through the stove and its pot.
    Bitmap(2, 3).Save(_content / "images/pot.png");
    _host.Publish(_content.Path());
    PlainLook::Install();
    Start();
    DownloadAll();
    const auto galley = Await(_manager->GetAsset(TypeOf<SceneObject>(), "Prefabs/Galley", nullptr, {}));
    const auto pot = Cast<SceneObject>(galley.asset)->Find("stove/Pot");
    ASSERT_TRUE(pot);
    EXPECT_EQ(pot->GetComponent<Image>()->GetSprite()->Size(), (Vector2{2, 3}));
    SetTemplateDresser(nullptr);
}

TEST_F(Delivery, TheSettingsMayNameTheFolderInstead) {
    auto settings = File::ReadAllText("config/development.json");
    // Looks for "host" only behind "source", so that an earlier "host" in the settings stays as it
    // is. The six characters replaced are the word with its two quotes.
    const auto source = settings.find("\"host\"", settings.find("\"source\""));
    settings.replace(source, 6, "\"folder\"");
    File::WriteAllBytes(_data / "settings.json", BytesOf(settings));
    const Environment settingsFile("GAME_SETTINGS", _data / "settings.json");
    // Covers the fixture's empty content folder until the test ends. All texts then lie in the
    // local folder, which is why nothing is missing and the host gets no request.
    const Environment contentFolder("GAME_CONTENT_FOLDER", _content.Path());
    Start();
    EXPECT_EQ(Missing(), 0);
    EXPECT_EQ(TextAt("story/1"), "Once");
    EXPECT_EQ(TextAt("story/2.story"), c_long);
    EXPECT_THAT(_host.TakeRequests(), IsEmpty());
}

TEST_F(Delivery, WhateverTheHostDoesNoPartCounts) {
    using enum ContentHost::Fault;
    for (const auto fault : {Refuse, Break, Stall, Shorter, Longer, Other}) {
        SCOPED_TRACE(static_cast<int>(fault));
        // Has to come before Start, because the timeout travels in the catalog.
        if (fault == Stall) _host.Publish(_content.Path(), 1);  // that is waited out
        Start();
        // Set after Start and for bundles only, so the catalog arrives unharmed and the download
        // is what fails.
        _host.SetFault(fault);
        // Outcome turns the failure into a value, so that its type can be compared below. A
        // refusal is answered with status 500 and gives another type than a body that is broken
        // off, stalled or wrong.
        const auto error =
            Await(wait::Outcome(_manager->DownloadAssetDependencies({"preload"}, nullptr, {}, 0)));
        ASSERT_TRUE(error);
        EXPECT_EQ(TypeNameOf(error), fault == Refuse ? "IOException" : "CustomAssetBundleNetworkException");
        EXPECT_THROW(TextAt("story/1"), Exception);
        EXPECT_GT(Missing(), 0);
        _host.SetFault(None);
        // Publishing again also brings back the default timeout of 60 seconds after the round with
        // Stall.
        _host.Publish(_content.Path());
        ExpectWhole();
        // Empties the cache for the next fault; with the bundles still there nothing would be
        // downloaded and nothing could fail.
        New<AddressableAssetManager>()->ClearCache();
    }
}

TEST_F(Delivery, ACatalogCountsWhenAllOfItIsThere) {
    using enum ContentHost::Fault;
    for (const char* extension : {".data", ".hash"}) {
        for (const auto fault : {Refuse, Break, Shorter, Other}) {
            SCOPED_TRACE(extension + std::to_string(static_cast<int>(fault)));
            // The catalog is loaded within Start, so the fault must be set before it. The cache is
            // empty at this point, so there is no earlier catalog to fall back on and Start has to
            // throw.
            _host.SetFault(fault, extension);
            EXPECT_THROW(Start(), Exception);
            _host.SetFault(None);
            // The failed Start left its manager in place; the Start in here disposes of it first.
            ExpectWhole();
            New<AddressableAssetManager>()->ClearCache();
        }
    }
}

TEST_F(Delivery, AFullDiskLeavesNoPartThatCounts) {
    // The sizes stop the writing at different points. Even 50,000 bytes are too few for the story
    // bundle: its 200,000 digits carry about 3.3 bits each, which makes over 80,000 bytes however
    // well they are packed.
    for (const rlim_t room : {0, 5, 100, 300, 50'000}) {
        SCOPED_TRACE(room);
        Start();
        {
            const FullDisk disk(room);
            EXPECT_THROW(DownloadAll(), Exception);
        }
        EXPECT_GT(Missing(), 0);
        ExpectWhole();
        New<AddressableAssetManager>()->ClearCache();
        {
            // The catalog is small and would fit into the larger sizes, so the room is capped at
            // 40 bytes: 100 becomes 40, while 5 stays 5. The cache was cleared just before, so the
            // catalog has to be written again.
            const FullDisk disk(std::min<rlim_t>(room, 40));
            EXPECT_THROW(Start(), Exception) << "there is no room for the catalog";
        }
        ExpectWhole();
        New<AddressableAssetManager>()->ClearCache();
    }
}

TEST_F(Delivery, FilesOfAnInterruptedRunDoNotCount) {
    // Fills the cache, damages it while no manager is running, and then expects a plain restart to
    // put it right. The damage gets the path of the cached story bundle.
    const auto after = [&](const char* name, auto damage) {
        SCOPED_TRACE(name);
        ExpectWhole();
        damage(Path::Combine(CustomCaching::CacheRootPath(), "story.bundle"));
        ExpectWhole();
    };
    after("cut off", [](const std::string& path) { std::filesystem::resize_file(path, 500); });
    after("changed", [](const std::string& path) {
        auto bytes = File::ReadAllBytes(path);
        // Changes one bit and keeps the file's size, so comparing lengths would not find it.
        bytes[bytes.size() - 1000] ^= 1;
        File::WriteAllBytes(path, bytes);
    });
    after("empty", [](const std::string& path) { std::filesystem::resize_file(path, 0); });
    after("no data", [](const std::string& path) { File::Delete(path); });
    after("no hash", [](const std::string& path) { File::Delete(path + ".hash"); });
    after("part", [](const std::string& path) { File::WriteAllBytes(path + ".new.part", Bytes(100)); });
    // The leftover part must be gone as well, not merely ignored, or such files would pile up in
    // the cache.
    EXPECT_FALSE(File::Exists(Path::Combine(CustomCaching::CacheRootPath(), "story.bundle.new.part")));
    // Leaves the bundle alone and cuts the stored catalogs down to 20 bytes, so the next start has
    // to fetch the catalog again.
    after("catalog", [](const std::string&) {
        for (const auto& path : Directory::GetFiles(ResourceManager::CachePath_Catalog(), "*.data"))
            std::filesystem::resize_file(path, 20);
    });
}

TEST_F(Delivery, AnInterruptedCatalogUpdateLeavesTheOneBefore) {
    Start();
    // Reading the text also brings its bundle into the cache, so it can be read again later while
    // the host refuses bundles.
    const auto text = TextAt("story/1");
    // The new data came, the new version did not: the next start has no network.
    const auto stored = Directory::GetFiles(ResourceManager::CachePath_Catalog(), "*.data").at(0);
    // Takes off two endings, ".data" and the version before it, and puts another version in their
    // place. The useless file then lies beside the good one as if it were a newer catalog.
    File::WriteAllBytes(std::string(Path::WithoutExtension(Path::WithoutExtension(stored))) + ".0123.data",
                        Bytes(100));
    _host.SetFault(ContentHost::Fault::Refuse);
    Start();
    EXPECT_EQ(TextAt("story/1"), text);
}

TEST(Compression, ASmallFileBecomesNoLargeOne) {
    // 50 << 20 is 52,428,800 zero bytes, which shrink to less than 100,000. Unpacking must refuse
    // to grow that far, while the 5 << 20 bytes below have to come back whole.
    const auto bomb = Deflate(Bytes(50 << 20), DeflateFormat::Zlib);
    EXPECT_LT(bomb.size(), 100'000u);
    EXPECT_THROW(Unpack(bomb, DeflateFormat::Zlib), InvalidDataException);
    EXPECT_EQ(Unpack(Pack(Bytes(5 << 20), DeflateFormat::Zlib), DeflateFormat::Zlib), Bytes(5 << 20));
}

TEST_F(Delivery, ARestartWaitsForTheDownloadsOfTheRunBefore) {
    Start();
    _host.SetFault(ContentHost::Fault::Hold);
    const auto download = _manager->DownloadAssetDependencies({"preload"}, nullptr, {}, 0);
    // Waits until all four bundle requests have reached the host, adding up what came in every
    // five frames. Going on earlier would test a restart before the downloads had really begun.
    for (size_t requests = 0; requests < 4; requests += _host.TakeRequests().size()) Await(wait::Frames(5));
    Start();
    // Disposing of the first manager must end its task, although the host still holds the answers
    // back.
    EXPECT_TRUE(download.IsCompleted());
    const auto again = _manager->DownloadAssetDependencies({"preload"}, nullptr, {}, 0);
    Await(wait::Frames(20));
    EXPECT_FALSE(again.IsCompleted());
    _host.SetFault(ContentHost::Fault::None);
    Await(again);
    // The second run waited for the four requests of the first and sent none of its own. The loop
    // above and Start had already emptied the host's list.
    EXPECT_THAT(_host.TakeRequests(), IsEmpty());
    EXPECT_EQ(TextAt("story/2"), c_long);
}

TEST_F(Delivery, ClearingTheCacheLeavesRunningDownloadsAlone) {
    Start();
    _host.SetFault(ContentHost::Fault::Hold);
    const auto download = _manager->DownloadAssetDependencies({"preload"}, nullptr, {}, 0);
    for (size_t requests = 0; requests < 4; requests += _host.TakeRequests().size()) Await(wait::Frames(5));
    // All four downloads are under way here and their answers are held. Clearing must not take
    // away what they are about to store, or the text below could not be read.
    _manager->ClearCache();
    _host.SetFault(ContentHost::Fault::None);
    Await(download);
    EXPECT_EQ(TextAt("story/2"), c_long);
}

TEST_F(Delivery, BundlesThatWereDeletedMeanwhileAreDownloadedAgain) {
    Start();
    // Keeping this asset keeps its bundle in use while ClearCache deletes the files beneath it.
    const auto held = Await(_manager->GetAsset(TypeOf<TextAsset>(), "story/1", nullptr, {}));
    _manager->ClearCache();
    // So many files are used that the bundle's own is closed.
    std::vector<std::unique_ptr<LimitedFileStream>> others;
    for (int i = 0; i < 100; ++i) {
        others.push_back(std::make_unique<LimitedFileStream>(_content / "preload.json"));
        // Reading a byte makes each stream really use its file; a hundred of them push the
        // bundle's file out of the open ones. Reading "story/2" must then open a file that is
        // gone, which leads to a new download.
        Bytes part(1);
        others.back()->Read(part);
    }
    EXPECT_EQ(TextAt("story/2"), c_long);
}

TEST_F(Delivery, AskingForAnotherTypeHidesNoAsset) {
    Start();
    const auto picture = _manager->GetAssetReference(TypeOf<Texture>(), "story/1", {}, nullptr);
    // A text is no texture, so the result is empty. That outcome must not be kept for the address,
    // or the text would not be found afterwards.
    EXPECT_FALSE(Await(picture));
    EXPECT_EQ(TextAt("story/1"), "Once");
}

TEST_F(Delivery, ADownloadWaitsForTheNetworkAndThenGoesOn) {
    Start();
    ForceNetworkReachability(NetworkReachability::NotReachable);
    auto load = _manager->GetAsset(TypeOf<TextAsset>(), "story/1", nullptr, {});
    // A hundred frames of 0.1 make ten seconds of game time. The load has to stay open for all of
    // it and must neither fail nor finish.
    for (int i = 0; i < 100; ++i) FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(load.IsCompleted());
    ForceNetworkReachability(std::nullopt);
    EXPECT_TRUE(Await(load, 0.5f).asset);
}

TEST_F(Delivery, WithoutANetworkTheDevicesCatalogServes) {
    Start();
    DownloadAll();
    // Set between two starts, so the second one has to manage with the stored catalog and the
    // cached bundles.
    ForceNetworkReachability(NetworkReachability::NotReachable);
    Start();
    EXPECT_EQ(TextAt("story/1"), "Once");
}

TEST_F(Delivery, ACatalogThatCanNotBeLoadedChangesNothing) {
    Start();
    const auto error =
        Await(wait::Outcome(_manager->UpdateMainContentCatalog(_host.Url() + "/x", "catalog_1.data", {})));
    ASSERT_TRUE(error);
    EXPECT_TRUE(HasMark(error, c_catalogTextMark)) << MessageOf(error);
    // The failed update has neither removed the catalog loaded by Start nor added a second one, so
    // there is exactly one place for the text.
    EXPECT_EQ(Catalogs::Locate("story/1").size(), 1u);
    End();
    EXPECT_TRUE(Catalogs::Locate("story/1").empty())
        << "the next start begins with the program's own catalog";
}

TEST_F(Delivery, AManagerThatReplacesAnotherBringsBackNoCatalogOfIt) {
    Start();
    const auto first = std::exchange(_manager, New<AddressableAssetManagerBridge>());
    Await(_manager->Initialize());
    // The first manager ends only after its successor has begun. Disposing of it then must not put
    // back a catalog that the successor knows nothing of, which the empty lookup after End
    // confirms.
    first->Dispose();
    Await(_manager->UpdateMainContentCatalog(_host.Url(), "catalog_1.data", {}));
    End();
    EXPECT_TRUE(Catalogs::Locate("story/1").empty());
}

}  // namespace
}  // namespace game::assets::test
