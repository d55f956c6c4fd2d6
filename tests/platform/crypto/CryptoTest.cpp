#include <gtest/gtest.h>

#include "platform/crypto/Aes.h"
#include "platform/crypto/Base64.h"
#include "platform/crypto/Hash.h"
#include "platform/crypto/KeyDerivation.h"
#include "platform/object/Exception.h"

namespace platform {
namespace {

Bytes FromHex(std::string_view text) {
    Bytes data;
    for (size_t i = 0; i + 1 < text.size(); i += 2) {
        data.push_back(static_cast<uint8_t>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
    }
    return data;
}

Bytes Copy(std::string_view text) { return Bytes(text.begin(), text.end()); }

TEST(Hash, GivesThePublishedDigests) {
    EXPECT_EQ(ToHex(Md5(BytesOf("abc"))), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(Sha1(BytesOf("abc"))), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(Sha256(BytesOf("abc"))),
              "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    Hash pieces(HashKind::Md5);
    pieces.Add(BytesOf("a"));
    pieces.Add(BytesOf("bc"));
    EXPECT_EQ(pieces.Finish(), Md5(BytesOf("abc")));
    EXPECT_EQ(pieces.Finish(), Md5({}));
}

TEST(Base64, GoesBothWaysAndRefusesWhatIsNone) {
    const struct {
        const char *data, *text;
    } cases[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foobar", "Zm9vYmFy"}};
    for (const auto& c : cases) {
        EXPECT_EQ(ToBase64(BytesOf(c.data)), c.text);
        EXPECT_EQ(TextOf(FromBase64(c.text)), c.data);
    }
    EXPECT_EQ(TextOf(FromBase64(" Zm9v\r\nYmFy ")), "foobar");
    for (const char* text : {"Zg=", "Zg", "Z===", "Zg==Zg==", "Zm9*", "====", "Zm9v----"}) {
        EXPECT_THROW(FromBase64(text), FormatException) << text;
    }
}

TEST(KeyDerivation, GivesThePublishedKeys) {
    EXPECT_EQ(ToHex(DeriveKey(BytesOf("passwordPASSWORDpassword"),
                              BytesOf("saltSALTsaltSALTsaltSALTsaltSALTsalt"), 4096, 25)),
              "3d2eec4fe41c849b80c8d83662c0e44a8b291a964cf2f07038");
    EXPECT_THROW(DeriveKey(BytesOf("password"), BytesOf("short"), 1, 16), ArgumentException);
    // SHA-1 twice over "password" and the salt
    const auto once = Sha1(BytesOf("passwordsalt"));
    EXPECT_EQ(DeriveShortKey(BytesOf("password"), BytesOf("salt"), 2, 20), Sha1(once));
    EXPECT_THROW(DeriveShortKey(BytesOf("password"), BytesOf("salt"), 1, 21), ArgumentOutOfRangeException);
}

TEST(Aes, GivesThePublishedBlocks) {
    const auto plain = FromHex("6bc1bee22e409f96e93d7e117393172a");
    const auto key = FromHex("2b7e151628aed2a6abf7158809cf4f3c");
    uint8_t out[32];
    AesCipher ecb(CipherDirection::Encrypt, CipherMode::Ecb, CipherPadding::None, key);
    ASSERT_EQ(ecb.Update(plain, out), 16u);
    EXPECT_EQ(ToHex(ByteView(out).first(16)), "3ad77bb40d7a3660a89ecaf32466ef97");
    const auto cbc = AesEncrypt(plain, key, FromHex("000102030405060708090a0b0c0d0e0f"));
    EXPECT_EQ(ToHex(ByteView(cbc).first(16)), "7649abac8119b246cee98e9b12e9197d");
    const auto longKey = FromHex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
    const auto strong = AesEncrypt(plain, longKey, FromHex("000102030405060708090a0b0c0d0e0f"));
    EXPECT_EQ(ToHex(ByteView(strong).first(16)), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
}

TEST(Aes, DecryptsWhatItEncryptedAndTellsWrongDataFromWrongArguments) {
    const Bytes key(32, 1), iv(16, 2);
    for (const size_t size : {0, 1, 15, 16, 5000}) {
        const Bytes data(size, 'x');
        const auto encrypted = AesEncrypt(data, key, iv);
        EXPECT_EQ(encrypted.size(), (size / 16 + 1) * 16);
        EXPECT_EQ(AesDecrypt(encrypted, key, iv), data);
    }
    EXPECT_TRUE(AesDecrypt({}, key, iv).empty());
    EXPECT_THROW(AesDecrypt(BytesOf("{\"plain\": \"a body of 37 characters\"}"), key, iv),
                 CryptographicException);
    EXPECT_THROW(AesDecrypt(AesEncrypt(Bytes(16), key, iv), Bytes(32, 3), iv), CryptographicException);
    EXPECT_THROW(AesDecrypt(Bytes(16), Bytes(31), iv), ArgumentException);
    EXPECT_THROW(AesDecrypt(Bytes(16), key, Bytes(15)), ArgumentException);
}

TEST(CipherStream, WritingAndReadingGiveTheSameBytesInAnyPieces) {
    const Bytes key(16, 1), iv(16, 2);
    const auto cipher = [&](CipherDirection direction) {
        return AesCipher(direction, CipherMode::Cbc, CipherPadding::Zeros, key, iv);
    };
    Bytes data(5001);
    for (size_t i = 0; i < data.size(); ++i) data[i] = static_cast<uint8_t>(i | 1);

    const auto encrypted = std::make_shared<MemoryStream>();
    CipherStream write(encrypted, cipher(CipherDirection::Encrypt), CipherStream::Use::Write);
    for (size_t i = 0; i < data.size(); i += 3000)
        write.Write(ByteView(data).subspan(i, std::min<size_t>(3000, data.size() - i)));
    write.Dispose();
    EXPECT_EQ(encrypted->Length(), 5008);

    CipherStream encrypting(std::make_shared<MemoryStream>(data), cipher(CipherDirection::Encrypt),
                            CipherStream::Use::Read);
    EXPECT_EQ(encrypting.ReadToEnd(), encrypted->Content());

    encrypted->SetPosition(0);
    CipherStream read(encrypted, cipher(CipherDirection::Decrypt), CipherStream::Use::Read);
    Bytes decrypted;
    for (int byte; (byte = read.ReadByte()) >= 0;) decrypted.push_back(static_cast<uint8_t>(byte));
    data.resize(5008);  // the padding stays
    EXPECT_EQ(decrypted, data);
}

TEST(CipherStream, AWholeNumberOfBlocksGetsNoZeroPadding) {
    const auto encrypted = std::make_shared<MemoryStream>();
    {
        CipherStream write(
            encrypted,
            {CipherDirection::Encrypt, CipherMode::Cbc, CipherPadding::Zeros, Bytes(16), Bytes(16)},
            CipherStream::Use::Write);
        write.Write(Copy("0123456789abcdef"));
    }
    EXPECT_EQ(encrypted->Length(), 16);
}

TEST(SecureRandom, NeverRepeats) { EXPECT_NE(SecureRandom(16), SecureRandom(16)); }

}  // namespace
}  // namespace platform
