/*
 * Declares the card through which a screen shows a player, behind the presenter interface that it
 * implements. The screen gives it handlers and data and never touches the widgets, which are
 * private serialized fields. The handlers are kept as plain functions and read at the moment of a
 * tap, so they may be set before or after the card is shown. Apart from the widgets the card holds
 * little state: whether it should be visible, the entrance that is running, the back button and
 * the photo's texture.
 */
#pragma once

#include "data/view/PlayerPanel.h"
#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/draw/Texture.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Label;
class RawImage;
}  // namespace platform
namespace game::assets {
struct IBannerSource;
}
namespace game::ui {
class CommonBannerLoader;
class UIButton;
class UIPartsRankIcon;
class UIPartsSeaDangerLevelIcon;
class UIStatusBar;
struct ICmnBtnBackUIPresenter;
}  // namespace game::ui

namespace game::screens {

// The card of a player: his name and progress, a picture of his last dungeon, and a photo of his team.
class UILayoutUserStatus final : public CancellationComponent,
                                 public Implements<data::IUserStatusUIPresenter> {
public:
    // The way to get a finished card: Setup is private and runs in here.
    static Task<Ptr<UILayoutUserStatus>> Create(Ptr<SceneObject> parent,
                                                Ptr<assets::IBannerSource> bannerSource, bool createBackUI,
                                                CancellationToken token);

    // The target for the team's photo. It is made in Setup and stays the same texture, so it can
    // be asked for as soon as Create has returned.
    Ptr<platform::RenderTexture> RenderTexture() const override { return _UIRTInstance; }
    // These setters replace the earlier handler; an empty function makes the button do nothing.
    void SetOnBack(std::function<void()> action) override { _onBack = std::move(action); }
    void SetOnChangeFavorite(std::function<void()> action) override { _onChangeFavorite = std::move(action); }
    void SetOnHistory(std::function<void()> action) override { _onHistory = std::move(action); }
    // Serves both battle buttons.
    void SetOnFriendBattle(std::function<void()> action) override { _onFriendBattle = std::move(action); }
    void SetOnShare(std::function<void()> action) override { _onShare = std::move(action); }
    void SetOnFriendshipDetail(std::function<void()> action) override {
        _onFriendshipDetail = std::move(action);
    }
    void SetOnFriendRequest(std::function<void()> action) override { _onFriendRequest = std::move(action); }

    // Comes before the other data, as it alone chooses the parts that fit the category.
    void SetPreData(const Model& model) override;
    void SetLoadedData(const Model& model) override;
    void SetPictureProgressData(int characterCount, int ornamentCount) override;
    // An empty path shows the default texture; a null default then turns the banner off.
    void SetBanner(const std::string& commonBannerPath, Ptr<platform::Texture> defaultBannerTexture) override;
    void SetFriendshipData(int friendshipRank, float friendshipExpRate) override;
    void SetUserDifficultyLevel(int difficultyLevel) override;
    void SetPvpRankingIcon(int enumRankIconType) override;
    void SetDioramaPhotoActive(bool isActive) override;
    void SetFriendRequestButtonText(const std::string& buttonName) override;
    void SetFriendRequestButtonActive(bool isActive) override;
    void SetChangeFavoriteButtonInteractable(bool interactable) override;

    // From the side, as a page beside a list has it.
    void Show(bool side, std::function<void()> end) override;
    // The end callback is also called when the card was already inactive, so a caller may wait for
    // it.
    void Hide(bool side, std::function<void()> end) override;
    Ptr<platform::Transform> GetTransform() const override;
    void Dispose() override;

private:
    // One id for adding and for removing the back button's event; the two must match.
    static constexpr const char* c_cancelId = "UserStatus";
    using Action = std::function<void()>;

    Task<> Setup(bool createBackUI, Ptr<assets::IBannerSource> bannerSource);
    Task<> PlayState(int32_t state, CancellationToken token);  // until it has played
    // Takes the member itself, so that the handler is read at each tap.
    void Bind(const Ptr<ui::UIButton>& button, Action UILayoutUserStatus::*action);

    Serialized<Label> _playerName{"playerName"};
    Serialized<Label> _characterNum{"characterNum"}, _ornamentNum{"ornamentNum"};
    Serialized<Label> _startCount{"startCount"}, _friendshipRank{"friendshipRank"};
    Serialized<RawImage> _dioramaPhoto{"dioramaPhoto"}, _defaultBanner{"defaultBanner"};
    // Optional, so it is checked for null before each use; the rank icon below is treated the same
    // way.
    Serialized<ui::CommonBannerLoader> _commonBannerLoader{"commonBannerLoader", Optional};
    Serialized<SceneObject> _playerRoot{"playerRoot"}, _friendRoot{"friendRoot"}, _otherRoot{"otherRoot"};
    Serialized<ui::UIButton> _changeFavoriteButton{"changeFavoriteButton"}, _historyButton{"historyButton"};
    Serialized<ui::UIButton> _battleButton{"battleButton"}, _otherBattleButton{"otherBattleButton"};
    Serialized<ui::UIButton> _shareButton{"shareButton"}, _friendRequestButton{"friendRequestButton"};
    Serialized<ui::UIButton> _friendshipRankDetailButton{"friendshipRankDetailButton"};
    Serialized<SceneObject> _logPhoto{"logPhoto"}, _pictureBookArea{"pictureBookArea"};
    Serialized<ui::UIStatusBar> _friendshipGauge{"friendshipGauge"};
    Serialized<ui::UIPartsSeaDangerLevelIcon> _seaDangerLevelIcon{"seaDangerLevelIcon"};
    Serialized<ui::UIPartsRankIcon> _rankIcon{"rankIcon", Optional};

    // Any of these may be empty; they are checked before they are called.
    Action _onBack, _onChangeFavorite, _onHistory, _onFriendBattle, _onShare, _onFriendshipDetail,
        _onFriendRequest;
    // Covers the entrance only. The exit is not cancelled through it, and looks at _isShown
    // instead.
    AsyncFlow::CancellableTaskTokenSource _showing;
    // What was asked for last, not whether the animation has finished.
    bool _isShown = false;
    // Null when Create was told to make none, and after Dispose.
    Ptr<ui::ICmnBtnBackUIPresenter> _backUI;
    Ref<platform::RenderTexture> _UIRTInstance;
};

}  // namespace game::screens
