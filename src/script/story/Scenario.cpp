/*
 * Reads a story's text into a flat list of commands that are run by index. ReadInstructions cuts
 * the lines into instructions, and the constructor turns them into commands: MakeCommand finds the
 * class by name and fills its fields from the options, while conditions become Branch commands
 * that jump. A jump's target is known only once the next part of its block is reached, so it is
 * filled in later. Labels and targets are indexes, so nothing may be inserted into the list
 * afterwards.
 */
#include "script/story/Scenario.h"

#include "platform/log/Log.h"
#include "platform/object/Implements.h"
#include "platform/record/RecordType.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"
#include "script/story/StoryRunner.h"

namespace game::script {

namespace {

struct Instruction {
    // What an "if" asks for.
    std::string Condition() const {
        const auto found = options.find("exp");
        if (found == options.end()) throw FormatException(name + " needs the option exp");
        return found->second;
    }

    std::string name;  // in small letters
    std::map<std::string, std::string> options;
    bool isAwaited = false;
    int line = 0;
};

// "speed=2 name=\"the \\\"cat\\\"\" loop"
std::map<std::string, std::string> ReadOptions(std::string_view text) {
    std::map<std::string, std::string> options;
    // Blanks part the options, so none may stand around '=': speed = 2 gives speed=true and
    // 2=true. Of a name given twice the last value stays.
    while (!(text = TrimStart(text)).empty()) {
        if (text.front() == '"') throw FormatException("Quotation is only for value. NOT for key.");
        const auto keyEnd = std::min(text.find_first_of(" ="), text.size());
        const std::string key(text.substr(0, keyEnd));
        text.remove_prefix(keyEnd);
        if (!text.starts_with('=')) {
            options[key] = "true";
            continue;
        }
        text.remove_prefix(1);
        if (text.starts_with('"')) {
            // A quote behind a backslash doesn't end the value; Replace then drops the backslash.
            size_t end = 1;
            while (end < text.size() && (text[end] != '"' || text[end - 1] == '\\')) ++end;
            options[key] = Replace(text.substr(1, end - 1), "\\\"", "\"");
            text.remove_prefix(std::min(end + 1, text.size()));
        } else {
            const auto end = std::min(text.find(' '), text.size());
            // A bare '=' without a value sets nothing, so the field keeps its default.
            if (end > 0) options[key] = text.substr(0, end);
            text.remove_prefix(end);
        }
    }
    return options;
}

// Takes the next instruction from the line.
Instruction ReadInstruction(std::string_view& line) {
    // The colon counts only right before a bracket at the start of what is left of the line; in
    // Hi:[l] it belongs to the words.
    const bool isAwaited = line.starts_with(":[");
    if (isAwaited) line.remove_prefix(1);
    if (line.front() == '[') {
        bool isQuoted = false;
        size_t end = 1;
        // A ']' within quotes is part of the value.
        for (; end < line.size() && (isQuoted || line[end] != ']'); ++end) isQuoted ^= line[end] == '"';
        if (end == line.size()) throw FormatException("missing ']'");
        const auto body = Trim(TrimStart(line.substr(0, end), "["));
        line.remove_prefix(end + 1);
        const auto nameEnd = std::min(body.find(' '), body.size());
        return {ToLower(body.substr(0, nameEnd)), ReadOptions(body.substr(nameEnd)), isAwaited};
    }
    const auto end = std::min({line.find('['), line.find("//"), line.size()});
    const auto text = line.substr(0, end);
    line.remove_prefix(end);
    // A label's name ends at its first blank, since the rest is read as further options: *part one
    // is the label part.
    if (text.front() == '*') return {"label", ReadOptions("name=" + std::string(Trim(text.substr(1))))};
    // A speaker's name with blanks needs quotes: #Ann Lee gives val=Ann and a flag Lee.
    if (text.front() == '#') return {"talk_name", ReadOptions("val=" + std::string(text.substr(1)))};
    return {"story", {{"val", std::string(text)}}};
}

std::vector<Instruction> ReadInstructions(std::string_view text) {
    std::vector<Instruction> instructions;
    int number = 0;
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    // Left in, the mark would stand before the first sign, and a bracket or label there would be
    // read as words.
    if (text.starts_with(byteOrderMark)) text.remove_prefix(byteOrderMark.size());
    for (auto line : Split(text, "\n")) {
        ++number;
        line = Trim(line);
        // ReadInstruction looks at the first letter unchecked, so an empty rest or a remark must
        // stop here.
        while (!line.empty() && !line.starts_with("//")) {
            instructions.push_back(ReadInstruction(line));
            instructions.back().line = number;
        }
    }
    return instructions;
}

// "world_actor_move" is the command World_Actor_MoveCommand.
std::string ClassOf(std::string_view name) {
    // Each word gets one capital and small letters after it, so a class spelled otherwise isn't
    // found.
    std::vector<std::string> words;
    for (const auto word : Split(name, "_", Pieces::NotEmpty))
        words.push_back(ToUpper(word.substr(0, 1)) + ToLower(word.substr(1)));
    return Join(words, "_") + "Command";
}

// None when there is no such command, or an option can't be read.
Ref<ICommand> MakeCommand(const Instruction& instruction) {
    const auto* record = FindRecord(ClassOf(instruction.name));
    if (!record || !record->GetType().IsCreatable()) return nullptr;
    const auto object = record->GetType().Create();
    auto* command = dynamic_cast<ICommand*>(object.Get());
    if (!command) return nullptr;
    for (const auto& [name, value] : instruction.options) {
        // Options without a field of that name are ignored. Leading stars are dropped, so a label
        // can be given as *start or start.
        const auto* field = record->Find(name);
        if (field)
            ReadText(*field->type, field->In(dynamic_cast<void*>(object.Get())), TrimStart(value, "*"));
    }
    // A colon before the bracket matters only to commands of this kind.
    if (auto* async = dynamic_cast<IAsyncCommand*>(object.Get()))
        async->ProceedInSameFrame = !instruction.isAwaited;
    return Ref<ICommand>::Share(command);
}

// Goes elsewhere unless the condition holds. One that can't be calculated is reported, and doesn't hold.
struct Branch final : Object, Implements<ICommand> {
    explicit Branch(std::string condition) : condition(std::move(condition)) {}
    Task<bool> Execute(Ptr<CallStack> callStack, Ptr<StoryContext>, StoryRunnerMode) override {
        const int next = callStack->CommandIndex();
        // One step on follows each command, so the jump goes one before the target. It comes first
        // so that it still holds when the calculation throws.
        callStack->JumpToCommand(target - 1);
        if (Parse<bool>(Calculate(callStack->Memory.Replace(condition)))) callStack->JumpToCommand(next);
        co_return false;
    }

    const std::string condition;
    int target = 0;
};

}  // namespace

Scenario::Scenario(std::string_view text) {
    struct Block {
        Ref<Branch> condition;          // leads to the next part of the block
        std::vector<Ref<Branch>> ends;  // lead behind it
    };
    std::vector<Block> blocks;
    const auto branch = [&](std::string condition) {
        const auto made = New<Branch>(std::move(condition));
        _commands.push_back(made);
        return made;
    };
    const auto here = [&] { return static_cast<int>(_commands.size()); };

    for (const auto& instruction : ReadInstructions(text)) {
        const auto& name = instruction.name;
        const bool isElse = name == "elsif" || name == "else", isEnd = name == "endif";
        if ((isElse || isEnd) && blocks.empty()) throw FormatException("coresponding if does not exist.");
        if (name == "if") blocks.emplace_back();
        // The part before ends with a jump behind the block. It is added before the failed
        // condition gets its target, which must lie behind this jump. With if, x, else, y, endif
        // the list is 0 condition, 1 x, 2 jump, 3 y; the condition leads to 3 and the jump to 4.
        if (isElse) blocks.back().ends.push_back(branch("false"));
        if ((isElse || isEnd) && blocks.back().condition) blocks.back().condition->target = here();
        if (name == "if" || name == "elsif") {
            blocks.back().condition = branch(instruction.Condition());
        } else if (isElse) {
            // An else has no condition, so at endif only the jumps still need a target.
            blocks.back().condition = nullptr;
        } else if (isEnd) {
            for (const auto& end : blocks.back().ends) end->target = here();
            blocks.pop_back();
        } else if (name == "p") {
            // Stands for l and cm; options and colon are not passed on.
            _commands.push_back(MakeCommand({"l"}));
            _commands.push_back(MakeCommand({"cm"}));
        } else {
            Ref<ICommand> command;
            std::string reason = "there is no such command";
            try {
                command = MakeCommand(instruction);
            } catch (const Exception& failure) {
                reason = failure.Message();
            }
            if (!command) {
                Log::Warning("Parse failed. Line: " + ToText(instruction.line) + " | " + name + ": " +
                             reason);
                // A command left out takes no index, so labels and jumps still fit the list.
                continue;
            }
            if (const auto* label = dynamic_cast<const ILabelCommand*>(command.Get()))
                _labels[label->Label()] = here();
            _commands.push_back(std::move(command));
        }
    }
    if (!blocks.empty()) throw FormatException("corespoding endif does not exist");
}

std::vector<StoryAsset> Scenario::Assets() const {
    std::vector<StoryAsset> assets;
    for (const auto& command : _commands) {
        // An asset is listed once for each command that names it, even with an empty source.
        if (const auto* source = dynamic_cast<const IAssetSourceCommand*>(command.Get()))
            assets.push_back(source->Asset());
    }
    return assets;
}
std::vector<std::string> Scenario::Sources() const {
    std::vector<std::string> sources;
    for (const auto& command : _commands) {
        const auto* source = dynamic_cast<const IScenarioSourceCommand*>(command.Get());
        if (source && !source->Src().empty()) sources.push_back(source->Src());
    }
    return sources;
}

int Scenario::IndexOf(std::string_view label) const {
    const auto found = _labels.find(label);
    return found == _labels.end() ? -1 : found->second;
}

}  // namespace game::script
