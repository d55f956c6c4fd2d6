#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Where a reader's letters begin: an accent belongs to the letter under it, and a flag is one. Places count
// in bytes.
size_t LetterBefore(std::string_view text, size_t at);  // the beginning of the one that ends there
size_t LetterBehind(std::string_view text, size_t at);  // the end of the one that begins there

// For each unit of the text whether a line may begin with it, by the rules of the selected language.
std::vector<bool> LineBreaks(std::u16string_view text);

// Whether a phrase of a language that writes its words without blanks goes on between two letters.
bool IsWithinPhrase(char32_t before, char32_t after);

}  // namespace platform
