#pragma once

#include "platform/container/Inject.h"
#include "remote/economy/GachaModels.h"
#include "screens/gacha/GachaTopViewModels.h"

namespace game::data {
class MstCharacters;
class MstConst;
class MstOrnaments;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::usecases {
class GachaDrawChecker;
struct GachaPlayParam;
}  // namespace game::usecases

namespace game::screens {

class GachaViewModelTranslator;

// Describes the open gachas.
class GachaTopViewModelTranslator final : public Object {
public:
    using Buttons = std::vector<data::GachaButton>;
    using VignetteItems = std::vector<data::GachaVignetteItem>;
    using Holes = std::vector<IDioramaVignetteHoleViewModel>;

    std::vector<GachaTopViewModel> TranslateViewModels(const std::vector<remote::GachaModel>& models) const;
    // With the characters that the player has chosen: one for each hole, empty for none.
    GachaTopViewModel TranslateViewModel(const remote::GachaModel& model,
                                         const std::vector<std::string>& selectCharacters) const;
    // Before anything was drawn.
    static usecases::GachaPlayParam TranslatePlayParam(const GachaTopViewModel& gacha,
                                                       const GachaDrawButtonViewModel& pressedButton);

    // For whom everything must be watched: every button, also of no button at all.
    static bool IsAdOnlyGacha(const Buttons& buttons);

private:
    GachaTopViewModel TranslateViewModel(const remote::GachaModel& model,
                                         GachaTopVignetteViewModel vignette) const;
    std::vector<GachaDrawButtonViewModel> TranslateGachaButtonViewModels(const Buttons& buttons,
                                                                         bool enableMileage) const;
    std::vector<GachaTopVignetteTargetViewModel> TranslateVignetteTargetViewModels(
        const VignetteItems& items) const;
    Holes TranslateVignetteHoleViewModels(const data::Diorama* diorama, const VignetteItems& items) const;
    Holes TranslateVignetteHoleViewModelsForSelectable(
        const VignetteItems& items, const std::vector<std::string>& selectCharacters) const;
    IDioramaVignetteHoleViewModel TranslateCharacterVignette(const data::GachaVignetteItem& item,
                                                             int holeId) const;
    IDioramaVignetteHoleViewModel TranslateOrnamentVignette(const data::GachaVignetteItem& item) const;
    std::string GetGachaEndDateText(DateTimeOffset endAt, bool isAdOnlyGacha) const;
    int MileageMax() const;

    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstConst> _mstConst;
    Inject<usecases::GachaDrawChecker> _gachaDrawChecker;
    Inject<GachaViewModelTranslator> _viewModelTranslator;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
