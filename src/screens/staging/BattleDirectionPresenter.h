#pragma once

#include <unordered_set>

#include "battle/enemies/EnemyController.h"
#include "battle/flow/BattleCameraController.h"
#include "battle/flow/BattleDirection.h"
#include "battle/units/UserCharacter.h"
#include "framework/async/Cancellation.h"

namespace game::battle {
struct IBattleStatus;
}
namespace game::ui {
struct ITapGuard;
}

namespace game::screens {

class BossAppearancePlayer;
class SpecialSkillCutInDirection;

// Stages the great moments of a fight: how a boss comes and falls, the victory, special skills. Whatever a
// staging takes hold of (speed, touches, windows, the camera) is free again when it ends, in any way.
class BattleDirectionPresenter final : public CancellationComponent,
                                       public Implements<battle::IBattleDirectionPresenter> {
public:
    // Seconds, unless something else is said.
    static constexpr float MoveLimitTime = 5;         // for the way to the gathering
    static constexpr float DeadColorWaitSec = 1.25f;  // from the beginning of a death
    static constexpr float CharacterDeadEndWaitSec = 0.3f;
    static constexpr float DeadFinishFastSecForCube = 0.1575f;  // before the end of the fall
    static constexpr float DeadFinishFastSecForSmoke = 0.595f;
    static constexpr float LastCameraAngle = 180;        // degrees: into the camera
    static constexpr float ArrangePlayerRotSpeed = 360;  // degrees in a second
    static constexpr Vector3 ArrangePlayerCameraOffset{0, 0, -4};

    BattleDirectionPresenter();
    ~BattleDirectionPresenter() override;

    void SetTapGuard(Ptr<ui::ITapGuard> tapGuard) { _tapGuard = std::move(tapGuard); }
    void SetupInterface(Ptr<battle::IInGameMediator> inGameMediator,
                        Ptr<battle::IBattleManagerNotification> battleManagerNotification,
                        Ptr<battle::IBattleStatus> battleStatus);
    Task<> PostInitialize(battle::BattleDirectionParam param) override;

    // Each group's boss appears once.
    bool IsAlreadyAppeared(const Ptr<battle::EnemyGroupController>& group) const override;
    Task<> BossAppearance(Ptr<battle::BaseCharacterController> enemy, Ptr<battle::EnemyGroupController> group,
                          std::string bossBgm) override;
    // One of these two at a time; another one ends at once.
    Task<> BossDeadStart(Ptr<battle::BaseCharacterController> enemy, Ptr<battle::EnemyGroupController> group,
                         std::function<void()> endAction, CancellationToken token) override;
    Task<> GameClearStart(Ptr<battle::FieldObjectController> gameClearItem, CancellationToken token) override;
    Task<> ShowSpecialSkillCutIn(battle::CharacterGroupFlag flag, std::function<Task<>()> execute) override;
    void StartContinueSequence() override;
    void EndContinueSequence() override;
    Task<> PlayLastStandCharacterDeadStart(Ptr<battle::UserCharacterController> character) override;
    Task<> ArrangeGroup(Ptr<UserCharacterGroup> group,
                        Ptr<battle::UserCharacterController> lastAttackCharacter, Vector3 basePosition,
                        CancellationToken token) override;

protected:
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    using Player = Ptr<battle::UserCharacterController>;
    struct Place {
        Player character;
        Vector3 position;
    };
    struct Death;  // what goes on beside the staging of one

    Ptr<battle::BattleCameraController> Camera() const;
    void QuitBattleUI();
    [[nodiscard]] AutoReleaseHandle BeginEnding();

    // Deaths
    Task<> PlayGameClear(Ptr<battle::FieldObjectController> item, CancellationToken token);
    Task<> PlayBossDeadStart(Ptr<battle::EnemyController> boss, std::function<void()> endAction,
                             CancellationToken token);
    Task<> EndLeap(Ptr<battle::BaseCharacterController> character);
    Task<> SlowDown(CancellationToken token);
    Task<> Extinguish(Ptr<battle::EnemyController> boss, std::shared_ptr<Death> death,
                      CancellationToken token);
    Task<> ZoomOut(std::shared_ptr<Death> death, CancellationToken token);
    Task<> Fall(Ptr<battle::BaseCharacterController> character, std::shared_ptr<Death> death);
    Task<> BlowSmoke(Ptr<battle::EnemyController> boss, Vector3 position, CancellationToken token);
    Task<> PlayDrop(Ptr<battle::EnemyController> boss, std::optional<data::UserStageDrop> drop,
                    Vector3 position);
    Task<> PlayItemFountain(data::UserItem item, Vector3 position);

    // The party gathers round a place, looks into the camera and cheers.
    Task<> ArrangePlayer(Vector3 basePosition, CancellationToken token);
    Task<> ArrangeCharacterInternal(std::vector<Place> places, CancellationToken token);
    Task<> SendHome(Place place, std::shared_ptr<int> setCount, CancellationToken token);
    Task<> TurnToCamera(std::vector<Place> places, CancellationToken token);
    static std::vector<Place> FindPlaces(std::vector<Player> living, Player lead,
                                         const Vector3& basePosition);

    Ptr<battle::IInGameMediator> _inGameMediator;
    Ptr<battle::IBattleManagerNotification> _battleManagerNotification;
    Ptr<battle::IBattleStatus> _battleStatus;
    Ptr<ui::ITapGuard> _tapGuard;
    battle::BattleDirectionParam _param;

    Ref<BossAppearancePlayer> _bossAppearancePlayer;
    std::unordered_set<Ptr<battle::EnemyGroupController>> _bossAppearanceGroups;
    std::vector<Ptr<SpecialSkillCutInDirection>> _specialSkillCutInDirections;
    bool _isEnding = false;                             // a boss falls, or the battle is won
    bool _isBossAppearing = false, _isInCutIn = false;  // one waits for the other, which would hide it
    AutoReleaseHandle _autoReleaseHideUpperWindow, _autoReleaseHideUnderWindow;  // while the player may go on
};

}  // namespace game::screens
