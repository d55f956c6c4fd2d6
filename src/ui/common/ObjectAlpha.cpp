/*
 * Works out one alpha from several layers and passes it to a renderer. Setting a layer or starting
 * a fade first stops the fade that this layer has; RefreshCurrentAlpha then takes the minimum and
 * calls the refresh function. A fade repeats that last step frame by frame in a routine on the
 * host. ObjectAlpha is that host, feeds one layer from its handles and keeps the last alpha for a
 * presenter that comes later.
 */
#include "ui/common/ObjectAlpha.h"

#include <algorithm>

#include "framework/core/TimeEx.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<ObjectAlpha> s_objectAlpha;

void AlphaMediator::SetFunc(HostFunc getHostFunc, RefreshFunc refreshAlphaFunc) {
    _getHostFunc = std::move(getHostFunc);
    _refreshAlphaFunc = std::move(refreshAlphaFunc);
}

AlphaMediator::Layer& AlphaMediator::LayerAt(int index) {
    auto& layer = _layers.at(size_t(index));
    if (!layer) layer = std::make_shared<Layer>();
    // A fade still running would write over the new value in its next frame.
    layer->fade.Stop();
    return *layer;
}

bool AlphaMediator::SetAlpha(int layer, float alpha) {
    if (layer < 0 || layer >= int(_layers.size())) return false;
    LayerAt(layer).alpha = alpha;
    RefreshCurrentAlpha();
    return true;
}

void AlphaMediator::RefreshCurrentAlpha() {
    // Layers at 0.8 and 0.3 give 0.3; with no layer made yet the result is 1.
    float alpha = 1;
    for (const auto& layer : _layers) {
        if (layer) alpha = std::min(alpha, layer->alpha);
    }
    _nowAlpha = alpha;
    if (_refreshAlphaFunc) _refreshAlphaFunc(alpha);
}

void AlphaMediator::FadeAlpha(int index, float fadeTime, float endAlpha, std::function<void()> endAction) {
    // A layer at 1 beside one at 0.4 begins at 0.4, so a fade to 0 shows at once. An index out of
    // range throws here, where SetAlpha returns false.
    LayerAt(index).alpha = _nowAlpha;
    const auto layer = _layers[size_t(index)];
    const auto host = _getHostFunc ? _getHostFunc() : nullptr;
    if (!host || !host->IsActiveAndEnabled()) {
        layer->alpha = endAlpha;
        RefreshCurrentAlpha();
        if (endAction) endAction();
        return;
    }
    const auto fade = Routine::Start(host, [&](CancellationToken token) {
        return Fade(layer, fadeTime, endAlpha, std::move(endAction), std::move(token));
    });
    layer->fade = fade;
}

Task<> AlphaMediator::Fade(std::shared_ptr<Layer> layer, float fadeTime, float endAlpha,
                           std::function<void()> endAction, CancellationToken token) {
    const float start = layer->alpha;
    float elapsed = 0;
    // The body runs once even for a time of 0: the rate is then 1 and the layer jumps to its end.
    // Going from 1 to 0 in 0.5 seconds, the rate after 0.1 seconds is 0.2 and the alpha 0.8.
    do {
        elapsed = std::min(elapsed + TimeEx::GameDeltaTime(), fadeTime);
        const float rate = fadeTime > 0 ? elapsed / fadeTime : 1;
        layer->alpha = start + std::clamp(rate, 0.0f, 1.0f) * (endAlpha - start);
        RefreshCurrentAlpha();
        co_await wait::Yield(LoopTiming::Update, token);
    } while (elapsed < fadeTime);
    if (endAction) endAction();
}

// Fade uses the mediator as well as its layer, so no fade may outlive it.
void AlphaMediator::StopFadeAll() {
    for (const auto& layer : _layers) {
        if (layer) layer->fade.Stop();
    }
}

void ObjectAlpha::OnCreated() {
    _alphaMediator.SetFunc([this]() -> Ptr<Component> { return this; },
                           [this](float alpha) { RefreshAlpha(alpha); });
}

AutoReleaseHandle ObjectAlpha::AutoRelease(float alpha) {
    if (!_requests) {
        _requests = std::make_shared<AutoReleaseStackProvider<float>>(
            AutoValidationAdapter(this), nullptr, nullptr, [this](const float&, auto& requests) {
                // Handles for 0.5 and 0.2 give 0.2; an empty list gives 1, which leaves the result
                // to the other layer.
                float lowest = 1;
                for (const float each : requests.CachedEnumerateValue()) lowest = std::min(lowest, each);
                SetAlpha(ObjectAlphaLayerType::AutoRelease, lowest);
            });
    }
    return _requests->CreateAutoRelease(alpha);
}

void ObjectAlpha::SetInterface(Ptr<IObjectRendererPresenter> objectRendererPresenter) {
    _objectRendererPresenter = std::move(objectRendererPresenter);
    if (_currentRefreshAlpha) RefreshAlpha(*_currentRefreshAlpha);
}

void ObjectAlpha::SetAlpha(ObjectAlphaLayerType layer, float alpha, bool immediate) {
    _alphaMediator.SetAlpha(int(layer), alpha);
    if (immediate && !IsNullOrInvalidRenderer(_objectRendererPresenter))
        _objectRendererPresenter->UpdateRenderer();
}

void ObjectAlpha::RefreshAlpha(float alpha) {
    // Kept even without a valid renderer, for SetInterface to apply.
    _currentRefreshAlpha = alpha;
    if (IsNullOrInvalidRenderer(_objectRendererPresenter)) return;
    _objectRendererPresenter->SetAlpha(alpha);
    _objectRendererPresenter->SetEnable(alpha > 0);
}

}  // namespace game::ui
