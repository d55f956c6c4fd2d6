#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"
#include "ui/effects/EffectInfo.h"

namespace game::battle {

struct IInGameFxPreLoader;

// Where points are earned and who gets them; asked in every frame.
struct ISurveyPointEmitPositionInfo {
    virtual ~ISurveyPointEmitPositionInfo() = default;
    virtual Vector3 EmitPos() const = 0;
    virtual std::optional<Vector3> SuctionPos() const = 0;  // none once he is gone
};
using SurveyPointEmitPositionInfoRef = std::shared_ptr<const ISurveyPointEmitPositionInfo>;

struct ISurveyPointEffectPlayer : Implements<IDisposable> {
    virtual Task<> Preload(Ptr<IInGameFxPreLoader> inGameFxPreLoader, CancellationToken token = {}) = 0;
    // Ends when all orbs have landed. Told for each of them how many are still to come, down to 0, whatever
    // happens to them.
    virtual Task<> PlaySearchPointEffect(SurveyPointEmitPositionInfoRef info, int dropCount,
                                         std::function<void(int remain)> onAbsorption = nullptr,
                                         CancellationToken token = {}) = 0;
};

// Shows points as orbs that fly out from where they were earned, hover, and fly to whoever earned them.
class SurveyPointEffectPlayer final : public Object, public Implements<ISurveyPointEffectPlayer> {
public:
    static constexpr size_t Limit = 30;  // orbs at once; more of them land unseen

    struct EmitParam {  // seconds and lengths
        float ScatterTime = 0.8f;
        float ScatterPhaseTime = 1.0f;  // until the flight to the receiver may begin
        float ScatterLength = 5.0f;
        float ScatterLengthDiff = 1.0f;  // either way
        float SuctionTime = 0.3f;
    };

    Task<> Preload(Ptr<IInGameFxPreLoader> inGameFxPreLoader, CancellationToken token = {}) override;
    Task<> PlaySearchPointEffect(SurveyPointEmitPositionInfoRef info, int dropCount,
                                 std::function<void(int remain)> onAbsorption = nullptr,
                                 CancellationToken token = {}) override;
    void Dispose() override;
    static bool IsPlaying(const ui::EffectInfoRef& effectInfo, const CancellationToken& token);

private:
    struct Award;
    Task<> EmitFx(SurveyPointEmitPositionInfoRef info, EmitParam param, std::shared_ptr<Award> award,
                  CancellationToken token);
    void StopAll();

    std::vector<ui::EffectInfoRef> _playingEffects;
    CancellationTokenSource _cts;
};

// Keeps one effect as it was last asked for, also while it is still being made. Its owner updates it each
// frame.
class InGameEffectProcessor final : public Object {
public:
    enum class EffectState { None, Create, Creating, Stop, StopImmediate };
    using CreateEffectFunc = std::function<Task<ui::EffectInfoRef>()>;

    explicit InGameEffectProcessor(CreateEffectFunc createEffectFunc)
        : _createEffectFunc(std::move(createEffectFunc)) {}

    void CreateEffect() { _effectState = EffectState::Create; }
    void StopEffect(bool immediate) {
        _effectState = immediate ? EffectState::StopImmediate : EffectState::Stop;
    }
    void Update();
    const ui::EffectInfoRef& EffectInfo() const { return _effectInfo; }

private:
    Task<> Create();
    void Drop();  // at once

    CreateEffectFunc _createEffectFunc;
    ui::EffectInfoRef _effectInfo;
    EffectState _effectState = EffectState::None;
    bool _creatingEffect = false;
};

}  // namespace game::battle
