/*
 * Turns the event names in a buff's parameters into keys and keeps one set of listeners for them.
 * Setup refills the key list through AddList, and SetEventListener then asks its function for a
 * listener per key. The round counter ties subscribing and clearing together, so that either may
 * be called again from inside that function.
 */
#include "world/buffs/BuffEventKey.h"

#include "data/definition/BuffConstants.h"
#include "platform/text/Text.h"

namespace game::world {

using ExParamKey = data::BuffConstants::BuffExParamKey;

void BuffEventKey::SetupFromUniqueParam(const data::KVExParam& param, bool enableEmptyNone) {
    SetupFromKeyTypeArray(
        param.GetParam_StringArray(ExParamKey::EventKey_KeyType).value_or(std::vector<std::string>()));
    const auto keyType = param.GetParam_String(ExParamKey::EventKey_KeyType, "");
    if (!keyType.empty()) return AddList(keyType, param.GetParam_String(ExParamKey::EventKey_SubType, ""));
    if (!IsValid() && enableEmptyNone) _eventKeyList.emplace_back();
}

void BuffEventKey::SetupFromKeyTypeArray(const std::vector<std::string>& keyTypeArray) {
    _eventKeyList.clear();
    for (const auto& text : keyTypeArray) {
        // "SubType_BuffRegister_Id:B1|B2" is cut at 23 into the type and "B1|B2". Without a
        // separator, end is the text's size, and the min below keeps substr from throwing.
        const auto entry = Trim(text);
        const auto end = std::min(entry.find_first_of(" :"), entry.size());
        AddList(entry.substr(0, end), Trim(entry.substr(std::min(end + 1, entry.size()))));
    }
}

void BuffEventKey::AddList(std::string_view keyType, std::string_view subType) {
    constexpr std::string_view c_separators = "|+";
    const auto add = [&](std::string_view part) {
        const auto key = EventSubscribeKey::CreateFromString(keyType, part);
        if (!key.IsEmpty()) _eventKeyList.push_back(key);
    };
    // An empty subtype has to pass here, since splitting it would yield no part and so no key.
    if (subType.find_first_of(c_separators) == std::string_view::npos) return add(subType);
    for (const auto part : SplitAny(subType, c_separators, Pieces::NotEmpty)) add(Trim(part));
}

void BuffEventKey::SetEventListener(
    const std::function<std::shared_ptr<AutoEventListener>(const EventSubscribeKey& key)>& func) {
    ClearEventListener();
    const int round = _round;
    // A copy, as func may refill the key list during the loop.
    const auto keys = _eventKeyList;
    for (const auto& key : keys) {
        auto listener = func(key);
        if (round != _round) return;
        if (listener) _autoEventListenerList.push_back(std::move(listener));
    }
}

void BuffEventKey::ClearEventListener() {
    ++_round;
    // The member is emptied first, so a Dispose that comes back here finds nothing to dispose
    // twice.
    for (const auto& listener : std::exchange(_autoEventListenerList, {})) listener->Dispose();
}

}  // namespace game::world
