/*
 * Supplies the encryption settings that let a ServerApi under test talk to the test server.
 * Encryptor and decryptor are built from the same configured password when the object is made, and
 * the getters hand out those two instances each time.
 */
#pragma once

#include "net/http/AesEncryption.h"
#include "platform/settings/Settings.h"

namespace test {

// What the game's server expects.
class Encryption final : public platform::Object,
                         public platform::Implements<game::net::IEncryptionSettings> {
public:
    platform::Ptr<game::net::IRequestEncryptor> RequestEncryptor() const override { return _encryptor; }
    platform::Ptr<game::net::IResponseDecryptor> ResponseDecryptor() const override { return _decryptor; }

private:
    static std::string Password() {
        return platform::Settings::Get("credentials.Encryption_Settings_PRODUCTION");
    }

    // Password is static, so it can be called here while the object is still being built.
    platform::Ref<game::net::AesRequestEncryptor> _encryptor =
        platform::New<game::net::AesRequestEncryptor>(Password());
    platform::Ref<game::net::AesResponseDecryptor> _decryptor =
        platform::New<game::net::AesResponseDecryptor>(Password());
};

}  // namespace test
