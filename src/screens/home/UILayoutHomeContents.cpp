#include "screens/home/UILayoutHomeContents.h"

#include <utility>

#include "framework/async/AsyncFlow.h"
#include "framework/core/ScopeEnd.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/widget/Button.h"
#include "screens/home/HomeContracts.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using Category = ui::HomeContentsCategory;
using Delegate = IHomeContentsDelegate;
using ui::TimelineHelper;

static const Template<UILayoutHomeContents> s_homeContents{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_HomeContents"};

Task<Ptr<UILayoutHomeContents>> UILayoutHomeContents::Create(Ptr<SceneObject> parent, Ptr<Delegate> delegate,
                                                             int difficultyLevel) {
    return ui::CreateWidget<UILayoutHomeContents>(s_homeContents.Address(), std::move(parent), {},
                                                  std::move(delegate), difficultyLevel);
}

void UILayoutHomeContents::OnCreated() {
    for (int i = 0; i <= static_cast<int>(Category::QuickDig); ++i)
        _homeContentsLockableList.push_back(New<HomeContentsLockable>(static_cast<Category>(i)));
}

void UILayoutHomeContents::Setup(const Ptr<Delegate>& delegate, int difficultyLevel) {
    BindButtons(delegate, difficultyLevel);
    BindBackKey(delegate);
    for (const auto& button : Group()) button->SetActive(false);
    _collapseDirector->Play();
    SetActiveHomeMission(false);
    UpdateBadges();
}

void UILayoutHomeContents::BindButtons(const Ptr<Delegate>& delegate, int difficultyLevel) {
    const auto tells = [delegate](void (Delegate::*operation)()) {
        return ui::UIButton::Action([delegate, operation] {
            if (delegate) (delegate.Get()->*operation)();
        });
    };
    const std::pair<Ptr<HomeContentsButton>, void (Delegate::*)()> buttons[] = {
        {_informationButton, &Delegate::OnOpenInformation},
        {_presentButton, &Delegate::OnOpenPresent},
        {_missionButton, &Delegate::OnOpenMission},
        {_friendButton, &Delegate::OnOpenFriend},
        {_inviteFriendButton, &Delegate::OnInviteFriend},
        {_tradeButton, &Delegate::OnOpenTrade},
        {_settingButton, &Delegate::OnOpenSetting},
        {_pictureBookCharacterListButton, &Delegate::OnOpenPictureBookCharacterList},
        {_quickDigButton, &Delegate::OnOpenQuickDig},
        {_sevenDayChallengeButton, &Delegate::OnOpenSevenDayMission},
        {_digMileageButton, &Delegate::OnOpenDigMileage},
        {_duelBattleButton, &Delegate::OnOpenDuelBattle},
        {_engagementButton, &Delegate::OnOpenEngagement}};
    for (const auto& [button, operation] : buttons) {
        if (button) button->Setup(tells(operation));
    }
    _openCloseButton->Setup({this, [this] { ToggleGroup(); }});
    _worldMapAreaListButton->Setup(tells(&Delegate::OnOpenWorldMapAreaList), difficultyLevel);
    if (_raidDiscoveryButton) _raidDiscoveryButton->Setup(tells(&Delegate::OnOpenRaidDiscovery));
    SetRaidDiscovered(false);
    _limitedItemButtonlist->Setup([delegate](const std::string& productId) {
        if (delegate) delegate->OnLimitedItem(productId);
    });
    _collectButton->SetButtonEvent(tells(&Delegate::OnCollectMissionReward));
    _challengeButton->SetButtonEvent(tells(&Delegate::OnChallengeMission));
    _iconBtn->SetButtonEvent(tells(&Delegate::OnCellIconClick));
}

// Nothing on the screen stands for it. An open menu is folded first.
void UILayoutHomeContents::BindBackKey(const Ptr<Delegate>& delegate) {
    const auto key = SceneObject::Create("homeContentsBackKey", GetSceneObject())->AddComponent<Button>();
    ui::GameUIManager::GetInstance()->SetEventWithCancel(
        key, [](std::function<void()>) { return Subscription(); },
        {this,
         [this, delegate] {
             if (_isExpand) return ToggleGroup();
             if (delegate) delegate->OnBackKey();
         }},
        "onBackHomeContentsBackKey");
}

std::vector<Ptr<ui::IHomeContentsLockable>> UILayoutHomeContents::HomeContentsLockableList() const {
    return {_homeContentsLockableList.begin(), _homeContentsLockableList.end()};
}

// The five that fold away

std::array<Ptr<HomeContentsButton>, 5> UILayoutHomeContents::Group() const {
    return {_informationButton, _presentButton, _friendButton, _tradeButton, _settingButton};
}

void UILayoutHomeContents::ToggleGroup() {
    if (TimelineHelper::IsPlayingTimeline(_collapseDirector) ||
        TimelineHelper::IsPlayingTimeline(_expandDirector))
        return;
    _isExpand = !_isExpand;
    _isToggling = true;
    for (const auto& button : Group()) {
        if (_isExpand) button->SetActive(true);
        button->UIButton()->SetEnable(false);
    }
    (_isExpand ? _expandDirector : _collapseDirector)->Play();
    UpdateBadges();
}

void UILayoutHomeContents::EndToggle() {
    if (!_isToggling || TimelineHelper::IsPlayingTimeline(_isExpand ? _expandDirector : _collapseDirector))
        return;
    _isToggling = false;
    for (const auto& button : Group()) {
        button->UIButton()->SetEnable(_isExpand);
        button->SetActive(_isExpand);
    }
}

// Badges

void UILayoutHomeContents::SetBadgeActive(Badge badge, bool isActive) {
    if (std::exchange(_badges[static_cast<size_t>(badge)], isActive) != isActive) UpdateBadges();
}

void UILayoutHomeContents::UpdateBadges() {
    const auto wants = [this](Badge badge) { return _badges[static_cast<size_t>(badge)]; };
    bool isAnyHidden = false;
    for (size_t i = 0; i < Group().size(); ++i) {
        Group()[i]->SetBadge(_badges[i] && _isExpand);
        isAnyHidden |= _badges[i] && !_isExpand;
    }
    _openCloseButton->SetBadge(isAnyHidden);
    _missionButton->SetBadge(wants(Badge::Mission));
    _sevenDayChallengeButton->SetBadge(wants(Badge::SevenDayMission));
    _pictureBookCharacterListButton->SetBadge(wants(Badge::PictureBookCharacterList));
    _engagementButton->SetBadge(wants(Badge::Engagement));
    if (_quickDigButton) _quickDigButton->SetBadge(wants(Badge::QuickDig));
    _inviteFriendButton->SetBadge(wants(Badge::InviteFriend));
}

// What the tutorial allows

void UILayoutHomeContents::OnUpdate() {
    EndToggle();
    ApplyLocks();
}

bool UILayoutHomeContents::IsLocked(Category category) const {
    return _homeContentsLockableList[static_cast<size_t>(category)]->IsLock();
}

void UILayoutHomeContents::ApplyLocks() {
    const auto isOpen = [this](Category category) { return !IsLocked(category); };
    _informationButton->SetLock(IsLocked(Category::Information));
    _presentButton->SetLock(IsLocked(Category::Present));
    _friendButton->SetLock(IsLocked(Category::Friend));
    _tradeButton->SetLock(IsLocked(Category::Trade));
    _settingButton->SetLock(IsLocked(Category::Setting));
    _contentsRoot->SetActive(isOpen(Category::Information) || isOpen(Category::Present) ||
                             isOpen(Category::Friend) || isOpen(Category::Trade) ||
                             isOpen(Category::Setting));

    _missionButton->SetActive(isOpen(Category::Mission));
    _sevenDayChallengeButton->SetLock(IsLocked(Category::SevenDayMission));
    _inviteFriendButton->SetActive(isOpen(Category::InviteFriend));
    _worldMapAreaListButton->SetActive(isOpen(Category::WorldMapAreaList));
    _limitedItemButtonlist->GetSceneObject()->SetActive(isOpen(Category::ShopLimitedItem));
    _pictureBookCharacterListButton->SetActive(isOpen(Category::PictureBook));
    _duelBattleButton->SetActive(isOpen(Category::DuelBattle));
    if (_quickDigButton) _quickDigButton->SetActive(isOpen(Category::QuickDig));
    _digMileageButton->SetActive(_isDigMileageVisible && isOpen(Category::DigMileage));
    _engagementButton->SetActive(_engagementActiveSetting && isOpen(Category::Engagement));
}

// A lesson or a notice may hold off taps.
void UILayoutHomeContents::SetButtonEnableAll(bool enable) {
    const Ptr<HomeContentsButton> buttons[] = {
        _informationButton, _presentButton,    _missionButton,    _sevenDayChallengeButton,
        _friendButton,      _tradeButton,      _settingButton,    _digMileageButton,
        _quickDigButton,    _duelBattleButton, _engagementButton, _pictureBookCharacterListButton};
    for (const auto& button : buttons) {
        if (button) button->UIButton()->SetEnable(enable);
    }
    _missionCollectionCell->SetButtonEnableAll(enable);
    _limitedItemButtonlist->SetButtonEnableAll(enable);
}
void UILayoutHomeContents::SetEnableHomeContentsButton(bool enable) {
    _openCloseButton->UIButton()->SetEnable(enable);
    _worldMapAreaListButton->UIButton()->SetEnable(enable);
    SetButtonEnableAll(enable);
}

// Offers for a time

void UILayoutHomeContents::SetEngagementButton(bool isVisible, std::string_view remainingTime) {
    _engagementActiveSetting = isVisible;
    _engagementButton->SetRemainingTimeText(remainingTime);
}
void UILayoutHomeContents::SetSevenDayChallenge(bool isVisible, std::string_view deadline,
                                                std::string iconButtonAssetKey) {
    _sevenDayChallengeButton->SetDeadlineText(deadline);
    _sevenDayChallengeButton->SetActive(isVisible);
    AsyncFlow::Run(_sevenDayChallengeButton->SetButtonImage(std::move(iconButtonAssetKey)));
}
void UILayoutHomeContents::SetupDuelBattleButton(EnumElementType elementType) {
    AsyncFlow::Run(_duelBattleButton->SetElements(elementType));
}
void UILayoutHomeContents::SetRaidDiscovered(bool isDiscovered) {
    if (!_raidDiscoveryButton) return;
    _raidDiscoveryButton->SetLock(!isDiscovered);
    _raidDiscoveryButton->SetButtonActive(isDiscovered);
}

Task<> UILayoutHomeContents::PlayLimitedItems(Ptr<Timeline> director) {
    if (_limitedItemButtonsAnimationState) co_return;
    _limitedItemButtonsAnimationState = true;
    const ScopeEnd ended([this] { _limitedItemButtonsAnimationState = false; });
    co_await TimelineHelper::PlayTimeline(director, GetCancellationToken());
}

// The guide mission

void UILayoutHomeContents::SetMissionData(UIPartsGuideMissionItem::Mission mission) {
    SetActiveHomeMission(mission != nullptr);
    if (!mission) return;
    _missionCollectionCell->SetData(std::move(mission));
    ShowGuideMission(false);
}

static void PlayFrom(const Ptr<Timeline>& director, bool isAtItsEnd) {
    director->Play();
    if (isAtItsEnd) director->SetTime(director->Duration());
}
void UILayoutHomeContents::ShowGuideMission(bool immediate) {
    _isMissionShown = true;
    PlayFrom(_missionAppearDirector, immediate);
}
Task<> UILayoutHomeContents::HideGuideMission(bool immediate, CancellationToken cancellationToken) {
    _isMissionShown = false;
    if (!immediate)
        co_await TimelineHelper::PlayTimeline(_missionDisappearDirector, std::move(cancellationToken));
    // An unseen one would take touches from the map.
    if (IsAlive() && !_isMissionShown) SetActiveHomeMission(false);
}

// Coming and going

bool UILayoutHomeContents::IsVisible() const {
    return _isShow.value_or(true) && GetSceneObject()->IsActiveInHierarchy();
}

void UILayoutHomeContents::SetShown(bool isShown, bool immediate) {
    const Ptr<Timeline> director = isShown ? _showDirector : _hideDirector;
    if (_isShow == isShown || !director) return;
    _isShow = isShown;
    GetComponent<CanvasGroup>()->SetBlocksTouches(isShown);
    PlayFrom(director, immediate);
}

Task<> UILayoutHomeContents::ShowFromTitle() {
    const auto token = GetCancellationToken();
    co_await TimelineHelper::PlayTimeline(_appearTimeline, token);
    if (token.IsCancellationRequested()) co_return;  // the player has left already
    _isShow = true;
    GetComponent<CanvasGroup>()->SetBlocksTouches(true);
}

}  // namespace game::screens
