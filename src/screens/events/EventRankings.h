/*
 * Declares the two list screens of an event and the view models that fill them. Both screens take
 * one model with the rows of the list and a separate row for the player, which goes to a cell of
 * its own outside the list. Their common base owns the back button and passes its tap to OnClose.
 * A screen is made by awaiting Create, then given OnClose and its data.
 */
#pragma once

#include "screens/events/EventLists.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"

namespace game::screens {

struct UIPartsRankingTopViewModel {
    std::string Name;
    // Shown through NumToString, so the model carries the bare number.
    int Point = 0;
    data::UIPlacementIconModel IconModel;
};
struct UIRankingViewModel {
    std::string Title;
    std::vector<UIPartsRankingTopViewModel> RankingTopViewModels;  // the best, whom the podium shows
    std::vector<UIPartsRankingViewModel> RankingViewModels;        // the others
    // The player's own row. It is shown in _playerCell whether or not the player is also among the
    // others.
    UIPartsRankingViewModel UserPartsRankingViewModel;
};
struct UIEventRewardViewModel {
    std::string Title;
    std::vector<UIPartsEventRewardViewModel> EventRewardViewModels;
    UIPartsEventRewardViewModel UserPartsEventRewardViewModel;
    std::string DueDate;
};

// A place on the podium.
class UIPartsRankingTopListItem final : public CancellationComponent {
public:
    void SetData(const UIPartsRankingTopViewModel& model);

private:
    Serialized<Label> _point{"point"}, _name{"name"};
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
};

// What both screens share: a back button that the back key presses too.
class UILayoutEventList : public CancellationComponent {
public:
    // Called on a tap of the back button; may stay unset.
    std::function<void()> OnClose;

protected:
    // To be awaited once by Create of the derived screen, with an id of that screen's own.
    Task<> AddBackButton(std::string cancelId);
    // Releases the back button. A derived class that overrides this must call it too.
    void OnDestroyed() override;

private:
    Ptr<ui::ICmnBtnBackUIPresenter> _backUI;
    std::string _cancelId;
};

// The ranking of an event.
class UILayoutRanking final : public UILayoutEventList {
public:
    static Task<Ptr<UILayoutRanking>> Create(Ptr<SceneObject> parent, CancellationToken ct = {});

    int TopPlayersCount() const { return _topPlayersCount; }  // for the podium
    void SetData(const UIRankingViewModel& model);
    void SetEmptyDesign(bool isActive);  // nobody is in the ranking yet
    void SetTimeLimit(std::string_view restData);
    void SetTitle(std::string_view title);

private:
    // Tells the caller how many players to put on the podium. SetData itself goes by the size of
    // _topListItems.
    Serialized<int> _topPlayersCount{"topPlayersCount", 3};
    Serialized<Label> _title{"title"};
    Serialized<std::vector<UIPartsRankingTopListItem>> _topListItems{
        "topListItems"};  // the first place first
    Serialized<UIRankingCollectionList> _rankingList{"rankingList"};
    Serialized<UIRankingCollectionCell> _playerCell{"playerCell"};
    Serialized<SceneObject> _emptyDesign{"emptyDesign"};
    Serialized<SceneObject> _rankingTop{"rankingTop"}, _rankingView{"rankingView"},
        _playerRanking{"playerRanking"};
    Serialized<std::vector<SceneObject>> _rankingIcons{"rankingIcons"};
    Serialized<SceneObject> _timeLimit{"timeLimit"};
    Serialized<Label> _timeLimitText{"timeLimitText"};
};

// What the places of an event bring.
class UILayoutEventRewardList final : public UILayoutEventList {
public:
    static Task<Ptr<UILayoutEventRewardList>> Create(Ptr<SceneObject> parent, CancellationToken ct = {});
    void SetData(const UIEventRewardViewModel& model);

private:
    Serialized<Label> _title{"title"};
    Serialized<UIEventRewardCollectionList> _rewardList{"rewardList"};
    Serialized<UIEventRewardCollectionCell> _playerCell{"playerCell"};
    Serialized<Label> _dueDate{"dueDate"};
};

}  // namespace game::screens
