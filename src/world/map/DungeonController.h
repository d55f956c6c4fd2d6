/*
 * Ties one dungeon or quest to its place in the scene: it answers questions about that place,
 * hands taps to the handler that was set, and holds the model manager and the label's presenter.
 * SetupVisual brings in the dungeon; UpdateScene and UpdateAnimatorsState then have to be called
 * as time passes. The flags tell callers how far set-up and departure have got.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/event/PointerEvent.h"
#include "platform/template/Serialized.h"
#include "world/map/DungeonCloudLocator.h"
#include "world/map/DungeonModelManager.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/IWorldMapDungeonUIPresenter.h"

namespace game::ui {
class ModelSetting;
}

namespace game::world {

// The marker of a dungeon or a quest: an island or a stand, what the quest is about on top of it, a label,
// and for some somebody who wanders about near it. Main dungeons have theirs in the area's template, the
// others come and go.
class DungeonController final : public CancellationComponent,
                                public Implements<IWorldMapDungeonPresenter, IPointerClickHandler> {
public:
    // Runs parallel to LocatorType, from Big at locator00 to Ornament at locator06, so a change to
    // one needs the same change in the other.
    static constexpr std::array LocatorNameArray{"locator00", "locator01", "locator02", "locator03",
                                                 "locator04", "locator05", "locator06"};
    // The box for taps when the marker brings none. Its centre lies at half its height, so it
    // stands on the marker's origin and reaches from 0 up to 5.5.
    static constexpr Vector3 DefaultCenter{0, 2.75f, 0}, DefaultSize{5.5f, 5.5f, 5.5f};
    static constexpr float RAID_SCALE = 1.5f;
    // Start and End are no places of their own but bounds, equal to 2 and 5, that take in Right,
    // Left, Front and Back. A value put between them would join the loop in EnumerateLocators.
    enum class LocatorType { Big = 0, Normal, Right, Left, Front, Back, Ornament, Start = Right, End = Back };
    enum class DiscoveryEffectType { None = 0, Dungeon, Quest, SearchQuest };

    DungeonController();

    const UserDungeonRef& UserDungeon() const override { return _userDungeon; }
    Ptr<world::DungeonCloudLocator> DungeonCloudLocator() const override { return _dungeonCloudLocator; }
    Ptr<platform::Transform> Transform() const override { return GetTransform(); }
    Ptr<platform::Transform> Point() const override { return OrSelf(_point); }
    Ptr<platform::Transform> Root() const override { return OrSelf(_root); }
    // Falls back in two steps, first to the root and from there to the marker's own transform, so
    // a template may leave out either part.
    Ptr<platform::Transform> UILocator() const override {
        return _uiLocator ? Ptr<platform::Transform>(_uiLocator) : Root();
    }
    Ptr<platform::Transform> UIModelTopLocator() const override;
    void SetOnClick(std::function<void()> onClick) override { _onClick = std::move(onClick); }
    Ptr<BoxCollider> ModelBoxCollider() const override;

    void SetupVisual(UserDungeonRef userDungeon, const WorldMapEventItemSymbolModel& eventItemSymbolModel,
                     bool isUnderCloud, Ptr<ui::IWorldMapResourceSource> worldMapResourceSource) override;
    Task<> SetupUpperModel(WorldMapEventItemSymbolModel eventItemSymbolModel,
                           Ptr<ui::IWorldMapResourceSource> worldMapResourceSource) override;
    void RemoveDungeonSymbol() override;
    bool IsVisualCompleted() const override { return _isVisualCompleted; }
    void SetVisualCompleted(bool isCompleted) override { _isVisualCompleted = isCompleted; }
    bool IsActive() const override;
    void SetActive(bool isActive) override;
    void SetVisible(bool isVisible);
    bool IsInitialized() const override { return _isInitialized; }
    void SetInitialized(bool isInitialized) override { _isInitialized = isInitialized; }

    Task<> DoDungeonAppearEffectSequence(bool isPopup) override;
    Task<> PlayAppearEffect(DiscoveryEffectType effectType, int rank);
    Task<> PlayDisappear(bool immediate = false) override;
    void StartShowUI() override;
    // OnDestroyed disposes the presenter that is held at that time, so nobody should go on using
    // it once the marker is gone.
    void SetUIPresenter(Ptr<IWorldMapDungeonUIPresenter> presenter) {
        _dungeonUIPresenter = std::move(presenter);
    }
    Ptr<IWorldMapDungeonUIPresenter> DungeonUIPresenter() const { return _dungeonUIPresenter; }
    void SetQuestDiscovererPresenter(Ptr<IWorldMapQuestDiscovererPresenter> presenter) override {
        _questDiscoverer = std::move(presenter);
    }
    Ptr<IWorldMapQuestDiscovererPresenter> WorldMapQuestDiscovererPresenter() const {
        return _questDiscoverer;
    }
    void SetUserDungeon(UserDungeonRef userDungeon) override;
    void OverridePosition(const Vector3& position, bool isFixYPosition = false) override;
    bool IsRaidDungeon() const override { return _userDungeon && _userDungeon->IsRaidQuest(); }
    bool IsMainDungeon() const override { return _userDungeon && _userDungeon->IsMainDungeon(); }
    bool IsDisappear() const override { return _isDisappear; }

    void UpdateScene();  // once a frame
    void LateUpdateScene() {}
    void UpdateAnimatorsState(const Vector3& cameraAtPos);  // its models come and go with the camera
    bool IsLoadingModel() const;
    // Null for an index past the end of the list, which includes every index before FindLocators
    // has filled it.
    Ptr<platform::Transform> TryGetLocator(LocatorType locType) const;

protected:
    void OnDestroyed() override;
    void OnPointerClick(PointerEvent& event) override;

private:
    Ptr<platform::Transform> OrSelf(const Ptr<platform::Transform>& part) const {
        return part ? part : GetTransform();
    }
    void SetupCollision();
    void SetupObstacles();
    void FindLocators();
    Task<> AddDecoration();
    Task<> PlayEffect(std::string name, std::vector<std::string> pathParams = {});
    std::vector<Ptr<platform::Transform>> EnumerateLocators() const;
    int32_t AppearState() const;

    Serialized<world::DungeonCloudLocator> _dungeonCloudLocator{"DungeonCloudLocator", Optional};
    Serialized<platform::Transform> _point{"Point", Optional};
    Serialized<platform::Transform> _root{"Root", Optional};
    Serialized<platform::Transform> _uiLocator{"UILocator", Optional};
    Serialized<float> _waitDiscoveryEffect{"_waitDiscoveryEffect", 0.15f};  // seconds

    // Must stay declared ahead of the model manager: members are built in the order of
    // declaration, and the constructor passes this reference on to the manager.
    UserDungeonRef _userDungeon;
    std::function<void()> _onClick;
    Ptr<ui::ModelSetting> _modelSetting;
    // Those that the model has, in the order of the names.
    std::vector<Ptr<platform::Transform>> _locatorList;
    Ptr<Animator> _baseAnimator;
    // The last answer of the range test; SetupUpperModel loads the model itself only if this is
    // true.
    bool _isLastVisible = false;
    Ref<DungeonModelManager> _dungeonModelManager;
    Ptr<IWorldMapDungeonUIPresenter> _dungeonUIPresenter;
    Ptr<IWorldMapQuestDiscovererPresenter> _questDiscoverer;
    // The initialized flag is merely kept for callers, as nothing in this class acts on it.
    // SetupVisual clears the disappear flag when it gets a dungeon, and PlayDisappear sets it
    // after the vanish motion.
    bool _isVisualCompleted = false, _isInitialized = false, _isDisappear = false;
};

}  // namespace game::world
