#pragma once

#include "framework/settings/GameEnums.h"
#include "platform/event/PointerEvent.h"
#include "platform/task/Task.h"
#include "screens/formation/UILayoutFormation.h"
#include "world/models/IDioramaSetPresenter.h"

namespace game::screens {

// Hears all that the player does on the screen where teams are changed, and decides what becomes of it.
// During a lesson somebody stands before the usual presenter and passes on what the lesson allows.
struct IFormationViewDelegate {
    using Anchor = Ptr<world::IDioramaAnchorPresenter>;
    // Layers of what is under a finger; without an object it is none.
    using Layer = std::optional<int>;

    virtual ~IFormationViewDelegate() = default;
    virtual void OnInitialize() = 0;
    virtual void OnUpdateByFrame() = 0;
    virtual void OnBackKey() = 0;
    virtual void OnSelectedGlobalMenu() = 0;  // the player leaves by a tab of the footer

    // Those who can be seen: a long tap shows all about one, a tap the most important
    virtual void OnCharacterLongTap(DioramaPlacementType type, const std::string& uniqueId) = 0;
    virtual void OnCharacterTap(DioramaPlacementType type, const std::string& uniqueId) = 0;
    virtual void OnItemTap(int index) = 0;
    virtual void OnSelectedDioramaAnchor(Anchor anchor) = 0;

    // The list
    virtual void OnSortSelected() = 0;
    virtual void OnSelectedPlacementTab(int index) = 0;  // a DioramaPlacementType

    // Teams
    virtual void OnChangeFormation(int index, bool force, bool makeBusy) = 0;
    virtual void OnChangedFormation() = 0;
    virtual void OnChangeTeamFavorite(int index) = 0;
    virtual Task<> OnChangeTeamPower(bool isPlayPowerUp) = 0;
    virtual void OnNotifyNoChangeDioramaForLeader() = 0;
    virtual void OnFormationEditEvent(FormationEditEvent event) = 0;
    virtual bool OnShowTeamChangeBegan() = 0;
    virtual void OnTeamEditMode(bool isTeamEditMode) = 0;
    virtual void OnCloseTeamEdit() = 0;
    virtual void OnCloseTeamChange() = 0;
    virtual void OnShowTeamUIAsFirst() = 0;

    // Drags: of a model from its place, and of an icon from the list
    virtual bool IsDragModelValid(int anchorOrder) = 0;
    virtual void OnDragModelStart(int anchorOrder) = 0;
    virtual void OnDragModelEnd(bool isCancel, Layer releaseLayer) = 0;
    virtual bool IsDragItemValid(int index) = 0;
    virtual void OnDragItemStart(int index) = 0;
    virtual void OnDragItemEnd(bool isCancel, Layer releaseLayer) = 0;
    virtual void OnDisablePickup() = 0;  // nothing is under the finger
    virtual void OnDioramaEnterAnchor(Anchor anchor) = 0;
    virtual void OnDioramaExitAnchor(Anchor anchor) = 0;
    virtual void OnDragDioramaAnchor(Anchor anchor, bool on, Ptr<PointerEvent> event) = 0;
};

}  // namespace game::screens
