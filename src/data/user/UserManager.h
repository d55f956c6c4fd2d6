#pragma once

#include "data/records/PictureBook.h"
#include "data/records/User.h"
#include "framework/core/Singleton.h"

namespace game::data {

struct UserInfoModel {
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserPictureBookProgress> UserPictureBookProgress;
};

// The player's wallet and counters. The application adds how they are asked for.
class UserManager : public Singleton<UserManager> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    std::optional<UserParameter> Parameter;  // none before the first answer
    std::optional<data::UserPictureBookProgress> UserPictureBookProgress;

    bool IsValid() const { return Parameter.has_value(); }
    void SetInfo(UserInfoModel info) {
        Parameter = std::move(info.UserParameter);
        UserPictureBookProgress = std::move(info.UserPictureBookProgress);
    }
    // Requests both anew; a failure leaves them as they are.
    Task<> GetInfo();
    void SetRequest(std::function<Task<UserInfoModel>()> request) { _request = std::move(request); }

private:
    std::function<Task<UserInfoModel>()> _request;
};

struct UserPossessMoneyGetter {
    static int64_t GetUserPossessMoney();  // 0 before the first answer
};

}  // namespace game::data
