#pragma once

#include <functional>

#include "framework/Platform.h"
#include "platform/task/Task.h"
#include "platform/web/WebRequest.h"

namespace game::assets {

// All downloads of content go through here: so many run at once, the others wait in their order.
class WebRequestQueue {
public:
    static constexpr int DefaultMaxRequest = 500;

    static void SetMaxConcurrentRequests(int maxRequests);
    // Ends with the request, however that ends; the step runs once a frame while it is under way.
    static Task<> Send(Ref<WebRequest> request, std::function<void()> eachFrame = nullptr);
};

}  // namespace game::assets
