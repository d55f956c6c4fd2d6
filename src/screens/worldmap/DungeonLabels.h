/*
 * Declares the labels of the map, all of them built on MapLabel, which places and removes them.
 * Those for dungeons, searched and shared quests and events are driven through
 * IWorldMapDungeonUIPresenter, so their owner can show, hide and dispose them without knowing
 * which kind it holds. The landmark's label is driven through IWorldMapLandmarkPresenter, and the
 * story balloon is held directly. Labels come from their static Create functions, which may return
 * null, and they keep pointers to what they follow and to the camera.
 */
#pragma once

#include "platform/collection/HashMap.h"
#include "platform/template/Serialized.h"
#include "platform/text/DateTime.h"
#include "screens/worldmap/MapLabel.h"
#include "ui/viewkit/GlobalUIPresenters.h"
#include "ui/widgets/PictureSlot.h"
#include "world/map/IWorldMapDungeonUIPresenter.h"
#include "world/map/IWorldMapLandmarkPresenter.h"

namespace platform {
class ContentSizeFitter;
class Label;
}  // namespace platform
namespace game::ui {
class UIPartsSeaDangerLevelIcon;
class UIStatusRankDungeon;
struct IWorldMapResourceSource;
}  // namespace game::ui
namespace game::world {
class EventSymbolController;
}

// What floats over dungeons, quests and landmarks.
namespace game::screens {

using CameraMediator = Ptr<world::IWorldMapCameraMediator>;
using DungeonMarker = Ptr<world::IWorldMapDungeonPresenter>;

// The tutorial holds back the labels of dungeons until it is time for them.
class DungeonViewLockable final : public Object, public Implements<ui::ILockable> {
public:
    // The lock is a mere flag: setting it hides no label, so the code that shows labels has to ask
    // for it.
    bool IsLock() const override { return _isLock; }
    void SetIsLock(bool isLock) override { _isLock = isLock; }

private:
    bool _isLock = false;
};

// Read once, when the label is created. Later changes to the clear mark go through SetClear, while
// the text stays as it was.
struct DungeonViewModel {
    bool IsClear = false;
    std::string Label;
};

// The name of a dungeon, whether it is cleared, and how dangerous its sea is.
class UILayoutDungeonView final : public MapLabel, public Implements<world::IWorldMapDungeonUIPresenter> {
public:
    // The marker must already have its dungeon, as the difficulty is read from it at once. It
    // picks both the balloon's picture and the danger icon.
    static Ptr<UILayoutDungeonView> Create(const ui::IGlobalResourceSource& globalResourceSource,
                                           DungeonMarker marker, CameraMediator cameraMediator,
                                           const Ptr<SceneObject>& contentRoot,
                                           const DungeonViewModel& dungeonViewModel);
    void StartShow() override;
    void Hide() override;
    void SetClear(bool isClear) override;
    // OnLateUpdate calls this too, once the marker or the camera is gone, so an owner must expect
    // the label to vanish by itself.
    void Dispose() override { Remove(); }

protected:
    void OnLateUpdate() override;

private:
    Serialized<Label> _text{"text"};
    Serialized<Image> _icon{"icon"}, _dungeonInfo{"dungeonInfo"};  // the mark of a cleared one; the balloon
    Serialized<ui::UIPartsSeaDangerLevelIcon> _seaDangerLevelIcon{"seaDangerLevelIcon"};
    Serialized<Animator> _anim{"anim"};
    // Loads the picture shown in _dungeonInfo.
    ui::PictureSlot _balloon;
    DungeonMarker _marker;
    CameraMediator _cameraMediator;
};

// The rank of a quest that was searched for, while the camera looks near it.
class UILayoutSearchDungeonView final : public MapLabel,
                                        public Implements<world::IWorldMapDungeonUIPresenter> {
public:
    static Ptr<UILayoutSearchDungeonView> Create(DungeonMarker marker, CameraMediator cameraMediator,
                                                 const ui::IWorldMapResourceSource& worldMapResourceSource,
                                                 const Ptr<SceneObject>& contentRoot);
    void ActivateRankImage(int rank);
    void StartShow() override;
    void Hide() override { Show(false); }
    // There is no mark for cleared quests on this label, but the interface asks for the method.
    void SetClear(bool) override {}
    void Dispose() override { Remove(); }

protected:
    void OnLateUpdate() override;

private:
    // The one place that plays the animations. Hide and the distance check both go through it, so
    // _isShow can't drift from what was last played.
    void Show(bool isShown);

    Serialized<ui::UIStatusRankDungeon> _statusRankDungeon{"statusRankDungeon"};
    // Distance along the ground, in world units, below which the label opens. It is compared with
    // the point the camera looks at, not with the camera's own place.
    Serialized<int> _cameraShowDistance{"cameraShowDistance", 40};
    Serialized<Animator> _anim{"anim"};
    DungeonMarker _marker;
    CameraMediator _cameraMediator;
    bool _isShow = false;
    // Hide doesn't reset it, so after a Hide the distance to the camera goes on deciding whether
    // the label is open.
    bool _isStarting = false;  // from then on it follows the camera
};

// Tells of a quest that another player shares whether he is a friend.
class UILayoutShareDungeonView final : public MapLabel,
                                       public Implements<world::IWorldMapDungeonUIPresenter> {
public:
    static Ptr<UILayoutShareDungeonView> Create(const ui::IGlobalResourceSource& globalResourceSource,
                                                DungeonMarker marker, CameraMediator cameraMediator,
                                                const Ptr<SceneObject>& contentRoot, bool isFriend);
    void StartShow() override;
    void Hide() override;
    void SetClear(bool) override {}
    void Dispose() override { Remove(); }

protected:
    void OnLateUpdate() override;

private:
    // Expects a marker that is set, which OnLateUpdate has checked before.
    float ModelTop() const;

    // Create turns on exactly one of the two, and nothing here changes that later.
    Serialized<SceneObject> _friendIcon{"friendIcon"}, _notFriendIcon{"notFriendIcon"};
    Serialized<Animator> _playerAnim{"playerAnim"};
    DungeonMarker _marker;
    CameraMediator _cameraMediator;
    // Added to the height of the locator, so that the label floats above the model and not inside
    // it.
    float _modelSize = 0;  // until the model is there
    // Tells an inactive marker that has yet to appear from one that has gone again: only the
    // latter ends the label.
    bool _isShown = false;
};

// Keeps a shared quest from getting two labels: while the first one lives, a second request for
// the same dungeon yields null. The new label is also handed to the dungeon's controller as its
// presenter.
class ShareDungeonViewCreator final : public Object, public Implements<world::IShareDungeonViewCreator> {
public:
    Task<Ptr<world::IWorldMapDungeonUIPresenter>> Create(bool isFriend,
                                                         Ptr<world::DungeonController> dungeonController,
                                                         Ptr<ui::IGlobalResourceSource> globalResourceSource,
                                                         DungeonMarker dungeonPresenter,
                                                         CameraMediator worldMapCameraMediator,
                                                         Ptr<SceneObject> contentRoot,
                                                         CancellationToken token) override;

private:
    // Entries aren't erased when a label goes. The dead pointer stays until the next Create for
    // that dungeon overwrites it.
    HashMap<std::string, Ptr<UILayoutShareDungeonView>> _views;  // by dungeon
};

// How far an event is, over its symbol.
class UILayoutEventView final : public MapLabel, public Implements<world::IWorldMapDungeonUIPresenter> {
public:
    static Ptr<UILayoutEventView> Create(const ui::IGlobalResourceSource& globalResourceSource,
                                         Ptr<world::EventSymbolController> eventSymbolController,
                                         CameraMediator cameraMediator, const Ptr<SceneObject>& contentRoot,
                                         const std::string& text);
    void StartShow() override { Play("In"); }
    void Hide() override { Play("Out"); }
    void SetClear(bool) override {}
    void Dispose() override { Remove(); }

protected:
    void OnLateUpdate() override;

private:
    void Play(std::string_view state);

    Serialized<Label> _text{"text"};
    // Optional, so Play has to check it before use.
    Serialized<Animator> _anim{"anim", Optional};
    Ptr<world::EventSymbolController> _symbol;
    CameraMediator _cameraMediator;
};

// Marks a quest whose story the player hasn't read.
class UILayoutFixedQuestBalloon final : public MapLabel, public Implements<IDisposable> {
public:
    // A task, unlike the other labels here, because the prefab is created by its address and has
    // to be awaited.
    static Task<Ptr<UILayoutFixedQuestBalloon>> Create(Vector3 target, Ptr<Camera> worldCamera,
                                                       Ptr<SceneObject> contentRoot);
    void SetVisible(bool isVisible) { SetOpaque(isVisible); }
    void Dispose() override { Remove(); }

protected:
    void OnLateUpdate() override;

private:
    // A fixed point in the world, not a marker: the balloon doesn't notice when something at that
    // place moves or goes.
    Vector3 _target;
    Ptr<Camera> _worldCamera;
};

// How long a landmark stays.
class UILayoutLandmarkLimitView final : public MapLabel,
                                        public Implements<world::IWorldMapLandmarkPresenter> {
public:
    // None for a landmark that has no place for it.
    static Ptr<UILayoutLandmarkLimitView> Create(const ui::IGlobalResourceSource& globalResourceSource,
                                                 const Ptr<SceneObject>& contentRoot,
                                                 const DateTimeOffset& limit, CameraMediator cameraMediator,
                                                 Ptr<world::LandmarkController> landmark);
    // Lets the owner find out whether the label still exists before it updates it again.
    bool IsValid() const override { return IsAlive(); }
    void UpdateLimit(const DateTimeOffset& now) override;
    void UpdatePosition() override;
    void Dispose() override { Remove(); }

private:
    // Guards both updates. The order matters: whether the view is alive comes first, so that a
    // destroyed one isn't asked whether it is enabled.
    bool IsShown() const { return IsAlive() && IsActiveAndEnabled() && _landmark; }

    Serialized<Label> _text{"text"};
    Serialized<std::vector<ContentSizeFitter>> _contentSizeFitter{"contentSizeFitter"};
    Serialized<Animator> _anim{"anim"};
    CameraMediator _cameraMediator;
    Ptr<world::LandmarkController> _landmark;
    // Fixed at creation. The current time comes in through UpdateLimit, so the text is only as
    // fresh as the owner's last call.
    DateTimeOffset _limit;
};

}  // namespace game::screens
