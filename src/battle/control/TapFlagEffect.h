#pragma once

#include "battle/parties/PartyInput.h"
#include "battle/units/SafeEffect.h"
#include "framework/async/AppTask.h"
#include "framework/collections/LazyGetter.h"

namespace game::ui {
struct IBattleResourceSource;
struct ISystemSePlayer;
}  // namespace game::ui

namespace game::battle {

// The flag itself, on the field.
struct ITapFlagPresenter {
    virtual ~ITapFlagPresenter() = default;
    virtual bool IsActiveFlag() const = 0;
    virtual void Initialize(const Ptr<ui::IBattleResourceSource>& battleResourceSource) = 0;
    virtual void UpdatePosition(const Vector3& position) = 0;
    virtual void SetFlagInGame(const Vector3& position) = 0;  // not seen until it is built
    virtual void SetFlagBuildInGame() = 0;
    virtual void StopFlagInGame() = 0;
    virtual void HideFlag() = 0;
};

// Shows where a party goes. While the finger is down, a dotted circle and the outlines of those within it;
// then the flag.
class TapFlagEffect final : public Object, public Implements<ITapFlagEffect> {
public:
    TapFlagEffect(AppTask appTask, LazyGetter<Ptr<ITapFlagPresenter>> tapFlagPresenterGetter,
                  Ptr<ui::ISystemSePlayer> sePlayer);
    ~TapFlagEffect() override;
    void Initialize(const Ptr<ui::IBattleResourceSource>& battleResourceSource);

    bool IsBuilt() const override;
    Vector3 CurrentPosition() const override { return _position; }
    void ShowFlagBuildPoint(const Vector3& position, float radius, const TargetCollection& targets) override;
    void UpdateFlagBuildPoint(const Vector3& position, const TargetCollection& targets) override;
    void ConfirmFlagBuildPoint(bool isConfirmed) override;
    void ClearFlag(bool immediately) override;

private:
    void Point(const Vector3& position, const TargetCollection& targets);
    void EndCircle();
    void PlayPlacementEffect();

    AppTask _appTask;
    LazyGetter<Ptr<ITapFlagPresenter>> _tapFlagPresenterGetter;
    Ptr<ui::ISystemSePlayer> _sePlayer;
    Ref<SafeEffectDisposable> _circle;
    TargetCollection _outlined;
    Vector3 _position;
    bool _isShown = false;
};

}  // namespace game::battle
