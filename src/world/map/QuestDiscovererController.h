#pragma once

#include "framework/core/ComponentCache.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "world/map/IWorldMapQuestDiscovererPresenter.h"
#include "world/map/WorldMapCharacterController.h"

namespace platform {
class Renderer;
}
namespace game::ui {
struct IWorldMapResourceSource;
}

namespace game::world {

class CloudChecker;
struct IWorldMapQuestGrid;

// Shows that there is a quest. A character wanders about its place until it runs to the dungeon; an ornament
// stands still. Below a cloud it sleeps, and nobody can touch it.
class QuestDiscovererController final : public WorldMapCharacterController,
                                        public Implements<IWorldMapQuestDiscovererPresenter> {
public:
    static constexpr const char* ResName = "Prefabs/World/QuestDiscovererController";

    void Setup(int index, UserDungeonRef userDungeon, Ptr<IWorldMapDungeonPresenter> dungeonPresenter);

    const UserDungeonRef& UserDungeon() const override { return _userDungeon; }
    Ptr<IWorldMapDungeonPresenter> DungeonPresenter() const override { return _dungeonPresenter; }
    Ptr<world::OrnamentAnimator> OrnamentAnimator() const override;
    Ptr<platform::Transform> Transform() const override { return GetTransform(); }
    bool IsMoving() const override { return WorldMapCharacterController::IsMoving(); }
    bool IsWonderingCharacter() const override {
        return _userDungeon && _userDungeon->IsWanderingCharacter();
    }
    void SetDungeonPresenter(Ptr<IWorldMapDungeonPresenter> dungeonPresenter) override {
        _dungeonPresenter = std::move(dungeonPresenter);
    }
    void SetUserDungeon(UserDungeonRef userDungeon) override { _userDungeon = std::move(userDungeon); }
    void SetActive(bool isActive) { GetSceneObject()->SetActive(isActive); }
    void SetVisible(bool isVisible) override;
    void SetUnderCloudState(bool isUnderCloud);

    void UpdateProcess() override;
    bool EnableAutoMove() const override { return IsWonderingCharacter(); }
    void AutoMoveUpdate() override;
    void PlayAutoMove() { _isGoToDungeon = false; }
    void StopAutoMove() { _isGoToDungeon = true; }
    void SetMoveCenterPosition(const Vector3& position) override { SetAutoMoveCenterPos(position); }
    void Warp(const Vector3& position) override { WorldMapCharacterController::Warp(position); }
    void GoToTargetPosition(const Vector3& target) override;
    Vector3 GetNearTargetPos(const Vector3& center, float distance) const override;
    std::function<bool(const Vector3&)> IsOpenPlace;  // where nothing hides him; none are all
    void GoToDungeon() override;
    void Stop() override;
    void OnChangeBaseDungeonPosition(const Vector3& nearPosition) override;

    Task<> PlayJumpMotion() override;
    Task<> PlaySkillMotion(float timeoutLastTime) override;

protected:
    void stopEvent(const Ptr<NavMeshController>& controller, const Vector3& target) override;

private:
    void TurnToCamera();  // whoever stands still shows his face

    UserDungeonRef _userDungeon;
    Ptr<IWorldMapDungeonPresenter> _dungeonPresenter;
    bool _isGoToDungeon = false;  // doesn't wander
    bool _isUpdate = true;
};

struct IQuestDiscovererControllerCreator {
    virtual ~IQuestDiscovererControllerCreator() = default;
    virtual Ptr<QuestDiscovererController> CreateQuestDiscovererController(
        UserDungeonRef userDungeon, Ptr<IWorldMapDungeonPresenter> dungeonPresenter,
        const Ptr<SceneObject>& generateRoot) = 0;
};
class QuestDiscovererControllerCreator final : public Object,
                                               public Implements<IQuestDiscovererControllerCreator> {
public:
    Ptr<QuestDiscovererController> CreateQuestDiscovererController(
        UserDungeonRef userDungeon, Ptr<IWorldMapDungeonPresenter> dungeonPresenter,
        const Ptr<SceneObject>& generateRoot) override;

private:
    Task<> LoadQuestDiscoveryModel(Ptr<QuestDiscovererController> discoverer, std::string modelPath);

    Inject<ui::IWorldMapResourceSource> WorldMapResourceSource;
    Inject<IWorldMapQuestGrid> WorldMapQuestGrid;
    Inject<CloudChecker> _cloudChecker;
};

}  // namespace game::world
