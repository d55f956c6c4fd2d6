#pragma once

#include "data/rows/CharacterRows.h"
#include "framework/async/Cancellation.h"
#include "platform/camera/Material.h"
#include "platform/scene/Transform.h"
#include "world/models/IDioramaSetPresenter.h"

namespace platform {
class Animator;
}
namespace game::ui {
struct IBattleResourceSource;
struct IDioramaResourceSource;
}  // namespace game::ui
namespace game::world {
class DioramaSet;
}

namespace game::screens {

struct IDioramaPlacementPresenter;

// Holds one diorama in the scene: a board with what stands on it.
class DioramaController final : public CancellationComponent {
public:
    // When the boards below a diorama come in or go out while it moves.
    enum class BaseBoardAction { Hide = 0, Before = 1, After = 2 };
    struct RotateConfigParam {
        float Attenuation = 0.75f;  // of the speed, in a second
        float StoppingVelocity = 5;
        float VelocityLimit = 200;  // degrees a second
        float RotateValueRate = 10;
    };

    static Ptr<DioramaController> Create(const Ptr<Transform>& dioramaRoot);
    void Destroy();  // with all that stands on it

    void SetPosition(const Vector3& position) { GetTransform()->SetPosition(position); }

    // A new board belongs to nobody until it is linked. The row stays where it is.
    Task<Ptr<world::DioramaSet>> CreateDiorama(const data::Diorama* masterData, CancellationToken token = {});
    // For a team without a leader.
    Task<Ptr<world::DioramaSet>> CreateBaseDiorama(CancellationToken token = {});
    // Of a row that is loaded already.
    Ptr<world::IDioramaSetPresenter> CreateDiorama(
        const data::Diorama& masterData, const Ptr<ui::IBattleResourceSource>& battleResourceSource);
    void LinkChildren(const Ptr<world::IDioramaSetPresenter>& dioramaSet);
    Ptr<world::IDioramaSetPresenter> SetUpBoard(const Ptr<SceneObject>& board,
                                                const data::Diorama& masterData);

    // Somebody who stands on the box of his element; none when he can't be had or the token has ended.
    Task<Ptr<IDioramaPlacementPresenter>> CreatePlacement(
        std::string modelName, EnumElementType element, DioramaPlacementType type,
        Ptr<ui::IDioramaResourceSource> dioramaResourceSource, Ptr<SceneObject> parent, bool onBox = true,
        CancellationToken token = {});
    // What a character of the element stands on, as the linked board where both have one element; none when
    // there is no such box.
    Ptr<SceneObject> CreatePlacementBase(EnumElementType element, const Ptr<SceneObject>& parent,
                                         const Ptr<ui::IDioramaResourceSource>& dioramaResourceSource) const;
    Ptr<Material> BoxMaterial() const { return _boxMaterial; }  // of the newest board; may be none

    // For a screen that changes the team: the floor, the boards below the diorama, and a hand that holds
    // somebody.
    Task<> SetupTeamEdit();
    void SetupTeamEdit(Ptr<Animator> baseBoards);
    Task<Ptr<Animator>> CreateBaseBoards(bool immediate = false);
    Ptr<SceneObject> PickupRoot() const { return _pickupRoot; }

    // Under the player's finger, and on by itself.
    RotateConfigParam RotateConfig;
    void Rotate(float amount);
    void RotateToDecelerate(float velocity);

    // Motions. Without a linked board they end at once.
    Task<> MoveDown(BaseBoardAction action = BaseBoardAction::Hide);
    Task<> MoveUp(BaseBoardAction action = BaseBoardAction::Hide, CancellationToken token = {},
                  bool isPlayEffect = true);
    void Motion_BaseBoardIn() const;
    void Motion_BaseBoardOut() const;
    Task<> Motion_StartIngame();

protected:
    void OnLateUpdate() override;

private:
    Task<> PlayRiseEffect();

    Ptr<SceneObject> _root, _pickupRoot;
    Ptr<Animator> _animator;       // of the linked board
    Ptr<Animator> _baseBoardAnim;  // of the boards below
    data::DioramaSize _size = data::DioramaSize::Base;
    Ref<Material> _boxMaterial;                           // of the board, without wind; may be none
    EnumElementType _element = EnumElementType::Unknown;  // of its centre
    float _velocity = 0;                                  // degrees a second; 0 when it stands
};

}  // namespace game::screens
