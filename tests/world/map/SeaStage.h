/*
 * Sets up the data and services that cloud tests on the world map need, without a real map scene.
 * The stage fills one container with cloud services and master data, and the tests resolve from it
 * with Get. SeaClouds answers the searches with whatever a test has put into its fields and notes
 * in a string what it was asked. Open changes the user data held by a singleton, while Restrict
 * adds a scene object to the list of the bounds getter, so the destructor has to clear both scene
 * and singletons before the next test.
 */
#pragma once

#include "data/master/MasterAccessors.h"
#include "data/rows/AllRows.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "platform/container/Container.h"
#include "tests/support/StandingClock.h"
#include "tests/ui/ContentStage.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/CloudController.h"
#include "world/map/RestrictCloudBounds.h"

namespace game::world {

// Clouds without any rules of their own.
struct SeaClouds final : Object, Implements<IWorldMapCloudMediator> {
    CloudCells cells;
    std::vector<Vector3> centers;  // what the searches find
    std::optional<Vector3> lot;
    CloudList collected;
    std::string asked;

    std::vector<Vector3> GetCloudCentersInRect(const Vector3&, float width, float height,
                                               bool) const override {
        // The interface makes this method const, hence the cast to take the note. Fractions are
        // cut off, so a search of 12.7 by 8 is noted as "12x8", and a later search overwrites it.
        const_cast<SeaClouds*>(this)->asked = std::to_string(int(width)) + "x" + std::to_string(int(height));
        return centers;
    }
    std::vector<Vector3> LotteryCloudPositionList(const Vector3&, float, float, bool) const override {
        return {};
    }
    std::optional<Vector3> LotteryCloudPosition(const Vector3&, float, float, bool) const override {
        return lot;
    }
    void SetShowCloud(bool) override {}
    Task<CloudList> CollectCloud(Vector3, Vector3, std::vector<Vector3> points, bool path,
                                 CancellationToken) override {
        // Here the notes add up, each ended by a space: a path of three points and then a plain
        // call with one give "path+3 1 ".
        asked += (path ? "path+" : "") + std::to_string(points.size()) + " ";
        co_return collected;
    }
    Bounds GetShowArea() const override { return {}; }
    const CloudCells& CloudMap() const override { return cells; }
    Sequence<Ptr<CloudController>> GetCloudEnumerator() const override { return {}; }
};

// The sea of one player, all under clouds at first.
class SeaStage : public ui::ContentStage {
protected:
    // Of so many units; the clouds below have no rules unless the test brings others.
    explicit SeaStage(float size = 1000, bool hasClouds = true) : ContentStage("content") {
        using namespace data;
        UserManager::GetInstance()->Parameter = UserParameter{.DifficultyLevel = 1};
        Bind<UserDungeons, MstConst, MstRestrictClouds, MstMainDungeons, MstWorldMapAreas,
             MstFixedLocationQuests>();
        _container->Bind<CloudCalculator>().WithArguments(size, size, 20.0f).Single();
        Bind<CloudChecker, CloudManipulator, RestrictCloudBoundsGetter>();
        _container->BindWithInterfaces<test::StandingClock>().Cached();
        // With hasClouds false the container has no cloud mediator yet, so the test must bind its
        // own before it resolves something that needs one.
        if (hasClouds) _container->BindWithInterfaces<SeaClouds>().Cached();
    }
    ~SeaStage() override {
        // The scene ends first, then one frame lets cancelled tasks run out while the singletons
        // they may use still exist. Resetting the singletons earlier would pull them away from
        // under those tasks.
        EngineScene::EndAll();
        FrameLoop::RunFrame(0.1f);  // what was cancelled ends
        SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    }

    template <class... T>
    void Bind() {
        (_container->Bind<T>().Cached(), ...);
    }
    template <class T>
    Ref<T> Get() {
        return _container->Resolve<T>();
    }

    static data::UserCloudSheetData& Sheets() {
        return data::UserDataManager::GetInstance()->UserCloudSheetData;
    }
    static void Open(std::initializer_list<Vector2Int> cells) {
        for (const auto cell : cells) Sheets().InvalidCloud(cell.x, cell.y);
    }
    // A closed part of the sea.
    void Restrict(const Bounds& area, const std::string& id) {
        const auto object = SceneObject::Create("Restricted");
        object->GetTransform()->SetPosition(area.center);
        const auto box = object->AddComponent<BoxCollider>();
        // Size() is the full extent, whereas the Bounds constructor takes half of it.
        box->SetSize(area.Size());
        const auto bounds = object->AddComponent<RestrictCloudBounds>();
        bounds->Set(id, box);
        const auto getter = Get<RestrictCloudBoundsGetter>();
        // The list is worked on as a copy, so it has to be handed back for the new bounds to
        // count. Earlier areas stay in it.
        auto list = getter->GetList();
        list.push_back(bounds);
        getter->SetList(std::move(list));
        box->SetEnabled(false);
    }

    Ref<Container> _container = New<Container>("Sea");
};

}  // namespace game::world
