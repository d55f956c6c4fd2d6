/*
 * Defines the texts, errors and maintenance notices that the server sends.
 */
#pragma once

#include "data/records/Enumerations.h"
#include "platform/text/DateTime.h"

// Texts, refusals and maintenance notices of the server.
namespace game::data {

// Has to stay above MessagesWithLocale and Maintenance, which both use it as their list element.
struct MessageWithLocale {
    std::string Lang;
    std::string Message;
    FIELDS(MessageWithLocale, Lang, Message)
};

struct MessagesWithLocale {
    std::vector<MessageWithLocale> Messages;
    FIELDS(MessagesWithLocale, Messages)
};

struct Maintenance {
    int Code = 0;
    // One entry per language is possible but not enforced: a language may be missing or appear
    // twice, so a search by Lang needs a fallback.
    std::vector<MessageWithLocale> Messages;
    // Start and end are independent, so a period can lack either one. Test each before comparing
    // it with the current time.
    std::optional<DateTime> StartAt;
    std::optional<DateTime> EndAt;
    FIELDS(Maintenance, Code, Messages, StartAt, EndAt)
};

// A feature that is out of use.
struct MaintenanceInfo {
    // Unset differs from the enum's zero value, so check for presence before comparing.
    std::optional<EnumMaintenanceType> Type;
    std::optional<EnumMaintenanceStatus> Status;
    std::vector<std::string> Option;
    FIELDS(MaintenanceInfo, Type, Status, Option)
};

struct Error {
    // Zero is also the default, so it cannot by itself show that a code was received.
    int Code = 0;
    int Type = 0;
    std::string Message;
    std::string Class;
    std::string File;
    int Line = 0;
    std::string Trace;
    FIELDS(Error, Code, Type, Message, Class, File, Line, Trace)
};

struct ErrorText {
    std::string Id;
    // 64 bits wide, so it can hold keys above 2147483647, which would not fit in a 32-bit int. Do
    // not narrow it when copying.
    int64_t Release_key = 0;
    std::string Text_jp;
    std::string Text_en;
    std::string Comment;
    FIELDS(ErrorText, Id, Release_key, Text_jp, Text_en, Comment)
};

}  // namespace game::data
