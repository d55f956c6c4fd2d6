/*
 * Shows the window with the bonuses and items that the book has just given. The controller creates
 * the layout when the view loads, wires its buttons first and then fills it from the arguments.
 * Area bonuses go to their own list, while items go to one of two lists, depending on whether
 * there are bonuses beside them. A tap on an item comes back as an index, which the controller
 * turns into an item id to open the detail screen.
 */
#include "screens/book/PictureBookBonusWindow.h"

#include "platform/template/Template.h"
#include "screens/routing/ICommonWireFrame.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/common/DetailEntryModelCreator.h"

namespace game::screens {

class UILayoutPictureBookBonus final : public CancellationComponent {
public:
    // The list is set up before it gets data, since Setup makes it the source that the collection
    // view reads on reload.
    void SetBonus(std::vector<UIPictureBookAreaBonusViewModel> data) {
        if (data.empty()) return _areaBonusRoot->SetActive(false);
        _areaBonusList->Setup();
        _areaBonusList->SetData(std::move(data));
    }
    // With isItemOnly the items take the separate item-only list and the shared one is hidden.
    // Without items the shared root is hidden too, and neither list is touched.
    void SetItems(const std::vector<UIPictureBookRewardItemViewModel>& data, bool isItemOnly) {
        _itemListRoot->SetActive(!data.empty() && !isItemOnly);
        if (data.empty()) return;
        if (isItemOnly) _itemOnlyListRoot->SetActive(true);
        const Ptr<ui::UICmnItemList> list = isItemOnly ? _itemOnlyList : _itemList;
        std::vector<ui::UICmnItemList::Row> rows;
        // Rows keep the order of the data, so the index of a tapped row is also the index into the
        // controller's ItemModels.
        for (const auto& item : data)
            rows.push_back(std::make_shared<ui::UICmnItemListViewModel>(item.ItemModel));
        list->Setup();
        // The outer callback is looked up at the time of the tap, so it may be set or replaced
        // after the list is filled.
        list->OnSelected = [this](int index) {
            if (OnItemSelected) OnItemSelected(index);
        };
        list->SetData(std::move(rows));
    }
    Ptr<ui::UIButton> BackButton() const { return _backButton; }

    std::function<void(int index)> OnItemSelected;

private:
    Serialized<ui::UIButton> _backButton{"backButton"};
    Serialized<SceneObject> _areaBonusRoot{"areaBonusRoot"}, _itemListRoot{"itemListRoot"};
    Serialized<SceneObject> _itemOnlyListRoot{"itemOnlyListRoot"};
    Serialized<UIPictureBookAreaBonusList> _areaBonusList{"areaBonusList"};
    Serialized<ui::UICmnItemList> _itemList{"itemList"}, _itemOnlyList{"itemOnlyList"};
};
static const Template<UILayoutPictureBookBonus> s_bonus{
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_PictureBook_Bonus"};

Task<> PictureBookBonusViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutPictureBookBonus>(s_bonus.Address(), View()->GetSceneObject());
    if (!layout) throw InvalidOperationException("The window of bonuses has no layout");
    layout->BackButton()->SetButtonEventWithCancel({this, [this] { Close(); }}, "onBackPictureBookBonus");
    layout->OnItemSelected = [this](int index) { OnItemSelected(index); };
    layout->SetBonus(_args.BonusModels);
    // No bonuses means that items have the window to themselves, which selects the item-only list.
    layout->SetItems(_args.ItemModels, _args.BonusModels.empty());
}
Task<> PictureBookBonusViewController::ViewWillAppear(bool animated) {
    // The sound isn't awaited, so the window doesn't wait for it to appear.
    _sePlayer->PlaySe(ui::SystemSeCue::present).Forget();
    return {};
}

void PictureBookBonusViewController::OnItemSelected(int index) {
    // The index comes from the list widget, so it is checked against the arguments before use.
    if (index < 0 || index >= static_cast<int>(_args.ItemModels.size())) return;
    const auto& id = _args.ItemModels[index].RewardItemId;
    AsyncFlow::Run(
        _commonWireFrame->ToItemDetail(this, _detailEntryModelCreator->CreateForItemFromItemId(id), false));
}

}  // namespace game::screens
