#include "world/events/EventListener.h"

namespace game::world {

EventSubscribeKey EventSubscribeKey::CreateFromString(std::string_view subscribe, std::string_view subType) {
    const auto type = TryParseEnum<EventSubscribeType>(subscribe);
    return type ? CreateFromParam(*type, subType) : EventSubscribeKey();
}

EventSubscribeKey EventSubscribeKey::CreateFromParam(EventSubscribeType subscribe, std::string_view subType) {
    const bool hasSubType = subscribe >= EventSubscribeType::SubType_Object_AnimationEvent &&
                            subscribe < EventSubscribeType::_Max;
    return {subscribe, std::string(hasSubType ? subType : std::string_view())};
}

EventSubscribeKey EventSubscribeKey::CreateFromBuffType(EventSubscribeBuffType type, std::string_view id) {
    if (type > EventSubscribeBuffType::Unregister_EffectType) return {};
    const auto first = static_cast<int>(EventSubscribeType::SubType_BuffRegister_Id);
    return {static_cast<EventSubscribeType>(first + static_cast<int>(type)), std::string(id)};
}

}  // namespace game::world
