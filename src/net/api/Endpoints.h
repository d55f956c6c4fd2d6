/*
 * Turns the endpoint table into forward declarations of the records, a row type for listing the
 * endpoints, and one stateless struct of calls per group. A call made on such a struct goes
 * straight to the IGameAPIService in the ServiceLocator, with the verb and path of its row filled
 * in. That service therefore has to be registered before the first call.
 */
#pragma once

#include "framework/core/ServiceLocator.h"
#include "net/api/EndpointTable.h"
#include "net/api/NetworkManager.h"

// The records are described on the floor above; a call needs the headers of its own two.
namespace game::data {

// For the operation FriendListGet this declares FriendListGetRequest and the response its row
// names. Rows may share a response, since repeating a forward declaration is legal.
#define DECLARE_RECORDS(verb, Operation, path, Response) \
    struct Operation##Request;                           \
    struct Response;
ALL_ENDPOINTS(DECLARE_RECORDS)
#undef DECLARE_RECORDS

// Of requests that are answered without a record.
struct EmptyResponse : net::HeadOK {};

}  // namespace game::data

namespace game::net {

// The rows from AllEndpoints view string literals, so a copied row stays usable for the whole run.
struct Endpoint {
    APIRequestType type;
    std::string_view path;
    std::string_view operation;
};
std::span<const Endpoint> AllEndpoints();

// The record types are default template arguments, so they may stay incomplete here until a call
// is instantiated. The defaults also make {} work as the argument: a braced list deduces nothing,
// so Request falls back to the record of the operation.
#define ENDPOINT_CALL(verb, Operation, path, ResponseName)                                              \
    template <class Request = data::Operation##Request, class Response = data::ResponseName>            \
    Task<APIResult<Response>> Operation(const Request& requestParam, APIRequestFlag flags = {},         \
                                        CancellationToken cancellationToken = {}) const {               \
        return ServiceLocator<IGameAPIService>::Instance()->template RequestFromAutoGenerate<Response>( \
            APIRequestType::verb, path, requestParam, flags, std::move(cancellationToken));             \
    }

// One call for each request: co_await FriendApi().FriendListGet({}, flags, token).
struct GameApi {
    // A row added to this group's list becomes a call here without an edit; a new group needs a
    // struct of its own.
    GAME_ENDPOINTS(ENDPOINT_CALL)
};
struct ResourceApi {
    RESOURCE_ENDPOINTS(ENDPOINT_CALL)
};
struct UserApi {
    USER_ENDPOINTS(ENDPOINT_CALL)
};
struct DeviceLinkApi {
    DEVICE_LINK_ENDPOINTS(ENDPOINT_CALL)
};
struct TutorialApi {
    TUTORIAL_ENDPOINTS(ENDPOINT_CALL)
};
struct ScenarioApi {
    SCENARIO_ENDPOINTS(ENDPOINT_CALL)
};
struct HelloApi {
    HELLO_ENDPOINTS(ENDPOINT_CALL)
};
struct LoginBonusApi {
    LOGIN_BONUS_ENDPOINTS(ENDPOINT_CALL)
};
struct PresentApi {
    PRESENT_ENDPOINTS(ENDPOINT_CALL)
};
struct MissionApi {
    MISSION_ENDPOINTS(ENDPOINT_CALL)
};
struct GachaApi {
    GACHA_ENDPOINTS(ENDPOINT_CALL)
};
struct ShopApi {
    SHOP_ENDPOINTS(ENDPOINT_CALL)
};
struct TradeApi {
    TRADE_ENDPOINTS(ENDPOINT_CALL)
};
struct TrainingApi {
    TRAINING_ENDPOINTS(ENDPOINT_CALL)
};
struct PictureBookApi {
    PICTURE_BOOK_ENDPOINTS(ENDPOINT_CALL)
};
struct RouletteApi {
    ROULETTE_ENDPOINTS(ENDPOINT_CALL)
};
struct FriendApi {
    FRIEND_ENDPOINTS(ENDPOINT_CALL)
};
struct InviteApi {
    INVITE_ENDPOINTS(ENDPOINT_CALL)
};
struct IgnApi {
    IGN_ENDPOINTS(ENDPOINT_CALL)
};
struct IaaApi {
    IAA_ENDPOINTS(ENDPOINT_CALL)
};
struct DungeonApi {
    DUNGEON_ENDPOINTS(ENDPOINT_CALL)
};
struct WorldApi {
    WORLD_ENDPOINTS(ENDPOINT_CALL)
};
struct FormationApi {
    FORMATION_ENDPOINTS(ENDPOINT_CALL)
};
struct FriendBattleApi {
    FRIEND_BATTLE_ENDPOINTS(ENDPOINT_CALL)
};
struct MockBattleApi {
    MOCK_BATTLE_ENDPOINTS(ENDPOINT_CALL)
};
struct QuickDigApi {
    QUICK_DIG_ENDPOINTS(ENDPOINT_CALL)
};
struct ActionLogApi {
    ACTION_LOG_ENDPOINTS(ENDPOINT_CALL)
};
struct EventApi {
    EVENT_ENDPOINTS(ENDPOINT_CALL)
};
// ENDPOINT_CALL is undefined right after this struct, so further groups have to stand above that
// point.
struct MasterdataApi {
    MASTERDATA_ENDPOINTS(ENDPOINT_CALL)
};

#undef ENDPOINT_CALL

}  // namespace game::net
