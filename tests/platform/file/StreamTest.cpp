#include "platform/file/Stream.h"

#include <gtest/gtest.h>

#include <functional>

#include "tests/support/TemporaryFolder.h"

namespace platform {
namespace {

TEST(Stream, MemoryAndFileBehaveAlike) {
    test::TemporaryFolder folder;
    MemoryStream memory;
    FileStream file(folder / "a", FileMode::Create);
    for (Stream* stream : {static_cast<Stream*>(&memory), static_cast<Stream*>(&file)}) {
        stream->Write(BytesOf("0123456789"));
        EXPECT_EQ(stream->ReadByte(), -1);
        EXPECT_EQ(stream->Seek(-3, SeekOrigin::End), 7);
        EXPECT_EQ(stream->ReadByte(), '7');
        stream->SetPosition(2);
        stream->Write(BytesOf("ab"));
        EXPECT_EQ(stream->Position(), 4);
        stream->SetLength(6);
        stream->SetPosition(0);
        EXPECT_EQ(TextOf(stream->ReadToEnd()), "01ab45");
        stream->SetPosition(8);
        stream->Write(BytesOf("x"));
        EXPECT_EQ(stream->Length(), 9);
        EXPECT_THROW(stream->Seek(-1, SeekOrigin::Begin), IOException);
    }
}

TEST(Stream, AFileStreamDoesOnlyWhatItWasOpenedFor) {
    test::TemporaryFolder folder;
    {
        FileStream log(folder / "log", FileMode::Append);
        log.Write(BytesOf("a"));
        EXPECT_THROW(log.ReadByte(), NotSupportedException);
    }
    FileStream(folder / "log", FileMode::Append).Write(BytesOf("b"));
    FileStream read(folder / "log", FileMode::Open);
    EXPECT_THROW(read.Write(BytesOf("c")), NotSupportedException);
    EXPECT_EQ(TextOf(read.ReadToEnd()), "ab");
    read.Dispose();
    read.Dispose();
    EXPECT_THROW(read.ReadByte(), ObjectDisposedException);
    EXPECT_THROW(FileStream(folder / "none", FileMode::Open), FileNotFoundException);
}

}  // namespace
}  // namespace platform
