#pragma once

namespace game::net {

// The game's own request headers. A value that was set once goes with every later request.
struct ApiRequestHeaders {
    static constexpr const char* ReleaseKey = "Release-Key";
    static constexpr const char* MasterHash = "Master-Hash";
    static constexpr const char* AssetHash = "Asset-Hash";
    static constexpr const char* AssetVersion = "Asset-Version";
    static constexpr const char* Language = "X-Language";
    static constexpr const char* DisableEncryption = "Disable-Encrypt-Api-Param";
    static constexpr const char* UserId = "User-Id";
};

}  // namespace game::net
