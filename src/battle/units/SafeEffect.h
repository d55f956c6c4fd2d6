#pragma once

#include "platform/object/Implements.h"
#include "platform/scene/Transform.h"
#include "ui/effects/EffectInfo.h"

namespace game::battle {

// An effect that may still be loading. It stops when this is disposed, also if it arrives only then.
class SafeEffectDisposable final : public Object, public Implements<IDisposable> {
public:
    using EffectCreator = std::function<Task<ui::EffectInfoRef>(CancellationToken)>;

    static Ref<SafeEffectDisposable> CreateSafeEffect(EffectCreator effectCreator);
    ~SafeEffectDisposable() override;

    void Dispose() override;
    void TransformAction(const std::function<void(Transform&)>& action, bool deep) const;
    // Until it has arrived, if it ever does.
    Task<> WaitForReadyEffectInfo(CancellationToken cancellationToken);
    // Until it has played.
    Task<> WaitForCompletion(CancellationToken cancellationToken);

    bool IsImmediatelyStop = false;

private:
    Task<> Load(EffectCreator effectCreator);

    const CancellationTokenSource _loading;
    ui::EffectInfoRef _effectInfo;
    bool _isLoading = false;
    bool _isDisposed = false;
};

}  // namespace game::battle
