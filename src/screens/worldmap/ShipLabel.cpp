#include "screens/worldmap/ShipLabel.h"

#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "ui/layouts/RankGauge.h"
#include "ui/resources/IGlobalResourceSource.h"
#include "world/map/MapTouchArea.h"
#include "world/map/WorldMapSelectDispatcher.h"

namespace game::screens {

static const ComponentType<UIFriendBalloon> s_friendBalloon;
static const Template<UILayoutArkInformation> s_arkInformation{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_ArkInformation"};

void UIFriendBalloon::UpdateBalloon(world::FriendBalloonType friendBalloonType) {
    const auto before = std::exchange(_visible, friendBalloonType);
    for (size_t i = 0; i < _balloons.size(); ++i) {
        const auto type = static_cast<world::FriendBalloonType>(i);
        const bool isShown = type == friendBalloonType;
        if (!before || (type == *before) != isShown) _balloons[i]->Play(isShown ? "In" : "Out");
    }
}

Ptr<UILayoutArkInformation> UILayoutArkInformation::Create(
    const ui::IGlobalResourceSource& globalResourceSource, Target target, Ptr<Camera> worldCamera,
    const Ptr<SceneObject>& contentRoot, Ptr<world::IWorldMapSelectObjectDelegate> objectDelegate) {
    const auto label =
        CreateFrom<UILayoutArkInformation>(globalResourceSource.GetUIArkInformation(), contentRoot);
    if (!label) return nullptr;
    label->_target.emplace(std::move(target));
    label->_worldCamera = std::move(worldCamera);
    label->_objectDelegate = std::move(objectDelegate);
    label->SetUp();
    return label;
}

void UILayoutArkInformation::SetUp() {
    HideName();
    _playerAnim->Play("Out", 0, 1);
    _touchArea = _actionButton->GetSceneObject();
    _touchArea->SetActive(false);  // until there is a balloon
    _onTouchShip = [this] {
        const auto ship = _ship ? _ship->GetComponent<world::IShip>() : nullptr;
        if (ship) _objectDelegate->OnSelectShip(ship);
    };
    world::MapTouchArea::PutOn(_touchArea, [this] {
        if (_onTouchShip) _onTouchShip();
    });
}

void UILayoutArkInformation::LateUpdateScene() {
    const auto target = _target ? _target->Get() : nullptr;
    if (!IsAlive() || !_worldCamera || !target) return;
    PlaceAt(*_worldCamera, target->Position(), false);
    ShowBesideMenus(true);
}

void UILayoutArkInformation::ShowPlayerInfo() { _playerAnim->Play("In"); }
void UILayoutArkInformation::HidePlayerInfo() { _playerAnim->Play("Out"); }

void UILayoutArkInformation::UpdateFriendBalloonInfo(world::FriendBalloonType friendBalloonType) {
    _friendBalloon->UpdateBalloon(friendBalloonType);
    _touchArea->SetActive(_friendBalloon->IsBalloonVisible());
}

void UILayoutArkInformation::ShowName(const std::string& name, ui::EnumRankIconType rankIconType,
                                      bool isFriend) {
    const Ptr<Label> text = isFriend ? _friendNameText : _nameText;
    text->SetEnabled(true);
    text->SetText(isFriend ? "<sprite name=\"UI_Ico_Friend01\">" + name : name);

    const bool hasRank = rankIconType != ui::EnumRankIconType::None;
    _rankIcon->GetSceneObject()->SetActive(hasRank && !isFriend);
    _friendRankIcon->GetSceneObject()->SetActive(hasRank && isFriend);
    if (hasRank) (isFriend ? _friendRankIcon : _rankIcon)->SetIcon(rankIconType);
    ShowPlayerInfo();
}

void UILayoutArkInformation::HideName() {
    _nameText->SetEnabled(false);
    _friendNameText->SetEnabled(false);
}

}  // namespace game::screens
