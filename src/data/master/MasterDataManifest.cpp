/*
 * Derives the file name of a table from the name of its row type, and a type name from a file
 * name. Binding uses the first way to create the files, LoadSingleMasterDataByFileName the second
 * to find a table.
 */
#include "data/master/MasterDataManifest.h"

#include <cctype>

#include "platform/record/Records.h"

namespace game::data {

RECORDS(MasterFile, MasterDataManifest)

std::string MasterFineNameGetter::ConvertToSnakeCase(std::string_view name) {
    std::string snake;
    // Unsigned, because isupper and tolower are undefined for negative values.
    for (const unsigned char letter : name) {
        // Each capital but the first starts a word: BuffVfx becomes buff_vfx.
        if (std::isupper(letter) && !snake.empty()) snake += '_';
        snake += static_cast<char>(std::tolower(letter));
    }
    return snake;
}

std::string MasterFineNameGetter::GetSimplePluralForm(std::string name) {
    if (name.ends_with('y')) return name.replace(name.size() - 1, 1, "ies");
    const bool hisses = name.ends_with('s') || name.ends_with('x') || name.ends_with('z');
    return name + (hisses ? "es" : "s");
}

std::string MasterFineNameGetter::GetFileName(std::string_view rowName) {
    // The prefix goes by the row's own name, before LocalizedText is shortened: its file is
    // master_texts.json.
    const auto prefix = rowName == "TitleTheme" ? "opr_" : rowName == "StoreProduct" ? "mst_" : "master_";
    const auto typeName = rowName == "LocalizedText" ? "Text" : rowName;
    return prefix + GetSimplePluralForm(ConvertToSnakeCase(typeName)) + ".json";
}

std::string MasterTypeNameGetter::GetSingularForm(std::string word) {
    // Has to come first, as such words end in "es" too: clue_categories becomes clue_category.
    if (word.ends_with("ies")) return word.replace(word.size() - 3, 3, "y");
    // The size check keeps the index below from wrapping around for the bare word "es".
    if (word.ends_with("es") && word.size() > 2) {
        const char last = word[word.size() - 3];
        if (last == 's' || last == 'x' || last == 'z') return word.substr(0, word.size() - 2);
    }
    // Also reached by words in "es" without a hissing sound before it: biomes loses just its s.
    return word.ends_with('s') ? word.substr(0, word.size() - 1) : word;
}

std::string MasterTypeNameGetter::ConvertToPascalCase(std::string_view name) {
    std::string pascal;
    bool isStart = true;
    for (const unsigned char letter : name) {
        if (letter != '_') pascal += static_cast<char>(isStart ? std::toupper(letter) : letter);
        isStart = letter == '_';
    }
    return pascal;
}

std::string MasterTypeNameGetter::GetTypeNameFromFileName(std::string fileName) {
    for (size_t at; (at = fileName.find(".json")) != std::string::npos;) fileName.erase(at, 5);
    for (const std::string_view prefix : {"master_", "opr_", "mst_"}) {
        // One prefix at most is taken off, so a later "mst_" in the name stays.
        if (fileName.starts_with(prefix)) {
            fileName.erase(0, prefix.size());
            break;
        }
    }
    return ConvertToPascalCase(GetSingularForm(std::move(fileName)));
}

}  // namespace game::data
