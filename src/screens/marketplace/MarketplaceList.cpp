/*
 * Feeds a UICollectionView with marketplace rows, as both its data source and its delegate.
 * SetViewModel stores the contents and reloads the view, which then asks for counts, headers and
 * cells. A cell starts as an empty place; OnUpdate gives it its real contents a few frames later,
 * while a recycled place that already has contents is refilled at once. Presses travel the other
 * way: a button carries an event with its kind and index, and the list adds section and row before
 * calling OnSelect.
 */
#include "screens/marketplace/MarketplaceList.h"

#include <algorithm>

#include "framework/localization/Localization.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/marketplace/MarketplaceDetailBanner.h"

namespace game::screens {

using namespace ui::legacy;
using Event = EnumMarketplaceCellButtonEvent;

struct UIMarketplaceSectionHeader final : UICollectionViewSectionHeader {
    Serialized<Label> text{"text"};
};
static const Template<UIMarketplaceSectionHeader> s_sectionHeader{
    "Prefabs/UI/OutGame/Marketplace/UI_Parts_MarketplaceSectionHeader"};
static const ComponentType<UILayoutMarketplaceListCell_ItemGroup> s_itemGroup;
static const ComponentType<UILayoutMarketplaceList> s_marketplaceList;
static const Template<UILayoutMarketplaceListCell> s_listCell{
    "Prefabs/UI/OutGame/Marketplace/UI_Layout_MarketplaceListCell"};
static const Template<UILayoutMarketplaceListCellPlace> s_listCellPlace{
    "Prefabs/UI/OutGame/Marketplace/UI_Layout_MarketplaceListCellPlace"};

// ---- a row of small cards

void UILayoutMarketplaceListCell_ItemGroup::SetViewModel(MarketplaceItemGroupViewModel groupViewModel) {
    // A hidden group is not filled, so the owner has to activate it before calling this.
    if (!GetSceneObject()->IsActiveSelf()) return;
    // Started through _fill so that Dispose can cancel a fill that is still adding cards.
    AsyncFlow::CancellableTaskRun(
        _fill,
        [this, items = std::move(groupViewModel.Items)](CancellationToken token) {
            return Fill(items, token);
        },
        GetCancellationToken());
}

Task<> UILayoutMarketplaceListCell_ItemGroup::Fill(std::vector<MarketplaceItemViewModel> items,
                                                   CancellationToken token) {
    for (size_t i = 0; i < items.size(); ++i) {
        // Cards are reused by position, and a missing one is appended, so i never runs past the
        // size. With two cards and three items, the first two are refilled at once and the third
        // is created. The prefab needs a base for each item, as at() throws beyond them.
        const bool isNew = i == _items.size();
        if (isNew) {
            _items.push_back(UILayoutMarketplaceItem::Create(_bases.at(i)));
            _items[i]->Init(_bannerSource);
            // Called once per card, when it is created; later fills reuse its buttons as they were
            // registered.
            if (OnCreateItem) OnCreateItem(*_items[i], static_cast<int>(i));
        }
        _items[i]->SetViewModel(items[i]);
        _items[i]->GetSceneObject()->SetActive(true);
        // Only a new card costs a frame, since creating it is the slow part.
        if (isNew) co_await wait::Yield(LoopTiming::Update, token);
    }
    // Surplus cards are hidden and kept for a later fill: three cards with one item leave the
    // second and third inactive.
    for (size_t i = items.size(); i < _items.size(); ++i) _items[i]->GetSceneObject()->SetActive(false);
}

void UILayoutMarketplaceListCell_ItemGroup::Dispose() {
    // Comes first, because a running fill could still append to _items.
    _fill.Cancel();
    for (const auto& item : _items) {
        if (item) item->Dispose();
    }
}

// ---- any row

void UILayoutMarketplaceListCell::Init(Ptr<assets::IBannerSource> bannerSource,
                                       Ptr<UICollectionViewCell> cell) {
    // Section and row are left at zero, since the cell may show another row by the time it is
    // pressed; AccessoryButtonTappedForRowWith fills them in.
    const auto add = [cell](const Ptr<Button>& button, Event event, int index = 0) {
        cell->AddButton(button, MarketplaceCellEvent{.Index = index, .Event = event});
    };
    const auto addCard = [add](const MarketplaceProductCard& card, int index = 0) {
        add(card.ObtainButton(), Event::Obtain, index);
        add(card.PlayAdButton(), Event::Ad, index);
        add(card.InfoButton(), Event::Info, index);
        add(card.InfoButtonPass(), Event::Info, index);
    };
    _banner->Init(bannerSource);
    addCard(*_banner);
    _detailBanner->Init(bannerSource);
    addCard(*_detailBanner);
    add(_detailBanner->GachaDetailButton(), Event::Gacha);
    // For an icon, Index is its place in the banner: both buttons of the third icon report
    // IconDetail with 2.
    const auto& icons = _detailBanner->Items();
    for (int i = 0; i < static_cast<int>(icons.size()); ++i) {
        add(icons[i]->PackIconButton(), Event::IconDetail, i);
        add(icons[i]->PassIconButton(), Event::IconDetail, i);
    }
    _itemGroup->Init(std::move(bannerSource));
    // The cards of a group don't exist yet, so their buttons are added as they are made. addCard
    // is copied into the callback because it has to outlive this call.
    _itemGroup->OnCreateItem = [addCard](const UILayoutMarketplaceItem& item, int index) {
        addCard(item, index);
    };
}

void UILayoutMarketplaceListCell::SetViewModel(const MarketplaceContentViewModel& viewModel) {
    // The variant holds one kind, so at most one pointer is set and the parts of the other kinds
    // are hidden. Activation precedes filling because an inactive item group ignores its view
    // model.
    const auto* items = std::get_if<MarketplaceItemGroupViewModel>(&viewModel);
    const auto* banner = std::get_if<MarketplaceBannerViewModel>(&viewModel);
    const auto* detailed = std::get_if<MarketplaceDetailedBannerViewModel>(&viewModel);
    _itemGroup->GetSceneObject()->SetActive(items != nullptr);
    _banner->GetSceneObject()->SetActive(banner != nullptr);
    _detailBanner->GetSceneObject()->SetActive(detailed != nullptr);
    if (items) _itemGroup->SetViewModel(*items);
    if (banner) _banner->SetViewModel(*banner);
    if (!detailed) return;
    _detailBanner->SetViewModel(*detailed);
    _detailBanner->StartEffect();
}

void UILayoutMarketplaceListCellPlace::SetViewModel(const MarketplaceContentViewModel& viewModel,
                                                    Ptr<assets::IBannerSource> bannerSource) {
    // Made once per place. Init registers the buttons with this cell, and repeating it on reuse
    // would register them again.
    if (!Cell) {
        Cell = Instantiate<UILayoutMarketplaceListCell>(s_listCell.Address(), GetSceneObject());
        Cell->Init(std::move(bannerSource), this);
    }
    Cell->SetViewModel(viewModel);
}

// ---- the list

void UILayoutMarketplaceList::Setup(Ptr<assets::IBannerSource> bannerSource) {
    _bannerSource = std::move(bannerSource);
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
}

void UILayoutMarketplaceList::SetViewModel(
    std::vector<std::vector<MarketplaceContentViewModel>> contentsBySection, bool returnScrollToTop) {
    _viewModels = std::move(contentsBySection);
    // The view asks this object for counts and cells, so the new contents must already be stored.
    _collectionView->ReloadData();
    if (!returnScrollToTop) return;
    SetCollectionViewScrollBottom();
    // Stops a scroll still in motion, which would otherwise carry the list away from the top.
    _collectionView->ScrollArea()->SetVelocity({});
}

// What is asked for lies in the first section, whose end is seen with its beginning.
void UILayoutMarketplaceList::SetCollectionViewScrollBottom() {
    _collectionView->ScrollToSectionAt(0, UICollectionView::ScrollPosition::Top, false);
}

void UILayoutMarketplaceList::SetCollectionViewScroll(int index) {
    std::optional<UIIndexPath> target;
    // Counts products up to and including the current row, and stops once that exceeds the index.
    // With rows of three cards, one banner and three cards, index 3 goes on after the first row
    // (3) and stops at the banner (4). An index past the end leaves the last row as target, and
    // without rows nothing scrolls.
    int products = 0;
    for (int section = 0; section < NumberOfSection() && products <= index; ++section) {
        const auto& rows = _viewModels[section];
        for (int row = 0; row < static_cast<int>(rows.size()) && products <= index; ++row) {
            const auto* items = std::get_if<MarketplaceItemGroupViewModel>(&rows[row]);
            products += items ? static_cast<int>(items->Items.size()) : 1;
            target = {section, row};
        }
    }
    if (target) _collectionView->ScrollToRowAt(*target, UICollectionView::ScrollPosition::Top, false);
}

void UILayoutMarketplaceList::Dispose() {
    // OnUpdate lists a place here once, when it gets its contents; places still waiting have
    // nothing to dispose.
    for (const auto& row : _rows) {
        if (row && row->Cell) row->Cell->Dispose();
    }
}

// Gives null outside the stored contents. The pointer leads into _viewModels and is invalid after
// the next SetViewModel.
const MarketplaceContentViewModel* UILayoutMarketplaceList::Find(UIIndexPath indexPath) const {
    if (indexPath.Section < 0 || indexPath.Section >= static_cast<int>(_viewModels.size())) return nullptr;
    const auto& rows = _viewModels[indexPath.Section];
    return indexPath.Row >= 0 && indexPath.Row < static_cast<int>(rows.size()) ? &rows[indexPath.Row]
                                                                               : nullptr;
}

int UILayoutMarketplaceList::NumberOfItemsInSection(UICollectionView&, int section) {
    return section < NumberOfSection() ? static_cast<int>(_viewModels[section].size()) : 0;
}
bool UILayoutMarketplaceList::IsUseSectionHeaderOfSectionIndex(int section) {
    // An empty section gets no header, even when sections are in use.
    return IsUseSection && Find({section, 0});
}
Ptr<UICollectionViewSectionHeader> UILayoutMarketplaceList::SectionHeaderOfSectionIndex(
    UICollectionView& collectionView, int section) {
    if (!Find({section, 0})) return nullptr;
    const auto header = collectionView.DequeueReusableHeader<UIMarketplaceSectionHeader>();
    // The section's position is read as an enum value, so contentsBySection must follow the order
    // of EnumShopProductSection, with empty sections kept in place.
    const auto name = EnumText(static_cast<data::EnumShopProductSection>(section));
    header->text->SetText(Localization::Get("shop_section_" + std::string(name)));
    return header;
}

// A new row waits for its turn: a screen full of them takes too long for one frame.
Ptr<UICollectionViewCell> UILayoutMarketplaceList::CellForItemAtIndexPath(UICollectionView& collectionView,
                                                                          UIIndexPath indexPath) {
    const auto* content = Find(indexPath);
    if (!content) return nullptr;
    const auto row = collectionView.DequeueReusableCell<UILayoutMarketplaceListCellPlace>();
    if (row->Cell) {
        row->SetViewModel(*content, _bannerSource);
        return row;
    }
    // A place can be recycled for another row before its turn. Its entry is then overwritten
    // instead of doubled, so it ends up with the latest content.
    const auto waiting = std::ranges::find(_onCellSetDataQueue, row, &Waiting::Row);
    if (waiting != _onCellSetDataQueue.end()) {
        waiting->Content = *content;
    } else {
        // The content is copied, so it outlives a replacement of _viewModels while it waits.
        _onCellSetDataQueue.push_back({row, *content});
    }
    return row;
}

void UILayoutMarketplaceList::OnUpdate() {
    constexpr int framesForRow = 3;
    // One place is filled on every third frame, so five waiting rows need at most 15 frames.
    if (++_frameCounter % framesForRow != 0 || _onCellSetDataQueue.empty()) return;
    const auto next = _onCellSetDataQueue.front();
    _onCellSetDataQueue.erase(_onCellSetDataQueue.begin());
    // An entry without a row is dropped, yet uses up this turn.
    if (!next.Row) return;
    next.Row->SetViewModel(next.Content, _bannerSource);
    _rows.push_back(next.Row);
}

void UILayoutMarketplaceList::AccessoryButtonTappedForRowWith(UICollectionView&, UIIndexPath indexPath,
                                                              const std::any& identifier) {
    // Works on a copy, so the identifier kept with the button stays unchanged. The cast throws for
    // any other type, so buttons of these cells must be registered with a MarketplaceCellEvent.
    auto event = std::any_cast<MarketplaceCellEvent>(identifier);
    event.Section = indexPath.Section;
    event.Row = indexPath.Row;
    if (OnSelect) OnSelect(event);
}

}  // namespace game::screens
