#pragma once

#include "platform/object/Object.h"

namespace platform {

// Who answers for an outside service: the stand-in on this machine, until somebody puts another one in its
// place. Each interface has a static function StandIn that makes it. Main thread only.
template <class Service>
class Sdk {
public:
    static Ptr<Service> Get() {
        auto& current = Current();
        if (!current) current = Service::StandIn();
        return current;
    }
    static void Set(Ref<Service> service) { Current() = std::move(service); }  // none: the stand-in again

private:
    static Ref<Service>& Current() {
        static auto* current = new Ref<Service>;  // others may use it until the very end of the process
        return *current;
    }
};

}  // namespace platform
