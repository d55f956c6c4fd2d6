/*
 * Measures reading a hundred files from an encrypted bundle on disk, and beside it the bare
 * OpenSSL and zlib calls for a like amount of data. Both work on the texts that BenchFiles makes
 * on its first call and then reuses. What the first takes beyond the second is the cost of the
 * streams, the file and the bundle class.
 */
#include <benchmark/benchmark.h>
#include <openssl/evp.h>
#include <zlib.h>

#include <filesystem>

#include "assets/catalog/AssetBundle.h"
#include "assets/catalog/LimitedFileStream.h"
#include "assets/catalog/SeekableAesStream.h"
#include "platform/crypto/Deflate.h"

namespace game::assets {

// Texts and tables, as most of the content is.
const AssetBundle::Files& BenchFiles() {
    static const auto files = [] {
        AssetBundle::Files made;
        // The seed is fixed and uint32_t wraps on overflow, so each run gets the same texts. The
        // top eight bits pick a character from 0 to 255: the first number is 1'015'568'748, which
        // gives character_60.
        uint32_t random = 1;
        for (int i = 0; i < 100; ++i) {
            std::string text;
            // The last line is added whole, so a text may pass 100'000 by up to 35 bytes. The
            // buffers of 200'000 below have to hold it.
            while (text.size() < 100'000) {
                random = random * 1'664'525 + 1'013'904'223;
                text += "say character_" + std::to_string(random >> 24) + " \"Line " +
                        std::to_string(random) + "\"\n";
            }
            made.emplace_back("story/" + std::to_string(i) + ".story", Bytes(text.begin(), text.end()));
        }
        return made;
    }();
    return files;
}

void ReadBundle(benchmark::State& state) {
    const auto path = std::filesystem::temp_directory_path() / "bench.bundle";
    {
        // The block lets go of the written file before the loop opens the same path for reading.
        const auto file = std::make_shared<FileStream>(path, FileMode::Create);
        SeekableAesStream(file, "password", BytesOf("salt")).Write(AssetBundle::Pack(BenchFiles()));
    }
    for (auto _ : state) {
        // The bundle is opened anew in each iteration, so opening counts along with the hundred
        // reads.
        const AssetBundle bundle(std::make_shared<SeekableAesStream>(
            std::make_shared<LimitedFileStream>(path), "password", BytesOf("salt")));
        for (const auto& [name, content] : BenchFiles()) benchmark::DoNotOptimize(bundle.Read(name));
    }
    std::filesystem::remove(path);
}
BENCHMARK(ReadBundle)->Unit(benchmark::kMillisecond);

// The same amount of work for the two libraries alone: half as much keystream as data, and unpacking.
void ReadBundleLibrariesOnly(benchmark::State& state) {
    std::vector<Bytes> packed;
    for (const auto& [name, content] : BenchFiles()) packed.push_back(Deflate(content, DeflateFormat::Zlib));
    const uint8_t key[16] = {};
    auto* cipher = EVP_CIPHER_CTX_new();
    EVP_EncryptInit_ex(cipher, EVP_aes_128_ecb(), nullptr, key, nullptr);
    Bytes keystream(200'000), unpacked(200'000);
    for (auto _ : state) {
        for (size_t i = 0; i < packed.size(); ++i) {
            int size = 0;
            // Half of the packed size in whole blocks of 16 bytes: 1000 bytes give 1000 / 32 * 16
            // = 496. With whole blocks the cipher holds nothing back for the next call.
            EVP_EncryptUpdate(cipher, keystream.data(), &size, packed[i].data(),
                              int(packed[i].size() / 32 * 16));
            // uncompress reads the room of the buffer from length and writes the unpacked size
            // into it, so it must be set again for each file.
            uLongf length = unpacked.size();
            uncompress(unpacked.data(), &length, packed[i].data(), packed[i].size());
            benchmark::DoNotOptimize(unpacked.data());
        }
    }
    EVP_CIPHER_CTX_free(cipher);
}
BENCHMARK(ReadBundleLibrariesOnly)->Unit(benchmark::kMillisecond);

}  // namespace game::assets
