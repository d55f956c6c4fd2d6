#pragma once

#include "data/records/OtherShip.h"
#include "remote/worldmap/FriendBattleModels.h"
#include "screens/duel/BattlePlan.h"

namespace game::data {
class MstBiomes;
class MstConst;
class MstMapBgms;
}  // namespace game::data
namespace game::usecases {
class ItemIconNameGetter;
class WorldMapUseCase;
}  // namespace game::usecases
namespace game::world {
struct IOtherShipPositionGetter;
}

namespace game::screens {

class UILayoutFriendBattlePlan;
struct IHomeDioramaController;
struct IHomeWireFrame;
struct IWorldMapWireFrame;

// Before a battle against a friend whose ship the player has met.
class FriendBattlePlanViewController final : public BattlePlanViewController {
public:
    struct Args {
        data::OtherShip OtherShip;
        remote::FriendBattleInfoPostDefaultModel FriendBattleStartInfoModel;
        std::function<void()> OnBack;                       // after the screen has gone
        Ptr<IHomeDioramaController> HomeDioramaController;  // has the friend's team; may be none
    };
    explicit FriendBattlePlanViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    // Where the friend's ship is, as the server wants to know it.
    struct Place {
        Vector3 Position;
        std::string AreaId, BiomeName, SectionId;
        EnumElementType Element = EnumElementType::Unknown;
    };
    Place FindPlace() const;
    void ShowReward();
    Task<> Start();
    Task<> StartFriendBattle();
    Task<> Back();

    const Args _args;
    Inject<usecases::WorldMapUseCase> _worldMapUseCase;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<world::IOtherShipPositionGetter> _otherShipPositionGetter;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<IWorldMapWireFrame> _worldMapWireFrame;
    Inject<data::MstBiomes> _mstBiomes;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstMapBgms> _mstMapBgms;

    Ptr<UILayoutFriendBattlePlan> _layout;
    Place _place;
};

}  // namespace game::screens
