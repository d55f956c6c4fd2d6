#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/records/Shop.h"
#include "data/records/User.h"
#include "framework/settings/GameEnums.h"
#include "ui/widgets/GachaBannerViewModel.h"
#include "ui/widgets/PictureBookPopupController.h"

// What the gachas' first screen shows, with all texts ready.
namespace game::screens {

using IDioramaVignetteHoleViewModel = ui::DioramaVignetteHoleViewModel;

struct ItemDiffArgs {
    std::string IconText;
    int64_t BeforeValue = 0;
    int64_t AfterValue = 0;  // below zero when there are too few
};

// What a draw takes from the player: diamonds, items or nothing.
struct GachaConsumeDiffArgs {
    bool IsOverCost = false;
    bool IsLimitPlayCount = false;
    std::optional<data::UserParameter::DiamondDiff> DiamondDiff;
    std::optional<ItemDiffArgs> ItemDiff;
};

struct GachaDrawButtonViewModel {
    std::string GachaButtonId;
    std::optional<data::EnumGachaPolicyType> PolicyType;
    data::EnumGachaCostType CostType{};
    std::string CostId;
    int CostNum = 0;
    int DrawCount = 0;  // of one press
    int PlayCount = 0;
    std::optional<int> LimitPlayCount;
    bool UseGeneralTicket = false;
    std::string DrawCountTxt;
    std::string CostIconTxt;
    std::string CostCountTxt;
    std::string PaidTypeTxt;
    std::string BalloonTxt;  // how often it can still be used; empty without a limit
    bool IsPaidOnly = false;
    bool IsOverCost = false;
    bool IsCanUseGachaTicket = false;
    data::EnumGachaButtonPosition PositionType = data::EnumGachaButtonPosition::Center;
    bool IsMileageMax = false;
    bool IsDrawBadge = false;

    bool IsFree() const { return CostType == data::EnumGachaCostType::Free; }
    bool IsAd() const { return CostType == data::EnumGachaCostType::Ad; }
    bool IsUseBalloon() const { return !BalloonTxt.empty(); }
};

// Somebody whom a gacha features.
struct GachaTopVignetteTargetViewModel {
    int DioramaHoleId = 0;
    std::string TargetId;
    int TargetRank = 0;
    int TargetRarity = 0;
    DioramaPlacementType PlacementType = DioramaPlacementType::Character;
    std::string Direction;
};

struct GachaTopVignetteViewModel {
    std::string GachaId;
    const data::Diorama* DioramaMasterData = nullptr;
    std::vector<GachaTopVignetteTargetViewModel> TargetList;
    std::vector<IDioramaVignetteHoleViewModel> HoleViewModels;
    bool IsItemBannerVisible = false;
};

// The page of one gacha.
struct GachaTopViewModel {
    std::string GachaId;
    std::string Name;
    std::string Description;
    std::string EndAtText;
    std::string ItemBannerUrl;
    std::string BackgroundAssetName;
    std::string EffectAssetName;
    std::string CutInCharacterId;
    int Priority = 0;
    DateTimeOffset StartAt;
    DateTimeOffset EndAt;
    screens::GachaTopVignetteViewModel GachaTopVignetteViewModel;
    ui::GachaBannerViewModel GachaBannerViewModel;
    std::vector<GachaDrawButtonViewModel> GachaButtonViewModels;
    bool IsItemBannerVisible = false;
    bool IsSelectable = false;  // the player chooses whom it features
    bool EnableMileage = false;
    int MileageValue = 0;
    int MileageMaxValue = 0;
    std::string MileageText;
};

}  // namespace game::screens
