#pragma once

#include <string>

namespace game::net {

// Removes what the game keeps about the player on this machine. The game starts anew afterwards.
struct UserDeleteUtility {
    static void DeleteLocalData();
    static void DeleteIDTokenStorage();  // the identities of all environments
    // Empties it, or makes it; what can't be deleted stays.
    static void TryResetFolder(const std::string& folder);
};

}  // namespace game::net
