#pragma once

#include "battle/enemies/EnemyController.h"
#include "battle/flow/BattleCameraController.h"
#include "battle/flow/BattleDirection.h"
#include "battle/flow/BattleMediators.h"

namespace game::screens {

// Stages how a boss comes. The fight stands still, only the boss moves; the camera shows him and glides back.
// His own animation says when the camera's effects begin, when the wall behind him rises, and when the camera
// is free.
class BossAppearancePlayer final : public Object {
public:
    static constexpr const char* WallColliderObjName = "WallColliderObject";

    BossAppearancePlayer(AppTask appTask, battle::BattleDirectionParam param,
                         Ptr<battle::IInGameMediator> inGameMediator,
                         Ptr<battle::IBattleManagerNotification> battleManagerNotification)
        : _appTask(std::move(appTask)),
          _param(std::move(param)),
          _inGameMediator(std::move(inGameMediator)),
          _battleManagerNotification(std::move(battleManagerNotification)) {}

    Task<> PlayBossAppearance(Ptr<battle::EnemyController> boss, Ptr<battle::EnemyGroupController> group,
                              std::string bossBgm);

private:
    struct Run;
    using RunRef = std::shared_ptr<Run>;

    AutoReleaseHandle HoldParty() const;
    Task<> Prepare(RunRef run);
    Task<> Show(RunRef run);
    void EndRun(Run& run) const;
    void OnStartCameraEvent(Run& run) const;
    void OnEndCameraEvent(Run& run) const;
    void LetFight(Run& run) const;
    void OnWallEvent(const Run& run) const;
    Task<> SynchronizedCameraMove(RunRef run, Ptr<world::IMotionPresenter> cameraMotion,
                                  int cameraAnimatorHash);

    AppTask _appTask;
    battle::BattleDirectionParam _param;
    Ptr<battle::IInGameMediator> _inGameMediator;
    Ptr<battle::IBattleManagerNotification> _battleManagerNotification;
};

}  // namespace game::screens
