#pragma once

#include "platform/container/Inject.h"
#include "screens/book/PictureBookAreaList.h"
#include "ui/viewkit/RZUIViewController.h"
#include "ui/viewkit/UIEvent.h"

namespace game::ui {
class UIGroupTab;
struct ICmnBtnBackUIPresenter;
struct IPictureBookResourceSource;
}  // namespace game::ui

namespace game::screens {

struct IPictureBookWireFrame;

struct IPictureBookViewDelegate {
    virtual ~IPictureBookViewDelegate() = default;
    virtual void OnInitialize() = 0;
    virtual void OnAreaSelected(std::string pictureBookId) = 0;
    virtual void OnSurveyRateSelected(std::string pictureBookId) = 0;
    virtual void OnTabSelected(int tabIndex) = 0;
    virtual void OnAppear() = 0;  // also when a page above has gone
    virtual Task<> OnDidAppear() = 0;
    virtual void OnBackKey() = 0;
    virtual std::string GetFirstAreaPictureBookId() const = 0;  // of the main areas; empty without any
};

// The areas of the book on two tabs: those that can be surveyed now, and those that are over.
class UILayoutPictureBook final : public CancellationComponent {
public:
    static Task<Ptr<UILayoutPictureBook>> Create(Ptr<SceneObject> parent);
    void Setup();

    void UpdateAreaList(const UIPictureBookAreaList::Models& data);
    void UpdateTab(int index);
    Ptr<UIPictureBookAreaList> InProgressAreas() const { return _inProgressTabContents->AreaList(); }
    Ptr<SceneObject> BackPlace() const { return _backPlace; }

    std::function<void(const std::string&pictureBookId)> OnAreaSelected, OnSelectedSurveyRateSelected;
    std::function<void(int tabIndex)> OnTabSelected;

private:
    void SetTab();

    Serialized<ui::UIGroupTab> _listTab{"listTab"};
    Serialized<UIPictureBookAreaTabContent> _inProgressTabContents{"inProgressTabContents"};
    Serialized<UIPictureBookAreaTabContent> _historyTabContents{"historyTabContents"};
    Serialized<SceneObject> _backPlace{"backPlace"};
    int _listTabIndex = 0;
};

// The first pages of the picture book.
class PictureBookViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        bool AsFirstPage = false;
        bool BackHome = false;  // from the first page; else back to the explorer's training
    };

    void UpdateAreaList(UIPictureBookAreaList::Models viewModels);
    void UpdateTab(int tabIndex) { _pictureBookUI->UpdateTab(tabIndex); }
    void HideBack();
    Ptr<UILayoutPictureBook> Layout() const { return _pictureBookUI; }

    // Those without an end come first, then by their kinds and how important they are.
    static void SortList(UIPictureBookAreaList::Models& viewModels);

    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillAppear(bool animated) override;
    Task<> ViewDidAppear() override;

private:
    Inject<IPictureBookViewDelegate> _pictureBookViewDelegate;
    Inject<ui::IPictureBookResourceSource> _pictureBookResourceSource;
    Inject<IPictureBookWireFrame> _pictureBookWireFrame;
    Ptr<UILayoutPictureBook> _pictureBookUI;
    Ptr<ui::ICmnBtnBackUIPresenter> _backUI;
};

}  // namespace game::screens
