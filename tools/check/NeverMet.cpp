/*
 * Holds what the client's sources read against what the master rows fill and what the server's
 * sources name, and makes a line of whatever is read but found on neither side. Sources are
 * compared as bare words, not parsed, so a word counts wherever it stands in the right kind of
 * place. A World gathers the words when it is made, then takes the rows, and only then walks
 * through the record types, from answers to tables. That order matters, as each record and
 * enumeration is looked at on its first visit alone. The results are moved out at the end, so a
 * World serves for one run.
 */
#include "tools/check/NeverMet.h"

#include <fnmatch.h>

#include <algorithm>
#include <map>
#include <set>

#include "data/master/MasterDataManifest.h"
#include "data/master/TableInfo.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/JsonFile.h"
#include "platform/file/Path.h"
#include "platform/record/Enum.h"
#include "platform/record/Json.h"
#include "platform/record/RecordType.h"
#include "platform/record/Value.h"
#include "platform/text/Text.h"
#include "tools/check/Reasons.h"

namespace content {

using namespace platform;

namespace {

using Words = std::set<std::string, std::less<>>;

// A source text without remarks.
std::string ReadSource(const std::string& path) {
    const auto text = File::ReadAllText(path);
    std::string code;
    for (const auto line : Split(text, "\n")) {
        // A line without the two strokes stays whole: find gives npos then, and substr stops at
        // the line's end.
        code += line.substr(0, line.find("//"));
        // The breaks are put back because AddOwnMembers and ServedAnswers go by lines.
        code += '\n';
    }
    return code;
}
// Hands over each run of letters, digits and underscores, with all the code that stands before it.
// From "a->b" it gives "a" with nothing before it, then "b" with "a->" before it, so that callers
// can judge a word by its surroundings.
template <class Take>
void EachWord(std::string_view code, const Take& take) {
    // isalnum is undefined for negative values, which a plain char may hold in UTF-8 text, hence
    // the cast.
    const auto isLetter = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    for (size_t i = 0; i < code.size(); ++i) {
        if (!isLetter(code[i])) continue;
        const size_t begin = i;
        while (i < code.size() && isLetter(code[i])) ++i;
        take(code.substr(begin, i - begin), code.substr(0, begin));
    }
}
// Members that are touched: x.Name, x->Name, Type::Name.
void AddMembers(std::string_view code, Words& words) {
    EachWord(code, [&](std::string_view word, std::string_view before) {
        if (before.ends_with('.') || before.ends_with("->") || before.ends_with("::")) words.emplace(word);
    });
}
// Those that the functions of a record's own header read: all but its fields and their list.
void AddOwnMembers(std::string_view code, Words& words) {
    // Stays set from a line that begins with FIELDS to the first one with a closing bracket, so a
    // list over several lines is left out as a whole.
    bool isList = false;
    for (const std::string_view line : Split(code, "\n")) {
        isList |= Trim(line).starts_with("FIELDS");
        // Goes by layout: a field is indented by exactly four blanks and has neither a bracket nor
        // a return. "    int Count = 0;" is passed over, while "    bool IsFull() const { return
        // Count > 9; }" makes Count a word that is read.
        const bool isField = line.starts_with("    ") && !line.starts_with("     ") &&
                             line.find('(') == line.npos && line.find("return") == line.npos;
        if (!isList && !isField)
            EachWord(line, [&](std::string_view word, std::string_view) { words.emplace(word); });
        // Comes after the words are taken, so that the line that closes the list still belongs to
        // it.
        if (line.find(')') != line.npos) isList = false;
    }
}

// What the server writes into each of its answers: the functions that name it, with those that they call,
// unless these make another one.
class ServedAnswers {
public:
    // Cuts a source into its outermost pieces by counting braces. A piece ends where the depth is
    // back at 0 and the line closes with a semicolon or a brace, so a head that runs over several
    // lines stays with its body.
    void Add(std::string_view code) {
        std::string text;
        int64_t depth = 0;
        for (const std::string_view line : Split(code, "\n")) {
            // A namespace's opening brace must not count, or nothing inside it would ever come
            // back to depth 0.
            if (line.starts_with("namespace") || line.starts_with('#')) continue;
            text += line;
            text += '\n';
            depth += std::ranges::count(line, '{') - std::ranges::count(line, '}');
            depth = std::max<int64_t>(depth, 0);  // a namespace ends
            if (depth == 0 && (line.ends_with(';') || line.ends_with('}')))
                AddFunction(std::exchange(text, {}));
        }
    }
    bool IsIn(std::string_view answer, std::string_view field) {
        // The words of an answer are gathered once and kept, so every source has to be added
        // before the first question about it.
        auto known = _fields.find(answer);
        if (known == _fields.end()) known = _fields.emplace(answer, FieldsOf(answer)).first;
        return known->second.contains(field);
    }

private:
    struct Function {
        std::string name;
        // All words of the piece, and those among them that are names of answers.
        Words words, answers;
        bool isOfAnother = false;  // gives an answer itself
    };

    void AddFunction(std::string_view code) {
        Function function;
        EachWord(code, [&](std::string_view word, std::string_view before) {
            // The first word with a bracket right behind it is the function's name. An answer
            // named before it is what the function returns: "ADefaultResponse Give(" is of
            // another, "void Fill(ADefaultResponse& to)" is not, as its answer comes later.
            if (function.name.empty() && code.substr(before.size() + word.size()).starts_with('('))
                function.name = word, function.isOfAnother = !function.answers.empty();
            function.words.emplace(word);
            if (word.ends_with("DefaultResponse")) function.answers.emplace(word);
        });
        // Pieces without any such name, like a using line, are dropped.
        if (!function.name.empty()) _functions.push_back(std::move(function));
    }
    // Starts with the functions that name the answer and adds those whose names turn up among the
    // words gathered so far, until a round brings nothing new. What it returns holds every word of
    // these functions, not fields alone.
    Words FieldsOf(std::string_view answer) const {
        Words fields{"TellBook", "TellExplorerPower"};  // all answers go through these
        std::set<const Function*> taken;
        // A function may stand before the one that calls it, so one round isn't enough. It ends
        // because each function is taken at most once.
        for (bool isGrowing = true; std::exchange(isGrowing, false);) {
            for (const auto& function : _functions) {
                const bool isCalled = !function.isOfAnother && fields.contains(function.name);
                // A called function that returns an answer is left out, as its words would tell of
                // that other answer. The insert comes last, so that only functions that are wanted
                // are marked as taken.
                if ((!isCalled && !function.answers.contains(answer)) || !taken.insert(&function).second)
                    continue;
                fields.insert(function.words.begin(), function.words.end());
                isGrowing = true;
            }
        }
        return fields;
    }

    std::vector<Function> _functions;
    std::map<std::string, Words, std::less<>> _fields;
};

class World {
public:
    explicit World(std::string project) : _project(std::move(project)) {
        for (const auto& path : Sources("src")) {
            const auto code = ReadSource(path);
            // Record headers name their own fields without a dot or an arrow before them, so
            // AddMembers would miss what their functions read.
            const bool isRecord = path.find("/data/r") != path.npos;  // records, requests, rows
            isRecord ? AddOwnMembers(code, _read) : AddMembers(code, _read);
        }
        for (const auto& path : Sources("server/game")) {
            const auto code = ReadSource(path);
            EachWord(code, [&](std::string_view word, std::string_view) { _served.emplace(word); });
            _serverAnswers.Add(code);
        }
    }

    // Takes all rows before anything is named, since a row of one table can fill a record or an
    // enumeration that another one uses.
    std::vector<std::string> Run() {
        for (const auto& path : Directory::GetFiles(_project + "/content/master", "*.json")) {
            const auto type =
                game::data::MasterTypeNameGetter::GetTypeNameFromFileName(std::string(Path::FileName(path)));
            if (const auto* record = FindRecord(type)) TakeRows(*record, path);
        }
        // Those first that the server gives: what only others hold, nobody hears.
        NameAnswers(true);
        NameAnswers(false);
        for (const auto& table : game::data::MasterTableInfos()) {
            const auto* record = FindRecord(table.row.Name());
            if (!record) continue;
            const auto file = game::data::MasterFineNameGetter::GetFileName(record->Name());
            // The first loop goes by the files that are there, this one by the list of tables. A
            // table not filled yet gets a second try under the file name that the manifest gives
            // it.
            if (!_filled.contains(record) && !TakeRows(*record, _project + "/content/master/" + file)) {
                Name(std::string(record->Name()) + ": its table has no rows");
            } else {
                NameFields(*record, false);
            }
        }
        return std::move(_unmet);
    }

    std::vector<std::string> Answers() {
        // Only the walk is wanted here: the names of what is unmet are left aside.
        Run();
        return std::move(_answers);
    }

private:
    std::vector<std::string> Sources(const std::string& folder) const {
        auto files = Directory::GetFiles(_project + "/" + folder, "*.h", true);
        std::ranges::move(Directory::GetFiles(_project + "/" + folder, "*.cpp", true),
                          std::back_inserter(files));
        return files;
    }

    static bool HasReason(const std::string& what) {
        return std::ranges::any_of(c_reasons, [&](const Reason& reason) {
            return std::ranges::any_of(Split(reason.names, " "), [&](const auto& name) {
                // The pattern has to cover the whole name, with no flags set, so case counts and a
                // star also runs over dots and blanks.
                return fnmatch(std::string(name).c_str(), what.c_str(), 0) == 0;
            });
        });
    }
    void Name(const std::string& what) {
        if (!HasReason(what)) _unmet.push_back(what);
    }

    // What rows give -------------------------------------------------------------------------------------

    bool TakeRows(const RecordType& record, const std::string& path) {
        // A missing file counts as a table without rows.
        const auto rows = File::Exists(path) ? ReadJsonFile<Value::List>(path) : Value::List();
        for (const auto& row : rows) Take(record, row);
        if (!rows.empty()) _filled.insert(&record);
        return !rows.empty();
    }
    void Take(const RecordType& record, const Value& row) {
        const auto* fields = row.As<PropertyMap>();
        if (!fields) return;
        for (const auto& [name, value] : *fields) {
            const auto text = value.ToText();
            if (name.ends_with("Json")) {  // a record that travels as a text
                // "RewardJson" holds a record Reward, for the last four letters are cut off; a
                // column that is just "Json" holds the row's own record.
                const auto* inner = name == "Json" ? &record : FindRecord(name.substr(0, name.size() - 4));
                if (inner) Take(*inner, text.starts_with('{') ? ReadJson<Value>(text) : value);
            }
            // Columns may be written in any case, but what is noted is the field's own name, which
            // NameFields looks for letter by letter.
            const auto* field = record.Match(name, Keys::AnyCase);
            if (!field) continue;
            // A field that is empty, 0 or false in every row counts as not given. Its value is
            // followed below all the same.
            if (!value.IsNull() && !text.empty() && text != "0" && text != "false")
                _given.emplace(record.Name(), field->name);
            Take(*field->type, value);
        }
    }
    // Goes down through the kinds until it meets records or enumerations. Members are noted for
    // the enumeration as a whole, whichever field held them.
    void Take(const ValueType& type, const Value& value) {
        if (type.shape == Shape::Record) return Take(type.record(), value);
        if (type.shape == Shape::Enum && type.enumeration) {
            auto& members = _members[&type.enumeration()];
            if (const auto* text = value.As<std::string>()) {
                for (const auto member : type.enumeration().ParseList(*text, ",|")) members.insert(member);
            } else if (!value.IsNull()) {
                members.insert(static_cast<int64_t>(value.ToDouble()));
            }
        } else if (type.element) {
            const auto* list = value.As<Value::List>();
            // A value that isn't a list is taken as a list of one, so an optional value goes the
            // same way as a list.
            for (const auto& each : list ? *list : Value::List{value}) Take(*type.element, each);
        }
    }

    // Of lists and what may be missing, the kind of what is in them.
    static const ValueType* Innermost(const ValueType* type) {
        while (type->element && type->shape != Shape::Enum) type = type->element;
        return type;
    }

    // What there is ----------------------------------------------------------------------------------------

    void NameAnswers(bool isGiven) {
        _isGiven = isGiven;
        for (const auto& path : Directory::GetFiles(_project + "/src/data/requests", "*.h")) {
            EachWord(ReadSource(path), [&](std::string_view word, std::string_view before) {
                if (!word.ends_with("Response") || !before.ends_with("struct ")) return;
                // "TrainingLevelUpPostDefaultResponse" becomes "TrainingLevelUpPost", and the
                // server gives the answer if that word stands anywhere in its game sources. A name
                // without that ending stays whole.
                const auto request = word.substr(0, word.rfind("DefaultResponse"));
                const auto* answer = FindRecord(word);
                if (answer && _served.contains(request) == isGiven) NameFields(*answer, true);
            });
        }
    }
    // What is in a field that nobody fills isn't named as well.
    void NameFields(const RecordType& record, bool isAnswer) {
        // Also ends the walk where records hold each other in a circle. The first visit decides
        // whether a record is judged as part of an answer or of a table.
        if (!_seen.insert(&record).second) return;
        for (const auto& field : record.Fields()) {
            if (!_read.contains(field.name)) continue;
            const std::string name = std::string(record.Name()) + "." + std::string(field.name);
            // In an answer that the server gives, only the words of the functions behind it count.
            // For the records inside it, and for other answers, any word of the server is enough.
            const bool isNamed = _isGiven && record.Name().ends_with("DefaultResponse")
                                     ? _serverAnswers.IsIn(record.Name(), field.name)
                                     : _served.contains(field.name);
            // An answer's record with a single field passes even if the server doesn't write that
            // field's name.
            const bool isServed = isAnswer && (isNamed || record.Fields().size() == 1);
            if (!isServed && !_given.contains({std::string(record.Name()), std::string(field.name)})) {
                Name(name);
                continue;
            }
            if (isAnswer && _isGiven && !HasReason(name)) _answers.push_back(name);
            const auto* type = Innermost(field.type);
            if (type->shape == Shape::Record) NameFields(type->record(), isAnswer);
            if (type->shape == Shape::Enum && type->enumeration) NameMembers(name, type->enumeration());
        }
    }
    // Where they stand for the first time. Nobody has to name the one that stands for nothing.
    void NameMembers(const std::string& field, const EnumType& type) {
        // An enumeration used by several fields is named with the one that is reached first, so
        // the order of the walk shows in the lines.
        if (!_named.insert(&type).second) return;
        for (const auto& member : type.Members()) {
            // Members are left alone if their value is 0 or less, the client doesn't read them,
            // the server names them, or some row holds them.
            if (member.value > 0 && _read.contains(member.name) && !_served.contains(member.name) &&
                !_members[&type].contains(member.value))
                Name(field + " = " + std::string(member.name));
        }
    }

    const std::string _project;
    Words _read, _served;  // by the client; by the server
    ServedAnswers _serverAnswers;
    std::set<std::pair<std::string, std::string>> _given;
    // Filled by Take from the rows, and read by NameMembers after that.
    std::map<const EnumType*, std::set<int64_t>> _members;
    std::set<const RecordType*> _filled, _seen;  // by rows; by this check
    std::set<const EnumType*> _named;
    bool _isGiven = false;  // the answers that are looked at
    std::vector<std::string> _unmet, _answers;
};

}  // namespace

std::vector<std::string> FindNeverMet(const std::string& project) { return World(project).Run(); }
std::vector<std::string> FindAnswers(const std::string& project) { return World(project).Answers(); }

}  // namespace content
