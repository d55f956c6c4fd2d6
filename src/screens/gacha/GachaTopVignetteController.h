#pragma once

#include "platform/camera/Camera.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/diorama/DioramaTurner.h"
#include "screens/gacha/GachaTopViewModels.h"
#include "ui/effects/EffectInfo.h"

namespace game::screens {

class GachaDioramaModule;
struct IDioramaPlacementPresenter;

// Shows the diorama of one gacha at a time: it turns under fingers, and those whom the gacha features step
// onto it.
class GachaTopVignetteController final : public Object, public Implements<IDisposable> {
public:
    ~GachaTopVignetteController() override { Dispose(); }
    void Dispose() override;

    // In place of the one before. Everybody waits outside.
    Task<> ChangeDiorama(GachaTopVignetteViewModel vignette);
    void PlayFrameIn(const std::string& withoutCharacterId = {});
    void PlayFrameInTargetCharacter(const std::string& characterId);  // with an effect
    Task<> PlayEffect(std::string effectName);  // in place of the one before; none without a name

    void UpdateByFrame();
    bool EnableInput = false;
    bool IsDragging() const { return _isDragging; }  // this touch is no tap
    void ResetPosition() const;

private:
    Task<> FrameIn(std::vector<Ptr<IDioramaPlacementPresenter>> placements, bool isTarget);
    std::optional<int> HoleOf(const std::string& characterId) const;

    Inject<GachaDioramaModule> _diorama;
    Inject<Camera> _camera{"GachaTopCamera"};
    GachaTopVignetteViewModel _vignette;
    CancellationTokenSource _change;  // of the diorama
    ui::EffectInfoRef _effect;        // over the diorama
    std::optional<DioramaTurner> _turner;
    Vector2 _touchStart;
    bool _isTouched = false, _isDragging = false;
};

}  // namespace game::screens
