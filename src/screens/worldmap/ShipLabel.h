/*
 * Declares the label drawn over a ship and the balloon part it carries. Create takes what the
 * label depends on: the transform it stands at, the camera, and the delegate for choosing objects.
 * After that the map works through the presenter interface, whose short setters either store a
 * value for later or hand the call to the base label.
 */
#pragma once

#include <optional>

#include "framework/collections/LazyGetter.h"
#include "platform/template/Serialized.h"
#include "screens/worldmap/MapLabel.h"
#include "world/map/IShip.h"

namespace platform {
class Button;
class Label;
}  // namespace platform
namespace game::ui {
class UIPartsRankIcon;
struct IGlobalResourceSource;
}  // namespace game::ui
namespace game::world {
struct IWorldMapSelectObjectDelegate;
}

namespace game::screens {

// Offers one thing at a time.
class UIFriendBalloon final : public CancellationComponent {
public:
    // False both before the first update and after an update with None, so it may be asked at any
    // time. The test for a value must come first, as reading an empty optional is undefined.
    bool IsBalloonVisible() const { return _visible && *_visible != world::FriendBalloonType::None; }
    void UpdateBalloon(world::FriendBalloonType friendBalloonType);

private:
    Serialized<std::vector<Animator>> _balloons{"balloons"};  // by their types
    std::optional<world::FriendBalloonType> _visible;         // none before the first update
};

// Over a ship: whose it is, and what there is for the player. A tap chooses the ship.
class UILayoutArkInformation final : public MapLabel,
                                     public Implements<world::IWorldMapArkInformationUIPresenter> {
public:
    using Target = LazyGetter<Ptr<Transform>>;

    static Ptr<UILayoutArkInformation> Create(const ui::IGlobalResourceSource& globalResourceSource,
                                              Target target, Ptr<Camera> worldCamera,
                                              const Ptr<SceneObject>& contentRoot,
                                              Ptr<world::IWorldMapSelectObjectDelegate> objectDelegate);

    void LateUpdateScene() override;
    void SetShipInfo(Ptr<SceneObject> ship) override { _ship = std::move(ship); }
    Ptr<SceneObject> GetShipInfo() const override { return _ship; }
    void ShowPlayerInfo() override;
    void HidePlayerInfo() override;
    void UpdateFriendBalloonInfo(world::FriendBalloonType friendBalloonType) override;
    void ShowName(const std::string& name, ui::EnumRankIconType rankIconType, bool isFriend) override;
    void HideName() override;
    void SetVisible(bool isVisible) override { SetOpaque(isVisible); }
    // Replaces the former callback. An empty function is a legal value here, so test it before
    // calling, because calling an empty std::function throws.
    void SetOnTouchShip(std::function<void()> onTouchShip) override { _onTouchShip = std::move(onTouchShip); }
    void Dispose() override { Remove(); }

private:
    void SetUp();

    Serialized<Label> _nameText{"nameText"}, _friendNameText{"friendNameText"};
    Serialized<ui::UIPartsRankIcon> _rankIcon{"rankIcon"}, _friendRankIcon{"friendRankIcon"};
    Serialized<Animator> _playerAnim{"playerAnim"};
    Serialized<UIFriendBalloon> _friendBalloon{"uiFriendBalloon"};
    Serialized<Button> _actionButton{"actionButton"};

    // Optional, so that a label can exist before it has a target. Check it before use.
    std::optional<Target> _target;
    Ptr<Camera> _worldCamera;
    Ptr<SceneObject> _ship, _touchArea;
    Ptr<world::IWorldMapSelectObjectDelegate> _objectDelegate;
    std::function<void()> _onTouchShip;
};

}  // namespace game::screens
