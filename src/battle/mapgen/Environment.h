#pragma once

#include <optional>

#include "battle/mapgen/MapGenTypes.h"
#include "battle/mapgen/SeededRandom.h"
#include "data/definition/ObjectLabel.h"
#include "data/mapgen/GeneralParam.h"
#include "framework/pooling/AutoReleaseStackProvider.h"

namespace game::battle {

// Each kind of generation step draws from a stream of its own, so that a draw more or less in one step
// changes nothing in the others.
enum class RandomType {
    Route,
    Wall,
    Enemy,
    Coin,
    Breakable,
    Decoration,
    LocatorDecoration,
    GimmickNormal,
    GimmickSpecial,
    Ground,
    Road,
    _Max
};

enum class EnvironmentFlag : int32_t { None = 0, ValidGameClearItem = 1, ValidBoss = 2, _ValidClear = 3 };

// The random numbers and running ids of a floor: the same for a seed and key on every device.
class Environment {
public:
    using RandomScope = AutoReleaseStackProvider<RandomType>::Handle;

    Environment();
    ~Environment();
    Environment(const Environment&) = delete;

    // Without a seed text a new one is made, and Seed() tells it. A text that is no Guid counts as all zeros.
    void SetupRandomSeeds(const MGSeedParam& seed);
    void Clear();  // before each floor: closes all scopes, ids begin anew; the streams go on
    const MGSeedParam& Seed() const { return _seed; }

    // Draws come from the stream of the scope that was opened last and is still held. Without one they throw
    // NullReferenceException.
    [[nodiscard]] RandomScope AutoReleaseRandomType(RandomType type);
    std::optional<RandomType> CurrentRandomType() const;
    float GetRandomFloat1() { return static_cast<float>(Stream().NextUnit()); }  // 0 to 1
    float GetRandomMinMax(const MinMax& range) { return range.Min + range.Length() * GetRandomFloat1(); }
    int GetRandomMinMaxInt(const MinMaxInt& range) { return GetRandom(range.Min, range.Max + 1); }
    int GetRandom() { return Stream().NextInt(); }
    int GetRandom(int maxValue) { return Stream().NextBelow(maxValue); }
    int GetRandom(int minValue, int maxValue) { return Stream().NextInRange(minValue, maxValue); }

    std::string GenerateDynamicGimmickId() { return std::to_string(++_dynamicGimmickId); }

    bool IsFlag(EnvironmentFlag flags) const;
    void SetFlag(EnvironmentFlag flags, bool value);

private:
    SeededRandom& Stream() {
        if (!_current) [[unlikely]]
            ThrowNoStream();
        return *_current;
    }
    [[noreturn]] static void ThrowNoStream();

    std::vector<SeededRandom> _streams;
    SeededRandom* _current = nullptr;
    std::shared_ptr<AutoReleaseStackProvider<RandomType>> _scopes;
    int64_t _dynamicGimmickId = 0;
    MGSeedParam _seed;
    EnvironmentFlag _flags = EnvironmentFlag::None;
};

using data::GetIdWithDynamic;  // the ids of the floor's own run-time rows and objects

}  // namespace game::battle
