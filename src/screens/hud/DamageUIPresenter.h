#pragma once

#include "battle/units/DamageVisual.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/common/ObjectPoolService.h"

namespace platform {
class Animator;
class Camera;
class Label;
}  // namespace platform
namespace game::ui {
struct IGlobalBattleResourceSource;
}

namespace game::screens {

// A number that flies away from where it begins, and goes back to its pool, or ends without one.
class UILayoutDamageNum final : public CancellationComponent {
public:
    void ShowDamageText(int64_t damage, const Vector3& position, battle::ShowDamageType showDamageType,
                        const Ptr<Camera>& camera);

    Ptr<ui::IPoolItem> Pool;  // whose copy it is

private:
    Task<> Fly(int32_t state);

    Serialized<Label> _damageText{"damageText"};
    Serialized<Animator> _animator{"animator", Optional};
};

// Shows what every hit takes. Dispose it with the screen.
class DamageUIPresenter final : public Object, public Implements<battle::IDamageUIPresenter, IDisposable> {
public:
    static Ref<DamageUIPresenter> Create(
        Ptr<Camera> camera, const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource);
    DamageUIPresenter(Ptr<Camera> camera, const Ptr<SceneObject>& uiParent, const Ptr<SceneObject>& damageNum,
                      const Ptr<SceneObject>& criticalDamageNum);

    void ShowDamageText(int64_t damage, const Vector3& position, battle::ShowDamageType showDamageType,
                        bool isPlayer, bool critical) override;
    void Dispose() override;

private:
    static Ptr<ui::IPoolItem> Preload(const Ptr<SceneObject>& original, int count,
                                      const Ptr<SceneObject>& parent);

    Ptr<Camera> _camera;
    Ptr<SceneObject> _uiParent;
    Ptr<ui::IPoolItem> _damageNum, _criticalDamageNum;
};

}  // namespace game::screens
