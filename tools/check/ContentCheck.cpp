#include "tools/check/ContentCheck.h"

#include <algorithm>
#include <map>
#include <set>

#include "data/master/MasterDataManifest.h"
#include "platform/draw/Bitmap.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/JsonFile.h"
#include "platform/file/Path.h"
#include "platform/record/Json.h"
#include "platform/record/RecordType.h"
#include "platform/record/Value.h"
#include "platform/text/Text.h"
#include "tools/check/Rules.h"

namespace content {

using namespace platform;

namespace {

std::string TableOf(std::string_view path) {
    std::string name(Path::NameOnly(path));
    return name.starts_with("master_") ? name.substr(7) : name;
}

// "Id" alone is the name of what it stands in.
bool IsIdField(std::string_view name) {
    return name != "Id" && (name.ends_with("Id") || name.ends_with("Ids"));
}

// The field by which others name a row: Id, Key, or the first one that ends in "Id".
std::string KeyField(const PropertyMap& row) {
    for (const char* name : {"Id", "Key"}) {
        if (row.Contains(name)) return name;
    }
    const auto key = std::ranges::find_if(row, [](const auto& entry) { return IsIdField(entry.key); });
    return key == row.end() ? std::string() : key->key;
}

class ContentCheck {
public:
    explicit ContentCheck(std::string folder) : _folder(std::move(folder)) {
        for (const auto& rule : c_rules) _rules.emplace(rule.field, rule.names);
        for (const auto& path : Directory::GetFiles(_folder + "/master", "*.json")) {
            try {
                _tables[TableOf(path)] = {std::string(Path::FileName(path)), ReadJsonFile<Value::List>(path)};
            } catch (const Exception& error) {
                _mistakes.push_back(error.Message());
            }
        }
    }

    std::vector<std::string> Run() {
        ReadLanguages();
        CheckLayouts();
        for (const auto& [table, content] : _tables) {
            _table = table;
            std::set<std::string> keys;
            for (const auto& row : content.rows) {
                const auto* fields = row.As<PropertyMap>();
                if (!fields) continue;
                const auto key = KeyField(*fields);
                _row = row[key].ToText();
                if (!key.empty() && !table.ends_with("_groups") && !keys.insert(_row).second)
                    Report(key, "another row has the same");
                CheckRow(*fields);
                if (fields->Contains("TriggerType") && fields->Contains("ClientPathId")) CheckWay(row);
                if (table == "characters") CheckCard(row);
                if (table == "skills") CheckReach(row);
            }
        }
        return std::move(_mistakes);
    }

private:
    struct Table {
        std::string file;
        Value::List rows;
    };

    void Report(const std::string& field, const std::string& what) {
        _mistakes.push_back(_tables[_table].file + ": " + _row + ": " + field + ": " + what);
    }

    // Texts ---------------------------------------------------------------------------------------------

    void ReadLanguages() {
        for (const auto& locale : ReadJsonFile<Value::List>(_folder + "/strings/locales.json")) {
            const auto code = locale["Code"].ToText();
            auto& known = _texts[code];
            const auto own =
                ReadJsonFile<PropertyMap>(_folder + "/strings/DebugLocalization/" + code + ".json");
            for (const auto& [key, text] : own) known.insert(key);
            _table = "texts";
            for (const auto& row : _tables[_table].rows) {
                _row = row["Id"].ToText();
                const std::string column = "Text_" + (code == "ja" ? "jp" : code.substr(0, code.find('-')));
                if (row[column].ToText().empty()) Report(column, "there is no text in this language");
                known.insert(_row);
            }
        }
    }
    void CheckText(const std::string& field, const std::string& id) {
        for (const auto& [language, known] : _texts) {
            if (!known.contains(id)) return Report(field, "there is no text \"" + id + "\" in " + language);
        }
    }

    // A caption is translated as long as it says the Japanese text of its entry, but for its line breaks.
    void CheckLayouts() {
        const auto japanese = ReadJsonFile<PropertyMap>(_folder + "/strings/DebugLocalization/ja.json");
        for (const std::string folder : {"/Parts", "/Prefabs", "/Scenes", "/builtin"}) {
            if (!Directory::Exists(_folder + folder)) continue;
            for (const auto& path : Directory::GetFiles(_folder + folder, "*.json", true))
                CheckCaptions(path.substr(_folder.size() + 1), ReadJsonFile<Value>(path), japanese);
        }
    }
    void CheckCaptions(const std::string& file, const Value& node, const PropertyMap& japanese) {
        if (const auto* list = node.As<Value::List>()) {
            for (const auto& each : *list) CheckCaptions(file, each, japanese);
        }
        const auto* map = node.As<PropertyMap>();
        if (!map) return;
        if (const auto entry = node["values"]["entry"].ToText(); !entry.empty()) {
            const auto* known = japanese.Find(entry);
            const auto text = node["text"].ToText(), wanted = known ? known->ToText() : std::string();
            if (Replace(text, "\n", "") != Replace(wanted, "\n", ""))
                _mistakes.push_back(file + ": " + entry + ": \"" + text + "\" must be \"" + wanted + "\"");
        }
        for (const auto& [key, value] : *map) CheckCaptions(file, value, japanese);
    }

    // Fields --------------------------------------------------------------------------------------------

    void CheckRow(const PropertyMap& row) {
        const auto key = KeyField(row);
        const auto* type =
            FindRecord(game::data::MasterTypeNameGetter::GetTypeNameFromFileName(_tables[_table].file));
        for (const auto& [name, value] : row) {
            if (type && !type->Match(name, Keys::AnyCase) && name != "Json" && name != "EveryDays" &&
                name != "KeepsId" && name != "Lasts")
                Report(name, "nobody reads this field");
            if (name != key || _rules.contains(_table + "." + name)) CheckField(name, value);
            if (_table == "map_resources" && name == "Json") CheckPieces(value);
        }
    }
    // "Go" leads to what the mission asks for; to the very island, where it asks for one.
    void CheckWay(const Value& mission) {
        const auto trigger = static_cast<int>(mission["TriggerType"].ToDouble());
        const auto wanted = std::ranges::find(c_ways, trigger, &Way::trigger);
        const auto id = mission["ClientPathId"].ToText();
        const auto& way = RowOf("client_paths", "Id", id);
        if (wanted == std::end(c_ways) || way.IsNull()) return;
        const auto& island = RowOf("main_dungeons", "Id", mission["TriggerCondition1"].ToText());
        const auto value = way["Value"].ToText();
        const auto place = Split(value, ",");
        const bool isOpen = !value.empty() || way["Path"].ToText() != "WorldMap";  // or nobody can touch "Go"
        const bool isThere = way["Path"].ToText() == wanted->path && isOpen;
        constexpr double c_inSight = 12;
        const auto isNear = [&](size_t axis, size_t at) {
            const auto* position = island["Position"].As<Value::List>();
            return position && place.size() == 2 &&
                   std::abs(std::atof(std::string(place[at]).c_str()) - (*position)[axis].ToDouble()) <=
                       c_inSight;
        };
        if (!isThere || (!island.IsNull() && !(isNear(0, 0) && isNear(2, 1))))
            Report("ClientPathId", "\"" + id + "\" leads elsewhere than the mission asks for");
    }
    // Only the rarest come on a card of their own.
    void CheckCard(const Value& character) {
        constexpr double c_rarest = 3;
        if (character["Rarity"].ToDouble() < c_rarest) return;
        for (const char* files : {"Image/Card/*_BG.svg", "Image/Card/*_BM.svg", "Image/Card/*_MM.svg"})
            CheckName("ModelName", character["ModelName"].ToText(), files);
        const auto sizeOf = [&](const char* part) {
            const auto path = _folder + "/Image/Card/" + character["ModelName"].ToText() + part;
            const auto size = File::Exists(path) ? Bitmap::SizeOf(File::ReadAllBytes(path)) : PictureSize();
            return std::pair(size.width, size.height);
        };
        const auto mask = sizeOf("_MM.svg");
        if (mask.first > 0 && mask != sizeOf("_BM.svg"))
            Report("ModelName", "the mask of the card has another size than its picture");
    }
    // As far as the player aims, something is hit; or the action takes its shape from the aimed range.
    void CheckReach(const Value& skill) {
        double reach = 0;
        for (const auto& step : _tables["skill_sequence_groups"].rows) {
            if (step["SkillSequenceId"].ToText() != skill["SkillSequenceId"].ToText()) continue;
            const auto& action =
                RowOf("skill_object_action_behaviors", "ObjectActionId", step["FireBehaviorId"].ToText());
            if (action["ShapeOverrideType"].ToText() == "OverrideByRange") return;
            const bool isFlying = action["MoveType"].ToText() == "Straight";
            reach = std::max(reach, action[isFlying ? "MoveValue1" : "ShapeValue0"].ToDouble());
        }
        const auto aimed = skill["VariableMax"].ToDouble();
        if (reach > 0 && std::abs(reach - aimed) > 0.01)
            Report("VariableMax", "the player aims as far as " + skill["VariableMax"].ToText() +
                                      ", and the skill's action reaches " + Value(reach).ToText());
    }
    const Value& RowOf(const std::string& table, const char* key, const std::string& name) {
        static const Value none;
        for (const auto& row : _tables[table].rows) {
            if (row[key].ToText() == name) return row;
        }
        return none;
    }
    // The pieces of a floor lie in a folder that the row names.
    void CheckPieces(const Value& floor) {
        const auto folder = floor["MapPath"].ToText();
        const auto check = [&](const std::string& field, const Value& name) {
            if (!name.IsNull()) CheckName("Json." + field, name.ToText(), folder + "/*.json");
        };
        for (const char* name : {"Start", "Ground", "Out", "OutCorner_Start", "OutCorner_End"})
            check(std::string("ModelName_") + name, floor[std::string("ModelName_") + name]);
        for (const std::string kind : {"Walls", "Grounds"}) {
            const auto* pieces = floor[kind].As<Value::List>();
            for (const auto& piece : pieces ? *pieces : Value::List())
                check(kind + ".ModelName", piece["ModelName"]);
        }
    }
    void CheckField(const std::string& path, const Value& value) {
        if (const auto* list = value.As<Value::List>()) {
            for (const auto& each : *list) CheckField(path, each);
        } else if (const auto* map = value.As<PropertyMap>()) {
            for (const auto& [name, inner] : *map) CheckField(path + "." + name, inner);
        } else if (const auto* text = value.As<std::string>(); text && !text->empty()) {
            CheckTextField(path, *text);
        }
    }
    void CheckTextField(const std::string& path, const std::string& text) {
        const std::string name = path.substr(path.rfind('.') + 1);
        const auto* names = RuleFor(path, name);
        if (text.starts_with('{') && !(names && *names == "-")) return CheckNested(path, text, names);
        if (!names) {
            if (name.ends_with("TextId")) return CheckText(path, text);
            if (IsIdField(name)) Report(path, "tools/check/Rules.h doesn't say what this field names");
            return;
        }
        for (const auto id : SplitAny(text, ",;")) CheckName(path, std::string(Trim(id)), *names);
    }
    // JSON in a text: its fields, or where these are names themselves, its keys.
    void CheckNested(const std::string& path, const std::string& text, const std::string_view* names) {
        try {
            const auto fields = ReadJson<PropertyMap>(text);
            if (!names) return CheckField(path, fields);
            for (const auto& [key, value] : fields) CheckName(path, key, *names);
        } catch (const JsonException& error) {
            Report(path, "this is no JSON: " + error.Message());
        }
    }
    const std::string_view* RuleFor(const std::string& path, const std::string& name) const {
        for (const auto& field : {_table + "." + path, path, name}) {
            if (const auto rule = _rules.find(field); rule != _rules.end()) return &rule->second;
        }
        return nullptr;
    }

    // Names ---------------------------------------------------------------------------------------------

    void CheckName(const std::string& path, const std::string& name, std::string_view meaning) {
        if (meaning == "text") return CheckText(path, name);
        if (const auto both = meaning.find('+'); both != meaning.npos) {
            CheckName(path, name, meaning.substr(0, both));
            return CheckName(path, name, meaning.substr(both + 1));
        }
        for (const auto kind : Split(meaning, "|")) {
            if (kind.starts_with('-') ? kind.size() == 1 || kind.substr(1) == name : Exists(kind, name))
                return;
        }
        Report(path, "there is no \"" + name + "\" in " + Replace(std::string(meaning), "|", ", "));
    }
    bool Exists(std::string_view kind, const std::string& name) {
        if (kind.find('*') != kind.npos) {
            const auto file = name.starts_with('$') ? name.substr(1) : name;  // an address in place of a name
            return File::Exists(_folder + "/" + Replace(std::string(kind), "*", file));
        }
        return KeysOf(std::string(kind)).contains(name);
    }
    const std::set<std::string>& KeysOf(const std::string& kind) {
        const auto [known, isNew] = _keys.try_emplace(kind);
        if (!isNew) return known->second;
        const auto dot = kind.find('.');
        for (const auto& row : _tables[kind.substr(0, dot)].rows) {
            const auto& fields = *row.As<PropertyMap>();
            known->second.insert(row[dot == kind.npos ? KeyField(fields) : kind.substr(dot + 1)].ToText());
        }
        return known->second;
    }

    const std::string _folder;
    std::map<std::string, std::string_view> _rules;
    std::map<std::string, Table> _tables;
    std::map<std::string, std::set<std::string>> _keys, _texts;  // by kind; by language
    std::vector<std::string> _mistakes;
    std::string _table, _row;  // the ones that are looked at
};

}  // namespace

std::vector<std::string> FindMistakes(const std::string& folder) { return ContentCheck(folder).Run(); }

}  // namespace content
