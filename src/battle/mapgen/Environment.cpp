/*
 * Turns a seed and a key into one random stream per RandomType, and selects the stream that draws
 * come from. SetupRandomSeeds fills _streams. Opening or closing a scope runs the callback given
 * to _scopes, which points _current into _streams, and the draws go through that pointer. The
 * vector must therefore keep its size once it is built.
 */
#include "battle/mapgen/Environment.h"

#include "framework/bytes/PackUtility.h"
#include "framework/math/Flags.h"
#include "platform/settings/Settings.h"
#include "platform/text/Guid.h"

namespace game::battle {

namespace {

constexpr int c_streamCount = static_cast<int>(RandomType::_Max);

// A new seed is written back into text, which is how it gets into _seed.
Guid ReadSeed(std::string& text) {
    if (!text.empty()) return TryParse<Guid>(text).value_or(Guid());
    const auto guid = Guid::New();
    text = ToText(guid, "N");
    return guid;
}

int32_t IntAt(const std::array<uint8_t, 16>& bytes, int index) {
    return PackUtility::GetIntFromBytes_LE(bytes, static_cast<size_t>(index) * 4);
}

}  // namespace

Environment::Environment()
    : _streams(c_streamCount, SeededRandom(0)),
      _scopes(std::make_shared<AutoReleaseStackProvider<RandomType>>(
          nullptr, nullptr, nullptr, [this](RandomType, AutoReleaseStackProvider<RandomType>& scopes) {
              RandomType newest;
              _current = scopes.TryGetFirstValue(newest) ? &_streams[static_cast<int>(newest)] : nullptr;
          })) {}

Environment::~Environment() { _scopes->Invalidate(); }

void Environment::SetupRandomSeeds(const MGSeedParam& seed) {
    _seed = seed;
    auto bytes = ReadSeed(_seed.Guid).ToLittleEndian();
    // Made before the bytes are scrambled in place. Streams 0 to 3 start from a scrambled integer
    // alone. The later ones mix it with a draw of a plain stream: stream 5 takes the first draw of
    // first[1], stream 9 the second. So the order of this loop and of RandomType decides what a
    // seed yields.
    std::vector<SeededRandom> first;
    for (int i = 0; i < 4; ++i) first.emplace_back(IntAt(bytes, i));

    PackUtility::CryptDataFromKey(
        true, bytes, seed.Key.empty() ? Settings::Get("keys.Default_MapGenerateSeedKey") : seed.Key);
    for (int i = 0; i < c_streamCount; ++i) {
        const int32_t scrambled = IntAt(bytes, i % 4);
        _streams[i] = SeededRandom(i < 4 ? scrambled : first[i % 4].NextInt() ^ scrambled);
    }
    _current = nullptr;
}

void Environment::Clear() {
    _scopes->IncrementGeneration();
    _current = nullptr;
    _dynamicGimmickId = 0;
    _flags = EnvironmentFlag::None;
}

Environment::RandomScope Environment::AutoReleaseRandomType(RandomType type) {
    return _scopes->CreateAutoRelease(type);
}

std::optional<RandomType> Environment::CurrentRandomType() const {
    if (!_current) return std::nullopt;
    return static_cast<RandomType>(_current - _streams.data());
}

bool Environment::IsFlag(EnvironmentFlag flags) const { return HasAny(_flags, flags); }
void Environment::SetFlag(EnvironmentFlag flags, bool value) { _flags = WithFlags(_flags, flags, value); }

void Environment::ThrowNoStream() { throw NullReferenceException("No random stream is selected"); }

}  // namespace game::battle
