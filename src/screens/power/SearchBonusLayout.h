/*
 * Declares the view side of the explorer's power page. Its owner creates it, assigns the
 * callbacks, and pushes a view model whenever the data changes; the layout itself decides nothing
 * about rewards or purchases. It also gives access to the reward list and the collect button.
 */
#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "screens/power/SearchBonusTrack.h"

namespace game::ui {
class UIButton;
}

namespace game::screens {

class PowerUpEffectUI;

// The page of the explorer's power.
class UILayoutSearchBonus final : public CancellationComponent {
public:
    // The task can yield an empty pointer, namely when the widget couldn't be created.
    static Task<Ptr<UILayoutSearchBonus>> Create(Ptr<SceneObject> parent);

    void SetSearchBonusViewModel(const UISearchBonusViewModel& viewModel, bool isRebuild);
    // Inactive means greyed out and untappable, not hidden; the text is set either way.
    void SetPurchaseButtonActive(bool isActive, const std::string& text);
    void SetPictureBookButtonBadge(bool isActive) { _pictureBookButtonBadge->SetActive(isActive); }
    // The button is there as long as the handle.
    [[nodiscard]] AutoReleaseHandle StartSkipButton(std::function<void()> action);
    Task<> StartBuffUpEffect(int beforeValue, int afterValue, CancellationToken token);
    Ptr<UISearchBonusCollectionList> Track() const { return _searchBonusCollectionList; }
    Ptr<ui::UIButton> CollectButton() const { return _collectAllButton; }

    // Can be assigned or replaced at any time after Create, because each tap reads the current
    // one. Empty ones are skipped. The purchase callback serves both the page's own button and the
    // list.
    std::function<void()> OnCollectAll, OnPurchase, OnInfo, OnPictureBook, OnDetail;
    // Borrows its type from the list's event, so the two signatures can't drift apart.
    decltype(SearchBonusCellEvents::OnRewardIconSelect) OnCellIconClick;

private:
    void Setup();
    // One flag drives the glow, the badge, the taps and the greying, so they can't contradict each
    // other.
    void SetCollectionButton(bool canReceive);

    Serialized<UISearchBonusCollectionList> _searchBonusCollectionList{"searchBonusCollectionList"};
    Serialized<ui::UIButton> _purchaseButton{"purchaseButton"}, _collectAllButton{"collectAllButton"};
    Serialized<ui::UIButton> _infoBtn{"infoBtn"}, _pictureBookButton{"pictureBookButton"};
    Serialized<ui::UIButton> _detailButton{"detailButton"}, _skipTapButton{"skipTapButton"};
    Serialized<SceneObject> _collectAllButtonBadge{"collectAllButtonBadge"};
    Serialized<SceneObject> _pictureBookButtonBadge{"pictureBookButtonBadge"};
    Serialized<SceneObject> _receivableEffect{"receivableEffect"};
    Serialized<Label> _searchRankBonusDescription{"searchRankBonusDescription"};
    Serialized<Label> _goldPassDescription{"goldPassDescription"},
        _goldPassPurchaseText{"goldPassPurchaseText"};
    Serialized<PowerUpEffectUI> _powerUpEffectUI{"powerUpEffectUI"};
};

}  // namespace game::screens
