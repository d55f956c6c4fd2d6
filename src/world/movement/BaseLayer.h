#pragma once

#include <functional>
#include <optional>
#include <vector>

namespace game::world {

enum class LayerUpdateResult {
    // Whether it wants one more call at the late update.
    Completed = 0,
    NeedUpdate
};

// What one source says. T has IsEnabled, Equals, MergeFrom and Reset.
template <class T>
class LayerInfo {
public:
    explicit LayerInfo(T param) : Param(std::move(param)) {}

    T Param;

    bool IsEnabled() const { return Param.IsEnabled(); }
    void SetParam(const T& param) { Param = param; }
    bool Equals(const T& param) const { return Param.Equals(param); }
    void MergeFrom(const LayerInfo* info) {
        if (info) Param.MergeFrom(info->Param);
    }
    void Reset() { Param.Reset(); }
};

// Folds what several sources say into one result. Each source writes a layer of its own; the first layer is
// no source, and the active one holds the result.
template <class T>
class BaseLayer {
public:
    using UpdateFunc = std::function<LayerUpdateResult(const T&)>;

    explicit BaseLayer(int layerSize) : _layer(static_cast<size_t>(layerSize)) {}
    virtual ~BaseLayer() = default;

    void SetUpdateFunc(UpdateFunc func) { _updateFunc = std::move(func); }  // told of each new result

    virtual int ActiveIndex() const = 0;
    virtual T CreateDefaultParam() const = 0;

    virtual bool TryGetActiveInfo(T& outParam) const {
        const auto& active = _layer.at(static_cast<size_t>(ActiveIndex()));
        outParam = active ? active->Param : T();
        return active.has_value();
    }
    virtual LayerInfo<T>& GetInfo(int layerIndex) {
        auto& info = _layer.at(static_cast<size_t>(layerIndex));
        if (!info) info.emplace(CreateDefaultParam());
        return *info;
    }

    virtual void UpdateLayer() {
        auto& active = GetInfo(ActiveIndex());
        active.Reset();
        for (size_t i = 1; i < _layer.size(); ++i) active.MergeFrom(_layer[i] ? &*_layer[i] : nullptr);
        _isNeedUpdate = false;
        const T result = active.Param;
        if (_updateFunc && _updateFunc(result) == LayerUpdateResult::NeedUpdate) _isNeedUpdate = true;
    }
    virtual void LateUpdateLayer() {
        if (_isNeedUpdate) UpdateLayer();
    }
    // Costs nothing when it changes nothing, so sources may write every frame.
    virtual void SetParam(int layerIndex, const T& param) {
        if (!param.IsEnabled() && !_layer.at(static_cast<size_t>(layerIndex))) return;
        auto& info = GetInfo(layerIndex);
        if (info.Equals(param)) return;
        info.SetParam(param);
        UpdateLayer();
    }
    virtual void ResetAllLayer() {
        for (auto& info : _layer) {
            if (info) info->Reset();
        }
    }

private:
    std::vector<std::optional<LayerInfo<T>>> _layer;  // none until it is first needed
    UpdateFunc _updateFunc;
    bool _isNeedUpdate = false;
};

}  // namespace game::world
