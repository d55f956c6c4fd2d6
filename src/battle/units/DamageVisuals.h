#pragma once

#include "battle/units/Character.h"
#include "battle/units/DamageVisual.h"
#include "platform/template/Serialized.h"

// What is seen of a hit: a start, the gauge, sparks, a flash, a shaken camera and the number.
namespace game::battle {

class BattleCameraController;
class EnemyController;

// Something that lasts a while after the latest hit. A new hit prolongs it.
class BaseDamageVisual : public CancellationComponent, public Implements<IDamageVisual> {
public:
    void OnVisual(const AttackerInfo& attacker, const DamageVisualParam& param,
                  const Ptr<IDamageUIPresenter>& damageUIPresenter) override;
    void HideHPGauge() override {}

    Serialized<float> ProcessTime{"processTime", 0.5f};  // in seconds; 0: it never begins

protected:
    enum class ProcessResult { Continue, ContinueWithoutYield, End };
    virtual Task<> OnStartProcess() { co_return; }
    virtual Task<ProcessResult> OnProcess() { co_return ProcessResult::Continue; }  // a step
    virtual Task<> OnEndProcess() { co_return; }                                    // also after a failure

private:
    Task<> Process();

    float _startTimer = -1;  // game time of the latest hit; -1: nothing runs
    float _visualTime = 0;
};

class CharacterDamageVisual : public BaseDamageVisual {
public:
    void OnVisual(const AttackerInfo& attacker, const DamageVisualParam& param,
                  const Ptr<IDamageUIPresenter>& damageUIPresenter) override;

protected:
    void AsSetup(Ptr<BaseCharacterController> characterController,
                 Ptr<battle::BattleCameraController> battleCameraController);
    Task<ProcessResult> OnProcess() override;
    void Shake(const CameraShakeParam& shakeParam) const;
    void ShowDamageText(const Ptr<IDamageUIPresenter>& presenter, const DamageParam& damageParam,
                        float radius, bool isPlayer) const;

    virtual void OnUpdateHpGauge(const DamageVisualParam& param) = 0;
    virtual float GetCharacterScaledRadius() const = 0;
    virtual void OnPlayAdditionalEffect(const DamageVisualParam& param) = 0;
    virtual void OnShowDamageText(const DamageVisualParam& param, const Ptr<IDamageUIPresenter>& presenter,
                                  float radius) = 0;

    Ptr<BaseCharacterController> CharacterController;

private:
    void PlayDamageMotion(const DamageVisualParam& param) const;

    Ptr<battle::BattleCameraController> _battleCameraController;
};

class EnemyDamageVisual final : public CharacterDamageVisual {
public:
    Ptr<EnemyDamageVisual> AsSetup(Ptr<EnemyController> enemyController,
                                   Ptr<BattleCameraController> battleCameraController);

protected:
    void OnUpdateHpGauge(const DamageVisualParam& param) override;
    float GetCharacterScaledRadius() const override;
    void OnPlayAdditionalEffect(const DamageVisualParam& param) override;
    void OnShowDamageText(const DamageVisualParam& param, const Ptr<IDamageUIPresenter>& presenter,
                          float radius) override;

private:
    Ptr<EnemyController> _enemyController;
};

class PlayerDamageVisual : public CharacterDamageVisual {
public:
    static constexpr float HPGuageDispTime = 2;  // after a heal that left nothing to heal

    Ptr<PlayerDamageVisual> AsSetup(Ptr<UserCharacterController> playerController,
                                    Ptr<BattleCameraController> battleCameraController);
    void HideHPGauge() override;

protected:
    void OnUpdateHpGauge(const DamageVisualParam& param) override;
    float GetCharacterScaledRadius() const override;
    void OnPlayAdditionalEffect(const DamageVisualParam& param) override;
    void OnShowDamageText(const DamageVisualParam& param, const Ptr<IDamageUIPresenter>& presenter,
                          float radius) override;
    virtual const CameraShakeParam& DeadShake() const;

private:
    Ptr<UserCharacterController> _playerController;
};

// Of those who fight beside the player, or against him in duels.
class FriendDamageVisual final : public PlayerDamageVisual {
protected:
    const CameraShakeParam& DeadShake() const override;
};

struct HitEffectVisual {
    // Whether sparks flew: nothing more is shown of other hits, nor of those that come from nowhere.
    static bool PlayHitEffect(const AttackerInfo& attacker, const DamageParam& damageParam,
                              const AttackAction& attackAction, const ui::EffectTarget& effectTarget,
                              const Vector3& targetPosition, float targetScaleRadius, bool isDead);
};

}  // namespace game::battle
