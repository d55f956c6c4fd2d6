#pragma once

#include <exception>
#include <string>

#include "net/api/NetworkEvents.h"
#include "ui/dialogs/NoticeDialogPlayers.h"

namespace game::app {

// The short code by which the player and the support name a failure: "C2001". Refusals of the server have
// codes of their own.
class ExceptionErrorCodeGetter final : public Object, public Implements<ui::IExceptionErrorCodeGetter> {
public:
    static constexpr int ClientDefaultErrorCode = 2000;

    static std::string CodeOf(net::APIErrorResultType type);
    static std::string CodeOf(const std::exception_ptr& exception);
    std::string GetErrorCode(const std::exception_ptr& exception) const override { return CodeOf(exception); }
};

}  // namespace game::app
