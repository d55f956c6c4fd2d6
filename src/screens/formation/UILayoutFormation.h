/*
 * The owner gets a layout from Create, sets the callbacks, and ends with Dispose. Most touches are
 * only reported through the callbacks, and the owner answers by calling back into the layout:
 * OnTeamDetail is answered with ShowTeamDetails, a copy with PlayTeamCopyEffect. The cube and the
 * leader mark arrive later than the layout, and the methods that touch them do nothing until then.
 */
#pragma once

#include "platform/event/PointerEvent.h"
#include "platform/object/Implements.h"
#include "platform/ui/Rectangle.h"
#include "screens/formation/SimpleStatus.h"
#include "screens/formation/TeamStatus.h"
#include "ui/common/UILayers.h"
#include "ui/widgets/UIPlacementIconViewModel.h"

namespace game::data {
class UserFormations;
struct UserFormation;
}  // namespace game::data
namespace game::ui {
class ExButton;
class UIChangeTeam;
class UIGroupTab;
class UIPartsCube;
class UIPlacementIconList;
}  // namespace game::ui

namespace game::screens {

class DiffStatusGroupUI;

enum class FormationEditEvent { Copy = 0, Paste = 1, Clear = 2, Delete = 3 };
// Tells GetRectTransformWaitUntilGet where to look: Team means the panel with all teams, Inventory
// the list.
enum class FormationUIParts { Inventory = 0, Team = 1 };

// All that is flat on the screen where teams are changed: the list of whom the player has, the bar of the
// team, and the panel with all teams in place of the list.
class UILayoutFormation final : public CancellationComponent, public Implements<ISimpleUIPresenter> {
public:
    using Action = std::function<void()>;
    using CharacterAction = std::function<void(DioramaPlacementType type, const std::string& uniqueId)>;

    // None when the template has no layout.
    static Task<Ptr<UILayoutFormation>> Create(Ptr<SceneObject> parent, Ptr<ui::IUILayerRoot> uiLayerRoot,
                                               Ptr<ui::ITapGuard> tapGuard,
                                               Ptr<data::UserFormations> userFormations);
    // Also disposes the cube, which doesn't hang under the layout's own object.
    void Dispose();

    // What the player does
    std::function<void(int index)> OnItemSelected, OnSelectedListTab, OnChangeFormation;
    // Not raised for an empty team.
    std::function<void(int index)> OnChangeFavorite;  // -1 when there is none any more
    std::function<void(bool dragging, int itemIndex, Ptr<PointerEvent> event)> OnDragItemEvent;
    // Paste and Clear arrive with the buttons already back to Copy. Copy and Delete arrive with
    // nothing changed on the screen.
    std::function<void(FormationEditEvent event)> OnFormationEditEvent;
    // True comes while the panel is still opening, false before it begins to close.
    std::function<void(bool on)> OnTeamEditMode;
    // Asked only when the button of the team bar is pressed; a direct call to ShowChangeTeamUI
    // skips it.
    std::function<bool()> OnShowTeamChangeBegan;  // false keeps the panel with all teams closed
    CharacterAction OnCharacterTap, OnCharacterLongTap;
    // OnSelectedBackButton only reports the press. The panel stays open until
    // OnChangeTeamBackButton is called.
    Action OnSortSelected, OnTeamDetail, OnTeamDetailClose, OnBackKey, OnCloseTeamEdit, OnSelectedBackButton;

    // The team
    void SetTeamStatus(int teamNo, int teamLevel, int teamPower, EnumElementType element);
    Ptr<UIPartsTeamDetails> TeamDetails() const { return _teamDetails; }
    // Has to be paired with HideTeamDetails, which gives the list its buttons back.
    void ShowTeamDetails();
    void HideTeamDetails();
    Ptr<DiffStatusGroupUI> DiffStatus() const { return _diffStatusGroup; }
    Task<> ShowPowerUpEffect(int beforePower, int afterPower, CancellationToken token) {
        return _powerUpEffectUI->ShowPowerUpEffect(beforePower, afterPower, std::move(token));
    }
    void SetTeamChangeButtonGrayOut(bool grayOut) { _teamStatus->SetButtonGrayOut(grayOut); }
    void SetTeamDetailButtonGrayOut(bool grayOut);
    Ptr<ui::UIButton> ChangeButton() const { return _teamStatus->ChangeButton(); }

    // The list
    Ptr<ui::UIPlacementIconList> InventoryList() const { return _inventoryList; }
    Ptr<ui::UIGroupTab> InventoryTab() const { return _inventoryTab; }
    void UpdateList(const ui::PlacementIcons& data, ui::IUIPlacementIconViewModel viewModel, int currentPage);
    void SetInventoryNum(int num, int maxNum);

    // All teams
    Ptr<ui::UIChangeTeam> ChangeTeamUI() const { return _changeTeam; }
    // Replaces one team in the panel; the index is the position among all teams, from 0.
    void UpdateFormation(int index, const data::UserFormation& formation);
    // Returns without waiting for the opening motion. Calls made while the panel is open have no
    // effect.
    void ShowChangeTeamUI();
    void OnChangeTeamBackButton();
    // Covers the four edit buttons and the way back out of the panel.
    void SetTeamEditButtonEnable(bool value);
    // isOnly means that fewer than two teams have somebody in them, so deleting would leave none.
    void SetTeamEditDeleteButtonEnable(bool isOnly, bool isEmpty);
    void SetTeamEditCopyButtonEnable(bool isDisable);
    bool IsDeleteButtonActiveDisable() const;
    void PlayTeamCopyEffect();
    void PlayEditNotice(const std::string& message);

    // While somebody is dragged
    void DragStart(bool dispLeaderMark);
    void DragEnd();
    void SetLeaderMarkPosition(const Vector3& position);
    void SetCube(int rank);
    void ShowCube(bool isShown);
    void SetCubeScreenPosition(Vector2 screenPosition);
    void PlayPutAwayMotion(bool on);  // letting go now would put him back

    // Works through a CanvasGroup on the root, which is added on first use, so the states of the
    // single buttons are kept.
    void SetButtonEnable(bool enable);  // everything
    bool IsUISetting() const;           // the list isn't ready yet
    bool IsPlayingUILayoutInOutAnimation() const;
    // Of an icon of the list or of a team, once it is there.
    Task<Ptr<Rectangle>> GetRectTransformWaitUntilGet(FormationUIParts target, int index);

    AutoReleaseHandle ShowSelectionStatus(data::UIDiffStatusModel model, std::function<Task<>()> onDetail,
                                          std::function<void()> onTouchOutSide) override;
    // Holds one handler; a new one replaces the last.
    void SetOnTouchUp(std::function<void()> onTouchUp) override {
        _simpleStatusUI->OnTouchUp = std::move(onTouchUp);
    }

private:
    Task<> Setup();
    void BindBackKey();
    void BindList();
    void BindEditButtons();
    Task<> SetupChangeTeam();
    Task<> OpenChangeTeam();
    void CloseChangeTeam();
    Task<> ReturnToList();
    void ChangeFavorite(int index);
    Task<> GuardFavorite();
    void ShowPasteButtons(bool isCopied);
    Task<> PlayNotice(CancellationToken token);
    std::string CurrentTeamName() const;
    void PlayLayout(int32_t state) const;
    // Waits for a state that PlayLayout has already started.
    Task<> WaitForLayout(int32_t state);

    Serialized<ui::UIPlacementIconList> _inventoryList{"inventoryList"};
    Serialized<ui::UIGroupTab> _inventoryTab{"inventoryTab"};
    Serialized<TeamStatusUI> _teamStatus{"teamStatus"};
    Serialized<DiffStatusGroupUI> _diffStatusGroup{"diffStatusGroup"};
    Serialized<SimpleStatusUI> _simpleStatusUI{"simpleStatusUI"};
    Serialized<ui::UIButton> _teamDetailButton{"teamDetailButton"};
    Serialized<ui::UIChangeTeam> _changeTeam{"changeTeam"};
    Serialized<Animator> _noticeAnim{"noticeAnim"}, _balloonAnim{"balloonAnim"}, _putAwayAnim{"putAwayAnim"};
    Serialized<Label> _noticeMessage{"noticeMessage"}, _balloonMessage{"balloonMessage"};
    Serialized<ui::ExButton> _copyButton{"copyButton"}, _pasteButton{"pasteButton"},
        _clearButton{"clearButton"}, _deleteButton{"deleteButton"};
    Serialized<SceneObject> _teamDetailParent{"teamDetailParent"};
    Serialized<PowerUpEffectUI> _powerUpEffectUI{"powerUpEffectUI"};
    Serialized<Label> _inventoryNum{"inventoryNum"}, _inventoryMaxNum{"inventoryMaxNum"};

    // Must be set before Setup runs.
    Ptr<data::UserFormations> _userFormations;
    Ptr<ui::ITapGuard> _tapGuard;
    // Requested in Create and released in Dispose.
    ui::UIRootHolderRef _uiPostRootHolder;  // holds the cube
    // Never null in a layout that Create has returned, as Setup throws without it.
    Ptr<UIPartsTeamDetails> _teamDetails;
    // Null until SetupChangeTeam has loaded it, and for good if that fails. The same goes for the
    // leader mark.
    Ptr<ui::UIPartsCube> _cubeUI;
    Ptr<Animator> _leaderMarkAnim;
    // Shared by all edit notices.
    AsyncFlow::CancellableTaskTokenSource _noticeCancellation;
    // True from the start of opening to the start of closing, so it is already false while the
    // return motion plays.
    bool _isShowChangeTeam = false;
    bool _favoriteDuplicationGuard = false;
    // The motion last played, true for on. It keeps repeated calls during a drag from starting it
    // again.
    bool _putAwayMotionState = false;
};

}  // namespace game::screens
