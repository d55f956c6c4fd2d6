/*
 * Makes MD5 digests, encrypts with AES, and compares or converts byte arrays. The functions that
 * encrypt a whole buffer append a check byte derived from key and vector, and their counterparts
 * look for it once the zero padding is stripped. The stream versions share the cipher settings but
 * not that byte. An Exception thrown in the cipher code comes out as an empty optional or a null
 * stream, so callers test the result.
 */
#include "framework/bytes/Cryptography.h"

#include <algorithm>
#include <cstring>

#include "framework/bytes/ByteUtility.h"
#include "framework/memory/CacheUtility.h"

namespace game {

namespace {

uint8_t CheckByte(ByteView key, ByteView iv) {
    const auto at = [](ByteView bytes, size_t place) {
        if (bytes.empty()) throw ArgumentException("AES needs a key and a vector");
        // A key or vector that is too short lends its last byte instead of being read past its
        // end.
        return bytes[std::min(place, bytes.size() - 1)];
    };
    return at(key, 5) ^ at(iv, 11);
}

Bytes RunAes(CipherDirection direction, ByteView data, ByteView key, ByteView iv) {
    AesCipher cipher(direction, CipherMode::Cbc, CipherPadding::Zeros, key, iv);
    // Leaves room for two blocks more than the input, then shrinks to what was written: 17 bytes
    // get room for 49 and come out as 32.
    Bytes out(data.size() + 2 * c_aesBlockSize);
    const auto done = cipher.Update(data, out.data());
    out.resize(done + cipher.Finish(out.data() + done));
    return out;
}

std::unique_ptr<CipherStream> MakeCipherStream(CipherDirection direction, std::shared_ptr<Stream> stream,
                                               CipherStream::Use mode, ByteView key, ByteView iv) {
    try {
        AesCipher cipher(direction, CipherMode::Cbc, CipherPadding::Zeros, key, iv);
        return std::make_unique<CipherStream>(std::move(stream), std::move(cipher), mode);
    } catch (const Exception&) {
        return nullptr;
    }
}

int CompareMissing(const Bytes* x, const Bytes* y) { return x ? y ? 0 : 1 : y ? -1 : 0; }

}  // namespace

std::string MakeMD5String(ByteView data, int size) { return MD5BytesToString(MakeMD5Bytes(data, 0, size)); }
std::string MakeMD5String(Stream& stream) { return MD5BytesToString(MakeMD5Bytes(stream)); }

Bytes MakeMD5Bytes(Stream& stream, int size) {
    const auto hash = CacheUtility::GetCache_MD5Provider();
    const auto buffer = CacheUtility::GetCache_ZBuffer();
    // Without a size, reads on until the stream gives nothing. A stream that ends before the given
    // size is no error: the digest covers what there was.
    for (auto left = size > 0 ? static_cast<size_t>(size) : SIZE_MAX; left > 0;) {
        const auto count = stream.Read(std::span(*buffer).first(std::min(left, buffer->size())));
        if (count == 0) break;
        hash->Add(std::span(*buffer).first(count));
        // Takes off what was really read, which may be less than was asked for.
        left -= count;
    }
    return hash->Finish();
}

Bytes MakeMD5Bytes(ByteView data, int offset, int size) {
    const auto start = static_cast<size_t>(offset);
    const auto count = static_cast<size_t>(std::max(size, 0));
    // Subtracting on the right keeps the test from overflowing. An offset equal to the length
    // passes and gives the digest of no bytes.
    if (offset < 0 || start > data.size() || count > data.size() - start) {
        throw ArgumentException("The range to hash runs past the data");
    }
    const auto hash = CacheUtility::GetCache_MD5Provider();
    hash->Add(data.subspan(start, count > 0 ? count : data.size() - start));
    return hash->Finish();
}

std::string MD5BytesToString(ByteView bytes) { return ToHex(bytes); }

// A digest has 16 bytes, just what the key and the vector need, so text of any length will do.
// Equal texts give an equal pair, which is how AESSimpleDecrypt finds it again.
AESKeyIV MakeAESKeyIV(std::string_view password, std::string_view salt) {
    return {Md5(BytesOf(password)), Md5(BytesOf(salt))};
}

std::optional<Bytes> AESEncrypt(ByteView source, ByteView rgbKey, ByteView rgbIV) {
    // Nothing stays nothing, without a check byte; AESDecrypt mirrors this.
    if (source.empty()) return Bytes();
    try {
        const auto check = CheckByte(rgbKey, rgbIV);
        if (check == 0) return std::nullopt;  // could not be told from the zeros that fill the last block
        Bytes plain(source.begin(), source.end());
        // Stands after the data so that the data's own trailing zeros survive. With check 5A, the
        // bytes 07 00 are encrypted as 07 00 5A and 13 zeros; decryption strips the 13, takes off
        // 5A and has 07 00 again.
        plain.push_back(check);
        return RunAes(CipherDirection::Encrypt, plain, rgbKey, rgbIV);
    } catch (const Exception&) {
        return std::nullopt;
    }
}

std::optional<Bytes> AESDecrypt(ByteView source, ByteView rgbKey, ByteView rgbIV) {
    if (source.empty()) return Bytes();
    try {
        auto plain = RunAes(CipherDirection::Decrypt, source, rgbKey, rgbIV);
        while (!plain.empty() && plain.back() == 0) plain.pop_back();
        // Only zeros, or another last byte, mean that the data doesn't belong to this pair.
        if (plain.empty() || plain.back() != CheckByte(rgbKey, rgbIV)) return std::nullopt;
        plain.pop_back();
        return plain;
    } catch (const Exception&) {
        return std::nullopt;
    }
}

std::optional<Bytes> AESSimpleEncrypt(ByteView source, std::string_view password, std::string_view salt) {
    const auto [key, iv] = MakeAESKeyIV(password, salt);
    return AESEncrypt(source, key, iv);
}
std::optional<Bytes> AESSimpleDecrypt(ByteView source, std::string_view password, std::string_view salt) {
    const auto [key, iv] = MakeAESKeyIV(password, salt);
    return AESDecrypt(source, key, iv);
}

std::unique_ptr<CipherStream> AESEncrypt(std::shared_ptr<Stream> stream, CipherStream::Use mode,
                                         ByteView rgbKey, ByteView rgbIV) {
    return MakeCipherStream(CipherDirection::Encrypt, std::move(stream), mode, rgbKey, rgbIV);
}
std::unique_ptr<CipherStream> AESDecrypt(std::shared_ptr<Stream> stream, CipherStream::Use mode,
                                         ByteView rgbKey, ByteView rgbIV) {
    return MakeCipherStream(CipherDirection::Decrypt, std::move(stream), mode, rgbKey, rgbIV);
}

int BytesCompare(const Bytes* x, int offsetX, const Bytes* y, int offsetY, int size) {
    if (!x || !y) return CompareMissing(x, y);
    // Signed 64-bit arithmetic: an offset of 12 into 10 bytes leaves -2, where an unsigned
    // difference would be huge.
    if (static_cast<int64_t>(x->size()) - offsetX < size) return -1;
    if (static_cast<int64_t>(y->size()) - offsetY < size) return 1;
    for (int i = 0; i < size; ++i) {
        if (const int difference = (*x)[offsetX + i] - (*y)[offsetY + i]) return difference;
    }
    return 0;
}

int BytesCompare(const Bytes* x, const Bytes* y) { return Misc::BytesCompare(x, y); }

Bytes Vector3ToBytes(const Vector3& vec) {
    Bytes bytes(3 * sizeof(float));
    // Relies on Vector3 starting with its three floats, one right after the other; BytesToVector3
    // relies on the same layout.
    std::memcpy(bytes.data(), &vec, bytes.size());
    return bytes;
}

std::optional<Vector3> BytesToVector3(ByteView bytes) {
    if (bytes.size() != 3 * sizeof(float)) return std::nullopt;
    Vector3 vec;
    std::memcpy(static_cast<void*>(&vec), bytes.data(), bytes.size());
    return vec;
}

}  // namespace game
