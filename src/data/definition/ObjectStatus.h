/*
 * Offers battle statistics through one interface, and GetStatus picks one of them by a StatusType
 * chosen at run time. Rank and Level have no StatusType and are read only by direct call.
 */
#pragma once

#include <cstdint>

#include "framework/Platform.h"
#include "platform/record/Enum.h"

namespace game::data {

ENUM(StatusType, MaxHP, HP, Attack, Defence, Wisdom, Luck, Speed);

// What everything with battle statistics answers: characters, enemies, and the views made of them.
struct IBaseObjectStatus {
    // Virtual, so that an implementation can be destroyed through a pointer to this interface.
    virtual ~IBaseObjectStatus() = default;
    virtual int Rank() const = 0;
    virtual int Level() const = 0;
    virtual int64_t HP() const = 0;
    virtual int64_t MaxHP() const = 0;
    virtual int Attack() const = 0;
    virtual int Defense() const = 0;
    virtual int Wisdom() const = 0;
    virtual int Luck() const = 0;
    virtual int Speed() const = 0;
};

// 0 without a holder.
inline int64_t GetStatus(const IBaseObjectStatus* status, StatusType type) {
    if (!status) return 0;
    // The int statistics widen to int64_t, the type HP and MaxHP already have.
    switch (type) {
        case StatusType::MaxHP:
            return status->MaxHP();
        case StatusType::HP:
            return status->HP();
        case StatusType::Attack:
            return status->Attack();
        case StatusType::Defence:
            return status->Defense();
        case StatusType::Wisdom:
            return status->Wisdom();
        case StatusType::Luck:
            return status->Luck();
        case StatusType::Speed:
            return status->Speed();
    }
    // Reached only by a value without a case; a new StatusType would read as 0 until it gets one.
    return 0;
}

}  // namespace game::data
