#include "ui/layouts/StarStampProviders.h"

#include "ui/common/UILayers.h"
#include "ui/widgets/StarStampEffects.h"

namespace game::ui {

namespace {

// Its place on the screen, which it gives back at the end.
class EffectPlace {
public:
    EffectPlace(IUILayerRoot& layers, Ptr<SceneObject> parent)
        : _holder(layers.RequestPostCanvasRoot()), _parent(parent ? std::move(parent) : _holder->Root()) {}
    EffectPlace(const EffectPlace&) = delete;
    ~EffectPlace() { _holder->Dispose(); }
    const Ptr<SceneObject>& Parent() const { return _parent; }

private:
    UIRootHolderRef _holder;
    Ptr<SceneObject> _parent;
};

// Removes the effect at the end of the scope.
struct EffectEnd {
    Ptr<StarStampEffect> effect;
    ~EffectEnd() {
        if (effect) effect->Dispose();
    }
};

}  // namespace

Task<> GetStarStampEffectProvider::CreateAndAppear(int64_t count, CancellationToken token,
                                                   Ptr<SceneObject> parent) {
    const EffectPlace place(*_uiLayerRoot, std::move(parent));
    const auto effect = co_await UIGetStarStampEffect::Create(place.Parent(), count, token);
    const EffectEnd end{effect};
    if (effect) co_await effect->Appear(token);
}

Task<> GetStartStampCharacterEffectProvider::CreateAndAppear(Vector3 iconPosition, int64_t starCount,
                                                             CancellationToken token,
                                                             std::function<void()> onEarlyComplete,
                                                             Ptr<SceneObject> parent) {
    const EffectPlace place(*_uiLayerRoot, std::move(parent));
    const auto effect = co_await UIGetStarStampCharacterEffect::Create(place.Parent(), starCount, token);
    const EffectEnd end{effect};
    if (!effect) co_return;
    effect->OnEarlyComplete = std::move(onEarlyComplete);
    co_await effect->Appear(iconPosition, token);
}

Task<> GetStartStampIconEffectProvider::CreateAndAppear(Vector3 iconPosition, int64_t starCount,
                                                        CancellationToken token, Ptr<SceneObject> parent) {
    const EffectPlace place(*_uiLayerRoot, std::move(parent));
    const auto effect = co_await UIGetStarStampIconEffect::Create(place.Parent(), starCount, token);
    const EffectEnd end{effect};
    if (effect) co_await effect->Appear(iconPosition, token);
}

}  // namespace game::ui
