/*
 * Shows what lives in the area of one picture book, as a list of icons with a tab for characters
 * and one for ornaments. The layout turns widget events into callbacks, and the controller binds
 * these mostly to its delegate. A tapped tab goes from the layout to the delegate, which is
 * expected to call the controller's OnSelectedPlacementTab; that builds the icons from master and
 * player data and hands them back to the layout. Icons are addressed by their index in the shown
 * list, so _inventoryData must stay in step with what the layout shows.
 */
#include "screens/book/PictureBookCharacterList.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/records/UserCharacter.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserPictureBooks.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/SceneTransition.h"
#include "platform/collection/Sort.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/book/PictureBookAreaViewModels.h"
#include "screens/book/PictureBookVignettes.h"
#include "screens/routing/IPictureBookWireFrame.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::EnumVignetteItemType;

static const Template<UILayoutPictureBookCharacterList> s_characterList{
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_PictureBook_CharacterList"};

// ---- the layout

Task<Ptr<UILayoutPictureBookCharacterList>> UILayoutPictureBookCharacterList::Create(
    Ptr<SceneObject> parent, bool hasChallengeButton) {
    const auto layout = co_await ui::CreateWidget<UILayoutPictureBookCharacterList>(
        s_characterList.Address(), std::move(parent), {}, hasChallengeButton);
    // The back button is a widget of its own that is loaded separately, so the layout is returned
    // after both are ready. If the layout fails, null is returned.
    if (layout) co_await layout->SetUpBackButton();
    co_return layout;
}

void UILayoutPictureBookCharacterList::Setup(bool hasChallengeButton) {
    // Holds a reference to the callback member, not a copy. The callbacks may therefore be
    // assigned after Setup, as the controller does in Bind, and an empty one is skipped on a tap.
    const auto bind = [this](ui::UIButton& button, std::function<void()>& action) {
        button.SetButtonEvent({this, [&action] {
                                   if (action) action();
                               }});
    };
    bind(*_vignetteListButton, OnVignetteListButton);
    // The button is bound in any case and just hidden if the book has no vignette list.
    _vignetteListButton->GetSceneObject()->SetActive(hasChallengeButton);
    bind(*_areaListButton, OnAreaListButton);
    bind(*_surveryStatusButton, OnSurveyStatusButton);
    _listTab->Setup();
    // The first tab is chosen before the handler is set, so this choice isn't reported through
    // OnListTabSelected. The controller fills the first list itself.
    _listTab->Init(0);
    _listTab->OnSelected = [this](int index) {
        if (index != _listTabIndex) _listTab->Change(index, true);
        // Has to be stored before OnListTabSelected is called. That call leads to ChangeListUI,
        // whose badge update reads _listTabIndex and would otherwise set the badge of the tab just
        // left.
        _listTabIndex = index;
        if (OnListTabSelected) OnListTabSelected(index);
    };
    _inventoryList->Setup(true);
    _inventoryList->SetShowSeaDangerLevel(true);
    _inventoryList->OnSelected = [this](int index) {
        if (OnItemSelected) OnItemSelected(index);
    };
    HideAreaWindow();
    _areaWindow->OnTouchScreen = [this] { HideAreaWindow(); };
    // The layout stays hidden until ViewWillAppear activates it.
    GetSceneObject()->SetActive(false);
    GetSceneObject()->SetAsFirstSibling();
}

Task<> UILayoutPictureBookCharacterList::SetUpBackButton() {
    _backUI = co_await ui::UILayoutCmnBtnBack::Create(_backPlace);
    _backUI->SetButtonEvent({this,
                             [this] {
                                 if (OnBack) OnBack();
                             }},
                            "PictureBookCharacterListBack");
    _backUI->Show();
}

// The badge is worked out from the list's contents, so the data must be set first.
void UILayoutPictureBookCharacterList::ChangeListUI(ui::PlacementIcons data) {
    _inventoryList->SetData(std::move(data));
    UpdateTabBadge();
}
// Taking the badge from one icon clears the tab's badge too, unless another icon in the list is
// still new.
void UILayoutPictureBookCharacterList::SetNewBadge(int index, bool isNew) {
    _inventoryList->SetNewBadge(index, isNew);
    UpdateTabBadge();
}
// Touches the badge of the open tab alone, since the list holds no icons of the other. Tab 0 is
// for characters, any other index for ornaments.
void UILayoutPictureBookCharacterList::UpdateTabBadge() {
    (_listTabIndex == 0 ? _characterNewBadge : _ornamentNewBadge)->SetActive(_inventoryList->HasNewBadge());
}

void UILayoutPictureBookCharacterList::SetAreaName(std::string_view areaName) {
    _arenaName->SetText(std::string(areaName));
}
void UILayoutPictureBookCharacterList::SetStartCount(int startCount) {
    _startCount->SetText(data::UIUtility::NumToString(startCount));
}

void UILayoutPictureBookCharacterList::ShowAreaWindow(const std::string& areaIconId,
                                                      const std::string& areaName,
                                                      const std::string& placementName, int index) {
    // The window is placed at the icon's cell. If the list has no cell for the index, there is no
    // place for it and nothing is shown.
    const auto cell = _inventoryList->GetCellFromCollectionView(index);
    if (!cell) return;
    _areaWindow->GetSceneObject()->SetActive(true);
    _areaWindow->Setup(areaIconId, areaName, placementName, cell->GetTransform()->Position(), index);
}
void UILayoutPictureBookCharacterList::HideAreaWindow() { _areaWindow->GetSceneObject()->SetActive(false); }

// Can be called again without harm: the exchange leaves _backUI null, so the button is disposed of
// once.
void UILayoutPictureBookCharacterList::HideBack() {
    if (const auto back = std::exchange(_backUI, nullptr)) back->Dispose();
    GetSceneObject()->SetActive(false);
}

// ---- the page

Task<> PictureBookCharacterListViewController::ViewDidLoad() {
    const auto& id = _args->PictureBookId;
    _uiCharacterList = co_await UILayoutPictureBookCharacterList::Create(
        View()->GetSceneObject(), _mstPictureBookVignettes->HasVignetteListByPictureBookId(id));
    if (!_uiCharacterList) throw InvalidOperationException("The list of characters has no layout");
    // If a transition led here, its cover is taken over once the layout exists and is ended in the
    // background, so loading doesn't wait for it.
    if (const auto cover = _pictureBookWireFrame->AbandonCurrentTransition())
        AsyncFlow::Run(_pictureBookWireFrame->EndCurrentTransition(cover));
    Bind();
    // Builds a whole list just to see whether one of its icons is new. This is needed for the tab
    // that isn't open, whose icons the layout doesn't have.
    const auto hasNew = [this](DioramaPlacementType type) {
        const auto icons = CreateList(type);
        return std::ranges::any_of(icons, [](const auto& icon) { return icon->IsNew; });
    };
    // Fills the open tab, which also sets that tab's badge. The two calls after it set both badges
    // from full lists, so the closed tab has the right one as well.
    OnSelectedPlacementTab(static_cast<int>(_selectTabType));
    _uiCharacterList->SetOrnamentNewBadge(hasNew(DioramaPlacementType::Ornament));
    _uiCharacterList->SetCharacterNewBadge(hasNew(DioramaPlacementType::Character));
    _uiCharacterList->SetAreaName(Localization::Get(_mstPictureBooks->Get(id)->AreaNameId));
    _uiCharacterList->SetStartCount(_areaViewModelCreator->CalcStarCount(id));
}

void PictureBookCharacterListViewController::Bind() {
    const auto delegate = Ptr<IPictureBookCharacterListViewDelegate>(_characterListViewDelegate);
    auto& layout = *_uiCharacterList;
    layout.OnBack = [delegate] { delegate->OnBack(); };
    layout.OnListTabSelected = [delegate](int index) { delegate->OnSelectedPlacementTab(index); };
    // Unlike the plain forwards, this one needs the book's id, so it goes through the controller.
    layout.OnVignetteListButton = [this] {
        _characterListViewDelegate->ToVignetteList(_args->PictureBookId);
    };
    layout.OnAreaListButton = [delegate] { delegate->OnAreaListButton(); };
    layout.OnSurveyStatusButton = [delegate] { delegate->OnSurveyStatusButton(); };
    // The controller takes this one itself, because an index means nothing to the delegate without
    // the icon behind it.
    layout.OnItemSelected = [this](int index) { OnItemSelected(index); };
}

Task<> PictureBookCharacterListViewController::ViewWillAppear(bool animated) {
    // The badges are refreshed each time the page appears, since the player may have made progress
    // on a page opened from here.
    if (_uiCharacterList) {
        _uiCharacterList->GetSceneObject()->SetActive(true);
        UpdateChallengeButtonBadge();
        UpdateAreaListButtonBadge();
    }
    _characterListViewDelegate->OnAppear();
    return {};
}
void PictureBookCharacterListViewController::ViewDidUnload() {
    RZUIViewController::ViewDidUnload();
    // The member becomes null here, and SetNewBadge relies on that when it is called after the
    // page is gone.
    if (const auto layout = std::exchange(_uiCharacterList, nullptr)) Destroy(layout->GetSceneObject());
}

void PictureBookCharacterListViewController::UpdateChallengeButtonBadge() {
    // Without an entry for the book the badge is left as it is.
    if (const auto book = _userPictureBooks->Get(_args->PictureBookId))
        _uiCharacterList->SetChallengeButtonBadge(book->HasProgress());
}
void PictureBookCharacterListViewController::UpdateAreaListButtonBadge() {
    _uiCharacterList->SetAreaListButtonBadge(_userPictureBooks->HasBadge(_args->PictureBookId));
}

// ---- who is there

// As an icon of a copy that nobody owns.
template <class Copy, class Row, class Entries>
static ui::PlacementIcons IconsOf(const std::vector<const Row*>& rows, std::string Row::*id,
                                  std::string Copy::*masterId, const Entries& entries,
                                  const data::MstEnemies& enemies) {
    // Goes through the master rows and looks up the player's entry for each. Whether there is an
    // entry decides if the icon shows rank and element or counts as undiscovered. The two id
    // members let the same code serve characters and ornaments.
    ui::PlacementIcons icons;
    for (const auto* row : rows) {
        const auto entry = row ? entries.GetFilteredById(row->*id) : nullptr;
        // Null and empty rows are dropped, and so are secret ones until the player has an entry. A
        // secret row thus doesn't even appear as a question.
        if (!row || row->IsEmpty() || (row->SecretFlag && !entry)) continue;
        // The icon model needs a copy to be built from, so one is made with just the master id and
        // the lowest values.
        const auto copy = std::make_shared<Copy>();
        (*copy).*masterId = row->*id;
        copy->Rank = copy->Level = 1;
        auto& icon = *icons.emplace_back(std::make_shared<data::UIPlacementIconModel>(copy));
        icon.Element = EnumElementType::Unknown;
        icon.IsElementVisible = icon.IsShowRank = entry != nullptr;
        icon.IsUndiscovered = !entry;
        icon.IsShowInfo = false;
        // The highest rank caught replaces the copy's rank of 1. An entry with CaptureMaxRank 3
        // and a new badge gives a visible rank of 3 and IsNew; with no entry the rank is 1 but
        // hidden.
        icon.Rank = entry ? entry->CaptureMaxRank : 1;
        icon.IsNew = entry && entry->HasNewBadge;
        icon.LowEncounterDifficultyLevel = enemies.GetMinEncounterDifficultyLevel(row->*id);
    }
    // Stable, so icons with the same number keep the order of the rows: numbers 5, 2, 5 become 2,
    // 5, 5 with the two fives as they stood.
    StableSort(icons, [](const auto& a, const auto& b) { return a->LibraryNo < b->LibraryNo; });
    return icons;
}

// Any type other than Ornament gives the characters.
ui::PlacementIcons PictureBookCharacterListViewController::CreateList(DioramaPlacementType type) const {
    const auto& id = _args->PictureBookId;
    if (type == DioramaPlacementType::Ornament) {
        const auto ids = _mstPictureBookContents->GetOrnamentIdsByPictureBookId(id);
        return IconsOf(_mstOrnaments->GetFilteredByOrnamentIds(ids), &data::Ornament::OrnamentId,
                       &data::UserOrnament::OrnamentId, *_userPictureBookOrnaments, *_mstEnemies);
    }
    const auto ids = _mstPictureBookContents->GetCharacterIdsByPictureBookId(id);
    return IconsOf(_mstCharacters->GetFilteredByCharacterIds(ids), &data::Character::CharacterId,
                   &data::UserCharacter::CharacterId, *_userPictureBookCharacters, *_mstEnemies);
}

void PictureBookCharacterListViewController::OnSelectedPlacementTab(int index) {
    // The tab's index is used directly as the enum's value, so the order of the tabs has to match
    // DioramaPlacementType.
    _selectTabType = static_cast<DioramaPlacementType>(index);
    // The list is kept here as well as given to the layout, so that OnItemSelected can find the
    // icon by the same index.
    _inventoryData = CreateList(_selectTabType);
    _uiCharacterList->ChangeListUI(_inventoryData);
}

void PictureBookCharacterListViewController::OnItemSelected(int index) {
    const auto& model = *_inventoryData.at(index);
    // An undiscovered icon opens the small window with hints about the area, a discovered one the
    // full detail.
    if (model.IsUndiscovered) {
        _characterListViewDelegate->OnOpenCharacterAreaWindow(_selectTabType, model.MasterId, index);
    } else {
        _characterListViewDelegate->OnOpenStatusDetail(_selectTabType, model.MasterId, index);
    }
}

}  // namespace game::screens
