/*
 * Checks helpers for paths, addresses, folders, length-limited streams and packed data. The folder
 * tests share a fixture that builds a small tree in a temporary folder for each test, so they may
 * move or overwrite files freely. The other tests work on strings or memory, and packing runs as
 * tasks that are driven frame by frame.
 */
#include "framework/io/IOUtility.h"

#include <gtest/gtest.h>

#include "framework/io/GZUtility.h"
#include "framework/io/LimitedStream.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/task/FrameLoop.h"
#include "tests/support/TemporaryFolder.h"

namespace game {
namespace {

using Paths = std::vector<std::string>;

TEST(IOUtility, KeepsSchemesAndDropsEmptyParts) {
    // Runs of a separator shrink to one, for slashes and backslashes alike, but the pair after a
    // scheme stays. A single separator at the end is kept.
    const std::pair<const char*, const char*> cases[] = {
        {"a//b///c", "a/b/c"},
        {"a/b", "a/b"},
        {"a//", "a/"},
        {"", ""},
        {"http://a//b", "http://a/b"},
        {"a\\\\b", "a\\b"},
        {"https://h/x", "https://h/x"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(IOUtility::DeleteEmptyDirectory(text), expected);
}

TEST(IOUtility, WorksOnAddressesAndNames) {
    EXPECT_EQ(IOUtility::AddSimpleURLParam("a", "b=1"), "a?b=1");
    // An address that already has a question mark is extended with an ampersand, and the
    // parameter's own leading question mark is dropped.
    EXPECT_EQ(IOUtility::AddSimpleURLParam("a?x=1", "?b=1"), "a?x=1&b=1");
    EXPECT_EQ(IOUtility::AddSimpleURLParam("a", ""), "a");
    EXPECT_EQ(IOUtility::TrimURLParam("a/b?c=1"), "a/b");
    EXPECT_EQ(IOUtility::OmitFileExtension("a.b.c"), "a.b");
    EXPECT_EQ(IOUtility::GetSafeFileName("a\\b/c.txt", true), "c");
    // Schemes are compared with regard to case, so capitals are not recognised.
    EXPECT_FALSE(IOUtility::IsNetworkScheme("HTTP://a"));
    EXPECT_EQ(IOUtility::GetAssetsRelativePath("Assets/a"), "Assets/a");
    // Paths are taken relative to the parent of this folder, /data, and therefore begin with
    // "Assets". From there "/other" is one step up, and a space is escaped as %20. A relative path
    // is refused unless it already starts at Assets.
    const ::test::Environment content("GAME_CONTENT_FOLDER", "/data/Assets");
    EXPECT_EQ(IOUtility::GetAssetsRelativePath("/data/Assets/a b"), "Assets/a%20b");
    EXPECT_EQ(IOUtility::GetAssetsRelativePath("/other"), "../other");
    EXPECT_THROW(IOUtility::GetAssetsRelativePath("relative"), FormatException);
}

class ListedFolders : public testing::Test {
protected:
    void SetUp() override {
        Directory::Create(_folder / "a/inner");
        // Each file contains its own original path, so a later read tells which file ended up
        // there.
        for (const char* name : {"a/1.png", "a/2.jpg", "a/3.txt", "a/inner/4.png"}) Write(name, name);
    }
    void Write(const std::string& name, const std::string& text) {
        File::WriteAllBytes(_folder / name, BytesOf(text));
    }
    std::string Read(const std::string& name) { return File::ReadAllText(_folder / name); }
    const ::test::TemporaryFolder _folder;
};

TEST_F(ListedFolders, AreListedPatternByPattern) {
    // Results follow the order of the patterns, not of the names: the jpg comes before the png.
    // The file in the inner folder is missing because subfolders are not searched by default.
    EXPECT_EQ(IOUtility::GetDirectoryFiles(_folder / "a", "*.jpg|*.png"),
              (Paths{_folder / "a/2.jpg", _folder / "a/1.png"}));
    EXPECT_TRUE(IOUtility::GetDirectoryFiles(_folder / "none").empty());
    // A missing folder normally gives an empty list; false as the third argument turns it into an
    // exception.
    EXPECT_THROW(IOUtility::GetDirectoryFiles(_folder / "none", "", false), DirectoryNotFoundException);
    EXPECT_EQ(IOUtility::GetDirectories(_folder.Path(), "in*", true, true), Paths{_folder / "a/inner"});
}

TEST_F(ListedFolders, AreCopiedWithWhatTheFiltersAccept) {
    const auto counts = IOUtility::CheckDirectoryCopyCount(_folder / "a", "*.png");
    // The pattern matches 1.png and inner/4.png; the one folder is inner.
    EXPECT_EQ(counts.files, 2);
    EXPECT_EQ(counts.folders, 1);
    // The last filter judges folders. It refuses them all here, so the files directly in a are
    // copied and inner is left out.
    EXPECT_TRUE(IOUtility::CopyDirectory(_folder / "a", _folder / "b", "", false, true, nullptr,
                                         [](const std::string&, int) { return false; }));
    EXPECT_TRUE(IOUtility::FileCompare(_folder / "a/1.png", _folder / "b/1.png"));
    EXPECT_FALSE(Directory::Exists(_folder / "b/inner"));
    // With true, a file whose time matches the destination is skipped, and the skip is reported as
    // false.
    EXPECT_FALSE(IOUtility::CopyFile(_folder / "a/1.png", _folder / "b/1.png", true)) << "the same time";
    EXPECT_FALSE(IOUtility::CopyDirectory(_folder / "none", _folder / "c"));
    EXPECT_THROW(IOUtility::CopyDirectory(_folder / "none", _folder / "c", "", false, true), IOException);
}

TEST_F(ListedFolders, AreMovedIntoOthersOnlyWhenThatIsWanted) {
    Directory::Create(_folder / "b/inner");
    Write("b/1.png", "old");
    // The destination exists, and without permission to merge or replace both moves refuse and
    // leave the files alone.
    EXPECT_FALSE(IOUtility::MoveDirectory(_folder / "a", _folder / "b"));
    EXPECT_FALSE(IOUtility::MoveFile(_folder / "a/1.png", _folder / "b/1.png"));
    const auto counts = IOUtility::CheckDirectoryMoveCount(_folder / "a", _folder / "b", true);
    EXPECT_EQ(counts.files, 4);
    EXPECT_EQ(counts.folders, 1);
    // Now both are allowed: the "old" text is replaced, inner is merged into the existing folder,
    // and the source disappears.
    EXPECT_TRUE(IOUtility::MoveDirectory(_folder / "a", _folder / "b", true, true));
    EXPECT_EQ(Read("b/1.png"), "a/1.png");
    EXPECT_EQ(Read("b/inner/4.png"), "a/inner/4.png");
    EXPECT_FALSE(Directory::Exists(_folder / "a"));
    // The parent folder "new" does not exist yet and is created on the way.
    EXPECT_TRUE(IOUtility::MoveDirectory(_folder / "b", _folder / "new/c"));
    EXPECT_EQ(Read("new/c/3.txt"), "a/3.txt");
}

TEST_F(ListedFolders, NeverGoIntoThemselves) {
    // The folder itself, a folder inside it with a trailing slash, and a detour through ".." must
    // all be recognised, or the operation would keep feeding on its own output.
    for (const auto& destination : {_folder / "a", _folder / "a/inner/", _folder / "a/../a/new"}) {
        EXPECT_FALSE(IOUtility::CopyDirectory(_folder / "a", destination)) << destination;
        EXPECT_FALSE(IOUtility::MoveDirectory(_folder / "a", destination, true)) << destination;
    }
    EXPECT_EQ(Directory::GetFiles(_folder.Path(), "*", true).size(), 4u);
    // inner2 merely begins with the same letters as inner. It is a sibling, so comparing bare text
    // prefixes would refuse it wrongly.
    EXPECT_TRUE(IOUtility::CopyDirectory(_folder / "a/inner", _folder / "a/inner2"));
}

TEST(LimitedStream, EndsBeforeTheOtherStreamDoes) {
    MemoryStream inner(Bytes(100, 'x'));
    inner.SetPosition(5);
    // The limit counts from the current position: 5 + 10 gives an end at 15. The position is
    // shared with the inner stream, so after moving that to 12 three bytes are left, and at 50
    // there are none.
    LimitedStream stream(inner, 10);
    EXPECT_EQ(stream.Length(), 15);
    inner.SetPosition(12);
    Bytes buffer(100);
    EXPECT_EQ(stream.Read(buffer), 3u);
    inner.SetPosition(50);
    EXPECT_EQ(stream.ReadByte(), -1);
    EXPECT_THROW(LimitedStream(inner, -1), ArgumentOutOfRangeException);
}

TEST(GZUtility, UnpacksWhatItPackedWithinTheLimit) {
    // Runs frames until the task is done, since nothing else advances the loop here. A task that
    // never completes would hang the test.
    const auto await = [](auto task) {
        while (!task.IsCompleted()) FrameLoop::RunFrame(0.01f);
        return task.GetResult();
    };
    const Bytes data(1000, 'x');
    const auto packed = await(GZUtility::GZDeflate(1000, data));
    // Stops the test here on failure, because the lines below dereference the result.
    ASSERT_TRUE(packed);
    EXPECT_EQ(await(GZUtility::GZInflate(1000, *packed)), data);
    // The limit applies to the output: 999 is one byte short for unpacking, and five bytes cannot
    // hold the packed form.
    EXPECT_FALSE(await(GZUtility::GZInflate(999, *packed)));
    EXPECT_FALSE(await(GZUtility::GZDeflate(5, data)));
}

}  // namespace
}  // namespace game
