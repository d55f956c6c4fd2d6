#pragma once

#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Task.h"

namespace game::data {
class ExplorerGetEffectModel;
struct DisplayObtainInfo;
}  // namespace game::data
namespace game::net {
enum class EnumItemType;
}
namespace game::ui {
class RZUIViewController;
struct ICommonPresentReceiver;
}  // namespace game::ui
namespace game::usecases {
class DetailEntryModelCreator;
class DisplayObtainInfoTranslator;
}  // namespace game::usecases
namespace game::world {
class WorldMapBadgeCollection;
}

namespace game::screens {

struct ICommonWireFrame;

// What lists of rewards open. Each window is waited for. A member of whatever a container makes.
struct RewardWindows {
    using Parent = Ptr<ui::RZUIViewController>;

    // Of one that may not be the player's yet.
    Task<> ShowDetail(Parent parent, net::EnumItemType itemType, const std::string& itemId,
                      const std::string& vignetteDeliveryParameterId) const;
    // What the player has got just now, and how much more went to the presents: one window tells of both.
    Task<> ShowObtained(Parent parent, std::vector<data::DisplayObtainInfo> obtained,
                        data::ExplorerGetEffectModel effects, int presents = 0) const;

private:
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<usecases::DisplayObtainInfoTranslator> _obtainInfoTranslator;
    Inject<ui::ICommonPresentReceiver> _presentReceiver;
    Inject<world::WorldMapBadgeCollection> _badges;
};

}  // namespace game::screens
