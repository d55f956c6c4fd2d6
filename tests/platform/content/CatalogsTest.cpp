#include "platform/content/Catalogs.h"

#include <gtest/gtest.h>

#include "platform/animation/AnimationClip.h"
#include "platform/content/ContentFiles.h"
#include "platform/content/DataAsset.h"
#include "platform/draw/Sprite.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/math/Stored.h"
#include "platform/record/Records.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "tests/support/TemporaryFolder.h"

namespace platform {
namespace {

class Lamp : public Component {
public:
    Serialized<int> power{"power", 60};
};
const Template<Lamp> s_lamp{"Prefabs/Lamp"};

struct Spark : DataAsset {
    float Seconds = 1;
    FIELDS(Spark, Seconds)
};
struct ColoredSpark final : Spark {
    Color Tint;
    std::vector<Ref<Spark>> Next;
    FIELDS_AFTER(Spark, ColoredSpark, Tint, Next)
};
struct SparkList final : DataAsset {
    struct Entry {
        std::string Id;
        std::vector<Ref<Spark>> Sparks;
        Ref<TextAsset> Story;
        FIELDS(Entry, Id, Sparks, Story)
    };
    std::vector<Entry> Entries;
    int Most = 5;
    FIELDS(SparkList, Entries, Most)
};
using SparkEntry = SparkList::Entry;
RECORDS(Spark, ColoredSpark, SparkEntry, SparkList)
const DataAssetKind<Spark> s_spark;
const DataAssetKind<SparkList> s_sparkList;

class Content : public testing::Test {
protected:
    void SetUp() override {
        Directory::Create(Path::Combine(_folder.Path(), "story"));
        File::WriteAllBytes(Path::Combine(_folder.Path(), "story/1-1.story"), BytesOf("Hello"));
        File::WriteAllBytes(Path::Combine(_folder.Path(), "secret.txt"), BytesOf("no"));
        _locator = New<FolderLocator>(Path::Combine(_folder.Path(), "story"), "test");
        _outer = New<FolderLocator>(_folder.Path());
        Catalogs::Add(_outer);
        Catalogs::Add(_locator);
    }
    void TearDown() override {
        Catalogs::Remove(*_locator);
        Catalogs::Remove(*_outer);
        EngineScene::EndAll();
    }
    test::TemporaryFolder _folder;
    Ref<FolderLocator> _locator, _outer;
};

TEST_F(Content, FilesAreFoundByAddressAndTypeAndNeverOutsideTheirFolder) {
    for (const char* key : {"story/1-1", "story/1-1.story"}) {
        const auto asset = Catalogs::Load(TypeOf<TextAsset>(), key).GetResult();
        ASSERT_TRUE(asset) << key;
        EXPECT_EQ(Cast<TextAsset>(asset)->Text(), "Hello");
        EXPECT_EQ(AssetName(*asset), "1-1");
    }
    EXPECT_TRUE(Catalogs::Locate("story/1-1", &TypeOf<Texture>()).empty());
    EXPECT_EQ(Catalogs::Locate("story/1-1").size(), 1u);
    for (const char* key : {"../secret", "/etc/passwd", "story/../secret.txt", "", "a\\b"}) {
        EXPECT_TRUE(_locator->Locate(key, nullptr).empty()) << key;
    }
    EXPECT_FALSE(Catalogs::Load(TypeOf<TextAsset>(), "missing").GetResult());
}

TEST_F(Content, AssetsWaitForTheNextFrameWhenTheirTimeIsUp) {
    const auto load = [] { return Catalogs::Load(TypeOf<TextAsset>(), "story/1-1"); };
    FrameLoop::RunFrame(0.1f);
    Catalogs::SetSecondsPerFrame(0);
    EXPECT_TRUE(load().IsCompleted()) << "one a frame always has time";
    const auto second = load(), third = load();
    EXPECT_FALSE(second.IsCompleted());
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(second.IsSucceeded());
    EXPECT_FALSE(third.IsCompleted());
    Catalogs::SetSecondsPerFrame(std::numeric_limits<double>::infinity());
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(third.IsSucceeded());
}

TEST_F(Content, DataAssetsHoldRecordsAndReferToOthers) {
    const auto write = [&](const char* name, const char* text) {
        File::WriteAllBytes(Path::Combine(_folder.Path(), name), BytesOf(text));
    };
    write("Sparks.json", R"({"entries": [
        {"id": "hit", "sparks": [{"seconds": 2}, {"type": "ColoredSpark", "tint": "red"}, "Nowhere"]}]})");
    write("Broken.json", R"({"most": 7, "entries": 3)");
    EXPECT_EQ(Cast<SparkList>(Catalogs::Load(TypeOf<SparkList>(), "Broken").GetResult())->Most, 5);
    write("Wrong.json", R"({"most": 7, "entries": 3})");
    EXPECT_EQ(Cast<SparkList>(Catalogs::Load(TypeOf<SparkList>(), "Wrong").GetResult())->Most, 7);
    write("Text.json", R"({"type": "TextAsset"})");
    const auto asset = Catalogs::Load(TypeOf<SparkList>(), "Sparks").GetResult();
    const auto list = Cast<SparkList>(asset);
    ASSERT_TRUE(list);
    EXPECT_EQ(list->name, "Sparks");
    EXPECT_EQ(list->Most, 5);
    const auto& sparks = list->Entries.at(0).Sparks;
    ASSERT_EQ(sparks.size(), 3u);
    EXPECT_EQ(sparks[0]->Seconds, 2);
    EXPECT_EQ(Cast<ColoredSpark>(sparks[1])->Tint, Color::Red);
    EXPECT_FALSE(sparks[2]) << "a missing asset gives a warning";

    write("Nod.anim", R"({"curves": [{"property": "rotation.x", "keys": [[0, 0], [0.5, 20]]}]})");
    const auto clip = Catalogs::Load(TypeOf<AnimationClip>(), "Nod").GetResult();
    EXPECT_EQ(Cast<AnimationClip>(clip)->Length(), 0.5f);

    const auto copy = CopyOf(*list);
    copy->Entries.clear();
    EXPECT_EQ(list->Entries.size(), 1u);
    EXPECT_EQ(Catalogs::Locate("Sparks").size(), 1u) << "the file alone doesn't say which data it holds";
    EXPECT_FALSE(Catalogs::Load(TypeOf<Spark>(), "Text").GetResult());
}

struct FuseFile final : Object, Implements<IContentFiles> {
    std::optional<Bytes> ReadFile(const std::string& path) override {
        if (path != "Fuse.json") return std::nullopt;
        const std::string_view text = R"({"type": "ColoredSpark", "next": ["Fuse", {"seconds": 3}]})";
        return Bytes(text.begin(), text.end());
    }
};

TEST_F(Content, AnAssetThatRefersToItselfEnds) {
    const auto files = New<FuseFile>();
    ContentFiles::Add(files);
    const auto asset = ReadAsset("Fuse", TypeOf<Spark>());
    const auto fuse = Cast<ColoredSpark>(asset);
    ASSERT_TRUE(fuse);
    ASSERT_EQ(fuse->Next.size(), 2u);
    EXPECT_FALSE(fuse->Next[0]);
    EXPECT_EQ(fuse->Next[1]->Seconds, 3);
}

TEST_F(Content, ATemplateIsLoadedAsAnOriginalForCopies) {
    const auto asset = Catalogs::Load(TypeOf<SceneObject>(), "Prefabs/Lamp").GetResult();
    const auto original = Cast<SceneObject>(asset);
    ASSERT_TRUE(original);
    EXPECT_FALSE(FindFirst<Lamp>(true)) << "it is in no scene";
    const auto copy = Clone(*original);
    EXPECT_TRUE(copy->IsActiveInHierarchy());
    EXPECT_EQ(copy->GetComponent<Lamp>()->power, 60);
}

}  // namespace
}  // namespace platform
