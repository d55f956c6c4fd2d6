#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/Platform.h"
#include "platform/record/Fields.h"

namespace game {

struct KeywordData {
    std::string Key;
    std::string Value;
    FIELDS(KeywordData, Key, Value)
};

// Keywords in angle brackets that stand for other texts. They may nest, "<url<stage>>", and their texts may
// hold further ones. "\<" is a plain bracket, "<+k>" the text of k as a path below the program's content.
// What nobody knows stays as it is.
struct Keyword_Setting {
    using Lookup = std::function<std::optional<std::string>(const std::string& keyword)>;

    std::vector<KeywordData> List;
    int MaxNest = 100;  // of passes over a text as well as of brackets

    // The environment's keywords go before those of the list. Both are read at the first keyword and then
    // kept.
    std::string Replace(std::string_view text, const std::vector<KeywordData>& environmentKeyword = {},
                        const Lookup& exKeywordCallback = nullptr);

    FIELDS(Keyword_Setting, List, MaxNest)

private:
    using Texts = std::map<std::string, std::string, std::less<>>;
    class Replacement;

    std::optional<Texts> _cache;
};

}  // namespace game
