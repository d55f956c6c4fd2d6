/*
 * Hides three result screens behind one interface, so that whoever ends a battle on the map needs
 * neither their headers nor their factories. The overload is chosen at compile time by the
 * parameter's type, and the caller gets a reference to the common base class of the screens.
 * Forward declarations are enough here; the source file includes the full types.
 */
#pragma once

#include <memory>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::ui {
class RZUIViewController;
}
namespace game::usecases {
class RaidResultParam;
struct DuelBattleResultParam;
struct FriendBattleResultParam;
}  // namespace game::usecases

namespace game::screens {

class DuelBattleResultViewController;
class FriendBattleResultViewController;
class RaidResultViewController;

// Makes the screens that show on the map how such a battle has ended. They run the parameter's
// FinishSequenceAction when the map may go on.
struct IBattleResultScreens {
    using Screen = Ref<ui::RZUIViewController>;

    virtual ~IBattleResultScreens() = default;
    // The parameter is shared, so the caller may keep his pointer while the screen uses it. A bare
    // nullptr would fit all three overloads and doesn't compile.
    virtual Screen Create(std::shared_ptr<usecases::RaidResultParam> param) = 0;
    virtual Screen Create(std::shared_ptr<usecases::FriendBattleResultParam> param) = 0;
    virtual Screen Create(std::shared_ptr<usecases::DuelBattleResultParam> param) = 0;
};

class BattleResultScreens final : public Object, public Implements<IBattleResultScreens> {
public:
    Screen Create(std::shared_ptr<usecases::RaidResultParam> param) override;
    Screen Create(std::shared_ptr<usecases::FriendBattleResultParam> param) override;
    Screen Create(std::shared_ptr<usecases::DuelBattleResultParam> param) override;

private:
    // One factory for each overload, so a new kind of battle needs both.
    Inject<IFactory<RaidResultViewController>> _raidResultFactory;
    Inject<IFactory<FriendBattleResultViewController>> _friendBattleResultFactory;
    Inject<IFactory<DuelBattleResultViewController>> _duelBattleResultFactory;
};

}  // namespace game::screens
