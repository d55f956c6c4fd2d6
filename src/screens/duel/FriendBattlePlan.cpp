/*
 * Prepares a battle against a friend's ship met on the world map, and starts it. ViewDidLoad works
 * out the place of the battle first, because its element is needed to show both the opponent and
 * the player's teams. Start checks that there is a team, then StartFriendBattle asks the server
 * for the battle, packs the answer together with the friend's data and leaves for the battle
 * scene. The place is found once and kept, so the request uses the same place the screen was set
 * up with.
 */
#include "screens/duel/FriendBattlePlan.h"

#include "data/master/ConstAccessors.h"
#include "data/master/EnemyAccessors.h"
#include "data/master/MapBgmPath.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/records/WorldMapPlaces.h"
#include "data/rows/WorldMapRows.h"
#include "framework/core/ServiceLocator.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "screens/diorama/IHomeDioramaController.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/survey/Shown.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/UILayers.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/UIPartsCmnBtnItemDisplay.h"
#include "ui/widgets/UIPartsIcon.h"
#include "ui/widgets/Widget.h"
#include "usecases/common/Items.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/map/WorldMapContracts.h"

namespace game::screens {

class UILayoutFriendBattlePlan final : public UILayoutPlayerBattlePlan {
public:
    static Task<Ptr<UILayoutFriendBattlePlan>> Create(Ptr<SceneObject> parent);
    void SetReward(UIIconType type, const std::string& iconName, bool isReceived);

private:
    Serialized<ui::UIPartsCmnBtnItemDisplay> _startFriendBattleButton{"startFriendBattleButton"};
    Serialized<SceneObject> _rewardAlreadyReceivedObject{"rewardAlreadyReceivedObject"};
    Serialized<SceneObject> _rewardIconRoot{"rewardIconRoot"};
    Serialized<ui::UIPartsIcon> _rewardIcon{"rewardIcon"};
};
static const Template<UILayoutFriendBattlePlan> s_friendBattlePlan{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_FriendBattlePlan"};

Task<Ptr<UILayoutFriendBattlePlan>> UILayoutFriendBattlePlan::Create(Ptr<SceneObject> parent) {
    const auto layout =
        co_await ui::CreateWidget<UILayoutFriendBattlePlan>(s_friendBattlePlan.Address(), std::move(parent));
    if (!layout) throw InvalidOperationException("The plan of a friend battle has no layout");
    // The common plan has to be set up with this layout's own start button and back button root
    // before the back button is shown.
    co_await layout->SetupPlan(layout->_startFriendBattleButton, layout->_backButtonRoot);
    layout->ShowBackButton("OnBackFriendBattlePlan");
    co_return layout;
}

// The icon and the mark for a received reward exclude each other, so the icon is loaded only when
// its root is visible.
void UILayoutFriendBattlePlan::SetReward(UIIconType type, const std::string& iconName, bool isReceived) {
    SetShown(_rewardIconRoot, !isReceived);
    SetShown(_rewardAlreadyReceivedObject, isReceived);
    if (!isReceived) _rewardIcon->SetIcon(type, iconName);
}

Task<> FriendBattlePlanViewController::ViewDidLoad() {
    _layout = co_await UILayoutFriendBattlePlan::Create(View()->GetSceneObject());
    _place = FindPlace();
    const auto& team = _args.OtherShip.Detail.Formation;
    // A ship may come without a team, and a team without a leader. The level then falls back to 0
    // and the element to Unknown.
    const auto* leader = team ? team->Leader() : nullptr;
    _layout->SetPlayer(
        _args.OtherShip.Name, team ? team->CalculateTeamLv() : 0,
        leader ? leader->ElementType.value_or(EnumElementType::Unknown) : EnumElementType::Unknown,
        _place.Element);
    ShowReward();
    if (_args.HomeDioramaController) ShowDiorama(_layout, _args.HomeDioramaController->GetLotPosition());
    // Both handlers are attached before the teams are awaited, so they are already in place while
    // SetUpTeams is running.
    _layout->OnBack = Tapped([this] { return Back(); });
    _layout->OnStart = Tapped([this] { return Start(); });
    co_await SetUpTeams(_layout, _place.Element, "event_swipe");
}

// Of a ship that has gone it is the player's own place.
auto FriendBattlePlanViewController::FindPlace() const -> Place {
    // An empty result means the friend's ship has no position now, and the player's position
    // stands in for it.
    const auto friendPosition = _otherShipPositionGetter->TryGetOtherShipPos(_args.OtherShip.UserId);
    const auto& places = ServiceLocator<data::IWorldMapPlaces>::Instance();
    Place place{.Position = friendPosition ? *friendPosition : _shipPositionGetter->Position()};
    // The area comes before the biome row, because that row is looked up by biome name and area
    // together.
    place.AreaId = places->UpdateCurrentWorldMapArea(place.Position);
    place.BiomeName = places->GetBiomeName(place.Position);
    place.SectionId = places->GetSectionId(place.Position);
    // Only the section falls back to the one at the player's ship; position, area and biome stay
    // those found above.
    if (place.SectionId.empty()) place.SectionId = places->GetSectionId(_shipPositionGetter->Position());
    const auto* biome = _mstBiomes->Get(place.BiomeName, place.AreaId);
    // Without a biome row the element keeps the default of Place.
    if (biome) place.Element = biome->BaseElementType.value_or(EnumElementType::Unknown);
    return place;
}

void FriendBattlePlanViewController::ShowReward() {
    using data::EnumItemType;
    const auto& info = _args.FriendBattleStartInfoModel;
    // With no reward in the model, a default one keeps the code below free of a separate case. A
    // reward without an item type matches neither Character nor Ornament, so it ends up as Item
    // with an empty icon name.
    const auto reward = info.FriendBattleChallengerReward.value_or(data::FriendBattleChallengerReward());
    const auto type = reward.ItemType == EnumItemType::Character  ? UIIconType::Character
                      : reward.ItemType == EnumItemType::Ornament ? UIIconType::Ornament
                                                                  : UIIconType::Item;
    _layout->SetReward(
        type, reward.ItemType ? _itemIconNameGetter->GetItemIconName(*reward.ItemType, reward.ItemId) : "",
        info.IsReceivedReward);
}

// Without a team the message runs on its own through AsyncFlow and an empty task is returned, so
// the caller does not wait for the message to finish.
Task<> FriendBattlePlanViewController::Start() {
    if (HasTeam()) return StartFriendBattle();
    AsyncFlow::Run(Tell("cmn_dungeon_formation_empty"));
    return {};
}

Task<> FriendBattlePlanViewController::StartFriendBattle() {
    // Held in a local so that the guard lasts until the coroutine ends, on the early return and on
    // an exception as well. This keeps a second tap from starting another battle during the waits.
    const auto touch = _tapGuard->PostCanvasTapGuard();
    const auto& ship = _args.OtherShip;
    co_await RebuildShip();
    ui::PlaySystemSe("start_survey");
    const auto start = co_await _worldMapUseCase->StartFriendBattle(
        ship.UserId, _place.Position, _place.AreaId, _place.BiomeName, _place.SectionId, ViewToken());
    // Without battle data the player stays on this screen: the team is not kept and no modal is
    // closed.
    if (!start.FriendBattleParam) co_return;
    KeepTeam();
    // The converted dungeon is used twice, to find the music below and to enter the battle at the
    // end.
    const auto dungeon = data::UserDungeon::ConvertFromFriendBattleParam(*start.FriendBattleParam);
    const auto& reward = _args.FriendBattleStartInfoModel.FriendBattleChallengerReward;
    FriendBattle battle{
        .PlayerReceiveExplorerPowerFundPassLevel = start.PlayerReceiveExplorerPowerFundPassLevel,
        .FriendReceiveExplorerPowerFundPassLevel = start.FriendReceiveExplorerPowerFundPassLevel,
        .FriendId = ship.UserId,
        .FriendName = ship.Name,
        .FriendBattleChallengerRewardId = reward ? reward->Id : "",
        .MapBgmPath = _mstMapBgms->GetBgmPathByUserDungeon(&dungeon).Bgm,
        .TimeLimit = _mstConst->GetValueFloat("FRIEND_BATTLE_TIME_LIMIT",
                                              usecases::InGameTimeLimitDefine::FriendBattleDefaultTimeLimit)};
    // Comes only after the battle has been fully put together, so a failure up to that point
    // leaves the modals open.
    _homeWireFrame->CloseAllModal();
    ui::PlaySystemSe("whiteout");
    co_await _worldMapWireFrame->ToFriendBattle(
        dungeon, ship.Detail.Formation.value_or(data::UserFriendFormation()), std::move(battle));
}

// The team is kept before the screen is dismissed, so changes survive leaving without a battle.
// OnBack is optional and runs only once Dismiss has finished.
Task<> FriendBattlePlanViewController::Back() {
    KeepTeam();
    co_await Dismiss();
    if (_args.OnBack) _args.OnBack();
}

}  // namespace game::screens
