/*
 * Replaces keywords by their texts, pass after pass, until a pass finds nothing to replace or a
 * limit is reached. Run repeats RunOnce over a text; RunOnce sends the inside of a bracket back
 * through Run to get the name and then asks Find. Find builds the setting's cache at the first
 * name, answers from it afterwards and turns to the caller's look-up for the rest. The cache
 * outlasts the call, while the work counter belongs to one Replacement. Nothing here locks, so
 * calls on one setting must not overlap.
 */
#include "framework/settings/KeywordSetting.h"

#include "framework/io/IOUtility.h"

namespace game {

namespace {

constexpr size_t c_mostWork = 4 << 20;  // characters; keywords that name each other would grow without end
constexpr char RELATIVE_KEYWORD = '+';

// The place of the bracket that closes the one at the beginning.
size_t FindClosingBracket(std::string_view text, size_t begin) {
    int depth = 0;
    // Counts the depth: in "<url<stage>>" the bracket at 0 is closed by the one at 11, not by the
    // one at 10. Expects an opening bracket at begin.
    for (size_t at = begin; at != std::string_view::npos; at = text.find_first_of("<>", at + 1)) {
        depth += text[at] == '<' ? 1 : -1;
        if (depth == 0) return at;
    }
    return std::string_view::npos;
}

}  // namespace

// One call of Replace with everything that it needs on all levels.
class Keyword_Setting::Replacement {
public:
    Replacement(Keyword_Setting& setting, const std::vector<KeywordData>& environmentKeyword,
                const Lookup& lookup)
        : _setting(setting), _environmentKeyword(environmentKeyword), _lookup(lookup) {}

    std::string Run(std::string_view text, int nestCount, const std::string& addEscape) {
        std::string current(text);
        if (current.find('<') == std::string::npos) return current;
        // Starting at nestCount lets depth use up passes: with MaxNest 100, a text on level 3 gets
        // at most 97, and one on level 100 comes back as it is.
        for (int pass = nestCount; pass < _setting.MaxNest && _work < c_mostWork; ++pass) {
            bool isReplaced = false;
            current = RunOnce(current, nestCount, addEscape, isReplaced);
            if (!isReplaced) break;
        }
        return current;
    }

private:
    std::string RunOnce(std::string_view text, int nestCount, const std::string& addEscape,
                        bool& isReplaced) {
        std::string result;
        size_t done = 0;
        // The flat 100 makes short texts count too, so that a great many tiny ones also reach the
        // limit.
        _work += 100 + text.size();
        while (_work < c_mostWork) {
            const auto begin = text.find('<', done);
            if (begin == std::string_view::npos) break;
            if (begin > 0 && text[begin - 1] == '\\') {
                // Puts addEscape in place of the backslash. On level 0 that is nothing; one level
                // down it is a backslash, so the bracket is still escaped for the level above.
                result.append(text, done, begin - 1 - done).append(addEscape).push_back('<');
                done = begin + 1;
                continue;
            }
            const auto end = FindClosingBracket(text, begin);
            // Without a closing bracket the rest, this bracket included, is copied unchanged at
            // the end.
            if (end == std::string_view::npos) break;
            result.append(text, done, begin - done);
            done = end + 1;

            const auto name = Run(text.substr(begin + 1, end - begin - 1), nestCount + 1, addEscape + "\\");
            const auto value = Find(name, nestCount, addEscape);
            isReplaced |= value.has_value();
            _work += value ? value->size() : 0;
            // An unknown keyword is put back as written, inner brackets too, even if those were
            // resolved to form the name.
            result.append(value ? *value : text.substr(begin, done - begin));
        }
        return result.append(text, done);
    }

    std::optional<std::string> Find(const std::string& name, int nestCount, const std::string& addEscape) {
        if (name.empty()) return std::nullopt;
        if (!_setting._cache) BuildCache(nestCount, addEscape);
        auto& cache = *_setting._cache;
        if (const auto known = cache.find(name); known != cache.end()) return known->second;

        const bool isRelative = name[0] == RELATIVE_KEYWORD;
        const auto key = isRelative ? name.substr(1) : name;
        std::optional<std::string> value;
        if (const auto known = cache.find(key); known != cache.end()) {
            value = known->second;
        } else if (_lookup) {
            value = _lookup(key);
        }
        if (!value) return std::nullopt;
        if (isRelative) {
            // The text may still hold keywords, so it is completed before it is turned into a
            // path.
            value = IOUtility::GetAssetsRelativePath(Run(*value, nestCount + 1, addEscape + "\\"));
        }
        // Kept under the full name, so "k" and "+k" are separate entries, and the look-up is not
        // asked again for a name it has answered. An unknown name is not kept and is tried anew
        // next time.
        _setting._cache->emplace(name, *value);
        return value;
    }

    // While the texts are completed, look-ups see them as they are written.
    void BuildCache(int nestCount, const std::string& addEscape) {
        auto& cache = _setting._cache.emplace();
        // Where a key occurs twice, the later entry wins.
        for (const auto& data : _setting.List) cache[data.Key] = data.Value;
        for (const auto& data : _environmentKeyword) cache[data.Key] = data.Value;
        // A copy, because inner may add entries such as "+k" to the cache, and the loop must not
        // visit those.
        const auto written = cache;
        // Has no look-up: a keyword that only the caller knows stays in brackets here and is
        // resolved once the text has been inserted.
        Replacement inner(_setting, _environmentKeyword, nullptr);
        Texts complete;
        for (const auto& [key, value] : written) {
            complete[key] = inner.Run(value, nestCount + 1, addEscape + "\\");
        }
        // merge moves only the keys that complete lacks, so finished texts win over written ones.
        complete.merge(*_setting._cache);  // what was learnt meanwhile
        _setting._cache = std::move(complete);
    }

    Keyword_Setting& _setting;
    const std::vector<KeywordData>& _environmentKeyword;
    const Lookup _lookup;
    size_t _work = 0;  // read and written until now
};

std::string Keyword_Setting::Replace(std::string_view text,
                                     const std::vector<KeywordData>& environmentKeyword,
                                     const Lookup& exKeywordCallback) {
    return Replacement(*this, environmentKeyword, exKeywordCallback).Run(text, 0, {});
}

}  // namespace game
