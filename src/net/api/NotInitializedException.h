/*
 * Declares an exception type of its own, so that handlers can tell it apart.
 */
#pragma once

#include "framework/Platform.h"
#include "platform/object/Exception.h"

namespace game::net {

EXCEPTION(NotInitializedException, Exception);

}  // namespace game::net
