#pragma once

#include "framework/async/AsyncFlow.h"
#include "screens/friends/LogAdventureViewModels.h"
#include "ui/lists/RZUIAutoLoadCollectionView.h"

namespace platform {
class Animator;
class Label;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIElement;
class UIPlacementIcon;
class UIStatusDungeon;
class UIStatusRankDungeon;
struct ICmnBtnBackUIPresenter;
}  // namespace game::ui

// The list of the adventure log.
namespace game::screens {

struct LogAdventureShareButtonArgument {
    std::string FriendUserId;  // whose log it is
    std::string ShareableFriendId;
    std::string ShareableId;
    std::string UserDungeonId;
    bool IsRemember = false;  // the player has received it before
    std::string ActionLogId;
};
using LogAdventureShareAction = std::function<void(const LogAdventureShareButtonArgument&)>;

class UIPartsLogAdventureDate final : public Component {
public:
    void SetDate(std::string text);

private:
    Serialized<Label> _dateText{"dateText"};
};

class UIPartsLogAdventure final : public Component {
public:
    void SetMessage(std::string text);
    void SetIcon(LogAdventureIconType type);

private:
    Serialized<Label> _messageText{"messageText"};
    Serialized<SceneObject> _loginAndDungeonClearIcon{"loginAndDungeonClearIcon"};
    Serialized<SceneObject> _discoveryAreaIcon{"discoveryAreaIcon"}, _friendShipIcon{"friendShipIcon"};
};

// Who has reached the highest rank.
class UIPartsLogAdventureIcon final : public Component {
public:
    void Show(const LogAdventureVignetteViewModel& vignette);

private:
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<ui::UIStatusDungeon> _statusDungeon{"statusDungeon"};
};

// A quest that may be brought onto the map.
class UIPartsLogAdventureShare final : public ui::RZUICollectionViewCell {
public:
    void SetData();
    void Show(const LogAdventureViewModel& viewModel);

    std::function<void()> OnShareButton;

private:
    void SetVignetteIcon(const LogAdventureVignetteViewModel& vignette);
    void SetShareIconType(LogAdventureShareIconType type);

    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<ui::UIStatusRankDungeon> _rankDungeon{"rankDungeon"};
    Serialized<ui::UIElement> _element{"element"};
    Serialized<ui::UIButton> _shareButton{"shareButton"};
    Serialized<Label> _name{"name"}, _questCategory{"questCategory"};
    Serialized<SceneObject> _clearIcon{"clearIcon"}, _sharedIcon{"sharedIcon"};
    Serialized<SceneObject> _outOfPeriodIcon{"outOfPeriodIcon"};
    Serialized<SceneObject> _iconRoot{"iconRoot"}, _iconTapGuard{"iconTapGuard"};
};

// Has a part for each kind of line, and shows one.
class UIPartsLogAdventureCell final : public ui::RZUICollectionViewCell {
public:
    void Show(const LogAdventureViewModel& viewModel, LogAdventureShareAction onShareButton);

private:
    Serialized<UIPartsLogAdventureDate> _date{"date", Optional};
    Serialized<UIPartsLogAdventure> _message{"message", Optional};
    Serialized<UIPartsLogAdventureShare> _reward{"reward", Optional};
    Serialized<UIPartsLogAdventureIcon> _achieve{"achieve", Optional};
};

class UIPartsLogAdventureList final
    : public CancellationComponent,
      public Implements<ui::IRZUICollectionViewDataSource, ui::IRZUICollectionViewDelegate> {
public:
    using Models = std::vector<LogAdventureViewModel>;

    void Init(Ptr<ui::IRZAutoLoadCollectionPager> pager);
    void SetViewModel(Models viewModels);
    void AddRange(Models viewModels);  // the pager then shows them
    void UpdateActionLogViewModel(const std::string& actionLogId, SharedButtonStatusType status);
    void Dispose();

    LogAdventureShareAction OnShareButton;

    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_viewModels.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override;

private:
    Serialized<ui::RZUIAutoLoadCollectionView> _collectionView{"collectionView"};
    Models _viewModels;
};

class UILayoutLogAdventure final : public CancellationComponent {
public:
    static Task<Ptr<UILayoutLogAdventure>> Create(Ptr<ui::IRZAutoLoadCollectionPager> pager,
                                                  Ptr<SceneObject> parent);

    void SetTitle(std::string title);
    void SetViewModel(UIPartsLogAdventureList::Models models) { _list->SetViewModel(std::move(models)); }
    void AddViewModel(UIPartsLogAdventureList::Models models) { _list->AddRange(std::move(models)); }
    void UpdateActionLogViewModel(const std::string& actionLogId, SharedButtonStatusType status) {
        _list->UpdateActionLogViewModel(actionLogId, status);
    }
    void EnableLoading(bool enable);
    void Show();  // the way back is open when all of it is seen
    void Hide(std::function<void()> end);
    void Dispose();

    std::function<void()> OnBack;
    LogAdventureShareAction OnShareButton;

private:
    static constexpr const char* c_cancelId = "UILayoutLogAdventure";

    Task<> Init(Ptr<ui::IRZAutoLoadCollectionPager> pager, Ptr<SceneObject> parent);

    Serialized<Animator> _animator{"animator"};
    Serialized<Label> _title{"title"};
    Serialized<UIPartsLogAdventureList> _list{"list"};
    Serialized<SceneObject> _loadingIcon{"loadingIcon"};
    AsyncFlow::CancellableTaskTokenSource _cancellation;
    Ptr<ui::ICmnBtnBackUIPresenter> _backButton;
};

}  // namespace game::screens
