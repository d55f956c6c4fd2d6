#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/records/Times.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "data/view/UIPlacementIconModel.h"
#include "remote/economy/GachaRemoteLogic.h"

namespace game::data {
class MstConst;
}

// What the screens of the gachas hand on to each other.
namespace game::usecases {

// What the gachas' first screen is entered with.
struct GachaTopParam {
    std::string GachaId;  // shown first; empty: as the screen likes
    Ref<remote::IGachaListHandler> GachaListHandler;
};

// A button that draws, as it is after its last use. The cost is the one that the player has agreed to.
struct GachaButtonParam {
    std::string GachaButtonId;
    std::optional<data::EnumGachaPolicyType> PolicyType;
    data::EnumGachaCostType CostType{};
    std::string CostId;  // may be empty for the general ticket
    int CostNum = 0;
    int PlayCount = 0;
    std::optional<int> LimitPlayCount;  // none and 0: no limit
    bool IsUseGeneralTicket = false;
    bool IsDrawBadge = false;

    bool IsFree() const { return CostType == data::EnumGachaCostType::Free; }
    bool IsAd() const { return CostType == data::EnumGachaCostType::Ad; }
    std::string GetCostId(const data::MstConst& mstConst) const;

    static GachaButtonParam Of(const data::GachaButton& button);
};

struct GachaPlayAnalyzeParam {
    // In the order of their places, empty ones included; none where the player can't choose.
    std::optional<std::vector<std::string>> SelectableCharaIds;

    std::optional<std::vector<std::string>> ChosenCharaIds() const;  // without the empty ones
};

// A draw that was made, for its performance and its result.
struct GachaPlayParam {
    std::string GachaId;
    std::string Name;
    DateTimeOffset EndAt;
    int GachaDrawCount = 0;  // of one use of the button
    std::vector<data::UIPlacementIconModel> ResultIconModels;
    std::map<int, data::UIPlacementIconModel> BonusIconModels;  // by the result that they came with
    GachaButtonParam ButtonParam;
    GachaPlayAnalyzeParam AnalyzeParam;
    bool HasMileage = false;
    int MileageValue = 0;
    int MileageMaxValue = 0;
    bool IsUseGachaTicket = false;
    bool IsAdSkipped = false;
    data::ExplorerGetEffectModel EffectModel;

    // How the ship arrives, whatever was drawn. The first that is set counts.
    bool IsImmediateNormalShip = false;
    bool IsImmediateGreatShip = false;
    bool IsImmediateNormalToGreatShip = false;
};

}  // namespace game::usecases
