/*
 * Acts as a dungeon on the map for tests that need a marker but no scene objects. It carries a
 * real dungeon record and answers the rest with constants: initialized, active and visually
 * complete, neither a main nor a raid dungeon. The setters ignore what they are given, so these
 * answers hold however the marker is used.
 */
#pragma once

#include "data/records/UserDungeon.h"
#include "platform/object/Implements.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/WorldMapEventItemSymbolModel.h"

namespace game::world {

// The marker of a dungeon, without a look.
struct SilentMarker : Implements<IWorldMapDungeonPresenter> {
    // A test may put another dungeon here directly. SetUserDungeon doesn't do it.
    UserDungeonRef dungeon = std::make_shared<data::UserDungeon>("Area_000_001", "meadow");

    // Returns a reference to the field, so a caller that keeps it sees later changes and must not
    // outlive the marker.
    const UserDungeonRef& UserDungeon() const override { return dungeon; }
    // This and the locators below are null, so the code under test must manage without a place in
    // the scene.
    Ptr<world::DungeonCloudLocator> DungeonCloudLocator() const override { return nullptr; }
    Ptr<platform::Transform> Transform() const override { return nullptr; }
    Ptr<platform::Transform> Point() const override { return nullptr; }
    Ptr<platform::Transform> Root() const override { return nullptr; }
    Ptr<platform::Transform> UILocator() const override { return nullptr; }
    Ptr<platform::Transform> UIModelTopLocator() const override { return nullptr; }
    void SetOnClick(std::function<void()>) override {}
    Ptr<BoxCollider> ModelBoxCollider() const override { return nullptr; }
    void SetupVisual(UserDungeonRef, const WorldMapEventItemSymbolModel&, bool,
                     Ptr<ui::IWorldMapResourceSource>) override {}
    Task<> SetupUpperModel(WorldMapEventItemSymbolModel, Ptr<ui::IWorldMapResourceSource>) override {
        return {};
    }
    void RemoveDungeonSymbol() override {}
    // Stays true even after SetVisualCompleted(false), so a test can't use this marker to wait for
    // visuals.
    bool IsVisualCompleted() const override { return true; }
    void SetVisualCompleted(bool) override {}
    bool IsActive() const override { return true; }
    void SetActive(bool) override {}
    bool IsInitialized() const override { return true; }
    void SetInitialized(bool) override {}
    Task<> DoDungeonAppearEffectSequence(bool) override { return {}; }
    Task<> PlayDisappear(bool) override { return {}; }
    void StartShowUI() override {}
    void SetQuestDiscovererPresenter(Ptr<IWorldMapQuestDiscovererPresenter>) override {}
    void SetUserDungeon(UserDungeonRef) override {}
    void OverridePosition(const Vector3&, bool) override {}
    bool IsRaidDungeon() const override { return false; }
    bool IsMainDungeon() const override { return false; }
    bool IsDisappear() const override { return false; }
};

}  // namespace game::world
