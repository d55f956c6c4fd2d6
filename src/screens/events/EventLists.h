/*
 * Turns a vector of row data into a scrolling list with reused cells. After Setup has made the
 * list its view's data source, SetData stores the rows and asks the view to reload; the view then
 * asks back for the row count and for a cell at each index it wants. The two list classes at the
 * end only fix which cell goes with which row type.
 */
#pragma once

#include "data/view/UIPlacementIconModel.h"
#include "ui/layouts/RankGauge.h"
#include "ui/lists/RZUICollectionView.h"

namespace game::ui {
class UIPlacementIcon;
}

// The long lists of an event: who is where in its ranking, and what each place brings.
namespace game::screens {

struct UIPartsRankingViewModel {
    std::string Name;
    std::string RankTxt;
    int Point = 0;
    data::UIPlacementIconModel IconModel;  // the leader
    ui::EnumRankIconType RankIconType = ui::EnumRankIconType::None;
};

struct RewardIconInfoViewModel {
    data::EnumItemType RewardItemType{};
    std::string IconName;
    int Rarity = 0;
    int Rank = 0;
    int RewardCount = 0;
    EnumElementType ElementType = EnumElementType::Unknown;
};

struct UIPartsEventRewardViewModel {
    std::string Rank;  // in words
    ui::EnumRankIconType RankIconType = ui::EnumRankIconType::None;
    int64_t Point = 0;                                        // that it takes
    std::vector<RewardIconInfoViewModel> RewardIconInfoList;  // two at most are seen
    bool IsTopN = false;                                      // the best few, however many points they have
    // The player's own row: its points are shown even with IsTopN set, and without the tilde.
    bool IsUser = false;
};

class UIRankingCollectionCell final : public ui::RZUICollectionViewCell {
public:
    void SetData(const UIPartsRankingViewModel& row);

private:
    Serialized<ui::UIPartsRankIcon> _rankIcon{"rankIcon"};
    Serialized<Label> _rank{"rank"}, _point{"point"}, _name{"name"};
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
};

class UIEventRewardCollectionCell final : public ui::RZUICollectionViewCell {
public:
    void SetData(const UIPartsEventRewardViewModel& row);

private:
    Serialized<ui::UIPartsRankIcon> _rankIcon{"rankIcon"};
    Serialized<Label> _rank{"rank"}, _pointText{"pointText"};
    Serialized<SceneObject> _point{"point"}, _pointTilde{"pointTilde"};
    // Paired with _rewards by index: this one is switched on or off, the other draws the reward.
    // The shorter of the two limits how many can be seen.
    Serialized<std::vector<SceneObject>> _rewardIcons{"rewardIcons"};
    Serialized<std::vector<ui::UIPlacementIcon>> _rewards{"rewards"};  // each within its own
};

// A list of such rows that only shows them.
template <class Cell, class Row>
class EventCollectionList : public CancellationComponent,
                            public Implements<ui::IRZUICollectionViewDataSource> {
public:
    // Call it before SetData, whose reload gets its rows through this source.
    void Setup() { _collectionView->SetDataSource(this); }
    void SetData(std::vector<Row> list) {
        // Stored before the reload, because the view may ask for counts and cells during that
        // call.
        _listData = std::move(list);
        _collectionView->ReloadData();
        _collectionView->ResetScrollPosition();
    }

    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override {
        const auto cell = collectionView.DequeueReusableCell<Cell>();
        // at() throws std::out_of_range on a row past the end, where [] would be undefined
        // behaviour. A Cell used here needs a SetData that takes a Row.
        cell->SetData(_listData.at(indexPath.Row));
        return cell;
    }

private:
    Serialized<ui::RZUICollectionView> _collectionView{"collectionView"};
    std::vector<Row> _listData;
};
class UIRankingCollectionList final
    : public EventCollectionList<UIRankingCollectionCell, UIPartsRankingViewModel> {};
class UIEventRewardCollectionList final
    : public EventCollectionList<UIEventRewardCollectionCell, UIPartsEventRewardViewModel> {};

}  // namespace game::screens
