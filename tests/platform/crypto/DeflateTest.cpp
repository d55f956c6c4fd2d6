#include "platform/crypto/Deflate.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

constexpr DeflateFormat c_formats[] = {DeflateFormat::Zlib, DeflateFormat::Raw, DeflateFormat::Gzip};

Bytes Sample(size_t size) {
    Bytes data(size);
    uint32_t state = 1;
    for (auto& byte : data) byte = static_cast<uint8_t>((state = state * 1664525 + 1013904223) >> 29);
    return data;
}

TEST(Deflate, GoesBothWaysInEveryFormat) {
    for (const auto format : c_formats) {
        for (const size_t size : {0, 1, 100'000}) {
            const auto data = Sample(size);
            const auto packed = Deflate(data, format);
            EXPECT_EQ(Inflate(packed, format, size), data);
        }
    }
    EXPECT_THROW(Deflate({}, DeflateFormat::Zlib, 10), ArgumentOutOfRangeException);
}

TEST(Inflate, RefusesWhatIsTooLargeCutOffOrDamaged) {
    const auto packed = Deflate(Sample(10'000), DeflateFormat::Zlib);
    EXPECT_THROW(Inflate(packed, DeflateFormat::Zlib, 9'999), InvalidDataException);
    EXPECT_THROW(Inflate(packed, DeflateFormat::Zlib, 0), InvalidDataException);
    EXPECT_THROW(Inflate(ByteView(packed).first(packed.size() - 1), DeflateFormat::Zlib, 10'000),
                 InvalidDataException);
    EXPECT_THROW(Inflate({}, DeflateFormat::Zlib, 10), InvalidDataException);
    EXPECT_THROW(Inflate(packed, DeflateFormat::Gzip, 10'000), InvalidDataException);
    auto damaged = packed;
    damaged[packed.size() - 1] ^= 1;
    EXPECT_THROW(Inflate(damaged, DeflateFormat::Zlib, 10'000), InvalidDataException);
}

TEST(ZlibStream, GivesWhatTheFunctionsUnderstand) {
    const auto data = Sample(50'000);
    for (const auto format : c_formats) {
        MemoryStream packed, unpacked;
        const auto pack = ZlibStream::Compress(packed, format, 9);
        const auto unpack = ZlibStream::Decompress(unpacked, format);
        for (size_t i = 0; i < data.size(); i += 1000) pack->Write(ByteView(data).subspan(i, 1000));
        pack->Finish();
        EXPECT_EQ(Inflate(packed.Content(), format, data.size()), data);
        for (const auto byte : packed.Content()) unpack->Write({&byte, 1});
        unpack->Finish();
        EXPECT_EQ(unpacked.Content(), data);
    }
}

TEST(ZlibStream, TellsThatCompressedDataWasCutOff) {
    const auto packed = Deflate(Sample(5000), DeflateFormat::Zlib);
    MemoryStream unpacked;
    const auto unpack = ZlibStream::Decompress(unpacked, DeflateFormat::Zlib);
    unpack->Write(ByteView(packed).first(packed.size() / 2));
    EXPECT_THROW(unpack->Finish(), InvalidDataException);
    EXPECT_NO_THROW(unpack->Dispose());
}

}  // namespace
}  // namespace platform
