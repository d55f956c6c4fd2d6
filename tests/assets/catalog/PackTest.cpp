/*
 * Packs a small content folder and writes releases, to pin what ContentPacker reports about a
 * broken source file and what Write leaves in the target when the disk fills up or an earlier
 * release is there.
 */
#include <gtest/gtest.h>

#include "assets/pack/ContentPacker.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/FileError.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TemporaryFolder.h"

namespace game::assets::test {
namespace {

using ::test::TemporaryFolder;

TEST(ContentPacker, NamesTheLineOfAMistakeAndLeavesHiddenFoldersOut) {
    const TemporaryFolder content;
    Directory::Create(content / ".editor");
    File::WriteAllBytes(content / ".editor/state", BytesOf("open"));
    File::WriteAllBytes(content / "ship.json", BytesOf("{\n\"sails\": 3\n\"masts\": 2}"));
    const auto release = ContentPacker::Pack(content.Path(), "password");
    EXPECT_EQ(release.Files.size(), 3u) << "the catalog, its hash and one bundle";
    ASSERT_EQ(release.Mistakes.size(), 1u);
    EXPECT_TRUE(release.Mistakes[0].starts_with("ship.json: JSON, line 3: ")) << release.Mistakes[0];
}

TEST(ContentPacker, AReleaseIsWrittenWhollyOrNotAtAll) {
    const TemporaryFolder target;
    const ContentRelease release{.Files = {{"a.bundle", Bytes(10)}, {"b.bundle", Bytes(100'000)}}};
    {
        // Room for the 10 bytes of a.bundle but not for the 100'000 of b.bundle; the block ends
        // the shortage before the second Write.
        const ::test::FullDisk disk(50'000);
        EXPECT_THROW(release.Write(target.Path()), IOException);
    }
    EXPECT_TRUE(Directory::GetFiles(target.Path()).empty());

    release.Write(target.Path());
    EXPECT_EQ(Directory::GetFiles(target.Path()).size(), 2u);
    EXPECT_THROW(release.Write(target.Path()), IOException) << "another release is there";
}

}  // namespace
}  // namespace game::assets::test
