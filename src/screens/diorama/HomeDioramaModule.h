/*
 * Declares the module that owns one displayed diorama: its root, its current board and its lot in
 * the world. Call Setup first, then either create function; a new board replaces the former one,
 * so a module shows one diorama at a time. DeleteDiorama removes just the board, and the
 * destructor gives up the rest.
 */
#pragma once

#include "data/rows/CharacterRows.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "screens/diorama/IHomeDioramaController.h"

namespace game::data {
class UserCharacters;
class UserOrnaments;
}  // namespace game::data
namespace game::ui {
struct IDioramaResourceSource;
}
namespace game::world {
struct IPlacementCreator;
}

namespace game::screens {

class DioramaController;

class HomeDioramaModule final : public Object, public Implements<IHomeDioramaController> {
public:
    ~HomeDioramaModule() override;
    void Setup() override;
    void DeleteDiorama() override;
    Task<Ptr<SceneObject>> CreateFriendDiorama(data::UserFriendFormation formation) override;
    Task<Ptr<SceneObject>> CreateDiorama(data::UserFormation formation) override;
    Vector3 GetLotPosition() const override;

private:
    // The common form of own and friend formations, so that Create need not know where a team came
    // from. Ornaments carry the Unknown element.
    struct Standing {
        std::string ModelName;
        EnumElementType Element = EnumElementType::Unknown;
        DioramaPlacementType Type = DioramaPlacementType::Character;
        size_t Anchor = 0;
    };
    Task<Ptr<SceneObject>> Create(const data::Diorama* diorama, std::vector<Standing> team);
    Task<> Place(Standing standing, Ptr<SceneObject> parent, CancellationToken token);

    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;
    Inject<world::IPlacementCreator> _placementCreator;

    Ptr<DioramaController> _dioramaController;
    Ptr<SceneObject> _root, _board;
    // Empty until Setup. It must stay optional because 0 is a valid lot, and the destructor frees
    // only a lot that was taken.
    std::optional<int> _lot;  // its part of the world
    CancellationTokenSource _life;
};

}  // namespace game::screens
