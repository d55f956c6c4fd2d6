#pragma once

#include <map>

#include "data/view/ExplorerGetEffectModel.h"
#include "data/view/UIPlacementIconModel.h"
#include "platform/container/Inject.h"
#include "remote/economy/GachaModels.h"
#include "screens/gacha/GachaTopViewModels.h"

namespace game::data {
class MstConst;
class MstItems;
class UserItems;
class UserManager;
}  // namespace game::data
namespace game::usecases {
class DisplayObtainInfoTranslator;
struct GachaButtonParam;
struct GachaPlayParam;
}  // namespace game::usecases

namespace game::screens {

// Texts and pictures that all screens of the gachas have in common.
class GachaViewModelTranslator final : public Object {
public:
    using CostType = std::optional<data::EnumGachaCostType>;
    using DrawResults = std::vector<data::GachaDrawResult>;

    // Of one more draw with the button.
    GachaConsumeDiffArgs GetButtonGachaDiffArgs(const usecases::GachaPlayParam& param) const;
    std::string GetConstIconTxt(CostType type, bool useCommonTicket, const std::string& costItemId) const;
    // Empty without a limit.
    static std::string GetBalloonTxt(std::optional<data::EnumGachaPolicyType> type, std::optional<int> limit,
                                     int current);

    // What a draw with the button has changed.
    usecases::GachaPlayParam TranslatePlayParam(const remote::GachaDrawResultModel& result,
                                                usecases::GachaPlayParam before) const;
    int GetMileageValue() const;  // the player's points

private:
    static usecases::GachaButtonParam TranslateGachaButtonParam(const std::vector<data::GachaButton>& after,
                                                                usecases::GachaButtonParam before);
    std::vector<data::UIPlacementIconModel> TranslatePlacementIconModelForDrawResult(
        const DrawResults& results, const data::ExplorerGetEffectModel& effects) const;
    std::map<int, data::UIPlacementIconModel> TranslatePlacementIconModelForDrawBonus(
        const DrawResults& results, const data::ExplorerGetEffectModel& effects) const;
    data::UIPlacementIconModel Translate(const std::optional<data::DisplayObtainInfo>& info, bool isNew,
                                         const data::ExplorerGetEffectModel& effects) const;

    Inject<data::MstConst> _mstConst;
    Inject<data::MstItems> _mstItems;
    Inject<data::UserItems> _userItems;
    Inject<data::UserManager> _userManager;
    Inject<usecases::DisplayObtainInfoTranslator> _displayObtainInfoTranslator;
};

}  // namespace game::screens
