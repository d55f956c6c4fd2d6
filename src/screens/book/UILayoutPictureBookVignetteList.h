#pragma once

#include "data/rows/PictureBookRows.h"
#include "framework/async/Cancellation.h"
#include "platform/math/Curve.h"
#include "platform/template/Serialized.h"
#include "screens/book/PictureBookVignettes.h"

namespace platform {
class Button;
class CanvasGroup;
class Label;
class RawImage;
class Rectangle;
class RenderTexture;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIElement;
class UIPlacementIcon;
struct ICmnBtnBackUIPresenter;
}  // namespace game::ui

namespace game::screens {

// Whom a vignette wants: the sign of an element, or words.
class UIPictureBookVignetteConditions final : public CancellationComponent {
public:
    void Setup(std::optional<EnumElementType> elementType, std::string_view conditionText);

private:
    Serialized<ui::UIElement> _elementIcon{"elementIcon"};
    Serialized<Label> _conditionText{"conditionText"};
};

// One dot of the pager.
class UIPictureBookVignetteIcon final : public CancellationComponent {
public:
    void Setup(std::string vignetteId) { _vignetteId = std::move(vignetteId); }
    void ChangeSelectedIcon(bool isSelected);
    const std::string& VignetteId() const { return _vignetteId; }
    bool IsSelected() const { return _isSelected; }

private:
    Serialized<SceneObject> _enableDot{"enableDot"}, _disableDot{"disableDot"};
    std::string _vignetteId;
    bool _isSelected = false;
};

// How far the area is surveyed; the bar rises while the book fills.
class UIPictureBookVignetteRateSlider final : public CancellationComponent {
public:
    void SetSurveyRate(int beforeSurveyRate, int afterSurveyRate);  // percent; shows the first
    void SetAfterSurveyRate();
    // Towards a share of the bar, in seconds. The token jumps to the rate that it ends at.
    Task<> PlayRateSliderUp(float rate, float duration, CancellationToken token);

private:
    void Show(float rate, int percent);

    Serialized<Image> _rateSlider{"rateSlider"};
    Serialized<Label> _rateText{"rateText"};
    int _afterSurveyRate = 0;
};

// The pauses, in seconds, while the book fills.
class UIPictureBookRegistrationSettings final : public Component {
public:
    float FrameInDelay() const { return std::max(0.0f, _frameInDelay.Get()); }  // from one to the next
    float VignetteChangeDelay() const { return std::max(0.0f, _vignetteChangeDelay.Get()); }
    float VignetteFrameInAfterDelay() const { return std::max(0.0f, _vignetteFrameInAfterDelay.Get()); }
    float VignetteFullSlotDelay() const { return std::max(0.0f, _vignetteFullSlotDelay.Get()); }

private:
    Serialized<float> _frameInDelay{"frameInDelay", 0.2f};
    Serialized<float> _vignetteChangeDelay{"vignetteChangeDelay", 0.5f};
    Serialized<float> _vignetteFrameInAfterDelay{"vignetteFrameInAfterDelay", 0.5f};
    Serialized<float> _vignetteFullSlotDelay{"vignetteFullSlotDelay", 1.0f};
};

// One vignette of an area: its picture and what is known of it, with a pager to the others.
class UILayoutPictureBookVignetteList final : public CancellationComponent {
public:
    using Model = PictureBookVignetteViewModel;
    using Models = std::vector<Model>;

    static Task<Ptr<UILayoutPictureBookVignetteList>> Create(Ptr<SceneObject> parent);
    void Setup();
    Task<> SetUpBackButton();

    void SetAreaName(std::string_view areaName);
    void ShowVignette(const Model& model);
    void SetReward(const Model& model);
    Ptr<UIPictureBookVignetteRateSlider> SurveyRateSlider() const { return _uiSurveyRateSlider; }
    Ptr<UIPictureBookRegistrationSettings> RegistrationSettings() const { return _registrationSettings; }
    Ptr<RenderTexture> DioramaRenderTexture() const { return _dioramaTexture; }
    Ptr<Rectangle> DioramaRectTransform() const { return _dioramaRect; }
    Task<> PlayVignetteBackLight();
    void HideBack();

    // The pager has those whose page is open, and those that were selected before.
    void SetIcon(const Models& models, const std::string& selectedId);
    void AddVignetteIcon(const Model& model);
    void ChangeSelectedIcon(const std::string& vignetteId, const Models& models);

    std::function<void()> OnBack, OnSurveyRateSelected, OnRewardIconSelected;
    std::function<void(const std::string& vignetteId)> OnVignetteSelected;

protected:
    void OnDestroyed() override;

private:
    void SelectNeighbour(int step);

    Serialized<Label> _areaName{"areaName"}, _vignetteTitle{"vignetteTitle"}, _tipsText{"tipsText"};
    Serialized<UIPictureBookVignetteRateSlider> _uiSurveyRateSlider{"uiSurveyRateSlider"};
    Serialized<RawImage> _dioramaPhoto{"dioramaPhoto"};
    Serialized<Rectangle> _dioramaRect{"dioramaRect"};
    Serialized<ui::UIButton> _survetRateButton{"survetRateButton"};
    Serialized<ui::UIPlacementIcon> _rewardIcon{"rewardIcon"};
    Serialized<SceneObject> _rewardGetMark{"rewardGetMark"};
    Serialized<Timeline> _vignetteFullSlotDirector{"vignetteFullSlotDirector"};
    Serialized<UIPictureBookRegistrationSettings> _registrationSettings{"registrationSettings"};
    Serialized<SceneObject> _pagerParent{"pagerParent"};
    Serialized<UIPictureBookVignetteIcon> _vignetteIconPrefab{"vignetteIconPrefab"};
    Serialized<ui::UIButton> _pagerPrevButton{"pagerPrevButton"}, _pagerNextButton{"pagerNextButton"};
    Serialized<SceneObject> _pagerPrevDisaBleButton{"pagerPrevDisaBleButton"};
    Serialized<SceneObject> _pagerNextDisaBleButton{"pagerNextDisaBleButton"};
    Serialized<CanvasGroup> _completeStamp{"completeStamp"};
    Serialized<SceneObject> _difficultFrame{"difficultFrame"};
    Serialized<SceneObject> _normalTitleBg{"normalTitleBg"}, _difficultTitleBg{"difficultTitleBg"};
    Serialized<UIPictureBookVignetteConditions> _uiVignetteConditions{"uiVignetteConditions"};
    Serialized<SceneObject> _backPlace{"backPlace"};

    Ref<RenderTexture> _dioramaTexture;
    Ptr<ui::ICmnBtnBackUIPresenter> _backUI;
    std::vector<Ptr<UIPictureBookVignetteIcon>> _vignetteIconList;
};

}  // namespace game::screens
