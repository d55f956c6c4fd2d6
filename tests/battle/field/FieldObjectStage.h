/*
 * Gives tests a field that is built from listed installations and then stepped frame by frame.
 * Tests fill the installations, call Build, read the objects from the manager and move time on
 * with Frames. The manager initializes its objects itself and takes its hide checker from the
 * fixture, while effects are merely noted by name. The fixture replaces global singletons and the
 * clock, and puts them back when it ends.
 */
#pragma once

#include "battle/field/FieldItem.h"
#include "battle/field/FieldObjectManager.h"
#include "battle/field/HideDiscovery.h"
#include "battle/mapgen/Installations.h"
#include "battle/mapgen/Terrain.h"
#include "battle/units/UserCharacter.h"
#include "framework/core/TimeEx.h"
#include "tests/battle/units/TestCharacter.h"
#include "tests/ui/ContentStage.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {

class NamedEffects final : public ui::EffectManager {
public:
    // Names in the order in which the effects came, each followed by a space.
    std::string played;
    int delay = 0;  // frames until an effect is there

    // The name is noted after the delay, so played lists effects that have come and not those
    // still awaited. With a delay of 2 it appears two frames after the request. The name is taken
    // by value because the coroutine can outlive the caller's string.
    Task<ui::EffectInfoRef> Make(ui::EffectType type, std::string name) {
        for (int i = 0; i < delay; ++i) co_await wait::Yield();
        played += name + " ";
        co_return std::make_shared<ui::EffectInfo>("1", type, nullptr, name);
    }
    Task<ui::EffectInfoRef> PlayTarget(ui::EffectType type, std::string name, Target, SetupParam,
                                       CancellationToken) override {
        return Make(type, name);
    }
    Task<ui::EffectInfoRef> PlayAttach(ui::EffectType type, std::string name, ui::EffectTarget, SetupParam,
                                       CancellationToken) override {
        return Make(type, name);
    }
    Task<ui::EffectInfoRef> Play(ui::EffectType type, std::string name, Vector3, Target, SetupParam,
                                 CancellationToken) override {
        return Make(type, name);
    }
    Task<ui::EffectInfoRef> Play(ui::EffectType type, std::string name, Vector3, Quaternion, Target,
                                 SetupParam, CancellationToken) override {
        return Make(type, name);
    }
    Task<ui::EffectCacheReleaserRef> PreloadEffect(std::string, ui::EffectProviderParam, SetupParam,
                                                   CancellationToken, int) override {
        // Preloading leaves no trace in played, so tests can compare that text exactly.
        co_return nullptr;
    }
};
// Being inline, it has one definition even when several test files include this header.
inline const ComponentType<NamedEffects> s_namedEffects;

struct KnownStatus final : Object, Implements<IHideStatusChecker> {
    // Tests change this to decide what can be discovered. It counts just for values that are hide
    // targets; others stay NotHide.
    HideStatus status = HideStatus::UndiscoverableHide;
    HideStatus CheckHideStatus(const HideValueObject& value) override {
        return value.IsHideTarget ? status : HideStatus::NotHide;
    }
};

// Somebody who walks alone.
struct Wanderer final : Object,
                        Implements<IPartyCollection, ICharacterControllerGroup<UserCharacterController>> {
    Ptr<PlayerController> leader = SceneObject::Create("leader")->AddComponent<PlayerController>();
    // The range is tied to the leader's transform, so a test moves the leader to change what is
    // within reach.
    Wanderer() { leader->HideSearchRange = world::RangeSphere(1, leader->GetTransform()); }
    Ptr<UserCharacterController> GetLeader() const override { return leader; }
    std::vector<Ptr<UserCharacterController>> GetControllers() const override { return {}; }
    bool IsPlayerGroup() const override { return true; }
    std::vector<Ptr<ICharacterControllerGroup<UserCharacterController>>> GetGroups() const override {
        return {GetPrimaryGroup()};
    }
    Ptr<ICharacterControllerGroup<UserCharacterController>> GetPrimaryGroup() const override {
        // The interface is const but hands out a group that is not. The cast holds as long as the
        // Wanderer itself is not created const.
        return const_cast<Wanderer*>(this);
    }
};

class EquippedManager final : public Implements<FieldObjectManager, IFieldObjectInitializer> {
public:
    void SetChecker(const Ptr<IHideStatusChecker>& checker) { _hideStatusChecker = checker; }

protected:
    Ptr<IFieldObjectInitializer> QueryFieldObjectInitializer() override { return this; }
    // The controller is initialized to the end before the event is raised, so listeners get an
    // object that is ready.
    Task<> FieldObjectInitialize(FieldObjectInitializerNotificationParam param) override {
        co_await param.Controller->Initialize(param.InitializeParam);
        _onInitializedFieldObject.Raise(param);
    }
};
inline const ComponentType<EquippedManager> s_equippedManager;

class FieldObjects : public ui::ContentStage {
protected:
    FieldObjects() : ContentStage("content") {
        SingletonHelper::SetupDerivedGO<NamedEffects, ui::EffectManager>();
        effects = ui::EffectManager::GetCastInstance<NamedEffects>();
        SingletonHelper::SetupDerivedGO<EquippedManager, FieldObjectManager>();
        manager = FieldObjectManager::GetCastInstance<EquippedManager>();
        // Members are initialized before this body runs, so the checker already exists. It has to
        // be in place before Build.
        manager->SetChecker(checker);
        // Waits now follow the 0.1 seconds of each frame and not the real clock, which lets tests
        // count frames.
        Time::UseVirtualTime(true);
        TimeEx::SetGameTimeFunc([] { return false; });
        mapgen::TerrainParam param;
        terrain->Create(param, 1);
    }
    ~FieldObjects() override {
        // Each singleton is destroyed and its creator cleared, so that later tests do not get
        // these doubles. The time settings are global too and are put back.
        FieldObjectManager::Destroy();
        FieldObjectManager::SetCreator(nullptr);
        ui::EffectManager::Destroy();
        ui::EffectManager::SetCreator(nullptr);
        TimeEx::SetGameTimeFunc();
        Time::UseVirtualTime(false);
    }

    // One object for each cell of size: {3, 2} stands for six. The field object is shared as
    // const, so its values are set before it is wrapped; Hide or IndividualSettings of the result
    // can still be changed.
    InstallationFieldObject Placement(mapgen::FieldObjectType type, Vector2Int size) const {
        mapgen::FieldObject object;
        object.Type = type;
        object.UID = "u";
        object.Path = "Prefabs/Objects/jar";
        object.DropItemType = data::EnumDropItemType::Coin;
        object.DropItemId = "C";
        InstallationFieldObject placement;
        placement.FieldObject = std::make_shared<const mapgen::FieldObject>(object);
        placement.Size = size;
        return placement;
    }
    // Installations and children of the field have to be there before this call. The second step
    // waits until the first has finished.
    void Build() {
        GeneratedInfo info;
        info.BattleField = field;
        info.DesignInfo.Terrain = terrain;
        info.DesignInfo.Installations = installations;
        ::test::Await(manager->Initialize(info));
        manager->InitializeAfterFixedMap();
    }
    // Collects a new list on each call, so objects removed in the meantime are no longer in it.
    std::vector<Ptr<FieldObjectController>> All() const {
        std::vector<Ptr<FieldObjectController>> all;
        manager->GetObjectList(all);
        return all;
    }
    // Updates the manager before each frame of 0.1 seconds, so Frames(10) makes one second.
    void Frames(int count) {
        for (; count > 0; --count) {
            manager->UpdateScene();
            manager->PostUpdateScene();
            FrameLoop::RunFrame(0.1f);
        }
    }

    Ref<KnownStatus> checker = New<KnownStatus>();
    Ptr<NamedEffects> effects;
    Ptr<EquippedManager> manager;
    Ptr<SceneObject> field = SceneObject::Create("Field");
    std::shared_ptr<Terrain> terrain = std::make_shared<Terrain>();
    std::shared_ptr<Installations> installations = std::make_shared<Installations>();
};

}  // namespace game::battle
