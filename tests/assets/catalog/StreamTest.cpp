/*
 * Checks the readers beneath the asset catalog against files and byte patterns built here. The
 * cipher stream is compared with a slow second implementation of its format, then read from many
 * places. LimitedFileStream is driven past its limit by several threads, and read again after its
 * file has changed. The loader helper and the ASTC reader get small inputs, some of them cut short
 * or with unusable headers.
 */
#include <gtest/gtest.h>

#include <thread>

#include "assets/catalog/ASTC.h"
#include "assets/catalog/FileLoaderHelper.h"
#include "assets/catalog/LimitedFileStream.h"
#include "assets/catalog/SeekableAesStream.h"
#include "platform/crypto/KeyDerivation.h"
#include "tests/assets/catalog/ContentHost.h"

namespace game::assets::test {
namespace {

// The i / 256 term shifts the pattern by one after 256 bytes: byte 0 is 0, byte 256 is 1. A read
// that is 256 bytes off is thus noticed.
Bytes Numbers(size_t count) {
    Bytes bytes(count);
    for (size_t i = 0; i < count; ++i) bytes[i] = static_cast<uint8_t>(i * 31 + i / 256);
    return bytes;
}

// Byte by byte, as the format says it.
Bytes EncipherPlainly(Bytes data, std::string_view password, ByteView salt) {
    const auto key = DeriveShortKey(BytesOf(password), salt, 100, 16);
    for (size_t i = 0; i < data.size(); ++i) {
        // An odd block takes the number of the block after it, so bytes 0 to 15 use counter 0, 16
        // to 47 use 2 and 48 to 79 use 4. The stream must keep this numbering, or stored files no
        // longer decipher.
        const uint64_t block = i / 16, counter = block + block % 2;
        Bytes counterBlock(16), keystream(32);
        for (int b = 0; b < 8; ++b) counterBlock[b] = static_cast<uint8_t>(counter >> (8 * b));
        AesCipher(CipherDirection::Encrypt, CipherMode::Ecb, CipherPadding::None, key)
            .Update(counterBlock, keystream.data());
        data[i] ^= keystream[i % 16];
    }
    return data;
}

TEST(SeekableAesStream, DeciphersTheSameFromEveryPlace) {
    const auto salt = BytesOf("story.bundle");
    const auto plain = Numbers(20'000);
    const auto stored = std::make_shared<MemoryStream>();
    SeekableAesStream stream(stored, "password", salt);
    stream.Write(ByteView(plain).first(7));
    stream.Write(ByteView(plain).subspan(7));
    const auto expected = EncipherPlainly(Bytes(plain.begin(), plain.begin() + 300), "password", salt);
    EXPECT_TRUE(std::equal(expected.begin(), expected.end(), stored->Content().begin()));

    // Places around block edges and around changes of the counter: 8176 is 511 * 16, where it goes
    // from 510 to 512.
    for (const size_t from : {0, 1, 15, 16, 17, 31, 47, 48, 8175, 8176, 19'990}) {
        for (const size_t count : {0, 1, 16, 33, 9000}) {
            stream.SetPosition(static_cast<int64_t>(from));
            Bytes part(count);
            part.resize(stream.Read(part));
            EXPECT_TRUE(std::equal(part.begin(), part.end(), plain.begin() + from)) << from << ", " << count;
        }
    }
}

TEST(LimitedFileStream, KeepsFewFilesOpenHoweverManyStreamsThereAre) {
    const ::test::TemporaryFolder folder;
    std::vector<std::shared_ptr<LimitedFileStream>> streams;
    for (int i = 0; i < 300; ++i) {
        const auto path = folder / std::to_string(i);
        // File 7 holds "10072007": the first round reads 1007, the second must go on at 2007 even
        // if the file was closed in between.
        File::WriteAllBytes(path, BytesOf(std::to_string(1000 + i) + std::to_string(2000 + i)));
        streams.push_back(std::make_shared<LimitedFileStream>(path));
    }
    // Two rounds by several threads: the second one reads on in files that were closed meanwhile.
    for (const int round : {1000, 2000}) {
        std::vector<std::thread> threads;
        for (int t = 0; t < 4; ++t) {
            threads.emplace_back([&, t] {
                // Steps of 4 give the threads 75 streams apiece, and no stream is read by two
                // threads at once.
                for (int i = t; i < 300; i += 4) {
                    Bytes part(4);
                    EXPECT_EQ(streams[i]->Read(part), 4u);
                    EXPECT_EQ(TextOf(part), std::to_string(round + i));
                }
            });
        }
        for (auto& thread : threads) thread.join();
        EXPECT_LE(LimitedFileStream::OpenStreamCount(), 100);
    }
    EXPECT_EQ(streams[0]->Seek(-5, SeekOrigin::Begin), 0);
    streams[0]->Dispose();
    Bytes part(1);
    EXPECT_THROW(streams[0]->Read(part), ObjectDisposedException);
    streams.clear();
    EXPECT_EQ(LimitedFileStream::OpenStreamCount(), 0);
}

TEST(LimitedFileStream, NeverGoesOnInAnotherFile) {
    const ::test::TemporaryFolder folder;
    File::WriteAllBytes(folder / "a", BytesOf("old content"));
    LimitedFileStream stream(folder / "a");
    Bytes part(4);
    stream.Read(part);
    stream.CloseStream();
    // The stream stood at 4, and the file now has 3 other bytes. Reading on must fail instead of
    // mixing two contents.
    File::WriteSafely(folder / "a", BytesOf("new"));
    EXPECT_THROW(stream.Read(part), IOException);
    EXPECT_THROW(LimitedFileStream(folder / "missing"), FileNotFoundException);
}

TEST(FileLoaderHelper, ReadsToTheEnd) {
    const ::test::TemporaryFolder folder;
    File::WriteAllBytes(folder / "ten", Bytes(10));
    File::WriteAllBytes(folder / "empty", {});
    EXPECT_EQ(Await(FileLoaderHelper::LoadFileAsync(folder / "ten", {}))->Position(), 10);
    EXPECT_FALSE(Await(FileLoaderHelper::LoadFileAsync(folder / "empty", {})));
    EXPECT_FALSE(Await(FileLoaderHelper::LoadFileAsync(folder / "missing", {})));
}

TEST(ASTC, ReadsPicturesThatAreStoredFromBelow) {
    // The header gives blocks of 4 x 4 and a size of 4 x 8 x 1, low byte first, so two blocks
    // follow.
    Bytes file{0x13, 0xAB, 0xA1, 0x5C, 4, 4, 1, 4, 0, 0, 8, 0, 0, 1, 0, 0};
    const auto addPlainBlock = [&](uint8_t red, uint8_t blue) {
        file.insert(file.end(), {0xFC, 0xFD, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF});
        file.insert(file.end(), {red, red, 0, 0, blue, blue, 0xFF, 0xFF});
    };
    addPlainBlock(255, 0);
    // The first block in the file is the lower half: red ends up in row 7, blue in row 0.
    addPlainBlock(0, 255);
    const auto texture = ASTC::MakeFromBytes(file);
    EXPECT_EQ(texture->Height(), 8);
    EXPECT_EQ(texture->Picture().At(0, 0), Color(0, 0, 1, 1));
    EXPECT_EQ(texture->Picture().At(3, 7), Color(1, 0, 0, 1));

    file.resize(40);
    EXPECT_THROW(ASTC::MakeFromBytes(file), FormatException);
    // 4 x 5 is no block size of ASTC. The file is still cut short, yet another exception is
    // expected, so the block size is checked before the length.
    file[5] = 5;
    EXPECT_THROW(ASTC::MakeFromBytes(file), ArgumentException);
    EXPECT_THROW(ASTC::MakeFromBytes(ByteView(file).first(15)), FormatException);
}

TEST(ASTC, APictureThatNoScreenShowsIsRefusedBeforeItTakesHalfAGigabyte) {
    Bytes file{0x13, 0xAB, 0xA1, 0x5C, 12, 12, 1, 0xF8, 0x1F, 0, 0xF8, 0x1F, 0, 1, 0, 0};  // 8184 x 8184
    // 8184 / 12 is 682 blocks a side at 16 bytes a block, so the file has its full length and the
    // refusal comes from the picture's size.
    file.resize(file.size() + 682 * 682 * 16);
    EXPECT_THROW(ASTC::MakeFromBytes(file), FormatException);
}

}  // namespace
}  // namespace game::assets::test
