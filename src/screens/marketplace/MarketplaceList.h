/*
 * Declares the list and the layers beneath it: a place is the cell the collection view recycles,
 * it owns one list cell, and that cell shows a banner, a detailed banner or a group of small
 * cards. The contents come in as variants and choose the part to show. A press comes back as a
 * MarketplaceCellEvent through OnSelect.
 */
#pragma once

#include <map>

#include "screens/marketplace/MarketplaceCards.h"
#include "ui/legacy/UICollectionView.h"

// The list of a menu's products, in sections with rows of cards.
namespace game::screens {

// Declared ahead because its header is included by the source file instead.
class UILayoutMarketplaceListCell_DetailBanner;

enum class EnumMarketplaceCellButtonEvent { Obtain, Ad, Info, Gacha, IconDetail };

// Identifies a pressed button by position, so it has to be resolved against the contents that are
// on screen at that moment.
struct MarketplaceCellEvent {
    int Section = 0;
    int Row = 0;
    int Index = 0;  // in the row; of an icon within its card
    EnumMarketplaceCellButtonEvent Event{};
};

// Up to three small cards, made one a frame.
class UILayoutMarketplaceListCell_ItemGroup final : public CancellationComponent {
public:
    void Init(Ptr<assets::IBannerSource> bannerSource) { _bannerSource = std::move(bannerSource); }
    void SetViewModel(MarketplaceItemGroupViewModel groupViewModel);
    void Dispose();

    // Set it before the first SetViewModel, since cards already created are not reported again.
    std::function<void(UILayoutMarketplaceItem& item, int index)> OnCreateItem;

private:
    Task<> Fill(std::vector<MarketplaceItemViewModel> items, CancellationToken token);

    // Where the cards are created, by position; their number limits the items a group can take.
    Serialized<std::vector<SceneObject>> _bases{"bases"};
    // Grows to the largest group shown so far and doesn't shrink.
    std::vector<Ptr<UILayoutMarketplaceItem>> _items;
    Ptr<assets::IBannerSource> _bannerSource;
    AsyncFlow::CancellableTaskTokenSource _fill;
};

// Has a part for each kind of row, and shows one.
class UILayoutMarketplaceListCell final : public CancellationComponent {
public:
    void Init(Ptr<assets::IBannerSource> bannerSource, Ptr<ui::legacy::UICollectionViewCell> cell);
    void SetViewModel(const MarketplaceContentViewModel& viewModel);
    // Passes on to the small cards alone; the two banners are not touched.
    void Dispose() { _itemGroup->Dispose(); }

private:
    Serialized<UILayoutMarketplaceListCell_Banner> _banner{"banner"};
    Serialized<UILayoutMarketplaceListCell_DetailBanner> _detailBanner{"detailBanner"};
    Serialized<UILayoutMarketplaceListCell_ItemGroup> _itemGroup{"itemGroup"};
};

// A row's place. What it shows is made when the list has time for it.
class UILayoutMarketplaceListCellPlace final : public ui::legacy::UICollectionViewCell {
public:
    void SetViewModel(const MarketplaceContentViewModel& viewModel, Ptr<assets::IBannerSource> bannerSource);
    // Null until the first SetViewModel, which is how the list tells a new place from a recycled
    // one.
    Ptr<UILayoutMarketplaceListCell> Cell;
};

class UILayoutMarketplaceList final
    : public CancellationComponent,
      public Implements<ui::legacy::IUICollectionViewDataSource, ui::legacy::IUICollectionViewDelegate> {
public:
    // Must precede SetViewModel, because it makes this object the view's data source.
    void Setup(Ptr<assets::IBannerSource> bannerSource);
    void SetViewModel(std::vector<std::vector<MarketplaceContentViewModel>> contentsBySection,
                      bool returnScrollToTop);
    void SetCollectionViewScroll(int index);  // to the row with this product, counted from the top
    // Scrolls to the top of the first section, despite its name.
    void SetCollectionViewScrollBottom();
    void Dispose();

    // Read during a reload, so set it before SetViewModel.
    bool IsUseSection = false;
    std::function<void(MarketplaceCellEvent event)> OnSelect;

    int NumberOfSection() override { return static_cast<int>(_viewModels.size()); }
    int NumberOfItemsInSection(ui::legacy::UICollectionView&, int section) override;
    bool IsUseSectionHeaderOfSectionIndex(int section) override;
    Ptr<ui::legacy::UICollectionViewSectionHeader> SectionHeaderOfSectionIndex(
        ui::legacy::UICollectionView& collectionView, int section) override;
    Ptr<ui::legacy::UICollectionViewCell> CellForItemAtIndexPath(ui::legacy::UICollectionView& collectionView,
                                                                 ui::legacy::UIIndexPath indexPath) override;
    void AccessoryButtonTappedForRowWith(ui::legacy::UICollectionView&, ui::legacy::UIIndexPath indexPath,
                                         const std::any& identifier) override;

protected:
    void OnUpdate() override;

private:
    // A place without contents, and a copy of what it shall show.
    struct Waiting {
        Ptr<UILayoutMarketplaceListCellPlace> Row;
        MarketplaceContentViewModel Content;
    };
    const MarketplaceContentViewModel* Find(ui::legacy::UIIndexPath indexPath) const;

    Serialized<ui::legacy::UICollectionView> _collectionView{"collectionView"};
    // Indexed by section, then row; every answer to the collection view comes from here.
    std::vector<std::vector<MarketplaceContentViewModel>> _viewModels;
    Ptr<assets::IBannerSource> _bannerSource;
    // First in, first out, with at most one entry per place.
    std::vector<Waiting> _onCellSetDataQueue;
    std::vector<Ptr<UILayoutMarketplaceListCellPlace>> _rows;
    // Counts on while the queue is empty, so the wait for a first row varies from one to three
    // frames.
    int _frameCounter = 0;
};

}  // namespace game::screens
