/*
 * Expands the endpoint table into one static constexpr array, so the returned span stays valid.
 */
#include "net/api/Endpoints.h"

namespace game::net {

std::span<const Endpoint> AllEndpoints() {
    static constexpr Endpoint s_endpoints[] = {
#define ROW(verb, Operation, path, Response) {APIRequestType::verb, path, #Operation},
        ALL_ENDPOINTS(ROW)
#undef ROW
    };
    return s_endpoints;
}

}  // namespace game::net
