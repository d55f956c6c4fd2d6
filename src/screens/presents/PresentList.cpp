/*
 * Fills the present box on screen and hands its taps upward. UILayoutPresent::Create loads the
 * layout, wires its list and buttons, and returns it once the back button is there. Models then go
 * through SetData or AddData into the list's own vector, from which the collection view asks for
 * one cell per row. A tap travels the other way, from cell to list to layout, through
 * std::function members that are looked up at the moment of the tap, so the owner may set them
 * after Create has returned.
 */
#include "screens/presents/PresentList.h"

#include <algorithm>

#include "framework/text/StringExtension.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const ComponentType<UIPresentCollectionList> s_presentList;
static const Template<UIPresentCollectionCell> s_presentCell{
    "Prefabs/UI/OutGame/Present/UI_Parts_PresentCell"};
static const Template<UILayoutPresent> s_presentLayout{"Prefabs/UI/OutGame/Present/UI_Layout_Present"};

// The back button's event is added and removed under this one key, so Setup and Dispose have to
// agree on it.
static constexpr const char* c_backKey = "Present";

// Couples the two states: a button that can't be pressed is also gray, and one that can is not.
static void Allow(const Ptr<ui::UIButton>& button, bool isAllowed) {
    button->SetInteractable(isAllowed);
    button->SetGrayOut(!isAllowed);
}

// ---- a present

void UIPresentCollectionCell::SetData(const UIPresentViewModel& present, std::function<void()> onCollect) {
    // Cells are reused for other rows, so whatever an earlier present may have left has to be
    // overwritten here. That is why the description is switched on as well as off, and why the
    // button is allowed again at the end: the row shown before may have had it disabled.
    Setup();
    present.Icon.ShowIn(_icon);
    _icon->OnClickUp = [this] { OnSelected(); };
    _itemName->SetText(present.ItemName);
    _remainTime->SetText(present.RemainTime);
    _itemNum->SetText(ToNumberFixedCultureString(present.PresentNum));
    _description->SetText(present.Description);
    _description->GetSceneObject()->SetActive(!present.Description.empty());
    _receiveBtn->SetButtonEvent({this, std::move(onCollect)});
    SetEnableCollectButton(true);
}
void UIPresentCollectionCell::SetEnableCollectButton(bool enable) { Allow(_receiveBtn, enable); }

// ---- the list

void UIPresentCollectionList::Setup(Ptr<ui::IRZAutoLoadCollectionPager> pager) {
    _collectionView->Init(std::move(pager));
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
}
// Replaces the rows and reloads. AddRange only appends, so the indices of the rows already shown
// stay as they were.
void UIPresentCollectionList::SetData(std::vector<UIPresentViewModel> presents) {
    _listData = std::move(presents);
    _collectionView->ReloadData();
}
void UIPresentCollectionList::AddRange(std::vector<UIPresentViewModel> presents) {
    std::ranges::move(presents, std::back_inserter(_listData));
}

void UIPresentCollectionList::SetEnableCollectButton(const std::string& presentId, bool enable) {
    // The id is turned into a row by its place in the vector: a present found third gives Row 2.
    // An unknown id is ignored, and so is a row for which the view returns no cell.
    const auto row = std::ranges::find(_listData, presentId, &UIPresentViewModel::Id);
    if (row == _listData.end()) return;
    const auto cell = _collectionView->CellForRow<UIPresentCollectionCell>(
        {.Row = static_cast<int>(row - _listData.begin())});
    if (cell) cell->SetEnableCollectButton(enable);
}

Ptr<ui::RZUICollectionViewCell> UIPresentCollectionList::CellForItemAtIndexPath(
    ui::RZUICollectionView& collectionView, ui::RZUIIndexPath indexPath) {
    const auto cell = collectionView.DequeueReusableCell<UIPresentCollectionCell>();
    const auto& present = _listData.at(indexPath.Row);
    // The present is captured by value, because SetData and AddRange can move or free the vector's
    // elements while the cell still holds this callback.
    cell->SetData(present, [list = Ptr<UIPresentCollectionList>(this), present] {
        if (list && list->OnCollect) list->OnCollect(present);
    });
    return cell;
}
void UIPresentCollectionList::DidSelectRowAtIndexPath(ui::RZUICollectionView&, ui::RZUIIndexPath indexPath) {
    // Passes a temporary copy, so the handler may replace the list without losing the present it
    // is working on.
    if (OnCellIconClick) OnCellIconClick(UIPresentViewModel(_listData.at(indexPath.Row)));
}

// ---- the screen

Task<Ptr<UILayoutPresent>> UILayoutPresent::Create(Ptr<ui::IRZAutoLoadCollectionPager> pager,
                                                   Ptr<SceneObject> parent) {
    const auto object = co_await ui::InstantiateWidget(s_presentLayout.Address(), std::move(parent));
    const auto layout = object ? object->GetComponent<UILayoutPresent>() : nullptr;
    // Awaited before the layout is handed out, so the caller gets it with its events wired and the
    // back button shown.
    if (layout) co_await layout->Setup(std::move(pager));
    co_return layout;
}

Task<> UILayoutPresent::Setup(Ptr<ui::IRZAutoLoadCollectionPager> pager) {
    const auto self = Ptr<UILayoutPresent>(this);
    _presentGroupList->Setup(std::move(pager));
    _presentGroupList->OnCollect = [self](const auto& present) {
        if (self && self->OnCollect) self->OnCollect(present);
    };
    _presentGroupList->OnCellIconClick = [self](const auto& present) {
        if (self && self->OnCellIconClick) self->OnCellIconClick(present);
    };
    // Builds one handler per button, with the flag fixed at wiring time.
    const auto collectAll = [this](bool isWithoutStamina) {
        return [this, isWithoutStamina] {
            if (OnCollectAll) OnCollectAll(isWithoutStamina);
        };
    };
    _collectAllBtn->SetButtonEvent({this, collectAll(false)});
    _collectAllWithoutStaminaBtn->SetButtonEvent({this, collectAll(true)});

    _backUI = co_await ui::UILayoutCmnBtnBack::Create(GetSceneObject());
    _backUI->SetButtonEvent({this,
                             [this] {
                                 if (OnClose) OnClose();
                             }},
                            c_backKey);
    _backUI->Show();
}

void UILayoutPresent::SetData(std::vector<UIPresentViewModel> presents) {
    // Has to be read before the vector is moved away in the next line.
    _emptyLogo->SetActive(presents.empty());
    _presentGroupList->SetData(std::move(presents));
}
void UILayoutPresent::AddData(std::vector<UIPresentViewModel> presents) {
    _presentGroupList->AddRange(std::move(presents));
}

void UILayoutPresent::SetEnableCollectAllButton(bool enable) { Allow(_collectAllBtn, enable); }
void UILayoutPresent::SetEnableCollectAllWithoutStamina(bool enable) {
    Allow(_collectAllWithoutStaminaBtn, enable);
}
void UILayoutPresent::ShowCollectAllButtons(bool isShown) {
    _collectAllBtn->GetSceneObject()->SetActive(isShown);
    _collectAllWithoutStaminaBtn->GetSceneObject()->SetActive(isShown);
}

void UILayoutPresent::Dispose() {
    if (!_backUI) return;
    _backUI->RemoveButtonEvent(c_backKey);
    // The member is cleared before the presenter is disposed, so a second call ends at the check
    // above.
    std::exchange(_backUI, nullptr)->Dispose();
}

}  // namespace game::screens
