#pragma once

#include <bit>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "platform/crypto/Aes.h"
#include "platform/math/Vector3.h"

namespace game {

// Digests: MD5, 16 bytes, or 32 lower-case hexadecimal digits. On any thread. A size of 0 means all that is
// left.
std::string MakeMD5String(ByteView data, int size = 0);
std::string MakeMD5String(Stream& stream);
Bytes MakeMD5Bytes(Stream& stream, int size = 0);  // from its position on, at most so many
Bytes MakeMD5Bytes(ByteView data, int offset = 0, int size = 0);
std::string MD5BytesToString(ByteView bytes);

// AES-128-CBC. The data ends with a check byte, so that it comes back whole and a wrong key is noticed; it is
// no protection against changes.
struct AESKeyIV {
    Bytes Key;
    Bytes IV;
};
AESKeyIV MakeAESKeyIV(std::string_view password, std::string_view salt);
// None on a failure: a key or vector of a wrong length, one pair in 256 that could never be decrypted, or
// data that was not encrypted under this pair.
std::optional<Bytes> AESEncrypt(ByteView source, ByteView rgbKey, ByteView rgbIV);
std::optional<Bytes> AESDecrypt(ByteView source, ByteView rgbKey, ByteView rgbIV);
std::optional<Bytes> AESSimpleEncrypt(ByteView source, std::string_view password, std::string_view salt);
std::optional<Bytes> AESSimpleDecrypt(ByteView source, std::string_view password, std::string_view salt);
// The bare cipher over another stream, without the check byte: filled up with zeros, which stay when it is
// decrypted. None for a key or vector of a wrong length.
std::unique_ptr<CipherStream> AESEncrypt(std::shared_ptr<Stream> stream, CipherStream::Use mode,
                                         ByteView rgbKey, ByteView rgbIV);
std::unique_ptr<CipherStream> AESDecrypt(std::shared_ptr<Stream> stream, CipherStream::Use mode,
                                         ByteView rgbKey, ByteView rgbIV);

// Below 0 when x comes first. Missing arrays come before all others, those that are too short before the
// rest.
int BytesCompare(const Bytes* x, int offsetX, const Bytes* y, int offsetY, int size);
int BytesCompare(const Bytes* x, const Bytes* y);

Bytes Vector3ToBytes(const Vector3& vec);               // 12, lowest byte first
std::optional<Vector3> BytesToVector3(ByteView bytes);  // none unless there are 12
constexpr int64_t ConvertDoubleToLong(double val) { return std::bit_cast<int64_t>(val); }  // the same bits
constexpr double ConvertLongToDouble(int64_t val) { return std::bit_cast<double>(val); }

}  // namespace game
