#pragma once

#include "net/api/Endpoints.h"
#include "remote/frame/PlayerNames.h"
#include "remote/frame/RemoteLogic.h"

// What operations are made of.
namespace game::remote {

using net::APIRequestFlag;

// Waits for the answer to a request that has begun, which is what the caller wants as it is.
template <class Response>
Task<Response> Ask(Task<net::APIResult<Response>> request) {
    auto answer = (co_await std::move(request)).Take();
    MakeNamesPlain(Response::DescribeRecord(), &answer);
    co_return answer;
}
// Turns the answer into the game's own model.
template <class Response, class Model>
Task<Model> Ask(Task<net::APIResult<Response>> request, Model (*map)(Response)) {
    co_return map(co_await Ask(std::move(request)));
}
// Of a request whose answer says nothing.
inline Task<> Ask(Task<net::APIResult<data::EmptyResponse>> request) { co_await std::move(request); }

}  // namespace game::remote
