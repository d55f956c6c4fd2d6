#pragma once

#include <map>

#include "ui/lists/RZUICollectionView.h"
#include "ui/widgets/UIPartsTeamBtn.h"

namespace game::ui {

// The player's teams, one of which is selected and one at most the favourite. The owner answers a tap on a
// favourite's switch by changing it here.
class UIChangeTeam final : public CancellationComponent,
                           public Implements<IRZUICollectionViewDataSource, IRZUICollectionViewDelegate> {
public:
    using ListInfo = TeamListInfo;

    void Setup(std::vector<ListInfo> listData, int selectedIndex, int favoriteIndex);  // -1: no favourite
    void SetItem(const ListInfo& data);  // after a team has changed

    void ChangeSelected(int index);  // as a tap does
    void SetFavorite(int index, bool enable, bool isImmediate);
    void SetUpFavorite(int index, bool isImmediate);
    bool ChangeFavorite(int index, bool isImmediate);  // there and away again; whether there is one now

    Ptr<Button> BackButton() const { return _backButton; }
    void SetBackButtonEnable(bool value);
    Ptr<Rectangle> GetCellRt(int index) const;  // none while the button isn't there

    std::function<void()> OnSelectedBackButton;
    std::function<void(int index)> OnTeamChange, OnChangeFavorite;
    std::function<void(DioramaPlacementType type, const std::string& uniqueId)> OnCharacterTap;

    int NumberOfItemsInSection(RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<RZUICollectionViewCell> CellForItemAtIndexPath(RZUICollectionView& collectionView,
                                                       RZUIIndexPath indexPath) override;
    void DidSelectRowAtIndexPath(RZUICollectionView&, RZUIIndexPath indexPath) override {
        ChangeSelected(indexPath.Row);
    }
    void AccessoryButtonTappedForRowWith(RZUICollectionView&, RZUIIndexPath indexPath,
                                         const std::any&) override;

private:
    Ptr<UIPartsTeamBtn> ButtonOf(int index) const;
    void Show(UIPartsTeamBtn& button, int index);
    void ShowSelected(int index);

    Serialized<Button> _backButton{"backButton"};
    Serialized<RZUICollectionView> _collectionView{"collectionView"};
    std::vector<ListInfo> _listData;
    int _selectedIndex = 0;
    int _favoriteIndex = -1;
    std::map<int, bool> _selectedDictionary;  // what each button has shown last
};

}  // namespace game::ui
