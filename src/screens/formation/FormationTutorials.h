#pragma once

#include "platform/container/Inject.h"
#include "platform/task/CompletionSource.h"
#include "screens/formation/FormationPresenter.h"
#include "screens/tutorial/TutorialTap.h"
#include "ui/tutorial/TutorialProgress.h"

namespace game::ui {
struct ICanvasProvider;
struct ITopBGPresenter;
struct ITutorialFreeTrigger;
class RZUICanvas;
}  // namespace game::ui
namespace game::usecases {
class PlacementNameGetter;
}

namespace game::screens {

struct IWorldStoryPlayer;

// A lesson about teams, before the usual presenter. While the player is guided he can do only what the lesson
// asks for; the rest is dropped.
class FormationTutorial : public TutorialTap, public Implements<IFormationViewDelegate> {
public:
    void OnInitialize() override;  // and the lesson begins
    void OnUpdateByFrame() override;
    void OnBackKey() override;
    void OnSelectedGlobalMenu() override;

    void OnCharacterLongTap(DioramaPlacementType type, const std::string& uniqueId) override;
    void OnCharacterTap(DioramaPlacementType type, const std::string& uniqueId) override;
    void OnItemTap(int index) override;
    void OnSelectedDioramaAnchor(Anchor anchor) override;
    void OnSortSelected() override;

    void OnChangeFormation(int index, bool force, bool makeBusy) override;
    void OnChangedFormation() override;
    void OnChangeTeamFavorite(int index) override;
    Task<> OnChangeTeamPower(bool isPlayPowerUp) override {
        return _presenter->OnChangeTeamPower(isPlayPowerUp);
    }
    void OnFormationEditEvent(FormationEditEvent event) override;
    bool OnShowTeamChangeBegan() override { return CanChangeTeam() && _presenter->OnShowTeamChangeBegan(); }
    void OnTeamEditMode(bool isTeamEditMode) override;
    void OnCloseTeamEdit() override;
    void OnCloseTeamChange() override { _presenter->OnCloseTeamChange(); }
    void OnShowTeamUIAsFirst() override {}

    bool IsDragModelValid(int anchorOrder) override;
    void OnDragModelStart(int anchorOrder) override { _presenter->OnDragModelStart(anchorOrder); }
    void OnDragModelEnd(bool isCancel, Layer releaseLayer) override;
    bool IsDragItemValid(int index) override;  // while he is guided, one at most
    void OnDragItemStart(int index) override { _presenter->OnDragItemStart(index); }
    void OnDragItemEnd(bool isCancel, Layer releaseLayer) override;
    void OnDisablePickup() override { _presenter->OnDisablePickup(); }
    void OnDioramaEnterAnchor(Anchor anchor) override { _presenter->OnDioramaEnterAnchor(std::move(anchor)); }
    void OnDioramaExitAnchor(Anchor anchor) override { _presenter->OnDioramaExitAnchor(std::move(anchor)); }
    void OnDragDioramaAnchor(Anchor anchor, bool on, Ptr<PointerEvent> event) override;

protected:
    // The one drag that the lesson waits for. It ends with the first change of the team after the icon was
    // let go where it belongs.
    struct Drag {
        DioramaPlacementType type;
        int icon;  // in the list
        int anchorOrder;
        CompletionSource<> dropped, changed;
    };

    virtual Task<> Play(CancellationToken token) = 0;
    virtual bool IsGuided() const = 0;
    virtual bool CanChangeTeam() const { return !IsGuided(); }
    virtual void EndDrag(const Drag& drag, bool isCancel, Layer releaseLayer) = 0;

    const std::optional<Drag>& LastDrag() const { return _drag; }
    Task<> LetDrag(DioramaPlacementType type, int icon, int anchorOrder, CancellationToken token);

    UILayoutFormation& Layout() const;
    Task<> WaitForList(CancellationToken token) const;
    AutoReleaseHandle LockFooter() const;
    void SetButtonsGrayOut(bool grayOut) const;  // those that no lesson uses
    void FreeScreen() const;                     // at its end; nothing when the screen has gone
    std::vector<std::shared_ptr<data::UserCharacter>> NewestCharacters() const;
    // -1 without one.
    int FindIcon(const std::function<bool(const data::UIPlacementIconModel&)>& isWanted) const;

    Inject<FormationPresenter> _presenter;
    Inject<FormationViewController> _viewController;
    Inject<FormationDioramaModule> _dioramaManager;
    Inject<data::MstConst> _mstConst;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<ui::ITapGuard> _tapGuard;

private:
    bool IsDragStep() const { return IsGuided() && _drag && !_drag->changed.IsCompleted(); }
    void ShowAim() const;
    void NameWhoIsWanted() const;

    Inject<data::UserCharacters> _userCharacters;
    Inject<usecases::PlacementNameGetter> _placementNameGetter;
    Inject<Camera> _mainCamera{"FormationBaseCamera"};
    std::optional<Drag> _drag;
};

// The first drag: the newest companion joins the team.
class FormationPresenter_TutorialFreeFormation final : public FormationTutorial {
public:
    void OnSelectedPlacementTab(int index) override;
    void OnNotifyNoChangeDioramaForLeader() override;

protected:
    Task<> Play(CancellationToken token) override;
    bool IsGuided() const override;
    void EndDrag(const Drag& drag, bool isCancel, Layer releaseLayer) override;

private:
    int NewestIcon() const;

    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

// A second team: the player chooses an empty one and gives it a leader and an ornament.
class FormationPresenter_TutorialFreeTeam final : public FormationTutorial {
public:
    void OnSelectedPlacementTab(int index) override;
    void OnNotifyNoChangeDioramaForLeader() override;
    void OnCloseTeamChange() override;

protected:
    Task<> Play(CancellationToken token) override;
    bool IsGuided() const override { return !_isDone; }
    bool CanChangeTeam() const override { return _isDone || _canChangeTeam; }
    void EndDrag(const Drag& drag, bool isCancel, Layer releaseLayer) override;

private:
    Task<> Tell(std::string story, CancellationToken token, std::string characterName = {}) const;
    Task<> ChooseEmptyTeam(CancellationToken token);
    Task<> PlaceLeader(std::string characterId, CancellationToken token);
    Task<> OpenOrnaments(CancellationToken token);
    Task<> PlaceOrnament(CancellationToken token);
    Task<> ChangeLeader();

    Inject<UserFormationGetter> _formationGetter;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<ui::ITopBGPresenter> _topBGPresenter;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::RZUICanvas> _systemCanvas{"SystemCanvas"};
    Inject<ui::ICanvasProvider> _canvasProvider;

    CompletionSource<> _teamsClosed, _ornamentsOpened;
    bool _canChangeTeam = false;
    bool _canOpenOrnaments = false;
    bool _isDone = false;
};

}  // namespace game::screens
