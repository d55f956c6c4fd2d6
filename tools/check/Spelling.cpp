/*
 * Reads the texts and stories of three languages and notes what is written against the rules:
 * letters that the language's character set lacks, words spelt in two ways, blanks behind wide
 * signs, and Korean particles that hang on a value. FindMisspelt makes one Reader for each
 * language and leads the debug strings, the master texts and the stories through it, in that
 * order. All Readers write into the same list, so mistakes come sorted by language first. Master
 * texts are also compared with each other, which a Reader can't do, as it sees one text at a time.
 */
#include "tools/check/Spelling.h"

#include <iconv.h>

#include <algorithm>
#include <map>

#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/JsonFile.h"
#include "platform/file/Path.h"
#include "platform/record/Value.h"
#include "platform/text/Text.h"
#include "platform/text/Unicode.h"

namespace content {

using namespace platform;

namespace {

// Each word is spelt in one way, whoever writes the text: not as on the left.
constexpr std::string_view c_japanese =
    "おなじ=同じ 続け=つづけ 続き=つづき 続く=つづく 始ま=はじま 始め=はじめ "
    "開き=ひらき 開い=ひらい 開か=ひらか 開く=ひらく たおし=倒し たおす=倒す "
    "あたらし=新し ふえ=増え ふやす=増やす とどい=届い とどき=届き とどく=届く "
    "もっている=持っている ねむる=眠る すこし=少し ちかく=近く 壊れ=こわれ "
    "ひろった=拾った ひろげ=広げ 鍛え=きたえ さいしょ=最初 さいご=最後 たしかめ=確かめ "
    "いどむ=挑む いどみ=挑み なにか=何か なにも=何も 一番=いちばん はずし=外し "
    "はずす=外す まんなか=真ん中 引き継=引きつ まちがえ=間違え のこり=残り のこる=残る "
    "おくり物=おくりもの 錨=いかり どうくつ=洞くつ しらべ=調べ あつめ=集め "
    "きかせ=聞かせ きかれ=聞かれ とくべつ=特別 隠れ=かくれ わかっ=分かっ わかる=分かる "
    "みどり=緑 手つだ=手伝 はこん=運ん 今は=いまは さきに=先に 宝もの=宝物 "
    "たからばこ=宝箱 わら騎士=わらの騎士 含ま=ふくま 済み=ずみ あらわれ=現れ きょうは=今日は 方へ=ほうへ "
    "取りけ=取り消 仲よ=仲良 回した=まわした おわる=終わる 一人=ひとり 二人=ふたり もとづ=基づ き直=きなお "
    "り直=りなお";

struct Language {
    // The column is that of the master texts. An empty suffix marks the language whose stories
    // bear no sign in their names.
    std::string_view code, column, suffix;  // of its texts and of its stories
    // Goes to iconv_open, which needs a text that ends with a zero, so this is no string_view.
    const char* letters;                    // the set of its country alone
};
constexpr Language c_languages[] = {{"ja", "Text_jp", "", "CP932"},
                                    {"zh-hant", "Text_zh", "_zh", "BIG5"},
                                    {"ko", "Text_ko", "_ko", "EUC-KR"}};

// Asks iconv whether a letter can be written in a given character set. It owns the iconv
// descriptor, and a copy would close the same one twice, so copying is forbidden.
class Letters {
public:
    explicit Letters(const char* set) : _set(iconv_open(set, "UTF-8")) {}
    ~Letters() { iconv_close(_set); }
    Letters(const Letters&) = delete;
    // Takes the letter by value because iconv wants a pointer to characters that aren't const. One
    // letter needs at most two bytes in the sets used here, so eight are enough, and a result of
    // -1 means that the set has no such letter.
    bool Has(std::string letter) {
        char written[8], *from = letter.data(), *to = written;
        size_t length = letter.size(), room = sizeof written;
        return iconv(_set, &from, &length, &to, &room) != size_t(-1);
    }

private:
    iconv_t _set;
};

class Reader {
public:
    Reader(const Language& language, std::vector<std::string>& mistakes)
        : _language(language), _letters(language.letters), _mistakes(mistakes) {}

    void Read(const std::string& name, const std::string& text) {
        const auto report = [&](const std::string& what) {
            _mistakes.push_back(name + " (" + std::string(_language.code) + "): " + what);
        };
        // NextCharacter shortens the rest, which moves the loop on. Each occurrence is told, so a
        // foreign letter that stands three times makes three lines.
        for (std::string_view rest = text; !rest.empty();) {
            const auto letter = ToUtf8(NextCharacter(rest));
            if (!_letters.Has(letter)) report("\"" + letter + "\" is another country's letter");
        }
        if (_language.code == "ja") {
            // Each pair is "wrong=right" and needs its equals sign. The left side is looked for
            // anywhere in the text, even inside longer words, so a stem such as "開き" catches all
            // endings that follow it. A right side that held some left side would be reported in
            // its turn.
            for (const auto pair : Split(c_japanese, " ")) {
                const auto words = Split(pair, "=");
                if (Contains(text, words[0]))
                    report("\"" + std::string(words[0]) + "\" is \"" + std::string(words[1]) +
                           "\" elsewhere");
            }
        }
        constexpr std::string_view c_signs[] = {"。 ", "！ ", "？ ", "， ", "、 "};
        if (std::ranges::any_of(c_signs, [&](auto sign) { return Contains(text, sign); }))
            report("a wide sign needs no blank behind it");
        // The closing tag is taken out first, as it would stand between the value and its
        // particle: "{0}</color>을" is looked at as "{0}을".
        if (_language.code == "ko" && BendsBehindAValue(Replace(text, "</color>", "")))
            report("a particle follows a value, and nobody knows its form");
    }

private:
    // Many Korean particles change with the last sound of the word before them, as 을 and 를 do, and
    // a value put in for braces can end in either way. Each closing brace is tried with each
    // particle.
    static bool BendsBehindAValue(std::string_view text) {
        constexpr std::string_view c_particles[] = {"은", "는", "이",   "가",     "을",   "를",   "과",
                                                    "와", "로", "으로", "이에요", "예요", "이야", "야"};
        const auto isWord = [](std::string_view rest) {
            const auto next = rest.empty() ? U' ' : NextCharacter(rest);
            // The range of whole Hangul syllables. If one follows, the particle is only the
            // beginning of a longer word: "{0}이 " is reported, "{0}이상" isn't. The end of the text
            // counts as a blank. Longer forms like 이에요 need their own entry for the same reason.
            return next >= 0xAC00 && next <= 0xD7A3;
        };
        for (auto at = text.find('}'); at != text.npos; at = text.find('}', at + 1)) {
            const auto rest = text.substr(at + 1);
            if (std::ranges::any_of(c_particles, [&](std::string_view particle) {
                    return rest.starts_with(particle) && !isWord(rest.substr(particle.size()));
                }))
                return true;
        }
        return false;
    }

    // Only referred to, as is the list of mistakes, so both have to outlive the Reader.
    const Language& _language;
    Letters _letters;
    std::vector<std::string>& _mistakes;
};

// A story in Japanese has the plain name.
bool IsStoryOf(const Language& language, const std::string& path) {
    // A language with a suffix is known by it, and Japanese by having none of the others. A new
    // language's suffix has to join that list too, or its stories are read as Japanese.
    const auto name = Path::NameOnly(path);
    if (!language.suffix.empty()) return name.ends_with(language.suffix);
    constexpr std::string_view c_others[] = {"_en", "_zh", "_ko", "_fr", "_th"};
    return std::ranges::none_of(c_others, [&](auto other) { return name.ends_with(other); });
}

}  // namespace

std::vector<std::string> FindMisspelt(const std::string& folder) {
    std::vector<std::string> mistakes;
    // Rows and stories are fetched once and gone through again for each language.
    const auto rows = ReadJsonFile<Value::List>(folder + "/master/master_texts.json");
    const auto stories = Directory::GetFiles(folder + "/StoryTellerScenario", "*.story", true);
    for (const auto& language : c_languages) {
        Reader reader(language, mistakes);
        const auto table = folder + "/strings/DebugLocalization/" + std::string(language.code) + ".json";
        for (const auto& [key, text] : ReadJsonFile<PropertyMap>(table)) reader.Read(key, text.ToText());
        std::map<std::string, std::string> rowTexts;
        for (const auto& row : rows) {
            // Keeps the text under its Id for the comparison below. If an Id comes twice, both
            // texts are read, but the later one stays in the map.
            auto& text = rowTexts[row["Id"].ToText()] = row[std::string(language.column)].ToText();
            reader.Read(row["Id"].ToText(), text);
        }
        // Waits until all rows are in the map, since the plain text may stand behind its Plus. The
        // text of "HealPlus" has to begin with that of "Heal", and where there is no plain one,
        // nothing is compared.
        for (const auto& [id, text] : rowTexts) {
            const auto plain = rowTexts.find(id.ends_with("Plus") ? id.substr(0, id.size() - 4) : "");
            if (plain != rowTexts.end() && !text.starts_with(plain->second))
                mistakes.push_back(id + " (" + std::string(language.code) + "): says it otherwise than " +
                                   plain->first);
        }
        for (const auto& path : stories) {
            // A story goes through as one text, so its spelling and blank mistakes are told once
            // for the file, however often they occur.
            if (IsStoryOf(language, path))
                reader.Read(std::string(Path::FileName(path)), File::ReadAllText(path));
        }
    }
    return mistakes;
}

}  // namespace content
