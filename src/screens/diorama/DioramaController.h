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

namespace game::screens {

// Holds one diorama in the scene: a board with what stands on it.
class DioramaController final : public CancellationComponent {
public:
    static Ptr<DioramaController> Create(const Ptr<Transform>& dioramaRoot);

    void SetPosition(const Vector3& position) { GetTransform()->SetPosition(position); }
    // The board of a row that is loaded already; it belongs to nobody until it is linked.
    Ptr<world::IDioramaSetPresenter> CreateDiorama(
        const data::Diorama& masterData, const Ptr<ui::IBattleResourceSource>& battleResourceSource);
    void LinkChildren(const Ptr<world::IDioramaSetPresenter>& dioramaSet);
    Ptr<world::IDioramaSetPresenter> SetUpBoard(const Ptr<SceneObject>& board,
                                                const data::Diorama& masterData);
    // What a character of the element stands on, as the linked board where both have one element; none when
    // there is no such box.
    Ptr<SceneObject> CreatePlacementBase(EnumElementType element, const Ptr<SceneObject>& parent,
                                         const Ptr<ui::IDioramaResourceSource>& dioramaResourceSource) const;
    Task<> Motion_StartIngame();

private:
    Ptr<platform::Animator> _animator;                    // of the linked board
    Ref<Material> _boxMaterial;                           // of the board, without wind; may be none
    EnumElementType _element = EnumElementType::Unknown;  // of its centre
};

}  // namespace game::screens
