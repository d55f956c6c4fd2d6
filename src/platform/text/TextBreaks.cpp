#include "platform/text/TextBreaks.h"

#include <unicode/brkiter.h>
#include <unicode/utext.h>

#include <memory>

#include "platform/locale/Locales.h"

namespace platform {

namespace {

using Breaks = std::unique_ptr<icu::BreakIterator>;

Breaks MakeBreaks(icu::BreakIterator* (*make)(const icu::Locale&, UErrorCode&), const std::string& locale) {
    UErrorCode error = U_ZERO_ERROR;
    return Breaks(make(icu::Locale::createFromName(locale.c_str()), error));
}

// Puts the text on the iterator for as long as it lives.
class LettersOf {
public:
    explicit LettersOf(std::string_view text) {
        UErrorCode error = U_ZERO_ERROR;
        utext_openUTF8(&_text, text.data(), int64_t(text.size()), &error);
        if (_breaks) _breaks->setText(&_text, error);
    }
    ~LettersOf() { utext_close(&_text); }
    icu::BreakIterator* operator->() const { return _breaks.get(); }
    explicit operator bool() const { return _breaks != nullptr; }

private:
    static inline thread_local const Breaks _breaks =
        MakeBreaks(&icu::BreakIterator::createCharacterInstance, "");
    UText _text = UTEXT_INITIALIZER;
};

}  // namespace

size_t LetterBefore(std::string_view text, size_t at) {
    const LettersOf letters(text);
    const int place = letters ? letters->preceding(int32_t(at)) : icu::BreakIterator::DONE;
    return place == icu::BreakIterator::DONE ? 0 : size_t(place);
}

size_t LetterBehind(std::string_view text, size_t at) {
    const LettersOf letters(text);
    const int place = letters ? letters->following(int32_t(at)) : icu::BreakIterator::DONE;
    return place == icu::BreakIterator::DONE ? text.size() : size_t(place);
}

// Korean is read word by word, though its syllables could stand on any line.
static bool IsWithinKoreanWord(char16_t before, char16_t after) {
    const auto isSyllable = [](char16_t unit) { return unit >= 0xAC00 && unit <= 0xD7A3; };
    return isSyllable(after) && (isSyllable(before) || u_isalnum(before));
}

// Japanese is read phrase by phrase. The dictionary also cuts off the ends of words, and the "o" before them.
static bool IsWithinJapaneseWord(char16_t before, char16_t after) {
    const auto isKanji = [](char16_t unit) { return unit >= 0x4E00 && unit <= 0x9FFF; };
    const auto isHiragana = [](char16_t unit) { return unit >= 0x3041 && unit <= 0x3096; };
    const auto isKatakana = [](char16_t unit) { return unit >= 0x30A1 && unit <= 0x30FC; };
    constexpr std::u16string_view c_particles = u"はがをにへとものでや";
    if (isHiragana(after))
        return isKanji(before) || isKatakana(before) || before == u'」' ||
               (isHiragana(before) && c_particles.find(before) == c_particles.npos);
    return before == u'お' && isKanji(after);
}

// "This", "that" and "which" are read with the word that they point at.
static bool PointsAtNext(std::u16string_view text, size_t at, const std::vector<bool>& begins) {
    constexpr std::u16string_view c_pointing = u"こそあど";
    return at > 1 && text[at - 1] == u'の' && c_pointing.find(text[at - 2]) != c_pointing.npos &&
           (at == 2 || begins[at - 2]);
}

// Chinese may be broken between any two signs, and is read word by word. Those that only end a phrase stay
// with it.
static std::vector<bool> ChineseWords(UText& units, std::u16string_view text) {
    static thread_local const Breaks s_words = MakeBreaks(&icu::BreakIterator::createWordInstance, "zh");
    std::vector<bool> begins(text.size(), !s_words);
    if (!s_words) return begins;
    constexpr std::u16string_view c_endings = u"的了嗎吧呢";
    UErrorCode error = U_ZERO_ERROR;
    s_words->setText(&units, error);
    for (int place = s_words->next(); place != icu::BreakIterator::DONE; place = s_words->next()) {
        if (const auto at = size_t(place); at < text.size())
            begins[at] = c_endings.find(text[at]) == c_endings.npos;
    }
    return begins;
}

// French sets a space between a word and its sign, and they stay together: "« Ohé ! »", "20 %".
static bool IsBesideFrenchSign(std::u16string_view text, size_t at) {
    constexpr std::u16string_view c_behindWords = u"»!?:;%";
    return text[at - 1] == u' ' &&
           (c_behindWords.find(text[at]) != c_behindWords.npos || (at > 1 && text[at - 2] == u'«'));
}

std::vector<bool> LineBreaks(std::u16string_view text) {
    static thread_local std::string s_locale;
    static thread_local Breaks s_breaks;
    // Small kana and marks don't begin a line.
    const auto& language = Locales::Selected().Code;
    const std::string locale = language + "@lb=strict" + (language == "ja" ? ";lw=phrase" : "");
    if (!s_breaks || s_locale != locale) {
        s_breaks = MakeBreaks(&icu::BreakIterator::createLineInstance, locale);
        s_locale = locale;
    }
    std::vector<bool> may(text.size());
    if (!s_breaks) return may;
    UErrorCode error = U_ZERO_ERROR;
    UText units = UTEXT_INITIALIZER;
    utext_openUChars(&units, text.data(), int64_t(text.size()), &error);
    s_breaks->setText(&units, error);
    const bool isChinese = language.starts_with("zh");
    const auto words = isChinese ? ChineseWords(units, text) : std::vector<bool>();
    const auto isWithinWord = [&](size_t at) {
        if (isChinese) return !words[at];
        if (language == "fr") return IsBesideFrenchSign(text, at);
        if (language == "ko") return IsWithinKoreanWord(text[at - 1], text[at]);
        return language == "ja" &&
               (IsWithinJapaneseWord(text[at - 1], text[at]) || PointsAtNext(text, at, may));
    };
    for (int place = s_breaks->next(); place != icu::BreakIterator::DONE; place = s_breaks->next()) {
        const auto at = size_t(place);
        if (at < text.size()) may[at] = !isWithinWord(at);
    }
    utext_close(&units);
    return may;
}

bool IsWithinPhrase(char32_t before, char32_t after) {
    const auto isThai = [](char32_t letter) { return letter >= 0x0E00 && letter < 0x0E80; };
    if (isThai(before) && isThai(after)) return true;
    constexpr std::u32string_view c_ends = U" 　，。；：！？…）";
    const auto& language = Locales::Selected().Code;
    const bool isJapanese = language == "ja";
    return (isJapanese || language.starts_with("zh")) && c_ends.find(before) == c_ends.npos &&
           !(isJapanese && before == U'、');
}

}  // namespace platform
