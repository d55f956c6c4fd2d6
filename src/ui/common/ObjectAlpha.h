#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseStackProvider.h"
#include "platform/object/Implements.h"
#include "platform/scene/Routine.h"
#include "platform/scene/SceneObject.h"
#include "ui/common/IObjectRendererPresenter.h"

namespace game::ui {

// Several layers of transparency, of which the most transparent one is seen.
class AlphaMediator {
public:
    using HostFunc = std::function<Ptr<Component>()>;
    using RefreshFunc = std::function<void(float)>;

    explicit AlphaMediator(int layerCount) : _layers(size_t(layerCount)) {}
    ~AlphaMediator() { StopFadeAll(); }

    void SetFunc(HostFunc getHostFunc, RefreshFunc refreshAlphaFunc);
    float NowAlpha() const { return _nowAlpha; }

    bool SetAlpha(int layer, float alpha);  // false when there is no such layer
    // From what is seen now, in game time. The end action comes one frame after the end; without a host that
    // is on, both come at once.
    void FadeAlpha(int layer, float fadeTime, float endAlpha, std::function<void()> endAction = nullptr);
    void StopFadeAll();
    void RefreshCurrentAlpha();

private:
    struct Layer {
        float alpha = 1;
        Routine fade;
    };
    Task<> Fade(std::shared_ptr<Layer> layer, float fadeTime, float endAlpha, std::function<void()> endAction,
                CancellationToken token);
    Layer& LayerAt(int index);

    std::vector<std::shared_ptr<Layer>> _layers;  // made at their first use; others don't count
    HostFunc _getHostFunc;
    RefreshFunc _refreshAlphaFunc;
    float _nowAlpha = 1;
};

enum class ObjectAlphaLayerType { Master, AutoRelease, _Max };

// How transparent a model is, for all who want to hide it.
class ObjectAlpha final : public Component {
public:
    // Of all handles that are held, the lowest alpha counts.
    [[nodiscard]] AutoReleaseHandle AutoRelease(float alpha);
    void SetInterface(Ptr<IObjectRendererPresenter> objectRendererPresenter);

    void SetAlpha(ObjectAlphaLayerType layer, float alpha, bool immediate = false);
    void FadeAlpha(ObjectAlphaLayerType layer, float fadeTime, float endAlpha,
                   std::function<void()> endAction = nullptr) {
        _alphaMediator.FadeAlpha(int(layer), fadeTime, endAlpha, std::move(endAction));
    }
    float NowAlpha() const { return _alphaMediator.NowAlpha(); }

protected:
    void OnCreated() override;
    void OnDestroyed() override { _alphaMediator.StopFadeAll(); }

private:
    void RefreshAlpha(float alpha);

    AlphaMediator _alphaMediator{int(ObjectAlphaLayerType::_Max)};
    Ptr<IObjectRendererPresenter> _objectRendererPresenter;
    std::shared_ptr<AutoReleaseStackProvider<float>> _requests;
    std::optional<float> _currentRefreshAlpha;
};

}  // namespace game::ui
