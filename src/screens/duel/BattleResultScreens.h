#pragma once

#include <memory>

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace game::ui {
class RZUIViewController;
}
namespace game::usecases {
class RaidResultParam;
struct DuelBattleResultParam;
struct FriendBattleResultParam;
}  // namespace game::usecases

namespace game::screens {

// Makes the screens that show on the map how such a battle has ended. They run the parameter's
// FinishSequenceAction when the map may go on.
struct IBattleResultScreens {
    using Screen = Ref<ui::RZUIViewController>;

    virtual ~IBattleResultScreens() = default;
    virtual Screen Create(std::shared_ptr<usecases::RaidResultParam> param) = 0;
    virtual Screen Create(std::shared_ptr<usecases::FriendBattleResultParam> param) = 0;
    virtual Screen Create(std::shared_ptr<usecases::DuelBattleResultParam> param) = 0;
};

}  // namespace game::screens
