#pragma once

#include <functional>

#include "data/user/OwnedCopies.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "platform/container/Inject.h"
#include "remote/frame/PictureBookResponse.h"
#include "services/analyzers/EcosystemAnalyzer.h"

namespace game::data {
class UserFundPasses;
class UserItems;
class UserPictureBookCharacters;
class UserPictureBookOrnaments;
class UserPictureBooks;
}  // namespace game::data
namespace game::services {
struct ICommonUserPropertiesSetter;
}

// What the server gives the player, on its way into his data.
namespace game::usecases {

struct Grant : remote::IPictureBookResponseModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserItem> UserItems;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
};

// The part of an answer that is given, whatever the answer calls it.
template <class Response>
Grant GrantOf(const Response& response) {
    Grant grant;
    static_cast<remote::IPictureBookResponseModel&>(grant) = response;
    grant.UserParameter = response.UserParameter;
    if constexpr (requires { response.AddUserItems; }) {
        grant.UserItems = response.AddUserItems;
    } else {
        grant.UserItems = response.UserItems;
    }
    if constexpr (requires { response.AddUserCharacters; }) {
        grant.UserCharacters = response.AddUserCharacters;
        grant.UserOrnaments = response.AddUserOrnaments;
    } else {
        grant.UserCharacters = response.UserCharacters;
        grant.UserOrnaments = response.UserOrnaments;
    }
    return grant;
}

// For a part of an answer without which nothing may change.
template <class T>
const T& Needed(const std::optional<T>& part) {
    if (!part) throw InvalidOperationException("The server's answer is empty");
    return *part;
}

// Finds what is new to the player. Ask before he gets it.
class ExplorerGetEffectModelCreator final : public Object {
public:
    data::ExplorerGetEffectModel CreateExplorerGetEffectModel(
        const remote::IPictureBookResponseModel& response,
        const std::vector<data::UserCharacter>& addUserCharacters,
        const std::vector<data::UserOrnament>& addUserOrnaments) const;
    data::ExplorerGetEffectModel Empty() const { return {}; }

private:
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
};

class GrantReceiver final : public Object {
public:
    // Puts it into the player's data, then reports each change with its reason. What the grant lacks stays as
    // it is. Gives what there is to celebrate. What the changes come from may be reported before them.
    data::ExplorerGetEffectModel Receive(const Grant& grant, services::EcosystemChangeReason reason,
                                         const std::function<void()>& reportCause = nullptr);

private:
    Inject<ExplorerGetEffectModelCreator> _effectModelCreator;
    Inject<data::UserItems> _userItems;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
    Inject<data::UserPictureBooks> _userPictureBooks;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
};

}  // namespace game::usecases
