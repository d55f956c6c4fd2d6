#pragma once

#include <deque>

#include "battle/enemies/EnemyController.h"
#include "battle/units/UserCharacter.h"
#include "framework/async/AsyncFlow.h"
#include "world/buffs/IBuffVFXPresenter.h"

namespace game::screens {

class UIPartsStatusIconList;

// Plays the effects of a fighter's buffs. Those that make him stronger or weaker come one after the other,
// each when the one before has ended or half a second has passed.
class BuffVFXPresenter : public CancellationComponent, public Implements<world::IBuffVFXPresenter> {
public:
    bool IsValid() const override { return IsAlive() && GetSceneObject(); }
    void Play(ui::EffectType effectType, const data::VFXEffect& effect, const ui::EffectTarget& target,
              std::function<void(ui::EffectInfoRef)> postFunc, data::EnumBuffEffectCategory effectCategory,
              CancellationToken cancellationToken) override;
    void PlaySE(const std::string& clipName) override {}  // buffs are silent
    void OnRegister(data::BuffUniqueId uniqueId, const data::BuffVfx& buffVFX, const ui::EffectTarget& target,
                    data::EnumBuffEffectCategory effectCategory) override {}
    void OnUnregister(data::BuffUniqueId uniqueId, const data::BuffVfx& buffVFX,
                      const ui::EffectTarget& target, data::EnumBuffEffectCategory effectCategory) override {}

protected:
    void OnDestroyed() override;

private:
    struct EffectData {
        ui::EffectType EffectType;
        data::VFXEffect Effect;
        ui::EffectTarget Target;
        std::function<void(ui::EffectInfoRef)> PostFunc;  // may be none
        CancellationToken Token;                          // the caller's
    };

    Task<ui::EffectInfoRef> PlayEffect(EffectData data);
    Task<> PlayInTurn(EffectData data);
    Task<> PlayQueuingEffect(CancellationToken token);

    std::deque<EffectData> _effectQueue;
    AsyncFlow::CancellableTaskTokenSource _cancellableTaskTokenSource;  // of the queue
};

// Shows the icons on the character's card, too.
class PlayerBuffVFXPresenter final : public BuffVFXPresenter {
public:
    Ptr<PlayerBuffVFXPresenter> AsSetup(Ptr<battle::UserCharacterController> playerController);
    void OnRegister(data::BuffUniqueId uniqueId, const data::BuffVfx& buffVFX, const ui::EffectTarget& target,
                    data::EnumBuffEffectCategory effectCategory) override;
    void OnUnregister(data::BuffUniqueId uniqueId, const data::BuffVfx& buffVFX,
                      const ui::EffectTarget& target, data::EnumBuffEffectCategory effectCategory) override;

private:
    Ptr<battle::ICharacterStatusIconPresenter> IconPresenter(const data::BuffVfx& buffVFX) const;

    Ptr<battle::UserCharacterController> _playerController;
};

// Shows the icons of a boss on its group's bar, those of others over their heads,
// if there is a list for them.
class EnemyBuffVFXPresenter final : public BuffVFXPresenter {
public:
    static constexpr const char* DebugIconRootObjectName = "FloatingStatusIconList";

    // The last two may be none.
    Ptr<EnemyBuffVFXPresenter> AsSetup(Ptr<battle::EnemyController> enemyController,
                                       Ptr<battle::BattleCameraController> battleCameraController,
                                       Ptr<UIPartsStatusIconList> uiPartsStatusIconList = nullptr);
    void OnRegister(data::BuffUniqueId uniqueId, const data::BuffVfx& buffVFX, const ui::EffectTarget& target,
                    data::EnumBuffEffectCategory effectCategory) override;
    void OnUnregister(data::BuffUniqueId uniqueId, const data::BuffVfx& buffVFX,
                      const ui::EffectTarget& target, data::EnumBuffEffectCategory effectCategory) override;

private:
    bool HasIcon(const data::BuffVfx& buffVFX, const ui::EffectTarget& target) const;
    Ptr<battle::ICharacterStatusIconPresenter> IconPresenter() const;
    Task<> AttachToCharacterModel(ui::EffectTarget target, CancellationToken token);

    Ptr<battle::EnemyController> _enemyController;
    Ptr<battle::BattleCameraController> _battleCameraController;
    Ptr<UIPartsStatusIconList> _uiPartsStatusIconList;
    bool _isAttached = false;
};

}  // namespace game::screens
