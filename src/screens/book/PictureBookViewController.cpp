/*
 * Shows the areas of the book on two tabs and passes each choice of the player on to the delegate.
 * The layout only reports taps through its callbacks, which the page connects once the layout
 * exists. Models come back the other way through UpdateAreaList, which sorts them once and then
 * splits them between the tabs. Both UpdateAreaList and UpdateTab use the layout unchecked, so
 * they need a page that is loaded and not yet unloaded.
 */
#include "screens/book/PictureBookViewController.h"

#include "framework/scenes/SceneTransition.h"
#include "platform/collection/Sort.h"
#include "platform/template/Template.h"
#include "screens/routing/IPictureBookWireFrame.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UILayoutPictureBook> s_pictureBook{
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_PictureBook"};

// ---- the layout

Task<Ptr<UILayoutPictureBook>> UILayoutPictureBook::Create(Ptr<SceneObject> parent) {
    return ui::CreateWidget<UILayoutPictureBook>(s_pictureBook.Address(), std::move(parent));
}

void UILayoutPictureBook::Setup() {
    for (const Ptr<UIPictureBookAreaTabContent> tab : {&*_inProgressTabContents, &*_historyTabContents}) {
        // The layout's own callbacks are read at the moment of the tap, because the page assigns
        // them only after Create has returned.
        tab->OnAreaSelected = [this](const std::string& id) {
            if (OnAreaSelected) OnAreaSelected(id);
        };
        tab->OnSelectedSurveyRateSelected = [this](const std::string& id) {
            if (OnSelectedSurveyRateSelected) OnSelectedSurveyRateSelected(id);
        };
    }
    _listTab->Setup();
    // Tab 0 agrees with the initial _listTabIndex. OnSelected is connected further down, so the
    // first selection isn't taken for a choice of the player.
    _listTab->Init(0);
    SetTab();
    _listTab->OnSelected = [this](int index) {
        if (OnTabSelected) OnTabSelected(index);
    };
    _listTab->TabTapSe = EnumText(ui::SystemSeCue::collection_tab);
}

void UILayoutPictureBook::UpdateAreaList(const UIPictureBookAreaList::Models& data) {
    using Tab = PictureBookAreaViewModel::TabType;
    // Each tab gets its own filtered copy; erasing keeps the sorted order of what remains.
    const auto of = [&data](Tab tab) {
        auto models = data;
        std::erase_if(models, [tab](const auto& model) { return model.Tab != tab; });
        return models;
    };
    _inProgressTabContents->Setup(of(Tab::InProgress));
    _historyTabContents->Setup(of(Tab::History));
}

// A tap on a tab only reports the index. The contents change here, when the page is told to, and
// index 0 shows the areas in progress, 1 the history.
void UILayoutPictureBook::UpdateTab(int index) {
    if (index == _listTabIndex) return;
    _listTab->Change(index, true);
    _listTabIndex = index;
    SetTab();
}
void UILayoutPictureBook::SetTab() {
    _inProgressTabContents->GetSceneObject()->SetActive(_listTabIndex == 0);
    _historyTabContents->GetSceneObject()->SetActive(_listTabIndex == 1);
}

// ---- the page

Task<> PictureBookViewController::ViewDidLoad() {
    const auto delegate = Ptr<IPictureBookViewDelegate>(_pictureBookViewDelegate);
    _pictureBookUI = co_await UILayoutPictureBook::Create(View()->GetSceneObject());
    if (!_pictureBookUI) throw InvalidOperationException("The picture book has no layout");
    // A transition still under way is taken over and ended alongside the loading, which doesn't
    // wait for it.
    if (const auto cover = _pictureBookWireFrame->AbandonCurrentTransition())
        AsyncFlow::Run(_pictureBookWireFrame->EndCurrentTransition(cover));
    _pictureBookUI->OnAreaSelected = [delegate](const std::string& id) { delegate->OnAreaSelected(id); };
    _pictureBookUI->OnSelectedSurveyRateSelected = [delegate](const std::string& id) {
        delegate->OnSurveyRateSelected(id);
    };
    _pictureBookUI->OnTabSelected = [delegate](int index) { delegate->OnTabSelected(index); };
    _backUI = co_await ui::UILayoutCmnBtnBack::Create(_pictureBookUI->BackPlace());
    _backUI->SetButtonEvent({this, [this] { _pictureBookViewDelegate->OnBackKey(); }}, "PictureBookBackKey");
    _backUI->Show();
    AsyncFlow::Run(_pictureBookResourceSource->LoadIcons(ViewToken()));
    if (const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter) footer->ToLastSibling();
    // Comes last, since the delegate may fill the list at once and the layout and back button must
    // exist by then.
    delegate->OnInitialize();
}
Task<> PictureBookViewController::ViewWillAppear(bool animated) {
    _pictureBookViewDelegate->OnAppear();
    return {};
}
Task<> PictureBookViewController::ViewDidAppear() { return _pictureBookViewDelegate->OnDidAppear(); }

void PictureBookViewController::ViewDidUnload() {
    // The member is emptied before the layout is destroyed, so a repeated unload finds nothing to
    // destroy.
    if (const auto layout = std::exchange(_pictureBookUI, nullptr)) Destroy(layout->GetSceneObject());
    RZUIViewController::ViewDidUnload();
}

void PictureBookViewController::HideBack() {
    if (const auto back = std::exchange(_backUI, nullptr)) back->Dispose();
}

void PictureBookViewController::SortList(UIPictureBookAreaList::Models& viewModels) {
    const auto order = [](const PictureBookAreaViewModel& model) {
        const auto kind = [&model] {
            using enum data::EnumPictureBookCategory;
            switch (model.Category) {
                case Event:
                case Collabo:
                    return 0;
                case Main:
                    return 1;
                case Extra:
                    return 2;
                default:
                    return 3;
            }
        };
        // False sorts before true and a higher priority gives a smaller number. A main area
        // without an end and with priority 5 becomes (false, 1, -5) and stands before an event
        // with an end and priority 9, (true, 0, -9). Equal keys keep the order they came in.
        return std::tuple(model.HasEndDate, kind(), -model.Priority);
    };
    StableSort(viewModels, [&](const auto& a, const auto& b) { return order(a) < order(b); });
}
void PictureBookViewController::UpdateAreaList(UIPictureBookAreaList::Models viewModels) {
    SortList(viewModels);
    _pictureBookUI->UpdateAreaList(viewModels);
}

}  // namespace game::screens
