/*
 * Walks an answer by its type description and swaps the opening angle bracket in player names for
 * a lookalike, so that no tag can start there. MakeNamesPlain begins with the top record, and Walk
 * follows nested records and containers, changing the texts in place. The field that holds a text
 * decides whether it is a name.
 */
#include "remote/frame/PlayerNames.h"

#include <algorithm>

#include "framework/Platform.h"
#include "platform/record/RecordType.h"
#include "platform/text/Text.h"

namespace game::remote {
namespace {

// A gacha's own name may have looks.
bool IsPlayerName(const RecordType& record, const Field& field) {
    constexpr std::string_view c_names[] = {"Name", "FriendName", "DiscoveryUserName", "InviterUserName",
                                            "InviteeUserNames"};
    return std::ranges::count(c_names, field.name) > 0 && !record.Find("GachaId");
}

void Walk(const ValueType& type, void* value, bool isName) {
    if (type.shape == Shape::Text) {
        auto& text = *static_cast<std::string*>(value);
        if (isName && Contains(text, "<")) text = Replace(text, "<", "‹");
    } else if (type.shape == Shape::Record) {
        const auto& record = type.record();
        for (const auto& field : record.Fields())
            Walk(*field.type, field.In(value), IsPlayerName(record, field));
    } else if (type.shape == Shape::List || type.shape == Shape::Map || type.shape == Shape::Optional) {
        // Saves visiting plain values that are no names. A list such as InviteeUserNames passes,
        // because its field made isName true. The test relies on Shape listing the plain shapes
        // before Record.
        if (!isName && type.element->shape < Shape::Record) return;
        type.elements->each(value, [&](const void*, const void* element) {
            Walk(*type.element, const_cast<void*>(element), isName);
        });
    }
}

}  // namespace

void MakeNamesPlain(const RecordType& type, void* answer) {
    for (const auto& field : type.Fields()) Walk(*field.type, field.In(answer), IsPlayerName(type, field));
}

}  // namespace game::remote
