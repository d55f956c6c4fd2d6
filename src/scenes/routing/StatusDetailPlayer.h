/*
 * Declares a stateless front for the status detail screen. One method takes an id and needs the
 * model creator, the other takes the finished model; both end in the same wire frame call and
 * result type.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/InGameWireFrames.h"

namespace game::screens {
struct ICommonWireFrame;
}
namespace game::usecases {
class DetailEntryModelCreator;
}

namespace game::scenes {

class StatusDetailPlayer final : public Object, public Implements<screens::IStatusDetailPlayer> {
public:
    Task<Result> PlayFromUserData(Parent parent, DioramaPlacementType dioramaPlacementType,
                                  std::string uniqueId, bool isDiscovery, bool isDisableFavorite) override;
    Task<Result> Play(Parent parent, std::shared_ptr<data::IDetailEntryModel> entryParam, bool isDiscovery,
                      bool isDisableFavorite) override;

private:
    Inject<screens::ICommonWireFrame> _commonWireFrame;
    // Needed by PlayFromUserData only; Play already receives its model.
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
};

}  // namespace game::scenes
