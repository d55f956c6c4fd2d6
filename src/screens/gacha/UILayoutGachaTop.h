#pragma once

#include "data/records/Enumerations.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Label;
}  // namespace platform
namespace game::assets {
struct IBannerSource;
}
namespace game::ui {
class UICarouselGachaBanner;
class UIButton;
class UILayoutCmnHeader;
}  // namespace game::ui

namespace game::screens {

class UIPartsGachaBtn;
class UIPartsGachaMileage;
struct GachaTopViewModel;
struct IGachaTopViewDelegate;

// One gacha at a time: its banner, what it is about, and the buttons that draw.
class UILayoutGachaTop final : public CancellationComponent {
public:
    using Position = data::EnumGachaButtonPosition;

    static Task<Ptr<UILayoutGachaTop>> Create(Ptr<SceneObject> parent,
                                              Ptr<IGachaTopViewDelegate> viewDelegate);
    void Setup(Ptr<IGachaTopViewDelegate> viewDelegate);

    void SetUpBanners(const std::vector<GachaTopViewModel>& gachas, Ptr<assets::IBannerSource> bannerSource);
    void Show(const GachaTopViewModel& gacha);
    void SetEnableButton(Position position, bool enable);
    void UpdateHeader(int64_t paidDiamond, int64_t freeDiamond, int64_t money, int64_t limitMoney,
                      int64_t limitDiamond);
    void ShowGuideBalloon(bool isShown);  // over the diorama
    void ShowOnlyDraws();                 // for a player who draws for the first time
    Ptr<ui::UICarouselGachaBanner> Carousel() const { return _carousel; }
    Ptr<UIPartsGachaBtn> DrawButton(Position position) const;  // may be none

private:
    Serialized<ui::UICarouselGachaBanner> _carousel{"carousel"};
    Serialized<Label> _description{"description"}, _gachaEndDate{"gachaEndDate"};
    Serialized<UIPartsGachaBtn> _leftDrawButton{"leftDrawButton", Optional};
    Serialized<UIPartsGachaBtn> _centerDrawButton{"centerDrawButton", Optional};
    Serialized<UIPartsGachaBtn> _rightDrawButton{"rightDrawButton", Optional};
    Serialized<ui::UIButton> _gachaDetailButton{"gachaDetailButton"};
    Serialized<ui::UIButton> _gachaSelectPickupButton{"gachaSelectPickupButton"};
    Serialized<ui::UILayoutCmnHeader> _header{"header"};
    Serialized<UIPartsGachaMileage> _gachaMileage{"gachaMileage"};
    Serialized<SceneObject> _backKey{"gachaContentsBackKey"};
    Serialized<Animator> _guideBalloon{"guideBalloon"};
    bool _isGuideBalloonShown = false;
    bool _showsGacha = true;
};

}  // namespace game::screens
