#pragma once

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

// A remote logic is one feature's way to the server. An operation sends one request and gives the game's own
// model of the answer; whatever goes wrong, and a cancellation too, is an exception that reaches the caller
// as it is. It keeps nothing and changes no data of the player: that is for the caller. Operations are
// virtual so that tests can answer in the server's place.
//
//   Task<FriendInfoPostDefaultModel> FriendRemoteLogic::FriendInfoPost(std::string friendId, ...) {
//       return Ask(FriendApi().FriendInfoPost({.FriendId = friendId, ...}, {}, token),
//                  FriendMapper::MapFriendInfoPostDefaultModel);
//   }
