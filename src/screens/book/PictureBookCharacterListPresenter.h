/*
 * Declares the presenter behind the character list of the picture book. The view reports taps, tab
 * changes and the way back through the delegate interface, and the private tasks take over what
 * has to wait, such as showing vignettes or a detail. What it needs comes in through the injected
 * members: master tables, the player's own records, use cases, the wire frame and the view itself.
 */
#pragma once

#include "platform/object/Implements.h"
#include "screens/book/PictureBookCharacterList.h"

namespace game::ui {
// Forward declarations do here, as these names appear just as arguments of Inject; a source that
// calls them needs the full headers.
struct IScreenInteractionControl;
struct ISystemSePlayer;
}  // namespace game::ui
namespace game::usecases {
class PictureBookCharacterListUseCase;
class VignetteItemDiscoveredAreaGetter;
struct ICharacterHabitGetter;
struct IOrnamentHabitGetter;
}  // namespace game::usecases

namespace game::screens {

// Tells about whom the player taps: everything about those he has met, and where to look for the others.
class PictureBookCharacterListPresenter final : public Object,
                                                public Implements<IPictureBookCharacterListViewDelegate> {
public:
    void OnAppear() override;
    void OnBack() override;
    void OnSelectedPlacementTab(int index) override;
    void ToVignetteList(std::string pictureBookId) override;
    void OnAreaListButton() override;
    void OnSurveyStatusButton() override;
    void OnOpenStatusDetail(DioramaPlacementType selectTabType, std::string masterId, int index) override;
    void OnOpenCharacterAreaWindow(DioramaPlacementType selectTabType, std::string masterId,
                                   int index) override;

private:
    void Run(Task<> task);
    // Takes its id by value, as ShowDetail does: a coroutine keeps its parameters in its own
    // frame, so the string stays valid after the caller has returned.
    Task<> ShowVignettes(std::string pictureBookId);
    Task<> ShowDetail(data::EnumVignetteItemType type, std::string masterId, int index, int newStars);
    // Gives a plain int and does not suspend, so a reference to the caller's id is enough.
    int TakeNewStars(data::EnumVignetteItemType type, const std::string& masterId);  // and its badge
    int SeenStars() const;  // of the area, without those that are still new

    Inject<PictureBookCharacterListViewController> _characterListViewController;
    Inject<PictureBookCharacterListViewController::Args> _args;
    Inject<IPictureBookWireFrame> _pictureBookWireFrame;
    Inject<PictureBookAreaViewModelCreator> _areaViewModelCreator;
    Inject<data::MstPictureBooks> _mstPictureBooks;
    Inject<data::MstPictureBookContents> _mstPictureBookContents;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
    Inject<usecases::PictureBookCharacterListUseCase> _pictureBookCharacterListUseCase;
    Inject<usecases::ICharacterHabitGetter> _characterHabitGetter;
    Inject<usecases::IOrnamentHabitGetter> _ornamentHabitGetter;
    Inject<usecases::VignetteItemDiscoveredAreaGetter> _vignetteItemDiscoveredAreaGetter;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::ISystemSePlayer> _sePlayer;
};

}  // namespace game::screens
