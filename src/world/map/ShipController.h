#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/collections/LazyGetter.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "ui/effects/EffectInfo.h"
#include "world/map/ActionLogHolder.h"
#include "world/map/IShip.h"
#include "world/map/WorldMapCharacterController.h"
#include "world/models/IMotionPresenter.h"

namespace platform {
class NavMeshObstacle;
}

namespace game::world {

struct IDungeonPositionGetter;
struct IFrustumCullingMediator;
struct IUserShipPositionGetter;
struct IWorldMapCloudMediator;

// A ship with its leader on board. The player's own is steered by touches and comes back into view by itself.
// Another player's sails from one place of that player's log to the next, and comes over with what it has to
// offer (ShipControllerActionLog.cpp).
class ShipController final : public WorldMapCharacterController,
                             public Implements<IShip, IActionLogUpdateDelegate> {
public:
    static constexpr float ActionLogMoveNextInterval = 30;  // seconds
    static constexpr float ToPlayerMoveDistance = 60;
    static constexpr float CharaAnimInterval = 5;  // seconds between two looks around
    static constexpr int OtherShipAvoidancePriority = 51;

    using MotionPresenterGetterType = LazyGetter<Ptr<IMotionPresenter>>;

    std::function<void()> PlayerOffScreenAction;  // the player's ship is out of view
    // What the player took from another ship's record is gone for good once this has heard of it.
    std::function<void(const data::OtherShip&)> OnRecordChanged;

    void Setup(int index, std::optional<data::OtherShip> otherShip = {});  // none for the player's own
    void SetInterface(MotionPresenterGetterType motionPresenterGetter,
                      Ptr<IFrustumCullingMediator> frustumCullingMediator,
                      Ptr<IWorldMapCloudMediator> worldMapCloudMediator);
    void SetArkInformationPresenter(Ptr<IWorldMapArkInformationUIPresenter> presenter);
    void AddDestroyListener(Ptr<IShipDestroyListener> listener) {
        _destroyListeners.push_back(std::move(listener));
    }
    void SetCharacterModel(Ptr<SceneObject> characterModel);
    Ptr<Transform> ModelEffectTopLocator();  // none without a model

    void UpdateProcess() override;
    void LateUpdateScene();

    void SetPosition(const Vector3& position);
    // The player's way to a far place: the ship comes out at the edge of the view and sails the rest.
    void GoToTargetPositionAndNearWarp(const Vector3& target, float thresholdDistance = -1);
    Task<std::optional<Vector3>> GetNearPoint(Vector3 target, CancellationToken token);
    bool IsTestPlanesAABB(const Vector3& position) const;  // whether it is in view
    bool EnableAutoMove() const override { return !IsPlayer() && !_isStopBySequence; }

    // Another player's ship keeps beside islands and others.
    Vector3 GetNearTargetPos(const Vector3& center, float distance) const override;

    bool IsPlayer() const override { return !_otherShip; }
    const data::OtherShip* OtherShip() const override { return _otherShip ? &*_otherShip : nullptr; }
    Ptr<SceneObject> Node() const override { return GetSceneObject(); }
    Ptr<SceneObject> CharacterModel() const override { return _characterModel; }
    AutoReleaseHandle StopBySequenceOperation() override;
    AutoReleaseHandle FixPosition() override;
    Task<> SetNavMeshObstacle(bool isOn) override;
    void SetVisibleRecursiveUseRenderer(bool isVisible) override;
    void Destroy() override;

    // Other players' ships.
    void SetupActionLogWithPosition(Ptr<IActionLogGetter> actionLogGetter,
                                    Ptr<IActionLogTracker> actionLogTracker,
                                    Ptr<IUserShipPositionGetter> userShipPositionGetter,
                                    Ptr<IDungeonPositionGetter> dungeonPositionGetter);
    void ShowName(ui::EnumRankIconType rankIconType);
    FriendBalloonType GetCurrentFriendBalloonType() const;
    void OnAddNewActionLog(const ActionLogs& addLogs) override;
    bool IsFriend() const override { return _otherShip && !_otherShip->FriendId.empty(); }
    bool IsGeneralUser() const override { return _otherShip && _otherShip->FriendId.empty(); }
    bool IsTutorial() const override { return _otherShip && _otherShip->IsTutorial; }
    bool IsNonPlayableUser() const override { return _otherShip && _otherShip->IsNonPlayableUser; }
    void UpdateInfo(std::optional<data::OtherShip> otherShip) override;
    void SetForceHideBalloon(bool isHidden) override;
    bool IsMoveToAutoMoveNextPos() const override { return _isMoveToAutoMoveNextPos; }
    bool IsPlayableActionLog() const override { return !_isMoveToAutoMoveNextPos && _currentUserActionLog; }
    const data::UserActionLog* CurrentUserActionLog() const override {
        return _currentUserActionLog ? &*_currentUserActionLog : nullptr;
    }
    void RemoveActionLog(const std::string& actionLogId, bool moveToNextActionPos = true) override;
    void StartMoveToNextActionLog() override;
    void StartMoveToCurrentActionLog() override { MoveToActionLogPos(); }
    bool IsPlayableRewardReaction() const override {
        return !_isMoveToAutoMoveNextPos && HasRewardReaction();
    }
    const data::UserRewardReaction* CurrentUserRewardReaction() const override {
        return HasRewardReaction() ? &_otherShip->UserRewardReactions.front() : nullptr;
    }
    void RemoveRewardReaction(const data::UserRewardReaction& userRewardReaction) override;
    bool IsPlayableAutoShare() const override { return !_isMoveToAutoMoveNextPos && HasSharedDungeon(); }
    void StopAutoShare() override;

protected:
    void OnMoveStopFunc() override;
    void AutoMoveUpdate() override;
    void UpdateMoveMotion(const std::string& groundTag) override;
    void UpdateMoveEffect(const std::string& groundTag) override;
    void UpdateCharaAnim(const std::string& groundTag) override;
    void UpdateMoveSpeed() override;
    void OnDestroyed() override;

private:
    struct Wake {
        std::string_view name, parameter;  // literals; both empty for none
        bool isStopImmediate = false;
        bool isOnSea = false;
    };
    using UserActionLog = std::optional<data::UserActionLog>;

    void CheckOffScreen();
    void KeepDistance(bool isUnderWay);
    Task<> NearWarp(Vector3 target, float stopDistance, CancellationToken token);
    float WarpMargin() const;
    Task<> PlayWake(Wake wake, int number);
    void EnterStopBySequence();
    void ExitStopBySequence();

    bool HasRewardReaction() const { return _otherShip && !_otherShip->UserRewardReactions.empty(); }
    bool HasSharedDungeon() const { return _otherShip && _otherShip->AutoShareableDungeon; }
    bool HasSharedRaidDungeon() const;
    bool HasHighPriorityAction() const { return HasSharedDungeon() || HasRewardReaction(); }
    UserActionLog NextActionLog(const UserActionLog& from) const;
    Vector3 GetNextAutoMovePos(const UserActionLog& log) const;
    float GetNextAutoTargetToDistance(const UserActionLog& log) const;
    void MoveToActionLogPos();
    void FinishActionLogMove();
    void UpdateFriendBalloon();
    void ShowFriendBalloon(FriendBalloonType type);
    void TellRecordChanged() const;

    std::optional<data::OtherShip> _otherShip;
    Ptr<SceneObject> _characterModel;
    Ptr<Transform> _modelEffectTopLocator;
    std::optional<MotionPresenterGetterType> _motionPresenterGetter;
    Ptr<IFrustumCullingMediator> _frustumCullingMediator;
    Ptr<IWorldMapCloudMediator> _worldMapCloudMediator;
    Ptr<IWorldMapArkInformationUIPresenter> _informationPresenter;
    std::vector<Ptr<IShipDestroyListener>> _destroyListeners;

    int _currentMotionState = 0;
    Wake _wake;
    int _wakeNumber = 0;  // of the newest wake
    ui::EffectInfoRef _currentEffect;
    float _charaAnimTimer = 0;
    float _offScreenTimer = 0;

    bool _isStopBySequence = false;
    std::shared_ptr<AutoReleaseProvider<>> _stopProvider, _fixPositionProvider;
    std::optional<Vector3> _fixedPosition;
    Ptr<NavMeshObstacle> _navMeshObstacle;
    AutoReleaseHandle _avoidancePriority, _berth;
    AsyncFlow::CancellableTaskTokenSource _nearWarp;

    Ptr<IActionLogGetter> _actionLogGetter;
    Ptr<IActionLogTracker> _actionLogTracker;
    Ptr<IUserShipPositionGetter> _userShipPositionGetter;
    Ptr<IDungeonPositionGetter> _dungeonPositionGetter;
    UserActionLog _currentUserActionLog;
    float _actionLogMoveTime = 0;
    bool _isMoveToAutoMoveNextPos = false;
    bool _isForceHideBalloon = false;
};

}  // namespace game::world
