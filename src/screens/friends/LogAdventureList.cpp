#include "screens/friends/LogAdventureList.h"

#include <algorithm>

#include "data/view/StatusModels.h"
#include "platform/animation/Animator.h"
#include "platform/log/Log.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/InOutAnimation.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/UIStatus.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using PartsType = LogAdventureDef::PartsType;

static const ComponentType<UIPartsLogAdventureDate> s_date;
static const ComponentType<UIPartsLogAdventure> s_message;
static const ComponentType<UIPartsLogAdventureIcon> s_achieve;
static const ComponentType<UIPartsLogAdventureShare> s_reward;
static const ComponentType<UIPartsLogAdventureList> s_list;
static const Template<UIPartsLogAdventureCell> s_cell{"Prefabs/UI/OutGame/Logbook/UI_Parts_LogAdventure"};
static const Template<UILayoutLogAdventure> s_layout{"Prefabs/UI/OutGame/Logbook/UI_Layout_LogAdventure"};

// ---- parts of a line

void UIPartsLogAdventureDate::SetDate(std::string text) { _dateText->SetText(std::move(text)); }

void UIPartsLogAdventure::SetMessage(std::string text) { _messageText->SetText(std::move(text)); }
void UIPartsLogAdventure::SetIcon(LogAdventureIconType type) {
    _loginAndDungeonClearIcon->SetActive(type == LogAdventureIconType::LoginAndDungeonClear);
    _discoveryAreaIcon->SetActive(type == LogAdventureIconType::DiscoveryArea);
    _friendShipIcon->SetActive(type == LogAdventureIconType::Friendship);
}

void UIPartsLogAdventureIcon::Show(const LogAdventureVignetteViewModel& vignette) {
    data::UIStatusModel status;
    status.Rarity = vignette.Rare;
    status.Rank = vignette.Rank;
    status.Name = vignette.Name;
    _statusDungeon->Setup(std::move(status));

    _icon->Setup(false, false);
    _icon->SetIconByMaster(vignette.GetDioramaPlacementType(), vignette.UniqueId);
    _icon->SetRank(vignette.Rank);
    _icon->SetElementColor(vignette.ElementType, true);
}

void UIPartsLogAdventureShare::SetData() {
    Setup();
    _shareButton->SetButtonEvent({this, [this] {
                                      if (OnShareButton) OnShareButton();
                                  }});
}
void UIPartsLogAdventureShare::Show(const LogAdventureViewModel& viewModel) {
    if (const auto& area = viewModel.Area) {
        _rankDungeon->Setup(area->Rank);
        _element->Set(area->ElementType);
        _questCategory->SetText(area->QuestCategoryName);
        _name->SetText(viewModel.GetMessage());
        _shareButton->GetSceneObject()->SetActive(viewModel.IsShareButtonVisible());
        _shareButton->SetInteractable(!viewModel.IsShareButtonGray());
        _shareButton->SetGrayOut(viewModel.IsShareButtonGray());
        SetShareIconType(viewModel.GetShareIconType());
    }
    if (viewModel.Vignette) SetVignetteIcon(*viewModel.Vignette);
}
void UIPartsLogAdventureShare::SetVignetteIcon(const LogAdventureVignetteViewModel& vignette) {
    const bool isCoin = vignette.IsCoinReward() && !vignette.HasUniqueId();
    _icon->Setup(false, false);
    if (isCoin) {
        _icon->SetIconFast("Image/ItemIcon/Item_02_000000[Item_02_000000]", false);
    } else {
        _icon->SetIconByMaster(vignette.GetDioramaPlacementType(), vignette.UniqueId);
    }
    _icon->SetElementColor(isCoin ? data::EnumElementType::Unknown : vignette.ElementType, true);
    _icon->SetRank(isCoin ? 1 : vignette.Rank);
    _icon->SetDifficultyLevel(vignette.DifficultyLevel);
}
void UIPartsLogAdventureShare::SetShareIconType(LogAdventureShareIconType type) {
    _clearIcon->SetActive(type == LogAdventureShareIconType::Clear);
    _sharedIcon->SetActive(type == LogAdventureShareIconType::Shared);
    _outOfPeriodIcon->SetActive(type == LogAdventureShareIconType::OutOfPeriod);
    _iconRoot->SetActive(type != LogAdventureShareIconType::None);
    _iconTapGuard->SetActive(type != LogAdventureShareIconType::None);
}

// ---- a line

void UIPartsLogAdventureCell::Show(const LogAdventureViewModel& viewModel,
                                   LogAdventureShareAction onShareButton) {
    const auto type = viewModel.GetPartsLogType();
    const auto isShown = [type](const auto& part, PartsType partType) {
        if (!part) return false;
        part->GetSceneObject()->SetActive(type == partType);
        return type == partType;
    };
    if (isShown(_date, PartsType::Date)) _date->SetDate(viewModel.GetMessage());
    if (isShown(_message, PartsType::Message)) {
        _message->SetMessage(viewModel.GetMessage());
        _message->SetIcon(viewModel.GetIconType());
    }
    if (isShown(_reward, PartsType::RewardQuest)) {
        const auto area = viewModel.Area.value_or(LogAdventureAreaViewModel());
        _reward->SetData();
        _reward->OnShareButton = [onShareButton = std::move(onShareButton),
                                  argument = LogAdventureShareButtonArgument{
                                      area.UserId, area.FriendId, area.ShareableId, area.UserDungeonId,
                                      area.IsRemember, viewModel.ActionLogId}] {
            if (onShareButton) onShareButton(argument);
        };
        _reward->Show(viewModel);
    }
    if (isShown(_achieve, PartsType::VignetteAchieve) && viewModel.Vignette)
        _achieve->Show(*viewModel.Vignette);
}

// ---- the list

void UIPartsLogAdventureList::Init(Ptr<ui::IRZAutoLoadCollectionPager> pager) {
    _collectionView->Init(std::move(pager));
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
    _collectionView->GetSceneObject()->SetActive(true);
}
void UIPartsLogAdventureList::SetViewModel(Models viewModels) {
    _viewModels = std::move(viewModels);
    _collectionView->ReloadData();
}
void UIPartsLogAdventureList::AddRange(Models viewModels) {
    std::ranges::move(viewModels, std::back_inserter(_viewModels));
}
void UIPartsLogAdventureList::UpdateActionLogViewModel(const std::string& actionLogId,
                                                       SharedButtonStatusType status) {
    const auto line = std::ranges::find(_viewModels, actionLogId, &LogAdventureViewModel::ActionLogId);
    if (line != _viewModels.end() && line->Area) line->Area->SharedButtonStatusType = status;
    _collectionView->ReloadData();
}
Ptr<ui::RZUICollectionViewCell> UIPartsLogAdventureList::CellForItemAtIndexPath(
    ui::RZUICollectionView& collectionView, ui::RZUIIndexPath indexPath) {
    const auto cell = collectionView.DequeueReusableCell<UIPartsLogAdventureCell>();
    cell->Show(_viewModels.at(indexPath.Row), OnShareButton);
    return cell;
}
void UIPartsLogAdventureList::Dispose() { Destroy(GetSceneObject()); }

// ---- the screen

Task<Ptr<UILayoutLogAdventure>> UILayoutLogAdventure::Create(Ptr<ui::IRZAutoLoadCollectionPager> pager,
                                                             Ptr<SceneObject> parent) {
    const auto layout = co_await ui::CreateWidget<UILayoutLogAdventure>(s_layout.Address(), parent);
    if (layout) co_await layout->Init(std::move(pager), parent);
    co_return layout;
}
Task<> UILayoutLogAdventure::Init(Ptr<ui::IRZAutoLoadCollectionPager> pager, Ptr<SceneObject> parent) {
    _backButton = co_await ui::UILayoutCmnBtnBack::Create(parent);
    _list->Init(std::move(pager));
    _list->OnShareButton = [self = Ptr<UILayoutLogAdventure>(this)](const auto& argument) {
        if (self && self->OnShareButton) self->OnShareButton(argument);
    };
}

void UILayoutLogAdventure::SetTitle(std::string title) { _title->SetText(std::move(title)); }
void UILayoutLogAdventure::EnableLoading(bool enable) { _loadingIcon->SetActive(enable); }

void UILayoutLogAdventure::Show() {
    GetSceneObject()->SetActive(true);
    const auto open = [this](CancellationToken token) -> Task<> {
        co_await ui::InOutAnimation::In(_animator, token);
        if (!_backButton) co_return;
        _backButton->SetButtonEvent({this,
                                     [this] {
                                         if (OnBack) OnBack();
                                     }},
                                    c_cancelId);
    };
    AsyncFlow::CancellableTaskRun(_cancellation, open, GetCancellationToken());
    if (_backButton) _backButton->Show();
}
void UILayoutLogAdventure::Hide(std::function<void()> end) {
    if (_backButton) {
        _backButton->RemoveButtonEvent(c_cancelId);
        _backButton->Hide();
    }
    const auto close = [this, end](CancellationToken token) -> Task<> {
        co_await ui::InOutAnimation::Out(_animator, token);
        GetSceneObject()->SetActive(false);
        if (end) end();
    };
    AsyncFlow::CancellableTaskRun(_cancellation, close, GetCancellationToken());
}
void UILayoutLogAdventure::Dispose() {
    _cancellation.Cancel();
    Destroy(GetSceneObject());
}

}  // namespace game::screens
