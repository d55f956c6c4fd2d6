#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/object/Exception.h"
#include "platform/record/Fields.h"

namespace game::net {

// Nobody can sign in until the file is deleted.
EXCEPTION(DamagedIdentityException, IOException);

// The player's identity on this machine, as it is stored.
struct IDTokenData {
    std::string id_token;
    std::string identifier;  // which provider it is from
    FIELDS(IDTokenData, id_token, identifier)
};

// The encrypted file that holds the identity, one for each server environment.
class IDTokenStorage {
public:
    // The environment may be empty; otherwise it becomes a part of the file's name.
    explicit IDTokenStorage(const std::string& environmentIdentifier);

    std::string Path() const;
    bool Exists() const;
    // Afterwards the file holds the old identity or the new one, whatever went wrong.
    void Write(const std::string& idToken, const std::string& identifier, const std::string& password) const;
    IDTokenData Read(const std::string& password) const;
    void Delete() const;

private:
    std::string _environmentIdentifier;
};

struct AuthenticationLogger {
    static void Log(const std::string& message);
};

}  // namespace game::net
