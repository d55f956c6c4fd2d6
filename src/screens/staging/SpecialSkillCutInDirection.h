#pragma once

#include "battle/parties/CharacterGroup.h"
#include "data/rows/CharacterRows.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Camera;
class RenderTexture;
}  // namespace platform
namespace game::ui {
struct IBattleResourceSource;
struct IGlobalBattleResourceSource;
struct IUIBlur;
}  // namespace game::ui

namespace game::screens {

class UILayoutCutIn;

// Where the characters of a cut-in stand, in the order of the party.
class SpecialSkillCutInCharacterLocation final : public CancellationComponent {
public:
    using Members = std::vector<Ptr<battle::BaseCharacterController>>;

    static constexpr float FaceYOffsetThreshold = 1.6f;

    void Setup(const std::vector<data::CharacterVariant>& characters,
               const Ptr<ui::IBattleResourceSource>& resourceSource);
    // The others stand in the middle, all within a picture that is so wide at a distance of one.
    void LeaveOutFallen(const Members& members, float widthPerDistance);
    static void AdjustHeadLocation(const Ptr<SceneObject>& characterObject);  // all faces are at one height

protected:
    void OnEnabled() override;

private:
    struct Figure {
        Ptr<Transform> slot;
        float place = 0;  // from the left, as the template has it
        float toLeft = 0, toRight = 0;
    };
    Figure Measure(size_t index) const;

    Serialized<std::vector<Transform>> _transforms{"transforms"};
    std::vector<float> _places;
    std::vector<Ptr<SceneObject>> _gameObjects;
};

// Shows the characters of one group over the fight when one of them uses his special skill. They stand in a
// scene of their own, seen by a camera of their own.
class SpecialSkillCutInDirection final : public CancellationComponent {
public:
    SpecialSkillCutInDirection();
    ~SpecialSkillCutInDirection() override;

    // None when the template is no such scene.
    static Task<Ptr<SpecialSkillCutInDirection>> Create(
        battle::CharacterGroupFlag characterGroupFlag, std::vector<data::CharacterVariant> characterVariants,
        Ptr<ui::IGlobalBattleResourceSource> globalBattleResourceSource,
        Ptr<ui::IBattleResourceSource> battleResourceSource, Ptr<ui::IUIBlur> uiBlur,
        Ptr<SceneObject> parent);

    // From now on, until somebody else has fallen or is back. In the order of the party; who is gone is none.
    void LeaveOutFallen(const SpecialSkillCutInCharacterLocation::Members& members);

    // The function begins the skill; the cut-in ends when its picture and the skill have ended. Flipped for
    // the other side.
    Task<> ShowSpecialSkillCutIn(std::function<Task<>()> onExecuteSkill, bool flip);

    battle::CharacterGroupFlag CharacterGroupFlag{};

protected:
    void OnDestroyed() override;

private:
    Task<> Setup(std::vector<data::CharacterVariant> characterVariants,
                 Ptr<ui::IGlobalBattleResourceSource> globalBattleResourceSource,
                 Ptr<ui::IBattleResourceSource> battleResourceSource);

    Serialized<Camera> _camera{"camera"};
    Serialized<Animator> _bgAnimator{"bgAnimator", Optional};
    // Seconds after the cut-in's beginning.
    Serialized<float> _skillExecutionTime{"skillExecutionTime", 0.6f};
    Ref<RenderTexture> _renderTexture;
    Ptr<SpecialSkillCutInCharacterLocation> _location;  // may be none
    Ptr<UILayoutCutIn> _uiLayoutCutIn;
    Ptr<ui::IUIBlur> _uiBlur;
};

}  // namespace game::screens
