/*
 * Builds the ranking screen of an event and its list of rewards, and fills them from view models.
 * Each static Create loads the prefab, adds the back button and sets up the list, and hands the
 * layout out only after that, so data and OnClose are set on what it returns, and null means that
 * the prefab gave no layout. The back button belongs to the shared base class, which removes and
 * disposes it when the layout is destroyed.
 */
#include "screens/events/EventRankings.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::UIUtility;

static const ComponentType<UIPartsRankingTopListItem> s_topListItem;
static const Template<UILayoutRanking> s_ranking{"Prefabs/UI/OutGame/Ranking/UI_Layout_Ranking"};
static const Template<UILayoutEventRewardList> s_eventRewardList{
    "Prefabs/UI/OutGame/Ranking/UI_Layout_EventRewardList"};

// Both

Task<> UILayoutEventList::AddBackButton(std::string cancelId) {
    _backUI = co_await ui::UILayoutCmnBtnBack::Create(GetSceneObject());
    if (!_backUI) co_return;
    // Kept because OnDestroyed has to remove the button event under the same id with which it is
    // registered here.
    _cancelId = std::move(cancelId);
    _backUI->SetButtonEvent({this,
                             [this] {
                                 // OnClose is looked up at the tap, not at the registration, so
                                 // the owner can set it after Create has returned. Until then a
                                 // tap does nothing.
                                 if (OnClose) OnClose();
                             }},
                            _cancelId);
    _backUI->Show();
}
void UILayoutEventList::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    // There is no button if the layout goes before AddBackButton has got one, or if its creation
    // gave null.
    if (!_backUI) return;
    _backUI->RemoveButtonEvent(_cancelId);
    _backUI->Dispose();
}

// Ranking

void UIPartsRankingTopListItem::SetData(const UIPartsRankingTopViewModel& model) {
    UIUtility::SetText(_point, UIUtility::NumToString(model.Point));
    UIUtility::SetText(_name, model.Name);
    _icon->Setup(false, true);
    _icon->SetElementColor(model.IconModel.Element, true);
    _icon->SetIcon(UIIconType::Character, model.IconModel.IconName);
    _icon->SetRank(model.IconModel.Rank);
    _icon->SetColorDiff(model.IconModel.IsColorDiff);
}

Task<Ptr<UILayoutRanking>> UILayoutRanking::Create(Ptr<SceneObject> parent, CancellationToken ct) {
    const auto layout =
        co_await ui::CreateWidget<UILayoutRanking>(s_ranking.Address(), std::move(parent), ct);
    if (!layout) co_return nullptr;
    co_await layout->AddBackButton("Ranking");
    layout->_rankingList->Setup();
    co_return layout;
}

void UILayoutRanking::SetTitle(std::string_view title) { UIUtility::SetText(_title, title); }

void UILayoutRanking::SetData(const UIRankingViewModel& model) {
    SetTitle(model.Title);
    // Goes by the places of the podium, not by the players. With three places and two players,
    // places 0 and 1 are filled and place 2 is hidden; a fourth player would be left out here.
    for (size_t i = 0; i < _topListItems.size(); ++i) {
        const bool isThere = i < model.RankingTopViewModels.size();
        _topListItems[i]->GetSceneObject()->SetActive(isThere);
        if (isThere) _topListItems[i]->SetData(model.RankingTopViewModels[i]);
    }
    _rankingList->SetData(model.RankingViewModels);
    _playerCell->SetData(model.UserPartsRankingViewModel);
}

void UILayoutRanking::SetEmptyDesign(bool isActive) {
    _emptyDesign->SetActive(isActive);
    // The empty design and the ranking exclude each other, so one flag switches all of these parts
    // the opposite way.
    for (const Ptr<SceneObject>& group : {_rankingTop.Get(), _rankingView.Get(), _playerRanking.Get()})
        group->SetActive(!isActive);
    for (const auto& icon : _rankingIcons) icon->SetActive(!isActive);
}

void UILayoutRanking::SetTimeLimit(std::string_view restData) {
    // An empty text hides the whole time limit, not just its label.
    _timeLimit->SetActive(!restData.empty());
    UIUtility::SetText(_timeLimitText, restData);
}

// Rewards

Task<Ptr<UILayoutEventRewardList>> UILayoutEventRewardList::Create(Ptr<SceneObject> parent,
                                                                   CancellationToken ct) {
    const auto layout = co_await ui::CreateWidget<UILayoutEventRewardList>(s_eventRewardList.Address(),
                                                                           std::move(parent), ct);
    if (!layout) co_return nullptr;
    co_await layout->AddBackButton("EventRewardList");
    layout->_rewardList->Setup();
    co_return layout;
}

void UILayoutEventRewardList::SetData(const UIEventRewardViewModel& model) {
    UIUtility::SetText(_title, model.Title);
    UIUtility::SetText(_dueDate, model.DueDate);
    _rewardList->SetData(model.EventRewardViewModels);
    _playerCell->SetData(model.UserPartsEventRewardViewModel);
}

}  // namespace game::screens
