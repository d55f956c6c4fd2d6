#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Task.h"

namespace game::services {
struct IAppService;
}

namespace game::usecases {

// Asks the player, where the law wants it, whether his data may be used for ads, and tells the attribution
// service. Without an answer he counts as one who refuses. Only a GdprCommunicationException comes out.
class GdprConsentHandler final : public Object {
public:
    Task<> Initialize();

private:
    Task<> InitializeInternal();

    Inject<services::IAppService> _appService;
};

}  // namespace game::usecases
