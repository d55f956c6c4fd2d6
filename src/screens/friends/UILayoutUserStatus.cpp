/*
 * Builds the card of a player from its template, fills it and moves it in and out. Create makes
 * the widget and waits for Setup, which binds the buttons and makes the render texture, so a
 * caller gets a card that is ready to use but still hidden. Data comes in two steps: SetPreData
 * chooses the layout from what is known at once, and the other setters fill in what has been
 * loaded. Show and Hide may overlap; _isShown holds which of them was asked for last, and _showing
 * lets Hide stop an entrance that is still running.
 */
#include "screens/friends/UILayoutUserStatus.h"

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/layouts/RankGauge.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/InOutAnimation.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/UIStatusLevel.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::UIUtility;

static const Template<UILayoutUserStatus> s_userStatus{
    "Prefabs/UI/OutGame/PlayerFriend/UI_Layout_PlayerFriend"};

// Gives null when the widget could not be made, so the caller has to check.
Task<Ptr<UILayoutUserStatus>> UILayoutUserStatus::Create(Ptr<SceneObject> parent,
                                                         Ptr<assets::IBannerSource> bannerSource,
                                                         bool createBackUI, CancellationToken token) {
    const auto layout = co_await ui::CreateWidget<UILayoutUserStatus>(s_userStatus.Address(), parent, token);
    if (layout) co_await layout->Setup(createBackUI, bannerSource);
    co_return layout;
}

// Stores which member to call, not the function it holds now. Handlers can therefore be set or
// replaced after Setup without binding again, and a tap while the member is empty does nothing.
void UILayoutUserStatus::Bind(const Ptr<ui::UIButton>& button, Action UILayoutUserStatus::*action) {
    button->SetButtonEvent({this, [this, action] {
                                if (this->*action) (this->*action)();
                            }});
}

Task<> UILayoutUserStatus::Setup(bool createBackUI, Ptr<assets::IBannerSource> bannerSource) {
    Bind(_changeFavoriteButton, &UILayoutUserStatus::_onChangeFavorite);
    Bind(_historyButton, &UILayoutUserStatus::_onHistory);
    Bind(_battleButton, &UILayoutUserStatus::_onFriendBattle);
    // The second battle button shares the handler of the first.
    Bind(_otherBattleButton, &UILayoutUserStatus::_onFriendBattle);
    Bind(_shareButton, &UILayoutUserStatus::_onShare);
    Bind(_friendshipRankDetailButton, &UILayoutUserStatus::_onFriendshipDetail);
    Bind(_friendRequestButton, &UILayoutUserStatus::_onFriendRequest);
    // Hidden before the first wait below, so that an unfilled card is not seen while the back
    // button is being made.
    GetSceneObject()->SetActive(false);
    if (createBackUI) _backUI = co_await ui::UILayoutCmnBtnBack::Create(GetSceneObject());

    // The texture takes the size the photo has now, with fractions cut off: 320.7 becomes 320. It
    // isn't made again if the rectangle changes later.
    const auto size = RectangleOf(*_dioramaPhoto)->Size();
    _UIRTInstance = New<platform::RenderTexture>(static_cast<int>(size.x), static_cast<int>(size.y));
    _dioramaPhoto->SetTexture(_UIRTInstance);
    if (_commonBannerLoader) _commonBannerLoader->Inject(std::move(bannerSource));
}

// ---- what it shows

void UILayoutUserStatus::SetPreData(const Model& model) {
    _playerName->SetText(model.Name);
    SetPvpRankingIcon(model.RankIconType);
    // The category turns on exactly one of the three roots, each holding the parts for that kind
    // of user.
    _playerRoot->SetActive(model.Category == UserCategory::Player);
    _friendRoot->SetActive(model.Category == UserCategory::Friend);
    _otherRoot->SetActive(model.Category == UserCategory::GeneralUser);
    // Only the player's own count is known beforehand. The others show a dash until SetLoadedData
    // brings the number.
    _startCount->SetText(model.Category == UserCategory::Player ? UIUtility::NumToString(model.StarCount)
                                                                : "-");
    _pictureBookArea->SetActive(true);
    _logPhoto->SetActive(model.Category != UserCategory::GeneralUser);
    // A friend's picture book labels are left as they are. For the other two categories they are
    // turned off until SetPictureProgressData has numbers.
    if (model.Category == UserCategory::Friend) return;
    _characterNum->SetEnabled(false);
    _ornamentNum->SetEnabled(false);
}
// Leaves the category's roots alone, so SetPreData has to come first.
void UILayoutUserStatus::SetLoadedData(const Model& model) {
    _playerName->SetText(model.Name);
    _startCount->SetText(UIUtility::NumToString(model.StarCount));
    SetPvpRankingIcon(model.RankIconType);
}
void UILayoutUserStatus::SetPictureProgressData(int characterCount, int ornamentCount) {
    // SetPreData may have turned the labels off, so they are turned on again before the text is
    // set.
    _characterNum->SetEnabled(true);
    _ornamentNum->SetEnabled(true);
    _characterNum->SetText(
        Localization::Get("cmn_mes_character_unit", UIUtility::NumToString(characterCount)));
    _ornamentNum->SetText(Localization::Get("cmn_mes_ornament_unit", UIUtility::NumToString(ornamentCount)));
}
void UILayoutUserStatus::SetBanner(const std::string& commonBannerPath,
                                   Ptr<platform::Texture> defaultBannerTexture) {
    // An empty path means that there is no screenshot, and the default is shown at once, or the
    // image is turned off if there is no default either.
    if (commonBannerPath.empty()) {
        // Has to be asked before the next line moves the texture away.
        _defaultBanner->SetEnabled(static_cast<bool>(defaultBannerTexture));
        _defaultBanner->SetTexture(std::move(defaultBannerTexture));
    } else if (_commonBannerLoader) {
        // The loader may answer after the card is gone, so the callback checks the card first. It
        // keeps its own hold on the default texture.
        _commonBannerLoader->LoadDungeonScreenshotFromServer(
            commonBannerPath, nullptr, [self = Ptr<UILayoutUserStatus>(this), defaultBannerTexture] {
                if (self) self->_defaultBanner->SetTexture(defaultBannerTexture);
            });
    }
}
void UILayoutUserStatus::SetFriendshipData(int friendshipRank, float friendshipExpRate) {
    _friendshipRank->SetText(UIUtility::NumToString(friendshipRank));
    _friendshipGauge->Setup(friendshipExpRate);
}
void UILayoutUserStatus::SetUserDifficultyLevel(int difficultyLevel) {
    _seaDangerLevelIcon->SetDifficultyLevelIcon(difficultyLevel, true);
}
void UILayoutUserStatus::SetPvpRankingIcon(int enumRankIconType) {
    // The number is cast without a range check, so callers must pass a value of EnumRankIconType.
    if (_rankIcon) _rankIcon->SetIcon(static_cast<ui::EnumRankIconType>(enumRankIconType));
}
void UILayoutUserStatus::SetDioramaPhotoActive(bool isActive) {
    _dioramaPhoto->GetSceneObject()->SetActive(isActive);
}
void UILayoutUserStatus::SetFriendRequestButtonText(const std::string& buttonName) {
    _friendRequestButton->SetText(buttonName);
}
void UILayoutUserStatus::SetFriendRequestButtonActive(bool isActive) {
    _friendRequestButton->GetSceneObject()->SetActive(isActive);
}
void UILayoutUserStatus::SetChangeFavoriteButtonInteractable(bool interactable) {
    // Taps and look are set together, so a button that can't be pressed also looks gray.
    _changeFavoriteButton->SetInteractable(interactable);
    _changeFavoriteButton->SetGrayOut(!interactable);
}

// ---- how it comes and goes

Task<> UILayoutUserStatus::PlayState(int32_t state, CancellationToken token) {
    const auto animator = GetSceneObject()->GetComponent<Animator>();
    animator->Play(state);
    return ui::InOutAnimation::WaitForEnd(animator, state, std::move(token));
}

void UILayoutUserStatus::Show(bool side, std::function<void()> end) {
    // Set before anything else, because a Hide that is still playing reads it at its end to decide
    // whether to turn the card off.
    _isShown = true;
    // The object must be active before its animator is asked to play.
    GetSceneObject()->SetActive(true);
    const auto show = [self = Ptr<UILayoutUserStatus>(this), side, end](CancellationToken token) -> Task<> {
        co_await self->PlayState(NameHash(side ? "FriendRecordIn" : "In"), token);
        // The way back is connected only after the entrance has played, so it can't close a card
        // that is still coming in. The handler is looked up at the tap, as in Bind.
        if (self->_backUI) {
            self->_backUI->SetButtonEvent({self.Get(),
                                           [self] {
                                               if (self->_onBack) self->_onBack();
                                           }},
                                          c_cancelId);
        }
        if (end) end();
    };
    // Runs under _showing, so that Hide can cancel it.
    AsyncFlow::CancellableTaskRun(_showing, show, GetCancellationToken());
    ui::PlaySystemSe("sys_paper_01");
    if (_backUI) _backUI->Show();
}
void UILayoutUserStatus::Hide(bool side, std::function<void()> end) {
    _isShown = false;
    _showing.Cancel();  // or the way back would open on a hidden card
    if (_backUI) {
        // Must use the id that Show registered with, or the old handler would stay.
        _backUI->RemoveButtonEvent(c_cancelId);
        _backUI->Hide();
    }
    AsyncFlow::Run([self = Ptr<UILayoutUserStatus>(this), side, end]() -> Task<> {
        if (self->GetSceneObject()->IsActiveInHierarchy())  // a hidden one has nothing to play
            co_await self->PlayState(NameHash(side ? "FriendRecordOut" : "Out"),
                                     self->GetCancellationToken());
        // If Show is called while the exit plays, _isShown is true again by now and the card stays
        // active. The end callback is called either way.
        if (!self->_isShown) self->GetSceneObject()->SetActive(false);  // it may have come back meanwhile
        if (end) end();
    });
}
Ptr<platform::Transform> UILayoutUserStatus::GetTransform() const { return GetSceneObject()->GetTransform(); }
// The back button is disposed before the card's scene object, under which it was made. Its pointer
// is cleared so that nothing uses it afterwards.
void UILayoutUserStatus::Dispose() {
    if (_backUI) {
        _backUI->RemoveButtonEvent(c_cancelId);
        _backUI->Dispose();
        _backUI = nullptr;
    }
    Destroy(GetSceneObject());
}

}  // namespace game::screens
