/*
 * Offers the overlay of the training ground as an abstract base with two variants, one for levels
 * and one for ranks. Create picks the variant, and an owner can then work through the base alone:
 * it assigns the callbacks, calls Show and pushes state in through the setters. Setters that
 * concern a single variant have empty bodies in the base, so the owner needn't ask which one it
 * has. A layout is finished with Dispose, because some of what it uses lies outside its own
 * object.
 */
#pragma once

#include "data/view/StatusModels.h"
#include "data/view/UIUtility.h"
#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/event/PointerEvent.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "screens/formation/SimpleStatus.h"
#include "ui/common/UILayers.h"

namespace platform {
class Button;
class Label;
class Rectangle;
class Timeline;
}  // namespace platform
namespace game::ui {
class ExButton;
class UIButton;
class UICoinSet;
class UIExtraGroupTab;
class UIGroupTab;
class UIPartsCube;
class UIPlacementIconList;
class UIStatus;
class UIStatusOrnament;
class UIStatusRank;
struct ICmnBtnBackUIPresenter;
struct IGlobalResourceSource;
}  // namespace game::ui

namespace game::screens {

class UIPartsGuideBalloon;

// What lies over the training ground while the player chooses: the list of his characters or ornaments, what
// would become of the one that is trained, and the button that begins it. It knows no rules.
class TrainingDragLayout : public CancellationComponent, public Implements<ISimpleUIPresenter> {
public:
    using Action = std::function<void()>;
    // What a lesson can point at: an icon of the list by its index, or the execute button.
    enum class TrainingDragUIParts { Inventory, ExeButton };

    // None when the template has no layout.
    static Task<Ptr<TrainingDragLayout>> Create(data::TrainingType type, Ptr<SceneObject> parent,
                                                Ptr<ui::IGlobalResourceSource> globalResourceSource,
                                                Ptr<ui::IUILayerRoot> uiLayerRoot);
    // The last call on a layout, as it destroys the scene object too.
    void Dispose();

    // OnBatchSelection comes only from the layout for levels and OnBulkRankUp only from the one
    // for ranks; the others come from both.
    Action OnBack, OnExecute, OnSortSelected, OnBatchSelection, OnBulkRankUp;
    std::function<void(int index)> OnItemSelected, OnListTabSelected;
    std::function<void(bool isDragged, int index, Ptr<PointerEvent> event)> OnDragItemEvent;

    // Resets the tab to 0 and greys the execute button, so what the owner sets must come after it:
    // a SetExecuteEnable(true) made before is lost. Overrides have to call the base version, which
    // switches the object on.
    virtual void Show(bool isCharacterCampaign, bool isVignetteCampaign, const std::string& campaignText);
    // Returns at once; the object goes inactive when the animation has ended.
    void Hide();
    // Only the layout for ranks looks at baseRank.
    virtual void ChangeTraining(data::TrainingType type, int baseRank);
    void SetButtonEnable(bool value);
    void SetBackButtonGrayOut(bool grayOut);

    // The list
    Ptr<ui::UIPlacementIconList> List() const;
    void SetInventoryNum(int num, int maxNum);
    virtual void ChangeListTab(int index);  // 0 for characters, 1 for ornaments
    // Lasts for the life of the layout.
    void DisableListTab();
    virtual void SetTabBadge(int index, bool isActive) = 0;

    // The one that is trained, and what it costs
    virtual void SetStatus(const data::UserCharacter& character) = 0;
    virtual void SetStatus(const data::UserOrnament& ornament) = 0;
    // Empty here because the layout for ranks has no level to preview; the same goes for the coins
    // below.
    virtual void UpdateStatus(const data::UIStatusLevelModel& afterLevel,
                              const data::StatusParamSet& afterStatus) {}
    // Plays the status in but doesn't fill it; the values come from SetStatus.
    virtual void ShowStatus(DioramaPlacementType type) = 0;
    virtual void HideStatus() = 0;
    virtual void SetCoin(int64_t value, int64_t limit) {}
    // A use below 1 counts as free; isInvalid gives the cost the warning colour.
    virtual void SetConsumables(int64_t use, int64_t limit, bool isInvalid) {}

    // The buttons
    void SetExecuteEnable(bool value);
    void SetExecuteButtonInteractable(bool value);
    Ptr<Button> ExecuteButton() const;
    // The batch button belongs to levels, the bulk buttons below to ranks; in the other variant
    // these calls do nothing.
    virtual void SetBatchSelectionButtonGrayOut(bool grayOut) {}
    virtual void SetBulkRankUpButtonGrayOut(bool grayOut) {}
    virtual void SetAllRankUpButtonGrayOut(bool grayOut) {}
    virtual void ShowBulkRankUpButton(bool isForBase) {}  // for the base, or for everybody

    // What is carried while the finger is over the layout
    void SetCube(int rank);
    // The cube starts hidden, and Hide doesn't touch it, so a cube on show has to be hidden
    // through here.
    void ShowCube(bool isShown);
    void SetCubeScreenPosition(Vector2 screenPosition);

    // Goes to the same SimpleStatusUI as SetOnTouchUp and OfferTakeBack.
    AutoReleaseHandle ShowSelectionStatus(data::UIDiffStatusModel model, std::function<Task<>()> onDetail,
                                          std::function<void()> onTouchOutSide) override;
    void SetOnTouchUp(std::function<void()> onTouchUp) override;
    [[nodiscard]] AutoReleaseHandle OfferTakeBack(std::function<void()> onTakeBack);  // beside the status

    // Over the places of the ground
    Ptr<UIPartsGuideBalloon> BaseSlotGuideBalloon() const;
    Ptr<UIPartsGuideBalloon> MaterialSlotGuideBalloon() const;

    // For lessons. The index is that of an icon; waits until there is one.
    Task<Ptr<Rectangle>> GetRectTransformWaitUntilGet(TrainingDragUIParts target, int index,
                                                      CancellationToken token);

protected:
    // Called once by SetupParts, when the tab and the list are bound but the back button and the
    // cube don't exist yet. An override must not use those two.
    virtual void Setup() = 0;
    // Asked for before Setup has run, so it can't depend on anything done there.
    virtual Ptr<ui::UIGroupTab> ListTab() const = 0;
    void PlayLayer(std::string_view state, std::string_view layer);

private:
    // Needs _uiLayerRoot, and is awaited by Create before anybody gets the layout.
    Task<> SetupParts();
    void BindList();
    Task<> Leave(CancellationToken token);

    Serialized<UIPartsGuideBalloon> _baseSlotGuideBalloon{"baseSlotGuideBalloon"};
    Serialized<UIPartsGuideBalloon> _materialSlotGuideBalloon{"materialSlotGuideBalloon"};
    Serialized<ui::UIButton> _executeButton{"executeButton"};
    Serialized<SceneObject> _executeButtonEff{"executeButtonEff", Optional};
    Serialized<ui::UIPlacementIconList> _inventoryList{"inventoryList"};
    Serialized<SceneObject> _backRoot{"backRoot"};  // where the way back is
    Serialized<SimpleStatusUI> _simpleStatusUI{"simpleStatusUI"};
    Serialized<Label> _inventoryNum{"inventoryNum"}, _inventoryMaxNum{"inventoryMaxNum"};

    Ptr<ui::IUILayerRoot> _uiLayerRoot;
    ui::UIRootHolderRef _uiRootHolder;  // where the cube is
    // Made in the last steps of SetupParts. Create returns only after that, so the methods use
    // both without a test; Dispose alone allows for null.
    Ptr<ui::UIPartsCube> _cubeUI;
    Ptr<ui::ICmnBtnBackUIPresenter> _backUI;
    AsyncFlow::CancellableTaskTokenSource _cancellation;  // of coming and going
};

// The variant for levels: a status for either kind, the coins held and needed, batch selection and
// the campaign text.
class UILayoutTrainingDrag final : public TrainingDragLayout {
public:
    void Show(bool isCharacterCampaign, bool isVignetteCampaign, const std::string& campaignText) override;
    void ChangeTraining(data::TrainingType type, int baseRank) override;
    void ChangeListTab(int index) override;
    void SetTabBadge(int index, bool isActive) override;
    void SetStatus(const data::UserCharacter& character) override;
    void SetStatus(const data::UserOrnament& ornament) override;
    void UpdateStatus(const data::UIStatusLevelModel& afterLevel,
                      const data::StatusParamSet& afterStatus) override;
    void ShowStatus(DioramaPlacementType type) override;
    void HideStatus() override;
    void SetCoin(int64_t value, int64_t limit) override;
    void SetConsumables(int64_t use, int64_t limit, bool isInvalid) override;
    void SetBatchSelectionButtonGrayOut(bool grayOut) override;

protected:
    void Setup() override;
    Ptr<ui::UIGroupTab> ListTab() const override;

private:
    void UpdateLevelParticle();

    Serialized<ui::UIExtraGroupTab> _listTab{"listTab"};
    Serialized<ui::UICoinSet> _headerCoin{"headerCoin"}, _levelUpUseCoin{"levelUpUseCoin"};
    Serialized<SceneObject> _freeMark{"freeMark", Optional};  // over coins that aren't needed
    // ShowStatus makes one of the two visible according to the type.
    Serialized<ui::UIStatus> _statusCharacter{"statusCharacter"};
    Serialized<ui::UIStatusOrnament> _statusOrnament{"statusOrnament"};
    Serialized<ui::ExButton> _batchSelectionButton{"batchSelectionButton"};
    Serialized<Label> _campaignText{"campaignText"};
    // True from ShowStatus to HideStatus. It keeps StatusOut from playing without a StatusIn and
    // turns the level particles on and off.
    bool _isShowStatus = false;
    // Kept from Show, as the text has to be decided anew at each change of tab.
    bool _isCharacterCampaign = false, _isVignetteCampaign = false;
};

// A rank and the next one.
class UIRankUpSet final : public Component {
public:
    void Setup(int rank);

private:
    Serialized<ui::UIStatusRank> _before{"before"}, _after{"after"};
};

// The variant for ranks. Its status is a pair of ranks, and it leaves the base's empty bodies for
// levels, coins and batch selection as they are.
class UILayoutRankupDrag final : public TrainingDragLayout {
public:
    void Show(bool isCharacterCampaign, bool isVignetteCampaign, const std::string& campaignText) override;
    void ChangeTraining(data::TrainingType type, int baseRank) override;
    void SetTabBadge(int index, bool isActive) override;
    void SetStatus(const data::UserCharacter& character) override;
    void SetStatus(const data::UserOrnament& ornament) override;
    void ShowStatus(DioramaPlacementType type) override;
    void HideStatus() override;
    void SetBulkRankUpButtonGrayOut(bool grayOut) override;
    void SetAllRankUpButtonGrayOut(bool grayOut) override;
    void ShowBulkRankUpButton(bool isForBase) override;

protected:
    void Setup() override;
    Ptr<ui::UIGroupTab> ListTab() const override;

private:
    Serialized<ui::UIGroupTab> _listTab{"listTab"};
    Serialized<UIRankUpSet> _rankUpSet{"rankUpSet"};
    // Greyed out separately, though both report through OnBulkRankUp.
    Serialized<ui::ExButton> _bulkRankUpButton{"bulkRankUpButton"},
        _allBulkRankUpButton{"allBulkRankUpButton"};
    // Brings in the button for the base, the one below the button for everybody; starting either
    // stops both first.
    Serialized<Timeline> _showBulkRankUpButtonDirector{"showBulkRankUpButtonDirector"};
    Serialized<Timeline> _showAllBulkRankUpButtonDirector{"showAllBulkRankUpButtonDirector"};
    // Lets RankOut play only after a RankIn; Show clears it.
    bool _isShowRank = false;
};

}  // namespace game::screens
