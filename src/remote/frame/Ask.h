#pragma once

#include "net/api/Endpoints.h"
#include "remote/frame/RemoteLogic.h"

// What operations are made of.
namespace game::remote {

using net::APIRequestFlag;

// Waits for a request that has begun and turns its answer into the game's own model.
template <class Response, class Model>
Task<Model> Ask(Task<net::APIResult<Response>> request, Model (*map)(Response)) {
    co_return map((co_await std::move(request)).Take());
}
// Of a request whose answer says nothing, or is what the caller wants as it is.
template <class Response>
Task<Response> Ask(Task<net::APIResult<Response>> request) {
    co_return (co_await std::move(request)).Take();
}
inline Task<> Ask(Task<net::APIResult<data::EmptyResponse>> request) { co_await std::move(request); }

}  // namespace game::remote
