/*
 * Plain value rows whose fields start out empty or zero, so a default-made row is a valid object
 * that stands for nothing. Where a row has an Empty constant, IsEmpty tests the key text alone,
 * and a row with other fields filled but no key still counts as empty. Text holds the languages
 * side by side and hands out one by locale code, while LocalizedText carries a single text.
 */
#pragma once

#include "data/records/Enumerations.h"
#include "data/records/Periods.h"

// Constants, texts, tutorials, and the forms in which some tables are stored.
namespace game::data {

// Numbering starts at 1, which makes TutorialFree 2 and leaves zero without a member.
ENUM(EnumTutorialType, Tutorial = 1, TutorialFree);

struct Const {
    std::string Key;
    std::string Value;

    static const Const Empty;
    bool IsEmpty() const { return Key.empty(); }
    FIELDS(Const, Key, Value)
};

// In the player's language.
struct LocalizedText {
    std::string Id;
    std::string Text;

    static const LocalizedText Empty;
    bool IsEmpty() const { return Id.empty(); }
    // Has to be declared, because the constructor below suppresses the implicit one and the
    // definition of Empty needs it.
    LocalizedText() = default;
    // Takes both texts by value and moves them in, so a caller that passes temporaries pays for no
    // copy.
    LocalizedText(std::string id, std::string text) : Id(std::move(id)), Text(std::move(text)) {}
    FIELDS(LocalizedText, Id, Text)
};

// In every language, as it is stored.
struct Text {
    std::string Id;
    // The initial value is also what lets the constant Empty be defined without an initializer; a
    // bare number here would not compile.
    int64_t Release_key = 0;
    std::string Text_jp;
    std::string Text_en;
    std::string Text_zh;
    std::string Text_ko;
    std::string Text_th;
    std::string Text_fr;

    static const Text Empty;
    bool IsEmpty() const { return Id.empty(); }
    const std::string& In(std::string_view localeCode) const;  // English in unknown ones
    FIELDS(Text, Id, Release_key, Text_jp, Text_en, Text_zh, Text_ko, Text_th, Text_fr)
};

struct TitleTheme {
    std::string Id;
    DateTime StartAt;
    DateTime EndAt;
    std::string FrontImageUrl;
    std::string CenterImageUrl;
    std::string BackImageUrl;

    static const TitleTheme Empty;
    bool IsEmpty() const { return Id.empty(); }
    // The stored time carries no offset of its own; it is taken as UTC here, not as the player's
    // local time.
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(TitleTheme, Id, StartAt, EndAt, FrontImageUrl, CenterImageUrl, BackImageUrl)
};

struct Tutorial {
    std::string Id;
    int Order = 0;
    std::string NonPlayableUserId;

    static const Tutorial Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(Tutorial, Id, Order, NonPlayableUserId)
};

// One page.
struct TutorialTips {
    // Optional because zero is no member of the enum: a row without a type stays distinct from
    // both kinds.
    std::optional<EnumTutorialType> TutorialType;
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string TutorialId;
    int PageNo = 0;
    std::string ImagePath;
    std::string TextId;
    std::string TitleText;

    static const TutorialTips Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(TutorialTips, TutorialType, Id, ReleaseKey, TutorialId, PageNo, ImagePath, TextId, TitleText)
};

// A screen to jump to.
struct ClientPath {
    std::string Id;
    std::string Path;
    std::string Value;

    static const ClientPath Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(ClientPath, Id, Path, Value)
};

// A row that is stored as a text with JSON in it.
struct JsonMasterData {
    std::string Id;
    std::string Json;
    int64_t ReleaseKey = 0;
    FIELDS(JsonMasterData, Id, Json, ReleaseKey)
};

// The fields of JsonMasterData and a sub-biome name. The two structs are unrelated types, so a
// change to one has to be repeated in the other.
struct OverrideMapResourceJsonMasterData {
    std::string Id;
    std::string Json;
    int64_t ReleaseKey = 0;
    std::string SubBiomeName;
    FIELDS(OverrideMapResourceJsonMasterData, Id, Json, ReleaseKey, SubBiomeName)
};

struct ReleaseKeyInfo {
    int64_t ReleaseKey = 0;
    // May be absent, so test it before reading the time.
    std::optional<DateTime> StartAt;
    FIELDS(ReleaseKeyInfo, ReleaseKey, StartAt)
};

struct ContentRelease {
    std::string Id;
    std::string Content;
    std::string Tutorial_progress;
    std::string Content_name_text_id;
    FIELDS(ContentRelease, Id, Content, Tutorial_progress, Content_name_text_id)
};

}  // namespace game::data
