/*
 * Turns the server's gacha models into what the page shows, and a page with its pressed button
 * back into the parameters of a draw. Both public ways to a page end in the same private
 * TranslateViewModel and differ in the holes of the diorama: the first start takes them from the
 * gacha's own items, a player's choice from the chosen ids. Holes without anyone keep their number
 * and an empty TargetId, which the presenter uses to tell whether somebody was chosen. Master rows
 * supply names, models and rarities, while levels and ranks come from the gacha's items.
 */
#include "screens/gacha/GachaTopViewModelTranslator.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/rows/OrnamentRows.h"
#include "data/view/UIUtility.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "platform/math/Random.h"
#include "platform/text/Text.h"
#include "screens/gacha/GachaViewModelTranslator.h"
#include "usecases/gacha/GachaDrawChecker.h"

namespace game::screens {

using data::EnumVignetteItemType;
using usecases::GachaDrawChecker;
using usecases::GachaDrawGetter;

// Pages

std::vector<GachaTopViewModel> GachaTopViewModelTranslator::TranslateViewModels(
    const std::vector<remote::GachaModel>& models) const {
    // One page for each model and in the same order, because the presenter uses one index for both
    // lists.
    std::vector<GachaTopViewModel> pages;
    for (const auto& model : models) {
        const auto& diorama = model.DioramaModel;
        pages.push_back(TranslateViewModel(
            model, GachaTopVignetteViewModel{
                       model.GachaId, diorama.DioramaMasterData,
                       TranslateVignetteTargetViewModels(diorama.GachaVignetteItems),
                       TranslateVignetteHoleViewModels(diorama.DioramaMasterData, diorama.GachaVignetteItems),
                       model.IsItemBannerVisible()}));
    }
    return pages;
}

// For a page whose characters the player has chosen. The place of an id in selectCharacters is the
// number of its hole. The targets still come from the gacha's own items, and the cut-in character
// is drawn by lot again.
GachaTopViewModel GachaTopViewModelTranslator::TranslateViewModel(
    const remote::GachaModel& model, const std::vector<std::string>& selectCharacters) const {
    const auto& diorama = model.DioramaModel;
    return TranslateViewModel(
        model, GachaTopVignetteViewModel{
                   model.GachaId, diorama.DioramaMasterData,
                   TranslateVignetteTargetViewModels(diorama.GachaVignetteItems),
                   TranslateVignetteHoleViewModelsForSelectable(diorama.SelectableItems, selectCharacters),
                   model.IsItemBannerVisible()});
}

// One of several that are named.
static std::string RandomCutInCharacterId(const std::string& characterIds) {
    // No names give an empty id, which the presenter takes as no cut-in.
    if (characterIds.empty()) return {};
    const auto ids = Split(characterIds, ",");
    // Picks by position: "a,b,c" splits into three ids, and the size 3 is the bound given to
    // Range.
    return std::string(ids[Random::Range(0, static_cast<int32_t>(ids.size()))]);
}

GachaTopViewModel GachaTopViewModelTranslator::TranslateViewModel(const remote::GachaModel& model,
                                                                  GachaTopVignetteViewModel vignette) const {
    // Read once, so the value and the text on the page agree.
    const int mileage = _viewModelTranslator->GetMileageValue();
    // Designated initializers have to follow the order in which the struct declares its fields.
    // EndAtText may name another day than EndAt, which keeps the server's value and goes on to the
    // draw.
    return {.GachaId = model.GachaId,
            .Name = model.Name,
            .Description = model.Description,
            .EndAtText = GetGachaEndDateText(model.EndAt, IsAdOnlyGacha(model.GachaButtons)),
            .ItemBannerUrl = model.ItemBannerUrl,
            .BackgroundAssetName = model.BackgroundAssetName,
            .EffectAssetName = model.EffectAssetName,
            .CutInCharacterId = RandomCutInCharacterId(model.CutInCharacterId),
            .Priority = model.Priority,
            .StartAt = model.StartAt,
            .EndAt = model.EndAt,
            .GachaTopVignetteViewModel = std::move(vignette),
            .GachaBannerViewModel = {model.TitleFrameUrl, model.Name},
            .GachaButtonViewModels = TranslateGachaButtonViewModels(model.GachaButtons, model.EnableMileage),
            .IsItemBannerVisible = model.IsItemBannerVisible(),
            .IsSelectable = model.IsSelectable,
            .EnableMileage = model.EnableMileage,
            .MileageValue = mileage,
            .MileageMaxValue = MileageMax(),
            .MileageText = Localization::Get("gacha_mileage_level", mileage, MileageMax())};
}

int GachaTopViewModelTranslator::MileageMax() const { return _mstConst->GetValue("GACHA_MILEAGE_MAX"); }

bool GachaTopViewModelTranslator::IsAdOnlyGacha(const Buttons& buttons) {
    // all_of is true for an empty list, so a gacha without buttons counts as well. One button that
    // isn't an ad makes it false.
    return std::ranges::all_of(buttons, &data::GachaButton::IsAd);
}

// A gacha that is paid with ads is open again every day.
std::string GachaTopViewModelTranslator::GetGachaEndDateText(DateTimeOffset endAt, bool isAdOnlyGacha) const {
    const auto now = _timeProvider->TimeOffset();
    // Asked first, so a gacha paid with ads shows the next start of a day even when its own end is
    // indefinite. endAt is a copy, and overwriting it leaves the model alone.
    if (isAdOnlyGacha) {
        endAt = TimeUtility::NextDayStartUniqueDateUtcTime(_mstConst->GetValueString("BORDER_TIME_DAY_START"),
                                                           now);
    } else if (TimeUtility::IsIndefinitely(now, endAt)) {
        return Localization::Get("cmn_indefinitely");
    }
    // The comparisons above use the time as it came; the change to the player's local time is for
    // display and comes last.
    return LocalizeUtility::FormatDateToStringWithPlaceholder(
        Localization::Get("gacha_banner_plate_end_date"), endAt.ToLocalTime());
}

// Buttons

std::vector<GachaDrawButtonViewModel> GachaTopViewModelTranslator::TranslateGachaButtonViewModels(
    const Buttons& buttons, bool enableMileage) const {
    // The same for all buttons of the gacha, so it is worked out once. A full mileage doesn't
    // count when the gacha has mileage switched off.
    const bool isMileageMax = enableMileage && _viewModelTranslator->GetMileageValue() >= MileageMax();
    std::vector<GachaDrawButtonViewModel> viewModels;
    for (const auto& button : buttons) {
        const int cost = GachaDrawGetter::GetCostNum(button);
        // Free and ad buttons show the text for free instead of a number. CostNum still carries
        // what GetCostNum gave.
        const bool isForNothing = button.IsFree() || button.IsAd();
        // A button without a position goes to the center, where the presenter's search by
        // PositionType, and with it the tutorial's draw, can find it. CostType is the one for the
        // confirmation, whereas the icon and the paid-only text go by the button's own CostType.
        viewModels.push_back(
            {.GachaButtonId = button.GachaButtonId,
             .PolicyType = button.PolicyType,
             .CostType = GachaDrawGetter::GetCostTypeForConfirm(button),
             .CostId = button.CostId,
             .CostNum = cost,
             .DrawCount = button.DrawCount,
             .PlayCount = button.PlayCount,
             .LimitPlayCount = button.LimitPlayCount,
             .UseGeneralTicket = button.UseGeneralTicket,
             .DrawCountTxt = Localization::Get("gacha_draw_count_title", button.DrawCount),
             .CostIconTxt = _viewModelTranslator->GetConstIconTxt(button.CostType, button.UseGeneralTicket,
                                                                  button.CostId),
             .CostCountTxt = isForNothing
                                 ? Localization::Get("cmn_free_charge")
                                 : Localization::Get("cmn_count_prefix", data::UIUtility::NumToString(cost)),
             .PaidTypeTxt = button.CostType == data::EnumGachaCostType::PaidDiamondOnly
                                ? Localization::Get("gacha_paid_only")
                                : "",
             .BalloonTxt = GachaViewModelTranslator::GetBalloonTxt(button.PolicyType, button.LimitPlayCount,
                                                                   button.PlayCount),
             .IsPaidOnly = GachaDrawChecker::IsPaidOnly(button),
             .IsOverCost = _gachaDrawChecker->IsOverCost(button),
             .IsCanUseGachaTicket =
                 GachaDrawChecker::IsCanUseGachaTicket(button.CostType, button.UseGeneralTicket),
             .PositionType = button.ButtonPosition.value_or(data::EnumGachaButtonPosition::Center),
             .IsMileageMax = isMileageMax,
             .IsDrawBadge = button.IsDrawBadge});
    }
    return viewModels;
}

// The scene

std::vector<GachaTopVignetteTargetViewModel> GachaTopViewModelTranslator::TranslateVignetteTargetViewModels(
    const VignetteItems& items) const {
    std::vector<GachaTopVignetteTargetViewModel> targets;
    for (const auto& item : items) {
        const auto type = item.EnumVignetteItemType();
        // Other kinds are passed over here, while TranslateVignetteHoleViewModels throws on them
        // if they stand in a hole.
        if (type != EnumVignetteItemType::Character && type != EnumVignetteItemType::Ornament) continue;
        const bool isCharacter = type == EnumVignetteItemType::Character;
        // The rarity comes from the master table of the item's kind, but the rank from the gacha's
        // item. The presenter later needs this rank for the cut-in.
        targets.push_back({item.DioramaHoleId, item.VignetteItemId, item.VignetteItemRank,
                           isCharacter ? _mstCharacters->Get(item.VignetteItemId)->Rarity
                                       : _mstOrnaments->GetRarity(item.VignetteItemId),
                           isCharacter ? DioramaPlacementType::Character : DioramaPlacementType::Ornament,
                           item.Direction});
    }
    return targets;
}

GachaTopViewModelTranslator::Holes GachaTopViewModelTranslator::TranslateVignetteHoleViewModels(
    const data::Diorama* diorama, const VignetteItems& items) const {
    Holes holes;
    // Goes by the anchors and not by the items, so empty holes get an entry too. With three
    // anchors and items in 0 and 2, the result is 0 filled, 1 empty, 2 filled. Without a diorama
    // the list is empty, and an item whose hole is outside the anchors isn't placed.
    for (int id = 0; diorama && id < diorama->AnchorCount(); ++id) {
        // If two items name the same hole, the first one gets it.
        const auto item = std::ranges::find(items, id, &data::GachaVignetteItem::DioramaHoleId);
        if (item == items.end()) {
            holes.push_back({.DioramaHoleId = id});
        } else if (item->EnumVignetteItemType() == EnumVignetteItemType::Character) {
            // The hole is passed along because a chosen character stands where the player put him
            // and not at the item's own DioramaHoleId. Ornaments can't be chosen, so theirs is
            // read from the item.
            holes.push_back(TranslateCharacterVignette(*item, id));
        } else if (item->EnumVignetteItemType() == EnumVignetteItemType::Ornament) {
            holes.push_back(TranslateOrnamentVignette(*item));
        } else {
            // Ends the translation of the whole list, not just of this gacha.
            throw ArgumentOutOfRangeException("A gacha shows neither a character nor an ornament: " +
                                              item->VignetteItemId);
        }
    }
    return holes;
}

GachaTopViewModelTranslator::Holes GachaTopViewModelTranslator::TranslateVignetteHoleViewModelsForSelectable(
    const VignetteItems& items, const std::vector<std::string>& selectCharacters) const {
    Holes holes;
    // With {"a", "", "c"}, where a and c are known and among the items, hole 0 gets a, hole 1
    // stays empty and hole 2 gets c.
    for (int id = 0; id < static_cast<int>(selectCharacters.size()); ++id) {
        const auto& characterId = selectCharacters[id];
        const auto* row = _mstCharacters->Get(characterId);
        // An empty id is a hole the player left open. An unknown one is treated alike, and the
        // holes after it keep their numbers.
        if (characterId.empty() || !row || row->IsEmpty()) {
            holes.push_back({.DioramaHoleId = id});
            continue;
        }
        // The id alone doesn't tell level, rank or element, so these are taken from the selectable
        // item.
        const auto item = std::ranges::find(items, characterId, &data::GachaVignetteItem::VignetteItemId);
        if (item != items.end()) holes.push_back(TranslateCharacterVignette(*item, id));
    }
    return holes;
}

// Whom the game doesn't know leaves his hole empty.
IDioramaVignetteHoleViewModel GachaTopViewModelTranslator::TranslateCharacterVignette(
    const data::GachaVignetteItem& item, int holeId) const {
    const auto* row = _mstCharacters->Get(item.VignetteItemId);
    if (!row || row->IsEmpty()) return {.DioramaHoleId = holeId};
    // Filled by position, so the order has to match the fields of IDioramaVignetteHoleViewModel.
    // An element set on the item goes before the character's own.
    return {holeId,
            item.DioramaPickupUniqueId(),
            row->CharacterId,
            row->ModelName,
            item.VignetteItemLevel,
            item.VignetteItemRank,
            DioramaPlacementType::Character,
            item.HasSettingElement() ? item.EnumVignetteItemElement() : row->Element()};
}
IDioramaVignetteHoleViewModel GachaTopViewModelTranslator::TranslateOrnamentVignette(
    const data::GachaVignetteItem& item) const {
    // As with characters, an unknown ornament leaves an empty hole under the same number.
    const auto* row = _mstOrnaments->Get(item.VignetteItemId);
    if (!row || row->IsEmpty()) return {.DioramaHoleId = item.DioramaHoleId};
    // Ends before the element, which therefore keeps its default.
    return {item.DioramaHoleId,
            item.DioramaPickupUniqueId(),
            row->OrnamentId,
            row->ModelName,
            item.VignetteItemLevel,
            item.VignetteItemRank,
            DioramaPlacementType::Ornament};
}

// A draw

static std::optional<std::vector<std::string>> SelectableCharaIds(const GachaTopViewModel& gacha) {
    // No value means that the gacha offers no choice, which is different from a choice with nobody
    // in it.
    if (!gacha.IsSelectable) return std::nullopt;
    std::vector<std::string> ids;
    // Open holes go in as empty strings, so the places are kept: a in the first of three holes and
    // c in the last give {"a", "", "c"}.
    for (const auto& hole : gacha.GachaTopVignetteViewModel.HoleViewModels) ids.push_back(hole.TargetId);
    return ids;
}

usecases::GachaPlayParam GachaTopViewModelTranslator::TranslatePlayParam(
    const GachaTopViewModel& gacha, const GachaDrawButtonViewModel& pressedButton) {
    // Reads the view models and not the server's model, so the draw uses the cost, the counts and
    // the characters that the page was built with. ButtonParam and AnalyzeParam are filled by
    // position, so keep the order of their fields.
    return {.GachaId = gacha.GachaId,
            .Name = gacha.Name,
            .EndAt = gacha.EndAt,
            .GachaDrawCount = pressedButton.DrawCount,
            .ButtonParam = {pressedButton.GachaButtonId, pressedButton.PolicyType, pressedButton.CostType,
                            pressedButton.CostId, pressedButton.CostNum, pressedButton.PlayCount,
                            pressedButton.LimitPlayCount, pressedButton.UseGeneralTicket,
                            pressedButton.IsDrawBadge},
            .AnalyzeParam = {SelectableCharaIds(gacha)},
            .HasMileage = gacha.EnableMileage,
            .MileageMaxValue = gacha.MileageMaxValue,
            .IsUseGachaTicket = pressedButton.IsCanUseGachaTicket};
}

}  // namespace game::screens
