#pragma once

#include "screens/book/PictureBookVignetteRegistration.h"
#include "screens/book/PictureBookVignettes.h"
#include "screens/routing/IPictureBookWireFrame.h"

namespace game::data {
class MstPictureBookVignettes;
class MstPictureBooks;
class MstVignetteDeliveryParameters;
class UserPictureBooks;
}  // namespace game::data
namespace game::services {
struct IPictureBookAnalyzer;
}
namespace game::ui {
struct ICommonPresentReceiver;
struct IWorldMapBadgeSetter;
struct IScreenInteractionControl;
struct ISystemSePlayer;
struct ITapGuard;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class ItemIconNameGetter;
}

namespace game::screens {

class PictureBookBonusViewModelCreator;
class PictureBookVignetteListPresenter_FreePictureBook_01;

// Enters in the book whom the player has discovered, tells what that brings, and answers the taps.
class PictureBookVignetteListPresenter final : public Object {
public:
    using Vignettes = usecases::PictureBookVignettes;
    using Diorama = Ptr<PictureBookVignetteController>;

    PictureBookVignetteListPresenter();

    void OnAppear();
    Task<> OnStart(Vignettes vignettes, Diorama diorama);
    void OnUpdateVignetteModels(const Vignettes& vignettes);

    // After the start, in this order.
    Task<> OnNoticeRegistrationStart(Vignettes vignettes);
    Task<> OnRegistration(Vignettes vignettes, Diorama diorama,
                          Ptr<UIPictureBookRegistrationSettings> settings);
    Task<> OnComplete();
    Task<> OnAcquireSurveyRateBonus();
    Task<> OnNoticeDifficultVignetteOpen(Vignettes vignettes);
    Task<> OnChangeLastVisibleVignette(Vignettes vignettes, Diorama diorama);

    Task<> OnVignetteComplete(std::string vignetteId);
    Task<> OnAcquireVignetteCompleteBonus(std::string targetVignetteId);
    void OnStopRegistration() { _registrationWaiter->IsRegistrationWaiting = true; }
    void OnStartRegistration() { _registrationWaiter->IsRegistrationWaiting = false; }

    void OnBack();
    void OnSelectedDioramaAnchor(const usecases::PictureBookVignetteHole& hole);
    void OnSurveyRateSelected();
    void OnSelectedVignetteIcon(const std::string& vignetteId, const Diorama& diorama);
    void OnSelectedRewardIcon();
    void OnChangeDiorama(const std::string& vignetteId);

private:
    PictureBookVignetteListViewModel CreateViewModels(const Vignettes& vignettes) const;
    std::string GetConditionText(std::optional<EnumElementType> elementType) const;
    // Empty without a reward.
    data::UIPlacementIconModel CreateIconModel(const std::string& vignetteId) const;
    Task<> UpdateArea();
    Task<> OpenStatusDetail(DioramaPlacementType type, std::string targetId);

    Inject<PictureBookVignetteListViewController> _vignetteListViewController;
    Inject<PictureBookVignetteListViewController::Args> _args;
    Inject<IPictureBookWireFrame> _pictureBookWireFrame;
    Inject<usecases::PictureBookVignetteListUseCase> _pictureBookVignetteListUseCase;
    Inject<PictureBookBonusViewModelCreator> _bonusViewModelCreator;
    Inject<PictureBookVignetteListPresenter_FreePictureBook_01> _tutorial{Optional};
    Inject<data::MstPictureBooks> _mstPictureBooks;
    Inject<data::MstPictureBookVignettes> _mstPictureBookVignettes;
    Inject<data::MstVignetteDeliveryParameters> _mstVignetteDeliveryParameters;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::UserPictureBooks> _userPictureBooks;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<services::IPictureBookAnalyzer> _pictureBookAnalyzer;
    Inject<ui::ICommonPresentReceiver> _commonPresentReceiver;
    Inject<ui::IWorldMapBadgeSetter> _badges{Optional};
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::ITapGuard> _tapArea;
    Inject<ui::IUILoading> _uiLoading;
    Inject<ui::ISystemSePlayer> _sePlayer;

    PictureBookVignetteListViewModel _vignetteListViewModel;
    usecases::PictureBookUpdateInfo _updateInfo;  // of this visit
    std::shared_ptr<PictureBookVignetteRegistrationWaiter> _registrationWaiter;
};

}  // namespace game::screens
