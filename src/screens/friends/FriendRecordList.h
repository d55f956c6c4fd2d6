/*
 * Shows friend records as a list of panels. UIFriendRecordList keeps the view models and is both
 * data source and delegate of its collection view, so the view asks it for the number of rows and
 * for the cells, and reports taps on a cell's buttons back to it. A tap leaves through
 * OnSelectedAccessory as a row and a string key; what it leads to is decided outside these
 * classes. UIFriendRecordPanel is the cell and takes one view model at a time.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "screens/friends/FriendRecordViewModels.h"
#include "ui/lists/RZUICollectionView.h"

namespace platform {
class Image;
class Label;
}  // namespace platform
namespace game::ui {
class UIPartsSeaDangerLevelIcon;
class UIPlacementIcon;
}  // namespace game::ui

namespace game::screens {

// What can be done with a friend, a request or nobody yet. The buttons go by their names.
class UIFriendRecordPanel final : public ui::RZUICollectionViewCell {
public:
    // How close a friend is.
    class ClosenessSet final : public Component {
    public:
        void Set(int rank, float rate);
        Ptr<Button> DetailButton() const { return _detailButton; }

    private:
        Serialized<Label> _value{"value"};
        Serialized<Image> _gauge{"gauge"};
        Serialized<Button> _detailButton{"detailButton"};
    };

    void SetViewModel(const FriendRecordViewModel& model, bool canVisit);

private:
    void RegisterAccessories();
    void ShowKind(FriendRecordPanelType type);
    void ShowPlayer(const FriendRecordViewModel& model);

    Serialized<Image> _base{"base"};
    Serialized<Label> _playerName{"playerName"};
    Serialized<ui::UIPlacementIcon> _characterIcon{"characterIcon"};
    Serialized<SceneObject> _statusObject{"statusObject"};
    Serialized<Label> _starCount{"starCount"}, _arrivalArea{"arrivalArea"}, _loginInfo{"loginInfo"};
    Serialized<SceneObject> _friendParentObj{"friendParentObj"}, _pendingParentObj{"pendingParentObj"};
    Serialized<SceneObject> _applyingParentObj{"applyingParentObj"}, _addParentObj{"addParentObj"};
    Serialized<ClosenessSet> _closeness{"closeness"};
    Serialized<Button> _friendReleaseButton{"friendReleaseButton"}, _goToPlayButton{"goToPlayButton"};
    Serialized<Button> _requestApproveButton{"requestApproveButton"};
    Serialized<Button> _requestRejectButton{"requestRejectButton"};
    Serialized<Button> _requestCancelButton{"requestCancelButton"}, _addButton{"addButton"};
    Serialized<ui::UIPartsSeaDangerLevelIcon> _seaDangerLevelIcon{"seaDangerLevelIcon"};
    // Starts false in a new panel. A collection view may hand the same cell out again for another
    // record, so what is done once per cell needs a flag that outlasts a single SetViewModel.
    bool _isInitialized = false;
};

class UIFriendRecordList final
    : public CancellationComponent,
      public Implements<ui::IRZUICollectionViewDataSource, ui::IRZUICollectionViewDelegate> {
public:
    void Setup();  // once
    void SetViewModel(std::vector<FriendRecordViewModel> records);
    // Hands out a reference to the member and not a copy, so it must not be kept longer than this
    // list, and its contents change with the records.
    const std::vector<FriendRecordViewModel>& ListData() const { return _listData; }

    // The key is a plain string such as "FriendRelease" or "GoToPlay"; the record screen compares
    // it letter by letter.
    std::function<void(int row, const std::string& key)> OnSelectedAccessory;
    bool CanVisit = true;  // friends

    // The section is ignored, so there is one flat list: six records give six rows, an Add row
    // counted like the others.
    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override;
    void AccessoryButtonTappedForRowWith(ui::RZUICollectionView&, ui::RZUIIndexPath indexPath,
                                         const std::any& identifier) override;

private:
    Serialized<ui::RZUICollectionView> _collectionView{"collectionView"};
    std::vector<FriendRecordViewModel> _listData;
};

}  // namespace game::screens
