#pragma once

#include <memory>

#include "platform/object/Object.h"

namespace game {

// Tells whether a provider may still run its actions; asked afresh each time.
class IValidationAdapter {
public:
    virtual ~IValidationAdapter() = default;
    virtual bool IsValid() const = 0;
};

// Valid until its owner is destroyed; without an owner, always.
class AutoValidationAdapter final : public IValidationAdapter {
public:
    explicit AutoValidationAdapter(platform::Ptr<platform::Object> owner)
        : _hasOwner(owner.GetLife()), _owner(std::move(owner)) {}
    bool IsValid() const override { return !_hasOwner || _owner; }

private:
    bool _hasOwner;
    platform::Ptr<platform::Object> _owner;
};

class StaticValidationAdapter final : public IValidationAdapter {
public:
    bool IsValid() const override { return true; }
};

// A provider's own copy of any adapter; none counts as valid.
class Validation {
public:
    Validation(std::nullptr_t = nullptr) {}
    template <class Adapter>
    requires std::is_base_of_v<IValidationAdapter, Adapter> Validation(Adapter adapter)
        : _adapter(std::make_shared<const Adapter>(std::move(adapter))) {}

    bool IsValid() const { return !_adapter || _adapter->IsValid(); }

private:
    std::shared_ptr<const IValidationAdapter> _adapter;
};

}  // namespace game
