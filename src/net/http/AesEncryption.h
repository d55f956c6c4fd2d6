#pragma once

#include "net/http/HttpInterfaces.h"

namespace game::net {

// The two ways in which the game encrypts whole data. Data that was not encrypted this way, or under another
// password, throws CryptographicException.
class AesEncryption {
public:
    // AES-256; key and vector come from the password and a salt that both sides know, and nothing but the
    // ciphertext is stored or sent. Texts count as ASCII.
    static Bytes Encrypt(ByteView data, ByteView password, ByteView salt);
    static Bytes Decrypt(ByteView data, ByteView password, ByteView salt);
    static Bytes Encrypt(ByteView data, std::string_view password, std::string_view salt);
    static Bytes Decrypt(ByteView data, std::string_view password, std::string_view salt);
    static std::pair<Bytes, Bytes> KeyAndIV(ByteView password, ByteView salt, int keyLen, int ivLen);

    // AES-128 under a fresh random salt and vector, which stand in front of the ciphertext.
    static Bytes EncryptSaltInManaged(ByteView src, std::string_view password);
    static Bytes DecryptSaltInManaged(ByteView src, std::string_view password);
};

class AesRequestEncryptor final : public Object, public Implements<IRequestEncryptor> {
public:
    explicit AesRequestEncryptor(std::string password) : _password(std::move(password)) {}
    Bytes Encrypt(ByteView data, const std::string& requestId) override {
        return AesEncryption::Encrypt(data, _password, requestId);
    }

private:
    std::string _password;
};

// Also undoes what the encryptor did.
class AesResponseDecryptor final : public Object, public Implements<IResponseDecryptor> {
public:
    explicit AesResponseDecryptor(std::string password) : _password(std::move(password)) {}
    Bytes Decrypt(ByteView data, const std::string& requestId) override {
        return AesEncryption::Decrypt(data, _password, requestId);
    }

private:
    std::string _password;
};

}  // namespace game::net
