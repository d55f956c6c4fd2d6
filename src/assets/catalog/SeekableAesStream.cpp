/*
 * Wraps another stream and XORs the bytes that pass through with a keystream, made by encrypting
 * counters that depend only on the byte position. XOR undoes itself, so reads and writes share one
 * routine. The position is the base stream's own, so a seek needs no further state here.
 */
#include "assets/catalog/SeekableAesStream.h"

#include <algorithm>
#include <cstring>

#include "platform/crypto/KeyDerivation.h"

namespace game::assets {

namespace {

constexpr int c_keyIterations = 100;
constexpr int64_t c_block = c_aesBlockSize;
// Sets only the size of the two stack buffers, 256 * 16 = 4096 bytes each; the resulting bytes
// don't depend on it.
constexpr int64_t c_keystreamBlocks = 256;  // made at a time

// Data block 0 has a keystream block of its own, then every two blocks share one: 1 and 2, 3 and 4, ...
int64_t KeystreamIndex(int64_t block) { return (block + 1) / 2; }

}  // namespace

SeekableAesStream::SeekableAesStream(std::shared_ptr<Stream> baseStream, std::string_view password,
                                     ByteView salt)
    : _baseStream(std::move(baseStream)),
      _encryptor(CipherDirection::Encrypt, CipherMode::Ecb, CipherPadding::None,
                 DeriveShortKey(BytesOf(password), salt, c_keyIterations, c_aesBlockSize)) {}

SeekableAesStream::~SeekableAesStream() = default;

size_t SeekableAesStream::Read(std::span<uint8_t> buffer) {
    // Taken before the read, which moves the base stream past the bytes to be deciphered.
    const auto position = _baseStream->Position();
    const auto count = _baseStream->Read(buffer);
    ApplyKeystream(buffer.first(count), position);
    return count;
}

void SeekableAesStream::Write(ByteView data) {
    Bytes enciphered(data.begin(), data.end());
    ApplyKeystream(enciphered, _baseStream->Position());
    _baseStream->Write(enciphered);
}

void SeekableAesStream::ApplyKeystream(std::span<uint8_t> data, int64_t position) {
    uint64_t counters[c_keystreamBlocks][2];
    uint8_t keystream[c_keystreamBlocks][c_block];
    while (!data.empty()) {
        // At position 40 the data block is 2 and its keystream index (2 + 1) / 2 = 1. The 256
        // keystream blocks from there cover data blocks 1 to 512, so this round ends at (2 * 257 -
        // 1) * 16 = 8208.
        const auto first = KeystreamIndex(position / c_block);
        // Of the data that these blocks cover.
        const auto end = (2 * (first + c_keystreamBlocks) - 1) * c_block;
        const auto part = data.first(std::min<size_t>(data.size(), end - position));
        const auto last = KeystreamIndex((position + static_cast<int64_t>(part.size()) - 1) / c_block);
        const auto count = static_cast<size_t>(last - first + 1);
        for (size_t i = 0; i < count; ++i) {
            counters[i][0] = 2 * (static_cast<uint64_t>(first) + i);
            counters[i][1] = 0;
        }
        _encryptor.Update({reinterpret_cast<const uint8_t*>(counters), count * c_block}, keystream[0]);

        for (size_t i = 0; i < part.size();) {
            const auto place = position + static_cast<int64_t>(i);
            // Position 40 lies 8 bytes into its block, so the first run is at most 16 - 8 = 8
            // bytes; later runs start on a block boundary.
            const auto* key = keystream[KeystreamIndex(place / c_block) - first] + place % c_block;
            const auto run = std::min<size_t>(part.size() - i, c_block - place % c_block);
            for (size_t k = 0; k < run; ++k) part[i + k] ^= key[k];
            i += run;
        }
        data = data.subspan(part.size());
        position += static_cast<int64_t>(part.size());
    }
}

void SeekableAesStream::Dispose() {
    if (_autoDisposeBaseStream) _baseStream->Dispose();
}

}  // namespace game::assets
