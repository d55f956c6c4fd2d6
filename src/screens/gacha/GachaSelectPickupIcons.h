#pragma once

#include "data/records/Shop.h"
#include "data/view/StatusModels.h"
#include "platform/container/Inject.h"
#include "ui/common/VignetteSortFilter.h"

namespace game::data {
class MstMaxLevels;
class UserPictureBookCharacters;
}  // namespace game::data
namespace game::usecases {
class DioramaFormationModule;
}

namespace game::screens {

// Makes the icons of those whom the player may choose for a gacha.
class GachaSelectPickupIconModelCreator final : public Object {
public:
    static ui::PlacementIcons IconsOf(const std::vector<data::GachaVignetteItem>& items);
    // That pass the filters.
    ui::PlacementIcons Create(const std::vector<data::GachaVignetteItem>& items) const;
    // At his best. None without such a character.
    std::optional<data::UIDiffStatusModel> CreateMaxStatus(const data::UIPlacementIconModel& icon) const;

private:
    Inject<data::MstMaxLevels> _mstMaxLevels;
    Inject<usecases::DioramaFormationModule> _formation;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
};

}  // namespace game::screens
