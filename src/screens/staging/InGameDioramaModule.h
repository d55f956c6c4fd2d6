#pragma once

#include "data/records/UserFormation.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "usecases/battles/InGameUseCase.h"
#include "world/models/IDioramaSetPresenter.h"

namespace game::data {
class UserCharacters;
class UserFormations;
class UserOrnaments;
}  // namespace game::data
namespace game::ui {
struct IDioramaResourceSource;
}

namespace game::screens {

class DioramaController;

// The diorama of the player's team, on which his characters come to a floor. They bring themselves: here are
// the board, their boxes, and the ornaments.
class InGameDioramaModule final : public Object, public Implements<usecases::IInGameDioramaController> {
public:
    void Setup(const Ptr<Transform>& mapRoot) override;  // takes the current formation
    Task<> CreateDioramaBase(Vector3 pos, Ptr<ui::IBattleResourceSource> battleResourceSource) override;
    Task<> CallMotion_StartIngame() override;
    Ptr<world::IDioramaAnchorPresenter> GetDioramaCenterAnchor() const;  // none without a board
    Ptr<Transform> GetDioramaAnchor(int index) const override;

private:
    Task<> InternalCreateDiorama(Ptr<ui::IBattleResourceSource> battleResourceSource);
    Task<> CreatePlacement(data::UserFormation::Placement placement, Ptr<SceneObject> parent);
    void CreateBase(const data::UserFormation::Placement& placement, const Ptr<SceneObject>& parent) const;

    Inject<data::UserFormations> _userFormations;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;

    Ptr<DioramaController> _dioramaController;
    Ptr<world::IDioramaSetPresenter> _dioramaSet;
    std::shared_ptr<const data::UserFormation> _currentFormation;
};

}  // namespace game::screens
