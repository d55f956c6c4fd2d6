/*
 * Declares the page that lists the characters and ornaments of one picture book. The layout owns
 * the widgets and reports touches through std::function members, the controller builds the icons,
 * and the delegate interface takes the decisions about where a touch leads. The delegate in turn
 * calls the controller's public methods to change the list, the badges or the area window. Indexes
 * that pass between the three are positions in the list shown at that moment.
 */
#pragma once

#include "data/view/UIPlacementIconModel.h"
#include "framework/async/Cancellation.h"
#include "platform/container/Inject.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/RZUIViewController.h"
#include "ui/widgets/UIPlacementIconViewModel.h"

namespace platform {
class Label;
}
namespace game::data {
class MstCharacters;
class MstEnemies;
class MstOrnaments;
class MstPictureBookContents;
class MstPictureBookVignettes;
class MstPictureBooks;
class UserPictureBookCharacters;
class UserPictureBookOrnaments;
class UserPictureBooks;
}  // namespace game::data
namespace game::ui {
class UIButton;
class UIGroupTab;
class UIPlacementIconList;
struct ICmnBtnBackUIPresenter;
}  // namespace game::ui

namespace game::screens {

class PictureBookAreaViewModelCreator;
class UIPartsPictureBookAreaWindow;
struct IPictureBookWireFrame;

// Receives what the controller doesn't settle itself. Its methods return at once, so longer work
// such as opening a page has to be started as a task by the implementation.
struct IPictureBookCharacterListViewDelegate {
    virtual ~IPictureBookCharacterListViewDelegate() = default;
    // Called from each ViewWillAppear, so also when the player comes back from another page.
    virtual void OnAppear() = 0;
    virtual void OnBack() = 0;
    // The controller doesn't change its list on a tapped tab by itself; the implementation must
    // pass the index on to the controller's OnSelectedPlacementTab.
    virtual void OnSelectedPlacementTab(int index) = 0;
    virtual void ToVignetteList(std::string pictureBookId) = 0;
    virtual void OnAreaListButton() = 0;
    virtual void OnSurveyStatusButton() = 0;
    // The index is that of the tapped icon.
    virtual void OnOpenStatusDetail(DioramaPlacementType selectTabType, std::string masterId, int index) = 0;
    // For icons that are still undiscovered; discovered ones go to OnOpenStatusDetail.
    virtual void OnOpenCharacterAreaWindow(DioramaPlacementType selectTabType, std::string masterId,
                                           int index) = 0;
};

class UILayoutPictureBookCharacterList final : public CancellationComponent {
public:
    // May give null, which the controller turns into an exception.
    static Task<Ptr<UILayoutPictureBookCharacterList>> Create(Ptr<SceneObject> parent,
                                                              bool hasChallengeButton);
    void Setup(bool hasChallengeButton);
    Task<> SetUpBackButton();

    void ChangeListUI(ui::PlacementIcons data);
    // This and the next setter write a tab's badge directly, whatever the list holds. They serve
    // the tab that isn't open; the open one is also updated by UpdateTabBadge.
    void SetCharacterNewBadge(bool isActive) { _characterNewBadge->SetActive(isActive); }
    void SetOrnamentNewBadge(bool isActive) { _ornamentNewBadge->SetActive(isActive); }
    void SetChallengeButtonBadge(bool isActive) { _challengeButtonBadge->SetActive(isActive); }
    void SetAreaListButtonBadge(bool isActive) { _areaListButtonBadge->SetActive(isActive); }
    void SetAreaName(std::string_view areaName);
    void SetStartCount(int startCount);
    // The index counts within the open tab, so it fits just as long as that tab's list is still
    // shown.
    void SetNewBadge(int index, bool isNew);
    // Opens beside the icon at this index and does nothing if the list has no cell for it.
    void ShowAreaWindow(const std::string& areaIconId, const std::string& areaName,
                        const std::string& placementName, int index);
    void HideAreaWindow();
    // Removes the back button for good and hides the whole layout, so it belongs right before the
    // page is dismissed.
    void HideBack();

    // Filled in by the controller after creation; until then a touch on the widgets has no effect.
    std::function<void()> OnBack, OnVignetteListButton, OnAreaListButton, OnSurveyStatusButton;
    std::function<void(int index)> OnItemSelected, OnListTabSelected;

private:
    void UpdateTabBadge();

    Serialized<ui::UIGroupTab> _listTab{"listTab"};
    Serialized<ui::UIPlacementIconList> _inventoryList{"inventoryList"};
    Serialized<Label> _arenaName{"arenaName"}, _startCount{"startCount"};
    Serialized<ui::UIButton> _vignetteListButton{"vignetteListButton"};
    Serialized<ui::UIButton> _areaListButton{"areaListButton"};
    Serialized<ui::UIButton> _surveryStatusButton{"surveryStatusButton"};
    Serialized<SceneObject> _challengeButtonBadge{"challengeButtonBadge"};
    Serialized<SceneObject> _areaListButtonBadge{"areaListButtonBadge"};
    Serialized<SceneObject> _characterNewBadge{"characterNewBadge"}, _ornamentNewBadge{"ornamentNewBadge"};
    Serialized<UIPartsPictureBookAreaWindow> _areaWindow{"areaWindow"};
    Serialized<SceneObject> _backPlace{"backPlace"};
    // Starts at 0 to agree with the tab that Setup opens, and decides which tab's badge follows
    // the list.
    int _listTabIndex = 0;
    // Null before SetUpBackButton and again after HideBack.
    Ptr<ui::ICmnBtnBackUIPresenter> _backUI;
};

// Who lives in an area: all characters and ornaments that the book knows, and questions for those that the
// player hasn't met.
class PictureBookCharacterListViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        std::string PictureBookId;
        // If set, there is no page to go back to: back leads home, and the area list is opened as
        // a new page instead of by dismissing this one.
        bool AsFirstPage = false;  // of the picture book's scene
    };

    // Rebuilds the list from the player's current data, even if the index is that of the open tab.
    void OnSelectedPlacementTab(int index);
    void UpdateChallengeButtonBadge();
    void UpdateAreaListButtonBadge();
    // May come late, after the detail page has ended, which is why the layout is checked here.
    void SetNewBadge(int index, bool isNew) {
        if (_uiCharacterList) _uiCharacterList->SetNewBadge(index, isNew);  // the game may have returned home
    }
    void ShowAreaWindow(const std::string& areaIconId, const std::string& areaName,
                        const std::string& placementName, int index) {
        _uiCharacterList->ShowAreaWindow(areaIconId, areaName, placementName, index);
    }
    void HideBack() { _uiCharacterList->HideBack(); }

    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillAppear(bool animated) override;

private:
    void Bind();
    ui::PlacementIcons CreateList(DioramaPlacementType type) const;  // by their numbers in the book
    void OnItemSelected(int index);

    // The presenter reads the book's id and AsFirstPage from its own _args too.
    Inject<Args> _args;
    Inject<data::MstPictureBooks> _mstPictureBooks;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstEnemies> _mstEnemies;
    Inject<data::MstPictureBookContents> _mstPictureBookContents;
    Inject<data::MstPictureBookVignettes> _mstPictureBookVignettes;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
    Inject<data::UserPictureBooks> _userPictureBooks;
    Inject<PictureBookAreaViewModelCreator> _areaViewModelCreator;
    Inject<IPictureBookCharacterListViewDelegate> _characterListViewDelegate;
    Inject<IPictureBookWireFrame> _pictureBookWireFrame;

    Ptr<UILayoutPictureBookCharacterList> _uiCharacterList;
    // Replaced as a whole on each change of tab; an index from an earlier tab points to a
    // different icon afterwards.
    ui::PlacementIcons _inventoryData;  // as they are shown
    // Has to agree with the layout's first tab, since ViewDidLoad fills the list from this value
    // without moving the tab.
    DioramaPlacementType _selectTabType = DioramaPlacementType::Character;
};

}  // namespace game::screens
