/*
 * Gives derived windows a common frame behind IStatusDetailUIPresenter. A derived window turns its
 * data into a Subject with SubjectOf and hands that to ShowSubject, which fills the shared parts.
 * Setup comes first, since it wires the buttons; Show and Hide then alternate, and the close
 * button is bound only in between. Setup, ChangeLayout and Clear are virtual, and an override
 * calls the base version to keep the shared work.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "screens/status/IStatusDetailUIPresenter.h"

namespace platform {
class CanvasGroup;
class Timeline;
}  // namespace platform

namespace game::ui {
class ExSwitchButton;
class UIButton;
class UIPartsSRSet;
class UIPartsStatusCmn;
class UIPartsUsuallySet;
class UIPlacementIcon;
}  // namespace game::ui

namespace game::screens {

// What the windows about one character or ornament share: its picture, who it is, the heart and the way out.
class StatusWindow : public CancellationComponent, public Implements<IStatusDetailUIPresenter> {
public:
    virtual void Setup();  // hidden until it is shown

    bool IsValid() const override { return IsAlive(); }
    Vector2 ButtonInputVelocity() const override;
    void SetBlocksRayCasts(bool enable) override;
    void SetParent(Ptr<SceneObject> parent) override;
    void SetupRenderTexture(const Ptr<Texture>& renderTexture) override;
    // onOpened may be empty. It is called after the discovery, if there is one, and after the
    // appearing timeline.
    void Show(data::StatusDetailViewModel statusDetailViewModel, std::function<void()> onOpened) override;
    void PickupSRModel() override;
    void ReturnSRModel() override;
    void PickupSRImage() override;
    void ReturnSRImage() override;
    void ChangeFavorite(bool enable) override;
    // The base has no switch and ignores the state; a window that has one overrides this.
    void SwitchVisibleStatus(ChangeSwitchState state) override {}
    // onClosed may be empty. It is called when the window is inactive and cleared.
    void Hide(std::function<void()> onClosed) override;
    void Destroy() override;
    Vector3 GetExplorerPowerUpEffectPosition() const override;
    void SetCloseButtonInteractable(bool enable) override;

protected:
    // Whom the window is about. Only what has a card of its own shows one.
    struct Subject {
        DioramaPlacementType type = DioramaPlacementType::Character;
        std::string masterId;
        EnumElementType element = EnumElementType::Unknown;
        std::string cardName;
        std::string goldenIcon;  // of a golden ornament

        // The card name doubles as the flag: "" means the usual picture, any other name means the
        // card set.
        bool IsSpecial() const { return !cardName.empty(); }
    };
    static Subject SubjectOf(const data::CharacterVariant& variant, const data::UIStatusModel& param);
    static Subject SubjectOf(const data::Ornament& ornament, const data::UIStatusModel& param);

    // Its task ends once the rank background is set, while other parts may still be loading.
    Task<> ShowSubject(Subject subject, data::UIStatusModel param, bool isHideWithLoadingTime,
                       CancellationToken token);
    virtual void ChangeLayout(data::StatusDetailViewDefine::LayoutType type);
    virtual void Clear();  // what was loaded for the one that it showed
    void PlayAnim(const Ptr<Timeline>& director);

    void OnUpdate() override;
    void OnDestroyed() override;

private:
    Task<> SetupImageComponent(Subject subject, int rank);
    // Both waits take their arguments by value, because a coroutine goes on after its caller's
    // variables are gone.
    Task<> WaitUntilOpened(data::StatusDetailViewModel model, std::function<void()> onOpened,
                           CancellationToken token);
    Task<> WaitUntilClosed(Ptr<Timeline> director, std::function<void()> onClosed, CancellationToken token);
    void ResizeView(float height);
    void BindClose();
    void ReleaseClose();

    Serialized<Timeline> _changeDefaultLayout{"changeDefaultLayout", Optional};
    Serialized<Timeline> _appearTimeline{"appearTimeline"}, _disappearTimeline{"disappearTimeline"};
    Serialized<Timeline> _disappear3DTimeline{"disappear3DTimeline", Optional};
    Serialized<Timeline> _return3DTimeline{"return3DTimeline", Optional};
    Serialized<Timeline> _returnChrTimeline{"returnChrTimeline", Optional};
    Serialized<Timeline> _cange3DTimeline{"cange3DTimeline", Optional};
    Serialized<Timeline> _cangeChrTimeline{"cangeChrTimeline", Optional};
    Serialized<Rectangle> _view{"view", Optional};  // what is picked up takes the room of the texts
    // Heights of _view, normal and picked up. They matter only where _view is set.
    Serialized<float> _viewHeight{"viewHeight", 560}, _largeViewHeight{"largeViewHeight", 1424};
    Serialized<ui::UIPartsRarityColorBG> _bg{"bg"};
    Serialized<ui::UIPartsSRSet> _SRSet{"SRSet"};
    Serialized<ui::UIPartsUsuallySet> _usuallySet{"usuallySet"};
    Serialized<ui::UIPartsStatusCmn> _statusCmn{"statusCmn"};
    Serialized<ui::UIPlacementIcon> _placementIcon{"placementIcon"};
    Serialized<CanvasGroup> _rootGroup{"rootGroup"};
    Serialized<ui::ExSwitchButton> _favorite{"favorite"};
    Serialized<ui::UIButton> _closeButton{"closeButton"};

    // One source serves both waits, and OnDestroyed cancels it.
    AsyncFlow::CancellableTaskTokenSource _cancellation;  // it opens or it closes
    // Set while the close button is bound and null otherwise; ReleaseClose relies on that to run
    // once.
    AutoReleaseHandle _closeEvent;
    // It outlasts Hide on purpose of the next Show, which resets it through ReturnSRModel.
    bool _isPickupModel = false;  // the model fills the window
};

}  // namespace game::screens
