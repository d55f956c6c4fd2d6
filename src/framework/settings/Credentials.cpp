/*
 * Reads or creates the installation's key and derives passwords from it with SHA-256, or fetches
 * shared ones from the settings.
 */
#include "framework/settings/Credentials.h"

#include "framework/Platform.h"
#include "platform/crypto/Base64.h"
#include "platform/crypto/Hash.h"
#include "platform/crypto/KeyDerivation.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/settings/Settings.h"

namespace game {

namespace {

constexpr size_t c_installationKeySize = 32;

Bytes ReadInstallationKey() {
    const auto path = Path::Combine(Folders::PersistentData(), "installation.key");
    if (File::Exists(path)) {
        auto key = File::ReadAllBytes(path);
        // A file of another size, say 31 bytes, isn't used; a new key then replaces it.
        if (key.size() == c_installationKeySize) return key;
        Log::Warning("The installation's key is damaged: its records begin anew");
    }
    const auto key = SecureRandom(c_installationKeySize);
    // Stored before use, so that the next start derives the same passwords.
    File::WriteSafely(path, key);
    return key;
}

}  // namespace

std::string Credentials::Shared(std::string_view name) {
    return Settings::Get("credentials." + std::string(name));
}

std::string Credentials::Own(std::string_view name, size_t length) {
    // Read once per process, at the first call.
    static const auto s_installationKey = ReadInstallationKey();
    Hash hash(HashKind::Sha256);
    // The key goes first, then the name; swapping them would change all the passwords.
    hash.Add(s_installationKey);
    hash.Add(BytesOf(name));
    return ToBase64(hash.Finish()).substr(0, length);
}

}  // namespace game
