/*
 * Turns the player's identity into encrypted JSON on disk and back. Reading reverses the steps of
 * writing, so it needs the password that was used then. The storage keeps nothing in memory but
 * the environment's name, and each call works on the file itself. The log lines name the path, not
 * the identity or the password.
 */
#include "net/http/IDTokenStorage.h"

#include "net/http/AesEncryption.h"
#include "net/http/ServerApiContext.h"
#include "net/storage/EnvironmentName.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/text/Format.h"

namespace game::net {

RECORDS(IDTokenData)

IDTokenStorage::IDTokenStorage(const std::string& environmentIdentifier)
    : _environmentIdentifier(CheckedEnvironmentName(environmentIdentifier)) {}

std::string IDTokenStorage::Path() const {
    constexpr const char* name = "authenticate_id_token.bin";
    // An empty environment leaves the bare name; "dev" gives "dev_authenticate_id_token.bin".
    return platform::Path::Combine(Folders::PersistentData(), _environmentIdentifier.empty()
                                                                  ? name
                                                                  : _environmentIdentifier + "_" + name);
}

bool IDTokenStorage::Exists() const { return File::Exists(Path()); }

void IDTokenStorage::Write(const std::string& idToken, const std::string& identifier,
                           const std::string& password) const {
    const auto json = WriteJson(IDTokenData{idToken, identifier}, {.asciiOnly = true});
    File::WriteSafely(Path(), AesEncryption::EncryptSaltInManaged(BytesOf(json), password));
    AuthenticationLogger::Log(Path() + "に認証情報を保存します");
}

IDTokenData IDTokenStorage::Read(const std::string& password) const {
    AuthenticationLogger::Log(Path() + "から認証情報を読み込みます");
    // Any Exception from reading, decrypting or parsing leaves as a DamagedIdentityException that
    // carries the original, so callers have one type to handle.
    try {
        const auto json = AesEncryption::DecryptSaltInManaged(File::ReadAllBytes(Path()), password);
        return ReadJson<IDTokenData>(TextOf(json));
    } catch (const Exception& error) {
        throw DamagedIdentityException(
            "The player's identity in " + Path() + " can't be read: " + error.Message(),
            std::current_exception());
    }
}

void IDTokenStorage::Delete() const {
    // Having nothing to delete is no error, and nothing is logged then.
    if (!Exists()) return;
    File::Delete(Path());
    AuthenticationLogger::Log(Path() + "の認証情報を削除しました");
}

void AuthenticationLogger::Log(const std::string& message) {
    if (!ServerApiSharedConfig::AuthenticationLogEnable) return;
    platform::Log::Info(Format("[{0}] : {1}", "HTTPLibrary.Authenticate", message));
}

}  // namespace game::net
