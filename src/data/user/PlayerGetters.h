#pragma once

#include <memory>

#include "data/user/UserHolders.h"
#include "data/view/DetailEntries.h"

// What all floors may ask of the player, whoever knows it.
namespace game::data {

struct IAccountGetter {
    virtual ~IAccountGetter() = default;
    virtual const UserAccount& GetUserAccount() const = 0;  // of the last login
};

struct IStaminaGetter {
    virtual ~IStaminaGetter() = default;
    virtual int CurrentStamina() const = 0;
    virtual int MaxStamina() const = 0;  // that it recovers to
    virtual TimeSpan NextRecoverySpan() const = 0;
    virtual float GetStaminaNormalize() const = 0;  // from 0 to 1
};

struct IItemNumGetter {
    virtual ~IItemNumGetter() = default;
    virtual int64_t GetItemNum(const std::string& itemId) const = 0;
    virtual std::shared_ptr<const IItemNum> Create(const std::string& itemId) const = 0;
};

}  // namespace game::data
