#pragma once

#include "data/view/MarketplaceModels.h"
#include "ui/lists/RZUICollectionView.h"

namespace game::ui {

class UIButton;
class UIPlacementIcon;

// Something that the player gets or has.
struct CmnItemIconListViewModel {
    game::UIIconType UIIconType = game::UIIconType::Item;
    std::string UIIconName;
    EnumElementType UIIconElement = EnumElementType::Unknown;
    bool UIRarityVisible = false;
    int UIIconRarity = 0;
    int UIIconRank = -1;  // none
    bool UIIconLevelVisible = false;
    int UIIconLevel = -1;
    int64_t UIIconAmount = 0;
    data::MarketplaceGachaModel GachaModel;  // that an item comes from
    bool UIIsColorDiff = false;

    void ShowOn(UIPlacementIcon& icon, bool enableButton) const;

    static CmnItemIconListViewModel CreateForCharacter(std::string iconName, EnumElementType elementType,
                                                       int rarity, int rank, int level, int64_t amount,
                                                       bool isColorDiff);
    static CmnItemIconListViewModel CreateForOrnament(std::string iconName, int rarity, int rank, int level,
                                                      int64_t amount);
    static CmnItemIconListViewModel CreateForItem(std::string iconName, int64_t amount,
                                                  data::MarketplaceGachaModel gachaModel = {});
    static CmnItemIconListViewModel CreateForInventoryExtension(std::string iconName, int64_t amount,
                                                                data::MarketplaceGachaModel gachaModel = {}) {
        return CreateForItem(std::move(iconName), amount, std::move(gachaModel));
    }
};

class UICmnItemIconListCell final : public RZUICollectionViewCell {
public:
    enum class ButtonType { GachaInfo = 0 };

    void SetData(const CmnItemIconListViewModel& model);
    void SetRarity(bool isRarityVisible, std::optional<int> modelRarity, std::optional<int> modelRank);
    void SetIconButtonActive(bool isActive);

    std::function<void(const data::MarketplaceGachaModel& gacha)> OnGachaInfo;

private:
    void BindGachaInfoButton();

    Serialized<UIPlacementIcon> _icon{"icon"};
    Serialized<UIButton> _gachaInfoButton{"gachaInfoButton"};
    data::MarketplaceGachaModel _gacha;
    bool _isBound = false;
};

// A grid of them. An item may have a button that tells of its gacha.
class UICmnItemIconList final
    : public CancellationComponent,
      public Implements<IRZUICollectionViewDataSource, IRZUICollectionViewDelegate> {
public:
    void Setup();  // once, before the data
    void SetData(std::vector<CmnItemIconListViewModel> data);

    std::function<void(int row)> OnSelected;
    std::function<void(const data::MarketplaceGachaModel& gacha)> OnGachaInfo;

    int NumberOfItemsInSection(RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<RZUICollectionViewCell> CellForItemAtIndexPath(RZUICollectionView& collectionView,
                                                       RZUIIndexPath indexPath) override;
    void DidSelectRowAtIndexPath(RZUICollectionView&, RZUIIndexPath indexPath) override;
    void AccessoryButtonTappedForRowWith(RZUICollectionView&, RZUIIndexPath indexPath,
                                         const std::any&) override;

private:
    Serialized<RZUICollectionView> _collectionView{"collectionView"};
    std::vector<CmnItemIconListViewModel> _listData;
};

}  // namespace game::ui
