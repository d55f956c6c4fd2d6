/*
 * Declares the navigation object through which picture book screens reach other pages, windows and
 * notices without knowing the scene or the concrete screens. Its collaborators are injected:
 * factories build the screens, the scene supplies the page stack, and _windows presents what opens
 * over a parent. Methods that take a Parent open something over it, while the page methods need
 * none because they work on the scene's own stack.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/IPictureBookWireFrame.h"
#include "screens/routing/Windows.h"

namespace platform {
// Forward declarations are enough for the injected members below. The concrete screen headers are
// needed only where Create is called, which keeps them out of the files that include this one.
template <class T>
class IFactory;
}
namespace game::screens {
class PictureBookBonusViewController;
class PictureBookCharacterDetailViewController;
class PictureBookCharacterListViewController;
class PictureBookCompleteViewController;
class PictureBookRankUpViewController;
class PictureBookSurveyRateViewController;
class PictureBookViewController;
class PictureBookVignetteCompleteViewController;
class PictureBookVignetteListViewController;
class SurveyStatusViewController;
struct IGlobalMenuWireFrame;
}  // namespace game::screens
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct ISystemSePlayer;
struct ITapInterrupter;
}  // namespace game::ui

namespace game::scenes {

class PictureBook;

class PictureBookWireFrame final : public Object, public Implements<screens::IPictureBookWireFrame> {
public:
    // asFirstPage true replaces the pages above the root; false adds one more page.
    Task<> ToCharacterList(std::string pictureBookId, bool asFirstPage) override;
    Task<> ToAreaList() override;
    Task<> ToPictureBookVignetteList(std::string pictureBookId) override;
    Task<> ToCharacterDetail(Parent parent, std::string targetId, std::string areaId) override;
    Task<> ToOrnamentDetail(Parent parent, std::string targetId, std::string areaId) override;
    Task<> ToSurveyRate(Parent parent, std::string pictureBookId) override;
    Task<> ToPictureBookVignetteComplete(Parent parent, std::string vignetteId) override;
    // onEnd is handed over to the window, so whatever it captures must stay valid as long as the
    // window may call it.
    Task<> ToPictureBookRankUp(Parent parent, screens::PictureBookNewStars stars,
                               std::function<void()> onEnd) override;
    Task<> ToPictureBookComplete(Parent parent, std::string pictureBookId) override;
    Task<> ToBonus(Parent parent, std::vector<screens::UIPictureBookAreaBonusViewModel> bonusModels,
                   std::vector<screens::UIPictureBookRewardItemViewModel> itemModels,
                   bool isSwitchWindow) override;
    Task<> ToSurveyStatusPage(Parent parent, screens::PictureBookSurveyStatus status) override;
    Task<> ToRegistrationStart(Parent parent) override;
    Task<> ToDifficultVignetteOpen(Parent parent) override;
    Task<> ToVignetteCompleteRewardDescription(Parent parent) override;
    // Hands the caller the scene's transition, in the same pointer type that EndCurrentTransition
    // takes.
    Ptr<ISceneTransition> AbandonCurrentTransition() override;
    Task<> EndCurrentTransition(Ptr<ISceneTransition> transition) override;
    // The one route here that cannot be awaited.
    void ToHome() override;

private:
    // Shortens the member list: Factory<T> is an injected IFactory<T>, not a factory held by
    // value.
    template <class T>
    using Factory = Inject<IFactory<T>>;

    // Common path of the page methods, which keeps taps interrupted during the transition. A new
    // page route should go through it to get the same protection.
    Task<> Push(screens::Screen page, bool inPlaceOfAll = false);

    Inject<PictureBook> _pictureBook;
    screens::Windows _windows;
    // Builds the area list page, the one ToAreaList pushes.
    Factory<screens::PictureBookViewController> _pictureBookFactory;
    Factory<screens::PictureBookCharacterListViewController> _characterListFactory;
    Factory<screens::PictureBookVignetteListViewController> _vignetteListFactory;
    Factory<screens::PictureBookSurveyRateViewController> _surveyRateFactory;
    Factory<screens::PictureBookVignetteCompleteViewController> _vignetteCompleteFactory;
    Factory<screens::PictureBookRankUpViewController> _rankUpFactory;
    Factory<screens::PictureBookCompleteViewController> _completeFactory;
    // Serves both the character and the ornament detail.
    Factory<screens::PictureBookCharacterDetailViewController> _characterDetailFactory;
    Factory<screens::PictureBookBonusViewController> _bonusFactory;
    Factory<screens::SurveyStatusViewController> _surveyStatusFactory;
    Inject<screens::IGlobalMenuWireFrame> _globalMenuWireFrame;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    // Used by Push alone; the window routes do not interrupt taps here.
    Inject<ui::ITapInterrupter> _tapInterrupter;
    Inject<ui::ISystemSePlayer> _sePlayer;
};

}  // namespace game::scenes
