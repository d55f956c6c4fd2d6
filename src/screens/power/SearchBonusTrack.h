#pragma once

#include <map>

#include "platform/template/Serialized.h"
#include "screens/power/SearchBonusRewardPlace.h"
#include "ui/lists/RZUICollectionView.h"

namespace platform {
class Image;
class Label;
class Timeline;
}  // namespace platform

// The levels of the explorer's power, one above the other.
namespace game::screens {

class UIPictureBookStarCount;

// The stars that a level needs.
class UIPartsSearchBonusRank final : public CancellationComponent {
public:
    void SetData(int star, bool isReached);

private:
    Serialized<SceneObject> _rank{"rank"};  // lies over the other one when the player has got there
    Serialized<Label> _rank1{"rank1"}, _rank2{"rank2"};
};

// A level. It may show another one at any time, which ends its effects.
class UISearchBonusCollectionCell final : public CancellationComponent {
public:
    void SetData(const UISearchBonusGroupViewModel& row, SearchBonusCellEvents events);
    Task<> PlayGetEffect(std::vector<std::string> rewardIds, CancellationToken token);
    Ptr<Timeline> PlayUnlockEffect();

private:
    void PlaceMarker(const UISearchBonusGroupViewModel& row);

    Serialized<std::vector<UISearchBonusRewardPlace>> _rewardPlaces{"rewardPlaces"};
    Serialized<SceneObject> _rewardLockedIcon{"rewardLockedIcon"};  // the pass isn't bought
    Serialized<Timeline> _unlockEffect{"unlockEffect"};
    Serialized<Timeline> _unlockObtainableEffect{"unlockObtainableEffect"};
    Serialized<UIPartsSearchBonusRank> _rank{"rank"};
    Serialized<SceneObject> _progressGaugeObject{"progressGaugeObject"};
    Serialized<Image> _progressGauge{"progressGauge"};
    Serialized<SceneObject> _startAt{"startAt"}, _endAt{"endAt"};  // the ends of the gauge
    Serialized<SceneObject> _searchRankIconBase{"searchRankIconBase"};
    Serialized<UIPictureBookStarCount> _starCount{"starCount"};  // where the player is

    std::map<std::string, Ptr<Timeline>> _rewardIdToGetEffect;
    CancellationTokenSource _getEffectTokenSource;
    bool _isReached = false;
};

// Holds the place of a level in the list until it is there.
class UISearchBonusCollectionCellPlace final : public ui::RZUICollectionViewCell {
public:
    Ptr<UISearchBonusCollectionCell> Cell() const { return _cell; }
    void SetData(const UISearchBonusGroupViewModel& row, SearchBonusCellEvents events);

private:
    Ptr<UISearchBonusCollectionCell> _cell;
};

// Makes at most one level in each frame.
class UISearchBonusCollectionList final
    : public CancellationComponent,
      public Implements<ui::IRZUICollectionViewDataSource, ui::IRZUICollectionViewDelegate> {
public:
    using Rows = std::vector<UISearchBonusGroupViewModel>;

    void Setup(SearchBonusCellEvents events);
    void SetData(Rows listData, bool isRebuild);  // else those that are seen stay as they are
    void SetCollectionViewScroll(int row);
    // Climbs from level to level, where the rewards jump out. Whoever skips it is at the highest one at once.
    Task<> PlayGetEffect(std::vector<std::string> rewardIds, CancellationToken effectSkipToken,
                         CancellationToken token);
    Task<> PlayUnlockEffect();

    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override;

protected:
    void OnUpdate() override;

private:
    using Place = UISearchBonusCollectionCellPlace;

    std::vector<int> RowsWith(const std::vector<std::string>& rewardIds) const;  // the lowest level first
    void ScrollTo(int row, bool animated);
    Task<> ClimbTo(int row, float seconds, int highest, CancellationToken skip);
    Ptr<UISearchBonusCollectionCell> CellOf(int row);  // none while it is out of sight
    void Fill(Ptr<Place> place, int row);

    Serialized<ui::RZUICollectionView> _collectionView{"collectionView"};
    Serialized<float> _getEffectWaitTime{"getEffectWaitTime", 0.1f};  // seconds from level to level
    Serialized<float> _getEffectWaitTimeFirst{"getEffectWaitTimeFirst", 0.5f};
    Rows _listData;
    SearchBonusCellEvents _events;
    std::vector<std::pair<Ptr<Place>, int>> _onCellSetDataQueue;
};

}  // namespace game::screens
