#include "battle/units/SafeEffect.h"

#include "framework/async/AsyncFlow.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/scene/SceneObject.h"

namespace game::battle {

Ref<SafeEffectDisposable> SafeEffectDisposable::CreateSafeEffect(EffectCreator effectCreator) {
    auto effect = New<SafeEffectDisposable>();
    if (effectCreator) AsyncFlow::Run(effect->Load(std::move(effectCreator)));
    return effect;
}

SafeEffectDisposable::~SafeEffectDisposable() {
    RunHook([this] { Dispose(); });
}

Task<> SafeEffectDisposable::Load(EffectCreator effectCreator) {
    _isLoading = true;
    const auto end = OnRelease([this] { _isLoading = false; });
    const auto effect = co_await effectCreator(_loading.Token());
    if (!effect) co_return;
    if (_isDisposed) {
        effect->Stop(IsImmediatelyStop);
    } else {
        _effectInfo = effect;
    }
}

void SafeEffectDisposable::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    _loading.Cancel();
    if (const auto effect = std::exchange(_effectInfo, nullptr)) effect->Stop(IsImmediatelyStop);
}

void SafeEffectDisposable::TransformAction(const std::function<void(Transform&)>& action, bool deep) const {
    if (_effectInfo) _effectInfo->NodeAction([&](SceneObject& node) { action(*node.GetTransform()); }, deep);
}

Task<> SafeEffectDisposable::WaitForReadyEffectInfo(CancellationToken cancellationToken) {
    while (_isLoading && !_isDisposed) co_await wait::Yield(LoopTiming::Update, cancellationToken);
}

Task<> SafeEffectDisposable::WaitForCompletion(CancellationToken cancellationToken) {
    co_await WaitForReadyEffectInfo(cancellationToken);
    cancellationToken.ThrowIfCancellationRequested();
    while (_effectInfo && _effectInfo->CheckPlayingDeep())
        co_await wait::Yield(LoopTiming::Update, cancellationToken);
}

}  // namespace game::battle
