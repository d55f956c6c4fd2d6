/*
 * Gives the refusals types of their own, so that a handler can tell a lack of stamina from an
 * expired dungeon.
 */
#pragma once

#include "data/records/UserDungeon.h"
#include "framework/Platform.h"
#include "platform/object/Exception.h"

// Why the server refused the start of a dungeon.
namespace game::screens {

class NotEnoughStaminaException : public Exception {
public:
    explicit NotEnoughStaminaException(data::UserDungeon triedDungeon)
        : Exception("Not Enough Stamina"), TriedDungeon(std::move(triedDungeon)) {}
    std::string_view TypeName() const override { return "NotEnoughStaminaException"; }

    // Held by value, so it stays valid after the failed start has unwound.
    const data::UserDungeon TriedDungeon;
};

EXCEPTION(DungeonExpiredException, Exception);

}  // namespace game::screens
