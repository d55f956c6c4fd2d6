#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Image.h"
#include "screens/training/TrainingExecutor.h"

namespace platform {
class Animator;
class Label;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIStatusLevel;
class UIStatusRank;
}  // namespace game::ui

namespace game::screens {

// A value, and what has become of it.
class TrainingValueRow final : public Component {
public:
    void Setup(std::string before);  // still the same
    void Setup(std::string name, std::string before);
    void SetAfter(const std::string& after);

private:
    Serialized<Label> _name{"name", Optional};
    Serialized<Label> _before{"before"}, _after{"after"};
    Serialized<Image> _arrow{"arrow"};
    std::string _beforeText;
    std::optional<Color> _plainColor, _plainArrowColor;  // as the layout has them
};

class TrainingRankPanel final : public Component {
public:
    void Show(const TrainingInfo& info);

private:
    Serialized<ui::UIStatusRank> _before{"before"}, _after{"after"};
    Serialized<Image> _arrow{"arrow"};
    Serialized<TrainingValueRow> _level{"level"};
    Serialized<std::vector<TrainingValueRow>> _status{
        "status"};  // of a character: health, attack, defence, speed, wisdom, luck
};

// Shows what a training has done: first the stage, then the values, and the level counting up. Two taps on
// the skip button end it.
class UILayoutTrainingDirection final : public CancellationComponent {
public:
    static Task<Ptr<UILayoutTrainingDirection>> Create(Ptr<SceneObject> parent, Ptr<Texture> stagePicture);

    std::function<void()> OnSkip, OnClose;
    // Ends when all has been shown. The action starts the stage.
    Task<> Show(TrainingInfo info, std::function<void()> onStart);
    void DirectionEnd() { _directionEnd = true; }  // of the stage
    Vector3 GetMainObjectPosition() const;
    void SetCloseButtonInteractable(bool enable);

private:
    void Fill(const TrainingInfo& info);
    Task<> PlayLevel(TrainingInfo info, CancellationToken token);
    void OnLevelUp(const TrainingInfo& info);
    void OnSkipButton();
    void OnOkButton();
    Task<> Leave();

    Serialized<Animator> _windowAnim{"windowAnim"}, _successAnim{"successAnim"};
    Serialized<ui::UIButton> _skipButton{"skipButton"};
    Serialized<std::vector<ui::UIButton>> _okButtons{"okButtons"};
    Serialized<SceneObject> _levelUpRoot{"levelUpRoot"};
    Serialized<TrainingRankPanel> _rankUpRoot{"rankUpRoot"}, _itemRankUpRoot{"itemRankUpRoot"};
    Serialized<SceneObject> _statusWindow{"statusWindow"}, _statusItemWindow{"statusItemWindow"};
    Serialized<ui::UIStatusLevel> _levelBar{"levelBar"};
    Serialized<std::vector<TrainingValueRow>> _status{"status"}, _itemSkills{"itemSkills"};
    Serialized<RawImage> _directionTexture{"directionTexture"};
    Serialized<SceneObject> _mainObjectPosition{"mainObjectPosition"};

    bool _isStarted = false;
    bool _skip = false, _directionEnd = false;
};

}  // namespace game::screens
